// The options of a keyword as radio buttons: in a row, or in a column with UIFlag::RadiosInColumn. Button i
// stands for option i, whatever its label. For values that differ none is chosen.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIRadioButton : public JPUIBaseControl
{
public:
    /// `gap` is added to the usual distance. With UIFlag::NoWidget the buttons are left to a derived class or
    /// to AddRadioButtonWithControls.
    JPUIRadioButton(long session, wxWindow* parent, const String& keyword, int flags, int gap = 0);
    JPUIRadioButton(long session, wxWindow* parent, const String& keyword, const Strings& labels, int flags,
                    int gap = 0);
    JPUIRadioButton(long session, wxWindow* parent, const String& keyword, const String& label,
                    const Strings& labels, int flags, int gap = 0);

    /// With as many controls as options, each (which may be null) stands below its button.
    void AddRadioButtonWithControls(const std::vector<JPUIBase*>& controls, int flags, int gap = 0);
    /// Puts picture i behind button i; a click on it chooses the button.
    void SetBitmaps(const std::vector<wxBitmap>& bitmaps);

    ControlKind GetUIType() const override { return ControlKind::RadioButtons; }
    /// An index outside the group chooses none.
    void SetUISelection(long index) override;
    /// By its label, else by the name of its option; any other text chooses none.
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    /// The name of the option; the label where the keyword has no options.
    void GetUISelection(wxString& text) override;
    void UpdateUIShowHide() override {}

    int GetRadioCount() const { return m_radios.GetCount(); }
    /// Null outside the group.
    wxRadioButton* GetRadioButton(int index) const { return m_radios.GetButton(index); }

protected:
    /// A click on it chooses the button; the caller places it.
    wxWindow* CreatePicture(wxRadioButton* radio, const wxBitmap& bitmap);

private:
    Strings GetModelNames() const;
};
