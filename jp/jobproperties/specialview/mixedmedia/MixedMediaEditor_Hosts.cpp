/*
 * Carries out what a host asks of the mixed media, with the entry dialogs or without them. A
 * request is stored first, and tasks for entries then take their page range from it. The calls
 * that write without a dialog turn names and ids into kinds and indexes, refuse what the job
 * cannot take, let conflicts be solved on trial, and finish with EntriesWritten so that the views
 * and the host follow. On a saddle booklet the front and the back cover are one sheet, so a change
 * to one is carried over to the other and to the booklet's own settings.
 */
#include "EntryDialogs.h"
#include "HostCovers.h"
#include "MixedMediaEditor.h"
#include "MixedMediaView.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/rules/JobEntries.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/jobview/PageTexts.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

namespace
{

// The names are compared exactly, upper and lower case included. "TabInsert" and "TabPage" give
// the same kind; AddMediaRanges tells them apart by the name itself, which it must therefore keep
// until the entry is added.
constexpr std::pair<const wchar_t*, enumMMSettingType> kKindNames[] = {
    {L"Page", MM_PAGE_RANGE},      {L"Blank", MM_BLANK_INSERT}, {L"Tab", MM_TAB_INSERT},
    {L"TabInsert", MM_PDF_TAB},    {L"TabPage", MM_PDF_TAB},    {L"FrontCover", MM_FRONT_COVER},
    {L"BackCover", MM_BACK_COVER},
};

/// What hosts read of an entry, and may hand back, tells more than its properties. A property without its "*"
/// would be saved beside the real one.
bool IsNoProperty(const KeyValue& pair)
{
    // The insertion type is dropped by its own test, so that a host handing back what it has read
    // cannot change the kind of an entry.
    return pair.key == Key::QZMMInsType || !pair.key.StartsWith(L"*");
}

/// A job is saved with tabs between its pages, or with pages that are tabs; the others would be lost.
bool HasTabsOfOtherKind(const MMEntries& entries, enumMMSettingType kind)
{
    // Adding a PDF tab collides with a tab insert that is not itself a PDF tab; adding a tab
    // insert collides with any PDF tab. For other kinds the answer is false.
    return AnyOf(entries, [=](const QZMMSetting& entry) {
        const bool isPage = QZMMSetting::IsPDFTab(entry.m_properties);
        return kind == MM_PDF_TAB ? entry.m_kind == MM_TAB_INSERT && !isPage
                                  : kind == MM_TAB_INSERT && isPage;
    });
}

/// Each page of the range gets a sheet of its own. The open end of a job whose length nobody has told has no
/// pages, and there are only so many numbers for tabs.
bool HasRoom(const QZControlInfo& model, const MMSettingData& data, enumMMSettingType kind,
             const String& range)
{
    // CloseRange has run before this, so a range that still ends in "-" could not be closed.
    // Without a page limit its pages cannot be counted.
    if (range.EndsWith(L"-") && data.GetLimit() == QZMMRange::kNoLimit) return false;
    if (kind != MM_TAB_INSERT) return true;
    PageRanges ranges;
    wxArrayInt pages;
    QZMMRange::RangeStringToRangeValues(QZMMRange(data.GetLimit()).ReadTyped(range), ranges);
    QZMMRange::RangesToSinglePages(ranges, pages, true);
    // Existing tabs and new ones share the numbers: with 10 tabs present and a maximum of 12, the
    // range "2-4" adds 3 pages and is refused, as 13 is too many.
    const int count = data.GetTypeSettingCount(MM_TAB_INSERT) + static_cast<int>(pages.size());
    return count <= model.GetMaxTabNumbers();
}
}  // namespace

// ---------------------------------------------------------------------- The request

bool MixedMediaEditor::IsForHost() const
{
    return m_session.GetUIConfig().m_bPICMode;
}

/// The views ask what is allowed.
void MixedMediaEditor::EnableUIs(bool)
{
    ShowInViews();
}

void MixedMediaEditor::SetDialogParent(wxWindow* parent)
{
    m_dialogParent = parent;
}

