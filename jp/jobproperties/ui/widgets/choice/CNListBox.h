// A list of texts with gray entries, rules and colored backgrounds: by itself, or as the open list of a
// drop-down. Only the visible rows cost anything. The user's choice sends wxEVT_LISTBOX; setters send
// nothing.
#pragma once

#include "ListEntries.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/vlbox.h>

class CNListBox : public wxVListBox, public accessibility::Items
{
public:
    CNListBox(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
              const wxSize& size = wxDefaultSize, long style = wxBORDER_SIMPLE);

    /// Replaces the entries; the selection (-1: none) is scrolled into view.
    void Init(ListEntries items, int selection);
    void AppendItem(const wxString& text);

    int GetCount() const { return static_cast<int>(m_vItems.size()); }
    /// Empty outside the list.
    wxString GetString(int index) const;
    /// Letter case counts. -1 when there is none.
    int FindString(const wxString& text) const { return FindEntry(m_vItems, text); }
    /// An index outside the list selects nothing.
    void SetSelection(int index);

    void EnableItem(int index, bool enable);
    /// True outside the list.
    bool ItemEnabled(int index) const;
    void SetItemBackColor(int index, const wxColour& color);
    /// The text color of the disabled entries, in place of the look's gray.
    void SetDisabledColor(const wxColour& color) { m_disabledColor = color; }

    /// For a list within a CNPopup: the selection follows the pointer, and a click accepts the pop-up.
    void SetCloseOnClick(bool close) { m_bCloseOnClick = close; }
    /// The next letters belong to a word that was begun elsewhere.
    void ContinueTyping(const ListKeys& keys) { m_keys = keys; }
    int GetItemHeight() const { return m_itemHeight; }
    /// The size that shows every text whole and at most this many rows.
    wxSize GetSizeForRows(int maxRows) const;

    bool SetFont(const wxFont& font) override;

    int GetAccessibleRowCount() const override { return GetCount(); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    wxString GetAccessibleRowNote(int row) const override { return m_vItems[row].GetAccessibleNote(); }
    std::pair<int, int> GetAccessibleVisibleRows() const override;
    int GetAccessibleCurrentRow() const override { return GetSelection(); }
    bool PressAccessibleItem(int row, int column) override;

protected:
    wxSize DoGetBestClientSize() const override;

private:
    void OnDrawItem(wxDC& dc, const wxRect& rect, size_t index) const override;
    void OnDrawBackground(wxDC& dc, const wxRect& rect, size_t index) const override;
    wxCoord OnMeasureItem(size_t index) const override;

    bool Has(int index) const { return index >= 0 && index < GetCount(); }
    int SelectableAt(const wxPoint& point) const;
    void Choose(int index);
    void AcceptPopup();
    void OnKeyDown(wxKeyEvent& event);
    void OnChar(wxKeyEvent& event);
    void OnMouse(wxMouseEvent& event);

    ListEntries m_vItems;
    ListKeys m_keys;
    wxColour m_disabledColor;
    int m_itemHeight = 0;
    /// The same for all, so that the texts stand in one column.
    int m_pictureRoom = 0;
    bool m_bCloseOnClick = false;
};
