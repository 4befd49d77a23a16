// A window of thumbnails with titles: a strip that scrolls sideways, or rows of pages, sheets or spreads in
// groups that collapse. However long the list is, it holds only the pictures near those in sight; it asks the
// derived class for each that it lacks, and never waits for one.
//
// It scrolls and draws. Selecting, and what a click does, are the derived class's, which has the hit test and
// the hooks for that. Points and rectangles are in the window's coordinates.
#pragma once

#include "jp/jobproperties/specialview/preview/layout/BufferInfo.h"
#include "jp/jobproperties/specialview/preview/layout/LayoutInfo.h"
#include "toolkit/accessibility/Accessible.h"

#include <map>

#include <wx/bitmap.h>
#include <wx/scrolwin.h>

class BitmapInfo;

/// What a row has room for.
struct UIInfo {
    /// Of the tallest picture.
    int bitmapHeight = 110;
    bool showTitle = true;
    bool showMediaName = false;
};

class UIBitmaps : public wxScrolledCanvas, public accessibility::Items
{
public:
    UIBitmaps(wxWindow* parent, wxOrientation orientation, const UIInfo& rows);

    /// Sheets and spreads need the vertical orientation and GetSheetInfo.
    void SetView(ThumbnailView view);
    void ExpandGroup(int group, bool expand);
    /// Forgets all pictures, and expands or collapses all groups.
    void Reset(bool expanded = true);

    const LayoutInfo& GetLayout() const { return m_layout; }
    IndexRange GetVisibleItems() const;
    /// Those that are held, by item.
    const std::map<int, wxBitmap>& GetBitmaps() const { return m_bitmaps; }
    /// Of the picture alone; empty for an item that is not shown.
    wxRect GetBitmapRect(int item) const;
    wxRect GetHeaderRect(int group) const { return ToClient(m_layout.GetHeaderRect(group)); }
    MouseInfo GetMouseInfo(const wxPoint& point, const wxSize& headerButton = {}) const;

    int GetAccessibleRowCount() const override;
    accessibility::Item GetAccessibleItem(int row, int column) const override;

    void ScrollWindow(int dx, int dy, const wxRect* rect) override;

protected:
    /// They are asked for as long as the window handles events.
    void SetItems(const BitmapInfo& items);
    /// After the list has gained or lost this item. The others keep their pictures.
    void InsertBitmap(int item) { Renumber(item, 1); }
    void DeleteBitmap(int item);
    /// They are asked for again with the next layout.
    void ForgetBitmaps() { m_bitmaps.clear(); }
    /// After the groups or the sheets have changed. A new group is expanded.
    void LayoutBitmaps();
    /// The answer to a request; dropped when the item has left the buffer meanwhile.
    void BitmapCallback(int item, const wxBitmap& bitmap);

    // What is shown.
    /// The most urgent first, in place of all that were asked for before.
    virtual void RequestBitmaps(const std::vector<int>& items) = 0;
    /// The picture that is held, or the null bitmap.
    virtual wxBitmap GetBitmapFromGroup(int item) const;
    virtual wxString GetBitmapTitle(int item) const { return std::to_string(item + 1); }
    virtual wxString GetBitmapMediaName(int /*item*/) const { return {}; }
    virtual bool IsBitmapSelected(int /*item*/) const { return false; }
    virtual wxBitmap GetSelectedBitmap(int /*item*/, const wxBitmap& picture) const { return picture; }
    /// A part of the picture that the hit test tells apart; its position is the distance from the top right.
    virtual wxRect GetBitmapExtraRect(int /*item*/) const { return {}; }

    // How it is arranged (see LayoutPlan).
    virtual std::vector<int> GetGroupStarts() const { return {}; }
    virtual std::vector<SheetInfo> GetSheetInfo() const { return {}; }
    virtual bool GetDuplex() const { return false; }
    /// Draws the item aside, as for making room during a drag; the hit test keeps to its place.
    virtual int GetXOff(int /*row*/, int /*item*/) const { return 0; }

    // What is drawn around the pictures.
    /// `view` is the part of the layout that is in sight.
    virtual void DrawBackground(wxDC& /*dc*/, const wxRect& /*view*/) const {}
    virtual void DrawGroupHeaders(wxDC& /*dc*/, const IndexRange& /*groups*/) const {}
    /// The name is shortened to the picture, and fills `place`.
    virtual void DrawMediaName(wxDC& /*dc*/, const wxString& /*name*/, const wxRect& /*place*/,
                               int /*item*/) const
    {
    }
    /// Behind the texts of the row.
    virtual wxColour GetRowBackgroundColor(int /*row*/) const { return GetBackgroundColour(); }

private:
    struct Caption {
        wxString text;
        wxRect rect;
    };
    struct Captions {
        Caption title, mediaName;
    };

    bool IsVertical() const { return m_orientation == wxVERTICAL; }
    int GetTextHeight() const;
    LayoutPlan MakePlan() const;
    void Renumber(int from, int by);

    wxRect GetViewRect() const;
    wxRect ToClient(wxRect rect) const;
    void OnResized();
    void UpdateView();
    void UpdateBuffer();
    bool IsWanted(int item) const;

    /// Below the picture, or at the top of the cell while there is none.
    Captions GetCaptions(int item, const wxRect& cell, const wxBitmap& picture) const;
    Caption Fit(wxString text, const wxRect& cell, int top) const;
    void OnPaint(wxPaintEvent& event);
    void DrawCell(wxDC& dc, const CellInfo& cell) const;

    /// Along the orientation.
    void ScrollBy(int pixels);
    void OnWheel(wxMouseEvent& event);
    void OnKeyDown(wxKeyEvent& event);

    const wxOrientation m_orientation;
    const UIInfo m_rows;
    const BitmapInfo* m_pItems = nullptr;
    ThumbnailView m_view = ThumbnailView::Pages;
    /// By the first item of a group.
    std::map<int, bool> m_expanded;

    LayoutInfo m_layout;
    /// What the layout and the buffer were made for.
    wxSize m_clientSize;
    IndexRange m_visibleCells;
    BufferInfo m_buffer;
    std::map<int, wxBitmap> m_bitmaps;
};
