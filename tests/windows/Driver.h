// Works a window of setting controls as a person would: it finds a control by its keyword, and a button by
// what it says. Only what is on the screen counts, and what is out of sight is scrolled to. What a person
// could not do (no such control, disabled, no such entry) fails the test and does nothing.
//
//     Driver window(frame);
//     window.Press("Media");
//     dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
//     window.Choose(Key::QZMediaType, "Transparency");
//     EXPECT_EQ(window.Shown(Key::QZMediaType), "Plain");
//
// Modal dialogs and message boxes are answered through `Dialogs`; WaitFor and single keys are in
// WindowTest.h.
#pragma once

#include "WindowTest.h"
#include "jp/jobproperties/ui/framework/JPUIBase.h"

#include <wx/toplevel.h>

namespace ui_test
{
class Driver
{
public:
    /// Looks into this window, but not into dialogs that it has opened.
    explicit Driver(wxWindow* window) : m_window(window) {}

    // Looking.
    /// The n-th control of the keyword; null when there is none.
    JPUIBase* Find(const String& key, int n = 0) const;
    bool Has(const String& key) const { return Find(key) != nullptr; }
    /// The keywords of all controls, in the order of the Tab key.
    Strings Keywords() const;
    /// The display text of what the control shows.
    String Shown(const String& key) const;
    bool IsChecked(const String& key) const;
    bool IsEnabled(const String& key) const;
    /// The texts of its drop-down, list or radio buttons.
    Strings Entries(const String& key) const;
    /// A button, check box or radio button by its label or tool tip, without mnemonic and "..."; or null.
    wxWindow* FindButton(const wxString& label) const;
    /// Some label holds the text.
    bool ShowsText(const wxString& text) const;
    /// All windows of a class, in the order of the Tab key.
    template <typename Widget>
    std::vector<Widget*> All() const
    {
        std::vector<Widget*> found;
        for (wxWindow* window : ShownWindows())
            if (auto* widget = dynamic_cast<Widget*>(window)) found.push_back(widget);
        return found;
    }
    /// A driver for the inside of one control.
    Driver Within(const String& key) const;

    // Acting.
    /// An entry of its drop-down or list, or one of its radio buttons.
    void Choose(const String& key, const wxString& entry) const;
    /// Replaces the text of its n-th field, key by key, and stays in the field. ASCII only.
    void Type(const String& key, const wxString& text, int field = 0) const;
    /// Clicks its check box.
    void Toggle(const String& key) const;
    /// The same, if the box is not yet so.
    void Check(const String& key, bool checked = true) const;
    void ClickLock(const String& key) const;
    void ClickShowHide(const String& key) const;
    /// A button as FindButton finds it, a header that folds, or a drawn item such as a group of the bar.
    void Press(const wxString& label) const;

    /// What a careful eye would object to: widgets that overlap, stick out of their parent or are smaller
    /// than their text. One line each; empty when all is well.
    wxString LayoutFaults() const;
    /// Into the folder that JP_SCREENSHOTS names, if it is set.
    void SaveScreenshot(const wxString& name) const { ui_test::SaveScreenshot(m_window, name); }

private:
    std::vector<wxWindow*> ShownWindows() const;
    /// Fails the test for null.
    JPUIBase* Need(const String& key) const;
    void ClickIcon(const String& key, bool (JPUIBase::*isIcon)(const wxObject*) const) const;
    bool PressItem(const wxString& text) const;

    wxWindow* m_window;
};

/// Scrolls to it first.
void ClickInView(wxWindow* widget);
}  // namespace ui_test
