/*
 * Joins a date face, its drop-down calendar and an optional time field into one value. A change by
 * the user in either part ends in NotifyChange, which sends wxEVT_TEXT if GetTicks can express the
 * moment, and otherwise restores the last good one and shows the permitted dates. SetValue fills
 * the fields and records the result in m_lastTicks. m_pCalendar is set just while the calendar is
 * open, which guards both opening and closing.
 */
#include "CNDateTime.h"

#include "CNCalendarCtrl.h"
#include "CNTime.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/choice/CNTextArrow.h"

#include <cstdint>
#include <utility>

#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
constexpr int kGap = 6;

/// The widest that a date gets, whatever its weekday.
int DateWidth(const wxWindow* window)
{
    // These seven days in a row cover each weekday once, all with two-digit day numbers.
    wxArrayString samples;
    for (int day = 22; day < 29; ++day)
        samples.push_back(UIText::GetStandardDate(wxDateTime(day, wxDateTime::Dec, 2028)));
    return CNTextArrow::GetWidthForText(UIText::GetStringsMaxWidth(samples, window) + kGap);
}
}  // namespace

CNDateTime::CNDateTime(wxWindow* parent, int id, bool amPm, bool dateOnly, const wxPoint& pos,
                       const wxSize& size)
    : CNPanel(parent, id, pos, size)
{
    const wxString date = UILanguageManager::Localize("Date");
    auto grid = new wxFlexGridSizer(2, 0, kGap);
    // The grid fills row by row, so both labels must be added before the fields to stand above
    // them. With a date only there are no labels and m_pTime stays null, which the other methods
    // check.
    if (!dateOnly)
        for (const wxString& name : {date, UILanguageManager::Localize("Time")})
            grid->Add(UIText::CreateStaticUI(this, name + UILanguageManager::Localize(":")));

    m_pDateText = new CNTextArrow(this, wxID_ANY, wxDefaultPosition, wxSize(DateWidth(this), -1));
    accessibility::SetName(m_pDateText, date);
    grid->Add(m_pDateText, 0, wxTOP, kGap - 1);
    if (!dateOnly) {
        m_pTime = new CNTime(this, wxID_ANY, amPm);
        m_pTime->Bind(wxEVT_TEXT, [this](wxCommandEvent&) { NotifyChange(); });
        grid->Add(m_pTime, 0, wxTOP, kGap - 1);
    }
    auto sizer = new wxBoxSizer(wxVERTICAL);
    sizer->Add(grid);
    SetSizerAndFit(sizer);

    m_pDateText->Bind(wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, &CNDateTime::OnShowDropDown, this);
    Bind(wxEVT_COMMAND_DROPDOWN_CLOSED, &CNDateTime::OnCloseDropDown, this);
    SetValue(wxDateTime::Now());
}

void CNDateTime::SetDate(const wxDateTime& date)
{
    m_date = date.GetDateOnly();
    m_pDateText->SetValue(UIText::GetStandardDate(m_date));
}

void CNDateTime::SetValue(const wxDateTime& value)
{
    if (!value.IsValid()) return;
    SetDate(value);
    if (m_pTime) m_pTime->SetTime(value);
    // Read back from the fields and not taken from the argument; -1 if the moment is out of range.
    m_lastTicks = GetTicks();
}

void CNDateTime::SetNow(bool enable)
{
    SetValue(wxDateTime::Now());
    EnableDateTime(enable);
}

time_t CNDateTime::GetTicks() const
{
    int hour = 0, minute = 0, second = 0;
    if (m_pTime) m_pTime->GetTime(hour, minute, second);
    const wxDateTime moment(m_date.GetDay(), m_date.GetMonth(), m_date.GetYear(), hour, minute, second);
    // The value is in milliseconds since 1970 UTC, so earlier moments are negative and give -1. So
    // does everything from second 2147483647 on, early on 19 January 2038 UTC.
    if (!moment.IsValid() || moment.GetValue() < 0) return -1;
    const wxLongLong_t seconds = moment.GetValue().GetValue() / 1000;
    return seconds < INT32_MAX ? seconds : -1;
}

bool CNDateTime::IsTimePassed(const wxDateTime& moment)
{
    return moment.IsValid() && moment < wxDateTime::Now();
}

bool CNDateTime::ValidateSetting()
{
    return !m_pTime || m_pTime->GetTimeCtrl()->Validate();
}

void CNDateTime::NotifyChange()
{
    if (GetTicks() >= 0) {
        m_lastTicks = GetTicks();
        SendCommand(this, wxEVT_TEXT);
        return;
    }
    SetValue(m_lastTicks >= 0 ? wxDateTime(m_lastTicks) : wxDateTime::Now());
    // One hour east of UTC, local midnight on 1 January 1970 is -3600 seconds and is refused, so
    // the message begins with the 2nd.
    const wxDateTime firstWholeDay(2, wxDateTime::Jan, 1970);
    const wxDateTime lastWholeDay(18, wxDateTime::Jan, 2038);
    ShowError(this, wxString::Format(UILanguageManager::Localize("Choose a date from %s to %s."),
                                     UIText::GetStandardDate(firstWholeDay),
                                     UIText::GetStandardDate(lastWholeDay)));
}

void CNDateTime::OnShowDropDown(wxCommandEvent&)
{
    if (m_pCalendar) return;
    m_pCalendar = new CNCalendarCtrl(this, m_date);
    m_pCalendar->Open(m_pDateText->GetScreenRect(), m_pCalendar->GetDaysWindow());
    // From here on the face makes no further requests, until OnCloseDropDown resets it.
    m_pDateText->SetDropDownShown(true);
}

void CNDateTime::OnCloseDropDown(wxCommandEvent& event)
{
    if (!m_pCalendar) return;
    // The day must be read before the calendar is destroyed. The pointer is cleared first, so
    // another closing event would find nothing to do.
    const wxDateTime picked = m_pCalendar->GetCurrentDateTime();
    std::exchange(m_pCalendar, nullptr)->Destroy();
    m_pDateText->SetDropDownShown(false);
    // Cancelling, or picking the day already shown, changes nothing and sends no event.
    if (event.GetId() != wxID_OK || picked.IsSameDate(m_date)) return;
    SetDate(picked);
    NotifyChange();
}
