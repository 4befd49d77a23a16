// Booklet constraints that hold only under conditions: "*QZBookExtraConditions" of the printer description.
#pragma once

#include "jp/core/String.h"

#include <vector>

/// One rule: `action(( keyword,option|keyword,option)) (keyword,option)`. The last pair may be missing.
struct BookletRule {
    /// A defect ends the reading; what was read before it counts.
    explicit BookletRule(const String& text);

    String action;
    KeyValues pairs;
    /// The pairs before the last, separate one.
    size_t conditions = 0;
};

/// Which constraints the cover settings of a booklet release or enforce. The last two pairs of a rule exclude
/// each other; those before them are its preconditions.
class BookletCoverConstraints
{
public:
    /// A rule with the cover flag releases the constraints among all its pairs, another one enforces the one
    /// between its last two.
    BookletCoverConstraints(const std::vector<KeyValues>& rules, const std::vector<bool>& coverFlags);

    bool IsEmpty() const { return m_rules.empty(); }
    /// Appends the keywords that decide which rules apply, once each.
    void GetPreconditionKeys(Strings& keys) const;
    /// Appends (first, second, enforce) for each pair of options that an applying rule names.
    void GetConstraints(const KeyValues& current, KeyValues& first, KeyValues& second,
                        std::vector<bool>& state) const;

private:
    struct Rule {
        KeyValues pairs;
        KeyValues preconditions;
        bool isForCover;
    };
    std::vector<Rule> m_rules;
};
