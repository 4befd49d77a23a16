// The bar at the bottom of the dialog: notes and messages at the left, at the right the buttons that end it.
#pragma once

#include "jp/jobproperties/jpmanager/server/JPServer.h"

#include <functional>

#include <wx/panel.h>

class JPUISession;
class wxButton;
class wxStaticBitmap;
class wxStaticText;

class JPCommandPanel : public wxPanel
{
public:
    /// Also the ids of the buttons.
    enum Command {
        kPrint = 4001,
        kPlan = 4008,
        kHelp = 4009,
        kJobActions = 4010,
        kOK = wxID_OK,
        kCancel = wxID_CANCEL
    };

    JPCommandPanel(wxWindow* parent, JPUISession& session, std::function<void(Command)> run);

    /// What Return presses.
    wxButton* GetDefaultButton() const { return m_pOK ? m_pOK : m_pPrint; }
    void EnableOKButton(bool enable);
    /// Print or Plan follow the selected jobs.
    void UpdateButtons();
    /// With a warning sign; an empty text takes both away.
    void ShowMessage(const wxString& text);

    struct JobAction {
        JobActionCode code;
        const wchar_t* name;
    };
    /// Those that the server offers for the selected jobs.
    std::vector<JobAction> GetJobActions() const;
    /// A menu of them below the Print button; nothing when the user picks none.
    std::optional<JobAction> ChooseJobAction();

private:
    void AddNotes(wxSizer* notes);
    void AddButtons(wxSizer* row);
    wxButton* AddButton(wxSizer* row, Command command, const wxString& label);
    void WrapMessage();

    JPUISession& m_session;
    const std::function<void(Command)> m_run;
    wxSizer* m_pNotes;
    wxStaticBitmap* m_pMessageIcon = nullptr;
    wxStaticText* m_pCmdMessage = nullptr;
    wxString m_message;
    wxButton* m_pOK = nullptr;
    wxButton* m_pPrint = nullptr;
    wxButton* m_pJobActions = nullptr;
    wxButton* m_pPlan = nullptr;
};
