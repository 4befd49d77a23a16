#include "VYXStaticBitmapNew.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <wx/dcmemory.h>

namespace
{
constexpr int kSide = 36;
}

VYXStaticBitmapNew::VYXStaticBitmapNew(wxWindow* parent, int id, const wxBitmap& picture)
    : CNBitmapButtonBase(parent, id, picture, wxSize(kSide, kSide)), m_picture(picture)
{
    DrawStates();
}

void VYXStaticBitmapNew::DoSetSize(int x, int y, int width, int height, int flags)
{
    const int before = GetPosition().y;
    CNBitmapButtonBase::DoSetSize(x, y, width, height, flags);
    if (GetPosition().y != before) DrawStates();
}

void VYXStaticBitmapNew::DrawStates()
{
    SetHoverBitmap(Draw(true, 0));
    SetPressedBitmap(Draw(true, 1));
    SetBitmapLabel(Draw(false, 0));
}

wxBitmap VYXStaticBitmapNew::Draw(bool highlight, int shift) const
{
    const int top = GetPosition().y;
    wxBitmap result(kSide, kSide);
    wxMemoryDC dc(result);
    dc.SetBackground(GetBackgroundColour());
    dc.Clear();
    CUPaintDC::bitmapRepeat(&dc, SharedBitmaps::GetColorBitmap("toolbar"), {0, -top, kSide, kSide + top},
                            false, true);
    if (highlight) {
        dc.SetPen(*wxTRANSPARENT_PEN);
        dc.SetBrush(wxColour(51, 51, 51));
        dc.DrawRoundedRectangle(-2, -2, kSide + 4, kSide + 4, 11);
    }
    const wxPoint corner = wxRect(m_picture.GetSize()).CenterIn(wxSize(kSide, kSide)).GetPosition();
    dc.DrawBitmap(m_picture, corner + wxPoint(shift, shift), true);
    dc.SelectObject(wxNullBitmap);
    return result;
}
