/*
 * Checks how JobInfo::CreateJob turns a list of attributes into a JPJob, and what that job then
 * reports. MakeJob supplies the least a job needs, so a case names just the attributes it is
 * about. The tests read the job's flags, numbers and names, ask it which controls it refuses, and
 * look at the settings it gives out.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/jpmanager/jobs/JobInfo.h"
#include "tests/jp/core/PrintString.h"

#include <gtest/gtest.h>

namespace
{
/// A PDF job with a title, unless the attributes say otherwise.
std::shared_ptr<JPJob> MakeJob(KeyValues attributes, const String& user = L"admin",
                               const CJobData& server = {})
{
    // Fills up the function's own copy. A key that is present wins even when its value is empty,
    // which is how a case gets a job without a title.
    StrUtl::AppendSets({{"ID", "7"}, {"title", "Job"}, {"pdl", "pdf"}}, attributes, true);
    return JobInfo::CreateJob(0, attributes, user, server);
}

std::string GetKinds(const JPJob& job)
{
    // The order here fixes the order of words in the expected strings, and each name ends in a
    // space: a locked PCL job gives "read-only pcl ".
    const std::pair<bool, const char*> flags[] = {
        {job.m_bReadOnlyJob, "read-only "},
        {job.m_bPCLJob, "pcl "},
        {job.m_bTJMasterJob, "master "},
        {job.m_bTJ2Job, "second "},
        {job.m_bVDPJob, "variable "},
        {job.m_bImposedJob, "imposed "},
        {job.m_bLocalArchive, "local "},
        {job.m_bSPDMappingEnable, "mapping "},
        {job.m_bPDFTabJob, "tabs "},
        {job.m_bSchedulePrintingDisabled, "unscheduled "},
        {job.m_bTrimmerCrossProcess, "trimmed "},
    };
    std::string kinds;
    for (const auto& [set, name] : flags)
        if (set) kinds += name;
    return kinds;
}
}  // namespace

// Neighbouring cases differ in one point to show what decides. "pcl" counts but "PCL" does not. A
// memory raster locks a master job, but the same job with an empty title has no kind at all. An
// archive on the client is local unless it is also the server's internal one.
TEST(JobInfo, TellsTheKindOfAJob)
{
    // clang-format off
    const std::pair<KeyValues, const char*> kCases[] = {
        {{{"has disk raster?", "yes"}}, ""},
        {{{"pdl", "postscript"}}, "mapping "},
        {{{"pdl", "postscript"}, {"QZImpLayout", "2x1"}}, "imposed "},
        {{{"pdl", "PPML"}}, "variable "},
        {{{"QZVDPImpose", "Yes"}}, "variable "},
        {{{"pdl", "pcl"}, {"PCLJobReadOnly", "YES"}}, "read-only pcl "},
        {{{"pdl", "PCL"}, {"PCLJobReadOnly", "YES"}}, ""},
        {{{"QZCreateMaster", "None"}}, ""},
        {{{"QZCreateMaster", "formC3"}}, "master "},
        {{{"QZCreateMaster", "Letterhead"}}, "master second "},
        {{{"QZCreateMaster", "formC3"}, {"has memory raster?", "yes"}}, "read-only master "},
        {{{"QZCreateMaster", "formC3"}, {"has memory raster?", "yes"}, {"title", ""}}, ""},
        {{{"QZUseMaster", "formU3"}}, ""},
        {{{"QZMakeReadyState", "Planned"}}, "read-only "},
        {{{"status", "done printing"}}, "unscheduled "},
        {{{"status", "Archived"}, {"is archived on client?", "yes"}}, "read-only local "},
        {{{"status", "archived"}, {"is archived on client?", "yes"}, {"is server internal archive?", "yes"}},
         "read-only "},
        {{{"MM_A0_Type", "TabInsert"}}, "tabs "},
        {{{"pdl", "pcl"}, {"QZTrimmerCrossProcess", "true"}}, "pcl trimmed "},
    };
    // clang-format on
    for (const auto& [attributes, kinds] : kCases)
        EXPECT_EQ(GetKinds(*MakeJob(attributes)), kinds) << testing::PrintToString(attributes);

    // With this server flag, "formU3" still sets no kind, while another master name makes the job
    // a second one.
    CJobData server;
    server.m_bNoVDPImposeUIForTJ1 = true;
    EXPECT_EQ(GetKinds(*MakeJob({{"QZUseMaster", "formU3"}}, L"admin", server)), "");
    EXPECT_EQ(GetKinds(*MakeJob({{"QZUseMaster", "Letterhead"}}, L"admin", server)), "second ");
}

TEST(JobInfo, ReadsNumbersAndNames)
{
    // The original count wins unless it is 0, when "num pages" steps in. A lone 0 stays 0, and -1
    // means that neither attribute was given.
    const std::pair<KeyValues, int> kPageCounts[] = {
        {{{"OrigPageCount", "12"}, {"num pages", "10"}}, 12},
        {{{"OrigPageCount", "0"}, {"num pages", "10"}}, 10},
        {{{"OrigPageCount", "0"}}, 0},
        {{}, -1},
    };
    for (const auto& [attributes, pages] : kPageCounts)
        EXPECT_EQ(MakeJob(attributes)->m_iOriginalNumPages, pages);
    // Text that is not wholly a number counts as 0, not as its leading 1.
    EXPECT_EQ(MakeJob({{"device index", "1x"}})->m_iDevIndex, 0);
    EXPECT_EQ(MakeJob({{"title", ""}, {"utf8title", "Menu"}})->m_strName, L"Menu");
    // Both kinds of slash separate parts; the last part is kept and its blanks are trimmed.
    EXPECT_EQ(MakeJob({{"LP path", "/queues\\ Proofs "}})->GetLogicalPrinterName(), L"Proofs");
}

TEST(JPJob, ForbidsControlsByUserAndState)
{
    struct Case {
        KeyValues attributes;
        const char* user;
        const char* keyword;
        bool impose;
        bool admin;
        // Null when the control is allowed; EXPECT_STREQ treats two nulls as equal and a null as
        // different from any text.
        const wchar_t* refusal;
    };
    const KeyValues lockedPCL = {{"pdl", "pcl"}, {"PCLJobReadOnly", "yes"}};
    // The same user and keyword appear with different flags: the operator is refused "*A" only
    // with admin set, and an imposed job refuses it only without impose. A locked PCL job still
    // lets the copies change, an archived one does not.
    const Case kCases[] = {
        {{}, "admin", "*A", false, true, nullptr},
        {{}, "operator", "*A", false, true, L"missing access rights"},
        {{}, "operator", "*A", false, false, nullptr},
        {{}, "guest", "*num copies", true, false, L"missing access rights"},
        {{{"QZImpLayout", "1"}}, "admin", "*A", false, false, L"imposed job"},
        {{{"QZImpLayout", "1"}}, "admin", "*A", true, false, nullptr},
        {lockedPCL, "admin", "*num copies", false, false, nullptr},
        {lockedPCL, "admin", "*PageSize", false, false, L"read-only job"},
        {{{"pdl", "pcl"}, {"status", "archived"}}, "admin", "*num copies", false, false, L"archived job"},
    };
    for (const Case& c : kCases)
        EXPECT_STREQ(MakeJob(c.attributes, c.user)->GetRefusal(c.keyword, c.impose, c.admin), c.refusal)
            << "row " << &c - kCases;
}

TEST(JPJob, ChaptersOfAnImposedJobGoBackUnderTheirOwnKeys)
{
    const auto job = MakeJob({{"QZImpLayout", "1"},
                              {"Chapters", "2"},
                              {"ChaptersOn", "True"},
                              {"PageChapters", "5"},
                              {"PageChaptersOn", "True"}});
    // Inside the job, the 5 of PageChapters stands under the plain key, in the last setting but
    // one.
    EXPECT_EQ(job->m_szSettings.end()[-2], KeyValue("Chapters", "5"));
    // After the split, 5 goes out under PageChapters again and the job's other value, 2, under
    // Chapters.
    job->SplitImposeMixedMedia("QZImpLayout");
    EXPECT_EQ(StrUtl::GetValue(job->GetOutgoingSettings(), "PageChapters"), L"5");
    EXPECT_EQ(StrUtl::GetValue(job->GetOutgoingSettings(), "Chapters"), L"2");
}
