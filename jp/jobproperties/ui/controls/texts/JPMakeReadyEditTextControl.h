// The project id or order id, without which no job goes to planning.
#pragma once

#include "JPUIEditText.h"

class JPMakeReadyEditTextControl : public JPUIEditText
{
public:
    using JPUIEditText::JPUIEditText;

    static bool IsMakeReadyKey(const String& keyword);
    /// Asks for a value in every job of the session, selected or not.
    bool ValidatePlanSetting(wxWindow** bad) override;
};
