// Setting dialogs, the modal pop-up and the message box.
#include "TestControls.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/JPDlgPopup.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/WindowManager.h"

#include <wx/app.h>
#include <wx/display.h>
#include <wx/textctrl.h>

namespace
{
// A small setting dialog to drive in the tests: a number field for the copies, then one choice for
// each key given. It counts the updates that come from the user.
class Dialog : public JPDlgContainer
{
public:
    Dialog(long session, wxWindow* parent, const Strings& choices,
           const wxPoint& position = wxDefaultPosition)
        : JPDlgContainer(session, parent, L"Settings", position)
    {
        // The controls are created first because the column below is built from the container's
        // list of them, in the same order. The position is adjusted last, when the contents are in
        // place.
        copies = Add(new Number(session, this, Key::NumCopies, UIFlag::LabelInLine));
        for (const String& key : choices)
            Add(new JPUIChoice(session, this, key, UIFlag::LabelInLine));
        auto* column = new wxBoxSizer(wxVERTICAL);
        for (JPUIBase* control : Container().GetControls())
            column->Add(control, 0, wxBOTTOM, Spacing::Controls);
        JPUIBase::AlignLabels(Container().GetControls());
        SetContents(column);
        SetUISettings();
        UpdateUIs();
        AdjustPosition();
    }
    // The flag counts as 1 or 0, so updates that the program itself causes leave the number
    // unchanged.
    void UpdateUI(UIBase_X*, bool byUser) override { usersActs += byUser; }

    Number* copies;
    // Set before the constructor's body runs, so updates that arrive while the controls are being
    // filled find a valid count.
    int usersActs = 0;
};

class SettingDialog : public ControlsTest
{
protected:
    // Shows the dialog and returns its end code. ShowModal blocks, so the handler is registered
    // before it, and the given function must end the dialog for the call to return. The dialog and
    // the function are captured by reference, which holds because both outlive ShowModal.
    int Edit(const Strings& choices, const std::function<void(Dialog&, Driver)>& use)
    {
        Dialog dialog(Slot(), Window(), choices);
        dialogs.Expect([&](wxDialog&) { use(dialog, Driver(&dialog)); });
        return dialog.ShowModal();
    }
};
}  // namespace

TEST_F(SettingDialog, WritesAtOnceAndTellsTheMainWindowOnOK)
{
    Open({"101"});
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver main = Show();
    const int code = Edit({Key::QZDuplex, Key::QZMediaType}, [&](Dialog& dialog, Driver window) {
        // Filling the controls in the constructor must not count as an act of the user.
        EXPECT_EQ(dialog.usersActs, 0);
        window.Choose(Key::QZDuplex, kBook);
        EXPECT_EQ(dialog.usersActs, 1);
        // The model has the new value at once, while the main window goes on showing \"Off\" until
        // OK is pressed.
        EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");
        EXPECT_EQ(main.Shown(Key::QZDuplex), "Off");
        EXPECT_EQ(window.LayoutFaults(), "");
        // The two controls have labels of their own, yet their fields start at the same x because
        // the constructor aligns the labels.
        EXPECT_EQ(dialog.copies->GetUIHandle()->GetScreenPosition().x,
                  window.Find(Key::QZMediaType)->GetUIHandle()->GetScreenPosition().x);
        window.SaveScreenshot("dialog");
        window.Press("OK");
    });
    EXPECT_EQ(code, wxID_OK);
    EXPECT_EQ(main.Shown(Key::QZDuplex), kBook);
}

