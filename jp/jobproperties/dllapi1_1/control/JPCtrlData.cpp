#include "JPCtrlData.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/dllapi1_1/QZwxInit.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/platform/Folders.h"
#include "jp/platform/gtk/HostWindow.h"
#include "jp/platform/gtk/Toolkit.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <wx/app.h>
#include <wx/filename.h>
#include <wx/msgdlg.h>
#include <wx/scopeguard.h>

using vyx_ap_internal_framework::Interruption;

namespace
{
constexpr std::chrono::seconds kLongestSilence{10};

/// A job may name a printer that its server does not have.
void TellOfMissingModel()
{
    if (!wxTheApp) return;
    wxMessageBox(
        UILanguageManager::Localize(L"Either controller failed to create or Dynamic data is corrupt"),
        UILanguageManager::Localize(L"JP failed to start UI"));
}
}  // namespace

JPCtrlData& GetGlobalData()
{
    static JPCtrlData& data = *new JPCtrlData;
    return data;
}

String GetUnitFromFlag(JPJOBFLAGS flags)
{
    switch (flags & JP_JOB_UNIT_MASK) {
        case JP_JOB_UNIT_INCH:
            return L"Inch";
        case JP_JOB_UNIT_MM:
            return L"MM";
        default:
            return L"Point";
    }
}

JPCtrlData::JPCtrlData()
{
    Install(this);
}

JPCtrlData::~JPCtrlData() = default;

// ---------------------------------------------------------------------- Servers

void* JPCtrlData::AddServer(const SDMFuncList* table)
{
    if (!std::exchange(m_toolkitStarted, true)) InitDLL(nullptr);
    return m_servers.AddServer(table, &ServerDataCallback);
}

bool JPCtrlData::LoadServer(void* handle)
{
    wxON_BLOCK_EXIT_THIS0(JPCtrlData::SpeakAsInUse);
    // The host stands still meanwhile. Without what a silent server has left out, the models would be wrong.
    bool silent = false;
    const Interruption interruption([&] { return silent |= Interruption::GetSilence() >= kLongestSilence; });
    const bool loaded = GetServer(handle)->GetData();
    if (silent) SetLastJPError(handle, kErrorLoadingFailed);
    return loaded && !silent;
}

bool JPCtrlData::DeleteServer(void* handle)
{
    const JPServer* server = GetServer(handle);
    if (!server) return true;
    const std::vector<int> slots = GetSlotsOf(server);
    const auto inUse = [this](int slot) { return IsInUse(slot); };
    if (server->IsBusy() || std::any_of(slots.begin(), slots.end(), inUse)) return false;

    for (const int slot : slots)
        DeleteUISession(slot);
    m_servers.DeleteServer(handle);
    StopToolkit();
    return true;
}

void JPCtrlData::StopToolkit()
{
    if (!m_servers.IsEmpty() || !std::exchange(m_toolkitStarted, false)) return;
    m_language.Release();
    CleanDLL();
}

void JPCtrlData::setDisConnectServer(void* handle)
{
    for (const int slot : GetSlotsOf(GetServer(handle)))
        m_slots[slot].session->setDisConnectServer();
}

long JPCtrlData::GetLastJPError(void* handle) const
{
    const JPServer* server = GetServer(handle);
    return server ? server->m_lLastJPError : -1;
}

void JPCtrlData::SetLastJPError(void* handle, long error)
{
    if (JPServer* server = GetServer(handle)) server->m_lLastJPError = error;
}

void JPCtrlData::ServerLost(const void* owner)
{
    const std::vector<JPServer*> servers = GetServersOf(owner);
    for (int slot = 0; slot < kSlotCount; slot++) {
        // Asked each time: the message before may have let the host end this one.
        const JPUISession* session = GetUISession(slot);
        if (!session || session->GetUiType().embedded ||
            std::find(servers.begin(), servers.end(), &session->GetServer()) == servers.end())
            continue;
        const bool hasMainWindow = session->GetMainUI().IsOnScreen();
        wxWindow* const window = hasMainWindow
                                     ? wxGetTopLevelParent(dynamic_cast<wxWindow*>(&session->GetMainUI()))
                                     : FindDialog(slot);
        if (!hasMainWindow && !window) continue;
        const SlotUse use(*this, slot);
        m_slots[slot].serverLost = true;
        wxMessageBox(UILanguageManager::Localize(L"Job Properties lost the Vexon Server connection.\nThe "
                                                 L"application will now exit without saving changes."),
                     UILanguageManager::Localize(L"Job Properties"), wxOK | wxICON_ERROR, window);
        if (hasMainWindow)
            session->GetMainUI().EndForLostServer();
        else
            CancelDialogs(*window);
    }
}

