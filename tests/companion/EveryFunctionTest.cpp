// Every function that a fault can hit, with and without a ticket, undisturbed, failing, slow and silent.
#include "TestServer.h"

#include <chrono>
#include <cstring>
#include <functional>
#include <gtest/gtest.h>
#include <memory>
#include <thread>

namespace
{

using Ticket = LumetraNBTicket*;

/// An input that is gone as soon as the call has returned.
class Gone
{
public:
    // Copies the text with its terminator to the heap. A string literal would outlive the call and
    // hide a function that keeps the pointer instead of the text. As a temporary argument this
    // object is destroyed when the calling expression ends, which with a ticket can be before the
    // work is done.
    Gone(const char* text) : m_text(new char[std::strlen(text) + 1]) { std::strcpy(m_text.get(), text); }
    operator const char*() const { return m_text.get(); }

private:
    std::unique_ptr<char[]> m_text;
};

/// A list of one such input.
class GoneList
{
public:
    // The array is on the heap as well, so both the list and the text it points to vanish
    // together. It has one element, so calls that take a list length must be given 1.
    GoneList(const char* text) : m_text(text), m_list(new const char* [1] { m_text }) {}
    operator const char* const*() const { return m_list.get(); }

private:
    // Must be declared before m_list, whose initializer reads the pointer of this text.
    Gone m_text;
    std::unique_ptr<const char*[]> m_list;
};

/// A connection with a session of every family, and room for all that a call may return.
class Everything
{
public:
    // The time-out goes to both connections. Each session member below is opened with real calls,
    // so faults for the opening functions have to be planned after this object is built, or they
    // would hit the set-up.
    explicit Everything(const std::string& local, int timeout = 20) : local(local), handle("press", timeout)
    {
        // A second connection for the entries that test disconnecting, so that they do not pull
        // the first one away from under the open sessions.
        VYXM_connectUTF8("press", "", "", "", timeout, 0, &spare, nullptr);
    }
    ~Everything()
    {
        // May be null by now, since the disconnecting entries exchange it for null to keep it from
        // being ended twice. newHandle below is null too unless an entry has connected it.
        INIT_disconnect(spare, nullptr);
        // Runs while the sessions and the main connection still exist, as members are destroyed
        // after this body.
        for (auto& release : m_releases)
            release();
        INIT_disconnect(newHandle, nullptr);
        INIT_disconnect(&newRecord, nullptr);
    }

    // Gives a call the address of a pointer to fill, and frees what it finds there when this
    // object ends. The slot lives on the heap and is shared with the release function, because a
    // call with a ticket fills it after the argument list is long gone. A shared pointer is needed
    // since std::function wants a copyable target.
    template <class T>
    T** block()
    {
        auto slot = std::make_shared<T*>(nullptr);
        m_releases.push_back([slot] { lumetra_free(*slot); });
        return slot.get();
    }
    // Like block(), for an array whose elements are freed one by one before the array itself. The
    // length is read from count at the time of release, not now, so the same call must be given
    // &count to fill.
    template <class T = char>
    T*** list()
    {
        auto slot = std::make_shared<T**>(nullptr);
        m_releases.push_back([this, slot] {
            // A slot that was never filled is still null, while count may still be its initial 1,
            // so the slot is tested before each element.
            for (int i = 0; *slot && i < count; ++i)
                lumetra_free((*slot)[i]);
            lumetra_free(*slot);
        });
        return slot.get();
    }

