// "Define Cover...", which opens the cover dialog, with the medium of the cover below it. For saddle booklets
// of booklet maker 4.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIBMCoverMixedMedia : public JPUIBaseControl
{
public:
    JPUIBMCoverMixedMedia(long session, wxWindow* parent, int flags);

    ControlKind GetUIType() const override { return ControlKind::BookletCoverMixedMedia; }
    bool SetUIFromControl() override;
    using JPUIBaseControl::GetUISelection;
    void GetUISelection(wxString& text) override;
    /// The dialog has written already.
    int SetControlFromUI() override { return 0; }
    void DisplayShowHideIcon() override;
    void UpdateUIShowHide() override;

private:
    wxStaticText* m_pMediaText = nullptr;
};