TEST_F(SettingDialog, EveryOtherEndRestoresAllJobsAlsoWhatASolutionChanged)
{
    // The jobs differ in their copies: the first names none and reads as 1, the second has 7.
    // Restoring one common value would therefore fail for one of them.
    sample.AddJob({{L"title", L"Slides"}, {L"QZMediaType", L"Transparency"}});
    sample.AddJob({{L"title", L"Flyer"}, {L"num copies", L"7"}, {L"QZMediaType", L"Transparency"}});
    Open({});
    Show();
    // Three ways to leave without OK. Each round relies on the one before having restored the
    // jobs, so they can share the same expectations.
    const std::function<void(Dialog&)> ends[] = {
        [](Dialog& dialog) { Driver(&dialog).Press("Cancel"); },
        [](Dialog&) { PressKey(WXK_ESCAPE); },
        [](Dialog& dialog) { dialog.Close(); },
    };
    for (const auto& end : ends) {
        // The solution changes the media type along with the duplex setting. The dialog has no
        // control for the media type, so restoring just what its own controls show would not be
        // enough.
        settingDialogs.Solve({{Key::QZMediaType, L"Plain"}, {Key::QZDuplex, L"TopTop"}});
        const int code = Edit({Key::QZDuplex}, [&](Dialog& dialog, Driver window) {
            window.Choose(Key::QZDuplex, kBook);
            EXPECT_EQ(Setting(Key::QZMediaType), "Plain");
            window.Type(Key::NumCopies, "3");
            end(dialog);
        });
        EXPECT_EQ(code, wxID_CANCEL);
        EXPECT_EQ(Setting(Key::QZMediaType), "Transparency");
        EXPECT_EQ(Setting(Key::QZDuplex), "False");
        EXPECT_EQ(JobSetting(0, Key::NumCopies), "1");
        EXPECT_EQ(JobSetting(1, Key::NumCopies), "7");
    }
}

TEST_F(SettingDialog, CancelBringsBackTheCatalogEntryThatAChangeDropped)
{
    Open({"101"});
    // With this switched off, choosing another media type drops the catalog entry, and its setting
    // becomes -1. Cancel has to bring back 22 although the dialog does not show that setting.
    Session().GetServer().m_bAllowCustomSizeWithPC = false;
    ASSERT_EQ(Model().SetControlSetting(Key::QZPCMID, L"22"), kOk);
    Show();
    Edit({Key::QZMediaType}, [&](Dialog&, Driver window) {
        window.Choose(Key::QZMediaType, "Recycled");
        EXPECT_EQ(Setting(Key::QZPCMID), "-1");
        window.Press("Cancel");
    });
    EXPECT_EQ(Setting(Key::QZPCMID), "22");
}

TEST_F(SettingDialog, CancelBringsBackWhatFollowedInEachJob)
{
    Open({"101", "102"});
    for (const wchar_t* key : {Key::QZGradation, Key::QZImagePosition})
        ASSERT_EQ(Model().SetControlSetting(key, L"True"), kOk);
    ASSERT_EQ(Model().SetControlSetting(Key::QZCorrection, L"Manual"), kOk);
    // Image position is now True in the first job and False in the second. That makes the same
    // later change have different results in the two jobs.
    ASSERT_EQ(Model().SetJobControlSetting(1, {Key::QZImagePosition, L"False"}), kOk);
    Model().LoadSelectedJobs();
    Show();
    Edit({Key::QZGradation, Key::QZCorrection}, [&](Dialog& dialog, Driver window) {
        // Switching gradation off leaves the correction at Manual in the first job, where image
        // position is still on, and turns it to False in the second. The two values are joined
        // into one text, hence \"ManualFalse\".
        dialog.Container().SetControlSetting(window.Find(Key::QZGradation), L"False");
        EXPECT_EQ(JobSetting(0, Key::QZCorrection) + JobSetting(1, Key::QZCorrection), "ManualFalse");
        window.Press("Cancel");
    });
    EXPECT_EQ(JobSetting(0, Key::QZCorrection) + JobSetting(1, Key::QZCorrection), "ManualManual");
}