// The caller's window comes first, then the one the host has set, then the main window if it is on
// screen. The result can be null.
wxWindow* MixedMediaEditor::FindParent(wxWindow* parent) const
{
    if (parent || m_dialogParent) return parent ? parent : m_dialogParent;
    SessionWindow& window = m_session.GetMainUI();
    return window.IsOnScreen() ? dynamic_cast<wxWindow*>(&window) : nullptr;
}

// Begins a new request: the id remembered from the previous one is forgotten, so GetLastMediaId
// cannot report an entry of an earlier request.
void MixedMediaEditor::SetPICUIInfo(const PICUIInfo& info)
{
    m_request = info;
    m_lastMediaId = kNoEntry;
    m_session.GetUIManager().m_bImposedJobs = false;
}

// Does nothing unless the request put the settings into the mode for pages. Afterwards the stored
// request has sheet mode 1, for which IsPICImpose answers true to a host.
void MixedMediaEditor::RestorePICSettings()
{
    if (m_request.sheetMode != MEDIA_UI_FOR_PAGES) return;
    MixedMedia().m_settings->SetForPages(false);
    m_request.sheetMode = 1;
}

bool MixedMediaEditor::IsPICImpose() const
{
    return IsForHost() && (m_request.sheetMode == 1 || m_request.sheetMode == 2);
}

// ---------------------------------------------------------------------- Dialogs

EntryTask MixedMediaEditor::MakeHostTask(EntryTask task) const
{
    // Outside a host the task keeps the range it came with.
    if (IsForHost()) task.range = m_request.range;
    return task;
}

bool MixedMediaEditor::HandleButtons(enumMMSettingType kind)
{
    return RunDialog(FindParent(nullptr), MakeHostTask(kind));
}

bool MixedMediaEditor::EditSetting(int index)
{
    // The index is checked first: one that names no entry gives false, and no task is made for it.
    return Data().GetSetting(index) && RunDialog(FindParent(nullptr), MakeHostTask(GetEditTask({index})));
}

bool MixedMediaEditor::EditCover(enumMMSettingType side, int coverInfo)
{
    if (!IsOffered(side)) return false;
    EntryTask task = MakeHostTask(side);
    task.coverInfo = coverInfo;
    const bool confirmed = RunDialog(FindParent(nullptr), task);
    // Confirming is not the same as writing. Only when an entry was written do the booklet's own
    // settings have to follow the covers.
    if (confirmed && m_written) KeepPrintedSides();
    return confirmed;
}

bool MixedMediaEditor::EditTabAttributes(const std::vector<int>& indexes)
{
    EntryTask task = MakeHostTask(MM_TAB_INSERT);
    task.entries = indexes;
    return RunDialog(FindParent(nullptr), task);
}

bool MixedMediaEditor::OpenGlobalMediaUI(wxWindow* parent)
{
    const auto dialog = MakeGlobalMediaDialog(*this, FindParent(parent));
    return dialog && dialog->ShowModal() == wxID_OK;
}

bool MixedMediaEditor::OpenExceptionUI(wxWindow* parent)
{
    const auto dialog = MakeExceptionsDialog(*this, FindParent(parent));
    return dialog && dialog->ShowModal() == wxID_OK;
}

void MixedMediaEditor::EditMediaSettings(wxWindow* parent, const String& keyword)
{
    // The task keeps this kind for both subjects; the subject is what tells them apart. Any
    // keyword other than that of the cover page, compared without regard to case, means slip
    // sheets.
    EntryTask task(MM_BLANK_INSERT);
    task.subject = keyword.CmpNoCase(Key::QZCoverPagePaperCatalog) == 0 ? EntryTask::Subject::CoverPage
                                                                        : EntryTask::Subject::SlipSheet;
    RunDialog(FindParent(parent), task);
}

void MixedMediaEditor::EditPadBackCoverMedia(wxWindow* parent)
{
    EntryTask task(MM_BLANK_INSERT);
    task.subject = EntryTask::Subject::PadBackCover;
    // Without such a cover the task names no entry.
    if (const int cover = Data().GetPadBackCoverMediaIndex(); cover != kNoEntry) task.entries = {cover};
    RunDialog(FindParent(parent), task);
}

// ---------------------------------------------------------------------- Entries without a dialog

