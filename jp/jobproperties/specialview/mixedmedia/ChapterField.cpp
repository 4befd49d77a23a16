#include "ChapterField.h"

#include "MixedMediaEditor.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

ChapterField::ChapterField(MixedMediaEditor& editor, wxWindow* parent, const String& title)
    : JPUIEditText(editor.Session().m_sessionId, parent, Attribute::Chapters, title, UIFlag::LabelInLine),
      m_editor(editor)
{
    CNTextCtrl::SetNumValidator(GetTextCtrl(), wxArrayString(1, L","));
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
}
