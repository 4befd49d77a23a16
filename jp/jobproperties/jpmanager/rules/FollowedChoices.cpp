#include "FollowedChoices.h"

#include "JobEntries.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <map>
#include <set>
#include <utility>

using namespace rules;

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 100;

/// Without what has changed with it.
FollowedChoice GetUsersPart(const FollowedChoice& choice)
{
    FollowedChoice part;
    part.chosen = choice.chosen;
    part.agreed = choice.agreed;
    part.written = choice.written;
    part.given = choice.given;
    part.isChoice = choice.isChoice;
    return part;
}

/// Of mixed media, which have no former value to choose.
bool IsEdit(const FollowedChoice& choice)
{
    return choice.chosen.empty() && choice.agreed.empty() && choice.written.empty();
}

bool IsReturn(const std::shared_ptr<const FollowedChoice>& choice)
{
    return choice->isReturn;
}
}  // namespace

FollowedChoices::FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries)
    : m_values(values),
      m_entries(entries),
      m_view(view),
      m_choices(values.Model().GetMultiJobInfo()->GetFollowedChoices(values.job))
{
}

void FollowedChoices::Follow(FollowedChoice choice, const Strings& changed, bool goesBack)
{
    ContinueLast(choice);
    FollowRules(choice, changed);
    if (!goesBack || !GoBack(choice)) Append(std::move(choice));
}

void FollowedChoices::Append(FollowedChoice choice)
{
    // Edited mixed media keep what nothing has followed from.
    if (IsEdit(choice) && choice.former.empty() && !choice.formerEntries) return;
    StrUtl::DeleteSet(choice.former, m_values.Model().GetMixedMediaKey(), false);
    for (const KeyValue& former : choice.former)
        choice.present.emplace_back(former.key, GetPresent(former.key));
    if (const auto entries = m_entries.Find(m_values.job); entries && choice.formerEntries)
        choice.entries = std::make_shared<const MMSettingData>(*entries);
    m_choices.push_back(std::make_shared<const FollowedChoice>(std::move(choice)));
    if (m_choices.size() > kMostChoices) m_choices.erase(m_choices.begin());
}

void FollowedChoices::ContinueLast(FollowedChoice& choice)
{
    if (m_choices.empty() || !m_choices.back()->goesOn) return;
    const Choice last = m_choices.back();
    const auto isOfLast = [&](const KeyValue& chosen) {
        const auto getFormer = [&](const FollowedChoice& of) {
            return StrUtl::GetValue(HasKey(of.former, chosen.key) ? of.former : of.chosen, chosen.key);
        };
        return HasKey(last->chosen, chosen.key) && getFormer(*last) == getFormer(choice);
    };
    if (!AnyOf(choice.chosen, isOfLast)) return;
    m_choices.pop_back();
    StrUtl::AppendSets(last->agreed, choice.agreed, true);
    StrUtl::AppendSets(last->written, choice.written, true);
    KeyValues former = last->former;
    StrUtl::AppendSets(choice.former, former, true);
    choice.former = former;
    choice.formerEntries = last->formerEntries;
}

// ---------------------------------------------------------------------- Writing

String FollowedChoices::GetPresent(const String& key) const
{
    return m_values.Model().GetMultiJobInfo()->GetCompared(key, m_values.job);
}

String FollowedChoices::GetFormer(const String& key, const FollowedChoice& choice) const
{
    return HasKey(choice.former, key) ? StrUtl::GetValue(choice.former, key) : GetPresent(key);
}

int FollowedChoices::Write(const KeyValue& setting, FollowedChoice& choice)
{
    const KeyValue present(setting.key, GetPresent(setting.key));
    const int result = m_view.Write(setting);
    if (result < 0) return result;
    m_replaced.push_back(present);
    StrUtl::AppendSets({present}, choice.former, true);
    return result;
}

void FollowedChoices::WriteUnchecked(const KeyValue& setting)
{
    const KeyValue present(setting.key, GetPresent(setting.key));
    if (present == setting || setting.key == m_values.Model().GetMixedMediaKey()) return;
    // The lengths of a custom size are settings of their own.
    const String customSize = m_values.Model().GetCustomPaperSizeOptionKey();
    const ChecksSuspended unchecked(m_values.Model());
    m_view.Write(setting.value.StartsWith(customSize) ? KeyValue(setting.key, customSize) : setting);
    m_replaced.push_back(present);
}

void FollowedChoices::WriteEntries(const MMSettingData& mixedMedia, FollowedChoice& choice)
{
    if (!choice.formerEntries)
        choice.formerEntries = std::make_shared<const MMSettingData>(*m_entries.Find(m_values.job));
    SetEntries(mixedMedia);
}

void FollowedChoices::SetEntries(const MMSettingData& mixedMedia)
{
    if (!m_replacedEntries) m_replacedEntries = m_entries.Find(m_values.job);
    m_entries.Set(m_values.job, mixedMedia);
}

