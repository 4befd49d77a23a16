// A print driver as host: it keeps the connection itself, hands the jobs in, and takes them back.

#include "Host.h"

#include <gtk/gtk.h>

namespace
{
// Holds the connection to the server and the driver session built on it. Both use the function
// table, so it is allocated first and outlives them.
class Connection
{
public:
    Connection()
    {
        SDMAllocateFuncList(&table);
        table->nVersion = SDM_FUNCLIST_VERSION;
    }
    ~Connection()
    {
        // Taken down in the reverse order: the session, the connection, the table that both used,
        // and the two libraries last.
        if (begun) JP1_1EndSession(server);
        SDMTerminate(sdm);
        SDMDeAllocateFuncList(&table);
        JP1_1DllEnd();
        SDMDllEnd();
    }

    void Connect(const Options& options)
    {
        SDMSettings settings = Login(options);
        settings.ulDataFlags = SDM_DATA_ALL;
        // SDMInitialize has to come first, since the driver session is begun with the table that
        // was handed to it.
        begun = SDMInitialize(&settings, table, nullptr, &sdm) == SDM_OK;
        Require(begun && JP1_1BeginSession(table, &server) == JP_OK,
                "Cannot connect to the server \"" + options.server + "\".");
    }

    /// They take the place of those that an ended UI session has left.
    void HandIn(const std::vector<std::string>& jobs) const
    {
        // The order counts: TakeBack finds a job by its position here, so the same list of jobs
        // must be used for both.
        for (const std::string& job : jobs) {
            SDMKeyValueList* list = nullptr;
            Require(SDMGetJobProperties(sdm, job.c_str(), &list) == SDM_OK, "Cannot read job " + job + ".");
            // ReadList instead of TakeList, because the list is still needed for the session below
            // and is freed after that.
            for (const Setting& setting : ReadList(list))
                Require(setting.key != "device index" || setting.value == "0",
                        "Job " + job + " is for another printer; a driver serves only the server's first.");
            JP1_1SetJobKeyValues(server, list);
            JP1_1Free(reinterpret_cast<void**>(&list));
        }
    }

    // The list passes to the caller; both callers hand it on to TakeList.
    SDMKeyValueList* TakeBack(size_t index) const
    {
        SDMKeyValueList* list = nullptr;
        JP1_1GetJobKeyValues(server, static_cast<int>(index), nullptr, &list);
        return list;
    }

    SDMFuncList* table = nullptr;
    void* sdm = nullptr;
    void* server = nullptr;
    bool begun = false;
};

/// Watermarks are the user's and not the job's, so the driver keeps them from one window to the next.
class Watermarks
{
public:
    explicit Watermarks(void* server) : m_server(server) {}

    void HandIn() const
    {
        g_autoptr(GKeyFile) file = g_key_file_new();
        // On the first run there is no file. Loading then fails, the count stays 0 and an empty
        // list is handed in.
        g_key_file_load_from_file(file, Path().c_str(), G_KEY_FILE_NONE, nullptr);
        gsize count = 0;
        g_auto(GStrv) records = g_key_file_get_string_list(file, kGroup, kKey, &count, nullptr);
        std::vector<std::wstring> texts;
        for (gsize i = 0; i < count; i++)
            texts.push_back(Wide(records[i]));
        std::vector<SDMKeyValue> pairs;
        // A loop of its own, because the pairs point into the strings, and a vector that still
        // grows could move them.
        for (std::wstring& text : texts)
            pairs.push_back({nullptr, text.data()});
        const SDMKeyValueList list{pairs.size(), pairs.data()};
        JP1_1SetWatermarks(m_server, &list);
    }

    void Keep() const
    {
        SDMKeyValueList* list = nullptr;
        JP1_1GetWatermarks(m_server, &list);
        const std::vector<Setting> records = TakeList(list);
        std::vector<const char*> texts;
        for (const Setting& record : records)
            texts.push_back(record.value.c_str());
        // Starts from an empty file, so the records replace the former ones instead of joining
        // them.
        g_autoptr(GKeyFile) file = g_key_file_new();
        g_key_file_set_string_list(file, kGroup, kKey, texts.data(), texts.size());
        g_autofree gchar* folder = g_path_get_dirname(Path().c_str());
        // The folder is missing on the first run, and saving does not create it. An existing one
        // is left as it is.
        g_mkdir_with_parents(folder, 0700);
        Require(g_key_file_save_to_file(file, Path().c_str(), nullptr), "Cannot write " + Path() + ".");
    }

private:
    static constexpr char kGroup[] = "Driver";
    static constexpr char kKey[] = "Watermarks";

    static std::string Path()
    {
        g_autofree gchar* path = g_build_filename(g_get_user_data_dir(), "jobproperties", "driver", nullptr);
        return path;
    }

