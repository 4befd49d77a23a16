// Color settings in memory, with the options of the sample press.
#pragma once

#include "jp/colormanagement/coreui/ColorEditor.h"

// Getters hand out copies, while tests read and change the public fields directly. Accepted
// changes reach `current` at once; beginning and ending a dialog does nothing here, so whatever a
// cancelled dialog restores comes from the editor.
class FakeColors : public IColorManagement
{
public:
    FakeColors()
    {
        // The first option becomes the default, so the list must not be empty. Order matters
        // further because tests address entries by index. The display name is the option in angle
        // brackets, such as "<NONE>".
        const auto list = [&](COLORCONTROLKEYS key, const Strings& options) {
            for (const String& option : options)
                container.options[key].emplace_back(option, "<" + option + ">");
            defaults[key] = options.front();
        };
        list(CCK_RGB_OVERRIDE, {L"sRGB", L"Monitor", L"NONE"});
        list(CCK_COLOR_REND_DICT, {L"PRESENTATION", L"RELATIVE"});
        list(CCK_SIMULATION, {L"Coated", L"Uncoated", L"NONE", L"MATCHCOPY"});
        list(CCK_SIM_SPEED, {L"S4X4", L"BETR", L"FAST"});
        list(CCK_OUT_PROFILE, {L"ByMedium", L"Press 1", L"Press 2"});
        list(CCK_PURE_BLACK, {L"BLACKPUREON", L"BLACKRICHON", L"BLACKNORMAL"});
        list(CCK_BLK_OVP_CTRL, {L"OFF", L"TEXTONLY"});
        for (const COLORCONTROLKEYS key : {CCK_KONLY_GRAY_RGB, CCK_KONLY_GRAY_CMYK})
            list(key, {L"OFF", L"TEXTGRAPHICS"});
        for (const COLORCONTROLKEYS key : {CCK_RGB_SEP, CCK_SPOT_COLORS, CCK_EMBEDDED_RGB, CCK_EMBEDDED_CMYK,
                                           CCK_PAPER_SIM, CCK_BLACK_POINT_COMP_CMYK}) {
            list(key, {L"on", L"off"});
            // Replaces the "on" that `list` took from the front.
            defaults[key] = L"off";
        }
        // Name, source profile, output profile, and whether the link is for CMYK.
        container.deviceLinks = {
            {L"R1", L"sRGB", L"Press 1", false},
            {L"C1", L"Coated", L"Press 1", true},
            {L"C2", L"Uncoated", L"Press 2", true},
        };
        // Has to come last, as it copies the finished defaults.
        current = defaults;
    }

    ColorPresetData GetServerDefaultsData() override { return defaults; }
    ColorPresetData GetCurrentColorPresetData() override { return current; }
    ColorContainer GetColorContainer() override { return container; }
    bool IsControlOptionConstrained(COLORCONTROLKEYS, const String& option) override
    {
        // Compares the text alone, so the option is constrained under whichever key it appears.
        return option == forbidden;
    }
    /// A conflict that the user declines.
    void CheckColorPresetData(ColorPresetData& data) override
    {
        // Takes each key on its own: a refused value is skipped while other changes of the same
        // call are stored. An empty `forbidden` refuses nothing; without that test, clearing a
        // setting would be refused.
        for (int key = 0; key < CCK_INVALID; ++key)
            if (data[key] != current[key] && (forbidden.empty() || data[key] != forbidden)) {
                current[key] = data[key];
                ++writes;
            }
        // Shows the caller what was really kept: a refused BLACKRICHON comes back as BLACKPUREON.
        data = current;
    }
    void BeginColorPresetData(wxWindow*) override {}
    void UpdateColorPresetData(bool) override {}
    std::vector<CalibrationSet> GetCalibrationInfoEx(const String&) override { return {}; }
    COLORCONTROLKEYS GetControlKeyToFoucusOnWhenOpenDialog() override { return CCK_INVALID; }

    ColorContainer container;
    ColorPresetData defaults;
    ColorPresetData current;
    String forbidden;
    // Counts changed keys, not calls.
    int writes = 0;
};
