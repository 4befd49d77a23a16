// A drop-down that opens no list: its container gets wxEVT_COMMAND_CNTEXTARROW_DROPDOWN and opens a chooser
// of its own.
#pragma once

#include "JPUIComboBox.h"

class JPUIComboPopup : public JPUIComboBox
{
public:
    JPUIComboPopup(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIComboPopup(long session, wxWindow* parent, const String& keyword, const String& label,
                   const Strings& options, int flags);

    ControlKind GetUIType() const override { return ControlKind::ComboPopup; }

private:
    void AddFace(const Strings& options);
    void OnShowDropDown(wxCommandEvent& event) override { event.Skip(); }
    void OnCloseDropDown(wxCommandEvent& event) override { event.Skip(); }
};
