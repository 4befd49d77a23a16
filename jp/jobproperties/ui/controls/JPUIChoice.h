// The simplest setting control: a drop-down of a keyword's options, or of the caller's texts.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIChoice : public JPUIBaseControl
{
public:
    JPUIChoice(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIChoice(long session, wxWindow* parent, const String& keyword, const String& label,
               const Strings& names, int flags);

    ControlKind GetUIType() const override { return ControlKind::Choice; }
    void SetUISelection(long index) override;
    /// A text that is no entry changes nothing; the empty one, of values that differ, selects none.
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    void GetUISelection(wxString& text) override;

private:
    CNComboBoxBase* const m_choice;
};
