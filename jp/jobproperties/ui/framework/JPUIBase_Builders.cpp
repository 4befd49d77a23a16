// The builders of widgets: they fix the distances, so that all controls line up.
#include "JPUIBase.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/buttons/Marked.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"

#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/radiobut.h>
#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
// Both gaps are added to the caller's gap in CreateRadioButtonUI: a gap of 4 gives 10 in a row and
// 8 in a column.
constexpr int kRadioRowGap = 6;
constexpr int kRadioColumnGap = 4;
/// How far a control below a radio button is indented.
constexpr int kRadioIndent = 20;

/// Takes the last window or sizer out of `from` and makes it the first item of a new sizer.
wxBoxSizer* WrapLastItem(wxSizer& from, int orientation)
{
    auto* wrap = new wxBoxSizer(orientation);
    // Without this, the count of zero less one would wrap to a huge index.
    if (from.IsEmpty()) return wrap;
    const size_t last = from.GetItemCount() - 1;
    wxWindow* window = from.GetItem(last)->GetWindow();
    wxSizer* sizer = from.GetItem(last)->GetSizer();
    const int flags = orientation == wxHORIZONTAL ? int{wxALIGN_CENTER_VERTICAL} : int{wxBOTTOM};
    // Detach leaves the window or sizer alive for its new place, while Remove would delete a
    // sizer. A spacer is neither, so it stays where it was and the new sizer comes back empty.
    if (window) {
        from.Detach(window);
        wrap->Add(window, 0, flags, Spacing::Tight);
    } else if (sizer) {
        from.Detach(sizer);
        wrap->Add(sizer, 0, flags, Spacing::Tight);
    }
    return wrap;
}

template <typename Combo>
Combo* Filled(Combo* combo, const Strings& labels)
{
    // Each label is a copy, so doubling the ampersands leaves the caller's list alone. "A & B" is
    // appended as "A && B", since a single ampersand marks a mnemonic in wxWidgets labels.
    for (wxString label : labels) {
        label.Replace(L"&", L"&&");
        combo->Append(label);
    }
    return combo;
}
}  // namespace

wxButton* JPUIBase::AddButton(const String& label, bool add, bool below)
{
    m_pButton = new wxButton(this, wxID_ANY, label + L"...");
    if (add) AddExtra(m_pButton, below);
    return m_pButton;
}

wxStaticText* JPUIBase::AddStaticTextCtl(const String& text, bool add, bool below)
{
    wxStaticText* note = CreateStaticUI(this, text);
    if (add) AddExtra(note, below);
    return note;
}

