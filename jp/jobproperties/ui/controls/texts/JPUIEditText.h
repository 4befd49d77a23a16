// A text. The keyword's flags say which characters it takes, whether it is masked and how short it may be;
// its maximum length gives the field its shape.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CNTextCtrl;

class JPUIEditText : public JPUIBaseControl
{
public:
    JPUIEditText(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIEditText(long session, wxWindow* parent, const String& keyword, const String& label, int flags);

    ControlKind GetUIType() const override { return ControlKind::EditText; }
    CNTextCtrl* GetTextCtrl() const { return m_pText; }
    using JPUIBaseControl::GetUISelection;
    using JPUIBaseControl::SetUISelection;
    void SetUISelection(const wxString& text) override;
    void GetUISelection(wxString& text) override;
    void SetMaxLength(int length);
    String GetTurnedKey(const String& value) override
    {
        return IsSettingChanged(value) ? m_strKey : String();
    }
    int SetControlFromUI() override;

    /// Checks the length of each job's text, if the keyword has a least one.
    bool ValidateSetting(wxWindow** bad) override;
    /// Lets the user choose a folder, starting from `path`; false, and `path` as it was, when none is chosen.
    bool OpenFileBrowse(String& path);

protected:
    /// A button that the owner has added (AddButton) browses for a folder.
    void OnButton(wxCommandEvent& event) override;
    /// Under the caption "Error: " and the control's name.
    void ShowSettingError(const String& text);

private:
    CNTextCtrl* CreateField();
    void SetCharacterRules(CNTextCtrl& field) const;
    bool HasFlag(const wchar_t* flag) const;

    CNTextCtrl* const m_pText = CreateField();
};
