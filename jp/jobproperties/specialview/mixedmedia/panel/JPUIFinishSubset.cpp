/*
 * Builds a notice panel with an info picture beside a bold line, a plain line and a button that
 * starts out hidden. The constructor lays everything out once, and OnPaint draws the background
 * and frame afresh at each paint. The owner later decides whether the panel and its button are
 * shown, and handles the clicks.
 */
#include "JPUIFinishSubset.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/dcbuffer.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
constexpr int kTextWidth = 500;

// The bold font is set before SetMultiLinesLocale gets the control, so that anything it measures
// there is measured in the final font.
wxStaticText* CreateText(wxWindow* parent, wxString text, bool bold)
{
    auto* line = new wxStaticText(parent, wxID_ANY, {});
    if (bold) line->SetFont(line->GetFont().Bold());
    UIText::SetMultiLinesLocale(line, text, kTextWidth);
    line->SetLabel(text);
    return line;
}
}  // namespace

JPUIFinishSubset::JPUIFinishSubset(wxWindow* parent)
    : wxPanel(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL | wxFULL_REPAINT_ON_RESIZE)
{
    // wxAutoBufferedPaintDC in OnPaint requires this style. OnPaint covers the whole client area,
    // so no erased background is needed first.
    SetBackgroundStyle(wxBG_STYLE_PAINT);
    Bind(wxEVT_PAINT, &JPUIFinishSubset::OnPaint, this);

    auto* texts = new wxBoxSizer(wxVERTICAL);
    texts->Add(CreateText(this,
                          UILanguageManager::Localize(
                              L"This job was edited with options only available in Vexon Stackwell/Folvane."),
                          true));
    texts->Add(CreateText(this,
                          UILanguageManager::Localize(
                              L"Please remove these edits using Vexon Stackwell/Folvane before using related "
                              L"options in Job Properties."),
                          false),
               0, wxTOP, Spacing::Tight);
    m_pButton =
        new wxButton(this, wxID_ANY, UILanguageManager::Localize(L"Remove Vexon Stackwell/Folvane Data"));
    // A hidden window takes no room in the sizer, so whoever shows the button must lay out again.
    m_pButton->Hide();
    texts->Add(m_pButton, 0, wxTOP, Spacing::Related);

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetNamedBitmap("info")), 0,
             wxALIGN_CENTER_VERTICAL | wxALL, Spacing::Related);
    row->Add(texts, 1, wxALIGN_CENTER_VERTICAL | wxALL, Spacing::Controls);
    SetSizer(row);
}

void JPUIFinishSubset::OnPaint(wxPaintEvent&)
{
    wxAutoBufferedPaintDC dc(this);
    const wxRect area = GetClientRect();
    // The cap keeps red and green from falling below 50. A height of 80 ends in (170, 170, 255),
    // and from 200 on the lower colour stays (50, 50, 255).
    const int fade = std::min(area.height, 200);
    dc.GradientFillLinear(area, wxColour(250, 250, 255), wxColour(250 - fade, 250 - fade, 255), wxDOWN);
    dc.SetPen(wxColour(220, 220, 220));
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    dc.DrawRectangle(area);
}
