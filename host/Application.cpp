// An application as host: the library keeps the connection, and loads and saves the jobs.

#include "Host.h"

#include <map>
#include <vyxjp/jpw2.h>

namespace
{
// The leading space lets calls be chained right after an element's name. Quotes, ampersands and
// angle brackets in the value are escaped, so a server named `a&b` cannot break the document; the
// name is inserted as it is.
std::string Attribute(const std::string& name, const std::string& value)
{
    g_autofree gchar* escaped = g_markup_escape_text(value.c_str(), -1);
    return " " + name + "=\"" + escaped + "\"";
}

// Keeps the library loaded for as long as the object lives. One job at a time is open in it:
// OpenJob, then work on the settings, then CloseJob before the next.
class Session
{
public:
    Session() { JPW2DllLoad(); }
    ~Session()
    {
        // The order matters: the job belongs to the server session, and both need the library,
        // which is therefore unloaded last.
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
        // The second call runs only if the first succeeded. It is made for its return value, as
        // the connection it yields is not used afterwards.
        Require(JPW2BeginServerSession(Wide(document).c_str(), &handle, nullptr, nullptr) == 0 &&
                    JPW2GetLumetraServerHandle(handle, &connection) == 0,
                "Cannot connect to the server \"" + options.server + "\".");
    }

    void OpenJob(const std::string& job)
    {
        Require(JPW2NewJPJob(handle, Wide(job).c_str()) == 0, "Cannot read job " + job + ".");
        Prepare(job);
    }

    // Separate from OpenJob because PrintFromServer selects the job itself, to pass over one that
    // is gone instead of failing.
    void Prepare(const std::string& job)
    {
        Require(JPW2PreparePICUI(handle, nullptr, JP_JOB_UNIT_MM) == 0, "Cannot edit job " + job + ".");
    }

    std::vector<Setting> GetSettings(const std::string& job) const
    {
        SDMKeyValueList* list = nullptr;
        Require(JPW2GetJobProperties(handle, Wide(job).c_str(), &list) == 0, "Cannot read job " + job + ".");
        return TakeList(list);
    }

    /// Runs the window. The result document is empty when the user has cancelled it, or printed from it.
    std::string Edit(const std::string& document, int& status)
    {
        // An empty result alone does not tell cancelling from printing, so callers have to look at
        // `status` too.
        const wchar_t* result = nullptr;
        Require(JPWOpenUI(handle, nullptr, Wide(document).c_str(), &status, &result) == 0,
                "The job could not be shown or saved.");
        return Utf8(result);
    }

    void CloseJob()
    {
        JPW2SetPICParentWnd(handle, nullptr);
        JPW2CloseUISession(handle);
    }

    void* handle = nullptr;
};

// ---- With the window

/// The jobs as the server has them: their settings as the window shows them do not tell all that it can
/// change.
std::map<std::string, std::vector<Setting>> GetAttributes(const Options& options)
{
    // Uses a connection of its own, apart from any Session, so it can run before a job is opened
    // and again after one was saved.
    SDMSettings settings = Login(options);
    void* sdm = nullptr;
    SDMInitialize(&settings, nullptr, nullptr, &sdm);
    std::map<std::string, std::vector<Setting>> jobs;
    for (const std::string& job : options.jobs) {
        SDMKeyValueList* list = nullptr;
        SDMGetJobProperties(sdm, job.c_str(), &list);
        jobs[job] = TakeList(list);
    }
    SDMTerminate(sdm);
    return jobs;
}

/// Prints what the result document holds beyond the jobs' former settings.
struct ResultPrinter {
    // Only a reference, so the options must outlive the printer.
    const Options& options;
    // Settings per job as a UI session lists them. This and the next map stay empty when
    // RunDocument does the reading.
    std::map<std::string, std::vector<Setting>> before;
    std::map<std::string, std::vector<Setting>> onServer;
    // The job whose element was read last; the settings that follow inside it belong to it.
    std::string job;

    void Element(const std::string& name, const std::string& parent,
                 std::map<std::string, std::string> attributes)
    {
        // `attributes` is a copy, so looking up a key that the element lacks may add it with an
        // empty value.
        const Setting setting{attributes["key"], attributes["value"]};
        // The assignment within the argument remembers the job for the child elements. After
        // JobProperties with JobID "7", its settings are compared with the lists of job "7".
        if (name == "JobProperties") PrintJob(options, job = attributes["JobID"]);
        // Printed only if it differs from both lists, so a setting that just one of them leaves
        // out or words differently is not taken for a change.
        if (parent == "JobProperties" && Differs(setting, before[job]) && Differs(setting, onServer[job]))
            Print(setting);
        if (parent == "ListOfLockedVPkeys") Print({"locked", setting.value});
    }

