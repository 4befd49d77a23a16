/*
 * Answers a request with a dialog box around a frame or, for an embedded type, with a bare frame
 * in the given parent, and with null if that parent is missing.
 */
#include "MainWindow.h"

#include "JPFrame.h"
#include "jp/jobproperties/frame/window/JPDialogBox.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/JobDialogs.h"

SessionWindow* MakeMainWindow(const WindowRequest& request)
{
    // Static, because the control data keeps only a pointer to it.
    static JobDialogs dialogs;
    GetControlData(request.slot)->m_pSettingDialogs = &dialogs;
    if (!request.type.embedded)
        return &(new JPDialogBox(request.slot, request.parent, request.caption))->GetFrame();
    return request.parent ? new JPFrame(request.slot, request.parent, nullptr) : nullptr;
}
