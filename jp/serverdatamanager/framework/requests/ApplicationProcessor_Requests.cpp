// The requests that run in the background.
#include "ApplicationProcessor.h"
#include "RequestNames.h"
#include "jp/serverdatamanager/framework/link/CComm_Lumetra.h"

namespace vyx_ap_internal_framework
{
namespace
{
template <class Record>
std::unique_ptr<CDataTransaction> Lend(Record& record)
{
    return std::make_unique<CDataTransGeneric<Record>>(record);
}
}  // namespace

void CApplicationProcessor::InitializeFunctorsForLumetraProtocol()
{
    using Link = CComm_Lumetra;
    const auto bind = [link = m_pComm.get()](long (Link::*step)(CUserRequest&)) -> RequestFunctor {
        return [link, step](CUserRequest& request) { return (link->*step)(request); };
    };
    const auto add = [&](const wchar_t* name, RequestFunctor transaction, RequestOptions options = {}) {
        m_mapFunctors[name] = {{std::move(transaction), bind(&Link::CheckActionProgress),
                                bind(&Link::TransactionProgressCalculation)},
                               std::move(options)};
    };
    RequestOptions connection, jobAction;
    connection.turn = RequestOptions::kConnections;
    jobAction.turn = RequestOptions::kJobActions;
    // The user was told that the job will be printed.
    jobAction.mustRun = true;

    add(FUNC_NAME_AddDataSrc, bind(&Link::AddDataSrcTransaction), connection);
    add(FUNC_NAME_Connect, bind(&Link::ConnectTransaction), connection);
    add(FUNC_NAME_Disconnect, bind(&Link::DisconnectTransaction), connection);
    add(FUNC_NAME_PerformJobAction, bind(&Link::GetJobActionTransaction), jobAction);
    add(FUNC_NAME_ReadDisplayStringFromDataSrc, bind(&Link::ReadDisplayStringFromDataSrcTransaction));
    add(FUNC_NAME_GetPPDFile, bind(&Link::GetPPDFileTransaction));
    add(FUNC_NAME_GetJSONFile, bind(&Link::GetJSONFileTransaction));
    add(FUNC_NAME_GetDeviceKeys, bind(&Link::GetDeviceKeysTransaction));
    add(FUNC_NAME_GetKeysOptionsOutsidePPD, bind(&Link::GetKeysOptionsOutsidePPDTransaction));
    add(FUNC_NAME_GetKeysDefaultValues, bind(&Link::GetKeysDefaultValuesTransaction));
}

long CApplicationProcessor::AddRequest(const String& name, std::shared_ptr<CUserRequest> request,
                                       const String& server)
{
    if (!m_pComm) return kNotInitialized;
    if (!request) return kNullParameter;
    const auto kind = m_mapFunctors.find(name);
    if (kind == m_mapFunctors.end()) return kUnknownRequest;
    static_cast<CUserRequestFunctors&>(*request) = kind->second.functors;
    request->m_strDataSource = server;
    return m_pRequestQueue->Add(std::move(request), kind->second.options);
}

long CApplicationProcessor::Request(const String& name, const String& server,
                                    std::unique_ptr<CDataTransaction> payload, bool wait)
{
    auto request = std::make_shared<CUserRequest>();
    request->m_pData = std::move(payload);
    return GetResult(AddRequest(name, std::move(request), server), wait);
}

long CApplicationProcessor::GetRequestProgress(long id)
{
    return m_pComm ? m_pRequestQueue->GetProgress(id) : kNotInitialized;
}

long CApplicationProcessor::GetResult(long id, bool wait)
{
    if (id < 1 || !wait) return id;
    return m_pComm ? m_pRequestQueue->Wait(id) : kNotInitialized;
}

long CApplicationProcessor::CancelRequest(long id)
{
    return m_pComm ? m_pRequestQueue->Cancel(id) : kNotInitialized;
}

long CApplicationProcessor::GetPPDFile(const String& server, const CPPDFileSelectionRule& rule, bool wait)
{
    return Request(FUNC_NAME_GetPPDFile, server, std::make_unique<CDataTransFileTransfer>(rule), wait);
}

long CApplicationProcessor::GetJSONFile(const String& server, const String& remotePath,
                                        const String& localPath, bool wait)
{
    auto payload = std::make_unique<CDataTransFTFileTransfer>();
    payload->m_strRemotePath = remotePath;
    payload->m_strLocalPath = localPath;
    return Request(FUNC_NAME_GetJSONFile, server, std::move(payload), wait);
}

long CApplicationProcessor::ReadDisplayStringFromDataSrc(const String& server, const String& context,
                                                         const String& key, String& text)
{
    DisplayStringQuery query{Utf8(context), Utf8(key), {}};
    const long result = Request(FUNC_NAME_ReadDisplayStringFromDataSrc, server, Lend(query), true);
    if (result == kSuccess) text = Wide(query.answer);
    return result;
}

long CApplicationProcessor::GetDeviceKeys(const String& server, CDataDeviceKeys& keys, bool wait)
{
    return Request(FUNC_NAME_GetDeviceKeys, server, Lend(keys), wait);
}

long CApplicationProcessor::GetKeysOptionsOutsidePPD(const String& server, CDataDeviceKeys& keys, bool wait)
{
    return Request(FUNC_NAME_GetKeysOptionsOutsidePPD, server, Lend(keys), wait);
}

long CApplicationProcessor::GetKeysDefaultValues(const String& server, CDataDeviceKeysDefaultValues& defaults,
                                                 bool wait)
{
    return Request(FUNC_NAME_GetKeysDefaultValues, server, Lend(defaults), wait);
}

long CApplicationProcessor::PerformJobsAction(const String& server, const Strings& jobs, enumJobAction action,
                                              bool wait)
{
    if (!m_pComm) return kNotInitialized;
    if (wait) return m_pComm->BlockPerformJobsAction(server, jobs, action);

    const long id = PerformJobsAsyncAction(server, jobs, action);
    if (id < 1) return id;
    m_pRequestQueue->Forget(id);
    return kSuccess;
}

long CApplicationProcessor::PerformJobAction(const String& server, const String& job, enumJobAction action,
                                             bool wait)
{
    return PerformJobsAction(server, {job}, action, wait);
}

long CApplicationProcessor::PerformJobsAsyncAction(const String& server, const Strings& jobs,
                                                   enumJobAction action)
{
    auto payload = std::make_unique<CDataJobPerformAction>();
    if (m_pComm) {
        // The request connects as a trusted client, and must not act for somebody who has not logged in.
        const auto connection = m_pComm->GetLumetraServerHandle(server);
        if (!connection) return kDataSourceNotFound;
        payload->m_sUser = Narrow(connection->userName);
    }
    payload->m_vecJobIDs = Utf8List(jobs);
    payload->m_nAction = action;
    return Request(FUNC_NAME_PerformJobAction, server, std::move(payload), false);
}
}  // namespace vyx_ap_internal_framework
