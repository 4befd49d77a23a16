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

bool HasFollowed(const FollowedChoice& choice, const String& key)
{
    return AnyOf(choice.consequences, [&](const auto& consequence) { return consequence.former.key == key; });
}
}  // namespace

FollowedChoices::FollowedChoices(const Values& values, OneJobAtATime& view, JobEntries& entries,
                                 const KeyValues& former, const UsersPart& ofUser, const Strings& dependants)
    : m_values(values),
      m_view(view),
      m_entries(entries),
      m_choices(values.Model().GetMultiJobInfo()->GetFollowedChoices(values.job)),
      m_dependants(dependants),
      m_former(former)
{
    for (const KeyValue& setting : former)
        if (ofUser.chosen.empty() || Has(ofUser.chosen, setting.key))
            m_choice.former.emplace_back(setting.key, GetMeaning(setting));
        else if (!Has(ofUser.agreed, setting.key))
            m_written.push_back(setting.key);
    m_followed = m_written;
    Release(ofUser.chosen.empty() ? *values.given : ofUser.chosen);
    Release(ofUser.agreed);
}

/// Whatever they have followed from, they stay.
void FollowedChoices::Release(const Strings& keys)
{
    const auto isReleased = [&](const auto& consequence) { return Has(keys, consequence.former.key); };
    for (Choice& choice : m_choices)
        if (AnyOf(choice->consequences, isReleased)) EraseIf(Edit(choice).consequences, isReleased);
}

FollowedChoice& FollowedChoices::Edit(Choice& choice)
{
    const auto copy = std::make_shared<FollowedChoice>(*choice);
    choice = copy;
    return *copy;
}

// ---------------------------------------------------------------------- What the act has changed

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

void FollowedChoices::Remember(bool hasRules)
{
    const String customSize = m_values.Model().GetCustomPaperSizeOptionKey();
    for (const String& key : m_followed) {
        const String former = GetFormer(key);
        // Its lengths are settings of their own.
        const KeyValue setting(key, former.StartsWith(customSize) ? customSize : former);
        if (const String value = m_values[key]; value != setting.value)
            m_choice.consequences.push_back({setting, value});
    }
    if (!hasRules && !m_choice.leadsBack && m_choice.consequences.empty()) return;
    if (m_choice.formerEntries)
        m_choice.entries = std::make_shared<const MMSettingData>(*m_entries.Find(m_values.job));
    m_choices.push_back(std::make_shared<const FollowedChoice>(std::move(m_choice)));
    // What this act has taken back is missing for whoever takes back the act itself. An empty choice behind
    // it keeps that from counting as a way to the same job.
    if (m_hasTakenBack && !m_choices.back()->leadsBack)
        m_choices.push_back(std::make_shared<const FollowedChoice>());
    if (m_choices.size() > kMostChoices) m_choices.erase(m_choices.begin());
}

// ---------------------------------------------------------------------- Choosing back

/// Papers count by their lengths: "Same as page size" may be A4 too.
String FollowedChoices::GetMeaning(const KeyValue& setting) const
{
    if (setting.key != kPageSize.size && setting.key != kPrintSize.size) return setting.value;
    String size = setting.value == kSameAsPageSize ? GetPresent(kPageSize.size).value : setting.value;
    for (const PageSizeForm& form : {kPageSize, kPrintSize})
        size.StartsWith(form.customOption, &size);
    long width = 0;
    long height = 0;
    if (m_values.Model().GetPaperSizeDimension(size, width, height, kPoint) < 0) return size;
    return wxString::Format(L"%ld %ld", width, height);
}

/// The finished size of a book says nothing where the job is bound or trimmed in another way.
bool FollowedChoices::HasNoSay(const String& key) const
{
    return Has(m_dependants, key) &&
           (!SettingRules(m_values.session).Allows(key, m_values.job) ||
            (Has(JobBook::GetLengthKeys(), key) && !JobBook::Find(m_values.Model(), m_values.job)));
}

bool FollowedChoices::IsBack(const KeyValue& former) const
{
    return GetMeaning(GetPresent(former.key)) == former.value;
}

bool FollowedChoices::IsOver(const FollowedChoice& choice, const Strings& changed) const
{
    const auto isChanged = [&](const KeyValue& former) {
        return Has(changed, former.key) || HasNoSay(former.key);
    };
    const auto isOver = [&](const KeyValue& former) { return IsBack(former) || HasNoSay(former.key); };
    return AnyOf(choice.former, isChanged) && std::all_of(choice.former.begin(), choice.former.end(), isOver);
}

