/*
 * Draws a sheet of paper scaled to the window with the watermark's text on it, and lets the user
 * move or turn the text with the mouse. Painting and hit-testing share one geometry: GetScale and
 * GetPageRect fit the sheet, and FromText maps a point of the turned text to the window. A press
 * stores the starting state, each move works out a new offset or angle, and Place writes it into
 * the owner's record, redraws and calls the owner back. Methods that read the record need HasText,
 * or at least a watermark that is set, beforehand.
 */
#include "JPWMPreview.h"

#include "WatermarkValues.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/platform/gtk/Look.h"
#include "toolkit/accessibility/Accessible.h"

#include <algorithm>
#include <cmath>

#include <wx/dcclient.h>
#include <wx/math.h>

namespace
{
/// A small text can still be grabbed.
constexpr double kLeastReach = 4;
/// Of the font, in pixels: the record may come from a host.
constexpr double kLargestText = 2000;

int Round(double value)
{
    return static_cast<int>(std::lround(value));
}

/// The printer's fonts are named as in PostScript: "Times-BoldItalic".
wxString GetFamily(const wxString& fontName)
{
    // "Times-BoldItalic" becomes "Times", and "ArialRegular" becomes "Arial". A name that starts
    // with "Regular" isn't cut, and one that starts with a hyphen would leave no family, so it is
    // returned whole.
    wxString family = fontName.BeforeFirst(L'-');
    if (const int style = family.Find(L"Regular"); style > 0) family.Truncate(style);
    if (family.empty()) return fontName;
    return family == L"Courier" ? family + L" New" : family;
}
}  // namespace

JPWMPreview::JPWMPreview(const QZControlInfo& model, wxWindow* parent, const wxSize& size, bool centerd)
    : wxWindow(parent, wxID_ANY, wxDefaultPosition, size, wxFULL_REPAINT_ON_RESIZE),
      m_model(model),
      m_bCenterd(centerd),
      m_paper(watermark::GetPreviewPaperSize(model))
{
    SetMinSize(size);
    accessibility::Expose(this, accessibility::Role::Image);
    accessibility::SetName(this, UILanguageManager::Localize(L"Preview"));
    Bind(wxEVT_PAINT, &JPWMPreview::OnPaint, this);
    Bind(wxEVT_LEFT_DOWN, &JPWMPreview::OnMouseDown, this);
    Bind(wxEVT_MOTION, &JPWMPreview::OnMouseMove, this);
    Bind(wxEVT_LEFT_UP, &JPWMPreview::OnMouseUp, this);
    // When the capture is lost, the drag ends where it stands, without the return to the start
    // that OnMouseUp may make.
    Bind(wxEVT_MOUSE_CAPTURE_LOST, [this](wxMouseCaptureLostEvent&) { m_dragged = Part::None; });
}

void JPWMPreview::SetWatermark(QZWatermark* watermark, std::function<void()> onDrag)
{
    // Setting the same record again, as an owner may do from its callback, doesn't interrupt a
    // running drag. Without onDrag the preview is for display, since GetPartAt then finds no part
    // to grab.
    if (watermark != m_pWatermark) m_dragged = Part::None;
    m_pWatermark = watermark;
    m_onDrag = std::move(onDrag);
    UpdatePreview();
}

void JPWMPreview::UpdatePreview()
{
    m_paper = watermark::GetPreviewPaperSize(m_model);
    SetToolTip(HasText() ? GetSummary() : wxString());
    Refresh();
}

// ---------------------------------------------------------------------- Where things are

double JPWMPreview::GetScale() const
{
    // A scale of 0 means that there is no paper; HasText is false then, which keeps MoveWatermark
    // from dividing by it.
    if (m_paper.x == 0) return 0;
    const wxSize room = GetClientSize();
    // Pixels per point, as the paper is measured in hundredths of a point. A sheet of 61200 by
    // 79200 in a window of 220 by 220 gives 0.359 and 0.278; the smaller one makes the whole sheet
    // fit, at 170 by 220 pixels.
    return std::min(100.0 * room.x / m_paper.x, 100.0 * room.y / m_paper.y);
}

wxRect JPWMPreview::GetPageRect() const
{
    const wxRect page(0, 0, Round(m_paper.x * GetScale() / 100), Round(m_paper.y * GetScale() / 100));
    return m_bCenterd ? page.CenterIn(GetClientRect()) : page;
}

bool JPWMPreview::HasText() const
{
    return m_pWatermark && !m_pWatermark->m_text.empty() && GetScale() > 0;
}

wxFont JPWMPreview::GetTextFont() const
{
    const wxString& name = m_pWatermark->m_fontName;
    const double pixels = std::clamp(m_pWatermark->m_fontSize * GetScale(), 1.0, kLargestText);
    // The face name has lost its style in GetFamily, so bold and italic are taken from the full
    // name as well as from the record's flags.
    return wxFontInfo(platform::FontPoints(pixels))
        .FaceName(GetFamily(name))
        .Bold(m_pWatermark->m_bold || name.Contains(L"Bold"))
        .Italic(m_pWatermark->m_italic || name.Lower().Contains(L"italic") || name.Contains(L"Oblique"));
}

