/*
 * Lets the user type the pages or sheets on which chapters start, and keeps the field and the
 * editor's mixed media in step. Typed text goes to the editor; if it is refused, the field returns
 * to the stored chapters. The check of the text is separate and reports a bad page in a message.
 */
#include "ChapterField.h"

#include "EntryTexts.h"
#include "MixedMediaEditor.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/stattext.h>
#include <wx/tokenzr.h>

namespace
{
String GetTitle(const JPUISession& session)
{
    return session.IsImposeSheetUI() ? UILanguageManager::Localize1(L"Chapter Start Sheet(s)")
                                     : UILanguageManager::Localize1(L"Chapter Start Page(s)");
}

/// A comma too many does no harm.
bool NamesOnlyPages(const String& text)
{
    // In this mode the tokenizer drops empty parts, so "3,,7," gives 3 and 7, and an empty field
    // passes with no parts at all.
    const wxArrayString pages = wxStringTokenize(text, L",", wxTOKEN_STRTOK);
    return !AnyOf(pages, [](const wxString& page) { return MixedMediaEditor::ReadChapters(page).empty(); });
}
}  // namespace

ChapterField::ChapterField(MixedMediaEditor& editor, wxWindow* parent)
    : JPUIEditText(editor.Session().m_sessionId, parent, Attribute::Chapters, GetTitle(editor.Session()),
                   UIFlag::LabelInLine),
      m_editor(editor),
      m_hint(AddStaticTextCtl({}, true, false))
{
    CNTextCtrl::SetNumValidator(GetTextCtrl(), wxArrayString(1, L","));
    // Needs m_hint, which the last initializer has made without a text.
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
    // Compares what the text reads as, not the text itself, so another spelling of the same
    // chapters stays as typed.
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
            // Runs after the current event and looks at the field again, so text typed over a
            // selection has arrived by then and the finishing sets stay.
            if (GetUIText().empty()) m_editor.SetFinishingSubset(false);
        });
}

bool ChapterField::ValidateSetting(wxWindow** /*bad*/)
{
    // The message takes the focus and so can lead back here; this keeps a second one from opening.
    if (GetDialogOn()) return false;
    String own;
    m_editor.MixedMedia().GetChapterSetting(own);
    // A disabled field and text equal to the stored setting pass without a look at the pages.
    if (!GetTextCtrl()->IsEnabled() || GetUIText() == own || NamesOnlyPages(GetUIText())) return true;

    const auto dialogOn = DialogOn();
    ShowError(this, EntryTexts(Session()).GetRangeError(ERR_RANGE_BADPAGE));
    GetTextCtrl()->SetFocus();
    return false;
}

void ChapterField::OnKillFocus(wxFocusEvent& event)
{
    // OK makes the same check, and a message now would swallow the click.
    if (event.GetWindow()->GetId() != wxID_OK) ValidateSetting(nullptr);
}
