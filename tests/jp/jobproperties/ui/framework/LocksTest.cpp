// The lock icon and the show/hide icon, in the kinds of session that have them.
#include "TestControls.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"

namespace
{
// One session kind with one control, and the number of icon check boxes expected in the window.
struct IconCase {
    const char* name;
    JPUIScope scope;
    const wchar_t* keyword;
    int flags;
    size_t icons;
};

class Icons : public ControlsTest, public testing::WithParamInterface<IconCase>
{
};

TEST_P(Icons, AreThereWhereTheSessionHasThem)
{
    Open({"101"}, GetParam().scope);
    Make<JPUIChoice>(GetParam().keyword, GetParam().flags);
    const Driver window = Show();
    EXPECT_EQ(window.All<CNBitmapCheckBox>().size(), GetParam().icons);
    EXPECT_EQ(window.LayoutFaults(), "");
}

// The count depends on scope, keyword and flags together. In a hot folder, for example, the copies
// have one icon, while a duplex choice with the drop-down flag has none. Customization has two,
// with or without the label in line.
const IconCase kIconCases[] = {
    {"Application", JP_SCOPE_APPLICATION, Key::QZDuplex, UIFlag::Row, 0},
    {"Driver", JP_SCOPE_DRIVER, Key::QZDuplex, UIFlag::Row, 0},
    {"VirtualPrinter", JP_SCOPE_VIRTUAL_PRINTER, Key::QZDuplex, UIFlag::Row, 1},
    {"WithoutLocks", JP_SCOPE_VIRTUAL_PRINTER_WITHOUT_LOCKS, Key::QZDuplex, UIFlag::Row, 0},
    {"NotAskedFor", JP_SCOPE_PRESET, Key::QZDuplex, UIFlag::Icon, 0},
    {"CopiesOfAPreset", JP_SCOPE_PRESET, Key::NumCopies, UIFlag::Row, 0},
    {"CopiesOfAHotFolder", JP_SCOPE_HOT_FOLDER, Key::NumCopies, UIFlag::Row, 1},
    {"DropDownOfAHotFolder", JP_SCOPE_HOT_FOLDER, Key::QZDuplex, UIFlag::Row | UIFlag::DropDown, 0},
    {"Customization", JP_SCOPE_CUSTOMIZATION, Key::QZDuplex, UIFlag::Row, 2},
    {"CustomizationInLine", JP_SCOPE_CUSTOMIZATION, Key::QZDuplex, UIFlag::Row | UIFlag::LabelInLine, 2},
};
// The name of each case becomes part of the test's name, so it has to be unique and made of
// letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(, Icons, testing::ValuesIn(kIconCases),
                         [](const auto& info) { return info.param.name; });

class Locks : public ControlsTest
{
protected:
    // Starts from false, so a keyword for which the model fills in nothing reads as not locked.
    bool IsLocked(const String& key)
    {
        bool locked = false;
        Model().GetControlLocked(key, locked);
        return locked;
    }
    bool IsOffered(const String& key)
    {
        bool shown = false;
        Model().GetControlShowHide(key, shown);
        return shown;
    }
};
}  // namespace

TEST_F(Locks, AClickLocksTheKeywordEverywhereAndChangesNoValue)
{
    Open({"101"}, JP_SCOPE_VIRTUAL_PRINTER);
    Make<JPUICheckBox>(Key::QZUserRotate180, UIFlag::CheckRow);
    // A second container with the same keyword shows whether a lock set in the first one reaches
    // controls elsewhere.
    Group* other = AddContainer(new Group(Slot(), Window()));
    other->Make<JPUIChoice>(Key::QZUserRotate180);
    const Driver window = Show();

    window.ClickLock(Key::QZUserRotate180);
    EXPECT_TRUE(IsLocked(Key::QZUserRotate180));
    EXPECT_NE(Driver(other).FindButton("This value is locked."), nullptr);
    window.ClickLock(Key::QZUserRotate180);
    EXPECT_FALSE(IsLocked(Key::QZUserRotate180));
    // Locking and unlocking must not be reported as changes of the setting.
    EXPECT_THAT(changedKeys, IsEmpty());
}