    // Path of an existing local file. Entries that fetch something add an ending such as ".get" to
    // it, so they never write over the file itself.
    const std::string local;
    // Stands before the sessions, because members are built in this order and each session needs
    // the handle. Destruction goes backwards, so the sessions close before the connection ends.
    Connected handle;
    Opened attr{handle, ATTR_openSession, ATTR_closeSession};
    Opened font{handle, FONT_openSession, FONT_closeSession};
    Opened jobm{handle, JOBM_openSession, JOBM_closeSession};
    Opened acct{handle, ACCT_openSession, ACCT_closeSession};
    Opened ft{handle, FT_openSession, FT_closeSession};
    Opened lp{handle, LP_openSession, LP_closeSession};
    Opened auth{handle, AUTH_openSession, AUTH_closeSession};
    Opened resman{handle, RESMAN_openSession, RESMAN_closeSession};
    Opened globobj{handle, GLOBOBJ_openSession, GLOBOBJ_closeSession};
    Opened ga{handle, GA_openSession, GA_closeSession};
    // Some openers take more arguments than a handle, a session and a ticket. The lambdas from
    // here on fill in the rest to give them the shape of the plain ones.
    Opened locl{handle, [](auto* h, auto* s, auto* t) { return LOCL_openSession(h, 0, "en", "", s, t); },
                LOCL_closeSession};
    Opened l10n{handle,
                [](auto* h, auto* s, auto* t) { return L10N_openSession(h, "press", "en", "", s, t); },
                L10N_closeSession};
    Opened colr{
        handle,
        [](auto* h, auto* s, auto* t) { return COLR_openSession(h, "press", "", "", "", "", "", s, t); },
        COLR_closeSession};
    // A new color cursor stands before the first key. It is moved on once here, so that the
    // entries asking for the current key, its default or its next value have a key to ask about.
    // The result of the opening is returned, not that of the move.
    Opened cldf{handle,
                [](auto* h, auto* s, auto* t) {
                    const auto result = CLDF_openSession(h, "press", 0, 0, 0, 0, 2, s, t);
                    CLDF_setNextKey(s, nullptr);
                    return result;
                },
                CLDF_closeSession};
    // The job being sent here is what DL_getJobID, DL_writeFile and DL_closeSession work on.
    Opened dl{handle, [](auto* h, auto* s, auto* t) { return DL_openSession(h, "hold", "new", "me", s, t); },
              DL_closeSession};

