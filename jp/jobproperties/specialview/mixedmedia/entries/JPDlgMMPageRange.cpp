#include "JPDlgMMPageRange.h"

#include "JPUIMedia.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/texts/JPUIEditText.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

namespace
{
constexpr wchar_t kPaperRange[] = L"PaperRange";

String GetDialogTitle(const MixedMediaEditor& editor, enumMMSettingType kind)
{
    if (kind == MM_IMPOSED) return UILanguageManager::Localize(L"Media");
    if (kind == MM_TAB_PAGE_RANGE) return UILanguageManager::Localize(L"Tab Page");
    return editor.Session().IsImposeSheetUI() ? UILanguageManager::Localize(L"Sheet/Sheet Range Media")
                                              : UILanguageManager::Localize(L"Page/Page Range Media");
}
}  // namespace

JPDlgMMPageRange::JPDlgMMPageRange(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
    : JPDlgMixedMedia(editor, parent, task, GetDialogTitle(editor, task.kind),
                      editor.Session().GetUIConfig().m_pageRangeDialogPosition)
{
    if (task.kind == MM_TAB_PAGE_RANGE)
        m_duplexOff = std::make_unique<ConstraintsSuspended>(Model(), Strings{Key::QZDuplex});
    auto* contents = new wxBoxSizer(wxVERTICAL);
    if (task.kind != MM_IMPOSED) CreateRange(*contents);
    m_media = &AddMedia(*contents, task.kind);
    SetContents(contents);
    if (m_range)
        StayOpen(task.IsEdit() ? UILanguageManager::Localize1(L"Modify")
                               : UILanguageManager::Localize1(L"Add Definition"));

    if (const QZMMSetting* entry = m_editor.Data().GetSetting(GetEditIndex())) {
        if (m_range) {
            m_range->SetUISelection(entry->m_paperRange);
            // The toolkit cuts a list of many thousand pages.
            m_shownRange = m_range->GetUIText();
        }
        m_media->ShowSettings(entry->m_properties);
    }
    Start();
    if (m_range) m_range->GetTextCtrl()->SetFocus();
}

JPDlgMMPageRange::~JPDlgMMPageRange() = default;

void JPDlgMMPageRange::CreateRange(wxSizer& sizer)
{
    const wxString title = Session().IsImposeSheetUI()
                               ? UILanguageManager::Localize(L"Define Media for Sheet(s)")
                               : UILanguageManager::Localize(L"Define Media for Page(s)");
    AddTitle(sizer, title, m_task.range);
    if (!m_task.range.empty()) return;
    m_range = Add(new JPUIEditText(m_sessionId, this, kPaperRange, title, UIFlag::NoLabel));
    CNTextCtrl::SetNumValidator(m_range->GetTextCtrl(), wxArrayString(1, L",-"));
    sizer.Add(m_range, 0, wxTOP, Spacing::Related);
}

void JPDlgMMPageRange::ShowMediaSettings(const KeyValues& settings)
{
    m_media->ShowSettings(settings);
    UpdateState();
}

KeyValues JPDlgMMPageRange::GetMediaChanges() const
{
    return m_media->GetChangedSettings();
}

Strings JPDlgMMPageRange::GetOpenKeys() const
{
    Strings open = JPDlgMixedMedia::GetOpenKeys();
    if (m_range && m_range->GetUIText().empty()) open.emplace_back(kPaperRange);
    return open;
}

bool JPDlgMMPageRange::WriteHostRange()
{
    KeyValues settings = m_media->GetSettings();
    if (m_task.kind == MM_TAB_PAGE_RANGE) StrUtl::SetOrAppend(settings, {Key::QZDuplex, kFalse});
    return m_editor.SetHostRange(m_task.kind, settings, m_task.range, GetEditIndex());
}

bool JPDlgMMPageRange::SaveSettings()
{
    if (m_task.kind == MM_IMPOSED) return true;
    if (!m_range) return WriteHostRange();

    EntryData entry;
    entry.index = GetEditIndex();
    entry.range = m_range->GetUIText();
    const bool isNew = entry.index < 0;
    entry.properties = isNew ? m_media->GetSettings() : m_media->GetChangedSettings();
    if (!isNew && entry.range == m_shownRange) entry.range.clear();
    if (!m_editor.WriteEntries(this, isNew ? MM_PAGE_RANGE : m_task.kind, {entry})) {
        m_range->GetTextCtrl()->SetFocus();
        return false;
    }
    m_media->TakeShownAsUnchanged();
    // The pages of a new entry can't be taken again.
    if (isNew) m_range->SetUISelection(wxString());
    m_shownRange = m_range->GetUIText();
    m_range->GetTextCtrl()->SetFocus();
    return true;
}

void JPDlgMMPageRange::SaveLocation(const wxPoint& position)
{
    Session().GetUIConfig().m_pageRangeDialogPosition = position;
}
