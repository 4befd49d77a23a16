// The month calendar that drops down from a date field. It closes as every CNPopup does; after wxID_OK the
// owner reads the day. Arrow keys move the day, the paging keys the month.
#pragma once

#include "MonthGrid.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "toolkit/accessibility/Accessible.h"

class wxButton;

class CNCalendarCtrl : public CNPopup, public accessibility::Items
{
public:
    CNCalendarCtrl(wxWindow* owner, const wxDateTime& date);

    /// At midnight.
    wxDateTime GetCurrentDateTime() const { return m_grid.GetDate(); }
    /// "March 2024"
    wxString GetMonthYearNames() const;

    /// The window that shows the days and has the focus, and a day's place in it.
    wxWindow* GetDaysWindow() const { return m_days; }
    wxRect GetDayRect(int day) const;

    /// The weekday names, then the days. The buttons speak for themselves.
    int GetAccessibleRowCount() const override { return MonthGrid::kColumns + m_grid.GetDayCount(); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    wxString GetAccessibleRowNote(int row) const override;
    int GetAccessibleCurrentRow() const override { return MonthGrid::kColumns + m_grid.GetDay() - 1; }
    bool PressAccessibleItem(int row, int column) override;

private:
    bool OnPopupKey(const wxKeyEvent& event) override;
    wxSizer* CreateTitleRow();
    void CreateDays();
    void MoveSelection(void (MonthGrid::*move)());
    void ShowSelection();
    void PickToday();
    wxString GetWeekDayName(int column) const;
    wxRect GetCellRect(int row, int column) const;
    void OnPaintDays(wxPaintEvent&);
    void OnMouse(wxMouseEvent& event);

    MonthGrid m_grid;
    wxSize m_cell;
    wxWindow* m_title = nullptr;
    wxWindow* m_days = nullptr;
    wxButton* m_pTodayButton = nullptr;
};
