#include "JPUIBMCoverMixedMedia.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookPaperDialogs.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"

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

/// Nothing below the button says that the cover has no medium of the catalog.
bool JPUIBMCoverMixedMedia::SetUIFromControl()
{
    const String medium = BookletCover(Session()).GetMedium();
    String name;
    if (!medium.empty()) Model().GetControlOptionName(Key::QZPCMID, medium, name);
    m_pMediaText->SetLabelText(name);
    if (m_pMediaText->Show(!name.empty()) && IsShownOnScreen()) LayoutParent(this);
    return true;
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
