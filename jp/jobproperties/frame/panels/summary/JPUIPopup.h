// The pop-up in which one setting of the selected jobs is edited in place, with the control that a page would
// show. A choice ends it; a text ends with Return, Tab or a click outside; Escape takes everything back.
//
// The session's simple UI must be on while it exists.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/ui/framework/JPDlgPopup.h"
#include "jp/jobproperties/ui/framework/SettingsBackup.h"

class JPUIBase;
class JPUIContainer;

class JPUIPopup : public JPDlgPopup
{
public:
    JPUIPopup(long session, wxWindow* owner, const String& keyword);

    /// Opens below or above the cell (screen coordinates), and writes what the user chooses. A value that is
    /// not valid is refused, and the pop-up stays. Nothing happens for a keyword without a control.
    void Run(const wxRect& cell);

private:
    class Editor;

    void InitUISetting(const String& keyword);
    void OnCommand(const wxCommandEvent& event);
    bool OnPopupKey(const wxKeyEvent& event) override;
    bool IsMouseCancelable() const override;

    JPUIContainer* m_pEditor = nullptr;
    JPUIBase* m_pControl = nullptr;
    /// By the solutions of conflicts, while it was open.
    SettingsBackup m_replaced;
    /// Without that nothing is written: a length, for one, is rounded on its way through the field.
    bool m_bChanged = false;
    /// Arrow keys pass over choices that the user does not mean yet.
    bool m_bArrowKey = false;
};
