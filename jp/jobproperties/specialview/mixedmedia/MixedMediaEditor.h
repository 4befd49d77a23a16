// The mixed media of the selected jobs, as people and hosts edit them. The main window owns one; it has no
// window itself, so that everything works before the Media page is built. Panels are views of it, and it
// opens the dialogs for single entries, which write through it.
//
//   Topic                                  Source file
//   Views, entries, the dialogs            MixedMediaEditor.cpp
//   What entries may be, conflicts         MixedMediaEditor_Options.cpp
//   For hosts                              MixedMediaEditor_Hosts.cpp
//
// An index names an entry of the model's current data; what is written reaches every selected job. Main
// thread only.
#pragma once

#include "EntryTask.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

#include <functional>
#include <optional>

class HostCovers;
class JPPaperCatalog;
class JPUISession;
class MixedMediaView;
class MMSettingData;
class QZMixedMediaInfo;

/// What a dialog writes: a new entry, or new values for one that exists.
struct EntryData {
    /// -1 for a new entry.
    int index = -1;
    /// Of an entry that exists only these change.
    KeyValues properties;
    /// "3-5"; for sheets single pages, "-1" for the last one. Empty: an entry that exists keeps its place.
    String range;
    /// Where sheets go, and how many.
    bool before = false;
    int count = 1;
};

class MixedMediaEditor : public MixedMediaPanel
{
public:
    /// The session's model must have mixed media.
    explicit MixedMediaEditor(JPUISession& session);
    ~MixedMediaEditor() override;
    MixedMediaEditor(const MixedMediaEditor&) = delete;
    MixedMediaEditor& operator=(const MixedMediaEditor&) = delete;
    /// That of the session's main window; null for a printer without mixed media.
    static MixedMediaEditor* Of(const JPUISession& session);

    JPUISession& Session() const { return m_session; }
    QZControlInfo& Model() const;
    QZMixedMediaInfo& MixedMedia() const;
    /// What the window edits: what the selected jobs share.
    MMSettingData& Data() const;
    /// Every view reads the model again. The main window calls it when something else has changed the
    /// entries.
    void ShowInViews();
    /// A host opens the dialogs one by one.
    bool IsForHost() const;

    /// What the selected jobs allow at present.
    struct Allowed {
        /// Any entries at all, and chapters.
        bool entries = false;
        bool coversAndTabs = false;
        bool finishingSubsets = false;
        /// Why one of the first two is false: keywords, or the text of JobManager::GetRefusal.
        Strings reasons = {};
    };
    /// A book with a wrap cover takes entries only in a panel with the strip of sheets.
    Allowed GetAllowed(bool withStrip = false) const;

    // ------------------------------------------------------------------ Entries, as dialogs write them

    /// All or none. False when pages are bad or a conflict is left: nothing has changed then, the user has
    /// been told over `parent`, and `refused`, unless it is null, is the position of the bad pages.
    bool WriteEntries(wxWindow* parent, enumMMSettingType kind, std::vector<EntryData> entries,
                      size_t* refused = nullptr);
    /// The pages that a host has fixed take these properties: of entry `index`, or a new one (-1).
    bool SetHostRange(enumMMSettingType kind, const KeyValues& properties, const String& range, int index);
    void DeleteEntries(const std::vector<int>& indexes);
    /// After a dialog has written through the model in another way (covers, tab stock): all that shows mixed
    /// media follows. The user finds these entries selected; hosts learn the id of the first.
    void EntriesWritten(const std::vector<int>& entries = {});

    /// Tells the user what is wrong with the pages that the model has refused last.
    void ShowRangeError(wxWindow* parent) const;

    // Chapters and finishing sets. False: the conflict was left, and the former chapters stay.
    bool SetChapters(wxWindow* parent, const String& pages);
    /// What the user typed, without what names no page: "1,,0,5," is "1,5".
    static String ReadChapters(const String& text);
    void SetFinishingSubset(bool on);
    /// Takes away those that another tool has made, and all that came with them.
    void RemoveFinishingSets();

    // ------------------------------------------------------------------ The dialogs

    /// True when the user confirms. What a conflict's solution replaced comes back unless an entry was
    /// written.
    bool RunDialog(wxWindow* parent, const EntryTask& task);
    /// The task of editing these entries: a PDF tab is edited as a page range.
    EntryTask GetEditTask(const std::vector<int>& indexes) const;

    // ------------------------------------------------------------------ What entries may be
    // (MixedMediaEditor_Options.cpp)

