// A date, picked from a calendar, and a time of day. Each change by the user sends wxEVT_TEXT with this
// field's id; setters send nothing. It starts at the present moment.
#pragma once

#include "jp/jobproperties/ui/widgets/CNPanel.h"

#include <ctime>

#include <wx/datetime.h>

class CNCalendarCtrl;
class CNTextArrow;
class CNTime;

class CNDateTime : public CNPanel
{
public:
    /// `amPm` allows the 12-hour clock; `dateOnly` leaves out the labels and the time.
    CNDateTime(wxWindow* parent, int id, bool amPm, bool dateOnly, const wxPoint& pos = wxDefaultPosition,
               const wxSize& size = wxDefaultSize);

    void SetValue(const wxDateTime& value);
    void SetNow(bool enable);
    /// Seconds since 1970, or -1 when they don't fit 31 bits. Parts of the time that are not valid count as
    /// 0.
    time_t GetTicks() const;
    static bool IsTimePassed(const wxDateTime& moment);

    void EnableDateTime(bool enable) { Enable(enable); }
    void CheckSchedulePrint(bool check) { Enable(check); }
    bool CheckSchedulePrint() const { return IsThisEnabled(); }

    /// False, after the message, when a part of the time had to be corrected.
    bool ValidateSetting();
    /// The calendar is open.
    bool IsDialogOn() const { return m_pCalendar != nullptr; }
    /// A moment that GetTicks cannot tell is taken back, with a message.
    void NotifyChange();

    CNTextArrow* GetDateField() const { return m_pDateText; }
    /// Null for a date alone.
    CNTime* GetTimeField() const { return m_pTime; }
    /// Null while it is closed.
    CNCalendarCtrl* GetCalendar() const { return m_pCalendar; }

private:
    void SetDate(const wxDateTime& date);
    void OnShowDropDown(wxCommandEvent&);
    void OnCloseDropDown(wxCommandEvent& event);

    CNTextArrow* m_pDateText = nullptr;
    CNTime* m_pTime = nullptr;
    CNCalendarCtrl* m_pCalendar = nullptr;
    wxDateTime m_date;
    /// What GetTicks told last.
    time_t m_lastTicks = -1;
};