TEST_F(SettingDialog, OpensWhereTheUserHasLeftItUnderAWindowManager)
{
    Open({"101"});
    Show();
    const WindowManager windowManager;
    // Two different places are tried, so a fixed default position cannot pass for the requested
    // one.
    for (const wxPoint& left : {wxPoint(130, 90), wxPoint(420, 310)}) {
        Dialog dialog(Slot(), Window(), {}, left);
        dialogs.Expect([&](wxDialog&) {
            // The window manager moves the frame in its own time, so the test waits until both its
            // view of the frame and the dialog's own position agree with the wanted point. A
            // failed wait still goes on to Close, which lets ShowModal return.
            const auto isThere = [&] {
                return windowManager.GetFramePosition(dialog) == left && dialog.GetPosition() == left;
            };
            EXPECT_TRUE(WaitFor(isThere)) << dialog.GetPosition().x << ", " << dialog.GetPosition().y;
            dialog.Close();
        });
        dialog.ShowModal();
    }
}

TEST_F(SettingDialog, EscapeClosesAnOpenListFirst)
{
    Open({"101"});
    Show();
    Edit({Key::QZDuplex}, [&](Dialog& dialog, Driver window) {
        CNComboBoxBase* list = window.All<CNComboBoxBase>().at(0);
        Click(list);
        ASSERT_TRUE(WaitFor([list] { return list->GetOpenList(); }));
        // The first Escape belongs to the open list and must leave the dialog modal; the second
        // one ends the dialog.
        PressKey(WXK_ESCAPE);
        EXPECT_TRUE(WaitFor([list] { return !list->GetOpenList(); }));
        EXPECT_TRUE(dialog.IsModal());
        PressKey(WXK_ESCAPE);
    });
}

TEST_F(SettingDialog, ANumberOutOfRangeKeepsItOpenWithOneMessage)
{
    Open({"101"});
    Show();
    const int code = Edit({}, [&](Dialog& dialog, Driver window) {
        // The field keeps the typed 0 until OK checks it. The check must give one message, put the
        // field back to 1 and leave the dialog open.
        window.Type(Key::NumCopies, "0");
        EXPECT_EQ(window.Shown(Key::NumCopies), "0");
        window.Press("OK");
        EXPECT_TRUE(dialog.IsModal());
        // Stops here if there is not exactly one message, since the next line reads the first.
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_EQ(dialogs.messages[0].caption, "Error: Copies");
        EXPECT_EQ(window.Shown(Key::NumCopies), "1");
        TypeText("12");  // the field has the focus, and its text is selected
        PressKey(WXK_RETURN);
    });
    EXPECT_EQ(code, wxID_OK);
    EXPECT_EQ(Setting(Key::NumCopies), "12");
}

TEST_F(SettingDialog, AControlHearsOfTheFocusLeavingUnlessForCancel)
{
    Open({"101"});
    Show();
    Edit({Key::QZDuplex}, [&](Dialog& dialog, Driver window) {
        window.Type(Key::NumCopies, "2");
        // Typing may move the focus too, so the count is taken afterwards and compared as a
        // difference.
        const int before = dialog.copies->focusLosses;
        PressKey(WXK_TAB);
        EXPECT_EQ(dialog.copies->focusLosses, before + 1);
        window.Type(Key::NumCopies, "3");
        // Moving to Cancel must not tell the field that it has lost the focus. The space bar then
        // presses Cancel and ends the dialog.
        Focus(window.FindButton("Cancel"));
        EXPECT_EQ(dialog.copies->focusLosses, before + 1);
        PressKey(WXK_SPACE);
    });
}

TEST_F(SettingDialog, StaysOnTheScreen)
{
    Open({"101"});
    const wxRect screen = wxDisplay().GetClientArea();
    // The dialogs are not shown: the constructor alone has to correct the position. One placed at
    // the bottom right corner would reach beyond the screen, while one at 40, 50 has to stay
    // there.
    EXPECT_TRUE(screen.Contains(Dialog(Slot(), Window(), {}, screen.GetBottomRight()).GetRect()));
    EXPECT_EQ(Dialog(Slot(), Window(), {}, {40, 50}).GetPosition(), wxPoint(40, 50));
}

