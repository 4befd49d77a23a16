// The jobs that a host has added: which window gets them, and that no road of single functions loses
// anything.
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"

using testing::ElementsAre;

namespace
{
// Holds one host session for the whole test. Jobs reach a window in two ways, and the tests tell
// them apart: named in the document that Open gets, or added before by Add, which leaves them
// waiting in the session.
class HostsJobs : public HostTest
{
protected:
    HostsJobs() : session(Connect()), models(HostSessions::Find(session)->GetJPServer()) {}

    /// The ids of the jobs in the window; `meanwhile` runs while it is open.
    Strings Show(
        const std::wstring& document, bool ok, const std::function<void()>& meanwhile = [] {})
    {
        Strings ids;
        window.user = [&](JPUISession& ui) {
            // Listed before `meanwhile` runs, so a job that is added inside the window is not
            // among the ids.
            for (const auto& job : ui.GetJobManager().GetJobs())
                ids.push_back(job->m_strID);
            meanwhile();
            return ok;
        };
        EXPECT_EQ(Open(session, document), 0);
        return ids;
    }

    /// The properties of an entry may change their places.
    std::vector<std::string> GetSettings(const std::string& job) const
    {
        std::vector<std::string> settings;
        // Cuts the place off the key: RangeProp7_0 with QZMediaType:Recycled becomes "RangeProp7:
        // QZMediaType:Recycled". Other keys stay whole. The same name may thus come several times,
        // which is why this is a list and not a map.
        for (const auto& [key, value] : server.JobAttributes(job))
            settings.push_back(key.substr(0, key.rfind("RangeProp", 0) == 0 ? key.find('_') : key.npos) +
                               ": " + value);
        return settings;
    }

    // Zero is success in the JPW2 functions, as JP_OK is in the others.
    void Add(const wchar_t* job) { EXPECT_EQ(JPW2NewJPJob(session, job), 0); }

    // Must be declared before models: members are initialized in this order, and models is looked
    // up by the session.
    void* session;
    void* models;
};

// Describes one job without an id, so a window for it lists a single empty string.
const std::wstring kHotFolder =
    L"<JPJobData><JobConfiguration Flags='4'/><L><JobProperties/></L></JPJobData>";
}  // namespace

// Each failure happens with job 102 in the document. If it stayed in the session, the next window
// would show it beside 101.
TEST_F(HostsJobs, OfAWindowThatCannotOpenAreNotInTheNext)
{
    const std::pair<const char*, std::function<void()>> failures[] = {
        {"no slot",
         [&] {
             // Takes all slots, so that Open finds none, and gives them back for the window that
             // follows.
             std::vector<int> slots(JPCtrlData::kSlotCount);
             for (int& slot : slots)
                 ASSERT_EQ(JP1_1BeginUISession(models, nullptr, JP_SCOPE_APPLICATION, &slot), JP_OK);
             EXPECT_EQ(Open(session, Jobs({L"102"})), JPW_JOB_FAILED);
             for (const int slot : slots)
                 EXPECT_EQ(JP1_1DeleteUISession(slot), JP_OK);
         }},
        {"unreadable job",
         [&] {
             // The good job comes first, so it may have been taken already when the other one
             // fails.
             EXPECT_EQ(Open(session, Jobs({L"102", L"999"})), JPW_JOB_FAILED);
         }},
        {"unknown printer",
         [&] {
             // The whole file is kept and written back, because the later failures and the windows
             // in between need job 102 as it was.
             const std::string jobs = server.Read("jobs.json");
             server.Patch("jobs.json", R"({"102": {"attributes": {"device index": "7"}}})");
             EXPECT_EQ(Open(session, Jobs({L"102"})), JPW_JOB_FAILED);
             server.Write("jobs.json", jobs);
         }},
        {"no window",
         [&] {
             // Put back at once; the check after each failure opens a real window of its own.
             const auto makeWindow = std::exchange(services->makeWindow, nullptr);
             EXPECT_EQ(Open(session, Jobs({L"102"})), JPW_JOB_FAILED);
             services->makeWindow = makeWindow;
         }},
    };
    for (const auto& [name, fail] : failures) {
        SCOPED_TRACE(name);
        fail();
        EXPECT_THAT(Show(Jobs({L"101"}), true), ElementsAre(L"101"));
    }
}