long JPCtrlData::ServerDataCallback(void* handle, const wchar_t* document)
{
    if (JPServer* server = GetGlobalData().GetServer(handle)) server->m_strNewServerData = String(document);
    return 0;
}

LibraryServices::DeviceStatusCallback JPCtrlData::GetDeviceStatusCallback() const
{
    return [](void* handle, const wchar_t* status, const wchar_t* error) -> long {
        GetGlobalData().m_servers.SetDeviceMessages(handle, status, error);
        return 0;
    };
}

String JPCtrlData::GetDataFolder()
{
    const String folder = platform::DataFolder() + "/JPData";
    wxFileName::Mkdir(folder, wxS_IRUSR | wxS_IWUSR | wxS_IXUSR, wxPATH_MKDIR_FULL);
    return folder;
}

// ---------------------------------------------------------------------- Slots

int JPCtrlData::GetNewUISessionID() const
{
    for (int slot = 0; slot < kSlotCount; slot++)
        if (!m_slots[slot].session) return slot;
    return kNoSlot;
}

JPUISession* JPCtrlData::GetUISession(int slot)
{
    return slot >= 0 && slot < kSlotCount ? m_slots[slot].session.get() : nullptr;
}

std::vector<int> JPCtrlData::GetSlotsOf(const JPServer* server) const
{
    std::vector<int> slots;
    for (int slot = 0; slot < kSlotCount; slot++)
        if (m_slots[slot].session && &m_slots[slot].session->GetServer() == server) slots.push_back(slot);
    return slots;
}

JPUISession* JPCtrlData::GetUISessionFromServer(void* handle) const
{
    JPUISession* first = nullptr;
    for (const int slot : GetSlotsOf(GetServer(handle))) {
        if (m_slots[slot].summaryAddress) continue;
        JPUISession* session = m_slots[slot].session.get();
        // The host's single dialogs have a window too, which stays hidden.
        if (session->GetUIManager().HasMainUI() && !session->GetJobManager().m_bPICUI) return session;
        if (!first) first = session;
    }
    return first;
}

void JPCtrlData::SpeakAsInUse()
{
    if (const JPUISession* session = GetUISession(m_innermostUse ? m_innermostUse->m_slot : m_driverSlot))
        InitLanguage(session->GetServer().m_Language);
}

int JPCtrlData::OpenUISessionIn(int slot, void* handle, const JPUIInfo* info, JPUIScope scope)
{
#ifdef NDEBUG
    wxDisableAsserts();  // their dialog is for developers
#endif
    JPServer* server = GetServer(handle);
    if (!server) return kNoSlot;
    JobList jobs = server->TakeJobs();
    if (server->m_lLastJPError != 0 || slot == kNoSlot) return kNoSlot;

    // Another server, with another language, may have been opened since this one.
    InitLanguage(server->m_Language);
    wxON_BLOCK_EXIT_THIS0(JPCtrlData::SpeakAsInUse);
    m_slots[slot].session = JPUISession::Create(*server, scope, std::move(jobs));
    JPUISession* session = GetUISession(slot);
    if (!session) {
        TellOfMissingModel();
        return kNoSlot;
    }
    session->m_sessionId = slot;
    try {
        // The host is told of new data from the server, and may call from there.
        const SlotUse use(*this, slot);
        session->SetDefaultUnit(GetUnitFromFlag(info ? info->jobFlags : 0));
        session->SetUIData();
    } catch (...) {
        DeleteUISession(slot);
        throw;
    }
    return slot;
}

bool JPCtrlData::TakeNewJobs(int slot)
{
    JPServer& server = m_slots.at(slot).session->GetServer();
    if (!server.HasNewJobs()) return true;
    return DeleteUISession(slot) &&
           OpenUISessionIn(slot, server.m_hServer, nullptr, JP_SCOPE_APPLICATION) == slot;
}

bool JPCtrlData::IsInUse(int slot) const
{
    if (m_slots[slot].users > 0) return true;
    // The user opens the dialogs of an embedded view while no call of the host is at work.
    auto* view =
        slot == m_driverSlot ? dynamic_cast<wxWindow*>(&m_slots[slot].session->GetMainUI()) : nullptr;
    return view && platform::WaitsForDialog(*view);
}

