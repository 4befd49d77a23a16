// A picture that screen readers know as one; accessibility::SetName says what it shows.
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
};
