/*
 * Shows settings as rows and jobs as columns, and edits a cell for its job alone. Load lists the
 * pages until the window is full; after the first paint, idle events build the remaining pages one
 * by one, and LoadRest then lists everything. m_isWhole tells whether the rows are complete, and
 * m_isDrawn holds the building back until the table has been painted. m_marks runs parallel to the
 * groups passed to SetContents, so both are filled in the same loop.
 */
#include "JobsTable.h"

#include "JPUIPopup.h"
#include "MixedMediaPopup.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookletDialogs.h"
#include "jp/jobproperties/frame/panels/color/ColorDialogs.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/specialview/summary/SummaryRules.h"
#include "jp/jobproperties/ui/framework/BoundToPage.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

namespace
{
/// The newer booklet makers have dialogs in place of a control.
bool HasBookletDialogs(const QZControlInfo& model, const String& key)
{
    return key == Key::QZRIPBooklet && model.m_iBMVersion >= kBookletMaker3;
}

/// Null when the user cancels.
std::optional<LayoutMode> ChooseMode(long session, wxWindow* owner, const wxRect& cell)
{
    const BookletModes& modes = JPFrame::Of(session)->GetBookletModes();
    std::vector<LayoutMode> offered;
    Strings names;
    for (const auto& [mode, name] :
         {std::pair(LayoutMode::Normal, UILanguageManager::Localize1(L"None")),
          std::pair(LayoutMode::Booklet, UILanguageManager::Localize1(L"Booklet") + L"..."),
          std::pair(LayoutMode::Gangup, UILanguageManager::Localize1(L"Gang-up Print") + L"...")}) {
        // Both lists grow together, so a position in one is valid in the other. If Booklet is not
        // allowed, they hold Normal and Gangup, and selection 1 means Gangup.
        if (!modes.Offers(mode) || !modes.Allows(mode)) continue;
        offered.push_back(mode);
        names.emplace_back(name);
    }
    const JPUISession& jobs = *GetControlData(session);
    // Declared before the pop-up and so destroyed after it: the flag must be on for as long as the
    // pop-up exists.
    const ScopedFlag simple(jobs.GetUIConfig().m_bSimpleUI);
    JPUIPopup list(session, owner, SettingTexts(jobs).GetName(Key::QZRIPBooklet), names);
    const auto present = std::find(offered.begin(), offered.end(), modes.GetMode());
    // A present mode that is not offered leaves the list without a selection.
    if (present != offered.end()) list.SetUISelection(static_cast<int>(present - offered.begin()));
    // Closing the list with nothing selected counts as a cancel.
    if (!list.Run(cell) || list.GetUISelection() < 0) return std::nullopt;
    return offered[list.GetUISelection()];
}

void EditBooklet(long session, wxWindow* owner, const wxRect& cell)
{
    const std::optional<LayoutMode> mode = ChooseMode(session, owner, cell);
    BookletModes& modes = JPFrame::Of(session)->GetBookletModes();
    // The dialog opens even if the mode is already the present one, so its settings can be edited.
    // Normal has no dialog, and is selected only when another mode is in force.
    if (mode && mode != LayoutMode::Normal)
        EditInMode(session, owner, *mode);
    else if (mode && modes.GetMode() != LayoutMode::Normal)
        modes.Select(LayoutMode::Normal);
}
}  // namespace

JobsTable::JobsTable(long session, wxWindow* parent) : JPSummaryUI(session, parent)
{
    Bind(wxEVT_IDLE, &JobsTable::OnIdle, this);
    Bind(wxEVT_PAINT, [this](wxPaintEvent& event) {
        event.Skip();
        // Only the first paint after a Load finds the flag false. It wakes the idle handling,
        // which might otherwise wait for the user's next input.
        if (!std::exchange(m_isDrawn, true)) wxWakeUpIdle();
    });
}

JPUISession& JobsTable::Session() const
{
    return *GetControlData(m_sessionId);
}

void JobsTable::Load()
{
    // Reset first, so that the idle handler waits for the new rows to be painted.
    m_isDrawn = false;
    // The height of the whole window is an upper limit for the rows in view: 600 pixels with rows
    // of 20 give 30.
    ListSettings(wxGetTopLevelParent(this)->GetClientSize().y / GetRowHeight());
}

void JobsTable::ListSettings(int rowsInWindow)
{
    JPUISession& session = Session();
    const SummaryRules rules(session);
    const SettingTexts texts(session);
    const JPGroupContainer& pages = JPFrame::Of(m_sessionId)->GetGroupContainer();
    std::vector<Group> groups;
    // Needed before the loop, because GetControlArrowType looks keys up in this list.
    m_colorKeys = GetExpertColorKeys(m_sessionId);
    m_marks.clear();
    m_isWhole = true;
    int rows = 0;
    for (const KeyValue& page : rules.GetGroups()) {
        Group group{page, {}, session.GetUIConfig().GetSummaryHeaderStatus(page.key)};
        JPGroupPanel& panel = *pages.GetPanels()[pages.GetGroupIndex(page.key)];
        // Pages that are already built are listed even past the limit. The first unbuilt page
        // beyond it ends the list; with a limit of 0 that is the first unbuilt page of all.
        if (!panel.GetControlUI() && rows >= rowsInWindow) {
            m_isWhole = false;
            break;
        }
        // A closed group shows only its header, so its page can wait. The table then does not
        // count as whole, and the idle handler builds the page later.
        if (group.open) panel.Build();
        const bool isBuilt = panel.GetControlUI() != nullptr;
        m_isWhole = m_isWhole && isBuilt;

        std::vector<Mark> marks;
        for (const String& key : isBuilt ? rules.GetKeys(page.key) : Strings()) {
            const String name = texts.GetName(key);
            // A setting without a name gets neither a row nor a mark, which keeps the two lists in
            // step.
            if (name.empty()) continue;
            group.settings.emplace_back(key, name);
            marks.push_back(GetControlArrowType(key));
        }
        // A built page is left out when it has no rows. One not yet built has no controls to ask,
        // so HasSettings judges it instead.
        if (isBuilt ? marks.empty() : !HasSettings(panel)) continue;
        // The header counts as one row, the settings only while the group is open: with five
        // settings, an open group adds 6 and a closed one adds 1.
        rows += 1 + (group.open ? static_cast<int>(marks.size()) : 0);
        groups.push_back(std::move(group));
        m_marks.push_back(std::move(marks));
    }

    Strings jobs;
    for (int job = 0; job < session.GetJobManager().GetJobCount(); ++job)
        jobs.push_back(session.GetJobManager().GetJobName(job));
    SetContents(std::move(groups), std::move(jobs));
}

