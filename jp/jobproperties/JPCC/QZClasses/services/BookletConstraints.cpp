/*
 * Parses the text of conditional booklet rules into pairs of keyword and option, and works out
 * from a job's current settings which of these pairs to release or enforce against each other.
 * `BookletRule` reads one text from left to right. `BookletCoverConstraints` takes lists of pairs
 * with a flag for each, splits off the preconditions once in its constructor, and tests them anew
 * in each call of `GetConstraints`.
 */
#include "BookletConstraints.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"

#include <algorithm>

namespace
{
constexpr size_t kExcludingPairs = 2;

/// Reads on behind each separator that it finds.
class RuleReader
{
public:
    explicit RuleReader(const String& text) : m_rest(text) {}

    /// False, and nothing read, without the separator.
    bool ReadTo(wchar_t separator, String& part)
    {
        const size_t end = m_rest.find(separator);
        if (end == String::npos) return false;
        part = m_rest.substr(0, end);
        m_rest = m_rest.substr(end + 1);
        return true;
    }
    void Skip(size_t count) { m_rest = m_rest.substr(count); }

private:
    String m_rest;
};
}  // namespace

BookletRule::BookletRule(const String& text)
{
    RuleReader reader(text);
    if (!reader.ReadTo(L'(', action)) return;
    reader.Skip(1);

    const auto add = [this](String keyword, const String& option) {
        StrUtl::AddPrefix(keyword, L'*');
        pairs.emplace_back(keyword, option);
    };
    String keyword;
    String option;
    // `conditions` is updated after each complete pair, so a defect leaves it at the number of
    // pairs read so far. In "a,b|c,d)) (e,f)" the second pass finds no "|", reads "d" up to the
    // ")" and ends the loop with 2.
    for (bool isLast = false; !isLast; conditions = pairs.size()) {
        if (!reader.ReadTo(L',', keyword)) return;
        isLast = !reader.ReadTo(L'|', option);
        if (isLast && !reader.ReadTo(L')', option)) return;
        add(keyword, option);
    }

    reader.Skip(2);
    String before;
    if (reader.ReadTo(L'(', before) && reader.ReadTo(L',', keyword) && reader.ReadTo(L')', option))
        add(keyword, option);
}

BookletCoverConstraints::BookletCoverConstraints(const std::vector<KeyValues>& rules,
                                                 const std::vector<bool>& coverFlags)
{
    for (size_t i = 0; i < std::min(rules.size(), coverFlags.size()); ++i) {
        Rule rule{rules[i], {}, coverFlags[i]};
        // With five pairs `count` is 3, and the reverse iterators copy the third, second and first
        // pair, in that order. With two pairs or fewer nothing is copied, and the rule applies
        // whatever the settings are.
        const size_t count = rule.pairs.size() - std::min(rule.pairs.size(), kExcludingPairs);
        // Perfect binding always applies.
        std::copy_if(rule.pairs.rend() - count, rule.pairs.rend(), std::back_inserter(rule.preconditions),
                     [](const KeyValue& pair) { return pair.key.find(L"Perfect") == String::npos; });
        m_rules.push_back(std::move(rule));
    }
}

void BookletCoverConstraints::GetPreconditionKeys(Strings& keys) const
{
    for (const Rule& rule : m_rules)
        for (const KeyValue& condition : rule.preconditions)
            if (!Has(keys, condition.key)) keys.push_back(condition.key);
}

void BookletCoverConstraints::GetConstraints(const KeyValues& current, KeyValues& first, KeyValues& second,
                                             std::vector<bool>& state) const
{
    const auto isCurrent = [&](const KeyValue& pair) {
        return StrUtl::GetValue(current, pair.key) == pair.value;
    };
    // Entries that the caller's lists already hold are compared too, so the three lists must come
    // in equally long. Swapped sides count as the same pair, but one with the other `enforce` is
    // added beside it.
    const auto add = [&](const KeyValue& x, const KeyValue& y, bool enforce) {
        for (size_t i = 0; i < first.size(); ++i) {
            const bool isSame = (first[i] == x && second[i] == y) || (first[i] == y && second[i] == x);
            if (isSame && state[i] == enforce) return;
        }
        first.push_back(x);
        second.push_back(y);
        state.push_back(enforce);
    };

    for (const Rule& rule : m_rules) {
        if (!std::all_of(rule.preconditions.begin(), rule.preconditions.end(), isCurrent)) continue;
        // A cover rule with four pairs yields six combinations, also of the "Perfect" pairs that
        // are no preconditions. Another rule yields one, and a single pair yields none.
        const size_t kept =
            rule.isForCover ? rule.pairs.size() : std::min(rule.pairs.size(), kExcludingPairs);
        for (auto x = rule.pairs.end() - kept; x != rule.pairs.end(); ++x)
            for (auto y = x + 1; y != rule.pairs.end(); ++y)
                add(*x, *y, !rule.isForCover);
    }
}
