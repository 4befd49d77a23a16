/*
 * Decides whether a setting from elsewhere fits a model, and translates option keys between two
 * models. The checks lean towards acceptance: a setting without a control, or one whose options
 * may still change, is not reported. Options are judged by `IsMissingOption`, numbers and page
 * ranges by `IsOutOfRange`.
 */
#include "ForeignSettings.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/PrintRange.h"

namespace
{
constexpr const wchar_t* kChangingOptions[] = {Key::QZSizeName,   Key::QZCurveAdjust,
                                               Key::QZOutProfile, Key::QZImposeTemplate,
                                               Key::QZUseMaster,  Key::QZClearCoatTessel};

/// That of a cover stands in the place of an option, and may be larger than any page.
bool IsCustomSize(const QZControlInfo& model, const KeyValue& setting)
{
    // For a cover the first number is checked as the height and the second as the width. A size
    // outside the cover's limits can still pass as an ordinary custom size.
    if (setting.key != Key::QZBookCoverSize) return model.IsCustomPageSizeSetting(setting);
    VYXRANGE size;
    size.SetRange(setting.value);
    const bool isOfCover = size.maximum > 0 && model.m_szCoverHeight.Contains(size.minimum) &&
                           model.m_szCoverWidth.Contains(size.maximum);
    return isOfCover || model.IsValidCustomSizeSetting(setting.value);
}

/// A text that says what the job, or one of its features, prints.
bool IsPrintRange(const QZControlInfo& model, const KeyValue& setting)
{
    // Such a control mixes fixed options with free text, so the value is a range only if it
    // matches none of the options.
    if (model.IsPageRangeControl(setting.key)) {
        const QZOptionControl* control = model.FindOptionControl(setting.key);
        return control && !control->GetOptionByOptionKeyword(control->SetValidSetting(setting.value));
    }
    return IsOneOf(setting.key, {Key::QZInpPrintRange, Key::QZOutPrintRange}) ||
           setting.key.EndsWith(L"_RangeValue");
}
}  // namespace

bool IsMissingOption(const QZControlInfo& model, const KeyValue& setting)
{
    const QZOptionControl* control = model.FindOptionControl(setting.key);
    // An empty list of options proves nothing about the value, so it does not count as missing.
    if (!control || control->GetOptions().empty() || IsCustomSize(model, setting) ||
        AnyOf(kChangingOptions, [&](const wchar_t* keyword) { return setting.key == keyword; }))
        return false;
    return control->IsValidValue(control->SetValidSetting(setting.value)) != kOk;
}

String Translate(const KeyValue& setting, const QZControlInfo& from, const QZControlInfo& to)
{
    // A value that the target accepts is kept, even if its option has another name there.
    // Otherwise the way leads over the name: if "P3" is called "Coated" here and the target calls
    // its "P7" so, the result is "P7".
    if (&from == &to || !IsDefinite(setting.value) || to.IsControlValidValue(setting) == kOk)
        return setting.value;
    const QZSettingControl* own = from.FindSettingControl(setting.key);
    const QZSettingControl* other = to.FindSettingControl(setting.key);
    String name;
    String key;
    const bool isFound = own && other && own->GetOptionName(setting.value, name) == kOk && !name.empty() &&
                         other->GetOptionKey(name, key, 0) >= 0;
    return isFound ? key : setting.value;
}

bool IsNameOnServer(const String& keyword)
{
    return IsOneOf(keyword, {Key::QZRGBOverride, Key::QZSimulation, Key::QZGrayOverride, Key::QZOutProfile,
                             Key::QZSpotPriority, Key::QZCurveAdjust, Key::QZControlBar, Key::QZTUProfileBody,
                             Key::QZTUProfileCover});
}

bool IsOutOfRange(const QZControlInfo& model, const KeyValue& setting)
{
    const QZSettingControl* control = model.FindSettingControl(setting.key);
    if (!control || !IsDefinite(setting.value)) return false;
    // Ranges are tested before the type of the control, since their text would not pass as a
    // number.
    if (IsPrintRange(model, setting)) return !IsValidPrintRange(setting.value);
    return control->GetSettingType() == SETTING_VALUE && control->IsValidValue(setting.value) != kOk;
}
