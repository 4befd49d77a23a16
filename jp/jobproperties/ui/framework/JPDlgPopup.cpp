/*
 * Fits the pop-up to its editor and decides what Return means in it. Hold provides the sizer that
 * SetBestSize measures, so the editor has to be set first; otherwise only the position is stored
 * and the size stays.
 */
#include "JPDlgPopup.h"

#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <wx/sizer.h>
#include <wx/textctrl.h>

void JPDlgPopup::Hold(wxWindow* editor)
{
    auto* sizer = new wxBoxSizer(wxVERTICAL);
    sizer->Add(editor, 1, wxEXPAND);
    SetSizer(sizer);
}

void JPDlgPopup::SetBestSize(const wxPoint& position)
{
    m_position = position;
    if (GetSizer()) GetSizer()->Fit(this);
    Layout();
}

bool JPDlgPopup::OnPopupKey(const wxKeyEvent& event)
{
    // In a text of several lines, Return starts the next one.
    const auto* text = dynamic_cast<const wxTextCtrl*>(FindFocus());
    if (PlainKeyCode(event) == WXK_RETURN && text && text->IsMultiLine()) return false;
    return CNPopup::OnPopupKey(event);
}
