/*
 * Checks the table of function pointers through which a host calls into a session. The layout of
 * the shared structs is fixed at compile time, and the tests then open sessions to see which slots
 * a table version fills. Other tests call the slots with bad handles, with missing arguments and
 * with a host that throws, and compare the codes that come back. The last one follows the memory
 * that passes between host and library. The fixture supplies the host services, which must be
 * installed while sessions are open.
 */
#include "tests/jp/serverdatamanager/qzsdm/TestSession.h"

#include <cstring>
#include <vyxjp/impose.h>
#include <vyxjp/jpw2.h>

// Hosts are compiled against these.
static_assert(sizeof(SDMFuncList) == 640 && offsetof(SDMFuncList, reserved) == 216 &&
              offsetof(SDMFuncList, GetServerInfo) == 288 && offsetof(SDMFuncList, GetCalibrationEx) == 408 &&
              offsetof(SDMFuncList, GetColorProperty) == 528 && offsetof(SDMFuncList, DeleteFile) == 600);
// Offsets are checked next to sizes because two fields of equal width could change places without
// changing the size.
static_assert(sizeof(SDMSettings) == 2768 && offsetof(SDMSettings, ulDataFlags) == 1728);
static_assert(sizeof(SDMNBTicket) == 32 && offsetof(SDMNBTicket, nProgress) == 4);
static_assert(sizeof(SDMTrayInfo) == 72 && sizeof(SDMTonerInfo) == 40 && sizeof(_SDMJobData) == 3240);
static_assert(sizeof(JPUIInfo) == 1028 && offsetof(JPUIInfo, szDefaultTabSel) == 516);
static_assert(sizeof(JPNotificationList) == 16 && offsetof(JPNotificationList, pfnSettingsChanged) == 8);
static_assert(sizeof(JPMMRange) == 16 && sizeof(JPFinishSet) == 32 && offsetof(JPFinishSet, second) == 16);
static_assert(sizeof(ImposeParents) == 24 && sizeof(ImposePosition) == 8 &&
              sizeof(ImposeTemplateInfo) == 40 && offsetof(ImposeTemplateInfo, flags) == 32);

namespace
{
// What lies before this offset is no slot and must not be counted as one.
constexpr size_t kFirstSlot = offsetof(SDMFuncList, JPInitialize);

// Opens and ends a session with a table of the given version and returns the offsets of the slots
// that are not null, in rising order.
std::vector<size_t> FilledOffsets(int version)
{
    SDMSettings offline{};
    SDMFuncList table{};
    // Tells SDMInitialize how much of the table the host knows, so it has to be set before the
    // call.
    table.nVersion = version;
    void* handle = nullptr;
    EXPECT_EQ(SDMInitialize(&offline, &table, nullptr, &handle), SDM_OK);
    EXPECT_EQ(table.pOwner, handle);
    SDMTerminate(handle);

    // The table belongs to the caller and can still be read after the session has ended.
    std::vector<size_t> offsets;
    for (size_t offset = kFirstSlot; offset < sizeof table; offset += sizeof(void*)) {
        void* slot;
        // The slots have many different function types, so their bytes are copied into a plain
        // pointer instead of being read member by member.
        std::memcpy(&slot, reinterpret_cast<const char*>(&table) + offset, sizeof slot);
        if (slot) offsets.push_back(offset);
    }
    return offsets;
}

/// Calls a slot with null for every pointer and 0 for every number.
template <typename Result, typename... Arguments>
Result CallWithNothing(Result (*slot)(void*, Arguments...), void* owner)
{
    // The types after the owner are deduced from the slot itself, so a new signature needs no
    // change here.
    return slot(owner, Arguments{}...);
}

using FuncList = ServerTest;
}  // namespace

TEST_F(FuncList, EachVersionGetsItsOwnSlotsAndNoMore)
{
    // The last offset that each version brought, from version 1 on.
    const size_t kEnds[] = {328, 352, 360, 384, 392, 392, 400, 408, 416, 416, 424, 432,
                            440, 480, 496, 520, 528, 544, 544, 544, 552, 584, 584, 632};
    // The count shows what the last offset cannot. Versions 5 and 6 both end at 392, but the sixth
    // has 46 slots instead of 45, because one was filled further down. A new version needs an
    // entry in both arrays, as the loop reads them at version - 1.
    const size_t kCounts[] = {38, 39, 41, 44, 45, 46, 47, 48, 49, 50, 51, 52,
                              53, 57, 59, 62, 64, 66, 66, 66, 67, 71, 71, 77};
    for (int version = 1; version <= SDM_FUNCLIST_VERSION; ++version) {
        const std::vector<size_t> offsets = FilledOffsets(version);
        EXPECT_EQ(offsets.back(), kEnds[version - 1]) << version;
        EXPECT_EQ(offsets.size(), kCounts[version - 1]) << version;
    }
    // The host has gathered the messages of the whole loop, and exactly six with this title may
    // have come.
    EXPECT_EQ(host.messages, Strings(6, L"JP2.3 Error"));
    // An unknown version still opens a session, but its table stays without slots.
    EXPECT_TRUE(FilledOffsets(0).empty());
}

