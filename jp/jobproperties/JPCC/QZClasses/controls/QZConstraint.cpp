/*
 * Enters each constraint in the list of what its controlling side blocks, and decides whether it
 * blocks at present. The constructors attach and the destructor detaches; in between, m_index is
 * the position in that list, which makes removal quick. The list is found through m_option and
 * m_control, so these may change only between Detach and Attach. Condition groups and borrowers
 * live in a record that is created on first need.
 */
#include "QZConstraint.h"

#include "QZOptionControl.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <algorithm>

QZConstraint::QZConstraint(QZControl* control, QZOption* option, bool enabled, bool resolvable,
                           bool temporary)
    : m_control(control),
      m_option(option),
      m_enabled(enabled),
      m_resolvable(resolvable),
      m_temporary(temporary)
{
    Attach();
}

QZConstraint::QZConstraint(QZControlInfo* model, const KeyValue& controlling, bool enabled, bool resolvable,
                           bool temporary)
    : m_control(model->FindQZControlFromKeyword(controlling.key)),
      m_option(nullptr),
      m_enabled(enabled),
      m_resolvable(resolvable),
      m_temporary(temporary)
{
    // With a known keyword but an option key that is not found, the constraint goes into the
    // control's own list, like one made without an option.
    if (m_control && m_control->IsOptionControl())
        m_option = static_cast<QZOptionControl*>(m_control)->GetOptionByOptionKeyword(controlling.value);
    Attach();
}

// The delegated constructor attaches the copy at a position of its own. The blocked option and the
// borrowers are not taken over; the copy has neither until it is added or lent itself.
QZConstraint::QZConstraint(const QZConstraint& other)
    : QZConstraint(other.m_control, other.m_option, other.m_enabled, other.m_resolvable, other.m_temporary)
{
    m_autoSolved = other.m_autoSolved;
    TakeConditions(other);
}

QZConstraint::~QZConstraint()
{
    Detach();
    if (!m_rare) return;
    // Borrowers hold plain pointers to this constraint and must drop them before it is gone.
    for (QZOption* borrower : m_rare->borrowers)
        borrower->ForgetBorrowed(this);
}

bool QZConstraint::IsActive() const
{
    if (!m_enabled || !m_control || !m_control->ConstraintEnabled()) return false;
    if (m_option) return m_control->IsOptionActive(m_option) && GroupsHold();
    // Without a named option, any current option that is not off blocks. The cast requires an
    // option control.
    const QZOption* current = static_cast<const QZOptionControl*>(m_control)->GetCurrent();
    return current && !current->IsOff() && GroupsHold();
}

bool QZConstraint::GroupsHold() const
{
    const std::vector<Group>& groups = GetGroups();
    // An empty list counts as no condition at all, not as one that fails. Of the groups {A, B} and
    // {C}, C alone is enough, while A needs B as well.
    if (!m_useGroups || groups.empty()) return true;
    const auto isCurrent = [](const ControlOption& pair) {
        return pair.control->IsOptionActive(pair.option);
    };
    return std::any_of(groups.begin(), groups.end(), [&](const Group& group) {
        return std::all_of(group.begin(), group.end(), isCurrent);
    });
}

String QZConstraint::GetControlKeyword() const
{
    return m_control ? m_control->m_keyword : String();
}

String QZConstraint::GetOptionKey() const
{
    return m_option ? m_option->m_key : String();
}

void QZConstraint::SetExtraActives(const Group& group)
{
    // Set before the search for duplicates, so a group that is already known still switches the
    // use of groups on. The comparison heeds order: {A, B} and {B, A} are kept as two groups.
    m_useGroups = true;
    std::vector<Group>& groups = GetRare().groups;
    if (std::find(groups.begin(), groups.end(), group) != groups.end()) return;
    groups.push_back(group);
    for (const ControlOption& pair : group)
        if (pair.option) pair.option->m_isCondition = true;
}

const std::vector<QZConstraint::Group>& QZConstraint::GetGroups() const
{
    // Lets the getter return a reference without creating the rare record for a constraint that
    // has no groups.
    static const std::vector<Group> none;
    return m_rare ? m_rare->groups : none;
}

void QZConstraint::TakeConditions(const QZConstraint& other)
{
    m_useGroups = other.m_useGroups;
    // An existing record is overwritten even with an empty list, so old conditions do not survive;
    // its borrowers stay. Without a record and without groups to copy, none is created.
    if (m_rare || !other.GetGroups().empty()) GetRare().groups = other.GetGroups();
}

QZConstraint::Rare& QZConstraint::GetRare()
{
    if (!m_rare) m_rare = std::make_unique<Rare>();
    return *m_rare;
}

std::vector<QZConstraint*>* QZConstraint::GetControlledList() const
{
    if (m_option) return &m_option->GetControlledList();
    if (!m_control || !m_control->IsOptionControl()) return nullptr;
    return &static_cast<QZOptionControl*>(m_control)->m_controlled;
}

void QZConstraint::Attach()
{
    if (std::vector<QZConstraint*>* list = GetControlledList()) {
        m_index = static_cast<uint32_t>(list->size());
        list->push_back(this);
    }
}

void QZConstraint::Detach()
{
    if (std::vector<QZConstraint*>* list = GetControlledList()) {
        // The last entry fills the gap, so the order of the list is not kept. Detaching A from A,
        // B, C leaves C, B, and C gets index 0; without the new index, its own removal would hit
        // the wrong entry.
        QZConstraint* const last = list->back();
        (*list)[m_index] = last;
        last->m_index = m_index;
        list->pop_back();
    }
}

void QZConstraint::SetControllingOption(QZOption* option)
{
    // Has to come first, while m_option and m_control still lead to the list that holds this
    // constraint. With a null option both become null, Attach finds no list, and the constraint
    // can no longer be active.
    Detach();
    m_option = option;
    m_control = option ? option->m_control : nullptr;
    Attach();
}

bool QZConstraint::ReplaceCondition(const QZOption* from, QZOption* to)
{
    // Nothing depended on `from`. Past this line the rare record is sure to exist.
    if (GetGroups().empty()) return true;
    std::vector<Group>& groups = m_rare->groups;
    const auto isFrom = [from](const ControlOption& pair) { return pair.option == from; };
    if (to) {
        for (Group& group : groups)
            std::replace_if(group.begin(), group.end(), isFrom, ControlOption{to->m_control, to});
        to->m_isCondition = true;
        return true;
    }
    // All pairs of a group must hold, so one lost option rules out its whole group, and only that
    // one. Without A, the groups {A, B} and {C} leave {C}.
    EraseIf(groups, [&](const Group& group) { return std::any_of(group.begin(), group.end(), isFrom); });
    // The caller must heed false: with no group left, GroupsHold would answer true, and a
    // constraint whose conditions are lost would block unconditionally.
    return !groups.empty() || !m_useGroups;
}