    LumetraServerHandle* spare = nullptr;
    LumetraServerHandle* newHandle = nullptr;
    // Some connecting functions fill a record of the caller instead of returning a pointer to one.
    // The destructor therefore passes its address.
    LumetraServerHandle newRecord = {};
    LumetraSessionHandle newSession = {};
    // Starts at 1 because LOCL_getStringsWithContext has no other argument that could tell it the
    // length of its GoneList. As all lists of this object are freed by this one number, the object
    // should serve a single call, as it does in each test here.
    int count = 1;
    int number = 0, number2 = 0, number3 = 0;
    int64_t large = 0, large2 = 0;
    // Kept here and not inside the call, since with a ticket the text is written after the call
    // has returned. The same holds for the numbers above.
    char buffer[256] = {};

private:
    // The functions made by list() hold a pointer to this object, so it must stay where it was
    // built. The time-out test therefore keeps its connections behind unique pointers instead of
    // directly in a vector.
    std::vector<std::function<void()>> m_releases;
};

// One template fits the callback type of each subscription, as the event type is chosen in the
// table. It reads nothing, so the user pointer can be null.
template <class Event>
void ignoreEvent(Event*, void*)
{
}

// An object path of which every part is gone after the call: the texts, the list of pointers and
// the structure itself.
class GonePath
{
public:
    // The texts are all in place before their pointers are collected. The casts are needed because
    // the structure wants char* while Gone gives out const char*. {"Tessel", "TJ1"} thus becomes a
    // path with a count of 2.
    explicit GonePath(std::vector<const char*> texts) : m_texts(texts.begin(), texts.end())
    {
        for (auto& text : m_texts)
            m_list.push_back(const_cast<char*>(static_cast<const char*>(text)));
        m_path = std::make_unique<LumetraObjPath>(LumetraObjPath{m_list.data(), int(m_list.size())});
    }
    operator const LumetraObjPath*() const { return m_path.get(); }

private:
    std::vector<Gone> m_texts;
    // Borrowed pointers into m_texts, which owns the characters.
    std::vector<char*> m_list;
    std::unique_ptr<LumetraObjPath> m_path;
};

// One row of the table below. The name is also the key under which faults.json plans a fault, so
// it has to be spelled exactly like the function, which is why the macros derive it from the call.
struct Function {
    const char* name;
    // With a null ticket the result is that of the finished work. With a ticket it only tells
    // whether the work was started, and the rest comes through the ticket.
    std::function<LumetraResult(Everything&, Ticket)> call;
    LumetraResult result = LUMETRA_OK;  // when nothing disturbs it
    // The ticket of a subscription keeps running, so a test that waited for its result would never
    // get on.
    bool subscribes = false;
};

using E = Everything;
// Builds a row from a function and its arguments without the ticket, which is added as the last
// one. The arguments are evaluated anew at each call, inside the lambda, so every run has its own
// Gone texts and result slots. The variadic part also puts back the commas of brace lists such as
// {0, 0}, which the preprocessor would otherwise take as separators.
#define CALL(function, ...)                                                 \
    {                                                                       \
#function, [](E & e, Ticket t) { return function(__VA_ARGS__, t); } \
    }
// For a function whose undisturbed answer is an error. With a ticket it must still start with 0
// and give this result at the end.
#define CALL_GIVES(result, function, ...)                                           \
    {                                                                               \
#function, [](E & e, Ticket t) { return function(__VA_ARGS__, t); }, result \
    }
// The 0 is there only because the flag that follows it cannot be set without it.
#define SUBSCRIBE(function, ...)                                                     \
    {                                                                                \
#function, [](E & e, Ticket t) { return function(__VA_ARGS__, t); }, 0, true \
    }

// clang-format off
const Function kFunctions[] = {
    CALL(INIT_connectUTF8, Gone("press"), Gone("me"), Gone("secret"), "", "", "", 0, 0, 1, 0, 0, &e.newHandle),
    CALL(INIT_connectToNonStandardServer, Gone("press"), Gone("me"), Gone("secret"), "", 0, 0, 1, &e.newRecord),
    CALL(VYXM_connectUTF8, Gone("press"), Gone("me"), "", "", 1, 0, &e.newHandle),
    CALL(VYXM_connect, Gone("press"), 1, 0, &e.newRecord),
    CALL(INIT_serverIsReady, e.handle),
    CALL(DISCOV_getVexonListEx, 1, e.list(), &e.count, Gone("press"), nullptr),
    SUBSCRIBE(INIT_monitorServer, e.handle, 10, 20),
    CALL(SERVER_getInfo, e.handle, e.block<LumetraServerInfo>()),
    CALL(SERVER_getNumRips, e.handle, &e.number),
    CALL(SERVER_getRipInfo, e.handle, 0, e.block<LumetraRipInfo>()),
    CALL(SERVER_getDiskInfo, e.handle, &e.large, &e.large2),
    CALL(SERVER_getSystemDate, e.handle, &e.number, &e.number2, &e.number3),
    CALL(SERVER_getSystemTime, e.handle, &e.number, &e.number2),
    SUBSCRIBE(SERVER_getEventsEx, e.handle, ignoreEvent<LumetraServerEvent>, nullptr),
    CALL(FEAT_getFeatureList, e.handle, e.list(), e.list(), &e.count),
    CALL(FEAT_getFeatureOptions, e.handle, e.list(), e.list(), &e.count),
    CALL(DEV_getNumDevices, e.handle, &e.number),
    CALL(DEV_getDeviceNameList, e.handle, e.list(), &e.count),
    CALL(DEV_getPrettyDeviceNameList, e.handle, e.list(), &e.count),
    CALL(DEV_getInfo, e.handle, 0, e.block<LumetraDeviceInfo>()),
    CALL(DEV_getMessages, e.handle, 0, e.block<char>(), e.block<char>()),
    CALL(DEV_getCurrentEvents2, e.handle, 0, e.block<int>(), e.list(), &e.count, 0),
    SUBSCRIBE(DEV_getEventsEx, e.handle, ignoreEvent<LumetraDeviceEvent>, nullptr),
    SUBSCRIBE(DEV_getEvents2, e.handle, ignoreEvent<LumetraDeviceEvent>, nullptr, nullptr),
    CALL(ATTR_openSession, e.handle, &e.newSession),
    CALL(ATTR_closeSession, e.attr),
    CALL(ATTR_getAttributeKey, e.attr, 0, Gone("QZMixedMedia"), e.block<LumetraAttrKey>(), e.block<char>()),
    CALL(ATTR_getAttributeKeys, e.attr, 0, Gone("dynamic"), e.list(), e.list(), e.block<int>(), &e.count),
    CALL(ATTR_getAttributeKeysEx, e.attr, 0, Gone("dynamic"), e.list<LumetraAttrKey>(), e.list(), &e.count),
    CALL(ATTR_getAttributeValues, e.attr, 0, Gone("Colors"), e.list(), e.block<int>(), &e.count),
    CALL(ATTR_getDefault, e.attr, 0, Gone("PageSize"), e.block<char>()),
    CALL(ATTR_getMultipleDefaults, e.attr, 0, GoneList("PageSize"), e.list(), 1, &e.count),
    CALL(ATTR_getAvailableDefaults, e.attr, 0, GoneList("PageSize"), e.list(), nullptr, 1, &e.count),
    SUBSCRIBE(ATTR_getEventsEx, e.handle, ignoreEvent<LumetraAttrEvent>, nullptr),
    CALL(LOCL_openSession, e.handle, 0, Gone("de"), Gone("MacRoman"), &e.newSession),
    CALL(LOCL_closeSession, e.locl),
    CALL(LOCL_getString, e.locl, Gone("Ready"), e.block<char>()),
    CALL(LOCL_getStringWithContext, e.locl, Gone("Color"), Gone("White"), e.block<char>()),
    CALL(LOCL_getStringsWithContext, e.locl, GoneList("Color"), GoneList("White"), e.list(), &e.count),
    CALL(LOCL_cacheStrings, e.locl),
    CALL_GIVES(LUMETRA_UNSUPPORTED, LOCL_getTree, e.locl, e.block<void>(), e.block<void>(), e.block<void>()),
    CALL(LOCL_getDefaultEncoding, e.handle, e.block<char>()),
    CALL(LOCL_getDefaultLocale, e.handle, e.block<char>()),
    CALL(FONT_openSession, e.handle, &e.newSession),
    CALL(FONT_closeSession, e.font),
    CALL(FONT_getFontList, e.font, 0, 0, 0, e.block<LumetraFontInfo>(), &e.count),
    CALL(JOBM_openSession, e.handle, &e.newSession),
    CALL(JOBM_closeSession, e.jobm),
    CALL(JOBM_getNumJobs, e.jobm, &e.number),
    CALL(JOBM_getJobList, e.jobm, 0, 9, nullptr, &e.number),
    CALL(JOBM_getJobListWithSelectedAttributes, e.jobm, 0, 9, nullptr, Set{{"title", "m"}}, e.list<LumetraAttributes>(),
         &e.count),
    CALL(JOBM_getJobAttribute, e.jobm, Gone("7"), Gone("QZDuplex"), e.block<char>()),
    CALL(JOBM_getJobAttributes, e.jobm, Gone("7"), e.block<LumetraAttributes>()),
    CALL(JOBM_getJobKeyAttributes, e.jobm, Gone("7"), Gone("many"), e.block<LumetraAttributes>()),
    CALL(JOBM_setJobAttributes, e.jobm, Gone("7"), Set{{"QZDuplex", "False"}}),
    CALL(JOBM_performAction, e.jobm, GoneList("7"), 1, {0, 0}),
    CALL(JOBM_recallAndRerip, e.jobm, Gone("7"), 0, 0),
    CALL(JOBM_unarchiveJob, e.jobm, Gone("7"), e.block<char>()),
    CALL(JOBM_getNumPages, e.jobm, Gone("7"), &e.number),
    CALL(JOBM_getPreviewFilename, e.jobm, Gone("7"), 1, 0, 0, 0, 0, 0, e.buffer),
    CALL(JOBM_getPreviewFilename2, e.jobm, Gone("7"), 1, 0, 0, 0, 0, 0, e.buffer, &e.number),
    SUBSCRIBE(JOBM_getFilteredEvents, e.jobm, 1, 0, nullptr, ignoreEvent<LumetraJobEvent>, nullptr),
    CALL(ACCT_openSession, e.handle, &e.newSession),
    CALL(ACCT_closeSession, e.acct),
    SUBSCRIBE(ACCT_getEventsWithSelectedAttributes, e.acct, ignoreEvent<LumetraExtendedAccountingEvent>, nullptr, nullptr),
    CALL(DL_openSession, e.handle, Gone("hold"), Gone("title"), Gone("me"), &e.newSession),
    CALL(DL_getJobID, e.dl, e.buffer),
    CALL(DL_writeFile, e.dl, Gone(e.local.c_str())),
    CALL(DL_closeSession, e.dl),
    CALL(FT_openSession, e.handle, &e.newSession),
    CALL(FT_closeSession, e.ft),
    CALL(FT_fileExists, e.ft, Gone("/readme"), &e.number),
    CALL(FT_getFile, e.ft, Gone("/readme"), Gone((e.local + ".get").c_str())),
    CALL(FT_getFileEx, e.ft, Gone("/readme"), Gone((e.local + ".get").c_str()), 0),
    CALL(FT_putFile, e.ft, Gone("/new/file"), Gone(e.local.c_str())),
    CALL(FT_delete, e.ft, Gone("/readme")),
    CALL(FT_rmrfdir, e.ft, Gone("/jobs")),
    CALL(FT_dirList, e.ft, Gone("/"), e.block<LumetraDirList>()),
    CALL(LP_openSession, e.handle, &e.newSession),
    CALL(LP_closeSession, e.lp),
    CALL(LP_enableHiddenLogicalPrinters, e.lp),
    CALL(LP_getNumLogicalPrinters, e.lp, &e.number),
    CALL(LP_getLogicalPrinterNameList, e.lp, e.list(), &e.count),
    CALL(LP_getLogicalPrinterAttributesList, e.lp, e.list<LumetraAttributes>(), e.list(), &e.count),
    CALL(LP_getAttributes, e.lp, Gone("print"), e.block<LumetraAttributes>()),
    CALL(AUTH_openSession, e.handle, &e.newSession),
    CALL(AUTH_closeSession, e.auth),
    CALL(AUTH_verifyPasswordUTF8, e.handle, Gone("me"), Gone("secret")),
    CALL(AUTH_getUserRights, e.auth, Gone("me"), e.list(), &e.count),
    CALL(VYXM_getPPDEx, e.handle, 0, Gone("PPD"), Gone("en"), Gone((e.local + ".ppd").c_str())),
    CALL(VYXM_dictRead, e.handle, Gone("XJ7_SYSTEM"), Gone("DEFAULTDEVICE"), e.block<char>()),
    CALL(VYXM_getPQMId, e.handle, Gone("7"), &e.number),
    CALL(VYXM_getJobPreparse, e.handle, Gone("7"), e.list(), e.list(), &e.count),
    CALL(RESMAN_openSession, e.handle, &e.newSession),
    CALL(RESMAN_closeSession, e.resman),
    CALL(RESMAN_getResourceTypes, e.resman, e.list(), e.list<LumetraAttributes>(), &e.count),
    CALL(RESMAN_getResourcesWithSelectedAttributes, e.resman, Gone("preset"), Set{{"device index", "0"}}, e.list(),
         e.list<LumetraAttributes>(), &e.count),
    CALL(RESMAN_getResourceSettings, e.resman, Gone("preset"), Gone("Fast"), e.block<LumetraAttributes>()),
    CALL(RESMAN_getResourceSetting, e.resman, Gone("preset"), Gone("Fast"), Gone("device index"), e.block<char>()),
    CALL(RESMAN_createResource, e.resman, Gone("preset"), Gone("New"), Set{{"a", "b"}}),
    CALL(RESMAN_editResourceSettings, e.resman, Gone("preset"), Gone("Fast"), Set{{"a", "b"}}),
    CALL(RESMAN_addFileEx, e.resman, Gone("preset"), Gone("Fast"), Gone(e.local.c_str()), 1, Gone("file"), &e.number),
    CALL(RESMAN_updateFileEx, e.resman, Gone("preset"), Gone("Fast"), Gone("template"), 1, Gone(e.local.c_str())),
    CALL(RESMAN_getFileEx, e.resman, Gone("preset"), Gone("Fast"), Gone((e.local + ".get").c_str()), 1, Gone("template")),
    CALL(RESMAN_deleteFile, e.resman, Gone("preset"), Gone("Fast"), Gone("template")),
    SUBSCRIBE(SPECIAL_getEventsEx2, e.jobm, ignoreEvent<LumetraJobSummaryEvent>, nullptr),
    SUBSCRIBE(SPECIAL_getUtilityEvents, e.handle, ignoreEvent<LumetraUtilityEvent>, nullptr),
    CALL(COLR_openSession, e.handle, Gone("The press"), "", "", "", "", "", &e.newSession),
    CALL(COLR_closeSession, e.colr),
    CALL(COLR_getProperty, e.colr, Gone("LIFETIME"), e.block<char>()),
    CALL(COLR_getProperties, e.colr, Gone("SPOT.PRIORITIES"), e.list(), &e.count),
    CALL(COLR_getList, e.colr, Gone("ICC.DEVICELINK"), e.list(), &e.count),
    CALL(COLR_getBundleSourceEntries, e.colr, Gone("bundle"), Gone("entry"), Gone("name"), e.list(), &e.count),
    CALL(ICCM_mapDescriptionToProfile, e.colr, Gone("Coated"), e.block<char>()),
    CALL(ICCM_doesDeviceLinkProfileExist, e.colr, Gone("SRC"), Gone("OUT1"), 0, e.block<char>()),
    CALL(DSET_load, e.colr, Gone("CAL"), e.block<char>()),
    CALL(DSET_delete, e.colr, Gone("CAL")),
    CALL(CLDF_query_api_version, e.handle, &e.number, &e.number2),
    CALL(CLDF_openSession, e.handle, Gone("press"), 0, 0, 0, 0, 2, &e.newSession),
    CALL(CLDF_closeSession, e.cldf),
    CALL(CLDF_setNextKey, e.cldf),
    CALL(CLDF_setCurrentKey, e.cldf, Gone("USEMIXEDMEDIA")),
    CALL(CLDF_getCurrentKey, e.cldf, e.buffer),
    CALL(CLDF_getDefaultValue, e.cldf, e.block<char>()),
    CALL(CLDF_getNextValue, e.cldf, e.block<char>()),
    CALL(L10N_openSession, e.handle, Gone("press"), Gone("en"), Gone("UTF8"), &e.newSession),
    CALL(L10N_closeSession, e.l10n),
    CALL(L10N_getString, e.l10n, Gone("Ready"), e.block<char>()),
    CALL(PCAT_getVersionString, e.handle, e.block<char>()),
    CALL(PCAT_getChecksum, e.handle, &e.number),
    CALL(PCAT_getSysConfigProperty, e.handle, Gone("OptionalPaperSize"), e.block<char>()),
    CALL(PCAT_getVisibleColumnNames, e.handle, Gone("de"), e.list(), e.list(), &e.count),
    CALL(PCAT_getPPDKeys, e.handle, e.list(), &e.count),
    CALL(PCAT_getMIDs, e.handle, e.block<int>(), e.list(), &e.count),
    CALL(PCAT_getFMIDs, e.handle, e.block<int>(), e.list(), e.block<LumetraPCFamily>(), &e.count),
    CALL(PCAT_getPPDValues, e.handle, 11, e.list(), &e.count),
    CALL(PCAT_getInternalValueForMID, e.handle, 11, Gone("Color"), e.block<char>()),
    CALL(PCAT_getRowForMID, e.handle, 11, Gone("de"), GoneList("Color"), e.list(), &e.count),
    CALL(PCAT_getPCDataBase, e.handle, Gone("internal"), nullptr, nullptr, nullptr, e.block<LumetraPCRow>(), nullptr, nullptr),
    CALL(PCAT_getAllTrayInfo, e.handle, Gone("de"), e.block<LumetraPCTray*>(), &e.number),
    CALL(GLOBOBJ_openSession, e.handle, &e.newSession),
    CALL(GLOBOBJ_closeSession, e.globobj),
    CALL(GLOBOBJ_GetObjList, e.globobj, GonePath({"Tessel", "TJ1"}), e.block<LumetraObjList>()),
    CALL(GLOBOBJ_GetJobsEx2, e.globobj, GonePath({"Tessel", "TJ1", "4"}), e.block<LumetraObjJobs>()),
    CALL(GLOBOBJ_JobIsMasterEx, e.handle, 71),
    CALL(GA_openSession, e.handle, &e.newSession),
    CALL(GA_closeSession, e.ga),
    CALL(GA_getFeatureClassValue, e.ga, Gone("TRAPPING"), Gone("ENABLED"), e.list(), &e.count),
    CALL(INIT_disconnect, std::exchange(e.spare, nullptr)),
    CALL(INIT_disconnectFromServer, std::exchange(e.spare, nullptr)),
};
// clang-format on

class EveryFunction : public testing::Test
{
protected:
    // Every Everything is given this path, and entries such as DL_writeFile and FT_putFile read
    // the file, so it must exist before the first call.
    EveryFunction() { write(document, "%PDF-1.7"); }

