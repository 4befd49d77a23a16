// A custom paper size: three controls (width, height, unit) seen as the one setting "612.00 792.00".
//
// Lengths are hundredths of their unit ("Point", "Inch", "MM"); the controls hold hundredths of a point. The
// setting "False" stands for no custom size. A job is a slot; -1 means the current settings.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// Keywords of the three controls.
struct CustomSizeKeys {
    String width;
    String height;
    String unit;
};

class QZCustomSizeInfo
{
public:
    /// Creates the unit control beside the page size and sets 612 by 792 points; without a page size the
    /// record has no unit control and sets nothing.
    QZCustomSizeInfo(CustomSizeKeys keys, QZControlInfo* model);
    virtual ~QZCustomSizeInfo() = default;

    String GetUnitKey() const { return m_keys.unit; }
    String GetWidthKey() const { return m_keys.width; }
    String GetHeightKey() const { return m_keys.height; }
    void CreateUnitControl(const String& group);
    /// Defaults and current settings of the listed controls; those that the model lacks are skipped.
    void InitControls(const KeyValues& settings);
    void InitPPDDefaults(const KeyValues& defaults);
    /// Width and height from a setting.
    void InitSettings(const String& setting);

    // Size texts: two numbers with a separator between them.
    /// False, outputs untouched, when the text does not split. Two decimals count, after any character.
    static bool SetSetting(const String& text, long& width, long& height, const String& from,
                           const String& to, const String& separator);
    static String GetSetting(long width, long height, const String& from, const String& to,
                             const String& separator);
    static bool SplitSettings(const String& text, String& first, String& second, const String& separator);

    // Ranges, in hundredths of a point; an output may be null and stays untouched without a control.
    void GetPaperWidthRange(long* minimum, long* maximum) const;
    void GetPaperHeightRange(long* minimum, long* maximum) const;
    void GetControlRange(const String& keyword, long* minimum, long* maximum) const;
    /// Width and height lie in their ranges, bounds included.
    bool IsValidSetting(const String& setting) const;

    void SetDefaultUnit(const String& unit);
    String GetDefaultUnit() const { return m_defaultUnit; }
    /// The default unit where the jobs differ.
    String GetCurrentUnit(int job) const;

    // The size of a job.
    String GetDefaultSetting(int job) const;
    long GetSizeValue(const String& keyword, int job) const;
    void SetSizeValue(const String& keyword, long value, int job);
    /// An empty unit stands for the current one.
    String GetSizeString(const String& separator, const String& unit, int job) const;
    void SetSizeString(const String& text, const String& unit, int job);
    bool HasBeenChanged(int job) const;
    int RestoreJobSetting(int job);

    // One setting, and the three of the window.
    /// From `start` on, the three pairs become one ("*CustomPageSize", setting).
    void ConvertSettingFromUI(KeyValues& settings, int start) const;
    /// Appends the three pairs, the size brought into its ranges; false without a size.
    bool ConvertSettingToUI(const String& setting, KeyValues& out) const;

    // Names: "8.50 x 11.00 Inches".
    int GetDisplayString(const String& setting, const String& unit, String& name) const;
    /// In the current unit; the job plays no part in either direction.
    int GetControlOptionNameFromKey(const String& setting, String& name, int job) const;
    int GetControlOptionKeyFromName(const String& name, String& setting, int job) const;

private:
    /// A length that the control shows as this one in that unit stays as it is: going through another unit
    /// and back loses nothing.
    long ToPoints(long length, const String& unit, const String& keyword, int job) const;

    QZControlInfo* m_model;
    CustomSizeKeys m_keys;
    String m_defaultUnit = L"Point";
};
