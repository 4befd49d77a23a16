#include "JPDlgMediaSelection.h"

#include "JPUIMedia.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"

namespace
{
struct Sheet {
    EntryTask::Subject subject;
    const wchar_t* title;
    void (QZControlInfo::*get)(int job, KeyValues& settings) const;
    /// Drops what follows the document.
    void (QZControlInfo::*keepValid)(KeyValues& settings) const;
    void (QZControlInfo::*update)(int job, const KeyValues& settings);
};

const Sheet kSheets[] = {
    {EntryTask::Subject::CoverPage, Localizable(L"Define Media for Cover Page"),
     &QZControlInfo::GetCoverPageSettings, &QZControlInfo::GetCoverPageValidSettings,
     &QZControlInfo::UpdateCoverPageSettings},
    {EntryTask::Subject::SlipSheet, Localizable(L"Define Media for Slip Sheet"),
     &QZControlInfo::GetSlipSheetSettings, &QZControlInfo::GetSlipSheetValidSettings,
     &QZControlInfo::UpdateSlipSheetSettings},
    {EntryTask::Subject::PadBackCover, Localizable(L"Define Media for Pad Back Cover"),
     &QZControlInfo::GetPadBackCoverSettings, &QZControlInfo::GetPadCoverValidSettings,
     &QZControlInfo::UpdatePadBackCoverSettings},
};

const Sheet& SheetOf(const EntryTask& task)
{
    return *std::find_if(std::begin(kSheets), std::end(kSheets),
                         [&](const Sheet& sheet) { return sheet.subject == task.subject; });
}
}  // namespace

JPDlgMediaSelection::JPDlgMediaSelection(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
    : JPDlgMixedMedia(editor, parent, task, UILanguageManager::Localize(SheetOf(task).title),
                      editor.Session().GetUIConfig().m_blankDialogPosition)
{
    auto* contents = new wxBoxSizer(wxVERTICAL);
    m_media = &AddMedia(*contents, MM_BLANK_INSERT);
    SetContents(contents);
    KeyValues settings;
    if (const std::vector<int> jobs = Session().GetSelectedJobs(); jobs.size() == 1)
        (Model().*SheetOf(task).get)(jobs.front(), settings);
    m_media->ShowSettings(settings);
    Start();
}

bool JPDlgMediaSelection::SaveSettings()
{
    KeyValues changed = m_media->GetChangedSettings();
    if (const std::vector<int> jobs = Session().GetSelectedJobs(); jobs.size() == 1) {
        // What the sheet has not got yet, and cannot take from the document.
        KeyValues former;
        (Model().*SheetOf(m_task).get)(jobs.front(), former);
        for (const KeyValue& setting : m_media->GetSettings())
            if (!HasKey(former, setting.key) && setting.value != kDocumentDefault &&
                setting.value != kNoMedium && setting.value != kNoCustomSize && !setting.value.empty())
                StrUtl::SetOrAppend(changed, setting);
    }
    if (changed.empty()) return true;
    const Sheet& sheet = SheetOf(m_task);
    for (const int job : Session().GetSelectedJobs()) {
        KeyValues settings;
        (Model().*sheet.get)(job, settings);
        for (const KeyValue& change : changed)
            StrUtl::SetOrAppend(settings, change);
        (Model().*sheet.keepValid)(settings);
        (Model().*sheet.update)(job, settings);
    }
    m_editor.EntriesWritten();
    return true;
}

void JPDlgMediaSelection::SaveLocation(const wxPoint& position)
{
    Session().GetUIConfig().m_blankDialogPosition = position;
}
