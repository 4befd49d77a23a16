// The two kinds of setting control that hold a number or a free text.
#pragma once

#include "QZControl.h"

#include <optional>
#include <utility>

/// Its settings and bounds are whole numbers: the value times ten to the precision; with a unit, in points.
class QZValueControl : public QZSettingControl
{
public:
    using QZSettingControl::QZSettingControl;

    int GetSettingType() const override { return SETTING_VALUE; }
    bool IsSameSetting(const String& a, const String& b) const override;
    String SetValidSetting(const String& value) const override;
    int IsValidValue(const String& value) const override;
    int ConvertFromUI(String& value) const override;
    int ConvertToUI(String& value) const override;
    void Reset() override;

    void SetRange(long minimum, long maximum);
    /// What the jobs of a session allow; Reset brings back the range of the printer description.
    void SetRangeOfJobs(long minimum, long maximum);
    /// Rescales bounds and all values; 0 to 6 decimal places.
    void SetPrecision(int places);
    /// Converts bounds and all values; `from` becomes the control's unit.
    void ConvertUnits(const String& from, const String& to);

    long m_minimum = 0;
    long m_maximum = 0;
    float m_floatMinimum = 0;
    float m_floatMaximum = 0;
    int m_increment = 1;
    int m_precision = 0;
    /// Decimal places that the job form keeps; -1: all.
    int m_jobPrecision = -1;
    /// "Point", "Inch", "MM"; empty: a plain number.
    String m_unit;

private:
    /// Bounds, current and default setting, and those of all jobs.
    template <typename Change>
    void ChangeNumbers(Change change);

    /// While that of the jobs holds.
    std::optional<std::pair<long, long>> m_describedRange;
};

class QZNoteControl : public QZSettingControl
{
public:
    using QZSettingControl::QZSettingControl;

    int GetSettingType() const override { return SETTING_NOTE; }
    /// Cut to the longest length.
    String SetValidSetting(const String& value) const override;

    int m_maxLength = 1024;
};
