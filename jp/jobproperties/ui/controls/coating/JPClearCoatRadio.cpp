/*
 * Splits one keyword between a check box and radio buttons. Selections are numbers: 0 is the
 * option "None", and n is the radio button with index n - 1. The constructor builds the buttons
 * from the model's options, and CreateAndAddCtrlsFromKeys later fills the panel under the second
 * one. Changes made by the user or the program end in UpdateUIShowHide, which derives the enabled
 * states and the description from the current selection.
 */
#include "JPClearCoatRadio.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"

#include <wx/checkbox.h>
#include <wx/radiobut.h>

namespace
{
constexpr wchar_t kNoCoat[] = L"None";
// Counted like GetUISelection, from 1, so it is the button with index 1. The same number picks the
// entry in kDescriptions.
constexpr long kByObjects = 2;
constexpr int kIndent = 16;

constexpr const wchar_t* kObjectKeys[] = {Key::QZTextClearCoat, Key::QZGraphicClearCoat,
                                          Key::QZImageClearCoat, Key::QZSpotColorClearCoat};

/// By the selection; the first also serves for buttons that have none.
constexpr const wchar_t* kDescriptions[] = {
    Localizable(L"When selected, this feature allows the choice of how to apply clear dry ink to the printed "
                L"output."),
    Localizable(L"Adds a layer of clear dry ink over the entire page(s) of the document."),
    Localizable(
        L"Adds a layer of clear dry ink over the page(s) of the document based on the 'Clear' spot color "
        L"defined within the document, and to selected object types. Use Pigmatch 'Clear Dry Ink' group to "
        L"add additional names of Spot colors to be used for clear dry ink."),
    Localizable(
        L"Ignores the 'Clear' spot color defined within the document, and ensures this spot color is not "
        L"printed. Does not apply clear dry ink."),
};

bool IsObjectKey(const String& key)
{
    return std::any_of(std::begin(kObjectKeys), std::end(kObjectKeys),
                       [&key](const wchar_t* listed) { return key.CompareNoCase(listed) == 0; });
}
}  // namespace

// The description is made last, to stand to the right of the choices. UpdateUIShowHide uses it
// without a check, so it must not run before this point.
JPClearCoatRadio::JPClearCoatRadio(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags | UIFlag::NoLabel)
{
    CreateChoices(flags);
    m_description.emplace(this, GetSizer());
}

void JPClearCoatRadio::CreateChoices(int flags)
{
    Strings keys;
    Model().GetControlOptionKeys(m_strKey, keys);
    const auto none =
        std::find_if(keys.begin(), keys.end(), [](auto& key) { return key.CompareNoCase(kNoCoat) == 0; });
    if (none != keys.end()) {
        // "None" gets no radio button, because clearing the check box stands for it. Its place in
        // the list does not matter, since the buttons are numbered after it is gone.
        keys.erase(none);
        m_pSwitch = AddCheckBox(flags, true);
    }

    auto* column = new wxBoxSizer(wxVERTICAL);
    m_pObjectPanel = new wxPanel(this);
    m_pObjectPanel->SetSizer(new wxBoxSizer(wxVERTICAL));
    // Stays hidden until CreateAndAddCtrlsFromKeys has put a check box in it.
    m_pObjectPanel->Hide();
    for (const String& key : keys) {
        String name;
        OptionKeyToDisplayString(key, name);
        wxRadioButton* radio = CreateRadios({name}).front();
        column->Add(radio, 0, wxTOP, Spacing::Related);
        // The count includes the button just made, so the panel goes in directly after the second.
        // With fewer than two buttons it never enters a sizer.
        if (m_radios.GetCount() != kByObjects) continue;
        m_pObjectPanel->MoveAfterInTabOrder(radio);
        column->Add(m_pObjectPanel, 0, wxLEFT, kIndent);
    }
    AddSizer(column, wxLEFT, kIndent);
}

void JPClearCoatRadio::CreateAndAddCtrlsFromKeys(const Strings& keys)
{
    UIContainer_X* container = GetUIContainer();
    // A panel outside any sizer means that there is no second button, and so no place for the
    // check boxes.
    if (!container || !m_pObjectPanel->GetContainingSizer()) return;
    for (const String& key : keys) {
        if (!IsObjectKey(key)) continue;
        // The panel is the parent, so that disabling it disables the boxes too, without changing
        // the state each has of its own.
        auto* box = new JPUICheckBox(m_sessionId, m_pObjectPanel, key, UIFlag::CheckRow & ~UIFlag::Icon);
        m_pObjectPanel->GetSizer()->Add(box, 0, wxTOP, Spacing::Tight);
        m_objectTypes.push_back(box);
        container->AddUIBase(box, IsInDialog());
    }
    m_pObjectPanel->Show(!m_objectTypes.empty());
    InvalidateBestSize();
}

// ---------------------------------------------------------------------- The selection

