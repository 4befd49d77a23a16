// Job templates and job types, which the job-editor plug-in serves over a connection of its own.
#include "CComm_Lumetra.h"
#include "JobEditorPlugin.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"
#include "jp/platform/PluginFiles.h"

#include <dlfcn.h>

namespace vyx_ap_internal_framework
{
namespace
{
using namespace job_editor;

constexpr auto kPluginName = "libVexonPlugin.so";
constexpr int kLogLevel = 2;
constexpr long kNoPlugin = LUMETRA_BAD_HANDLE;
constexpr long kUnevenLists = -20;

/// Null when there is none. Its code stays in memory: it has no way to be shut down.
IJobEditor* LoadPlugin()
{
    const std::filesystem::path file = platform::ToPath(platform::PluginFile(L"ClientAPI", kPluginName));
    void* library =
        dlopen(platform::Exists(file) ? file.c_str() : kPluginName, RTLD_NOW | RTLD_LOCAL | RTLD_NODELETE);
    if (!library) return nullptr;
    const auto getLogContext = reinterpret_cast<decltype(&GetLogContext)>(dlsym(library, "GetLogContext"));
    const auto getPlugin = reinterpret_cast<decltype(&GetVexonPlugin_1)>(dlsym(library, "GetVexonPlugin_1"));
    dlclose(library);
    if (!getLogContext || !getPlugin) return nullptr;

    void* context = getLogContext(Utf8(platform::LogFolder() + L"/JEVexonPlugin").c_str(), kLogLevel);
    return context ? getPlugin(context) : nullptr;
}

long AppendPairs(const Texts& keys, const Texts& values, KeyValues& pairs)
{
    if (keys.size() != values.size()) return kUnevenLists;
    for (size_t i = 0; i < keys.size(); ++i)
        pairs.emplace_back(Wide(keys[i]), Wide(values[i]));
    return kSuccess;
}
}  // namespace

IJobEditor* CComm_Lumetra::LoadJobEditorDLL()
{
    const std::lock_guard lock(m_jobEditorMutex);
    if (!m_jobEditor) m_jobEditor = LoadPlugin();
    return m_jobEditor;
}

template <class GetService, class Work>
long CComm_Lumetra::WithJobEditor(const String& server, GetService getService, Work work)
{
    try {
        IJobEditor* editor = LoadJobEditorDLL();
        if (!editor) return kNoPlugin;
        const std::shared_ptr<LumetraServerHandle> handle = GetLumetraServerHandle(server);
        if (!handle) return kDataSourceNotFound;
        const auto connection =
            editor->Connect(Narrow(handle->userName), Narrow(handle->password), Utf8(server));
        const auto service = connection ? (editor->*getService)(connection) : nullptr;
        return service ? work(*service) : kNoPlugin;
    } catch (...) {
        return kNoPlugin;
    }
}

long CComm_Lumetra::BlockGetDeviceJEJobTemplates(const String& server, KeyValues& templates)
{
    return WithJobEditor(server, &IJobEditor::Templates, [&](ITemplates& service) {
        Texts keys, values;
        service.List(keys, values);
        return AppendPairs(keys, values, templates);
    });
}

long CComm_Lumetra::BlockGetJEJobTemplateAttributes(const String& server, const String& name,
                                                    KeyValues& attributes)
{
    return WithJobEditor(server, &IJobEditor::Templates, [&](ITemplates& service) {
        std::map<std::string, std::string> found;
        service.Attributes(Utf8(name), found);
        for (const auto& [key, value] : found)
            attributes.emplace_back(Wide(key), Wide(value));
        return kSuccess;
    });
}

long CComm_Lumetra::BlockGetFilteredJETemplate(const String& server, const String& job, KeyValues& templates)
{
    return WithJobEditor(server, &IJobEditor::Filter, [&](IFilter& service) {
        Texts keys, values;
        service.Filtered({Utf8(job)}, keys, values);
        return AppendPairs(keys, values, templates);
    });
}

long CComm_Lumetra::BlockGetJobType(const String& server, const String& job, int& type)
{
    return WithJobEditor(server, &IJobEditor::Jobs, [&](IJobs& service) {
        type = service.Type(Utf8(job));
        return kSuccess;
    });
}

long CComm_Lumetra::BlockApplyJEJobsTemplate(const String& server, const Strings& jobs, long value,
                                             long workflow, bool flag)
{
    return WithJobEditor(server, &IJobEditor::Apply, [&](IApply& service) {
        if (workflow == 0) service.Apply0(Utf8List(jobs), static_cast<int>(value), flag);
        if (workflow == 1) service.Apply1(Utf8List(jobs), static_cast<int>(value), flag);
        return kSuccess;
    });
}
}  // namespace vyx_ap_internal_framework
