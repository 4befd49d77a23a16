/*
 * Lays out radio buttons in cells of equal size and draws the lines that make them look like tabs.
 * The constructor measures the buttons, fixes the cell size and stacks the cells; OnPaint repeats
 * the same arithmetic instead of asking the sizer, so the two must agree. The radio group alone
 * keeps the choice, and a change to it must be followed by Refresh, because the lines depend on
 * it.
 */
#include "JPUICustomRadios.h"

#include "jp/core/StrUtl.h"
#include "jp/platform/gtk/Look.h"

#include <wx/dcclient.h>
#include <wx/radiobut.h>

JPUICustomRadios::JPUICustomRadios(long session, wxWindow* parent, const Strings& labels,
                                   const wxSize& cellMargin, const String& keyword, const String& label,
                                   int flags, wxOrientation direction)
    : JPUIBaseControl(session, parent, keyword, label, (flags | UIFlag::NoLabel) & ~UIFlag::Icon),
      m_labels(labels),
      m_inRow(direction == wxHORIZONTAL)
{
    wxSize largest;
    for (const wxRadioButton* radio : CreateRadios(labels))
        largest.IncTo(radio->GetBestSize());
    // The open edge is the last pixel of a cell.
    m_cell = largest + cellMargin - (m_inRow ? wxSize(0, 1) : wxSize(1, 0));

    auto* cells = new wxBoxSizer(direction);
    for (wxRadioButton* radio : m_radios.GetButtons()) {
        auto* cell = new wxBoxSizer(wxHORIZONTAL);
        cell->SetMinSize(largest + cellMargin);
        cell->Add(radio, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, cellMargin.x / 2);
        cells->Add(cell);
    }
    GetSizer()->Add(cells);
    Bind(wxEVT_PAINT, &JPUICustomRadios::OnPaint, this);
}

void JPUICustomRadios::SetUISelection(long index)
{
    m_radios.SetSelection(static_cast<int>(index));
    Refresh();
}

void JPUICustomRadios::SetUISelection(const wxString& text)
{
    SetUISelection(long{StrUtl::FindString(m_labels, text)});
}

long JPUICustomRadios::GetUISelection()
{
    return m_radios.GetSelection();
}

void JPUICustomRadios::GetUISelection(wxString& text)
{
    const int index = m_radios.GetSelection();
    text = index == wxNOT_FOUND ? String() : m_labels[index];
}

bool JPUICustomRadios::EnableRadio(int index, bool enable)
{
    m_radios.EnableItem(index, enable);
    return GetRadioButton(index) != nullptr;
}

void JPUICustomRadios::OnRadioButton(wxCommandEvent& event)
{
    // A click changes the choice without passing through SetUISelection, so the lines are redrawn
    // here too.
    Refresh();
    event.Skip();
}

void JPUICustomRadios::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetPen(platform::LookColor(wxSYS_COLOUR_BTNSHADOW));
    // Reckoned as for a column; a row has the axes swapped.
    const auto turned = [this](int x, int y) { return m_inRow ? wxPoint(y, x) : wxPoint(x, y); };
    const wxPoint cell = turned(m_cell.x, m_cell.y);
    int top = 0;
    for (int index = 0; index < m_radios.GetCount(); ++index, top += cell.y) {
        // DrawLine leaves out its end point. With cells 30 high, the first edge covers 0 to 28,
        // and the line across at 29 runs to cell.x + 1 to take in the corner; the next cell starts
        // at 30.
        const int bottom = top + cell.y - 1;
        if (index != m_radios.GetSelection()) dc.DrawLine(turned(cell.x, top), turned(cell.x, bottom));
        dc.DrawLine(turned(0, bottom), turned(cell.x + 1, bottom));
    }
    dc.DrawLine(turned(cell.x, top), turned(cell.x, turned(GetClientSize().x, GetClientSize().y).y));
}
