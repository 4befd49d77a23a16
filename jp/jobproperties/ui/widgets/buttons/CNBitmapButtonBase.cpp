/*
 * Keeps a picture for each state of a button and gives the native button those that fit the
 * present state. The setters store a picture and call ShowBitmaps, which alone decides what is
 * shown. Native clicks, calls of Click and the repeats of a held button meet in ButtonClicked,
 * which sends the event that the handlers see. The classes derived from it add a name or a checked
 * state for accessibility.
 */
#include "CNBitmapButtonBase.h"

#include "AutoRepeat.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/VYXBitmapFactory.h"

#include <algorithm>

#include <wx/dcmemory.h>
#include <wx/timer.h>

namespace
{
/// Tells the event that ButtonClicked sends from the native one, which only leads there.
class ClickEvent : public wxCommandEvent
{
public:
    explicit ClickEvent(wxWindow* button) : wxCommandEvent(wxEVT_BUTTON, button->GetId())
    {
        SetEventObject(button);
    }
};

// Returns one of its arguments by reference, so both must outlive the result; ShowBitmaps passes
// members.
const wxBitmap& FirstOk(const wxBitmap& wanted, const wxBitmap& otherwise)
{
    return wanted.IsOk() ? wanted : otherwise;
}

void DrawOutline(wxDC& dc, const wxRect& rect, const wxColour& back)
{
    // Darker than the background, or lighter where that is nearly black.
    const int darker = back.Red() / 12 + 20;
    // White gives 255 / 12 + 20 = 41 and so 214. For black the step is 20, and 0 - 20 wraps round
    // to 236 in the cast, which is what makes the outline lighter there.
    const auto shade = [darker](int channel) { return static_cast<unsigned char>(channel - darker); };
    dc.SetPen(wxColour(shade(back.Red()), shade(back.Green()), shade(back.Blue())));
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    dc.DrawRoundedRectangle(rect, 1);
}
}  // namespace

CNBitmapButtonBase::CNBitmapButtonBase(wxWindow* parent, int id, const wxBitmap& bitmap, const wxSize& size)
    : wxBitmapButton(parent, id, bitmap, wxDefaultPosition, wxDefaultSize, wxBORDER_NONE), m_bmpNormal(bitmap)
{
    // The size asked for is only a lower limit: a larger picture widens the button instead of
    // being cut.
    if (size != wxDefaultSize) {
        wxSize least = size;
        least.IncTo(GetBestSize());
        SetInitialSize(least);
    }
    accessibility::Expose(this, accessibility::Role::Button, this);
}

// Defined here because deleting the timer needs the complete type of wxTimer.
CNBitmapButtonBase::~CNBitmapButtonBase() = default;

void CNBitmapButtonBase::SetBitmapLabel(const wxBitmap& bitmap)
{
    m_bmpNormal = bitmap;
    ShowBitmaps();
}

void CNBitmapButtonBase::SetHoverBitmap(const wxBitmap& bitmap)
{
    m_bmpHover = bitmap;
    ShowBitmaps();
}

void CNBitmapButtonBase::SetPressedBitmap(const wxBitmap& bitmap)
{
    m_bmpPressed = bitmap;
    ShowBitmaps();
}

void CNBitmapButtonBase::SetDisabledBitmap(const wxBitmap& bitmap)
{
    m_bmpDisabled = bitmap;
    ShowBitmaps();
}

void CNBitmapButtonBase::SetSelectedBitmap(const wxBitmap& bitmap)
{
    m_bmpSelected = bitmap;
    ShowBitmaps();
}

// Pictures that were set before are kept, and only the missing ones are drawn. The flat one must
// come last: it replaces m_bmpNormal, from which the others are made.
void CNBitmapButtonBase::AppearAsButton()
{
    const auto complete = [this](wxBitmap& bitmap, ButtonLook look) {
        if (!bitmap.IsOk()) bitmap = VYXBitmapFactory::CreateButtonBitmap(m_bmpNormal, look);
    };
    complete(m_bmpHover, ButtonLook::Raised);
    complete(m_bmpPressed, ButtonLook::Pressed);
    complete(m_bmpSelected, ButtonLook::Selected);
    SetBitmapLabel(VYXBitmapFactory::CreateButtonBitmap(m_bmpNormal, ButtonLook::Flat));
}

