// What a page, a dialog or a control has to say about the media that it offers. It derives from this class as
// well, and the controls inside find it.
#pragma once

#include "jp/core/String.h"

#include <wx/window.h>

class MediaRules
{
public:
    /// `row` counts the catalog as JPPaperCatalog does: media, never their families.
    virtual bool AllowsCatalogRow(const wxWindow& /*control*/, int /*row*/) { return true; }
    /// "width height" in points.
    virtual bool AllowsCustomSize(const wxWindow& /*control*/, const String& /*size*/) { return true; }

    /// Its own, or those of the nearest window around it, up to its dialog; null when none has any.
    static MediaRules* Of(wxWindow* control)
    {
        for (wxWindow* window = control; window; window = window->GetParent()) {
            if (auto* rules = dynamic_cast<MediaRules*>(window)) return rules;
            if (window->IsTopLevel()) break;
        }
        return nullptr;
    }

protected:
    ~MediaRules() = default;
};
