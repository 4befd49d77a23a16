// The list of tabs in the tab dialog. It edits the records; only the rows in sight exist as windows, and it
// scrolls by whole rows.
#pragma once

#include "UITabText.h"

class CNListCtrl;
class wxScrollBar;

class JPUITabText : public wxPanel
{
public:
    /// `rows` are in sight; `changed` is called after the record has taken the change.
    JPUITabText(wxWindow* parent, TabRecords& records, const TabTextChoices& choices, int rows,
                std::function<void(UITabText::Change)> changed);

    /// The records have changed; `first` is the one to begin with.
    void ShowRecords(int first);
    void ShowRecords() { ShowRecords(m_first); }
    /// Their positions in the set have changed.
    void ShowPositions();
    void EnablePages(bool enable);
    /// False, after a message, when a page is bad: the user finds it selected.
    bool ValidateSetting();

    /// Scrolls to the tab and selects its page.
    void SelectPage(int record);

    /// For page, text and look.
    void SetColumns(const wxArrayString& titles, const wxArrayInt& widths);
    int GetColumnWidth(int column) const;

private:
    void OnChange(int row, UITabText::Change change);
    void OnTabKey(wxKeyEvent& event);
    void OnWheel(wxMouseEvent& event);
    void AlignRows();
    int GetRowsInUse() const;

    TabRecords& m_records;
    const std::function<void(UITabText::Change)> m_changed;
    CNListCtrl* m_header = nullptr;
    std::vector<UITabText*> m_rows;
    wxScrollBar* m_scroll = nullptr;
    /// The record in the first row.
    int m_first = 0;
};
