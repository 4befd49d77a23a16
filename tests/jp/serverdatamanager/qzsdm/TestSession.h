// A session as a host has it: a handle and a table. And the layer above the sessions, as a test can watch it.
#pragma once

#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/api/SDMInternal.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/SampleServer.h"
#include "tests/jp/core/PrintString.h"

#include <atomic>
#include <gmock/gmock.h>
#include <mutex>

// Cuts a text that is too long at size - 1 characters. std::string::copy writes no terminator, so
// the field must be zeroed beforehand, as SettingsFor does with its braces.
template <size_t size>
void SetField(char (&field)[size], const std::string& text)
{
    text.copy(field, size - 1);
}

inline SDMSettings SettingsFor(const std::string& server, unsigned long dataFlags = SDM_DATA_ALL)
{
    SDMSettings settings{};
    SetField(settings.szServer, server);
    settings.ulDataFlags = dataFlags;
    return settings;
}

class TestSession
{
public:
    // Opens the session at once and keeps the outcome in result, which a test has to look at
    // before it relies on the table.
    explicit TestSession(SDMSettings settings = SettingsFor("sample"), SDMNBTicket* ticket = nullptr)
    {
        table.nVersion = SDM_FUNCLIST_VERSION;
        result = SDMInitialize(&settings, &table, ticket, &handle);
    }
    // The destructor ends the session, so a copy would end the same handle twice.
    TestSession(const TestSession&) = delete;
    ~TestSession() { SDMTerminate(handle); }

    /// What the server-data document says now.
    CSDMData Data() const
    {
        // Asks for the document anew at each call, so a later call shows what has changed since.
        SDMText document;
        EXPECT_EQ(table.GetServerData(table.pOwner, document.Out()), SDM_OK);
        CSDMData data;
        EXPECT_TRUE(CSDMDataXMLReader(data).ReadXML(document.get()));
        return data;
    }

    SDMFuncList table{};
    void* handle = nullptr;
    long result;
};

// Records what the sessions ask of the layer above them. It is installed for as long as it lives.
class TestHost : public SDMHostServices
{
public:
    TestHost() { Install(this); }
    ~TestHost() override
    {
        // The sessions' layer is shut down while this host is still installed, so a call it makes
        // upwards finds a live object.
        SDMDllEnd();
        Install(nullptr);
    }

    // The counter holds starts less stops, so 1 means that the toolkit runs once. The new count,
    // being above zero, is returned as true.
    bool StartToolkit() override { return ++toolkitStarts; }
    void StopToolkit() override { --toolkitStarts; }
    void ShowMessage(const String&, const String& title) override { messages.push_back(title); }
    void ServerLost(void* handle) override { lost.push_back(handle); }
    bool IsLionDriver() override { return isDriver; }

    void PostToMainThread(std::function<void()> task) override
    {
        const std::lock_guard lock(m_mutex);
        m_tasks.push_back(std::move(task));
    }

    /// The event loop, until the condition holds.
    bool RunUntil(const std::function<bool()>& condition)
    {
        // Posted tasks run before each look at the condition, which may depend on one of them.
        return Eventually([&] {
            RunPosted();
            return condition();
        });
    }

    size_t RunPosted()
    {
        std::unique_lock lock(m_mutex);
        const auto tasks = std::exchange(m_tasks, {});
        // Tasks run without the lock, since one that posts another would otherwise wait for the
        // mutex its own thread holds. What it posts stays for the next call.
        lock.unlock();
        for (const auto& task : tasks)
            task();
        return tasks.size();
    }

    std::atomic<int> toolkitStarts{0};
    std::atomic<bool> isDriver{false};
    Strings messages;
    std::vector<void*> lost;

private:
    std::mutex m_mutex;
    std::vector<std::function<void()>> m_tasks;
};

class ServerTest : public testing::Test
{
protected:
    // Declared before the host and so destroyed after it: the shutdown in the host's destructor
    // still has a server to talk to.
    SampleServer server;
    TestHost host;
};

class ConnectedTest : public ServerTest
{
protected:
    // A fatal failure here keeps the test body from running on a session that did not open.
    void SetUp() override { ASSERT_EQ(session.result, SDM_OK); }

    // Must stay above the next two members, which are initialised from it.
    TestSession session;
    const SDMFuncList& table = session.table;
    void* const owner = session.handle;
};

inline String Value(const SDMList& list, const String& key)
{
    return StrUtl::GetValue(ToKeyValues(list.get()), key);
}

inline Strings Keys(const KeyValues& pairs)
{
    Strings keys;
    StrUtl::GetStringArray(pairs, keys, false);
    return keys;
}