    /// One fault for a function, from now on.
    void plan(const Function& function, const std::string& fault)
    {
        // For SERVER_getInfo and the fault "ms": 3 this writes [{"function": "SERVER_getInfo",
        // "ms": 3}]. The file is replaced whole, so an earlier plan is gone.
        write(server.copy("faults.json"),
              R"([{"function": ")" + std::string(function.name) + "\", " + fault + "}]");
    }

    // Declared before document, whose path is asked from it.
    TestServer server;
    const std::string document = server.local("a document with a long name.pdf");
};

LumetraResult timeoutOf(const Function& function)
{
    // Five characters take in the underscore, so "COLR_openSession" gives "COLR_". Shorter
    // prefixes give something like "FT_ge", which matches none of the three. CLDF_ is not among
    // them and has the general time-out, although it deals with color too.
    const std::string family = std::string(function.name).substr(0, 5);
    const bool isColor = family == "COLR_" || family == "ICCM_" || family == "DSET_";
    return isColor ? LumetraResult(COLR_CALLERR) : LumetraResult(LUMETRA_TIMEOUT);
}

TEST_F(EveryFunction, AnswersAlikeWithAndWithoutTicket)
{
    for (const auto& function : kFunctions) {
        SCOPED_TRACE(function.name);
        // Entries delete files, change jobs and create presets, so each call has to begin with
        // fresh data. Otherwise the run without a ticket would change what the run with one finds.
        server.reset();
        // The unique pointer yields an object that can be bound to the non-const reference, which
        // a plain temporary could not. It is destroyed at the end of this statement, before the
        // next reset.
        EXPECT_EQ(function.result, function.call(*std::make_unique<Everything>(document), nullptr));
        server.reset();
        Everything everything(document);
        // Declared after everything, and ended below while the connection and the result slots
        // still exist.
        LumetraNBTicket ticket = {};
        // 0 means started, also for the entry that ends with LUMETRA_UNSUPPORTED.
        EXPECT_EQ(0, function.call(everything, &ticket));
        // A subscription is compared with itself, as it has no final result to wait for. For it,
        // the start above is what counts.
        EXPECT_EQ(function.result, function.subscribes ? function.result : wait(ticket));
        NB_cancel_block_destroy(&ticket);
    }
}

