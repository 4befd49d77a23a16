// All that the library keeps between calls: the open servers, the ten slots for UI sessions, the language.
// The exported functions work through this one object, and the layers below know it as their LibraryServices.
//
//   Topic                                 Source file                 Work done by
//   Servers, slots, running the window    JPCtrlData.cpp              JPServerManager, JPLanguage
//   The embedded view, summaries          JPCtrlData_Views.cpp
//   Which classes the windows are         JPCtrlData_Windows.cpp
//
// For the host's main thread. A "handle" names a server; a "host parent" is what a host has passed as its
// window. A window runs the host's events, so the host may call again from within: what is in use then is not
// deleted.
#pragma once

#include "JPLanguage.h"
#include "JPServerManager.h"
#include "jp/jobproperties/dllapi1_1/HostServices.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"

#include <array>
#include <vyxjp/jptypes.h>

#include <wx/weakref.h>
#include <wx/window.h>

constexpr int kNoSlot = -1;

class JPCtrlData : public LibraryServices
{
public:
    static constexpr int kSlotCount = 10;

    JPCtrlData();
    ~JPCtrlData() override;

    // ------------------------------------------------------------------ Servers (JPCtrlData.cpp)

    /// The toolkit runs from the first server's coming to the last one's going.
    void* AddServer(const SDMFuncList* table);
    /// Reads all that its table knows.
    bool LoadServer(void* handle);
    /// What AddServer registers with a host's own table.
    static long ServerDataCallback(void* handle, const wchar_t* document);
    JPServer* GetServer(void* handle) const { return m_servers.GetServer(handle); }
    /// Those that read from this session of the server data manager.
    std::vector<JPServer*> GetServersOf(const void* owner) const { return m_servers.GetServersOf(owner); }
    /// From any thread.
    void SetDeviceMessagesOf(const void* owner, const wchar_t* status, const wchar_t* error)
    {
        m_servers.SetDeviceMessagesOf(owner, status, error);
    }
    /// With its UI sessions. False, and nothing done, while one of them is in use.
    bool DeleteServer(void* handle);
    /// Undoes what the first server has started; while there is one, that is left to the last.
    void StopToolkit();
    void setDisConnectServer(void* handle);
    /// -1 for a handle that names no server.
    long GetLastJPError(void* handle) const;
    void SetLastJPError(void* handle, long error);
    /// Tells the user and ends the dialogs of the server behind that session of the server data manager. An
    /// embedded view stays: its settings go to the driver, which needs no server to keep them.
    void ServerLost(const void* owner);

    // ------------------------------------------------------------------ Slots

    /// The first free slot, or kNoSlot.
    int GetNewUISessionID() const;
    /// Loads the server's new jobs, which are taken also when it fails. kNoSlot when the server is none or
    /// has failed to load, when it does not know the printer, and when all slots are taken. `info` may be
    /// null.
    int OpenUISession(void* handle, const JPUIInfo* info, JPUIScope scope)
    {
        return OpenUISessionIn(GetNewUISessionID(), handle, info, scope);
    }
    /// Jobs that were added since the session began take the place of its own. False, and nothing done, while
    /// it is in use.
    bool TakeNewJobs(int slot);
    /// False, and nothing done, while the session is in use.
    bool DeleteUISession(int slot);
    /// That of the open window, else the first that is no summary's; null when there is none.
    JPUISession* GetUISessionFromServer(void* handle) const;

    /// The toolkit's window for a host parent, for as long as the slot's session lasts.
    wxWindow* AdoptParent(int slot, void* hostParent);

    /// Marks a slot's session as in use. Meanwhile the library speaks the language of its server.
    class SlotUse
    {
    public:
        SlotUse(JPCtrlData& data, int slot)
            : m_data(data), m_slot(slot), m_outer(std::exchange(data.m_innermostUse, this))
        {
            ++m_data.m_slots.at(m_slot).users;
            m_data.SpeakAsInUse();
        }
        ~SlotUse()
        {
            --m_data.m_slots[m_slot].users;
            m_data.m_innermostUse = m_outer;
            m_data.SpeakAsInUse();
        }
        SlotUse(const SlotUse&) = delete;
        SlotUse& operator=(const SlotUse&) = delete;

    private:
        friend JPCtrlData;
        JPCtrlData& m_data;
        const int m_slot;
        const SlotUse* const m_outer;
    };

    // ------------------------------------------------------------------ Running the window

