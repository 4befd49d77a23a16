// The image shift: its switch, and a back that mirrors the front.
#include "RuleTables.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"

using namespace rules;

namespace
{
// The list serves twice: these go to 0 when the switch goes off, and a change of one of them runs
// Align.
const Strings kOffsets = {Key::QZImageFrontX, Key::QZImageFrontY, Key::QZImageBackX, Key::QZImageBackY};

const Strings kDependants = {Key::QZImageAlign,  Key::QZImageUnit,  Key::QZImageFrontX,
                             Key::QZImageFrontY, Key::QZImageBackX, Key::QZImageBackY};

bool IsAligned(const Values& values)
{
    return values.IsOn(Key::QZImageAlign);
}

// Acts only when the switch goes off. The switch itself is not among what is returned, only what
// depends on it.
KeyValues Reset(const Values& values, const String& key)
{
    if (!values.IsOff(key)) return {};
    KeyValues settings = {{Key::QZImageAlign, kFalse}};
    for (const String& offset : kOffsets)
        settings.emplace_back(offset, L"0");

    // What the jobs do not share was not shown, and is left to each.
    const auto wasUnknown = [&](const KeyValue& setting) { return values.WasUnknown(setting.key); };
    // This has to come before the unit is added, so that the default unit is set even where the
    // jobs had different ones.
    EraseIf(settings, wasUnknown);
    settings.emplace_back(Key::QZImageUnit, values.Model().GetImageShiftDefaultUnit());
    return settings;
}

/// The same place on the other side of the sheet: left and right change over.
KeyValue OnOtherSide(const Values& values, const String& offset)
{
    // Only X changes its sign: "5" gives "-5" and "-5" gives "5", while Y is taken over as it is.
    // "0" is left out because it would become "-0", and an empty or unknown value has no sign to
    // turn.
    String value = values[offset];
    const bool sideways = offset == Key::QZImageFrontX || offset == Key::QZImageBackX;
    if (sideways && !value.empty() && !IsUnknownSetting(value) && value != L"0")
        value = value.StartsWith(L"-") ? value.Mid(1) : L"-" + value;
    return {values.Model().GetImageShiftSiblingKey(offset), value};
}

// A changed offset is carried to its sibling, from the back to the front too. When the alignment
// itself is switched on, the front wins and both offsets of the back are replaced.
KeyValues Align(const Values& values, const String& key)
{
    if (!IsAligned(values)) return {};
    if (key != Key::QZImageAlign) return {OnOtherSide(values, key)};
    return {OnOtherSide(values, Key::QZImageFrontX), OnOtherSide(values, Key::QZImageFrontY)};
}
}  // namespace

String SettingRules::GetImageShiftUnit(const String& option)
{
    for (const wchar_t* unit : {kInch, kPoint})
        if (option.Contains(unit)) return unit;
    return kMillimeter;
}

Topic rules::ImageShift()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZImageFlag}, nullptr, kDependants},
        {{Key::QZImageAlign}, IsAligned, {Key::QZImageBackX, Key::QZImageBackY}},
    };
    topic.consequences = {
        {{Key::QZImageFlag}, Reset},
        {{Key::QZImageAlign}, Align},
        {kOffsets, Align},
    };
    return topic;
}
