/*
 * Builds a column with one row for each trim angle that the model has a control for, the unit
 * written beside the field. The jobs hold whole millimeters: a plain size field edits them
 * directly, while the field for inches converts values and range in both directions. The fields
 * are made first, then aligned and loaded together, and the dialog is positioned last, when its
 * contents are complete.
 */
#include "BmDlgTrimAngles.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIUnitSize.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

#include <cmath>

#include <wx/stattext.h>

namespace
{
constexpr const wchar_t* kAngles[] = {Key::QZBookHeadTrimAngle, Key::QZBookFootTrimAngle,
                                      Key::QZBookFaceTrimAngle};

/// The model counts whole millimeters; hundredths of an inch tell them apart.
class AngleInInches : public JPUIUnitSize
{
public:
    AngleInInches(long session, wxWindow* parent, const String& keyword, int flags)
        : JPUIUnitSize(session, parent, keyword, flags, wxHORIZONTAL, kMillimeter)
    {
        // The spin control counts hundredths of an inch as whole numbers, so 39 stands for 0.39.
        GetSpin()->SetPrecision(kDecimals);
        GetSpin()->SetFormat(L"%.2f");
        ShowRange();
    }

    bool SetUIFromControl() override
    {
        // The converted limits are set after the base class has refreshed the field, so that they
        // are the ones that stay.
        const bool shown = JPUIUnitSize::SetUIFromControl();
        ShowRange();
        return shown;
    }
    bool OptionKeyToDisplayString(const String& key, String& display) override
    {
        if (IsUnknownSetting(key)) return JPUIUnitSize::OptionKeyToDisplayString(key, display);
        // 10 mm / 0.254 is 39.37, rounded to 39 and shown as 0.39.
        display = GetDisplayValue(ToInches(GetValidValue(LeadingNumber(key))));
        return true;
    }
    bool DisplayStringToOptionKey(const String& display, String& key) override
    {
        if (display.empty() || GetSpin()->IsWrongFormat(display))
            return JPUIUnitSize::DisplayStringToOptionKey(display, key);
        // The way back: 39 * 0.254 is 9.906, which rounds to 10 mm again. Rounding to a hundredth
        // of an inch is off by 0.127 mm at most, less than half a millimeter, so a value that is
        // shown and read back unchanged stays the same.
        key = StrFmt::GetTxt(GetValidValue(std::lround(GetUISettingValue(display) * kMillimeters)));
        return true;
    }

private:
    static constexpr int kDecimals = 2;
    /// In a hundredth of an inch.
    static constexpr double kMillimeters = 0.254;

    static long ToInches(long millimeters) { return std::lround(millimeters / kMillimeters); }
    void ShowRange()
    {
        long min = 0;
        long max = 0;
        GetSettingRange(min, max);
        SetRange(ToInches(min), ToInches(max));
    }
};
}  // namespace

BmDlgTrimAngles::BmDlgTrimAngles(long session, wxWindow* parent, const String& unit)
    : JPDlgContainer(session, parent, UILanguageManager::Localize(L"Trim Angles"))
{
    const bool inInches = unit == kInch;
    const wxString unitName =
        inInches ? UILanguageManager::Localize(L"Inches") : UILanguageManager::Localize(L"Millimeters");
    auto* contents = new wxBoxSizer(wxVERTICAL);
    std::vector<JPUIBase*> fields;
    for (const wchar_t* keyword : kAngles) {
        // An angle without a control gets no row, so there may be fewer than three.
        if (!Model().FindSettingControl(keyword)) continue;
        JPUIBase* field = inInches ? new AngleInInches(m_sessionId, this, keyword, UIFlag::LabelInLine)
                                   : new JPUIUnitSize(m_sessionId, this, keyword, UIFlag::LabelInLine,
                                                      wxHORIZONTAL, kMillimeter);
        fields.push_back(Add(field));
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        row->Add(field, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Tight);
        row->Add(UIText::CreateStaticUI(this, unitName), 0, wxALIGN_CENTER_VERTICAL);
        contents->Add(row, 0, wxTOP, contents->IsEmpty() ? 0 : Spacing::Controls);
    }
    JPUIBase::AlignLabels(fields);
    SetContents(contents);
    SetUISettings();
    UpdateUIs();
    AdjustPosition();
}