TEST_F(FuncList, NullStaleAndForeignHandlesAreRefused)
{
    // Its table is used below with the handle already ended. Its destructor will end that handle a
    // second time, which leans on the refusal tested here.
    TestSession ended;
    ASSERT_EQ(SDMTerminate(ended.handle), SDM_OK);
    // Keeps one session alive, so the stale handle has to be told apart from a live one and not
    // just met by an empty list.
    const TestSession later;
    const SDMFuncList& table = ended.table;

    // Valid memory that is no session.
    int foreign = 0;
    for (void* handle : {static_cast<void*>(nullptr), ended.handle, static_cast<void*>(&foreign)}) {
        SDMText text;
        SDMList list;
        SDMPtr<_SDMJobDataList> jobs;
        long number = 0;
        EXPECT_EQ(table.GetServerData(handle, text.Out()), SDM_ERR_ARGUMENT);
        EXPECT_EQ(table.PrintJob(handle, L"101", false), SDM_ERR_ARGUMENT);
        EXPECT_EQ(table.GetAttributeSingleAsString(handle, 0, text.Out(), L"VYXSYSVER"), SDM_ERR_ARGUMENT);
        EXPECT_EQ(table.ImposeCreateJob(handle, L"101"), SDM_ERR_ARGUMENT);
        EXPECT_FALSE(table.IsServerFeatureSupported(handle, L"JOB_PRESET"));
        // The refusal follows the kind of result a function has: 0 or false where a value is asked
        // for, SDM_NOT_VALIDATED for a login, and SDM_ERR_NO_SESSION for the job list. A host
        // cannot test for one code alone.
        EXPECT_EQ(table.GetServerInfo(handle, SDM_INFO_NAME, text.Out()), 0);
        EXPECT_EQ(table.ValidateUserAuthentication(handle, SDM_LOGIN_PASSWORD, L"a", L"", &number),
                  SDM_NOT_VALIDATED);
        EXPECT_EQ(SDMGetJobProperties(handle, "101", list.Out()), SDM_ERR_ARGUMENT);
        EXPECT_EQ(SDMGetServerJobList(handle, jobs.Out(), nullptr), SDM_ERR_NO_SESSION);
        EXPECT_EQ(SDMTerminate(handle), SDM_ERR_ARGUMENT);
    }
    // The refused calls to SDMTerminate must not have stopped the toolkit that the later session
    // still uses.
    EXPECT_EQ(host.toolkitStarts, 1);
}

