// A length that the model holds in one unit and that is shown in another: "Point", "Inch" or "MM".
#pragma once

#include "JPUIFloatSpin.h"

class JPUIUnitSize : public JPUIFloatSpin
{
public:
    /// Shown in `unit`, unless a setting names that of the length.
    JPUIUnitSize(long session, wxWindow* parent, const String& keyword, int flags, int orientation,
                 const String& unit);
    JPUIUnitSize(long session, wxWindow* parent, const String& keyword, const String& label, int flags,
                 int orientation, const String& unit);

    ControlKind GetUIType() const override { return ControlKind::UnitSize; }
    /// As the model and SettingRules have it, until SetSettingRange moves it.
    void GetSettingRange(long& min, long& max) const override;
    /// For limits that follow other settings. The model's own range, which other controls share, and the
    /// value stay as they are.
    void SetSettingRange(long min, long max);

    const String& GetCurrentUnit() const override { return m_strCurrentUnit; }
    /// Range and value stay as they are.
    virtual void SetCurrentUnit(const String& unit) { m_strCurrentUnit = unit; }
    /// Takes the unit, if it is one of the three, and converts the range. Reload then shows the value in it.
    void UpdateUnits(const String& unit);
    static bool IsUnitDefined(const String& unit);
    // These two also take the range again, if that has moved.
    bool SetUIFromControl() override;
    void EnableUI(bool enable) override;

private:
    void InitSetting(const String& unit);
    void FollowUnit();
    /// False when it is the same as before.
    bool UpdateRange();

    long m_lSettingMin = 0;
    long m_lSettingMax = 0;
    std::pair<long, long> m_modelRange;
    String m_strCurrentUnit;
};
