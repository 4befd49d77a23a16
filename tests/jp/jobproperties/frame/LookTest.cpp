// Every kind of window, its pages and its dialogs, on both sample printers and in each language.
// assets/window_sheets.py shows the screenshots; the part of a name before the first blank is the sheet.

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookletDialogs.h"
#include "jp/jobproperties/frame/panels/color/ColorDialogs.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/EntryList.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <wx/button.h>
#include <wx/filename.h>

using namespace ui_test;

namespace
{
/// The window as it would be if it were high enough for all of the area.
wxImage Unrolled(wxWindow* window, wxScrolledWindow& area)
{
    // The first shot must show the top of the area, because the strips from further down are
    // pasted onto it.
    area.Scroll(0, 0);
    const wxImage shot = Screenshot(window);
    const int shown = area.GetClientSize().y;
    const int hidden = area.GetVirtualSize().y - shown;
    // On a scaled desktop the picture has more pixels than the window counts.
    if (hidden <= 0 || window->GetContentScaleFactor() > 1) return shot;

    // Where the area begins within the picture, counted from the client corner of the window.
    const wxPoint corner = area.GetScreenPosition() - window->ClientToScreen({0, 0});
    // The canvas is the first shot made longer by the hidden height, with white where nothing has
    // been pasted yet.
    wxImage whole = shot.Size(shot.GetSize() + wxSize(0, hidden), {0, 0}, 255, 255, 255);
    int step = 1;
    area.GetScrollPixelsPerUnit(nullptr, &step);
    // Goes down by whole scroll steps, a little less than one view, so that strips overlap and
    // leave no gap. With 505 shown, a step of 10 and 700 hidden, top becomes 500 and then 1000,
    // where the scrolling stops at its end, 700. So the place of a strip is asked from the area
    // and not taken from top. A step of 0 means that the area does not scroll this way, and the
    // loop is skipped before it could divide by it.
    for (int top = 0; step > 0 && top < hidden;) {
        top += shown / step * step;
        area.Scroll(0, top / step);
        // Lists draw their rows as they come into sight.
        Settle();
        whole.Paste(Screenshot(&area), corner.x, corner.y + area.CalcUnscrolledPosition({0, 0}).y);
    }
    area.Scroll(0, 0);
    // What stood below the area moves down by the hidden height. It comes last, since the canvas
    // still has it at its old place until a strip covers it.
    const int below = corner.y + shown;
    whole.Paste(shot.GetSubImage({0, below, shot.GetWidth(), shot.GetHeight() - below}), 0, below + hidden);
    return whole;
}

// The common ground of these tests: a dialog that opens is inspected and closed by the handler
// below, so a test only has to open it and may then count it in dialogsSeen.
class LookTest : public SessionTest
{
protected:
    explicit LookTest(const std::string& address = "sample") : SessionTest(address)
    {
        // The hint of Quick Access remembers that it was closed.
        wxSetEnv("XDG_CONFIG_HOME", sample.Local("settings").string());
        // Escape ends the dialog without accepting it, so the code that opened it goes on and the
        // test can continue. A dialog counts once, however many steps it has.
        dialogs.AllowAny([this](wxDialog& dialog) {
            ++dialogsSeen;
            ForEachStep(dialog, [&] { Inspect(&dialog, "dialogs", dialog.GetTitle()); });
            PressKey(WXK_ESCAPE);
        });
    }

    // Asks the frame that is open now, so it is of use only inside the function given to Run.
    const std::vector<JPGroupPanel*>& Pages() const
    {
        return JPFrame::Of(Slot())->GetGroupContainer().GetPanels();
    }

    // The layout is checked in each run, but pictures are written only when JP_SCREENSHOTS names a
    // folder. With an area, the picture shows all of its height; without one, the window as it
    // stands.
    void Inspect(wxWindow* window, const wxString& sheet, wxString name, wxScrolledWindow* area = nullptr)
    {
        SCOPED_TRACE((sheet + ": " + name).utf8_string());
        EXPECT_EQ(Driver(window).LayoutFaults().utf8_string(), "");
        wxString folder;
        if (!wxGetEnv("JP_SCREENSHOTS", &folder)) return;
        // File names must do in every locale. No test overwrites the pictures of another.
        static int shots = 0;
        // For example "de-office-driver 012 Media.png". The number keeps names apart that are
        // equal, or become equal in ASCII. A slash would be taken for a folder, so it is replaced
        // afterwards.
        name = wxString::Format("%s-%s %03d %s.png", prefix, sheet, ++shots, name.ToAscii());
        name.Replace("/", "-");
        const wxImage image = area ? Unrolled(window, *area) : Screenshot(window);
        EXPECT_TRUE(image.SaveFile(wxFileName(folder, name).GetFullPath(), wxBITMAP_TYPE_PNG));
    }

