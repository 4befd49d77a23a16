// The scaling of the pages: either it fits them to the paper, or there is a percentage.
#include "RuleTables.h"
#include "jp/core/Lists.h"

using namespace rules;

namespace
{
/// Printers have one of several keywords for it.
bool IsFitting(const Values& values, const String& key)
{
    return values.Model().IsScaleToFitKey(key);
}

constexpr const wchar_t* kUnfitted[] = {kFalse, L"OFF", L"No"};

bool IsUnfitted(const String& option)
{
    return AnyOf(kUnfitted, [&](const wchar_t* unfitted) { return option.CmpNoCase(unfitted) == 0; });
}

KeyValues EndPercentage(const Values& values, const String& fitting)
{
    if (!IsDefinite(values[fitting]) || IsUnfitted(values[fitting])) return {};
    return {{Key::QZScale, L"100"}};
}

/// The window writes both. But for a job of another printer it may not know the keyword.
KeyValues EndFitting(const Values& values, const String&)
{
    const String fitting = values.Model().GetScaleToFitKey();
    if (fitting.empty() || values.Is(Key::QZScale, L"100") || EndPercentage(values, fitting).empty() ||
        (values.given && Has(*values.given, fitting)))
        return {};
    Strings options;
    values.Model().GetControlOptionKeys(fitting, options);
    for (const String& option : options)
        if (IsUnfitted(option)) return {{fitting, option}};
    return {};
}
}  // namespace

Topic rules::Scaling()
{
    Topic topic;
    topic.consequences = {{{}, EndPercentage, IsFitting}, {{Key::QZScale}, EndFitting}};
    return topic;
}
