// The framed explanation beside the settings of an ink.
#pragma once

#include <wx/string.h>

class wxSizer;
class wxStaticText;
class wxWindow;

class InkDescription
{
public:
    static constexpr int kWidth = 210;

    /// At the end of the row.
    InkDescription(wxWindow* parent, wxSizer* row);

    /// Wraps the text, and makes room for it.
    void Show(wxString text);

private:
    wxStaticText* m_text = nullptr;
};
