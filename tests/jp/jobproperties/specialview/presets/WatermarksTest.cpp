/*
 * Drives the watermark page and its editor dialog with simulated keys and mouse, then checks what
 * ends up in the model, the saved job and the values sent to the host. Most tests go through
 * RunStamping, which opens the main window on the stamping panel, and through Edit, which queues a
 * handler for the dialog before pressing the button that opens it. The handler works on a Driver
 * for the dialog and reads the dialog's own watermark while input is still going on. Checks on
 * saved or outgoing values follow RunStamping, after the test has pressed OK in the main window.
 */
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/specialview/watermarks/JPDlgWatermark.h"
#include "jp/jobproperties/specialview/watermarks/JPWMPreview.h"
#include "jp/jobproperties/specialview/watermarks/WatermarkValues.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "tests/windows/SessionTest.h"

#include <wx/slider.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
// Positions among the editor's CNSpinCtrl controls, so they depend on the order in which
// Driver::All returns them.
enum { kSizeField, kAngleField };

// Selects the old content first so that the typed text replaces it. TypeText names no target,
// which is why the inner text control needs the focus before.
void TypeInto(CNNumberField* field, const wxString& text)
{
    Focus(field->GetTextCtrl());
    field->SelectAll();
    TypeText(text);
}

// The pointer has to be at the start before the button goes down and at the end before it comes
// up, or the preview would see a click rather than a drag.
void Drag(wxWindow* window, const wxPoint& from, const wxPoint& to)
{
    MoveMouse(window, from);
    MouseDown();
    MoveMouse(window, to);
    MouseUp();
}

// A page at (10, 20) of size 100 x 140 gives (60, 90).
wxPoint MiddleOf(const wxRect& rect)
{
    return rect.GetPosition() + rect.GetSize() / 2;
}

class WatermarksTest : public SessionTest
{
protected:
    // Runs a test body with the stamping panel selected and settled. The jobs are read from the
    // member when this is called, so a test that supplies its own has to empty the member first.
    void RunStamping(const std::function<void(Driver&)>& use, JPUIScope scope = JP_SCOPE_DRIVER)
    {
        const auto onPage = [&](Driver& window) {
            Session().SetDefaultUnit(L"Point");
            Session().GetMainUI().SelectGroupPanel(Key::FPStamping);
            Settle();
            use(window);
        };
        Run(MakeMainWindow, jobs, onPage, scope);
    }

    // Opens the editor with the button of that label and hands it to the callback. The handler
    // must be queued before the press, because a modal dialog holds up the caller until it closes.
    // Callbacks read the watermark again after typing or dragging and count on seeing the change.
    // A dialog of another type makes the cast throw.
    void Edit(Driver& window, const wxString& button,
              const std::function<void(Driver&, const QZWatermark&)>& use)
    {
        dialogs.Expect([&](wxDialog& dialog) {
            Driver editor(&dialog);
            use(editor, dynamic_cast<JPDlgWatermark&>(dialog).GetWatermark());
        });
        window.Press(button);
    }
    // Types without choosing a control, so it relies on the editor opening with the focus in its
    // text field.
    void AddWatermark(Driver& window, const wxString& text)
    {
        Edit(window, "New", [&](Driver& editor, auto&) {
            TypeText(text);
            editor.Press("OK");
        });
    }

    // Looks at the first job alone; at() throws if there is none.
    const Strings& Saved() const { return Session().GetJobManager().GetJobs().at(0)->m_szWatermarks; }

    /// None for a test that adds its own.
    JobIds jobs = {"101"};
};

