#include "BookletDialogs.h"

#include "BmDlgBookletMaker.h"
#include "BmDlgGangupPrint.h"
#include "jp/jobproperties/frame/JPFrame.h"

bool RunBookletWizard(long session, wxWindow* parent)
{
    return BmDlgBookletMaker(session, parent, true).ShowModal() == wxID_OK;
}

bool EditInMode(long session, wxWindow* parent, LayoutMode mode)
{
    JPFrame& frame = *JPFrame::Of(session);
    SettingsBackup before;
    // The jobs leave their preset when the user confirms.
    frame.HoldPreset(true);
    const bool entered = frame.GetBookletModes().Select(mode, &before);
    frame.HoldPreset(false);
    if (!entered) return false;
    if (mode == LayoutMode::Gangup)
        return BmDlgGangupPrint(session, parent, std::move(before)).ShowModal() == wxID_OK;
    return BmDlgBookletMaker(session, parent, false, std::move(before)).ShowModal() == wxID_OK;
}