void MixedMediaEditor::ShowEntry(int index)
{
    // The panel comes to the front before the list of views is copied, so a view registered by
    // that step is selected in too. The copy keeps the loop valid if views come or go meanwhile.
    m_session.GetMainUI().SelectGroupPanel(m_session.GetSubgroupGroupName(Key::FPMixedMedia));
    for (MixedMediaView* view : std::vector(m_views))
        view->SelectEntries({index});
}

enumMMSettingType MixedMediaEditor::GetTypeFromString(const String& type) const
{
    for (const auto& [name, kind] : kKindNames)
        if (type == name) return kind;
    return MM_NONE;
}

int MixedMediaEditor::SetPreType(enumMMSettingType kind)
{
    return SetPreType(nullptr, kind);
}

// `mediaIds` may be null; otherwise its first number is how many ids follow. A "Restore" name
// brings an entry back under its former id, so "RestoreTab" with {1, 7} adds a tab only if no
// entry has id 7. With "@Set" in front, `range` is no range but the value of a property: "@SetX"
// sets "*X" on the entry with that id.
bool MixedMediaEditor::AddMediaRanges(const String& type, const String& range, int* mediaIds)
{
    QZMixedMediaInfo& info = MixedMedia();
    wxString name = type;
    const int id = mediaIds && mediaIds[0] >= 1 ? mediaIds[1] : 0;
    if (mediaIds && mediaIds[0] >= 1) {
        if (wxString rest; name.StartsWith(L"Restore", &rest)) {
            if (id == kNoEntry || Data().ConvertMediaIdToIndex(id) >= 0) return false;
            name = rest;
        }
        if (wxString property; name.StartsWith(L"@Set", &property))
            return m_session.SetMMSetting({{L"*" + property, range}}, id);
    }

    const enumMMSettingType kind = GetTypeFromString(name);
    // PDF tabs are checked against tabs between pages only while the job's tab kind is the insert.
    const bool areConverted = kind == MM_PDF_TAB && Data().m_tabKind != MM_TAB_INSERT;
    if (!areConverted && HasTabsOfOtherKind(Data().m_entries, kind)) return false;
    if (!IsOffered(kind)) return false;
    String closed = CloseRange(range);
    // Covers need no pages from the host: an empty range becomes the first page for the front and
    // the last one for the back.
    if (closed.empty()) closed = kind == MM_FRONT_COVER ? L"1" : kind == MM_BACK_COVER ? L"-1" : L"";
    const bool isSheet = QZMMSetting().IsInsertionType(kind) || kind == MM_PDF_TAB;
    if (isSheet && !HasRoom(Model(), Data(), kind, closed)) return false;
    // Must come before CheckConstraint, so that a solution accepted there is taken back if adding
    // the entry fails afterwards.
    const Attempt attempt(*this);
    if (!CheckConstraint(nullptr, kind)) return false;
    if (!info.AddMediaRanges(kind, closed, mediaIds, name == L"TabPage")) return false;
    // A new tab can stand between existing ones, so the numbers and the order of all tabs are
    // brought up to date.
    if (kind == MM_TAB_INSERT) {
        info.m_settings->UpdateTabNums(kSelectedJobs);
        info.m_settings->ReorderTabs(kSelectedJobs);
    }
    if (kind == MM_FRONT_COVER || kind == MM_BACK_COVER) {
        // Must precede SetOtherCoverOfSheet: on a saddle booklet this marks both covers with the
        // key by which FindOtherCoverOfSheet recognizes them as one sheet.
        KeepPrintedSides();
        const int cover =
            kind == MM_FRONT_COVER ? Data().GetFrontCoverSettingIdx() : Data().GetBackCoverSettingIdx();
        SetOtherCoverOfSheet(cover, Data().GetSetting(cover)->m_properties);
    }
    EntriesWritten();
    return true;
}

/// Hosts have the cover of a folded booklet as a front and a back.
int MixedMediaEditor::FindOtherCoverOfSheet(int index) const
{
    const MMSettingData& data = Data();
    const int front = data.GetFrontCoverSettingIdx();
    const int back = data.GetBackCoverSettingIdx();
    // Both covers must exist and carry the mark; otherwise they are separate sheets and neither
    // follows the other.
    for (const int cover : {front, back})
        if (cover == kNoEntry || !HasKey(data.GetSetting(cover)->m_properties, Key::ImposeMMCover))
            return kNoEntry;
    // With the front at 0 and the back at 4, index 4 gives 0, and index 2 gives kNoEntry.
    return index == front ? back : index == back ? front : kNoEntry;
}

