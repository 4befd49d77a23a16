// The range of a colorant or of clear ink. The control of the ink makes it for a pair of keywords, and lists
// it in its container.
#pragma once

#include "JPUIFeatureRange.h"

class PageSheetsRangeUI : public JPUIFeatureRange
{
public:
    PageSheetsRangeUI(long session, wxWindow* parent, const String& typeKey, const String& valueKey);

    ControlKind GetUIType() const override { return ControlKind::PageRange; }
    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    /// While it is disabled, a job that can be edited shows all pages.
    void EnableUI(bool enable) override;
    /// Both keywords.
    int SetControlLocked(bool locked) override;

private:
    String GetRangeUnit() const override;
};
