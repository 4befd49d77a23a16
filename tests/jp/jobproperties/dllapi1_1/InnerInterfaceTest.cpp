// The road of a print driver, and the slots.

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"

#include <cstring>

using testing::Contains;

namespace
{
// Calls the exported session functions in the order a print driver would: start the server data
// layer, begin a session with its function list, hand in a job, open a window or a numbered slot
// on it, and read the job back. Each test on the fixture starts with job 101 in the session, and
// the destructor ends both layers. A session is reached by its handle, a UI session by its slot.
// What is set in a slot is read back from the session's job after JPSaveJobs, while the server's
// own copy needs a separate save.
class Driver : public HostTest
{
protected:
    // The order counts: the function list that goes through SDMInitialize is the one the session
    // is begun with, and the job needs both layers. An assertion that fails here leaves SetUp at
    // once, and the test body is then not run, but the destructor still is.
    void SetUp() override
    {
        SDMSettings settings{};
        std::strcpy(settings.szServer, "sample");
        std::strcpy(settings.szUser, "Prepress");
        settings.ulDataFlags = SDM_DATA_ALL;
        functions.nVersion = SDM_FUNCLIST_VERSION;
        ASSERT_EQ(SDMInitialize(&settings, &functions, nullptr, &sdm), SDM_OK);
        ASSERT_EQ(JP1_1BeginSession(&functions, &handle), JP_OK);
        SDMList job;
        ASSERT_EQ(SDMGetJobProperties(sdm, "101", job.Out()), SDM_OK);
        ASSERT_EQ(JP1_1SetJobKeyValues(handle, job.get()), JP_OK);
    }
    // The session ends first, while the data layer it was begun with is still up. Slots that a
    // test leaves open end with it, so the next test can count its slots from 0 again.
    ~Driver() override
    {
        EXPECT_EQ(JP1_1EndSession(handle), JP_OK);
        SDMTerminate(sdm);
    }

    // Reads job 0 of the session, not the server's copy. The null in place of the id shows that a
    // caller may leave the id out.
    KeyValues FirstJob()
    {
        SDMList settings;
        EXPECT_EQ(JP1_1GetJobKeyValues(handle, 0, nullptr, settings.Out()), JP_OK);
        return ToKeyValues(settings.get());
    }

    // The strings come by value because the pair takes writable pointers into them, which must
    // last for the call. With set false, true means that the value is constrained. With set true,
    // the value is also written into the session's job, and true is the result when that worked.
    bool Constrained(std::wstring key, std::wstring value, bool set)
    {
        const SDMKeyValue pair{key.data(), value.data()};
        return IsKeyValueConstrained(handle, nullptr, JP_SCOPE_DRIVER, &pair, 0, set);
    }

    SDMFuncList functions{};
    void* sdm = nullptr;
    // The first session has place 0, so its handle is a null pointer. Null therefore does not tell
    // whether a session is open.
    void* handle = nullptr;
};
}  // namespace

TEST_F(Driver, GetsItsJobBackFromTheWindow)
{
    // Arranged before the window opens, because JP1_1OpenUI comes back only with its result in
    // code.
    UserSets(Key::QZDuplex, L"TopTop");
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    ASSERT_EQ(JP1_1OpenUI(handle, nullptr, JP_SCOPE_DRIVER, nullptr, &code), JP_OK);
    EXPECT_EQ(code, JP_RETURN_SAVED);
    EXPECT_EQ(JP2OpenUI(handle, nullptr, JP_SCOPE_DRIVER, nullptr, &code), JP_OK);
    // Saving in the window changes the session's job and leaves the server's alone. The value
    // arrives there with SDMSaveJobProperties below.
    EXPECT_EQ(server.JobAttribute("101", "QZDuplex"), "");

    SDMText id;
    SDMList settings;
    ASSERT_EQ(JP1_1GetJobKeyValues(handle, 0, id.Out(), settings.Out()), JP_OK);
    EXPECT_EQ(SDMSaveJobProperties(sdm, id.get(), settings.get()), SDM_OK);
    EXPECT_EQ(server.JobAttribute("101", "QZDuplex"), "TopTop");
    EXPECT_EQ(server.JobAttribute("101", "QZTrapping"), "True") << "the server's default";
    // One job was handed in, so index 0 is the last one.
    EXPECT_EQ(JP1_1GetJobKeyValues(handle, 1, id.Out(), settings.Out()), JP_FAILED);
}

