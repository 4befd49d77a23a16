// What happens before the window opens and after it has closed.

#include "HostFixture.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLInput.h"

#include <nlohmann/json.hpp>

using Window = HostTest;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace
{
// Reports no failure of its own: a test sees a document that did not load only by the fields that
// stay unfilled.
CJPXMLInputData Read(const wchar_t* document)
{
    CJPXMLInputData record;
    LoadXMLBuffer(document, record);
    return record;
}
}  // namespace

TEST_F(Window, OkSavesAndReportsAndCancelDoesNeither)
{
    void* session = nullptr;
    ASSERT_EQ(JPWBeginSession(Connection().c_str(), &session), 0);
    const auto before = server.JobAttributes("101");
    // The last argument makes the user cancel. Open gives 0 for that too, so only the status, the
    // missing result and the unchanged job tell it from a save.
    UserSets(Key::QZDuplex, L"TopTop", false);
    EXPECT_EQ(Open(session, Sample("onejob.xml")), 0);
    EXPECT_EQ(window.caption, L"City guide.pdf");
    EXPECT_EQ(status, JPW_STATUS_CANCEL);
    EXPECT_EQ(result, nullptr);
    EXPECT_EQ(server.JobAttributes("101"), before);

    UserSets(Key::QZDuplex, L"TopTop");
    EXPECT_EQ(Open(session, Sample("onejob.xml")), 0);
    EXPECT_EQ(status, JPW_STATUS_OK);
    const auto jobs = Read(result).jobs;
    ASSERT_EQ(jobs.size(), 1u);
    EXPECT_EQ(jobs[0].id, L"101");
    EXPECT_THAT(jobs[0].settings, Contains(KeyValue(L"QZDuplex", L"TopTop")));
    EXPECT_EQ(JPWEndSession(session), 0);

    String shown;
    window.user = [&](JPUISession& ui) {
        // The comma drops the result of the query and returns false, which closes the window as
        // cancelled, so looking does not save.
        return ui.GetModel().GetControlCurrentSetting(Key::QZDuplex, shown), false;
    };
    Open(Begin(), Sample("onejob.xml"));
    EXPECT_EQ(shown, L"TopTop");
}

TEST_F(Window, ChangingTheCopiesKeepsTheMixedMedia)
{
    // Groups the media properties by the pages they apply to and not by their key, since a save
    // may number the ranges anew. "RangeProp" has 9 letters, so from a key such as RangeProp2_1
    // the 2 is cut out and RangeNum2 gives the range.
    const auto entries = [&] {
        std::map<std::string, std::set<std::string>> byRange;
        const auto attributes = server.JobAttributes("102");
        for (const auto& [key, value] : attributes)
            if (key.rfind("RangeProp", 0) == 0 && value.find(':') != value.npos)
                byRange[attributes.at("RangeNum" + key.substr(9, key.find('_') - 9))].insert(value);
        return byRange;
    };
    const auto before = entries();
    UserSets(Key::NumCopies, L"7");
    ASSERT_EQ(Open(Begin(), Jobs({L"102"})), 0);
    EXPECT_EQ(server.JobAttribute("102", "num copies"), "7");
    auto after = entries();
    EXPECT_EQ(after.size(), 3u);
    // A save may add properties to a range but must not lose one.
    for (const auto& [range, properties] : before)
        EXPECT_THAT(after[range], testing::IsSupersetOf(properties)) << range;
}

TEST_F(Window, AFailedSaveIsReportedAndNothingIsPrinted)
{
    void* session = Connect();
    const auto before = server.JobAttributes("102");
    // Without a count the fault stays until ClearFaults, so it meets both the save and the attempt
    // to print.
    server.Fail("JOBM_setJobAttributes", -4);
    UserSets(Key::NumCopies, L"7");
    EXPECT_EQ(Open(session, Jobs({L"102"})), JPW_JOB_FAILED);
    EXPECT_EQ(status, JPW_STATUS_CANCEL);
    EXPECT_EQ(result, nullptr);

    // The outcome of PrintJobs is also the user's answer: when it fails, the window closes as
    // cancelled.
    window.user = [&](JPUISession& ui) { return window.printed = ui.PrintJobs(); };
    Open(session, Jobs({L"102"}));
    EXPECT_EQ(status, JPW_STATUS_CANCEL);
    // The attributes include the status, so this also shows that the job was not sent to print.
    EXPECT_EQ(server.JobAttributes("102"), before);

    server.ClearFaults();
    // The same user function runs again, and now PrintJobs succeeds. The status is OK, yet there
    // is no result document.
    EXPECT_EQ(Open(session, Jobs({L"102"})), 0);
    EXPECT_EQ(status, JPW_STATUS_OK);
    EXPECT_EQ(result, nullptr);
    EXPECT_NE(server.JobAttribute("102", "status"), before.at("status"));
}

