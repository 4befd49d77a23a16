/*
 * Lays out a heading as a row of text, a stretching gap and any controls added later, with fonts,
 * colours and padding looked up by kind. The Source kind also reserves a strip below the row and
 * paints a line and an arrow there. The strip's height is measured once in the constructor and
 * used for both the spacer and the painting, so the two must stay equal.
 */
#include "BookletBand.h"

#include "BookletBitmaps.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <wx/dcclient.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
constexpr int kSourceArrow = 7;
constexpr int kArrowLeft = 30;
const wxColour kSourceLine(200, 200, 200);

struct BandLook {
    int fontSize;
    wxFontWeight weight;
    wxColour text;
    /// Not OK for none.
    wxColour ground;
    int padding;
};

/// By BookletBand::Kind.
const BandLook& GetBandLook(BookletBand::Kind kind)
{
    // Indexed by the value of Kind, so the rows must keep the enum's order and a new kind needs
    // its row at the same position.
    static const BandLook looks[] = {
        {kTitleFontSize, wxFONTWEIGHT_BOLD, *wxBLACK, wxColour(216, 216, 216), 9},
        {kDefaultFontSize, wxFONTWEIGHT_BOLD, *wxBLACK, wxColour(211, 230, 248), 3},
        {kDefaultFontSize, wxFONTWEIGHT_NORMAL, *wxBLACK, wxColour(232, 232, 232), 3},
        {kTitleFontSize + 3, wxFONTWEIGHT_BOLD, kBookletBlue, wxNullColour, 6},
    };
    return looks[kind];
}

/// A line below the band, and the arrow that hangs from it.
void DrawSourceArrow(wxWindow& band, int height)
{
    // Has to be created while a paint event is being handled, which is the one place this function
    // is called from.
    wxPaintDC dc(&band);
    // With a client height of 40 and an arrow of 12, bottom is 28: the strip fills rows 28 to 39
    // in the parent's colour, so the band seems to end above it, and the line lies on row 27.
    const int bottom = band.GetClientSize().y - height;
    dc.SetPen(*wxTRANSPARENT_PEN);
    dc.SetBrush(band.GetParent()->GetBackgroundColour());
    dc.DrawRectangle(0, bottom, band.GetClientSize().x, height);
    dc.SetPen(kSourceLine);
    dc.DrawLine(0, bottom - 1, band.GetClientSize().x, bottom - 1);
    const wxBitmap arrow = GetBookletBundle(PictureSet::Booklet2, kSourceArrow).GetBitmapFor(&band);
    dc.DrawBitmap(arrow, kArrowLeft, bottom, true);
}
}  // namespace

BookletBand::BookletBand(wxWindow* parent, Kind kind, const wxString& text)
    : CNPanel(parent, wxID_ANY), m_text(UIText::CreateStaticUI(this, text))
{
    // The band itself takes no focus; a control put in by AddRight still can.
    m_container.DisableSelfFocus();
    const BandLook& look = GetBandLook(kind);
    m_text->SetFont(UIFontOfSize(look.fontSize, look.weight));
    m_text->SetForegroundColour(look.text);
    // The Welcome kind has no ground of its own and blends into its parent.
    SetBackgroundColour(look.ground.IsOk() ? look.ground : parent->GetBackgroundColour());

    auto row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(m_text, 0, wxALIGN_CENTER_VERTICAL | wxTOP | wxBOTTOM, look.padding);
    // Takes up the free width, so whatever AddRight appends later stands at the right end.
    row->AddStretchSpacer();
    auto column = new wxBoxSizer(wxVERTICAL);
    column->Add(row, 1, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Related);
    SetSizer(column);
    if (kind != Source) return;
    const int arrowHeight = GetBookletBundle(PictureSet::Booklet2, kSourceArrow).GetDefaultSize().y;
    column->AddSpacer(arrowHeight);
    Bind(wxEVT_PAINT, [this, arrowHeight](wxPaintEvent&) { DrawSourceArrow(*this, arrowHeight); });
}

void BookletBand::SetText(const wxString& text)
{
    // Spares a new layout of all ancestors when the text is unchanged.
    if (text == m_text->GetLabelText()) return;
    m_text->SetLabelText(text);
    LayoutAncestors(m_text);
}

void BookletBand::AddRight(wxWindow* child)
{
    // The text's containing sizer is the row, so the child follows the stretching gap.
    m_text->GetContainingSizer()->Add(child, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);
}
