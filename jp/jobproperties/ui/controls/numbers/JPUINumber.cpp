/*
 * Decides when the text of a number field reaches the model and when a bad one is reported.
 * SetField connects the field, and its text events mark user edits in m_bEdited until
 * SetUIFromControl loads the model's value again. SetControlFromUI refuses an invalid text
 * silently; ValidateSetting reports it when the field is left. Derived classes supply the parsing
 * through IsValidText, and must call SetField before the other methods are used.
 */
#include "JPUINumber.h"

#include "jp/core/Results.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/fields/CNNumberField.h"

void JPUINumber::SetField(CNNumberField* field)
{
    m_pField = field;
    field->Bind(wxEVT_TEXT, [this](wxCommandEvent& event) {
        event.Skip();
        // Text set by the program during an update does not count as an edit, but neither does it
        // clear an earlier one.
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
    // With bounds 10 and 20, a 5 becomes 10 and gives false, while 12 stays and gives true.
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
    return JPUIBaseControl::SetUIFromControl();
}

String JPUINumber::GetTurnedKey(const String& value)
{
    long nearest = 0;
    return IsValidText(m_pField->GetText(), nearest) && IsSettingChanged(value) ? m_strKey : String();
}

int JPUINumber::SetControlFromUI()
{
    if (IsUpdating()) return kOk;
    long nearest = 0;
    if (!IsValidText(m_pField->GetText(), nearest)) return kFailed;
    if (!m_pField->IsEmpty()) return JPUIBaseControl::SetControlFromUI();
    // An empty field is valid here. Where the unknown setting is not allowed, several jobs are
    // loaded; nothing is written, and each keeps its number.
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
    // The jobs have kept their number.
    if (ValidateSetting(nullptr) && m_pField->IsEmpty()) Reload();
}
