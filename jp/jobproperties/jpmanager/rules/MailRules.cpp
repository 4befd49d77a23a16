// The mail maker, and what it puts into an envelope.
#include "RuleTables.h"
#include "jp/core/StrUtl.h"

using namespace rules;

namespace
{
/// The dependants of the mail maker: the inserts of the envelope, or all others.
Strings GetMailKeys(const QZControlInfo& model, bool inserts)
{
    Strings keys;
    for (const String& key : GetNeighbors(model, Key::QZMailMaker, Key::FPMailMaking))
        if (key.StartsWith(Key::QZEnvelopeInsert) == inserts) keys.push_back(key);
    return keys;
}

Strings GetSheetKeys(const QZControlInfo& model)
{
    return GetMailKeys(model, false);
}

Strings GetInsertKeys(const QZControlInfo& model)
{
    return GetMailKeys(model, true);
}

KeyValues ResetMail(const Values& values, const String& key)
{
    if (!values.IsOff(key)) return {};
    Strings keys = GetInsertKeys(values.Model());
    if (key == Key::QZMailMaker) StrUtl::AppendKeys(GetSheetKeys(values.Model()), keys, true);
    return values.Defaults(keys);
}
}  // namespace

Topic rules::Mail()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZMailMaker}, nullptr, {}, GetSheetKeys},
        {{Key::QZEnvelopeEncloseSheet}, nullptr, {}, GetInsertKeys},
    };
    topic.consequences = {{{Key::QZMailMaker, Key::QZEnvelopeEncloseSheet}, ResetMail}};
    return topic;
}
