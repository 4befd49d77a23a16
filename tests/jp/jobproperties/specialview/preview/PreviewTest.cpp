/*
 * Drives the master preview through the real windows: a test chooses a master in the main window,
 * opens the dialog and works with its strip of thumbnails by keys, wheel and buttons. Look bundles
 * the way into the dialog and hands the strip to the test's own function. What the strip holds is
 * read from its map of bitmaps, what it shows from pixels of a screenshot. Further tests check the
 * drawing of tabs and chapter marks without the dialog, and which masters can be chosen or fetched
 * anew.
 */
#include "LongMaster.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/preview/JPUIBitmaps.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/platform/gtk/Look.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>

using namespace ui_test;
using namespace std::chrono_literals;

namespace
{
class Preview : public SessionTest
{
protected:
    Preview() { InstallJpegHandler(); }

    /// Chooses the first master and presses the button.
    void Look(const Driver& window, const std::function<void(Driver&, UIBitmaps&)>& use)
    {
        window.Press("Variable Data");
        // Entry 0 stands for no master, so the first master is entry 1.
        window.Choose(Key::QZUseMaster, window.Entries(Key::QZUseMaster).at(1));
        // The handler has to be registered before the press below, because that press opens the
        // dialog the handler works on.
        dialogs.Expect([&](wxDialog& dialog) {
            Driver preview(&dialog);
            use(preview, *preview.All<UIBitmaps>().at(0));
        });
        window.Within(Key::QZUseMaster).Press("Preview Master");
    }

    // The coordinates must lie inside the image; wxImage counts them from the top left.
    static wxColour ColorAt(const wxImage& image, int x, int y)
    {
        return {image.GetRed(x, y), image.GetGreen(x, y), image.GetBlue(x, y)};
    }
};
}  // namespace

TEST_F(Preview, TheChosenMasterCanBeLookedAt)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Variable Data");
        const wxWindow* button = window.Within(Key::QZUseMaster).FindButton("Preview Master");
        EXPECT_FALSE(button->IsEnabled());
        window.Choose(Key::QZUseMaster, window.Entries(Key::QZUseMaster).at(2));
        EXPECT_FALSE(button->IsEnabled()) << "the server has no second master";
        EXPECT_FALSE(window.FindButton("Update"));

        Look(window, [&](Driver& preview, UIBitmaps& strip) {
            EXPECT_TRUE(WaitFor([&] { return strip.GetAccessibleRowCount() == 1; }));
            // The picture arrives some time after the row exists, so the screenshot is repeated
            // until the color is right. An empty white page has equal parts of red and blue and
            // cannot pass.
            EXPECT_TRUE(WaitFor([&] {
                const wxColour head = ColorAt(Screenshot(&strip), 180, 30);
                return head.Blue() > head.Red() + 50;
            })) << "the letterhead is blue";
            EXPECT_EQ(preview.LayoutFaults(), "");
            preview.SaveScreenshot("preview");
            preview.Press("Close");
        });
        window.SaveScreenshot("master");
        window.Press("OK");
    });
    // Entry 1 was chosen last, inside Look, so formU1 is expected although the test had entry 2
    // selected before.
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZUseMaster"), "formU1");
}

