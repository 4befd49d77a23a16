/*
 * Shows and changes one on/off setting across the selected jobs. UpdateUIFromControl and
 * OnCheckBox both derive the box's state by counting the PDF jobs that have the setting on, and
 * pass it to SetUISelection, which keeps it in m_state. A click acts on that kept state, writes
 * the jobs one at a time, and then counts again, so the box shows what the jobs really hold.
 */
#include "JPUIAPPECheckBox.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

#include <algorithm>

#include <wx/checkbox.h>

namespace
{
constexpr auto kLabel = Localizable(L"Adobe PDF Print Engine Preferred");
constexpr auto kLabelForSome = Localizable(L"Adobe PDF Print Engine Preferred (Applies only to PDF Jobs)");
}  // namespace

JPUIAPPECheckBox::JPUIAPPECheckBox(long session, wxWindow* parent, const String& keyword)
    : JPUIBaseControl(session, parent, keyword, UILanguageManager::Localize(kLabel),
                      UIFlag::NoLabel | UIFlag::PlainLabel),
      m_box(new wxCheckBox(this, GetUIId(), GetUIName(), wxDefaultPosition, wxDefaultSize, wxCHK_3STATE))
{
    InitOnOffKeys(m_strOnKey, m_strOffKey);
    AddControl(m_box, 0);
    EnableUI(false);
}

std::vector<int> JPUIAPPECheckBox::GetPDFJobs() const
{
    std::vector<int> jobs = Session().GetSelectedJobs();
    // Without a document there is no job type to go by, so the whole selection counts.
    if (Session().GetUiType().withoutDocument) return jobs;
    const auto isOther = [this](int job) {
        const String type = Session().GetJobManager().GetJobType(job);
        return type.CompareNoCase(L"pdf") != 0 && type.CompareNoCase(L"pdf/vt") != 0;
    };
    EraseIf(jobs, isOther);
    return jobs;
}

long JPUIAPPECheckBox::GetStateOfJobs() const
{
    const std::vector<int> jobs = GetPDFJobs();
    const size_t on = std::count_if(jobs.begin(), jobs.end(), [this](int job) {
        KeyValue setting(m_strKey);
        Model().GetJobControlSetting(job, setting);
        return setting.value.CmpNoCase(m_strOnKey) == 0;
    });
    // This test comes first so that an empty selection, where 0 of 0 jobs are on, gives unchecked.
    if (on == 0) return wxCHK_UNCHECKED;
    // The count is compared with the whole selection, not just the PDF jobs: with two PDF jobs on
    // among three selected, the state is undetermined.
    return on == Session().GetSelectedJobs().size() ? wxCHK_CHECKED : wxCHK_UNDETERMINED;
}

void JPUIAPPECheckBox::UpdateUIFromControl()
{
    // Showing or hiding comes before SetUISelection, because the parent's Layout() there has to
    // take it into account.
    Show(!GetPDFJobs().empty());
    SetUISelection(GetStateOfJobs());
    EnableUI(true);
}

void JPUIAPPECheckBox::SetUISelection(long state)
{
    m_state = state;
    m_box->Set3StateValue(static_cast<wxCheckBoxState>(state));
    // The longer label explains a third state caused by jobs of other types. If all selected jobs
    // are PDF and only some are on, the plain label stays.
    const bool forSome =
        state == wxCHK_UNDETERMINED && GetPDFJobs().size() != Session().GetSelectedJobs().size();
    const wxString label = UILanguageManager::Localize(forSome ? kLabelForSome : kLabel);
    if (label != m_box->GetLabel()) m_box->SetLabel(label);
    GetParent()->Layout();
}

void JPUIAPPECheckBox::SetUISelection(const wxString& key)
{
    SetUISelection(long{key.CmpNoCase(m_strOnKey) == 0 ? wxCHK_CHECKED : wxCHK_UNCHECKED});
}

void JPUIAPPECheckBox::EnableUI(bool enable)
{
    JPUIBaseControl::EnableUI(enable && !Session().IsJobReadOnly());
}

void JPUIAPPECheckBox::OnCheckBox(wxCommandEvent&)
{
    // Only an unchecked box turns on; from the third state a click turns the setting off.
    const bool on = m_state == wxCHK_UNCHECKED;
    JPDovrikAnalytics::Action("APPE Preferred", {{"enabled", on ? "true" : "false"}});

    const KeyValue setting(m_strKey, on ? m_strOnKey : m_strOffKey);
    {
        OneJobAtATime checks(Model(), Session().GetSelectedJobs());
        // Turning on reaches only the PDF jobs, while turning off clears the setting from every
        // selected job, whatever its type.
        for (const int job : on ? GetPDFJobs() : Session().GetSelectedJobs()) {
            checks.TurnTo(job);
            Model().SetJobControlSetting(job, setting);
        }
    }
    Model().SetControlCurrentSetting(setting.key, setting.value);
    // The click's own value will not do here: after turning on a mixed selection the box must show
    // the third state.
    SetUISelection(GetStateOfJobs());
    Session().ShowChanges({m_strKey}, true, this);
}