TEST_F(WatermarksTest, TheHostReadsANewWatermarkInPointsAndCancelChangesNothing)
{
    RunStamping([&](Driver& window) {
        EXPECT_FALSE(window.FindButton("Edit")->IsEnabled());
        EXPECT_FALSE(window.IsEnabled(Key::QZ_WATERMARK_FIRSTPAGEONLY));
        Edit(window, "New", [](Driver& editor, auto&) {
            // A lone space does not count as text, so OK stays disabled. The backspace removes it
            // again, otherwise the saved text would begin with a space.
            TypeText(" ");
            EXPECT_FALSE(editor.FindButton("OK")->IsEnabled());
            PressKey(WXK_BACK);
            TypeText("DRAFT");
            TypeInto(editor.All<CNSpinCtrl>().at(kAngleField), "45");
            // The slider has to follow the number typed in the angle field.
            EXPECT_EQ(editor.All<wxSlider>().at(0)->GetValue(), 45);
            editor.Press("Use custom color");
            editor.Press("Relative to center");
            TypeInto(editor.All<CNFloatSpinCtrl>().at(0), "1");
            EXPECT_EQ(editor.LayoutFaults(), "");
            editor.SaveScreenshot("watermark-editor");
            editor.Press("OK");
        });
        EXPECT_EQ(window.Shown(Key::QZ_WATERMARK), "DRAFT");
        window.Check(Key::QZ_WATERMARK_FIRSTPAGEONLY);
        EXPECT_EQ(window.LayoutFaults(), "");
        window.SaveScreenshot("watermark-page");

        // Cancel must drop both the extra letter and the centring; the saved string at the end
        // would show either of them.
        Edit(window, "Edit", [](Driver& editor, auto&) {
            EXPECT_EQ(editor.All<CNFloatSpinCtrl>().at(0)->GetText(), "1.00");
            TypeText("x");
            editor.Press("Automatically center");
            editor.Press("Cancel");
        });
        // Opening and confirming without a change must reproduce the same watermark, so reading it
        // into the controls and back may lose nothing.
        Edit(window, "Edit", [](Driver& editor, auto&) { editor.Press("OK"); });
        window.Press("OK");
    });
    // The 1 typed as an offset arrives as 72, the second number, and the angle of 45 as 450, in
    // tenths of a degree.
    EXPECT_EQ(Saved(), Strings{"0,72,0,120,120,120,0,0,0,450,400,0,72,Helvetica,DRAFT"});
    // The setting holds the position of the chosen watermark, counted from 1, not its text.
    EXPECT_EQ(Outgoing("QZ_WATERMARK"), "1");
    EXPECT_EQ(Outgoing("QZ_WATERMARK_FIRSTPAGEONLY"), "True");
}

TEST_F(WatermarksTest, TheListFollowsEditsAndDeletes)
{
    RunStamping([&](Driver& window) {
        for (const char* text : {"ONE", "TWO", "TWO"})
            AddWatermark(window, text);
        // Equal texts stay separate entries, and the one added last is chosen, hence position 3.
        EXPECT_EQ(Setting(Key::QZ_WATERMARK), "3");
        Edit(window, "Edit", [](Driver& editor, auto&) {
            // An ampersand usually marks a shortcut letter in a label, so this shows that the list
            // keeps it as plain text.
            editor.All<wxTextCtrl>().at(0)->SetValue("R&D");
            editor.Press("OK");
        });
        EXPECT_EQ(window.Shown(Key::QZ_WATERMARK), "R&D");

        window.Choose(Key::QZ_WATERMARK, "ONE");
        // The No applies to the first press and leaves ONE in the list. The second press has no
        // answer queued and deletes it.
        dialogs.AnswerNext(wxID_NO);
        window.Press("Delete");
        EXPECT_EQ(window.Shown(Key::QZ_WATERMARK), "ONE");
        window.Press("Delete");
        // The edit changed the third entry and not its twin. After the deletion the choice falls
        // back to [None], for which there is nothing to delete or restrict to the first page.
        EXPECT_EQ(window.Entries(Key::QZ_WATERMARK), (Strings{"[None]", "TWO", "R&D"}));
        EXPECT_EQ(window.Shown(Key::QZ_WATERMARK), "[None]");
        EXPECT_FALSE(window.FindButton("Delete")->IsEnabled());
        EXPECT_FALSE(window.IsEnabled(Key::QZ_WATERMARK_FIRSTPAGEONLY));
    });
}

