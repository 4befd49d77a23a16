/*
 * Runs a session's requests on its instance of the plug-in and counts who needs it.
 * CreateImposeHandle loads the library and makes the instance for the first user; the last
 * DeleteImposeHandle, or ReleaseAll, deletes it. Calls of the instance's working functions go
 * through Call, which marks the plug-in as at work. Requests on a job go through OnJob, which
 * holds a reference for their time and binds the instance to the job first, if it is bound to
 * another.
 */
#include "ImposeBridge.h"

#include "ImposeDll.h"
#include "jp/core/TemplateFiles.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <wx/button.h>
#include <wx/window.h>

namespace
{
long ToImposeResult(bool success)
{
    return success ? 0 : JPW2_FAILED;
}

bool TemplateUICallback(void* window, void*, int id, int value)
{
    if (wxWindow* parent = window ? static_cast<wxWindow*>(window)->GetParent() : nullptr) {
        const auto event = new wxCommandEvent(wxEVT_BUTTON, id);
        event->SetInt(value);
        event->SetEventObject(parent);  // the window may be gone when the event arrives
        // The queue owns the event and delivers it later, so the parent's handler does not run
        // inside the plug-in's call.
        wxQueueEvent(parent->GetEventHandler(), event);
    }
    // Any other id is queued as well, but answered with false.
    return id == wxID_OK;
}

bool EnumTemplateCallback(void* templates, const ImposeTemplateInfo* info)
{
    if (!info) return true;
    // The cast relies on EnumImposeTemplates passing its `KeyValues` as the context.
    const KeyValue& found = static_cast<KeyValues*>(templates)->emplace_back(info->key, info->displayText);
    TemplateFiles::Trust(found.key);
    return true;
}
}  // namespace

ImposeBridge::Reference::~Reference()
{
    if (m_bridge) m_bridge->DeleteImposeHandle();
}

bool ImposeBridge::CreateImposeHandle()
{
    // A failure leaves the count alone, so a Reference without a plug-in has nothing to give back.
    if (!m_instance) {
        m_dll = ImposeDll::Load();
        m_instance = m_dll ? m_dll->createInstance() : nullptr;
        if (!m_instance) return false;
    }
    ++m_references;
    return true;
}

void ImposeBridge::DeleteImposeHandle()
{
    // The count may be 0 already, when ReleaseAll ran while a Reference was still alive. After
    // Hold, it stays above 0 when a request ends, and the instance survives: 1, 2 during the
    // request, 1 again.
    if (m_references > 0 && --m_references == 0) ReleaseAll();
}

void ImposeBridge::ReleaseAll()
{
    m_references = 0;
    // A new instance knows no job, so the next request has to bind it again.
    m_boundJob.reset();
    // The local pointer keeps the library loaded until `deleteInstance` has returned.
    const auto dll = std::exchange(m_dll, nullptr);
    if (m_instance) dll->deleteInstance(std::exchange(m_instance, nullptr));
}

template <typename Function, typename... Arguments>
auto ImposeBridge::Call(Function ImposeDll::*function, Arguments... arguments)
{
    const ScopedFlag atWork(m_atWork);
    return ((*m_dll).*function)(m_instance, arguments...);
}

void ImposeBridge::Bind(const String& jobId, bool fromWindow)
{
    m_boundJob = jobId;
    Call(&ImposeDll::setJobHandle, &m_table, jobId.wc_str(), fromWindow);
}

long ImposeBridge::ImposeCreateJob(const String& jobId)
{
    if (!CreateImposeHandle()) return JPW2_FAILED;
    // An empty optional differs from every string, even an empty one, so a fresh instance is bound
    // in any case.
    if (m_boundJob != jobId) Bind(jobId, true);
    return 0;
}

template <typename Request>
long ImposeBridge::OnJob(const String& jobId, Request request)
{
    // Lives until the request has returned. If nobody else holds the instance, it is deleted then.
    const Reference reference(*this);
    if (!reference) return SDM_ERR_NO_SESSION;
    if (m_boundJob != jobId) Bind(jobId, true);
    return request();
}

long ImposeBridge::OpenImposeTemplateUI(wxWindow* parent, int x, int y, int* selection, const wchar_t** texts,
                                        int unit)
{
    if (!m_instance) return JPW2_FAILED;
    if (m_dll->setUnit) Call(&ImposeDll::setUnit, unit);
    ImposeParents parents{&TemplateUICallback, parent, wxGetTopLevelParent(parent)};
    ImposePosition position{x, y};
    return ToImposeResult(Call(&ImposeDll::openTemplateUI, &parents, &position, selection, texts));
}

long ImposeBridge::OpenImposeUI(wxWindow* parent, int mode, int unit)
{
    // `&&` keeps Call from running without an instance, when `m_dll` may be null.
    return ToImposeResult(m_instance && Call(&ImposeDll::openUI, mode, unit, parent));
}

long ImposeBridge::Populate(const KeyValues& settings)
{
    return ToImposeResult(m_instance && Call(&ImposeDll::populateTemplate, MakeSDMList(settings).get()));
}

long ImposeBridge::EnumImposeTemplates(const String& jobId, const wchar_t* logicalPrinter,
                                       KeyValues& templates)
{
    return OnJob(jobId, [&] {
        Call(&ImposeDll::enumerateTemplates, logicalPrinter, &EnumTemplateCallback, &templates);
        return ToImposeResult(true);
    });
}

long ImposeBridge::SetImposeTemplate(const String& jobId, const wchar_t* key)
{
    return OnJob(jobId, [&] { return ToImposeResult(Call(&ImposeDll::setTemplate, key, nullptr)); });
}

long ImposeBridge::ImposeUploadFileToServer(const String& jobId, const wchar_t* path)
{
    return OnJob(jobId, [&] {
        if (jobId.empty()) return kImposeNoJob;
        // OnJob skips the binding when the id is the same, even if a ticket made it with
        // `fromWindow` false. This one sets it to true in each case.
        Bind(jobId, true);
        return ToImposeResult(
            Call(&ImposeDll::uploadFile, WithoutStar(Key::QZImposeTemplate).wc_str(), path));
    });
}

long ImposeBridge::SetCustomTemplateFolder(const String& jobId, const wchar_t* folder)
{
    return OnJob(jobId, [&] { return ToImposeResult(Call(&ImposeDll::setCustomTemplateFolder, folder)); });
}
