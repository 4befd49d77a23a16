/*
 * Translates between a setting in seconds and a check box with a date field, and asks before a
 * moment in the past is accepted. An unchecked box yields an empty setting, whatever the date
 * field holds. Validation has two stages: the form of the entered time, then a question for each
 * job whose stored moment has passed. The answers are kept in m_agreed, so a repeated check does
 * not ask again about the same value.
 */
#include "JPUIDateTime.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/widgets/datetime/CNDateTime.h"

#include <cstdint>

#include <wx/checkbox.h>

namespace
{
/// The setting for a moment that a server cannot hold.
constexpr long kNoMoment = -1;

// Only an empty or unknown setting means that nothing is scheduled; "0" and "-1" both count as
// scheduled.
bool IsScheduled(const String& setting)
{
    return !setting.empty() && !IsUnknownSetting(setting);
}

wxDateTime ToMoment(const String& setting)
{
    const long seconds = LeadingNumber(setting);
    return seconds == kNoMoment ? wxInvalidDateTime : wxDateTime(static_cast<time_t>(seconds));
}
}  // namespace

JPUIDateTime::JPUIDateTime(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags),
      m_pCheckBox(AddCheckBox(UIFlag::Lock, true)),
      m_pDateTime(new CNDateTime(this, wxID_ANY, UIResourceManager::GetLanguageCode() != L"de", false))
{
    m_pLabelSizer->AddSpacer(Spacing::Related);
    AddControl(m_pDateTime);
}

bool JPUIDateTime::CheckSchedulePrint() const
{
    return m_pCheckBox->GetValue();
}

bool JPUIDateTime::IsTimePassed(const String& setting)
{
    return IsScheduled(setting) && CNDateTime::IsTimePassed(ToMoment(setting));
}

bool JPUIDateTime::SetUISetting(const wxString& setting)
{
    const bool scheduled = IsScheduled(setting);
    // Without a schedule the field is set to the present, so a user who ticks the box starts from
    // there.
    m_pDateTime->SetValue(scheduled ? ToMoment(setting) : wxDateTime::Now());
    m_pCheckBox->SetValue(scheduled);
    // Setting the box from code sends no check box event, so OnCheckBox does not do this.
    UpdateUIShowHide();
    return true;
}

bool JPUIDateTime::GetUISetting(wxString& setting)
{
    setting = CheckSchedulePrint() ? StrFmt::GetTxt(static_cast<long>(m_pDateTime->GetTicks())) : String();
    return true;
}

bool JPUIDateTime::DisplayStringToOptionKey(const String& display, String& setting)
{
    wxDateTime moment;
    wxString::const_iterator end;
    if (!moment.ParseDateTime(display, &end)) return false;
    const long seconds = (moment.GetValue() / 1000).ToLong();
    // The sign is tested on the milliseconds, because half a second before 1970, -500, would
    // become 0 after the division. The upper limit is exclusive: 2147483646 is kept, 2147483647
    // becomes -1.
    setting = StrFmt::GetTxt(moment.GetValue() < 0 || seconds >= INT32_MAX ? kNoMoment : seconds);
    return true;
}

bool JPUIDateTime::OptionKeyToDisplayString(const String& setting, String& display)
{
    display = ConvertDateTimeToLocalFormat(setting);
    return !display.empty() || JPUIBaseControl::OptionKeyToDisplayString(setting, display);
}

void JPUIDateTime::OnCheckBox(wxCommandEvent& event)
{
    UpdateUIShowHide();
    event.Skip();
}

void JPUIDateTime::UpdateUIShowHide()
{
    m_pDateTime->EnableDateTime(CheckSchedulePrint() && !IsHiddenInTool());
}

bool JPUIDateTime::GetDialogOn() const
{
    // The date field can have a dialog of its own open, which counts as one of this control.
    return m_pDateTime->IsDialogOn() || JPUIBaseControl::GetDialogOn();
}

bool JPUIDateTime::ValidateSetting(wxWindow** bad)
{
    // A time that is corrected here goes to the model like any other change.
    const bool wellFormed = !CheckSchedulePrint() || m_pDateTime->ValidateSetting();
    // The simple UI checks only the form and never asks about the past.
    if (IsSimpleUI()) return wellFormed;
    // The order matters: a shortcut must be recognized before ConfirmPastMoments opens a question.
    if (wellFormed && (IsShortcut() || ConfirmPastMoments())) return true;
    Session().GetMainUI().SelectGroupPanel(this);
    if (bad) *bad = m_pCheckBox;
    return false;
}

// If the main UI finds no control for the keyword, or finds this one, this control asks itself. It
// also does so inside a dialog.
bool JPUIDateTime::IsShortcut() const
{
    const UIBase_X* onOwnPage = Session().GetMainUI().GetUIBaseFromKeyword(m_strKey);
    return onOwnPage && onOwnPage != this && !IsInDialog();
}

bool JPUIDateTime::ConfirmPastMoments()
{
    const auto dialogOn = DialogOn();
    const JobManager& jobs = Session().GetJobManager();
    for (int job = 0; job < jobs.GetJobCount(); ++job) {
        KeyValue setting(m_strKey);
        Model().GetJobControlSetting(job, setting);
        // Consent holds for one value of one job, so a different past moment is asked about again.
        // The lookup adds an empty entry for a new job, which matches nothing, since an empty
        // setting has already been skipped as not passed.
        if (!IsTimePassed(setting.value) || m_agreed[job] == setting.value) continue;
        const wxString moment = ConvertDateTimeToLocalFormat(setting.value);
        if (moment.empty()) continue;  // too large to be a moment

        wxString question = UILanguageManager::Localize(
            L"The Schedule Printing date/time '%s' occurs in the past. Continue?");
        question.Replace(L"%s", moment, false);
        const wxString caption = UILanguageManager::Localize(L"Warning") + L": " + jobs.GetJobName(job);
        if (ShowMessage(this, question, caption, wxYES_NO | wxICON_EXCLAMATION) != wxYES) return false;
        // Stored at once, so that a later No does not undo it: after Yes for job 0 and No for job
        // 1, the next check begins its questions at job 1.
        m_agreed[job] = setting.value;
    }
    return true;
}
