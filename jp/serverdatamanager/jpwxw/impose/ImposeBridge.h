// One session's instance of the imposition plug-in. It exists while somebody holds a reference: each request
// for its own time, a window or a ticket for many requests.
//
// Results: 0; JPW2_FAILED when the plug-in refuses; SDM_ERR_NO_SESSION when a request on a job finds no
// plug-in.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <optional>
#include <vyxjp/jpw2.h>

class ImposeDll;
class wxWindow;

/// An upload needs a job of the server.
constexpr long kImposeNoJob = 7421;

class ImposeBridge
{
public:
    /// The plug-in reaches the job through this table.
    explicit ImposeBridge(JPW2PICFuncList& table) : m_table(table) {}
    ~ImposeBridge() { ReleaseAll(); }
    ImposeBridge(const ImposeBridge&) = delete;
    ImposeBridge& operator=(const ImposeBridge&) = delete;

    /// Holds the instance, which it makes if there is none.
    class Reference
    {
    public:
        explicit Reference(ImposeBridge& bridge) : m_bridge(bridge.CreateImposeHandle() ? &bridge : nullptr)
        {
        }
        ~Reference();
        Reference(const Reference&) = delete;
        Reference& operator=(const Reference&) = delete;

        /// False when there is no plug-in.
        explicit operator bool() const { return m_bridge != nullptr; }

    private:
        ImposeBridge* m_bridge;
    };

    /// One of the plug-in's functions runs.
    bool IsAtWork() const { return m_atWork; }
    /// A reference that makes no instance; it lasts until ReleaseAll.
    void Hold() { ++m_references; }
    void ReleaseAll();

    /// Makes the instance for that job and holds it until ReleaseAll. JPW2_FAILED when there is no plug-in.
    long ImposeCreateJob(const String& jobId);

    // These four need the instance.
    long OpenImposeTemplateUI(wxWindow* parent, int x, int y, int* selection, const wchar_t** texts,
                              int unit);
    long OpenImposeUI(wxWindow* parent, int mode, int unit);
    void BindTicketJob(const String& jobId) { Bind(jobId, false); }
    long Populate(const KeyValues& settings);

    // Requests on a job.
    /// Appends pairs of key and display text.
    long EnumImposeTemplates(const String& jobId, const wchar_t* logicalPrinter, KeyValues& templates);
    long SetImposeTemplate(const String& jobId, const wchar_t* key);
    long ImposeUploadFileToServer(const String& jobId, const wchar_t* path);
    long SetCustomTemplateFolder(const String& jobId, const wchar_t* folder);

private:
    bool CreateImposeHandle();
    void DeleteImposeHandle();
    void Bind(const String& jobId, bool fromWindow);
    template <typename Function, typename... Arguments>
    auto Call(Function ImposeDll::*function, Arguments... arguments);
    template <typename Request>
    long OnJob(const String& jobId, Request request);

    JPW2PICFuncList& m_table;
    std::shared_ptr<const ImposeDll> m_dll;
    void* m_instance = nullptr;
    std::optional<String> m_boundJob;
    int m_references = 0;
    bool m_atWork = false;
};
