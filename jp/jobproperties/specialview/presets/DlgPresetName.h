// Asks for the name of a preset and, where there is a choice, whether it is to be the user's or the server's.
// It ends with wxID_OK only for a name that can be used, and stores nothing.
#pragma once

#include "jp/jobproperties/ui/framework/UIDlgContainer.h"
#include "jp/jobproperties/ui/widgets/buttons/CNRadioGroup.h"

class wxButton;
class wxTextCtrl;

class DlgPresetName : public UIDlgContainer
{
public:
    struct Request {
        String title;
        /// The names in use: the user may replace a local preset, but none of the server.
        Strings localNames = {};
        Strings serverNames = {};
        bool showKind = false;
        bool serverAllowed = false;
        /// Says that it takes an administrator, where the server is not allowed.
        bool adminNote = false;
        /// Stands before the names of the two kinds.
        String prefix = {};
    };

    DlgPresetName(wxWindow* parent, Request request);

    String GetPresetName() const { return m_strName; }
    bool IsServerPreset() const;

    /// Letters, marks and numbers of any script, "-" and "_".
    static bool ValidatePresetName(const wxString& text);

private:
    wxSizer* CreateKinds();
    void OnPresetNameChanged(wxCommandEvent& event);
    bool OnDialogClose(int code) override;
    bool ConfirmName();
    bool IsValidName() const;

    const Request m_request;
    wxTextCtrl* m_pName = nullptr;
    CNRadioGroup m_kinds;
    wxButton* m_pSave = nullptr;
    /// The last text that was accepted.
    String m_strName;
};
