#include "HintPreference.h"

#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/platform/Folders.h"

#include <optional>

#include <wx/fileconf.h>
#include <wx/log.h>

namespace
{
struct Place {
    /// Empty for the host's own name.
    wxString application;
    wxString vendor;
    wxString group;

    wxFileConfig Open() const
    {
        return wxFileConfig({}, {}, platform::SettingsFile(application, vendor), {}, wxCONFIG_USE_LOCAL_FILE);
    }
    wxString GetEntry() const { return group + "QuickAccessHint"; }
};

std::optional<Place> GetPlace(JP_UI_TYPE type)
{
    switch (type) {
        case UITYPE_APPLICATION:
        case UITYPE_APPLICATION_VARIANT:
        case UITYPE_VIRTUAL_PRINTER:
        case UITYPE_SERVER_PRESET:
            return Place{{}, "VYX Rel3", "/Job Properties/"};
        case UITYPE_HOT_FOLDER:
            return Place{"Vexon HotFolder", "VYX Rel3", "/Job Properties/"};
        case UITYPE_EMBEDDED_DRIVER:
            return Place{"Job Properties", "VYX",
                         "/Driver/" + CJPUtility::GetParentFolderOfJPModulePath() + "/"};
        default:
            return std::nullopt;
    }
}
}  // namespace

bool HintPreference::IsDue(JP_UI_TYPE type)
{
    const wxLogNull quiet;
    const std::optional<Place> place = GetPlace(type);
    return place && place->Open().ReadLong(place->GetEntry(), 0) == 0;
}

void HintPreference::Dismiss(JP_UI_TYPE type)
{
    const wxLogNull quiet;
    if (const std::optional<Place> place = GetPlace(type)) place->Open().Write(place->GetEntry(), 1L);
}