// Places an extra widget below the label or beside what was placed last. The first one below turns
// the last item of the main sizer into a column, m_pLabelSizer, and later ones are appended to it.
// Once that column exists, a widget beside goes next to the column's last item: a note below and
// then a button beside give the label, and under it a row with the note and the button.
void JPUIBase::AddExtra(wxWindow* extra, bool below)
{
    if (below) {
        if (!m_pLabelSizer) {
            m_pLabelSizer = WrapLastItem(*GetSizer(), wxVERTICAL);
            GetSizer()->Add(m_pLabelSizer, 1, wxALIGN_CENTER_VERTICAL);
        }
        m_pLabelSizer->Add(extra, 0, wxTOP | wxBOTTOM, Spacing::Tight);
        return;
    }
    wxSizer* row = GetSizer();
    if (m_pLabelSizer) {
        row = WrapLastItem(*m_pLabelSizer, wxHORIZONTAL);
        m_pLabelSizer->Add(row, 0, wxBOTTOM, Spacing::Tight);
    }
    row->Add(extra, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
}

wxCheckBox* JPUIBase::AddCheckBox(int flags, bool inColumn)
{
    if (inColumn) MakeColumn();
    auto* box = new Marked<wxCheckBox>(this, m_nUIId, wxControl::EscapeMnemonics(GetUIName()));
    AdoptWidget(box);

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(box, 0, wxALIGN_CENTER_VERTICAL);
    // AddLockIcons decides itself whether an icon is due; the test for m_pLockIcon keeps the same
    // icon from being placed twice.
    if ((flags & UIFlag::Lock) && !m_pLockIcon) AddLockIcons(row);
    AddSizer(row, wxALIGN_CENTER_VERTICAL);
    return box;
}

wxRadioButton* JPUIBase::CreateRadio(const String& label)
{
    wxRadioButton* radio = m_radios.Add(this, GetNextWidgetId(), label);
    AdoptWidget(radio);
    return radio;
}

std::vector<wxRadioButton*> JPUIBase::CreateRadios(const Strings& labels)
{
    std::vector<wxRadioButton*> radios;
    for (const String& label : labels)
        radios.push_back(CreateRadio(label));
    return radios;
}

// Pairs each button with the control of the same index. Unless both lists have the same length,
// the controls are ignored altogether, and a null entry leaves its button alone. The caller places
// the sizer that comes back.
wxBoxSizer* JPUIBase::CreateRadioButtons(const Strings& labels, int flags, int spacing,
                                         const std::vector<JPUIBase*>& controls)
{
    const bool column = flags & UIFlag::RadiosInColumn;
    auto* sizer = new wxBoxSizer(column ? wxVERTICAL : wxHORIZONTAL);
    for (size_t i = 0; i < labels.size(); ++i) {
        wxRadioButton* radio = CreateRadio(labels[i]);
        // The alignment belongs to the row only, as | binds tighter than ?:. The first button gets
        // no border, so the spacing lies between the buttons.
        AddRadioButtonToSizer(labels[i], radio, sizer, column ? wxTOP : wxLEFT | wxALIGN_CENTER_VERTICAL,
                              i == 0 ? 0 : spacing);
        if (controls.size() != labels.size() || !controls[i]) continue;
        // Sizer and tab order work among the children of one window, so the control has to become
        // a child of this one before MoveAfterInTabOrder.
        if (controls[i]->GetParent() != this) controls[i]->Reparent(this);
        controls[i]->MoveAfterInTabOrder(radio);
        auto* indented = new wxBoxSizer(wxHORIZONTAL);
        indented->Add(controls[i], 0, wxLEFT, kRadioIndent);
        sizer->Add(indented, 0, wxTOP | wxBOTTOM, Spacing::Related);
    }
    // The last button has a picture or a field behind it in place of a text.
    if (!column && !labels.empty() && labels.back().empty()) sizer->AddSpacer(spacing);
    return sizer;
}

void JPUIBase::CreateRadioButtonUI(const Strings& labels, int flags, int gap,
                                   const std::vector<JPUIBase*>& controls)
{
    const int spacing = gap + (flags & UIFlag::RadiosInColumn ? kRadioColumnGap : kRadioRowGap);
    AddSizer(CreateRadioButtons(labels, flags, spacing, controls), wxTOP | wxBOTTOM | wxALIGN_CENTER_VERTICAL,
             1);
}

void JPUIBase::AddRadioButtonToSizer(const String&, wxRadioButton* radio, wxBoxSizer* sizer, int flag,
                                     int border)
{
    sizer->Add(radio, 0, flag, border);
}

// Null when no range can be had for the setting, so the caller has to check the result.
CNSpinCtrl* JPUIBase::CreateSpinControlUI()
{
    long min = 0;
    long max = 1;
    int step = 1;
    return GetControlRange(min, max, step) ? CreateSpinControl(min, max, step) : nullptr;
}

CNSpinCtrl* JPUIBase::CreateSpinControl(long min, long max, int step)
{
    auto* spin = new CNSpinCtrl(this, GetNextWidgetId());
    spin->SetStep(step);
    spin->SetRange(min, max);
    AdoptWidget(spin);
    return spin;
}

CNFloatSpinCtrl* JPUIBase::CreateFloatSpinControl(long min, long max, wxBoxSizer* sizer)
{
    auto* spin = new CNFloatSpinCtrl(this, GetNextWidgetId(), min, max);
    AdoptWidget(spin);
    // A vertical alignment has no meaning in a vertical sizer, so none is passed there. The range
    // text then stands below the field, otherwise beside it.
    const int centerd = sizer->IsVertical() ? 0 : wxALIGN_CENTER_VERTICAL;
    sizer->Add(spin, 0, centerd);
    if (sizer->IsVertical())
        sizer->Add(spin->GetRangeControl(), 0, wxTOP, Spacing::Tight);
    else
        sizer->Add(spin->GetRangeControl(), 0, wxLEFT | centerd, Spacing::Related);
    return spin;
}

CNComboBoxBase* JPUIBase::CreateCNComboBoxControl(const Strings& labels, wxSize size)
{
    // Changes the local copy of the size, so it has to run before the widget is created with it.
    SetComboBoxWidth(labels, size);
    auto* combo = new CNComboBox(this, GetNextWidgetId(), wxDefaultPosition, size);
    combo->SetDisabledColor(Session().GetUIConfig().m_clrConstraintText);
    AdoptWidget(combo);
    return Filled(combo, labels);
}

CNComboPopup* JPUIBase::CreateCNComboPopupControl(const Strings& labels, wxSize size)
{
    SetComboBoxWidth(labels, size);
    auto* combo = new CNComboPopup(this, GetNextWidgetId(), wxDefaultPosition, size);
    AdoptWidget(combo);
    return Filled(combo, labels);
}

CNListBox* JPUIBase::CreateListBoxControl(const Strings& items)
{
    auto* list = new CNListBox(this, GetNextWidgetId());
    list->SetDisabledColor(Session().GetUIConfig().m_clrConstraintText);
    for (const String& item : items)
        list->AppendItem(item);
    AdoptWidget(list);
    return list;
}

// Returns false and changes nothing when the caller has fixed the width. Otherwise a choice with
// an icon and no label in its line gets the widest width, and others are measured by their longest
// label.
bool JPUIBase::SetComboBoxWidth(const Strings& labels, wxSize& size)
{
    if (size.x != wxDefaultCoord) return false;
    const bool inRow = HasUIFlag(UIFlag::Icon) && !HasUIFlag(UIFlag::LabelInLine);
    const int width =
        inRow ? Spacing::WidestChoice : CNTextArrow::GetWidthForText(GetStringsMaxWidth(labels, this));
    const int least =
        Session().GetUIConfig().m_bAlignedLayout ? Spacing::FieldInBox : Spacing::NarrowestChoice;
    // std::clamp requires that the least width is not above WidestChoice; keep that in mind when
    // changing the Spacing values.
    size = {std::clamp(width, least, Spacing::WidestChoice), wxDefaultCoord};
    return true;
}

// MakeColumn comes first because the title goes into m_pLabelSizer. The frame gets no caption, so
// it is named for accessibility. The caller fills the returned sizer and adds it to the layout.
wxBoxSizer* JPUIBase::CreateBox()
{
    MakeColumn();
    if (!m_pLabel) m_pLabelSizer->Add(CreateTitleRow(UIFlag::Lock), 0, wxBOTTOM, Spacing::Tight);
    auto* box = new wxStaticBoxSizer(wxVERTICAL, this);
    accessibility::SetName(box->GetStaticBox(), GetNewUIName());
    return box;
}
