// The real window through the public headers alone. The user is played from GTK's loop, by what the windows
// show.

#include "HostKind.h"
#include "tests/SampleServer.h"

#include <algorithm>
#include <deque>
#include <gmock/gmock.h>
#include <gtk/gtk.h>
#include <malloc.h>
#include <vyxjp/jp1_1.h>
#include <vyxjp/jpw2.h>

#include <wx/app.h>
#include <wx/button.h>
#include <wx/dialog.h>
#include <wx/modalhook.h>
#include <wx/msgdlg.h>
#include <wx/textctrl.h>

using testing::HasSubstr;

namespace
{
/// Takes each step once a modal dialog is in front. A step that answers false is tried again.
class User : wxModalDialogHook
{
public:
    using Step = std::function<bool(wxWindow& dialog)>;

    User() : m_timer(g_timeout_add(20, &User::Look, this)) { Register(); }
    ~User() override
    {
        g_source_remove(m_timer);
        EXPECT_EQ(steps.size(), 0u);
    }

    std::deque<Step> steps;
    /// Message boxes are listed, not shown.
    std::vector<std::string> messages;

private:
    static gboolean Look(gpointer self)
    {
        std::deque<Step>& steps = static_cast<User*>(self)->steps;
        wxDialog* front = nullptr;
        for (wxWindow* window : wxTopLevelWindows)
            if (auto* dialog = dynamic_cast<wxDialog*>(window); dialog && dialog->IsModal()) front = dialog;
        if (front && !steps.empty() && steps.front()(*front)) steps.pop_front();
        return G_SOURCE_CONTINUE;
    }

    int Enter(wxDialog* dialog) override
    {
        const auto* box = dynamic_cast<wxMessageDialog*>(dialog);
        if (box) messages.push_back(box->GetMessage().utf8_string());
        return box ? wxID_OK : wxID_NONE;
    }
    void Exit(wxDialog*) override {}

    guint m_timer;
};

/// The first widget on the screen that fits.
GtkWidget* FindWidget(GtkWidget* widget, const std::function<bool(GtkWidget*)>& fits)
{
    if (!gtk_widget_get_mapped(widget)) return nullptr;
    if (fits(widget)) return widget;
    if (!GTK_IS_CONTAINER(widget)) return nullptr;
    g_autoptr(GList) children = gtk_container_get_children(GTK_CONTAINER(widget));
    for (GList* child = children; child; child = child->next)
        if (GtkWidget* found = FindWidget(GTK_WIDGET(child->data), fits)) return found;
    return nullptr;
}

/// By the name that a screen reader says.
GtkWidget* FindNamed(GtkWidget* top, GType type, const char* name)
{
    return FindWidget(top, [&](GtkWidget* widget) {
        if (!G_TYPE_CHECK_INSTANCE_TYPE(widget, type)) return false;
        const char* own = atk_object_get_name(gtk_widget_get_accessible(widget));
        return own && g_str_has_prefix(own, name);
    });
}

bool IsGroupBar(GtkWidget* widget)
{
    return g_strcmp0(atk_object_get_name(gtk_widget_get_accessible(widget)), "Groups") == 0;
}

User::Step Press(const char* label)
{
    return [label](wxWindow& dialog) {
        GtkWidget* button = FindNamed(dialog.GetHandle(), GTK_TYPE_BUTTON, label);
        // Not from here: the button may open a dialog, and the next step has to come meanwhile.
        const GSourceFunc click = [](gpointer it) {
            return gtk_button_clicked(GTK_BUTTON(it)), G_SOURCE_REMOVE;
        };
        return button && g_idle_add_full(G_PRIORITY_LOW, click, g_object_ref(button), g_object_unref);
    };
}

bool TypeSevenCopies(GtkWidget* top)
{
    GtkWidget* field = FindNamed(top, GTK_TYPE_ENTRY, "Copies");
    if (field) gtk_entry_set_text(GTK_ENTRY(field), "7");
    return field;
}

bool SevenCopies(wxWindow& dialog)
{
    return TypeSevenCopies(dialog.GetHandle());
}

/// Clicks the n-th group of the bar.
User::Step ChooseGroup(int n)
{
    return [n](wxWindow& dialog) {
        constexpr int kRowHeight = 30;
        const wxPoint row(40, n * kRowHeight + kRowHeight / 2);
        wxWindow* bar = wxFindWindowAtPoint(dialog.ClientToScreen(row));
        wxMouseEvent click(wxEVT_LEFT_DOWN);
        click.SetPosition(row);
        if (!bar || !FindWidget(bar->GetHandle(), IsGroupBar)) return false;
        bar->HandleWindowEvent(click);
        return true;
    };
}

/// What the process holds.
struct Holdings {
    static long Entries(const char* folder)
    {
        return std::distance(std::filesystem::directory_iterator(folder), {});
    }
    static long Bytes() { return static_cast<long>(mallinfo2().uordblks + mallinfo2().hblkhd); }
    static long Windows()
    {
        g_autoptr(GList) windows = gtk_window_list_toplevels();
        return g_list_length(windows);
    }

