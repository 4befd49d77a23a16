/*
 * Shared helpers for focus, events, layout and keys. The one state they share is the flag of the
 * running focus check, which OnFocusLeft and RunFocusCheck read, so that a message shown by one
 * check cannot start another.
 */
#include "WidgetSupport.h"

#include <algorithm>

#include <wx/radiobut.h>
#include <wx/scopeguard.h>
#include <wx/textctrl.h>
#include <wx/window.h>

namespace
{
bool g_focusCheckRunning = false;

constexpr std::pair<int, int> kKeypadKeys[] = {
    {WXK_NUMPAD_UP, WXK_UP},        {WXK_NUMPAD_DOWN, WXK_DOWN},     {WXK_NUMPAD_LEFT, WXK_LEFT},
    {WXK_NUMPAD_RIGHT, WXK_RIGHT},  {WXK_NUMPAD_PAGEUP, WXK_PAGEUP}, {WXK_NUMPAD_PAGEDOWN, WXK_PAGEDOWN},
    {WXK_NUMPAD_HOME, WXK_HOME},    {WXK_NUMPAD_END, WXK_END},       {WXK_NUMPAD_SPACE, WXK_SPACE},
    {WXK_NUMPAD_ENTER, WXK_RETURN},
};

void RunFocusCheck(wxWindow* field, const std::function<void(wxWindow*)>& check)
{
    wxWindow* next = wxWindow::FindFocus();
    // By now the focus may have left the program (null), or returned to the field or something
    // inside it. A field that has been hidden meanwhile is not checked either.
    if (g_focusCheckRunning || !next || field->IsDescendant(next) || !field->IsShownOnScreen()) return;
    // A dialog that opens over the field takes the focus only for a while.
    if (wxGetTopLevelParent(next) != wxGetTopLevelParent(field)) return;
    g_focusCheckRunning = true;
    // Clears the flag however the function is left, also by an exception; otherwise no later check
    // would run.
    wxON_BLOCK_EXIT_SET(g_focusCheckRunning, false);
    check(next);
}
}  // namespace

void OnFocusLeft(wxWindow* field, std::function<void(wxWindow*)> check)
{
    field->Bind(wxEVT_KILL_FOCUS, [field, check = std::move(check)](wxFocusEvent& event) {
        event.Skip();
        // The flag is tested here and again when the call arrives, since a check may have begun in
        // between.
        if (!g_focusCheckRunning) field->CallAfter([field, check] { RunFocusCheck(field, check); });
    });
}

bool IsFocusCheckRunning()
{
    return g_focusCheckRunning;
}

wxRadioButton* FindChosenRadio(const wxWindow& window)
{
    for (wxWindow* child : window.GetChildren())
        if (auto* radio = dynamic_cast<wxRadioButton*>(child); radio && radio->IsShown() && radio->GetValue())
            return radio;
    return nullptr;
}

bool SendCommand(wxWindow* window, wxEventType type, const wxString& text, int number)
{
    wxCommandEvent event(type, window->GetId());
    event.SetEventObject(window);
    event.SetString(text);
    event.SetInt(number);
    return window->HandleWindowEvent(event);
}

void LayoutAncestors(wxWindow* window)
{
    // Done also for a window off the screen, so that a later layout measures it afresh.
    window->InvalidateBestSize();
    if (!window->IsShownOnScreen() || window->IsTopLevel()) return;
    // From the outside in: each gets its room before it shares it out.
    LayoutAncestors(window->GetParent());
    if (window->GetParent()->GetSizer()) window->GetParent()->Layout();
}

int PlainKeyCode(const wxKeyEvent& event)
{
    for (const auto& [keypad, plain] : kKeypadKeys)
        if (event.GetKeyCode() == keypad) return plain;
    return event.GetKeyCode();
}

bool IsTypedCharacter(const wxKeyEvent& event)
{
    // Keys without a character give 0 and fail the first test. Shift is not among the modifiers
    // meant here, so capitals pass, while Ctrl and Alt do not.
    const int character = event.GetUnicodeKey();
    return character >= WXK_SPACE && character != WXK_DELETE && !event.HasModifiers();
}

void RestoreText(wxTextCtrl& field, const wxString& text)
{
    // If "x" is typed into "125" after the 1, the caret is at 2 of 4, that is 2 from the end. In
    // the restored "125" it goes to 3 - 2 = 1. The lower limit of 0 serves a text shorter than
    // that distance.
    const long fromEnd = field.GetLastPosition() - field.GetInsertionPoint();
    field.ChangeValue(text);
    field.SetInsertionPoint(std::max(0L, field.GetLastPosition() - fromEnd));
}
