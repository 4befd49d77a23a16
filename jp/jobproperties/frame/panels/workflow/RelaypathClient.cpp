/*
 * Loads the workflow server's client library at run time, logs in, and converts texts to and from
 * the local encoding around each call. The constructor does the loading and the login. The other
 * methods use the function pointers and the session without a test, so IsOpen must be true before
 * they are called. Return codes are ignored: results show in the session pointer, the id buffer,
 * the collected list or the file.
 */
#include "RelaypathClient.h"

#include "jp/core/StrFmt.h"
#include "jp/platform/Locale.h"
#include "jp/platform/PluginFiles.h"

#include <array>
#include <dlfcn.h>

namespace
{
using IdBuffer = std::array<char, kRLJobIdSize>;

// The calls below pass c_str() of this temporary, which lives until the call returns and no
// longer.
std::string Narrow(const String& text)
{
    return wxString2MBStr(text, platform::NarrowConv());
}

String Wide(const char* text)
{
    // A null text becomes an empty string.
    return wxString(text ? text : "", platform::NarrowConv());
}

String ReadId(IdBuffer& id)
{
    // Closes the text at index 255 in case the library has filled all 256 bytes.
    id.back() = '\0';
    return Wide(id.data());
}

long RelaypathEnumCallback(const RLWorkflow* record, void* list, unsigned long /*index*/,
                           unsigned long /*count*/)
{
    // Records without a name are left out, since the choice and the look-up go by name. The texts
    // are converted into strings of our own, so the list does not depend on the record afterwards.
    if (record && record->name && *record->name)
        static_cast<std::vector<Workflow>*>(list)->push_back(
            {Wide(record->name), Wide(record->folder), Wide(record->dataName)});
    return 0;
}
}  // namespace

RelaypathClient::RelaypathClient(const String& address, const String& user, const String& password)
{
    m_loaded = Load();
    if (m_loaded)
        m_openSession(Narrow(address).c_str(), Narrow(user).c_str(), Narrow(password).c_str(), "english",
                      &m_session, 0);
}

RelaypathClient::~RelaypathClient()
{
    // The session must be closed first, because the function that closes it lives in the module.
    if (m_session) m_closeSession(m_session);
    if (m_module) dlclose(m_module);
}

bool RelaypathClient::Load()
{
    const wxString path = platform::PluginFile("lib", "librl2client.so");
    m_module = dlopen(path.utf8_str(), RTLD_NOW | RTLD_LOCAL);
    if (!m_module) return false;
    platform::KeepLoaded(path);

    // Casts the symbol to the type of the member it fills. The chain below stops at the first
    // missing function and m_loaded stays false, so the constructor never calls through a null
    // pointer. The module stays open until the destructor.
    const auto lookUp = [this](const char* name, auto& function) {
        function = reinterpret_cast<std::remove_reference_t<decltype(function)>>(dlsym(m_module, name));
        return function != nullptr;
    };
    return lookUp("RLOpenSession", m_openSession) && lookUp("RLCloseSession", m_closeSession) &&
           lookUp("RLEnumNetworkPrinters", m_enumerate) &&
           lookUp("RLGetModulesForWorkflow_DIME", m_getModules) &&
           lookUp("RLGetWorkflowDataForJob_DIME", m_getJobData) &&
           lookUp("RLSetWorkflowDataForJob_DIME", m_setJobData) && lookUp("RLCreateNewJobEx", m_createJob) &&
           lookUp("RLDuplicateJob", m_duplicateJob) && lookUp("RLDeleteJob", m_deleteJob);
}

std::vector<Workflow> RelaypathClient::GetWorkflows() const
{
    std::vector<Workflow> workflows;
    m_enumerate(m_session, &RelaypathEnumCallback, &workflows);
    return workflows;
}

void RelaypathClient::GetModules(const String& dataName, const String& file) const
{
    m_getModules(m_session, Narrow(dataName).c_str(), Narrow(file).c_str(), 0);
}

void RelaypathClient::GetJobData(const String& jobId, const String& file) const
{
    m_getJobData(m_session, Narrow(jobId).c_str(), Narrow(file).c_str(), 0);
}

void RelaypathClient::SetJobData(const String& jobId, const String& file) const
{
    m_setJobData(m_session, Narrow(jobId).c_str(), Narrow(file).c_str());
}

String RelaypathClient::CreateJob(const String& jobId, const String& folder, const String& jobName,
                                  const String& file) const
{
    IdBuffer id{};
    // Copies at most 255 characters into the zeroed buffer, so the text is always ended; a longer
    // id is cut.
    Narrow(jobId).copy(id.data(), id.size() - 1);
    m_createJob(m_session, Narrow(folder).c_str(), Narrow(jobName).c_str(), Narrow(file).c_str(), id.data());
    return ReadId(id);
}

String RelaypathClient::DuplicateJob(const String& jobId, const String& folder, const String& file) const
{
    // Starts out empty, so a buffer the library leaves alone reads as an empty id, which the
    // caller takes for a failure.
    IdBuffer id{};
    m_duplicateJob(m_session, Narrow(jobId).c_str(), Narrow(folder).c_str(), Narrow(file).c_str(), id.data(),
                   1);
    return ReadId(id);
}

void RelaypathClient::DeleteJob(const String& jobId) const
{
    m_deleteJob(m_session, Narrow(jobId).c_str());
}
