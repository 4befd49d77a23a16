// The imposition plug-in's file, and its entry points once it is loaded. Main thread only.
#pragma once

#include <memory>
#include <vyxjp/impose.h>

#include <wx/string.h>

wxString GetPICDllFullPathName();
/// The file exists; it is not loaded for that.
bool PICInstalled();

class ImposeDll
{
public:
    /// The one of the process. Null when the file is missing or is no such plug-in; the next call tries
    /// again.
    static std::shared_ptr<const ImposeDll> Load();
    /// It is closed as soon as no instance needs it.
    static void Unload();

    ImposeDll() = default;
    ~ImposeDll();
    ImposeDll(const ImposeDll&) = delete;
    ImposeDll& operator=(const ImposeDll&) = delete;

    decltype(&ImposeCreateInstance) createInstance = nullptr;
    decltype(&ImposeDeleteInstance) deleteInstance = nullptr;
    decltype(&ImposeSetJPJobHandle) setJobHandle = nullptr;
    decltype(&ImposeOpenTemplateUI) openTemplateUI = nullptr;
    decltype(&ImposeOpenUI) openUI = nullptr;
    decltype(&ImposeEnumerateTemplate) enumerateTemplates = nullptr;
    decltype(&ImposePopulateTemplate) populateTemplate = nullptr;
    decltype(&ImposeSetTemplate) setTemplate = nullptr;
    decltype(&ImposeUploadFileToServer) uploadFile = nullptr;
    decltype(&ImposeSetCustomTemplateFolder) setCustomTemplateFolder = nullptr;
    /// May be null.
    decltype(&SetImposeUnit) setUnit = nullptr;

private:
    bool InitializeFunctions();

    void* m_module = nullptr;
};
