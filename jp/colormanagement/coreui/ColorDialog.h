// What both color dialogs have in common: controls that write at once, the description box, the reset to the
// server's defaults, and Cancel, which takes back all that has changed since the dialog opened.
#pragma once

#include "ColorControls.h"
#include "jp/jobproperties/ui/framework/UIDlgContainer.h"

#include <wx/timer.h>

class DescriptionBox;

class ColorDialog : public UIDlgContainer
{
public:
    int ShowModal() override;

protected:
    ColorDialog(wxWindow* parent, const wxString& title, ColorEditor& editor);

    /// Below the contents come the description box, "Server Defaults" and the usual buttons.
    void SetColorContents(wxSizer* contents, int descriptionWidth, int descriptionLines);
    /// After each change.
    virtual void ShowSettings();
    /// With which the dialog begins.
    virtual void ShowOpeningPage() {}
    /// What else is under the pointer; nothing shows the warnings that are in force.
    virtual std::optional<ColorDescription> DescribeAt(const wxPoint& /*screenPoint*/) const { return {}; }

    ColorEditor& m_editor;
    ColorControls m_controls;

private:
    void Describe(const ColorControls::Part& part);
    void ShowDescription(const ColorDescription& description);
    void ShowAlert();
    void FollowPointer();
    void ResetToServerDefaults();

    DescriptionBox* m_pDescription = nullptr;
    // Labels and disabled controls get no events from the pointer.
    wxTimer m_pointerTimer;
    wxPoint m_lastPointer;
};