    /// With all its sub-groups open.
    void InspectPage(JPGroupPanel& page, const wxString& sheet, const wxString& name)
    {
        // Done for all pages and before the selection, so the page finds these states set when it
        // is shown.
        for (const JPGroupPanel* other : Pages())
            Session().GetUIConfig().UpdateSummaryHeaderStatus(other->GetGroup().key, true);
        JPFrame::Of(Slot())->SelectGroupPanel(&page);
        OpenSubGroups(page);
        Inspect(wxGetTopLevelParent(&page), sheet, name, page.GetControlUI());
        // A virtual width beyond the client width means that some label or field does not fit.
        // Longer words of another language show up here.
        EXPECT_LE(page.GetControlUI()->GetVirtualSize().x, page.GetControlUI()->GetClientSize().x)
            << prefix << " " << sheet << ": " << name << " must be scrolled sideways";
    }

    // All calls share one set, so the record of what was tried spans the pages and windows of a
    // test. The next test has a new fixture and begins with an empty set.
    void OpenDialogs(const Driver& window) { ui_test::OpenDialogs(window, m_tried); }

    // Takes each page as it opens, then in its other modes. Dialogs are first looked for in the
    // whole window, and for a mode only within the page, as the rest of the window has been gone
    // through by then.
    void InspectAllPages(const wxString& sheet)
    {
        ForEachPage(Slot(), [&](JPGroupPanel& page) {
            InspectPage(page, sheet, page.GetGroup().key);
            // The summary's only dialog is the desktop's own, for printing.
            if (!page.IsDetailsPanel()) OpenDialogs(Driver(JPFrame::Of(Slot())));
            ForEachOtherMode(page, [&](const wxString& mode) {
                InspectPage(page, sheet, page.GetGroup().key + " " + mode);
                OpenDialogs(Driver(&page));
            });
        });
    }

    // Begins the file names. Tests add to it where two of them would otherwise put different
    // windows on the same sheet.
    wxString prefix = "en";
    // Compared with the expected number at the end of a test, since a dialog that does not open
    // would otherwise go unnoticed.
    int dialogsSeen = 0;

private:
    std::set<wxString> m_tried;
};

// The name is also part of the test's name, where gtest takes letters and digits but no blanks or
// hyphens.
struct Language {
    const char* name;
    wxLanguage id;
};

// Runs its tests once for each language. The language is set in the constructor, before Run makes
// a window, so that the window is built with the right texts.
class Look : public LookTest, public testing::WithParamInterface<Language>
{
protected:
    explicit Look(const std::string& address = "sample") : LookTest(address)
    {
        prefix = GetParam().name;
        if (GetParam().id != wxLANGUAGE_ENGLISH_US) UseLanguage(GetParam().id);
    }

    void InspectWindow(JPUIScope scope, const wxString& sheet)
    {
        Run(
            MakeMainWindow, {"101"}, [&](Driver&) { InspectAllPages(sheet); }, scope);
    }

    // The keyword must belong to a page of the open window, because the result is used as a
    // reference.
    JPGroupPanel& PageOf(const String& key) const
    {
        return *JPFrame::Of(Slot())->GetGroupContainer().GetPanelOfKeyword(key);
    }

    // Takes the option's keyword and looks up the name shown for it, because the driver chooses by
    // that name and it differs between languages. The page comes first, so that the control is in
    // sight.
    void Choose(const Driver& window, const String& key, const String& option)
    {
        JPFrame::Of(Slot())->SelectGroupPanel(&PageOf(key));
        String name;
        Model().GetControlOptionName(key, option, name);
        window.Choose(key, name);
    }
};

class StudioLook : public Look
{
protected:
    StudioLook() : Look("sample-studio") {}
};

const auto kLanguages =
    testing::Values(Language{"en", wxLANGUAGE_ENGLISH_US}, Language{"de", wxLANGUAGE_GERMAN},
                    Language{"ja", wxLANGUAGE_JAPANESE});
// Gives names such as "In/Look.ThePress/de", by which one language can be run alone.
const auto GetLanguageName = [](const auto& row) { return row.param.name; };
INSTANTIATE_TEST_SUITE_P(In, Look, kLanguages, GetLanguageName);
INSTANTIATE_TEST_SUITE_P(In, StudioLook, kLanguages, GetLanguageName);
}  // namespace

