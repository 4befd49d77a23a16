#include "JPUINumber.h"

#include "jp/core/Lists.h"
#include "jp/core/Results.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/fields/CNNumberField.h"

void JPUINumber::SetField(CNNumberField* field)
{
    m_pField = field;
    field->Bind(wxEVT_TEXT, [this](wxCommandEvent& event) {
        event.Skip();
        m_bEdited = m_bEdited || !IsUpdating();
        m_pField->AllowEmpty(MayBeEmpty());
    });
}

void JPUINumber::SetUISelection(const wxString& text)
{
    long value = 0;
    if (!text.empty() && IsValidText(text, value))
        SetUISelection(value);
    else
        m_pField->Clear();
}

void JPUINumber::GetUISelection(wxString& text)
{
    text = m_pField->GetText();
}

void JPUINumber::GetRange(long& min, long& max)
{
    min = m_pField->GetMin();
    max = m_pField->GetMax();
}

bool JPUINumber::Clamp(long& value, long min, long max)
{
    const long typed = value;
    value = std::max(min, std::min(value, max));
    return value == typed;
}

bool JPUINumber::MayBeEmpty() const
{
    return Session().IsMultiJobLoaded() || IsUnknownSettingAllowed();
}

bool JPUINumber::SetUIFromControl()
{
    m_bEdited = false;
    m_before.reset();
    m_ownValues.Forget();
    return JPUIBaseControl::SetUIFromControl();
}

int JPUINumber::SetControlFromUI()
{
    if (IsUpdating()) return kOk;
    long nearest = 0;
    if (!IsValidText(m_pField->GetText(), nearest)) return kFailed;
    if (!m_pField->IsEmpty()) {
        // "6" on the way to "6.9" is no act of its own: what it has entailed goes back first, unless the user
        // has changed something else meanwhile.
        const bool goesOn = m_before && m_after && m_after->IsCurrent();
        Strings undone;
        if (goesOn)
            undone = m_before->Restore();
        else
            m_before.emplace(Model());
        m_ownValues.Remember(*this);
        const String former = GetSetting();
        const int result = JPUIBaseControl::SetControlFromUI();
        // Another number has been shown by now, but not that the former one is back.
        if (GetSetting() != former) EraseIf(undone, [this](const String& key) { return HasKey(key); });
        ShowInOthers(undone);
        m_after.emplace(Model());
        return result;
    }
    if (m_ownValues.GiveBack(*this)) return kOk;
    return IsUnknownSettingAllowed() ? SetControlSetting(GetUnknownSetting()) : kOk;
}

bool JPUINumber::ValidateSetting(wxWindow** bad)
{
    if (!m_bValidateSetting || (!m_bEdited && !IsInDialog())) return true;
    long nearest = 0;
    if (IsValidText(m_pField->GetText(), nearest)) return true;

    if (bad) *bad = m_pField;
    HandleRangeErrorMessage(GetNumberText(m_pField->GetMin()), GetNumberText(m_pField->GetMax()), nearest,
                            m_pField);
    // A dialog whose OK waits for a number within the range has one now.
    if (IsInDialog()) SendCommand(m_pField, wxEVT_TEXT, m_pField->GetText());
    return false;
}

void JPUINumber::OnKillFocus(wxFocusEvent& event)
{
    // OK makes the same check, and a message now would swallow the click.
    if (!m_bEdited || GetDialogOn() || event.GetWindow()->GetId() == wxID_OK) return;
    if (!m_pField->IsDescendant(wxDynamicCast(event.GetEventObject(), wxWindow))) return;
    // The jobs have kept what was typed before the field was emptied.
    if (ValidateSetting(nullptr) && m_pField->IsEmpty()) Reload();
}
