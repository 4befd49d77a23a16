// All that the booklet maker draws, at every edge. With JP_SCREENSHOTS it leaves pictures to look at.
#include "SourceDir.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/booklet/pictures/BindingCells.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletBand.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletSummary.h"
#include "jp/jobproperties/frame/booklet/pictures/CoverSpreads.h"
#include "jp/jobproperties/frame/booklet/pictures/DetectedSpine.h"
#include "jp/jobproperties/frame/booklet/pictures/JPUIBMTrim.h"
#include "jp/jobproperties/frame/booklet/pictures/PositionPictures.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "tests/windows/WindowTest.h"

#include <wx/checkbox.h>
#include <wx/dialog.h>
#include <wx/sizer.h>

namespace
{
using namespace ui_test;

// Builds a window of booklet widgets per test, in sample states, and hands it to SaveScreenshot.
// The drawing is not compared with anything, so a person has to judge it. MakePicture creates a
// picture with its fields, AddRow and AddBand put widgets into the window's sizer, and Save comes
// last because it shows the window. The suite runs once per language, and the string table has to
// be loaded before a text is localized.
constexpr BindingEdge kEdges[] = {BindingEdge::Left, BindingEdge::Top, BindingEdge::Right};

class BookletGallery : public WindowTest, public testing::WithParamInterface<wxLanguage>
{
protected:
    BookletGallery()
    {
        // English may go without a table; for German and Japanese a table that does not load fails
        // the test.
        EXPECT_TRUE(UILanguageManager().LoadStringTable(JP_SOURCE_DIR "/assets/lang", GetParam()) ||
                    GetParam() == wxLANGUAGE_ENGLISH);
        Window()->SetBackgroundColour(*wxWHITE);
    }
    // The table is reached through static functions, so it would stay in force for tests that
    // follow.
    ~BookletGallery() override { UILanguageManager::DeleteStringTable(); }

    void AddRow(const std::vector<wxWindow*>& windows)
    {
        auto row = new wxBoxSizer(wxHORIZONTAL);
        for (wxWindow* window : windows)
            row->Add(window, 0, wxALIGN_CENTER_VERTICAL | wxALL, 8);
        Window()->GetSizer()->Add(row);
    }
    void AddBand(BookletBand::Kind kind, const wxString& text, wxWindow* right = nullptr)
    {
        auto band = new BookletBand(Window(), kind, text);
        if (right) {
            // The caller had to give the window as parent, as the band did not exist yet. A sizer
            // wants its windows to be children of the window it lays out, hence the move before
            // AddRight.
            right->Reparent(band);
            band->AddRight(right);
        }
        Window()->GetSizer()->Add(band, 0, wxEXPAND | wxBOTTOM, 6);
    }

    template <typename Picture, typename... Options>
    Picture* MakePicture(BindingEdge edge, int fields, Options... options)
    {
        auto picture = new Picture(Window(), options...);
        std::vector<wxWindow*> windows;
        // At most five number fields; a count above five adds the check box. So 2 gives two
        // fields, and 6 gives five and the box. The values 125, 250 and on to 625 tell the fields
        // apart in the picture.
        for (int field = 0; field < std::min(fields, 5); ++field) {
            auto spin = new CNFloatSpinCtrl(picture, wxID_ANY, 0, 20000, "%.03f");
            spin->ChangeValue(125 * (field + 1));
            windows.push_back(spin);
        }
        if (fields > 5) windows.push_back(new wxCheckBox(picture, wxID_ANY, ""));
        picture->SetUIs(windows);
        picture->UpdateBinding(edge);
        return picture;
    }