TEST_F(Window, APlanSavesItsOwnJobsThoughTheHostAddsOneThen)
{
    void* session = Connect();
    window.user = [&](JPUISession& ui) {
        ui.GetModel().SetControlSetting(Key::NumCopies, L"7");
        window.planned = ui.PlanJobs();
        // The job is added after the plan is made but before the window closes. The save must
        // still go by the jobs that the window was opened with.
        return JPW2NewJPJob(session, L"104") == 0;
    };
    EXPECT_EQ(Open(session, Jobs({L"101"})), 0);
    EXPECT_EQ(server.JobAttribute("101", "num copies"), "7");
}

TEST_F(Window, AJobThatCannotBeReadLeavesNoOthersBehind)
{
    void* session = Connect();
    window.user = [](JPUISession&) { return true; };
    // Job 104 can be read, 999 cannot. Had 104 stayed in the session, it would turn up among the
    // ids of the next window.
    EXPECT_EQ(Open(session, Jobs({L"104", L"999"})), JPW_JOB_FAILED);
    ASSERT_EQ(Open(session, Sample("manyjobs.xml")), 0);
    std::vector<String> ids;
    for (const stJPjobInfo& job : Read(result).jobs)
        ids.push_back(job.id);
    EXPECT_THAT(ids, ElementsAre(L"101", L"102", L"103"));
}

TEST_F(Window, AVirtualPrinterEditsTheDocumentsSettingsAndGetsItsLocksBack)
{
    const auto before = server.Read("jobs.json");
    UserSets(Key::QZDuplex, L"TopTop");
    // The document names no job, so the settings come from the document itself. PageSize goes in
    // and comes back as QZUserPageSize, next to the user's change.
    ASSERT_EQ(Open(Begin(),
                   L"<JPJobData><JobConfiguration Flags='8' PropertiesWriteToServer='true'/><L>"
                   L"<JobProperties><KeyValue key='PageSize' value='A3'/></JobProperties></L>"
                   L"<ListOfLockedVPkeys><KeyValue value='QZColorMode'/></ListOfLockedVPkeys></JPJobData>"),
              0);
    const auto document = Read(result);
    EXPECT_THAT(document.jobs.at(0).settings,
                testing::IsSupersetOf(KeyValues{{L"QZUserPageSize", L"A3"}, {L"QZDuplex", L"TopTop"}}));
    EXPECT_THAT(document.lockedKeys, ElementsAre(L"QZColorMode"));
    // Compares the whole file: nothing is written to the server, although the document asks for it
    // with PropertiesWriteToServer.
    EXPECT_EQ(server.Read("jobs.json"), before);
}

TEST_F(Window, TheColorModeOfADocumentStaysAsItWasSaved)
{
    // The capture connects once, when the lambda is made, so all six runs share one session and
    // would show a mode left over from an earlier one.
    const auto run = [&, session = Connect()](const wxString& flags, const wxString& settings) {
        window.user = [](JPUISession&) { return true; };
        const wxString document = L"<JPJobData><JobConfiguration Flags='" + flags +
                                  L"'/><ListOfJobs><JobProperties>" + settings +
                                  L"</JobProperties></ListOfJobs></JPJobData>";
        EXPECT_EQ(Open(session, document.ToStdWstring()), 0);
        return StrUtl::GetValue(Read(result).jobs.at(0).settings, L"QZColorMode");
    };
    for (const wchar_t* flags : {L"4", L"8"}) {  // a hot folder and a virtual printer
        EXPECT_EQ(run(flags, L""), "CMYK") << "the server's";
        // QZColorModeDEF has to come back under that name and not as the CMYK it would have
        // without a setting.
        for (const wchar_t* mode : {L"QZColorModeDEF", L"Grayscale"})
            EXPECT_EQ(run(flags, wxString::Format("<KeyValue key='QZColorMode' value='%s'/>", mode)), mode);
    }
}

TEST_F(Window, SingleDialogsBeforeItLeaveNoTrace)
{
    void* session = Connect();
    const auto look = [&] {
        bool mixedMedia = false;
        window.user = [&](JPUISession& ui) {
            ui.GetModel().GetControlEnabled(ui.GetModel().GetMixedMediaKey(), mixedMedia);
            return true;
        };
        EXPECT_EQ(Open(session,
                       L"<J><JobConfiguration PropertiesReadFromServer='true'/>"
                       L"<L><JobProperties JobID='102'/></L></J>"),
                  0);
        // The result is copied, because the next Open gives a new one.
        return std::pair(mixedMedia, String(result));
    };
    const auto before = look();
    ASSERT_EQ(JPW2NewJPJob(session, L"102"), 0);
    ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
    // Lets go of the UI session, so the close after it may find nothing left to do. Neither may
    // change what the next window shows.
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
    EXPECT_EQ(look(), before);
}

