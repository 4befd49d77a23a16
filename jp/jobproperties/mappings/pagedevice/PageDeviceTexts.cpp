/*
 * Supplies the translated title and notes of the page-device dialogs. The notes form a column with
 * the advice above and the footnote below, and the caller has to place the returned sizer in its
 * own layout.
 */
#include "PageDeviceTexts.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/Spacing.h"

#include <wx/sizer.h>
#include <wx/stattext.h>

wxString GetPageDeviceTitle()
{
    return UILanguageManager::Localize(L"Set Page Device");
}

wxSizer* CreatePageDeviceNotes(wxWindow* parent, const wxString& advice)
{
    const wxString footnote = UILanguageManager::Localize(
        L"The Set Page Device commands and values appear in English for all languages.");
    auto* notes = new wxBoxSizer(wxVERTICAL);
    notes->Add(UIText::CreateStaticUI(parent, advice), 0, wxBOTTOM, Spacing::Tight);
    notes->Add(UIText::CreateStaticUI(parent, L"*) " + footnote));
    return notes;
}
