#include "QZOption.h"

#include "QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <algorithm>

namespace
{
constexpr size_t kNothingSaved = static_cast<size_t>(-1);
const std::vector<QZConstraint*> kNoConstraints;

bool IsWordOfYesOrNo(const String& text)
{
    constexpr const wchar_t* words[] = {kTrue, kFalse, L"On", L"Off", L"Yes", L"No"};
    return std::any_of(std::begin(words), std::end(words),
                       [&](const wchar_t* word) { return text.CompareNoCase(word) == 0; });
}
}  // namespace

struct QZOption::Links {
    /// What blocks the option: constraints of its own and borrowed ones.
    std::vector<QZConstraint*> constraints;
    /// What the option blocks.
    std::vector<QZConstraint*> controlled;
    size_t savedCount = kNothingSaved;
};

QZOption::QZOption(QZOptionControl* control, const KeyValue& keyAndName)
    : m_control(control),
      m_key(keyAndName.key),
      m_name(keyAndName.value),
      m_isOff(keyAndName.key == kNone || keyAndName.key == kFalse)
{
}

QZOption::~QZOption()
{
    if (!m_links) return;
    RemoveControlledConstraints({this}, nullptr);
    RemoveAllConstraints();
}

bool QZOption::HasName(const String& text) const
{
    return m_name == text || (IsWordOfYesOrNo(text) && m_name.CmpNoCase(text) == 0);
}

bool QZOption::IsAvailableOn(const QZOption* printer) const
{
    constexpr int kEveryPrinter = -1;
    constexpr int kMaxPrinters = 31;
    if (!printer || m_availableBits == kEveryPrinter) return true;
    const std::vector<QZOption*>& printers = printer->m_control->GetOptions();
    const auto position = std::find(printers.begin(), printers.end(), printer) - printers.begin();
    return position >= kMaxPrinters || (m_availableBits >> position & 1);
}

QZOption::Links& QZOption::GetLinks()
{
    if (!m_links) m_links = std::make_unique<Links>();
    return *m_links;
}

std::vector<QZConstraint*>& QZOption::GetControlledList()
{
    return GetLinks().controlled;
}

const std::vector<QZConstraint*>& QZOption::GetConstraints() const
{
    return m_links ? m_links->constraints : kNoConstraints;
}

const std::vector<QZConstraint*>& QZOption::GetControlledConstraints() const
{
    return m_links ? m_links->controlled : kNoConstraints;
}

void QZOption::AddConstraint(QZConstraint* constraint)
{
    constraint->m_blocked = this;
    GetLinks().constraints.push_back(constraint);
}

void QZOption::BorrowConstraint(QZConstraint* constraint)
{
    if (constraint->m_blocked == this) return;
    std::vector<QZOption*>& borrowers = constraint->GetRare().borrowers;
    if (std::find(borrowers.begin(), borrowers.end(), this) != borrowers.end()) return;
    borrowers.push_back(this);
    GetLinks().constraints.push_back(constraint);
}

template <typename Test>
void QZOption::RemoveConstraintsIf(Test test)
{
    if (!m_links) return;
    std::vector<QZConstraint*>& constraints = m_links->constraints;
    std::vector<QZConstraint*> removed;
    size_t kept = 0;
    size_t& saved = m_links->savedCount;
    const size_t savedBefore = saved;
    for (size_t i = 0; i < constraints.size(); ++i) {
        if (!test(constraints[i])) {
            constraints[kept++] = constraints[i];
            continue;
        }
        removed.push_back(constraints[i]);
        if (savedBefore != kNothingSaved && i < savedBefore) --saved;
    }
    constraints.resize(kept);

    for (QZConstraint* constraint : removed) {
        if (constraint->m_blocked == this) {
            delete constraint;
            continue;
        }
        std::vector<QZOption*>& borrowers = constraint->m_rare->borrowers;
        borrowers.erase(std::find(borrowers.begin(), borrowers.end(), this));
    }
}

void QZOption::ForgetBorrowed(const QZConstraint* constraint)
{
    std::vector<QZConstraint*>& constraints = m_links->constraints;
    const auto found = std::find(constraints.begin(), constraints.end(), constraint);
    if (found == constraints.end()) return;
    size_t& saved = m_links->savedCount;
    if (saved != kNothingSaved && static_cast<size_t>(found - constraints.begin()) < saved) --saved;
    constraints.erase(found);
}

void QZOption::RemoveConstraint(QZOption* controlling)
{
    RemoveConstraintsIf([=](const QZConstraint* constraint) { return constraint->m_option == controlling; });
}

void QZOption::RemoveConstraints(const String& controllingKeyword)
{
    RemoveConstraintsIf([&](const QZConstraint* constraint) {
        return constraint->m_control && constraint->m_control->m_keyword == controllingKeyword;
    });
}

void QZOption::RemoveNewestConstraint(const QZControl* control, const QZOption* option)
{
    const std::vector<QZConstraint*>& constraints = GetConstraints();
    const auto newest =
        std::find_if(constraints.rbegin(), constraints.rend(), [=](const QZConstraint* constraint) {
            return constraint->m_control == control && constraint->m_option == option;
        });
    if (newest == constraints.rend()) return;
    RemoveConstraintsIf(
        [removed = *newest](const QZConstraint* constraint) { return constraint == removed; });
}

void QZOption::RemoveTemporaryConstraints()
{
    RemoveConstraintsIf([](const QZConstraint* constraint) { return constraint->m_temporary; });
}

void QZOption::RemoveAllConstraints()
{
    RemoveConstraintsIf([](const QZConstraint*) { return true; });
}