    void Read(const std::string& document)
    {
        GMarkupParser parser{};
        // GLib wants a plain function, so the lambda captures nothing and gets the printer back
        // through the user data pointer.
        parser.start_element = [](GMarkupParseContext* context, const char* name, const char** keys,
                                  const char** values, void* self, GError**) {
            std::map<std::string, std::string> attributes;
            for (int i = 0; keys[i]; i++)
                attributes[keys[i]] = values[i];
            // The stack begins with the element just opened, so its parent comes second. The root
            // has none, which leads to the empty name below.
            const GSList* parent = g_markup_parse_context_get_element_stack(context)->next;
            static_cast<ResultPrinter*>(self)->Element(name, parent ? static_cast<char*>(parent->data) : "",
                                                       attributes);
        };
        g_autoptr(GMarkupParseContext) context = g_markup_parse_context_new(&parser, {}, this, nullptr);
        // For an empty document no element is reported, so a cancelled window prints nothing.
        g_markup_parse_context_parse(context, document.c_str(), -1, nullptr);
    }
};

/// After Print there is no result document, but the server has the changes.
void PrintFromServer(Session& session, const Options& options, ResultPrinter& printer)
{
    for (const std::string& job : options.jobs) {
        // Comes before the check below, so a job that is already deleted still appears by name,
        // without settings.
        PrintJob(options, job);
        // The printer may have deleted the job with the last page.
        if (JPW2NewJPJob(session.handle, Wide(job).c_str()) != 0) continue;
        session.Prepare(job);
        for (const Setting& setting : session.GetSettings(job))
            if (Differs(setting, printer.before[job])) Print(setting);
        session.CloseJob();
    }
}

// ---- Without it

void Set(const Session& session, const std::string& job, const Setting& setting)
{
    // Keywords of a PPD begin with an asterisk, so "Duplex" is asked for as "*Duplex". The
    // messages keep the name as the user typed it.
    std::wstring key = Wide("*" + setting.key);
    std::wstring value = Wide(setting.value);
    const std::string text = setting.key + "=" + setting.value;

    SDMKeyValueList* list = nullptr;
    Require(JPW2GetPPDControlInfo(session.handle, key.c_str(), nullptr, &list, nullptr) == 0,
            "The printer has no setting \"" + setting.key + "\"; --list shows those that it has.");
    const std::vector<Setting> offered = TakeList(list);
    // Collected only for the message at the end, for example "None, Tumble".
    std::string names;
    for (const Setting& option : offered)
        names += (names.empty() ? "" : ", ") + option.key;
    // Asked before anything is set, so a conflict leaves the job's setting as it was.
    Require(JPW2IsOptionConstrained(session.handle, key.c_str(), value.c_str()) == 0,
            text + " conflicts with other settings of job " + job + ".");

    // Points into `key` and `value`, so neither string may change or go away before the list has
    // been handed over.
    SDMKeyValue pair{key.data(), value.data()};
    const SDMKeyValueList one{1, &pair};
    // Some settings also take a text of their own, as a range of pages.
    const bool isTaken = JPW2SetJobProperties(session.handle, Wide(job).c_str(), &one, nullptr) == 0;
    // Naming the options helps only if the value is not among them. If it is, or if the setting
    // offers none, the message ends after the refusal.
    const bool isOption = offered.empty() || Find(offered, setting.value);
    Require(isTaken, "The printer does not take " + text + "." +
                         (isOption ? std::string() : " Its options are " + names + "."));
}
}  // namespace

void RunWindow(const Options& options)
{
    Session session;
    session.Connect(options);
    // The server's settings are fetched here, before the window can change them.
    ResultPrinter printer{options, {}, GetAttributes(options), {}};
    std::string document =
        "<JPJobData version=\"1.1\"><JobConfiguration WindowCaption=\"Job Properties\"" +
        Attribute("Flags", std::to_string(JPW_FLAG_MM)) +
        " PropertiesReadFromServer=\"true\" PropertiesWriteToServer=\"true\"/><ListOfJobs>";
    for (const std::string& job : options.jobs) {
        // Each job is opened just long enough to note its settings and closed again, so none is
        // open when the window starts.
        session.OpenJob(job);
        printer.before[job] = session.GetSettings(job);
        session.CloseJob();
        document += "<JobProperties" + Attribute("JobID", job) + "/>";
    }
    int status = JPW_STATUS_CANCEL;
    const std::string result = session.Edit(document + "</ListOfJobs></JPJobData>", status);
    // Empty with JPW_STATUS_OK means printed from the window, so the changes must be read from the
    // server. A cancelled window also gives an empty result but goes to Read, which then finds no
    // elements.
    if (result.empty() && status == JPW_STATUS_OK)
        PrintFromServer(session, options, printer);
    else
        printer.Read(result);
}