TEST_F(SettingDialog, ShowsAndReadsAListOfSettingsWithoutWritingTheModel)
{
    Open({"101"});
    Dialog dialog(Slot(), Window(), {Key::QZDuplex, Key::QZMediaType});
    const KeyValues settings = {
        {Key::NumCopies, L"4"}, {Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L"Gloss"}};
    KeyValues read;
    // Both calls get the full list but deal with the one control passed to them. Reading adds that
    // control's pair, so after the loop the result equals the settings in content and order.
    for (const KeyValue& setting : settings) {
        dialog.SetUIFromSettings(settings, dialog.GetUIBaseFromKeyword(setting.key));
        dialog.SetSettingsFromUI(read, dialog.GetUIBaseFromKeyword(setting.key));
    }
    EXPECT_EQ(read, settings);
    EXPECT_EQ(Setting(Key::NumCopies), "1");

    JPUIBase* type = dialog.GetUIBaseFromKeyword(Key::QZMediaType);
    // The default value is not shown as such: the control displays the option it stands for,
    // Plain.
    dialog.SetUIFromSettings({{Key::QZMediaType, L"QZMediaTypeDEF"}}, type);
    EXPECT_EQ(type->GetUIText(), "Plain");
}

TEST_F(SettingDialog, APageSizeGivesTwoPairs)
{
    // A choice that reports itself as a page size and answers with a fixed custom size, which is
    // enough for the dialog to treat it as one.
    struct PageSize : JPUIChoice {
        using JPUIChoice::JPUIChoice;
        ControlKind GetUIType() const override { return ControlKind::PageSize; }
        String GetCustomSizeText() const override { return L"500.00 700.00"; }
    };
    Open({"101"});
    Dialog dialog(Slot(), Window(), {});
    Model().SetControlOptionName(Key::PageSize, L"CustomPageSize0", L"Custom");
    auto* size = dialog.Add(new PageSize(Slot(), &dialog, Key::PageSize, UIFlag::None));
    // A named size such as A3 gives a custom size of False. The custom option gives the text from
    // GetCustomSizeText, so the page size and the custom size are read back together.
    for (const KeyValues& settings :
         {KeyValues{{Key::PageSize, L"A3"}, {Key::CustomPageSize, L"False"}},
          KeyValues{{Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, L"500.00 700.00"}}}) {
        KeyValues read;
        dialog.SetUIFromSettings(settings, size);
        dialog.SetSettingsFromUI(read, size);
        EXPECT_EQ(read, settings);
    }
}

TEST_F(SettingDialog, ACatalogEntryFillsTheControlsUnlessADisabledOneDiffers)
{
    Open({"101"});
    Dialog dialog(Slot(), Window(), {Key::QZMediaType});
    JPUIBase* type = dialog.GetUIBaseFromKeyword(Key::QZMediaType);
    KeyValues conflicts;
    // An enabled control may be changed to suit the entry. Once disabled it cannot, so its
    // different value is a conflict, reported with its keyword and label.
    EXPECT_TRUE(dialog.CanPaperCatalogPopulated(L"22", conflicts, 0));
    type->EnableUI(false);
    EXPECT_FALSE(dialog.CanPaperCatalogPopulated(L"22", conflicts, 0));
    EXPECT_THAT(conflicts, ElementsAre(KeyValue(Key::QZMediaType, L"Media type")));

    // Filling in the entry changes the disabled control as well. Afterwards its value agrees with
    // the entry, so the same question is answered with yes although the control is still disabled.
    dialog.PopulatePaperCatalog(L"22", nullptr);
    EXPECT_EQ(type->GetUIText(), "Coated, gloss");
    EXPECT_TRUE(dialog.CanPaperCatalogPopulated(L"22", conflicts, 0));
}

struct FamilyDialog : ControlsTest {
    FamilyDialog() : ControlsTest("sample-families") {}
};

