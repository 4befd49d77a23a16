#include "FollowedChoices.h"

#include "JobEntries.h"
#include "SettingRules.h"
#include "SheetPaper.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/finishing/JobBook.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

using namespace rules;

FollowedChoices::FollowedChoices(const rules::Values& values, OneJobAtATime& view, JobEntries& entries)
    : m_values(values),
      m_entries(entries),
      m_view(view),
      m_log(values.Model().GetMultiJobInfo()->GetFollowedChoices(values.job))
{
}

void FollowedChoices::Follow(FollowedChoice choice, const Strings& changed, bool goesBack)
{
    ContinueLast(choice);
    // A part that changes nothing means something only with the rest.
    if (changed.empty() && choice.number == 0) return;
    FollowRules(choice, changed, Act::New);
    // Edited mixed media have no former value that he could choose again.
    if (choice.chosen.empty() && choice.agreed.empty() && choice.written.empty()) return;
    NotePresent(choice);
    if (goesBack && GoBack(choice)) return;
    m_log.Append(std::move(choice));
}

void FollowedChoices::NotePresent(FollowedChoice& choice) const
{
    for (const auto& [key, former] : choice.former)
        choice.present[key] = GetPresent(key);
    if (const auto entries = m_entries.Find(m_values.job); entries && choice.formerEntries)
        choice.entries = std::make_shared<const MMSettingData>(*entries);
}

/// Several acts may belong to one choice: what solves its conflict comes before it, the settings of a medium
/// after it, and a new booklet begins with the defaults.
void FollowedChoices::ContinueLast(FollowedChoice& choice)
{
    size_t first = m_log.choices.size();
    for (const KeyValue& chosen : choice.chosen)
        first = std::min(first, FindStart(chosen.key, choice));
    while (m_log.choices.size() > first) {
        const Choice last = m_log.TakeLast();
        choice.number = last->number;
        StrUtl::AppendSets(last->chosen, choice.chosen, true);
        StrUtl::AppendSets(last->agreed, choice.agreed, true);
        StrUtl::AppendSets(last->written, choice.written, true);
        for (const auto& [key, former] : last->former)
            choice.former[key] = former;
        if (last->formerEntries) choice.formerEntries = last->formerEntries;
    }
}

/// Where the choice of the setting has begun; behind the log when it begins now.
size_t FollowedChoices::FindStart(const String& key, const FollowedChoice& choice) const
{
    const String found = GetFormer(key, choice);
    for (size_t i = m_log.choices.size(); i-- > 0 && m_log.Decides(*m_log.choices[i], key);) {
        const FollowedChoice& other = *m_log.choices[i];
        const bool isChangedAgain = other.former.count(key) > 0 && choice.former.count(key) > 0;
        if (isChangedAgain && other.present.at(key) == found) break;
        if ((isChangedAgain ? other.former.at(key) : StrUtl::GetValue(other.chosen, key)) == found) return i;
    }
    return m_log.choices.size();
}

// ---------------------------------------------------------------------- Writing

String FollowedChoices::GetPresent(const String& key) const
{
    return m_values.Model().GetMultiJobInfo()->GetCompared(key, m_values.job);
}

String FollowedChoices::GetFormer(const String& key, const FollowedChoice& choice) const
{
    const auto former = choice.former.find(key);
    return former == choice.former.end() ? GetPresent(key) : former->second;
}

int FollowedChoices::Write(const KeyValue& setting, FollowedChoice& choice)
{
    const String present = GetPresent(setting.key);
    const int result = m_view.Write(setting);
    if (result < 0) return result;
    m_replaced.emplace(setting.key, present);
    choice.former.emplace(setting.key, present);
    return result;
}

