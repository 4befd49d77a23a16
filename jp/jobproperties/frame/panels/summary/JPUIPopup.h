// The pop-up in which one setting of the selected jobs is edited in place, with the control that a page would
// show. A choice ends it; a text ends with Return, Tab or a click outside; Escape takes everything back.
// It also serves as a chooser among texts or pictures, which writes nothing.
//
// The session's simple UI must be on while it exists.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/ui/framework/JPDlgPopup.h"

class JPUIBase;

class JPUIPopup : public JPDlgPopup
{
public:
    JPUIPopup(long session, wxWindow* owner, const String& keyword);
    /// A list of texts.
    JPUIPopup(long session, wxWindow* owner, const String& name, const Strings& items);
    /// A row of pictures, each behind a radio button.
    JPUIPopup(long session, wxWindow* owner, const String& name, const std::vector<wxBitmap>& bitmaps);

    /// By position; -1 for none.
    void SetUISelection(int index);
    int GetUISelection() const;

    /// Opens below or above the cell (screen coordinates), and writes what the user chooses. A value that is
    /// not valid is refused, and the pop-up stays. Nothing happens for a keyword without a control.
    /// False when the user cancels.
    bool Run(const wxRect& cell);

private:
    class Editor;

    JPUIPopup(long session, wxWindow* owner);
    /// The control is the editor's.
    void SetControl(JPUIBase* control);
    void InitUISetting(const String& keyword);
    void FitToControl();
    void UpdateInk(const JPUIBase* changed);
    void OnCommand(const wxCommandEvent& event);
    bool OnPopupKey(const wxKeyEvent& event) override;
    bool IsMouseCancelable() const override;

    Editor* const m_pEditor;
    JPUIBase* m_pControl = nullptr;
    /// Without that nothing is written: a length, for one, is rounded on its way through the field.
    bool m_bChanged = false;
    /// Arrow keys pass over choices that the user does not mean yet.
    bool m_bArrowKey = false;
};
