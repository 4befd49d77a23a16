/*
 * Gives one option the constraints of another, and takes them back. Each constraint is copied to
 * `to`, and its other side gets a constraint that points back to `to`, so that blocking works from
 * both ends. `RemoveCopiedConstraints` finds these sides through the constraints of `from`, which
 * must therefore still be those that were copied.
 */
#include "ConstraintCopies.h"

#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

namespace
{
bool IsWholeControl(const ControlOption& side)
{
    return !side.option && side.control && side.control->IsOptionControl();
}

QZConstraint* MakeWayBack(const QZConstraint& constraint, QZOption& to)
{
    // The new constraint starts from `to` but holds under the same conditions as the copied one.
    auto* back = new QZConstraint(to.m_control, &to, true, true, false);
    back->TakeConditions(constraint);
    return back;
}
}  // namespace

void CopyConstraints(const QZOption& from, QZOption& to)
{
    // Adding the way back changes lists, perhaps the one that is read.
    const std::vector<QZConstraint*> constraints = from.GetConstraints();
    for (const QZConstraint* constraint : constraints) {
        to.AddConstraint(new QZConstraint(*constraint));
        if (constraint->m_option)
            constraint->m_option->AddConstraint(MakeWayBack(*constraint, to));
        else if (IsWholeControl({constraint->m_control, nullptr}))
            static_cast<QZOptionControl*>(constraint->m_control)->AddAllOptionConstraints(to.m_control, &to);
    }
}

void RemoveCopiedConstraints(const QZOption& from, QZOption& to)
{
    // The sides are noted first because the removals below change lists, and `from` itself may be
    // one of the sides.
    std::vector<ControlOption> sides;
    for (const QZConstraint* constraint : from.GetConstraints())
        sides.push_back({constraint->m_control, constraint->m_option});
    for (const ControlOption& side : sides) {
        to.RemoveNewestConstraint(side.control, side.option);
        if (side.option)
            side.option->RemoveNewestConstraint(to.m_control, &to);
        else if (IsWholeControl(side))
            side.control->RemoveOptionConstraints(&to);
    }
}
