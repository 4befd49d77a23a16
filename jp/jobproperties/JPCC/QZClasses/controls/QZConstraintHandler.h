// Looks for the smallest set of changes that lets the user keep the setting just requested.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <utility>

class QZConstraint;
class QZControlInfo;

/// Lives for one call and changes nothing. The search always ends, and it never changes what the user chose.
class QZConstraintHandler
{
public:
    /// The conflict record: requested side, conflicting side.
    QZConstraintHandler(QZControlInfo* model, const std::pair<QZConstraint*, QZConstraint*>& conflict);

    /// Appends the requested pair and then the conflicting ones to the first list, and for each change of the
    /// solution (keyword, current setting) and (keyword, new setting) to the second. True when there is a
    /// solution and every constraint met on the way is resolvable.
    bool GetConstraintInfo(KeyValues& conflict, KeyValues& changes);

private:
    QZControlInfo* m_model;
    std::pair<QZConstraint*, QZConstraint*> m_conflict;
};
