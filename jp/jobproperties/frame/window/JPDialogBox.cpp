#include "JPDialogBox.h"

#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/UIDlgContainer.h"
#include "jp/platform/gtk/Look.h"
#include "jp/platform/gtk/WindowPlace.h"

#include <wx/display.h>

namespace
{
constexpr int kSmallestHeight = 450;
/// What the desktop's title bar and borders may take.
const wxSize kDecoration(10, 40);

/// A host that names no parent may call from the events of another session's dialog. That one must neither
/// take the new window with it, nor go with it.
wxWindow* OutsideOurDialogs(wxWindow* parent)
{
    for (wxWindow* window = parent; window; window = window->GetParent())
        if (dynamic_cast<JPDialogBox*>(window) || dynamic_cast<UIDlgContainer*>(window))
            parent = window->GetParent();
    return parent;
}
}  // namespace

JPDialogBox::JPDialogBox(long session, wxWindow* parent, const wxString& title) : m_sessionId(session)
{
    parent = OutsideOurDialogs(parent);
    // In place of none the toolkit takes any window. That may decide the order on the screen, but not who
    // goes with whom.
    constexpr long kStyle = wxDEFAULT_DIALOG_STYLE | wxMAXIMIZE_BOX | wxRESIZE_BORDER;
    Create(parent, wxID_ANY, title, wxDefaultPosition, wxDefaultSize,
           parent ? kStyle : kStyle | wxDIALOG_NO_PARENT);
    if (!parent) ToggleWindowStyle(wxDIALOG_NO_PARENT);
    platform::UseLibraryLook(this);
    m_pFrame = new JPFrame(session, this, this);

    Bind(wxEVT_SIZE, [this](wxSizeEvent&) { Layout(); });
    Bind(wxEVT_CHAR_HOOK, &JPDialogBox::OnCharHook, this);
    Bind(wxEVT_CLOSE_WINDOW, [this](wxCloseEvent&) { m_pFrame->CloseCancel(); });
}

// While a window manager frames it, the dialog is smaller than it may be; GTK objects to squeezed buttons and
// scroll bars.
bool JPDialogBox::Layout()
{
    wxSize size = GetClientSize();
    size.IncTo(GetMinSize() - kDecoration);
    m_pFrame->SetSize(size);
    return true;
}

void JPDialogBox::Place()
{
    const JPUIConfig& config = GetControlData(m_sessionId)->GetUIConfig();
    const wxSize screen = wxDisplay(this).GetClientArea().GetSize() - kDecoration;
    const wxSize smallest(std::min(m_pFrame->GetSmallestWidth(), screen.x), kSmallestHeight);
    SetMinSize(smallest);
    wxSize size = config.m_mainSize;
    size.IncTo(smallest);
    SetSize(wxRect(config.m_mainPosition, size));
    SafePosition();
    Layout();
    platform::OpenAt(*this, GetRect(), config.m_bMaximized);
}

/// The display may be another one than last time, and the buttons must not lie below its edge.
void JPDialogBox::SafePosition()
{
    wxRect rect = GetRect();
    const int display = wxDisplay::GetFromPoint(rect.GetPosition() + rect.GetSize() / 2);
    wxRect area = wxDisplay(display == wxNOT_FOUND ? 0u : static_cast<unsigned>(display)).GetClientArea();
    area.SetSize(area.GetSize() - kDecoration);
    if (display == wxNOT_FOUND) rect.SetPosition(area.GetPosition());
    rect.width = std::min(rect.width, area.width);
    rect.height = std::min(rect.height, area.height);
    rect.x = std::clamp(rect.x, area.x, area.x + area.width - rect.width);
    rect.y = std::clamp(rect.y, area.y, area.y + area.height - rect.height);
    SetSize(rect);
}

void JPDialogBox::OnCharHook(wxKeyEvent& event)
{
    if (event.GetKeyCode() != WXK_ESCAPE)
        event.Skip();
    else if (!UIContainer_X::CloseDropDown())
        m_pFrame->CloseCancel();
}
