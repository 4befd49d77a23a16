// A text field with rules: a class of characters, a maximum length, blanks and line breaks or not. What
// breaks them is refused or removed without a message. Each accepted change sends one wxEVT_TEXT, SetValue
// too; ChangeValue sends none and shows its text as it is.
#pragma once

#include <wx/textctrl.h>
#include <wx/valtext.h>

class CNTextCtrl : public wxTextCtrl
{
public:
    CNTextCtrl(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
               const wxSize& size = wxDefaultSize, long style = 0);

    /// 512 at first.
    void SetMaxLength(unsigned long length) override { m_nMaxLength = length; }

    void ChangeValue(const wxString& text) override;

    /// It holds a blank or a line break that is not allowed.
    bool IsWrongFormat(const wxString& text) const;
    /// The index of the first character outside the class, or -1.
    int ContainsInvalidChars(const wxString& text) const;
    wxString GetValidChars(const wxString& text) const;
    bool IsValidLength(const wxString& text) const { return text.length() <= m_nMaxLength; }

    /// Lets any text control take only digits and these characters. A CNTextCtrl also cleans what is pasted,
    /// however long it is, and takes nothing of it where that would change a number.
    static void SetNumValidator(wxControl* control, const wxArrayString& extra);
    /// "12 numeric allowed."
    static wxString GetCharAllowedTip(int maxLength, long filter);

    /// 0, wxFILTER_ALPHA, wxFILTER_ALPHANUMERIC or wxFILTER_NUMERIC (digits), all by Unicode's classes; or
    /// wxFILTER_INCLUDE_CHAR_LIST for the characters of its wxTextValidator.
    long m_nFilter = 0;
    /// Allows line breaks and blanks.
    bool m_bMultiLine = false;
    /// Allows blanks in spite of a filter.
    bool m_bAllowSpace = false;
    /// The last character key was Return.
    bool m_bReturnPressed = false;

protected:
    void DoSetValue(const wxString& text, int flags) override;
    bool TryBefore(wxEvent& event) override;

private:
    bool IsValidChar(wxUniChar c) const;
    wxString Accepted(const wxString& text) const;
    bool KeepRules();
    bool WriteListSign(const wxKeyEvent& key);
    void OnChar(wxKeyEvent& event);

    unsigned long m_nMaxLength = 512;
    bool m_listsNumbers = false;
    /// The last text that was accepted.
    wxString m_strValue;
    /// Where a sign was typed last that is not allowed.
    long m_droppedAt = wxNOT_FOUND;
};
