/*
 * Calls the job functions of a connected session and then looks at the sample server's own files
 * to see what really arrived. Most of the tests save settings: the session stores the attributes,
 * then sends or deletes the imposition file that belongs to the job, and takes the attributes back
 * when a later step fails. Faults are set for single server functions, with -4 ending the call and
 * -9 being treated as a lost connection. The remaining tests cover actions, the job list, new
 * jobs, single queries and previews.
 */
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/qzsdm/api/Entry.h"
#include "jp/serverdatamanager/qzsdm/memory/UntouchedEntries.h"
#include "jp/serverdatamanager/qzsdm/operations/Operations.h"
#include "tests/jp/serverdatamanager/qzsdm/TestSession.h"

#include <fstream>

namespace
{
class Jobs : public ConnectedTest
{
protected:
    // Sends the settings through the table slot as a host would. The temporary list lives until
    // the call has returned.
    long Save(const wchar_t* job, const KeyValues& settings)
    {
        return table.PrintSave(owner, job, MakeSDMList(settings).get());
    }
    std::string Status(const char* job) const { return server.JobAttribute(job, "status"); }

    // Writes a file on the client's side and returns its path. A second call with the same name
    // replaces the content, which the template tests use.
    String LocalFile(const char* name, const char* content) const
    {
        std::ofstream(server.Local(name)) << content;
        return platform::ToText(server.Local(name));
    }

    const std::string impositionFile = "files/not-scsi0/spool/jobconf/job101.impinfo";
    const std::string pageData = "files/not-scsi0/spool/jobconf/vdpimpose/pageinfo_dir_101/page1";
};
}  // namespace

TEST_F(Jobs, ASaveReplacesNumberedEntriesAndLeavesTheRest)
{
    // ChaptersOnce merely begins like the entry Chapters, which has to go. It must stay, so names
    // have to be matched as a whole and not by their beginning.
    server.Patch("jobs.json", R"({"102": {"attributes": {"ChaptersOnce": "kept", "SlipSheet_1": "x",
                                                         "PadCover_Type": "x", "QZSPD_PCMID3": "x"}}})");
    ASSERT_EQ(Save(L"102", {KeyValue(L"RangeNum0", L"3"), KeyValue(L"RangeProp0_0", L"QZPCMID:11"),
                            KeyValue(L"Notes1", L"Café 東京")}),
              SDM_OK);

    const auto job = server.JobAttributes("102");
    // None of these were sent. A save replaces such entries as a group, so RangeNum1 goes even
    // though the host sent RangeNum0 alone.
    for (const char* gone : {"RangeNum1", "RangeProp0_1", "MM_A0_Text", "Chapters", "QZMMInUse",
                             "SlipSheet_1", "PadCover_Type", "QZSPD_PCMID3"})
        EXPECT_EQ(job.count(gone), 0u) << gone;
    EXPECT_EQ(job.at("RangeNum0"), "3");
    EXPECT_EQ(job.at("ChaptersOnce"), "kept");
    // Not sent either, but an ordinary setting: leaving it out means no change.
    EXPECT_EQ(job.at("QZDuplex"), "TopTop");

    SDMList settings;
    ASSERT_EQ(SDMGetJobProperties(owner, "102", settings.Out()), SDM_OK);
    EXPECT_EQ(Value(settings, L"Notes1"), L"Café 東京");
}

TEST_F(Jobs, AFailedSaveLeavesTheJobAndItsFilesWhole)
{
    server.Write(impositionFile, "old");
    const auto before = server.Read("jobs.json");
    // The fault strikes once while writing and once while reading. Neither may leave a trace,
    // whether the save changes a plain setting or would remove the imposition file.
    for (const char* function : {"JOBM_setJobAttributes", "JOBM_getJobAttributes"}) {
        server.ClearFaults();
        server.Fail(function, -4, 1);
        EXPECT_NE(Save(L"102", {KeyValue(L"num copies", L"2")}), SDM_OK) << function;
        server.ClearFaults();
        server.Fail(function, -4, 1);
        EXPECT_NE(Save(L"101", {KeyValue(L"QZImposeTemplate", L"DefTemplateOpt")}), SDM_OK) << function;
    }
    // The whole file is compared, so a change to some other job would show too.
    EXPECT_EQ(server.Read("jobs.json"), before);
    EXPECT_EQ(server.Read(impositionFile), "old");
}

