// Drop-downs with a note, which takes no room while it is empty.
#pragma once

#include "JPUIComboBox.h"

/// The owner sets the note. It stands below the list, or beside it with UIFlag::ExtrasBeside.
class JPUIComboBoxWithTextCtl : public JPUIComboBox
{
public:
    JPUIComboBoxWithTextCtl(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIComboBoxWithTextCtl(long session, wxWindow* parent, const String& keyword, const String& label,
                            const Strings& options, int flags);

    ControlKind GetUIType() const override { return ControlKind::ComboBoxWithText; }
    /// A width other than -1 wraps the note.
    void SetStaticTxtCtlLabelToolTip(const String& label, const String& tip, int width) override;
    wxStaticText* GetNote() const { return m_pTextCtl; }

private:
    wxStaticText* CreateNote();

    wxStaticText* const m_pTextCtl = CreateNote();
};

/// Says that crease and perforation are set on the punch unit while a multi-punch type is chosen.
class JPUIPunchHoleType : public JPUIComboBoxWithTextCtl
{
public:
    using JPUIComboBoxWithTextCtl::JPUIComboBoxWithTextCtl;

    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    void DisplayMultipunchMessage();
};