TEST_F(EveryFunction, FailsOnDemand)
{
    for (const auto& function : kFunctions) {
        SCOPED_TRACE(function.name);
        server.reset();
        Everything everything(document);
        // Comes after the set-up. Planned earlier, a fault for ATTR_openSession would already hit
        // the session that Everything opens for itself.
        plan(function, R"("result": -77)");
        // The planned number must come through unchanged, also from the color functions, which
        // have error codes of their own, and from subscriptions.
        EXPECT_EQ(-77, function.call(everything, nullptr));
    }
}

TEST_F(EveryFunction, AnswersLateWhenItsInputsAreGone)
{
    for (const auto& function : kFunctions) {
        SCOPED_TRACE(function.name);
        server.reset();
        Everything everything(document);
        // Puts the answer off until the call has returned and its temporaries are destroyed. A
        // function that kept a pointer to an argument, instead of a copy, would then read freed
        // memory.
        plan(function, R"("ms": 3)");
        LumetraNBTicket ticket = {};
        EXPECT_EQ(0, function.call(everything, &ticket));
        // The delay must change nothing in the result, so it is the same as in the undisturbed
        // run.
        EXPECT_EQ(function.result, function.subscribes ? function.result : wait(ticket));
        NB_cancel_block_destroy(&ticket);
    }
}

