/*
 * Shows and writes a page range that is stored under two keywords, one for its type and one for
 * its value. Rows and writing come from the base class; this code picks the unit, decides what a
 * disabled control shows, and extends locking to the second keyword.
 */
#include "PageSheetsRangeUI.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

PageSheetsRangeUI::PageSheetsRangeUI(long session, wxWindow* parent, const String& typeKey,
                                     const String& valueKey)
    : JPUIFeatureRange(session, parent, typeKey, {*GetControlData(session), typeKey, valueKey},
                       UIFlag::Lock | UIFlag::NoLabel)
{
    // Called here and not left to the base constructor, where virtual calls would not yet reach
    // this class.
    CreateRangeRows();
}

String PageSheetsRangeUI::GetRangeUnit() const
{
    // This test precedes the layout, so such a job gets all pages even where layouts differ.
    // Differing layouts give an empty unit.
    if (Session().IsVDPJob()) return RangeKind::AllPages;
    const JobLayout layout = JobLayout::Of(Session());
    return layout.Differs() ? String() : layout.GetUnit();
}

bool PageSheetsRangeUI::SetUIFromControl()
{
    const auto updating = Updating();
    if (IsThisEnabled() || Session().IsJobReadOnly())
        ShowStoredRange();
    else
        ShowChoice(RangeKind::AllPages);
    return true;
}

void PageSheetsRangeUI::EnableUI(bool enable)
{
    // The base must set the enabled state first, because SetUIFromControl chooses by it between
    // the stored range and all pages.
    JPUIFeatureRange::EnableUI(enable);
    Reload();
}

int PageSheetsRangeUI::SetControlFromUI()
{
    // Erasing the field takes no range from several jobs; only another row does.
    const Row* row = GetChosenRow();
    const bool erased = row && row->key == m_range.GetType() && GetUIText().empty();
    // The condition covers everything before the question mark. With two jobs selected, an empty
    // text in the row of the stored type returns kOk unwritten; with one job it is written.
    return IsUpdating() || (erased && Session().GetSelectedJobs().size() > 1) ? kOk : WriteRange();
}

int PageSheetsRangeUI::SetControlLocked(bool locked)
{
    JPUIFeatureRange::SetControlLocked(locked);
    if (!Session().GetUiType().savesLocks) return 0;
    Model().SetControlLocked(m_range.m_valueKey, locked);
    Session().UpdateUIFromControl(m_range.m_valueKey);
    return 1;
}
