// The color flow: tiles for the sources of color, the output and its calibration, joined by the ways that
// the colors take.
#pragma once

#include "CalibrationState.h"
#include "ColorControls.h"
#include "ColorSourceTile.h"

class CNVisualElement;

class ColorSetupPanel : public wxPanel
{
public:
    ColorSetupPanel(wxWindow* parent, const ColorEditor& editor, ColorControls& controls);

    /// What has no control shows the editor's state.
    void ShowSettings();
    /// Nothing when the point lies beside the tiles.
    std::optional<ColorDescription> DescribeAt(const wxPoint& screenPoint) const;

private:
    ColorSourceTile* AddTile(ColorTile tile);
    wxSizer* CreateSourceColumn(ColorControls& controls);
    wxSizer* CreateOutputRow(ColorControls& controls);
    void FillSource(ColorSourceTile* tile, ColorControls& controls, COLORCONTROLKEYS source,
                    COLORCONTROLKEYS method, const wxString& sourceName, const wxString& methodName);
    void FillGrayAndBlack(ColorSourceTile* tile, ColorControls& controls);
    void ShowCalibration();
    void OnPaint(wxPaintEvent&);

    const ColorEditor& m_editor;
    std::vector<ColorSourceTile*> m_tiles;
    ColorSourceTile* m_pCalibration = nullptr;
    CNVisualElement* m_pPrinter = nullptr;
    /// Asking the server for a calibration takes time.
    std::optional<String> m_calibratedProfile;
    ColorDescription m_calibration;
};
