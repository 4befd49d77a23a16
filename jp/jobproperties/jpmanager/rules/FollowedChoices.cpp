#include "FollowedChoices.h"

#include "JobEntries.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/finishing/JobBook.h"

#include <algorithm>
#include <utility>

using namespace rules;

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 100;
}  // namespace

FollowedChoices::FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries,
                                 const KeyValues& former, const UsersPart& ofUser, const Strings& dependants)
    : m_values(values),
      m_view(view),
      m_entries(entries),
      m_choices(values.Model().GetMultiJobInfo()->GetFollowedChoices(values.job)),
      m_dependants(dependants),
      m_ofUser(ofUser.chosen.empty() ? *values.given : ofUser.chosen),
      m_former(former)
{
    for (const KeyValue& setting : former)
        if (ofUser.chosen.empty() || Has(ofUser.chosen, setting.key))
            m_choice.chosen.push_back({setting, GetPresent(setting.key).value});
        else if (Has(ofUser.agreed, setting.key))
            m_choice.agreed.push_back({setting, GetPresent(setting.key).value});
        else
            m_written.push_back(setting.key);
    StrUtl::AppendKeys(ofUser.agreed, m_ofUser, true);
    // "Same as page size" leaves the paper to the rules, but what it was on the way does not come back.
    for (const Change& change : m_choice.chosen)
        StrUtl::AppendKeys({change.former.key}, m_ofUser, true);
    m_followed = m_written;
    if (!m_choices.empty()) ContinueLast();
    m_entriesSince = m_choices.size();
}

/// A choice that needed a dialog has been followed already, with what solved the conflict.
void FollowedChoices::ContinueLast()
{
    const Choice last = m_choices.back();
    const auto isOfLast = [&](const Change& change) {
        return AnyOf(last->chosen, [&](const Change& other) { return other.former == change.former; });
    };
    if (!AnyOf(m_choice.chosen, isOfLast)) return;
    m_choices.pop_back();
    for (const Change& change : last->followed) {
        StrUtl::AppendSets({change.former}, m_former, true);
        StrUtl::AppendKeys({change.former.key}, m_followed, true);
    }
    m_choice.agreed = last->agreed;
    m_choice.formerEntries = last->formerEntries;
}

// ---------------------------------------------------------------------- Writing the log

void FollowedChoices::Add(const String& key)
{
    if (!HasKey(m_former, key)) m_former.push_back(GetPresent(key));
    if (!Has(m_followed, key)) m_followed.push_back(key);
}

void FollowedChoices::AddEntries(const MMSettingData& former)
{
    if (!m_choice.formerEntries) m_choice.formerEntries = std::make_shared<const MMSettingData>(former);
}

KeyValue FollowedChoices::GetPresent(const String& key) const
{
    return {key, m_values.Model().GetMultiJobInfo()->GetCompared(key, m_values.job)};
}

String FollowedChoices::GetFormer(const String& key) const
{
    return HasKey(m_former, key) ? StrUtl::GetValue(m_former, key) : GetPresent(key).value;
}

/// Those of a custom size are settings of their own.
String FollowedChoices::WithoutLengths(const String& value) const
{
    const String customSize = m_values.Model().GetCustomPaperSizeOptionKey();
    return value.StartsWith(customSize) ? customSize : value;
}

KeyValues FollowedChoices::GetChangedSinceEntries() const
{
    KeyValues former;
    for (size_t i = m_entriesSince; i < m_choices.size(); ++i)
        for (const auto* changes : {&m_choices[i]->chosen, &m_choices[i]->agreed, &m_choices[i]->followed})
            for (const Change& change : *changes)
                StrUtl::AppendSets({change.former}, former, true);
    return former;
}

String FollowedChoices::GetFormerOfEntries(const String& key) const
{
    const KeyValues former = GetChangedSinceEntries();
    return HasKey(former, key) ? StrUtl::GetValue(former, key) : GetFormer(key);
}

