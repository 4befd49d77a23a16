/*
 * Keeps a length's range in the model's unit while the field shows it in another. m_lSettingMin
 * and m_lSettingMax hold the range in force, and UpdateUnits converts them into the bounds of the
 * field whenever unit or range changes. On each load the unit is settled first, then the range,
 * then the value, since each step builds on the one before.
 */
#include "JPUIUnitSize.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

JPUIUnitSize::JPUIUnitSize(long session, wxWindow* parent, const String& keyword, int flags, int orientation,
                           const String& unit)
    : JPUIFloatSpin(session, parent, keyword, flags, orientation)
{
    InitSetting(unit);
}

JPUIUnitSize::JPUIUnitSize(long session, wxWindow* parent, const String& keyword, const String& label,
                           int flags, int orientation, const String& unit)
    : JPUIFloatSpin(session, parent, keyword, label, flags, orientation)
{
    InitSetting(unit);
}

void JPUIUnitSize::InitSetting(const String& unit)
{
    m_strUnit = GetModelUnit(Model(), m_strKey);
    m_strCurrentUnit = unit;
    // Has to come before UpdateUnits: the field still has the bounds it was created with, in the
    // model's unit. Afterwards they are converted ones.
    GetRange(m_lSettingMin, m_lSettingMax);
    m_modelRange = {m_lSettingMin, m_lSettingMax};
    UpdateUnits(unit);
}

void JPUIUnitSize::GetSettingRange(long& min, long& max) const
{
    min = m_lSettingMin;
    max = m_lSettingMax;
}

void JPUIUnitSize::SetSettingRange(long min, long max)
{
    m_lSettingMin = min;
    // A maximum below the minimum is raised to it: 50 and 20 become 50 and 50.
    m_lSettingMax = std::max(min, max);
    UpdateUnits(m_strCurrentUnit);
}

/// A length whose unit is a setting follows that.
void JPUIUnitSize::FollowUnit()
{
    const String unitKey = GetUnitKey(Model(), m_strKey);
    if (unitKey.empty()) return;
    const String unit = GetShownUnit(Model(), m_strKey, kSelectedJobs);
    if (unit.empty()) return;
    GetSpin()->SetFormat(wxString::Format("%%.%df", GetShownDecimals(Model(), m_strKey, unit)));
    // Where the choice of the unit is out of sight.
    JPUIContainer* container = FindContainer();
    // The unit's name then takes the place of the range text, so that the reader still sees which
    // unit applies.
    if (container && !container->GetUIBaseFromKeyword(unitKey)) GetSpin()->SetRangeFormat(GetUnitName(unit));
    UpdateUnits(unit);
}

bool JPUIUnitSize::SetUIFromControl()
{
    FollowUnit();
    UpdateRange();
    const bool shown = JPUIFloatSpin::SetUIFromControl();
    // What is not in use can be the same number in jobs whose papers share none.
    const auto limits = SettingRules(Session()).GetRange(m_strKey);
    if (limits && limits->IsEmpty() && MayBeEmpty()) {
        // Marks the clearing as the program's own, so that the base class does not take it for an
        // edit by the user.
        const auto updating = Updating();
        SetUISelection(wxString());
    }
    return shown;
}

/// What enables or disables a length often limits it too.
void JPUIUnitSize::EnableUI(bool enable)
{
    // The value is loaded again only if the range has really changed; otherwise a text being typed
    // would be lost for nothing.
    if (UpdateRange() && CanUpdate(nullptr)) Reload();
    JPUIFloatSpin::EnableUI(enable);
}

bool JPUIUnitSize::UpdateRange()
{
    std::pair<long, long> range;
    int step = 0;
    if (!GetControlRange(range.first, range.second, step)) return false;
    // Limits from the rules replace the keyword's range altogether; empty ones are ignored and the
    // keyword's range stays.
    if (const auto limits = SettingRules(Session()).GetRange(m_strKey); limits && !limits->IsEmpty())
        range = {limits->least, limits->most};
    // Compared with the last range from the model, not with the one in force. A range given
    // through SetSettingRange thus lasts until the model's own changes.
    if (range == m_modelRange) return false;
    m_modelRange = range;
    SetSettingRange(range.first, range.second);
    return true;
}

bool JPUIUnitSize::IsUnitDefined(const String& unit)
{
    return unit == L"Inch" || unit == L"MM" || unit == L"Point";
}

void JPUIUnitSize::UpdateUnits(const String& unit)
{
    // An unknown unit leaves the current one in place, but the bounds are still set anew.
    if (IsUnitDefined(unit)) m_strCurrentUnit = unit;
    long min = 0;
    long max = 0;
    GetSettingRange(min, max);
    // A maximum of 7200, that is 72.00 points, becomes 100 in inches, that is 1.00.
    SetRange(ToCurrentUnit(min), ToCurrentUnit(max));
}
