/*
 * Builds the watermark editor from titled sections and keeps fields, sliders and preview in step
 * with one record, m_watermark. A field's event handler writes its value into the record and calls
 * Changed, which sets what is enabled and redraws the preview. A drag goes the other way: the
 * preview writes into the same record and then calls back, and the Set...Settings methods copy the
 * values to the fields with ChangeValue, so that no new events arise. Sections are built before
 * the preview exists, so nothing may call Changed until the constructor has made it. OnDialogClose
 * has the last word on numbers out of range.
 */
#include "JPDlgWatermark.h"

#include "JPWMPreview.h"
#include "WatermarkValues.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "jp/platform/gtk/Toolkit.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/colordlg.h>
#include <wx/radiobut.h>
#include <wx/sizer.h>
#include <wx/slider.h>
#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
constexpr int kLongestText = 50;
constexpr int kSmallestFont = 7;
constexpr int kLargestFont = 600;
constexpr int kNumberWidth = 60;
constexpr int kLabelWidth = 56;
const wxSize kPreviewSize(220, 220);

// The values of both enums are positions in a radio group, so they must follow the order in which
// the buttons are added.
enum { kToner, kCustomColor };
enum { kCenterd, kRelative };

struct Channel {
    const wchar_t* name;
    int shift;
};
// A color is 0xRRGGBB. The order here is also that of m_colorFields, since SetColorSetting uses
// one index for both.
constexpr Channel kChannels[] = {
    {Localizable(L"Red"), 16},
    {Localizable(L"Green"), 8},
    {Localizable(L"Blue"), 0},
};

/// Its arrows lead from one bound to the other.
class WrappingSpinCtrl : public CNSpinCtrl
{
public:
    using CNSpinCtrl::CNSpinCtrl;

    // With the font size's range of 7 to 600, a step up from 600 gives 7 and a step down from 7
    // gives 600. Other steps are left to the base class.
    void IncreaseValue(bool up) override
    {
        if (GetValue() == (up ? GetMax() : GetMin()))
            SetValue(up ? GetMin() : GetMax());
        else
            CNSpinCtrl::IncreaseValue(up);
    }
};

// Stations count from 1. For a version other than 24 the loop's condition fails at once, and the
// answer is false.
bool IsUseSpecTonerSupported(const JPUISession& session)
{
    String version;
    String stations;
    session.GetModel().GetCDIVersion(version);
    session.GetModel().GetCDIMaxNValue(stations);
    for (int station = 1; version == L"24" && station <= LeadingInt(stations); ++station)
        if (session.IsClearCoatInstalled(station)) return true;
    return false;
}
}  // namespace

JPDlgWatermark::JPDlgWatermark(JPUISession& session, wxWindow* parent, const QZWatermark& watermark,
                               const String& title)
    : UIDlgContainer(parent, title), m_session(session), m_watermark(watermark)
{
    auto* left = new wxBoxSizer(wxVERTICAL);
    left->Add(CreateTextUI(), 0, wxEXPAND | wxBOTTOM, Spacing::Controls);
    left->Add(CreateAngleUI(), 0, wxEXPAND);
    m_pPreview = new JPWMPreview(session.GetModel(), this, kPreviewSize, true);

    auto* grid = new wxFlexGridSizer(2, Spacing::Controls, Spacing::Controls);
    grid->Add(left, 0, wxEXPAND);
    grid->Add(m_pPreview, 0, wxEXPAND);
    grid->Add(CreateColorUI(), 0, wxEXPAND);
    if (session.GetModel().IsWatermarkPositionSupported()) grid->Add(CreatePositionUI(), 0, wxEXPAND);
    SetContents(grid);
    CenterOnParent();

    // The preview gets the address of the record, not a copy, so both sides edit the same one.
    // When the callback runs, the preview has already written the record and redrawn itself, hence
    // no Changed here. The color is left out because a drag changes just angle and offset.
    m_pPreview->SetWatermark(&m_watermark, [this] {
        SetAngleSettings();
        SetPositionSettings();
        EnableFields();
    });
    SetAngleSettings();
    SetColorSetting();
    SetPositionSettings();
    Changed();
}