    void* const m_server;
};

/// A driver gets all settings back, also the defaults. To tell the changes, this is what it gets without any.
std::vector<std::vector<Setting>> GetUntouched(const Connection& connection, const Options& options,
                                               JPUIInfo info, JPUIScope scope)
{
    connection.HandIn(options.jobs);
    int slot = -1;
    // Begins a UI session and saves it at once without showing a window, so what comes back holds
    // only the changes that the library makes by itself.
    Require(JP1_1BeginUISession(connection.server, &info, scope, &slot) == JP_OK && JPSaveJobs(slot) == JP_OK,
            "Cannot edit the jobs.");
    JP1_1DeleteUISession(slot);
    std::vector<std::vector<Setting>> jobs;
    for (size_t index = 0; index < options.jobs.size(); index++)
        jobs.push_back(TakeList(connection.TakeBack(index)));
    return jobs;
}

bool RunDialog(void* server, JPUIInfo& info)
{
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    Require(JP1_1OpenUI(server, &info, JP_SCOPE_DRIVER, nullptr, &code) == JP_OK, "Cannot open the window.");
    // Planned counts as accepted like saved; for the other codes the jobs stay as they are.
    return code == JP_RETURN_SAVED || code == JP_RETURN_PLANNED;
}

/// The view stands in a window of the host, which has the buttons.
bool RunEmbedded(void* server, JPUIInfo& info)
{
    Require(gtk_init_check(nullptr, nullptr), "Cannot open the display.");
    GtkWidget* dialog = gtk_dialog_new_with_buttons(info.szWindowCaption, nullptr, {}, "_Cancel",
                                                    GTK_RESPONSE_CANCEL, "_OK", GTK_RESPONSE_OK, nullptr);
    GtkWidget* container = gtk_box_new(GTK_ORIENTATION_VERTICAL, 0);
    gtk_box_pack_start(GTK_BOX(gtk_dialog_get_content_area(GTK_DIALOG(dialog))), container, true, true, 0);
    gtk_window_set_default_size(GTK_WINDOW(dialog), 780, 790);
    gtk_widget_show_all(dialog);

    JPRETURN_CODE unused = JP_RETURN_CANCELLED;
    // The container must already be shown in a window of the host, as the view is placed into it.
    const bool stands = JP1_1CreateDrvUI(server, &info, JP_SCOPE_EMBEDDED, container, &unused) == JP_OK;
    bool accepted = false;
    // OK closes the dialog only if the settings are valid and were saved; otherwise it runs again.
    // Cancelling or closing the window ends the loop with `accepted` still false.
    while (stands && !accepted && gtk_dialog_run(GTK_DIALOG(dialog)) == GTK_RESPONSE_OK)
        accepted = JP1_1ValidateSettings(server) && JP1_1SaveDrvUI() == JP_OK;
    JP1_1DestroyDrvUI();
    gtk_widget_destroy(dialog);
    // Checked only after the view and the dialog are gone, so a failure leaves no window behind.
    Require(stands, "Cannot open the window.");
    return accepted;
}
}  // namespace

void RunDriver(const Options& options, bool embedded)
{
    Connection connection;
    connection.Connect(options);

    JPUIInfo info{};
    g_strlcpy(info.szWindowCaption, "Job Properties", sizeof info.szWindowCaption);
    info.jobFlags = JP_JOB_UNIT_MM;
    const auto before =
        GetUntouched(connection, options, info, embedded ? JP_SCOPE_EMBEDDED : JP_SCOPE_DRIVER);
    // Needed a second time, because GetUntouched has run a UI session on the first set and its
    // results now stand in their place.
    connection.HandIn(options.jobs);
    const Watermarks watermarks(connection.server);
    watermarks.HandIn();
    // Both functions take the same arguments, so one is picked and called. Without acceptance
    // neither the watermarks nor the jobs are written.
    if (!(embedded ? RunEmbedded : RunDialog)(connection.server, info)) return;
    watermarks.Keep();

    for (size_t index = 0; index < options.jobs.size(); index++) {
        const std::string& job = options.jobs[index];
        SDMKeyValueList* list = connection.TakeBack(index);
        // The save still needs the list, so TakeList follows it, and the outcome is checked after
        // that.
        const long saved = SDMSaveJobProperties(connection.sdm, Wide(job).c_str(), list);
        const std::vector<Setting> settings = TakeList(list);
        Require(saved == SDM_OK, "The server did not take the settings of job " + job + ".");

        PrintJob(options, job);
        // `before` was filled in the order of the jobs, so the same index compares a job with its
        // own untouched settings.
        for (const Setting& setting : settings)
            if (Differs(setting, before[index])) Print(setting);
    }
}