bool JPClearCoatRadio::IsCoating() const
{
    // A keyword without "None" has no check box, and counts as coating whatever is chosen.
    return !m_pSwitch || m_pSwitch->GetValue();
}

void JPClearCoatRadio::SetUISelection(long element)
{
    // The upper bound is included because buttons count from 1: with three buttons, 0 to 3 are
    // valid. Other values change nothing.
    if (element < 0 || element > m_radios.GetCount()) return;
    if (m_pSwitch) m_pSwitch->SetValue(element > 0);
    // Without a coat the buttons keep a choice for later.
    m_radios.SetSelection(element > 0 ? static_cast<int>(element) - 1 : std::max(m_radios.GetSelection(), 0));
    UpdateUIShowHide();
}

void JPClearCoatRadio::SetUISelection(const wxString& text)
{
    if (m_strName.CmpNoCase(text) == 0) return SetUISelection(0L);
    // Compares with the labels as shown, ignoring case. A text that matches neither the name nor a
    // button leaves the selection as it is.
    for (int index = 0; index < m_radios.GetCount(); ++index)
        if (m_radios.GetButton(index)->GetLabelText().CmpNoCase(text) == 0) return SetUISelection(index + 1L);
}

long JPClearCoatRadio::GetUISelection()
{
    if (!IsCoating()) return 0;
    return m_radios.GetSelection() == wxNOT_FOUND ? wxNOT_FOUND : m_radios.GetSelection() + 1;
}

void JPClearCoatRadio::GetUISelection(wxString& text)
{
    // With no button chosen the pointer is expected to be null, which gives the empty text below.
    const wxRadioButton* radio = m_radios.GetButton(m_radios.GetSelection());
    text = !IsCoating() ? wxString(m_strName) : radio ? radio->GetLabelText() : wxString();
}

bool JPClearCoatRadio::DisplayStringToOptionKey(const String& display, String& key)
{
    // The control's name and "None" stand for each other here and in OptionKeyToDisplayString; the
    // two must stay in step, or a cleared box could not be turned into its option key and back.
    if (display.CompareNoCase(m_strName) != 0) return JPUIBaseControl::DisplayStringToOptionKey(display, key);
    key = kNoCoat;
    return true;
}

bool JPClearCoatRadio::OptionKeyToDisplayString(const String& key, String& display)
{
    if (key.CompareNoCase(kNoCoat) != 0) return JPUIBaseControl::OptionKeyToDisplayString(key, display);
    display = m_strName;
    return true;
}

// ---------------------------------------------------------------------- The model

bool JPClearCoatRadio::SetUIFromControl()
{
    // Jobs that differ have no common option, so the box is cleared and no button is chosen. This
    // bypasses SetUISelection, which would choose the first button.
    if (!IsSettingUnknown()) return JPUIBaseControl::SetUIFromControl();
    if (m_pSwitch) m_pSwitch->SetValue(false);
    m_radios.SetSelection(wxNOT_FOUND);
    UpdateUIShowHide();
    return true;
}

// ---------------------------------------------------------------------- States

void JPClearCoatRadio::OnCheckBox(wxCommandEvent& event)
{
    // After differing values no button is chosen; the first is taken, so that checking the box
    // yields a real option.
    if (m_radios.GetSelection() == wxNOT_FOUND) m_radios.SetSelection(0);
    UpdateUIShowHide();
    event.Skip();
}

void JPClearCoatRadio::OnRadioButton(wxCommandEvent& event)
{
    UpdateUIShowHide();
    event.Skip();
}

void JPClearCoatRadio::EnableUI(bool enable)
{
    JPUIBaseControl::EnableUI(enable);
    UpdateUIShowHide();
}

void JPClearCoatRadio::UpdateUIShowHide()
{
    const bool editable = IsCoating() && !Session().IsJobReadOnly();
    m_radios.Enable(editable);
    // The check boxes for objects can be used only while the second button is the choice and the
    // coat is on.
    m_pObjectPanel->Enable(editable && GetUISelection() == kByObjects);

    m_description->Show(GetDescription());
}

wxString JPClearCoatRadio::GetDescription()
{
    // With no button chosen the selection is -1, which becomes a huge number as size_t. It fails
    // the range check and so gets the general text at index 0.
    const auto element = static_cast<size_t>(GetUISelection());
    const wxString text =
        UILanguageManager::Localize(kDescriptions[element < std::size(kDescriptions) ? element : 0]);
    // The added paragraph on object detection needs the second button and at least one checked
    // object box.
    if (element != kByObjects ||
        std::none_of(m_objectTypes.begin(), m_objectTypes.end(), std::mem_fn(&JPUICheckBox::IsChecked)))
        return text;
    return text + L"\n\n" +
           UILanguageManager::Localize(
               L"Automatically detects object elements within the document and adds "
               L"a layer of clear dry ink over the selected regions.");
}
