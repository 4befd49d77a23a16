#include "PageSheetsRangeUI.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

wxDEFINE_EVENT(wxEVT_COMMAND_CONTROL_STATE_CHANGED, wxCommandEvent);

PageSheetsRangeUI::PageSheetsRangeUI(long session, wxWindow* parent, const String& typeKey,
                                     const String& valueKey)
    : JPUIFeatureRange(session, parent, typeKey, {*GetControlData(session), typeKey, valueKey},
                       UIFlag::Lock | UIFlag::NoLabel)
{
    CreateRangeRows();
}

String PageSheetsRangeUI::GetRangeUnit() const
{
    if (Session().IsVDPJob()) return RangeKind::AllPages;
    const JobLayout layout = JobLayout::Of(Session());
    return layout.Differs() ? String() : layout.GetUnit();
}

bool PageSheetsRangeUI::SetUIFromControl()
{
    const auto updating = Updating();
    ShowStoredRange();
    EnableUI(m_bEnabledByOwner);
    return true;
}

void PageSheetsRangeUI::EnableUI(bool enable)
{
    const bool wasEnabled = IsThisEnabled();
    JPUIFeatureRange::EnableUI(enable);
    if (enable) {
        if (!wasEnabled) ShowStoredRange();
        Model().SetControlEnabled(m_strKey, true);
    } else if (!Session().IsJobReadOnly()) {
        ShowChoice(RangeKind::AllPages);
    }
}

int PageSheetsRangeUI::SetControlFromUI()
{
    // Erasing the field takes no range from several jobs; only another row does.
    const Row* row = GetChosenRow();
    const bool erased = row && row->key == m_range.GetType() && GetUIText().empty();
    return IsUpdating() || (erased && Session().GetSelectedJobs().size() > 1) ? kOk : WriteRange();
}

void PageSheetsRangeUI::UpdateControlSettings()
{
    const Row* former = GetChosenRow();
    const bool moved = m_bEnabledByOwner && !Session().IsVDPJob() && m_range.FollowLayout();
    Reload();
    if (moved) UpdateControlSetting();
    if (GetChosenRow() != former) PostStateChanged();
}

int PageSheetsRangeUI::SetControlLocked(bool locked)
{
    JPUIFeatureRange::SetControlLocked(locked);
    if (!Session().GetUiType().savesLocks) return 0;
    Model().SetControlLocked(m_range.m_valueKey, locked);
    Session().UpdateUIFromControl(m_range.m_valueKey);
    return 1;
}

void PageSheetsRangeUI::OnRadioButton(wxCommandEvent& event)
{
    JPUIFeatureRange::OnRadioButton(event);
    PostStateChanged();
}

void PageSheetsRangeUI::OnGetFocus(wxCommandEvent&)
{
    PostStateChanged();
}

void PageSheetsRangeUI::PostStateChanged()
{
    wxPostEvent(GetParent(), wxCommandEvent(wxEVT_COMMAND_CONTROL_STATE_CHANGED));
}