void MixedMediaEditor::SetOtherCoverOfSheet(int index, const KeyValues& properties)
{
    const int other = FindOtherCoverOfSheet(index);
    if (other == kNoEntry) return;
    KeyValues same = Data().GetSetting(other)->m_properties;
    // The print side stays that of each cover; the other properties are laid over what the second
    // cover has, and what is not given remains.
    for (const KeyValue& property : properties)
        if (property.key != Key::QZMMCover) StrUtl::SetOrAppend(same, property);
    MixedMedia().UpdateSetting(other, same, {}, false, 1, true, kSelectedJobs);
}

bool MixedMediaEditor::SetMMSetting(const KeyValues& properties, int mediaId)
{
    QZMixedMediaInfo& info = MixedMedia();
    const int index = Data().ConvertMediaIdToIndex(mediaId);
    const QZMMSetting* entry = Data().GetSetting(index);
    if (!entry) return false;
    KeyValues given = properties;
    EraseIf(given, IsNoProperty);
    // Nothing is left to write, which counts as success.
    if (given.empty()) return true;
    // The printer has no empty options: such a property gives up its value.
    KeyValues initial;
    info.m_settings->GetInitSettings(entry->m_kind, initial);
    // Only properties with a control in the model are filled in; others, such as a text, may be
    // empty on purpose and stay so.
    for (KeyValue& property : given)
        if (property.value.empty() && Model().FindQZControlFromKeyword(property.key))
            property.value = StrUtl::GetValue(initial, property.key);

    // The stock is that of all tabs; the rest belongs to this one.
    const bool isTab = entry->m_kind == MM_TAB_INSERT && Data().m_tabKind == MM_TAB_INSERT;
    // `own` goes back to the entry and `stock` to all tabs, while `settings` joins them only for
    // checking and completing. The checks work on these copies, before anything is written.
    KeyValues own = entry->m_properties;
    KeyValues stock;
    if (isTab) info.GetTabSetting(stock, kSelectedJobs);
    KeyValues settings = own;
    StrUtl::AppendSets(stock, settings, true);
    Strings keywords;
    info.GetProperties(isTab ? MM_TAB : entry->m_kind, keywords);
    // A property is foreign if neither the kind nor the entry knows it, it does not come with a
    // medium, and its value is more than the document's default. A single foreign one refuses the
    // whole call.
    const auto isOfOthers = [&](const KeyValue& property) {
        const bool comesWithMedium = IsOneOf(property.key, {Key::QZPCName, Key::QZPCMGID});
        return !comesWithMedium && !Has(keywords, property.key) && !HasKey(settings, property.key) &&
               !QZMMSetting::IsDocumentDefaultSetting(property.value);
    };
    if (AnyOf(given, isOfOthers)) return false;
    // The tray of a booklet cover is also kept under a key of the booklet. It is added after the
    // check above, which might refuse that key.
    const String tray = StrUtl::GetValue(given, Key::InputSlot);
    if (!tray.empty() && IsBookletCover(*entry)) StrUtl::SetOrAppend(given, {Key::QZBookCoverTray, tray});
    // From here on `given` is the completed set, so a size that came with it is checked below as
    // well.
    given = SheetPaper(m_session, settings).Complete(given, keywords);
    for (const KeyValue& property : given) {
        // For a tab, whatever has a control in the model, and the custom page size, goes to the
        // shared stock; the rest stays with the entry.
        const bool isOfStock = isTab && (Model().FindQZControlFromKeyword(property.key) ||
                                         property.key == Model().GetCustomPageSizeKey());
        StrUtl::SetOrAppend(isOfStock ? stock : own, property);
    }
    if (HasKey(given, Model().GetPaperSizeKey())) {
        // The size is read from where it was just stored: from the stock for a tab, from the entry
        // otherwise.
        const String size = SheetPaper(m_session, isTab ? stock : own).GetSize();
        const bool hasNoLengths = IsOneOf(size, {L"", kNoCustomSize});
        if (hasNoLengths || (IsBookletCover(*entry) && !BookletCover(m_session).CanHaveSize(size)))
            return false;
    }
    if (isTab) info.SetTabSetting(stock, kSelectedJobs);
    SetOtherCoverOfSheet(index, given);
    if (info.UpdateSetting(index, own, {}, false, 1, true, kSelectedJobs) < 0) return false;
    if (HasKey(given, Key::QZMMCover)) KeepPrintedSides();
    EntriesWritten();
    return true;
}

