// The title bars above a group of settings, a sub-group and the job view.
//
// A header folds nothing itself. A click on one that has an arrow, or Space on its arrow, reaches the parent
// as a wxEVT_LEFT_UP whose object is the header and which carries the state of Ctrl; the parent shows or
// hides and calls SetArrowButton.
#pragma once

#include "UIBase_X.h"

#include <wx/bitmap.h>

class CNBitmapExpandButton;
class JPUIBase;
class wxButton;

class JPPanelHeader : public UIBase_X
{
public:
    /// The bitmap is stretched across the background and gives the least height. What is added stands at the
    /// right, in the order of the calls.
    JPPanelHeader(wxWindow* parent, const String& title, const wxBitmap& bitmap, const wxFont& font,
                  const wxColour& color, long style = 0);

    const String& GetTitle() const { return m_strTitle; }
    virtual bool ShowTitle() const { return m_bShowTitle; }
    virtual void SetTitle(bool show);
    void SetTitleText(const String& title);

    static wxColour GetArrowColor() { return {100, 100, 100}; }
    void AddArrowButton(bool expanded, const wxColour& color = GetArrowColor());
    void SetArrowButton(bool expanded, const wxColour& color = GetArrowColor());
    /// As a click does.
    void Toggle(bool withControlKey = false);

    /// The label comes translated. Clicks climb to the parent with this id.
    wxButton* AddButton(int id, const String& label);
    /// Left of all that was added.
    wxButton* PrependButton(int id, const String& label);
    /// The button that EnableResetButton switches.
    wxButton* AddResetButton(int id, const String& label);
    void EnableResetButton(bool enable);
    void AddHelpButton(int id);
    /// The check box of the PDF engine, a child of this header.
    void Add_APPE_UI(JPUIBase* checkBox);
    void EnableAPPECheckBox(bool enable);
    /// Calls UpdateUIFromControl of that check box.
    void UpdateHeaderUIs();
    /// Another child of this header, such as the lock of a sub-group, right behind the title.
    void AddBehindTitle(wxWindow* window);

protected:
    /// The bitmap is an icon before the title, and a rule follows the title.
    virtual bool HasStatusline() const { return false; }
    /// Where the light rule above the background lies.
    virtual int GetTopBorder() const { return 1; }
    virtual void DrawBackground(wxDC& dc);
    void OnButton(wxCommandEvent& event) override;
    /// For the constructor of a header with a status line.
    void ShowBitmapAsIcon();

private:
    void OnPaint(wxPaintEvent& event);
    void OnLButtonUp(wxMouseEvent& event);
    void AddAtRight(wxWindow* window, bool first = false);

    String m_strTitle;
    wxBitmap m_bmpHeader;
    wxBitmap m_bmpStretched;
    bool m_bShowTitle = true;
    bool m_bSecondClick = false;
    wxStaticText* m_pTitle = nullptr;
    wxSizer* m_pLeft = nullptr;
    wxSizer* m_pRight = nullptr;
    CNBitmapExpandButton* m_pArrowButton = nullptr;
    JPUIBase* m_pAPPECheckBox = nullptr;
    wxButton* m_pResetButton = nullptr;
};

/// Above a sub-group: arrow, icon, title and a rule.
class JPJobSubHeader : public JPPanelHeader
{
public:
    JPJobSubHeader(wxWindow* parent, const String& title, const wxBitmap& icon, const wxFont& font,
                   const wxColour& color, long style = 0);

protected:
    bool HasStatusline() const override { return true; }
};

/// Above the job view. It has its arrow from the start, open.
class JPJobOverviewPanelHeader : public JPPanelHeader
{
public:
    JPJobOverviewPanelHeader(wxWindow* parent, const String& title, const wxBitmap& bitmap,
                             const wxFont& font, const wxColour& color, long style = 0);

    void SetArrow(bool expanded) { SetArrowButton(expanded, *wxBLACK); }
};
