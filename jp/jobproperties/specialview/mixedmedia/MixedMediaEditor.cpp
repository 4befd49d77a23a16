/*
 * Changes the mixed media entries and chapters of the selected jobs, opens the dialogs for them
 * and keeps the registered views up to date. Writing entries follows a fixed path: ranges are
 * closed and checked, constraints are checked for new entries, the model is written, and
 * EntriesWritten sets m_written and spreads the news. An Attempt spans a dialog or a write and
 * reads m_written at its end to tell success from a cancel. Attempts may nest; the inner ones do
 * nothing, so the outermost settles the outcome.
 */
#include "MixedMediaEditor.h"

#include "EntryDialogs.h"
#include "EntryTexts.h"
#include "MixedMediaView.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/MediumSizesFree.h"
#include "jp/jobproperties/jpmanager/jobs/BookContents.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"

#include <set>

namespace
{

/// The pages of a host's next dialog have their own duplex setting, which the job takes on for so long.
class HostDuplex
{
public:
    HostDuplex(QZControlInfo& model, const String& duplex) : m_model(model), m_isSet(!duplex.empty())
    {
        // An empty duplex means that the host asked for none; then the destructor leaves the job
        // alone too.
        if (!m_isSet) return;
        m_model.GetControlCurrentSetting(Key::QZDuplex, m_former);
        m_model.SetControlSetting(Key::QZDuplex, duplex);
    }
    ~HostDuplex()
    {
        // Also where the new entry stands against it.
        const ChecksSuspended unchecked(m_model);
        if (m_isSet) m_model.SetControlSetting(Key::QZDuplex, m_former);
    }
    // A copy would put the former setting back a second time, perhaps over a newer one.
    HostDuplex(const HostDuplex&) = delete;
    HostDuplex& operator=(const HostDuplex&) = delete;

private:
    QZControlInfo& m_model;
    const bool m_isSet;
    String m_former;
};

/// A sheet that is inserted into a booklet may come from any tray.
class BookletTrayFree
{
public:
    // The condition is settled once, so that the destructor undoes exactly what was done here,
    // even if the job is no longer a booklet by then.
    BookletTrayFree(QZControlInfo& model, enumMMSettingType kind)
        : m_model(model),
          m_isSet(kind == MM_BLANK_INSERT && model.m_iBMVersion >= kBookletMaker3 &&
                  model.IsBookletJob(kSelectedJobs))
    {
        if (m_isSet) m_model.DisableConstraints(Key::QZRIPBooklet, Key::InputSlot, true);
    }
    ~BookletTrayFree()
    {
        if (m_isSet) m_model.DisableConstraints(Key::QZRIPBooklet, Key::InputSlot, false);
    }
    BookletTrayFree(const BookletTrayFree&) = delete;
    BookletTrayFree& operator=(const BookletTrayFree&) = delete;

private:
    QZControlInfo& m_model;
    const bool m_isSet;
};
}  // namespace

// ---------------------------------------------------------------------- Views

MixedMediaView::MixedMediaView(MixedMediaEditor& editor) : m_editor(&editor)
{
    editor.m_views.push_back(this);
}

MixedMediaView::~MixedMediaView()
{
    // Null when the editor went first: its destructor clears the pointer, and the list to leave is
    // gone with it.
    if (!m_editor) return;
    auto& views = m_editor->m_views;
    views.erase(std::find(views.begin(), views.end(), this));
}

MixedMediaEditor::MixedMediaEditor(JPUISession& session) : m_session(session) {}

MixedMediaEditor::~MixedMediaEditor()
{
    for (MixedMediaView* view : m_views)
        view->m_editor = nullptr;
}

MixedMediaEditor* MixedMediaEditor::Of(const JPUISession& session)
{
    // Null also where the session's mixed media UI is of another class.
    return dynamic_cast<MixedMediaEditor*>(session.GetMixedMediaUI());
}

QZControlInfo& MixedMediaEditor::Model() const
{
    return m_session.GetModel();
}

QZMixedMediaInfo& MixedMediaEditor::MixedMedia() const
{
    // The pointer isn't tested, so the model must have mixed media before this or Data is called.
    return *Model().GetMixedMediaInfo();
}

MMSettingData& MixedMediaEditor::Data() const
{
    return *MixedMedia().m_settings->GetSettingData(kSelectedJobs);
}

void MixedMediaEditor::ShowInViews()
{
    MixedMedia().m_settings->SortSettingsByPageOrder();
    // Goes over a copy, because a view that registers or leaves meanwhile would invalidate the
    // iterators of m_views.
    for (MixedMediaView* view : std::vector(m_views))
        view->ShowMixedMedia();
}

