/*
 * Shows a text with an icon and a close button on a balloon stretched from three picture slices.
 * The balloon is built while painting and kept until the client size changes. The close button
 * calls Close(), whose event arrives in OnCloseWindow; there the panel is hidden, not destroyed,
 * and the parent is told, so the owner can show it again.
 */
#include "HintCtrl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"

#include <wx/dcclient.h>
#include <wx/image.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

wxDEFINE_EVENT(wxEVT_COMMAND_HINT_CTRL_CLOSE, wxCommandEvent);

namespace
{
constexpr int kWidth = 492;
constexpr int kTextWidth = 404;
// The slice with the tail, and the one with the shadow.
constexpr int kTopHeight = 17;
constexpr int kBottomHeight = 10;

wxBitmap MakeBalloon(const wxSize& size)
{
    wxImage balloon(size);
    balloon.InitAlpha();
    int y = 0;
    const auto add = [&](const char* name, int height) {
        const wxBitmap& slice = SharedBitmaps::GetNamedBitmap(name);
        if (slice.IsOk() && height > 0) balloon.Paste(slice.ConvertToImage().Scale(size.x, height), 0, y);
        // The position advances even if a slice is missing or has no height, which keeps the
        // bottom slice at the lower edge. At a height of 60 the middle gets 33 and the bottom
        // starts at 50; at 20 the middle counts as -7 and the bottom starts at 10.
        y += height;
    };
    add("Hint_top", kTopHeight);
    add("Hint_middle", size.y - kTopHeight - kBottomHeight);
    add("Hint_bottom", kBottomHeight);
    return balloon;
}
}  // namespace

HintCtrl::HintCtrl(wxWindow* parent, const wxString& text) : wxPanel(parent)
{
    auto* icon = new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetCommonBitmap(CommonBitmap::Info));
    // A copy is laid out for the label, so the close button's description below still gets the
    // text as it was passed.
    wxString lines = text;
    UIText::SetMultiLinesLocale(this, lines, kTextWidth);
    wxStaticText* label = UIText::CreateStaticUI(this, lines);
    auto* close = new CBmpButton(this, wxID_ANY, SharedBitmaps::GetCommonBitmap(CommonBitmap::Close));
    close->SetToolTip(UILanguageManager::Localize(L"Close"));
    accessibility::SetDescription(close, text);
    close->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { Close(); });

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->SetMinSize(kWidth, 0);
    row->Add(icon, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Margin);
    row->Add(label, 1, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);
    row->Add(close, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Margin);
    auto* column = new wxBoxSizer(wxVERTICAL);
    // The two spacers keep the row clear of the tail and the shadow.
    column->AddSpacer(kTopHeight);
    column->Add(row);
    column->AddSpacer(kBottomHeight);
    SetSizer(column);

    Bind(wxEVT_PAINT, &HintCtrl::OnPaint, this);
    Bind(wxEVT_CLOSE_WINDOW, &HintCtrl::OnCloseWindow, this);
}

void HintCtrl::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    if (!m_balloon.IsOk() || m_balloon.GetSize() != GetClientSize()) m_balloon = MakeBalloon(GetClientSize());
    dc.DrawBitmap(m_balloon, 0, 0, true);
}

void HintCtrl::OnCloseWindow(wxCloseEvent&)
{
    // Closing a hidden hint again must not notify the parent a second time.
    if (!IsShown()) return;
    // Focus has to move on before hiding, or it would be left inside a hidden panel.
    if (IsDescendant(FindFocus())) Navigate();
    Hide();
    wxCommandEvent closed(wxEVT_COMMAND_HINT_CTRL_CLOSE);
    closed.SetEventObject(this);
    GetParent()->ProcessWindowEvent(closed);
}
