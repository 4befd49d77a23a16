// The scaling of the pages: one that fits them to the paper leaves nothing to a percentage.
#include "RuleTables.h"

using namespace rules;

namespace
{
/// Printers have one of several keywords for it.
bool IsFitting(const Values& values, const String& key)
{
    return values.Model().IsScaleToFitKey(key);
}

KeyValues EndPercentage(const Values& values, const String& fitting)
{
    if (!IsDefinite(values[fitting]) || values.Is(fitting, kFalse) || values.Is(fitting, L"OFF") ||
        values.Is(fitting, L"No"))
        return {};
    return {{Key::QZScale, L"100"}};
}
}  // namespace

Topic rules::Scaling()
{
    Topic topic;
    topic.consequences = {{{}, EndPercentage, IsFitting}};
    return topic;
}
