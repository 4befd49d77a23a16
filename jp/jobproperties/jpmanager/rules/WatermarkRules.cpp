// A driver's watermarks.
#include "RuleTables.h"
#include "jp/core/Numbers.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"

using namespace rules;

namespace
{
/// Null for none.
QZWatermark* GetChosen(const Values& values)
{
    return values.Model().GetWatermark(LeadingInt(values[Key::QZ_WATERMARK]));
}

bool HasNone(const Values& values)
{
    return !GetChosen(values);
}

/// Each watermark remembers whether it is transparent.
KeyValues RecallTransparency(const Values& values, const String&)
{
    const QZWatermark* watermark = GetChosen(values);
    // Without a watermark no pair is returned, so this rule then sets no transparency.
    if (!watermark) return {};
    return {{Key::QZ_WATERMARK_TRANSPARENT, watermark->m_transparent ? kTrue : kFalse}};
}

/// Whoever has set it, also when the user takes it back.
void RememberTransparency(JPUISession& session)
{
    // The flag lives in the model's watermark, not in the job: if two selected jobs name the same
    // watermark with different values, the later one in the selection stays.
    for (const int job : session.GetSelectedJobs()) {
        const Values values{session, job};
        QZWatermark* watermark = GetChosen(values);
        if (watermark && values.Exists(Key::QZ_WATERMARK_TRANSPARENT))
            watermark->m_transparent = values.IsOn(Key::QZ_WATERMARK_TRANSPARENT);
    }
}
}  // namespace

Topic rules::Watermarks()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZ_WATERMARK}, HasNone, {Key::QZ_WATERMARK_FIRSTPAGEONLY, Key::QZ_WATERMARK_TRANSPARENT}}};
    topic.consequences = {{{Key::QZ_WATERMARK}, RecallTransparency}};
    // The consequence carries the flag from the watermark to the job, this renewal carries it
    // back. After a new choice the consequence has to come first, or the former watermark's flag
    // would be written into the new one.
    topic.renewals = {{{Key::QZ_WATERMARK, Key::QZ_WATERMARK_TRANSPARENT}, RememberTransparency}};
    return topic;
}
