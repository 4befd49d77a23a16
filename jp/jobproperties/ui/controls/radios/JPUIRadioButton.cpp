/*
 * Builds one radio button for each option name or given label, and translates between button
 * index, label and option name. The constructors choose the texts and the direction, and
 * CreateRadioButtonUI makes the buttons. Both text overloads rest on the index: SetUISelection
 * looks the text up and passes on a number, GetUISelection starts from the chosen button.
 * SetBitmaps can only follow once the buttons stand in their sizers.
 */
#include "JPUIRadioButton.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <wx/radiobut.h>
#include <wx/statbmp.h>
// The native picture gets no mouse events.
#include <wx/generic/statbmpg.h>

namespace
{
/// What a column of a group panel holds beside the picture.
constexpr int kWidestRow = 210;
/// The round mark, and the distance to the next button.
constexpr int kButtonWidth = 32;

// Adds up all buttons as one row: labels 60 and 70 wide need 92 + 102 = 194 and fit, three of 50
// need 246 and do not.
bool FitsColumn(const Strings& labels, const wxWindow* window)
{
    int width = 0;
    for (const String& label : labels)
        width += kButtonWidth + UIText::GetStringSize(label, window).x;
    return width <= kWidestRow;
}
}  // namespace

JPUIRadioButton::JPUIRadioButton(long session, wxWindow* parent, const String& keyword, int flags, int gap)
    : JPUIBaseControl(session, parent, keyword, flags)
{
    if (HasUIFlag(UIFlag::NoWidget)) return;
    const Strings names = GetOptionNames();
    // Only the printer's own names are measured; the constructors that take labels leave the
    // direction to the flags.
    const bool inGroupPanel = HasUIFlag(UIFlag::Icon) && !HasUIFlag(UIFlag::LabelInLine);
    CreateRadioButtonUI(
        names, inGroupPanel && !FitsColumn(names, this) ? flags | UIFlag::RadiosInColumn : flags, gap);
}

JPUIRadioButton::JPUIRadioButton(long session, wxWindow* parent, const String& keyword, const Strings& labels,
                                 int flags, int gap)
    : JPUIBaseControl(session, parent, keyword, flags)
{
    CreateRadioButtonUI(labels, flags, gap);
}

JPUIRadioButton::JPUIRadioButton(long session, wxWindow* parent, const String& keyword, const String& label,
                                 const Strings& labels, int flags, int gap)
    : JPUIBaseControl(session, parent, keyword, label, flags)
{
    CreateRadioButtonUI(labels, flags, gap);
}

void JPUIRadioButton::AddRadioButtonWithControls(const std::vector<JPUIBase*>& controls, int flags, int gap)
{
    CreateRadioButtonUI(GetOptionNames(), flags, gap, controls);
}

wxWindow* JPUIRadioButton::CreatePicture(wxRadioButton* radio, const wxBitmap& bitmap)
{
    auto* picture = new wxGenericStaticBitmap(this, wxID_ANY, bitmap);
    picture->Bind(wxEVT_LEFT_UP, [radio](wxMouseEvent&) {
        if (!radio->IsEnabled()) return;
        // SetValue sends no event, so the command is sent by hand; otherwise handlers of the
        // button would not learn of the click.
        radio->SetValue(true);
        SendCommand(radio, wxEVT_RADIOBUTTON);
    });
    return picture;
}

void JPUIRadioButton::SetBitmaps(const std::vector<wxBitmap>& bitmaps)
{
    for (int index = 0; index < std::min(GetRadioCount(), static_cast<int>(bitmaps.size())); ++index) {
        wxRadioButton* radio = GetRadioButton(index);
        // The two take the place of the button, and keep its distances.
        wxSizer* sizer = radio->GetContainingSizer();
        wxSizerItem* place = sizer->GetItem(radio);
        auto* pair = new wxBoxSizer(wxHORIZONTAL);
        // Detach deletes the sizer item, so its position, flag and border are read before that.
        // The button must also leave this sizer before it may join the pair.
        sizer->Insert(sizer->GetChildren().IndexOf(place), pair, 0, place->GetFlag(), place->GetBorder());
        sizer->Detach(radio);
        pair->Add(radio, 0, wxALIGN_CENTER_VERTICAL);
        pair->Add(CreatePicture(radio, bitmaps[index]), 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Tight);
    }
    InvalidateBestSize();
}

Strings JPUIRadioButton::GetModelNames() const
{
    Strings names;
    GetPrinter().GetControlOptionNames(m_strKey, names);
    return names;
}

void JPUIRadioButton::SetUISelection(long index)
{
    m_radios.SetSelection(static_cast<int>(index));
}

void JPUIRadioButton::SetUISelection(const wxString& text)
{
    Strings labels;
    for (const wxRadioButton* radio : m_radios.GetButtons())
        labels.emplace_back(radio->GetLabelText());
    // Buttons with pictures have no labels, and the empty text stands for values that differ.
    const int labelled = text.empty() ? wxNOT_FOUND : StrUtl::FindString(labels, text);
    // The number goes to the virtual overload, so a derived class that overrides it is reached
    // from here too.
    SetUISelection(long{labelled != wxNOT_FOUND ? labelled : StrUtl::FindString(GetModelNames(), text)});
}

long JPUIRadioButton::GetUISelection()
{
    return m_radios.GetSelection();
}

void JPUIRadioButton::GetUISelection(wxString& text)
{
    const int index = m_radios.GetSelection();
    text = index == wxNOT_FOUND ? wxString() : GetRadioButton(index)->GetLabelText();
    // A label that is an option name is kept. With the names "Off" and "On" and button 1 labelled
    // "Yes", the text becomes "On"; an index past the names keeps its label.
    const Strings names = GetModelNames();
    if (index != wxNOT_FOUND && index < static_cast<int>(names.size()) && !Has(names, text))
        text = names[index];
}
