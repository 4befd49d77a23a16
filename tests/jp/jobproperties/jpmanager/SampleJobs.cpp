/*
 * Connects to the sample server, gathers jobs on a JPServer object and opens sessions on them
 * without a window. Connect builds the connection, the function table and the server object in
 * that order, and Disconnect takes them down again. Jobs pass from FetchJob through AddJob into
 * the server object, and Open takes them from there into a session.
 */
#include "SampleJobs.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/serverdatamanager/qzsdm/api/SDMInternal.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <stdexcept>

namespace
{
template <size_t N>
void Set(char (&field)[N], const std::string& text)
{
    // Writes no terminator, so the field must be zeroed beforehand. Longer text is cut: a field of
    // 4 keeps "adm" of "admin".
    text.copy(field, N - 1);
}

long OnServerData(void* sample, const wchar_t* document)
{
    // Writes into the server object, so that object must exist whenever the callback can run.
    static_cast<SampleJobs*>(sample)->GetServer().m_strNewServerData = document;
    return 0;
}
}  // namespace

SampleJobs::SampleJobs(std::string address)
    : SampleServer(std::move(address)), services(Local("data").string())
{
    std::filesystem::create_directory(Local("data"));
}

SampleJobs::~SampleJobs()
{
    Disconnect();
}

void SampleJobs::Disconnect()
{
    // Does nothing without a connection; clearing the member below makes a second call harmless.
    if (!m_connection) return;
    // The connection ends before the server object goes, because OnServerData writes into that
    // object.
    SDMTerminate(std::exchange(m_connection, nullptr));
    m_server.reset();
    SDMDllEnd();
}

JPServer& SampleJobs::Connect(const SampleLogin& login)
{
    Disconnect();
    SDMSettings settings = {};
    ::Set(settings.szServer, Address());
    ::Set(settings.szUser, login.user);
    ::Set(settings.szLocale, login.locale);
    ::Set(settings.szPPDPath, login.description);
    settings.ulDataFlags = SDM_DATA_ALL & ~SDM_DATA_POLLING;
    m_table = {};
    m_table.nVersion = SDM_FUNCLIST_VERSION;
    const long result = SDMInitializeWithScope(
        &settings, &m_table, nullptr, &m_connection,
        login.scope == SCOPE_DRIVER ? CSDMData::kDriverScope : CSDMData::kApplicationScope);
    if (result != SDM_OK) throw std::runtime_error("no connection: " + std::to_string(result));

    // The object has to stand before the callback is registered.
    m_server = std::make_unique<JPServer>(this, &m_table);
    m_table.RegisterServerDataCallback(m_table.pOwner, OnServerData, this);
    if (!m_server->GetData()) throw std::runtime_error("the server's data does not load");
    return *m_server;
}

KeyValues SampleJobs::FetchJob(const std::string& id)
{
    if (!m_server) Connect();
    SDMList attributes;
    if (SDMGetJobProperties(m_connection, id.c_str(), attributes.Out()) != SDM_OK)
        throw std::runtime_error("no job " + id);
    return ToKeyValues(attributes.get());
}

void SampleJobs::AddJobs(const std::vector<std::string>& ids)
{
    for (const std::string& id : ids)
        AddJob(FetchJob(id));
}

void SampleJobs::AddJob(const KeyValues& attributes)
{
    if (!m_server) Connect();
    m_server->AddJob(0, MakeSDMList(attributes).get(), nullptr);
}

SampleJobs::Session SampleJobs::Open(JPUIScope scope)
{
    std::unique_ptr<JPUISession> session = JPUISession::Create(*m_server, scope, m_server->TakeJobs());
    if (!session) throw std::runtime_error("no model for the job's device");
    int slot = 0;
    // Takes the lowest gap: with 0 and 2 in use, the new session gets 1.
    while (services.sessions.count(slot))
        ++slot;
    // Registered before the set-up steps, so that GetUISession already finds the session during
    // them.
    services.sessions[slot] = session.get();
    session->m_sessionId = slot;
    session->SetDefaultUnit(L"Point");
    session->SetUIData();
    session->GetModel().LoadSelectedJobs();
    // The slot stays taken until the session is deleted.
    return Session(session.release(), [this, slot](JPUISession* ended) {
        ended->EndUI();
        delete ended;
        services.sessions.erase(slot);
    });
}

SampleJobs::Session SampleJobs::Open(const std::vector<std::string>& ids, JPUIScope scope)
{
    AddJobs(ids);
    return Open(scope);
}

KeyValues SampleJobs::GetOutgoing(int job) const
{
    return m_server->GetJobKeyValues(*m_server->GetJobs().at(job));
}

bool SampleJobs::Send()
{
    for (const auto& job : m_server->GetJobs())
        if (!m_server->SavePrintJob(*job, false, false)) return false;
    return true;
}
