/*
 * Shows two keywords as one column of radio buttons, with a percentage field beside the first. The
 * constructor gets the choices, keeps their option keys in m_fitOptions and makes the buttons in
 * the same order, so a button's index is also the index of its option. Reading sets the button
 * from the fitting keyword and the field from the percentage; writing goes back the same way,
 * fitting first. Index 0, fitting off, is the state in which the percentage counts.
 */
#include "JPUIScale.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"

#include <wx/radiobut.h>
#include <wx/stattext.h>

namespace
{
constexpr int kByPercentage = 0;
constexpr long kFullSize = 100;

/// Where labels stand in line, the first button carries the name.
int GetFlags(long session)
{
    const bool aligned = GetControlData(session)->GetUIConfig().m_bAlignedLayout;
    return UIFlag::Row | UIFlag::NoWidget | (aligned ? UIFlag::NoLabel : UIFlag::None);
}
}  // namespace

JPUIScaleBase::JPUIScaleBase(long session, wxWindow* parent, const String& fitKey, const String& scaleKey,
                             bool everyOption)
    : JPUISpinCtrl(session, parent, scaleKey, GetFlags(session)),
      m_pFit(new JPUIBaseControl(session, this, fitKey, {}, UIFlag::Lock))
{
    const KeyValues choices = GetChoices(everyOption);
    StrUtl::GetStringArray(choices, m_fitOptions, false);
    CreateUI(choices);
}

// The off option goes first, whatever its place in the model, because index 0 has to mean the
// percentage. If the model lists A, off, B, the buttons are off, A, B.
KeyValues JPUIScaleBase::GetChoices(bool everyOption) const
{
    String on;
    String off;
    m_pFit->InitOnOffKeys(on, off);
    KeyValues choices = {{off, m_pLabel ? String() : m_strName}};
    if (!everyOption) {
        m_pFit->KeyToDisplayString(choices.emplace_back(on).value);
        return choices;
    }
    Strings options;
    Model().GetControlOptionKeys(m_pFit->GetKey(), options);
    for (const String& option : options)
        if (option != off) m_pFit->OptionKeyToDisplayString(option, choices.emplace_back(option).value);
    return choices;
}

void JPUIScaleBase::CreateUI(const KeyValues& choices)
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    wxSizer* row = nullptr;
    for (const KeyValue& choice : choices) {
        wxRadioButton* radio = CreateRadios({choice.value}).front();
        row = new wxBoxSizer(wxHORIZONTAL);
        row->Add(radio, 0, wxALIGN_CENTER_VERTICAL);
        column->Add(row, 0, wxBOTTOM, Spacing::Tight);
        // The field exists from the first round on, so later buttons stand alone in their rows.
        if (GetSpin()) continue;

        accessibility::SetName(radio, m_strName);
        CNSpinCtrl* spin = CreateSpinControlUI();
        // A null from CreateSpinControlUI is replaced here, as UpdateUIShowHide uses the field
        // without a check.
        SetSpin(spin ? spin : CreateSpinControl(kFullSize, kFullSize));
        // Not for the panel, which the radio button had named.
        accessibility::SetName(this, {});
        SetMainWidget(GetSpin());
        row->Add(GetSpin(), 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
        row->Add(CreateStaticUI(this, L"%"), 0, wxALIGN_CENTER_VERTICAL);
    }
    // After the loop `row` is the last one, so the lock stands beside the bottom button.
    row->Add(m_pFit, 0, wxALIGN_CENTER_VERTICAL);
    // m_pFit was created before the buttons and would otherwise come ahead of them in the tab
    // order.
    m_pFit->MoveAfterInTabOrder(m_radios.GetButtons().back());
    m_pFit->Show(m_pLockIcon && Session().GetUiType().preservesDocumentSettings);
    AddSizer(column);
}

void JPUIScaleBase::GetKeys(Strings& keys) const
{
    keys.push_back(m_strKey);
    m_pFit->GetKeys(keys);
}

bool JPUIScaleBase::HasKey(const String& key) const
{
    return key == m_strKey || m_pFit->HasKey(key);
}

String JPUIScaleBase::GetUIName(const String& key) const
{
    return key.empty() || key == m_strKey ? m_strName : String();
}

// ---------------------------------------------------------------------- The model

bool JPUIScaleBase::SetUIFromControl()
{
    const int listed = StrUtl::FindString(m_fitOptions, m_pFit->GetSetting());
    // A negative search result becomes 0, so a setting without a button shows as the percentage;
    // an unknown setting selects no button.
    m_radios.SetSelection(IsSettingUnknown() ? wxNOT_FOUND : std::max(listed, kByPercentage));
    JPUISpinCtrl::SetUIFromControl();
    return true;
}

int JPUIScaleBase::SetControlFromUI()
{
    const int chosen = m_radios.GetSelection();
    if (IsUpdating() || chosen == wxNOT_FOUND) return kOk;
    const auto writing = Writing();
    const int result = m_pFit->SetControlSetting(m_fitOptions[chosen]);
    // The percentage is written only once fitting has been turned off without an error.
    if (result >= 0 && chosen == kByPercentage) return JPUISpinCtrl::SetControlFromUI();
    // Negative results other than kFailed leave the user's choice on show.
    if (result >= 0 || result == kFailed) Reload();
    return result;
}

// Fitting has turned when the chosen button differs from its setting. Otherwise only the
// percentage can have, and only under the first button.
String JPUIScaleBase::GetTurnedKey(const String& value)
{
    const int chosen = m_radios.GetSelection();
    if (chosen != wxNOT_FOUND && m_fitOptions[chosen] != m_pFit->GetSetting()) return m_pFit->GetKey();
    return chosen == kByPercentage ? JPUISpinCtrl::GetTurnedKey(value) : String();
}

bool JPUIScaleBase::ValidateSetting(wxWindow** bad)
{
    // A bad number in the field does not matter while a way of fitting is chosen.
    return m_radios.GetSelection() != kByPercentage || JPUISpinCtrl::ValidateSetting(bad);
}

// ---------------------------------------------------------------------- States

void JPUIScaleBase::OnRadioButton(wxCommandEvent& event)
{
    UpdateUIShowHide();
    event.Skip();
}

void JPUIScaleBase::EnableUI(bool enable)
{
    JPUISpinCtrl::EnableUI(enable);
    // Runs last so that the field ends up following the chosen button, whatever the base call did
    // to it.
    UpdateUIShowHide();
}

void JPUIScaleBase::UpdateUIShowHide()
{
    const bool shown = !IsHiddenInTool();
    m_radios.Enable(shown);
    GetSpin()->Enable(shown && m_radios.GetSelection() == kByPercentage);
}

void JPUIScaleBase::UpdateControlShowHide(const String& key, bool shown)
{
    if (key == m_strKey) Model().SetControlShowHide(m_pFit->GetKey(), shown);
}

void JPUIScaleBase::DisplayLockedIcon()
{
    JPUISpinCtrl::DisplayLockedIcon();
    if (m_pFit->IsShown()) m_pFit->DisplayLockedIcon();
}