// ---------------------------------------------------------------------- The parts of a section

JPDlgWatermark::Section JPDlgWatermark::CreateSection(const wxString& title)
{
    // The widgets of a section are made as children of the static box, which is why its window is
    // handed out as their parent.
    auto* box = new wxStaticBoxSizer(wxVERTICAL, this, title);
    auto* grid = new wxFlexGridSizer(2, Spacing::Related, Spacing::Related);
    box->Add(grid, 0, wxALL, Spacing::Controls);
    return {box, box->GetStaticBox(), grid};
}

void JPDlgWatermark::Section::AddLabel(const wxString& name) const
{
    wxStaticText* label = UIText::CreateStaticUI(parent, name + UILanguageManager::Localize(L":"));
    // Short labels are widened to a common width, so that the fields of different sections line
    // up; a longer label keeps the width it needs.
    label->SetMinSize(wxSize(std::max(label->GetBestSize().x, kLabelWidth), -1));
    grid->Add(label, 0, wxALIGN_CENTER_VERTICAL);
}

void JPDlgWatermark::AddChoice(const Section& section, const wxString& name, const Strings& entries,
                               int selection, Setter set)
{
    section.AddLabel(name);
    auto* choice =
        new CNChoice(section.parent, wxID_ANY, wxDefaultPosition, wxSize(Spacing::WidestChoice, -1));
    accessibility::SetName(choice, name);
    // Escaping keeps an ampersand in an entry visible, where it would otherwise be taken for a
    // mnemonic.
    for (const String& entry : entries)
        choice->Append(wxControl::EscapeMnemonics(entry));
    choice->SetSelection(selection);
    choice->Enable(!entries.empty());
    // The setter receives an index into entries, so the caller must look it up in a list of the
    // same order. It is captured by value, since it is called long after this method has returned.
    choice->Bind(wxEVT_CHOICE, [this, choice, set](wxCommandEvent&) {
        set(choice->GetSelection());
        Changed();
    });
    section.grid->Add(choice);
}

CNSpinCtrl* JPDlgWatermark::AddNumber(const Section& section, const wxString& name, int min, int max,
                                      bool wraps, Setter set)
{
    section.AddLabel(name);
    const wxSize size(kNumberWidth, -1);
    CNSpinCtrl* field = wraps ? new WrappingSpinCtrl(section.parent, wxID_ANY, wxDefaultPosition, size)
                              : new CNSpinCtrl(section.parent, wxID_ANY, wxDefaultPosition, size);
    field->SetRange(min, max);
    accessibility::SetName(field, name);
    // While the user types, the number may be out of range for a moment. The record then gets the
    // nearest bound and the field keeps what was typed: on the way to a font size of 30, the "3"
    // stores 7 and the "30" stores 30. A number that is still out of range at the end is caught in
    // OnDialogClose.
    field->Bind(wxEVT_TEXT, [this, field, set](wxCommandEvent&) {
        set(static_cast<int>(std::clamp(field->GetValue(), field->GetMin(), field->GetMax())));
        Changed();
    });
    section.grid->Add(field);
    // OnDialogClose goes through this list in the order of creation and needs the name for its
    // message.
    m_numbers.push_back({field, name});
    return field;
}

