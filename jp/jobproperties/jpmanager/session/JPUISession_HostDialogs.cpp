// Hosts that keep the window hidden and open its media dialogs one at a time.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/HostRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"

using namespace session;

namespace
{
// A host passes this as the media id to ask for a new entry instead of editing an existing one.
constexpr int kNewEntry = -1;

/// Which media of the catalog a host asks for, in the panel's terms; any other name stands for all.
constexpr std::pair<const wchar_t*, enumMMSettingType> kCatalogFilters[] = {
    {L"Blank", MM_BLANK_INSERT},
    {L"Range", MM_FRONT_COVER},
    {L"Tab", MM_PDF_TAB},
};

/// The host knows covers only as mixed media.
void PrepareJob(JobManager& manager, int job)
{
    manager.m_bPICUI = true;
    QZControlInfo& model = manager.GetModel();
    // Converted before the job is prepared below, so that the preparation already finds the cover
    // as mixed media. Other bindings and booklets without a cover are left as they are.
    if (model.GetSetting(Key::QZBookCoverEnabled, job) == kTrue &&
        IsSaddleBooklet(model.GetSetting(Key::QZRIPBooklet, job)))
        model.ConvertJobSaddleCoverToMixedMedia(job);
    const KeyValues& settings = manager.GetJob(job)->m_szSettings;
    model.PrepareStartPICJob(job, JobManager::GetImposeBinding(settings, Key::QZImpBinding));
}
}  // namespace

// Refuses, before changing anything, when there is no job, when the window already exists or when
// the manager is already in use this way. The order after that counts: jobs are prepared first,
// then the panels are created, and only then is the mixed media of each job started for the
// dialogs.
bool JPUISession::PreparePICUI(wxWindow* parent, const JPUIInfo* info)
{
    if (!m_jobManager->GetJob(0) || m_uiManager->HasMainUI() || m_jobManager->m_bPICUI) return false;

    const String mixedMedia = m_model.GetMixedMediaKey();
    // The state is saved before the next line turns the control off; TerminatePICUI gives it back.
    m_model.GetControlEnabled(mixedMedia, m_bMixedMediaEnabled);
    m_model.SetControlEnabled(mixedMedia, false);
    m_model.DisableConstraints(Key::QZRIPBooklet, mixedMedia, true);
    for (int job = 0; job < m_jobManager->GetJobCount(); ++job) {
        // The place names the job's own manager and its number there, so both calls use own.job
        // and not the loop's number.
        const JobPlace own = m_jobManager->TurnTo(job);
        PrepareJob(own.manager, own.job);
    }
    m_jobManager->StartChanges();

    // Set before the panels are created. SetMaxNumPapers and IsUnknownSettingAllowed depend on
    // this flag as well.
    m_uiConfig->m_bPICMode = true;
    m_uiManager->CreateUIs(m_sessionId, info, parent, LibraryServices::Get().GetLanguage(), true);
    UpdateSizeNameUIOptions();

    // The loop above has turned from job to job, so the first one is selected and loaded
    // explicitly.
    m_model.SetJobSelected({0});
    m_model.LoadSelectedJobs();
    for (int job = 0; job < m_jobManager->GetJobCount(); ++job) {
        const JobPlace own = m_jobManager->TurnTo(job);
        own.manager.StartMixedMediaOfDialogs(own.job);
    }
    return true;
}

// Relies on the state that PreparePICUI saved, so it has meaning only after a successful call of
// that method.
void JPUISession::TerminatePICUI()
{
    m_model.SetControlEnabled(m_model.GetMixedMediaKey(), m_bMixedMediaEnabled);
}

void JPUISession::SetPICParentWnd(wxWindow* parent)
{
    // Remembered even while there is no panel, because the end of each host request reads it to
    // give the panel its usual parent back.
    m_pPICParentWnd = parent;
    if (MixedMediaPanel* panel = GetMixedMediaUI()) panel->SetDialogParent(parent);
}

wxWindow* JPUISession::GetPICParentWnd() const
{
    // Answers with the panel's present parent, which during a dialog is the window passed for that
    // dialog and not the one from SetPICParentWnd.
    const MixedMediaPanel* panel = GetMixedMediaUI();
    return panel ? panel->GetDialogParent() : nullptr;
}

QZMixedMediaInfo* JPUISession::GetMixedMediaOfPanel() const
{
    // The shared precondition of the host calls: both the panel and the mixed media have to exist,
    // and a caller that gets a pointer here may use GetMixedMediaUI() without another test.
    return GetMixedMediaUI() ? m_model.GetMixedMediaInfo() : nullptr;
}