Strings FollowedChoices::GetKeysForEntries() const
{
    KeyValues former = GetChangedSinceEntries();
    EraseIf(former,
            [this](const KeyValue& setting) { return IsBack(setting, GetPresent(setting.key).value); });
    return KeysOf(former);
}

void FollowedChoices::Remember()
{
    for (const String& key : m_followed) {
        const KeyValue setting(key, WithoutLengths(GetFormer(key)));
        if (const String value = m_values[key]; value != setting.value)
            m_choice.followed.push_back({setting, value});
    }
    if (const auto entries = m_entries.Find(m_values.job); entries && m_choice.formerEntries)
        m_choice.entries = std::make_shared<const MMSettingData>(*entries);
    m_choices.push_back(std::make_shared<const FollowedChoice>(std::move(m_choice)));
    if (m_choices.size() > kMostChoices) m_choices.erase(m_choices.begin());
}

// ---------------------------------------------------------------------- Reading it

/// "Same as page size" may be A4 too.
String FollowedChoices::GetMeaning(const KeyValue& setting) const
{
    if (setting.key != kPageSize.size && setting.key != kPrintSize.size) return setting.value;
    String size = setting.value == kSameAsPageSize ? GetPresent(kPageSize.size).value : setting.value;
    for (const PageSizeForm& form : {kPageSize, kPrintSize})
        size.StartsWith(form.customOption, &size);
    return size;
}

/// The finished size of a book says nothing where the job is bound or trimmed in another way.
bool FollowedChoices::HasNoSay(const String& key) const
{
    return Has(m_dependants, key) &&
           (!SettingRules(m_values.session).Allows(key, m_values.job) ||
            (Has(JobBook::GetLengthKeys(), key) && !JobBook::Find(m_values.Model(), m_values.job)));
}

bool FollowedChoices::IsBack(const KeyValue& former, const String& now) const
{
    return now == former.value || GetMeaning({former.key, now}) == GetMeaning(former);
}

std::vector<FollowedChoices::Choice> FollowedChoices::FindDetour() const
{
    if (m_choice.chosen.empty()) return {};
    // What the user wanted last, and which of it was something else at the moment that is looked at.
    Values last;
    std::set<String> away;
    const auto compare = [&](const std::vector<Change>& changes) {
        for (const auto& [former, value] : changes)
            if (IsBack(former, last.try_emplace(former.key, value).first->second))
                away.erase(former.key);
            else
                away.insert(former.key);
    };
    compare(m_choice.chosen);
    compare(m_choice.agreed);
    for (auto choice = m_choices.rbegin(); choice != m_choices.rend();) {
        // Entries that the user has edited have no former value that he could choose.
        if ((*choice)->chosen.empty()) break;
        compare((*choice)->chosen);
        compare((*choice)->agreed);
        ++choice;
        if (away.empty()) return {m_choices.rbegin(), choice};
    }
    return {};
}

/// With what was chosen in their place on the way.
std::vector<FollowedChoices::Choice> FollowedChoices::FindOver(const Strings& changed, bool byRules) const
{
    std::vector<Choice> over;
    std::set<String> back;
    for (const Choice& choice : m_choices) {
        bool isChanged = false;
        for (const auto& [former, value] : choice->chosen) {
            const bool hasNoSay = byRules && HasNoSay(former.key);
            if (hasNoSay || IsBack(former, GetPresent(former.key).value)) back.insert(former.key);
            isChanged = isChanged || hasNoSay || Has(changed, former.key);
        }
        const auto isAway = [&](const Change& change) { return back.count(change.former.key) == 0; };
        if (isChanged && !AnyOf(choice->chosen, isAway)) over.insert(over.begin(), choice);
    }
    return over;
}

// ---------------------------------------------------------------------- Going back

