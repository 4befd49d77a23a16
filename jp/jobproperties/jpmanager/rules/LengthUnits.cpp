#include "LengthUnits.h"

#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>

namespace
{
struct Decimals {
    int inch, point, millimeter;
};

/// Lengths of one box of the window, which has a control for their unit.
struct Family {
    const wchar_t* unitKey;
    const wchar_t* subGroup;
    Decimals decimals;
    bool (*isLength)(const QZControlInfo& model, const String& key);
};

bool IsImageShift(const QZControlInfo& model, const String& key)
{
    return model.IsImageShiftSizeKey(key);
}

/// One that the description gives a unit of its own has another control.
bool IsPlainDecimal(const QZControlInfo& model, const String& key)
{
    bool hidden = false;
    int kind = UI_NONE;
    return model.GetControlUIInfo(key, hidden, kind) && kind == UI_FLOAT_RANGE;
}

constexpr Family kFamilies[] = {
    {Key::QZImageUnit, Key::FPImageShift, {2, 2, 2}, IsImageShift},
    {Key::QZCreaseUnit, Key::FPCrease, {3, 1, 1}, IsPlainDecimal},
    {Key::QZSlitUnit, Key::FPSlit, {3, 2, 1}, IsPlainDecimal},
};

/// Null for a length in the unit of the host.
const Family* FindFamily(const QZControlInfo& model, const String& length)
{
    const auto found = std::find_if(std::begin(kFamilies), std::end(kFamilies), [&](const Family& family) {
        return model.ControlHasSubGroup(length, family.subGroup) && family.isLength(model, length) &&
               !model.IsControlHidden(family.unitKey);
    });
    return found == std::end(kFamilies) ? nullptr : found;
}
}  // namespace

String GetUnitKey(const QZControlInfo& model, const String& length)
{
    const Family* family = FindFamily(model, length);
    return family ? family->unitKey : L"";
}

Strings GetLengthsInUnitOf(const QZControlInfo& model, const String& unitKey)
{
    Strings lengths;
    for (const Family& family : kFamilies) {
        if (unitKey != family.unitKey) continue;
        KeyValue group;
        model.GetControlGroup(unitKey, group);
        model.GetSubGroupControls(group.key, family.subGroup, lengths);
        EraseIf(lengths, [&](const String& key) { return GetUnitKey(model, key) != unitKey; });
    }
    return lengths;
}

String GetShownUnit(const QZControlInfo& model, const String& length, int job)
{
    if (const Family* family = FindFamily(model, length)) {
        const String option = model.GetSetting(family->unitKey, job);
        return IsDefinite(option) ? SettingRules::GetImageShiftUnit(option) : String();
    }
    return model.GetDefaultUnit() == kInch ? kInch : kMillimeter;
}

String GetUnitName(const String& unit)
{
    if (unit == kPoint) return UILanguageManager::Localize1(L"Points");
    if (unit == kInch) return UILanguageManager::Localize1(L"in");
    return unit == kMillimeter ? L"mm" : L"";
}

String GetModelUnit(const QZControlInfo& model, const String& length)
{
    if (model.ControlHasFlag(length, L"UnitMM")) return kMillimeter;
    if (model.ControlHasFlag(length, L"UnitInches")) return kInch;
    return IsOneOf(length, {Key::QZBookHeadTrimAngle, Key::QZBookFootTrimAngle, Key::QZBookFaceTrimAngle})
               ? kMillimeter
               : kPoint;
}

int GetShownDecimals(const QZControlInfo& model, const String& length, const String& unit)
{
    const Family* family = FindFamily(model, length);
    const Decimals decimals = family ? family->decimals : Decimals{3, 1, 1};
    return unit == kInch ? decimals.inch : unit == kPoint ? decimals.point : decimals.millimeter;
}