// Runs on every way out of a request, whether the dialog was confirmed, cancelled or never opened,
// so the settings and parent of one dialog don't carry over to the next.
JPUISession::HostRequest::~HostRequest()
{
    MixedMediaPanel* panel = session.GetMixedMediaUI();
    if (!panel) return;
    panel->RestorePICSettings();
    panel->SetDialogParent(session.m_pPICParentWnd);
}

// ---------------------------------------------------------------------- What the dialogs work on

bool JPUISession::SetMediaUIInfo(const wxString& range, int sheetMode, const wxString& duplex)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    if (!mixedMedia) return false;
    // To be called before the dialog it is meant for: OpenEntryDialog reads the range from here to
    // decide whether to open at all.
    GetMixedMediaUI()->SetPICUIInfo({range, sheetMode, duplex});
    mixedMedia->m_settings->SetForPages(sheetMode == MEDIA_UI_FOR_PAGES);
    return true;
}

bool JPUISession::SetMaxNumPapers(unsigned long count, bool sheets)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    // Fails outside PIC mode, even if a panel with mixed media exists.
    return m_uiConfig->m_bPICMode && mixedMedia &&
           mixedMedia->m_settings->SetJobMaxRange(kSelectedJobs, count, sheets);
}

/// A booklet says in a setting of its own whether it has a cover; a bound one always has.
bool JPUISession::SetCoversOn(bool on)
{
    MixedMediaPanel* panel = GetMixedMediaUI();
    if (!panel) return false;
    // For these books nothing is changed: asking for covers succeeds, as they are there anyway,
    // and asking for none fails.
    if (AreWrapCoverBooks(m_model)) return on;
    const KeyValue ofBooklet(Key::QZBookCoverEnabled, on ? kTrue : kFalse);
    // For a booklet the setting has to be accepted before the panel is told; if it is refused, the
    // panel stays as it was. Other jobs go straight to the panel.
    return (!m_model.IsBookletJob(kSelectedJobs) || SetPICSetting(ofBooklet)) && panel->SetCoversOn(on);
}

bool JPUISession::SetCoversDefined(int front, int back)
{
    MixedMediaPanel* panel = GetMixedMediaUI();
    // One cover is enough to switch a booklet's covers on: front 0 and back 2 turn them on, 0 and
    // 0 turn them off. If the switch fails, the single covers aren't touched.
    if (m_model.IsBookletJob(kSelectedJobs) && !SetCoversOn(front != 0 || back != 0)) return false;
    return panel && panel->SetCoversDefined(front, back);
}

bool JPUISession::GetCoversDefined(int* front, int* back)
{
    MixedMediaPanel* panel = GetMixedMediaUI();
    return panel && panel->GetCoversDefined(front, back);
}

// ---------------------------------------------------------------------- The dialogs

template <typename Dialog>
bool JPUISession::RunHostDialog(wxWindow* parent, JPRETURN_CODE* code, Dialog dialog)
{
    // The return value says whether the dialog could be run, not how it ended; that goes into the
    // code, which stays untouched on false.
    if (!GetMixedMediaOfPanel()) return false;
    // Declared before the dialog runs, so that its destructor cleans up the panel only after the
    // dialog has closed.
    const HostRequest request{*this};
    MixedMediaPanel& panel = *GetMixedMediaUI();
    panel.SetDialogParent(parent);
    const bool confirmed = dialog(panel);
    if (code) *code = confirmed ? JP_RETURN_SAVED : JP_RETURN_CANCELLED;
    return true;
}

int JPUISession::GetEntryIndex(int mediaId) const
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    // Media ids belong to the host, indexes to the entry list of the selected jobs. The answer is
    // -1 when there is no mixed media.
    return mixedMedia ? mixedMedia->m_settings->ConvertMediaIdToIndex(mediaId, kSelectedJobs) : -1;
}

bool JPUISession::OpenGlobalMediaUI(wxWindow* parent, JPRETURN_CODE* code)
{
    return RunHostDialog(parent, code,
                         [&](MixedMediaPanel& panel) { return panel.OpenGlobalMediaUI(parent); });
}

bool JPUISession::OpenCoverMediaUI(wxWindow* parent, int* coverInfo, JPRETURN_CODE* code, bool back)
{
    return RunHostDialog(parent, code, [&](MixedMediaPanel& panel) {
        // Only the third number of the array is read, so a host that passes one has to provide at
        // least three; without an array 0 is used.
        return panel.EditCover(back ? MM_BACK_COVER : MM_FRONT_COVER, coverInfo ? coverInfo[2] : 0);
    });
}

