/*
 * Applies the rows of all topics to the selected jobs: it finds what disables a setting, which
 * numbers it can take, and what else must change after an act. For the last, values are remembered
 * before the act and compared afterwards by FollowChange or FollowChangesSince. These work out for
 * each job what has changed and what is settled, and Follow then sends a Follower through one job
 * after the other. Renewals come last, once the jobs have their final settings.
 */
#include "SettingRules.h"

#include "Inks.h"
#include "JobEntries.h"
#include "OneJobAtATime.h"
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <deque>
#include <optional>
#include <set>

using namespace rules;

namespace
{
/// Their order is that in which rules for the same change take their turn.
const std::vector<Topic>& Topics()
{
    // Built at the first call and kept from then on, so the pointer that FindLimit hands out stays
    // valid.
    static const std::vector<Topic> topics = {
        ImageShift(), Booklet(),    BookletCovers(), SheetPapers(),  CoverEntries(), AutomaticAdjustment(),
        Pads(),       BannerPage(), Mail(),          Watermarks(),   JobTracking(),  Login(),
        Mappings(),   ColorMode(),  ColorInput(),    PaperCatalog(), PrintRanges(),  Creases(),
        Trimmers(),   Binder(),     Inks(),          Gloss(),        Scaling(),      Counts()};
    return topics;
}

// ---------------------------------------------------------------------- Families of numbered keywords

std::optional<String> FindNumberIn(const Strings& families, const String& key)
{
    // The first family that matches gives the number. An empty number is a match as well, for a
    // keyword without one; only null means none.
    for (const String& family : families)
        if (const auto number = FindNumber(family, key)) return number;
    return std::nullopt;
}

/// Without a number, those of every station that the printer has.
void AppendKeysOf(const QZControlInfo& model, const String& family, const String& number, Strings& keys)
{
    // This single keyword is appended without asking whether the printer has it; only the loop
    // over the stations below checks that.
    if (!number.empty() || !family.Contains(kAnyNumber))
        return StrUtl::AppendKeys({WithNumber(family, number)}, keys, true);
    for (const String& area : Ink::GetAreaKeys(model)) {
        const auto station = FindNumber(Station::Area, area);
        const String key = WithNumber(family, station.value_or(String()));
        if (station && model.FindQZControlFromKeyword(key)) StrUtl::AppendKeys({key}, keys, true);
    }
}

// ---------------------------------------------------------------------- What is disabled

/// As FindNumber does for the row's dependants.
std::optional<String> FindDependant(const Dependence& rule, const QZControlInfo& model, const String& key)
{
    // A function takes precedence, and the row's own list is then not read.
    return FindNumberIn(rule.dependantsOf ? rule.dependantsOf(model) : rule.dependants, key);
}

bool Disables(const Dependence& rule, const Values& values)
{
    // Without a number, one station that the job's printer has is enough for the family to exist.
    const auto exists = [&](const String& family) {
        Strings keys;
        AppendKeysOf(values.Model(), family, values.number, keys);
        return AnyOf(keys, [&](const String& key) { return values.Exists(key); });
    };
    // A printer with none of the switches has no such rule. Where the row brings no condition of
    // its own, an unknown first switch disables too, since it is not on.
    return AnyOf(rule.switches, exists) &&
           (rule.disables ? rule.disables(values) : !values.IsOn(rule.switches.front()));
}

/// Null for a number that has none.
const Limit* FindLimit(const String& key)
{
    for (const Topic& topic : Topics())
        for (const Limit& limit : topic.limits)
            if (Has(limit.limited, key)) return &limit;
    return nullptr;
}

// ---------------------------------------------------------------------- What follows, in one job

class Follower
{
public:
    /// `former`: what the job had before the act, of what that has changed.
    Follower(Values values, OneJobAtATime& view, JobEntries& entries, std::map<String, String> former)
        : m_values(std::move(values)), m_view(view), m_entries(entries), m_former(std::move(former))
    {
    }

