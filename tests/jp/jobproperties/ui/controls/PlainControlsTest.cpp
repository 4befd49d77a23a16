// The check box, the choice and the row of picture buttons.
#include "jp/jobproperties/ui/controls/JPUIBitmapButtons.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/JPUIChoice.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"
#include "tests/windows/SessionTest.h"

using namespace ui_test;

namespace
{
class PlainControls : public ControlsTest
{
protected:
    /// A new keyword of the printer, whose options are named like their keys.
    String AddKeyword(const Strings& options)
    {
        // The counter gives *Test1, *Test2 and so on, so that no case meets the options of an
        // earlier one.
        const String keyword = wxString::Format("*Test%d", ++m_keywords);
        Model().CreateControl(L"FPMedia", UI_PICK_ONE, {}, {keyword, keyword}, false);
        for (const String& option : options)
            Model().CreateControlOptions(keyword, {{option, option}}, false);
        return keyword;
    }

private:
    int m_keywords = 0;
};
}  // namespace

TEST_F(PlainControls, ACheckBoxFindsItsTwoOptions)
{
    // The order of the options does not decide which one means checked: {False, True} and {True,
    // False} both give True. In the row with three options, TestDEF is neither of the two.
    const struct {
        Strings options;
        const char* on;
        const char* off;
    } cases[] = {
        {{L"False", L"True"}, "True", "False"},
        {{L"True", L"False"}, "True", "False"},
        {{L"Off", L"On"}, "On", "Off"},
        {{L"No", L"Always"}, "Always", "No"},
        {{L"TestDEF", L"False", L"True"}, "True", "False"},
        {{L"SEPOUT", L"SEPSIM"}, "SEPSIM", "SEPOUT"},
    };
    Open({"101"});
    for (const auto& row : cases) {
        auto* box = Make<JPUICheckBox>(AddKeyword(row.options), UIFlag::CheckRow);
        for (const char* option : {row.on, row.off}) {
            box->SetUISetting(option);
            // This compares pointers, not texts, which works because option is a copy of one of
            // the row's own two pointers.
            EXPECT_EQ(box->IsChecked(), option == row.on) << option;
            wxString read;
            EXPECT_TRUE(box->GetUISetting(read));
            EXPECT_EQ(read, option);
        }
    }
}

TEST_F(PlainControls, TheButtonOfACheckBoxFollowsIt)
{
    Open({"101"}, JP_SCOPE_VIRTUAL_PRINTER);
    auto* box = Make<JPUICheckBox>(Key::QZUserRotate180, UIFlag::CheckRow);
    wxButton* define = box->AddButton(L"Define", true, false);
    // From here on the button is enabled only while the box is checked, hence disabled at first
    // and enabled after the toggle.
    box->SetCheckButton(true);
    const Driver window = Show();
    EXPECT_FALSE(define->IsEnabled());
    window.ClickLock(Key::QZUserRotate180);

    window.Toggle(Key::QZUserRotate180);
    EXPECT_EQ(Setting(Key::QZUserRotate180), "True");
    EXPECT_TRUE(define->IsEnabled());
    // Disabling the control takes the button along, although the box is still checked.
    box->EnableUI(false);
    EXPECT_FALSE(define->IsEnabled());
}

TEST_F(PlainControls, AChoiceTakesTheKeyboardAndShowsAmpersands)
{
    Open({"101"});
    // In wxWidgets labels a single ampersand marks a shortcut letter and is not drawn, so the
    // control has to escape it and still give back the plain name.
    Model().SetControlOptionName(Key::QZDuplex, L"TopTop", L"Head & head");
    auto* duplex = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    EXPECT_EQ(window.Entries(Key::QZDuplex), (Strings{L"Off", L"Head & head", L"Calendar (head to foot)"}));
    Focus(duplex->GetUIHandle());
    PressKey(WXK_DOWN);
    EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");

    // A text that is not in the list leaves the selection alone, whereas the unknown setting below
    // clears it.
    duplex->SetUISelection(L"No such entry");
    EXPECT_EQ(duplex->GetUIText(), "Head & head");
    duplex->SetUISetting(GetUnknownSetting());
    EXPECT_EQ(duplex->GetUISelection(), wxNOT_FOUND);
}

TEST_F(PlainControls, OnePictureButtonOfARowStaysDown)
{
    Open({"101"});
    auto* row = Make<JPUIBitmapButtons>(Key::QZDuplex, UIFlag::None);
    row->CreateButtons({L"TopTop", L"TopBottom"},
                       {SharedBitmaps::LoadJPBitmap(4007), SharedBitmaps::LoadJPBitmap(4006)});
    // There is one tip more than there are buttons; the surplus one must be ignored.
    row->SetButtonsToolTip({L"Book", L"Calendar", L"one too many"});
    const Driver window = Show();
    // The job's value has no button in this row, so none is down.
    EXPECT_EQ(row->GetUISelection(), wxNOT_FOUND);

    // Pressing Calendar again neither releases it nor counts as a change, so three presses give
    // two changed keys.
    for (const char* button : {"Book", "Calendar", "Calendar"})
        window.Press(button);
    window.SaveScreenshot("picture-buttons");
    EXPECT_EQ(row->GetUISelection(), 1);
    EXPECT_EQ(changedKeys.size(), 2u);
    EXPECT_EQ(Setting(Key::QZDuplex), "TopBottom");
}

TEST_F(PlainControls, ASinglePictureButtonToggles)
{
    Open({"101"});
    auto* row = Make<JPUIBitmapButtons>(Key::QZUserRotate180, UIFlag::None);
    row->CreateButtons({L"True"}, {SharedBitmaps::LoadJPBitmap(4241)});
    // With a single button there is no other one to press, so releasing it writes this key.
    row->SetDefaultKey(L"False");
    Show();
    for (const char* expected : {"True", "False"}) {
        Click(row->GetBitmapButton(0));
        EXPECT_EQ(Setting(Key::QZUserRotate180), expected);
    }
}
