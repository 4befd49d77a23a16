/*
 * Draws the list of the wizard's steps, with a mark and a title in each row. All of it follows
 * from m_step: rows before it are done, the row itself is current and bold, later ones are still
 * to do. Painting and accessibility share GetRowRect, so both agree on where a row lies.
 */
#include "JPUIBMRadios.h"

#include "jp/jobproperties/frame/booklet/pictures/BookletBitmaps.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"

#include <wx/dcclient.h>

namespace
{
/// The pictures of the marks.
enum Mark { kToDo, kCurrent, kDone };

constexpr int kRowGap = 8;

wxFont GetRowFont(bool current)
{
    return UIFontOfSize(kSubHeaderFontSize, current ? wxFONTWEIGHT_BOLD : wxFONTWEIGHT_NORMAL);
}
}  // namespace

JPUIBMRadios::JPUIBMRadios(long session, wxWindow* parent, Strings titles)
    : JPUIBase(session, parent), m_titles(std::move(titles))
{
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);
    m_container.DisableSelfFocus();
    Bind(wxEVT_PAINT, &JPUIBMRadios::OnPaint, this);
    // Needs the titles, and has to be set before GetRowRect is used, which takes the row height
    // from it.
    SetMinSize(DoGetBestClientSize());
}

void JPUIBMRadios::SetUISelection(long step)
{
    m_step = static_cast<int>(step);
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
}

accessibility::Item JPUIBMRadios::GetAccessibleItem(int row, int) const
{
    // A finished step is reported as checked, to match the mark that OnPaint draws for it.
    const unsigned states = row == m_step  ? accessibility::kSelected
                            : row < m_step ? accessibility::kChecked
                                           : 0u;
    return {accessibility::Role::ListItem, m_titles[row], states, GetRowRect(row)};
}

wxSize JPUIBMRadios::DoGetBestClientSize() const
{
    // Measured in bold, the font of the current row, so that the width suits whichever step is
    // current.
    const wxFont bold = GetRowFont(true);
    const wxSize mark = GetBookletBundle(PictureSet::Booklet2, kToDo).GetDefaultSize();
    wxSize text;
    for (const String& title : m_titles) {
        wxSize size;
        GetTextExtent(title, &size.x, &size.y, nullptr, nullptr, &bold);
        text.IncTo(size);
    }
    const int height = std::max(mark.y, text.y) + kRowGap;
    return {mark.x + Spacing::Related + text.x + Spacing::Tight, height * static_cast<int>(m_titles.size())};
}

wxRect JPUIBMRadios::GetRowRect(int row) const
{
    // Undoes the multiplication in DoGetBestClientSize: five rows of 24 give 120, and 120 / 5 is
    // 24 again. The list of titles must not be empty.
    const int height = GetMinSize().y / static_cast<int>(m_titles.size());
    return {0, row * height, GetClientSize().x, height};
}

void JPUIBMRadios::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetTextForeground(*wxBLACK);
    for (int row = 0; row < static_cast<int>(m_titles.size()); ++row) {
        const Mark mark = row == m_step ? kCurrent : row < m_step ? kDone : kToDo;
        dc.SetFont(GetRowFont(mark == kCurrent));
        wxRect place = GetRowRect(row);
        // The value of a Mark is the number of its picture in the set, so the order of the enum
        // matters.
        const wxBitmapBundle& picture = GetBookletBundle(PictureSet::Booklet2, mark);
        const wxSize size = picture.GetDefaultSize();
        dc.DrawBitmap(picture.GetBitmapFor(this), place.x, place.y + (place.height - size.y) / 2, true);
        place.x += size.x + Spacing::Related;
        dc.DrawLabel(m_titles[row], place, wxALIGN_CENTER_VERTICAL);
    }
}
