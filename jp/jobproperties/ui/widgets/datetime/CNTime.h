// A time of day: hour, minute, second and perhaps AM/PM, with arrows that step the part edited last. Each
// change by the user sends wxEVT_TEXT up from that part; SetTime sends nothing.
#pragma once

#include "jp/jobproperties/ui/widgets/CNPanel.h"
#include "toolkit/accessibility/Accessible.h"

#include <optional>
#include <vector>

#include <wx/datetime.h>
#include <wx/textctrl.h>

/// One part: a number, or one of a few words. Up and Down step it, round the ends.
class CNTimeTextCtrl : public wxTextCtrl, private accessibility::Widget
{
public:
    /// From 0 to `max`; the name is translated already.
    CNTimeTextCtrl(wxWindow* parent, const wxString& name, long max, const wxString& format = "%02ld");
    CNTimeTextCtrl(wxWindow* parent, const wxString& name, const wxArrayString& words);

    /// None for an empty text or one outside the range.
    std::optional<long> GetValidValue() const;
    /// False, and the nearer bound, when there is no valid value.
    bool ValidateSetting(long& corrected) const;
    long GetMax() const { return m_nMax; }

    void ChangeCurrentValue(long value);
    /// Sends wxEVT_TEXT and selects the text.
    void SetCurrentValue(long value);
    void NextValue();
    void PreviousValue();

private:
    void Init(const wxString& name, int textWidth);
    accessibility::Number GetAccessibleNumber() const override;
    void SetAccessibleNumber(double value) override;
    long GetCurrentValue() const;
    wxString TextOf(long value) const;
    void ShowValue(long value);
    void OnKeyDown(wxKeyEvent& event);

    long m_nMax;
    wxString m_strFormat;
    wxArrayString m_arrValues;
};

/// The parts within one frame. A part that is left with a wrong number is reported and corrected, unless the
/// user is about to cancel.
class CNTimeCtrl : public CNPanel
{
public:
    CNTimeCtrl(wxWindow* parent, bool amPm);

    void SetTime(const wxDateTime& time);
    /// False at the first part that is not valid; those before it are filled in.
    bool GetTime(int& hour, int& minute, int& second) const;

    /// False, after the message, when a part had to be corrected; it then has the focus.
    bool ValidateSetting();
    bool Validate() override { return !IsEnabled() || ValidateSetting(); }

    /// Hour, minute, second and, with a 12-hour clock, AM/PM.
    const std::vector<CNTimeTextCtrl*>& GetFields() const { return m_fields; }
    void Step(bool up);

private:
    void AddField(CNTimeTextCtrl* field);
    void OnPaint(wxPaintEvent&);

    std::vector<CNTimeTextCtrl*> m_fields;
    CNTimeTextCtrl* m_pFocused = nullptr;
};

class CNTime : public CNPanel
{
public:
    /// `amPm` allows the 12-hour clock where locale and language have one.
    CNTime(wxWindow* parent, int id, bool amPm);

    void SetTime(const wxDateTime& time) { m_pTimeCtrl->SetTime(time); }
    bool GetTime(int& hour, int& minute, int& second) const
    {
        return m_pTimeCtrl->GetTime(hour, minute, second);
    }
    CNTimeCtrl* GetTimeCtrl() const { return m_pTimeCtrl; }

private:
    CNTimeCtrl* m_pTimeCtrl;
};