// Works with the size of the button at the time of the call, so it belongs after the layout. The
// one result stands for all states, and hover, press and selection no longer look different.
void CNBitmapButtonBase::SetCustomBackgroundBitmap(const wxBitmap& background)
{
    wxBitmap result(GetSize());
    wxMemoryDC dc(result);
    dc.SetBackground(GetBackgroundColour());
    dc.Clear();
    CUPaintDC::bitmapRepeat(&dc, background, GetSize(), false, true);
    dc.DrawBitmap(m_bmpNormal, wxRect(m_bmpNormal.GetSize()).CenterIn(GetSize()).GetPosition(), true);
    // The bitmap has to leave the device context before it is used elsewhere.
    dc.SelectObject(wxNullBitmap);
    m_bmpNormal = m_bmpHover = m_bmpPressed = m_bmpDisabled = m_bmpSelected = result;
    ShowBitmaps();
}

void CNBitmapButtonBase::SetSelected(bool selected)
{
    // Leaving early also keeps assistive programs from hearing of a change that did not happen.
    if (m_bDown == selected) return;
    m_bDown = selected;
    ShowBitmaps();
    accessibility::Announce(this, accessibility::Change::States);
}

void CNBitmapButtonBase::ShowBitmaps()
{
    // A selected button without a picture of its own borrows the pressed one, then the normal one.
    const wxBitmap& resting =
        m_bDown ? FirstOk(m_bmpSelected, FirstOk(m_bmpPressed, m_bmpNormal)) : m_bmpNormal;
    if (!resting.IsOk()) return;
    // While selected, hover and press show the resting picture too, so the mouse does not hide the
    // selection.
    const wxBitmap& hover = m_bDown ? resting : FirstOk(m_bmpHover, resting);
    wxBitmapButton::SetBitmapLabel(resting);
    // The toolkit makes each state that has a picture listen to GTK; most buttons need none.
    if (m_bmpHover.IsOk()) {
        SetBitmapCurrent(hover);
        SetBitmapFocus(hover);
    }
    if (m_bmpPressed.IsOk()) SetBitmapPressed(m_bDown ? resting : m_bmpPressed);
    if (m_bmpDisabled.IsOk()) SetBitmapDisabled(m_bmpDisabled);
}

void CNBitmapButtonBase::SetAutoRepeat(bool repeat)
{
    m_bAutoRepeat = repeat;
    // An existing timer means that the handlers below are already bound; binding them again would
    // double them. Switching the repeat off leaves them in place, and they then only stop the
    // timer.
    if (!repeat || m_pTimer) return;
    m_pTimer = std::make_unique<wxTimer>();
    m_pTimer->Bind(wxEVT_TIMER, [this](wxTimerEvent&) { OnRepeat(); });
    for (const auto& type : {wxEVT_LEFT_DOWN, wxEVT_LEFT_DCLICK, wxEVT_LEFT_UP, wxEVT_LEAVE_WINDOW})
        Bind(type, [this](wxMouseEvent& event) {
            event.Skip();
            // The second press of a quick pair arrives as a double click and must start the repeat
            // as well. The first repeat comes after 500 + 50 = 550 ms.
            if (m_bAutoRepeat && (event.LeftDown() || event.LeftDClick()))
                m_pTimer->StartOnce(AutoRepeat::kDelay + AutoRepeat::kPeriod);
            else
                m_pTimer->Stop();
        });
}

void CNBitmapButtonBase::OnRepeat()
{
    // The release may have gone to a dialog that the last click opened.
    if (!IsEnabled() || !wxGetMouseState().LeftIsDown()) return;
    // Each shot is started singly, so at most one repeat is waiting while a slow handler runs.
    // With 50 ms there are up to 20 clicks a second.
    m_pTimer->StartOnce(AutoRepeat::kPeriod);
    ButtonClicked();
}

