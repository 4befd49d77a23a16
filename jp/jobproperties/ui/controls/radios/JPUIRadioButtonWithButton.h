// The media of a cover page or slip sheet: a column of radio buttons, and beside the option "Custom" a button
// that opens the media settings. It can be used while any option but the first is chosen.
#pragma once

#include "JPUIRadioButton.h"

class JPUIRadioButtonWithButton : public JPUIRadioButton
{
public:
    /// The label is translated already. Without one there is no button.
    JPUIRadioButtonWithButton(long session, wxWindow* parent, const String& keyword, int flags,
                              const String& buttonLabel, int gap = 0);

    using JPUIRadioButton::SetUISelection;
    void SetUISelection(long index) override;
    void UpdateControlSetting() override;

private:
    void AddRadioButtonToSizer(const String& label, wxRadioButton* radio, wxBoxSizer* sizer, int flag,
                               int border) override;
    void EnableButton();
    void EditMedia();

    const String m_strButtonLabel;
};
