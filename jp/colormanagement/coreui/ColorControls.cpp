/*
 * Creates the controls for color settings and keeps them in step with the editor. A user's action
 * goes to the editor first, then Changed refreshes all registered lists, boxes and choices, and
 * only then tells the dialog. Nothing is kept as a setting here; lists merely remember the entries
 * they last showed, to avoid needless refilling. Windows are also registered as parts with their
 * key, which lets the dialog find a setting by pointer position, focus or key.
 */
#include "ColorControls.h"

#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <algorithm>

#include <wx/checkbox.h>
#include <wx/intl.h>
#include <wx/radiobut.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
// A conflict outranks the other marks. An entry that is constrained and default gets
// server_warning_16, but if it is also linked it gets warning_16. Null means no picture.
const char* GetMark(const ColorEditor::Entry& entry)
{
    if (entry.constrained) return entry.isDefault && !entry.isLinked ? "server_warning_16" : "warning_16";
    if (entry.isDefault) return entry.isLinked ? "link2default_16" : "accept5_16";
    return entry.isLinked ? "link2_16" : nullptr;
}

wxString GetMarkNote(const ColorEditor::Entry& entry)
{
    wxArrayString notes;
    if (entry.constrained) notes.Add(_("Conflicts with other settings"));
    if (entry.isDefault) notes.Add(_("Server default"));
    if (entry.isLinked) notes.Add(_("Device Link"));
    // The null character turns off escaping in wxJoin, so a comma inside a translated note gets no
    // backslash.
    return wxJoin(notes, ',', '\0');
}
}  // namespace

void ColorControls::AddPart(wxWindow* window, COLORCONTROLKEYS key, ColorPart part)
{
    m_parts.push_back({window, key, part});
    // The handler keeps its own copy of the part, because m_parts is a vector and a reference into
    // it could dangle once more parts are added. Skip lets the control's normal focus handling go
    // on.
    window->Bind(wxEVT_SET_FOCUS, [this, reported = m_parts.back()](wxFocusEvent& event) {
        event.Skip();
        m_onFocus(reported);
    });
}

CNComboBoxImage* ColorControls::AddList(wxWindow* parent, COLORCONTROLKEYS key, const wxString& name)
{
    auto* widget = new CNComboBoxImage(parent, wxID_ANY);
    // The name is often that of a label.
    accessibility::SetName(widget, name.EndsWith(":") ? name.BeforeLast(':') : name);
    AddPart(widget, key, ColorPart::Control);
    // The handler refers to this element, which a std::list never moves. The entries start out
    // empty, so the first refresh fills the widget as soon as the editor has any.
    List& list = m_lists.emplace_back(List{widget, key, {}, -1});
    widget->Bind(wxEVT_CHOICE, [this, &list](wxCommandEvent&) { ChooseEntry(list); });
    return widget;
}

wxCheckBox* ColorControls::AddCheckBox(wxWindow* parent, COLORCONTROLKEYS key, const wxString& label)
{
    // The third state is always possible, since the editor may report an undetermined value. Only
    // where the key can be left open may the user click through to it.
    const int states =
        m_editor.CanLeaveOpen(key) ? wxCHK_3STATE | wxCHK_ALLOW_3RD_STATE_FOR_USER : wxCHK_3STATE;
    // Escaping makes an ampersand in the label appear as a character instead of marking a shortcut
    // letter.
    auto* box = new wxCheckBox(parent, wxID_ANY, wxControl::EscapeMnemonics(label), wxDefaultPosition,
                               wxDefaultSize, states);
    AddPart(box, key, ColorPart::Control);
    m_boxes.emplace_back(box, key);
    box->Bind(wxEVT_CHECKBOX, [this, key](wxCommandEvent& event) {
        m_editor.Switch(key, static_cast<wxCheckBoxState>(event.GetInt()));
        Changed();
    });
    return box;
}

wxStaticText* ColorControls::AddLabel(wxWindow* parent, COLORCONTROLKEYS key, const wxString& label)
{
    wxStaticText* text = UIText::CreateStaticUI(parent, label);
    // Registered directly, without AddPart, because static text does not take the focus and needs
    // no focus handler.
    m_parts.push_back({text, key, ColorPart::Label});
    return text;
}

wxSizer* ColorControls::AddSourceChoice(wxWindow* parent, COLORCONTROLKEYS source)
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // Without device links there is nothing to choose, so no Choice is registered and Refresh has
    // nothing to update for this row.
    if (!m_editor.GetContainer().offersDeviceLinks) {
        row->Add(UIText::CreateStaticUI(parent, _("Source:")), 0, wxALIGN_CENTER_VERTICAL);
        return row;
    }
    Choice& choice = m_choices.emplace_back();
    choice.source = source;
    // The order matters: Refresh selects button 0 for sources and button 1 for links.
    const std::pair<wxString, ColorPart> buttons[] = {{_("Source"), ColorPart::SourceRadio},
                                                      {_("Device Link"), ColorPart::LinkRadio}};
    for (const auto& [label, part] : buttons) {
        wxRadioButton* radio = choice.radios.Add(parent, wxID_ANY, label);
        AddPart(radio, source, part);
        radio->Bind(wxEVT_RADIOBUTTON, [this, source, links = part == ColorPart::LinkRadio](wxCommandEvent&) {
            m_editor.ListLinks(source, links);
            Changed();
        });
        row->Add(radio, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Controls);
    }
    return row;
}

