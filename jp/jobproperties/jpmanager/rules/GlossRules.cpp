// The gloss of the print: that of a medium from the catalog is fixed.
#include "RuleTables.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

using namespace rules;

namespace
{
/// A printer without a catalog has no other.
bool HasGlossOfMedium(const Values& values)
{
    return values.Exists(Key::QZGlossAdjustment) && values[Key::QZPCMID] != kNoMedium;
}

KeyValues ResetAdjustment(const Values& values, const String&)
{
    return HasGlossOfMedium(values) ? values.Defaults({Key::QZGlossAdjustment, Key::QZGlossLevel})
                                    : KeyValues();
}

KeyValues ResetLevel(const Values& values, const String& key)
{
    return values.IsOff(key) ? values.Defaults({Key::QZGlossLevel}) : KeyValues();
}
}  // namespace

Topic rules::Gloss()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZPCMID, Key::QZGlossAdjustment},
         HasGlossOfMedium,
         {Key::QZGlossAdjustment, Key::QZGlossLevel}},
        {{Key::QZGlossAdjustment}, nullptr, {Key::QZGlossLevel}},
    };
    topic.consequences = {
        {{Key::QZPCMID}, ResetAdjustment},
        {{Key::QZGlossAdjustment}, ResetLevel},
    };
    return topic;
}