TEST_P(Look, ThePress)
{
    InspectWindow(JP_SCOPE_APPLICATION, "application");
    InspectWindow(JP_SCOPE_DRIVER, "driver");
}

TEST_P(Look, TheOfficePrinter)
{
    // Keeps these pictures off the sheets of ThePress, which uses the same two sheet names.
    prefix += "-office";
    sample.Patch("jobs.json", R"({"101": {"attributes": {"device index": "1", "device name": "office"}}})");
    InspectWindow(JP_SCOPE_APPLICATION, "application");

    // A driver always takes the first printer.
    for (const std::string folder : {"descriptions/en/", "descriptions/de/", "descriptions/ja/"})
        sample.Write(folder + "press.ppd", sample.Read(folder + "office.ppd"));
    // Must follow the copying: the first printer's file now holds the description of the office
    // printer. The application window above found that printer through the job's attributes
    // instead.
    InspectWindow(JP_SCOPE_DRIVER, "driver");
}

TEST_P(StudioLook, TheInksOfEveryVersionAndWhatElseDiffers)
{
    for (const char* job : {"201", "202", "203", "204", "205"})
        Run(MakeMainWindow, {job}, [&](Driver&) {
            // The comparison needs a std::string, as == between two plain char pointers would
            // compare addresses.
            InspectPage(PageOf(job == std::string("201") ? Key::QZClearCoat : Key::QZColorant1Area), "inks",
                        job);
            // Not each of these printers has all three settings, and PageOf may only be asked for
            // one that exists.
            for (const wchar_t* key : {Key::QZMediaType, Key::QZColorMode, Key::QZOutputBin})
                if (Model().FindSettingControl(key))
                    InspectPage(PageOf(key), "studio", PageOf(key).GetGroup().key + " " + job);
        });
}

TEST_P(Look, WhatSomeJobsAddToAPage)
{
    const std::pair<const char*, const wchar_t*> pages[] = {
        {"102", Key::QZMediaType},                              // entries of each kind
        {"107", Key::QZMediaType},                              // finishing sets
        {"107", Key::QZStapler},    {"108", Key::QZMediaType},  // tabs of the document
        {"110", Key::QZMediaType},                              // imposed: sheets in place of pages
        {"111", Key::QZOutProfile},                             // profiles that the server has no more
    };
    // The lambda makes its own copies of job and key, because C++17 does not let it capture
    // structured bindings by name.
    for (const auto& [job, key] : pages)
        Run(MakeMainWindow, {job}, [&, job = job, key = key](Driver&) {
            InspectPage(PageOf(key), "jobs", PageOf(key).GetGroup().key + " " + job);
        });
}

/// Each version of the booklet maker has settings of its own.
TEST_P(Look, Booklets)
{
    for (const char* job : {"105", "106"})
        Run(MakeMainWindow, {job}, [&](Driver& window) {
            InspectPage(PageOf(Key::QZRIPBooklet), "booklets", job);
            OpenDialogs(window);
        });
}

TEST_P(StudioLook, BookletsOfOlderVersions)
{
    // Look has a sheet "booklets" too, in the same languages.
    prefix += "-studio";
    sample.Patch("jobs.json", R"({"203": {"attributes": {"QZRIPBooklet": "TwoUp"}}})");
    for (const char* job : {"201", "203"})
        Run(MakeMainWindow, {job}, [&](Driver&) { InspectPage(PageOf(Key::QZRIPBooklet), "booklets", job); });
}

TEST_P(Look, TheDialogsOfMappings)
{
    // Switches on all four settings whose dialogs are opened below, in a job of the type that has
    // them.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "postscript", "QZUseMaster": "formU1",
        "QZEnhancedTJ": "True", "QZUseSPDMediaMapping": "True", "QZUseSPDOutputMapping": "True"}}})");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        for (const wchar_t* key :
             {Key::QZUseSPDMediaMapping, Key::QZUseSPDOutputMapping, Key::QZEnhancedTJ, Key::QZUseMaster}) {
            JPFrame::Of(Slot())->SelectGroupPanel(&PageOf(key));
            // The button is found by its place in the control and pressed by the label it has, so
            // no translated text is needed here.
            const wxButton* button = window.Within(key).All<wxButton>().at(0);
            window.Within(key).Press(button->GetLabelText());
        }
        // One dialog for each of the four keywords.
        EXPECT_EQ(dialogsSeen, 4);
        EXPECT_TRUE(window.Shown(Key::QZUseMaster).Contains("Letterhead")) << window.Shown(Key::QZUseMaster);
    });
}