TEST_F(Preview, OfALongDocumentOnlyThePagesNearbyAreHeld)
{
    // An odd number, as the helper asks for. The last page has the index 1000.
    GiveMasterPages(sample, 1001);
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        Look(window, [&](Driver& preview, UIBitmaps& strip) {
            const auto holds = [&](int item) {
                return WaitFor([&] { return strip.GetBitmaps().count(item) == 1; });
            };
            EXPECT_TRUE(holds(0));
            Focus(&strip);
            PressKey(WXK_END);
            EXPECT_TRUE(holds(1000) && holds(990));
            // The map is sorted by index, so its first key is the lowest page still held. The
            // pages from the beginning must have been dropped after the jump to the end.
            EXPECT_GT(strip.GetBitmaps().begin()->first, 970);
            preview.SaveScreenshot("preview end");

            PressKey(WXK_PAGEUP);
            EXPECT_FALSE(strip.GetVisibleItems().Contains(1000));
            PressKey(WXK_HOME);
            // Two steps of the wheel move exactly page 0 out of view, so that page 1 is the first
            // visible one.
            Wheel(&strip, 2);
            EXPECT_EQ(strip.GetVisibleItems().first, 1);
            EXPECT_TRUE(holds(1));
            // The same check in the other direction: the highest key shows that nothing from the
            // end is held any more.
            EXPECT_LT(strip.GetBitmaps().rbegin()->first, 30);

            wxArrayString files;
            Session().GetResourceManager().GetJobFileNames("104", files);
            // Files stay on disk when bitmaps are dropped, so this counts both ends together.
            // Jumping over the pages between must not fetch them.
            EXPECT_LE(files.size(), 60u);
            PressKey(WXK_TAB);
            EXPECT_TRUE(preview.FindButton("Close")->HasFocus());
            // Closes the dialog. Without it the handler would return with the dialog still open.
            PressKey(WXK_ESCAPE);
        });
    });
}

TEST_F(Preview, ClosingDoesNotWaitForTheServer)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        sample.Delay("FT_getFile", -1);
        std::chrono::steady_clock::time_point closed;
        Look(window, [&](Driver& preview, UIBitmaps& strip) {
            // Waits until the strip has been laid out with visible pages, so that it has a reason
            // to ask the server before the dialog closes.
            EXPECT_TRUE(WaitFor([&] { return strip.GetVisibleItems().GetCount() > 0; }));
            // Taken just before the button is pressed and compared after Look has returned, so the
            // span includes the whole closing.
            closed = std::chrono::steady_clock::now();
            preview.Press("Close");
        });
        EXPECT_LT(std::chrono::steady_clock::now() - closed, 20s) << "far below the time-out";
    });
}

TEST_F(Preview, ASilentServerFreezesNothingAndFetchedPagesShow)
{
    GiveMasterPages(sample, 3);
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const auto holdsAll = [](UIBitmaps& strip) {
            return WaitFor([&] { return strip.GetBitmaps().size() == 3; });
        };
        // The first look fetches all three pages while the server still answers. The second
        // depends on these files.
        Look(window, [&](Driver& preview, UIBitmaps& strip) {
            EXPECT_TRUE(holdsAll(strip));
            preview.Press("Close");
        });
        // The pattern covers every function whose name starts with JOBM_, so the second preview
        // can get no file name from the server and has to find the pages by itself.
        sample.Delay("JOBM_*", -1);
        const auto start = std::chrono::steady_clock::now();
        Look(window, [&](Driver& preview, UIBitmaps& strip) {
            EXPECT_TRUE(holdsAll(strip));
            preview.Press("Close");
        });
        EXPECT_LT(std::chrono::steady_clock::now() - start, 20s) << "far below the time-out";
    });
}

