// An application as host: the library keeps the connection, and loads and saves the jobs.

#include "Host.h"

#include <cstring>
#include <vyxjp/jpw2.h>

namespace
{
std::string Attribute(const std::string& name, const std::string& value)
{
    g_autofree gchar* escaped = g_markup_escape_text(value.c_str(), -1);
    return " " + name + "=\"" + escaped + "\"";
}

class Session
{
public:
    Session() { JPW2DllLoad(); }
    ~Session()
    {
        CloseJob();
        JPW2EndServerSession(handle);
        JPW2DllUnLoad();
    }

    void Connect(const Options& options)
    {
        const std::string document =
            "<JPData version=\"1.1\"><Configuration" + Attribute("ServerIPAddress", options.server) +
            Attribute("UserID", options.user) + Attribute("Locale", options.language) + "/></JPData>";
        // A host with an event loop would ask JPW2ServerReady now and then; this one has nothing else to do.
        void* connection = nullptr;
        Require(JPW2BeginServerSession(Wide(document).c_str(), &handle, nullptr, nullptr) == 0 &&
                    JPW2GetLumetraServerHandle(handle, &connection) == 0,
                "Cannot connect to the server \"" + options.server + "\".");
    }

    void OpenJob(const std::string& job)
    {
        Require(JPW2NewJPJob(handle, Wide(job).c_str()) == 0, "Cannot read job " + job + ".");
        Require(JPW2PreparePICUI(handle, nullptr, JP_JOB_UNIT_MM) == 0, "Cannot edit job " + job + ".");
    }

    void CloseJob()
    {
        JPW2SetPICParentWnd(handle, nullptr);
        JPW2CloseUISession(handle);
    }

    void* handle = nullptr;
};

// ---- With the window

void PrintElement(GMarkupParseContext* context, const char* name, const char** keys, const char** values,
                  void* options, GError**)
{
    const auto attribute = [&](const char* key) -> std::string {
        for (int i = 0; keys[i]; i++)
            if (std::strcmp(keys[i], key) == 0) return values[i];
        return {};
    };
    const GSList* parents = g_markup_parse_context_get_element_stack(context)->next;
    const std::string parent = parents ? static_cast<const char*>(parents->data) : "";
    if (std::strcmp(name, "JobProperties") == 0)
        PrintJob(*static_cast<Options*>(options), attribute("JobID"));
    if (parent == "JobProperties") Print({attribute("key"), attribute("value")});
    if (parent == "ListOfLockedVPkeys") Print({"locked", attribute("value")});
}

void PrintResult(Options options, const std::string& document)
{
    const GMarkupParser parser{&PrintElement, nullptr, nullptr, nullptr, nullptr};
    g_autoptr(GMarkupParseContext) context = g_markup_parse_context_new(&parser, {}, &options, nullptr);
    g_markup_parse_context_parse(context, document.c_str(), -1, nullptr);
}

// ---- Without it

std::vector<Setting> TakeList(SDMKeyValueList* list)
{
    std::vector<Setting> settings = ReadList(list);
    JPW2JPFree(list);
    return settings;
}

std::vector<Setting> GetSettings(const Session& session, const std::string& job)
{
    SDMKeyValueList* list = nullptr;
    Require(JPW2GetJobProperties(session.handle, Wide(job).c_str(), &list) == 0,
            "Cannot read job " + job + ".");
    return TakeList(list);
}

/// Null when the list has no such key.
const std::string* Find(const std::vector<Setting>& settings, const std::string& key)
{
    for (const Setting& setting : settings)
        if (setting.key == key) return &setting.value;
    return nullptr;
}

void Set(const Session& session, const std::string& job, const Setting& setting)
{
    // Servers with a catalog of sizes report the page size under a second name.
    std::wstring key = Wide("*" + (setting.key == "QZUserPageSize" ? "PageSize" : setting.key));
    std::wstring value = Wide(setting.value);
    const std::string text = setting.key + "=" + setting.value;

    SDMKeyValueList* list = nullptr;
    Require(JPW2GetPPDControlInfo(session.handle, key.c_str(), nullptr, &list, nullptr) == 0,
            "The printer has no setting \"" + setting.key + "\"; --list shows those that it has.");
    const std::vector<Setting> offered = TakeList(list);
    std::string names;
    for (const Setting& option : offered)
        names += (names.empty() ? "" : ", ") + option.key;
    Require(offered.empty() || Find(offered, setting.value), setting.key + " is one of " + names + ".");
    Require(JPW2IsOptionConstrained(session.handle, key.c_str(), value.c_str()) == 0,
            text + " conflicts with other settings of job " + job + ".");

    SDMKeyValue pair{key.data(), value.data()};
    const SDMKeyValueList one{1, &pair};
    Require(JPW2SetJobProperties(session.handle, Wide(job).c_str(), &one, nullptr) == 0,
            "The printer does not take " + text + ".");
}
}  // namespace

void RunWindow(const Options& options, int flags)
{
    Session session;
    session.Connect(options);

    std::string document =
        "<JPJobData version=\"1.1\"><JobConfiguration WindowCaption=\"Job Properties\"" +
        Attribute("Flags", std::to_string(flags | JPW_FLAG_MM)) +
        " PropertiesReadFromServer=\"true\" PropertiesWriteToServer=\"true\"/><ListOfJobs>";
    for (const std::string& job : options.jobs)
        document += "<JobProperties" + Attribute("JobID", job) + "/>";
    document += "</ListOfJobs></JPJobData>";

    int status = JPW_STATUS_CANCEL;
    const wchar_t* result = nullptr;
    Require(JPWOpenUI(session.handle, nullptr, Wide(document).c_str(), &status, &result) == 0,
            "The job could not be read, shown or saved.");
    if (result) PrintResult(options, Utf8(result));
}

void RunWithoutWindow(const Options& options)
{
    Session session;
    session.Connect(options);
    for (const std::string& job : options.jobs) {
        session.OpenJob(job);
        const std::vector<Setting> before = GetSettings(session, job);
        for (const Setting& setting : options.settings)
            Set(session, job, setting);
        const std::vector<Setting> after = GetSettings(session, job);
        Require(options.settings.empty() || JPW2SaveJob(session.handle, Wide(job).c_str(), nullptr) == 0,
                "The server did not take the settings of job " + job + ".");
        session.CloseJob();

        PrintJob(options, job);
        for (const Setting& setting : after) {
            const std::string* former = Find(before, setting.key);
            const bool changed = !former || *former != setting.value;
            if (options.settings.empty() || changed || Find(options.settings, setting.key)) Print(setting);
        }
    }
}
