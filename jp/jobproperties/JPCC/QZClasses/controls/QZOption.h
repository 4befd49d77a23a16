// One option of one option control, with the constraints that block it.
#pragma once

#include "QZConstraint.h"

#include <memory>
#include <vector>

class QZMixedMediaInfo;
class QZOptionControl;

class QZOption
{
public:
    QZOption(QZOptionControl* control, const KeyValue& keyAndName);
    ~QZOption();
    QZOption(const QZOption&) = delete;
    QZOption& operator=(const QZOption&) = delete;

    bool HasKeyword(const String& key) const { return m_key == key; }
    /// The words of yes and no are compared without regard to case.
    bool HasName(const String& text) const;
    /// "None" or "False": a whole control that stands on it blocks nothing and is never blocked.
    bool IsOff() const { return m_isOff; }

    /// An option of "*QZVVPreference" stands for each printer of a description for several printers.
    bool IsAvailableOn(const QZOption* printer) const;

    /// Some constraint depends on whether the option is current.
    bool IsCondition() const { return m_isCondition; }

    // What blocks the option.
    /// The option owns the constraint.
    void AddConstraint(QZConstraint* constraint);
    /// The lender keeps the constraint; it vanishes here when it is deleted there.
    void BorrowConstraint(QZConstraint* constraint);
    void RemoveConstraint(QZOption* controlling);
    void RemoveConstraints(const String& controllingKeyword);
    /// The one added last, where several have the same controlling side.
    void RemoveNewestConstraint(const QZControl* control, const QZOption* option);
    void RemoveTemporaryConstraints();
    void RemoveAllConstraints();
    QZConstraint* GetConstraintPtr(const KeyValue& controlling) const;
    /// A null option asks for a constraint of the whole control.
    QZConstraint* FindConstraint(const QZControl* control, const QZOption* option) const;
    const std::vector<QZConstraint*>& GetConstraints() const;

    // What the option blocks, in no particular order; `within` one control, or everywhere when that is null.
    /// A constraint of the conflict record stands here too, without a blocked option.
    const std::vector<QZConstraint*>& GetControlledConstraints() const;
    static void RemoveControlledConstraints(const std::vector<QZOption*>& options, const QZControl* within);
    void MoveControlledConstraints(QZOption* to, const QZControl* within);
    /// Conditions on `from` become conditions on `to`; when that is null, constraints that can never be
    /// active again go.
    void ReplaceCondition(const QZOption* from, QZOption* to);

    /// Remembers the number of constraints; drops those beyond it.
    void SaveConstraints();
    void RestoreConstraints();

    /// Exchanges `state` with the enabled flag of each constraint that `other` controls, with `mirror` in
    /// both directions; `toggleExtra` flips their use of condition groups. 0x80000000 when there is none.
    int EnableOptionConstraints(QZOption* other, bool& state, bool toggleExtra, bool mirror);

    /// An active constraint, one of the option on itself, or the job's mixed media blocks the option.
    bool IsOptionConstrained(QZControl* control, QZMixedMediaInfo* mixedMedia, QZConstraint** out) const;
    /// What would be if `other` were chosen.
    bool IsOptionConstrainedByOption(const QZOption* other, QZConstraint** out) const;
    bool IsOptionConstrainedByMixedMedia(QZControl* control, QZMixedMediaInfo* mixedMedia,
                                         QZConstraint** out) const;

    QZOptionControl* const m_control;
    const String m_key;
    String m_name;
    /// One bit for each printer of a description for several printers.
    int m_availableBits = -1;
    bool m_enabled = true;

private:
    friend class QZConstraint;
    friend class QZOptionControl;

    /// Both directions; many options have neither.
    struct Links;
    Links& GetLinks();
    std::vector<QZConstraint*>& GetControlledList();
    void ForgetBorrowed(const QZConstraint* constraint);
    /// Frees what the option owns and gives back what it borrowed.
    template <typename Test>
    void RemoveConstraintsIf(Test test);

    const bool m_isOff;
    bool m_isCondition = false;
    /// Marks the options of one removal.
    bool m_isLeaving = false;
    std::unique_ptr<Links> m_links;
};