TEST_F(Jobs, TheImpositionFileFollowsTheTemplate)
{
    const String file = LocalFile("2-up.tpl", "first");
    ASSERT_EQ(Save(L"101", {KeyValue(L"QZImposeTemplate", file)}), SDM_OK);
    EXPECT_EQ(server.Read(impositionFile), "first");

    LocalFile("2-up.tpl", "second");
    ASSERT_EQ(Save(L"101", {KeyValue(L"QZImposeTemplate", file)}), SDM_OK);
    // The same path is sent again while the file behind it has changed. The session goes by the
    // settings and not by the content, so nothing is transferred.
    EXPECT_EQ(server.Read(impositionFile), "first") << "no imposition setting changed";
    // The new display name counts as a change of the imposition, and now the present content is
    // sent.
    ASSERT_EQ(Save(L"101", {KeyValue(L"QZTemplatePath", file), KeyValue(L"TmplDispName", L"2-up")}), SDM_OK);
    EXPECT_EQ(server.Read(impositionFile), "second");

    // This value keeps the imposition file the server has. The path sent along is not followed,
    // and neither attribute is left with a value, which the joined comparison checks in one go.
    ASSERT_EQ(Save(L"101", {KeyValue(L"QZImposeTemplate", L"CustomImposeTemplate"),
                            KeyValue(L"QZTemplatePath", file)}),
              SDM_OK);
    EXPECT_EQ(server.JobAttribute("101", "QZImposeTemplate") + server.JobAttribute("101", "QZTemplatePath"),
              "");
    EXPECT_EQ(server.Read(impositionFile), "second");

    // The default template stands for no imposition, so the file is deleted.
    ASSERT_EQ(Save(L"101", {KeyValue(L"QZImposeTemplate", L"DefTemplateOpt")}), SDM_OK);
    EXPECT_FALSE(exists(server.Path(impositionFile)));
}

TEST_F(Jobs, ASaveWhoseTemplateDoesNotArriveIsTakenBack)
{
    const auto before = server.JobAttributes("101");
    const KeyValues settings = {KeyValue(L"QZImposeTemplate", LocalFile("2-up.tpl", "plan")),
                                KeyValue(L"num copies", L"5")};
    // The attributes are stored by the time the file is sent. They have to be restored in full,
    // including the number of copies, which has nothing to do with the template.
    server.Fail("FT_putFile", -4, 1);
    EXPECT_NE(Save(L"101", settings), SDM_OK);
    EXPECT_EQ(server.JobAttributes("101"), before);
    // The same save now works. Had the attributes stayed, the template would look unchanged and
    // its file would not be sent.
    EXPECT_EQ(Save(L"101", settings), SDM_OK);
    EXPECT_EQ(server.Read(impositionFile), "plan");
}

TEST_F(Jobs, APathFromTheServerIsNeverOpenedHere)
{
    // A real file on the client's side, so a session that followed the path would find something
    // to send.
    const std::string secret = LocalFile("id_rsa", "secret").utf8_string();
    // The first two keys make the save fail. The third lets it pass, but the path is still not
    // followed.
    for (const auto& [key, result] : {std::pair("QZTemplatePath", SDM_ERR_FAILED),
                                      {"QZImposeTemplate", SDM_ERR_FAILED},
                                      {"utf8QZTemplatePath", SDM_OK}}) {
        server.Set("jobs.json", std::string("/101/attributes/") + key, '"' + secret + '"');
        SDMList settings;
        ASSERT_EQ(SDMGetJobProperties(owner, "101", settings.Out()), SDM_OK);
        // By then the job may name another file.
        server.Set("jobs.json", std::string("/101/attributes/") + key, R"("other")");
        // The host returns what it was given, as it would after an edit. The job itself names
        // another file by now, so the session has to remember which paths it handed out.
        KeyValues sent = ToKeyValues(settings.get());
        // Without a changed display name the imposition would count as unchanged, and the path
        // might not be looked at.
        StrUtl::SetOrAppend(sent, {L"TmplDispName", String(key)});
        EXPECT_EQ(Save(L"101", sent), result) << key;
        EXPECT_FALSE(exists(server.Path(impositionFile))) << key;
        // Emptied so that the next round tests its key alone.
        server.Set("jobs.json", std::string("/101/attributes/") + key, R"("")");
    }
}

