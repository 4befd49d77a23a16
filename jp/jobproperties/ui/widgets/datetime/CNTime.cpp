#include "CNTime.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/fields/SpinArrows.h"
#include "jp/platform/gtk/Look.h"
#include "toolkit/accessibility/Accessible.h"

#include <algorithm>

#include <wx/dcclient.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
enum Part { kHour, kMinute, kSecond, kAmPm };

constexpr int kDigits = 2;
constexpr int kPartPadding = 5;
constexpr int kFrame = 2;
}  // namespace

CNTimeTextCtrl::CNTimeTextCtrl(wxWindow* parent, const wxString& name, long max, const wxString& format)
    : wxTextCtrl(parent, wxID_ANY, {}, wxDefaultPosition, wxDefaultSize, wxBORDER_NONE | wxTE_CENTER),
      m_nMax(max),
      m_strFormat(format)
{
    Init(name, GetTextExtent("99").x);
    SetMaxLength(kDigits);
    Bind(wxEVT_CHAR, [](wxKeyEvent& event) {
        event.Skip(!IsTypedCharacter(event) || (event.GetKeyCode() >= '0' && event.GetKeyCode() <= '9'));
    });
}

CNTimeTextCtrl::CNTimeTextCtrl(wxWindow* parent, const wxString& name, const wxArrayString& words)
    : wxTextCtrl(parent, wxID_ANY, {}, wxDefaultPosition, wxDefaultSize, wxBORDER_NONE | wxTE_CENTER),
      m_nMax(words.size() - 1),
      m_arrValues(words)
{
    Init(name, UIText::GetStringsMaxWidth(words, this));
    SetEditable(false);
}

void CNTimeTextCtrl::Init(const wxString& name, int textWidth)
{
    SetName(name);
    SetInitialSize(wxSize(textWidth + kPartPadding, kFieldHeight - 2 * kFrame));
    platform::MakeBare(this);
    accessibility::Expose(this, accessibility::Role::SpinButton, this);
    accessibility::SetName(this, name);
    Bind(wxEVT_KEY_DOWN, &CNTimeTextCtrl::OnKeyDown, this);
}

long CNTimeTextCtrl::GetCurrentValue() const
{
    return m_arrValues.empty() ? LeadingNumber(GetValue()) : m_arrValues.Index(GetValue());
}

std::optional<long> CNTimeTextCtrl::GetValidValue() const
{
    long number = 0;
    if (m_arrValues.empty() && !GetValue().ToLong(&number)) return {};
    const long value = GetCurrentValue();
    return value >= 0 && value <= m_nMax ? std::optional(value) : std::nullopt;
}

bool CNTimeTextCtrl::ValidateSetting(long& corrected) const
{
    if (GetValidValue()) return true;
    corrected = GetCurrentValue() > m_nMax ? m_nMax : 0;
    return false;
}

wxString CNTimeTextCtrl::TextOf(long value) const
{
    return m_arrValues.empty() ? wxString::Format(m_strFormat, value)
                               : m_arrValues[std::clamp(value, 0L, m_nMax)];
}

accessibility::Number CNTimeTextCtrl::GetAccessibleNumber() const
{
    return {static_cast<double>(GetCurrentValue()), 0, static_cast<double>(m_nMax)};
}

void CNTimeTextCtrl::SetAccessibleNumber(double value)
{
    SetCurrentValue(std::clamp(std::lround(value), 0L, m_nMax));
}

void CNTimeTextCtrl::ShowValue(long value)
{
    ChangeValue(TextOf(value));
    accessibility::Announce(this, accessibility::Change::Value);
}

void CNTimeTextCtrl::ChangeCurrentValue(long value)
{
    // The owner shows each change again at once, also the "1" of a "15" that is being typed.
    if (!HasFocus() || GetValidValue() != value) ShowValue(value);
}

void CNTimeTextCtrl::SetCurrentValue(long value)
{
    ShowValue(value);
    SelectAll();
    SendCommand(this, wxEVT_TEXT);
}

void CNTimeTextCtrl::NextValue()
{
    const long value = GetCurrentValue();
    SetCurrentValue(value >= m_nMax || value < 0 ? 0 : value + 1);
}

void CNTimeTextCtrl::PreviousValue()
{
    const long value = GetCurrentValue();
    SetCurrentValue(value <= 0 ? m_nMax : value - 1 > m_nMax ? 0 : value - 1);
}

void CNTimeTextCtrl::OnKeyDown(wxKeyEvent& event)
{
    // In a full field a digit begins the next number.
    const int key = PlainKeyCode(event);
    const bool isDigit = (key >= '0' && key <= '9') || (key >= WXK_NUMPAD0 && key <= WXK_NUMPAD9);
    if (isDigit && GetLastPosition() >= kDigits && !HasSelection()) SelectAll();

    if (key == WXK_UP)
        NextValue();
    else if (key == WXK_DOWN)
        PreviousValue();
    else
        event.Skip();
}

