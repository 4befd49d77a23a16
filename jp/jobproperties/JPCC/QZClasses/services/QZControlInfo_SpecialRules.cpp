#include "BookletConstraints.h"
#include "ConstraintCopies.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <utility>

namespace
{
/// The conditions that name an option; others are passed over.
template <typename Iterator>
QZConstraint::Group GetConditions(const QZControlInfo& model, Iterator begin, Iterator end)
{
    QZConstraint::Group group;
    for (; begin != end; ++begin) {
        QZOptionControl* control = model.FindOptionControl(begin->key);
        QZOption* option = control ? control->GetOptionByOptionKeyword(begin->value) : nullptr;
        if (option) group.push_back({control, option});
    }
    return group;
}

/// The constraint by which the first pair blocks the second; null when there is none.
QZConstraint* FindConstraint(const QZControlInfo& model, const KeyValue& controlling, const KeyValue& blocked)
{
    const QZOptionControl* control = model.FindOptionControl(blocked.key);
    const QZOption* option = control ? control->GetOptionByOptionKeyword(blocked.value) : nullptr;
    return option ? option->GetConstraintPtr(controlling) : nullptr;
}

/// The user has chosen something else than the description's default.
/// Not that of a unit that the printer lacks.
bool IsChosen(const QZControlInfo& model, const String& keyword)
{
    const String current = model.GetSetting(keyword);
    String standard;
    model.GetControlPPDDefault(keyword, standard);
    return !IsUnknownSetting(current) && current.CompareNoCase(standard.wc_str()) != 0 &&
           !model.IsControlHidden(keyword);
}
}  // namespace

// ---------------------------------------------------------------------- Rules of the description

int QZControlInfo::HandleSpecialConstraints()
{
    std::vector<KeyValues> coverRules;
    std::vector<bool> coverFlags;
    for (const KeyValue& option : m_szQZSpecialOptions) {
        if (option.key != Key::QZBookExtraConditions) continue;
        const BookletRule rule(option.value);
        if (rule.pairs.empty()) continue;
        if (rule.action == L"add-for-mixedmedia") {
            AddExtraMixedMediaActiveConstraints(rule.pairs, static_cast<int>(rule.conditions));
        } else if (rule.action == L"remove-for-body") {
            AddExtraActiveConstraints(rule.pairs);
        } else {
            coverRules.push_back(rule.pairs);
            coverFlags.push_back(rule.action == L"add-for-cover");
        }
    }
    SetBookLetCoverDynamicConstraintsTable(coverRules, coverFlags);
    return kOk;
}

int QZControlInfo::AddExtraActiveConstraints(const KeyValues& pairs)
{
    if (pairs.size() < 2) return kFailed;
    const KeyValue& a = pairs[pairs.size() - 2];
    const KeyValue& b = pairs.back();
    bool blocked = false;
    if (IsControlOptionConstrainedByOption(a, b, blocked) != kOk) return kFailed;
    if (!blocked && AddConstraint(a, b, true, false) != kOk) return kFailed;

    const bool resolvable = a.key != Key::QZBookCoverInType && b.key != Key::QZBookCoverInType;
    const QZConstraint::Group conditions = GetConditions(*this, pairs.begin(), pairs.end() - 2);
    for (QZConstraint* constraint : {FindConstraint(*this, a, b), FindConstraint(*this, b, a)}) {
        if (!constraint) continue;
        constraint->m_resolvable = resolvable;
        constraint->SetExtraActives(conditions);
    }
    return kOk;
}

int QZControlInfo::AddExtraMixedMediaActiveConstraints(const KeyValues& pairs, int conditions)
{
    const auto middle = pairs.begin() + std::clamp(conditions, 0, static_cast<int>(pairs.size()));
    m_szExtraConstraintConditions.insert(m_szExtraConstraintConditions.end(), pairs.begin(), middle);
    m_szConstraintControlOptions.insert(m_szConstraintControlOptions.end(), middle, pairs.end());
    return kOk;
}

void QZControlInfo::CreateBookletCoverInTypeConstraints()
{
    KeyValues others = m_szExtraConstraintConditions;
    StrUtl::DeleteSet(others, Key::QZBookCoverInType, false);
    const QZConstraint::Group conditions = GetConditions(*this, others.begin(), others.end());

    for (const KeyValue& target : m_szConstraintControlOptions) {
        for (const KeyValue& type : m_szExtraConstraintConditions) {
            if (type.key != Key::QZBookCoverInType) continue;
            // One that holds without conditions already says more.
            const QZConstraint* present = FindConstraint(*this, type, target);
            if (present && !present->m_useGroups) continue;
            AddConstraint(type, target, false, false);
            if (QZConstraint* constraint = FindConstraint(*this, type, target)) {
                constraint->m_resolvable = false;
                constraint->SetExtraActives(conditions);
            }
        }
    }
}

// ---------------------------------------------------------------------- Booklet covers

void QZControlInfo::SetBookLetCoverDynamicConstraintsTable(const std::vector<KeyValues>& rules,
                                                           const std::vector<bool>& coverFlags)
{
    m_bookletCoverConstraints = std::make_unique<BookletCoverConstraints>(rules, coverFlags);
}

void QZControlInfo::GetPreConditionKeyValues(KeyValues& out) const
{
    if (!m_bookletCoverConstraints) return;
    Strings keys;
    m_bookletCoverConstraints->GetPreconditionKeys(keys);
    for (const String& key : keys) {
        if (HasKey(out, key)) continue;
        const String current = GetSetting(key);
        out.emplace_back(key, current);
    }
}

int QZControlInfo::GetBookletCoverDynamicConstraints(KeyValues& first, KeyValues& second,
                                                     std::vector<bool>& state) const
{
    if (!m_bookletCoverConstraints || m_bookletCoverConstraints->IsEmpty()) return kFailed;
    KeyValues current;
    GetPreConditionKeyValues(current);
    m_bookletCoverConstraints->GetConstraints(current, first, second, state);
    // Without an option: the constraint handling of the whole control is switched off.
    for (const wchar_t* keyword : {Key::InputSlot, Key::QZDuplex}) {
        first.emplace_back(keyword);
        second.emplace_back();
        state.push_back(false);
    }
    return kOk;
}

// ---------------------------------------------------------------------- Finishing

void QZControlInfo::AddSaddleConstraints()
{
    const QZOptionControl* crease = FindOptionControl(Key::QZCrease);
    const QZOptionControl* dummy = FindOptionControl(Key::QZDummyCrease);
    const QZOption* saddle = crease ? crease->GetOptionByOptionKeyword(L"Saddle") : nullptr;
    QZOption* follower = dummy ? dummy->GetOptionByOptionKeyword(kTrue) : nullptr;
    if (saddle && follower) CopyConstraints(*saddle, *follower);
}

void QZControlInfo::HandleConstraintsForQT861()
{
    if (!FindQZControlFromKeyword(Key::QZTUProfileBody) && !FindQZControlFromKeyword(Key::QZTUProfileCover))
        return;
    const bool release = IsChosen(*this, Key::QZTUProfileBody) || IsChosen(*this, Key::QZTUProfileCover);
    // Constraints that are off for another reason stay so.
    if (std::exchange(m_isPaperReleased, release) == release) return;
    SetControlConstrainedControlsEnabled(GetPaperSizeKey(), release);
}
