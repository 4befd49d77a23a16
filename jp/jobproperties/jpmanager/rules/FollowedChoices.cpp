#include "FollowedChoices.h"

#include "JobEntries.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <map>

using namespace rules;

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 100;

bool IsOfUser(const FollowedChoice& choice, const String& key)
{
    return HasKey(choice.chosen, key) || HasKey(choice.agreed, key);
}

bool Decides(const FollowedChoice& choice, const String& key)
{
    return IsOfUser(choice, key) && !Has(choice.left, key);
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
    // Edited mixed media have no former value that he could choose again.
    if (choice.chosen.empty() && choice.agreed.empty() && choice.written.empty()) return;
    StrUtl::DeleteSet(choice.former, m_values.Model().GetMixedMediaKey(), false);
    for (const KeyValue& former : choice.former)
        choice.present.emplace_back(former.key, GetPresent(former.key));
    if (const auto entries = m_entries.Find(m_values.job); entries && choice.formerEntries)
        choice.entries = std::make_shared<const MMSettingData>(*entries);
    if (choice.number == 0) {
        choice.number = m_choices.empty() ? 1 : m_choices.back()->number + 1;
        for (const KeyValues* settings : {&choice.chosen, &choice.agreed})
            for (const KeyValue& setting : *settings)
                choice.replaced[setting.key] = FindDeciding(setting.key);
    }
    m_choices.push_back(std::make_shared<const FollowedChoice>(std::move(choice)));
    if (m_choices.size() > kMostChoices) m_choices.erase(m_choices.begin());
}

/// Several acts may belong to one choice: what solves its conflict comes before it, the settings of a medium
/// after it, and a new booklet begins with the defaults.
void FollowedChoices::ContinueLast(FollowedChoice& choice)
{
    size_t first = m_choices.size();
    for (const KeyValue& chosen : choice.chosen)
        first = std::min(first, FindStart(chosen.key, choice));
    while (m_choices.size() > first) {
        const Choice last = m_choices.back();
        m_choices.pop_back();
        StrUtl::AppendSets(last->chosen, choice.chosen, true);
        StrUtl::AppendSets(last->agreed, choice.agreed, true);
        StrUtl::AppendSets(last->written, choice.written, true);
        KeyValues former = last->former;
        StrUtl::AppendSets(choice.former, former, true);
        choice.former = former;
        if (last->formerEntries) choice.formerEntries = last->formerEntries;
    }
}