/// False where only the cover of a booklet is there.
bool FollowedChoices::EndMixedMedia(FollowedChoice& choice)
{
    std::optional<MMSettingData> mixedMedia = m_entries.Find(m_values.job);
    const auto isOther = [](const QZMMSetting& entry) {
        return entry.m_kind != MM_FINISHING_SUBSET && !IsBookletCover(entry);
    };
    if (!mixedMedia || !AnyOf(mixedMedia->m_entries, isOther)) return false;
    mixedMedia->ClearSettings(true);
    WriteEntries(*mixedMedia, choice);
    return true;
}

Strings FollowedChoices::GetWritten() const
{
    KeyValues former;
    StrUtl::AppendSets(m_replaced, former, true);
    EraseIf(former, [this](const KeyValue& setting) { return GetPresent(setting.key) == setting.value; });
    Strings written = KeysOf(former);
    if (m_replacedEntries && !m_replacedEntries->IsSame(*m_entries.Find(m_values.job)))
        written.push_back(m_values.Model().GetMixedMediaKey());
    return written;
}

// ---------------------------------------------------------------------- Going back

/// "Same as page size" may be A4 too.
String FollowedChoices::GetMeaning(const KeyValue& setting) const
{
    if (setting.key != kPageSize.size && setting.key != kPrintSize.size) return setting.value;
    String size = setting.value == kSameAsPageSize ? GetPresent(kPageSize.size) : setting.value;
    for (const PageSizeForm& form : {kPageSize, kPrintSize})
        size.StartsWith(form.customOption, &size);
    return size;
}

/// The last choice that has taken what is chosen now from the job; behind the log where there is none.
size_t FollowedChoices::FindMoment(const FollowedChoice& choice) const
{
    std::map<String, String> wanted;
    // Which of it the job did not have at the moment that is looked at.
    std::set<String> away;
    for (const KeyValue& former : choice.former) {
        const KeyValue chosen(former.key, StrUtl::GetValue(choice.chosen, former.key));
        if (!HasKey(choice.chosen, former.key) || chosen == former) continue;
        wanted[chosen.key] = GetMeaning(chosen);
        away.insert(chosen.key);
    }
    const auto lookBefore = [&](const FollowedChoice& other) {
        bool isOfUser = false;
        for (const KeyValue& former : other.former) {
            const auto found = wanted.find(former.key);
            if (found == wanted.end()) continue;
            isOfUser = isOfUser || HasKey(other.chosen, former.key) || HasKey(other.agreed, former.key);
            if (GetMeaning(former) == found->second)
                away.erase(former.key);
            else
                away.insert(former.key);
        }
        return isOfUser && away.empty();
    };
    if (wanted.empty()) return m_choices.size();
    for (size_t i = m_choices.size(); i-- > 0;) {
        const std::set<String> here = away;
        if (lookBefore(*m_choices[i])) return i;
        if (IsReturn(m_choices[i])) away = here;
    }
    return m_choices.size();
}

bool FollowedChoices::GoBack(FollowedChoice& choice)
{
    const size_t moment = FindMoment(choice);
    if (moment == m_choices.size()) return false;
    const std::vector<Choice> all = m_choices;
    const std::vector<Choice> since(all.begin() + moment, all.end());
    const std::vector<FollowedChoice> others = GetOthers(since, choice);
    const size_t replaced = m_replaced.size();
    const std::optional<MMSettingData> entries = m_entries.Find(m_values.job);

    Restore(since, choice);
    m_choices.resize(moment);
    if (IsReturn(since.front())) m_choices = since.front()->left;
    const auto isBack = [this](const KeyValue& chosen) {
        return GetMeaning(chosen) == GetMeaning({chosen.key, GetPresent(chosen.key)});
    };
    if (!std::all_of(others.begin(), others.end(), [this](auto& other) { return ChooseAgain(other); }) ||
        !std::all_of(choice.chosen.begin(), choice.chosen.end(), isBack)) {
        while (m_replaced.size() > replaced) {
            const KeyValue former = m_replaced.back();
            const size_t rest = m_replaced.size() - 1;
            WriteUnchecked(former);
            m_replaced.resize(rest);
        }
        if (entries) SetEntries(*entries);
        m_choices = all;
        return false;
    }
    for (const KeyValue& chosen : choice.chosen)
        WriteUnchecked(chosen);

    StrUtl::AppendSets({m_replaced.begin() + replaced, m_replaced.end()}, choice.former, true);
    if (!choice.formerEntries && entries)
        choice.formerEntries = std::make_shared<const MMSettingData>(*entries);
    choice.agreed.clear();
    choice.written.clear();
    choice.isReturn = true;
    choice.left.clear();
    for (const Choice& other : all) {
        const auto isAgain = [&](const KeyValue& setting) { return HasKey(choice.chosen, setting.key); };
        if (!IsReturn(other))
            choice.left.push_back(other);
        else if (!std::all_of(other->chosen.begin(), other->chosen.end(), isAgain))
            choice.left.push_back(std::make_shared<const FollowedChoice>(GetUsersPart(*other)));
    }
    Append(choice);
    return true;
}

