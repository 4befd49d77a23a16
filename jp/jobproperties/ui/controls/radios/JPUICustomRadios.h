// Radio buttons drawn like tabs: the cell of the chosen one is open towards what stands right of the column,
// or below the row.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUICustomRadios : public JPUIBaseControl
{
public:
    /// A cell is larger than the widest button by `cellMargin`. Let the control expand: its open edge runs on
    /// to the end.
    JPUICustomRadios(long session, wxWindow* parent, const Strings& labels, const wxSize& cellMargin,
                     const String& keyword, const String& label, int flags,
                     wxOrientation direction = wxVERTICAL);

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
    const bool m_inRow;
    wxSize m_cell;
};
