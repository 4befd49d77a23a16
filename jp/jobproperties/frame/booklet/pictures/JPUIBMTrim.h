// The trimmed book with the fields of its finished size and its trims, each joined to what it measures. A
// click on a cut or a measure goes to its field.
//
//     auto picture = new JPUIBMTrim(page, hasTrimShift);
//     picture->SetUIs({height, width, face, head, foot, trimShift});   // in the order of TrimField
//     picture->SetFinishSize(L"4.00-12.00", L"", true);                // after each edit
#pragma once

#include "JPUIBM4Base.h"

#include <array>

class CNStaticBitmap;
class wxStaticText;

/// As the keywords name them. The width of the finished book runs along its spine.
enum class TrimField { FinishHeight, FinishWidth, FaceTrim, HeadTrim, FootTrim, TrimShift };

/// What the field measures in the picture: its height or width, its left, right, head or foot. In the user's
/// language.
wxString GetTrimFieldName(TrimField field, BindingEdge edge);

class JPUIBMTrim : public JPUIBM4Base
{
public:
    JPUIBMTrim(wxWindow* parent, bool withTrimShift);

    void SetUIs(const std::vector<wxWindow*>& fields) override;

    /// The box of the trim shift with its label; false when there is none.
    bool EnableTrimShift(bool enable);

    /// Each text is the range that the size must have, "4.00-12.00", or empty when the size is valid. An
    /// alert shows beside a size that is not; when one appears, the size that the user has edited gets the
    /// focus.
    void SetFinishSize(const wxString& widthText, const wxString& heightText, bool focusWidth);
    bool HasAlert() const;
    /// Tells the range, and goes to the field.
    void DisplayErrorMessage();

protected:
    Places Arrange(const std::vector<wxSize>& sizes) const override;
    void DrawBitmaps(wxDC& dc) const override;
    void DrawArrows(wxDC& dc) const override;
    void NameFields() override;
    void PlacesChanged() override;

private:
    struct Alert {
        CNStaticBitmap* icon = nullptr;
        wxString range;
    };
    wxWindow* GetField(TrimField field) const { return GetShownField(static_cast<size_t>(field)); }
    /// The field whose cut or measure lies there.
    wxWindow* FindField(const wxPoint& point) const;
    void OnMouse(wxMouseEvent& event);
    void FocusSize();

    void DrawCut(wxDC& dc, const wxRect& strip, const wxRect& finished) const;
    void DrawMeasure(wxDC& dc, const wxRect& room) const;
    void DrawLeader(wxDC& dc, TrimField trim) const;
    void DrawLink(wxDC& dc, TrimField trim) const;

    wxStaticText* m_pTrimShiftLabel = nullptr;
    /// By TrimField: of the finished height and width.
    std::array<Alert, 2> m_alerts;
    bool m_bFocusWidth = false;
};
