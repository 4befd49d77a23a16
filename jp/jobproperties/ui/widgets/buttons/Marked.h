// A check box or radio button that is cheap to make: GTK measures the first, and the others differ by their
// text.
#pragma once

#include "jp/platform/gtk/Look.h"

#include <wx/window.h>

template <typename Base>
class Marked : public Base
{
public:
    Marked() = default;
    Marked(wxWindow* parent, int id, const wxString& label) { Base::Create(parent, id, label); }

    wxVisualAttributes GetDefaultAttributes() const override { return platform::LookAttributes(*this); }

private:
    wxSize DoGetBestSize() const override
    {
        const wxSize text = platform::MeasureLabel(*this, this->GetLabelText());
        static const wxSize mark = Base::DoGetBestSize() - wxSize(text.x, 0);
        // A line of text is lower than the mark.
        return text.y <= mark.y ? wxSize(text.x + mark.x, mark.y) : Base::DoGetBestSize();
    }
};
