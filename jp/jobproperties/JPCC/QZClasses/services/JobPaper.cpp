/*
 * Finds the paper of a job, measures it, and moves page sizes between the keyword forms in
 * `PageSizeForms.h`. `GetPaperOfJob` gives the pair that `MeasurePaperOfJob` can take, while
 * `UsePaperKeysOf` brings a list of settings into the model's form by way of `RenamePageSize`.
 */
#include "JobPaper.h"

#include "PageSizeForms.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"

KeyValue GetPaperOfJob(const QZControlInfo& model, int job, const String& ofMany)
{
    KeyValue paper(model.GetPaperSizeKey(), model.GetSetting(model.GetPaperSizeKey(), job));
    // This comes before the comparison below, so `ofMany` can itself refer to the page size.
    if (IsUnknownSetting(paper.value)) paper.value = ofMany;
    if (paper.value != kSameAsPageSize) return paper;
    return {kPageSize.size, model.GetSetting(kPageSize.size, job)};
}

bool MeasurePaperOfJob(const QZControlInfo& model, int job, const KeyValue& paper, long& width, long& height)
{
    const QZCustomSizeInfo* customSize = model.FindCustomSizeInfo(paper);
    const String size = customSize ? customSize->GetSizeString(L" ", L"Point", job) : paper.value;
    return model.GetPaperSizeDimension(size, width, height, L"Point") == kOk;
}

void RenamePageSize(KeyValues& settings, const PageSizeForm& from, const PageSizeForm& to)
{
    if (!HasKey(settings, from.size)) return;
    StrUtl::DeleteSet(settings, to.size, false);
    StrUtl::DeleteSet(settings, to.customSize, false);
    // The index is looked up after the deletions, which can shift the entries.
    KeyValue& size = settings[StrUtl::FindKey(settings, from.size, false)];
    size.key = to.size;
    if (size.value.CompareNoCase(from.customOption) == 0) size.value = to.customOption;
    const int customSize = StrUtl::FindKey(settings, from.customSize, false);
    if (customSize >= 0) settings[customSize].key = to.customSize;
}

void UsePaperKeysOf(const QZControlInfo& model, KeyValues& settings)
{
    const bool usesPrintSize = model.GetPaperSizeKey() == kPrintSize.size;
    const PageSizeForm& own = usesPrintSize ? kPrintSize : kPageSize;
    const PageSizeForm& other = usesPrintSize ? kPageSize : kPrintSize;

    // With both, the job prints on the print size, unless that leaves it to the page size.
    const String printSize = StrUtl::GetValue(settings, kPrintSize.size);
    const bool hasPrintSize = !printSize.empty() && printSize != kSameAsPageSize &&
                              !QZMMSetting::IsDocumentDefaultSetting(printSize);
    // With a print size "A3" and a page size "A4", a model that uses the page size ends with "A3"
    // under `PageSize`. If the print size is "SameAsPageSize" and the model uses print sizes, "A4"
    // moves to `QZPrintSize`.
    if (hasPrintSize != usesPrintSize) RenamePageSize(settings, other, own);
    StrUtl::DeleteSet(settings, other.size, false);
    StrUtl::DeleteSet(settings, other.customSize, false);
}
