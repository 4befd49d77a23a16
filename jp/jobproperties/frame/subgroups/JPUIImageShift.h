// Moves the image on the sheet: a switch, a unit, and for each side two offsets with arrows that nudge them.
#pragma once

#include "JPFeatureControls.h"

class JPUIUnitSize;

class JPUIImageShift : public JPFeatureControls
{
public:
    /// Of the seven keywords of the image shift it shows those that the printer has.
    JPUIImageShift(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void SetUISettings() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;

protected:
    void ApplyRules(JPUIBase& control) override;

private:
    /// A field with the arrows that move it. The last of a box also has its picture and the line with the
    /// range.
    struct Offset {
        JPUIUnitSize* field;
        std::vector<wxWindow*> parts;
        wxStaticText* range = nullptr;
    };

    void AddSwitchAndUnit(const Strings& keys);
    wxSizer* CreateSide(const String& title, const String& keyX, const String& keyY);
    JPUIBase* CreateArrow(wxWindow* box, JPUIBase::Arrow direction, const String& key, int step);
    JPUIUnitSize* CreateField(wxWindow* box, const String& key, const String& side, const String& axis);
    void Nudge(const String& key, int step);
    void ShowRanges();

    std::vector<Offset> m_offsets;
    wxStaticText* m_note = nullptr;
};