    /// The keywords that the dialog shows: size, medium and size name, but for tabs, then the others in the
    /// model's order.
    Strings GetShownProperties(const EntryTask& task) const;
    /// The page size has two keywords, and the session shows one of them.
    bool IsOtherPageSize(const String& keyword) const;
    bool IsBlankProperty(const String& keyword) const;
    /// Options that no conflict excludes for the kind, as display names and option keys; "*" and "-1" in
    /// front stand for the document's own setting.
    void GetConstraintFreeOptionNames(enumMMSettingType kind, const String& keyword, Strings& names,
                                      Strings& keys) const;
    /// Narrows the catalog to what such an entry may be made of.
    void SetPaperCatalogFilter(enumMMSettingType kind, JPPaperCatalog& catalog) const;
    /// Prepares a new entry of that kind: what stands against mixed media, or against the insertion type, is
    /// shown over `parent`. False when the user leaves it. WriteEntries does this by itself.
    bool CheckConstraint(wxWindow* parent, enumMMSettingType kind);
    /// A cover's print side, seen from its other side.
    String SwitchFrontBackCoverMode(const String& side) const;

    // The fonts and font sizes for the text on tabs.
    const Strings& GetTabFonts();
    const Strings& GetTabFontSizes();

    // ------------------------------------------------------------------ For hosts
    // (MixedMediaEditor_Hosts.cpp) See MixedMediaPanel.

    void EnableUIs(bool enable) override;
    void SetDialogParent(wxWindow* parent) override;
    wxWindow* GetDialogParent() const override { return m_dialogParent; }
    void SetPICUIInfo(const PICUIInfo& info) override;
    const PICUIInfo& GetPICUIInfo() const override { return m_request; }
    void RestorePICSettings() override;
    bool IsPICImpose() const override;
    int GetLastMediaId() const override { return m_lastMediaId; }

    bool HandleButtons(enumMMSettingType kind) override;
    bool EditSetting(int index) override;
    bool EditCover(enumMMSettingType side, int coverInfo) override;
    bool EditTabAttributes(const std::vector<int>& indexes) override;
    bool OpenGlobalMediaUI(wxWindow* parent) override;
    bool OpenExceptionUI(wxWindow* parent) override;
    bool OpenPaperCatalogUI(wxWindow* parent, enumMMSettingType kind, const String& key, int* item) override;
    void EditMediaSettings(wxWindow* parent, const String& keyword) override;
    void EditPadBackCoverMedia(wxWindow* parent) override;

    void ShowEntry(int index) override;
    enumMMSettingType GetTypeFromString(const String& type) const override;
    int GetProperties(enumMMSettingType kind, Strings& keywords) override;
    int GetConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties, bool valuesDiffer) override;
    bool IsMediaAvailable(const String& type) override;
    int SetPreType(enumMMSettingType kind) override;
    bool AddMediaRanges(const String& type, const String& range, int* mediaIds) override;
    bool SetMMSetting(const KeyValues& properties, int mediaId) override;
    bool GetEntryToolTip(int index, const String& duplex, String& tip) override;

    bool SetCoversOn(bool on) override;
    bool SetCoversDefined(int front, int back) override;
    bool GetCoversDefined(int* front, int* back) override;

private:
    friend class MixedMediaView;

    /// While the outermost one lives, the solutions of conflicts are on trial: they stay only if an entry was
    /// written.
    class Attempt
    {
    public:
        explicit Attempt(MixedMediaEditor& editor);
        ~Attempt();
        Attempt(const Attempt&) = delete;
        Attempt& operator=(const Attempt&) = delete;

    private:
        MixedMediaEditor& m_editor;
        const bool m_isInner;
        std::optional<JobSnapshot> m_before;
    };

    int ReadProperties(enumMMSettingType kind, Strings& keywords) const;
    /// In the settings that the model shows.
    void ReadConstraintFreeOptionNames(enumMMSettingType kind, const String& keyword, Strings& names,
                                       Strings& keys) const;
    /// On some printers only booklets have covers. That of a bound book is around its back.
    bool IsOffered(enumMMSettingType kind) const;
    /// An open end ("3-") becomes the last page, where all selected jobs have the same.
    String CloseRange(const String& range) const;
    bool IsValidPlace(enumMMSettingType kind, const EntryData& entry);
    bool WriteEntry(enumMMSettingType kind, const EntryData& entry);
    bool HasRoomForTab(wxWindow* parent) const;
    /// The one that the model has on record. False when the user leaves it.
    bool SolveConflict(wxWindow* parent);
    int SetPreType(wxWindow* parent, enumMMSettingType kind);
    int FindOtherCoverOfSheet(int index) const;
    void SetOtherCoverOfSheet(int index, const KeyValues& properties);
    /// `first` of those that there will be; MM_NONE for none.
    bool WriteCovers(enumMMSettingType first, const std::function<void(HostCovers&)>& write);
    void KeepPrintedSides();
    /// For the dialogs over the main window or a host's.
    wxWindow* FindParent(wxWindow* parent) const;
    /// With the pages that the host has asked for.
    EntryTask MakeHostTask(EntryTask task) const;

    JPUISession& m_session;
    std::vector<MixedMediaView*> m_views;
    wxWindow* m_dialogParent = nullptr;
    PICUIInfo m_request;
    int m_lastMediaId = -1;
    Strings m_tabFonts;
    Strings m_tabFontSizes;
    bool m_running = false;
    bool m_written = false;
    bool m_typePrepared = false;
    /// Conflicts were solved, and the solutions are on trial.
    bool m_solved = false;
};
