/*
 * Edits the mixed media settings in a pop-up around a JPUIMixedMedia panel. The constructor takes
 * a snapshot of the jobs before it creates the panel, and Run goes back to it unless the pop-up
 * ends with OK. On OK nothing is written here, as the changes are in the model by then.
 */
#include "MixedMediaPopup.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"

#include <wx/sizer.h>

MixedMediaPopup::MixedMediaPopup(MixedMediaEditor& editor, wxWindow* owner)
    : JPDlgPopup(owner), m_editor(editor), m_before(editor.Model())
{
    SetMouseCancelable(false);
    auto* panel = new JPUIMixedMedia(editor, this, JPUIMixedMedia::Place::PopUp);
    panel->SetBackgroundColour(panel->GetBackgroundColour());
    SetOwnBackgroundColour(wxColour(150, 150, 150));
    auto* frame = new wxBoxSizer(wxVERTICAL);
    frame->Add(panel, 1, wxEXPAND | wxALL, 1);
    SetSizer(frame);
    panel->SetMinSize(panel->GetSizer()->GetMinSize());
    frame->Fit(this);
}

void MixedMediaPopup::Run(const wxRect& cell)
{
    QZControlInfo& model = m_editor.Model();
    // Lock and visibility are noted before the pop-up opens, and set again after RestoreJobs, so
    // that a cancel leaves both as they were.
    bool locked = false;
    bool shown = true;
    model.GetControlLocked(Key::QZMMInUse, locked);
    model.GetControlShowHide(Key::QZMMInUse, shown);
    if (CNPopup::ShowModal(cell) == wxID_OK) return;
    RestoreJobs(m_editor.Session(), m_before);
    model.SetControlLocked(Key::QZMMInUse, locked);
    model.SetControlShowHide(Key::QZMMInUse, shown);
}
