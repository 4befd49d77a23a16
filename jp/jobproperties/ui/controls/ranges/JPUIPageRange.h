// Which pages, records or sheets of a job are printed. The control's keyword holds one of its options or a
// range of pages. A range of records or sheets stands in four further keywords, which say what it counts;
// the control's own has no value then.
#pragma once

#include "JPUIRangeRows.h"

class JPUIPageRange : public JPUIRangeRows
{
public:
    JPUIPageRange(long session, wxWindow* parent, const String& keyword, int flags);

    /// The range of one job, whatever it counts, or the name of its option.
    static void GetJobPageRangeUISetting(long session, int job, const String& keyword, String& text);

    ControlKind GetUIType() const override { return ControlKind::PageRange; }
    using JPUIRangeRows::GetUISelection;
    using JPUIRangeRows::SetUISelection;
    /// The name of an option, or a range.
    void SetUISelection(const wxString& text) override;
    void GetUISelection(wxString& text) override;
    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;

    bool SetUIFromControl() override;
    void UpdateUIFromControl() override;
    /// The empty field of jobs whose ranges differ is valid: it leaves each its own.
    bool IsCurrentSettingValid() override;
    /// A range that is not valid is not written.
    int SetControlFromUI() override;
    /// Takes a range of records or sheets away.
    int SetControlSetting(const String& value) override;
    void OnConflictResolved() override;
    bool GetControlLocked() override;

private:
    /// The values of the four keywords.
    struct CountedRange {
        String inputUnits, outputUnits, inputRange, outputRange;
    };

    void CreateUI();
    bool IsOpen(const Row& row) override;
    /// (unit, text) of a range of records or sheets; no unit when the jobs have none.
    KeyValue GetCountedRange() const;
    /// True when that has changed something.
    bool SetCountedRange(const CountedRange& range);
};
