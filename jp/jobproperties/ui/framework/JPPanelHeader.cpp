/*
 * Arranges a title bar as one row, with a left group around the title and a right group for added
 * controls, and paints the bitmap behind it. Mouse releases on the header or its title and presses
 * of the arrow all end in Toggle, which sends the parent one synthetic event. The press handlers
 * record whether a double click is under way, and the release handler reads that. Turning the
 * bitmap into an icon takes it away from the painting code, so a header has either a background or
 * an icon.
 */
#include "JPPanelHeader.h"

#include "JPUIBase.h"
#include "SharedBitmaps.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"

#include <wx/button.h>
#include <wx/dcclient.h>
#include <wx/image.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
constexpr int kLeastWidth = 20;
constexpr int kLeastHeight = 24;
constexpr int kArrowSide = 10;
constexpr int kArrowSize = 5;
constexpr int kButtonMargin = 3;
}  // namespace

JPPanelHeader::JPPanelHeader(wxWindow* parent, const String& title, const wxBitmap& bitmap,
                             const wxFont& font, const wxColour& color, long style)
    : UIBase_X(parent, title, wxID_ANY, wxDefaultPosition, wxDefaultSize, style | wxFULL_REPAINT_ON_RESIZE),
      m_strTitle(title),
      m_bmpHeader(bitmap),
      m_pTitle(CreateStaticUI(this, title)),
      m_pLeft(new wxBoxSizer(wxHORIZONTAL)),
      m_pRight(new wxBoxSizer(wxHORIZONTAL))
{
    accessibility::SetName(this, title);
    m_pTitle->SetFont(font);
    m_pTitle->SetForegroundColour(color);
    m_pLeft->Add(m_pTitle, 0, wxALIGN_CENTER_VERTICAL);

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // Measured before a derived constructor can turn the bitmap into an icon, so the icon's height
    // counts here too.
    row->SetMinSize(kLeastWidth, bitmap.IsOk() ? bitmap.GetHeight() : kLeastHeight);
    row->Add(m_pLeft, 0, wxALIGN_CENTER_VERTICAL | wxLEFT | wxRIGHT, Spacing::Controls);
    row->AddStretchSpacer();
    row->Add(m_pRight, 0, wxALIGN_CENTER_VERTICAL | wxTOP | wxBOTTOM, kButtonMargin);
    SetSizer(row);

    // Or Tab would stop at a header without buttons.
    m_container.DisableSelfFocus();
    Bind(wxEVT_PAINT, &JPPanelHeader::OnPaint, this);
    // The title is a window of its own and receives the mouse events over it, so both windows need
    // the handlers.
    for (wxWindow* part : {static_cast<wxWindow*>(this), static_cast<wxWindow*>(m_pTitle)}) {
        part->Bind(wxEVT_LEFT_UP, &JPPanelHeader::OnLButtonUp, this);
        for (const auto& press : {wxEVT_LEFT_DOWN, wxEVT_LEFT_DCLICK})
            part->Bind(press, [this](wxMouseEvent& event) {
                // Skipping the event lets the normal handling of a mouse press go on.
                event.Skip();
                // A double click arrives as press, release, double press, release. The flag is
                // false at the first release, which folds, and true at the last, which is ignored.
                m_bSecondClick = event.LeftDClick();
            });
    }
}

void JPPanelHeader::SetTitle(bool show)
{
    m_bShowTitle = show;
    m_pTitle->Show(show);
    Layout();
    // The rule of a sub-header depends on the title being shown and starts where the left group
    // ends, so a new layout alone would leave the old line standing.
    Refresh();
}

void JPPanelHeader::SetTitleText(const String& title)
{
    m_strTitle = title;
    m_pTitle->SetLabelText(title);
    // The name belongs to the arrow once there is one, since AddArrowButton took it from the
    // header.
    accessibility::SetName(m_pArrowButton ? m_pArrowButton : static_cast<wxWindow*>(this), title);
    Layout();
    Refresh();
}

void JPPanelHeader::ShowBitmapAsIcon()
{
    if (!m_bmpHeader.IsOk()) return;
    // Emptying the member stops DrawBackground from painting the same bitmap across the header,
    // and makes a second call do nothing.
    auto* icon = new wxStaticBitmap(this, wxID_ANY, std::exchange(m_bmpHeader, wxNullBitmap));
    m_pLeft->Prepend(icon, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Tight);
}