// An added job has to wait for the next ordinary window, whether it comes before, during or after
// another one, and whether that one ends with OK or Cancel.
TEST_F(HostsJobs, WaitForTheNextWindowWheneverTheyAreAdded)
{
    const auto add = [&] { Add(L"104"); };
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"before", add},
        {"inside, then OK", [&] { Show(Jobs({L"102"}), true, add); }},
        {"inside, then Cancel", [&] { Show(Jobs({L"102"}), false, add); }},
        {"inside a hot folder's", [&] { Show(kHotFolder, true, add); }},
        {"after Cancel",
         [&] {
             Show(Jobs({L"102"}), false);
             add();
         }},
    };
    for (const auto& [name, moment] : moments) {
        SCOPED_TRACE(name);
        moment();
        // Comes first on purpose: the hot folder's window must neither show 104 nor use it up,
        // which the next line proves by still finding it.
        EXPECT_THAT(Show(kHotFolder, true), ElementsAre(L"")) << "those of a hot folder are edited alone";
        // The added job stands before the one from the document. This window takes 104, so the
        // next moment starts with none waiting.
        EXPECT_THAT(Show(Jobs({L"101"}), true), ElementsAre(L"104", L"101"));
    }
}

// While the window of the hot folder is open, the same session starts single dialogs for the job
// that was added before, saves it and closes them. All of this must work inside the callback,
// before the window itself ends.
TEST_F(HostsJobs, CanBeEditedInsideAHotFoldersWindow)
{
    Add(L"102");
    const auto before = GetSettings("102");
    Show(kHotFolder, true, [&] {
        ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
        EXPECT_EQ(JPW2SaveJob(session, L"102", nullptr), 0);
        JPW2SetPICParentWnd(session, nullptr);
        EXPECT_EQ(JPW2CloseUISession(session), 0);
    });
    // A superset, since a save may add attributes of its own; what was there must not be lost.
    EXPECT_THAT(GetSettings("102"), testing::IsSupersetOf(before));
}

// Job 101 is in the window through the document. Setting and saving it from outside must both be
// refused, and as the user cancels, the server keeps exactly what it had.
TEST_F(HostsJobs, InAWindowAreItsUsersAlone)
{
    const auto before = server.JobAttributes("101");
    Show(Jobs({L"101"}), false, [&] {
        EXPECT_NE(JPW2SetJobControlSetting(session, L"101", Key::QZDuplex, L"TopTop"), 0);
        EXPECT_NE(JPW2SaveJob(session, L"101", nullptr), 0);
    });
    EXPECT_EQ(server.JobAttributes("101"), before);
}

TEST_F(HostsJobs, StayWholeInSessionsWithoutAWindow)
{
    for (const char* id : {"101", "102", "105", "106", "107", "108", "109", "110", "111"}) {
        const std::wstring job = wxString(id).ToStdWstring();
        // The job is added again for each round, as every session here takes the waiting one and
        // is deleted afterwards. Settings are also read anew, so each round is measured against
        // the state left by the one before.
        for (const bool prepared : {false, true}) {
            SCOPED_TRACE(std::string(id) + (prepared ? " prepared" : ""));
            const auto before = GetSettings(id);
            Add(job.c_str());
            int slot = kNoSlot;
            ASSERT_EQ(prepared ? JP2PreparePICUI(models, nullptr, nullptr, &slot)
                               : JPCreateUISession(models, &slot),
                      JP_OK);
            // No list is given, so the host adds nothing and the save must bring back what was
            // read.
            EXPECT_EQ(JP2SaveImposeJob(slot, job.c_str(), nullptr), JP_OK);
            EXPECT_EQ(JP1_1DeleteUISession(slot), JP_OK);
            EXPECT_THAT(GetSettings(id), testing::IsSupersetOf(before));
        }
    }
}