/// Of a page that is not yet built.
bool JobsTable::HasSettings(const JPGroupPanel& page) const
{
    const String& group = page.GetGroup().key;
    if (group == Key::FPBasic) return page.HasContent();
    Strings keys;
    Session().GetGroupSettingsControlKeys(group, keys, true);
    // On an empty list all_of is true, so a group without keys has no settings. One key that is
    // not hidden is enough for the group to appear.
    return !std::all_of(keys.begin(), keys.end(),
                        [this](const String& key) { return Session().GetModel().IsControlHidden(key); });
}

void JobsTable::LoadRest()
{
    if (m_isWhole) return;
    // All pages are built first, because a limit of 0 would stop the listing at an unbuilt one.
    JPFrame::Of(m_sessionId)->GetGroupContainer().BuildAllGroupPanelControls();
    ListSettings(0);
}

void JobsTable::OnIdle(wxIdleEvent& event)
{
    event.Skip();
    // Building also pauses while the table is not on the screen, for example when another page is
    // in front.
    if (m_isWhole || !m_isDrawn || !IsShownOnScreen()) return;
    // One at a time, so that the user can act in between.
    if (JPFrame::Of(m_sessionId)->GetGroupContainer().BuildNextGroupPanelControls())
        event.RequestMore();
    else
        LoadRest();
}

JPSummaryUI::Mark JobsTable::GetControlArrowType(const String& key) const
{
    // These keys have editors of their own, so they are sorted out before the control on the page
    // is considered.
    if (Has(m_colorKeys, key) || Session().IsMixedMediaKey(key)) return Mark::Dialog;
    if (HasBookletDialogs(Session().GetModel(), key)) return Mark::List;
    const UIBase_X* onPage = Session().GetMainUI().GetUIBaseFromKeyword(key);
    // Without a control on the page, or with one bound to it, the cell gets no mark, and Edit
    // returns early.
    if (!onPage || dynamic_cast<const BoundToPage*>(onPage)) return Mark::None;
    switch (Session().GetControlUIType(key)) {
        case ControlType::DateTime:
            return Mark::Dialog;
        case ControlType::ComboBox:
        case ControlType::PaperCatalog:
        case ControlType::PageSize:
        case ControlType::MasterPreview:
            return Mark::List;
        default:
            return Mark::Field;
    }
}

JPSummaryUI::Cell JobsTable::GetCell(int group, int setting, int job) const
{
    JPUISession& session = Session();
    const String& key = GetGroups()[group].settings[setting].key;
    Cell cell{SettingTexts(session).GetText(key, job)};
    if (session.GetUiType().takesPresetLocks) session.GetModel().GetControlLocked(key, cell.locked);
    // The stored mark belongs to the setting; whether it shows is decided for each job.
    if (SummaryRules(session).IsAllowedToEdit(key, job)) cell.mark = m_marks[group][setting];
    return cell;
}

bool JobsTable::NeedsRerip(int job) const
{
    return Session().JobNeedsRerip(job);
}

void JobsTable::Edit(const String& key, int job, const wxRect& cell)
{
    LoadRest();
    if (GetControlArrowType(key) == Mark::None) return;
    JPDovrikAnalytics::Action("Edit Summary", {});
    JPFrame& frame = *JPFrame::Of(m_sessionId);
    // Loading is skipped when this job is already the only one selected.
    if (Session().GetSelectedJobs() != std::vector{job}) frame.LoadSelectedJobs({job});
    // Some settings are disabled only as their job is loaded.
    const bool allowed = SummaryRules(Session()).IsAllowedToEdit(key, job);
    if (allowed && Has(m_colorKeys, key)) {
        EditExpertColor(m_sessionId, this, key);
    } else if (allowed && HasBookletDialogs(Session().GetModel(), key)) {
        EditBooklet(m_sessionId, this, cell);
    } else if (allowed) {
        JPUIConfig& config = Session().GetUIConfig();
        // Holds for both pop-ups below, and ends with this block.
        const ScopedFlag editing(config.m_bPopupEdit);
        if (Session().IsMixedMediaKey(key)) {
            MixedMediaPopup(*MixedMediaEditor::Of(Session()), this).Run(cell);
        } else {
            const ScopedFlag simple(config.m_bSimpleUI);
            // The result is not needed, because a cancelled pop-up has already restored the jobs.
            JPUIPopup(m_sessionId, this, key).Run(cell);
        }
    }
    // Also reached when editing was not allowed, since the job of the cell may have been loaded
    // above.
    frame.SelectJobs();
    SetFocus();
}
