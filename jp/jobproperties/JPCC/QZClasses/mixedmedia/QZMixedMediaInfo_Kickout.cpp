/*
 * Fills up the last set of tabs when the number of tabs is no multiple of the cuts in a set. The
 * public method works out how many tabs are left over, gathers the properties they share and
 * appends one range with these properties to the job form for each of them. After that it sets the
 * page of an imposed back cover, which has to come last because it needs the page number that the
 * loop ends on.
 */
#include "JobFormItems.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <algorithm>

namespace
{
/// Jobs come from elsewhere; a set of a billion tabs would use up the memory.
constexpr int kMostCuts = 999;

constexpr const wchar_t* kMediaKeys[] = {
    Key::PageSize,        Key::QZPrintSize,     Key::CustomPageSize, Key::CustomPrintSize, Key::InputSlot,
    Key::QZPCMID,         Key::QZPCName,        Key::QZMediaType,    Key::QZMediaWeight,   Key::QZMediaColor,
    Key::QZMediaHoleType, Key::QZMediaCoatType, Key::QZMediaPrinted, Key::QZDuplex};

bool IsMedia(const KeyValue& property)
{
    return std::any_of(std::begin(kMediaKeys), std::end(kMediaKeys),
                       [&](const wchar_t* key) { return property.key == key; });
}

/// What the entry says about its medium, as it stands in the job form.
Strings GetMedia(int entry, const KeyValues& jobForm)
{
    Strings media;
    const int end = QZMixedMediaInfo::FindLastPropArrayIndex(entry, jobForm);
    int m = 0;
    const int first = StrUtl::FindKey(jobForm, QZMixedMediaInfo::GetPropKey(entry, m), false);
    // A negative index, when the entry's first property is not found, leaves the list empty.
    for (int i = first; i >= 0 && i < end; ++i)
        if (IsMedia(JobForm::ReadProperty(jobForm[i].value))) media.push_back(jobForm[i].value);
    return media;
}

/// An imposed back cover stands on the last page that is printed.
void MoveImposedBackCover(int lastPage, KeyValues& jobForm)
{
    KeyValue* header = nullptr;
    for (KeyValue& item : jobForm) {
        if (QZMixedMediaInfo::IsPropKey(item.key, JobForm::kRangeNum)) {
            header = &item;
        } else if (header && item.value.StartsWith(L"ImposeMMBkCover")) {
            // The header is the last range key seen before the cover, and only the first such
            // cover is changed.
            header->value.Replace(L"-1", StrFmt::GetTxt(lastPage).wc_str(), true);
            return;
        }
    }
}
}  // namespace

void QZMixedMediaInfo::AddPDFKickoutMixedMedia(int tabCount, int cutsPerBank, int lastEntry, int lastTabEntry,
                                               const KeyValue& ejectTray, const String& pageCount,
                                               KeyValues& jobForm) const
{
    // The test for zero has to stand ahead of the remainder, which would otherwise divide by it.
    if (cutsPerBank <= 0 || cutsPerBank > kMostCuts || tabCount % cutsPerBank == 0 || ejectTray.key.empty())
        return;

    // Everything that one left-over tab is, from its first property to its last.
    Strings properties = {GetPropValue(Key::Type, L"TabKickout")};
    StrUtl::AppendKeys(GetMedia(lastTabEntry, jobForm), properties, false);
    if (!QZMMSetting::IsDocumentDefaultSetting(ejectTray.value))
        properties.push_back(GetPropValue(Key::QZOutputBin, ejectTray.value));
    wxArrayString finishing;
    m_settings->GetFinishKeys(finishing);
    for (const wxString& keyword : finishing) {
        String standard;
        // Every finishing keyword is written out with its PPD default, so the left-over tabs name
        // their own finishing.
        m_model->GetControlPPDDefault(keyword, standard);
        properties.push_back(GetPropValue(keyword, standard));
    }

    int page = LeadingInt(pageCount);
    // With 7 tabs and 5 cuts, 5 - 7 % 5 gives 3 left-over tabs; a page count of 12 puts them on
    // pages 12, 11 and 10.
    for (int left = cutsPerBank - tabCount % cutsPerBank; left > 0; --left) {
        jobForm.emplace_back(GetRangeKey(lastEntry), StrFmt::GetTxt(page--));
        int m = 0;
        for (const String& property : properties)
            jobForm.emplace_back(GetPropKey(lastEntry, m), property);
    }
    // In that example page is now 9, the page in front of the left-over tabs.
    MoveImposedBackCover(page, jobForm);
}
