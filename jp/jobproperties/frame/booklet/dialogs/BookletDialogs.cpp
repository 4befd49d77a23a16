#include "BookletDialogs.h"

#include "BmDlgBookletMaker.h"
#include "BmDlgGangupPrint.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

bool RunBookletWizard(long session, wxWindow* parent)
{
    return BmDlgBookletMaker(session, parent, true).ShowModal() == wxID_OK;
}

bool EditInMode(long session, wxWindow* parent, LayoutMode mode)
{
    JPFrame& frame = *JPFrame::Of(session);
    const JobSnapshot before(GetControlData(session)->GetModel());
    // The jobs leave their preset when the user confirms.
    frame.HoldPreset(true);
    const bool entered = frame.GetBookletModes().Select(mode);
    frame.HoldPreset(false);
    if (!entered) return false;
    if (mode == LayoutMode::Gangup) return BmDlgGangupPrint(session, parent, before).ShowModal() == wxID_OK;
    return BmDlgBookletMaker(session, parent, false, before).ShowModal() == wxID_OK;
}