TEST_F(WatermarksTest, DraggingMovesAndTurnsTheTextButNeverLosesIt)
{
    RunStamping([&](Driver& window) {
        Edit(window, "New", [](Driver& editor, const QZWatermark& mark) {
            // A wide text reaches far enough from the middle to be grabbed near its end further
            // down.
            TypeText("WWWWWW");
            JPWMPreview* preview = editor.All<JPWMPreview>().at(0);
            const wxRect page = preview->GetPageRect();
            const wxPoint middle = MiddleOf(page);

            // A fifth of the height of A4 is 168 points.
            const wxPoint moved = middle - wxPoint(0, page.height / 5);
            // Dragging up lowers the window's y but raises m_y, which counts upwards from the
            // centre.
            Drag(preview, middle, moved);
            EXPECT_EQ(mark.m_x, 0);
            EXPECT_NEAR(mark.m_y, 168, 4);
            EXPECT_TRUE(editor.All<CNFloatSpinCtrl>().at(1)->IsEnabled());
            // The field's value is in hundredths of a unit of 72 points: 168 / 72 = 2.33, which
            // gives 233. The tolerance of 4 points becomes about 6 in the same way.
            EXPECT_NEAR(editor.All<CNFloatSpinCtrl>().at(1)->GetValue(), 233, 6);

            // Letting go below the page leaves the position as it was, so the text cannot be
            // dropped out of reach.
            Drag(preview, moved, wxPoint(moved.x, page.GetBottom() + 30));
            EXPECT_NEAR(mark.m_y, 168, 4);

            // Grabbing the text a quarter of the page's width left of its centre turns it instead
            // of moving it. The pointer ends 40 left of and 40 below the centre, so the line
            // through both rises at 45 degrees.
            Drag(preview, moved - wxPoint(page.width / 4, 0), moved + wxPoint(-40, 40));
            EXPECT_NEAR(editor.All<CNSpinCtrl>().at(kAngleField)->GetValue(), 45, 2);
            editor.Press("Cancel");
        });
        EXPECT_EQ(window.Entries(Key::QZ_WATERMARK), Strings{"[None]"});
    });
}

TEST_F(WatermarksTest, ASizeOutOfRangeIsRefusedAndTheArrowsWrap)
{
    RunStamping([&](Driver& window) {
        Edit(window, "New", [&](Driver& editor, const QZWatermark& mark) {
            TypeText("A");
            CNSpinCtrl* size = editor.All<CNSpinCtrl>().at(kSizeField);
            TypeInto(size, "601");
            // The refused OK shows one message and leaves the editor open, which the typing after
            // it depends on.
            editor.Press("OK");
            EXPECT_EQ(dialogs.messages.size(), 1u);
            TypeInto(size, "600");
            // 600 is the highest size, and one step up from it goes round to the lowest, 7.
            PressKey(WXK_UP);
            EXPECT_EQ(mark.m_fontSize, 7);
            editor.Press("OK");
        });
    });
}

TEST_F(WatermarksTest, APrinterWithoutColorsOrPositionsOffersDarknessAndStyle)
{
    OpenSession({"101"}, JP_SCOPE_DRIVER);
    // Both properties are set before InitWatermarkInfo runs and the dialog is built, so that these
    // meet the printer without colors from the start.
    Model().m_bColorDevice = false;
    Model().m_qzPDL = PDL_PCL;
    Model().InitWatermarkInfo();
    JPDlgWatermark dialog(Session(), Window(), QZWatermark(L"Courier", 0x404040, 100), L"Watermark");
    dialogs.Expect([](wxDialog& shown) {
        const Driver editor(&shown);
        TypeText("COPY");
        EXPECT_FALSE(editor.FindButton("Relative to center") || editor.FindButton("Picker"));
        CNSpinCtrl* darkness = editor.All<CNSpinCtrl>().back();
        // 0x40 is 64, about a quarter of 254, which leaves a darkness of 75.
        EXPECT_EQ(darkness->GetValue(), 75);
        TypeInto(darkness, "50");
        CNChoice* style = editor.All<CNChoice>().back();
        style->Choose(style->FindString("Bold Italic"));
        EXPECT_EQ(editor.LayoutFaults(), "");
        editor.SaveScreenshot("watermark-editor-gray");
        editor.Press("OK");
    });
    dialog.ShowModal();
    // Darkness 50 gives the three 127s, half of 254. Bold Italic gives the weight 700 and the 1
    // after it.
    EXPECT_EQ(dialog.GetWatermark().GetSettings(), "0,0,0,127,127,127,0,0,0,0,700,1,72,Courier,COPY");

    // Darkness 0 is 0xFE rather than 0xFF, and 50 is half of that, 0x7F. Checking both directions
    // makes sure that a value survives being stored and shown again.
    for (const auto& [darkness, gray] : {std::pair(0, 0xFEFEFEL), {50, 0x7F7F7FL}, {100, 0L}}) {
        EXPECT_EQ(watermark::GetGray(darkness), gray);
        EXPECT_EQ(watermark::GetDarkness(gray), darkness);
    }
}

