// The automatic adjustment: the correction needs gradation or position.
#include "RuleTables.h"

using namespace rules;

namespace
{
bool AdjustsNothing(const Values& values)
{
    const String position = values[Key::QZImagePosition];
    const String gradation = values[Key::QZGradation];
    // An unknown setting counts as off here, so False beside an unknown still makes the whole test
    // true.
    const auto isOff = [](const String& value) { return value == kFalse || IsUnknownSetting(value); };
    return (isOff(position) && isOff(gradation)) || (position.empty() && gradation.empty());
}

KeyValues ResetCorrection(const Values& values, const String&)
{
    // AdjustsNothing also holds for unknown settings, so they are told apart here: with False and
    // an unknown the correction keeps its value, with False twice it goes back to its default.
    const bool leftOpen =
        IsUnknownSetting(values[Key::QZImagePosition]) || IsUnknownSetting(values[Key::QZGradation]);
    return AdjustsNothing(values) && !leftOpen ? values.Defaults({Key::QZCorrection}) : KeyValues();
}
}  // namespace

Topic rules::AutomaticAdjustment()
{
    const Strings adjustments = {Key::QZGradation, Key::QZImagePosition};
    Topic topic;
    topic.dependences = {{adjustments, AdjustsNothing, {Key::QZCorrection}}};
    topic.consequences = {{adjustments, ResetCorrection}};
    return topic;
}
