/*
 * Lines up headings and rows by giving both the same column widths. The constructor settles
 * m_widths from the headings, and CreateRow then builds the heading row and each later row from
 * places of those widths. The rows sit in the sizer of a scrolled area, and the sizer that AddRow
 * returns is what RemoveRow needs to find the row again. Adding and removing do not lay anything
 * out, so the caller has to finish with FitRows.
 */
#include "MappingTable.h"

#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"

#include <wx/settings.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/statline.h>
#include <wx/stattext.h>

namespace
{
constexpr int kRowHeight = 30;

/// Like the table around it: on the way of the Tab key, but never a stop itself.
class RowArea : public wxScrolledWindow
{
public:
    explicit RowArea(wxWindow* parent)
        : wxScrolledWindow(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxVSCROLL | wxTAB_TRAVERSAL)
    {
        m_container.DisableSelfFocus();
    }
    bool AcceptsFocusFromKeyboard() const override { return true; }
};
}  // namespace

MappingTable::MappingTable(wxWindow* parent, const std::vector<Column>& columns, int rowsShown)
    : wxPanel(parent)
{
    m_container.DisableSelfFocus();
    std::vector<wxWindow*> headings;
    for (const Column& column : columns) {
        wxWindow* heading = nullptr;
        if (column.arrow)
            heading = new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetNamedBitmap("mapping_arrow"));
        else if (!column.heading.empty())
            heading = UIText::CreateStaticUI(this, column.heading);
        headings.push_back(heading);
        // CreateRow reads these widths, so all must be known before the heading row is made. A
        // column of 120 whose heading needs 140 becomes 140 wide. Cells are not measured: one
        // wider than its column would push the rest of its own row out of line.
        m_widths.push_back(std::max(column.width, heading ? heading->GetBestSize().x : 0));
    }
    wxSizer* headingRow = CreateRow(headings);

    m_pArea = new RowArea(this);
    m_pArea->SetScrollRate(0, UIContainer_X::kScrollStep);
    m_pArea->SetSizer(new wxBoxSizer(wxVERTICAL));
    // The room for the scroll bar is added so that it does not cover the end of the rows. Ten rows
    // shown make a height of 300.
    m_pArea->SetMinSize({headingRow->GetMinSize().x + wxSystemSettings::GetMetric(wxSYS_VSCROLL_X, this),
                         rowsShown * kRowHeight});

    auto* all = new wxBoxSizer(wxVERTICAL);
    all->Add(new wxStaticLine(this), 0, wxEXPAND);
    all->Add(headingRow);
    all->Add(new wxStaticLine(this), 0, wxEXPAND);
    all->Add(m_pArea, 1, wxEXPAND | wxTOP | wxBOTTOM, Spacing::Related);
    all->Add(new wxStaticLine(this), 0, wxEXPAND);
    SetSizer(all);
}

wxSizer* MappingTable::CreateRow(const std::vector<wxWindow*>& cells) const
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    for (size_t column = 0; column < cells.size(); ++column) {
        auto* place = new wxBoxSizer(wxHORIZONTAL);
        place->SetMinSize(m_widths[column], kRowHeight);
        // A sizer without anything shown in it takes no room.
        place->AddSpacer(0);
        if (cells[column]) place->Add(cells[column], 0, wxALIGN_CENTER_VERTICAL);
        row->Add(place, 0, wxEXPAND | wxRIGHT, Spacing::Controls);
    }
    return row;
}

wxSizer* MappingTable::AddRow(const std::vector<wxWindow*>& cells)
{
    wxSizer* row = CreateRow(cells);
    m_pArea->GetSizer()->Add(row);
    return row;
}

void MappingTable::RemoveRow(wxSizer* row)
{
    // The cells go first, because Remove deletes the row's sizer itself. The caller's pointer is
    // invalid from then on.
    row->Clear(true);
    m_pArea->GetSizer()->Remove(row);
}

void MappingTable::RemoveAllRows()
{
    m_pArea->GetSizer()->Clear(true);
}

void MappingTable::FitRows()
{
    // Takes the scrolling range from what the sizer now needs; the visible size of the area stays
    // as it is.
    m_pArea->FitInside();
    m_pArea->Layout();
}

void MappingTable::GoTo(wxWindow* cell)
{
    UIBase_X::MakeVisible(m_pArea, cell);
    cell->SetFocus();
}

wxWindow* MappingTable::CreateTitle(wxWindow* parent, const wxString& text)
{
    wxStaticText* title = UIText::CreateStaticUI(parent, text);
    title->SetFont(title->GetFont().Bold());
    return title;
}
