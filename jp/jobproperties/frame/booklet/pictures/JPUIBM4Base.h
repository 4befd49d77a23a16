// A drawn sheet with the fields around it that move or trim what lies on it. The fields are controls of the
// page and children of the picture, which only places and explains them:
//
//     auto picture = new JPUIBMBodyPos(page);
//     picture->SetUIs({acrossSpine, alongSpine});   // made with `picture` as their parent
//     picture->UpdateBinding(BindingEdge::Top);
//
// Without fields it is a picture alone. Show, hide and enable the fields as usual.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/ui/widgets/CNPanel.h"

#include <vector>

class CNFloatSpinCtrl;
class wxDC;

class JPUIBM4Base : public CNPanel
{
public:
    /// Null for one that the printer lacks.
    virtual void SetUIs(const std::vector<wxWindow*>& fields);
    bool HasUI(const wxWindow* field) const;
    /// False, and nothing happens, when it is bound there already.
    bool UpdateBinding(BindingEdge edge);
    BindingEdge GetBinding() const { return m_nBinding; }

    /// Tab passes a picture alone.
    bool AcceptsFocusFromKeyboard() const override { return !m_UIs.empty(); }

protected:
    /// Where all lies, in client coordinates.
    struct Places {
        wxRect sheet;
        /// One for each field.
        std::vector<wxRect> fields;
        wxSize whole;
    };

    explicit JPUIBM4Base(wxWindow* parent);

    /// By the sizes of the fields; that of a hidden or missing one is empty.
    virtual Places Arrange(const std::vector<wxSize>& sizes) const = 0;
    virtual void DrawBitmaps(wxDC& dc) const = 0;
    virtual void DrawArrows(wxDC& dc) const = 0;
    /// There are other fields, or another binding.
    virtual void NameFields() {}
    virtual void PlacesChanged() {}

    const Places& GetPlaces() const { return m_places; }
    /// Null for one that is missing or hidden.
    wxWindow* GetShownField(size_t index) const;
    /// The number field in it, if there is one.
    static CNFloatSpinCtrl* FindSpin(wxWindow* field);
    /// The strip of the sheet at its bound edge.
    wxRect GetStrip(int width) const;

    /// Moves everything so that `all`, which lies around it, begins at the origin.
    static void Settle(Places& places, const wxRect& all);
    /// Paler while the picture is disabled.
    wxColour Tint(const wxColour& color) const;
    void DrawBox(wxDC& dc, const wxRect& rect, const wxColour& outline, const wxColour& inside) const;

private:
    class FieldSizer;
    void LayOutAnew();
    void OnPaint(wxPaintEvent&);

    BindingEdge m_nBinding = BindingEdge::Left;
    std::vector<wxWindow*> m_UIs;
    Places m_places;
};
