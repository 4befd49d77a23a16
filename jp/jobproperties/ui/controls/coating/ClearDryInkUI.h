// Where an ink is printed: a radio button for each area, the settings that belong to it, and an explanation
// of what the user touched last. What there is depends on the printer and the ink; see Ink.
#pragma once

#include "InkDescription.h"
#include "jp/jobproperties/jpmanager/rules/Inks.h"
#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

#include <optional>

class ClearDryInkUI : public JPUIBaseControl
{
public:
    /// `area` is "*QZClearCoat" or that of a station.
    ClearDryInkUI(long session, wxWindow* parent, const String& area, int flags);

    /// Makes the controls for those of the keywords that go with the ink, and lists them in the container.
    void CreateAndAddCtrlsFromKeys(const Strings& keys) override;

    ControlKind GetUIType() const override { return ControlKind::ClearInk; }
    void SetUISelection(long index) override;
    /// Any text that is no button chooses none.
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    void GetUISelection(wxString& text) override;

    /// The switch of a station stays open while the area is closed.
    void EnableUI(bool enable) override;
    /// One lock stands for all of the ink's settings.
    int SetControlLocked(bool locked) override;
    /// The explanation.
    void UpdateUIShowHide() override;

private:
    JPUIBase* CreatePart(const Ink::Setting& setting);
    void PlacePart(const Ink::Setting& setting, JPUIBase* control);
    wxBoxSizer* AddPlace(wxSizer& column, int indent = 0);
    void NoteTouched(const wxEvent& event);
    bool HasExplanation(const JPUIBase& part) const;

    void OnCheckBox(wxCommandEvent& event) override;
    void OnRadioButton(wxCommandEvent& event) override;
    void OnGetFocus(wxCommandEvent& event) override;

    const Ink m_ink;
    const Strings m_areas;
    std::vector<JPUIBase*> m_parts;
    std::optional<InkDescription> m_description;
    String m_touched;

    // Where the parts go.
    wxBoxSizer* m_above = nullptr;
    wxBoxSizer* m_below = nullptr;
    struct Place {
        wxBoxSizer* sizer;
        /// Which the next part follows in the Tab order.
        wxWindow* last;
    };
    /// For each area.
    std::vector<Place> m_places;
};
