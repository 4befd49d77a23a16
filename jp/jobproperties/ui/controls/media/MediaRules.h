// What a page or dialog has to say about the media that its controls offer. It derives from this class as
// well, and the controls inside find it.
#pragma once

#include <wx/window.h>

class MediaRules
{
public:
    /// `row` counts the catalog as JPPaperCatalog does: media, never their families.
    virtual bool AllowsCatalogRow(const wxWindow& /*control*/, int /*row*/) { return true; }
    /// About the custom size that the model holds while the control's dialog is open.
    virtual bool AllowsCustomSize(const wxWindow& /*control*/) { return true; }

    /// Those of the nearest window around the control, up to its dialog; null when none has any.
    static MediaRules* Of(const wxWindow* control)
    {
        for (const wxWindow* window = control; window && !window->IsTopLevel(); window = window->GetParent())
            if (auto* rules = dynamic_cast<MediaRules*>(window->GetParent())) return rules;
        return nullptr;
    }

protected:
    ~MediaRules() = default;
};
