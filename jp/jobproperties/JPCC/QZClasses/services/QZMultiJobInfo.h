// The jobs that are edited together: their slots, which of them are selected, and the way of whole lists of
// settings into the controls and back.
//
// A job is the position of its slot; slots are only added. The values themselves live in the setting
// controls. A job index outside the slots gives 0x80000000 and changes nothing.
#pragma once

#include "WrittenSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <unordered_map>
#include <vector>

class QZControlInfo;
class QZMixedMediaInfo;
class QZSettingControl;

class QZMultiJobInfo
{
public:
    explicit QZMultiJobInfo(QZControlInfo* model);
    virtual ~QZMultiJobInfo();

    // Slots and selection.
    bool CheckJobIndex(int job) const;
    int CreateJob() { return CreateJobs(1); }
    int CreateJobs(int count);
    void SetSelectedJobs(const std::vector<int>& jobs) { m_selectedJobs = jobs; }
    const std::vector<int>& GetSelectedJobs() const { return m_selectedJobs; }

    // Jobs of several printers. What another printer lacks, its jobs keep as it is.
    void SetPrinter(int job, const QZControlInfo& printer);
    /// That of the job itself.
    const QZControlInfo& GetPrinter(int job) const;
    /// Whether the job's own printer has the keyword, and the value if one is given; for kSelectedJobs, that
    /// of one of them.
    bool IsOffered(int job, const String& keyword, const String& value = {}) const;
    /// What this model cannot hold for a job of another printer: settings that only that one has, that all
    /// entries are dropped, and that a value stays although the job has it disabled.
    void SetOnOwnPrinter(int job, const KeyValue& setting);
    /// From here on, the job's own printer has all that was changed: see WrittenSettings::start.
    void CountChangesFrom(int job, size_t start);

    // Whole lists into the controls. An entry that is refused does not stop the others.
    int SetJobSettings(int job, const KeyValues& settings, const KeyValues& mixedMedia, bool asDefault,
                       const WrittenSettings& written);
    int SetJobDefaultSettings(int job, const KeyValues& settings, const KeyValues& mixedMedia);
    int SetJobMixedMediaSettings(int job, const KeyValues& mixedMedia, bool asDefault);
    /// The job shows this value in place of its own, which it keeps as `text` until somebody changes it.
    void ShowInstead(int job, const KeyValue& setting, const String& text, bool asDefault);
    /// The user has chosen this for the selected jobs that can take it. Those that came with the printer's
    /// default no longer keep to it, even if it means the same today.
    void KeepChoice(const KeyValue& setting);
    void KeepChoice(int job, const String& keyword);
    void ForgetChoice(int job, const String& keyword);

    // And back; lists of settings grow.
    /// `mixedMedia` may bring the page count ("num pages"), which stays; the rest is replaced.
    int GetJobSettings(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly, bool unified);
    /// Null outside the slots.
    const WrittenSettings* GetWritten(int job) const;
    int GetJobControlsSettings(int job, KeyValues& settings, bool changedOnly) const;
    /// Nothing where jobs differ.
    int GetJobControlSetting(const String& keyword, int job, KeyValues& settings, bool changedOnly) const;
    bool IsQualifiedControl(const QZSettingControl* control, int job, bool changedOnly) const;
    /// Puts the custom size, or "False", behind the page size.
    int UpdateCustomSizeSetting(KeyValues& settings, const String& key, int job) const;
    String GetCustomPrintSizeSetting(int job) const;
    String GetCustomDocumentSizeSetting(int job) const;
    static void ConvertBookletCoverSizevalue(KeyValues& settings, const String& key);

    // Questions.
    /// The job's value. A custom size, which is one option with any lengths, comes with these.
    String GetCompared(const String& keyword, int job) const;
    /// What the job has now is saved: from here on, changes count anew.
    void MarkSaved(int job);
    /// The next save names the setting, also if nobody has changed it.
    void MarkUnsaved(int job, const String& keyword);
    bool IsChangedSinceSave(const String& keyword, int job) const;
    bool JobNeedsRerip(int job) const;
    void ControlsHaveBeencChanged(Strings& keys, int job) const;

    int SetJobsControlEnabled(const std::vector<int>& jobs, const String& keyword,
                              const std::vector<bool>& enabled, bool disableOnly);

    // Mixed media of the selected jobs, then of what the window shows.
    int ResetMixedMedia(bool coversOnly);
    int UpdateMixedMediaInUse();
    int UpdateMixedFinishingInUse();

private:
    friend class JobSnapshot;

    /// What a job brought and no control can hold.
    struct Job {
        /// Null when it is the model's.
        const QZControlInfo* printer = nullptr;
        WrittenSettings written;
        /// Settings that this printer does not know.
        KeyValues unknown;
        /// By keyword, in the form of GetCompared.
        std::unordered_map<String, String> saved;
    };

    void StoreSetting(int job, const KeyValue& setting, bool asDefault, const WrittenSettings& arriving);
    void KeepUnknownSetting(int job, const KeyValue& setting);
    void NoteCustomSize(int job, const String& sizeKey, const WrittenSettings& arriving);
    void UseDefaultImageShiftUnit(int job, bool asDefault);
    void AddMixedMedia(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly, bool unified);
    void AddInUseSettings(int job, KeyValues& settings, bool padBackOnly, bool changedOnly) const;
    String GetJobValue(const String& keyword, int job) const;

    QZControlInfo* m_model;
    /// Null for a printer without mixed media.
    QZMixedMediaInfo* m_mixedMedia;
    std::vector<int> m_selectedJobs;
    std::vector<Job> m_jobs;
};
