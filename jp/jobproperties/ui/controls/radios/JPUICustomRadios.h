// A column of radio buttons drawn like tabs: the cell of the chosen one is open towards what stands at its right.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUICustomRadios : public JPUIBaseControl
{
public:
    /// A cell is larger than the widest button by `cellMargin`. Let the control expand downwards: its right edge
    /// runs on to the bottom.
    JPUICustomRadios(long session, wxWindow* parent, const Strings& labels, const wxSize& cellMargin,
                     const String& keyword, const String& label, int flags);

    ControlKind GetUIType() const override { return ControlKind::RadioButtons; }
    /// An index outside the column, or a text that is no label, chooses none.
    void SetUISelection(long index) override;
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    void GetUISelection(wxString& text) override;

    /// False for an index outside the column.
    bool EnableRadio(int index, bool enable);
    /// Null outside the column.
    wxRadioButton* GetRadioButton(int index) const { return m_radios.GetButton(index); }
    wxSize GetCellSize() const { return m_cell; }

private:
    void OnPaint(wxPaintEvent& event);
    void OnRadioButton(wxCommandEvent& event) override;

    const Strings m_labels;
    wxSize m_cell;
};
