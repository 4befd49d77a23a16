/*
 * Works widgets by sending keys and watching where wxWindow::FindFocus() goes. PressUntil is the
 * loop behind Tab and the radio arrows: it ends on arrival, or fails once a focus repeats. The
 * methods that take a key or label look a widget up through sees, tab to it, and press the acting
 * key only after that succeeded. MoveTo instead relies on the list having the focus already and
 * follows its current row.
 */
#include "Keyboard.h"

#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"

#include <set>

#include <wx/checkbox.h>
#include <wx/radiobut.h>
#include <wx/textctrl.h>

namespace ui_test
{
namespace
{
bool HasFocusWithin(const wxWindow* window)
{
    return window && window->IsDescendant(wxWindow::FindFocus());
}

int Tab()
{
    return WXK_TAB;
}

/// False when the focus has come round, or stands still.
bool PressUntil(const std::function<int()>& key, const std::function<bool()>& arrived)
{
    // Holds the focus before each press, so a repeat ends the loop. A target that has the focus
    // already costs no key.
    std::set<wxWindow*> visited;
    while (!arrived()) {
        if (!wxWindow::FindFocus() || !visited.insert(wxWindow::FindFocus()).second) return false;
        // Asked anew for each press, as the right arrow depends on where the focus now is.
        PressKey(key());
    }
    return true;
}

template <typename Widget>
Widget* FirstEnabled(const Driver& window)
{
    for (Widget* widget : window.All<Widget>())
        if (widget->IsEnabled()) return widget;
    return nullptr;
}
}  // namespace

bool Keyboard::TabTo(const wxWindow* target)
{
    // Null fails here, so callers can pass on what FirstEnabled returns without a check.
    if (target && PressUntil(Tab, [target] { return HasFocusWithin(target); })) return true;
    ADD_FAILURE() << "Tab does not reach " << (target ? target->GetLabel() : "what is not there");
    return false;
}

bool Keyboard::MoveTo(const accessibility::Items& list, const wxString& text, int column)
{
    const auto shows = [&](int row) { return list.GetAccessibleItem(row, column).text.Trim(false) == text; };
    int row = 0;
    // Without a match, row ends at the row count, which no arrow reaches, and the step limit below
    // brings the failure.
    while (row < list.GetAccessibleRowCount() && !shows(row))
        ++row;
    // From row 0 to row 4 of 5 takes four presses and a fifth look; the limit allows six looks.
    for (int steps = 0; steps <= list.GetAccessibleRowCount(); ++steps) {
        if (list.GetAccessibleCurrentRow() == row) return true;
        PressKey(list.GetAccessibleCurrentRow() < row ? WXK_DOWN : WXK_UP);
    }
    ADD_FAILURE() << "The arrows do not reach " << text;
    return false;
}

void Keyboard::Choose(CNComboBoxBase* dropDown, const wxString& entry)
{
    if (!TabTo(dropDown)) return;
    PressKey(WXK_DOWN, wxMOD_ALT);
    ASSERT_TRUE(WaitFor([dropDown] { return dropDown->GetOpenList(); }));
    // Escape when the entry was not reached, so that Return does not accept a wrong row.
    PressKey(MoveTo(*dropDown->GetOpenList(), entry) ? WXK_RETURN : WXK_ESCAPE);
}

// Tab stops once in a group. An arrow chooses the button that it comes to, and may lead on into its field.
void Keyboard::Choose(const wxRadioButton& radio)
{
    const auto inGroup = [&radio] {
        const auto* focus = dynamic_cast<wxRadioButton*>(wxWindow::FindFocus());
        return focus && focus->GetFirstInGroup() == radio.GetFirstInGroup();
    };
    ASSERT_TRUE(PressUntil(Tab, inGroup)) << "Tab does not reach the group of " << radio.GetLabel();
    if (radio.HasFocus()) return PressKey(WXK_SPACE);
    const auto arrow = [&radio] {
        const wxPoint way = radio.GetScreenPosition() - wxWindow::FindFocus()->GetScreenPosition();
        // For a button 20 high, an offset of more than 10 up or down counts as another line; less
        // means the same line, so left or right.
        if (std::abs(way.y) > radio.GetSize().y / 2) return way.y > 0 ? WXK_DOWN : WXK_UP;
        return way.x > 0 ? WXK_RIGHT : WXK_LEFT;
    };
    EXPECT_TRUE(PressUntil(arrow, [&radio] { return radio.HasFocus() || radio.GetValue(); }))
        << "No arrow leads to " << radio.GetLabel();
}

void Keyboard::Type(const wxWindow* field, const wxString& text)
{
    if (!TabTo(field)) return;
    // Selects the old text, which the typing then replaces.
    PressKey('A', wxMOD_CONTROL);
    TypeText(text);
}

void Keyboard::OpenPage(const wxString& name) const
{
    const CBladeTool* bar = FirstEnabled<CBladeTool>(sees);
    if (TabTo(bar)) MoveTo(*bar, name);
}

void Keyboard::Choose(const String& key, const wxString& entry) const
{
    const Keyboard inside = Within(key);
    if (inside.sees.FindButton(entry))
        inside.Press(entry);
    else
        Choose(FirstEnabled<CNComboBoxBase>(inside.sees), entry);
}

void Keyboard::Type(const String& key, const wxString& text) const
{
    Type(FirstEnabled<wxTextCtrl>(sees.Within(key)), text);
}

void Keyboard::Toggle(const String& key) const
{
    if (TabTo(FirstEnabled<wxCheckBox>(sees.Within(key)))) PressKey(WXK_SPACE);
}

void Keyboard::Press(const wxString& label) const
{
    const wxWindow* button = sees.FindButton(label);
    ASSERT_TRUE(button) << label << " is not on the screen";
    if (const auto* radio = dynamic_cast<const wxRadioButton*>(button))
        Choose(*radio);
    else if (TabTo(button))
        PressKey(WXK_SPACE);
}

bool Keyboard::IsOn(const String& key) const
{
    return HasFocusWithin(sees.Find(key));
}
}  // namespace ui_test