TEST_F(Driver, SingleDialogsKeepThePartsThatAreFinishedApart)
{
    int slot = kNoSlot;
    ASSERT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot), JP_OK);
    // This slot was opened while the session still held job 101. It goes before job 107 is handed
    // in.
    JP1_1DeleteUISession(slot);  // with the other job
    const auto before = server.JobAttributes("107");
    SDMList job;
    ASSERT_EQ(SDMGetJobProperties(sdm, "107", job.Out()), SDM_OK);
    ASSERT_EQ(JP1_1SetJobKeyValues(handle, job.get()), JP_OK);
    ASSERT_EQ(JP2PreparePICUI(handle, nullptr, nullptr, &slot), JP_OK);
    EXPECT_EQ(JP2SaveImposeJob(slot, L"107", nullptr), JP_OK);
    // A superset, since saving may add attributes to the job, but it must neither drop nor change
    // one that was there before.
    EXPECT_THAT(server.JobAttributes("107"), testing::IsSupersetOf(before));
    JP1_1DeleteUISession(slot);
}

TEST_F(Driver, AsksAndSetsOnePairWithoutKeepingASlot)
{
    EXPECT_FALSE(Constrained(L"QZMediaType", L"Transparency", false));
    // Runs once more than there are slots. If a call kept its slot, the last round would find none
    // free and fail.
    for (int i = 0; i <= JPCtrlData::kSlotCount; i++)
        ASSERT_TRUE(Constrained(L"QZDuplex", L"TopTop", true));
    EXPECT_THAT(FirstJob(), Contains(KeyValue(L"QZDuplex", L"TopTop")));
    // The same question as at the start has another answer now, because the duplex value set in
    // the loop is part of the job that is asked about.
    EXPECT_TRUE(Constrained(L"QZMediaType", L"Transparency", false));
}

TEST_F(Driver, WhatTheHostChangesEndsTheServerPresetOfItsJob)
{
    int slot = kNoSlot;
    JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot);
    JP1_1DeleteUISession(slot);  // with the job that has none
    // Puts the server preset into the job, makes one change and returns the preset's name, which
    // is empty when the change ended the preset. With pair the change goes through the single
    // call, otherwise through a slot that is opened, set, saved and deleted.
    const auto set = [&](const wchar_t* key, const wchar_t* value, bool pair) {
        KeyValues job = FirstJob();
        // Written anew in each call, because an earlier call may have ended the preset. The rest
        // of the job stays as that call left it.
        StrUtl::SetOrAppend(job, {L"PresetName", L"Staff newsletter"});
        StrUtl::SetOrAppend(job, {L"PresetType", L"SERVER"});
        JP1_1SetJobKeyValues(handle, MakeSDMList(job).get());
        if (pair) {
            EXPECT_TRUE(Constrained(key, value, true));
        } else {
            JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot);
            EXPECT_EQ(JP1_1SetJobControlsSettings(handle, MakeSDMList({{key, value}}).get()), JP_OK);
            EXPECT_EQ(JPSaveJobs(slot), JP_OK);
            JP1_1DeleteUISession(slot);
        }
        return StrUtl::GetValue(FirstJob(), L"PresetName").utf8_string();
    };
    for (const bool pair : {false, true}) {
        EXPECT_EQ(set(L"num copies", L"5", pair), "Staff newsletter") << "copies are the job's own";
        // The two rounds use different values because the job is carried over: TopBottom is set
        // first, through the slot, and TopTop must still be a change when the single call sets it.
        EXPECT_EQ(set(L"QZDuplex", pair ? L"TopTop" : L"TopBottom", pair), "");
    }
}

