/*
 * Keeps a row of picture buttons, each tied to an option key, and turns clicks into a selection.
 * Every button passes through Keep, and its place in m_buttons is the index that the other methods
 * take and return, so the order of creation matters. The selection has no field of its own: it is
 * read from the buttons' selected state and written by SetUISelection. OnButton updates it before
 * the event travels on, so a handler further up can already read the new value.
 */
#include "JPUIBitmapButtons.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"

void JPUIBitmapButtons::CreateButtons(const Strings& keys, const std::vector<wxBitmap>& bitmaps)
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // The shorter list decides: three keys with two bitmaps make two buttons.
    for (size_t i = 0; i < std::min(keys.size(), bitmaps.size()); ++i) {
        const wxBitmap& picture = bitmaps[i];
        // The same picture is framed three times, so the resting, pressed and hover states differ
        // only in background and frame.
        const auto framed = [&picture](const wxColour& color, RECT_TYPE frame) {
            return CNBitmapButtonBase::GetBitmapWithRect(picture.GetSize(), color, picture, wxNullBitmap,
                                                         frame);
        };
        CUBitmapButton* button =
            CreateButton(wxID_ANY, picture.GetSize(), keys[i], framed(*wxWHITE, RECT_ROUNDED));
        button->SetPressedBitmap(framed(*wxLIGHT_GREY, RECT_SUNKEN));
        button->SetHoverBitmap(framed(*wxLIGHT_GREY, RECT_ROUNDED));
        row->Add(button, 0, wxRIGHT | wxTOP | wxBOTTOM, Spacing::Tight);
    }
    AddSizer(row, wxALIGN_CENTER_VERTICAL);
}

CUBitmapButton* JPUIBitmapButtons::CreateButton(int id, const wxSize& size, const String& key,
                                                const wxBitmap& bitmap)
{
    auto* button = new CUBitmapButton(this, id, bitmap, size);
    Keep({key, button, true});
    return button;
}

CBmpButton* JPUIBitmapButtons::CreateCBmpButton(int id, const wxSize& size, const String& key,
                                                const wxBitmap& bitmap)
{
    auto* button = new CBmpButton(this, id, bitmap, size);
    Keep({key, button, false});
    return button;
}

void JPUIBitmapButtons::Keep(const Button& button)
{
    m_buttons.push_back(button);
    String name;
    // A key without a display string leaves the button unnamed here; SetButtonToolTip can still
    // name it.
    if (OptionKeyToDisplayString(button.key, name)) accessibility::SetName(button.window, name);
    if (!button.staysDown) return;
    // One alone toggles; several are radio buttons to those who hear them.
    const bool isGroup = m_buttons.size() > 1;
    // The whole list is gone through again because a second button turns the first from a toggle
    // button into a radio button.
    for (const Button& other : m_buttons)
        accessibility::Expose(other.window,
                              isGroup ? accessibility::Role::RadioButton : accessibility::Role::ToggleButton,
                              other.window);
    if (isGroup) accessibility::SetName(this, GetNewUIName());
}

CNBitmapButtonBase* JPUIBitmapButtons::GetBitmapButton(int index) const
{
    // Null for an index outside the row, so callers have to check the result.
    return CheckButton(index) ? m_buttons[index].window : nullptr;
}

void JPUIBitmapButtons::SetButtonToolTip(int index, const String& text)
{
    if (!CheckButton(index)) return;
    m_buttons[index].window->SetToolTip(text);
    accessibility::SetName(m_buttons[index].window, text);
}

void JPUIBitmapButtons::SetButtonsToolTip(const Strings& texts)
{
    // Surplus texts are dropped by the index check; buttons beyond the last text keep what they
    // have.
    for (size_t i = 0; i < texts.size(); ++i)
        SetButtonToolTip(static_cast<int>(i), texts[i]);
}

void JPUIBitmapButtons::EnableButton(int index, bool enable)
{
    if (CheckButton(index)) m_buttons[index].window->Enable(enable);
}

void JPUIBitmapButtons::EnableUI(bool enable)
{
    JPUIBaseControl::EnableUI(enable);
    // This sets all buttons alike and so overrides earlier calls of EnableButton.
    for (const Button& button : m_buttons)
        button.window->Enable(enable);
}

String JPUIBitmapButtons::GetUINameFromKey(const String& key) const
{
    String name;
    Session().KeyToDisplayString(key, name);
    return name + UILanguageManager::Localize(L":");
}

void JPUIBitmapButtons::OnButton(wxCommandEvent& event)
{
    const auto clicked = std::find_if(m_buttons.begin(), m_buttons.end(), [&event](const Button& button) {
        return button.window == event.GetEventObject();
    });
    // Clicks from windows that are not in the list are left to the base class.
    if (clicked == m_buttons.end()) {
        JPUIBaseControl::OnButton(event);
        return;
    }
    if (clicked->staysDown) {
        // Only a lone button can be released by a click. In a group, clicking the one that is held
        // down selects it again.
        const bool release = m_buttons.size() == 1 && clicked->window->IsSelected();
        SetUISelection(release ? long{wxNOT_FOUND} : clicked - m_buttons.begin());
        // The event goes on under the control's own id, so the container sees a change of this
        // control and not of a single button. Command buttons keep their id.
        event.SetId(m_nUIId);
    }
    event.Skip();
}

void JPUIBitmapButtons::SetUISelection(long index)
{
    // An index that matches no button, such as wxNOT_FOUND, releases all that can stay down.
    // Command buttons are not touched.
    for (size_t i = 0; i < m_buttons.size(); ++i)
        if (m_buttons[i].staysDown) m_buttons[i].window->SetSelected(static_cast<long>(i) == index);
}

void JPUIBitmapButtons::SetUISelection(const wxString& display)
{
    String key;
    DisplayStringToOptionKey(display, key);
    const auto found = std::find_if(m_buttons.begin(), m_buttons.end(),
                                    [&key](const Button& button) { return button.key == key; });
    // If no button has the key, the index equals the number of buttons, which matches none and so
    // releases them all.
    SetUISelection(found - m_buttons.begin());
}

long JPUIBitmapButtons::GetUISelection()
{
    // The first selected button wins.
    const auto found = std::find_if(m_buttons.begin(), m_buttons.end(),
                                    [](const Button& button) { return button.window->IsSelected(); });
    return found == m_buttons.end() ? wxNOT_FOUND : found - m_buttons.begin();
}

void JPUIBitmapButtons::GetUISelection(wxString& display)
{
    const long index = GetUISelection();
    // With nothing held down the default key speaks for the control; if that is empty too, the
    // display text comes back empty.
    const String& key = index == wxNOT_FOUND ? m_strDefaultKey : m_buttons[index].key;
    String text;
    if (!key.empty()) OptionKeyToDisplayString(key, text);
    display = text;
}