TEST_F(EveryFunction, TimesOutWhenNoAnswerComes)
{
    // All at once, since each takes the shortest time-out.
    std::vector<std::unique_ptr<Everything>> connections;
    // One connection with all its sessions per entry, so that no call can hold up or end the
    // connection of another.
    for (size_t i = 0; i < std::size(kFunctions); ++i)
        connections.push_back(std::make_unique<Everything>(document, 1));
    // Written when all connections and sessions are open, since the asterisk stands for every
    // function and would keep the set-up waiting as well.
    write(server.copy("faults.json"), R"([{"function": "*", "ms": -1}])");

    // Has its full size before the threads start. Each thread writes just its own element, so no
    // lock is needed.
    std::vector<LumetraResult> results(std::size(kFunctions));
    std::vector<std::thread> threads;
    const auto start = std::chrono::steady_clock::now();
    // The index is captured by value, as the loop changes it while the threads run. The other
    // variables outlive the threads, which are joined below.
    for (size_t i = 0; i < std::size(kFunctions); ++i)
        threads.emplace_back([&, i] { results[i] = kFunctions[i].call(*connections[i], nullptr); });
    for (auto& thread : threads)
        thread.join();
    // The table has more than a hundred entries. Waiting 1 s for each in turn would exceed this
    // limit, and so would a single call that ignored its own time-out and took the default of
    // Everything.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20)) << "the usual time-out";
    // Subscriptions are held to this as well: without a ticket, a server that does not answer lets
    // their start time out.
    for (size_t i = 0; i < std::size(kFunctions); ++i)
        EXPECT_EQ(timeoutOf(kFunctions[i]), results[i]) << kFunctions[i].name;
    write(server.copy("faults.json"), "[]");  // so that the connections end at once
}

}  // namespace
