#include "CNTextCtrl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/widgets/PageWheel.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/Locale.h"

#include <algorithm>
#include <utility>

namespace
{
/// The toolkit cuts a text of 64 KB.
constexpr unsigned long kLongestNumberList = 65000;

bool IsLineBreak(wxUniChar c)
{
    return c == '\r' || c == '\n';
}

int CountNumbers(const wxString& text)
{
    int count = 0;
    bool inNumber = false;
    for (const wxUniChar c : text) {
        const bool isDigit = platform::IsDigit(c);
        if (isDigit && !inNumber) ++count;
        inNumber = isDigit;
    }
    return count;
}

/// With the comma and the hyphen of a list in place of what other programs write.
wxString WithListSigns(wxString text)
{
    text.Replace(L";", L",");
    for (const wchar_t* dash : {L"\u2010", L"\u2011", L"\u2012", L"\u2013", L"\u2014", L"\u2212"})
        text.Replace(dash, L"-");
    return text;
}
}  // namespace

CNTextCtrl::CNTextCtrl(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size, long style)
    : wxTextCtrl(parent, id, {}, pos, size, style)
{
    Bind(wxEVT_CHAR, &CNTextCtrl::OnChar, this);
    if (IsMultiLine())
        Bind(wxEVT_MOUSEWHEEL,
             [this](wxMouseEvent& event) { event.Skip(HasFocus() || !ScrollPage(this, event)); });
}

bool CNTextCtrl::IsWrongFormat(const wxString& text) const
{
    if (m_bMultiLine) return false;
    if (m_nFilter != 0 && !m_bAllowSpace && text.Contains(" ")) return true;
    return text.find_first_of("\r\n") != wxString::npos;
}

bool CNTextCtrl::IsValidChar(wxUniChar c) const
{
    if (IsLineBreak(c)) return m_bMultiLine;
    if (m_nFilter == 0 || (c == ' ' && (m_bAllowSpace || m_bMultiLine))) return true;
    if (m_nFilter & wxFILTER_INCLUDE_CHAR_LIST) {
        // The toolkit hands out a validator only to those who may change it.
        const auto list = dynamic_cast<wxTextValidator*>(const_cast<CNTextCtrl*>(this)->GetValidator());
        return !list || list->GetCharIncludes().find(c) != wxString::npos;
    }
    return ((m_nFilter & wxFILTER_ALPHA) && platform::IsLetter(c)) ||
           ((m_nFilter & wxFILTER_NUMERIC) && platform::IsDigit(c)) ||
           ((m_nFilter & wxFILTER_ALPHANUMERIC) && platform::IsLetterOrDigit(c));
}

int CNTextCtrl::ContainsInvalidChars(const wxString& text) const
{
    for (size_t index = 0; index < text.length(); ++index)
        if (!IsValidChar(text[index])) return index;
    return wxNOT_FOUND;
}

wxString CNTextCtrl::GetValidChars(const wxString& text) const
{
    wxString valid;
    for (const wxUniChar c : text)
        if (IsValidChar(c)) valid += c;
    return valid;
}

/// What stands in the field after an edit to this text. Only what the edit adds is held to the rules: the
/// text before may have come with a job that breaks them.
wxString CNTextCtrl::Accepted(const wxString& text) const
{
    const size_t common = std::min(text.length(), m_strValue.length());
    size_t before = 0;
    while (before < common && text[before] == m_strValue[before])
        ++before;
    size_t after = 0;
    while (after < common - before && *(text.end() - after - 1) == *(m_strValue.end() - after - 1))
        ++after;

    const wxString added = text.Mid(before, text.length() - before - after);
    if (!m_listsNumbers && IsWrongFormat(added)) return m_strValue;
    const wxString valid =
        text.Left(before) + GetValidChars(m_listsNumbers ? WithListSigns(added) : added) + text.Right(after);
    // Without what stood between them, two numbers would become one.
    if (m_listsNumbers && CountNumbers(valid) < CountNumbers(text)) return m_strValue;
    if (IsValidLength(valid) || valid.length() < m_strValue.length()) return valid;
    // A key too many is dropped, wherever it was typed. A list that is cut would lack numbers.
    return m_strValue.empty() && !m_listsNumbers ? valid.Left(m_nMaxLength) : m_strValue;
}