QZConstraint* QZOption::GetConstraintPtr(const KeyValue& controlling) const
{
    const QZOptionControl* control = m_control->m_model->FindOptionControl(controlling.key);
    if (!control) return nullptr;
    const QZOption* option = control->GetOptionByOptionKeyword(controlling.value);
    return option || controlling.value.empty() ? FindConstraint(control, option) : nullptr;
}

QZConstraint* QZOption::FindConstraint(const QZControl* control, const QZOption* option) const
{
    const auto find = [](const std::vector<QZConstraint*>& list, auto test) -> QZConstraint* {
        const auto found = std::find_if(list.begin(), list.end(), test);
        return found == list.end() ? nullptr : *found;
    };
    // Either side may hold thousands, rarely both.
    if (option && option->GetControlledConstraints().size() < GetConstraints().size())
        return find(option->GetControlledConstraints(),
                    [this](const QZConstraint* constraint) { return constraint->m_blocked == this; });
    return find(GetConstraints(), [=](const QZConstraint* constraint) {
        return constraint->m_control == control && constraint->m_option == option;
    });
}

void QZOption::RemoveControlledConstraints(const std::vector<QZOption*>& options, const QZControl* within)
{
    // One pass over each blocked option, however many of these options block it.
    std::vector<QZOption*> blocked;
    std::vector<QZConstraint*> unowned;
    for (QZOption* option : options) {
        option->m_isLeaving = true;
        for (QZConstraint* constraint : option->GetControlledConstraints()) {
            QZOption* const target = constraint->m_blocked;
            if (!target)
                unowned.push_back(constraint);
            else if (!within || target->m_control == within)
                blocked.push_back(target);
        }
    }
    std::sort(blocked.begin(), blocked.end());
    blocked.erase(std::unique(blocked.begin(), blocked.end()), blocked.end());

    const auto isControlled = [](const QZConstraint* constraint) {
        return constraint->m_option && constraint->m_option->m_isLeaving;
    };
    for (QZOption* option : blocked)
        option->RemoveConstraintsIf(isControlled);
    for (QZOption* option : options)
        option->m_isLeaving = false;
    // The conflict record's constraints stay there and name nothing any more.
    if (within) return;
    for (QZConstraint* constraint : unowned)
        constraint->SetControllingOption(nullptr);
}

void QZOption::MoveControlledConstraints(QZOption* to, const QZControl* within)
{
    const std::vector<QZConstraint*> controlled = GetControlledConstraints();
    for (QZConstraint* constraint : controlled)
        if (!within || (constraint->m_blocked && constraint->m_blocked->m_control == within))
            constraint->SetControllingOption(to);
}

void QZOption::ReplaceCondition(const QZOption* from, QZOption* to)
{
    RemoveConstraintsIf([=](QZConstraint* constraint) {
        return constraint->m_blocked == this && !constraint->ReplaceCondition(from, to);
    });
}

void QZOption::SaveConstraints()
{
    GetLinks().savedCount = GetConstraints().size();
}

void QZOption::RestoreConstraints()
{
    if (!m_links || m_links->savedCount == kNothingSaved) return;
    const size_t keep = std::exchange(m_links->savedCount, kNothingSaved);
    size_t position = 0;
    RemoveConstraintsIf([&](const QZConstraint*) { return position++ >= keep; });
}

int QZOption::EnableOptionConstraints(QZOption* other, bool& state, bool toggleExtra, bool mirror)
{
    const bool given = state;
    bool found = false;
    for (QZConstraint* constraint : GetConstraints()) {
        if (constraint->m_option != other) continue;
        found = true;
        std::swap(constraint->m_enabled, state);
        if (toggleExtra) constraint->m_useGroups = !constraint->m_useGroups;
    }
    if (!found) return kFailed;
    bool mirrored = given;
    if (mirror) other->EnableOptionConstraints(this, mirrored, toggleExtra, false);
    return kOk;
}

bool QZOption::IsOptionConstrained(QZControl* control, QZMixedMediaInfo* mixedMedia, QZConstraint** out) const
{
    for (QZConstraint* constraint : GetConstraints()) {
        const bool blocks = constraint->m_option == this ? constraint->m_enabled && constraint->GroupsHold()
                                                         : constraint->IsActive();
        if (!blocks) continue;
        if (out) *out = constraint;
        return true;
    }
    return IsOptionConstrainedByMixedMedia(control, mixedMedia, out);
}

bool QZOption::IsOptionConstrainedByOption(const QZOption* other, QZConstraint** out) const
{
    if (!other) return false;
    const auto findBlocking = [](const QZOption* blocked, const QZOption* by) -> QZConstraint* {
        const auto blocks = [by](const QZConstraint* constraint) {
            if (!constraint->m_enabled) return false;
            const bool named = constraint->m_option ? constraint->m_option == by
                                                    : constraint->m_control == by->m_control && !by->IsOff();
            return named && constraint->GroupsHold();
        };
        const std::vector<QZConstraint*>& constraints = blocked->GetConstraints();
        const auto found = std::find_if(constraints.begin(), constraints.end(), blocks);
        return found == constraints.end() ? nullptr : *found;
    };
    if (QZConstraint* constraint = findBlocking(this, other)) {
        if (out) *out = constraint;
        return true;
    }
    return findBlocking(other, this) != nullptr;
}

bool QZOption::IsOptionConstrainedByMixedMedia(QZControl* control, QZMixedMediaInfo* mixedMedia,
                                               QZConstraint** out) const
{
    return mixedMedia && mixedMedia->IsConstraintEnabled() &&
           mixedMedia->IsOptionConstrainedByMixedMedia(this, control, out, false);
}
