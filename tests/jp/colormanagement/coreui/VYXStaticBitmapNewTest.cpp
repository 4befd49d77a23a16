/*
 * Checks by screenshot that the ground around a picture changes under the pointer while the
 * picture stays white.
 */
#include "jp/colormanagement/coreui/VYXStaticBitmapNew.h"
#include "tests/windows/WindowTest.h"

#include <wx/button.h>

using namespace ui_test;

TEST_F(WindowTest, APictureOnAToolBarIsHighlightedUnderThePointer)
{
    wxImage white(8, 8);
    white.SetRGB(wxRect(0, 0, 8, 8), 255, 255, 255);
    auto* button = Add(new VYXStaticBitmapNew(Window(), wxID_ANY, wxBitmap(white)));
    auto* other = Add(new wxButton(Window(), wxID_ANY, "Other"));
    ShowWindow();
    // Pointer and focus are parked elsewhere first, or the resting colour might already be the
    // highlight.
    MoveMouse(other);
    Focus(other);
    const auto ground = [button] { return Screenshot(button).GetRed(4, 18); };
    const int atRest = ground();
    MoveMouse(button);
    EXPECT_EQ(ground(), 51);
    EXPECT_NE(atRest, 51);
    EXPECT_EQ(Screenshot(button).GetRed(18, 18), 255);
}
