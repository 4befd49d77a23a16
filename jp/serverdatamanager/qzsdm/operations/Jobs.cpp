// The list of the server's jobs, and the previews of one.
#include "Answers.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"

#include <cwchar>

namespace sdm
{
namespace
{
struct FlagRule {
    const wchar_t* attribute;
    /// Null: any.
    const wchar_t* value;
    unsigned long _SDMJobData::*field;
    unsigned long bit;
};

constexpr auto kFormat = &_SDMJobData::ulFormatFlags;
constexpr auto kStatus = &_SDMJobData::ulStatusFlags;

constexpr FlagRule kFlagRules[] = {
    {L"pdl", L"pdf", kFormat, SDM_JOB_PDF},
    {L"pdl", L"postscript", kFormat, SDM_JOB_POSTSCRIPT},
    {L"pdl", L"pcl", kFormat, SDM_JOB_PCL},
    {L"pdl", L"tiff", kFormat, SDM_JOB_TIFF},
    {L"pdl", L"vdp", kFormat, SDM_JOB_OTHER_FORMAT},
    {L"pdl", L"ppml", kFormat, SDM_JOB_OTHER_FORMAT},
    {L"pdl", L"unknown", kFormat, SDM_JOB_OTHER_FORMAT},
    {L"pdl", L"text", kFormat, SDM_JOB_OTHER_FORMAT},
    {L"QZImpLayout", nullptr, kFormat, SDM_JOB_IMPOSED},
    {L"status", L"done spooling", kStatus, SDM_JOB_SPOOLED},
    {L"status", L"done ripping", kStatus, SDM_JOB_PROCESSED},
    {L"status", L"done printing", kStatus, SDM_JOB_PRINTED},
    {L"status", L"held?", kStatus, SDM_JOB_PRINTED},
};

template <size_t size>
void CopyText(const String& text, wchar_t (&field)[size])
{
    std::wcsncpy(field, text.wc_str(), size - 1);
}

void SDM_FillOutLumetraData(const KeyValues& attributes, const String& id, _SDMJobData& job)
{
    CopyText(id, job.szJobID);
    for (const auto& [key, value] : attributes) {
        if (key == L"title") CopyText(value, job.szTitle);
        if (key == L"username") CopyText(value, job.szUserName);
        if (key == L"vexon") CopyText(value, job.szServerName);
        if (key == L"time") CopyText(value, job.szTime);
        if (key == L"date") CopyText(value, job.szDate);
        if (key == L"ID") CopyText(value, job.szJobID);
        if (key == L"size") job.lSize = LeadingNumber(value);
        if (key == L"PQM ID") job.lPQMID = LeadingNumber(value);
        if (IsOneOf(key, {L"has disk raster?", L"has disk raster", L"held"}))
            job.ulStatusFlags =
                value == L"no" ? job.ulStatusFlags & ~SDM_JOB_HELD : job.ulStatusFlags | SDM_JOB_HELD;
        for (const FlagRule& rule : kFlagRules)
            if (key == rule.attribute && (!rule.value || value == rule.value)) job.*rule.field |= rule.bit;
    }
}

/// For servers that do not tell the number. Fails when there is no page, or the connection goes meanwhile.
long CountPagesByProbing(const String& server, const String& job, long& pages)
{
    for (pages = 0;; ++pages)
        if (const long result = Processor().BlockDoesPreviewPageThumbnailPNGExist(server, job, pages))
            return pages == 0 || ap::IsConnectionLost(result) ? result : SDM_OK;
}

/// The server pads a two-sided job that has an odd number of pages.
bool EndsWithBlankPage(const String& server, const String& job)
{
    KeyValues attributes;
    if (Processor().BlockGetJobAttributes(server, job, attributes) != SDM_OK) return false;
    const String duplex = StrUtl::GetValue(attributes, L"QZDuplex");
    return !duplex.empty() && duplex != L"False" &&
           LeadingNumber(StrUtl::GetValue(attributes, L"OrigPageCount")) % 2 == 1;
}
}  // namespace

long GetServerJobList(CSDMToAP& session, _SDMJobDataList** jobs)
{
    Strings ids;
    if (const long result = Processor().BlockGetJobList(session.Server(), ids)) return result;
    auto list = MakeSDMBlock<_SDMJobDataList>(1, sdmMemJobDataList);
    list->pJobs = MakeSDMBlock<_SDMJobData>(ids.size()).release();
    list->ulCount = ids.size();
    for (size_t i = 0; i < ids.size(); ++i) {
        KeyValues attributes;
        const long result = Processor().BlockGetJobAttributes(session.Server(), ids[i], attributes);
        if (ap::IsConnectionLost(result)) return result;
        if (result == SDM_OK) SDM_FillOutLumetraData(attributes, ids[i], list->pJobs[i]);
    }
    *jobs = list.release();
    return SDM_OK;
}

long GetPreviewPagesCount(CSDMToAP& session, const wchar_t* job, long* count)
{
    long pages = 0;
    if (Processor().BlockGetPreviewPagesCount(session.Server(), job, pages) != SDM_OK || pages < 1)
        if (const long result = CountPagesByProbing(session.Server(), job, pages)) return result;
    *count = pages % 2 == 0 && EndsWithBlankPage(session.Server(), job) ? pages - 1 : pages;
    return SDM_OK;
}

long GetPreviewPageThumbnailPNG(CSDMToAP& session, const wchar_t* job, long page, wchar_t** path,
                                int* rotation)
{
    String file = *path;
    const bool given = !file.empty();
    const long result =
        Processor().BlockGetPreviewPageThumbnailPNG(session.Server(), job, page, file, *rotation);
    return result || given ? result : Store(file, path);
}

long GetJobType(CSDMToAP& session, unsigned long, const wchar_t* job, int* type)
{
    return Processor().BlockGetJobType(session.Server(), job, *type);
}

long DeletePageDataFiles(CSDMToAP& session, const wchar_t* job)
{
    return Processor().BlockDeletePageDataFiles(session.Server(), job);
}
}  // namespace sdm