    /// What is settled, no rule changes. Answers what has followed.
    Strings Follow(const Strings& changed, const Strings& settled)
    {
        // Only the address is kept, so the caller's list has to live as long as the rules run.
        m_values.given = &settled;
        m_settled = {settled.begin(), settled.end()};
        Strings written;
        FollowSettings(changed, written);
        // Entry rules answer to the act itself and to all that followed from it, so the settings
        // had to be followed first.
        Strings all = changed;
        StrUtl::AppendKeys(written, all, true);
        Strings withEntries;
        for (const Topic& topic : Topics())
            for (const EntryConsequence& rule : topic.entryConsequences) {
                Strings due = all;
                // Entry rows are matched by the whole keyword; a family with "#" would find
                // nothing here.
                EraseIf(due, [&](const String& key) { return !Has(rule.changed, key); });
                if (!due.empty()) UpdateEntries(rule, due, withEntries);
            }
        StrUtl::AppendKeys(withEntries, written, true);
        // What the entries brought along may have consequences among the settings. The entry rules
        // do not run a second time, so this ends after one round.
        FollowSettings(withEntries, written);
        return written;
    }

private:
    /// Appends what it changes.
    void FollowSettings(const Strings& keys, Strings& written)
    {
        // Works through the changes in the order in which they arise. It comes to an end because
        // WriteOnce lets a keyword through once at most, however the rules point at each other.
        for (std::deque<String> due(keys.begin(), keys.end()); !due.empty(); due.pop_front())
            for (const Topic& topic : Topics())
                for (const Consequence& rule : topic.consequences)
                    for (const KeyValue& setting : GetSettings(rule, due.front()))
                        if (WriteOnce(setting)) {
                            // The rule still holds a reference to the front of the queue.
                            // Appending to a deque leaves that valid, which a vector would not.
                            due.push_back(setting.key);
                            StrUtl::AppendKeys({setting.key}, written, true);
                        }
    }

    KeyValues GetSettings(const Consequence& rule, const String& changed)
    {
        const std::optional<String> number = FindNumberIn(rule.changed, changed);
        // Where the row has a function, that alone decides, and the list merely supplies a number.
        if (!rule.isChanged && !number) return {};
        // Set before isChanged is asked, as that may read values of the same station; otherwise
        // the number of the previous rule would still stand.
        m_values.number = number.value_or(String());
        if (rule.isChanged && !rule.isChanged(m_values, changed)) return {};
        // Worked out anew for each rule, because WriteOnce adds to the former values in between.
        m_values.formerPages = GetFormerPages();
        m_values.formerBooklet = GetFormer(Key::QZRIPBooklet);
        return rule.settings(m_values, changed);
    }

    void UpdateEntries(const EntryConsequence& rule, const Strings& due, Strings& written)
    {
        std::optional<MMSettingData> before = m_entries.Find(m_values.job);
        // A job without entries skips the row, including the settings it would have given.
        if (!before) return;
        m_values.formerBooklet = GetFormer(Key::QZRIPBooklet);
        // That with which the job came.
        if (before->m_mediumOfPages.empty()) before->m_mediumOfPages = GetFormer(Key::QZPCMID);
        // The last rule for settings may have left a number behind.
        m_values.number.clear();
        m_values.formerPages = GetFormerPages();
        // A wrapped cover has a size of its own; any other cover had to fit the pages.
        m_values.formerPaper =
            IsWrapCoverBook(m_values.formerBooklet) ? GetFormer(Key::QZBookCoverSize) : m_values.formerPages;
        // The rule changes a copy, so that the comparison below can tell whether it did anything.
        // The medium filled in above is in both and does not count as a change by itself.
        MMSettingData mixedMedia = *before;
        const KeyValues settings = rule.update(m_values, due, mixedMedia);
        if (!mixedMedia.IsSame(*before)) {
            written.push_back(m_values.Model().GetMixedMediaKey());
            m_entries.Set(m_values.job, mixedMedia);
        }
        for (const KeyValue& setting : settings)
            if (WriteOnce(setting)) written.push_back(setting.key);
    }

    String GetPresent(const String& key) const
    {
        // The same form as Remember stores, so that former and present values can be compared.
        return m_values.Model().GetMultiJobInfo()->GetCompared(key, m_values.job);
    }

    String GetFormer(const String& key) const
    {
        const auto former = m_former.find(key);
        // What is not in the map has not changed since the act, so its present value is also the
        // former one.
        return former == m_former.end() ? GetPresent(key) : former->second;
    }

    String GetFormerPages() const
    {
        String size = GetFormer(m_values.Model().GetPaperSizeKey());
        // This option names no size; the one to use is that of the page, again as it was before
        // the act.
        if (size == kSameAsPageSize) size = GetFormer(kPageSize.size);
        // Of a custom size only what follows the option's prefix is kept; other sizes pass
        // unchanged.
        for (const PageSizeForm& form : {kPageSize, kPrintSize})
            size.StartsWith(form.customOption, &size);
        return size;
    }

