// Creases: that of a folded set and the ordinary one are the same machine.
#include "RuleTables.h"

using namespace rules;

namespace
{
constexpr wchar_t kInFold[] = L"Saddle";

// On becomes Saddle and False stays False. With another value, such as an unknown one, nothing is
// returned and the crease keeps what it has.
KeyValues CreaseLikeFold(const Values& values, const String& key)
{
    if (!values.IsOn(key) && !values.Is(key, kFalse)) return {};
    return {{Key::QZCrease, values.IsOn(key) ? kInFold : kFalse}};
}

// The way back: Saddle gives True, which CreaseLikeFold turns into Saddle again, so the two agree.
// Another known value gives False.
KeyValues FoldLikeCrease(const Values& values, const String& key)
{
    if (IsUnknownSetting(values[key])) return {};
    return {{Key::QZDummyCrease, values.Is(key, kInFold) ? kTrue : kFalse}};
}

bool HasNoCreaser(const Values& values)
{
    return !values.session.IsQC274Installed();
}
}  // namespace

Topic rules::Creases()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZCrease}, HasNoCreaser, {Key::QZCreaseType}},
    };
    topic.consequences = {
        {{Key::QZDummyCrease}, CreaseLikeFold},
        {{Key::QZCrease}, FoldLikeCrease},
    };
    return topic;
}