TEST_F(Locks, InAHotFolderTheIconTakesTheValueAway)
{
    Open({"101"}, JP_SCOPE_HOT_FOLDER);
    Make<Radios>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    window.Choose(Key::QZDuplex, kBook);
    // The icon is found by its text, which tells its state. Pressing it while the value is set
    // takes the value away: the setting reads \"(differs)\" and no radio button is shown as
    // chosen.
    window.Press("This value is set.");
    EXPECT_EQ(Setting(Key::QZDuplex), "(differs)");
    EXPECT_EQ(window.Shown(Key::QZDuplex), "");
    // Pressing it again cannot bring a value back, as there is none to take; the user has to
    // choose one.
    window.Press("This value is not set.");
    EXPECT_EQ(Setting(Key::QZDuplex), "(differs)");
}

TEST_F(Locks, ADriversUserCannotReachAnyPartOfALockedControl)
{
    Open({"101"}, JP_SCOPE_DRIVER);
    Model().SetControlLocked(Key::QZDuplex, true);
    Make<Radios>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    // Asking for the controls to be enabled must not win over the lock.
    Container().EnableUIs(true);
    // Makes sure there are three buttons to look at, as the loop would pass with none.
    ASSERT_EQ(window.All<wxRadioButton>().size(), 3u);
    for (const wxRadioButton* radio : window.All<wxRadioButton>())
        EXPECT_FALSE(radio->IsEnabled());

    // After unlocking, the controls are enabled anew, and this time the request has its effect.
    Model().SetControlLocked(Key::QZDuplex, false);
    Container().EnableUIs(true);
    EXPECT_TRUE(window.IsEnabled(Key::QZDuplex));
}

TEST_F(Locks, AHiddenSettingCannotBeEditedAndOneAtLeastMustStay)
{
    Open({"101"}, JP_SCOPE_CUSTOMIZATION);
    // Hides everything but the duplex setting, so the next click takes away the last one that is
    // offered.
    Model().SetAllControlsShowHide(false);
    Model().SetControlShowHide(Key::QZDuplex, true);
    wxButton* more = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row)->AddButton(L"More", true, false);
    wxButton* ok = Add(new wxButton(Window(), wxID_OK));
    const Driver window = Show();
    window.SaveScreenshot("customization");

    window.ClickShowHide(Key::QZDuplex);
    // Enabling cannot reach a hidden setting or the button that belongs to it. OK is disabled too,
    // because nothing would be left to offer.
    Container().EnableUIs(true);
    EXPECT_FALSE(IsOffered(Key::QZDuplex));
    EXPECT_FALSE(window.IsEnabled(Key::QZDuplex));
    EXPECT_FALSE(more->IsEnabled());
    EXPECT_FALSE(ok->IsEnabled());

    // Showing the setting again enables the control, its button and OK by itself, without another
    // call to EnableUIs.
    window.ClickShowHide(Key::QZDuplex);
    EXPECT_TRUE(window.IsEnabled(Key::QZDuplex));
    EXPECT_TRUE(more->IsEnabled());
    EXPECT_TRUE(ok->IsEnabled());
}

TEST_F(Locks, HidingWhatBookletsNeedAsksFirst)
{
    Open({"101"}, JP_SCOPE_CUSTOMIZATION);
    Make<JPUIChoice>(Key::QZPCMID, UIFlag::Row);
    const Driver window = Show();

    // The first question is answered with no, so the click must change neither the setting's
    // visibility nor the booklet lock.
    dialogs.AnswerNext(wxID_NO);
    window.ClickShowHide(Key::QZPCMID);
    EXPECT_TRUE(IsOffered(Key::QZPCMID));
    EXPECT_FALSE(IsLocked(Key::QZRIPBooklet));

    // This time the hiding goes through, and the booklet setting is locked with it.
    window.ClickShowHide(Key::QZPCMID);
    EXPECT_FALSE(IsOffered(Key::QZPCMID));
    EXPECT_TRUE(IsLocked(Key::QZRIPBooklet));

    // Showing the setting again takes the lock off without a question, so the two attempts to hide
    // it account for both messages.
    window.ClickShowHide(Key::QZPCMID);
    EXPECT_FALSE(IsLocked(Key::QZRIPBooklet));
    EXPECT_EQ(dialogs.messages.size(), 2u);
}
