// A strip of thumbnails with titles that scrolls sideways. However long it is, it holds only the pictures
// near those in sight; it asks the derived class for each that it lacks, and never waits for one.
#pragma once

#include "jp/jobproperties/specialview/preview/pages/LayoutInfo.h"
#include "toolkit/accessibility/Accessible.h"

#include <map>

#include <wx/bitmap.h>
#include <wx/scrolwin.h>

class UIBitmaps : public wxScrolledCanvas, public accessibility::Items
{
public:
    /// The height of the tallest picture.
    static constexpr int kBitmapHeight = 260;

    explicit UIBitmaps(wxWindow* parent);

    const ItemRange& GetVisibleItems() const { return m_visible; }
    /// By item.
    const std::map<int, wxBitmap>& GetBitmaps() const { return m_bitmaps; }

    int GetAccessibleRowCount() const override { return m_layout.GetCount(); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;

    void ScrollWindow(int dx, int dy, const wxRect* rect) override;

protected:
    void SetItems(LayoutInfo layout);
    /// The answer to a request; dropped when the item has left the buffer meanwhile.
    void BitmapCallback(int item, const wxBitmap& bitmap);

    virtual wxString GetBitmapTitle(int item) const = 0;
    /// The most urgent first, in place of all that were asked for before.
    virtual void RequestBitmaps(const std::vector<int>& items) = 0;

private:
    int GetViewLeft() const;
    /// Of picture and title, in the window's coordinates.
    wxRect GetBitmapRect(int item) const;
    void UpdateView();
    void ScrollBy(int pixels);
    void DrawItem(wxDC& dc, int item) const;
    void OnPaint(wxPaintEvent& event);
    void OnKeyDown(wxKeyEvent& event);

    LayoutInfo m_layout;
    ItemRange m_visible;
    BufferInfo m_buffer;
    std::map<int, wxBitmap> m_bitmaps;
};
