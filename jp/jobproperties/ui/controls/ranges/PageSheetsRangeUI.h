// The range of a colourant or of clear ink. The panel that owns it makes it for a pair of keywords, lists it
// in its container, and says with SetEnabled whether it can be used.
#pragma once

#include "JPUIFeatureRange.h"

/// Posted to the parent when another row was chosen, by the user or by the layout of the jobs.
wxDECLARE_EVENT(wxEVT_COMMAND_CONTROL_STATE_CHANGED, wxCommandEvent);

class PageSheetsRangeUI : public JPUIFeatureRange
{
public:
    PageSheetsRangeUI(long session, wxWindow* parent, const String& typeKey, const String& valueKey);

    /// It takes effect at the next refresh.
    void SetEnabled(bool enabled) { m_bEnabledByOwner = enabled; }
    /// After the user has changed the layout: the jobs' ranges count what they have now.
    void UpdateControlSettings();

    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    /// While it is disabled, a job that can be edited shows all pages.
    void EnableUI(bool enable) override;
    /// Both keywords.
    int SetControlLocked(bool locked) override;

private:
    String GetRangeUnit() const override;
    void OnRadioButton(wxCommandEvent& event) override;
    void OnGetFocus(wxCommandEvent& event) override;
    void PostStateChanged();

    bool m_bEnabledByOwner = true;
};
