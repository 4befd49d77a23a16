// What the server data manager needs of the layers above it. The library installs one object when it is
// loaded; without it sessions work all the same, but show nothing and deliver no polled data.
#pragma once

#include "jp/core/String.h"

#include <functional>
#include <vyxjp/sdm.h>

/// `handle` is always a session's handle, which is also the pOwner of its table.
class SDMHostServices
{
public:
    virtual ~SDMHostServices() = default;

    /// Called by SDMInitialize. Each session that was answered true calls StopToolkit once, when it ends.
    virtual bool StartToolkit() { return false; }
    virtual void StopToolkit() {}

    /// Called on any thread, and must not wait. The task may be dropped; it is harmless after its session's
    /// end.
    virtual void PostToMainThread(std::function<void()> /*task*/) {}

    /// A modal box with an OK button; called on the thread of SDMInitialize.
    virtual void ShowMessage(const String& /*text*/, const String& /*title*/) {}

    /// On the main thread, through PostToMainThread: the session has lost its server. If a window of that
    /// session is open, tell the user and end it.
    virtual void ServerLost(void* /*handle*/) {}

    /// The library runs inside a printer driver's dialog, as the folder that it lies in tells. Called on any
    /// thread.
    virtual bool IsLionDriver();

    /// New data of the session's server, beside the host's own callback and on its thread. `write` makes the
    /// document for a receiver that holds the paper catalog of that checksum, and so need not get it again.
    virtual void TakeServerData(void* /*handle*/, const std::function<wxString(long heldCatalog)>& /*write*/)
    {
    }
    /// As the host's own callback gets it, on the server's event thread.
    virtual void TakeDeviceStatus(void* /*handle*/, const wchar_t* /*first*/, const wchar_t* /*second*/) {}

    // The imposition slots of the table. The handle is that of a live session, and no text is null.
    virtual long ImposeCreateJob(void* /*handle*/, const wchar_t* /*job*/) { return SDM_ERR_ARGUMENT; }
    virtual long OpenImposeTemplateUI(void* /*handle*/, void* /*parent*/, int /*x*/, int /*y*/,
                                      int* /*selection*/, const wchar_t** /*texts*/, int /*unit*/)
    {
        return SDM_ERR_ARGUMENT;
    }
    virtual long OpenImposeUI(void* /*handle*/, void* /*parent*/, int /*mode*/, int /*unit*/)
    {
        return SDM_ERR_ARGUMENT;
    }
    virtual long EnumImposeTemplates(void* /*handle*/, const wchar_t* /*job*/,
                                     const wchar_t* /*logicalPrinter*/, SDMKeyValueList** /*templates*/)
    {
        return SDM_ERR_ARGUMENT;
    }
    virtual long SetImposeTemplate(void* /*handle*/, const wchar_t* /*job*/, const wchar_t* /*name*/)
    {
        return SDM_ERR_ARGUMENT;
    }
    virtual long UploadImposeFileToServer(void* /*handle*/, const wchar_t* /*job*/, const wchar_t* /*file*/)
    {
        return SDM_ERR_ARGUMENT;
    }
    virtual long ImposeCanModifyJob(void* /*handle*/, const wchar_t* /*job*/) { return SDM_ERR_ARGUMENT; }
    virtual long SetCustomTemplateFolder(void* /*handle*/, const wchar_t* /*job*/, const wchar_t* /*folder*/)
    {
        return SDM_ERR_ARGUMENT;
    }
    /// SDM_OK when it is. The handle is not checked.
    virtual long IsImposeInstalled(void* /*handle*/) { return SDM_ERR_FAILED; }

    /// The object stays the caller's and must outlive every session. Null removes it.
    static void Install(SDMHostServices* services);
    static SDMHostServices& Get();
};
