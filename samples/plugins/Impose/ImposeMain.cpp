// Stands in for the imposition plug-in: it lists templates, writes into the job what those hold, and tells of
// its calls. VYX_STANDIN_PICK plays the user. In the chooser it is the number of the template that he takes;
// in the editor, the file of the layout that he makes. Without such a file he cancels; "window" shows the
// editor.

#include "samples/plugins/StandInLog.h"

#include <deque>
#include <dlfcn.h>
#include <filesystem>
#include <fstream>
#include <set>
#include <vector>
#include <vyxjp/impose.h>

#include <wx/msgdlg.h>
#include <wx/window.h>

namespace fs = std::filesystem;

namespace
{
constexpr char kDefaultTemplate[] = "DefTemplateOpt";

struct Instance {
    JPW2PICFuncList* table = nullptr;
    std::wstring jobId;
    fs::path customFolder;
};

Instance& Self(void* instance)
{
    return *static_cast<Instance*>(instance);
}

std::string Utf8(const wchar_t* text)
{
    return wxString(text ? text : L"").utf8_string();
}

fs::file_type TypeOf(const wchar_t* path)
{
    std::error_code missing;
    return fs::status(Utf8(path), missing).type();
}

fs::path OwnFolder()
{
    Dl_info info{};
    dladdr(kDefaultTemplate, &info);
    return fs::path(info.dli_fname).parent_path();
}

/// Writes the lines of a template, "key=value", into the job.
bool ApplyTemplate(const Instance& self, const wchar_t* file)
{
    if (TypeOf(file) != fs::file_type::regular) return false;
    std::deque<std::wstring> texts;
    const auto keep = [&](const std::string& text) {
        return texts.emplace_back(wxString::FromUTF8(text).ToStdWstring()).data();
    };
    std::vector<SDMKeyValue> settings;
    std::ifstream lines(Utf8(file));
    for (std::string key, value; std::getline(lines, key, '=') && std::getline(lines, value);)
        settings.push_back({keep(key), keep(value)});
    const SDMKeyValueList list{settings.size(), settings.data()};
    return self.table->JPW2UpdateJob(self.table->session, self.jobId.c_str(), &list) == 0;
}

bool CanReadJob(const Instance& self)
{
    SDMKeyValueList* settings = nullptr;
    self.table->JPW2GetJobProperties(self.table->session, self.jobId.c_str(), &settings);
    return settings && self.table->JPW2JPFree(settings) == 0;
}

std::set<fs::path> TemplatesIn(const fs::path& folder)
{
    std::set<fs::path> files;
    std::error_code missing;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, missing))
        if (entry.path().extension() == ".tpl") files.insert(entry.path());
    return files;
}
}  // namespace

void* ImposeCreateInstance()
{
    LogCall(__func__);
    return new Instance;
}

void ImposeDeleteInstance(void* instance)
{
    LogCall(__func__);
    delete &Self(instance);
}

void ImposeSetJPJobHandle(void* instance, JPW2PICFuncList* table, const wchar_t* jobId, int fromWindow)
{
    LogCall(__func__, Utf8(jobId), fromWindow);
    Self(instance).table = table;
    Self(instance).jobId = jobId;
}

void SetImposeUnit(void*, IMPOSE_UNIT unit)
{
    LogCall(__func__, unit);
}

bool ImposeOpenTemplateUI(void*, ImposeParents* parents, ImposePosition*, int*, const wchar_t** texts)
{
    LogCall(__func__);
    if (!texts) return true;

    // The answer goes to the parent of the window that gives it.
    wxWindow chooser;
    chooser.Hide();
    if (parents->parent) chooser.Create(static_cast<wxWindow*>(parents->parent), wxID_ANY);
    const char* pick = secure_getenv("VYX_STANDIN_PICK");
    parents->report(&chooser, nullptr, pick ? wxID_OK : wxID_CANCEL, pick ? std::atoi(pick) : -1);
    return true;
}

bool ImposeOpenUI(void* instance, int mode, IMPOSE_UNIT unit, void* parent)
{
    LogCall(__func__, mode, unit);
    const wxString pick = secure_getenv("VYX_STANDIN_PICK");
    if (pick == "window")
        wxMessageBox("Custom Imposition", "Custom Imposition", wxOK, static_cast<wxWindow*>(parent));
    const Instance& self = Self(instance);
    self.table->JPW2SetCoversDefined(self.table->session, 1, 0);
    std::error_code none;
    fs::last_write_time(pick.ToStdWstring(), fs::file_time_type::clock::now(), none);  // as if he saved it
    return ApplyTemplate(self, pick.wc_str());
}

void ImposeEnumerateTemplate(void* instance, const wchar_t* printer, ImposeTemplateCallback callback,
                             void* user)
{
    LogCall(__func__, Utf8(printer));
    const auto offer = [&](const std::string& key, const std::string& text) {
        const std::wstring wideKey = wxString::FromUTF8(key).ToStdWstring();
        const std::wstring wideText = wxString::FromUTF8(text).ToStdWstring();
        const ImposeTemplateInfo info{nullptr, wideKey.c_str(), wideText.c_str(), nullptr, {}};
        callback(user, &info);
    };
    offer(kDefaultTemplate, "Default");
    for (const fs::path& folder : {OwnFolder() / "template", Self(instance).customFolder})
        for (const fs::path& file : TemplatesIn(folder))
            offer(file, file.stem());
}

bool ImposePopulateTemplate(void* instance, SDMKeyValueList* settings)
{
    std::string pairs;
    for (unsigned long i = 0; settings && i < settings->ulCount; i++) {
        const SDMKeyValue& pair = settings->pKeyValues[i];
        pairs += (i ? "\t" : "") + Utf8(pair.pszKey) + "=" + Utf8(pair.pszValue);
    }
    LogCall(__func__, pairs);
    return settings && (Self(instance).jobId.empty() || CanReadJob(Self(instance)));
}

bool ImposeSetTemplate(void* instance, const wchar_t* templateKey, const wchar_t*)
{
    LogCall(__func__, Utf8(templateKey));
    const std::string key = Utf8(templateKey);
    if (key.empty() || strcasecmp(key.c_str(), kDefaultTemplate) == 0) return true;
    return ApplyTemplate(Self(instance), templateKey);
}

bool ImposeUploadFileToServer(void*, const wchar_t* kind, const wchar_t* path)
{
    LogCall(__func__, Utf8(kind), Utf8(path));
    return TypeOf(path) == fs::file_type::regular;
}

bool ImposeSetCustomTemplateFolder(void* instance, const wchar_t* folder)
{
    LogCall(__func__, Utf8(folder));
    if (TypeOf(folder) != fs::file_type::directory) return false;
    Self(instance).customFolder = Utf8(folder);
    return true;
}

void ImposeGetTemplate(void*)
{
    LogCall(__func__);
}

void ImposeCanModifyJob(void*)
{
    LogCall(__func__);
}