wxSlider* JPDlgWatermark::AddSlider(const Section& section, CNSpinCtrl* field, const wxString& name,
                                    const wxString& unit)
{
    const int min = static_cast<int>(field->GetMin());
    const int max = static_cast<int>(field->GetMax());
    auto* slider = new wxSlider(section.parent, wxID_ANY, min, min, max, wxDefaultPosition, wxDefaultSize,
                                wxSL_HORIZONTAL | wxSL_AUTOTICKS);
    constexpr int kTickFrequency = 4;
    slider->SetTickFreq(kTickFrequency);
    accessibility::SetName(slider, name);
    // The slider writes to the field alone. The record changes through the field's own text
    // handler, so that typing and sliding take the same path.
    slider->Bind(wxEVT_SLIDER,
                 [field, slider](wxCommandEvent&) { field->SetValue(long{slider->GetValue()}); });

    constexpr int kSteps = 4;
    auto* scale = new wxBoxSizer(wxHORIZONTAL);
    // Five marks at equal steps: a range of 0 to 100 gives 0, 25, 50, 75 and 100, with the unit at
    // the first and last. Where the range begins below zero, positive marks get a plus sign.
    for (int step = 0; step <= kSteps; ++step) {
        const int value = min + (max - min) * step / kSteps;
        const wxString sign = min < 0 && value > 0 ? L"+" : L"";
        const bool isEnd = step % kSteps == 0;
        const wxString text = sign + StrFmt::GetTxt(value) + (isEnd ? unit : wxString());
        // Each mark is centerd in its share of the length; those at the ends stand flush.
        auto* share = new wxBoxSizer(wxVERTICAL);
        share->Add(UIText::CreateStaticUI(section.parent, text, true), 0,
                   !isEnd      ? wxALIGN_CENTER_HORIZONTAL
                   : step == 0 ? wxALIGN_LEFT
                               : wxALIGN_RIGHT);
        // The shares are 2, 3, 3, 3 and 2, together 13. On a length of 130 pixels the inner marks
        // are centered at 35, 65 and 95, close to the quarters, provided that the texts fit their
        // shares.
        scale->Add(share, isEnd ? 2 : 3);
    }
    section.sizer->Add(slider, 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
    section.sizer->Add(scale, 0, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);
    return slider;
}

// ---------------------------------------------------------------------- The sections

wxSizer* JPDlgWatermark::CreateTextUI()
{
    const Section section = CreateSection(UILanguageManager::Localize(L"Watermark Text"));
    const wxString name = UILanguageManager::Localize(L"Text");
    section.AddLabel(name);
    auto* text =
        new CNTextCtrl(section.parent, wxID_ANY, wxDefaultPosition, wxSize(Spacing::WidestChoice, -1));
    text->m_bAllowSpace = true;
    text->SetMaxLength(kLongestText);
    // The handler is bound after this, and ChangeValue sends no event, so the first fill doesn't
    // reach Changed.
    text->ChangeValue(m_watermark.m_text);
    accessibility::SetName(text, name);
    text->Bind(wxEVT_TEXT, [this, text](wxCommandEvent&) {
        m_watermark.m_text = text->GetValue();
        Changed();
    });
    section.grid->Add(text);
    text->SetFocus();

    // A copy, since a font may be added and the list is sorted; the model's own list stays as it
    // is.
    Strings fonts = m_session.GetModel().m_fonts;
    // The watermark may have been made for another printer.
    if (!m_watermark.m_fontName.empty()) StrUtl::AppendKeys({m_watermark.m_fontName}, fonts, true);
    // Sorting must come before AddChoice: the selected index and the copy of the list in the
    // setter both rely on the final order.
    std::stable_sort(fonts.begin(), fonts.end(),
                     [](const String& a, const String& b) { return a.Cmp(b) < 0; });
    AddChoice(section, UILanguageManager::Localize(L"Font"), fonts,
              StrUtl::FindString(fonts, m_watermark.m_fontName),
              [this, fonts](int font) { m_watermark.m_fontName = fonts[font]; });

    // Here the handler is bound already, so the first value has to go in by ChangeValue. An event
    // would lead to Changed while m_pPreview is still null.
    AddNumber(section, UILanguageManager::Localize(L"Size"), kSmallestFont, kLargestFont, true,
              [this](int size) { m_watermark.m_fontSize = size; })
        ->ChangeValue(long{m_watermark.m_fontSize});
    // The style is offered for printers that can't place the watermark; the others get the
    // position section instead.
    if (!m_session.GetModel().IsWatermarkPositionSupported())
        AddChoice(section, UILanguageManager::Localize(L"Style"), watermark::GetStyleNames(),
                  m_watermark.GetFontStyle(), [this](int style) { m_watermark.SetFontStyle(style); });
    return section.sizer;
}

wxSizer* JPDlgWatermark::CreateAngleUI()
{
    const wxString name = UILanguageManager::Localize(L"Angle");
    const Section section = CreateSection(name);
    // The setter uses m_pAngleSlider, which is made in the next step. That works because it runs
    // on a text event, and none is sent before the slider exists.
    m_pAngle = AddNumber(section, name, -watermark::kSteepestAngle, watermark::kSteepestAngle, true,
                         [this](int angle) { m_pAngleSlider->SetValue(m_watermark.m_angle = angle); });
    m_pAngleSlider = AddSlider(section, m_pAngle, name, L"\u00B0");
    return section.sizer;
}

wxSizer* JPDlgWatermark::CreateColorUI()
{
    const bool colored = m_session.GetModel().IsWatermarkColorSupported();
    const wxString title =
        colored ? UILanguageManager::Localize(L"Color") : UILanguageManager::Localize(L"Darkness");
    const Section section = CreateSection(title);
    AddTonerChoice(section);
    if (colored) {
        AddColorFields(section);
        return section.sizer;
    }
    // The darkness is stored as a gray color, so the record has the same form for both kinds of
    // printer. The single field goes into m_colorFields, which lets EnableFields treat it like the
    // three channels.
    m_colorFields = {AddNumber(section, title, 0, 100, false, [this](int darkness) {
        m_watermark.m_color = watermark::GetGray(darkness);
        m_pDarknessSlider->SetValue(darkness);
    })};
    m_pDarknessSlider = AddSlider(section, m_colorFields.front(), title, L"%");
    return section.sizer;
}

// The first kind that is installed decides, so the order of the tests matters when a printer has
// more than one.
wxString JPDlgWatermark::GetTonerLabel() const
{
    if (IsUseSpecTonerSupported(m_session)) return UILanguageManager::Localize(L"Use specialty color");
    if (m_session.IsSpecialTonerInstalled()) return UILanguageManager::Localize(L"Use Special toner");
    if (m_session.IsHighGlossClearInstalled()) return UILanguageManager::Localize(L"Use Clear toner");
    return {};
}

void JPDlgWatermark::AddTonerChoice(const Section& section)
{
    const wxString toner = GetTonerLabel();
    // Without such a toner no buttons are made, and SetColorSetting knows this by the group's
    // count of 0.
    if (toner.empty()) return;
    auto* column = new wxBoxSizer(wxVERTICAL);
    for (const wxString& label : {toner, UILanguageManager::Localize(L"Use custom color")}) {
        wxRadioButton* radio = m_toner.Add(section.parent, wxID_ANY, label);
        radio->Bind(wxEVT_RADIOBUTTON, [this](wxCommandEvent&) {
            m_watermark.m_specialToner = m_toner.GetSelection() == kToner;
            Changed();
        });
        column->Add(radio);
    }
    section.sizer->Prepend(column, 0, wxLEFT | wxRIGHT | wxTOP, Spacing::Controls);
}

void JPDlgWatermark::AddColorFields(const Section& section)
{
    for (const Channel& channel : kChannels)
        m_colorFields.push_back(AddNumber(
            section, UILanguageManager::Localize(channel.name), 0, 255, false, [this, channel](int level) {
                // Clears the channel's byte and puts the new level there. With 0x336699 and green
                // set to 0x80, the mask leaves 0x330099 and the result is 0x338099. AddNumber has
                // limited the level to 255, so it can't spill into the next channel.
                m_watermark.m_color =
                    (m_watermark.m_color & ~(0xFFL << channel.shift)) | level << channel.shift;
            }));
    m_pPicker = new wxButton(section.parent, wxID_ANY, UILanguageManager::Localize1(L"Pic&ker") + L"...");
    m_pPicker->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { PickupColor(); });

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // CreateSection has put the grid straight into the box. It is detached, which doesn't delete
    // it, because a sizer may belong to one parent alone and the grid now moves into the row
    // beside the button.
    section.sizer->Detach(section.grid);
    row->Add(section.grid);
    row->Add(m_pPicker, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Margin);
    section.sizer->Add(row, 0, wxALL, Spacing::Controls);
}

