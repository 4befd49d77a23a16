/*
 * Couples a check box with the rows of a range and writes the two apart. SetControlFromUI first
 * compares the check box with the model: a difference is written as a switch, and success resets
 * the range to its defaults. Without a difference, a checked box lets the range be written.
 * m_bSwitching keeps which of the two cases it was, for OnConflictResolved.
 */
#include "EnhanceImagePageRangeControl.h"

#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/checkbox.h>

EnhanceImagePageRangeControl::EnhanceImagePageRangeControl(long session, wxWindow* parent,
                                                           const String& keyword, int flags)
    : JPUIFeatureRange(session, parent, keyword, FeatureRange::OfImageEnhancement(*GetControlData(session)),
                       (flags & UIFlag::Icon) | UIFlag::NoLabel),
      m_pSwitch(AddCheckBox(UIFlag::None, true))
{
    InitOnOffKeys(m_strOnKey, m_strOffKey);
    CreateRangeRows();
}

String EnhanceImagePageRangeControl::GetRangeUnit() const
{
    if (Session().IsVDP()) return RangeKind::AllPages;
    if (!Session().IsImposeEnabled()) return RangeKind::Pages;
    // Two pages on a sheet and four differ, and both count sheets.
    const JobLayout layout = JobLayout::Of(Session());
    return layout.Differs() && FeatureRange::HasText(m_range.GetType()) ? m_range.GetType()
                                                                        : layout.GetUnit();
}

bool EnhanceImagePageRangeControl::AreRowsInUse()
{
    return m_pSwitch->GetValue() && JPUIFeatureRange::AreRowsInUse();
}

void EnhanceImagePageRangeControl::SetUISelection(const wxString& display)
{
    String key;
    DisplayStringToOptionKey(display, key);
    m_pSwitch->SetValue(key == m_strOnKey);
    // Off shows all pages, whatever range is stored; an unknown setting leaves no row chosen.
    if (m_pSwitch->GetValue())
        ShowStoredRange();
    else
        ShowChoice(IsUnknownSetting(key) ? L"" : RangeKind::AllPages);
}

int EnhanceImagePageRangeControl::SetControlFromUI()
{
    if (IsUpdating()) return kOk;
    m_bSwitching = m_pSwitch->GetValue() != (GetSetting() == m_strOnKey);
    if (m_bSwitching) return WriteSwitch();
    if (!m_pSwitch->GetValue()) return kOk;

    // Read before WriteRange, which may change both; TellHost compares them with the new values.
    const String formerType = m_range.GetType();
    const String formerText = m_range.GetText();
    const int result = WriteRange();
    TellHost(m_range.m_typeKey, formerType, m_range.GetType());
    TellHost(m_range.m_valueKey, formerText, m_range.GetText());
    return result;
}

int EnhanceImagePageRangeControl::WriteSwitch()
{
    const int result = SetControlSetting(m_pSwitch->GetValue() ? m_strOnKey : m_strOffKey);
    if (result == kFailed) Reload();
    // A negative result leaves the range alone: it is reset only after the switch has been
    // accepted, here or in OnConflictResolved.
    if (result < 0) return result;
    RestartRange();
    UpdateControlSetting();
    return result;
}

void EnhanceImagePageRangeControl::OnConflictResolved()
{
    if (m_bSwitching) RestartRange();
}

void EnhanceImagePageRangeControl::RestartRange()
{
    m_range.RestoreDefaults();
    Reload();
}

void EnhanceImagePageRangeControl::TellHost(const String& key, const String& former, const String& present)
{
    const KeyValue setting(key, present);
    // A change from "1-3" to "1-5" is reported; one from "Pages" to "pages", or from an empty
    // value, is not.
    if (!former.empty() && former.CompareNoCase(present) != 0)
        Session().OnControlSettingChange(true, {setting});
}