bool JPUISession::OpenEntryDialog(enumMMSettingType kind, wxWindow* parent, int* mediaId, JPRETURN_CODE* code)
{
    const MixedMediaPanel* ownPanel = GetMixedMediaUI();
    const String range = ownPanel ? ownPanel->GetPICUIInfo().range : String();
    // A range that is given has to name pages, while an empty one is accepted. The request object
    // is created just for its destructor, so that a refused call also ends with the panel reset.
    if (!mediaId || (!range.empty() && !NamesPages(range))) {
        const HostRequest request{*this};
        return false;
    }
    return RunHostDialog(parent, code, [&](MixedMediaPanel& panel) {
        // The kind matters only for a new entry; an existing one is found by its id. The id is
        // written back in both cases, even after a cancel, so the host's variable may change
        // without a saved entry.
        const bool confirmed =
            *mediaId == kNewEntry ? panel.HandleButtons(kind) : panel.EditSetting(GetEntryIndex(*mediaId));
        *mediaId = panel.GetLastMediaId();
        return confirmed;
    });
}

bool JPUISession::OpenPageMediaUI(wxWindow* parent, int* mediaId, JPRETURN_CODE* code)
{
    return OpenEntryDialog(MM_PAGE_RANGE, parent, mediaId, code);
}

bool JPUISession::OpenBlankMediaUI(wxWindow* parent, int* mediaId, JPRETURN_CODE* code)
{
    return OpenEntryDialog(MM_BLANK_INSERT, parent, mediaId, code);
}

bool JPUISession::OpenTabMediaUI(wxWindow* parent, JPRETURN_CODE* code)
{
    return RunHostDialog(parent, code, [](MixedMediaPanel& panel) { return panel.HandleButtons(MM_TAB); });
}

bool JPUISession::OpenTabAttributeUI(wxWindow* parent, int* mediaIds, JPRETURN_CODE* code)
{
    if (!mediaIds) {
        const HostRequest request{*this};
        return false;
    }
    std::vector<int> indexes;
    // The first number of the array is the count. Ids that have no entry are skipped, so the
    // dialog opens with the remaining ones, possibly with none.
    for (const int mediaId : ReadCounted(mediaIds, mediaIds[0]))
        if (const int index = GetEntryIndex(mediaId); index >= 0) indexes.push_back(index);
    return RunHostDialog(parent, code,
                         [&](MixedMediaPanel& panel) { return panel.EditTabAttributes(indexes); });
}

bool JPUISession::OpenMediaExceptionUI(wxWindow* parent, JPRETURN_CODE* code)
{
    return RunHostDialog(parent, code, [&](MixedMediaPanel& panel) { return panel.OpenExceptionUI(parent); });
}

bool JPUISession::OpenPaperCatalogUI(wxWindow* parent, const wxString& filter, int* item, JPRETURN_CODE* code)
{
    enumMMSettingType kind = MM_NONE;
    for (const auto& [name, kindOfName] : kCatalogFilters)
        if (filter == name) kind = kindOfName;
    // The key is worked out from the number that the host passed in, before the dialog gets the
    // pointer. Without a pointer the key is empty.
    const String key = item ? m_model.GetPaperCatalogItemKey(*item) : String();
    return RunHostDialog(parent, code, [&](MixedMediaPanel& panel) {
        return panel.OpenPaperCatalogUI(parent, kind, key, item);
    });
}

void JPUISession::EditPadBackCoverMedia(wxWindow* parent)
{
    if (MixedMediaPanel* panel = GetMixedMediaUI()) panel->EditPadBackCoverMedia(parent);
}

void JPUISession::EditMediaSettings(wxWindow* parent, const String& keyword)
{
    MixedMediaPanel* panel = GetMixedMediaUI();
    if (!panel) return;

    // A slip sheet is a blank insert, and the dialog shall offer what those may be made of.
    const String former = m_model.GetSetting(Key::QZMMInsType);
    // A list of its own, as the iterator found in it is still used after the setting has changed.
    const Strings types = GetOptionKeys(Key::QZMMInsType);
    const auto blank =
        std::find_if(types.begin(), types.end(), [](auto& type) { return SameNoCase(type, L"Blank"); });
    // The type is switched only if none is chosen yet and the model offers a blank one. An insert
    // type that is already set stays in force for the dialog.
    const bool asInsert = SameNoCase(keyword, Key::QZSlipSheetPaperCatalog) && SameNoCase(former, L"None") &&
                          blank != types.end();

    // Uses the option in the model's own spelling, since the search above ignores case.
    if (asInsert) m_model.SetControlSetting(Key::QZMMInsType, *blank);
    panel->EditMediaSettings(parent, keyword);
    // The switch lasts only for the dialog: the former type returns however the dialog ended, so
    // it doesn't remain as a setting of the job.
    if (asInsert) m_model.SetControlSetting(Key::QZMMInsType, former);
}