wxSizer* JPDlgWatermark::CreatePositionUI()
{
    const Section section = CreateSection(UILanguageManager::Localize(L"Position"));
    auto* column = new wxBoxSizer(wxVERTICAL);
    for (const wchar_t* label : {Localizable(L"Automatically center"), Localizable(L"Relative to center")}) {
        wxRadioButton* radio = m_position.Add(section.parent, wxID_ANY, UILanguageManager::Localize(label));
        radio->Bind(wxEVT_RADIOBUTTON, [this](wxCommandEvent&) {
            // Centering clears the offset and shows the zeros in the fields. The other button
            // leaves the offset at zero until a number is entered.
            if (m_position.GetSelection() == kCenterd) {
                watermark::SetOffset(m_watermark, {});
                SetPositionSettings();
            }
            Changed();
        });
        column->Add(radio);
    }
    section.sizer->Prepend(column, 0, wxLEFT | wxRIGHT | wxTOP, Spacing::Controls);

    const String unit = m_session.GetModel().GetDefaultUnit();
    // Offsets are kept in hundredths of a point and shown in hundredths of the printer's unit:
    // 7200 in points is 72 points, which makes 100 in inches, that is 1 inch.
    const long farthest = CUnitConvert::ConvertUnits(watermark::kFarthestOffset, kPoint, unit);
    const auto add = [&](const wxString& name, int wxPoint::*axis) {
        section.grid->Add(UIText::CreateStaticUI(section.parent, name + UILanguageManager::Localize(L":")), 0,
                          wxALIGN_CENTER_VERTICAL);
        auto* field = new CNFloatSpinCtrl(section.parent, wxID_ANY, -farthest, farthest);
        field->SetRangeFormat(watermark::GetUnitName(m_session.GetModel()));
        accessibility::SetName(field, name);
        field->Bind(wxEVT_TEXT, [this, field, axis, unit, farthest](wxCommandEvent&) {
            // Starts from the current offset, so that a change of one axis keeps the other. The
            // value is limited to the range first, then converted back to points.
            wxPoint offset = watermark::GetOffset(m_watermark);
            offset.*axis = static_cast<int>(
                CUnitConvert::ConvertUnits(std::clamp(field->GetValue(), -farthest, farthest), unit, kPoint));
            watermark::SetOffset(m_watermark, offset);
            Changed();
        });
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        row->Add(field);
        row->Add(field->GetRangeControl(), 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
        section.grid->Add(row);
        return field;
    };
    // The entries of a braced list are evaluated from left to right, so the row of x stands above
    // that of y, and index 0 is x, as SetPositionSettings expects.
    m_offsetFields = {add(L"x", &wxPoint::x), add(L"y", &wxPoint::y)};
    return section.sizer;
}

// ---------------------------------------------------------------------- From the record to the fields

void JPDlgWatermark::SetAngleSettings()
{
    m_pAngle->ChangeValue(long{m_watermark.m_angle});
    m_pAngleSlider->SetValue(m_watermark.m_angle);
}

void JPDlgWatermark::SetColorSetting()
{
    if (m_toner.GetCount() > 0) m_toner.SetSelection(m_watermark.m_specialToner ? kToner : kCustomColor);
    if (m_pDarknessSlider) {
        // The color is turned back into a darkness for the slider, and the field then takes the
        // slider's value, so that both show the same number.
        m_pDarknessSlider->SetValue(watermark::GetDarkness(m_watermark.m_color));
        m_colorFields.front()->ChangeValue(long{m_pDarknessSlider->GetValue()});
        return;
    }
    // With 0x336699 the fields get 0x33, 0x66 and 0x99, that is 51, 102 and 153.
    for (size_t i = 0; i < m_colorFields.size(); ++i)
        m_colorFields[i]->ChangeValue(m_watermark.m_color >> kChannels[i].shift & 0xFF);
}

void JPDlgWatermark::SetPositionSettings()
{
    // The group is empty when the printer can't place the watermark. The offset fields are null
    // then, so this test must come first.
    if (m_position.GetCount() == 0) return;
    const String unit = m_session.GetModel().GetDefaultUnit();
    const wxPoint offset = watermark::GetOffset(m_watermark);
    m_offsetFields[0]->ChangeValue(CUnitConvert::ConvertUnits(offset.x, kPoint, unit));
    m_offsetFields[1]->ChangeValue(CUnitConvert::ConvertUnits(offset.y, kPoint, unit));
    // A zero offset counts as centered. For this reason Changed must not call this method: a click
    // on "Relative to center" leaves the offset at zero and would be undone at once.
    m_position.SetSelection(offset == wxPoint() ? kCenterd : kRelative);
}

void JPDlgWatermark::EnableFields()
{
    // The fields for the color count when the special toner isn't chosen, so picker and slider
    // follow the same condition.
    const bool ownColor = m_toner.GetSelection() != kToner;
    for (CNSpinCtrl* field : m_colorFields)
        field->Enable(ownColor);
    if (m_pPicker) m_pPicker->Enable(ownColor);
    if (m_pDarknessSlider) m_pDarknessSlider->Enable(ownColor);
    for (CNFloatSpinCtrl* field : m_offsetFields)
        if (field) field->Enable(m_position.GetSelection() == kRelative);
    // A text of nothing but spaces counts as empty and keeps the OK button disabled.
    GetUIBaseFromUIId(wxID_OK)->EnableUI(!StrUtl::RemoveSpace(m_watermark.m_text).empty());
}

void JPDlgWatermark::Changed()
{
    // The values of the fields are left alone here, since this runs in the middle of typing. If
    // the "3" of a size of 30 were replaced by the stored 7, the number could not be entered.
    EnableFields();
    m_pPreview->UpdatePreview();
}

// ---------------------------------------------------------------------- Commands

void JPDlgWatermark::PickupColor()
{
    // A reference into the configuration, so the custom colors chosen here are offered again the
    // next time.
    auto& customColors = m_session.GetUIConfig().m_customColors;
    const int count = static_cast<int>(customColors.size());
    wxColourData data;
    data.SetColour(m_pPreview->GetFontColor());
    for (int i = 0; i < count; ++i)
        if (customColors[i]) data.SetCustomColour(i, wxColour(*customColors[i]));

    wxColourDialog dialog(this, &data);
    dialog.SetTitle(UILanguageManager::Localize(L"Color"));
    int answer = wxID_CANCEL;
    platform::RunNested([&] { answer = dialog.ShowModal(); });
    // After a cancel neither the custom colors nor the record have been touched.
    if (answer != wxID_OK) return;

    data = dialog.GetColourData();
    for (int i = 0; i < count; ++i)
        if (data.GetCustomColour(i).IsOk()) customColors[i] = data.GetCustomColour(i).GetRGB();
    const wxColour& color = data.GetColour();
    // The record has red in the highest byte, whereas GetRGB, used for the custom colors above,
    // has it in the lowest. Red 255, green 128 and blue 0 must give 0xFF8000 here; GetRGB would
    // give 0x0080FF.
    m_watermark.m_color = color.Red() << 16 | color.Green() << 8 | color.Blue();
    SetColorSetting();
    Changed();
}

bool JPDlgWatermark::OnDialogClose(int code)
{
    if (code == wxID_OK) {
        // The record holds a limited value where a field shows one out of range, so closing now
        // would save something other than what is seen. The first such field is named and
        // selected, and the dialog stays open. Disabled fields are passed over, such as the
        // color's while the special toner is chosen. Closing with another code than OK skips these
        // checks.
        for (const auto& [field, name] : m_numbers) {
            if (!field->IsEnabled() || field->IsInRange()) continue;
            UIText::DisplayNumericErrorMessage(this, name, field->GetMin(), field->GetMax(),
                                               field->IsFraction());
            field->SetFocus();
            field->SelectAll();
            return false;
        }
        for (CNFloatSpinCtrl* field : m_offsetFields)
            if (field && field->IsEnabled() && !field->CheckRange()) return false;
    }
    return UIDlgContainer::OnDialogClose(code);
}