CNTimeCtrl::CNTimeCtrl(wxWindow* parent, bool amPm) : CNPanel(parent)
{
    const auto halves = amPm ? UIText::GetAmPmStrings() : std::nullopt;
    SetSizer(new wxBoxSizer(wxHORIZONTAL));
    GetSizer()->AddSpacer(kFrame);
    const wxString hour = UILanguageManager::Localize("Hour");
    AddField(halves ? new CNTimeTextCtrl(this, hour, 12, "%2ld") : new CNTimeTextCtrl(this, hour, 23));
    for (const wxString& name :
         {UILanguageManager::Localize("Minute"), UILanguageManager::Localize("Second")}) {
        GetSizer()->Add(new wxStaticText(this, wxID_ANY, ":"), 0, wxALIGN_CENTER_VERTICAL);
        AddField(new CNTimeTextCtrl(this, name, 59));
    }
    if (halves) {
        wxArrayString words;
        words.push_back(halves->first);
        words.push_back(halves->second);
        AddField(new CNTimeTextCtrl(this, halves->first + "/" + halves->second, words));
    }
    GetSizer()->AddSpacer(kFrame);
    m_pFocused = m_fields[kHour];
    Bind(wxEVT_PAINT, &CNTimeCtrl::OnPaint, this);
}

void CNTimeCtrl::AddField(CNTimeTextCtrl* field)
{
    m_fields.push_back(field);
    GetSizer()->Add(field, 0, wxTOP | wxBOTTOM, kFrame);
    for (const auto& type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        field->Bind(type, [this, field](wxFocusEvent& event) {
            event.Skip();
            if (event.GetEventType() == wxEVT_SET_FOCUS)
                m_pFocused = field;
            else
                field->SelectNone();
            Refresh();
        });
    OnFocusLeft(field, [this](wxWindow* next) {
        if (next->GetId() != wxID_CANCEL) Validate();
    });
}

void CNTimeCtrl::SetTime(const wxDateTime& time)
{
    const int hour = time.GetHour();
    const bool halves = m_fields.size() > kAmPm;
    m_fields[kHour]->ChangeCurrentValue(halves && hour > 12 ? hour - 12 : hour);
    m_fields[kMinute]->ChangeCurrentValue(time.GetMinute());
    m_fields[kSecond]->ChangeCurrentValue(time.GetSecond());
    if (halves) m_fields[kAmPm]->ChangeCurrentValue(hour / 12);
}

bool CNTimeCtrl::GetTime(int& hour, int& minute, int& second) const
{
    int* const parts[] = {&hour, &minute, &second};
    for (int part = kHour; part <= kSecond; ++part) {
        const auto value = m_fields[part]->GetValidValue();
        if (!value) return false;
        *parts[part] = *value;
        if (part == kHour && m_fields.size() > kAmPm)
            hour = hour % 12 + 12 * m_fields[kAmPm]->GetValidValue().value_or(0);
    }
    return true;
}

bool CNTimeCtrl::ValidateSetting()
{
    for (CNTimeTextCtrl* field : m_fields) {
        long corrected = 0;
        if (field->ValidateSetting(corrected)) continue;
        // First, so that the loss of the focus to the message finds nothing wrong.
        field->SetCurrentValue(corrected);
        const wxString name =
            UILanguageManager::Localize("Time") + UILanguageManager::Localize(":") + field->GetName();
        UIText::DisplayNumericErrorMessage(this, name, 0, field->GetMax());
        field->SetFocus();
        field->SelectAll();
        return false;
    }
    return true;
}

void CNTimeCtrl::Step(bool up)
{
    m_pFocused->SetFocus();
    up ? m_pFocused->NextValue() : m_pFocused->PreviousValue();
}

void CNTimeCtrl::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    DrawFieldFrame(dc, GetClientRect(), {IsEnabled(), m_pFocused->HasFocus()});
}

CNTime::CNTime(wxWindow* parent, int id, bool amPm)
    : CNPanel(parent, id), m_pTimeCtrl(new CNTimeCtrl(this, amPm))
{
    auto sizer = new wxBoxSizer(wxHORIZONTAL);
    sizer->Add(m_pTimeCtrl, 0, wxALIGN_CENTER_VERTICAL);
    sizer->Add(new SpinArrows(this, [this](bool up) { m_pTimeCtrl->Step(up); }), 0,
               wxALIGN_CENTER_VERTICAL | wxLEFT, 1);
    SetSizerAndFit(sizer);
}
