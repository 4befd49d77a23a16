#include "HostRecords.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Locale.h"
#include "jp/platform/Paths.h"

#include <algorithm>
#include <vyxjp/jpw.h>

namespace
{
constexpr unsigned long kConnectSeconds = 64;

/// The first that fits counts.
constexpr struct {
    long flag;
    JPUIScope scope;
} kScopes[] = {
    {JPW_FLAG_VIRTUAL_PRINTER, JP_SCOPE_VIRTUAL_PRINTER},
    {JPW_FLAG_HOT_FOLDER, JP_SCOPE_HOT_FOLDER},
    {JPW_FLAG_PROFILER, JP_SCOPE_PROFILER},
    {JPW_FLAG_PRESET, JP_SCOPE_PRESET},
    {JPW_FLAG_VIRTUAL_PRINTER_WITHOUT_LOCKS, JP_SCOPE_VIRTUAL_PRINTER_WITHOUT_LOCKS},
    {JPW_FLAG_CUSTOMIZATION, JP_SCOPE_CUSTOMIZATION},
};

template <size_t size>
void Fill(char (&field)[size], wxString text, const wxMBConv& converter = wxConvUTF8)
{
    text.Truncate(size - 1);
    std::string bytes = wxString2MBStr(text, converter);
    while (bytes.size() >= size)
        bytes = wxString2MBStr(text.RemoveLast(), converter);
    field[bytes.copy(field, size - 1)] = '\0';
}

/// Servers know simplified Chinese under one name only.
String ConvertEncoding(const String& name)
{
    return name == L"zh_GBK" ? String(L"zh_CN") : name;
}

void SetPPDFileInSDMSettings(const CJPXMLInputData& document, SDMSettings& settings)
{
    for (const stJPjobInfo& job : document.jobs) {
        const String& file = job.descriptionFile;
        if (file.empty() || !platform::Exists(platform::ToPath(file))) continue;
        Fill(file.Lower().EndsWith("pdd") ? settings.szPDDPath : settings.szPPDPath, file);
    }
}
}  // namespace

SDMSettings MakeSDMSettings(const CJPXMLInputData& document)
{
    SDMSettings settings{};
    Fill(settings.szServer, document.serverAddress);
    Fill(settings.szUser, document.user);
    Fill(settings.szPassword, document.password);
    Fill(settings.szTempPath, document.temporaryFolder);
    Fill(settings.szLocale, ConvertEncoding(document.locale));
    Fill(settings.szEncoding, ConvertEncoding(document.encoding));
    settings.ulDataFlags = document.flags == L"ConnOnly" ? SDM_DATA_DESCRIPTIONS : SDM_DATA_ALL;
    settings.ulTimeout = kConnectSeconds;
    SetPPDFileInSDMSettings(document, settings);
    return settings;
}

JPUIInfo MakeUIInfo(const CJPXMLInputData& document)
{
    JPUIInfo info{};
    Fill(info.szWindowCaption, document.windowCaption);
    Fill(info.szMainWindowLabel, document.mainWindowLabel, platform::NarrowConv());
    Fill(info.szDefaultTabSel, document.defaultTab, platform::NarrowConv());
    Fill(info.szUIScope, document.uiScope, platform::NarrowConv());
    const long flags = LeadingNumber(document.flags);
    if (flags & JPW_FLAG_INCH)
        info.jobFlags = JP_JOB_UNIT_INCH;
    else if (flags & JPW_FLAG_MM)
        info.jobFlags = JP_JOB_UNIT_MM;
    return info;
}

JPUIScope GetScopeFromFlags(long flags)
{
    for (const auto& [flag, scope] : kScopes)
        if (flags & flag) return scope;
    return JP_SCOPE_APPLICATION;
}

bool EditsServerJobs(JPUIScope scope)
{
    return scope == JP_SCOPE_APPLICATION || scope == JP_SCOPE_PROFILER;
}

void CleanCustomImposeTemplateFolder()
{
    namespace fs = std::filesystem;
    std::error_code ignored;
    const fs::path folder = platform::ToPath(platform::ConfigFolder()) / "ImposePresetTemplates";
    for (const fs::directory_entry& entry : fs::directory_iterator(folder, ignored))
        if (!fs::is_directory(entry.symlink_status(ignored))) fs::remove(entry, ignored);
}
