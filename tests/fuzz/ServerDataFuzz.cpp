// The data files of a server, which people write by hand: whatever they hold, every call ends with a result.
#include "vrok10.h"
#include "vrokgasetup.h"
#include "vrokglobobj.h"
#include "vrokpcat.h"
#include "vrokvyx_color.h"
#include "vrokvyxm.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace
{

namespace fs = std::filesystem;

// Kept out of kFiles because it is written at a different moment: it holds "{}" while the calls on
// the other files run.
constexpr const char* kFacts = "server.json";
constexpr const char* kFiles[] = {"users.json",     "devices.json", "catalog.json",
                                  "trays.json",     "color.json",   "printers.json",
                                  "resources.json", "jobs.json",    "strings/de.json"};

/// One connection to a server whose files change under it.
class Server
{
public:
    // Lays out the least that is needed to connect, then opens the sessions once for all inputs.
    // The files and both variables have to be in place before the connection is made.
    Server()
    {
        const fs::path parent = fs::exists("/dev/shm") ? "/dev/shm" : fs::temp_directory_path();
        std::string pattern = (parent / "server-fuzz-XXXXXX").string();
        m_root = mkdtemp(pattern.data());
        // Creates the parent folders as well, which the streams below would not do.
        fs::create_directories(m_root / "servers/fuzz/strings");
        std::ofstream(m_root / "servers/fuzz" / kFacts) << "{}";
        // One device without any data, so that index 0, which the calls below use, has an entry.
        std::ofstream(m_root / "servers/fuzz/devices.json") << "[{}]";
        std::ofstream(m_root / "servers/fuzz/strings/de.json") << "{}";
        setenv("VROK_SERVERS", (m_root / "servers").c_str(), 1);
        setenv("VROK_WORK", (m_root / "work").c_str(), 1);
        // Every later call needs this handle, so a failed connection ends the run at once.
        if (VYXM_connectUTF8("fuzz", "", "", "", 9, 0, &handle, nullptr)) std::abort();
        ATTR_openSession(handle, &attributes, nullptr);
        AUTH_openSession(handle, &users, nullptr);
        FONT_openSession(handle, &fonts, nullptr);
        GA_openSession(handle, &features, nullptr);
        GLOBOBJ_openSession(handle, &masters, nullptr);
        JOBM_openSession(handle, &jobs, nullptr);
        // Asks for "de" to match strings/de.json, the strings file that the inputs replace.
        LOCL_openSession(handle, 0, "de", "", &strings, nullptr);
        LP_openSession(handle, &printers, nullptr);
        RESMAN_openSession(handle, &resources, nullptr);
        // Each input is reported. What ends the process is written past this stream.
        stderr = std::fopen("/dev/null", "w");
    }
    ~Server()
    {
        // Disconnects first, while the files of the connection still exist.
        INIT_disconnect(handle, nullptr);
        fs::remove_all(m_root);
    }

    void write(const std::string& file, const std::string& content)
    {
        // Changes the working copy, not the shipped folder, because the connection is already
        // open. The folder exists from connecting on.
        const fs::path path = m_root / "work/fuzz" / file;
        // The stream closes with this statement. Were it still open below, its late flush would
        // replace the time that is set there.
        std::ofstream(path, std::ios::binary) << content;
        // Inputs of one size may come faster than the clock of the files ticks.
        fs::last_write_time(path, fs::file_time_type(std::chrono::seconds(++m_writes)));
    }

    LumetraServerHandle* handle = nullptr;
    LumetraSessionHandle attributes = {}, users = {}, fonts = {}, features = {}, masters = {}, jobs = {},
                         strings = {}, printers = {}, resources = {};

private:
    fs::path m_root;
    // Counts over all files together. One input makes eleven writes, nine for kFiles and two for
    // kFacts, so a file's time moves on by eleven seconds or, for kFacts, by steps within that.
    int m_writes = 0;
};

// Outputs are null and results are dropped here and in the groups below, so there is nothing to
// release and the one demand is that each call returns.
void askForFacts(Server& s)
{
    SERVER_getInfo(s.handle, nullptr, nullptr);
    SERVER_getNumRips(s.handle, nullptr, nullptr);
    SERVER_getRipInfo(s.handle, 0, nullptr, nullptr);
    SERVER_getDiskInfo(s.handle, nullptr, nullptr, nullptr);
    SERVER_getSystemDate(s.handle, nullptr, nullptr, nullptr, nullptr);
    FEAT_getFeatureList(s.handle, nullptr, nullptr, nullptr, nullptr);
    FEAT_getFeatureOptions(s.handle, nullptr, nullptr, nullptr, nullptr);
    // Names of one letter let even a short input contain a matching key.
    GA_getFeatureClassValue(&s.features, "a", "b", nullptr, nullptr, nullptr);
    VYXM_dictRead(s.handle, "a", "b", nullptr, nullptr);
    PCAT_getSysConfigProperty(s.handle, "a", nullptr, nullptr);
    LOCL_getDefaultEncoding(s.handle, nullptr, nullptr);
    LOCL_getDefaultLocale(s.handle, nullptr, nullptr);
}

void askForDevices(Server& s)
{
    DEV_getPrettyDeviceNameList(s.handle, nullptr, nullptr, nullptr);
    DEV_getInfo(s.handle, 0, nullptr, nullptr);
    DEV_getCurrentEvents2(s.handle, 0, nullptr, nullptr, nullptr, 0, nullptr);
    ATTR_getAttributeKey(&s.attributes, 0, "a", nullptr, nullptr, nullptr);
    ATTR_getAttributeKeysEx(&s.attributes, 0, "a", nullptr, nullptr, nullptr, nullptr);
    ATTR_getAttributeValues(&s.attributes, 0, "a", nullptr, nullptr, nullptr, nullptr);
    ATTR_getDefault(&s.attributes, 0, "a", nullptr, nullptr);
    FONT_getFontList(&s.fonts, 0, 1, 0, nullptr, nullptr, nullptr);
    VYXM_getPPDEx(s.handle, 0, "a", "b", "/nowhere/file", nullptr);
    LOCL_getStringWithContext(&s.strings, "a", "b", nullptr, nullptr);
    AUTH_getUserRights(&s.users, "a", nullptr, nullptr, nullptr);

    LumetraSessionHandle cursor = {};
    CLDF_openSession(s.handle, "a", 0, 0, 0, 0, 1, &cursor, nullptr);
    // The outer loop steps through the keys, the inner one through the values of the current key.
    // Both rely on the cursor reporting something other than LUMETRA_OK at the end; if it did not,
    // the run would hang here.
    while (CLDF_setNextKey(&cursor, nullptr) == LUMETRA_OK) {
        CLDF_getDefaultValue(&cursor, nullptr, nullptr);
        while (CLDF_getNextValue(&cursor, nullptr, nullptr) == LUMETRA_OK)
            ;
    }
    CLDF_closeSession(&cursor, nullptr);

    LumetraSessionHandle color = {};
    // Unlike the sessions held in Server, this one and the cursor above are opened and closed for
    // each input, so opening and closing also meet the new content.
    COLR_openSession(s.handle, "a", "", "", "", "", "", &color, nullptr);
    COLR_getProperty(&color, "a", nullptr, nullptr);
    COLR_getList(&color, "a", nullptr, nullptr, nullptr);
    COLR_getList(&color, "ICC.DEVICELINK", nullptr, nullptr, nullptr);
    ICCM_mapDescriptionToProfile(&color, "a", nullptr, nullptr);
    DSET_load(&color, "a", nullptr, nullptr);
    COLR_closeSession(&color, nullptr);
}

void askForMedia(Server& s)
{
    PCAT_getVersionString(s.handle, nullptr, nullptr);
    PCAT_getVisibleColumnNames(s.handle, "de", nullptr, nullptr, nullptr, nullptr);
    PCAT_getMIDs(s.handle, nullptr, nullptr, nullptr, nullptr);
    PCAT_getFMIDs(s.handle, nullptr, nullptr, nullptr, nullptr, nullptr);
    PCAT_getPPDValues(s.handle, 1, nullptr, nullptr, nullptr);
    PCAT_getPCDataBase(s.handle, "de", nullptr, nullptr, nullptr, nullptr, nullptr, nullptr, nullptr);
    PCAT_getAllTrayInfo(s.handle, "de", nullptr, nullptr, nullptr);
}

void askForJobs(Server& s)
{
    // Arrays and not literals, because the path is made of pointers to writable characters.
    char tessel[] = "Tessel", category[] = "TJ1", *path[] = {tessel, category};
    const LumetraObjPath masters = {path, 2};
    GLOBOBJ_GetObjList(&s.masters, &masters, nullptr, nullptr);
    JOBM_getJobListWithSelectedAttributes(&s.jobs, 0, 99, nullptr, nullptr, nullptr, nullptr, nullptr);
    JOBM_getJobAttribute(&s.jobs, "7", "a", nullptr, nullptr);
    JOBM_getJobKeyAttributes(&s.jobs, "7", "a", nullptr, nullptr);
    JOBM_getPreviewFilename2(&s.jobs, "7", 1, 0, 0, 0, 0, 0, nullptr, nullptr, nullptr);
    VYXM_getJobPreparse(s.handle, "7", nullptr, nullptr, nullptr, nullptr);
    LP_getLogicalPrinterAttributesList(&s.printers, nullptr, nullptr, nullptr, nullptr);
    RESMAN_getResourceTypes(&s.resources, nullptr, nullptr, nullptr, nullptr);
    RESMAN_getResourcesWithSelectedAttributes(&s.resources, "a", nullptr, nullptr, nullptr, nullptr, nullptr);

    char key[] = "pwd", value[] = "b", *keys[] = {key}, *values[] = {value};
    // The flags and nested arrays are null although the count is 1, so the calls below also meet a
    // set that has only keys and values.
    const LumetraAttributes set = {keys, values, nullptr, nullptr, 1};
    // The calls that change data come last, so the questions above see the input as it was
    // written. The next input overwrites these files again.
    JOBM_setJobAttributes(&s.jobs, "7", &set, nullptr);
    JOBM_unarchiveJob(&s.jobs, "7", nullptr, nullptr);
    RESMAN_createResource(&s.resources, "a", "b", &set, nullptr);
    RESMAN_deleteFile(&s.resources, "a", "c", "d", nullptr);
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    // Constructed with the first input and kept until the process ends, so one connection sees all
    // the contents in turn.
    static Server server;
    const std::string content(reinterpret_cast<const char*>(data), size);
    // All nine files get the same bytes, whatever structure each is meant to have, so most calls
    // meet data of the wrong shape.
    for (const char* file : kFiles)
        server.write(file, content);
    askForDevices(server);
    askForMedia(server);
    askForJobs(server);
    // Only now does the input reach server.json, after the other groups have run with empty facts.
    server.write(kFacts, content);
    askForFacts(server);
    // Restores the empty facts, so the next input starts from the same state.
    server.write(kFacts, "{}");
    return 0;
}
