// The color mode: a column of radio buttons, each with a picture. On a printer with more inks than CMYK, the
// settings for these inks stand below the mode that they belong to.
#pragma once

#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"

class JPUIColorMode : public JPUIRadioButton
{
public:
    JPUIColorMode(long session, wxWindow* parent, const String& keyword, int flags);

    ControlKind GetUIType() const override { return ControlKind::ColorMode; }
    /// Makes the controls for those keywords that belong to a mode, and lists them in the container.
    void CreateAndAddCtrlsFromKeys(const Strings& keys) override;

    /// An expert setting does not stand against a mode: it goes back to its default with it.
    int SetControlSetting(const String& value) override;
    /// On a printer with CMYK alone, the lock and the eye of the mode hold for the expert settings too.
    void UpdateControlLocked(const String& key, bool locked) override;
    void UpdateControlShowHide(const String& key, bool shown) override;

private:
    Strings GetExpertKeys() const;
    bool IsOffered(const String& mode) const;
    void AddMode(const String& mode, bool withPicture, wxSizer& column);

    struct Mode {
        String option;
        /// For the settings below its button.
        wxSizer* place;
        /// What was made last there, or the button.
        wxWindow* last;
    };
    Mode* FindMode(const wchar_t* option);
    std::vector<Mode> m_modes;
};