TEST_F(Window, WithoutOneTheCallFails)
{
    services->makeWindow = nullptr;
    EXPECT_EQ(Open(Begin(), Jobs({L"101"})), JPW_JOB_FAILED);
}

TEST_F(Window, DocumentsWithoutJobsDoNoHarm)
{
    void* session = Connect();
    window.user = [](JPUISession&) { return true; };
    // The cast is needed: a bare nullptr has a type of its own, and the list could not be deduced.
    // The last document is never closed, and asks for a virtual printer without giving settings.
    for (const wchar_t* document :
         {static_cast<const wchar_t*>(nullptr), L"", L"<<<", L"<a><JobConfiguration Flags='8'/>"}) {
        JPWOpenUI(session, nullptr, document, &status, &result);
        EXPECT_TRUE(Read(result).jobs.empty());
    }
}

TEST_F(Window, WhileItRunsItsSessionStaysAndADisconnectEndsItAfterwards)
{
    void* session = Connect();
    int lost = 0;
    JPW2RegisterServerConnectionLostCallback(
        session, [](void* count) { ++*static_cast<int*>(count); }, &lost);
    const auto before = server.JobAttributes("101");
    // All of this runs inside Open. Ending the session, deleting its UI session and opening a
    // second window are each refused, while the disconnect is accepted and takes effect only when
    // the window has closed.
    window.user = [&](JPUISession& ui) {
        EXPECT_EQ(JPW2EndServerSession(session), JPW2_REFUSED);
        EXPECT_EQ(JPWEndSession(session), JPW_NO_SESSION);
        EXPECT_EQ(JP1_1DeleteUISession(ui.m_sessionId), JP_FAILED);
        EXPECT_EQ(Open(session, Jobs({L"102"})), JPW_JOB_FAILED);
        ui.GetModel().SetControlSetting(Key::QZDuplex, L"TopTop");
        EXPECT_EQ(JPWDisconnect(session), 0);
        return true;
    };
    // The user said OK, but the disconnect wins: nothing is saved, the callback comes once, and
    // the handle is no longer valid afterwards.
    EXPECT_EQ(Open(session, Jobs({L"101"})), JPW_NO_SESSION);
    EXPECT_EQ(lost, 1);
    EXPECT_EQ(server.JobAttributes("101"), before);
    EXPECT_EQ(JPW2EndServerSession(session), JPW2_REFUSED);
}

class FamilyWindow : public HostTest
{
protected:
    FamilyWindow() : HostTest(false, "sample-families") {}

    void RemoveFamily(const std::string& family)
    {
        auto catalog = nlohmann::ordered_json::parse(server.Read("catalog.json"));
        catalog["families"].erase(family);
        auto& entries = catalog["entries"];
        // The families are keyed by text, but the entries hold a number, hence stoi. An entry
        // without a family counts as 0 and stays. erase returns the next entry, so the loop steps
        // on only when it keeps one.
        for (auto entry = entries.begin(); entry != entries.end();)
            entry = entry->value("family", 0) == std::stoi(family) ? entries.erase(entry) : entry + 1;
        server.Write("catalog.json", catalog.dump());
    }

    Strings OfferedFamilies()
    {
        Strings families;
        window.user = [&](JPUISession& ui) {
            // Returns false to cancel, so that asking changes no job.
            return ui.GetModel().GetControlOptionKeys(Key::QZPCMID, families), false;
        };
        EXPECT_EQ(Open(session, Jobs({L"101"})), 0);
        return families;
    }

    // Only begun here; the first Open has to wait for the connect. One session serves all windows
    // of a test, so a changed list cannot come from a new connect.
    void* session = Begin(Connection(L"sample-families"));
};

TEST_F(FamilyWindow, EachOneShowsTheCatalogAsItIsNowOrAsItLastWas)
{
    EXPECT_THAT(OfferedFamilies(), Contains(L"300"));
    RemoveFamily("300");
    EXPECT_THAT(OfferedFamilies(), Not(Contains(L"300")));

    // With the question failing, the window falls back on the list it had: 200 is still offered
    // though the catalog no longer has it. Once the fault is cleared, the next window drops it.
    server.Fail("PCAT_getFMIDs", -4);
    RemoveFamily("200");
    EXPECT_THAT(OfferedFamilies(), Contains(L"200"));
    server.ClearFaults();
    EXPECT_THAT(OfferedFamilies(), Not(Contains(L"200")));
}