void ColorControls::ChooseEntry(const List& list)
{
    int entry = list.widget->GetSelection();
    // Turns a widget position back into an entry index by leaving out the separator. With the rule
    // at 2, position 1 stays entry 1 and position 3 becomes entry 2.
    if (list.rule >= 0 && entry > list.rule) --entry;
    // Also catches wxNOT_FOUND, which is -1.
    if (entry < 0 || entry >= static_cast<int>(list.entries.size())) return;
    m_editor.Choose(list.key, String(list.entries[entry].key));
    Changed();
}

void ColorControls::Changed()
{
    // All controls are refreshed, not just the one used, because one setting can affect the
    // others. This comes before the callback, so the dialog sees the new state.
    Refresh();
    m_onChange();
}

void ColorControls::Refresh()
{
    for (List& list : m_lists)
        ShowList(list);
    for (const auto& [box, key] : m_boxes) {
        box->Set3StateValue(m_editor.GetState(key));
        box->Enable(m_editor.IsEnabled(key));
    }
    for (Choice& choice : m_choices) {
        choice.radios.SetSelection(m_editor.ListsLinks(choice.source) ? 1 : 0);
        choice.radios.Enable(m_editor.IsEnabled(choice.source));
        // The whole group follows the setting first; then the link button alone is switched off
        // when there are no links.
        if (!m_editor.HasLinks(choice.source)) choice.radios.EnableItem(1, false);
    }
}

void ColorControls::ShowList(List& list)
{
    CNComboBoxImage& widget = *list.widget;
    widget.Enable(m_editor.IsEnabled(list.key));
    const int selection = m_editor.GetSelection(list.key);
    // The reverse of the step in ChooseEntry: with the rule at 2, entry 1 stays at position 1 and
    // entry 2 goes to position 3. The rule is read at each call, so calls after the refill below
    // use the new one.
    const auto toPosition = [&](int entry) {
        return list.rule >= 0 && entry >= list.rule ? entry + 1 : entry;
    };
    const std::vector<ColorEditor::Entry> entries = m_editor.GetEntries(list.key);
    // When the entries are the same, only the selection is updated, and the items, marks and
    // separator stay as they are.
    if (entries == list.entries) {
        widget.SetSelection(selection < 0 ? wxNOT_FOUND : toPosition(selection));
        return;
    }

    list.entries = entries;
    list.rule = m_editor.GetRulePosition(list.key);
    widget.DeleteAll();
    for (const ColorEditor::Entry& entry : entries)
        widget.Append(entry.name);
    wxArrayInt rules, unusable;
    if (list.rule >= 0) rules.Add(list.rule);
    widget.AddSeparateLines(rules);
    for (size_t i = 0; i < entries.size(); ++i) {
        if (!entries[i].usable) unusable.Add(toPosition(i));
        if (const char* mark = GetMark(entries[i]))
            widget.SetPicture(toPosition(i), SharedBitmaps::GetColorBitmap(mark), GetMarkNote(entries[i]));
    }
    // What cannot be chosen can still be what is chosen.
    widget.SetSelection(selection < 0 ? wxNOT_FOUND : toPosition(selection));
    if (!unusable.empty()) widget.AddUnSelectable(unusable);
}

const ColorControls::Part* ColorControls::At(const wxPoint& screenPoint) const
{
    // Parts on hidden notebook pages can cover the same screen area as visible ones, so the
    // visibility test is needed besides the rectangle. The result points into m_parts and holds
    // only until another part is added.
    const auto found = std::find_if(m_parts.begin(), m_parts.end(), [&](const Part& part) {
        return part.window->IsShownOnScreen() && part.window->GetScreenRect().Contains(screenPoint);
    });
    return found == m_parts.end() ? nullptr : &*found;
}

const ColorControls::Part* ColorControls::FindWindow(const wxWindow* window) const
{
    const auto found =
        std::find_if(m_parts.begin(), m_parts.end(), [&](const Part& part) { return part.window == window; });
    return found == m_parts.end() ? nullptr : &*found;
}

wxWindow* ColorControls::Find(COLORCONTROLKEYS key) const
{
    // Labels and radio buttons can carry the same key, so the part is compared too, and the list
    // or check box is what comes back.
    const auto found = std::find_if(m_parts.begin(), m_parts.end(), [key](const Part& part) {
        return part.key == key && part.part == ColorPart::Control;
    });
    return found == m_parts.end() ? nullptr : found->window;
}

bool ColorControls::IsListOpen() const
{
    return std::any_of(m_lists.begin(), m_lists.end(),
                       [](const List& list) { return list.widget->IsDropDownShown(); });
}
