#include "JPDlgMixedMedia.h"

#include "JPUIMedia.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/stattext.h>
#include <wx/textctrl.h>

namespace
{
/// A range with more lines is scrolled.
constexpr int kRangeLines = 5;
constexpr int kRangeWidth = 308;

wxWindow* MakeRangeText(wxWindow* parent, wxString range)
{
    UIText::SetMultiLines(parent, range, kRangeWidth);
    if (range.Freq('\n') < kRangeLines) return UIText::CreateStaticUI(parent, range);
    const wxSize size(-1, kRangeLines * UIText::GetUICharHeight(parent));
    return new wxTextCtrl(parent, wxID_ANY, range, wxDefaultPosition, size, wxTE_MULTILINE | wxTE_READONLY);
}

void SetButtonText(UIBase_X* button, const wxString& label)
{
    button->GetUIHandle()->SetLabel(label);
}
}  // namespace

JPDlgMixedMedia::JPDlgMixedMedia(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task,
                                 const String& title, const wxPoint& position)
    : JPDlgContainer(editor.Session().m_sessionId, parent, title,
                     editor.Session().GetDialogPosition(position)),
      m_editor(editor),
      m_task(task),
      m_bookRules(editor.Session(), m_task)
{
    if (const QZMMSetting* entry = task.IsEdit() ? editor.Data().GetSetting(task.entries.front()) : nullptr)
        m_mediaId = entry->m_mediaId;
}

// ---------------------------------------------------------------------- Building

JPUIMedia& JPDlgMixedMedia::AddMedia(wxSizer& sizer, enumMMSettingType kind, bool bothCovers)
{
    EntryTask task = m_task;
    task.kind = kind;
    auto* media = new JPUIMedia(m_editor, this, Container(), task, bothCovers);
    m_media.push_back(media);
    sizer.Add(media, 0, wxEXPAND | wxTOP, sizer.IsEmpty() ? 0 : Spacing::Margin);
    return *media;
}

void JPDlgMixedMedia::AddTitle(wxSizer& sizer, const wxString& text, const wxString& range)
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    auto* title = new wxStaticText(this, wxID_ANY, text + UILanguageManager::Localize(L": "));
    title->SetFont(title->GetFont().Bold());
    row->Add(title);
    if (!range.empty()) {
        row->Add(MakeRangeText(this, range), 1);
        accessibility::SetDescription(this, range);
    }
    sizer.Add(row, 0, wxEXPAND);
}

void JPDlgMixedMedia::StayOpen(const wxString& apply)
{
    m_staysOpen = true;
    SetButtonText(GetUIBaseFromUIId(wxID_OK), apply);
    SetButtonText(GetUIBaseFromUIId(wxID_CANCEL), UILanguageManager::Localize1(L"&Close"));
}

void JPDlgMixedMedia::Start()
{
    for (JPUIMedia* media : m_media)
        media->EnableUIs(media->IsThisEnabled());
    UpdateState();
    GetSizer()->SetSizeHints(this);
    AdjustPosition();
    // The toolkit would begin with what lies highest, be it by a pixel.
    SetFocus();
}

// ---------------------------------------------------------------------- Changes

JPUIMedia* JPDlgMixedMedia::FindMedia(const UIBase_X* control) const
{
    const auto media = std::find_if(m_media.begin(), m_media.end(),
                                    [=](const JPUIMedia* group) { return group->HasControl(control); });
    return media == m_media.end() ? nullptr : *media;
}

int JPDlgMixedMedia::GetUIGroupNum(JPUIBase* control)
{
    const JPUIMedia* media = FindMedia(control);
    return media ? static_cast<int>(std::find(m_media.begin(), m_media.end(), media) - m_media.begin()) : 0;
}

int JPDlgMixedMedia::GetEditIndex() const
{
    return m_mediaId < 0 ? -1 : m_editor.Data().ConvertMediaIdToIndex(m_mediaId);
}

void JPDlgMixedMedia::UpdateState()
{
    for (JPUIMedia* media : m_media)
        media->MarkClashes(GetSettingsBeside(*media));
    EnableConfirm();
}

void JPDlgMixedMedia::EnableConfirm()
{
    JPUIBase* confirm = GetUIBaseFromUIId(wxID_OK);
    const Strings open = GetOpenKeys();
    confirm->EnableUI(open.empty());
    confirm->SetDisabledKeys(open);
    for (const JPUIMedia* media : m_media)
        media->MarkOpen();
}

Strings JPDlgMixedMedia::GetOpenKeys() const
{
    Strings open;
    for (const JPUIMedia* media : m_media)
        if (media->IsThisEnabled()) StrUtl::AppendKeys(media->GetOpenKeys(), open, true);
    return open;
}

bool JPDlgMixedMedia::OnUIEvents(int id)
{
    if (id == wxID_CANCEL) return UIDlgContainer::OnUIEvents(id);
    if (id == wxID_OK) return !OnEscapeKey(id) && Confirm();
    if (!Container().IsUsersAct(id)) return true;
    JPUIBase& control = *GetUIBaseFromUIId(id);
    if (control.GetDialogOn()) return true;
    if (JPUIMedia* media = FindMedia(&control)) media->Follow(control);
    OnChange(control);
    // What is typed clashes with nothing, and the lists can be long.
    if (control.GetUIType() == ControlKind::EditText)
        EnableConfirm();
    else
        UpdateState();
    return true;
}

bool JPDlgMixedMedia::Confirm()
{
    if (!IsComplete() || !ValidateSettings() || !SaveSettings()) return false;
    m_written = true;
    if (!m_staysOpen) return OnDialogClose(wxID_OK);
    UpdateState();
    return true;
}

bool JPDlgMixedMedia::OnDialogClose(int code)
{
    SaveLocation(GetPosition());
    return UIDlgContainer::OnDialogClose(m_written ? wxID_OK : code);
}

// ---------------------------------------------------------------------- Values

int JPDlgMixedMedia::DisplayStringToOptionKey(const String& keyword, const String& display, String& key)
{
    if (display != EntryTexts(Session()).GetDocumentSetting(m_task.kind))
        return JPDlgContainer::DisplayStringToOptionKey(keyword, display, key);
    key = kDocumentDefault;
    return kOk;
}

int JPDlgMixedMedia::OptionKeyToDisplayString(const String& keyword, const String& key, String& display)
{
    if (!QZMMSetting::IsDocumentDefaultSetting(key))
        return JPDlgContainer::OptionKeyToDisplayString(keyword, key, display);
    display = EntryTexts(Session()).GetDocumentSetting(m_task.kind);
    return kOk;
}

void JPDlgMixedMedia::PopulateFamilyPaperCatalog(const String& family, const String& member,
                                                 JPUIBase* control)
{
    JPDlgContainer::PopulateFamilyPaperCatalog(family, member, control);
    if (JPUIMedia* media = FindMedia(control)) media->ShowFamilyMember(family, member);
}

// ---------------------------------------------------------------------- The book

bool JPDlgMixedMedia::AllowsCatalogRow(const wxWindow&, int row)
{
    return m_bookRules.AllowsCatalogRow(row);
}

bool JPDlgMixedMedia::AllowsCustomSize(const wxWindow&, const String& size)
{
    return m_bookRules.AllowsCustomSize(size);
}
