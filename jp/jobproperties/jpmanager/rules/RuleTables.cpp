/*
 * Gives the rules their view of a job's settings and the handling of keywords with a station
 * number. Values puts its number in place of "#" before it reads, so one row serves each station.
 * FindNumber takes the number out of a keyword and uses WithNumber to prove the match.
 */
#include "RuleTables.h"

#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

namespace rules
{
String Values::operator[](const String& key) const
{
    const String keyword = number.empty() ? key : WithNumber(key, number);
    // A keyword that the job is not offered reads as empty, so what the window holds for it cannot
    // fulfil a rule.
    return Model().GetMultiJobInfo()->IsOffered(job, keyword) ? Model().GetSetting(keyword, job) : String();
}

bool Values::Exists(const String& key) const
{
    // Unlike the reading operator, this does not fill in "#"; the caller passes the finished
    // keyword.
    return Model().FindQZControlFromKeyword(key) && Model().GetMultiJobInfo()->IsOffered(job, key);
}

bool Values::WasUnknown(const String& key) const
{
    return IsUnknownSetting((*this)[key]) || (differing && Has(*differing, key));
}

std::vector<int> Values::SelectedJobs() const
{
    return session.GetSelectedJobs();
}

KeyValue Values::Default(const String& key) const
{
    KeyValue setting(key);
    Model().GetControlPPDDefault(key, setting.value);
    Model().ConvertSettingToUI(key, setting.value);
    return setting;
}

KeyValues Values::Defaults(const Strings& keys) const
{
    KeyValues settings;
    for (const String& key : keys)
        settings.push_back(Default(key));
    return settings;
}

bool AnyJob(const Values& values, bool (*test)(const Values&))
{
    if (values.job != kSelectedJobs) return test(values);
    // Each job is tested with fresh Values that carry only the number, so a test used here cannot
    // count on `given` or `differing`.
    return AnyOf(values.SelectedJobs(), [&](int job) { return test({values.session, job, values.number}); });
}

String WithNumber(const String& family, const String& number)
{
    String key = family;
    key.Replace(kAnyNumber, number, true);
    return key;
}

std::optional<String> FindNumber(const String& family, const String& key)
{
    if (family == key) return String();
    const int mark = family.Find(kAnyNumber);
    if (mark == wxNOT_FOUND || key.length() < family.length()) return std::nullopt;
    // For "*QZColorant#Area" and "*QZColorant12Area" the mark is at 11 and the lengths are 16 and
    // 17, which gives two characters, "12".
    const String number = key.Mid(mark, key.length() - family.length() + 1);
    // Only the position was used so far; building the keyword again proves that the text around
    // the number matches too.
    if (!number.IsNumber() || WithNumber(family, number) != key) return std::nullopt;
    return number;
}

Strings GetNeighbors(const QZControlInfo& model, const String& key, const String& ofSubGroup)
{
    KeyValue group;
    KeyValue subGroup;
    Strings keys;
    model.GetControlGroupSubGroup(key, group, subGroup);
    if (subGroup.key == ofSubGroup) model.GetSubGroupControls(group.key, subGroup.key, keys);
    StrUtl::DeleteKey(keys, key);
    return keys;
}
}  // namespace rules
