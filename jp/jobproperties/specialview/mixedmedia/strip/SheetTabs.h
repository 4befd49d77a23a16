// Two tabs, "Sheets" and "Pages", by which the user chooses how to go through the book.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <array>
#include <functional>

#include <wx/window.h>

// The rows of the accessibility interface are the tabs, so one index, 0 or 1, serves for the
// texts, the selection and the callback.
class SheetTabs : public wxWindow, public accessibility::Items
{
public:
    // `choose` gets the index of the new tab after the selection has moved. It is called without a
    // test, so it must not be empty.
    SheetTabs(wxWindow* parent, std::function<void(int)> choose);

    void SetTexts(const wxString& sheets, const wxString& pages);
    /// Calls nobody.
    void SetSelection(int tab);

    int GetAccessibleRowCount() const override { return static_cast<int>(m_texts.size()); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    int GetAccessibleCurrentRow() const override { return m_selected; }
    bool PressAccessibleItem(int row, int column) override;

protected:
    wxSize DoGetBestSize() const override;

private:
    wxRect GetRect(int tab) const;
    void OnPaint(wxPaintEvent&);
    void OnKeyDown(wxKeyEvent& event);
    void OnLeftDown(wxMouseEvent& event);

    const std::function<void(int)> m_choose;
    // Empty until SetTexts; both tabs are then as wide as their padding.
    std::array<wxString, 2> m_texts;
    int m_selected = 0;
};
