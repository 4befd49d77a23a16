/*
 * Opens the booklet and gang-up dialogs and reports whether they were confirmed. When a mode has
 * to be entered first, the state is saved, the mode is selected, and the dialog gets the snapshot
 * so that cancelling undoes the mode as well.
 */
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
    TurnedSetting& turned = GetControlData(session)->GetTurnedSetting();
    // A copy, not the reference above: both copies must be made before Select changes the jobs.
    const TurnedSetting turnedBefore = turned;
    const JobSnapshot before(GetControlData(session)->GetModel());
    // The jobs leave their preset when the user confirms.
    frame.HoldPreset(true);
    const bool entered = frame.GetBookletModes().Select(mode);
    frame.HoldPreset(false);
    if (!entered) return false;
    const int result = mode == LayoutMode::Gangup
                           ? BmDlgGangupPrint(session, parent, before).ShowModal()
                           : BmDlgBookletMaker(session, parent, false, before).ShowModal();
    if (result != wxID_OK) turned.Resume(turnedBefore);
    return result == wxID_OK;
}
