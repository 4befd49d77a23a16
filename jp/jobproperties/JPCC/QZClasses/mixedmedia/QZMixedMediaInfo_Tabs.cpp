/*
 * Decides which page sizes, media and options belong to tabs, and asks the model's constraints
 * where a name does not tell. GetInsertionOption looks up an option of the insertion type, and
 * GetTabConstraintOption builds on it to find the option that stands for tabs. IsTabPageSize
 * consults the insertion type and the tab shift itself and serves GetDefaultTabPageSize as its
 * filter.
 */
#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <cstdlib>

namespace
{
/// Tab sizes whose names do not end in "Tab".
constexpr const wchar_t* kTabSizes[] = {L"9x11", L"A4TabThreeEightsInch"};

/// Heights that differ by less than half a point are the same.
constexpr long kSameHeight = 49;

bool IsNamedTab(const String& size)
{
    const auto isSize = [&](const wchar_t* name) { return size == name; };
    // "LetterTab" has 9 characters with Tab at 6, so it passes. The length test comes first to
    // keep the subtraction from going below zero, and it leaves out the bare word.
    return std::any_of(std::begin(kTabSizes), std::end(kTabSizes), isSize) ||
           (size.length() > 3 && size.find(L"Tab") == size.length() - 3);
}

QZOption* FindOption(const QZControlInfo* model, const KeyValue& pair)
{
    const QZOptionControl* control = model ? model->FindOptionControl(pair.key) : nullptr;
    return control ? control->GetOptionByOptionKeyword(pair.value) : nullptr;
}
}  // namespace

QZOption* QZMixedMediaInfo::GetInsertionOption(const String& key) const
{
    return FindOption(m_model, {Key::QZMMInsType, key});
}

QZOption* QZMixedMediaInfo::GetTabConstraintOption(const String& keyword) const
{
    // The tab shift stands in only for page sizes, and only when the insertion type has no Tab
    // option.
    if (QZOption* tab = GetInsertionOption(L"Tab")) return tab;
    return keyword == Key::PageSize ? FindOption(m_model, {Key::QZMMTabShift, kTrue}) : nullptr;
}

int QZMixedMediaInfo::SetControlInsertionType(const String& value, bool constraintsOn)
{
    // The constraints are switched only after the value was accepted, so a refusal leaves them as
    // they were.
    if (m_model->SetControlSetting(Key::QZMMInsType, value) < 0) return kFailed;
    m_model->SetControlConstraintEnabled(Key::QZMMInsType, constraintsOn);
    return kOk;
}

bool QZMixedMediaInfo::IsEngineTabShift(const Strings& keywords) const
{
    // An empty list asks about the properties of tab pages instead, and a failure to get them
    // counts as no.
    if (!keywords.empty()) return Has(keywords, Key::QZEngTabShift);
    Strings tabPages;
    return GetProperties(MM_TAB_PAGE_RANGE, tabPages) == kOk && IsEngineTabShift(tabPages);
}

bool QZMixedMediaInfo::IsTabPageSize(const KeyValue& pageSize) const
{
    if (IsNamedTab(pageSize.value)) return true;

    // What forbids other page sizes on tabs allows this one.
    const QZControl* sizes = m_model->FindQZControlFromKeyword(pageSize.key);
    const String customSize = m_model->GetCustomPageSizeOptionKey();
    const auto isOrdinarySize = [&](const QZControl* control, const QZOption* option) {
        // A constraint that names no option concerns the whole control and so counts as one on
        // ordinary sizes.
        return control && control == sizes && !(option && option->HasKeyword(customSize));
    };
    const auto rulesOutSizes = [&](const QZOption* option) {
        const auto& by = option->GetConstraints();
        const auto& of = option->GetControlledConstraints();
        // The option can hold the constraint itself or stand at its other end, so both lists are
        // searched.
        return std::any_of(by.begin(), by.end(),
                           [&](const QZConstraint* constraint) {
                               return isOrdinarySize(constraint->m_control, constraint->m_option);
                           }) ||
               std::any_of(of.begin(), of.end(), [&](const QZConstraint* constraint) {
                   const QZOption* blocked = constraint->GetBlockedOption();
                   return blocked && isOrdinarySize(blocked->m_control, blocked);
               });
    };
    for (const KeyValue& pair : {KeyValue(Key::QZMMInsType, L"Tab"), KeyValue(Key::QZMMTabShift, kTrue)}) {
        const QZOption* option = FindOption(m_model, pair);
        if (!option || !rulesOutSizes(option)) continue;
        bool blocked = false;
        // The first option that rules out sizes decides. The tab shift is asked only if the
        // insertion type has no Tab option or says nothing about sizes.
        return m_model->IsControlOptionConstrainedByOption(pageSize, pair, blocked) == kOk && !blocked;
    }
    return false;
}

String QZMixedMediaInfo::GetDefaultTabPageSize(int height) const
{
    Strings sizes;
    m_model->GetControlOptionKeys(Key::PageSize, sizes);
    String first;
    for (const String& size : sizes) {
        if (!IsTabPageSize({Key::PageSize, size})) continue;
        long sizeWidth = 0;
        long sizeHeight = 0;
        m_model->GetPaperSizeDimension(size, sizeWidth, sizeHeight, L"Point");
        // For a height of 79200, a size of 79249 matches and one of 79250 does not.
        if (std::labs(sizeHeight - height) <= kSameHeight) return size;
        if (first.empty()) first = size;
    }
    // Without a match by height the first tab size serves; an empty string means that there is
    // none.
    return first;
}

String QZMixedMediaInfo::GetDefaultTabMedia() const
{
    Strings media;
    m_model->GetControlOptionKeys(Key::QZMediaType, media);
    const auto tabStock =
        std::find_if(media.begin(), media.end(), [](const String& key) { return key.Contains(L"Tabstock"); });
    // The first matching medium in the order of the model wins, and an empty string means no
    // match.
    return tabStock == media.end() ? String() : *tabStock;
}
