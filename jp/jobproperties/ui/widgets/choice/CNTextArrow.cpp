/*
 * Draws the closed face of a drop-down and turns clicks, keys and accessible presses into a
 * request to open it. They all lead to ShowDropDown, which queues a check and then calls
 * OpenDropDown; here that merely sends an event. The owner answers through SetDropDownShown, and
 * while that flag is set no further request is made. Hover, focus and the flag are read when
 * painting, so a change of them needs no more than a Refresh. Painting and the tool tip both
 * measure against GetTextRect, so they agree on the room for the text.
 */
#include "CNTextArrow.h"

#include "ListEntries.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcclient.h>
#include <wx/utils.h>

namespace
{
constexpr int kTextIndent = 7;
constexpr int kArrowWidth = 20;
}  // namespace

CNTextArrow::CNTextArrow(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size)
{
    // The arrow hangs on the right edge and the text is cut to the width, so a resize must repaint
    // the whole face and not just the uncovered strip.
    Create(parent, id, pos, size, wxBORDER_NONE | wxFULL_REPAINT_ON_RESIZE);
    // Comes before SetInitialSize, because the best size is measured with the font taken over from
    // the parent.
    InheritAttributes();
    SetCanFocus(true);
    SetInitialSize(size);
    accessibility::Expose(this, accessibility::Role::ComboBox, this);

    Bind(wxEVT_PAINT, &CNTextArrow::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, [this](wxKeyEvent& event) { event.Skip(!OnKey(event)); });
    Bind(wxEVT_ENTER_WINDOW, [this](wxMouseEvent& event) {
        event.Skip();
        UpdateCutTextTip();
        SetHover(true);
    });
    Bind(wxEVT_LEAVE_WINDOW, [this](wxMouseEvent& event) {
        event.Skip();
        SetHover(false);
    });
    // The second press of a quick pair arrives as a double click and not as another button-down,
    // so it would be lost without its own binding.
    for (const auto& type : {wxEVT_LEFT_DOWN, wxEVT_LEFT_DCLICK})
        Bind(type, [this](wxMouseEvent&) {
            SetFocus();
            ShowDropDown();
        });
    for (const auto& type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            Refresh();
        });
}

void CNTextArrow::SetValue(const wxString& text)
{
    if (text == m_text) return;
    m_text = text;
    if (m_bHover) UpdateCutTextTip();
    Refresh();
    accessibility::Announce(this, accessibility::Change::Value);
}

void CNTextArrow::SetPicture(const wxBitmap& picture)
{
    // Compares the shared bitmap data and not the pixels: an equal picture loaded a second time
    // still causes a repaint.
    if (picture.IsSameAs(m_picture)) return;
    m_picture = picture;
    Refresh();
}

void CNTextArrow::ShowDropDown()
{
    // Afterwards, because the field that lost the focus to this one may first have something to say.
    CallAfter([this] {
        // Tested when the queued call runs, since the control may have been disabled or opened
        // after the click.
        if (IsEnabled() && !m_bDropDownShown && !IsFocusCheckRunning()) OpenDropDown();
    });
}

void CNTextArrow::OpenDropDown()
{
    SendCommand(this, wxEVT_COMMAND_CNTEXTARROW_DROPDOWN);
}

void CNTextArrow::SetDropDownShown(bool shown)
{
    m_bDropDownShown = shown;
    // While the list has the pointer, nobody tells that it has left.
    m_bHover = m_bHover && GetScreenRect().Contains(wxGetMousePosition());
    Refresh();
    accessibility::Announce(this, accessibility::Change::States);
}

bool CNTextArrow::OnKey(const wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    // Space and F4 count only without Ctrl or Alt, which leaves Alt+F4 to the window; HasModifiers
    // ignores Shift.
    const bool opens = key == WXK_DOWN || ((key == WXK_SPACE || key == WXK_F4) && !event.HasModifiers());
    if (!opens || m_bDropDownShown) return false;
    ShowDropDown();
    return true;
}

int CNTextArrow::GetWidthForText(int textWidth)
{
    // The 2 spare pixels keep a fitting text from counting as cut: for a text of 100 the face is
    // 129 wide, GetTextRect leaves 102, and 100 >= 102 is false.
    return kTextIndent + textWidth + 2 + kArrowWidth;
}

wxSize CNTextArrow::DoGetBestSize() const
{
    return {GetWidthForText(GetTextExtent(m_text).x), std::max(kFieldHeight, GetCharHeight() + 6)};
}

wxVisualAttributes CNTextArrow::GetDefaultAttributes() const
{
    return platform::LookAttributes(*this);
}

bool CNTextArrow::Enable(bool enable)
{
    if (!wxControl::Enable(enable)) return false;
    // A disabled window gets no leave event, so the hover look would otherwise stick.
    m_bHover = false;
    Refresh();
    return true;
}

unsigned CNTextArrow::GetAccessibleStates() const
{
    return accessibility::kExpandable | (m_bDropDownShown ? accessibility::kExpanded : 0u);
}

bool CNTextArrow::PressAccessible()
{
    // A click on the face of an open list is one outside the list.
    if (m_bDropDownShown) return CNPopup::CancelTopmost();
    ShowDropDown();
    return true;
}

void CNTextArrow::SetHover(bool hover)
{
    m_bHover = hover;
    Refresh();
}

wxRect CNTextArrow::GetTextRect() const
{
    const wxSize size = GetClientSize();
    const int indent = kTextIndent + (m_picture.IsOk() ? kEntryPictureRoom : 0);
    return {indent, 0, size.x - indent - kArrowWidth, size.y};
}

void CNTextArrow::UpdateCutTextTip()
{
    // A tip that is neither empty nor the one last set here belongs to the owner and stays.
    if (GetToolTipText() != m_cutTextTip && !GetToolTipText().empty()) return;
    m_cutTextTip = GetTextExtent(m_text).x >= GetTextRect().width ? m_text : wxString();
    if (m_cutTextTip.empty())
        UnsetToolTip();
    else
        SetToolTip(m_cutTextTip);
}

void CNTextArrow::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    const wxRect whole = GetClientRect(), room = GetTextRect();
    DrawFieldFrame(dc, whole, {IsEnabled(), HasFocus(), m_bHover, m_bDropDownShown});
    // On a face 150 wide without a picture the text room ends at pixel 129, so the arrow covers
    // 129 to 148 and leaves the last column to the frame.
    DrawFieldArrow(dc, wxRect(room.GetRight(), 1, kArrowWidth, whole.height), false, IsEnabled());

    if (m_picture.IsOk())
        dc.DrawBitmap(m_picture, kTextIndent, (whole.height - m_picture.GetHeight()) / 2, true);
    // Works on a copy, so m_text stays whole for the tool tip and GetValue.
    wxString text = m_text;
    text.Replace("\n", " ");
    UIText::GetDottedText(text, room.width, this);
    dc.SetFont(GetFont());
    dc.SetTextForeground(FieldTextColor(this, IsEnabled()));
    dc.DrawLabel(text, room, wxALIGN_CENTER_VERTICAL);
}