TEST_F(Preview, TabsAndChaptersAreMarked)
{
    OpenSession({"101"});
    // The two tabs take the first and second cut of their bank; the third page also starts a
    // chapter.
    std::vector<PageInfo> pages = {{PAGE_TAB}, {PAGE_TAB}, {PAGE_BLANK}, {PAGE_OF_JOB}};
    pages[2].chapterStart = true;
    const PageControl list(Session(), "101", pages, [] {});
    const PageBitmapInfo pictures(list, 260);
    // At a height of 260 a Letter page is 260 * 61200 / 79200 = 201 wide. A tab is 33 wider, which
    // is the room for its ear.
    EXPECT_EQ(pictures.GetSize(0), wxSize(234, 260));
    EXPECT_EQ(pictures.GetSize(3), wxSize(201, 260));

    const auto colorAt = [&](int index, int x, int y) {
        // No picture is passed in, so what is tested is the drawing that a page has before or
        // without one.
        return ColorAt(pictures.GetBitmap(index, nullptr).ConvertToImage(), x, y);
    };
    // A point on the body of the tab gives the reference color. At x 220 only the ear can be hit,
    // and with five cuts each ear is 52 high: y 25 lies in the first and y 75 in the second.
    const wxColour tab = colorAt(0, 100, 100);
    EXPECT_EQ(colorAt(0, 220, 25), tab);
    EXPECT_NE(colorAt(1, 220, 25), tab);
    EXPECT_EQ(colorAt(1, 220, 75), tab);
    // The mark of a chapter lies at the left edge, halfway down; an ordinary page is white in the
    // same place.
    EXPECT_EQ(colorAt(2, 10, 130), *wxYELLOW);
    EXPECT_EQ(colorAt(3, 10, 130), *wxWHITE);

    const wxImage back = pictures.GetPlaceholder(0, true).ConvertToImage();
    // Seen from behind, the ear is on the left: x 220 of a width of 234 mirrors to 233 - 220 = 13.
    // Beside the ear the image must be transparent, so that the background shows.
    EXPECT_EQ(ColorAt(back, 13, 25), tab);
    EXPECT_TRUE(back.IsTransparent(13, 75));
    for (const bool earLeft : {false, true}) {
        const wxImage highlighted = pictures.GetTabBitmap(0, earLeft, true).ConvertToImage();
        // Both rows lie on the border, and x 100 is on the body whichever side the ear is on.
        for (const int y : {1, 259})
            EXPECT_EQ(ColorAt(highlighted, 100, y), platform::LookColor(wxSYS_COLOUR_HIGHLIGHT)) << y;
    }
}

TEST_F(Preview, ADriverAsksTheServerForNewMasters)
{
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            window.Press("Variable Data");
            window.Choose(Key::QZUseMaster, window.Entries(Key::QZUseMaster).at(2));
            // The server gets its second master only after the window has read the list, so the
            // name can appear through the button alone.
            sample.Patch("jobs.json", R"({"104": {"attributes": {"tessel master number": "2"}}})");
            const Driver master = window.Within(Key::QZUseMaster);
            master.Press("Update");
            EXPECT_TRUE(window.Shown(Key::QZUseMaster).Contains("Letterhead"))
                << window.Shown(Key::QZUseMaster);
            // The same entry left this button disabled while the server had no such master.
            EXPECT_TRUE(master.FindButton("Preview Master")->IsEnabled());
            EXPECT_EQ(Setting(Key::QZUseMaster), "formU2");
            EXPECT_EQ(window.LayoutFaults(), "");
            window.SaveScreenshot("master in a driver");
        },
        JP_SCOPE_DRIVER);
}

TEST_F(Preview, MastersForWhichTheServerHasNoRoomCannotBeChosen)
{
    // The 8-bit conversion maps each byte to one character and back, so the rest of the
    // description is written unchanged whatever its encoding.
    wxString description = wxString::From8BitData(sample.Read("descriptions/en/press.ppd").c_str());
    // Insists on exactly one replacement. If the text were not found, the test would go on with
    // room for three masters and fail in a misleading way.
    ASSERT_EQ(description.Replace(R"(NumberOfTesselMasters: "3")", R"(NumberOfTesselMasters: "2")"), 1u);
    sample.Write("descriptions/en/press.ppd", description.To8BitData().data());
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Variable Data");
        const CNComboBoxBase& list = *window.Within(Key::QZUseMaster).All<CNComboBoxBase>().at(0);
        std::string selectable;
        for (int entry = 0; entry < list.GetCount(); ++entry)
            selectable += list.IsSelectable(entry) ? "+" : "-";
        // One sign per entry: none, master 1 and master 2 can be chosen, master 3 exceeds the room
        // for two.
        EXPECT_EQ(selectable, "+++-") << "none, and three masters";
    });
}