TEST_F(FuncList, MissingArgumentsAreRefused)
{
    host.isDriver = true;
    const TestSession session;
    const SDMFuncList& t = session.table;
    // Takes slots of differing types in one call. The inner generic lambda is instantiated for
    // each type, and the fold over the comma operator runs the checks from left to right.
    const auto expect = [&](long result, auto... slots) {
        int position = 0;
        const auto check = [&](auto slot) {
            EXPECT_EQ(CallWithNothing(slot, session.handle), result)
                << "slot " << position++ << " of its list";
        };
        (check(slots), ...);
    };
    // The handle is a live one here, so these refusals come from the null arguments and not from
    // the session.
    expect(SDM_ERR_ARGUMENT, t.GetServerData, t.GetPPDDefaults, t.UpdateOutsidePPDOptions,
           t.GetOutsidePPDOptions, t.GetFonts, t.GetDeviceLinkProfile, t.GetPreviewPageThumbnailPNG,
           t.GetPreviewPagesCount, t.PrintSave, t.GetTrayInfo, t.GetTonerInfo, t.UpdateTesselMasters,
           t.UpdateHuevantOptions, t.GetLumetraServerHandle, t.GetCalibration, t.GetAPPEServerDefault,
           t.GetServerValueFromDict, t.GetVersionInfo, t.GetServerPresetNamesList,
           t.GetServerPresetDataByName, t.GetServerPresetLockedDataByName, t.GetServerPresetImposeTemplate,
           t.AddServerPreset, t.GetCalibrationEx, t.GetNonVexonCalibrationInfo, t.GetAllDeviceLinkProfiles,
           t.GetServerInfoAll, t.GetAttributeSingleAsString, t.GetOutProfIdsForDescriptions,
           t.GetOutputProfIdForSelColorant, t.GetDynKeyServerValuesFromDict,
           t.GetColorKeysFactoryDefaultValues, t.GetHoldQueueAttributes, t.GetColorProperty,
           t.GetDeviceMailBoxNames, t.GetDeviceJEJobTemplates, t.GetJEJobTemplateAttributes, t.GetJobType,
           t.FilterJEJobTemplate, t.GetLumetraUserNamePwd, t.GetSoftCalibrationValue,
           t.GetLumetraJobAttributeValue, t.ApplyJEJobsTemplate, t.PerformJobsAction);
    // As a long, false becomes 0, which equals both a returned false and a numeric 0, so slots of
    // either kind can share the call.
    expect(false, t.IsServerFeatureSupported, t.GetServerFeatureValue, t.GetServerInfo, t.GetAttributeValue,
           t.GetAttributeValues);
    // The slots from here on report missing arguments with codes of their own and cannot join the
    // long list.
    expect(-3004, t.GetServerMessages);
    expect(SDM_NOT_VALIDATED, t.ValidateUserAuthentication);
    expect(SDM_ERR_MEMORY, t.GetLoclHelpStrings);
}

TEST_F(FuncList, ImpositionGoesUpAndNoExceptionComesBack)
{
    // Its base class installs it in place of the fixture's host. It is declared before the session
    // so that it outlives it.
    struct Imposing : TestHost {
        long SetImposeTemplate(void* handle, const wchar_t* job, const wchar_t* name) override
        {
            seen = {handle, String(job) + L"|" + name};
            return 7421;
        }
        long ImposeCreateJob(void*, const wchar_t*) override { throw std::runtime_error("plug-in"); }
        std::pair<void*, String> seen;
    } imposing;

    const TestSession session(SettingsFor(""));
    // The number from the host comes back unchanged. The null name has to reach the host as an
    // empty text, since the override appends it without a check; that is why "101|" is expected
    // below.
    EXPECT_EQ(session.table.ImposeSetTemplate(session.handle, L"101", nullptr), 7421);
    EXPECT_EQ(imposing.seen, std::make_pair(session.handle, String(L"101|")));
    // The exception thrown by the host ends inside the library and becomes an error code, since a
    // host calling through plain function pointers could not be expected to catch it.
    EXPECT_EQ(session.table.ImposeCreateJob(session.handle, L"101"), SDM_ERR_FAILED);
}

TEST_F(FuncList, AHostAllocatesAndFrees)
{
    SDMFuncList* table = nullptr;
    ASSERT_EQ(SDMAllocateFuncList(&table), SDM_OK);
    table->nVersion = SDM_FUNCLIST_VERSION;
    SDMSettings offline{};
    void* handle = nullptr;
    ASSERT_EQ(SDMInitialize(&offline, table, nullptr, &handle), SDM_OK);

    void* block = nullptr;
    // A size of zero is an error and not an empty block.
    EXPECT_EQ(SDMAllocMemory(handle, &block, 0), SDM_ERR_ARGUMENT);
    ASSERT_EQ(SDMAllocMemory(handle, &block, 8), SDM_OK);
    EXPECT_EQ(table->Free(&block), SDM_OK);
    EXPECT_EQ(table->Free(&block), SDM_ERR_ARGUMENT) << "the first call left null";
    ASSERT_EQ(SDMAllocMemory(handle, &block, 8), SDM_OK);
    EXPECT_EQ(SDMFreeMemory(handle, &block), SDM_OK);

    // The pointer is stored as it is and not what it points to, so the same address must come
    // back. From here on block names the table and must not be freed as a block.
    SDMSetUserData(handle, table);
    EXPECT_EQ(SDMGetUserData(handle, &block), SDM_OK);
    EXPECT_EQ(block, table);

    SDMTerminate(handle);
    // The table outlives its session and is given back last. The call sets the pointer to null,
    // which is why the second one is refused.
    EXPECT_EQ(SDMDeAllocateFuncList(&table), SDM_OK);
    EXPECT_EQ(SDMDeAllocateFuncList(&table), SDM_ERR_ARGUMENT);
}