bool MixedMediaEditor::GetEntryToolTip(int index, const String& duplex, String& tip)
{
    // The columns of a tip are measured in the font of a control.
    auto* window = dynamic_cast<wxWindow*>(&m_session.GetMainUI());
    if (!window) return false;
    // The control exists only for measuring: it is hidden at once and gone when the method
    // returns.
    JPUIBase control(m_session.m_sessionId, window);
    control.Hide();
    return GetMixedMediaToolTips(control, JPJobPageInfo(Model()), index + 1, duplex, tip);
}

// ---------------------------------------------------------------------- Covers

bool MixedMediaEditor::SetCoversOn(bool on)
{
    // One cover is enough to count as on; what is there stays untouched.
    if (on && (Data().GetFrontCoverSettingPtr() || Data().GetBackCoverSettingPtr())) return true;
    return WriteCovers(on ? MM_FRONT_COVER : MM_NONE, [on](HostCovers& covers) { covers.SwitchOn(on); });
}

bool MixedMediaEditor::SetCoversDefined(int front, int back)
{
    // Conflicts are checked for one cover only, the front if there is one. With both None there is
    // nothing to check, since covers are only taken away.
    const enumMMSettingType first = front != HostCovers::None  ? MM_FRONT_COVER
                                    : back != HostCovers::None ? MM_BACK_COVER
                                                               : MM_NONE;
    return WriteCovers(first, [=](HostCovers& covers) { covers.Set(front, back); });
}

bool MixedMediaEditor::WriteCovers(enumMMSettingType first, const std::function<void(HostCovers&)>& write)
{
    const Attempt attempt(*this);
    if (first != MM_NONE && !(IsOffered(first) && CheckConstraint(nullptr, first))) return false;
    // Made after the check, because solving a conflict may have changed the settings that it works
    // on.
    HostCovers covers(Model());
    write(covers);
    KeepPrintedSides();
    EntriesWritten();
    return true;
}

/// A folded booklet has them in settings of its own, from which the host's next session reads them. Its
/// covers are one sheet, and no mixed media.
void MixedMediaEditor::KeepPrintedSides()
{
    if (GetBookletKind(Model()) != BookletKind::Saddle) return;
    for (const auto& [cover, key] : {std::pair(Data().GetFrontCoverSettingPtr(), Key::QZBookFrCover),
                                     {Data().GetBackCoverSettingPtr(), Key::QZBookBkCover}}) {
        if (cover) cover->SetProperty({Key::ImposeMMCover, kTrue});
        // A missing cover has an empty mode, which is written too, so the booklet does not keep
        // the side of a cover that is gone. A preprinted one is not passed on, and the booklet's
        // setting stays as it was.
        const String mode = cover ? cover->GetProperty(Key::QZMMCover) : String();
        if (mode != kPrePrinted) Model().SetControlSetting(key, MMSettingData::GetSideOfBooklet(mode));
    }
}

bool MixedMediaEditor::GetCoversDefined(int* front, int* back)
{
    // The booklet's own settings are read only for a saddle booklet with its cover enabled; in all
    // other cases the entries tell.
    HostCovers covers(Model());
    if (GetBookletKind(Model()) != BookletKind::Saddle ||
        Model().GetSetting(Key::QZBookCoverEnabled) != kTrue) {
        covers.Get(front, back);
        return true;
    }
    KeyValues booklet;
    Model().GetControlsSettings({Key::QZBookCoverInType, Key::QZBookFrCover, Key::QZBookBkCover}, booklet);
    const KeyValues sides = MMSettingData::GetPrintedSides(booklet);
    // Either pointer may be null here, for a caller that wants one cover only.
    if (front) *front = covers.GetMode(sides, MM_FRONT_COVER);
    if (back) *back = covers.GetMode(sides, MM_BACK_COVER);
    return true;
}