void JPPanelHeader::AddArrowButton(bool expanded, const wxColour& color)
{
    // A further call creates no second arrow and only updates its state and colour.
    if (!m_pArrowButton) {
        m_pArrowButton = new CNBitmapExpandButton(this, wxID_ANY);
        m_pArrowButton->MoveBeforeInTabOrder(m_pTitle);
        // The arrow says the name in place of the header, or it would be spoken twice.
        accessibility::SetName(this, {});
        accessibility::SetName(m_pArrowButton, m_strTitle);
        // Put in front of whatever is there, so a sub-header that already has its icon reads
        // arrow, icon, title.
        m_pLeft->Prepend(m_pArrowButton, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
    }
    SetArrowButton(expanded, color);
}

void JPPanelHeader::SetArrowButton(bool expanded, const wxColour& color)
{
    if (!m_pArrowButton) return;
    m_pArrowButton->SetArrowBitmaps(expanded, expanded ? kArrowDown : kArrowRight, {kArrowSide, kArrowSide},
                                    kArrowSize, color, {0, 0});
}

void JPPanelHeader::Toggle(bool withControlKey)
{
    wxMouseEvent click(wxEVT_LEFT_UP);
    click.SetEventObject(this);
    click.SetControlDown(withControlKey);
    // The parent has handled the click by the time this returns. That is why OnButton can set the
    // focus afterwards.
    GetParent()->ProcessWindowEvent(click);
}

void JPPanelHeader::OnLButtonUp(wxMouseEvent& event)
{
    // The position is relative to the window that was hit, either the header or its title, so that
    // window has to convert it. A release outside the header folds nothing.
    const auto* clicked = static_cast<wxWindow*>(event.GetEventObject());
    // The first half of a double click has folded it already.
    if (!m_bSecondClick && m_pArrowButton &&
        GetScreenRect().Contains(clicked->ClientToScreen(event.GetPosition())))
        Toggle(event.ControlDown());
}

void JPPanelHeader::OnButton(wxCommandEvent& event)
{
    if (!m_pArrowButton || event.GetEventObject() != m_pArrowButton) {
        // Presses of the other buttons go on to the parent with their own id.
        event.Skip();
        return;
    }
    // A command event does not carry the state of Ctrl, so it is read from the keyboard at this
    // moment.
    Toggle(wxGetMouseState().ControlDown());
    m_pArrowButton->SetFocus();
}

void JPPanelHeader::AddAtRight(wxWindow* window, bool first)
{
    // Keeps the Tab order equal to the order on screen. In an empty group there is nothing to move
    // before, and the insertion below puts the window at index 0 either way.
    if (first && !m_pRight->IsEmpty())
        window->MoveBeforeInTabOrder(m_pRight->GetItem(size_t{0})->GetWindow());
    m_pRight->Insert(first ? 0 : m_pRight->GetItemCount(), window, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT,
                     Spacing::Controls);
    // The cached best size was measured without the new window.
    InvalidateBestSize();
}

wxButton* JPPanelHeader::AddButton(int id, const String& label)
{
    auto* button = new wxButton(this, id, label);
    AddAtRight(button);
    return button;
}

wxButton* JPPanelHeader::PrependButton(int id, const String& label)
{
    auto* button = new wxButton(this, id, label);
    AddAtRight(button, true);
    return button;
}

wxButton* JPPanelHeader::AddResetButton(int id, const String& label)
{
    return m_pResetButton = AddButton(id, label);
}

void JPPanelHeader::EnableResetButton(bool enable)
{
    if (m_pResetButton) m_pResetButton->Enable(enable);
}

void JPPanelHeader::AddHelpButton(int id)
{
    auto* button = new CUBitmapButton(this, id, SharedBitmaps::GetNamedBitmap("help"));
    button->AppearAsButton();
    button->SetToolTip(UILanguageManager::Localize(L"Help"));
    AddAtRight(button);
}

void JPPanelHeader::Add_APPE_UI(JPUIBase* checkBox)
{
    m_pAPPECheckBox = checkBox;
    AddAtRight(checkBox);
}

void JPPanelHeader::EnableAPPECheckBox(bool enable)
{
    if (m_pAPPECheckBox) m_pAPPECheckBox->EnableUI(enable);
}

void JPPanelHeader::UpdateHeaderUIs()
{
    if (!m_pAPPECheckBox) return;
    // Marks the check box as updating for as long as its value is loaded, so that IsUpdating tells
    // this from an input by the user.
    const auto updating = m_pAPPECheckBox->Updating();
    m_pAPPECheckBox->UpdateUIFromControl();
}

void JPPanelHeader::AddBehindTitle(wxWindow* window)
{
    m_pLeft->Add(window, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
    InvalidateBestSize();
}

void JPPanelHeader::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    DrawBackground(dc);
    if (!HasStatusline() || !ShowTitle()) return;
    const int y = GetClientSize().y / 2;
    // The rule ends shortly before the right group or, if that is empty, at the edge. In a header
    // 400 wide and 24 high without buttons it runs at y = 12 up to x = 400.
    const int end = m_pRight->IsEmpty() ? GetClientSize().x : m_pRight->GetPosition().x - Spacing::Related;
    dc.SetPen(*wxLIGHT_GREY_PEN);
    dc.DrawLine(m_pLeft->GetPosition().x + m_pLeft->GetSize().x + Spacing::Related, y, end, y);
}

void JPPanelHeader::DrawBackground(wxDC& dc)
{
    const wxSize size = GetClientSize();
    if (!m_bmpHeader.IsOk() || size.x <= 0 || size.y <= 0) return;
    // Scaling is repeated only when the header has changed its size; other repaints use the kept
    // bitmap.
    if (!m_bmpStretched.IsOk() || m_bmpStretched.GetSize() != size)
        m_bmpStretched = wxBitmap(m_bmpHeader.ConvertToImage().Scale(size.x, size.y));
    dc.DrawBitmap(m_bmpStretched, 0, 0, true);
    dc.SetPen(wxColour(240, 240, 240));
    dc.DrawLine(0, GetTopBorder(), size.x, GetTopBorder());
}

JPJobSubHeader::JPJobSubHeader(wxWindow* parent, const String& title, const wxBitmap& icon,
                               const wxFont& font, const wxColour& color, long style)
    : JPPanelHeader(parent, title, icon, font, color, style)
{
    // Runs after the base constructor has added the title, so the icon lands before it.
    ShowBitmapAsIcon();
}

JPJobOverviewPanelHeader::JPJobOverviewPanelHeader(wxWindow* parent, const String& title,
                                                   const wxBitmap& bitmap, const wxFont& font,
                                                   const wxColour& color, long style)
    : JPPanelHeader(parent, title, bitmap, font, color, style)
{
    AddArrowButton(true, *wxBLACK);
}
