// The switch of image enhancement, and below it the part of the job to which it applies. Each click on the
// switch begins with all pages again.
#pragma once

#include "JPUIFeatureRange.h"

class EnhanceImagePageRangeControl : public JPUIFeatureRange
{
public:
    /// Of the flags only UIFlag::Icon counts; the header of its sub-group has the lock.
    EnhanceImagePageRangeControl(long session, wxWindow* parent, const String& keyword, int flags);

    using JPUIFeatureRange::SetUISelection;
    /// The name of one of the switch's options; the range comes from the model.
    void SetUISelection(const wxString& display) override;
    /// Writes only what the user has changed.
    int SetControlFromUI() override;
    void OnConflictResolved() override;

private:
    String GetRangeUnit() const override;
    bool AreRowsInUse() override;
    int WriteSwitch();
    void RestartRange();
    void TellHost(const String& key, const String& former, const String& present);

    wxCheckBox* const m_pSwitch;
    String m_strOnKey;
    String m_strOffKey;
    /// A conflict that is being solved is about the switch.
    bool m_bSwitching = false;
};