/// As when the user takes a preset of the driver after he has set up the covers.
TEST_F(Driver, AListOfAnotherJobEndsNoMixedMediaAndBringsNoInk)
{
    int slot = kNoSlot;
    ASSERT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot), JP_OK);
    EXPECT_EQ(JPSaveJobs(slot), JP_OK);
    JP1_1DeleteUISession(slot);
    KeyValues plain = FirstJob();
    // Copied before the next line overwrites the value in the list. The check at the end needs the
    // old one, to show that Gold was not taken over.
    const KeyValue ink(L"QZColorant2Rip", StrUtl::GetValue(plain, L"QZColorant2Rip"));
    StrUtl::SetValue(plain, {ink.key, L"Gold"});
    StrUtl::SetValue(plain, {L"QZDuplex", L"TopTop"});

    SDMList job;
    ASSERT_EQ(SDMGetJobProperties(sdm, "102", job.Out()), SDM_OK);
    // From here the session holds job 102, while plain is still the list of job 101 with two
    // values changed.
    JP1_1SetJobKeyValues(handle, job.get());
    ASSERT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot), JP_OK);
    EXPECT_EQ(JP1_1SetJobControlsSettings(handle, MakeSDMList(plain).get()), JP_OK);
    EXPECT_EQ(JPSaveJobs(slot), JP_OK);
    JP1_1DeleteUISession(slot);
    // The duplex value comes from the foreign list, mixed media stays in use as in job 102, and
    // the ink has its old value instead of Gold.
    EXPECT_THAT(FirstJob(), testing::IsSupersetOf(
                                {KeyValue(L"QZDuplex", L"TopTop"), KeyValue(L"QZMMInUse", L"True"), ink}));
}

TEST_F(Driver, HasTenSlotsWhichEndWithTheirServer)
{
    int slot = kNoSlot;
    for (int i = 0; i < JPCtrlData::kSlotCount; i++) {
        ASSERT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot), JP_OK);
        // Slots are given out from 0 upwards, which also shows that no slot of an earlier test is
        // still taken.
        EXPECT_EQ(slot, i);
    }
    // Starts as saved, so that the cancelled result below must have been written by the failing
    // call.
    JPRETURN_CODE code = JP_RETURN_SAVED;
    EXPECT_EQ(JP1_1OpenUI(handle, nullptr, JP_SCOPE_DRIVER, nullptr, &code), JP_FAILED);
    EXPECT_EQ(code, JP_RETURN_CANCELLED);
    EXPECT_EQ(JP2PreparePICUI(handle, nullptr, nullptr, &slot), JP_FAILED);
    // The failing call also overwrites the slot. Otherwise the number of the last good slot would
    // still stand here.
    EXPECT_EQ(slot, kNoSlot);

    JP1_1DeleteUISession(4);
    EXPECT_EQ(JPCreateUISession(handle, &slot), JP_OK);
    // With the others taken, the freed place in the middle is given out again, and the numbers
    // around it do not move.
    EXPECT_EQ(slot, 4);
}

TEST_F(Driver, BadHandlesSlotsAndPointersFail)
{
    SDMList list;
    // Below the range, a place without a session, and a number too large for a place. 1 is free
    // because the fixture's session has place 0.
    for (const intptr_t number : {-1L, 1L, 1L << 40}) {
        void* none = reinterpret_cast<void*>(number);
        unsigned long count = 1;
        int slot = 0;
        EXPECT_EQ(JP1_1GetJobCount(none, &count), JP_FAILED);
        EXPECT_EQ(JP1_1GetJobLockedKeys(none, list.Out()), JP_FAILED);
        EXPECT_EQ(JP1_1BeginUISession(none, nullptr, JP_SCOPE_DRIVER, &slot), JP_FAILED);
        EXPECT_FALSE(JP1_1ValidateSettings(none));
        // Not each function reports a bad handle as a failure: the server counts as ready, and
        // ending a session that is not there succeeds.
        EXPECT_TRUE(JP1_1IsServerReady(none));
        EXPECT_EQ(JP1_1EndSession(none), JP_OK);
    }
    // Slot 0 is a proper number, but it fails here because no UI session has been opened yet. 10
    // is one past the last slot.
    for (const int slot : {-1, 0, 10, 1 << 30}) {
        EXPECT_EQ(JP2GetJobProperties(slot, L"101", list.Out()), JP_FAILED);
        EXPECT_EQ(JPSaveJobs(slot), JP_FAILED);
        EXPECT_EQ(JP2IsTabMedia(slot, 0), 0);
    }

    int slot = kNoSlot;
    // From here the slot is good, so the results below come from the null pointers and the odd
    // numbers.
    ASSERT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot), JP_OK);
    EXPECT_EQ(JP2GetJobProperties(slot, nullptr, nullptr), JP_FAILED);
    EXPECT_EQ(JPGetSheetSizeInfo(slot, -1, nullptr, list.Out(), false), JP_FAILED);
    EXPECT_EQ(JP2GetControlOptionNames(slot, 2, nullptr, nullptr, list.Out()), JP_FAILED);
    EXPECT_EQ(JP2IsOptionConstrained(slot, nullptr, nullptr), 0);
    EXPECT_EQ(JPResetMixedMedia(slot, true, nullptr), JP_OK);
}

