// One option of an option control, with the constraints that block it.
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

    /// The option owns the constraint.
    void AddConstraint(QZConstraint* constraint);
    /// The lender keeps the constraint; it vanishes here when it is deleted there.
    void BorrowConstraint(QZConstraint* constraint);
    void RemoveConstraint(QZOption* controlling);
    void RemoveConstraints(const String& controllingKeyword);
    QZConstraint* GetConstraintPtr(const KeyValue& controlling) const;
    const std::vector<QZConstraint*>& GetConstraints() const { return m_constraints; }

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

    QZOptionControl* m_control;
    String m_key;
    String m_name;
    bool m_enabled = true;
    /// One bit for each printer of a description for several printers.
    int m_availableBits = -1;

private:
    std::vector<QZConstraint*> m_constraints;
    size_t m_savedCount = 0;
    // Ownership and lending: see QZOption.cpp.
    struct Lending;
    std::unique_ptr<Lending> m_lending;
};
