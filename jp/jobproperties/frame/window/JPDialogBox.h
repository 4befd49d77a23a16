// The modal window around the frame: its size and place, which the next session finds again, and its keys.
#pragma once

#include <wx/dialog.h>

class JPFrame;

class JPDialogBox : public wxDialog
{
public:
    /// How the dialog ends when the server has gone.
    static constexpr int kServerLost = 5115;

    JPDialogBox(long session, wxWindow* parent, const wxString& title);

    JPFrame& GetFrame() const { return *m_pFrame; }
    /// After the frame has its content.
    void Place();
    bool Layout() override;

private:
    void SafePosition();
    void OnCharHook(wxKeyEvent& event);

    const long m_sessionId;
    JPFrame* m_pFrame;
};