    void Save(const wxString& name)
    {
        ShowWindow();
        // Moves the focus by keyboard, so that a focus mark can be in the picture.
        PressKey(WXK_TAB);
        // %g writes 1 or 1.5. With scale and language in the name, a run does not overwrite the
        // pictures of another scale or language.
        const wxString scale = wxString::Format("%g", Window()->GetContentScaleFactor());
        SaveScreenshot(
            Window(), "booklet-" + name + "-" + wxLocale::GetLanguageCanonicalName(GetParam()) + "-" + scale);
    }
};

TEST_P(BookletGallery, Bindings)
{
    AddBand(BookletBand::Welcome, UILanguageManager::Localize(L"Welcome to the Booklet Maker"));
    for (const BookletKind kind : {BookletKind::Saddle, BookletKind::WrapCover}) {
        auto cells = new BindingCells(Window(), [](BindingEdge) {});
        // Right is not offered here, so the picture also holds a cell that cannot be chosen.
        cells->Show({kind, true, BindingEdge::Top, {BindingEdge::Left, BindingEdge::Top}});
        auto booklet = new BookletPicture(Window(), 0.7);
        booklet->ShowBooklet({kind, BindingEdge::Top}, true);
        AddRow({cells, booklet});
    }
    std::vector<wxWindow*> sheets;
    for (const BindingEdge edge : {BindingEdge::Left, BindingEdge::Top}) {
        sheets.push_back(new BookletPicture(Window()));
        static_cast<BookletPicture*>(sheets.back())->ShowSheet(edge, edge == BindingEdge::Top);
    }
    sheets.push_back(new BookletPicture(Window()));
    static_cast<BookletPicture*>(sheets.back())->ShowGangUp({true, L"LongEdge", false});
    AddRow(sheets);
    Save("bindings");
}

TEST_P(BookletGallery, Covers)
{
    AddBand(BookletBand::Title, UILanguageManager::Localize(L"Cover Content"));
    AddBand(BookletBand::Subtitle, UILanguageManager::Localize(L"Cover Content Source"),
            new DetectedSpine(Window()));
    AddBand(BookletBand::Source, UILanguageManager::Localize(L"From Document"));
    for (const BindingEdge edge : {BindingEdge::Left, BindingEdge::Top}) {
        auto spreads = new CoverSpreads(Window(), [](CoverFace) {});
        CoverLook cover;
        cover.edge = edge;
        cover.hasSpine = true;
        // Four faces printed and two not, to have both looks side by side.
        cover.printed = {true, true, true, false, false, true};
        cover.canSwitch.fill(true);
        spreads->Show(cover);
        AddRow({spreads});
    }
    Save("covers");
}

TEST_P(BookletGallery, Positions)
{
    for (const BindingEdge edge : kEdges) {
        // The third picture of the row: no fields around it, and not centred.
        auto atSpine = MakePicture<JPUIBMBodyPos>(edge, 0);
        atSpine->SetAlignCenter(false);
        AddRow({MakePicture<JPUIBMBodyPos>(edge, 2), MakePicture<JPUIBMCoverPos>(edge, 2), atSpine});
    }
    Save("positions");
}

TEST_P(BookletGallery, Trims)
{
    for (const BindingEdge edge : kEdges) {
        auto picture = MakePicture<JPUIBMTrim>(edge, 6, true);
        // The ranges bring up the alerts, which then have to find room among six fields.
        picture->SetFinishSize("4.00-12.00", "3.00-9.00", true);
        auto disabled = MakePicture<JPUIBMTrim>(edge, 5, false);
        // wxWidgets disables the fields along with their parent, so one call is enough for the
        // whole picture.
        disabled->Disable();
        AddRow({picture, disabled});
    }
    Save("trims");
}

TEST_P(BookletGallery, Summary)
{
    auto booklet = new BookletPicture(Window());
    booklet->ShowBooklet({BookletKind::WrapCover, BindingEdge::Left}, true);
    auto summary = new BookletSummary(Window());
    summary->SetMinSize({360, 200});
    const auto localize = [](const wchar_t* text) { return UILanguageManager::Localize(text); };
    summary->ShowBlocks({
        {localize(L"Binding"), {{{}, localize(L"Left")}}},
        {localize(L"Cover Content"), {{localize(L"Front Cover"), L"A4"}, {localize(L"Insert"), L"A3"}}},
    });
    AddRow({booklet, summary});
    Save("summary");
}

// Five tests in three languages make fifteen windows. Another language needs its string table in
// assets/lang.
INSTANTIATE_TEST_SUITE_P(Languages, BookletGallery,
                         testing::Values(wxLANGUAGE_ENGLISH, wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE));
}  // namespace