TEST_P(Look, TheColorDialogs)
{
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        JPFrame* frame = JPFrame::Of(Slot());
        for (const wchar_t* key : {Key::QZSimulation, Key::QZPureBlack, Key::QZOutProfile})
            EditExpertColor(Slot(), frame, key);
        // The ways of the colors, one change upon the other.
        for (const KeyValue& change :
             {KeyValue(Key::QZSpotColors, L"ON"), KeyValue(Key::QZOutProfile, L"Sample Press Coated"),
              KeyValue(Key::QZSimulation, L"NONE"), KeyValue(Key::QZSpotColors, L"OFF")}) {
            Model().SetControlSetting(change.key, change.value);
            EditColorFlow(Slot(), frame);
        }
        // Three dialogs of expert settings and four of the color flow, one after each change.
        EXPECT_EQ(dialogsSeen, 7);

        // The page while a device link is in effect, and other inks are used.
        for (const KeyValue& change :
             {KeyValue(Key::QZSimulation, L"ISO Coated"), KeyValue(Key::QZColorMode, L"CMYKPLUS"),
              KeyValue(Key::QZProcessNColorants, L"CMYKOrange")})
            Model().SetControlSetting(change.key, change.value);
        InspectPage(PageOf(Key::QZColorMode), "dialogs", "color page");
    });
}

TEST_P(Look, TheBookletMaker)
{
    // With most to choose about its cover.
    sample.Patch("jobs.json", R"({"106": {"attributes": {"QZBookCoverInType": "MultiPageNoSpine"}}})");
    // Both jobs go through the wizard and then the editor in booklet mode, each in a window of its
    // own.
    for (const char* job : {"105", "106"})
        Run(MakeMainWindow, {job}, [&](Driver&) {
            JPFrame* frame = JPFrame::Of(Slot());
            RunBookletWizard(Slot(), frame);
            Session().GetUIConfig().m_iBookletMakerStartPage = 1;
            EditInMode(Slot(), frame, LayoutMode::Booklet);
        });
    Run(MakeMainWindow, {"101"},
        [&](Driver&) { EditInMode(Slot(), JPFrame::Of(Slot()), LayoutMode::Gangup); });
    // Two dialogs for each of the two booklet jobs and one for the gangup, 2 * 2 + 1. The steps of
    // a wizard do not add to it.
    EXPECT_EQ(dialogsSeen, 5);
}

TEST_P(Look, TheJobView)
{
    const auto inspect = [&](Driver& window) {
        // If the window has no such header, at() throws and the test fails instead of taking
        // pictures without the job view.
        window.All<JPJobOverviewPanelHeader>().at(0)->Toggle();
        // The three pictures have the same name and differ by their running number only.
        for (const wchar_t* key : {Key::QZMediaType, Key::QZNUpOption, Key::QZStapler})
            InspectPage(PageOf(key), "driver", "job view");
    };
    Run(MakeMainWindow, {"102"}, inspect, JP_SCOPE_DRIVER);
}

TEST_P(Look, TheOtherKindsOfWindow)
{
    // The application and driver windows are left out, as ThePress has them.
    const std::pair<JPUIScope, const char*> kinds[] = {
        {JP_SCOPE_APPLICATION_VARIANT, "variant"},
        {JP_SCOPE_HOT_FOLDER, "hot-folder"},
        {JP_SCOPE_VIRTUAL_PRINTER, "virtual-printer"},
        {JP_SCOPE_PROFILER, "profiler"},
        {JP_SCOPE_PRESET, "server-preset"},
        {JP_SCOPE_CUSTOMIZATION, "customization"},
        {JP_SCOPE_EMBEDDED, "embedded"},
    };
    for (const auto& kind : kinds) {
        const auto inspect = [&](Driver&) {
            // Only the pages as they open, without their other modes and without looking for
            // dialogs.
            for (JPGroupPanel* page : Pages())
                InspectPage(*page, kind.second, page->GetGroup().key);
        };
        Run(MakeMainWindow, {"101"}, inspect, kind.first);
    }
}