TEST_F(HostsJobs, KeepTheMixedMediaOfAnImpositionThatTheHostLeavesAlone)
{
    // The values are raw JSON, so the quotes are part of them. Range 7 gets one property, which
    // the number 1 in RangeNum7 says.
    server.Set("jobs.json", "/110/attributes/QZMMInUse", R"("True")");
    server.Set("jobs.json", "/110/attributes/RangeNum7", R"("1")");
    server.Set("jobs.json", "/110/attributes/RangeProp7_0", R"("QZMediaType:Recycled")");
    // Read once for both rounds: the second also fails if the first has lost something.
    const auto before = server.JobAttributes("110");
    for (const bool reads : {false, true}) {
        Add(L"110");
        int slot = kNoSlot;
        ASSERT_EQ(JP2PreparePICUI(models, nullptr, nullptr, &slot), JP_OK);
        SDMList settings;
        // In the first round the properties are not read at all. Reading must make no difference
        // to what is saved.
        EXPECT_TRUE(!reads || JP2GetJobProperties(slot, L"110", settings.Out()) == JP_OK);
        EXPECT_EQ(JP2SaveImposeJob(slot, L"110", nullptr), JP_OK);
        EXPECT_EQ(JP1_1DeleteUISession(slot), JP_OK);
        EXPECT_THAT(server.JobAttributes("110"), testing::IsSupersetOf(before)) << reads;
    }
}

/// Its own number is not a new imposition, and a plug-in need not write all in one list.
TEST_F(HostsJobs, ChangeOnlyInWhatTheHostAddsToThem)
{
    server.Patch("jobs.json", R"({"110": {"attributes": {"QZCreepDir": "In", "TmplDispName": "Book"}}})");
    // Saves a job with added settings on one of two roads. Without writesBack, the save gets just
    // the additions. With it, the host first writes back all that it has read, then the additions
    // in a second list, and finally carries the saved properties to the server itself.
    const auto save = [this](const wchar_t* job, bool writesBack, const KeyValues& added) {
        Add(job);
        int slot = kNoSlot;
        ASSERT_EQ(JP1_1BeginUISession(models, nullptr, JP_SCOPE_APPLICATION, &slot), JP_OK);
        SDMList read;
        EXPECT_EQ(JP2GetJobProperties(slot, job, read.Out()), JP_OK);
        if (writesBack) {
            EXPECT_EQ(JP2UpdateImposeJob(slot, job, read.get()), JP_OK);
            EXPECT_EQ(JP2UpdateImposeJob(slot, job, MakeSDMList(added).get()), JP_OK);
            EXPECT_EQ(JPSaveJobs(slot), JP_OK);
            // The list is used again and now holds what was saved. It has to be fetched after
            // JPSaveJobs and before it is written to the server, or the additions would be
            // missing.
            EXPECT_EQ(JP1_1GetJobKeyValues(models, 0, nullptr, read.Out()), JP_OK);
            EXPECT_EQ(SDMSaveJobProperties(HostSessions::Find(session)->GetSDM(), job, read.get()), SDM_OK);
        } else {
            EXPECT_EQ(JP2SaveImposeJob(slot, job, MakeSDMList(added).get()), JP_OK);
        }
        EXPECT_EQ(JP1_1DeleteUISession(slot), JP_OK);
    };
    for (const wchar_t* job : {L"102", L"105", L"107", L"108", L"109", L"110"}) {
        const std::string id = wxString(job).utf8_string();
        // All attributes from before plus the new one, so the check catches a lost attribute as
        // well as a changed one.
        auto expected = server.JobAttributes(id);
        expected["ShopNumber"] = "4711";
        save(job, false, {{L"ShopNumber", L"4711"}});
        EXPECT_THAT(server.JobAttributes(id), testing::IsSupersetOf(expected)) << id;
    }
    // Read after the loop, where 110 already has ShopNumber 4711. The new value 4712 therefore
    // shows that the second road replaces it.
    auto expected = server.JobAttributes("110");
    expected["ShopNumber"] = "4712";
    save(L"110", true, {{L"ShopNumber", L"4712"}});
    EXPECT_THAT(server.JobAttributes("110"), testing::IsSupersetOf(expected));
}

