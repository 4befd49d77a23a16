// The strip of sheets with all that belongs to it: the tabs, the steps through the entries, the buttons that
// make and edit entries, the chapters, and the fields by which the user goes to a sheet or page.
#pragma once

#include "JPUIPBMMLogic.h"
#include "jp/jobproperties/jpmanager/jobs/BookEntries.h"
#include "jp/jobproperties/specialview/mixedmedia/SheetStrip.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"

#include <array>

class CBmpButton;
class ChapterField;
class SheetTabs;
class wxStaticText;

class JPUIBookletMixedMedia : public JPUIContainer, public SheetStrip
{
public:
    JPUIBookletMixedMedia(MixedMediaEditor& editor, wxWindow* parent, std::function<void(Command)> run);

    // SheetStrip.
    JPUIContainer& GetWindow() override { return *this; }
    bool IsOn() const override { return m_isOn; }
    void ShowMixedMedia(const std::vector<int>& rows) override;
    void SelectRow(int row) override;
    void EnableButtons(bool edit, bool remove) override;
    void SettingChanged(const String& keyword) override;

    // JPUIContainer. It has no controls for keywords of the model.
    KeyValue GetGroup() const override { return {L"MMView", L"Viewer"}; }
    void GetUIControlKeys(Strings& /*keys*/, bool /*withSubGroupMarkers*/ = false) override {}
    void SetUISettings() override { ShowMixedMedia(std::vector(m_rows)); }
    bool OnUIEvents(int id) override;

private:
    CBmpButton* MakeButton(const char* picture, const wxString& name, std::function<void()> press);
    wxSizer* CreateHead();
    wxSizer* CreateEntryButtons();
    ChapterField* CreateChapterUI();
    wxSizer* CreateNavigation();

    void ReadBook();
    void ShowTabTexts();

    /// One range, or one of the sheets that an entry inserts at a place.
    struct Position {
        /// -1 for none.
        int stop = -1;
        long sheet = 0;
    };
    /// The neighbor of the present one; its stop is -1 at either end.
    Position GetNeighbor(bool next) const;
    void GotoRange(const Position& position);
    void ShowPosition();
    void GotoNumber();
    void UpdateNavigation();

    MixedMediaEditor& m_editor;
    const std::function<void(Command)> m_run;
    bool m_isOn = false;
    std::vector<int> m_rows;
    BookContents m_book;
    BookStops m_stops;
    Position m_position;

    SheetTabs* m_tabs = nullptr;
    CBmpButton* m_previousRange = nullptr;
    wxStaticText* m_range = nullptr;
    CBmpButton* m_nextRange = nullptr;
    /// By Command.
    std::array<CBmpButton*, 4> m_entryButtons{};
    ChapterField* m_chapters = nullptr;
    /// By JPUIPBMMLogic::Step.
    std::array<CBmpButton*, 4> m_steps{};
    wxTextCtrl* m_number = nullptr;
    JPUIPBMMLogic* m_strip = nullptr;
};
