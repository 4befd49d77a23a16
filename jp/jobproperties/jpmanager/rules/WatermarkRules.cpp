// A driver's watermarks.
#include "RuleTables.h"
#include "jp/core/Numbers.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"

using namespace rules;

namespace
{
/// Null for none.
const QZWatermark* GetChosen(const Values& values)
{
    return values.Model().GetWatermark(LeadingInt(values[Key::QZ_WATERMARK]));
}

bool HasNone(const Values& values)
{
    return !GetChosen(values);
}

/// Each watermark remembers whether it is transparent.
KeyValues Follow(const Values& values, const String&)
{
    const QZWatermark* watermark = GetChosen(values);
    if (!watermark) return {};
    return {
        {Key::QZ_WATERMARK_TRANSPARENT, watermark->m_transparent ? kTrue : kFalse}
    };
}
}  // namespace

Topic rules::Watermarks()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZ_WATERMARK}, HasNone, {Key::QZ_WATERMARK_FIRSTPAGEONLY, Key::QZ_WATERMARK_TRANSPARENT}}
    };
    topic.consequences = {
        {{Key::QZ_WATERMARK}, Follow}
    };
    return topic;
}