wxSize JPWMPreview::GetTextSize() const
{
    const wxFont font = GetTextFont();
    wxSize size;
    GetTextExtent(m_pWatermark->m_text, &size.x, &size.y, nullptr, nullptr, &font);
    return size;
}

wxPoint2DDouble JPWMPreview::FromText(double along, double down) const
{
    const wxRect page = GetPageRect();
    const wxPoint offset = watermark::GetOffset(*m_pWatermark);
    const double angle = wxDegToRad(m_pWatermark->m_angle);
    // The origin is the middle of the text. Offsets and angles count upwards and counterclockwise
    // while the window's y grows downwards, hence the minus signs. At 90 degrees, 10 along the
    // text is 10 pixels up, and 10 down from it is 10 pixels to the right.
    return {page.x + page.width / 2.0 + offset.x * GetScale() / 100 + along * std::cos(angle) +
                down * std::sin(angle),
            page.y + page.height / 2.0 - offset.y * GetScale() / 100 - along * std::sin(angle) +
                down * std::cos(angle)};
}

JPWMPreview::Part JPWMPreview::GetPartAt(const wxPoint& point) const
{
    if (!m_onDrag || !HasText() || !GetPageRect().Contains(point)) return Part::None;
    const wxPoint2DDouble middle = FromText(0, 0);
    const wxPoint2DDouble fromMiddle = wxPoint2DDouble(point) - middle;
    // The differences are unit vectors along and across the text, so the products give the mouse's
    // place as if the text were not turned. At 90 degrees, a point 10 pixels above the middle has
    // along = 10 and down = 0.
    const double along = fromMiddle.GetDotProduct(FromText(1, 0) - middle);
    const double down = fromMiddle.GetDotProduct(FromText(0, 1) - middle);

    const wxSize text = GetTextSize();
    const auto isWithin = [](double distance, double reach) {
        return std::abs(distance) <= std::max(reach, kLeastReach);
    };
    if (!isWithin(along, text.x / 2.0) || !isWithin(down, text.y / 2.0)) return Part::None;
    // The inner half of the text moves it and the outer quarters turn it: with a width of 80, up
    // to 20 pixels from the middle move, and 20 to 40 turn. Where the printer can't place the
    // watermark, the whole text turns it.
    if (m_model.IsWatermarkPositionSupported() && isWithin(along, text.x / 4.0)) return Part::Middle;
    return along <= 0 ? Part::LeftEnd : Part::RightEnd;
}

/// Some point of the line through the middle of the text lies on the page.
bool JPWMPreview::ReachesPage() const
{
    const wxRect page = GetPageRect();
    const int half = GetTextSize().x / 2;
    for (int along = -half; along <= half; ++along) {
        const wxPoint2DDouble point = FromText(along, 0);
        if (page.Contains(Round(point.m_x), Round(point.m_y))) return true;
    }
    return false;
}

// ---------------------------------------------------------------------- Drawing

wxColour JPWMPreview::GetFontColor() const
{
    if (m_pWatermark->m_specialToner) return {220, 220, 220};
    long color = m_pWatermark->m_color;
    // The multiplication copies the gray level into all three channels: 0x80 becomes 0x808080.
    if (!m_model.IsWatermarkColorSupported()) color = CJPUtility::RGBtoGrayScale(color) * 0x010101;
    const auto channel = [color](int shift) { return static_cast<unsigned char>(color >> shift); };
    return {channel(16), channel(8), channel(0)};
}

void JPWMPreview::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    const wxRect page = GetPageRect();
    if (page.IsEmpty()) return;
    dc.SetPen(platform::LookColor(wxSYS_COLOUR_BTNSHADOW));
    dc.SetBrush(*wxWHITE_BRUSH);
    dc.DrawRectangle(page);
    if (!HasText()) return;

    // Text that runs over the edge is cut off just inside the sheet's border.
    const wxDCClipper onPage(dc, page.Deflate(1, 1));
    const wxSize text = GetTextSize();
    // DrawRotatedText turns the text around its upper left corner, so that corner has to be mapped
    // first for the middle to stay in place.
    const wxPoint2DDouble corner = FromText(-text.x / 2.0, -text.y / 2.0);
    dc.SetFont(GetTextFont());
    dc.SetTextForeground(GetFontColor());
    dc.DrawRotatedText(m_pWatermark->m_text, Round(corner.m_x), Round(corner.m_y), m_pWatermark->m_angle);
}

