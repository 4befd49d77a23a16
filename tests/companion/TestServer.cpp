/*
 * Builds a small print server out of plain files in a fresh temporary folder and publishes its
 * place through two environment variables, which a connection made afterwards relies on. A
 * TestServer therefore has to be constructed before the first Connected. The other helpers sit
 * between the tests and the C calls: the take functions copy a returned value into strings and
 * release it in the same step, Set lays out an argument from an initializer list, and wait polls a
 * ticket until its work is over.
 */
#include "TestServer.h"

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;

namespace
{

// Paths are relative to servers/press. Several values lie at an edge: 5000000000 exceeds 32 bits,
// 20240229235959 falls on a leap day, "Größe" takes more bytes than characters, "../../secret" and
// the job "../x" lead out of their folders, and the second page of job 7 is empty. Tests depend on
// such details, so change a value only together with the tests that read it.
constexpr std::pair<const char*, const char*> kFiles[] = {
    {"server.json", R"({
        "info": ["Press server", "6.2", "a", "b", "c"], "numbers": [1, 2, 3, 4, 5000000000, 6],
        "disk": [1000, 5000000000], "clock": "20240229235959",
        "features": {"UTF8_VERSION": "7", "Zeta": "1", "Alpha": "2"},
        "installed_options": {"Imposition": "yes"},
        "rips": [{"number": 4, "state": 1, "name": "Rip", "value": 9, "text": "idle"}],
        "dictionaries": {"XJ7_SYSTEM": {"DEFAULTDEVICE": "Press"}},
        "feature_classes": {"TRAPPING": {"ENABLED": ["YES"]}},
        "sysconfig": {"OptionalPaperSize": "yes"}
    })"},
    {"users.json",
     R"({"*": {"rights": ["AUTH_RIGHT_PRINT"]}, "DOMAIN\\anna": {"rights": ["AUTH_RIGHT_PRINT_COLOR"]}})"},
    {"devices.json", R"([{
        "name": "press", "pretty_name": "The press", "second_name": "p", "number": 3, "kind": 2, "numbers": [7, 8],
        "messages": ["Ready", ""], "descriptions": {"PPD": {"en": "descriptions/en.ppd", "de": "../../secret"}},
        "defaults": {"PageSize": "A4", "Title": "Größe"},
        "attributes": {"QZCodeBase": "6", "Colors": ["red", ["green", 4], "blue"]},
        "keys": [
            {"name": "QZMixedMedia", "scopes": ["dynamic"], "attributes": {"version": "13"}},
            {"name": "QZUserPageSize", "scopes": ["dynamic", "sizes"],
             "options": [{"name": "A4", "flags": 3, "attributes": {"Dimension": "595 842"}}, {"name": "Big"}]}],
        "fonts": [{"name": "Helvetica", "text": "Sans", "numbers": [1, 2, 3, 4], "style": 5, "formats": 1},
                  {"name": "Courier", "formats": 2}],
        "color_keys": [
            {"key": "QZSimulation", "system": "CMYKSIMPROFILE", "values": ["None", "Coated"], "default": "None", "factory": "Coated"},
            {"key": "AKeywordThatIsMuchTooLongForTheBuffer", "system": "", "values": ["x"]},
            {"key": "QZOther", "values": ["One"]}],
        "color_defaults": {"USEMIXEDMEDIA": "On"}
    }, {"name": "second"}])"},
    {"descriptions/en.ppd", "*PPD-Adobe: \"4.3\"\n"},
    {"catalog.json", R"({
        "version": "2.1", "columns": [{"key": "Color", "title": "Color"}, {"key": "TrayNo", "title": "Tray"}],
        "ppd_keys": ["PageSize", "QZMediaType"], "families": {"100": "Copy"},
        "entries": [{"id": 11, "name": "Copy A4", "family": 100, "values": {"Color": "White", "Weight": "80"}, "ppd": {"PageSize": "A4"}},
                    {"id": 12, "name": "Copy A3", "family": 100, "values": {"Color": "Ecru", "SizeName": "A3"}}]
    })"},
    {"trays.json", R"([{"number": 1, "key": "Tray1", "name": "Tray 1", "level": 75, "media": 11},
                       {"number": 3, "key": "Tray3", "name": "Tray 3", "level": 5, "media": 11}])"},
    {"color.json", R"({
        "profiles": {"Coated": "OUT1"}, "properties": {"LIFETIME": "60"}, "data_sets": {"CAL": "curves"},
        "device_links": [{"id": "ICCL1", "source": "SRC", "output": "OUT1", "space": "CMYK"}],
        "lists": {"SPOT.PRIORITIES": ["a", "b"], "bundle/entry/name": ["c"]}
    })"},
    {"printers.json", R"({"hold": {}, "print": {"LP action": "print"}, "secret": {"LP hidden": "yes"}})"},
    {"resources.json",
     R"({"preset": {"Fast": {"settings": {"device index": "0", "jobsettings": {"set": {"QZDuplex": "True"}}},
                                               "files": {"template": "descriptions/en.ppd"}}}})"},
    {"jobs.json", R"({
        "7": {"attributes": {"title": "Größe", "PQM ID": "70", "QZDuplex": "True", "status": "done spooling"},
              "preparse": {"pages": "2"}, "key_attributes": {"one": ["A"], "many": ["A", "B"]},
              "pages": [{"image": "/jobs/7/1.jpg", "orientation": 3}, {}]},
        "../x": {"attributes": {}},
        "master": {"attributes": {"title": "M", "PQM ID": "71", "is tessel master?": "yes", "tessel master number": "4"}}
    })"},
    {"strings/en.json",
     R"({"": {"Ready": "Ready to print"}, "Color": {"White": "White paper"}, "QZRGBOverride": {"L1": "Link 1"}})"},
    {"strings/de.json",
     R"({"": {"Ready": "Druckbereit für Größe"}, "Color": {"White": "Weiß"}, "InputSlot": {"Tray1": "Fach 1"}})"},
    {"files/jobs/7/1.jpg", "picture"},
    {"files/readme", "text"},
};

}  // namespace