    /// A session of its own for one run of the window, or for setting `initialSettings` in place of that.
    /// None when there could be no session or no window, or when the settings could not be kept.
    std::optional<JPRETURN_CODE> OpenUI(void* handle, const JPUIInfo* info, JPUIScope scope, void* hostParent,
                                        const SDMKeyValueList* initialSettings);
    /// True when one of the settings is constrained or, with `show`, when the user has accepted them.
    bool HandleConstraints(void* handle, void* hostParent, JPUIScope scope, const SDMKeyValueList& settings,
                           int job, bool show);
    /// Tells the host of the user's changes. The session is in use meanwhile.
    void RegisterNotificationList(int slot, JPNotificationList* list);
    /// Into the server's open window.
    bool JPSetJobControlsSettings(void* handle, const SDMKeyValueList* settings);

    // ------------------------------------------------------------------ The embedded view, summaries
    // (JPCtrlData_Views.cpp)

    bool CreateDrvUI(void* handle, const JPUIInfo* info, JPUIScope scope, void* hostParent,
                     JPRETURN_CODE& code);
    bool SaveDrvUI();
    /// False, and nothing done, while the view is in use.
    bool DestroyDrvUI() { return DeleteUISession(m_driverSlot); }

    /// Of the host's groups, or with null of the server's first job. Null when there can be none.
    wxWindow* CreateSummaryUI(void* handle, void* hostParent, const JPUIInfo* info, JPUIScope scope,
                              const SDMKeyValueList* groups);
    bool UpdateSummaryUI(void* handle, const void* summary, const SDMKeyValueList* settings);
    bool DeleteSummaryUI(const void* summary);

    // ------------------------------------------------------------------ LibraryServices

    void InitLanguage(eLanguage language) override { m_language.Init(language); }
    wxLanguage GetLanguage() const override { return m_language.Get(); }
    String GetLanguageShortName() const override { return m_language.GetShortName(); }
    String GetDataFolder() override;
    DeviceStatusCallback GetDeviceStatusCallback() const override;
    JPUISession* GetUISession(int slot) override;

    // (JPCtrlData_Windows.cpp)
    SessionWindow* MakeWindow(const WindowRequest& request) override;
    wxWindow* MakeSummary(int slot, wxWindow* parent, const std::vector<SummaryGroup>& groups) override;

private:
    struct Slot {
        std::unique_ptr<JPUISession> session;
        int users = 0;
        /// Its window was ended for that, which is not the user's Cancel.
        bool serverLost = false;
        std::vector<wxWindowHandleHolder> parents;
        /// The host's, and what stands between it and the session.
        JPNotificationList* observer = nullptr;
        JPNotificationList relay{};
        /// The host may destroy a summary with its own window, and still names it by its address.
        wxWeakRef<wxWindow> summary;
        const void* summaryAddress = nullptr;
    };

    /// For a window that MakeSummary has made; the keys are its labels, or keywords without "*".
    static bool UpdateSummary(wxWindow& summary, const KeyValues& settings);
    /// The first that runs, for a session whose main window is hidden; null for none.
    static wxWindow* FindDialog(int slot);
    /// With those over it.
    static void CancelDialogs(wxWindow& first);

    /// The window that runs, or the embedded view, keeps its language whatever has been opened beside it.
    void SpeakAsInUse();
    int OpenUISessionIn(int slot, void* handle, const JPUIInfo* info, JPUIScope scope);
    std::vector<int> GetSlotsOf(const JPServer* server) const;
    bool IsInUse(int slot) const;
    int GetSlotOfSummary(const void* summary) const;
    /// For a window inside the host's container.
    wxWindow* AdoptView(int slot, void* hostParent);
    bool IsParentInUse(const void* hostParent) const;
    JPRETURN_CODE RunUI(int slot, const JPUIInfo* info, void* hostParent,
                        const SDMKeyValueList* initialSettings);

    JPServerManager m_servers;
    std::array<Slot, kSlotCount> m_slots;
    int m_driverSlot = kNoSlot;
    const SlotUse* m_innermostUse = nullptr;
    JPLanguage m_language;
    bool m_toolkitStarted = false;
};

/// The one object. It is never destroyed: when the process ends, the toolkit may have gone before it.
JPCtrlData& GetGlobalData();

/// "Inch", "MM" or "Point".
String GetUnitFromFlag(JPJOBFLAGS flags);

/// The groups of a host's list: a header, its rows, and a pair of two empty texts that closes it.
std::vector<SummaryGroup> ReadSummaryGroups(const KeyValues& list);