TEST_F(Jobs, AHostThatHasNotReadTheJobNamesItsOwnTemplate)
{
    const String file = LocalFile("2-up.tpl", "plan");
    for (const char* job : {"101", "110"})
        server.Set("jobs.json", std::string("/") + job + "/attributes/QZImposeTemplate",
                   '"' + file.utf8_string() + '"');
    // The list hands no template path to the host, so it must not count as reading the job. The
    // same path in the save is then the host's own choice, even though the server holds an equal
    // one.
    SDMPtr<_SDMJobDataList> jobs;
    ASSERT_EQ(SDMGetServerJobList(owner, jobs.Out(), nullptr), SDM_OK);
    EXPECT_EQ(Save(L"101", {KeyValue(L"QZImposeTemplate", file), KeyValue(L"TmplDispName", L"2-up")}),
              SDM_OK);
    EXPECT_EQ(server.Read(impositionFile), "plan");
}

TEST_F(Jobs, AFailureOfTheImpositionFileFailsTheSave)
{
    const KeyValues imposed = {KeyValue(L"QZImposeTemplate", LocalFile("2-up.tpl", "plan"))};
    const KeyValues plain = {KeyValue(L"QZImposeTemplate", L"DefTemplateOpt"),
                             KeyValue(L"TmplDispName", L"x")};
    // Each row names the step that fails: finding the number for the file name, sending the file,
    // or deleting it. The references point to the two lists above, which outlive the rows.
    const struct {
        const char* function;
        const KeyValues& settings;
        const char* former;
    } rows[] = {
        {"VYXM_getPQMId", imposed, "old"},
        {"FT_putFile", imposed, "old"},
        {"FT_delete", plain, "old"},
    };
    for (const auto& [function, settings, former] : rows) {
        SCOPED_TRACE(function);
        server.Write(impositionFile, former);
        const auto before = server.JobAttributes("101");
        server.Fail(function, -4, 1);
        EXPECT_NE(Save(L"101", settings), SDM_OK);
        EXPECT_EQ(server.JobAttributes("101"), before);
        EXPECT_EQ(server.Read(impositionFile), former);
        // The name that would result if -1, from a failed look-up, were used as the job's number.
        EXPECT_FALSE(exists(server.Path("files/not-scsi0/spool/jobconf/job-1.impinfo")));
    }
}

TEST_F(Jobs, ATemplateThatWasLostOnItsWayGoesWithTheNextSave)
{
    const KeyValues settings = {KeyValue(L"QZImposeTemplate", LocalFile("2-up.tpl", "plan"))};
    // The first write of the attributes gets through, the file does not, and the attempt to
    // restore them fails as well. The job now names a template whose file the server lacks.
    server.Fail("FT_putFile", -9, 1);
    server.Fail("JOBM_setJobAttributes", -9, 0, 1);  // nor can the settings be taken back
    EXPECT_NE(Save(L"101", settings), SDM_OK);
    server.ClearFaults();
    SDMList job;
    // The job is read anew, so the host's own path comes back from the server. It must still be
    // accepted as the host's.
    ASSERT_EQ(SDMGetJobProperties(owner, "101", job.Out()), SDM_OK);
    // The settings equal those on the server, so a plain comparison would send nothing. The
    // session has to remember that the file is still owed.
    EXPECT_EQ(Save(L"101", settings), SDM_OK);
    EXPECT_EQ(server.Read(impositionFile), "plan");
}

TEST_F(Jobs, ASaveAfterAShortLossOfTheServerConnectsAnew)
{
    // The loss hits the reading in one round and the writing in the other. The function's name
    // serves as the value, so a round that stored nothing would show the old one.
    for (const std::string function : {"JOBM_getJobAttributes", "JOBM_setJobAttributes"}) {
        server.Fail(function, -9, 1);
        EXPECT_EQ(Save(L"101", {KeyValue(L"Notes1", function)}), SDM_OK);
        EXPECT_EQ(server.JobAttribute("101", "Notes1"), function);
    }
}

