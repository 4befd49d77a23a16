// Works a window with real keys and nothing else: it never sets the focus or calls a widget, but presses Tab
// or an arrow until it is where it wants to be. What keys cannot do fails the test.
#pragma once

#include "tests/windows/Driver.h"
#include "toolkit/accessibility/Accessible.h"

class CNComboBoxBase;
class wxRadioButton;

namespace ui_test
{
class Keyboard
{
public:
    explicit Keyboard(wxWindow* window) : sees(window) {}
    explicit Keyboard(const Driver& window) : sees(window) {}

    /// Until the focus is on the window or inside it.
    static bool TabTo(const wxWindow* target);
    /// In a list, table or bar that has the focus, to the first row that has the text in this column.
    static bool MoveTo(const accessibility::Items& list, const wxString& text, int column = 0);
    /// Opens the list, and accepts the entry.
    static void Choose(CNComboBoxBase* dropDown, const wxString& entry);
    /// In place of the text that the field has.
    static void Type(const wxWindow* field, const wxString& text);

    /// By the group bar.
    void OpenPage(const wxString& name) const;
    /// An entry of its drop-down, or one of its radio buttons.
    void Choose(const String& key, const wxString& entry) const;
    void Type(const String& key, const wxString& text) const;
    void Toggle(const String& key) const;
    /// A button, check box or radio button, as Driver::FindButton finds it.
    void Press(const wxString& label) const;
    Keyboard Within(const String& key) const { return Keyboard(sees.Within(key)); }
    bool IsOn(const String& key) const;

    /// For looking only.
    const Driver sees;

private:
    static void Choose(const wxRadioButton& radio);
};
}  // namespace ui_test
