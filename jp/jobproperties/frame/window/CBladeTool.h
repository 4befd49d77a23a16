// The group bar: a dark column with a picture and a name for each group. It switches no page itself; it asks
// its owner, who then tells it which tool is the selected one. It is one stop for Tab; the arrow keys, Home
// and End move within it.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <array>
#include <functional>
#include <vector>

#include <wx/bitmap.h>
#include <wx/scrolwin.h>

/// One tool of the bar.
struct QZTabMenuButton {
    /// `iconId` is the id of a group's picture.
    QZTabMenuButton(int iconId, const wxString& label, wxUniChar hotKey = 0);

    /// Read from the skin when it is first drawn; the null bitmap when its file is missing.
    const wxBitmap& GetBitmap(bool selected, bool hover) const;

    int m_iconId;
    wxString m_label;
    wxUniChar m_hotKey;

private:
    mutable std::array<wxBitmap, 4> m_bitmaps;
};

class CBladeTool : public wxScrolledCanvas, public accessibility::Items
{
public:
    /// `choose` gets the position of the tool that the user wants. With `expandTool`, a tool above the others
    /// hides and shows the names.
    CBladeTool(wxWindow* parent, std::function<void(int)> choose, bool expandTool = false);

    void AddTool(QZTabMenuButton tool);
    int GetToolCount() const { return static_cast<int>(m_tools.size()); }
    void SelectTool(int index);
    /// -1 before the first.
    int GetSelectedTool() const { return m_selected; }
    /// The tool that has the key, in either letter case, or -1.
    int FindHotKey(wxUniChar key) const;
    /// False when no tool has it.
    bool ProcessHotKey(wxUniChar key);
    void ShowTitles(bool show);

    int GetAccessibleRowCount() const override { return GetToolCount() + GetFirstRow(); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    int GetAccessibleCurrentRow() const override { return m_selected < 0 ? -1 : m_selected + GetFirstRow(); }
    bool PressAccessibleItem(int row, int column) override;

protected:
    wxSize DoGetBestSize() const override;

private:
    /// The row of the first group.
    int GetFirstRow() const { return m_bExpandTool ? 1 : 0; }
    const QZTabMenuButton& GetRowTool(int row) const;
    /// In client coordinates.
    wxRect GetRowRect(int row) const;
    /// -1 below the last row.
    int HitTest(const wxPoint& point) const;
    void DrawRow(wxDC& dc, int row) const;
    void SetHover(int row);

    void OnPaint(wxPaintEvent&);
    void OnKeyDown(wxKeyEvent& event);

    const std::function<void(int)> m_choose;
    const bool m_bExpandTool;
    const QZTabMenuButton m_collapse;
    const QZTabMenuButton m_expand;
    std::vector<QZTabMenuButton> m_tools;
    int m_selected = -1;
    int m_hoverRow = -1;
    bool m_showTitles = true;
};
