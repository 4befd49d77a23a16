/*
 * Draws three cells and reports a pick, but changes nothing itself: Press calls the callback, and
 * the look stays until Show brings a new one. A cell's index is also the value of its BindingEdge,
 * so the captions and the enum must keep the same order. GetAccessibleItem supplies caption,
 * rectangle and disabled state to the drawing too, so what is announced and what is seen agree.
 */
#include "BindingCells.h"

#include "BookletBitmaps.h"
#include "PictureNumbers.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"

#include <wx/dc.h>

namespace
{
constexpr int kCellSize = 135;
constexpr int kCellGap = 20;
constexpr int kPicturePadding = 10;
constexpr int kCaptionGap = 3;
constexpr int kCornerRadius = 6;

const wxColour kChosenCell(211, 230, 248);
const wxColour kHoveredCell(228, 234, 241);
const wxColour kPlainCell(240, 242, 245);
const wxColour kPlainOutline(176, 182, 190);

constexpr const wchar_t* kCaptions[] = {Localizable(L"Left"), Localizable(L"Top"), Localizable(L"Right")};

// Cells lie 155 apart: cell 2 starts at 310 and its last pixel column is 444.
wxRect GetCellRect(int cell)
{
    return {cell * (kCellSize + kCellGap), 0, kCellSize, kCellSize};
}
}  // namespace

BindingCells::BindingCells(wxWindow* parent, std::function<void(BindingEdge)> choose)
    : DrawnParts(parent, UILanguageManager::Localize(L"Binding")), m_choose(std::move(choose))
{
}

void BindingCells::Show(const Look& look)
{
    m_look = look;
    // Without a common selection the current cell stays where it was.
    if (look.selected) SetCurrent(static_cast<int>(*look.selected));
    PartsChanged();
}

wxSize BindingCells::DoGetBestSize() const
{
    // GetRight is the last column inside the rectangle, hence the 1: 444 + 1 = 445 wide. The
    // height is 138 plus one line of text.
    return {GetCellRect(2).GetRight() + 1, kCellSize + kCaptionGap + GetCharHeight()};
}

accessibility::Item BindingCells::GetAccessibleItem(int cell, int) const
{
    const auto edge = static_cast<BindingEdge>(cell);
    unsigned states = 0;
    if (m_look.selected == edge) states |= accessibility::kChecked;
    // With an empty list of offered edges all three cells are disabled.
    if (!AnyOf(m_look.offered, [edge](BindingEdge other) { return other == edge; }))
        states |= accessibility::kDisabled;
    return {accessibility::Role::RadioButton, UILanguageManager::Localize(kCaptions[cell]), states,
            GetCellRect(cell)};
}

void BindingCells::Press(int cell)
{
    // An empty selection differs from each edge, so while jobs differ any pick is reported;
    // picking the selected edge again is not.
    if (const auto edge = static_cast<BindingEdge>(cell); m_look.selected != edge) m_choose(edge);
}

void BindingCells::Draw(wxDC& dc)
{
    for (int cell = 0; cell < GetAccessibleRowCount(); ++cell)
        DrawCell(dc, cell);
}

void BindingCells::DrawCell(wxDC& dc, int cell) const
{
    const auto edge = static_cast<BindingEdge>(cell);
    const accessibility::Item item = GetAccessibleItem(cell, 0);
    const wxRect& rect = item.rect;
    const bool chosen = m_look.selected == edge;
    dc.SetPen(chosen ? wxPen(kBookletBlue, 2) : wxPen(kPlainOutline));
    // The chosen colour wins over the hover colour.
    dc.SetBrush(chosen ? kChosenCell : cell == GetHovered() ? kHoveredCell : kPlainCell);
    // Drawn one pixel inside, which leaves room for the outline of width 2 within the cell.
    dc.DrawRoundedRectangle(wxRect(rect).Deflate(1), kCornerRadius);

    const int number = GetTypePicture({m_look.kind, edge}, m_look.cover);
    wxBitmap picture = GetBookletBundle(PictureSet::Booklet2, number).GetBitmapFor(this);
    // The item's state covers edges that are not offered; IsEnabled covers the control as a whole.
    const bool disabled = !IsEnabled() || (item.states & accessibility::kDisabled);
    if (disabled) picture = picture.ConvertToDisabled();
    dc.DrawBitmap(picture, rect.GetPosition() + wxPoint(kPicturePadding, kPicturePadding), true);

    dc.SetTextForeground(disabled ? wxColour(150, 150, 150) : *wxBLACK);
    // Starts at 134 + 1 + 3 = 138, just where the best size leaves room for the text.
    const wxRect below(rect.x, rect.GetBottom() + 1 + kCaptionGap, rect.width, GetCharHeight());
    dc.DrawLabel(item.text, below, wxALIGN_CENTER);
}
