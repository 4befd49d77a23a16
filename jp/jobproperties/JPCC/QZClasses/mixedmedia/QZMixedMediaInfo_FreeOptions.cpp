#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <unordered_set>

namespace
{
constexpr wchar_t kDocumentDefaultKey[] = L"-1";

using OptionSet = std::unordered_set<const QZOption*>;

/// The options of the control that cannot stand beside `other`, which may be null. One look at the
/// constraints of that option, however many options the control has.
OptionSet FindExcludedOptions(const QZOptionControl& control, const QZOption* other)
{
    OptionSet excluded;
    if (!other) return excluded;
    const auto holds = [](const QZConstraint* constraint) {
        return constraint->m_enabled && constraint->GroupsHold();
    };
    const auto addBlocked = [&](const std::vector<QZConstraint*>& constraints) {
        for (const QZConstraint* constraint : constraints)
            if (holds(constraint)) excluded.insert(constraint->GetBlockedOption());
    };
    addBlocked(other->GetControlledConstraints());
    if (!other->IsOff()) addBlocked(other->m_control->GetControlledConstraints());

    for (const QZConstraint* constraint : other->GetConstraints()) {
        if (constraint->m_control != &control || !holds(constraint)) continue;
        if (constraint->m_option) {
            excluded.insert(constraint->m_option);
            continue;
        }
        // The control as a whole rules it out.
        for (const QZOption* option : control.GetOptions())
            if (!option->IsOff()) excluded.insert(option);
    }
    return excluded;
}

void RemoveOptionsWithout(const wxString& text, KeyValues& options)
{
    const auto lacksText = [&](const KeyValue& option) { return !option.key.Contains(text); };
    EraseIf(options, lacksText);
}
}  // namespace

int QZMixedMediaInfo::GetConstraintFreeControlOptionNames(const String& keyword, Strings& names,
                                                          Strings& keys, QZOption* extra,
                                                          bool familyTabTest) const
{
    const QZOptionControl* control = m_model ? m_model->FindOptionControl(keyword) : nullptr;
    if (!control) return kFailed;
    const bool isCatalog = keyword == Key::QZPCMID;
    const bool testsFamilies = isCatalog && familyTabTest && m_model->IsPCFamilySupported();
    const bool offersDefault = !isCatalog && !control->m_internal;

    const QZOptionControl* inUse = m_model->FindOptionControl(Key::QZMMInUse);
    const OptionSet noMixedMedia =
        FindExcludedOptions(*control, inUse ? inUse->GetOptionByOptionKeyword(kTrue) : nullptr);
    const OptionSet notForKind = FindExcludedOptions(*control, extra);

    const auto isBlocked = [&](const QZOption* option) {
        if (noMixedMedia.count(option) > 0) return true;
        if (!isCatalog)
            return notForKind.count(option) > 0 || option->IsOptionConstrained(nullptr, nullptr, nullptr);
        const int index = m_model->GetPaperCatalogItemIndex(option->m_key);
        if (testsFamilies) return index >= 0 && m_model->IsPCFamilyItemsConstrainedWithTab(index);
        // The catalog counts its entries from 1 here.
        return notForKind.count(option) > 0 ||
               (index >= 0 && m_model->IsPaperCatalogItemConstrained(index + 1));
    };

    std::vector<int> jobs;
    m_model->GetJobSelected(jobs);
    String current;
    control->GetCurrentOption(current);
    bool defaultIsFree = jobs.size() > 1 && IsUnknownSetting(current);
    std::vector<const QZOption*> offered;
    for (const QZOption* option : control->GetOptions()) {
        if (isBlocked(option)) continue;
        offered.push_back(option);
        defaultIsFree = defaultIsFree || option->m_key == current;
    }

    if (offersDefault && defaultIsFree) {
        names.insert(names.begin(), kDocumentDefault);
        keys.insert(keys.begin(), kDocumentDefaultKey);
    }
    for (const QZOption* option : offered) {
        names.push_back(option->m_name);
        keys.push_back(option->m_key);
    }
    return kOk;
}

int QZMixedMediaInfo::GetPDFTabMediaOptions(const String& keyword, KeyValues& options,
                                            bool engineTabShift) const
{
    Strings names;
    Strings keys;
    if (GetConstraintFreeControlOptionNames(keyword, names, keys, GetTabConstraintOption({}), false) != kOk)
        return kFailed;
    KeyValues offered;
    for (size_t i = 0; i < names.size(); ++i)
        offered.emplace_back(
            keys[i] == kDocumentDefaultKey && names[i] == kDocumentDefault ? String() : keys[i], names[i]);

    if (!engineTabShift && keyword == Key::QZEngTabShift) {
        if (HasKey(offered, kTrue)) offered = {{kTrue, kFalse}};
    } else if (engineTabShift && keyword == Key::QZMediaType) {
        RemoveOptionsWithout(L"Tab", offered);
    } else if (engineTabShift && keyword == Key::QZPCMID) {
        const auto isOtherMedia = [this](const KeyValue& entry) {
            KeyValues values;
            m_model->GetPaperCatalogItemPPDvalues(entry.key, values);
            const String media = StrUtl::GetValue(values, Key::QZMediaType);
            return !media.empty() && !media.Contains(L"Tab");
        };
        EraseIf(offered, isOtherMedia);
    }
    StrUtl::AppendSets(offered, options, false);
    return kOk;
}
