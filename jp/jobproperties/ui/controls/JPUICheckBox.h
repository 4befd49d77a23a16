// A check box for a keyword with two states. It carries the name itself: build it with UIFlag::CheckRow, or
// at least with UIFlag::NoLabel.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUICheckBox : public JPUIBaseControl
{
public:
    JPUICheckBox(long session, wxWindow* parent, const String& keyword, int flags);
    JPUICheckBox(long session, wxWindow* parent, const String& keyword, const String& label, int flags);

    ControlKind GetUIType() const override { return ControlKind::CheckBox; }
    void SetUISelection(long checked) override;
    /// Any text but that of the "on" option clears the box.
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    void GetUISelection(wxString& text) override;
    bool IsChecked() const;

    void EnableUI(bool enable) override;
    /// The buttons that were added to the control can be used only while the box is checked.
    void SetCheckButton(bool follow) override { m_bCheckButton = follow; }
    bool ForceSkipIconImageRendering() const override;

protected:
    void OnCheckBox(wxCommandEvent& event) override;

    String m_strOnKey;
    String m_strOffKey;

private:
    void CheckButtons();

    wxCheckBox* const m_box;
    bool m_bCheckButton = false;
};
