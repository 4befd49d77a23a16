// The job's page with a watermark on it. Dragging the middle of the text moves it, dragging an end turns it;
// the preview changes the record itself, and then tells its owner.
#pragma once

#include <functional>

#include <wx/geometry.h>
#include <wx/window.h>

class QZControlInfo;
class QZWatermark;

class JPWMPreview : public wxWindow
{
public:
    /// The page fills as much of the window as its shape allows; unless centerd, from the top left corner.
    JPWMPreview(const QZControlInfo& model, wxWindow* parent, const wxSize& size, bool centerd);

    /// Borrowed; null for an empty page. Without `onDrag` it cannot be dragged.
    void SetWatermark(QZWatermark* watermark, std::function<void()> onDrag);
    /// After the record or the job's paper has changed.
    void UpdatePreview();

    /// Empty while the size of the paper is not known.
    wxRect GetPageRect() const;
    wxColour GetFontColor() const;

    bool AcceptsFocus() const override { return false; }

private:
    enum class Part { None, Middle, LeftEnd, RightEnd };

    /// Pixels for a point.
    double GetScale() const;
    wxFont GetTextFont() const;
    wxSize GetTextSize() const;
    /// The place in the window of a point that is given from the middle of the text, along it and downwards.
    wxPoint2DDouble FromText(double along, double down) const;
    bool HasText() const;
    Part GetPartAt(const wxPoint& point) const;
    bool ReachesPage() const;

    void OnPaint(wxPaintEvent&);
    void OnMouseDown(wxMouseEvent& event);
    void OnMouseMove(wxMouseEvent& event);
    void OnMouseUp(wxMouseEvent&);
    void MoveWatermark(const wxPoint& point);
    void SpinWatermark(const wxPoint& point);
    void Place(const wxPoint& offset, int angle);
    wxString GetSummary() const;

    const QZControlInfo& m_model;
    const bool m_bCenterd;
    wxSize m_paper;
    QZWatermark* m_pWatermark = nullptr;
    std::function<void()> m_onDrag;

    // The drag, and how things stood when it began.
    Part m_dragged = Part::None;
    wxPoint m_pressPoint;
    wxPoint m_startOffset;
    int m_nStartAngle = 0;
};
