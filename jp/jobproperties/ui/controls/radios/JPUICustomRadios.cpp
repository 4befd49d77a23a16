#include "JPUICustomRadios.h"

#include "jp/core/StrUtl.h"
#include "jp/platform/gtk/Look.h"

#include <wx/dcclient.h>
#include <wx/radiobut.h>

JPUICustomRadios::JPUICustomRadios(long session, wxWindow* parent, const Strings& labels,
                                   const wxSize& cellMargin, const String& keyword, const String& label,
                                   int flags)
    : JPUIBaseControl(session, parent, keyword, label, (flags | UIFlag::NoLabel) & ~UIFlag::Icon),
      m_labels(labels)
{
    wxSize largest;
    for (const wxRadioButton* radio : CreateRadios(labels))
        largest.IncTo(radio->GetBestSize());
    // The right edge is the last pixel of the column.
    m_cell = largest + cellMargin - wxSize(1, 0);

    auto* column = new wxBoxSizer(wxVERTICAL);
    for (wxRadioButton* radio : m_radios.GetButtons()) {
        auto* cell = new wxBoxSizer(wxHORIZONTAL);
        cell->SetMinSize(largest + cellMargin);
        cell->Add(radio, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, cellMargin.x / 2);
        column->Add(cell);
    }
    GetSizer()->Add(column);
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
    Refresh();
    event.Skip();
}

void JPUICustomRadios::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetPen(platform::LookColour(wxSYS_COLOUR_BTNSHADOW));
    int top = 0;
    for (int index = 0; index < m_radios.GetCount(); ++index, top += m_cell.y) {
        const int bottom = top + m_cell.y - 1;
        if (index != m_radios.GetSelection()) dc.DrawLine(m_cell.x, top, m_cell.x, bottom);
        dc.DrawLine(0, bottom, m_cell.x + 1, bottom);
    }
    dc.DrawLine(m_cell.x, top, m_cell.x, GetClientSize().y);
}