void MixedMediaEditor::EntriesWritten(const std::vector<int>& entries)
{
    m_written = true;
    // The media ID is remembered instead of the index, which is just a position in the current
    // data.
    if (!entries.empty()) m_lastMediaId = Data().ConvertIndexToMediaId(entries.front());
    Model().UpdateMixedMediaInUse();

    Strings changed = {Model().GetMixedMediaKey()};
    // The cover of a booklet is an entry too, and its settings follow that.
    if (AnyOf(m_session.GetSelectedJobs(), [this](int job) { return Model().IsBookletJob(job); }))
        StrUtl::AppendKeys(SettingRules(m_session).FollowChange(changed, {}), changed, true);
    m_session.ShowChanges(changed, true);
    // The selection comes last, once the changes are shown. A deletion passes no entries and
    // selects nothing.
    if (entries.empty()) return;
    for (MixedMediaView* view : std::vector(m_views))
        view->SelectEntries(entries);
}

// ---------------------------------------------------------------------- Entries

String MixedMediaEditor::CloseRange(const String& range) const
{
    // A set holds each count once: two jobs of 10 pages leave one number, jobs of 10 and 12 pages
    // leave two, and then the range stays as it was typed.
    std::set<int> pages;
    for (const int job : m_session.GetSelectedJobs())
        pages.insert(m_session.GetJobManager().GetJobOriginalNumPages(job));
    const MMSettingData& data = Data();
    // The original page count can close a range only if pages are what is counted and the data
    // sets no limit of its own. A count of 0 is taken as unknown.
    const bool isKnown = pages.size() == 1 && *pages.begin() > 0 && !m_session.IsImposeSheetUI() &&
                         !data.m_countSheets && data.GetLimit() == QZMMRange::kNoLimit;
    return isKnown ? QZMMRange(*pages.begin()).ReadTyped(range) : range;
}

bool MixedMediaEditor::IsValidPlace(enumMMSettingType kind, const EntryData& entry)
{
    MMSettingData& data = Data();
    // An existing entry may be edited without naming its place, a new one may not. The code is
    // stored here because ShowRangeError reads it later.
    if (entry.range.empty()) {
        data.m_lastRangeCode = ERR_RANGE_EMPTY;
        return entry.index >= 0;
    }
    if (kind == MM_PAGE_RANGE) return MixedMedia().m_settings->IsValidJobsPageRange(entry.range, entry.index);
    return data.IsValidRange(kind, data.m_lastRangeCode, entry.range, {});
}

bool MixedMediaEditor::WriteEntries(wxWindow* parent, enumMMSettingType kind, std::vector<EntryData> entries,
                                    size_t* refused)
{
    for (EntryData& entry : entries)
        entry.range = CloseRange(entry.range);
    // All places are checked before the first write. If the third of three is bad, nothing has
    // been written and `refused` becomes 2.
    const auto bad = std::find_if(entries.begin(), entries.end(),
                                  [&](const EntryData& entry) { return !IsValidPlace(kind, entry); });
    if (bad != entries.end()) {
        if (refused) *refused = bad - entries.begin();
        ShowRangeError(parent);
        return false;
    }
    const Attempt attempt(*this);
    const bool adds = AnyOf(entries, [](const EntryData& entry) { return entry.index < 0; });
    if (adds && !CheckConstraint(parent, kind)) return false;

    // New entries are recognized afterwards by their media IDs: if this is 7, those with 7 and 8
    // are new. It has to be read before the loop uses up IDs.
    const int firstNewId = Data().m_nextMediaId;
    std::vector<int> written;
    for (const EntryData& entry : entries)
        if (!WriteEntry(kind, entry)) {
            ShowRangeError(parent);
            return false;
        } else if (entry.index >= 0) {
            written.push_back(entry.index);
        }
    for (size_t index = 0; adds && index < Data().m_entries.size(); ++index)
        if (Data().m_entries[index].m_mediaId >= firstNewId) written.push_back(static_cast<int>(index));
    // Hosts number the tabs themselves.
    if (kind == MM_TAB_INSERT && !IsForHost()) MixedMedia().m_settings->UpdateTabNums(kSelectedJobs);
    EntriesWritten(written);
    return true;
}

