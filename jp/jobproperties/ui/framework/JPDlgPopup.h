// A pop-up that runs modally around one editor, with which a setting is changed in place.
//
//     JPDlgPopup popup(owner);
//     auto* editor = popup.SetPopup(new wxTextCtrl(&popup, wxID_ANY));
//     popup.SetBestSize(point);
//     if (popup.ShowModal() == wxID_OK) ...
//
// Return accepts and Escape cancels. The editor ends it with ClosePopup.
#pragma once

#include "jp/jobproperties/ui/widgets/CNPopup.h"

class JPDlgPopup : public CNPopup
{
public:
    explicit JPDlgPopup(wxWindow* owner) : CNPopup(owner) {}

    /// The editor is a child of the pop-up and fills it.
    template <typename Editor>
    Editor* SetPopup(Editor* editor)
    {
        Hold(editor);
        return editor;
    }
    /// With false, a click outside accepts.
    void SetMouseCancelable(bool cancels) { m_bMouseCancelable = cancels; }
    /// The size that the editor needs, with the top left corner as near to this screen position as there is
    /// room.
    void SetBestSize(const wxPoint& position);
    /// wxID_OK or wxID_CANCEL.
    int ShowModal() { return CNPopup::ShowModal(wxRect(m_position, wxSize(0, 0))); }

protected:
    bool IsMouseCancelable() const override { return m_bMouseCancelable; }
    bool OnPopupKey(const wxKeyEvent& event) override;

private:
    void Hold(wxWindow* editor);

    wxPoint m_position;
    bool m_bMouseCancelable = true;
};
