// A picture that screen readers know as one; its label, which is not drawn, says what it shows.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <wx/statbmp.h>

class CNStaticBitmap : public wxStaticBitmap
{
public:
    CNStaticBitmap(wxWindow* parent, int id, const wxBitmap& bitmap, const wxPoint& pos = wxDefaultPosition,
                   const wxSize& size = wxDefaultSize, long style = 0)
        : wxStaticBitmap(parent, id, bitmap, pos, size, style)
    {
        accessibility::Expose(this, accessibility::Role::Image);
    }

    void SetLabel(const wxString& label) override
    {
        wxStaticBitmap::SetLabel(label);
        accessibility::SetName(this, GetLabelText());
    }
};