TestServer::TestServer()
{
    // In memory where possible: the tests write and delete many files.
    const fs::path parent = fs::exists("/dev/shm") ? "/dev/shm" : fs::temp_directory_path();
    // mkdtemp overwrites the six X in place, so it needs this writable string and not a literal.
    std::string pattern = (parent / "companion-XXXXXX").string();
    m_root = mkdtemp(pattern.data());
    for (const auto& [file, content] : kFiles)
        write(source(file), content);
    // The ".." leaves servers/press, so the file becomes servers/addresses.json, beside the
    // server's folder and not inside it.
    write(source("../addresses.json"), R"({"press-mac": {"folder": "press", "server": {
        "encoding": "MacRoman", "utf8_keys": ["Notes*"], "features": {"UTF8_VERSION": "2"}, "installed_options": null}}})");
    // Made explicitly, because no file is written there and write() would otherwise be what
    // creates a folder.
    fs::create_directory(local());
    // The final 1 replaces a value that is already set. The variables belong to the whole process,
    // so the TestServer constructed last decides. The work folder is only named here, not created.
    setenv("VROK_SERVERS", (m_root / "servers").c_str(), 1);
    setenv("VROK_WORK", (m_root / "work").c_str(), 1);
}

TestServer::~TestServer()
{
    fs::remove_all(m_root);
}

void TestServer::reset()
{
    // A missing folder is no error for remove_all, so this may run before anyone has connected.
    // The shipped files and the local folder stay as they are.
    fs::remove_all(m_root / "work");
}

// Replaces an existing file. The stream is a temporary that closes at the end of its statement, so
// the content can be read as soon as this returns.
void write(const fs::path& file, const std::string& content)
{
    fs::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << content;
}

// A file that cannot be opened gives an empty string, the same as an empty file.
std::string read(const fs::path& file)
{
    std::ostringstream content;
    content << std::ifstream(file, std::ios::binary).rdbuf();
    return content.str();
}

Connected::Connected(const std::string& address, int timeout)
{
    // EXPECT_EQ records a failure and carries on, so construction completes either way and the
    // destructor hands m_handle to INIT_disconnect in both cases.
    EXPECT_EQ(0, VYXM_connectUTF8(address.c_str(), "", "client", "key", timeout, 0, &m_handle, nullptr));
}

std::string take(char* text)
{
    // The copy has to come before the release, as the text is gone afterwards. The caller must not
    // use its pointer again.
    const std::string result = text ? text : "(none)";
    lumetra_free(text);
    return result;
}

Texts take(char** list, int count)
{
    Texts result;
    // A single null element becomes "(none)" and keeps its place, so positions still match the
    // list. With a count of 0 the result is empty, and the list is released all the same.
    for (int i = 0; i < count; ++i)
        result.push_back(list[i] ? list[i] : "(none)");
    freeStringList(list, count);
    return result;
}

namespace
{

// Keys A and B, with the values "1" and null, B locked and holding a nested set C=2, give "A=1
// B!=(none){C=2}". The flags and nested arrays are read without a check, so both must exist once
// count is above 0.
std::string show(const LumetraAttributes& set)
{
    std::string result;
    for (int i = 0; i < set.count; ++i) {
        result += (i ? " " : "") + std::string(set.keys[i]) + (set.flags[i] ? "!" : "") + "=" +
                  (set.values[i] ? set.values[i] : "(none)");
        if (set.nested[i]) result += "{" + show(*set.nested[i]) + "}";
    }
    return result;
}

}  // namespace

std::string take(LumetraAttributes* set)
{
    // An empty set gives an empty string, which keeps it apart from a null set.
    const std::string result = set ? show(*set) : "(none)";
    freeLumetraAttributes(set);
    return result;
}

// The keys point into m_entries, so that vector must not change after construction, and a copied
// Set would point into its source. Values and nested sets are borrowed: both have to outlive this
// object.
Set::Set(std::initializer_list<Entry> entries) : m_entries(entries)
{
    for (auto& entry : m_entries) {
        m_keys.push_back(entry.key.data());
        m_values.push_back(const_cast<char*>(entry.value));
        m_flags.push_back(entry.locked);
        m_nested.push_back(entry.nested ? const_cast<LumetraAttributes*>(&entry.nested->m_set) : nullptr);
    }
    // Taken only after the loop, since push_back may move the arrays while they grow.
    m_set = {m_keys.data(), m_values.data(), m_flags.data(), m_nested.data(), int(m_entries.size())};
}

LumetraResult wait(LumetraNBTicket& ticket)
{
    float percent = 0;
    LumetraResult result = LUMETRA_RUNNING;
    // Ends when the check itself fails or the result is no longer LUMETRA_RUNNING. There is no
    // time limit. If the first check fails without setting a result, LUMETRA_RUNNING is returned.
    while (NB_checkTicket(&ticket, &percent, nullptr, &result) == 0 && result == LUMETRA_RUNNING)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // Full progress is expected whatever the result, so a ticket that ends in an error must report
    // 100 too.
    EXPECT_EQ(100, percent);
    return result;
}
