// Numbers that begin anew with the switch that they belong to.
#include "RuleTables.h"
#include "jp/core/StrUtl.h"

using namespace rules;

namespace
{
KeyValues EndSlipSheets(const Values& values, const String& key)
{
    return values.IsOff(key) ? values.Defaults({Key::QZSlipSheetFreq}) : KeyValues();
}

/// Where the description names the number as one that follows the switch.
KeyValues BeginRecords(const Values& values, const String& key)
{
    KeyValues followers;
    values.Model().GetControlUpdateKeyValues(key, followers);
    if (!values.IsOn(key) || !HasKey(followers, Key::QZSplitToRecNum)) return {};
    return {{Key::QZSplitToRecNum, L"1"}};
}
}  // namespace

Topic rules::Counts()
{
    Topic topic;
    topic.consequences = {{{Key::QZSlipsheet}, EndSlipSheets}, {{Key::QZSplitToRec}, BeginRecords}};
    return topic;
}
