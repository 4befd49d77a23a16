// The opened cover, seen from outside and from inside. Each face shows the page that is printed on it, and a
// click switches it like its check box. It shows what Show was told last.
//
//     m_spreads = new CoverSpreads(page, [this](CoverFace face) { ToggleCover(face); });
//     m_spreads->Show(look);
#pragma once

#include "CoverFaces.h"
#include "DrawnParts.h"

#include <functional>

class CoverSpreads : public DrawnParts
{
public:
    /// `toggle` is called for a face that the user may switch.
    CoverSpreads(wxWindow* parent, std::function<void(CoverFace)> toggle);

    using wxWindow::Show;
    void Show(const CoverLook& look);

    // accessibility::Items: the faces, outside first.
    int GetAccessibleRowCount() const override { return m_look.hasSpine ? 6 : 4; }
    accessibility::Item GetAccessibleItem(int part, int column) const override;
    /// The page.
    wxString GetAccessibleRowNote(int part) const override;

protected:
    void Draw(wxDC& dc) override;
    void Press(int part) override;
    wxSize DoGetBestSize() const override;

private:
    struct Place {
        CoverSide side;
        CoverPlace place;
    };
    Place GetPlace(int part) const;

    void DrawPicture(wxDC& dc, int number, const wxPoint& corner) const;
    void DrawPaper(wxDC& dc, CoverSide side) const;
    void DrawFace(wxDC& dc, int part) const;
    void DrawPage(wxDC& dc, int part) const;
    void DrawCaption(wxDC& dc, CoverSide side) const;

    const std::function<void(CoverFace)> m_toggle;
    CoverLook m_look;
};
