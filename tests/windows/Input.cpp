// Keys, mouse and screenshots through the display server.
#include "WindowTest.h"

#include <wx/filename.h>
#include <wx/toplevel.h>
#include <wx/utils.h>

// After the toolkit and the test framework, whose names its macros would replace.
#include <X11/XKBlib.h>
#include <X11/extensions/XTest.h>
#include <X11/keysym.h>
#include <gdk/gdkx.h>
#include <gtk/gtk.h>

namespace
{
constexpr unsigned kLeftButton = 1;
constexpr unsigned kWheelUp = 4;
constexpr unsigned kWheelDown = 5;

// A printable ASCII character needs no entry, because its X key symbol has the same value as its
// code; only keys that the toolkit numbers in its own way are listed.
constexpr std::pair<int, KeySym> kKeys[] = {
    {WXK_BACK, XK_BackSpace},
    {WXK_TAB, XK_Tab},
    {WXK_RETURN, XK_Return},
    {WXK_ESCAPE, XK_Escape},
    {WXK_DELETE, XK_Delete},
    {WXK_LEFT, XK_Left},
    {WXK_RIGHT, XK_Right},
    {WXK_UP, XK_Up},
    {WXK_DOWN, XK_Down},
    {WXK_HOME, XK_Home},
    {WXK_END, XK_End},
    {WXK_PAGEUP, XK_Prior},
    {WXK_PAGEDOWN, XK_Next},
    {WXK_NUMLOCK, XK_Num_Lock},
    {WXK_NUMPAD_ENTER, XK_KP_Enter},
    {WXK_MENU, XK_Menu},
};

constexpr std::pair<int, KeySym> kModifiers[] = {
    {wxMOD_SHIFT, XK_Shift_L},
    {wxMOD_CONTROL, XK_Control_L},
    {wxMOD_ALT, XK_Alt_L},
};

Display* Server()
{
    return gdk_x11_get_default_xdisplay();
}

KeySym SymbolOf(int key)
{
    // Both libraries number F1 to F12 without gaps, so the offset carries over: WXK_F3 gives XK_F1
    // + 2, which is XK_F3.
    if (key >= WXK_F1 && key <= WXK_F12) return XK_F1 + key - WXK_F1;
    for (const auto& [code, symbol] : kKeys)
        if (code == key) return symbol;
    return key;
}

void SendKey(KeySym symbol, bool down)
{
    // The server is told of a physical key, not of a character. "a" and "A" send the same key
    // code, and the caller has to hold Shift for the capital.
    XTestFakeKeyEvent(Server(), XKeysymToKeycode(Server(), symbol), down, CurrentTime);
}

void SendModifiers(int modifiers, bool down)
{
    for (const auto& [flag, symbol] : kModifiers)
        if (modifiers & flag) SendKey(symbol, down);
}

void SendClick(unsigned button)
{
    XTestFakeButtonEvent(Server(), button, true, CurrentTime);
    XTestFakeButtonEvent(Server(), button, false, CurrentTime);
}

/// A test clicks faster than any user.
void AllowDoubleClicks(bool allow)
{
    gdk_display_set_double_click_time(gdk_display_get_default(), allow ? 5000 : 0);
}

/// A pop-up has the keyboard by its grab.
void GiveKeyboard(wxWindow* window)
{
    const auto top = dynamic_cast<wxTopLevelWindow*>(wxGetTopLevelParent(window));
    GtkWidget* holder = gtk_grab_get_current();
    // Does nothing for a hidden window, or while another top-level window holds the grab: taking
    // the focus then would pull the keyboard away from an open pop-up.
    if (!top || !top->IsShown() || (holder && gtk_widget_get_toplevel(holder) != top->GetHandle())) return;
    GtkWindow* native = GTK_WINDOW(top->GetHandle());
    GdkWindow* surface = gtk_widget_get_window(top->GetHandle());
    XSetInputFocus(Server(), gdk_x11_window_get_xid(surface), RevertToPointerRoot, CurrentTime);
    ui_test::Settle();
    // The toolkit learns of the new focus by an event, so the window becomes active some time
    // after the request.
    EXPECT_TRUE(ui_test::WaitFor([native] { return gtk_window_is_active(native); }));
}
}  // namespace

void ui_test::ShowAndActivate(wxWindow* top)
{
    top->Show();
    // X refuses the focus to a window that is not viewable, so the mapping has to be awaited
    // before GiveKeyboard.
    EXPECT_TRUE(WaitFor([top] { return gtk_widget_get_mapped(top->GetHandle()); }));
    Settle();
    GiveKeyboard(top);
}

void ui_test::Focus(wxWindow* window)
{
    GiveKeyboard(window);
    window->SetFocus();
    Settle();
}