    bool WriteOnce(const KeyValue& setting)
    {
        // The keyword is settled even if nothing is written below, as when the job is not offered
        // the value. A later rule then gets no turn with it.
        if (!m_settled.insert(setting.key).second) return false;
        KeyValue present(setting.key);
        const QZControlInfo& model = m_values.Model();
        if (model.GetJobControlSetting(m_values.job, present) < 0 || present == setting ||
            !model.GetMultiJobInfo()->IsOffered(m_values.job, setting.key, setting.value))
            return false;
        // Read before the write, after which the model would answer with the new value.
        const String former = GetPresent(setting.key);
        if (m_view.Write(setting) < 0) return false;
        // If the act itself had changed this keyword, emplace keeps the value from before the act
        // and not the one in between.
        m_former.emplace(setting.key, former);
        return true;
    }

    Values m_values;
    OneJobAtATime& m_view;
    JobEntries& m_entries;
    // Begins with what the act changed and grows with each setting that a rule writes.
    std::map<String, String> m_former;
    /// What no other rule changes in the wake of it.
    std::set<String> m_settled;
};

/// What the job had of these; nothing of those that were not remembered.
std::map<String, String> FindFormer(const SettingRules::Memory& before, int job, const Strings& keys)
{
    std::map<String, String> former;
    if (const auto ofJob = before.find(job); ofJob != before.end())
        for (const KeyValue& setting : ofJob->second)
            if (Has(keys, setting.key)) former.emplace(setting.key, setting.value);
    return former;
}

/// A custom size reaches a job of another printer as a whole, or, where that cannot print it, not at all.
void TakeBackCustomSizes(JPUISession& session, const SettingRules::Memory& before)
{
    QZControlInfo& model = session.GetModel();
    const String key = model.GetPaperSizeKey();
    for (const auto& [job, former] : before) {
        const QZControlInfo& printer = model.GetMultiJobInfo()->GetPrinter(job);
        const int size = StrUtl::FindKey(former, key, false);
        // Left alone are jobs of the model's own printer, sizes not remembered or not changed,
        // sizes that are not custom now, and those that the job's printer can take. The test for a
        // negative index must come before the list is read with it.
        if (&printer == &model || size < 0 ||
            former[size].value == model.GetMultiJobInfo()->GetCompared(key, job) ||
            !model.IsCustomPageSizeSetting({key, model.GetSetting(key, job)}) ||
            printer.IsValidCustomSizeSetting(model.GetCustomPageSizeSetting(job)))
            continue;
        String lengths;
        // For a former custom size this also leaves its bare lengths, which are written back in
        // points.
        const bool wasCustom = former[size].value.StartsWith(model.GetCustomPaperSizeOptionKey(), &lengths);
        // Lives to the end of the loop's body, and so spans either way of writing and the loading
        // after it.
        const ChecksSuspended asItWas(model);
        if (wasCustom)
            model.GetCustomPageSizeInfo()->SetSizeString(lengths, L"Point", job);
        else
            model.SetJobControlSetting(job, former[size]);
        // The size was written to the job alone, so what the selection shows must be loaded again.
        model.LoadSelectedJobsControls({key});
    }
}

/// `byControl` were changed by the user in a control of theirs, `otherwise` without one.
void Renew(JPUISession& session, const Strings& byControl, const Strings& otherwise)
{
    const Showing showing(session.GetModel());
    for (const Topic& topic : Topics())
        for (const Renewal& row : topic.renewals) {
            const auto concerns = [&](const String& key) {
                return FindNumberIn(row.changed, key).has_value();
            };
            // A row with byOwnControl is passed over only if none of its keywords changed without
            // a control. However many of them changed, it runs once.
            if (AnyOf(otherwise, concerns) || (!row.byOwnControl && AnyOf(byControl, concerns)))
                row.renew(session);
        }
}
}  // namespace