bool MixedMediaEditor::WriteEntry(enumMMSettingType kind, const EntryData& entry)
{
    QZMixedMediaInfo& info = MixedMedia();
    if (entry.index < 0)
        return info.AddPageSetting(kind, entry.properties, entry.range, entry.before, entry.count) >= 0;

    const QZMMSetting* former = Data().GetSetting(entry.index);
    if (!former) return false;
    // UpdateSetting is given the whole list, so the changes are laid over the former properties;
    // whatever the caller doesn't mention keeps its value.
    KeyValues properties = former->m_properties;
    for (const KeyValue& change : entry.properties)
        StrUtl::SetOrAppend(properties, change);
    return info.UpdateSetting(entry.index, properties, entry.range, entry.before, entry.count, true,
                              kSelectedJobs) >= 0;
}

bool MixedMediaEditor::SetHostRange(enumMMSettingType kind, const KeyValues& properties, const String& range,
                                    int index)
{
    const Attempt attempt(*this);
    // Hosts have no window to pass, hence the null parent. The range goes to the model as it came,
    // and a negative result is its refusal.
    if (index < 0 && !CheckConstraint(nullptr, kind)) return false;
    const int written = MixedMedia().UpdateRangeSetting(kind, properties, range, index);
    if (written < 0) return false;
    EntriesWritten({written});
    return true;
}

void MixedMediaEditor::DeleteEntries(const std::vector<int>& indexes)
{
    if (indexes.empty()) return;
    std::vector<int> last = indexes;
    // Deleting from the highest index down keeps the remaining ones valid: 2, 5 and 3 go in the
    // order 5, 3, 2.
    std::sort(last.rbegin(), last.rend());
    bool tabs = false;
    for (const int index : last) {
        // The type must be read before the entry is gone. The tabs are then numbered once, after
        // the last deletion.
        tabs |= Data().GetSettingType(index) == MM_TAB_INSERT;
        MixedMedia().DeleteSetting(index);
    }
    if (tabs) MixedMedia().m_settings->UpdateTabNums(kSelectedJobs);
    EntriesWritten();
}

void MixedMediaEditor::ShowRangeError(wxWindow* parent) const
{
    ::ShowError(parent, EntryTexts(m_session).GetRangeError(Data().m_lastRangeCode));
}

// ---------------------------------------------------------------------- Chapters

String MixedMediaEditor::ReadChapters(const String& text)
{
    wxString pages;
    // Pages 3 and 9 become "3,9", without blanks, a form that SetChapters can compare with the
    // stored text.
    for (const int page : ReadChapterPages(text))
        pages << (pages.empty() ? L"" : L",") << page;
    return pages;
}

bool MixedMediaEditor::SetChapters(wxWindow* parent, const String& pages)
{
    QZMixedMediaInfo& info = MixedMedia();
    String former;
    info.GetChapterSetting(former);
    const String chapters = ReadChapters(pages);
    if (chapters == former) return true;
    if (!chapters.empty()) {
        // The chapters are set as the current ones on trial, so that the constraint check sees
        // them; a conflict puts the former ones back. Removing all chapters skips the trial.
        const Attempt attempt(*this);
        info.SetCurrentChapterSetting(chapters);
        if (!CheckConstraint(parent, MM_NONE)) {
            info.SetCurrentChapterSetting(former);
            return false;
        }
        // Has to be set inside this block: the attempt ends at its brace, before EntriesWritten
        // runs, and would otherwise count as cancelled.
        m_written = true;
    }
    info.SetChapterSetting(chapters, kSelectedJobs);
    EntriesWritten();
    return true;
}

void MixedMediaEditor::SetFinishingSubset(bool on)
{
    // Switching on where it isn't allowed comes out as off. The views are told either way, so they
    // show what really holds.
    MixedMedia().SetFinishingSubset(on && GetAllowed().finishingSubsets, kSelectedJobs);
    EntriesWritten();
}

void MixedMediaEditor::RemoveFinishingSets()
{
    Model().RemoveFinishSubsetMixedMedia(kSelectedJobs);
    // They had kept settings of the job disabled, mixed media among them.
    Model().SetControlEnabled(Model().GetMixedMediaKey(), true);
    m_session.GetJobManager().SetJobsControlsEnabled(m_session.GetSelectedJobs());
    // Follows the enabling of the controls and precedes the update of the UI, so that the windows
    // show the settled state.
    Model().LoadSelectedJobs();
    m_session.GetMainUI().UpdateUISettings();
    EntriesWritten();
}

// ---------------------------------------------------------------------- The dialogs

