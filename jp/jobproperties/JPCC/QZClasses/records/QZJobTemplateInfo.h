// The presets of a model: the list of local ones, and one slot for the server preset that was fetched last.
//
// Presets are numbered from 0 in the order of their making; -1 names the slot where an operation says so.
// Names are compared ignoring case. A refusal (0x80000000, 0x80001000 for a name in use) changes nothing.
#pragma once

#include "QZJobTemplate.h"

#include <memory>
#include <vector>

class AtomicFile;
class QZControlInfo;
class wxFFile;

class QZJobTemplateInfo
{
public:
    explicit QZJobTemplateInfo(QZControlInfo* model);
    virtual ~QZJobTemplateInfo();

    void Reset();
    int GetJobTemplateIndex(const String& name, const TMPLT_TYPE& type) const;
    /// Null outside the list.
    QZTemplate* GetJobTemplate(int preset) const;
    int GetJobTemplateCount() const { return static_cast<int>(m_presets.size()); }
    // Outside the list the slot answers; without either the type is 0.
    TMPLT_TYPE GetJobTemplateType(int preset) const;
    int GetJobTemplateName(int preset, String& name) const;
    int GetJobTemplateTimeStamp(int preset, String& timeStamp) const;
    int SetJobTemplateName(int preset, const String& name);

    // Content; mixed media in the job form. -1: the slot.
    int SetJobTemplateSettings(int preset, const KeyValues& settings, const KeyValues& mixedMedia);
    int GetJobTemplateSettings(int preset, KeyValues& settings) const;
    int GetJobTemplateMixedMediaSettings(int preset, KeyValues& mixedMedia) const;
    int GetJobTemplateOrigMixedMediaSettings(int preset, KeyValues& mixedMedia, const TMPLT_TYPE& type) const;
    static void GetMixedMediaSettingsFromJobSettings(const KeyValues& settings, KeyValues& mixedMedia);
    static bool IsMixedMediaKey(const KeyValue& setting);

    // Making and removing.
    int CreateJobTemplate(const String& name, const KeyValues& settings, const KeyValues& mixedMedia,
                          const TMPLT_TYPE& type);
    /// A local preset.
    int CreateJobTemplate(const String& name, const KeyValues& settings, const KeyValues& mixedMedia,
                          bool allowSameName, const TMPLT_TYPE& type);
    /// Fills the slot; `timeStamp` comes back from the attributes.
    int CreateJobTemplate(const String& name, String& timeStamp, const KeyValues& settings,
                          const KeyValues& extra, const KeyValues& imposition, const KeyValues& attributes,
                          const TMPLT_TYPE& type);
    int CreateJobTemplate(const String& name, String& timeStamp, const KeyValues& settings,
                          const KeyValues& extra, const KeyValues& imposition, const KeyValues& attributes,
                          const KeyValues& lockedSettings, const KeyValues& lockedImposition,
                          const TMPLT_TYPE& type);
    /// Replaces a preset of that type in its place.
    int UpdateJobTemplate(const String& name, const KeyValues& settings, const KeyValues& mixedMedia,
                          const TMPLT_TYPE& type);
    /// -1 empties the slot.
    int DeleteJobTemplate(int preset);

    // The presets file, and the same for others. The old file stays when the new one cannot be written whole.
    /// An old file that cannot be read is kept beside the new one, as "presets.xml.damaged".
    int SaveJobTemplates(const String& path);
    int ExportJobTemplates(const String& path);
    /// The element of one preset; a server preset is refused.
    int SaveJobTemplateToFile(int preset, wxFFile& file);
    int ExportJobTemplateToFile(int preset, wxFFile& file);

    /// Onto the selected jobs; a server preset comes from the slot. What the printer lacks is left out, and
    /// so are the keywords of `keepKeys`.
    int ApplyJobTemplate(const Strings& keepKeys, int preset, const TMPLT_TYPE& type);
    /// The keywords that it writes; some are stored under another name.
    Strings GetKeysToApply(const Strings& keepKeys, int preset, const TMPLT_TYPE& type) const;
    /// The watermark of that text when the index leads elsewhere; -1: leave it.
    int GetJobWatermarkIndex(const String& index, const String& text) const;
    static void UpdateWatermarkSettings(KeyValues& settings, const int& index);
    static void HandleEnTJUseMasterDependencyOrder(KeyValues& settings);

private:
    const QZTemplate* GetPresetOrSlot(int preset) const;
    QZTemplate* GetPresetToApply(int preset, TMPLT_TYPE type) const;
    std::unique_ptr<QZTemplate> NewPreset(const String& name, const String& timeStamp, TMPLT_TYPE type) const;
    std::unique_ptr<QZTemplate> NewPreset(const String& name, const KeyValues& settings,
                                          const KeyValues& mixedMedia, TMPLT_TYPE type) const;
    void SetContent(QZTemplate& preset, const KeyValues& settings, const KeyValues& mixedMedia) const;
    bool WriteJobTemplates(AtomicFile& file, bool exported);
    int WriteJobTemplate(int preset, const String& element, wxFFile& file) const;
    /// In the model's form.
    KeyValues GetSettingsToApply(const QZTemplate& source, const Strings& keepKeys) const;
    void ApplyMixedMedia(QZTemplate& source);

    QZControlInfo* m_model;
    std::vector<std::unique_ptr<QZTemplate>> m_presets;
    std::unique_ptr<QZTemplate> m_serverPreset;
};