Strings SettingRules::GetDisablingKeys(const String& key, int job) const
{
    // Looked up for the job's own printer, which may have other dependants than the one in the
    // window.
    const QZControlInfo& printer = m_session.GetModel().GetMultiJobInfo()->GetPrinter(job);
    Strings reasons;
    for (const Topic& topic : Topics())
        for (const Dependence& rule : topic.dependences)
            if (const auto number = FindDependant(rule, printer, key);
                number && Disables(rule, {m_session, job, *number}))
                AppendKeysOf(m_session.GetModel(), rule.switches.front(), *number, reasons);

    // Numbers that no job can share disable the setting too. A range exists only where FindLimit
    // has found a row, so the pointer is not null here.
    if (const std::optional<TrimRange> range = GetRange(key, job); range && range->IsEmpty())
        StrUtl::AppendKeys({FindLimit(key)->switches.front()}, reasons, true);

    // If A disables B and both disable the setting, only A is given as the reason. The comparison
    // needs the full list, since `reasons` shrinks meanwhile.
    const Strings all = reasons;
    const auto followsOther = [&](const String& reason) {
        return AnyOf(all, [&](const String& other) { return Has(GetDependants(other), reason); });
    };
    if (all.size() > 1) EraseIf(reasons, followsOther);
    return reasons;
}

std::optional<TrimRange> SettingRules::GetRange(const String& key, int job) const
{
    const Limit* limit = FindLimit(key);
    if (!limit) return std::nullopt;
    std::optional<TrimRange> common;
    for (const int each : job == kSelectedJobs ? m_session.GetSelectedJobs() : std::vector<int>{job}) {
        const std::optional<TrimRange> range = limit->range({m_session, each}, key);
        // A job without a limit does not narrow the range of the others.
        if (!range) continue;
        if (!common) common = range;
        // Jobs with 10 to 50 and 30 to 80 share 30 to 50. With 10 to 20 and 30 to 40 the least is
        // 30 and the most 20, so no number suits both.
        common = TrimRange{std::max(common->least, range->least), std::min(common->most, range->most)};
    }
    if (!common) return std::nullopt;
    const auto keep = [&](long end) { return GetKeptLength(m_session.GetModel(), key, end); };
    return TrimRange{keep(common->least), keep(common->most)};
}

Strings SettingRules::GetDependants(const String& key) const
{
    const QZControlInfo& model = m_session.GetModel();
    Strings keys;
    for (const Topic& topic : Topics())
        for (const Limit& limit : topic.limits)
            if (Has(limit.switches, key)) StrUtl::AppendKeys(limit.limited, keys, true);
    for (const Topic& topic : Topics())
        for (const Dependence& rule : topic.dependences)
            if (const auto number = FindNumberIn(rule.switches, key))
                for (const String& dependant : rule.dependantsOf ? rule.dependantsOf(model) : rule.dependants)
                    AppendKeysOf(model, dependant, *number, keys);
    return keys;
}

Strings SettingRules::GetKeysThatPartsKeep(int job) const
{
    // The row in the topic of print ranges names these keywords, so that what is disabled and what
    // the parts keep come from one list.
    return m_session.GetModel().IsMixedFinishEnabled(job) ? GetDependants(Key::QZSubsetFinishingInUse)
                                                          : Strings();
}

Strings SettingRules::FollowChange(const Strings& keys, const Memory& before) const
{
    // Must come before the comparisons, or a size that was taken back would still count as
    // changed.
    TakeBackCustomSizes(m_session, before);
    const QZMultiJobInfo& all = *m_session.GetModel().GetMultiJobInfo();
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    // The last argument answers for keywords that were not remembered: as kept when looking for
    // values left alone or changed beside the act, as changed when collecting what the rules have
    // to follow.
    const auto isAsBefore = [&](int job, const String& key, bool ifUnremembered) {
        const auto former = before.find(job);
        const int found = former == before.end() ? -1 : StrUtl::FindKey(former->second, key, false);
        return found < 0 ? ifUnremembered : former->second[found].value == all.GetCompared(key, job);
    };
    // Where the user has chosen that the jobs differ, each has kept its own value.
    Strings changed = keys;
    if (!m_session.GetUiType().preservesDocumentSettings) {
        const Values shared{m_session, kSelectedJobs};
        const String entries = m_session.GetModel().GetMixedMediaKey();
        const auto isKept = [&](const String& key) {
            // The entries are never taken out here, even if the jobs do not share them.
            return key != entries && IsUnknownSetting(shared[key]) &&
                   std::all_of(jobs.begin(), jobs.end(), [&](int job) { return isAsBefore(job, key, true); });
        };
        EraseIf(changed, isKept);
    }
    std::map<int, Strings> changedInJobs;
    std::map<int, Strings> settled;
    Strings written;
    for (const int job : jobs) {
        // Remembered keywords that the user did not name but that have another value now, because
        // the act changed them along with its own.
        Strings beside;
        if (const auto former = before.find(job); former != before.end()) beside = KeysOf(former->second);
        EraseIf(beside, [&](const String& key) { return Has(keys, key) || isAsBefore(job, key, true); });
        StrUtl::AppendKeys(beside, written, true);
        // All that the user named is settled, also where this job kept its value, so no rule
        // overrides the choice.
        settled[job] = keys;
        StrUtl::AppendKeys(beside, settled[job], true);
        // If two jobs are set to a value that the first had already, the rules run for the second
        // alone.
        std::copy_if(changed.begin(), changed.end(), std::back_inserter(changedInJobs[job]),
                     [&](const String& key) { return !isAsBefore(job, key, false); });
        StrUtl::AppendKeys(beside, changedInJobs[job], true);
    }
    StrUtl::AppendKeys(Follow(changedInJobs, settled, before, true), written, true);
    // What came along or followed had no control of its own to bring it in line, so it goes in as
    // the second list.
    Renew(m_session, changed, written);
    return written;
}