MixedMediaEditor::Attempt::Attempt(MixedMediaEditor& editor) : m_editor(editor), m_isInner(editor.m_running)
{
    // An attempt within another, such as that of WriteEntries while RunDialog's is open, takes no
    // snapshot and leaves m_written alone, since the state before the dialog is the one that
    // matters.
    if (m_isInner) return;
    editor.m_running = true;
    editor.m_written = false;
    m_before.emplace(editor.Model());
}

MixedMediaEditor::Attempt::~Attempt()
{
    if (m_isInner) return;
    m_editor.m_running = false;
    // Reads the flag and clears it in one step, so the insertion type is restored once, however
    // the attempt ended.
    if (std::exchange(m_editor.m_typePrepared, false)) m_editor.MixedMedia().RestoreInsertionType();
    if (m_editor.m_written) {
        // m_solved counts at both ends: after a write the changes since the snapshot are shown,
        // after a cancel the jobs go back to it. It is cleared below for the next attempt.
        if (m_editor.m_solved) m_editor.m_session.ShowChanges(m_before->GetChanges(), true);
        // A book lists the papers that nothing forbids, and the entry had lifted some constraints.
        m_editor.m_session.UpdateUIFromControl(m_editor.Model().GetBookletMakerPaperSizeKey());
    } else {
        if (m_editor.m_solved) RestoreJobs(m_editor.m_session, *m_before);
        m_editor.Model().UpdateMixedMediaInUse();
    }
    m_editor.m_solved = false;
}

bool MixedMediaEditor::HasRoomForTab(wxWindow* parent) const
{
    const int limit = Model().GetMaxTabNumbers();
    // With a limit of 10, a tenth tab is let in at a count of 9, and an eleventh is refused at 10.
    if (Data().GetTypeSettingCount(MM_TAB_INSERT) < limit) return true;
    wxString text = UILanguageManager::Localize(L"Maximum number of tabs has been reached at %d.");
    text.Replace(L"%d", std::to_wstring(limit));
    ::ShowError(parent, text);
    return false;
}

EntryTask MixedMediaEditor::GetEditTask(const std::vector<int>& indexes) const
{
    // The first entry settles the kind for the whole selection. Without one, MM_NONE turns into a
    // task that has no entries.
    const QZMMSetting* first = indexes.empty() ? nullptr : Data().GetSetting(indexes.front());
    if (!first) return MM_NONE;
    // A tab insert with a Type is stored among the tabs but edited in the dialog of the page
    // ranges.
    const bool isPage = first->m_kind == MM_TAB_INSERT && !first->GetProperty(Key::Type).empty();
    EntryTask task(isPage ? MM_TAB_PAGE_RANGE : first->m_kind);
    task.entries = indexes;
    return task;
}

bool MixedMediaEditor::RunDialog(wxWindow* parent, const EntryTask& task)
{
    // One dialog at a time, because the flags of an attempt belong to the editor.
    if (m_running) return false;
    const bool isNew = task.subject == EntryTask::Subject::Entry && !task.IsEdit();
    if (isNew && task.kind == MM_TAB_INSERT && !IsForHost() && !HasRoomForTab(parent)) return false;

    // The objects from here on are undone in reverse order, so the attempt ends last. By then the
    // host's duplex setting is gone again and doesn't show up among the changes.
    const Attempt attempt(*this);
    // The entry has these settings of its own, so the job's stand in nothing's way.
    Strings own;
    MixedMedia().GetProperties(task.kind == MM_TAB_INSERT ? MM_TAB : task.kind, own);
    // Kinds that are insertions are also freed from the job's duplex setting, which GetProperties
    // need not list.
    if (QZMMSetting().IsInsertionType(task.kind)) own.emplace_back(Key::QZDuplex);
    const ConstraintsSuspended off(Model(), own);
    const HostDuplex duplex(Model(), task.kind == MM_PAGE_RANGE && IsForHost() ? m_request.duplex : String());
    const BookletTrayFree tray(Model(), task.kind);
    const MediumSizesFree sizes(Model(), Model().IsPCFamilySupported() || task.kind == MM_IMPOSED_COVER);

    // Both checks precede the making of the dialog, so that the user doesn't fill in an entry that
    // a conflict rules out. Existing entries skip them.
    if (isNew && task.kind == MM_BLANK_INSERT && SetPreType(parent, task.kind) < 0) return false;
    if (isNew && task.kind == MM_TAB_INSERT && !CheckConstraint(parent, task.kind)) return false;
    const auto dialog = MakeEntryDialog(*this, parent, task);
    // A kind without a dialog counts as not confirmed. The attempt itself goes by what was written
    // and not by this answer.
    return dialog && dialog->ShowModal() == wxID_OK;
}
