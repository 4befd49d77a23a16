#include "XMLInfo.h"

#include "jp/core/AtomicFile.h"
#include "jp/core/Results.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

namespace
{
constexpr wchar_t kSettingsRoot[] = L"UIConfig";
constexpr wchar_t kPresetsRoot[] = L"Presets";
}  // namespace

String XMLInfo::GetTabString(int level)
{
    return level > 0 ? wxString(L'\t', static_cast<size_t>(level)) : wxString();
}

String XMLInfo::GetHeaderString(const String& name, int level, bool closing)
{
    return GetTabString(level) + (closing ? L"</" : L"<") + name + L">\n";
}

String XMLInfo::GetPairNameString(int level, const KeyValue& pair)
{
    return GetTabString(level) + L"<Key Control=\"" + StrUtl::ConvertToXML(pair.key) + L"\">\"" +
           StrUtl::ConvertToXML(pair.value) + L"\"</Key>\n";
}

String XMLInfo::GetDeclarationString()
{
    return L"<?xml version=\"1.0\" standalone=\"no\" ?>\n";
}

int XMLInfo::SaveSettings(const String& path, const KeyValues& pairs)
{
    wxString text = GetDeclarationString() + GetHeaderString(kSettingsRoot, 0, false);
    for (const KeyValue& pair : pairs)
        text += GetPairNameString(1, pair);
    text += GetHeaderString(kSettingsRoot, 0, true);

    AtomicFile file(path);
    return file.Write(text) && file.Commit() ? kOk : kFailed;
}

int XMLInfo::Populate(XMLTag* root)
{
    if (root->Name() == String(kSettingsRoot)) {
        HandleSettingsInfo(root, m_settings);
        return kOk;
    }
    std::vector<PresetInfo> presets;
    const int result = PopulatePresets(root, presets);
    for (const PresetInfo& preset : presets)
        m_model->CreateJobTemplateFromSettings(preset.title, preset.settings, preset.mixedMedia, TMPLT_LOCAL);
    return result;
}

int XMLInfo::PopulatePresets(XMLTag* root, std::vector<PresetInfo>& out)
{
    if (root->Name() != String(kPresetsRoot)) return kFailed;
    int result = kOk;
    for (XMLTag* preset = root->Child(); preset; preset = preset->Sibling()) {
        PresetInfo info;
        info.isWhole = GetJobTemplateInfo(preset, info.title, info.settings, info.mixedMedia) == kOk;
        if (!info.isWhole) result = kFailed;
        if (!info.title.empty()) out.push_back(std::move(info));
    }
    return result;
}

int XMLInfo::GetJobTemplateInfo(XMLTag* preset, String& title, KeyValues& settings, KeyValues& mixedMedia)
{
    settings.clear();
    mixedMedia.clear();
    if (!preset->GetAttributeValue(L"Title", title) || title.empty()) return kFailed;
    for (XMLTag* list = preset->Child(); list; list = list->Sibling()) {
        const String name = list->Name();
        if (name.CompareNoCase(L"Settings") == 0)
            HandleSettingsInfo(list, settings);
        else if (name.CompareNoCase(L"MixedMediaSettings") == 0)
            HandleSettingsInfo(list, mixedMedia);
        else
            return kFailed;
    }
    return kOk;
}

void XMLInfo::HandleSettingsInfo(XMLTag* parent, KeyValues& list)
{
    for (XMLTag* entry = parent->Child(); entry; entry = entry->Sibling()) {
        String key = entry->Name();
        entry->GetAttributeValue(L"Control", key);
        list.emplace_back(key, entry->Content());
    }
}
