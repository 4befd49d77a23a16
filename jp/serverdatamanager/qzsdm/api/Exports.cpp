// The functions of <vyxjp/sdm.h> and SDMInternal.h. They stand in one file so that the shared library, which
// calls only some of them itself, gets them all.
#include "Entry.h"
#include "FuncList.h"
#include "SDMInternal.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "jp/serverdatamanager/qzsdm/operations/Operations.h"

using namespace sdm;

namespace
{
/// False when the text is too long. A null one is empty.
template <size_t size>
bool SetField(char (&field)[size], const std::string& text)
{
    if (text.size() > size) return false;
    text.copy(field, size);
    return true;
}

template <size_t size>
bool SetField(char (&field)[size], const char* text)
{
    return SetField(field, std::string(text ? text : ""));
}
}  // namespace

// ---- The life of a session ----

long SDMAllocateFuncList(SDMFuncList** table)
{
    if (!table) return SDM_ERR_ARGUMENT;
    *table = new (std::nothrow) SDMFuncList{};
    return *table ? SDM_OK : SDM_ERR_MEMORY;
}

long SDMDeAllocateFuncList(SDMFuncList** table)
{
    if (!table || !*table) return SDM_ERR_ARGUMENT;
    delete std::exchange(*table, nullptr);
    return SDM_OK;
}

long SDMFreeFuncList(void* handle, SDMFuncList* table)
{
    if (!SessionList::Find(handle) || !table) return SDM_ERR_ARGUMENT;
    table->pOwner = handle;
    return SDM_OK;
}

long SDMBeginSession(const char* server, void** handle)
{
    if (!server || !handle) return SDM_ERR_ARGUMENT;
    *handle = nullptr;
    return Guarded([&] {
        SDMSettings settings{};
        if (!SetField(settings.szServer, server)) return SDM_ERR_ARGUMENT;
        const std::shared_ptr<CSDMToAP> session =
            SessionList::Add(SessionSettings(settings, CSDMData::kDriverScope));
        session->m_bStartedToolkit = SDMHostServices::Get().StartToolkit();
        *handle = session->Handle();
        return SDM_OK;
    });
}

long SDMConnect(void* handle, const SDMAppSettings* settings, const char* user, const char* password,
                SDMNBTicket* ticket)
{
    if (!settings) return SDM_ERR_ARGUMENT;
    // It would end the connection whose event is being told.
    if (SessionEvents::IsInDeviceCall()) return SDM_ERR_FAILED;
    return Guarded([&] {
        const std::shared_ptr<CSDMToAP> session = SessionList::Find(handle);
        if (!session) return SDM_ERR_ARGUMENT;
        SDMSettings all{};
        if (!SetField(all.szServer, session->Server().utf8_string()) || !SetField(all.szUser, user) ||
            !SetField(all.szPassword, password))
            return SDM_ERR_ARGUMENT;
        std::copy(std::begin(settings->szTempPath), std::end(settings->szTempPath), all.szTempPath);
        std::copy(std::begin(settings->szLocale), std::end(settings->szLocale), all.szLocale);
        std::copy(std::begin(settings->szEncoding), std::end(settings->szEncoding), all.szEncoding);
        all.ulDataFlags = settings->ulDataFlags;
        all.ulTimeout = settings->ulTimeout;

        const SessionSettings& former = session->Settings();
        SessionSettings next(all, former.controlScope.wc_str());
        explicit_bzero(all.szPassword, sizeof all.szPassword);
        next.ppdFile = former.ppdFile;
        next.pddFile = former.pddFile;
        const auto renewed = SessionList::Renew(*session, std::move(next));
        if (!renewed->Server().empty())
            if (const long result = SessionList::StartProcessor(renewed->Settings())) return result;
        return renewed->SDMInitialize(ticket);
    });
}

long SDMEndSession(void* handle)
{
    return SDMTerminate(handle);
}

long SDMInitializeWithScope(SDMSettings* settings, SDMFuncList* table, SDMNBTicket* ticket, void** handle,
                            const wchar_t* controlScope)
{
    if (!settings || !handle) return SDM_ERR_ARGUMENT;
    *handle = nullptr;
    return Guarded([&] {
        const std::shared_ptr<CSDMToAP> session = SessionList::Add(SessionSettings(*settings, controlScope));
        *handle = session->Handle();
        session->m_bStartedToolkit = SDMHostServices::Get().StartToolkit();
        if (!session->Server().empty())
            if (const long result = SessionList::StartProcessor(session->Settings())) return result;
        if (table) SDMFillFuncList(*handle, *table);
        return session->SDMInitialize(ticket);
    });
}

long SDMInitialize(SDMSettings* settings, SDMFuncList* table, SDMNBTicket* ticket, void** handle)
{
    return SDMInitializeWithScope(settings, table, ticket, handle, CSDMData::kDriverScope);
}

long SDMWaitForConnection(void* handle, std::chrono::milliseconds limit)
{
    const std::shared_ptr<CSDMToAP> session = SessionList::Find(handle);
    return session ? session->WaitForConnection(limit) : SDM_ERR_ARGUMENT;
}

long SDMDisconnect(void* handle)
{
    return Guarded([handle] {
        const std::shared_ptr<CSDMToAP> session = SessionList::Find(handle);
        if (session) session->SDMDisconnect();
        return session ? SDM_OK : SDM_ERR_ARGUMENT;
    });
}

