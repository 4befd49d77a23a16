/*
 * Drives picture buttons and radio groups with simulated keys and mouse, then checks the events
 * that reach the owner and the pixels on the screen. Pictures of one plain color tell the states
 * apart: reading a single pixel shows which picture is drawn. The event log is compared as a
 * whole, so an extra click fails a test just as a missing one does.
 */
#include "WidgetTest.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"
#include "jp/jobproperties/ui/widgets/buttons/CNRadioGroup.h"

#include <wx/radiobut.h>

namespace
{
wxBitmap Plain(const wxColour& color)
{
    wxImage image(20, 20);
    image.SetRGB(wxRect(0, 0, 20, 20), color.Red(), color.Green(), color.Blue());
    return wxBitmap(image);
}

// Reads the middle pixel, which lies inside the picture and away from the frame that a button may
// draw around it.
wxColour ColorOf(wxWindow* window)
{
    const wxImage image = Screenshot(window);
    const int x = image.GetWidth() / 2, y = image.GetHeight() / 2;
    return {image.GetRed(x, y), image.GetGreen(x, y), image.GetBlue(x, y)};
}

// The member initializers run before the constructor's body, so both buttons exist when the window
// is shown. The plain button is created first and has the focus, so one Tab leads to the picture
// button.
class PictureButton : public WidgetTest
{
protected:
    PictureButton()
    {
        ShowWindow();
        Focus(other);
    }

    wxButton* other = AddButton();
    CNBitmapCheckBox* button = Add(new CNBitmapCheckBox(Window(), kId, Plain(*wxRED)));
};

TEST_F(PictureButton, KeyboardMouseAndScreenReaderEachClickOnce)
{
    PressKey(WXK_TAB);
    PressKey(WXK_SPACE);
    // The click of the space key may arrive later than the key itself, so the test waits for it
    // before the mouse follows.
    EXPECT_TRUE(WaitFor([this] { return lastId == kId; }));
    Click(button);
    button->PressAccessible();
    EXPECT_THAT(Events(), ElementsAre("button", "button", "button"));
}

TEST_F(PictureButton, AReleaseOutsideAndADisabledButtonClickNothing)
{
    // Press and release fall on different buttons, so neither of them may report a click.
    MoveMouse(button);
    MouseDown();
    MoveMouse(other);
    MouseUp();
    button->Disable();
    Click(button);
    EXPECT_FALSE(button->PressAccessible());
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(PictureButton, AHeldPressRepeats)
{
    int clicks = 0;
    // The handler does not skip the event, so it ends here. Three clicks from one press prove the
    // repeat; the release after them stops it.
    button->Bind(wxEVT_BUTTON, [&](wxCommandEvent&) { ++clicks; });
    button->SetAutoRepeat(true);
    MoveMouse(button);
    MouseDown();
    EXPECT_TRUE(WaitFor([&] { return clicks >= 3; }));
    MouseUp();
}

TEST_F(PictureButton, EachStateShowsItsPicture)
{
    button->SetHoverBitmap(Plain(*wxGREEN));
    button->SetSelectedBitmap(Plain(*wxBLUE));
    EXPECT_EQ(ColorOf(button), *wxRED);
    MoveMouse(button);
    EXPECT_EQ(ColorOf(button), *wxGREEN);
    // The pointer is still over the button, so blue shows that the selected picture goes before
    // the hover picture.
    button->SetSelected(true);
    EXPECT_EQ(ColorOf(button), *wxBLUE);
    MoveMouse(other);
    button->SetSelected(false);
    button->SetBitmapLabel(Plain(*wxBLACK));
    EXPECT_EQ(ColorOf(button), *wxBLACK);
}

TEST_F(PictureButton, MayLookLikeAButtonWithoutMorePictures)
{
    // Samples the red part of a pixel at the left edge, outside the picture, where only the drawn
    // button face can change it. Lower means darker: flat, then hovered, then pressed.
    const auto edge = [this] { return Screenshot(button).GetRed(0, button->GetSize().y / 2); };
    button->AppearAsButton();
    button->SetInitialSize(button->GetBestSize());
    const int flat = edge();
    MoveMouse(button);
    const int raised = edge();
    MouseDown();
    EXPECT_LT(raised, flat);
    EXPECT_LT(edge(), raised);
    MouseUp();
    EXPECT_EQ(ColorOf(button), *wxRED);

    button->SetCustomBackgroundBitmap(Plain(*wxBLUE));
    const wxImage image = Screenshot(button);
    // The corner is pure blue, so a custom background covers the whole face and not just the area
    // behind the picture.
    EXPECT_EQ(image.GetBlue(0, 0), 255);
    EXPECT_EQ(image.GetRed(0, 0), 0);
}

using Buttons = WidgetTest;

TEST_F(Buttons, ARadioGroupCanBeClearedAndStillBeReached)
{
    wxButton* other = AddButton();
    CNRadioGroup group, second;
    for (int n = 0; n < 3; ++n)
        Add(group.Add(Window(), kId + n, "Black & White"));
    Add(second.Add(Window(), wxID_ANY, "Apart"));
    ShowWindow();
    // The second group keeps its own selection throughout, which shows that clearing and moving in
    // one group does not touch the other.
    second.SetSelection(0);
    group.SetSelection(2);
    group.SetSelection(wxNOT_FOUND);
    Focus(other);
    PressKey(WXK_TAB);
    // With nothing selected, Tab has to stop at the first button, and getting the focus must not
    // select it.
    EXPECT_TRUE(group.GetButton(0)->HasFocus());
    EXPECT_EQ(group.GetSelection(), wxNOT_FOUND);
    EXPECT_THAT(Events(), IsEmpty());

    // Down goes from the focused button 0 to button 1 and selects it, with one event for the
    // user's action and none for the setters before.
    PressKey(WXK_DOWN);
    EXPECT_EQ(group.GetSelection(), 1);
    EXPECT_EQ(second.GetSelection(), 0);
    EXPECT_THAT(Events(), ElementsAre("radio"));
    EXPECT_EQ(lastId, kId + 1);
}
}  // namespace
