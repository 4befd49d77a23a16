/*
 * Lets the user enter a paper size without touching the job. The two lengths and the unit are
 * ordinary setting controls wrapped in OnTrial, which redirects their reads and writes to a string
 * of their own. Choosing a unit passes through UpdateUI to ShowLengthsIn, which shows the stored
 * lengths anew, while GetSize goes on reading them in points. On validation the size also has to
 * suit the MediaRules found from the opener.
 */
#include "JPDlgCustomPageSize.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/ui/controls/media/MediaRules.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIUnitSize.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

#include <wx/statbox.h>
#include <wx/stattext.h>

// Overrides the pair of methods through which a control reads and writes its setting. They belong
// together: what one stores, the other has to return, or the control would show something other
// than what GetSize reads.
template <typename Control>
class JPDlgCustomPageSize::OnTrial : public Control
{
public:
    using Control::Control;

    bool GetControlSetting(String& value) override
    {
        // Succeeds even before anything has been stored; the setting is an empty string then.
        value = m_setting;
        return true;
    }
    int SetControlSetting(const String& value) override
    {
        m_setting = value;
        return kOk;
    }

private:
    String m_setting;
};

class JPDlgCustomPageSize::Length : public OnTrial<JPUIUnitSize>
{
public:
    Length(long session, wxWindow* parent, const KeyValue& length, uint64_t value, const VYXRANGE& range)
        : OnTrial(session, parent, length.key, length.value, UIFlag::LabelInLine, wxHORIZONTAL, kPoint)
    {
        // A maximum of 0 stands for no limits, and the control then gets no range.
        if (range.maximum > 0)
            SetSettingRange(static_cast<long>(range.minimum), static_cast<long>(range.maximum));
        // Comes after the range, so that GetValidValue can take it into account. The starting
        // value is stored through OnTrial and so stays in this control.
        SetControlSetting(StrFmt::GetTxt(GetValidValue(static_cast<long>(value))));
    }

    /// Here no job could fill an empty field.
    bool IsValidUISetting(const wxString& text, long& nearest) override
    {
        // The base is asked first, so that it sees an empty text too and can set `nearest`.
        return JPUIUnitSize::IsValidUISetting(text, nearest) && !text.empty();
    }
    int SetControlFromUI() override
    {
        long nearest = 0;
        // Text that is not valid is not stored, so the last valid length stays in force.
        return IsValidUISetting(GetUIText(), nearest) ? JPUIBaseControl::SetControlFromUI() : kFailed;
    }
};

JPDlgCustomPageSize::JPDlgCustomPageSize(long session, wxWindow* opener,
                                         const SettingDialogs::CustomSize& request)
    : JPDlgContainer(session, opener, request.title), m_pOpener(opener)
{
    auto* boxes = new wxBoxSizer(wxHORIZONTAL);
    boxes->Add(CreateLengths(request), 1, wxEXPAND);
    boxes->Add(CreateUnits(request.unit), 0, wxEXPAND | wxLEFT, Spacing::Controls);
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(boxes, 0, wxEXPAND);
    if (request.feedEdgeNote) {
        const wxString note = UILanguageManager::Localize(
            L"Feed edge is the side of the paper that goes into the printer and must be\nplaced in the tray "
            L"correctly for the desired output.");
        contents->Add(UIText::CreateStaticUI(this, L"*" + note), 0, wxTOP, Spacing::Controls);
    }
    // The ranges are longest in points, so the dialog that fits them fits every unit.
    SetContents(contents);

    SetUISettings();
    UpdateUIs();
    AdjustPosition();
    // A length with a fixed value has been disabled and cannot take the focus, so the height gets
    // it when the width is fixed.
    CNFloatSpinCtrl* first = m_lengths[m_lengths[0]->IsEnabled() ? 0 : 1]->GetSpin();
    first->SetFocus();
    // With the text selected, typing replaces the old number at once.
    first->SelectAll();
}