TEST_F(Driver, AServerThatFailedToLoadHasAHandleButNoSessions)
{
    void* failed = nullptr;
    EXPECT_EQ(JP1_1BeginSession(nullptr, &failed), JP_FAILED);
    // A failed start still takes a place: 0 belongs to the fixture, so this one is 1. The handle
    // has to be ended like a good one, which the last line does.
    EXPECT_EQ(failed, reinterpret_cast<void*>(1));
    int slot = 0;
    EXPECT_EQ(JP1_1BeginUISession(failed, nullptr, JP_SCOPE_DRIVER, &slot), JP_FAILED);

    // The first free place is used again.
    JP1_1EndSession(handle);
    EXPECT_EQ(JP1_1BeginSession(&functions, &handle), JP_OK);
    // Place 1 is still taken by the failed session, so the new one gets place 0, the null pointer.
    EXPECT_EQ(handle, nullptr);
    JP1_1EndSession(failed);
}

TEST_F(Driver, KeyListsComeBackAndChangesAreNotified)
{
    // The four setters share one signature and so do the getters, so one loop can check them in
    // pairs.
    const std::pair<decltype(&JP1_1SetJobHiddenKeys), decltype(&JP1_1GetJobHiddenKeys)> lists[] = {
        {JP1_1SetJobHiddenKeys, JP1_1GetJobHiddenKeys},
        {JP1_1SetJobLockedKeys, JP1_1GetJobLockedKeys},
        {JP1_1SetJobHiddenTabs, JP1_1GetJobHiddenTabs},
        {JP1_1SetJobLockedTabs, JP1_1GetJobLockedTabs},
    };
    for (const auto& [set, get] : lists) {
        ASSERT_EQ(set(handle, MakeSDMKeyList({L"QZDuplex"}).get()), JP_OK);
        SDMList keys;
        ASSERT_EQ(get(handle, keys.Out()), JP_OK);
        EXPECT_EQ(ToKeyValues(keys.get()), KeyValues{KeyValue(L"QZDuplex")});
    }
    ASSERT_EQ(JP1_1SetWatermarks(handle, MakeSDMList({KeyValue(L"any", L"Draft,1")}).get()), JP_OK);
    SDMList watermarks;
    ASSERT_EQ(JP1_1GetWatermarks(handle, watermarks.Out()), JP_OK);
    // The key that was handed in is not kept: the watermark comes back under its index, 0.
    EXPECT_EQ(ToKeyValues(watermarks.get()), KeyValues{KeyValue(L"0", L"Draft,1")});
    EXPECT_EQ(JP1_1SetJobVeiledKeys(handle, MakeSDMKeyList({L"QZPunchEdge"}).get()), JP_OK);
    EXPECT_EQ(JPSetJobReadOnlyKeys(handle, MakeSDMKeyList({L"QZStapler"}).get()), JP_OK);

    JPNotificationList* list = nullptr;
    ASSERT_EQ(JP1_1CreateNotificationList(&list), JP_OK);
    // The list holds a pointer to this counter, so it must outlive the registration.
    int heard = 0;
    *list = {&heard, [](void* count, bool, SDMKeyValueList* settings) {
                 ++*static_cast<int*>(count);
                 // The callback owns the settings it is given and has to free them.
                 JP1_1Free(reinterpret_cast<void**>(&settings));
             }};
    // Registering needs an open UI session. The same call succeeds once the slot below exists.
    EXPECT_EQ(JP1_1RegisterNotificationList(handle, list), JP_FAILED);
    int slot = kNoSlot;
    JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot);
    EXPECT_EQ(JP1_1RegisterNotificationList(handle, list), JP_OK);
    EXPECT_TRUE(GetControlData(slot)->GetModel().IsControlHidden(Key::QZPunchEdge));
    // Starts as true, so that false must come from the model.
    bool enabled = true;
    GetControlData(slot)->GetModel().GetControlEnabled(Key::QZStapler, enabled);
    EXPECT_FALSE(enabled);
    GetControlData(slot)->OnControlSettingChange(true, {KeyValue(Key::QZDuplex, L"TopTop")});
    EXPECT_EQ(JP1_1UnRegisterNotificationList(handle), JP_OK);
    GetControlData(slot)->OnControlSettingChange(true, {KeyValue(Key::QZDuplex, L"False")});
    // The second change comes after the list was unregistered, so one of the two is heard.
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(JP1_1DestroyNotificationList(&list), JP_OK);
    // The first call takes the address of the pointer and clears it, so a second call has nothing
    // to destroy and says so.
    EXPECT_EQ(JP1_1DestroyNotificationList(&list), JP_FAILED);
}