void ui_test::PressKey(int key, int modifiers)
{
    const KeySym symbol = SymbolOf(key);
    // Ctrl+A is written with the capital, as on the key.
    const bool shortcut = modifiers != wxMOD_NONE && key >= 'A' && key <= 'Z';
    // Compares with what the key gives without Shift. For "A" that is "a", so Shift is added; for
    // "a" it is the same and nothing is added. Ctrl+A is exempt, or it would become Ctrl+Shift+A.
    if (!shortcut && XkbKeycodeToKeysym(Server(), XKeysymToKeycode(Server(), symbol), 0, 0) != symbol)
        modifiers |= wxMOD_SHIFT;
    SendModifiers(modifiers, true);
    SendKey(symbol, true);
    SendKey(symbol, false);
    SendModifiers(modifiers, false);
    Settle();
}

void ui_test::PressAtOnce(const std::vector<int>& keys)
{
    // Sends all keys before the one Settle, whereas TypeText settles after each. Shift is not
    // added here, so the keys should be ones that need none.
    for (const int key : keys)
        for (const bool down : {true, false})
            SendKey(SymbolOf(key), down);
    Settle();
}

void ui_test::TypeText(const wxString& text)
{
    for (const wxUniChar c : text)
        PressKey(c.GetValue());
}

void ui_test::MoveMouse(wxWindow* window, const wxPoint& point)
{
    Settle();
    const wxPoint middle = wxPoint(0, 0) + window->GetClientSize() / 2;
    const wxPoint target = window->ClientToScreen(point == wxDefaultPosition ? middle : point);
    // XTest counts in device pixels, the toolkit in logical ones: at a scale of 2, the point (150,
    // 80) is sent as (300, 160).
    const int scale = wxRound(window->GetContentScaleFactor());
    XTestFakeMotionEvent(Server(), -1, scale * target.x, scale * target.y, CurrentTime);
    Settle();
}

void ui_test::Click(wxWindow* window, const wxPoint& point, int modifiers)
{
    GiveKeyboard(window);
    MoveMouse(window, point);
    AllowDoubleClicks(false);
    SendModifiers(modifiers, true);
    SendClick(kLeftButton);
    SendModifiers(modifiers, false);
    Settle();
}

void ui_test::DoubleClick(wxWindow* window, const wxPoint& point)
{
    GiveKeyboard(window);
    MoveMouse(window, point);
    // The first click must not pair with one from an earlier call, or the second would be the
    // third of a row. It has to be handled before the limit is raised, hence the Settle between
    // them.
    AllowDoubleClicks(false);
    SendClick(kLeftButton);
    Settle();
    AllowDoubleClicks(true);
    SendClick(kLeftButton);
    Settle();
}

void ui_test::MouseDown()
{
    // Presses wherever the pointer is, so MoveMouse comes first. The button stays down on the
    // server until MouseUp.
    AllowDoubleClicks(false);
    XTestFakeButtonEvent(Server(), kLeftButton, true, CurrentTime);
    Settle();
}

void ui_test::MouseUp()
{
    XTestFakeButtonEvent(Server(), kLeftButton, false, CurrentTime);
    Settle();
}

void ui_test::Wheel(wxWindow* window, int steps)
{
    MoveMouse(window);
    // X reports the wheel as buttons: 3 steps are three clicks of button 5, -2 are two of button
    // 4.
    for (int step = 0; step < std::abs(steps); ++step)
        SendClick(steps > 0 ? kWheelDown : kWheelUp);
    Settle();
}

wxImage ui_test::Screenshot(wxWindow* window)
{
    Settle();
    // Without a window manager, the toolkit does not learn where a top-level window lies.
    const wxPoint corner =
        window->IsTopLevel() ? window->ClientToScreen(wxPoint(0, 0)) : window->GetScreenPosition();
    // The product of two rectangles is their intersection. A window from x = -10 with a width of
    // 300 is cut to 0 up to 290, as the root window has no pixels beyond the screen.
    const wxRect area = wxRect(corner, window->GetSize()) * wxRect(wxGetDisplaySize());
    GdkPixbuf* pixels =
        gdk_pixbuf_get_from_window(gdk_get_default_root_window(), area.x, area.y, area.width, area.height);
    return wxBitmap(pixels).ConvertToImage();
}

void ui_test::SaveScreenshot(wxWindow* window, const wxString& name)
{
    wxString folder;
    if (!wxGetEnv("JP_SCREENSHOTS", &folder)) return;
    EXPECT_TRUE(
        Screenshot(window).SaveFile(wxFileName(folder, name, "png").GetFullPath(), wxBITMAP_TYPE_PNG));
}