TEST_F(Jobs, ALongSaveOfWhichAPartFailsIsTakenBack)
{
    const auto before = server.JobAttributes("102");
    KeyValues settings;
    // Too many entries for one call, so the save goes out in parts and can fail with some of them
    // already stored.
    for (int i = 0; i < 2000; ++i)
        settings.emplace_back(L"Custom" + std::to_wstring(i), L"x");
    for (const int fault : {-4, -9}) {
        // The first part passes and a later one fails. A lost connection needs two faults, since
        // the repeated call would otherwise succeed; -4 is not tried again, so one is enough.
        server.Fail("JOBM_setJobAttributes", fault, fault == -9 ? 2 : 1, 1);  // it is sent anew once
        EXPECT_NE(Save(L"102", settings), SDM_OK);
        server.ClearFaults();
        EXPECT_EQ(server.JobAttributes("102"), before) << fault;
    }
}

TEST_F(Jobs, EntriesThatTheHostHasNotTouchedStayAsTheServerHasThemByNow)
{
    SDMList list;
    ASSERT_EQ(SDMGetJobProperties(owner, "101", list.Out()), SDM_OK);
    KeyValues asRead = ToKeyValues(list.get());
    StrUtl::DeleteSet(asRead, L"document size", false);
    // Somebody else changes the job between the host's reading and its saving.
    server.Patch("jobs.json", R"({"101": {"attributes": {"RangeNum0": "2", "RangeProp0_0": "QZPCMID:21",
                                                         "QZMMInUse": "True", "SlipSheet_1": "x"}}})");
    const auto meanwhile = server.JobAttributes("101");
    KeyValues edited = asRead;
    edited.emplace_back(L"RangeNum1", L"3");
    {
        // While this object lives, entries equal to those first read count as untouched. The save
        // below then keeps the newer ones on the server instead of removing them as missing.
        const UntouchedEntries untouched(asRead);
        ASSERT_EQ(Save(L"101", asRead), SDM_OK);
        EXPECT_EQ(server.JobAttributes("101"), meanwhile);
        // One added range makes the ranges the user's own, and the server's newer RangeNum0 goes
        // with its group. The slip sheet belongs to another group that was not edited and stays.
        ASSERT_EQ(Save(L"101", edited), SDM_OK);
    }
    const auto job = server.JobAttributes("101");
    EXPECT_EQ(job.count("RangeNum0"), 0u) << "the user's entries take the place of all";
    EXPECT_EQ(job.count("SlipSheet_1"), 1u);

    // The object is gone, so the same list is taken at its word again: what it lacks is removed.
    ASSERT_EQ(Save(L"101", asRead), SDM_OK);
    EXPECT_EQ(server.JobAttributes("101").count("RangeNum1"), 0u) << "the user has taken them out again";
}

TEST_F(Jobs, AttributesOfNoJobAreAFailure)
{
    const wchar_t* keys[] = {L"title", L"no such attribute"};
    SDMList found;
    EXPECT_NE(SDMGetJobAttributes(owner, "999", 2, keys, found.Out()), SDM_OK);
    // Starts at the second key. An attribute that the job lacks gives an empty list and success,
    // while the unknown job above is an error.
    EXPECT_EQ(SDMGetJobAttributes(owner, "101", 1, keys + 1, found.Out()), SDM_OK);
    EXPECT_EQ(found->ulCount, 0u);
}

TEST_F(Jobs, PageDataGoesOnlyWhenAnotherMasterTakesOver)
{
    server.Write(pageData, "x");
    // The first save names the master and the second repeats it. Neither may remove the page data;
    // the change to formU2 below does.
    for (const wchar_t* master : {L"formU1", L"formU1"}) {
        ASSERT_EQ(Save(L"101", {KeyValue(L"QZUseMaster", master)}), SDM_OK);
        EXPECT_TRUE(exists(server.Path(pageData)));
    }
    ASSERT_EQ(Save(L"101", {KeyValue(L"QZUseMaster", L"formU2")}), SDM_OK);
    EXPECT_FALSE(exists(server.Path(pageData)));
}

