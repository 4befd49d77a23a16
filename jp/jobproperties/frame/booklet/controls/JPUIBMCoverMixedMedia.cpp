/*
 * Puts up a button that opens the cover dialog and, below it, a text that names the cover's
 * medium. The control writes no setting itself: SetUIFromControl refreshes the text from the
 * session, and GetUISelection hands out that same text.
 */
#include "JPUIBMCoverMixedMedia.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookPaperDialogs.h"
#include "jp/jobproperties/frame/booklet/offers/BookPapers.h"

#include <wx/button.h>
#include <wx/stattext.h>

JPUIBMCoverMixedMedia::JPUIBMCoverMixedMedia(long session, wxWindow* parent, int flags)
    : JPUIBaseControl(session, parent, Key::QZCoverSizePCMID, UILanguageManager::Localize1(L"Cover Media"),
                      flags)
{
    AddButton(UILanguageManager::Localize1(L"Define Cover"), true, true)
        ->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) {
            if (JPUIContainer* container = FindContainer()) EditCoverPaper(*container);
        });
    m_pMediaText = AddStaticTextCtl({}, true, true);
}

/// Nothing below the button says that the cover is of the document's paper.
bool JPUIBMCoverMixedMedia::SetUIFromControl()
{
    const String paper = DescribeCoverPaper(Session());
    m_pMediaText->SetLabelText(paper);
    // Show returns true only if the visibility changed, so the parent is laid out again just when
    // the line appears or vanishes, and not for each new text.
    if (m_pMediaText->Show(!paper.empty()) && IsShownOnScreen()) LayoutParent(this);
    return true;
}

void JPUIBMCoverMixedMedia::GetUISelection(wxString& text)
{
    text = m_pMediaText->GetLabelText();
}

void JPUIBMCoverMixedMedia::DisplayShowHideIcon()
{
    JPUIBaseControl::DisplayShowHideIcon();
    UpdateUIShowHide();
}

void JPUIBMCoverMixedMedia::UpdateUIShowHide()
{
    GetButton()->Enable(!IsHiddenInTool());
}
