#include "JobInfo.h"

#include "JobForm.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>

namespace
{
constexpr const wchar_t* kVariableDataLanguages[] = {L"ppml", L"vps", L"vipp", L"vpc", L"qdm", L"pdf/vt"};

/// In any letter case.
bool Is(const KeyValues& attributes, const String& key, const wchar_t* value)
{
    return GetAttribute(attributes, key).CompareNoCase(value) == 0;
}

int ReadPageCount(const KeyValues& attributes)
{
    const String original = GetAttribute(attributes, L"OrigPageCount");
    const String current = GetAttribute(attributes, Attribute::PageCount);
    if (WholeInt(original) <= 0 && !current.empty()) return WholeInt(current);
    return original.empty() ? -1 : WholeInt(original);
}

void ReadState(JPJob& job, const KeyValues& attributes)
{
    job.m_strJobStatus = GetAttribute(attributes, Attribute::Status);
    job.m_bArchived = Is(attributes, Attribute::Status, L"archived");
    job.m_bLocalArchive = job.m_bArchived && !Is(attributes, L"is server internal archive?", L"yes") &&
                          Is(attributes, L"is archived on client?", L"yes");
    if (job.m_bLocalArchive) job.m_strLocalArchivePath = GetAttribute(attributes, L"archive path");

    // A job that has gone to planning is no longer ours to change.
    job.SetReadyToPlan(JobInfo::IsJobMakeReadyStateNotReadyToPlan(attributes));
    job.m_bReadOnlyJob = job.m_bArchived || !job.IsReadyToPlan();
}

/// What only a real job has; the settings of a virtual printer or a preset come without a title.
void ReadDocumentKind(JPJob& job, const KeyValues& attributes, bool master, bool secondGeneration)
{
    job.m_bTJ2Job = job.m_bTJDisabled = secondGeneration;
    job.m_bTJMasterJob = master;
    job.m_bVDPJob = JobInfo::IsVDPJob(job.m_strType, Is(attributes, L"QZVDPImpose", L"yes"));
    job.m_bRippedJob = JobInfo::IsRippedJob(attributes);
    job.m_bReadOnlyJob |= job.m_bRippedJob && master;
    job.m_bDoneSpooling = Is(attributes, Attribute::Status, L"done spooling");
}

void ReadKind(JPJob& job, const KeyValues& attributes, const CJobData& server)
{
    bool master =
        Is(attributes, L"is tessel master?", L"yes") || JobInfo::IsTesselJob(attributes, Key::QZCreateMaster);
    const bool secondGeneration = JobInfo::IsTessel2Job(attributes, master);
    job.m_bSchedulePrintingDisabled =
        server.m_bSchedulePrintDisabled || Is(attributes, Attribute::Status, L"done printing");
    job.m_bVDPForTJ1 = !server.m_bNoVDPImposeUIForTJ1;
    if (!job.m_strName.empty()) ReadDocumentKind(job, attributes, master, secondGeneration);

    job.m_bMMDisabled = master;
    job.m_bImposedJob = HasKey(attributes, Attribute::ImposeLayout);
    job.m_bS2REnabled =
        job.m_strName.empty() || job.m_strID.empty() || JobInfo::IsPostcriptOrPDFJob(job.m_strType);
    job.m_bSPDMappingEnable = !job.m_bReadOnlyJob && !job.m_bImposedJob && JobInfo::IsSPDJob(job.m_strType);
}
}  // namespace

std::shared_ptr<JPJob> JobInfo::CreateJob(int sessionId, const KeyValues& given, const String& userName,
                                          const CJobData& jobData)
{
    KeyValues attributes = given;
    RemoveStars(attributes);
    String title = GetAttribute(attributes, L"title");
    if (title.empty()) title = GetAttribute(attributes, L"utf8title");
    auto job = std::make_shared<JPJob>(sessionId, GetAttribute(attributes, L"ID"), title,
                                       GetAttribute(attributes, L"pdl"),
                                       WholeInt(GetAttribute(attributes, L"device index")));
    job->m_strDeviceName = GetAttribute(attributes, L"device name");
    job->m_bGuestJob = userName == L"guest";
    job->m_bOperatorJob = userName == L"operator";
    job->m_bAdminJob = userName == L"admin";

    ReadState(*job, attributes);
    job->m_bPCLJob = IsPCLJob(job->m_strType);
    if (job->m_bPCLJob) {
        job->m_bReadOnlyJob |= Is(attributes, L"PCLJobReadOnly", L"yes");
        job->m_bPCLOwnerInfoEditable = jobData.m_bPCLOwnerInfoEnabled;
    } else {
        ReadKind(*job, attributes, jobData);
    }

    job->m_iOriginalNumPages = ReadPageCount(attributes);
    job->m_bTrimmerCrossProcess = Is(attributes, L"QZTrimmerCrossProcess", kTrue);
    job->m_bPDFTabJob = GetAttribute(attributes, L"MM_A0_Type") == L"TabInsert";
    job->m_szEntries = GetRecords(attributes);
    job->m_szSettings = std::move(attributes);
    job->MergeImposeMixedMedia(Attribute::ImposeLayout);
    return job;
}

bool JobInfo::IsRippedJob(const KeyValues& attributes)
{
    return Is(attributes, L"has disk raster?", L"yes") || Is(attributes, L"has memory raster?", L"yes");
}

bool JobInfo::IsTesselJob(const KeyValues& attributes, const String& masterKeyword)
{
    const String master = GetAttribute(attributes, masterKeyword);
    return IsDefinite(master) && master.CompareNoCase(L"None") != 0;
}

bool JobInfo::IsTessel2OptionKey(const String& value, const String& prefix)
{
    return !value.empty() && value != L"None" && value.Left(prefix.length()).CmpNoCase(prefix) != 0;
}

bool JobInfo::IsTessel2Job(const KeyValues& attributes, bool& master)
{
    const bool creates = IsTessel2OptionKey(GetAttribute(attributes, Key::QZCreateMaster), L"formC");
    if (!creates && !IsTessel2OptionKey(GetAttribute(attributes, Key::QZUseMaster), L"formU")) return false;
    master = creates;
    return true;
}

bool JobInfo::IsJobMakeReadyStateNotReadyToPlan(const KeyValues& attributes)
{
    const String state = GetAttribute(attributes, Key::QZMakeReadyState);
    return state.empty() || state.CompareNoCase(L"NotReadyToPlan") == 0;
}

bool JobInfo::IsPostcriptOrPDFJob(const String& pdl)
{
    return pdl == L"postscript" || pdl == L"pdf";
}

bool JobInfo::IsPCLJob(const String& pdl)
{
    return pdl == L"pjl" || pdl == L"pcl";
}

bool JobInfo::IsSPDJob(const String& pdl)
{
    return pdl == L"postscript" || pdl.CompareNoCase(L"vipp") == 0 || pdl.CompareNoCase(L"vps") == 0;
}

bool JobInfo::IsVDPJob(const String& pdl, bool postscriptAndPDF)
{
    return (postscriptAndPDF && IsPostcriptOrPDFJob(pdl)) ||
           std::any_of(std::begin(kVariableDataLanguages), std::end(kVariableDataLanguages),
                       [&](const wchar_t* language) { return pdl.CompareNoCase(language) == 0; });
}
