#include "JPUIUnitSize.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"

JPUIUnitSize::JPUIUnitSize(long session, wxWindow* parent, const String& keyword, int flags, int orientation,
                           const String& unit, const String& currentUnit)
    : JPUIFloatSpin(session, parent, keyword, flags, orientation)
{
    InitSetting(unit, currentUnit);
}

JPUIUnitSize::JPUIUnitSize(long session, wxWindow* parent, const String& keyword, const String& label,
                           int flags, int orientation, const String& unit, const String& currentUnit)
    : JPUIFloatSpin(session, parent, keyword, label, flags, orientation)
{
    InitSetting(unit, currentUnit);
}

void JPUIUnitSize::InitSetting(const String& unit, const String& currentUnit)
{
    if (Model().ControlHasFlag(m_strKey, L"UnitMM"))
        m_strUnit = L"MM";
    else if (Model().ControlHasFlag(m_strKey, L"UnitInches"))
        m_strUnit = L"Inch";
    else
        m_strUnit = unit;
    m_strCurrentUnit = currentUnit;
    GetRange(m_lSettingMin, m_lSettingMax);
    m_modelRange = {m_lSettingMin, m_lSettingMax};
    UpdateUnits(currentUnit);
}

void JPUIUnitSize::GetSettingRange(long& min, long& max) const
{
    min = m_lSettingMin;
    max = m_lSettingMax;
}

void JPUIUnitSize::SetSettingRange(long min, long max)
{
    m_lSettingMin = min;
    m_lSettingMax = std::max(min, max);
    UpdateUnits(m_strCurrentUnit);
}

bool JPUIUnitSize::SetUIFromControl()
{
    UpdateRange();
    return JPUIFloatSpin::SetUIFromControl();
}

/// What enables or disables a length often limits it too.
void JPUIUnitSize::EnableUI(bool enable)
{
    if (UpdateRange()) Reload();
    JPUIFloatSpin::EnableUI(enable);
}

bool JPUIUnitSize::UpdateRange()
{
    std::pair<long, long> range;
    int step = 0;
    if (!GetControlRange(range.first, range.second, step)) return false;
    if (const auto limits = SettingRules(Session()).GetRange(m_strKey); limits && !limits->IsEmpty())
        range = {limits->least, limits->most};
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
    if (IsUnitDefined(unit)) m_strCurrentUnit = unit;
    long min = 0;
    long max = 0;
    GetSettingRange(min, max);
    SetRange(ToCurrentUnit(min), ToCurrentUnit(max));
}
