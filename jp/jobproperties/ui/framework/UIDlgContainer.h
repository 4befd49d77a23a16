// A dialog whose controls are listed in one container. That container is hidden unless a derived dialog sets
// a shown one; the controls are then children of the dialog, whose command events reach OnUIEvents all the
// same. It has the library's look, and Escape closes an open drop-down list before it closes the dialog.
#pragma once

#include "UIContainer_X.h"

#include <wx/dialog.h>

class UIDlgContainer : public wxDialog
{
public:
    UIDlgContainer(wxWindow* parent, const String& title, const wxPoint& pos = wxDefaultPosition,
                   const wxSize& size = wxDefaultSize, long style = wxDEFAULT_DIALOG_STYLE);

    int ShowModal() override;

    /// Destroys the former container.
    void SetContainer(UIContainer_X* container);
    UIContainer_X* GetContainer() const { return m_pContainer; }

    void AddUIBase(UIBase_X* control);
    /// AddUIBase for a control that was just made.
    template <typename Control>
    Control* Add(Control* control)
    {
        AddUIBase(control);
        return control;
    }
    void AddUpdateUIInfo(const String& key, int code, int uiId = wxID_ANY);
    void AddUpdateUIInfo(int controlId, int code, int uiId = wxID_ANY);
    int GetUISize() const;
    int GetUIId(int index) const;
    UIBase_X* GetUI(int index) const;
    virtual UIBase_X* GetUIBaseFromUIId(int id);
    virtual UIBase_X* GetUIBaseFromKeyword(const String& key, int n = 0);

    /// Adds Cancel and OK to the sizer and lists them, with the UI ids wxID_CANCEL and wxID_OK.
    virtual void CreateOKCancelUIs(wxSizer* sizer, int flag, int border);
    /// The usual frame of a dialog: the contents with a margin, below them Cancel and OK at the right, and at
    /// their left what `extraButtons` holds. The dialog takes the size that this needs.
    void SetContents(wxSizer* contents, wxSizer* extraButtons = nullptr);

    /// As UIContainer_X::UpdateUI, which the base calls.
    virtual void UpdateUI(UIBase_X* changed, bool byUser);
    /// Ends the dialog with the code; false when it stays open.
    virtual bool OnDialogClose(int code);
    /// OK and Cancel come here too; Escape and the close box come as wxID_CANCEL.
    virtual bool OnUIEvents(int id);
    virtual void OnCommandEvent(wxCommandEvent& event);
    /// Every button of the dialog; the base passes it to OnCommandEvent.
    virtual void OnButton(wxCommandEvent& event) { OnCommandEvent(event); }
    /// True when OK or Cancel was used up by closing a drop-down list.
    static bool OnEscapeKey(int code);

protected:
    virtual UIBase_X* CreateButtonContainer(int id, const String& label);

private:
    void OnCharHook(wxKeyEvent& event);
    void OnClose(wxCloseEvent& event);

    UIContainer_X* m_pContainer = nullptr;
};
