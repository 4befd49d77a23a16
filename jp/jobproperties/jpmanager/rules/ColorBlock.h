// The settings for one kind of color in a document. The choice of its source profile leads them. Nothing here
// needs a window.
#pragma once

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <optional>

class QZControlInfo;

struct ColorBlock {
    /// By which the printer description marks the settings.
    const wchar_t* flag;
    const wchar_t* leader;

    /// In the order of the printer description. Nothing where it has no group for the color input.
    Strings GetKeys(const QZControlInfo& model) const;
    /// The name of the device link that joins the source with the output profile. It takes the place of the
    /// other settings.
    std::optional<wxString> FindDeviceLink(const QZControlInfo& model, int job = kSelectedJobs) const;
};

inline constexpr ColorBlock kRgbBlock = {L"RGB", Key::QZRGBOverride};
inline constexpr ColorBlock kCmykBlock = {L"CMYK", Key::QZSimulation};
inline constexpr ColorBlock kGrayBlock = {L"GrayScale", Key::QZGrayOverride};
inline constexpr ColorBlock kSpotBlock = {L"SpotColor", Key::QZSpotColors};

/// The options are profiles on the server. A job names the one that it had, also when the server has lost it.
inline bool IsColorProfile(const String& keyword)
{
    return IsOneOf(keyword, {Key::QZRGBOverride, Key::QZSimulation, Key::QZGrayOverride, Key::QZOutProfile});
}
