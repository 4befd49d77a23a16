// A trim that follows from other settings, as a line of text: "Head trim: 3.0 Millimeters (0.0
// - 12.5)".
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIMargin;

class TrimLine : public JPUIBaseControl
{
public:
    /// It shows the unit of that length.
    TrimLine(long session, wxWindow* parent, const String& key, const JPUIMargin& inUnitOf);

    /// While something is trimmed.
    void EnableUI(bool enable) override;
    bool SetUIFromControl() override;
    using JPUIBaseControl::GetUISelection;
    void GetUISelection(wxString& text) override;
    void ResetUnit(const String&) override { Reload(); }

private:
    const JPUIMargin& m_inUnitOf;
    wxStaticText* const m_text;
};
