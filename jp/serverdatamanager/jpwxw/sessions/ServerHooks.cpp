/*
 * Answers the requests of the server data manager through one object that InstallServerHooks
 * registers. Imposition requests look up the host session that holds the sdm handle and go on to
 * its ImposeBridge, while server data and device messages go to the global data of the servers. A
 * locked count of toolkit starts decides whether a thread may still post work to the application
 * object.
 */
#include "ServerHooks.h"

#include "CJPWServer.h"
#include "HostSessions.h"
#include "jp/jobproperties/dllapi1_1/QZwxInit.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/jpwxw/impose/ImposeDll.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <wx/app.h>
#include <wx/msgdlg.h>

namespace
{
/// Only the sessions of the JPW2 family have the plug-in.
template <typename Request>
long OnSessionOf(void* sdm, Request request)
{
    // A null handle, an unknown one and a session of another class all end as a null pointer here,
    // and so as SDM_ERR_ARGUMENT.
    const auto session = dynamic_cast<CJPWServer*>(HostSessions::FindBySDM(sdm));
    return session ? request(*session) : SDM_ERR_ARGUMENT;
}

class ServerHooks : public SDMHostServices
{
public:
    bool StartToolkit() override
    {
        bool started = false;
        const wxLogNull quiet;  // to have no display is no error here
        QZwxInit(nullptr, started);
        // Taken only after QZwxInit has returned, so that no other thread sees a start counted
        // before the application object is there.
        const std::lock_guard lock(m_lock);
        // Adds one or nothing: a start that answered false must not be paired with StopToolkit.
        m_starts += started;
        return started;
    }

    void StopToolkit() override
    {
        {
            // Counted down before the toolkit goes, so that other threads stop posting in time.
            // The lock is free again before QZwxTerminate, or a task posted during the shutdown
            // would wait on it forever.
            const std::lock_guard lock(m_lock);
            --m_starts;
        }
        QZwxTerminate(true);
    }

    void PostToMainThread(std::function<void()> task) override
    {
        const std::lock_guard lock(m_lock);
        // CallAfter only queues the task, and the lock held around it keeps StopToolkit from going
        // on meanwhile. With no start counted, the task is dropped without notice.
        if (m_starts > 0) wxTheApp->CallAfter(std::move(task));
    }

    void ShowMessage(const String& text, const String& title) override
    {
        if (wxTheApp) wxMessageBox(text, title);
    }

    void ServerLost(void* sdm) override
    {
        OnLibrary([&](JPCtrlData& data) {
            data.ServerLost(sdm);
            return true;
        });
    }

    void TakeServerData(void* sdm, const std::function<wxString(long heldCatalog)>& write) override
    {
        // Several servers may share one sdm and hold different catalogs, so write runs once for
        // each, with that server's own checksum.
        for (JPServer* server : GetGlobalData().GetServersOf(sdm))
            server->m_strNewServerData = write(server->GetSDMData().m_lPCChecksum);
    }

    void TakeDeviceStatus(void* sdm, const wchar_t* first, const wchar_t* second) override
    {
        GetGlobalData().SetDeviceMessagesOf(sdm, first, second);
    }

    // The handle plays no part, since the answer concerns the plug-in's installation and not a
    // session.
    long IsImposeInstalled(void*) override { return PICInstalled() ? SDM_OK : SDM_ERR_FAILED; }

    long ImposeCreateJob(void* sdm, const wchar_t* job) override
    {
        return OnSessionOf(sdm, [&](CJPWServer& s) { return s.GetImpose().ImposeCreateJob(job); });
    }

    long OpenImposeTemplateUI(void* sdm, void* parent, int x, int y, int* selection, const wchar_t** texts,
                              int unit) override
    {
        return OnSessionOf(sdm, [&](CJPWServer& s) {
            // The untyped parent must really be a wxWindow pointer; a native window handle would
            // pass the cast unnoticed.
            return s.GetImpose().OpenImposeTemplateUI(static_cast<wxWindow*>(parent), x, y, selection, texts,
                                                      unit);
        });
    }

    long OpenImposeUI(void* sdm, void* parent, int mode, int unit) override
    {
        return OnSessionOf(sdm, [&](CJPWServer& s) {
            return s.GetImpose().OpenImposeUI(static_cast<wxWindow*>(parent), mode, unit);
        });
    }

    long EnumImposeTemplates(void* sdm, const wchar_t* job, const wchar_t* logicalPrinter,
                             SDMKeyValueList** list) override
    {
        return OnSessionOf(sdm, [&](CJPWServer& s) {
            KeyValues templates;
            const long result = s.GetImpose().EnumImposeTemplates(job, logicalPrinter, templates);
            // Without a list the templates are still enumerated and the result reported. After a
            // failure the caller's pointer is not touched.
            return result == 0 && list ? SDMAllocKeyValueListFromKeyValueSet(templates, list) : result;
        });
    }

    long SetImposeTemplate(void* sdm, const wchar_t* job, const wchar_t* key) override
    {
        return OnSessionOf(sdm, [&](CJPWServer& s) { return s.GetImpose().SetImposeTemplate(job, key); });
    }

    long UploadImposeFileToServer(void* sdm, const wchar_t* job, const wchar_t* file) override
    {
        return OnSessionOf(sdm,
                           [&](CJPWServer& s) { return s.GetImpose().ImposeUploadFileToServer(job, file); });
    }

    long ImposeCanModifyJob(void* sdm, const wchar_t* job) override
    {
        // A refusal reads SDM_ERR_FAILED, which keeps it apart from the SDM_ERR_ARGUMENT of a
        // handle without a session.
        return OnSessionOf(
            sdm, [&](CJPWServer& s) { return s.ImposeCanModifyJob(job) ? SDM_OK : SDM_ERR_FAILED; });
    }

    long SetCustomTemplateFolder(void* sdm, const wchar_t* job, const wchar_t* folder) override
    {
        return OnSessionOf(sdm,
                           [&](CJPWServer& s) { return s.GetImpose().SetCustomTemplateFolder(job, folder); });
    }

private:
    /// While it counts a start, the application object exists for other threads.
    std::mutex m_lock;
    // Successful starts not yet stopped; read and changed only under m_lock.
    int m_starts = 0;
};
}  // namespace

void InstallServerHooks()
{
    // Never destroyed: the threads of a session that the host has not ended may outlast the static objects.
    static auto* const hooks = new ServerHooks;
    // Further calls install the same object again, so the count of starts is not lost.
    SDMHostServices::Install(hooks);
}