void FollowedChoices::WriteUnchecked(const KeyValue& setting)
{
    const String present = GetPresent(setting.key);
    // What stands in records does not come back: of the mapping to a master, its pages are gone.
    if (present == setting.value || IsOneOf(setting.key, {Key::QZMMInUse, Key::QZEnhancedTJ})) return;
    // The lengths of a custom size are settings of their own.
    const String customSize = m_values.Model().GetCustomPaperSizeOptionKey();
    const ChecksSuspended unchecked(m_values.Model());
    m_view.Write(setting.value.StartsWith(customSize) ? KeyValue(setting.key, customSize) : setting);
    m_replaced.emplace(setting.key, present);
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

/// The cover of a booklet stays, and so does what was left after they had ended: the user has made it since.
void FollowedChoices::EndMixedMedia(const MMSettingData& left)
{
    MMSettingData mixedMedia = *m_entries.Find(m_values.job);
    EraseIf(mixedMedia.m_entries, [&](const QZMMSetting& entry) {
        return !IsBookletCover(entry) && !FindOnSamePages(left.m_entries, entry);
    });
    mixedMedia.m_chapters = left.m_chapters;
    mixedMedia.m_finishingSubsets = left.m_finishingSubsets;
    SetEntries(mixedMedia);
}

Strings FollowedChoices::GetWritten() const
{
    Strings written;
    for (const auto& [key, value] : m_replaced)
        if (GetPresent(key) != value) written.push_back(key);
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

/// The choice from which the job had the value once. 0 where it came with it, null where it never had it.
std::optional<int> FollowedChoices::FindFormer(const KeyValue& chosen) const
{
    const String wanted = GetMeaning(chosen);
    const auto isWanted = [&](const String& value) { return GetMeaning({chosen.key, value}) == wanted; };
    for (const FollowedChoice* choice = m_log.Find(m_log.GetDeciding(chosen.key)); choice;) {
        const int replaced = choice->replaced.at(chosen.key);
        const auto former = choice->former.find(chosen.key);
        if (former != choice->former.end() && isWanted(former->second)) return replaced;
        choice = m_log.Find(replaced);
    }
    for (auto choice = m_log.choices.rbegin(); choice != m_log.choices.rend(); ++choice)
        if (HasKey((*choice)->chosen, chosen.key) &&
            isWanted(StrUtl::GetValue((*choice)->chosen, chosen.key)) && !m_log.Decides(**choice, chosen.key))
            return (*choice)->number;
    // Something else may have changed it before he did.
    KeyValue asItCame(chosen.key);
    const bool isKnown = m_values.Model().GetJobControlDefaultSetting(m_values.job, asItCame) >= 0;
    return isKnown && isWanted(asItCame.value) ? std::optional(0) : std::nullopt;
}

/// From which choices the job has its settings once it has what is chosen now.
std::map<String, int> FollowedChoices::TurnTo(const FollowedChoice& choice) const
{
    std::map<String, int> deciding = m_log.deciding;
    for (const KeyValue& setting : choice.GetUsersPart()) {
        // What he had chosen himself may have ended since, and would come back.
        const FollowedChoice* present = m_log.Find(m_log.GetDeciding(setting.key));
        const bool wouldStay = !present || !HasKey(present->chosen, setting.key) ||
                               IsThere({setting.key, StrUtl::GetValue(present->chosen, setting.key)});
        if (choice.former.count(setting.key) == 0 && wouldStay) continue;
        if (const std::optional<int> former = FindFormer(setting))
            deciding[setting.key] = *former;
        else if (!HasKey(choice.chosen, setting.key))
            return m_log.deciding;
        // What is chosen with others may have followed from one of them, and comes back with that.
    }
    return deciding;
}

/// A booklet that comes back brings the medium with which it was left. That ends when he chooses another one,
/// or none.
bool FollowedChoices::BringsOtherMedium(const FollowedChoice& other, const FollowedChoice& choice) const
{
    return HasKey(choice.chosen, Key::QZPCMID) && !other.chosen.empty() &&
           HasKey(other.written, Key::QZPCMID) &&
           StrUtl::GetValue(other.written, Key::QZPCMID) != StrUtl::GetValue(choice.chosen, Key::QZPCMID);
}

FollowedChoices::Choice FollowedChoices::WithoutMedium(FollowedChoice choice) const
{
    EraseIf(choice.written, [this](const KeyValue& setting) {
        return IsOneOf(setting.key, {Key::QZPCMID, Key::QZSizeName}) ||
               m_values.Model().IsPaperCatalogMediaKey(setting.key, {});
    });
    return std::make_shared<const FollowedChoice>(std::move(choice));
}

bool FollowedChoices::GoBack(const FollowedChoice& choice)
{
    const ChoiceLog present = m_log;
    m_log.deciding = TurnTo(choice);
    const auto isTurned = [&](const Choice& other) {
        return BringsOtherMedium(*other, choice) ||
               AnyOf(other->GetUsersPart(), [&](const KeyValue& setting) {
                   return m_log.Decides(*other, setting.key) != present.Decides(*other, setting.key);
               });
    };
    const auto first = std::find_if(m_log.choices.begin(), m_log.choices.end(), isTurned);
    if (first == m_log.choices.end()) return false;
    std::map<String, String> replaced = std::exchange(m_replaced, {});
    const std::optional<MMSettingData> entries = m_entries.Find(m_values.job);

    Undo(choice);
    // The mixed media after each choice, by its number, with what he has edited since.
    std::map<int, std::optional<MMSettingData>> left;
    for (auto other = m_log.choices.end(); other != first;) {
        left[(*--other)->number] = m_entries.Find(m_values.job);
        Undo(**other);
    }
    const auto repeat = [&](Choice& other) {
        if (BringsOtherMedium(*other, choice)) other = WithoutMedium(*other);
        return Repeat(other, left[other->number]);
    };
    const auto isThere = [this](const KeyValue& chosen) { return IsThere(chosen); };
    const bool isBack = std::all_of(first, m_log.choices.end(), repeat) &&
                        std::all_of(choice.chosen.begin(), choice.chosen.end(), isThere);
    if (isBack) {
        for (const KeyValue& chosen : choice.chosen)
            WriteUnchecked(chosen);
        FollowedChoice back;
        back.given = KeysOf(choice.chosen);
        Strings changed = back.given;
        StrUtl::AppendKeys(GetWritten(), changed, true);
        FollowRules(back, changed, Act::Back);
        // Who leaves again gets that back.
        if (!back.former.empty() || back.formerEntries) {
            back.goesBack = true;
            NotePresent(back);
            m_log.Append(std::move(back));
        }
    } else {
        for (const auto& [key, value] : m_replaced)
            WriteUnchecked({key, value});
        if (entries) SetEntries(*entries);
        m_log = present;
    }
    replaced.merge(m_replaced);
    m_replaced = std::move(replaced);
    return isBack;
}

/// What was changed since stays.
void FollowedChoices::Undo(const FollowedChoice& choice)
{
    KeyValues settings;
    for (const auto& [key, former] : choice.former)
        if (GetPresent(key) == choice.present.at(key)) settings.emplace_back(key, former);
    for (const KeyValue& setting : settings)
        WriteUnchecked(setting);
    std::optional<MMSettingData> entries = m_entries.Find(m_values.job);
    // Those that another printer's window has noted, the job's own may not know.
    if (!choice.entries || !entries) return;
    TakeChanges(*choice.entries, *choice.formerEntries, *entries, true);
    for (QZMMSetting& entry : entries->m_entries)
        if (!choice.formerEntries->HasSetting(entry)) DropMedium(entry, *entries);
    SetEntries(*entries);
}

/// One that has come back to sheets which the user has given another property since.
void FollowedChoices::DropMedium(QZMMSetting& entry, MMSettingData& mixedMedia) const
{
    const SheetPaper paper(m_values.session, entry.m_properties, m_values.job);
    KeyValues properties = entry.m_properties;
    EraseIf(properties, [this](const KeyValue& property) {
        return property.value == kDocumentDefault || property.key == m_values.Model().GetPaperSizeKey();
    });
    if (!paper.GetMedium().empty() && !paper.KeepsMedium(properties))
        ChangeEntry(paper.GetWithoutMedium(KeysOf(entry.m_properties)), entry, mixedMedia);
}

/// `left`: the mixed media that the job had after it. False where something stands against it.
bool FollowedChoices::Repeat(Choice& repeated, const std::optional<MMSettingData>& left)
{
    const FollowedChoice& choice = *repeated;
    FollowedChoice again = choice;
    again.former.clear();
    again.present.clear();
    again.formerEntries = again.entries = nullptr;
    const auto isTakenBack = [&](const String& key) {
        return choice.replaced.count(key) > 0 && !m_log.Decides(choice, key);
    };
    // A size within a family goes with that.
    const bool hasFamily = m_values[Key::QZPCMID] != kNoMedium ||
                           (HasKey(choice.chosen, Key::QZPCMID) && !isTakenBack(Key::QZPCMID));
    const bool hasLostFamily = HasKey(choice.chosen, Key::QZSizeName) && !hasFamily;
    const auto isLeft = [&](const KeyValue& setting) {
        return isTakenBack(setting.key) || (hasLostFamily && setting.key == Key::QZSizeName);
    };
    KeyValues settings = choice.agreed;
    if (choice.chosen.empty() || !std::all_of(choice.chosen.begin(), choice.chosen.end(), isLeft))
        settings.insert(settings.end(), choice.written.begin(), choice.written.end());
    settings.insert(settings.end(), choice.chosen.begin(), choice.chosen.end());
    EraseIf(settings, isLeft);
    for (const KeyValue& setting : settings) {
        if (left && setting == KeyValue(Key::QZMMInUse, kFalse)) EndMixedMedia(*left);
        again.former.emplace(setting.key, GetPresent(setting.key));
        WriteUnchecked(setting);
    }
    // What is disabled by now has no say, nor has what had followed from it. The rules alone have decided,
    // and that may be the same.
    const auto isDecided = [this](const String& key) {
        const auto plain = m_replaced.find(key);
        return plain != m_replaced.end() && GetPresent(key) == plain->second;
    };
    Strings disabled = KeysOf(settings);
    EraseIf(disabled, [&](const String& key) { return CanChoose(key) || isDecided(key); });
    if (!disabled.empty())
        for (const auto& [key, former] : choice.former)
            if (!CanChoose(key)) disabled.push_back(key);
    for (const String& key : disabled) {
        again.former.emplace(key, GetPresent(key));
        if (const auto plain = m_replaced.find(key); plain != m_replaced.end())
            WriteUnchecked({key, plain->second});
    }
    Strings changed;
    for (const auto& [key, former] : again.former)
        if (!Has(disabled, key) && GetPresent(key) != former) changed.push_back(key);
    // The rules would make a new cover in place of the one that a preset has brought with its booklet.
    const KeyValue booklet(Key::QZRIPBooklet, m_values[Key::QZRIPBooklet]);
    if (left && choice.formerEntries && AnyOf(choice.formerEntries->m_entries, IsBookletCover) &&
        AnyOf(choice.written, [&](const KeyValue& setting) { return setting == booklet; }))
        SetEntries(*left);
    if (choice.goesBack)
        FollowRules(again, choice.given, Act::Back);
    else if (!changed.empty())
        FollowRules(again, changed, Act::Repeated);
    // The cover of a booklet stands against nothing any more when that has ended with it.
    if (IsAnyBlocked(changed)) return false;
    NotePresent(again);
    repeated = std::make_shared<const FollowedChoice>(std::move(again));
    return true;
}

bool FollowedChoices::CanChoose(const String& key) const
{
    bool enabled = true;
    m_values.Model().GetJobControlEnabled(m_values.job, key, enabled);
    // On the way, the job may not have the medium that fixes it in the windows.
    KeyValues ofMedium;
    m_values.Model().GetMediaKeysRelatedToPC(ofMedium);
    if (!enabled && !IsMedium(m_values[Key::QZPCMID]) && HasKey(ofMedium, key))
        enabled = m_values.session.IsMediaKeyOpen(key, m_values.job, true);
    Strings reasons = SettingRules(m_values.session).GetDisablingKeys(key, m_values.job);
    // A trimmer that cuts three sides offers the paper itself.
    if (m_values.IsOn(Key::QZTrimmerCrossProcess)) StrUtl::DeleteKey(reasons, Key::QZTrimmerCrossProcess);
    return enabled && reasons.empty() && !(Has(kPaperKeys, key) && IsRefusedByBinder()) &&
           !Has(GetUnusedBookletKeys(m_values.Model(), m_values[Key::QZRIPBooklet]), key);
}

/// Some pages cannot be bound, and no book offers them.
bool FollowedChoices::IsRefusedByBinder() const
{
    const JobPlace place = m_values.session.GetJobManager().TurnTo(m_values.job);
    return JobBook::Refuses(place.manager.GetModel(), place.job);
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
