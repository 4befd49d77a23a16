/*
 * Runs a setting dialog whose controls write to the session's model while it is open. The
 * constructor records the jobs' state first, events then update the controls, and OnDialogClose
 * either validates and reports the changes or puts the recorded state back. Session, model and
 * container are looked up at each use through the session id and the base class.
 */
#include "JPDlgContainer.h"

#include "RestoreJobs.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/platform/gtk/WindowPlace.h"

#include <wx/display.h>

namespace
{
/// Room for the frame that the window manager adds.
constexpr int kTitleBarHeight = 30;
}  // namespace

JPDlgContainer::JPDlgContainer(long session, wxWindow* parent, const String& title, const wxPoint& pos,
                               const wxSize& size, long style)
    : UIDlgContainer(parent, title, wxDefaultPosition, size, style),
      m_sessionId(session),
      m_before(GetControlData(session)->GetModel()),
      m_turnedBefore(GetControlData(session)->GetTurnedSetting()),
      m_askedPosition(pos)
{
    auto* container = new JPUIContainer(session, this);
    container->Hide();
    SetContainer(container);
}

JPUISession& JPDlgContainer::Session() const
{
    return *GetControlData(m_sessionId);
}

QZControlInfo& JPDlgContainer::Model() const
{
    return Session().GetModel();
}

JPUIContainer& JPDlgContainer::Container() const
{
    // The cast to a reference throws when the container is of another type, where a pointer would
    // be null.
    return dynamic_cast<JPUIContainer&>(*GetContainer());
}

JPDlgContainer* JPDlgContainer::Of(wxWindow* window)
{
    return dynamic_cast<JPDlgContainer*>(wxGetTopLevelParent(window));
}

JPUIBase* JPDlgContainer::GetUIBaseFromUIId(int id)
{
    return Container().GetUIBaseFromUIId(id);
}

JPUIBase* JPDlgContainer::GetUIBaseFromKeyword(const String& key, int n)
{
    return dynamic_cast<JPUIBase*>(UIDlgContainer::GetUIBaseFromKeyword(key, n));
}

UIBase_X* JPDlgContainer::CreateButtonContainer(int id, const String& label)
{
    return new JPUIBase(m_sessionId, this, id, label);
}

void JPDlgContainer::AdjustPosition()
{
    if (m_askedPosition == wxDefaultPosition) {
        CenterOnScreen();
        return;
    }
    const wxRect screen = wxDisplay(GetParent() ? GetParent() : this).GetClientArea();
    const auto inside = [](int position, int length, int start, int room) {
        // The outer max wins, so a dialog larger than the screen keeps its top left corner
        // visible. In a room of 1000 from 0, a length of 400 at 900 moves to 600, and a length of
        // 1200 starts at 0.
        return std::max(start, std::min(position, start + room - length));
    };
    const wxRect place(m_askedPosition, GetSize());
    const wxPoint position(inside(place.x, place.width, screen.x, screen.width),
                           inside(place.y, place.height, screen.y, screen.height - kTitleBarHeight));
    platform::OpenAt(*this, {position, place.GetSize()}, false);
}

void JPDlgContainer::SetUISettings()
{
    Container().SetUISettings();
}

void JPDlgContainer::UpdateUIs()
{
    for (JPUIBase* control : Container().GetControls()) {
        UpdateUI(control, false);
        control->DisplayIcons();
    }
}

bool JPDlgContainer::SetControlFromUI(int id)
{
    return Container().SetControlFromUI(id);
}

bool JPDlgContainer::ValidateSettings()
{
    return Container().ValidateSettings();
}

bool JPDlgContainer::OnUIEvents(int id)
{
    if (id == wxID_OK || id == wxID_CANCEL) return UIDlgContainer::OnUIEvents(id);
    // Asked before the base class handles the event; the control itself is looked up only
    // afterwards.
    const bool byUser = Container().IsUsersAct(id);
    const bool handled = UIDlgContainer::OnUIEvents(id);
    if (JPUIBase* control = byUser ? GetUIBaseFromUIId(id) : nullptr) UpdateUI(control, true);
    return handled;
}

bool JPDlgContainer::OnDialogClose(int code)
{
    if (code == wxID_OK) {
        // Returning here, before the base class is called, refuses the close, and the recorded
        // state stays for a later Cancel.
        if (!ValidateSettings()) return false;
        Session().ShowChanges(m_before.GetChanges(), true);
    } else {
        // The preset is held fixed while the jobs are put back, and freed again before the dialog
        // closes. An early return in between would leave it held.
        Session().AllowPresetToChange(false);
        RestoreJobs(Session(), m_before);
        Session().GetTurnedSetting().Resume(m_turnedBefore);
        RestoreLocks();
        Session().AllowPresetToChange(true);
    }
    return UIDlgContainer::OnDialogClose(code);
}