    long threads = Entries("/proc/self/task");
    long files = Entries("/proc/self/fd");
    long windows = Windows();
};

void ExpectNoMoreThan(const Holdings& before)
{
    // A thread that was joined may be listed for another moment.
    Eventually([&] { return Holdings().threads <= before.threads; }, 2);
    const Holdings now;
    EXPECT_LE(now.threads, before.threads);
    EXPECT_LE(now.files, before.files);
    EXPECT_LE(now.windows, before.windows);
}

constexpr int kGroups = 14;

class InHost : public testing::Test
{
protected:
    InHost()
    {
        for (const char* name : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME", "VYX_PLUGIN_DIR"})
            setenv(name, (home.path / name).c_str(), 1);
    }
    ~InHost() override { End(); }

    void Begin()
    {
        JPW2DllLoad();
        EXPECT_EQ(JPW2BeginServerSession(
                      L"<JPData><Configuration ServerIPAddress='sample' UserID='host'/></JPData>", &session,
                      nullptr, nullptr),
                  0);
    }

    void End()
    {
        if (!session) return;
        JPW2EndServerSession(std::exchange(session, nullptr));
        JPW2DllUnLoad();
    }

    long Open(std::deque<User::Step> steps, int flags = 0)
    {
        user.steps = std::move(steps);
        const std::wstring document = L"<JPJobData><JobConfiguration Flags='" + std::to_wstring(flags) +
                                      L"' PropertiesReadFromServer='true' PropertiesWriteToServer='true'/>"
                                      L"<ListOfJobs><JobProperties JobID='101'/></ListOfJobs></JPJobData>";
        return JPWOpenUI(session, hostWindow, document.c_str(), &status, &result);
    }

    /// Each window goes to another page, and adds to `growths`.
    void OpenAndClose(int times)
    {
        for (int i = 0; i < times; i++) {
            const long before = Holdings::Bytes();
            ASSERT_EQ(Open({ChooseGroup(i % kGroups), Press(i % 2 ? "OK" : "Cancel")}), 0);
            ASSERT_EQ(status, i % 2 ? JPW_STATUS_OK : JPW_STATUS_CANCEL);
            growths.push_back(Holdings::Bytes() - before);
        }
    }

    Scratch home;
    SampleServer server;
    User user;
    /// What each window has left on the heap.
    std::vector<long> growths;
    void* session = nullptr;
    int status = 0;
    const wchar_t* result = nullptr;
};
}  // namespace

TEST_F(InHost, FiftyWindowsLeaveNothingBehind)
{
    // A window takes megabytes; this is what the caches of fonts and styles may move by.
    constexpr long kBytesPerWindow = 8 * 1024;
    constexpr int kWarmUp = kGroups, kMeasured = 3 * kGroups;
    testing::internal::CaptureStderr();
    testing::internal::CaptureStdout();

    // GTK keeps what its first start has taken.
    Begin();
    OpenAndClose(kGroups);
    End();
    const Holdings withoutSession;

    Begin();
    OpenAndClose(kWarmUp);
    const Holdings warm;
    growths.clear();
    OpenAndClose(kMeasured);
    // The median: Job info and Layout take less at each visit, but come to rest only after some thirty.
    std::sort(growths.begin(), growths.end());
    const long growth = growths.at(growths.size() / 2);
    ExpectNoMoreThan(warm);
    End();
    ExpectNoMoreThan(withoutSession);

    std::istringstream printed(testing::internal::GetCapturedStdout() +
                               testing::internal::GetCapturedStderr());
    std::set<std::string> lines;
    for (std::string line; std::getline(printed, line);)
        if (line.rfind("pending: ", 0) != 0) lines.insert(line);
    EXPECT_THAT(lines, testing::IsEmpty());
    EXPECT_THAT(user.messages, testing::IsEmpty());
    EXPECT_LT(growth, kBytesPerWindow);
}

TEST_F(InHost, ALostServerEndsTheCallAndSavesNothing)
{
    const auto before = server.JobAttributes("101");
    for (const bool underDialog : {false, true}) {
        SCOPED_TRACE(underDialog ? "under a dialog" : "main window alone");
        wxWindow* main = nullptr;
        std::chrono::steady_clock::time_point lost;
        std::deque<User::Step> steps = {[&](wxWindow& dialog) { return SevenCopies(*(main = &dialog)); }};
        if (underDialog) steps.push_back(Press("Customize"));
        steps.push_back([&](wxWindow& dialog) {
            if (underDialog && &dialog == main) return false;
            server.LoseConnections();
            lost = std::chrono::steady_clock::now();
            return true;
        });

        Begin();
        const long outcome = Open(steps);
        EXPECT_LT(std::chrono::steady_clock::now() - lost, std::chrono::seconds(10));
        EXPECT_EQ(outcome, JPW_JOB_FAILED);
        EXPECT_EQ(status, JPW_STATUS_CANCEL);
        EXPECT_THAT(std::exchange(user.messages, {}), testing::ElementsAre(HasSubstr("lost")));
        EXPECT_EQ(server.JobAttributes("101"), before);
        End();
    }

    Begin();
    EXPECT_EQ(Open({SevenCopies, Press("OK")}), 0);
    EXPECT_EQ(server.JobAttribute("101", "num copies"), "7");
}

TEST_F(InHost, SettingsThatAreNoJobComeBackInTheResult)
{
    const std::string before = server.Read("jobs.json");
    Begin();
    for (const int flag :
         {JPW_FLAG_VIRTUAL_PRINTER, JPW_FLAG_PRESET, JPW_FLAG_HOT_FOLDER, JPW_FLAG_CUSTOMISATION}) {
        SCOPED_TRACE(flag);
        EXPECT_EQ(Open({SevenCopies, Press("OK")}, flag), 0);
        EXPECT_EQ(status, JPW_STATUS_OK);
        EXPECT_THAT(wxString(result ? result : L"").utf8_string(),
                    HasSubstr(R"(key="num copies" value="7")"));
    }
    EXPECT_EQ(server.Read("jobs.json"), before);
}

TEST_F(InHost, TheEmbeddedViewShowsAndSaves)
{
    if (hostKind != HostKind::kGtk) GTEST_SKIP() << "needs a container of GTK";
    SDMFuncList* table = nullptr;
    SDMAllocateFuncList(&table);
    table->nVersion = SDM_FUNCLIST_VERSION;
    SDMSettings settings{};
    g_strlcpy(settings.szServer, "sample", sizeof settings.szServer);
    g_strlcpy(settings.szUser, "host", sizeof settings.szUser);
    settings.ulDataFlags = SDM_DATA_ALL;
    void *sdm = nullptr, *printer = nullptr;
    ASSERT_EQ(SDMInitialize(&settings, table, nullptr, &sdm), SDM_OK);
    ASSERT_EQ(JP1_1BeginSession(table, &printer), JP_OK);
    SDMKeyValueList* list = nullptr;
    SDMGetJobProperties(sdm, "101", &list);
    JP1_1SetJobKeyValues(printer, list);
    JP1_1Free(reinterpret_cast<void**>(&list));

    GtkWidget* window = gtk_window_new(GTK_WINDOW_TOPLEVEL);
    GtkWidget* container = gtk_box_new(GTK_ORIENTATION_VERTICAL, 0);
    gtk_container_add(GTK_CONTAINER(window), container);
    gtk_window_set_default_size(GTK_WINDOW(window), 780, 750);
    gtk_widget_show_all(window);
    JPRETURN_CODE unused = 0;
    EXPECT_EQ(JP1_1CreateDrvUI(printer, nullptr, JP_SCOPE_EMBEDDED, container, &unused), JP_OK);
    EXPECT_TRUE(
        Eventually([&] { return g_main_context_iteration(nullptr, false), TypeSevenCopies(window); }));
    EXPECT_TRUE(JP1_1ValidateSettings(printer));
    EXPECT_EQ(JP1_1SaveDrvUI(), JP_OK);
    JP1_1DestroyDrvUI();
    EXPECT_EQ(gtk_container_get_children(GTK_CONTAINER(container)), nullptr);
    gtk_widget_destroy(window);

    JP1_1GetJobKeyValues(printer, 0, nullptr, &list);
    EXPECT_EQ(SDMSaveJobProperties(sdm, L"101", list), SDM_OK);
    JP1_1Free(reinterpret_cast<void**>(&list));
    EXPECT_EQ(server.JobAttribute("101", "num copies"), "7");

    JP1_1EndSession(printer);
    SDMTerminate(sdm);
    SDMDeAllocateFuncList(&table);
    JP1_1DllEnd();
    SDMDllEnd();
}