TEST_F(Driver, HandsInServerDataAsTheServerGivesThem)
{
    SDMText document;
    ASSERT_EQ(SDMGetServerData(sdm, document.Out()), SDM_OK);
    // The document goes in unchanged. That a UI session opens afterwards shows the session can
    // work with it.
    EXPECT_EQ(JP1_1SetServerData(handle, document.get()), JP_OK);
    int slot = kNoSlot;
    EXPECT_EQ(JP1_1BeginUISession(handle, nullptr, JP_SCOPE_DRIVER, &slot), JP_OK);
}

TEST_F(Driver, TellsBookletKeysAndAllocates)
{
    EXPECT_TRUE(JP1_1IsBookletKey(handle, Key::QZRIPBooklet));
    EXPECT_FALSE(JP1_1IsBookletKey(handle, Key::QZMediaType));
    void* block = nullptr;
    // A block of no size is refused, and block stays null for the next call.
    EXPECT_EQ(JP1_1Alloc(&block, 0), JP_FAILED);
    EXPECT_EQ(JP1_1Alloc(&block, 100), JP_OK);
    EXPECT_EQ(JP1_1Free(&block), JP_OK);
    EXPECT_EQ(JP1_1Free(&block), JP_FAILED);
    EXPECT_EQ(setDisConnectServer(handle), JP_OK);
}

TEST(SummaryGroups, OnlyClosedGroupsWithRowsCount)
{
    // An entry with neither key nor value closes a group. A row with an empty key but a value,
    // like the one with x, does not.
    const KeyValue end;
    const auto groups =
        ReadSummaryGroups({KeyValue(L"e", L"Empty"), end, KeyValue(L"m", L"Media"), KeyValue(L"Size", L"A4"),
                           KeyValue(L"", L"x"), end, KeyValue(L"o", L"Open"), KeyValue(L"Copies", L"2")});
    // Of three groups one counts: Empty is closed but has no rows, and Open has a row but is never
    // closed.
    ASSERT_EQ(groups.size(), 1u);
    EXPECT_EQ(groups[0].group, KeyValue(L"m", L"Media"));
    // Rows and values run side by side: row 0 is Size with A4, and row 1 is the empty entry with
    // x. The name of a row stands in both of its parts.
    EXPECT_EQ(groups[0].rows, (KeyValues{KeyValue(L"Size", L"Size"), KeyValue()}));
    EXPECT_EQ(groups[0].values, (Strings{L"A4", L"x"}));
}