TEST_P(Look, JobsThatAreSetUp)
{
    const std::pair<const char*, const wchar_t*> pages[] = {
        {"102", Key::QZMediaType},    // with a cover, coated pages and a tab
        {"107", Key::QZMediaType},    // parts that are finished apart
        {"108", Key::QZMediaType},    // pages on tabs
        {"110", Key::QZOrientation},  // imposed
        {"111", Key::QZOutProfile},   // with profiles that are gone
    };
    for (const auto& [job, key] : pages)
        Run(MakeMainWindow, {job}, [&, job = job, key = key](Driver& window) {
            InspectPage(PageOf(key), "jobs", job);
            // Opens the editor of each row. The handler inspects it and leaves with Escape.
            for (EntryList* entries : window.All<EntryList>())
                for (int row = 0; row < entries->GetItemCount(); ++row) {
                    entries->PressAccessibleItem(row, 0);
                    // Lets the selection take effect before Edit is pressed, which acts on the
                    // selected row.
                    Settle();
                    window.Press(UILanguageManager::Localize(L"Edit"));
                }
        });
}

TEST_P(Look, SeveralJobsAndAConflict)
{
    // The first and last pages are inspected before the choice, while the jobs still have their
    // own settings.
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        InspectPage(*Pages().front(), "dialogs", "two jobs");
        InspectPage(*Pages().back(), "dialogs", "two jobs");
        Choose(window, Key::QZMediaType, "Transparency");
        // The choice raises a conflict, whose dialog the handler closes with Escape. So the old
        // medium must be back.
        EXPECT_NE(Setting(Key::QZMediaType), "Transparency") << "the conflict was cancelled";
    });
}

// Made from LookTest itself, so it runs once, without a change of language, and can use English
// labels.
TEST_F(LookTest, TheFieldsOfARowStandLevel)
{
    const auto inspect = [&](Driver& window) {
        const auto middle = [&](const String& key) {
            // Compares middles and not tops, because the fields differ in height. The page must be
            // open first, or its controls have no final place.
            const wxRect rect = window.Find(key)->GetUIHandle()->GetScreenRect();
            return rect.y + rect.height / 2;
        };
        window.Press("Media");
        EXPECT_EQ(middle(Key::QZPCMID), middle(Key::PageSize)) << "with buttons below them";
        EXPECT_EQ(middle(Key::QZMediaCoatType), middle(Key::QZMediaColor)) << "one with a picture";
        window.Press("Layout");
        // Halving drops a fraction: 27 high at 100 gives 113, while 24 high at 102 gives 114,
        // though the true middles are only half a pixel apart.
        EXPECT_NEAR(middle(L"*QZUserRotate180"), middle(Key::QZOrientation), 1) << "one without a label";
    };
    Run(MakeMainWindow, {"101"}, inspect);
}

TEST_F(LookTest, ThePictureOfTheReadme)
{
    constexpr int kHeight = 540;
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        window.Press("Finishing");
        wxWindow* dialog = wxGetTopLevelParent(Pages().front());
        // Moves the window to the top of the screen and keeps its x and width, so that only the
        // height is fixed.
        dialog->SetSize(wxDefaultCoord, 0, dialog->GetSize().x, kHeight);
        Settle();
        // The pointer rests in the bottom left corner, where it should not highlight a control in
        // the picture.
        MoveMouse(dialog, wxPoint(5, kHeight - 5));
        // No area is given, so the picture keeps the height set above and is not unrolled.
        Inspect(dialog, "readme", "picture");
    });
}

TEST_F(LookTest, APlainDescriptionGivesAWindowThatWorks)
{
    // A description with two settings only, none of them the printer's own, to show that pages
    // cope with all the others absent.
    sample.Write("descriptions/en/press.ppd", R"(*PPD-Adobe: "4.3"
*LanguageVersion: English
*LanguageEncoding: ISOLatin1
*ModelName: "Plain printer"
*OpenUI *PageSize/Page size: PickOne
*DefaultPageSize: A4
*PageSize A4/A4: ""
*PageSize Letter/Letter: ""
*CloseUI: *PageSize
*PaperDimension A4/A4: "595 842"
*PaperDimension Letter/Letter: "612 792"
*OpenUI *Resolution/Resolution: PickOne
*DefaultResolution: 600dpi
*Resolution 600dpi/600 dpi: ""
*Resolution 1200dpi/1200 dpi: ""
*CloseUI: *Resolution
)");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        EXPECT_TRUE(window.Has(L"*Resolution")) << "it opens on a page with settings";
        InspectAllPages("plain");
        window.Press("General");
        EXPECT_FALSE(window.FindButton("Custom")) << "the printer has no custom sizes";
        // Chosen by the shown name "1200 dpi", while the host must receive the keyword "1200dpi".
        // As the default is 600dpi, that value can only come from this choice.
        window.Choose(L"*Resolution", "1200 dpi");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("Resolution"), "1200dpi");
}
