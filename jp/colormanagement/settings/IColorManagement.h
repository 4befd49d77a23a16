// The color settings of the selected jobs, as the color set-up view sees them. The view knows neither model
// nor server, but this interface alone. Every value is an option key; names are for showing only.
#pragma once

#include "CalibrationSet.h"
#include "jp/jobproperties/JPCC/QZClasses/records/DeviceLinkProfile.h"

#include <array>

class wxWindow;

/// GetColorKeyword tells the keyword of each.
enum COLORCONTROLKEYS {
    CCK_RGB_OVERRIDE,
    CCK_COLOR_REND_DICT,
    CCK_SIMULATION,
    CCK_SIM_SPEED,
    CCK_RGB_SEP,
    CCK_OUT_PROFILE,
    CCK_PURE_BLACK,
    CCK_BLK_OVP_CTRL,
    CCK_SPOT_COLORS,
    CCK_KONLY_GRAY_RGB,
    CCK_KONLY_GRAY_CMYK,
    CCK_NO_KEYWORD,
    CCK_USE_PDFX_OUTPUT_INTENT,
    CCK_COMP_OVERPRINT,
    CCK_SUBST_COLORS,
    CCK_EMBEDDED_RGB,
    CCK_EMBEDDED_CMYK,
    CCK_PAPER_SIM,
    CCK_BLACK_POINT_COMP_CMYK,
    CCK_INVALID,
};

/// The settings that are on or off; the others are lists.
constexpr bool IsColorSwitch(COLORCONTROLKEYS key)
{
    return key == CCK_RGB_SEP || key == CCK_SPOT_COLORS || key >= CCK_USE_PDFX_OUTPUT_INTENT;
}

/// One value for each setting. Empty: the printer lacks the setting. Where the jobs differ, and where each
/// document keeps its own, it is what IsUnknownSetting tells.
using ColorPresetData = std::array<String, CCK_INVALID>;

/// What the printer offers.
struct ColorContainer {
    /// (option key, name); none when it is not offered. Those of a setting with two states are on, then off.
    /// Where a document may keep its own value, the last one stands for that.
    std::array<KeyValues, CCK_INVALID> options;
    /// Locked, or disabled for these jobs.
    std::array<bool, CCK_INVALID> fixed{};
    /// The source of a color can be a device link. Without this there is no such choice.
    bool offersDeviceLinks = true;
    std::vector<DeviceLinkProfile> deviceLinks;
    /// About a calibration that the server does not manage; nothing when it does.
    std::optional<wxString> foreignCalibration;
};

class IColorManagement
{
public:
    virtual ~IColorManagement() = default;

    /// Empty where the server has none.
    virtual ColorPresetData GetServerDefaultsData() = 0;
    virtual ColorPresetData GetCurrentColorPresetData() = 0;
    virtual ColorContainer GetColorContainer() = 0;

    /// Choosing the option now would bring up a conflict.
    virtual bool IsControlOptionConstrained(COLORCONTROLKEYS key, const String& option) = 0;
    /// Writes what differs from the jobs' settings, and solves conflicts; `data` then holds what the jobs
    /// have. The user is asked only when a solution would change other things than color.
    virtual void CheckColorPresetData(ColorPresetData& data) = 0;

    // A dialog edits between these two. They nest.
    virtual void BeginColorPresetData(wxWindow* dialog) = 0;
    /// Unless the changes are applied, the jobs get back what they had, and so does everything that a
    /// solution has changed.
    virtual void UpdateColorPresetData(bool applied) = 0;

    /// With which the jobs will be printed, if they use this output profile.
    virtual std::vector<CalibrationSet> GetCalibrationInfoEx(const String& profile) = 0;
    /// The setting for which the dialog was opened; CCK_INVALID for none.
    virtual COLORCONTROLKEYS GetControlKeyToFoucusOnWhenOpenDialog() = 0;
};
