// What the range controls share: one group of radio buttons, of which some have a field for a typed range,
// with a hint below. Only the chosen button's field can be used and holds a text. It is checked when it is
// left, and on OK.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CNTextCtrl;

class JPUIRangeRows : public JPUIBaseControl
{
public:
    using JPUIBaseControl::GetUISelection;
    /// The text of the chosen field; empty without one.
    void GetUISelection(wxString& text) override;
    bool HasRadioControl() const override { return true; }

    void EnableUI(bool enable) override;
    /// Opens and closes buttons and fields.
    void UpdateUIShowHide() override;
    bool IsCurrentSettingValid() override;
    bool ValidateSetting(wxWindow** bad) override;

protected:
    struct Row {
        String key;
        wxRadioButton* radio;
        /// Null for a plain choice.
        CNTextCtrl* field;
    };

    using JPUIBaseControl::JPUIBaseControl;

    // ---- Building: cell by cell, in the order of the Tab key
    static wxFlexGridSizer* CreateGrid(int columns);
    /// One cell.
    void AddChoice(wxSizer& grid, const String& key, const String& label);
    /// Two cells.
    void AddRange(wxSizer& grid, const String& key, const String& label);
    /// Fills the frame with the grid and the hint, and places it.
    void AddRows(wxSizer* frame, wxSizer* grid);

    // ---- Showing. Keys are compared without case; one that no row has chooses none, and gives false.
    bool ShowChoice(const String& key);
    bool ShowRange(const String& key, const String& text);
    /// Null for none.
    const Row* GetChosenRow() const;
    CNTextCtrl* GetSelectedRangeControl() const;

    /// The user may choose the row.
    virtual bool IsOpen(const Row& row) = 0;
    /// False closes every row.
    virtual bool AreRowsInUse();

    void OnRadioButton(wxCommandEvent& event) override;
    void OnKillFocus(wxFocusEvent& event) override;

private:
    bool ShowRow(const String& key, bool withField, const String& text);
    void TellInvalidRange();

    std::vector<Row> m_rows;
    wxStaticText* m_hint = nullptr;
};
