// A host of the library with a sample server and folders of its own. In place of the main window stands one
// that does what the test says, so the roads around the window need no display.
#pragma once

#include "SourceDir.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/dllapi1_1/control/JPCtrlData.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/SampleServer.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/jpmanager/TestLibraryServices.h"

#include <gmock/gmock.h>
#include <vyxjp/jp2.h>
#include <vyxjp/jpw2.h>

// RunModally hands the session of its slot to the user function and returns that function's
// answer, so a test plays the user with a lambda. The running flag is set just for that call,
// which makes IsOnScreen true while the script runs and false before and after it.
class ScriptedWindow : public SessionWindow
{
public:
    bool RunModally() override
    {
        running = true;
        const bool accepted = user(*GetControlData(slot));
        running = false;
        return accepted;
    }
    bool IsOnScreen() const override { return running; }
    bool HasPrinted() const override { return printed; }
    bool HasPlanned() const override { return planned; }
    void EndForLostServer() override { lost = true; }

    /// What the user does; true for OK.
    std::function<bool(JPUISession&)> user = [](JPUISession&) { return false; };
    // The factory in HostTest fills this in before the window runs. RunModally dereferences the
    // control data of this slot, so the slot must hold a session by then.
    int slot = kNoSlot;
    String caption;
    bool running = false;
    bool printed = false;
    bool planned = false;
    bool lost = false;
};

/// The library's own services, but for the windows.
class ScriptedServices : public TestLibraryServices
{
public:
    ScriptedServices() : TestLibraryServices(GetGlobalData().GetDataFolder())
    {
        deviceStatusCallback = GetGlobalData().GetDeviceStatusCallback();
    }
    void InitLanguage(eLanguage code) override { GetGlobalData().InitLanguage(code); }
    JPUISession* GetUISession(int slot) override { return GetGlobalData().GetUISession(slot); }
};

class HostTest : public testing::Test
{
protected:
    // The environment is set first and the services come after it, because their constructor
    // already asks the global data for its folder. That is why services is an optional: a plain
    // member would be built before this body runs.
    explicit HostTest(bool display = false, const char* address = "sample") : server(address)
    {
        if (!display) {
            unsetenv("DISPLAY");
            unsetenv("WAYLAND_DISPLAY");
        }
        for (const char* name : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME", "VYX_PLUGIN_DIR"})
            setenv(name, (home.path / name).c_str(), 1);
        services.emplace();
        services->makeWindow = [this](const WindowRequest& request) {
            window.slot = request.slot;
            window.caption = request.caption;
            // The fixture keeps ownership. Each request gets this same object, so a later one
            // overwrites the slot and the caption of the one before.
            return &window;
        };
    }

    // Sessions end before the library is unloaded, and then no slot may hold control data any
    // more. The server and the services still exist here, since members are destroyed after this
    // body.
    ~HostTest() override
    {
        for (void* session : m_sessions) {
            JPW2SetPICParentWnd(session, nullptr);
            JPW2EndServerSession(session);
        }
        JPW2DllUnLoad();
        for (int slot = 0; slot < JPCtrlData::kSlotCount; slot++)
            EXPECT_EQ(GetControlData(slot), nullptr) << slot;
    }

    static std::wstring Connection(const std::wstring& address = L"sample", const std::wstring& more = L"")
    {
        // Both arguments go into the XML as they are, so the address must be valid inside a quoted
        // attribute and the second argument must be whole attributes with quotes of their own.
        return L"<JPData><Configuration ServerIPAddress='" + address + L"' UserID='Prepress' " + more +
               L"/></JPData>";
    }

    void* Begin(const std::wstring& document = Connection())
    {
        void* session = nullptr;
        EXPECT_EQ(JPW2BeginServerSession(document.c_str(), &session, &table, nullptr), 0);
        // The destructor ends each session noted here, so a test need not do so itself.
        return m_sessions.emplace_back(session);
    }

    /// It has read the printers, too.
    void* Connect(const std::wstring& document = Connection())
    {
        void* session = Begin(document);
        void* connection = nullptr;
        EXPECT_EQ(JPW2GetLumetraServerHandle(session, &connection), 0);
        return session;
    }

    static std::wstring Sample(const std::string& name)
    {
        return wxString::FromUTF8(ReadFile(JP_SOURCE_DIR "/samples/hosts/" + name)).ToStdWstring();
    }

    static std::wstring Jobs(std::initializer_list<const wchar_t*> ids)
    {
        std::wstring list;
        for (const std::wstring id : ids)
            list += L"<JobProperties JobID='" + id + L"'/>";
        return L"<JPJobData><JobConfiguration PropertiesReadFromServer='true' "
               L"PropertiesWriteToServer='true'/>"
               L"<ListOfJobs>" +
               list + L"</ListOfJobs></JPJobData>";
    }

    long Open(void* session, const std::wstring& document)
    {
        return JPWOpenUI(session, nullptr, document.c_str(), &status, &result);
    }

    /// The user sets this and presses OK, or Cancel.
    void UserSets(const String& keyword, const String& value, bool ok = true)
    {
        // Captured by value, since the window calls the lambda later, when the arguments of
        // UserSets no longer exist.
        window.user = [=](JPUISession& session) {
            EXPECT_EQ(session.GetModel().SetControlSetting(keyword, value), kOk);
            return ok;
        };
    }

    /// From now on there is the stand-in for the imposition plug-in.
    void InstallPlugin(const std::filesystem::path& folder)
    {
        setenv("VYX_PLUGIN_DIR", folder.c_str(), 1);
        setenv("VYX_STANDIN_LOG", (home.path / "calls").c_str(), 1);
    }

    /// Its calls since the last look.
    std::vector<std::string> PluginCalls()
    {
        std::vector<std::string> calls;
        std::istringstream lines(ReadFile(home.path / "calls"));
        for (std::string line; std::getline(lines, line);)
            calls.push_back(line);
        // Removing the log makes the next look return just the calls that come after this one.
        std::filesystem::remove(home.path / "calls");
        return calls;
    }

    // The order matters: members are destroyed in reverse, so the services go first and the
    // scratch folder, which the environment points to, goes last.
    Scratch home;
    SampleServer server;
    ScriptedWindow window;
    std::optional<ScriptedServices> services;

    JPW2PICFuncList* table = nullptr;
    int status = 0;
    const wchar_t* result = nullptr;

private:
    std::vector<void*> m_sessions;
};
