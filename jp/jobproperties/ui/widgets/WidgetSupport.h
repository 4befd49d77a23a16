// What several widgets, and the controls made of them, need of focus, events and layout.
#pragma once

#include <functional>

#include <wx/event.h>

class wxRadioButton;
class wxTextCtrl;
class wxWindow;

/// Calls `check` each time the focus has left the field for another child of its dialog, which it passes.
/// GTK does not know that window while the focus is being lost, so the call comes just afterwards. While one
/// check runs (it may show a message), no other starts.
void OnFocusLeft(wxWindow* field, std::function<void(wxWindow* next)> check);
bool IsFocusCheckRunning();

/// Sends a command event with the window's id up from the window, at once. A handler may destroy the window.
bool SendCommand(wxWindow* window, wxEventType type, const wxString& text = {}, int number = 0);

/// Lays out what holds the window after its size changed. Costs nothing while it is not on the screen.
void LayoutAncestors(wxWindow* window);

/// The chosen one of the buttons that are children of the window; null for none.
wxRadioButton* FindChosenRadio(const wxWindow& window);

/// The key's code, with the keypad's arrows, paging keys, Space and Enter read as the main ones.
int PlainKeyCode(const wxKeyEvent& event);
/// For wxEVT_CHAR: the key stands for a character of text, and is no shortcut.
bool IsTypedCharacter(const wxKeyEvent& event);

/// Silently puts another text in place of a refused edit. The caret keeps its distance from the end, and so
/// returns to where the edit began.
void RestoreText(wxTextCtrl& field, const wxString& text);
