// The panel of mixed media: chapters, filters, the list of entries, and the buttons that make, edit and
// delete them. What it shows and allows follows the selected jobs.
#pragma once

#include "jp/jobproperties/specialview/mixedmedia/MixedMediaView.h"
#include "jp/jobproperties/specialview/mixedmedia/SheetStrip.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"

#include <array>

class ChapterField;
class EntryList;
class JPPanelHeader;
class JPUICheckBox;
class JPUIFinishSubset;

class JPUIMixedMedia : public JPUIContainer, public MixedMediaView
{
public:
    enum class Place {
        Page,
        /// The summary's pop-up: a title in place of the filters, which hold here too.
        PopUp,
        /// "Media Exceptions": page ranges only.
        Exceptions,
        /// The booklet maker's page: with the strip of sheets.
        Booklet,
    };

    JPUIMixedMedia(MixedMediaEditor& editor, wxWindow* parent, Place place);

    /// Lock and hide icons for all mixed media, where the session has them.
    void CreateLockUI(JPPanelHeader* header);
    /// A chapter begins with the page, or no longer does. For a panel with chapters.
    void SetChapter(int page);
    /// Takes the page out of the entry that holds it.
    void DeletePageRange(int page);

    // MixedMediaView.
    void ShowMixedMedia() override;
    void SelectEntries(const std::vector<int>& entries) override;

    // JPUIContainer.
    KeyValue GetGroup() const override;
    /// It has no controls for keywords of the model.
    void GetUIControlKeys(Strings& /*keys*/, bool /*withSubGroupMarkers*/ = false) override {}
    void SetUISettings() override;
    void UpdateUIs() override;
    void EnableUIs(bool enable) override;
    bool EnableControlUI(const String& /*key*/) override { return false; }
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void UpdateControlShowHide(const String& key, bool shown) override;
    void UpdateControlLocked(const String& key, bool locked) override;
    bool ValidateSettings() override
    {
        return JPUIContainer::ValidateSettings() && (!m_strip || m_strip->GetWindow().ValidateSettings());
    }
    void ResetUIUnit() override { ShowMixedMedia(); }
    bool OnUIEvents(int id) override;

private:
    enum Button { DefineCover, NewRange, NewInsert, NewTab, Edit, Delete, kButtonCount };

    struct Filter {
        JPUICheckBox* box;
        int kind;
        bool* kept;
    };

    void CreateTitle();
    void CreateNotice();
    void CreateChapters();
    void CreateFilters();
    void CreateButtons();
    void AddButton(wxSizer* row, Button button, const String& label, int gap = Spacing::Related);

    void ShowChapters();
    void ShowSheetWords();
    void ShowNotice();
    void ShowStrip();
    wxString GetEmptyText() const;
    int GetKinds() const;
    void ChooseFilter(const JPUICheckBox& box);
    void FollowSelection();
    void UpdateButtons();
    bool CanEdit(const std::vector<int>& selected) const;
    bool CanDelete(const std::vector<int>& selected) const;
    void Run(Button button);
    bool IsStripOn() const { return m_strip && m_strip->IsOn(); }

    MixedMediaEditor& m_editor;
    const Place m_place;
    JPUIFinishSubset* m_notice = nullptr;
    wxSizer* m_chapterRow = nullptr;
    ChapterField* m_chapters = nullptr;
    JPUICheckBox* m_subsetFinishing = nullptr;
    wxSizer* m_filterRow = nullptr;
    /// "All" comes first.
    std::vector<Filter> m_filters;
    EntryList* m_list = nullptr;
    std::array<JPUIBase*, kButtonCount> m_buttons{};
    JPUIBase* m_lock = nullptr;
    SheetStrip* m_strip = nullptr;
    bool m_enabled = true;
};