TEST_F(WatermarksTest, InPCLEachWatermarkIsTransparentOrNotAndStaysInTheMiddle)
{
    sample.Connect({SCOPE_DRIVER, "admin", "en", sample.Path("descriptions/en/press-pcl.pdd").string()});
    sample.AddJobs({"101"});
    // The job has been added to the sample already, so RunStamping gets an empty list.
    jobs.clear();
    RunStamping([&](Driver& window) {
        ASSERT_EQ(Model().m_qzPDL, PDL_PCL);
        EXPECT_FALSE(window.IsEnabled(Key::QZ_WATERMARK_TRANSPARENT));
        AddWatermark(window, "CLEAR");
        EXPECT_TRUE(window.IsChecked(Key::QZ_WATERMARK_TRANSPARENT));

        Edit(window, "New", [](Driver& editor, const QZWatermark& mark) {
            TypeText("SOLID");
            EXPECT_FALSE(editor.FindButton("Relative to center"));
            EXPECT_FALSE(editor.All<CNChoice>().front()->IsEnabled()) << "the description names no font";
            JPWMPreview* preview = editor.All<JPWMPreview>().at(0);
            const wxPoint middle = MiddleOf(preview->GetPageRect());
            // Three pixels from the middle is enough to turn the text here, whereas a printer with
            // positions lets a drag from the middle move it. Ending 40 to the right and 40 up
            // gives 45 degrees.
            Drag(preview, middle + wxPoint(3, 0), middle + wxPoint(40, -40));
            EXPECT_NEAR(mark.m_angle, 45, 2);
            // Replaces the dragged angle, which is known only to within 2 degrees, by one that the
            // saved string can be compared with exactly.
            TypeInto(editor.All<CNSpinCtrl>().at(kAngleField), "30");
            CNChoice* style = editor.All<CNChoice>().back();
            style->Choose(style->FindString("Bold"));
            EXPECT_EQ(editor.LayoutFaults(), "");
            editor.SaveScreenshot("watermark-editor-pcl");
            editor.Press("OK");
        });
        // Applies to SOLID, the watermark just added. Confirming the editor afterwards must not
        // bring the transparency back.
        window.Toggle(Key::QZ_WATERMARK_TRANSPARENT);
        Edit(window, "Edit", [](Driver& editor, auto&) { editor.Press("OK"); });
        EXPECT_FALSE(window.IsChecked(Key::QZ_WATERMARK_TRANSPARENT));
        window.Choose(Key::QZ_WATERMARK, "CLEAR");
        EXPECT_TRUE(window.IsChecked(Key::QZ_WATERMARK_TRANSPARENT));
        window.Choose(Key::QZ_WATERMARK, "SOLID");
        EXPECT_FALSE(window.IsChecked(Key::QZ_WATERMARK_TRANSPARENT));
        EXPECT_EQ(window.LayoutFaults(), "");
        window.SaveScreenshot("watermark-page-pcl");
        window.Press("OK");
    });
    // The ninth number is the transparency, 1 for CLEAR and 0 for SOLID. SOLID also carries its
    // angle as 300 and its bold weight as 700.
    EXPECT_EQ(Saved(), (Strings{"0,0,0,120,120,120,0,0,1,0,400,0,72,,CLEAR",
                                "0,0,0,120,120,120,0,0,0,300,700,0,72,,SOLID"}));
    EXPECT_EQ(Outgoing("QZ_WATERMARK") + Outgoing("QZ_WATERMARK_TRANSPARENT"), "2False");
}