/// What he has chosen since for other settings, as the job has it now.
std::vector<FollowedChoice> FollowedChoices::GetOthers(const std::vector<Choice>& since,
                                                       const FollowedChoice& choice) const
{
    const auto isOfNow = [&](const KeyValue& setting) {
        return HasKey(choice.chosen, setting.key) || HasKey(choice.agreed, setting.key);
    };
    std::vector<FollowedChoice> others;
    std::map<String, String> last;
    for (const Choice& other : since) {
        others.push_back(GetUsersPart(*other));
        FollowedChoice& rest = others.back();
        if (!rest.chosen.empty() && std::all_of(rest.chosen.begin(), rest.chosen.end(), isOfNow))
            rest.written.clear();
        for (KeyValues* settings : {&rest.chosen, &rest.agreed, &rest.written}) {
            EraseIf(*settings, isOfNow);
            for (KeyValue& setting : *settings)
                setting.value = GetPresent(setting.key);
        }
        EraseIf(rest.given, [&](const String& key) { return isOfNow({key, {}}); });
        for (const KeyValue& former : other->former)
            if (!isOfNow(former)) rest.present.emplace_back(former.key, GetPresent(former.key));
        if (IsEdit(rest) && !IsEdit(*other)) others.pop_back();
        if (other == since.front() || !IsReturn(other))
            for (const KeyValue& setting : other->present)
                last[setting.key] = setting.value;
    }
    // What has changed beside the log is his, too.
    FollowedChoice beside;
    for (const auto& [key, value] : last)
        if (GetFormer(key, choice) != value) beside.chosen.emplace_back(key, GetPresent(key));
    FollowedChoice agreed;
    agreed.agreed = choice.agreed;
    for (FollowedChoice* own : {&beside, &agreed}) {
        own->isChoice = true;
        own->given = KeysOf(own->chosen.empty() ? own->agreed : own->chosen);
        if (!own->given.empty()) others.push_back(*own);
    }
    return others;
}

/// The job as it was before these choices and the present one.
void FollowedChoices::Restore(const std::vector<Choice>& since, const FollowedChoice& choice)
{
    std::map<String, String> values;
    std::optional<MMSettingData> entries = m_entries.Find(m_values.job);
    if (choice.formerEntries && entries)
        TakeChanges(MMSettingData(*entries), *choice.formerEntries, *entries, true);
    for (const KeyValue& former : choice.former)
        values[former.key] = former.value;
    for (auto other = since.rbegin(); other != since.rend(); ++other) {
        // Where he has gone back since, the job was as before.
        if (IsReturn(*other) && *other != since.front()) continue;
        for (const KeyValue& former : (*other)->former)
            values[former.key] = former.value;
        // Those that another printer's window has noted, the job's own may not know.
        if ((*other)->entries && entries)
            TakeChanges(*(*other)->entries, *(*other)->formerEntries, *entries, true);
    }
    for (const auto& [key, value] : values)
        WriteUnchecked({key, value});
    if (entries) SetEntries(*entries);
}

/// False where something stands against it.
bool FollowedChoices::ChooseAgain(FollowedChoice choice)
{
    const KeyValues together = std::exchange(choice.present, {});
    const auto isThere = [this](const KeyValue& setting) { return GetPresent(setting.key) == setting.value; };
    if (!choice.chosen.empty() && std::all_of(choice.chosen.begin(), choice.chosen.end(), isThere))
        choice.written.clear();
    // Edited mixed media have stayed as they are.
    Strings changed = IsEdit(choice) ? choice.given : Strings();
    for (const KeyValues* settings : {&choice.agreed, &choice.written, &choice.chosen})
        for (const KeyValue& setting : *settings) {
            const KeyValue former(setting.key, GetPresent(setting.key));
            const bool endsMixedMedia = setting == KeyValue(m_values.Model().GetMixedMediaKey(), kFalse);
            if (endsMixedMedia ? !EndMixedMedia(choice) : former == setting) continue;
            WriteUnchecked(setting);
            if (!endsMixedMedia && !CanChoose(setting.key)) {
                // No rule follows that. What had followed from it, and is gray too, goes on to agree with it.
                for (const KeyValue& followed : together)
                    if (!CanChoose(followed.key)) WriteUnchecked(followed);
                continue;
            }
            StrUtl::AppendSets({former}, choice.former, true);
            changed.push_back(setting.key);
        }
    if (AnyOf(changed, [this](const String& key) { return IsBlocked(key); })) return false;
    if (changed.empty())
        Append(std::move(choice));
    else
        Follow(std::move(choice), changed, true);
    return true;
}

bool FollowedChoices::CanChoose(const String& key) const
{
    bool enabled = true;
    m_values.Model().GetJobControlEnabled(m_values.job, key, enabled);
    return enabled && SettingRules(m_values.session).Allows(key, m_values.job);
}

bool FollowedChoices::IsBlocked(const String& key) const
{
    bool blocked = false;
    m_values.Model().IsControlOptionConstrained({key, m_values[key]}, blocked);
    return blocked;
}