// A refused size must not spoil the session: A5 fails, A4 then succeeds in the same slot, and the
// media of the range are still there after the save.
TEST_F(HostsJobs, FollowAChangeWithoutAWindowToo)
{
    const auto begin = [](void* server, int* slot) {
        return JP1_1BeginUISession(server, nullptr, JP_SCOPE_APPLICATION, slot);
    };
    // The plus turns the lambda, which captures nothing, into a function pointer. Both entries of
    // the list then have one type, as the loop needs.
    for (const auto open : {&JPCreateUISession, +begin}) {
        Add(L"105");
        int slot = kNoSlot;
        ASSERT_EQ(open(models, &slot), JP_OK);
        EXPECT_NE(JP2SetJobControlSetting(slot, L"105", Key::PageSize, L"A5"), JP_OK);
        EXPECT_EQ(JP2SetJobControlSetting(slot, L"105", Key::PageSize, L"A4"), JP_OK);
        EXPECT_EQ(JP2SaveImposeJob(slot, L"105", nullptr), JP_OK);
        EXPECT_EQ(JP1_1DeleteUISession(slot), JP_OK);
        // Written as GetSettings gives them, without the place behind the underscore, so the two
        // properties may change places.
        EXPECT_THAT(GetSettings("105"), testing::IsSupersetOf({"RangeProp0: QZMediaType:Gloss",
                                                               "RangeProp0: QZMediaWeight:Heavy"}));
    }
}

// Goes the way of a driver without the host session: the properties are read from the server, set
// in a printer session, pass through the window, and are fetched and written back. Each step hands
// on the list of the one before.
TEST_F(HostsJobs, KeepTheirFinishedPartsInADriver)
{
    SDMSettings connection{};
    // string::copy writes no end mark. One character less than the size is copied, and the zeros
    // from the initialization end the text.
    server.Address().copy(connection.szServer, sizeof connection.szServer - 1);
    connection.ulDataFlags = SDM_DATA_ALL;
    SDMFuncList table{};
    table.nVersion = SDM_FUNCLIST_VERSION;
    void* driver = nullptr;
    void* printer = nullptr;
    ASSERT_EQ(SDMInitialize(&connection, &table, nullptr, &driver), SDM_OK);
    ASSERT_EQ(JP1_1BeginSession(&table, &printer), JP_OK);
    SDMList job;
    ASSERT_EQ(SDMGetJobProperties(driver, "107", job.Out()), SDM_OK);
    ASSERT_EQ(JP1_1SetJobKeyValues(printer, job.get()), JP_OK);

    // A dialog was cancelled.
    window.user = [](JPUISession& ui) {
        // The snapshot must be taken before the stapler changes. Restore then has to bring back
        // the finishing of the parts too, not just the keyword that was set.
        const JobSnapshot before(ui.GetModel());
        ui.GetModel().SetControlSetting(Key::QZStapler, L"1UpLeftS");
        before.Restore();
        return true;
    };
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    const auto before = server.JobAttributes("107");
    ASSERT_EQ(JP1_1OpenUI(printer, nullptr, JP_SCOPE_DRIVER, nullptr, &code), JP_OK);
    ASSERT_EQ(JP1_1GetJobKeyValues(printer, 0, nullptr, job.Out()), JP_OK);
    ASSERT_EQ(SDMSaveJobProperties(driver, L"107", job.get()), SDM_OK);
    const auto after = server.JobAttributes("107");
    for (const char* key : {"QZMMInUse", "RangeNum1", "RangeProp1_0", "QZSubsetFinishingInUse", "StapleSet1"})
        EXPECT_EQ(after.at(key), before.at(key)) << key;
    // Ended in the reverse order of their start: the printer session was begun with the driver's
    // table.
    EXPECT_EQ(JP1_1EndSession(printer), JP_OK);
    EXPECT_EQ(SDMTerminate(driver), SDM_OK);
}

