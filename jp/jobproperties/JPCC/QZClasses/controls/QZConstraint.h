// A constraint belongs to the option that it blocks and names what blocks it.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <cstdint>
#include <memory>
#include <vector>

class QZControlInfo;

/// Options and constraints know each other in both directions, so neither can outlive what it names: when a
/// controlling option is deleted, its constraints go too.
class QZConstraint
{
public:
    /// Each of these options is current.
    using Group = std::vector<ControlOption>;

    /// Without an option the control blocks while it stands on any option but "None" and "False".
    QZConstraint(QZControl* control, QZOption* option, bool enabled, bool resolvable, bool temporary);
    /// Looked up by (keyword, option key); what is not found stays null.
    QZConstraint(QZControlInfo* model, const KeyValue& controlling, bool enabled, bool resolvable,
                 bool temporary);
    /// For another option: the same controlling pair, conditions and flags.
    QZConstraint(const QZConstraint& other);
    QZConstraint& operator=(const QZConstraint&) = delete;
    ~QZConstraint();

    /// Enabled, the controlling option is current, and one condition group holds where groups are used.
    bool IsActive() const;
    bool GroupsHold() const;

    String GetControlKeyword() const;
    String GetOptionKey() const;
    /// The option that owns the constraint; null before it is added to one.
    QZOption* GetBlockedOption() const { return m_blocked; }

    /// Adds a condition group, once; from then on groups are used.
    void SetExtraActives(const Group& group);
    const std::vector<Group>& GetGroups() const;
    /// Holds under the conditions of the other one, and no others.
    void TakeConditions(const QZConstraint& other);

    // Read only; QZOption moves constraints from one controlling option to another.
    QZControl* m_control;
    QZOption* m_option;

    bool m_useGroups = false;
    bool m_enabled;
    /// The conflict dialog may propose a way out.
    bool m_resolvable;
    /// Belongs to the conflict record or to a session and goes with it.
    bool m_temporary;
    /// The conflict may be solved without asking.
    bool m_autoSolved = false;

private:
    friend class QZOption;
    friend class QZOptionControl;

    /// What few constraints have; there are many thousands of them.
    struct Rare {
        std::vector<Group> groups;
        std::vector<QZOption*> borrowers;
    };

    /// Where the controlling side lists what it blocks; null when nothing can block.
    std::vector<QZConstraint*>* GetControlledList() const;
    void Attach();
    void Detach();
    void SetControllingOption(QZOption* option);
    /// Conditions on `from` become conditions on `to`, or can never hold again when that is null. False when
    /// nothing is left that could make the constraint active.
    bool ReplaceCondition(const QZOption* from, QZOption* to);
    Rare& GetRare();

    QZOption* m_blocked = nullptr;
    std::unique_ptr<Rare> m_rare;
    /// Position in the list of what the controlling side blocks.
    uint32_t m_index = 0;
};