TEST_F(FamilyDialog, TheSizeNameDecidesTheSizeWhileAFamilyIsChosen)
{
    Open({"101"});
    Dialog dialog(Slot(), Window(), {Key::QZPCMID, Key::QZSizeName, Key::PageSize, Key::QZMediaType});
    JPUIBase* catalog = dialog.GetUIBaseFromKeyword(Key::QZPCMID);
    JPUIBase* sizeName = dialog.GetUIBaseFromKeyword(Key::QZSizeName);
    JPUIBase* pageSize = dialog.GetUIBaseFromKeyword(Key::PageSize);
    // No family has been chosen yet, so the size name has nothing to act on and is disabled.
    dialog.EnableDisablePCControls(catalog);
    EXPECT_FALSE(sizeName->IsEnabled());

    String family;
    String name;
    // The family is found from entry 21, and then the name of that entry's size within the family,
    // which is needed further down.
    Session().GetPCFMIdFromPCMId(L"21", family);  // coated, SRA3
    Session().GetSizeNameForPCMid(family, L"21", name);
    catalog->SetUISetting(family);
    // Choosing the family fills in the media type but leaves the page size at A4. That changes to
    // SRA3 when the size name is applied.
    dialog.PopulateFamilyPaperCatalog(family, family, catalog);
    dialog.EnableDisablePCControls(catalog);
    EXPECT_TRUE(sizeName->IsEnabled());
    EXPECT_EQ(dialog.GetUIBaseFromKeyword(Key::QZMediaType)->GetUIText(), "Coated, gloss");
    EXPECT_EQ(pageSize->GetUIText(), "A4");

    EXPECT_EQ(dialog.PopulateSizeId(name, {}, sizeName), kOk);
    EXPECT_EQ(pageSize->GetUIText(), "SRA3");
}

using Popup = WindowTest;

TEST_F(Popup, ReturnAcceptsButNotInATextOfSeveralLines)
{
    ShowWindow();
    // Opens a popup around a text field of the given style, presses the keys and returns the end
    // code. The work is queued with CallAfter because ShowModal blocks; it runs inside the modal
    // loop.
    const auto run = [this](long style, const std::vector<int>& keys) {
        JPDlgPopup popup(Window());
        auto* text =
            popup.SetPopup(new wxTextCtrl(&popup, wxID_ANY, {}, wxDefaultPosition, {120, 60}, style));
        popup.SetBestSize({300, 200});
        popup.CallAfter([&] {
            Settle();
            // The field keeps its own size although the popup's best size is larger.
            EXPECT_EQ(text->GetSize(), wxSize(120, 60));
            for (const int key : keys)
                PressKey(key);
        });
        return popup.ShowModal();
    };
    EXPECT_EQ(run(0, {WXK_RETURN}), wxID_OK);
    // With several lines Return belongs to the text and the popup stays open, so it takes the
    // Escape to end it with Cancel.
    EXPECT_EQ(run(wxTE_MULTILINE, {WXK_RETURN, WXK_ESCAPE}), wxID_CANCEL);
}

// Without the fixture, which would answer in the user's place.
TEST(MessageBox, AnswersWithThePressedButtonAndEscapeSaysNo)
{
    StartToolkit();
    const auto ask = [](const std::function<void(Driver)>& answer) {
        // Queued before the message box exists and run while it is open, when it is the newest
        // top-level window. Holding the answer by reference works because ShowMessage does not
        // return before the box is closed.
        wxTheApp->CallAfter([&answer] {
            wxWindow* box = wxTopLevelWindows.GetLast()->GetData();
            ShowAndActivate(box);
            answer(Driver(box));
        });
        // The ampersand must appear as a character and not be taken for a mnemonic mark, which the
        // first answer checks.
        const wxString text =
            "Hiding this control & its neighbors will not allow users to create or edit a booklet "
            "workflow in the driver.\n\nProceed?";
        return ShowMessage(nullptr, text, "Warning", wxYES_NO | wxICON_WARNING);
    };
    EXPECT_EQ(ask([](Driver box) {
                  EXPECT_TRUE(box.ShowsText("control & its"));
                  EXPECT_EQ(box.LayoutFaults(), "");
                  box.SaveScreenshot("message");
                  box.Press("Yes");
              }),
              wxYES);
    EXPECT_EQ(ask([](Driver) { PressKey(WXK_ESCAPE); }), wxNO);
}