long SDMTerminate(void* handle)
{
    // The event that is being told belongs to the session's own connection.
    if (SessionEvents::IsInDeviceCall()) return SDM_ERR_FAILED;
    return Guarded([handle] { return SessionList::End(handle) ? SDM_OK : SDM_ERR_ARGUMENT; });
}

long SDMDllEnd()
{
    SessionList::EndProcessor();
    return SDM_OK;
}

long SDMDllEndEx()
{
    return SDMDllEnd();
}

// ---- Memory ----

long SDMAllocMemory(void* handle, void** block, unsigned long size)
{
    if (!SessionList::Find(handle) || !block || size == 0) return SDM_ERR_ARGUMENT;
    void* const memory = SDMAlloc(size, sdmMemPlain);
    if (!memory) return SDM_ERR_MEMORY;
    *block = memory;
    return SDM_OK;
}

long SDMFreeMemory(void* handle, void** block)
{
    // Blocks outlive their session, so the handle of one that has ended will do.
    if (!handle || !block) return SDM_ERR_ARGUMENT;
    SDMFree(*block);
    return SDM_OK;
}

// ---- The session and its server ----

long SDMSetUserData(void* handle, void* data)
{
    return Entry<SetUserData, kNoGate>::Call(handle, data);
}

long SDMGetUserData(void* handle, void** data)
{
    return Entry<GetUserData, kNoGate>::Call(handle, data);
}

long SDMGetServerIp(void* handle, wchar_t** address)
{
    return Entry<GetServerIp, kNoGate>::Call(handle, address);
}

long SDMGetServerConnectionXML(void* handle, wchar_t** document)
{
    return Entry<GetServerConnectionXML, kNoGate>::Call(handle, document);
}

long SDMGetServerData(void* handle, wchar_t** document)
{
    return Entry<GetServerData>::Call(handle, document);
}

long SDMGetLumetraServerHandle(void* handle, void** serverHandle)
{
    return Entry<GetLumetraServerHandle, kClears | kRaw>::Call(handle, serverHandle);
}

long SDMGetServerFeatureValue(void* handle, const wchar_t* feature, wchar_t** value)
{
    return Entry<GetServerFeatureValue, kNoGate>::Call(handle, feature, value);
}

long SDMGetServerInfo(void* handle, JPSERVERINFO item, wchar_t** text)
{
    return Entry<GetServerInfo, kTruth>::Call(handle, item, text);
}

long SDMGetServerFontEncoding(void* handle, int* encoding)
{
    return Entry<GetServerFontEncoding, kOwnChecks | kTruth>::Call(handle, encoding);
}

// ---- Jobs ----

long SDMGetServerJobList(void* handle, _SDMJobDataList** jobs, _JPWTicket*)
{
    return Entry<GetServerJobList, kUsual, SDM_ERR_NO_SESSION>::Call(handle, jobs);
}

long SDMGetJobProperties(void* handle, const char* job, SDMKeyValueList** settings)
{
    return Entry<GetJobProperties>::Call(handle, job, settings);
}

long SDMGetJobAttributes(void* handle, const char* job, int count, const wchar_t** keys,
                         SDMKeyValueList** out)
{
    return Entry<GetJobAttributes, kOwnChecks>::Call(handle, job, count, keys, out);
}

long SDMSaveJobProperties(void* handle, const wchar_t* job, SDMKeyValueList* settings)
{
    return Entry<PrintSave>::Call(handle, job, settings);
}

long sdmSetJobProperties(void* handle, const wchar_t* job, const KeyValues& settings)
{
    return Entry<SetJobProperties, kNoGate | kNullTexts>::Call(handle, job, settings);
}

long sdmPerformJobAction(void* handle, const wchar_t* job, enumSDMJobAction action)
{
    return Entry<PerformJobAction, kNullTexts>::Call(handle, job, action, true);
}

long sdmCopyFile(void* handle, const wchar_t* from, const wchar_t* to, bool upload)
{
    return Entry<CopyFile, kNoGate>::Call(handle, from, to, upload);
}

long SDMGetJobAttribute(void* handle, const wchar_t* job, const wchar_t* attribute, wchar_t** value,
                        wchar_t** shown)
{
    return Entry<GetJobAttribute>::Call(handle, job, attribute, value, shown);
}

long sdmGetJobAttribute(void* handle, const wchar_t* job, const wchar_t* attribute, wchar_t** value)
{
    return Entry<QueryJobAttribute, kNoGate>::Call(handle, job, attribute, value);
}

long sdmDownloadJob(void* handle, const KeyValues& parameters, wchar_t** newId)
{
    return Entry<DownloadJob, kOwnChecks>::Call(handle, parameters, newId);
}

// ---- Queues and virtual printers ----

long SDMGetQueueAttributes(void* handle, const wchar_t* queue, SDMKeyValueList** settings,
                           SDMKeyValueList** locked)
{
    return Entry<GetQueueAttributes, kClears | kRaw>::Call(handle, queue, settings, locked);
}

long SDMGetVPImposeTemplate(void* handle, const wchar_t* printer, SDMKeyValueList** out)
{
    return Entry<GetVPImposeTemplate, kNullTexts>::Call(handle, printer, out);
}

long sdmGetVirtualPrintersInfo(void* handle, const wchar_t* printer, SDMKeyValueList** settings,
                               SDMKeyValueList** imposeTemplate)
{
    return Entry<GetVirtualPrintersInfo, kNoGate | kOwnChecks>::Call(handle, printer, settings,
                                                                     imposeTemplate);
}