/// Where the choice of the setting has begun; behind the log when it begins now.
size_t FollowedChoices::FindStart(const String& key, const FollowedChoice& choice) const
{
    const String found = GetFormer(key, choice);
    for (size_t i = m_choices.size(); i-- > 0 && Decides(*m_choices[i], key);) {
        const FollowedChoice& other = *m_choices[i];
        const bool isChangedAgain = HasKey(other.former, key) && HasKey(choice.former, key);
        if (isChangedAgain && StrUtl::GetValue(other.present, key) == found) break;
        if (StrUtl::GetValue(isChangedAgain ? other.former : other.chosen, key) == found) return i;
    }
    return m_choices.size();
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
    // What stands in records does not come back: of the mapping to a master, its pages are gone.
    if (present == setting || IsOneOf(setting.key, {Key::QZMMInUse, Key::QZEnhancedTJ})) return;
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

bool FollowedChoices::IsThere(const KeyValue& setting) const
{
    return GetMeaning(setting) == GetMeaning({setting.key, GetPresent(setting.key)});
}

/// Null for none, and for one that is too old.
const FollowedChoice* FollowedChoices::Find(int number) const
{
    for (const Choice& choice : m_choices)
        if (choice->number == number) return choice.get();
    return nullptr;
}

/// The choice from which the job has the setting; 0 for none.
int FollowedChoices::FindDeciding(const String& key) const
{
    for (auto choice = m_choices.rbegin(); choice != m_choices.rend(); ++choice)
        if (Decides(**choice, key)) return (*choice)->number;
    return 0;
}

/// The choice from which the job had the value once. 0 where it came with it, null where it never had it.
std::optional<int> FollowedChoices::FindFormer(const KeyValue& chosen) const
{
    const String wanted = GetMeaning(chosen);
    const auto isWanted = [&](const KeyValues& settings) {
        return HasKey(settings, chosen.key) &&
               GetMeaning({chosen.key, StrUtl::GetValue(settings, chosen.key)}) == wanted;
    };
    for (const auto* choice = Find(FindDeciding(chosen.key)); choice;) {
        const int replaced = choice->replaced.at(chosen.key);
        if (isWanted(choice->former)) return replaced;
        choice = Find(replaced);
    }
    for (auto choice = m_choices.rbegin(); choice != m_choices.rend(); ++choice)
        if (Has((*choice)->left, chosen.key) && isWanted((*choice)->chosen)) return (*choice)->number;
    return std::nullopt;
}

/// The log in which the job has what is chosen now. The same one where there is none.
std::vector<FollowedChoices::Choice> FollowedChoices::TurnTo(const FollowedChoice& choice) const
{
    std::vector<Choice> choices = m_choices;
    KeyValues settings = choice.chosen;
    settings.insert(settings.end(), choice.agreed.begin(), choice.agreed.end());
    // What he had chosen himself may have ended since, and would come back.
    const auto wouldStay = [&](const String& key) {
        const FollowedChoice* deciding = Find(FindDeciding(key));
        return !deciding || !HasKey(deciding->chosen, key) ||
               IsThere({key, StrUtl::GetValue(deciding->chosen, key)});
    };
    EraseIf(settings, [&](const KeyValue& setting) {
        return !HasKey(choice.former, setting.key) && wouldStay(setting.key);
    });
    for (const KeyValue& setting : settings) {
        const String& key = setting.key;
        const std::optional<int> former = FindFormer(setting);
        if (!former && !HasKey(choice.chosen, key)) return m_choices;
        // It may have followed from another of them, and then comes back with that.
        if (!former) continue;
        std::set<int> deciding;
        for (const auto* other = Find(*former); other; other = Find(other->replaced.at(key)))
            deciding.insert(other->number);
        for (Choice& other : choices) {
            const bool decides = deciding.count(other->number) > 0;
            if (!IsOfUser(*other, key) || Decides(*other, key) == decides) continue;
            FollowedChoice turned = *other;
            if (decides)
                StrUtl::DeleteKey(turned.left, key);
            else
                turned.left.push_back(key);
            other = std::make_shared<const FollowedChoice>(std::move(turned));
        }
    }
    return choices;
}

bool FollowedChoices::GoBack(const FollowedChoice& choice)
{
    const std::vector<Choice> present = m_choices;
    const std::vector<Choice> former = TurnTo(choice);
    const size_t first = std::mismatch(former.begin(), former.end(), present.begin()).first - former.begin();
    if (first == former.size()) return false;
    m_plain = m_replaced.size();
    const std::optional<MMSettingData> entries = m_entries.Find(m_values.job);

    Undo(choice, first);
    m_choices.resize(first);
    const auto repeat = [this](const Choice& other) { return Repeat(*other); };
    const auto isThere = [this](const KeyValue& chosen) { return IsThere(chosen); };
    if (std::all_of(former.begin() + first, former.end(), repeat) &&
        std::all_of(choice.chosen.begin(), choice.chosen.end(), isThere)) {
        for (const KeyValue& chosen : choice.chosen)
            WriteUnchecked(chosen);
        FollowedChoice back;
        back.given = KeysOf(choice.chosen);
        FollowGoingBack(back, back.given);
        return true;
    }
    while (m_replaced.size() > m_plain) {
        const KeyValue last = m_replaced.back();
        const size_t rest = m_replaced.size() - 1;
        WriteUnchecked(last);
        m_replaced.resize(rest);
    }
    if (entries) SetEntries(*entries);
    m_choices = present;
    return false;
}

/// Takes back the present choice, and those of the log from `first` on. What was changed beside them stays.
void FollowedChoices::Undo(const FollowedChoice& choice, size_t first)
{
    std::map<String, String> values;
    std::optional<MMSettingData> entries = m_entries.Find(m_values.job);
    for (const KeyValue& former : choice.former)
        values[former.key] = former.value;
    if (choice.formerEntries && entries)
        TakeChanges(MMSettingData(*entries), *choice.formerEntries, *entries, true);
    for (size_t i = m_choices.size(); i-- > first;) {
        const FollowedChoice& other = *m_choices[i];
        for (size_t changed = 0; changed < other.former.size(); ++changed) {
            const String& key = other.former[changed].key;
            const auto value = values.try_emplace(key, GetPresent(key)).first;
            if (value->second == other.present[changed].value) value->second = other.former[changed].value;
        }
        // Those that another printer's window has noted, the job's own may not know.
        if (other.entries && entries) TakeChanges(*other.entries, *other.formerEntries, *entries, true);
    }
    for (const auto& [key, value] : values)
        WriteUnchecked({key, value});
    if (entries) SetEntries(*entries);
}

/// What the rules alone had made of the setting before he went back.
String FollowedChoices::GetPlain(const String& key) const
{
    const auto plain = std::find_if(m_replaced.begin() + m_plain, m_replaced.end(),
                                    [&](const KeyValue& replaced) { return replaced.key == key; });
    return plain == m_replaced.end() ? GetPresent(key) : plain->value;
}

/// False where something stands against it.
bool FollowedChoices::Repeat(const FollowedChoice& choice)
{
    FollowedChoice again = choice;
    again.former.clear();
    again.present.clear();
    again.formerEntries = again.entries = nullptr;
    // A size within a family goes with that.
    const bool hasLostFamily = HasKey(choice.chosen, Key::QZSizeName) && m_values[Key::QZPCMID] == kNoMedium;
    const auto isLeft = [&](const KeyValue& setting) {
        return Has(choice.left, setting.key) || (hasLostFamily && setting.key == Key::QZSizeName);
    };
    KeyValues settings = choice.agreed;
    if (choice.chosen.empty() || !std::all_of(choice.chosen.begin(), choice.chosen.end(), isLeft))
        settings.insert(settings.end(), choice.written.begin(), choice.written.end());
    settings.insert(settings.end(), choice.chosen.begin(), choice.chosen.end());
    EraseIf(settings, isLeft);
    Strings changed;
    for (const KeyValue& setting : settings) {
        const KeyValue former(setting.key, GetPresent(setting.key));
        const bool endsMixedMedia = setting == KeyValue(m_values.Model().GetMixedMediaKey(), kFalse);
        if (endsMixedMedia ? !EndMixedMedia(again) : former == setting) continue;
        WriteUnchecked(setting);
        StrUtl::AppendSets({former}, again.former, true);
        changed.push_back(setting.key);
    }
    // What is disabled by now has no say, nor has what had followed from it.
    EraseIf(settings, [&](auto& setting) { return CanChoose(setting.key); });
    if (!settings.empty())
        for (const KeyValue& followed : choice.former)
            if (!CanChoose(followed.key)) settings.push_back(followed);
    for (const KeyValue& setting : settings) {
        StrUtl::AppendSets({{setting.key, GetPresent(setting.key)}}, again.former, true);
        WriteUnchecked({setting.key, GetPlain(setting.key)});
        StrUtl::DeleteKey(changed, setting.key);
    }
    if (IsAnyBlocked(changed)) return false;
    if (!changed.empty()) FollowRules(again, changed);
    Append(std::move(again));
    return true;
}

bool FollowedChoices::CanChoose(const String& key) const
{
    bool enabled = true;
    m_values.Model().GetJobControlEnabled(m_values.job, key, enabled);
    Strings reasons = SettingRules(m_values.session).GetDisablingKeys(key, m_values.job);
    // A trimmer that cuts three sides offers the paper itself.
    if (m_values.IsOn(Key::QZTrimmerCrossProcess)) StrUtl::DeleteKey(reasons, Key::QZTrimmerCrossProcess);
    return enabled && reasons.empty() &&
           !Has(GetUnusedBookletKeys(m_values.Model(), m_values[Key::QZRIPBooklet]), key);
}

/// By the constraints of the job's own printer.
bool FollowedChoices::IsAnyBlocked(const Strings& keys) const
{
    if (keys.empty()) return false;
    const JobPlace place = m_values.session.GetJobManager().TurnTo(m_values.job);
    const QZControlInfo& printer = place.manager.GetModel();
    return AnyOf(keys, [&](const String& key) {
        bool blocked = false;
        printer.IsControlOptionConstrained({key, printer.GetSetting(key, place.job)}, blocked);
        return blocked;
    });
}
