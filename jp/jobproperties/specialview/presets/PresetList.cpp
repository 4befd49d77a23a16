/*
 * Builds the rows of a preset chooser and their texts. MakePresetList puts the two commands first,
 * then in a full list the defaults and the server presets, and the local presets last; GetText
 * turns a row into what is shown.
 */
#include "PresetList.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"

#include <algorithm>

String PresetRow::GetText() const
{
    switch (kind) {
        case kMarker:
            return L"*" + name;
        case kSave:
            return UILanguageManager::Localize(L"Save Preset") + L"...";
        case kManage:
            return UILanguageManager::Localize(L"Manage Local Presets") + L"...";
        case kFactoryDefaults:
            return UILanguageManager::Localize(L"Factory Default");
        case kServerDefaults:
            return UILanguageManager::Localize(L"Default");
        case kServer:
        case kLocal:
            return L"   " + name;
        case kNone:
        case kHeading:
            break;
    }
    return name;
}

// Any kind but kServer gets the local title.
String GetPresetsTitle(PresetRow::Kind kind, const String& prefix)
{
    const wxString title = kind == PresetRow::kServer ? UILanguageManager::Localize(L"Server Presets")
                                                      : UILanguageManager::Localize(L"Local Presets");
    return prefix.empty() ? title : prefix + L" " + title;
}

PresetList MakePresetList(const PresetSources& sources)
{
    PresetList rows = {{PresetRow::kSave}, {PresetRow::kManage}};
    // Takes the names by value, so that sorting leaves the sources as they are. A section without
    // names gets no heading. With server defaults, two server names and no local ones, a full list
    // has seven rows: two commands, two defaults, one heading and two names.
    const auto addSection = [&](PresetRow::Kind kind, Strings names) {
        if (sources.full && !names.empty())
            rows.push_back({PresetRow::kHeading, GetPresetsTitle(kind, sources.prefix)});
        std::stable_sort(names.begin(), names.end(), [](const String& a, const String& b) {
            return CJPUtility::CompareStringData(a, b) < 0;
        });
        for (const String& name : names)
            rows.push_back({kind, name});
    };
    if (sources.full) {
        rows.push_back({PresetRow::kFactoryDefaults});
        if (sources.serverDefaults) rows.push_back({PresetRow::kServerDefaults});
        addSection(PresetRow::kServer, sources.serverNames);
    }
    addSection(PresetRow::kLocal, sources.localNames);
    return rows;
}

wxString WithQuoted(wxString message, const String& text)
{
    // The false limits this to the first "%s", so a name that itself contains "%s" is left as it
    // is.
    message.Replace(L"%s", L"\"" + text + L"\"", false);
    return message;
}
