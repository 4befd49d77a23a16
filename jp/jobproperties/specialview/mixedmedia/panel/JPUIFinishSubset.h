// Tells that the job has edits which only another tool can make, and offers to remove them where this window
// can.
#pragma once

#include <wx/panel.h>

class wxButton;

class JPUIFinishSubset : public wxPanel
{
public:
    explicit JPUIFinishSubset(wxWindow* parent);

    /// Its clicks climb to the parent. Hidden at first.
    wxButton* GetButton() const { return m_pButton; }

private:
    void OnPaint(wxPaintEvent& event);

    wxButton* m_pButton;
};