TEST_F(Jobs, ActionsBecomeTheServersOwn)
{
    const std::pair<enumSDMJobAction, const char*> cases[] = {
        {SDM_ACTION_PROCESS, "done ripping"},   {SDM_ACTION_PRINT_AND_HOLD, "done printing"},
        {SDM_ACTION_HOLD, "done spooling"},     {SDM_ACTION_PROCESS_AND_PRINT, "done printing"},
        {enumSDMJobAction(25), "done ripping"},
    };
    // The cases run one after another on the same job, and their order matters: the expected
    // status differs from the one before it each time, so an action that did nothing would be
    // noticed. Holding, for instance, takes the printed job back to "done spooling" before it is
    // printed again.
    for (const auto& [action, status] : cases) {
        EXPECT_EQ(table.PerformJobAction(owner, L"101", action, true), SDM_OK);
        EXPECT_EQ(Status("101"), status) << action;
    }

    wchar_t first[] = L"101", second[] = L"102";
    wchar_t* jobs[] = {first, second};
    long count = 2;
    EXPECT_EQ(table.PerformJobsAction(owner, jobs, SDM_ACTION_DELETE, false, &count), SDM_OK);
    // Polled, because the deletion may finish after the call has returned.
    EXPECT_TRUE(Eventually([&] { return !server.HasJob("101") && !server.HasJob("102"); }));
}

TEST_F(Jobs, NothingHappensAfterAFailedStep)
{
    const auto before = server.Read("jobs.json");
    // Process and print takes several steps. When the first one fails the job must not be printed
    // after all.
    server.Fail("JOBM_performAction", -4, 1);
    EXPECT_NE(table.PerformJobAction(owner, L"101", SDM_ACTION_PROCESS_AND_PRINT, true), SDM_OK);
    EXPECT_EQ(server.Read("jobs.json"), before);
}

TEST_F(Jobs, AnArchivedJobIsBroughtBackFirst)
{
    ASSERT_EQ(table.PrintJob(owner, L"103", false), SDM_OK);
    SDMPtr<_SDMJobDataList> list;
    ASSERT_EQ(SDMGetServerJobList(owner, list.Out(), nullptr), SDM_OK);
    // The job comes back as a new one at the end of the list, with the archived title but an ID of
    // its own.
    const _SDMJobData& newest = list->pJobs[list->ulCount - 1];
    EXPECT_STREQ(newest.szTitle, L"Price list 2023.ps");
    EXPECT_STRNE(newest.szJobID, L"103");
    EXPECT_EQ(newest.ulStatusFlags, SDM_JOB_PRINTED);
}

TEST_F(Jobs, TheListDescribesEachJob)
{
    // Longer than the fixed field: 127 characters and the terminator are what remains.
    server.Set("jobs.json", "/101/attributes/title", '"' + std::string(200, 'x') + '"');
    server.Patch("jobs.json", R"({"101": {"attributes": {"QZImpLayout": "2", "held": "yes"}}})");
    SDMPtr<_SDMJobDataList> list;
    ASSERT_EQ(SDMGetServerJobList(owner, list.Out(), nullptr), SDM_OK);
    ASSERT_GE(list->ulCount, 3u);
    const _SDMJobData& job = list->pJobs[0];
    EXPECT_EQ(job.szTitle, std::wstring(127, L'x'));
    EXPECT_STREQ(job.szUserName, L"Prepress");
    EXPECT_STREQ(job.szJobID, L"101");
    // The imposition flag comes from the patched layout and the hold flag from the patched "held".
    // For this job the numeric ID equals the textual one.
    EXPECT_EQ(std::make_tuple(job.ulFormatFlags, job.ulStatusFlags, job.lSize, job.lPQMID),
              std::make_tuple(SDM_JOB_PDF | SDM_JOB_IMPOSED, SDM_JOB_SPOOLED | SDM_JOB_HELD, 4812330L, 101L));
    EXPECT_EQ(list->pJobs[1].ulStatusFlags, SDM_JOB_PROCESSED | SDM_JOB_HELD) << "its raster is kept";
}