// The order is the test. The slot is prepared while 101 still has its old duplex setting, then a
// window changes and saves the job, and only then is the unused slot saved. It must not write its
// older state over TopTop.
TEST_F(HostsJobs, PreparedDialogsThatNobodyUsesUndoNothing)
{
    Add(L"101");
    int slot = kNoSlot;
    ASSERT_EQ(JP2PreparePICUI(models, nullptr, nullptr, &slot), JP_OK);
    UserSets(Key::QZDuplex, L"TopTop");
    ASSERT_EQ(Open(session, Jobs({L"101"})), 0);
    EXPECT_EQ(JP2SaveImposeJob(slot, L"101", nullptr), JP_OK);
    EXPECT_EQ(server.JobAttribute("101", "QZDuplex"), "TopTop");
}

TEST_F(HostsJobs, KeepWhatAColleagueChangesMeanwhile)
{
    // One of everything that a save may name although its own user has not touched it.
    const std::string changes =
        R"("QZSubsetFinishingInUse": "True", "QZSubsetBindingForVideoRotation": "1", "PageRange0": "1-8",
           "PageRange1": null, "SheetRange0": "1-4", "SheetRange1": null, "StapleSet0": "1-4", "StapleSet1": null,
           "QZMMInUse": "True", "RangeNum0": "5", "RangeProp0_0": "QZPCMID:22", "Chapters": "5,9",
           "SlipSheet_QZMediaType": "Recycled", "CoverPage_QZMediaType": "Recycled", "PadCover_QZMediaType": "Plain",
           "QZSPD_PCMID_00": "11", "QZEnTJMasterPageMap": "1 1 ", "PresetName": "A", "num pages": "9",
           "QZImposeTemplate": "/a.tmpl", "QZTemplatePath": "/a.tmpl", "PageSize": "A3", "QZPrintSize": "A3",
           "QZBookCoverEnabled": "False", "QZCoverSizePCMID": "32", "QZCoverSizePCName": "Cover card 250, A3")";
    // Kept to reset the server before each of the two roads, since either one leaves its changes
    // behind.
    const std::string jobs = server.Read("jobs.json");
    for (const char* id : {"101", "102", "105", "106", "107", "109"}) {
        const std::wstring job = wxString(id).ToStdWstring();
        std::map<std::string, std::string> expected;
        const auto change = [&] {
            server.Patch("jobs.json", "{\"" + std::string(id) + "\": {\"attributes\": {" + changes + "}}}");
            // Read back after the patch instead of being put together here, so it holds whatever
            // the server makes of the entries, those with null included. The number of copies is
            // the one thing that the job's own user adds.
            expected = server.JobAttributes(id);
            expected["num copies"] = "7";
        };

        server.Write("jobs.json", jobs);
        window.user = [&](JPUISession& ui) {
            // Called inside the window, when the jobs have been read already. Before Open it would
            // be part of what the window starts with and prove nothing.
            change();
            return ui.GetModel().SetControlSetting(Key::NumCopies, L"7") == kOk;
        };
        ASSERT_EQ(Open(session, Jobs({job.c_str()})), 0);
        // Exact equality and not a superset: an entry that the save adds on its own counts as a
        // failure too.
        EXPECT_THAT(server.JobAttributes(id), testing::ContainerEq(expected)) << id << ", window";

        server.Write("jobs.json", jobs);
        Add(job.c_str());
        ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
        // The same moment on the other road: after the dialogs are prepared and before the first
        // setting is made.
        change();
        EXPECT_EQ(JPW2SetJobControlSetting(session, job.c_str(), Key::NumCopies, L"7"), 0);
        EXPECT_EQ(JPW2SaveJob(session, job.c_str(), nullptr), 0);
        EXPECT_THAT(server.JobAttributes(id), testing::ContainerEq(expected)) << id << ", single dialogs";
    }
}
