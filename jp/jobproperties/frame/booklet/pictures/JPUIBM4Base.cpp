/*
 * Places input fields on a drawn picture. A layout makes FieldSizer measure the fields and pass
 * their sizes to Arrange, and the places that come back position the fields and are kept in
 * m_places for drawing. A new set of fields or a new binding goes through LayOutAnew, which also
 * lays out the ancestors. Fields are known by their index, which is the same in m_UIs, in the
 * sizer and in the places.
 */
#include "JPUIBM4Base.h"

#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

#include <algorithm>

#include <wx/dcclient.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

/// Asks the picture where its fields go, so that they are placed whenever any of them changes.
class JPUIBM4Base::FieldSizer : public wxSizer
{
public:
    explicit FieldSizer(JPUIBM4Base& picture) : m_picture(picture) {}

    // A hidden field is passed on with an empty size instead of being left out, so that the
    // indexes still match.
    wxSize CalcMin() override
    {
        std::vector<wxSize> sizes;
        for (wxSizerItem* item : GetChildren())
            sizes.push_back(item->IsShown() ? item->CalcMin() : wxSize());
        m_next = m_picture.Arrange(sizes);
        return m_next.whole;
    }

    void RepositionChildren(const wxSize&) override
    {
        size_t field = 0;
        for (wxSizerItem* item : GetChildren()) {
            // Arrange has to return a rectangle for each size it was given, including the empty
            // ones.
            const wxRect& rect = m_next.fields[field++];
            if (item->IsShown()) item->SetDimension(rect.GetPosition(), rect.GetSize());
        }
        // Handed over only now, so that the picture is drawn with the places its fields really
        // have, not with those of a mere measurement.
        m_picture.m_places = m_next;
        m_picture.PlacesChanged();
        m_picture.Refresh();
    }

private:
    JPUIBM4Base& m_picture;
    Places m_next;
};

JPUIBM4Base::JPUIBM4Base(wxWindow* parent) : CNPanel(parent, wxID_ANY)
{
    SetSizer(new FieldSizer(*this));
    Bind(wxEVT_PAINT, &JPUIBM4Base::OnPaint, this);
}

void JPUIBM4Base::SetUIs(const std::vector<wxWindow*>& fields)
{
    // Clear without an argument removes the items but does not destroy the windows.
    GetSizer()->Clear();
    m_UIs = fields;
    for (wxWindow* field : m_UIs) {
        // A null field leaves an empty spacer that holds its index.
        field ? GetSizer()->Add(field) : GetSizer()->AddSpacer(0);
        // The range is the field's tool tip.
        if (const CNFloatSpinCtrl* spin = field ? FindSpin(field) : nullptr) spin->GetRangeControl()->Hide();
    }
    LayOutAnew();
}

CNFloatSpinCtrl* JPUIBM4Base::FindSpin(wxWindow* field)
{
    // Searches the field itself, then its descendants in depth; the field must not be null.
    if (auto* spin = dynamic_cast<CNFloatSpinCtrl*>(field)) return spin;
    for (wxWindow* child : field->GetChildren())
        if (CNFloatSpinCtrl* spin = FindSpin(child)) return spin;
    return nullptr;
}

void JPUIBM4Base::LayOutAnew()
{
    NameFields();
    Layout();
    LayoutAncestors(this);
}

wxWindow* JPUIBM4Base::GetShownField(size_t index) const
{
    return index < m_UIs.size() && m_UIs[index] && m_UIs[index]->IsShown() ? m_UIs[index] : nullptr;
}

bool JPUIBM4Base::HasUI(const wxWindow* field) const
{
    // Null is ruled out first, or it would match the gaps in m_UIs.
    return field && std::count(m_UIs.begin(), m_UIs.end(), field) > 0;
}

bool JPUIBM4Base::UpdateBinding(BindingEdge edge)
{
    if (edge == m_nBinding) return false;
    m_nBinding = edge;
    LayOutAnew();
    return true;
}

void JPUIBM4Base::Settle(Places& places, const wxRect& all)
{
    // Moves everything so that the corner of all becomes (0, 0). If all starts at (-30, -10), a
    // sheet at (0, 0) goes to (30, 10).
    const wxPoint offset = -all.GetPosition();
    places.sheet.Offset(offset);
    for (wxRect& field : places.fields)
        field.Offset(offset);
    places.whole = all.GetSize();
}

wxRect JPUIBM4Base::GetStrip(int width) const
{
    const wxRect& sheet = m_places.sheet;
    switch (m_nBinding) {
        case BindingEdge::Left:
            return {sheet.x, sheet.y, width, sheet.height};
        case BindingEdge::Right:
            // GetRight is the last pixel inside: for a sheet at x = 10, 100 wide, a strip of 20
            // starts at 109 + 1 - 20 = 90.
            return {sheet.GetRight() + 1 - width, sheet.y, width, sheet.height};
        case BindingEdge::Top:
            return {sheet.x, sheet.y, sheet.width, width};
    }
    return {};
}

wxColour JPUIBM4Base::Tint(const wxColour& color) const
{
    // Values above 100 lighten, so a disabled picture looks pale.
    return IsEnabled() ? color : color.ChangeLightness(160);
}

void JPUIBM4Base::DrawBox(wxDC& dc, const wxRect& rect, const wxColour& outline, const wxColour& inside) const
{
    dc.SetPen(Tint(outline));
    dc.SetBrush(Tint(inside));
    dc.DrawRectangle(rect);
}

void JPUIBM4Base::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetFont(GetFont());
    DrawBitmaps(dc);
    DrawArrows(dc);
}
