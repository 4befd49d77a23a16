// Blank sheets between the pages.
#pragma once

#include "JPDlgMixedMedia.h"

// Combines a medium panel with the place of the blank sheets, held either as a Place or as the
// state of three controls, and hooks both into JPDlgMixedMedia.
class JPUIChoice;
class JPUIEditText;
class JPUIRadioButton;

class JPDlgMMBlank : public JPDlgMixedMedia
{
public:
    JPDlgMMBlank(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task);

protected:
    void OnChange(JPUIBase& control) override;
    Strings GetOpenKeys() const override;
    bool SaveSettings() override;
    void SaveLocation(const wxPoint& position) override;

private:
    // The values are also the selection indexes of the radio buttons.
    enum Position { First, Number, Last };
    struct Place {
        String range;
        bool before = true;
    };

    void CreatePlace(wxSizer& sizer);
    void ShowEntry();
    void ShowPlace(const Place& place);
    Place GetPlace() const;
    void EnablePlace();

    // Null where a host has fixed the pages.
    JPUIChoice* m_side = nullptr;
    JPUIRadioButton* m_position = nullptr;
    JPUIEditText* m_number = nullptr;
    JPUIMedia* m_media = nullptr;
    // Read from an edited entry and written back; new ones keep 1.
    int m_count = 1;
};
