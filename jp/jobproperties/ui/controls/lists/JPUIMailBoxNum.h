// Chooses any of the mailboxes 0 to 99, which show with their names where the server has some. The setting is
// their numbers: "3,5,12".
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class wxListBox;

class JPUIMailBoxNum : public JPUIBaseControl
{
public:
    JPUIMailBoxNum(long session, wxWindow* parent, const String& keyword, int flags);

    ControlKind GetUIType() const override { return ControlKind::MailBoxNumbers; }
    using JPUIBaseControl::GetUISelection;
    using JPUIBaseControl::SetUISelection;
    /// Also takes ranges: "1-3,7".
    void SetUISelection(const wxString& text) override;
    void GetUISelection(wxString& text) override;

private:
    Strings GetLines();
    void OnSelectItem(wxCommandEvent& event);

    wxListBox* m_list;
    /// The last line, which leaves the setting to each document, was selected before the present change.
    bool m_bUnknownSelected = false;
};