wxString JPWMPreview::GetSummary() const
{
    const QZWatermark& mark = *m_pWatermark;
    wxArrayString names;
    wxArrayString values;
    const auto add = [&](const wchar_t* name, const wxString& value) {
        names.Add(UILanguageManager::Localize(name) + UILanguageManager::Localize(L":") + L" ");
        values.Add(value);
    };
    add(Localizable(L"Font"), mark.m_fontName);
    add(Localizable(L"Size"), StrFmt::GetTxt(mark.m_fontSize));
    // The mask keeps the index within 0 to 3, whatever style the record yields.
    if (!m_model.IsWatermarkPositionSupported())
        add(Localizable(L"Style"), watermark::GetStyleNames()[mark.GetFontStyle() & 3]);
    add(Localizable(L"Angle"), StrFmt::GetTxt(mark.m_angle));
    if (m_model.IsWatermarkColorSupported()) {
        add(Localizable(L"Red"), StrFmt::GetTxt(mark.m_color >> 16 & 0xFF));
        add(Localizable(L"Green"), StrFmt::GetTxt(mark.m_color >> 8 & 0xFF));
        add(Localizable(L"Blue"), StrFmt::GetTxt(mark.m_color & 0xFF));
    } else {
        add(Localizable(L"Darkness"), StrFmt::GetTxt(watermark::GetDarkness(mark.m_color)) + L"%");
    }
    if (m_model.IsWatermarkPositionSupported()) {
        const wxPoint offset = watermark::GetOffset(mark);
        const auto length = [this](int hundredths) {
            return StrFmt::GetTxt(CUnitConvert::ConvertUnits(hundredths, L"Point", m_model.GetDefaultUnit()) /
                                  100.0);
        };
        add(Localizable(L"Position"), offset == wxPoint()
                                          ? UILanguageManager::Localize(L"Automatically center")
                                          : L"x: " + length(offset.x) + L"; y: " + length(offset.y) + L" " +
                                                watermark::GetUnitName(m_model));
    }
    return UIText::MakeToolTipString(this, names, values);
}

// ---------------------------------------------------------------------- Dragging

void JPWMPreview::OnMouseDown(wxMouseEvent& event)
{
    m_dragged = GetPartAt(event.GetPosition());
    if (m_dragged == Part::None) return;
    m_pressPoint = event.GetPosition();
    m_startOffset = watermark::GetOffset(*m_pWatermark);
    m_nStartAngle = m_pWatermark->m_angle;
    // With the mouse captured, the drag goes on outside the window and its end is still noticed.
    if (!HasCapture()) CaptureMouse();
}

void JPWMPreview::OnMouseMove(wxMouseEvent& event)
{
    // If the text disappears during a drag, the move is treated as mere hovering, since there is
    // no text to move or turn.
    if (m_dragged == Part::None || !HasText())
        SetCursor(GetPartAt(event.GetPosition()) == Part::None ? wxNullCursor : wxCursor(wxCURSOR_HAND));
    else if (m_dragged == Part::Middle)
        MoveWatermark(event.GetPosition());
    else
        SpinWatermark(event.GetPosition());
}

void JPWMPreview::OnMouseUp(wxMouseEvent&)
{
    // m_dragged is cleared before Place runs, so the owner's callback finds the drag already
    // ended.
    if (HasCapture()) ReleaseMouse();
    // Off the page it could never be grabbed again.
    if (std::exchange(m_dragged, Part::None) != Part::None && HasText() && !ReachesPage())
        Place(m_startOffset, m_nStartAngle);
}

void JPWMPreview::MoveWatermark(const wxPoint& point)
{
    // Measured from the point of the press and not from the last move, so rounding errors don't
    // add up. At 0.278 pixels per point, 10 pixels to the right are about 3600, or 36 points.
    const wxPoint moved = point - m_pressPoint;
    Place(m_startOffset + wxPoint(Round(moved.x * 100 / GetScale()), Round(-moved.y * 100 / GetScale())),
          m_pWatermark->m_angle);
}

void JPWMPreview::SpinWatermark(const wxPoint& point)
{
    wxPoint2DDouble towards = wxPoint2DDouble(point) - FromText(0, 0);
    // The left end points away from the text's direction, so it is mirrored. The right end pulled
    // 10 right and 10 up gives 45 degrees, and so does the left end pulled 10 left and 10 down.
    if (m_dragged == Part::LeftEnd) towards = -towards;
    const int angle = Round(wxRadToDeg(std::atan2(-towards.m_y, towards.m_x)));
    Place(watermark::GetOffset(*m_pWatermark),
          std::clamp(angle, -watermark::kSteepestAngle, watermark::kSteepestAngle));
}

void JPWMPreview::Place(const wxPoint& offset, int angle)
{
    // Small moves often round to the same values; leaving here spares a redraw and a call to the
    // owner.
    if (offset == watermark::GetOffset(*m_pWatermark) && angle == m_pWatermark->m_angle) return;
    watermark::SetOffset(*m_pWatermark, offset);
    m_pWatermark->m_angle = angle;
    UpdatePreview();
    // A copy: the owner may set another meanwhile.
    if (const auto onDrag = m_onDrag) onDrag();
}