bool JPCtrlData::DeleteUISession(int index)
{
    if (!GetUISession(index)) return true;
    if (IsInUse(index)) return false;
    Slot& slot = m_slots[index];

    // Windows look their session up by its slot until they are gone.
    {
        const SlotUse use(*this, index);
        delete slot.summary.get();
        slot.session->EndUI();
    }
    slot.session.reset();
    slot.summaryAddress = nullptr;
    slot.serverLost = false;
    if (m_driverSlot == index) m_driverSlot = kNoSlot;
    for (wxWindowHandleHolder& parent : std::exchange(slot.parents, {}))
        if (!IsParentInUse(parent.m_view)) parent.CleanupHandle();
    return true;
}

wxWindow* JPCtrlData::AdoptParent(int slot, void* hostParent)
{
    wxWindowHandleHolder holder;
    holder.m_ownsWindow = true;
    wxWindow* window = holder.SetupHandle(hostParent, false, *wxCLASSINFO(wxWindow));

    std::vector<wxWindowHandleHolder>& parents = m_slots.at(slot).parents;
    const auto same = [&](const wxWindowHandleHolder& other) { return other.m_view == hostParent; };
    if (hostParent && std::none_of(parents.begin(), parents.end(), same)) parents.push_back(holder);
    return window;
}

wxWindow* JPCtrlData::AdoptView(int slot, void* hostParent)
{
    return hostParent && AdoptParent(slot, hostParent) ? platform::HostView(hostParent) : nullptr;
}

bool JPCtrlData::IsParentInUse(const void* hostParent) const
{
    for (const Slot& slot : m_slots)
        for (const wxWindowHandleHolder& parent : slot.parents)
            if (parent.m_view == hostParent) return true;
    return false;
}

// ---------------------------------------------------------------------- Running the window

JPRETURN_CODE JPCtrlData::RunUI(int slot, const JPUIInfo* info, void* hostParent,
                                const SDMKeyValueList* initialSettings)
{
    const SlotUse use(*this, slot);
    JPUISession& session = *GetUISession(slot);
    wxWindow* parent =
        session.GetUiType().embedded ? AdoptView(slot, hostParent) : AdoptParent(slot, hostParent);
    return session.CreateUIs(slot, info, parent, GetLanguage(), initialSettings);
}

std::optional<JPRETURN_CODE> JPCtrlData::OpenUI(void* handle, const JPUIInfo* info, JPUIScope scope,
                                                void* hostParent, const SDMKeyValueList* initialSettings)
{
    const int slot = OpenUISession(handle, info, scope);
    if (slot == kNoSlot) return std::nullopt;
    wxON_BLOCK_EXIT_THIS1(JPCtrlData::DeleteUISession, slot);

    const JPRETURN_CODE code = RunUI(slot, info, hostParent, initialSettings);
    const bool failed = GetUISession(slot)->HasFailed() || m_slots[slot].serverLost;
    if (code == JP_RETURN_CANCELLED && failed) return std::nullopt;
    return code;
}

bool JPCtrlData::HandleConstraints(void* handle, void* hostParent, JPUIScope scope,
                                   const SDMKeyValueList& settings, int job, bool show)
{
    if (show) return OpenUI(handle, nullptr, scope, hostParent, &settings) == JP_RETURN_SAVED;
    JPServer* server = GetServer(handle);
    const SDMKeyValue* const first = settings.pKeyValues;
    return server && std::any_of(first, first + settings.ulCount, [&](const SDMKeyValue& setting) {
               return server->IsKeyValueConstrained(scope, &setting, job);
           });
}

void JPCtrlData::RegisterNotificationList(int slot, JPNotificationList* list)
{
    Slot& place = m_slots.at(slot);
    place.observer = list;
    place.relay = {&place, [](void* user, bool changed, SDMKeyValueList* settings) {
                       Slot& from = *static_cast<Slot*>(user);
                       const JPNotificationList host = *from.observer;
                       if (!host.pfnSettingsChanged) return SDMFree(settings);
                       ++from.users;
                       host.pfnSettingsChanged(host.pUserData, changed, settings);
                       --from.users;
                   }};
    place.session->RegisterNotificationList(list ? &place.relay : nullptr);
}

bool JPCtrlData::JPSetJobControlsSettings(void* handle, const SDMKeyValueList* list)
{
    JPUISession* session = GetUISessionFromServer(handle);
    if (!session) return false;
    KeyValues settings = ToKeyValues(list);
    AddStars(settings);
    settings = session->TakeHostsList(session->GetSelectedJobs(), std::move(settings));
    if (session->GetUiType().embedded) {
        session->SetCustomDocumentSizeOption(settings, false);
        session->GetModel().ConvertPCMIdtoPCFMId(settings);
    }
    const bool set = session->SetAllOrNone(settings);
    session->GetMainUI().UpdateUISettings();
    return set;
}
