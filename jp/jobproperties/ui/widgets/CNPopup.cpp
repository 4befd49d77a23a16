/*
 * Places a pop-up, gives it the focus and the input grab, and reports how it ended. The grab
 * doubles as the sign of being open: Open creates it and ClosePopup releases it. Keys, outside
 * clicks and CancelTopmost all end in ClosePopup, which passes the code either to the loop of
 * ShowModal or to the owner as a queued event.
 */
#include "CNPopup.h"

#include "WidgetSupport.h"
#include "jp/platform/gtk/InputGrab.h"
#include "jp/platform/gtk/Look.h"
#include "jp/platform/gtk/Toolkit.h"

#include <algorithm>
#include <utility>
#include <vector>

#include <wx/display.h>
#include <wx/evtloop.h>
#include <wx/panel.h>

namespace
{
// In the order of opening, so the last is the topmost. The pointers are not owned; closing and
// destruction both take them out.
std::vector<CNPopup*> g_openPopups;

void Forget(CNPopup* popup)
{
    g_openPopups.erase(std::remove(g_openPopups.begin(), g_openPopups.end(), popup), g_openPopups.end());
}

wxRect DisplayArea(const wxRect& anchor)
{
    // The middle of the anchor decides when it lies across two displays; the first display serves
    // when the middle is on none.
    const int index = wxDisplay::GetFromPoint(anchor.GetPosition() + anchor.GetSize() / 2);
    return wxDisplay(index == wxNOT_FOUND ? 0u : static_cast<unsigned>(index)).GetClientArea();
}

wxWindow* FirstFocusable(wxWindow* parent)
{
    for (wxWindow* child : parent->GetChildren()) {
        if (!child->IsShown() || !child->IsEnabled()) continue;
        // Depth first, so that a field inside a container is preferred to the container itself.
        if (wxWindow* inner = FirstFocusable(child)) return inner;
        // A panel takes it when nothing inside can, but gets no keys.
        if (child->AcceptsFocus() && !dynamic_cast<wxPanel*>(child)) return child;
    }
    return nullptr;
}
}  // namespace

CNPopup::CNPopup(wxWindow* owner) : wxPopupWindow(owner, wxBORDER_NONE)
{
    platform::UseLibraryLook(this);
    SetExtraStyle(GetExtraStyle() | wxWS_EX_BLOCK_EVENTS);
    Bind(wxEVT_CHAR_HOOK, [this](wxKeyEvent& event) { event.Skip(!OnPopupKey(event)); });
}

CNPopup::~CNPopup()
{
    Forget(this);
    // Destroyed while ShowModal waits: its loop must still end, and the caller gets wxID_CANCEL.
    if (m_modalLoop) m_modalLoop->ScheduleExit(wxID_CANCEL);
}

// With a display from 0 to 800, an anchor at y 600 of height 20 and a pop-up of height 300, 180
// pixels remain below and 600 above, so it opens upwards at y 300. If it fits on neither side, the
// larger one is used and the height cut to it. One wider than the display starts at its left edge.
wxRect CNPopup::Place(const wxRect& anchor, const wxSize& size, const wxRect& display)
{
    const int x = std::max(display.x, std::min(anchor.x, display.x + display.width - size.x));
    const int top = anchor.y + anchor.height;
    const int below = display.y + display.height - top;
    const int above = anchor.y - display.y;
    if (size.y <= below || below > above) return {x, top, size.x, std::min(size.y, below)};
    const int height = std::min(size.y, above);
    return {x, anchor.y - height, size.x, height};
}

void CNPopup::Open(const wxRect& anchor, wxWindow* focus)
{
    if (IsOpen()) return;
    m_bEndedByReturn = false;
    SetSize(Place(anchor, GetSize(), DisplayArea(anchor)));
    Layout();
    // Before it shows: afterwards the toolkit would ask the desktop to activate it.
    if (!focus) focus = FirstFocusable(this);
    // The keys that close it work also when nothing in it can be changed.
    SetCanFocus(!focus);
    (focus ? focus : this)->SetFocus();
    m_grab = std::make_unique<platform::InputGrab>(
        this, [this] { ClosePopup(IsMouseCancelable() ? wxID_CANCEL : wxID_OK); });
    g_openPopups.push_back(this);
}

int CNPopup::ShowModal(const wxRect& anchor, wxWindow* focus)
{
    Open(anchor, focus);
    int code = wxID_CANCEL;
    platform::RunNested([&] {
        wxGUIEventLoop loop;
        m_modalLoop = &loop;
        code = loop.Run();
    });
    return code;
}

void CNPopup::ClosePopup(int code)
{
    if (!IsOpen()) return;
    Forget(this);
    m_grab.reset();
    Hide();
    // The pointer is cleared before the loop ends, so the destructor cannot end the same loop
    // again.
    if (m_modalLoop) return std::exchange(m_modalLoop, nullptr)->ScheduleExit(code);

    auto closed = new wxCommandEvent(wxEVT_COMMAND_DROPDOWN_CLOSED, code);
    closed->SetEventObject(this);
    wxQueueEvent(GetParent()->GetEventHandler(), closed);
}

bool CNPopup::CancelTopmost()
{
    // OK and Escape in a dialog are not meant for the pop-up that has opened it.
    if (g_openPopups.empty() || g_openPopups.back()->m_grab->IsCovered()) return false;
    g_openPopups.back()->ClosePopup(wxID_CANCEL);
    return true;
}

bool CNPopup::OnPopupKey(const wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    if (key != WXK_ESCAPE && key != WXK_RETURN) return false;
    // Set before closing, so that the owner can read it once it learns of the end. An outside
    // click that accepts leaves it false.
    m_bEndedByReturn = key == WXK_RETURN;
    ClosePopup(m_bEndedByReturn ? wxID_OK : wxID_CANCEL);
    return true;
}