TEST_F(WatermarksTest, AWatermarkStaysInStepWithItsSettingHoweverThatChanges)
{
    sample.Connect({SCOPE_DRIVER, "admin", "en", sample.Path("descriptions/en/press-pcl.pdd").string()});
    sample.AddJobs({"101"});
    jobs.clear();
    RunStamping([&](Driver& window) {
        AddWatermark(window, "CLEAR");
        const QZWatermark& watermark = *Model().GetWatermark(1);
        ASSERT_TRUE(watermark.m_transparent);
        // Taken while the watermark is still transparent, so restoring it has to bring back the
        // flag along with the setting.
        const JobSnapshot backup(Model());

        // Writes the setting without the check box; FollowChange then carries the value over to
        // the watermark.
        Model().SetControlSetting(Key::QZ_WATERMARK_TRANSPARENT, L"False");
        SettingRules(Session()).FollowChange({Key::QZ_WATERMARK_TRANSPARENT}, {});
        EXPECT_FALSE(watermark.m_transparent);
        RestoreJobs(Session(), backup);
        EXPECT_TRUE(watermark.m_transparent) << "the user has taken it back";
    });
}

TEST_F(WatermarksTest, ThePreviewHasTheShapeOfThePaperThatIsPrintedOn)
{
    RunStamping([&](Driver& window) {
        // Selects the stamping panel again each time, because the test goes to the media panel in
        // between.
        const auto shape = [&] {
            Session().GetMainUI().SelectGroupPanel(Key::FPStamping);
            Settle();
            const wxRect page = window.All<JPWMPreview>().at(0)->GetPageRect();
            return 1.0 * page.width / page.height;
        };
        EXPECT_NEAR(shape(), 595.0 / 842, 0.01);
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Coated gloss 170, 230 x 310 mm");
        // The ratio is 310 / 230 = 1.35 and not 0.74, so the preview has to swap the sides of the
        // 230 x 310 sheet.
        EXPECT_NEAR(shape(), 310.0 / 230, 0.01) << "it is fed long edge first";
    });
}

TEST_F(WatermarksTest, AReadOnlyWatermarkCanBeNeitherEditedNorDragged)
{
    RunStamping([&](Driver& window) {
        // Added while the setting can still be edited, so that there is a text to drag later.
        AddWatermark(window, "WWWWWW");
        Model().SetControlEnabled(Key::QZ_WATERMARK, false);
        // The model was changed directly, so the controls have to be told to take up the new
        // state.
        Session().GetMainUI().UpdateUISettings();
        for (const char* button : {"New", "Edit", "Delete"})
            EXPECT_FALSE(window.FindButton(button)->IsEnabled()) << button;
        JPWMPreview* preview = window.All<JPWMPreview>().at(0);
        const wxPoint middle = MiddleOf(preview->GetPageRect());
        Drag(preview, middle, middle - wxPoint(0, 30));
        EXPECT_EQ(Model().GetWatermark(1)->m_y, 0);
    });
}

TEST_F(WatermarksTest, TheCustomizationToolLocksTheSettingsTogetherAndEditsNone)
{
    const auto use = [&](Driver& window) {
        EXPECT_FALSE(window.FindButton("New")->IsEnabled());
        EXPECT_FALSE(window.IsEnabled(Key::QZ_WATERMARK));
        // One click on the lock of the watermark must lock the first page option as well, which is
        // then read from the model.
        window.ClickLock(Key::QZ_WATERMARK);
        bool locked = false;
        Model().GetControlLocked(Key::QZ_WATERMARK_FIRSTPAGEONLY, locked);
        EXPECT_TRUE(locked);
    };
    RunStamping(use, JP_SCOPE_CUSTOMIZATION);
}

TEST_F(WatermarksTest, TheEditorFitsGermanTexts)
{
    // Set before the window is created, so that its texts are built in German.
    UseLanguage(wxLANGUAGE_GERMAN);
    RunStamping([&](Driver& window) {
        EXPECT_EQ(window.LayoutFaults(), "");
        window.SaveScreenshot("watermark-page-de");
        // Edit finds the button by its visible label, so the label has to be translated. Escape
        // closes the dialog without needing one.
        Edit(window, UILanguageManager::Localize(L"New"), [](Driver& editor, auto&) {
            EXPECT_EQ(editor.LayoutFaults(), "");
            editor.SaveScreenshot("watermark-editor-de");
            PressKey(WXK_ESCAPE);
        });
    });
}
}  // namespace
