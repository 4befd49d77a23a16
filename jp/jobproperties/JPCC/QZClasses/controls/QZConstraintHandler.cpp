#include "QZConstraintHandler.h"

#include "QZOptionControl.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace
{
/// The user waits for the answer.
constexpr int kMaxTests = 20000;

/// The cover of a booklet is an entry too, but no mixed media of the user's. A wrapped one goes only with the
/// booklet.
const QZControl* FindSwitchOfEntries(const QZControlInfo& model)
{
    if (model.GetSetting(Key::QZMMInUse) == kTrue) return model.FindQZControlFromKeyword(Key::QZMMInUse);
    return model.FindQZControlFromKeyword(AreWrapCoverBooks(model) ? Key::QZRIPBooklet
                                                                   : Key::QZBookCoverEnabled);
}

/// Pages that are finished apart, and pages that are tabs, cannot be given up in this window.
bool KeepsEntries(const QZControlInfo& model)
{
    const std::vector<int>& jobs = model.m_loadedJobs;
    return std::any_of(jobs.begin(), jobs.end(), [&](int job) {
        bool enabled = true;
        return model.GetJobControlEnabled(job, Key::QZMMInUse, enabled) == kOk && !enabled;
    });
}

/// The settings as they would be: the present ones with the changes found so far.
///
/// Controls are fixed one after another: first the one that the user has set, then those that conflict with a
/// fixed one, each on its likeliest option that conflicts with none of them. A dead end takes the last choice
/// back.
class Search
{
public:
    Search(const QZControlInfo& model, const QZConstraint& requested, const QZConstraint& recorded);

    /// The settings that conflict with the request, the recorded one first.
    void GetConflicts(KeyValues& out) const;
    /// True when the changes found let the user keep the request.
    bool Solve();
    bool IsResolvable() const;
    void GetChanges(KeyValues& out) const;

private:
    using Position = size_t;
    using Positions = std::vector<Position>;

    struct Entry {
        QZOptionControl* control;
        QZOption* option;
        bool isFixed = false;
        bool isWaiting = false;
    };

    /// A control that has to change, and how far its options were tried.
    struct Choice {
        Position position;
        QZOption* former;
        std::vector<QZOption*> candidates;
        /// Those that wait beyond this number do so because of the choice.
        size_t waitingBefore;
        size_t next = 0;
        bool isResolvable = true;
    };

    bool Holds(const QZConstraint& constraint) const;
    /// Calls `visit(position, constraint)` for whatever conflicts with the entry until that answers false.
    template <typename Visit>
    void VisitConflicts(Position position, Visit visit) const;
    Positions FindRequestConflicts() const;
    /// What the entries of the job's mixed media forbid has no constraint of its own.
    bool IsBlockedByMixedMedia(QZOptionControl* control, const QZOption* option) const;

    bool CanChange(const Entry& entry) const;
    /// The printer does not change for the sake of an option that another one could stand for.
    bool IsOnPrinter(Position position, const QZOption* option) const;
    /// Another control would have to change, too.
    bool NeedsMore(Position position, QZOption* option);
    QZOption* FindOwnOption(const QZOptionControl& control) const;
    Choice MakeChoice(Position position);
    bool TryNext(Choice& choice);
    /// The conflicts of a fixed control wait for their turn; false when one of them has to stay.
    bool Await(Position position, bool& isResolvable);
    void Wait(Position position);
    void DropWaiting(size_t count);

    std::vector<Entry> m_plan;
    std::unordered_map<const QZControl*, Position> m_positions;
    const QZControl* m_printers;
    /// Switched off, it frees the options that the entries of the mixed media forbid.
    const QZControl* m_entries;
    const bool m_keepsEntries;
    const QZControl* m_recorded;
    Position m_requested;
    /// In the order in which they are fixed; the first ones have a choice each.
    Positions m_waiting;
    std::vector<Choice> m_choices;
    int m_tests = 0;
    bool m_isResolvable;
};

Search::Search(const QZControlInfo& model, const QZConstraint& requested, const QZConstraint& recorded)
    : m_printers(model.FindQZControlFromKeyword(Key::QZVVPreference)),
      m_entries(FindSwitchOfEntries(model)),
      m_keepsEntries(KeepsEntries(model)),
      m_recorded(recorded.m_control),
      m_isResolvable(recorded.m_resolvable)
{
    std::vector<QZControl*> controls;
    model.GetAllControls(controls);
    for (QZControl* control : controls) {
        if (!control->ConstraintEnabled() && control != requested.m_control) continue;
        auto* const optionControl = static_cast<QZOptionControl*>(control);
        m_positions.emplace(control, m_plan.size());
        m_plan.push_back({optionControl, optionControl->GetCurrent()});
    }
    m_requested = m_positions.at(requested.m_control);
    m_plan[m_requested].option = requested.m_option;
    m_plan[m_requested].isFixed = true;
}

bool Search::Holds(const QZConstraint& constraint) const
{
    if (!constraint.m_enabled) return false;
    if (!constraint.m_useGroups || constraint.GetGroups().empty()) return true;
    const auto isPlanned = [this](const ControlOption& pair) {
        const auto found = m_positions.find(pair.control);
        return found == m_positions.end() ? pair.control->IsOptionActive(pair.option)
                                          : m_plan[found->second].option == pair.option;
    };
    const std::vector<QZConstraint::Group>& groups = constraint.GetGroups();
    return std::any_of(groups.begin(), groups.end(), [&](const QZConstraint::Group& group) {
        return std::all_of(group.begin(), group.end(), isPlanned);
    });
}

template <typename Visit>
void Search::VisitConflicts(Position position, Visit visit) const
{
    const QZOptionControl* const control = m_plan[position].control;
    const QZOption* const option = m_plan[position].option;
    if (!option) return;

    for (const QZConstraint* constraint : option->GetConstraints()) {
        const auto found = m_positions.find(constraint->m_control);
        if (found == m_positions.end()) continue;
        const QZOption* other = m_plan[found->second].option;
        const bool blocks = constraint->m_option ? other == constraint->m_option : other && !other->IsOff();
        if (blocks && Holds(*constraint) && !visit(found->second, constraint)) return;
    }

    const auto visitBlocked = [&](const std::vector<QZConstraint*>& constraints) {
        return std::all_of(constraints.begin(), constraints.end(), [&](const QZConstraint* constraint) {
            const QZOption* blocked = constraint->GetBlockedOption();
            const auto found = blocked ? m_positions.find(blocked->m_control) : m_positions.end();
            const bool blocks = found != m_positions.end() && m_plan[found->second].option == blocked;
            return !blocks || !Holds(*constraint) || visit(found->second, constraint);
        });
    };
    if (!visitBlocked(option->GetControlledConstraints())) return;
    if (!option->IsOff() && !visitBlocked(control->GetControlledConstraints())) return;

    // Options that the chosen printer lacks.
    const auto printers = m_positions.find(m_printers);
    if (printers == m_positions.end()) return;
    if (printers->second != position) {
        if (!option->IsAvailableOn(m_plan[printers->second].option)) visit(printers->second, nullptr);
        return;
    }
    for (Position other = 0; other < m_plan.size(); ++other)
        if (m_plan[other].option && !m_plan[other].option->IsAvailableOn(option) && !visit(other, nullptr))
            return;
}

Search::Positions Search::FindRequestConflicts() const
{
    Positions found;
    VisitConflicts(m_requested, [&](Position other, const QZConstraint*) {
        found.push_back(other);
        return true;
    });
    const auto recorded = m_positions.find(m_recorded);
    const bool isRecorded = recorded != m_positions.end();
    if (IsBlockedByMixedMedia(m_plan[m_requested].control, m_plan[m_requested].option))
        found.push_back(m_positions.at(m_entries));

    std::sort(found.begin(), found.end());
    found.erase(std::unique(found.begin(), found.end()), found.end());
    if (isRecorded)
        std::stable_partition(found.begin(), found.end(), [&](Position p) { return p == recorded->second; });
    return found;
}

bool Search::IsBlockedByMixedMedia(QZOptionControl* control, const QZOption* option) const
{
    // The insertion type describes the next entry; nobody gives up the others for it.
    if (!option || control == m_entries || control->m_keyword == Key::QZMMInsType) return false;
    const auto inUse = m_positions.find(m_entries);
    return inUse != m_positions.end() && !m_plan[inUse->second].isWaiting &&
           option->IsOptionConstrainedByMixedMedia(control, control->m_model->GetMixedMediaInfo(), nullptr);
}

void Search::GetConflicts(KeyValues& out) const
{
    for (const Position position : FindRequestConflicts())
        out.emplace_back(m_plan[position].control->m_keyword, m_plan[position].control->m_setting);
}

bool Search::CanChange(const Entry& entry) const
{
    return !entry.isFixed && !entry.control->m_internal &&
           entry.control->m_group != Key::InstallableOptions &&
           !(m_keepsEntries && entry.control->m_keyword == Key::QZMMInUse);
}

bool Search::IsOnPrinter(Position position, const QZOption* option) const
{
    const auto printers = m_positions.find(m_printers);
    if (printers == m_positions.end() || printers->second == position) return true;
    const Entry& printer = m_plan[printers->second];
    return printer.isWaiting || option->IsAvailableOn(printer.option);
}

void Search::Wait(Position position)
{
    if (std::exchange(m_plan[position].isWaiting, true)) return;
    m_waiting.push_back(position);
}

void Search::DropWaiting(size_t count)
{
    for (; m_waiting.size() > count; m_waiting.pop_back())
        m_plan[m_waiting.back()].isWaiting = false;
}

bool Search::Await(Position position, bool& isResolvable)
{
    Positions found;
    bool canAllChange = true;
    VisitConflicts(position, [&](Position other, const QZConstraint* constraint) {
        canAllChange = CanChange(m_plan[other]);
        if (constraint && !constraint->m_resolvable) isResolvable = false;
        found.push_back(other);
        return canAllChange;
    });
    if (!canAllChange) return false;
    std::sort(found.begin(), found.end());
    for (const Position other : found)
        Wait(other);
    return true;
}

bool Search::NeedsMore(Position position, QZOption* option)
{
    bool needsMore = false;
    QZOption* const planned = std::exchange(m_plan[position].option, option);
    VisitConflicts(position, [&](Position other, const QZConstraint*) {
        needsMore = !m_plan[other].isWaiting;
        return !needsMore;
    });
    m_plan[position].option = planned;
    return needsMore;
}

/// What the job came with.
QZOption* Search::FindOwnOption(const QZOptionControl& control) const
{
    const std::vector<int>& jobs = control.m_model->m_loadedJobs;
    String own;
    if (!jobs.empty()) control.GetJobDefaultSetting(jobs.front(), own);
    return control.GetOptionByOptionKeyword(own);
}

Search::Choice Search::MakeChoice(Position position)
{
    const QZOptionControl* control = m_plan[position].control;
    std::vector<QZOption*> candidates;
    const auto isCandidate = [&candidates](const QZOption* option) {
        return std::find(candidates.begin(), candidates.end(), option) != candidates.end();
    };
    const auto add = [&](QZOption* option) {
        if (option && !isCandidate(option)) candidates.push_back(option);
    };
    if (control == m_entries) {
        add(control->GetOptionByOptionKeyword(kFalse));
        return {position, m_plan[position].option, std::move(candidates), m_waiting.size()};
    }

    if (QZOption* own = FindOwnOption(*control); own && !NeedsMore(position, own)) add(own);
    for (const String& usual : {control->m_ppdDefault.key, String(kFalse), String(kNone)})
        add(control->GetOptionByOptionKeyword(usual));
    // A driver's paper is by default that of the document.
    const QZSettingControl* pages = control->m_model->FindSettingControl(Key::PageSize);
    if (pages && control->m_keyword == Key::QZPrintSize)
        add(control->GetOptionByOptionKeyword(pages->m_ppdDefault.key));

    std::vector<QZOption*> others = control->GetOptions();
    EraseIf(others, isCandidate);
    std::stable_partition(others.begin(), others.end(),
                          [&](QZOption* option) { return !NeedsMore(position, option); });
    // The description has no rules for sizes that only the server's list has: they would always fit.
    if (const QZSizeCatalogInfo* sizes = control->m_model->GetSizeCatalog(); sizes && pages == control)
        std::stable_partition(others.begin(), others.end(),
                              [&](const QZOption* option) { return sizes->IsValidPPDValue(option->m_key); });
    candidates.insert(candidates.end(), others.begin(), others.end());
    return {position, m_plan[position].option, std::move(candidates), m_waiting.size()};
}

bool Search::TryNext(Choice& choice)
{
    Entry& entry = m_plan[choice.position];
    entry.isFixed = true;
    while (choice.next < choice.candidates.size() && m_tests < kMaxTests) {
        DropWaiting(choice.waitingBefore);
        QZOption* const option = choice.candidates[choice.next++];
        ++m_tests;
        if (!option->m_enabled || !IsOnPrinter(choice.position, option)) continue;
        if (IsBlockedByMixedMedia(entry.control, option)) continue;
        entry.option = option;
        choice.isResolvable = true;
        if (!Await(choice.position, choice.isResolvable)) continue;
        if (!option->IsCondition() && !(choice.former && choice.former->IsCondition())) return true;

        // Constraints of other fixed controls may hold only now.
        bool isFree = true;
        for (Position other = 0; isFree && other < m_plan.size(); ++other)
            if (m_plan[other].isFixed) isFree = Await(other, choice.isResolvable);
        if (isFree) return true;
    }
    DropWaiting(choice.waitingBefore);
    entry.option = choice.former;
    entry.isFixed = false;
    return false;
}

bool Search::Solve()
{
    if (!m_plan[m_requested].option) return false;
    for (const Position position : FindRequestConflicts()) {
        if (!CanChange(m_plan[position])) return false;
        Wait(position);
    }
    VisitConflicts(m_requested, [this](Position, const QZConstraint* constraint) {
        m_isResolvable = m_isResolvable && (!constraint || constraint->m_resolvable);
        return m_isResolvable;
    });

    while (m_choices.size() < m_waiting.size()) {
        m_choices.push_back(MakeChoice(m_waiting[m_choices.size()]));
        while (!TryNext(m_choices.back())) {
            m_choices.pop_back();
            if (m_choices.empty() || m_tests >= kMaxTests) return false;
        }
    }
    return true;
}

bool Search::IsResolvable() const
{
    return m_isResolvable && std::all_of(m_choices.begin(), m_choices.end(),
                                         [](const Choice& choice) { return choice.isResolvable; });
}

void Search::GetChanges(KeyValues& out) const
{
    for (const Choice& choice : m_choices) {
        const Entry& entry = m_plan[choice.position];
        if (entry.option == choice.former) continue;
        out.emplace_back(entry.control->m_keyword, entry.control->m_setting);
        out.emplace_back(entry.control->m_keyword, entry.option->m_key);
    }
}
}  // namespace

QZConstraintHandler::QZConstraintHandler(QZControlInfo* model,
                                         const std::pair<QZConstraint*, QZConstraint*>& conflict)
    : m_model(model), m_conflict(conflict)
{
}

bool QZConstraintHandler::GetConstraintInfo(KeyValues& conflict, KeyValues& changes)
{
    const QZConstraint* requested = m_conflict.first;
    const QZConstraint* recorded = m_conflict.second;
    if (!requested || !recorded || !requested->m_option) return false;

    Search search(*m_model, *requested, *recorded);
    conflict.emplace_back(requested->GetControlKeyword(), requested->GetOptionKey());
    search.GetConflicts(conflict);
    if (!search.Solve()) return false;
    search.GetChanges(changes);
    return search.IsResolvable();
}
