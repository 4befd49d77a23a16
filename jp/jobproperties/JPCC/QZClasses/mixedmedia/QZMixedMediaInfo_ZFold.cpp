/*
 * Fits page sizes to sheets that may be folded in a Z. MatchZFoldSizes cuts a list of size names
 * down to the current size and, if the folder can do it, to sizes with one side doubled. It also
 * replaces the model's map of custom sizes, so a caller that still needs the old map must save it
 * first. ResetZFoldMizedMedia goes through the entries of a job and drops page sizes that are
 * neither the job's own nor its folded one.
 */
#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <cstdlib>

namespace
{
/// Hundredths of a point become the text of a custom size.
String SizeText(long width, long height)
{
    return StrFmt::GetTxt(width / 100.0) + L" " + StrFmt::GetTxt(height / 100.0);
}
}  // namespace

void QZMixedMediaInfo::MatchZFoldSizes(const String& keyword, Strings& names)
{
    const String current = m_model->GetSetting(keyword);
    String currentName;
    m_model->GetControlOptionNameFromKey(keyword, current, currentName, kSelectedJobs);
    long width = 0;
    long height = 0;
    // Without dimensions, names and the map of custom sizes stay as they were.
    if (m_model->GetPaperSizeDimension(current, width, height, L"Point") != kOk) return;

    const auto setCustomSize = [&](long customWidth, long customHeight) {
        const String text = SizeText(customWidth, customHeight);
        String display;
        m_model->GetControlOptionNameFromKey(m_model->GetCustomPageSizeKey(), text, display, kSelectedJobs);
        // The map is replaced, not extended, and then holds just this one size.
        m_model->m_szCustomPageSizeMaps = {{display, text}};
        return display;
    };

    const QZOptionControl* fold = m_model->FindOptionControl(Key::QZFold);
    const String foldOption = m_model->GetSetting(Key::QZFoldOpt);
    const bool hasFolder = !foldOption.empty() && foldOption.CompareNoCase(kFalse) != 0;
    if (m_model->m_strOEM.CompareNoCase(L"VYX") != 0 || !hasFolder || !fold ||
        !fold->GetOptionByOptionKeyword(L"HalfZFold")) {
        // Without a half Z fold the current size is the only choice left.
        names = {currentName};
        setCustomSize(width, height);
        return;
    }

    const bool custom = current == m_model->GetCustomPageSizeOptionKey();
    // A page of 61200 by 79200 becomes 61200 by 158400 if it is fed by the short edge, and 122400
    // by 79200 if not.
    const bool shortEdge = custom ? width > height : m_model->IsPaperShortEdgeFeed(current);
    (shortEdge ? height : width) *= 2;
    const auto isOtherSize = [&](const String& name) {
        String key;
        long otherWidth = 0;
        long otherHeight = 0;
        m_model->GetControlOptionKeyFromName(keyword, name, key, kSelectedJobs, 0);
        return m_model->GetPaperSizeDimensionWithFeed(key, otherWidth, otherHeight, L"Point") != kOk ||
               std::labs(width - otherWidth) > kSheetTolerance ||
               std::labs(height - otherHeight) > kSheetTolerance;
    };
    // The current size has to be added after this step, which compares with the doubled sheet and
    // would take it out again.
    EraseIf(names, isOtherSize);
    if (!custom) names.push_back(currentName);
    names.push_back(setCustomSize(width, height));
}

void QZMixedMediaInfo::ResetZFoldMizedMedia(int* indexes, int job)
{
    if (!m_settings) return;
    // The selected jobs come first, each in a call of its own; then the method goes on with the
    // current data.
    if (job < 0) {
        std::vector<int> selected;
        m_model->GetJobSelected(selected);
        for (const int one : selected)
            ResetZFoldMizedMedia(indexes, one);
    }

    KeyValue pageSize(Key::PageSize);
    if (job < 0)
        m_model->GetControlCurrentSetting(pageSize.key, pageSize.value);
    else
        m_model->GetJobControlSetting(job, pageSize);
    if (IsUnknownSetting(pageSize.value)) return;
    String foldedSize;
    bool isDocumentSize = false;
    m_settings->m_finishing.GetZFoldPPDSheetSizeInfo(pageSize.value, foldedSize, &isDocumentSize);

    for (QZMMSetting& entry : m_settings->GetSettingData(job)->m_entries) {
        const String size = entry.GetProperty(Key::PageSize);
        if (size.empty() || QZMMSetting::IsDocumentDefaultSetting(size) || size == foldedSize ||
            size == pageSize.value)
            continue;
        // The dimensions of a custom size have a key of their own and must go together with the
        // page size.
        StrUtl::DeleteSet(entry.m_properties, Key::PageSize, false);
        StrUtl::DeleteSet(entry.m_properties, m_model->GetCustomPageSizeKey(), false);
    }
}