void RunDocument(const Options& options, const std::string& file)
{
    g_autofree gchar* document = nullptr;
    Require(g_file_get_contents(file.c_str(), &document, nullptr, nullptr), "Cannot read " + file + ".");
    Session session;
    session.Connect(options);
    int status = JPW_STATUS_CANCEL;
    // The file's document goes to the window as it is. Without noted settings, the result is
    // compared with empty lists.
    ResultPrinter{options, {}, {}, {}}.Read(session.Edit(document, status));
}

/// The id of the entry for just these pages; -1 for a new one.
int FindEntry(const Session& session, const std::string& pages)
{
    SDMKeyValueList* list = nullptr;
    Require(JPW2GetMediaRanges(session.handle, &list) == 0, "The job's mixed media cannot be read.");
    bool isFound = false;
    // The entries come as one flat list, with an entry's range ahead of its id. For pages "5", the
    // lines PaperRange=1-2, MediaId=3, PaperRange=5, MediaId=4 give 4. The range is compared as
    // text, so another spelling of the same pages does not match.
    for (const Setting& line : TakeList(list)) {
        if (line.key == "PaperRange") isFound = line.value == pages;
        if (line.key == "MediaId" && isFound) return std::stoi(line.value);
    }
    return -1;
}

void RunMediaDialog(const Options& options, const std::string& dialog)
{
    const std::map<std::string, MEDIA_UI_TYPE> types = {
        {"media", MEDIA_UI_GLOBAL},          {"cover", MEDIA_UI_FRONT_COVER},
        {"back-cover", MEDIA_UI_BACK_COVER}, {"page", MEDIA_UI_PAGE},
        {"blank", MEDIA_UI_BLANK},           {"tab", MEDIA_UI_TAB},
        {"exceptions", MEDIA_UI_EXCEPTIONS},
    };
    const size_t colon = dialog.find(':');
    const auto type = types.find(dialog.substr(0, colon));
    Require(type != types.end(), "\"" + dialog + "\" is no dialog; --help lists them.");
    // "page:3-4" gives the type "page" and the pages "3-4". Without a colon the whole text is the
    // type and the pages stay empty.
    const std::string pages = colon == dialog.npos ? "" : dialog.substr(colon + 1);

    Session session;
    session.Connect(options);
    // Only the first job is edited, so there must be at least one.
    const std::string& job = options.jobs.front();
    // The settings of a UI session leave out the entries of mixed media.
    const std::vector<Setting> before = GetAttributes(options)[job];
    session.OpenJob(job);
    // The dialog speaks of sheets then. The other count is that of an imposition, which names the pages on
    // them too.
    JPW2SetMediaUIInfo(session.handle, MEDIA_UI_FOR_SHEETS, Wide(pages).c_str(), L"");
    // -1 asks for a new entry. Only the page dialog looks for an existing one, so that it edits
    // the entry for these pages instead of adding another.
    int entry = type->second == MEDIA_UI_PAGE ? FindEntry(session, pages) : -1;
    int cover[] = {0, 0, 0};
    const bool isCover = type->second == MEDIA_UI_FRONT_COVER || type->second == MEDIA_UI_BACK_COVER;
    JPW_RETURN_VALUE result = JPW_NOT_ACCEPTED;
    // The same parameter takes three numbers for a cover and a single entry id for the other
    // dialogs.
    Require(JPW2OpenMediaUI(session.handle, nullptr, type->second, isCover ? cover : &entry, &result) == 0,
            "The dialog could not be opened.");
    if (result != JPW_ACCEPTED) return;
    Require(JPW2SaveJob(session.handle, Wide(job).c_str(), nullptr) == 0,
            "The server did not take the settings of job " + job + ".");
    // Read from the server again after saving, so the output shows what it has stored, mixed media
    // included.
    const std::vector<Setting> after = GetAttributes(options)[job];
    for (const Setting& setting : after)
        if (Differs(setting, before)) Print(setting);
}

void RunWithoutWindow(const Options& options)
{
    Session session;
    session.Connect(options);
    for (const std::string& job : options.jobs) {
        session.OpenJob(job);
        const std::vector<Setting> before = session.GetSettings(job);
        for (const Setting& setting : options.settings)
            Set(session, job, setting);
        // Read while the job is still open, as CloseJob ends the UI session that these settings
        // come from.
        const std::vector<Setting> after = session.GetSettings(job);
        // Without settings on the command line nothing is saved; the run only lists what the job
        // has.
        Require(options.settings.empty() || JPW2SaveJob(session.handle, Wide(job).c_str(), nullptr) == 0,
                "The server did not take the settings of job " + job + ".");
        session.CloseJob();

        PrintJob(options, job);
        // With Duplex=None asked for, Duplex is printed even if it already had that value, and so
        // is another setting that changed along with it.
        for (const Setting& setting : after)
            if (options.settings.empty() || Find(options.settings, setting.key) || Differs(setting, before))
                Print(setting);
    }
}
