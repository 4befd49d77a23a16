// A constraint belongs to the option that it blocks and names what blocks it.
#pragma once

#include "QZTypes.h"

#include <vector>

class QZControlInfo;

class QZConstraint
{
public:
    using Group = std::vector<ControlOption>;

    /// Without an option the control blocks while it stands on any option but "None" and "False".
    QZConstraint(QZControl* control, QZOption* option, bool enabled, bool resolvable, bool temporary);
    /// Looked up by (keyword, option key); what is not found stays null.
    QZConstraint(QZControlInfo* model, const KeyValue& controlling, bool enabled, bool resolvable,
                 bool temporary);

    /// Enabled, the controlling option is current, and one condition group holds where there are groups.
    bool IsActive() const;
    /// One condition group holds, or none is used.
    bool GroupsHold() const;

    String GetControlKeyword() const;
    String GetOptionKey() const;

    /// Adds a condition group, once.
    void SetExtraActives(const Group& group);

    QZControl* m_control;
    QZOption* m_option;
    std::vector<Group> m_groups;
    bool m_useGroups = false;
    bool m_enabled;
    /// The conflict dialog may propose a way out.
    bool m_resolvable;
    /// Belongs to the conflict record or to a session and goes with it.
    bool m_temporary;
    /// The conflict may be solved without asking.
    bool m_autoSolved = false;
};
