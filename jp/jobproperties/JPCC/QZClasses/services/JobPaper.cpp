#include "JobPaper.h"

#include "PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"

KeyValue GetPaperOfJob(const QZControlInfo& model, int job, const String& ofMany)
{
    KeyValue paper(model.GetPaperSizeKey(), model.GetSetting(model.GetPaperSizeKey(), job));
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