void CNBitmapButtonBase::SetAcceptsFocus(bool accepts)
{
    m_bAcceptsFocus = accepts;
    SetCanFocus(accepts);
}

bool CNBitmapButtonBase::Click()
{
    if (!IsEnabled()) return false;
    ButtonClicked();
    return true;
}

// The event passes through TryBefore of this same button. Its class is what lets it through there;
// a plain wxCommandEvent would be turned into a click again, without end.
void CNBitmapButtonBase::ButtonClicked()
{
    ClickEvent event(this);
    HandleWindowEvent(event);
}

// Stops the native event and sends a ClickEvent in its place, so that handlers get one event for
// each click. Returning true ends the native one here, also when the button is disabled and Click
// did nothing.
bool CNBitmapButtonBase::TryBefore(wxEvent& event)
{
    if (event.GetEventType() != wxEVT_BUTTON || dynamic_cast<ClickEvent*>(&event))
        return wxBitmapButton::TryBefore(event);
    Click();
    return true;
}

unsigned CNBitmapButtonBase::GetAccessibleStates() const
{
    return m_bDown ? accessibility::kChecked : 0u;
}

wxBitmap CNBitmapButtonBase::GetBitmapWithRect(const wxSize& size, const wxColour& backColor,
                                               const wxBitmap& image, const wxBitmap& badge, RECT_TYPE frame)
{
    // An empty size gives an invalid bitmap, which the caller can tell by IsOk.
    if (size.x <= 0 || size.y <= 0) return {};
    wxBitmap result(size);
    wxMemoryDC dc(result);
    dc.SetBackground(backColor);
    dc.Clear();
    // The badge sits at the top right, 2 pixels from both edges: 8 wide in a width of 32, it
    // starts at 22. It is drawn first, so the centered image covers it where they overlap, and the
    // frame comes over both.
    if (badge.IsOk()) dc.DrawBitmap(badge, size.x - 2 - badge.GetWidth(), 2, true);
    if (image.IsOk()) dc.DrawBitmap(image, wxRect(image.GetSize()).CenterIn(size).GetPosition(), true);

    const wxColour shadow(60, 60, 60);
    if (frame == RECT_ROUNDED) DrawOutline(dc, size, backColor);
    if (frame == RECT_SUNKEN) CUPaintDC::Draw3dRect(&dc, size, shadow, *wxWHITE);
    if (frame == RECT_RAISED) CUPaintDC::Draw3dRect(&dc, size, wxColour(200, 200, 200), shadow);
    dc.SelectObject(wxNullBitmap);
    return result;
}

AUTLTextBitmapButton::AUTLTextBitmapButton(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size)
    : CNBitmapButtonBase(parent, id, wxNullBitmap, size)
{
    Move(pos);
}

void AUTLTextBitmapButton::SetLabel(const wxString& text)
{
    // The label is kept without its mnemonic marks, "&Open" as "Open", and serves as the
    // accessible name. It is not passed on to the native button.
    m_label = wxStripMenuCodes(text, wxStrip_Mnemonics);
    accessibility::SetName(this, m_label);
}

CNBitmapCheckBox::CNBitmapCheckBox(wxWindow* parent, int id, const wxBitmap& bitmap, const wxSize& size)
    : CNBitmapButtonBase(parent, id, bitmap, size)
{
    // The base constructor has already exposed it as a push button, so the role is given again
    // here.
    accessibility::Expose(this, accessibility::Role::CheckBox, this);
}

// Independent of SetSelected: the check is stored and announced, but the pictures stay as they
// are. A caller that wants it seen must change them too.
void CNBitmapCheckBox::SetChecked(bool checked)
{
    if (m_bChecked == checked) return;
    m_bChecked = checked;
    accessibility::Announce(this, accessibility::Change::States);
}

// Replaces the answer of the base class, so a selected but unchecked box is not reported as
// checked.
unsigned CNBitmapCheckBox::GetAccessibleStates() const
{
    return m_bChecked ? accessibility::kChecked : 0u;
}
