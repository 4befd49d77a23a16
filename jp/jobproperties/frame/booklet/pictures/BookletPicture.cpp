/*
 * Shows a booklet, a gang-up form or a sheet of the body as one static bitmap. The Show functions
 * either look up a picture number or draw the sheet themselves, and all of them end in SetBundle,
 * which swaps the bitmap and lays out the ancestors if the best size has changed.
 */
#include "BookletPicture.h"

#include "BookletBitmaps.h"
#include "jp/jobproperties/ui/drawing/PictureImage.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

namespace
{
constexpr int kSheetOfSide = 22;
constexpr int kSheetOfTop = 24;
/// Between the frame of the sheet and a page.
constexpr int kSheetMargin = 4;

void Fill(wxImage& image, const wxRect& rect, const wxColour& color)
{
    image.SetRGB(rect, color.Red(), color.Green(), color.Blue());
}

/// Dots between the two pages.
void DrawFold(wxImage& sheet, bool across, int density)
{
    // At density 1 a sheet 116 wide gets its dots at x = 57 and y = 1, 3, 5 and so on; at density
    // 2 these numbers double, so that both bitmaps of a bundle look alike.
    const wxSize size = sheet.GetSize();
    const int length = across ? size.x : size.y;
    const int middle = (across ? size.y : size.x) / 2 - density;
    for (int at = density; at < length - density; at += 2 * density) {
        const wxPoint dot = across ? wxPoint(at, middle) : wxPoint(middle, at);
        Fill(sheet, wxRect(dot, wxSize(density, density)), wxColour(160, 160, 160));
    }
}

wxImage DrawSheet(BindingEdge edge, bool onePage, int density)
{
    const bool top = edge == BindingEdge::Top;
    const int first = top ? kSheetOfTop : kSheetOfSide;
    std::vector<wxImage> pages;
    // Two pages take 22 and 23, or 24 and 25 when bound at the top; a single page takes the first
    // number only.
    for (int number = first; number <= first + !onePage; ++number) {
        const Picture* picture = FindPicture(PictureSet::Booklet, number);
        pages.push_back(density == 1 ? PictureImage(picture) : SharpPictureImage(picture));
    }
    if (edge == BindingEdge::Right) std::reverse(pages.begin(), pages.end());

    const int margin = kSheetMargin * density;
    const wxSize cell = pages.front().GetSize() + 2 * wxSize(margin, margin);
    const wxSize step = top ? wxSize(0, cell.y) : wxSize(cell.x, 0);
    wxImage sheet(onePage ? cell : cell + step);
    Fill(sheet, wxRect(sheet.GetSize()), wxColour(85, 85, 85));
    // What stays dark of the first fill is the frame, one dot of the density wide.
    Fill(sheet, wxRect(sheet.GetSize()).Deflate(density), *wxWHITE);
    if (!onePage) DrawFold(sheet, top, density);
    wxPoint corner(margin, margin);
    for (const wxImage& page : pages) {
        sheet.Paste(page, corner.x, corner.y, wxIMAGE_ALPHA_BLEND_COMPOSE);
        corner += step;
    }
    return sheet;
}
}  // namespace

BookletPicture::BookletPicture(wxWindow* parent, double scale)
    : CNStaticBitmap(parent, wxID_ANY, wxNullBitmap), m_scale(scale)
{
}

void BookletPicture::ShowBooklet(const BookletType& type, bool cover)
{
    ShowPicture(PictureSet::Booklet2, GetTypePicture(type, cover));
    SetLabel(::GetName(type));
}

void BookletPicture::ShowGangUp(const GangUpForm& form)
{
    ShowPicture(PictureSet::Booklet, GetGangUpPicture(form));
}

void BookletPicture::ShowSheet(BindingEdge edge, bool onePage)
{
    // The sheet is drawn once for each density instead of being enlarged; m_scale plays no part
    // here.
    SetBundle(wxBitmapBundle::FromBitmaps(DrawSheet(edge, onePage, 1), DrawSheet(edge, onePage, 2)));
}

void BookletPicture::ShowPicture(PictureSet set, int number)
{
    SetBundle(m_scale == 1 ? GetBookletBundle(set, number) : ScaleBundle(set, number, m_scale));
}

void BookletPicture::SetBundle(const wxBitmapBundle& picture)
{
    // This has to be measured before SetBitmap, or the change of size would go unnoticed.
    const wxSize before = GetBestSize();
    SetBitmap(picture);
    if (GetBestSize() != before) LayoutAncestors(this);
}