void CNTextCtrl::DoSetValue(const wxString& text, int flags)
{
    if (!(flags & SetValue_SendEvent))
        m_strValue = text;
    else if (!IsWrongFormat(text))
        m_strValue = GetValidChars(text).Left(m_nMaxLength);
    const wxString shown = m_strValue;
    wxTextCtrl::DoSetValue(shown, flags);
}

void CNTextCtrl::ChangeValue(const wxString& text)
{
    if (text != GetValue()) DoSetValue(text, SetValue_NoEvent);
}

/// False when the edit was refused as a whole.
bool CNTextCtrl::KeepRules()
{
    const wxString text = GetValue();
    if (text == m_strValue) return true;
    const wxString accepted = Accepted(text);
    const bool changed = accepted != m_strValue;
    if (accepted != text) RestoreText(*this, accepted);
    m_strValue = accepted;
    return changed;
}

/// Without what was typed between them, "1;3" and "1 3" would become 13.
bool CNTextCtrl::WriteListSign(const wxKeyEvent& key)
{
    if (!m_listsNumbers || !IsTypedCharacter(key)) return false;
    const wxString typed(key.GetUnicodeKey());
    const wxString sign = WithListSigns(typed);
    const long caret = GetInsertionPoint();
    const bool joins = std::exchange(m_droppedAt, wxNOT_FOUND) == caret && platform::IsDigit(sign[0]) &&
                       caret > 0 && platform::IsDigit(GetValue()[caret - 1]);
    if (!IsValidChar(joins ? wxUniChar(',') : sign[0])) {
        m_droppedAt = caret;
        return joins;
    }
    if (sign == typed && !joins) return false;
    WriteText(joins ? "," + sign : sign);
    return true;
}

bool CNTextCtrl::TryBefore(wxEvent& event)
{
    // Here, so that no handler ever sees a text that breaks the rules.
    if (event.GetEventType() == wxEVT_TEXT && !KeepRules()) return true;
    if (event.GetEventType() == wxEVT_CHAR && WriteListSign(static_cast<wxKeyEvent&>(event))) return true;
    return wxTextCtrl::TryBefore(event);
}

void CNTextCtrl::OnChar(wxKeyEvent& event)
{
    m_bReturnPressed = PlainKeyCode(event) == WXK_RETURN;
    // In a field of one line it presses the default button.
    if (m_bReturnPressed)
        event.Skip(m_bMultiLine || IsSingleLine());
    else
        event.Skip(!IsTypedCharacter(event) || IsValidChar(event.GetUnicodeKey()));
}

void CNTextCtrl::SetNumValidator(wxControl* control, const wxArrayString& extra)
{
    wxTextValidator validator(wxFILTER_INCLUDE_CHAR_LIST);
    for (const wxString& characters : extra)
        validator.AddCharIncludes(characters);
    validator.AddCharIncludes("0123456789");
    control->SetValidator(validator);
    if (auto field = dynamic_cast<CNTextCtrl*>(control)) {
        field->m_nFilter = wxFILTER_INCLUDE_CHAR_LIST;
        field->m_bAllowSpace |= validator.GetCharIncludes().Contains(" ");
        field->m_listsNumbers = true;
        field->m_nMaxLength = kLongestNumberList;
    }
}

wxString CNTextCtrl::GetCharAllowedTip(int maxLength, long filter)
{
    const wxString number = wxString::Format("%d", maxLength);
    if (filter == wxFILTER_NUMERIC) return number + " " + UILanguageManager::Localize("numeric allowed.");
    const wxString allowed = UILanguageManager::Localize("chars allowed.");
    return UIResourceManager::GetLanguageCode() == "ru" ? allowed + " " + number : number + " " + allowed;
}