wxSizer* JPDlgCustomPageSize::CreateLengths(const SettingDialogs::CustomSize& request)
{
    auto* box = new wxStaticBoxSizer(wxVERTICAL, this, UILanguageManager::Localize(L"Dimensions"));
    // Used as a plain pair here: the minimum is the width and the maximum is the height. GetSize
    // puts them together in the same way.
    VYXRANGE size;
    size.SetRange(request.size);
    const auto create = [&](const KeyValue& length, uint64_t value, const VYXRANGE& range) {
        auto* control = Add(new Length(m_sessionId, box->GetStaticBox(), length, value, range));
        control->GetSpin()->SetFormat(L"%.02f");
        control->GetSpin()->SetRangeFormat(CNFloatSpinCtrl::kRangeFormat);
        // It can only be one number.
        if (range.maximum > 0 && range.minimum >= range.maximum) control->Enable(false);
        box->Add(control, 0, wxEXPAND | wxLEFT | wxRIGHT | wxTOP, Spacing::Controls);
        return control;
    };
    // Braced values are evaluated from left to right, so the width is created first and stands
    // above the height. The indexes 0 and 1 keep that meaning in the rest of the class.
    m_lengths = {create(request.width, size.minimum, request.widthRange),
                 create(request.height, size.maximum, request.heightRange)};
    box->AddSpacer(Spacing::Controls);
    JPUIBase::AlignLabels({m_lengths[0], m_lengths[1]});

    // IncTo takes the larger value in each direction, so both fields end up equally wide: 80 and
    // 96 both become 96.
    wxSize widest = m_lengths[0]->GetSpin()->GetEffectiveMinSize();
    widest.IncTo(m_lengths[1]->GetSpin()->GetEffectiveMinSize());
    for (Length* length : m_lengths)
        length->GetSpin()->SetMinSize(widest);
    return box;
}

wxSizer* JPDlgCustomPageSize::CreateUnits(const KeyValue& unit)
{
    const wxString title = UILanguageManager::Localize(L"Unit");
    auto* box = new wxStaticBoxSizer(wxHORIZONTAL, this, title);
    m_pUnit = Add(new OnTrial<JPUIRadioButton>(m_sessionId, box->GetStaticBox(), unit.key,
                                               UIFlag::NoLabel | UIFlag::RadiosInColumn));
    m_pUnit->SetControlSetting(unit.value);
    // The control is made without a label, so it is given the title of the box as its name.
    m_pUnit->SetNewUIName(title);
    box->Add(m_pUnit, 0, wxALIGN_CENTER_VERTICAL | wxALL, Spacing::Related);
    return box;
}

// Reads the stored settings and not the text in the fields, so the unit on display has no
// influence. Settings of 595 and 842 give "595 842".
String JPDlgCustomPageSize::GetSize() const
{
    return VYXRANGE(LeadingNumber(m_lengths[0]->GetSetting()), LeadingNumber(m_lengths[1]->GetSetting()))
        .GetRange();
}

void JPDlgCustomPageSize::UpdateUI(UIBase_X* changed, bool)
{
    String unit;
    // The order matters: GetUISetting fills `unit` before it is checked. Changes to a length end
    // here, as nothing else depends on them.
    if (changed == m_pUnit && m_pUnit->GetUISetting(unit) && JPUIUnitSize::IsUnitDefined(unit))
        ShowLengthsIn(unit);
}

void JPDlgCustomPageSize::ShowLengthsIn(const String& unit)
{
    for (Length* length : m_lengths) {
        // The unit is set before the reload, which then writes the stored length in that unit. The
        // stored value itself is not converted, so switching back and forth loses nothing.
        length->UpdateUnits(unit);
        length->Reload();
    }
}

bool JPDlgCustomPageSize::ValidateSettings()
{
    // The checks of the container come first; the size is not judged while they fail.
    if (!JPDlgContainer::ValidateSettings()) return false;
    MediaRules* rules = MediaRules::Of(m_pOpener);
    // An opener without rules around it sets no further condition.
    if (!rules || rules->AllowsCustomSize(*m_pOpener, GetSize())) return true;
    ShowMessage(this,
                UILanguageManager::Localize(L"Selected paper does not satisfy the aspect ratio constraint."),
                GetTitle(), wxOK | wxICON_ERROR);
    return false;
}
