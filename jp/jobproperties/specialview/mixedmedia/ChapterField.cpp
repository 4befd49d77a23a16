#include "ChapterField.h"

#include "MixedMediaEditor.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/stattext.h>

namespace
{
String GetTitle(const JPUISession& session)
{
    return session.IsImposeSheetUI() ? UILanguageManager::Localize1(L"Chapter Start Sheet(s)")
                                     : UILanguageManager::Localize1(L"Chapter Start Page(s)");
}
}  // namespace

ChapterField::ChapterField(MixedMediaEditor& editor, wxWindow* parent)
    : JPUIEditText(editor.Session().m_sessionId, parent, Attribute::Chapters, GetTitle(editor.Session()),
                   UIFlag::LabelInLine),
      m_editor(editor),
      m_hint(AddStaticTextCtl({}, true, false))
{
    CNTextCtrl::SetNumValidator(GetTextCtrl(), wxArrayString(1, L","));
    ShowWhatCounts();
}

void ChapterField::ShowWhatCounts()
{
    SetNewUIName(GetTitle(Session()));
    m_hint->SetLabel(Session().IsImposeSheetUI() ? UILanguageManager::Localize1(L"(separate sheet by comma)")
                                                 : UILanguageManager::Localize1(L"(separate page by comma)"));
    accessibility::SetDescription(GetTextCtrl(), m_hint->GetLabel());
}

void ChapterField::ShowChapters()
{
    String pages;
    m_editor.MixedMedia().GetChapterSetting(pages);
    if (IsUnknownSetting(pages)) pages.clear();
    if (MixedMediaEditor::ReadChapters(GetUIText()) == pages) return;
    const auto updating = Updating();
    SetUISelection(pages);
}

void ChapterField::SetChapters(wxWindow* parent)
{
    if (!m_editor.SetChapters(parent, GetUIText())) ShowChapters();
    // Without chapters there are no finishing sets of them. The toolkit also empties the field for a moment
    // when the user types over a selection.
    if (GetUIText().empty())
        CallAfter([this] {
            if (GetUIText().empty()) m_editor.SetFinishingSubset(false);
        });
}
