// What every test of a window needs: a running toolkit, real keys and clicks, waiting for conditions. Input
// goes through the display server, so it takes the road of a user's; each function returns when it has been
// handled. The tests run on a virtual display without a window manager.
#pragma once

#include <chrono>
#include <functional>
#include <gtest/gtest.h>
#include <memory>
#include <vector>

#include <wx/defs.h>
#include <wx/gdicmn.h>
#include <wx/image.h>
#include <wx/string.h>

class wxDialog;
class wxWindow;

namespace ui_test
{
/// Once for the process; later calls do nothing. From then on an assertion of the toolkit, an error in its
/// log or a critical message of GTK fails the running test.
void StartToolkit();

/// Handles all events that are under way.
void Settle();
/// Handles events until the condition holds; false when the time is up.
[[nodiscard]] bool WaitFor(const std::function<bool()>& condition,
                           std::chrono::milliseconds limit = std::chrono::seconds(10));

/// Shows a top-level window and gives it the keyboard, as a window manager would.
void ShowAndActivate(wxWindow* top);
/// Gives the keyboard to this window, and to the top-level window around it.
void Focus(wxWindow* window);

/// A WXK_ code or an ASCII character, with wxMOD_ flags.
void PressKey(int key, int modifiers = wxMOD_NONE);
/// WXK_ codes, faster than any window is drawn.
void PressAtOnce(const std::vector<int>& keys);
/// ASCII only.
void TypeText(const wxString& text);

// Points are in the window's client coordinates; the default is its middle.
void MoveMouse(wxWindow* window, const wxPoint& point = wxDefaultPosition);
void Click(wxWindow* window, const wxPoint& point = wxDefaultPosition, int modifiers = wxMOD_NONE);
void DoubleClick(wxWindow* window, const wxPoint& point = wxDefaultPosition);
/// The left button, where the pointer is.
void MouseDown();
void MouseUp();
/// Positive steps scroll down.
void Wheel(wxWindow* window, int steps);

/// What the screen shows at the window's place.
wxImage Screenshot(wxWindow* window);
/// Writes NAME.png into the folder that JP_SCREENSHOTS names; does nothing without that variable.
void SaveScreenshot(wxWindow* window, const wxString& name);

/// Stands in for the user at modal dialogs while it exists.
class Dialogs
{
public:
    struct Message {
        wxString text;
        wxString caption;
    };

    Dialogs();
    /// Fails the test when an expected dialog never came.
    ~Dialogs();

    /// The next modal dialog that is no message box is shown, activated and handed to `use`, which must close
    /// it. One that nobody expects fails the test and is cancelled.
    void Expect(std::function<void(wxDialog&)> use);
    /// The same for all that come while none is expected.
    void AllowAny(std::function<void(wxDialog&)> use);

    /// Message boxes are not shown but listed here, and answered with OK or Yes unless AnswerNext said
    /// otherwise.
    std::vector<Message> messages;
    /// wxID_NO, wxID_CANCEL, ...
    void AnswerNext(int id);

private:
    class Hook;
    std::unique_ptr<Hook> m_hook;
};

/// Starts the toolkit, watches the dialogs, and destroys the test's window at the end.
class WindowTest : public ::testing::Test
{
protected:
    WindowTest();
    ~WindowTest() override;

    /// An empty dialog in the library's look with a vertical sizer, made at the first call.
    wxDialog* Window();
    /// Adds a child of Window() below the others.
    template <typename Child>
    Child* Add(Child* child)
    {
        AddWindow(child);
        return child;
    }
    /// Fits, shows and activates Window().
    void ShowWindow();

    Dialogs dialogs;

private:
    void AddWindow(wxWindow* child);

    wxDialog* m_window = nullptr;
};
}  // namespace ui_test
