// "Advanced Edit": all color settings as plain controls, on three pages.
#pragma once

#include "ColorDialog.h"

class wxNotebook;

class AdvancedEditDlg : public ColorDialog
{
public:
    AdvancedEditDlg(wxWindow* parent, ColorEditor& editor);
    ~AdvancedEditDlg() override;

protected:
    void ShowSettings() override;
    void ShowOpeningPage() override;

private:
    wxWindow* CreateColorInputPage(wxNotebook* pages);
    wxWindow* CreateGrayAndBlackPage(wxNotebook* pages);
    wxWindow* CreateOutputPage(wxNotebook* pages);
    void AddCMYKSettings(wxWindow* page, wxSizer* column);
    void AddRGBSettings(wxWindow* page, wxSizer* column);

    // What the printer lacks leaves no gap.
    /// The label stands before the list or above it.
    void AddList(wxWindow* page, wxSizer* column, COLORCONTROLKEYS key, const wxString& label,
                 wxOrientation orientation = wxVERTICAL);
    wxCheckBox* AddCheckBox(wxWindow* page, wxSizer* column, COLORCONTROLKEYS key, const wxString& label);
    void AddSource(wxWindow* page, wxSizer* column, COLORCONTROLKEYS source, const wxString& name);

    wxNotebook* m_pPages = nullptr;
    /// Null when the printer lacks the setting.
    wxCheckBox* m_pEmbeddedCMYK = nullptr;
};
