// The password of the document server: none, or at least four digits.
#pragma once

#include "JPUIEditText.h"

class JPDocumentServerPwdTextCtrl : public JPUIEditText
{
public:
    using JPUIEditText::JPUIEditText;

    /// A password that is not valid is told and taken away.
    bool ValidateSetting(wxWindow** bad) override;

private:
    bool IsAcceptable(const String& password) const;
    void OnKillFocus(wxFocusEvent& event) override;
};