std::vector<FollowedChoices::Over> FollowedChoices::FindOver(const Strings& changed, bool byRules)
{
    std::vector<Over> over;
    bool isAlone = true;
    for (auto choice = m_choices.begin(); choice != m_choices.end();) {
        const KeyValues& former = (*choice)->former;
        // The way back may have led over other values.
        const bool isOnTheWay = AnyOf(over, [&](const Over& earlier) {
            return earlier.isChosenBack && KeysOf(earlier.choice->former) == KeysOf(former);
        });
        const bool isOver = isOnTheWay || IsOver(**choice, changed);
        const bool isChosenBack =
            isOver && !byRules &&
            (isOnTheWay ||
             std::all_of(former.begin(), former.end(), [this](auto& setting) { return IsBack(setting); }));
        if (isOver) over.push_back({*choice, isChosenBack});
        if (isChosenBack) {
            m_hasTakenBack = true;
            // What that had taken back in its turn, only the rules can find again.
            isAlone = isAlone && (isOnTheWay || !(*choice)->leadsBack);
            choice = m_choices.erase(choice);
            continue;
        }
        isAlone = isAlone && (over.empty() || (*choice)->leadsBack);
        ++choice;
    }
    const auto isOfThese = [&](const String& key) {
        return AnyOf(over, [&](const Over& each) {
            return HasKey(each.choice->former, key) || HasFollowed(*each.choice, key);
        });
    };
    if (!byRules)
        m_choice.leadsBack =
            !over.empty() && isAlone && std::all_of(changed.begin(), changed.end(), isOfThese);
    return over;
}

Strings FollowedChoices::TakeBack(const Strings& changed)
{
    const std::vector<Over> over = FindOver(changed, false);
    // Choosing back may have changed some only because they stood there.
    for (const String& key : m_written)
        if (AnyOf(over, [&](const Over& each) { return HasFollowed(*each.choice, key); })) {
            const ChecksSuspended unchecked(m_values.Model());
            m_view.Write({key, GetFormer(key)});
        }
    return TakeBack(over, {});
}

Strings FollowedChoices::TakeBackAfterRules(const Strings& changed, const std::set<String>& settled)
{
    return TakeBack(FindOver(changed, true), settled);
}

Strings FollowedChoices::TakeBack(const std::vector<Over>& over, const std::set<String>& settled)
{
    KeyValues gone;
    {
        // On the way, a setting may stand against one whose turn has not come yet.
        const ChecksSuspended unchecked(m_values.Model());
        std::for_each(over.rbegin(), over.rend(), [&](const Over& each) { TakeBack(each, settled, gone); });
    }
    KeepWhatIsInTheWay(gone);
    return KeysOf(gone);
}

/// `gone` gets what the job had until now.
void FollowedChoices::TakeBack(const Over& over, const std::set<String>& settled, KeyValues& gone)
{
    if (over.choice->entries) TakeBackEntries(over);
    for (const FollowedChoice::Consequence& consequence : over.choice->consequences) {
        const KeyValue followed(consequence.former.key, consequence.value);
        if (settled.count(followed.key)) continue;
        if (m_values[followed.key] == followed.value) {
            if (!over.isChosenBack) Add(followed.key);
            m_view.Write(consequence.former);
            StrUtl::AppendSets({followed}, gone, true);
            continue;
        }
        // A later choice has changed it again, and brings this back.
        const auto isFormer = [&](const auto& other) { return other.former == followed; };
        const auto next = std::find_if(m_choices.rbegin(), m_choices.rend(), [&](const Choice& choice) {
            return AnyOf(choice->consequences, isFormer);
        });
        if (!over.isChosenBack || next == m_choices.rend()) continue;
        std::vector<FollowedChoice::Consequence>& others = Edit(*next).consequences;
        std::find_if(others.begin(), others.end(), isFormer)->former = consequence.former;
    }
}

/// But for what has been changed in them since.
void FollowedChoices::TakeBackEntries(const Over& over)
{
    MMSettingData entries = *m_entries.Find(m_values.job);
    if (!over.isChosenBack) AddEntries(entries);
    TakeChanges(*over.choice->entries, *over.choice->formerEntries, entries, true);
    m_entries.Set(m_values.job, entries);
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
        m_choice.leadsBack = false;
    }
}