TEST_F(Jobs, AFileBecomesAJob)
{
    SDMText id;
    const String file = LocalFile("Büro.pdf", "%PDF-1.4");
    // The file is transferred, named and processed in one call, which hands back the ID of the new
    // job. The umlaut in both names checks the conversion on the way.
    ASSERT_EQ(
        sdmDownloadJob(
            owner, {KeyValue(L"Source", file), KeyValue(L"Name", L"Büro"), KeyValue(L"Action", L"process")},
            id.Out()),
        SDM_OK);
    const std::string job = String(id.get()).utf8_string();
    EXPECT_EQ(Status(job.c_str()), "done ripping");

    EXPECT_EQ(sdmSetJobProperties(owner, id.get(), {KeyValue(L"PageSize", L"SRA3")}), SDM_OK);
    // The answer follows the order of the keys asked for. The title must have outlived the save,
    // which sent the page size alone.
    const wchar_t* keys[] = {L"PageSize", L"title"};
    SDMList found;
    ASSERT_EQ(SDMGetJobAttributes(owner, job.c_str(), 2, keys, found.Out()), SDM_OK);
    EXPECT_EQ(ToKeyValues(found.get()),
              (KeyValues{KeyValue(L"PageSize", L"SRA3"), KeyValue(L"title", L"Büro")}));

    EXPECT_EQ(
        sdmDownloadJob(owner, {KeyValue(L"Source", file + L".missing"), KeyValue(L"Name", L"x")}, id.Out()),
        SDM_ERR_FAILED);
}

TEST_F(Jobs, CanBeAskedForOneThingAtATime)
{
    SDMText text;
    ASSERT_EQ(sdmGetJobAttribute(owner, L"101", L"title", text.Out()), SDM_OK);
    EXPECT_STREQ(text.get(), L"City guide.pdf");
    EXPECT_EQ(sdmGetJobAttribute(owner, L"101", L"no such attribute", text.Out()), SDM_ERR_FAILED);
    SDMText shown;
    ASSERT_EQ(SDMGetJobAttribute(owner, L"101", L"title", text.Out(), shown.Out()), SDM_OK);
    EXPECT_STREQ(shown.get(), L"City guide.pdf");
    // An empty value is one for the first function only.
    server.Patch("jobs.json", R"({"101": {"attributes": {"Notes1": ""}}})");
    EXPECT_EQ(sdmGetJobAttribute(owner, L"101", L"Notes1", text.Out()), SDM_OK);
    EXPECT_NE(SDMGetJobAttribute(owner, L"101", L"Notes1", text.Out(), shown.Out()), SDM_OK);

    const String file = LocalFile("plan", "content");
    // The last argument gives the direction: true copies to the server, false from it.
    EXPECT_EQ(sdmCopyFile(owner, file.wc_str(), L"/not-scsi0/plan", true), SDM_OK);
    EXPECT_EQ(server.Read("files/not-scsi0/plan"), "content");
    EXPECT_EQ(sdmCopyFile(owner, L"/not-scsi0/missing", file.wc_str(), false), SDM_ERR_FAILED);

    // Runs the operation directly through its entry instead of through a table slot. The text
    // receives the ID of the job brought back.
    ASSERT_EQ(sdm::Entry<sdm::UnarchiveJob>::Call(owner, L"103", text.Out()), SDM_OK);
    EXPECT_EQ(server.JobAttribute(String(text.get()).utf8_string(), "title"), "Price list 2023.ps");

    server.Write(pageData, "x");
    EXPECT_EQ(sdm::Entry<sdm::DeletePageDataFiles>::Call(owner, L"101"), SDM_OK);
    EXPECT_FALSE(exists(server.Path(pageData)));
}

TEST_F(Jobs, PreviewsLeaveOutThePaddingOfATwoSidedJob)
{
    long pages = 0;
    ASSERT_EQ(table.GetPreviewPagesCount(owner, L"101", &pages), SDM_OK);
    EXPECT_EQ(pages, 4);
    // Three original pages printed on both sides fill four sides, the last of them blank. The
    // count must be 3 and not the 4 previews the server holds.
    server.Patch("jobs.json", R"({"101": {"attributes": {"QZDuplex": "TopTop", "OrigPageCount": "3"}}})");
    ASSERT_EQ(table.GetPreviewPagesCount(owner, L"101", &pages), SDM_OK);
    EXPECT_EQ(pages, 3);
    EXPECT_NE(table.GetPreviewPagesCount(owner, L"999", &pages), SDM_OK);

    SDMText path;
    int rotation = 0;
    // The call returns the path of a file it has written and not the picture itself, so the test
    // reads that file.
    ASSERT_EQ(table.GetPreviewPageThumbnailPNG(owner, L"101", 1, path.Out(), &rotation), SDM_OK);
    EXPECT_EQ(rotation, 90);
    EXPECT_FALSE(ReadFile(String(path.get()).utf8_string()).empty());
}