bool FollowedChoices::GoBack(Strings& written)
{
    const std::vector<Choice> detour = FindDetour();
    if (detour.empty()) return false;
    Values values;
    // The way back may have changed some only because they stood there.
    for (const String& key : m_written)
        values.emplace(key, GetFormer(key));
    Undo(detour, values);
    // A rule may have replaced what the user has chosen, and he may have given it up in a dialog.
    Values chosen;
    for (auto choice = detour.rbegin(); choice != detour.rend(); ++choice) {
        for (const Change& change : (*choice)->chosen)
            chosen[change.former.key] = change.value;
        for (const Change& change : (*choice)->agreed)
            if (const auto given = chosen.find(change.former.key); given != chosen.end())
                given->second = change.value;
    }
    for (const auto& [key, value] : chosen)
        values[key] = value;
    return Write(values, written);
}

/// Another type or weight may have been chosen since.
bool FollowedChoices::IsMedium(const String& medium, const Values& values) const
{
    KeyValues settings;
    m_values.session.GetPaperCatalogItemPPDvalues(medium, settings);
    return !AnyOf(settings, [&](const KeyValue& setting) {
        const auto value = values.find(setting.key);
        return (setting.key == Key::QZMediaType || setting.key == Key::QZMediaWeight) &&
               (value == values.end() ? m_values[setting.key] : value->second) != setting.value;
    });
}

Strings FollowedChoices::TakeBack(const Strings& changed)
{
    return TakeBack(FindOver(changed, false), {});
}

Strings FollowedChoices::TakeBackAfterRules(const Strings& changed, const std::set<String>& settled)
{
    return TakeBack(FindOver(changed, true), settled);
}

Strings FollowedChoices::TakeBack(const std::vector<Choice>& choices, const std::set<String>& settled)
{
    Values values;
    Undo(choices, values);
    for (const String& key : settled)
        values.erase(key);
    const auto medium = values.find(Key::QZPCMID);
    if (medium != values.end() && !IsMedium(medium->second, values)) values.erase(medium);
    Strings written;
    Write(values, written);
    return written;
}

/// The latest comes first. What has been changed since stays.
void FollowedChoices::Undo(const std::vector<Choice>& choices, Values& values)
{
    std::optional<MMSettingData> entries;
    for (const Choice& choice : choices) {
        for (const auto& [former, value] : choice->followed) {
            String& now = values.try_emplace(former.key, m_values[former.key]).first->second;
            if (now == value) now = former.value;
        }
        if (!choice->entries) continue;
        if (!entries) {
            entries = m_entries.Find(m_values.job);
            // Those that another printer's window has noted, the job's own may not know.
            if (!entries) continue;
            AddEntries(*entries);
        }
        TakeChanges(*choice->entries, *choice->formerEntries, *entries, true);
        m_entriesSince = std::find(m_choices.begin(), m_choices.end(), choice) - m_choices.begin();
    }
    if (entries) m_entries.Set(m_values.job, *entries);
}

/// False where something stands against one of the values by now.
bool FollowedChoices::Write(const Values& values, Strings& written)
{
    KeyValues gone;
    for (const auto& [key, value] : values) {
        const KeyValue former(key, WithoutLengths(value));
        const KeyValue present(key, m_values[key]);
        if (former == present || Has(m_ofUser, key)) continue;
        Add(key);
        gone.push_back(present);
        // On the way, a setting may stand against one whose turn has not come yet.
        const ChecksSuspended unchecked(m_values.Model());
        m_view.Write(former);
    }
    const size_t all = gone.size();
    KeepWhatIsInTheWay(gone);
    StrUtl::AppendKeys(KeysOf(gone), written, true);
    return gone.size() == all;
}

/// `gone` is what the job had until now.
void FollowedChoices::KeepWhatIsInTheWay(KeyValues& gone)
{
    const auto isBlocked = [this](const KeyValue& setting) {
        bool blocked = false;
        m_values.Model().IsControlOptionConstrained({setting.key, m_values[setting.key]}, blocked);
        return blocked;
    };
    for (auto found = gone.begin();
         (found = std::find_if(gone.begin(), gone.end(), isBlocked)) != gone.end();) {
        const ChecksSuspended unchecked(m_values.Model());
        m_view.Write(*found);
        gone.erase(found);
    }
}
