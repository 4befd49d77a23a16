#include "JobsTable.h"

#include "JPUIPopup.h"
#include "MixedMediaPopup.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookletDialogs.h"
#include "jp/jobproperties/frame/panels/colour/ColourDialogs.h"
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
        if (!modes.Offers(mode) || !modes.Allows(mode)) continue;
        offered.push_back(mode);
        names.emplace_back(name);
    }
    const JPUISession& jobs = *GetControlData(session);
    const ScopedFlag simple(jobs.GetUIConfig().m_bSimpleUI);
    JPUIPopup list(session, owner, SettingTexts(jobs).GetName(Key::QZRIPBooklet), names);
    const auto present = std::find(offered.begin(), offered.end(), modes.GetMode());
    if (present != offered.end()) list.SetUISelection(static_cast<int>(present - offered.begin()));
    if (!list.Run(cell) || list.GetUISelection() < 0) return std::nullopt;
    return offered[list.GetUISelection()];
}

void EditBooklet(long session, wxWindow* owner, const wxRect& cell)
{
    const std::optional<LayoutMode> mode = ChooseMode(session, owner, cell);
    BookletModes& modes = JPFrame::Of(session)->GetBookletModes();
    if (mode && mode != LayoutMode::Normal)
        EditInMode(session, owner, *mode);
    else if (mode && modes.GetMode() != LayoutMode::Normal)
        modes.Select(LayoutMode::Normal);
}
}  // namespace

JPUISession& JobsTable::Session() const
{
    return *GetControlData(m_lSession);
}

void JobsTable::Load()
{
    JPUISession& session = Session();
    const SummaryRules rules(session);
    const SettingTexts texts(session);
    std::vector<Group> groups;
    m_colourKeys = GetExpertColourKeys(m_lSession);
    m_marks.clear();
    for (const KeyValue& page : rules.GetGroups()) {
        Group group{page, {}, session.GetUIConfig().GetSummaryHeaderStatus(page.key)};
        std::vector<Mark> marks;
        for (const String& key : rules.GetKeys(page.key)) {
            const String name = texts.GetName(key);
            if (name.empty()) continue;
            group.settings.emplace_back(key, name);
            marks.push_back(GetControlArrowType(key));
        }
        if (marks.empty()) continue;
        groups.push_back(std::move(group));
        m_marks.push_back(std::move(marks));
    }

    Strings jobs;
    for (int job = 0; job < session.GetJobManager().GetJobCount(); ++job)
        jobs.push_back(session.GetJobManager().GetJobName(job));
    SetContents(std::move(groups), std::move(jobs));
}

JPSummaryUI::Mark JobsTable::GetControlArrowType(const String& key) const
{
    if (Has(m_colourKeys, key) || Session().IsMixedMediaKey(key)) return Mark::Dialog;
    if (HasBookletDialogs(Session().GetModel(), key)) return Mark::List;
    const UIBase_X* onPage = Session().GetMainUI().GetUIBaseFromKeyword(key);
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
    if (SummaryRules(session).IsAllowedToEdit(key, job)) cell.mark = m_marks[group][setting];
    return cell;
}

bool JobsTable::NeedsRerip(int job) const
{
    return Session().JobNeedsRerip(job);
}

void JobsTable::Edit(const String& key, int job, const wxRect& cell)
{
    JPDovrikAnalytics::Action("Edit Summary", {});
    JPFrame& frame = *JPFrame::Of(m_lSession);
    if (Session().GetSelectedJobs() != std::vector{job}) frame.LoadSelectedJobs({job});
    // Some settings are disabled only as their job is loaded.
    const bool allowed = SummaryRules(Session()).IsAllowedToEdit(key, job);
    if (allowed && Has(m_colourKeys, key)) {
        EditExpertColour(m_lSession, this, key);
    } else if (allowed && HasBookletDialogs(Session().GetModel(), key)) {
        EditBooklet(m_lSession, this, cell);
    } else if (allowed) {
        JPUIConfig& config = Session().GetUIConfig();
        const ScopedFlag editing(config.m_bPopupEdit);
        if (Session().IsMixedMediaKey(key)) {
            MixedMediaPopup(*MixedMediaEditor::Of(Session()), this).Run(cell);
        } else {
            const ScopedFlag simple(config.m_bSimpleUI);
            JPUIPopup(m_lSession, this, key).Run(cell);
        }
    }
    frame.SelectJobs();
    SetFocus();
}