SettingRules::Memory SettingRules::Remember(const Strings& keys) const
{
    Memory memory;
    for (const int job : m_session.GetSelectedJobs()) {
        // Creates the job's entry even for an empty list of keywords, so FollowChangesSince still
        // visits that job.
        KeyValues& ofJob = memory[job];
        ofJob.reserve(keys.size());
        for (const String& key : keys)
            ofJob.emplace_back(key, m_session.GetModel().GetMultiJobInfo()->GetCompared(key, job));
    }
    return memory;
}

Strings SettingRules::FollowChangesSince(const Memory& before, bool isChoice) const
{
    TakeBackCustomSizes(m_session, before);
    const QZMultiJobInfo& all = *m_session.GetModel().GetMultiJobInfo();
    std::map<int, Strings> changedInJobs;
    Strings changed;
    std::map<int, Strings> settled;
    // Goes by the jobs that were remembered, and settles their unchanged keywords as well as the
    // changed ones.
    for (const auto& [job, settings] : before) {
        Strings& ofJob = changedInJobs[job];
        Strings& settledHere = settled[job];
        settledHere.reserve(settings.size());
        for (const KeyValue& setting : settings) {
            const String present = all.GetCompared(setting.key, job);
            if (present != setting.value) ofJob.push_back(setting.key);
            // That names no paper, so a book may still get one that can be cut to it.
            if (present != kSameAsPageSize) settledHere.push_back(setting.key);
        }
        StrUtl::AppendKeys(ofJob, changed, true);
    }
    // Without a change there is nothing to follow, and no offers are renewed either.
    if (changed.empty()) return {};
    const Strings written = Follow(changedInJobs, settled, before, isChoice);
    StrUtl::AppendKeys(written, changed, true);
    RenewOffers(changed);
    return written;
}

Strings SettingRules::Follow(const std::map<int, Strings>& changed, const std::map<int, Strings>& settled,
                             const Memory& before, bool isChoice) const
{
    Strings written;
    // Declared outside the block, so that the entries of all jobs are shown once the view of
    // single jobs has ended.
    JobEntries entries(m_session.GetModel());
    {
        OneJobAtATime view(m_session.GetModel(), m_session.GetSelectedJobs());
        // Only the user's own choice spares what the window shows as different.
        const Strings differing = isChoice ? view.GetDifferingKeys() : Strings();
        for (const auto& [job, keys] : changed) {
            if (keys.empty()) continue;
            // The follower writes through the view, which is not told a job with each setting, so
            // the view has to be on the right one first.
            view.TurnTo(job);
            Follower follower({m_session, job, {}, &differing, isChoice}, view, entries,
                              FindFormer(before, job, keys));
            // Every job with changes needs an entry in `settled`, since at() throws without one;
            // both callers fill the two maps together.
            StrUtl::AppendKeys(follower.Follow(keys, settled.at(job)), written, true);
        }
    }
    entries.Show();
    return written;
}

void SettingRules::RenewOffers(const Strings& keys) const
{
    // With no keyword counted as changed in a control, rows marked byOwnControl are renewed too.
    Renew(m_session, {}, keys);
}
