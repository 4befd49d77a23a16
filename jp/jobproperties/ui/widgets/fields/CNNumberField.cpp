/*
 * Joins a text control and its arrows into one field and filters the typing before the owner hears
 * of it. OnText puts back what the subclass refuses; what it accepts becomes m_strLastValid, marks
 * the field as edited and is reported. Arrows and the Up and Down keys go through Step to
 * IncreaseValue. The edited mark decides whether Tab and leaving the field run the subclass's
 * check.
 */
#include "CNNumberField.h"

#include "SpinArrows.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <algorithm>
#include <cmath>

#include <wx/sizer.h>
#include <wx/textctrl.h>
#include <wx/tooltip.h>

namespace
{
constexpr int kTextPadding = 18;
constexpr int kArrowGap = 1;
}  // namespace

CNNumberField::CNNumberField(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size)
    : CNPanel(parent, id, pos), m_leastWidth(size.x)
{
    m_text = new wxTextCtrl(this, wxID_ANY, {}, wxDefaultPosition, wxSize(kTextPadding, kFieldHeight));
    m_arrows = new SpinArrows(this, [this](bool up) { Step(up); });
    auto sizer = new wxBoxSizer(wxHORIZONTAL);
    sizer->Add(m_text, 1, wxALIGN_CENTER_VERTICAL);
    sizer->Add(m_arrows, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, kArrowGap);
    SetSizer(sizer);
    accessibility::Expose(m_text, accessibility::Role::SpinButton, this);
    accessibility::SetSpeakingPart(this, m_text);

    m_text->Bind(wxEVT_TEXT, &CNNumberField::OnText, this);
    m_text->Bind(wxEVT_KEY_DOWN, &CNNumberField::OnKeyDown, this);
    m_text->Bind(wxEVT_SET_FOCUS, [this](wxFocusEvent& event) {
        event.Skip();
        SendCommand(this, wxEVT_COMMAND_CONTROL_HAS_FOCUS);
    });
    OnFocusLeft(m_text, [this](wxWindow* next) {
        if (!NeedsCheck() || next->GetId() == wxID_OK || next->GetId() == wxID_CANCEL || !IsEnabled()) return;
        OnLeft();
        // Cleared after the check, so that passing through later does not run it again. On the way
        // to OK or Cancel the mark stays.
        m_bEdited = false;
    });
}

void CNNumberField::SelectAll()
{
    m_text->SelectAll();
}

void CNNumberField::SetFocus()
{
    m_text->SetFocus();
}

bool CNNumberField::HasFocus() const
{
    // The text is null until the constructor has made it; until then the answer is false.
    return m_text && m_text->HasFocus();
}

bool CNNumberField::SetForegroundColour(const wxColour& color)
{
    return m_text && m_text->SetForegroundColour(color);
}

void CNNumberField::DoSetToolTipText(const wxString& tip)
{
    wxPanel::DoSetToolTipText(tip);
    m_text->SetToolTip(tip);
    m_arrows->SetToolTip(tip);
}

void CNNumberField::DoSetToolTip(wxToolTip* tip)
{
    wxPanel::DoSetToolTip(tip);
    // A tool tip object belongs to one window, so the parts get copies.
    m_text->CopyToolTip(tip);
    m_arrows->CopyToolTip(tip);
}

void CNNumberField::FitToText(const wxString& widest)
{
    // The size asked for is that of the whole field, so the arrows and the gap come off. The
    // default width of -1 gives a negative number, and the text decides.
    const int least = m_leastWidth - m_arrows->GetMinWidth() - kArrowGap;
    const int width = std::max(least, GetTextExtent(widest).x + kTextPadding);
    if (width == m_text->GetMinWidth()) return;
    m_text->SetMinSize(wxSize(width, kFieldHeight));
    // With no sizer around it, nothing else would make the field grow.
    if (!GetContainingSizer()) SetSize(GetSizer()->GetMinSize());
    LayoutAncestors(this);
}

void CNNumberField::ShowText(const wxString& text)
{
    // An owner that shows the same value again must not move the caret of the user who is typing it.
    if (text == m_strLastValid) return;
    // Nor does its rounding of what is being typed make the field unedited.
    m_bEdited = m_bEdited && HasFocus() && !text.empty();
    m_strLastValid = text;
    m_text->ChangeValue(text);
    m_text->SetInsertionPointEnd();
    accessibility::Announce(m_text, accessibility::Change::Value);
}

void CNNumberField::ReportText(const wxString& text)
{
    // An unchanged text makes ShowText return early, but the event still goes out; IncreaseValue
    // in the subclasses compares first to avoid that.
    ShowText(text);
    SendCommand(this, wxEVT_TEXT, text);
}

accessibility::Number CNNumberField::GetAccessibleNumber() const
{
    // A double, so that 125 with the divisor 100 gives 1.25 and not 1.
    const double divisor = GetDivisor();
    return {GetValue() / divisor, m_lMin / divisor, m_lMax / divisor};
}

void CNNumberField::SetAccessibleNumber(double value)
{
    SetValue(std::lround(value * GetDivisor()));
}

void CNNumberField::Step(bool up)
{
    if (!HasFocus()) SetFocus();
    IncreaseValue(up);
}

void CNNumberField::OnText(wxCommandEvent&)
{
    const wxString typed = m_text->GetValue();
    if (typed == m_strLastValid) return;
    // A number that is copied from a letter or a table often brings the blanks around it.
    const wxString text = wxString(typed).Trim().Trim(false);
    if (!IsEnabled() || !IsAcceptable(text)) return RestoreText(*m_text, m_strLastValid);
    if (text != typed) RestoreText(*m_text, text);
    // Blanks typed around an accepted "12" are gone again by now, so there is no change to report.
    if (text == m_strLastValid) return;
    // Stored before the event, so that a handler calling GetText or GetValue gets the new number.
    m_strLastValid = text;
    m_bEdited = true;
    SendCommand(this, wxEVT_TEXT, text);
}

void CNNumberField::OnKeyDown(wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    // The arrow keys stop here and do not move the caret. Tab goes on unless an edited field's
    // OnTab returns false, which swallows the key and keeps the focus.
    if (key == WXK_UP || key == WXK_DOWN)
        Step(key == WXK_UP);
    else
        event.Skip(key != WXK_TAB || !NeedsCheck() || OnTab());
}
