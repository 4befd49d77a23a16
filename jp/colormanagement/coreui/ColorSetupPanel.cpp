/*
 * Lays out the color flow: source tiles in a column on the left, output profile, calibration and
 * printer in a row on the right, and the ways drawn between them. ColorControls supplies the lists
 * and check boxes, while the panel reads the editor to decide which of them to create and what to
 * draw. ShowSettings must be called after a change; it renews the calibration tile if the output
 * profile is another one and repaints the ways. The order of m_tiles matters, since layout and
 * painting rely on the source tiles coming first, from top to bottom.
 */
#include "ColorSetupPanel.h"

#include "ColorFlow.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/displays/CNVisualElement.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/checkbox.h>
#include <wx/dcbuffer.h>
#include <wx/intl.h>
#include <wx/sizer.h>
#include <wx/stattext.h>

namespace
{
constexpr int kSourceWidth = 290;
constexpr int kOutputWidth = 255;
constexpr int kCalibrationWidth = 230;
// The lowest source tile ends at 341 + 85 = 426, which leaves 10 below it.
constexpr int kFlowHeight = 436;
/// Below the title of a tile.
constexpr int kTitle = 30;
constexpr int kGap = 3;
constexpr int kArrow = 44;
}  // namespace

ColorSetupPanel::ColorSetupPanel(wxWindow* parent, const ColorEditor& editor, ColorControls& controls)
    : wxPanel(parent), m_editor(editor)
{
    // wxAutoBufferedPaintDC requires this style; OnPaint then has to clear the background itself.
    SetBackgroundStyle(wxBG_STYLE_PAINT);
    // The pieces of the ways are made for this ground.
    SetBackgroundColour(*wxWHITE);
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // Must run before CreateOutputRow: its loop takes each tile in m_tiles for a source tile, and
    // OnPaint takes the first for the CMYK tile.
    row->Add(CreateSourceColumn(controls), 1, wxEXPAND);
    row->AddSpacer(kFlowWidth);
    row->Add(CreateOutputRow(controls), 0, wxTOP, kOutputTop);
    row->SetMinSize(wxDefaultCoord, kFlowHeight);
    auto* margin = new wxBoxSizer(wxVERTICAL);
    margin->Add(row, 1, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);
    SetSizer(margin);
    Bind(wxEVT_PAINT, &ColorSetupPanel::OnPaint, this);
    Bind(wxEVT_SIZE, [this](wxSizeEvent& event) {
        // Lets the default handling lay out the sizer. The whole panel is then repainted, because
        // the ways depend on where the tiles stand.
        event.Skip();
        Refresh();
    });
    // Needs the calibration tile, so it comes after both columns are built.
    ShowSettings();
}

ColorSourceTile* ColorSetupPanel::AddTile(ColorTile tile)
{
    // The panel owns the tile as its parent window; m_tiles just points to it.
    m_tiles.push_back(new ColorSourceTile(this, tile));
    m_tiles.back()->SetBackgroundColour(*wxWHITE);
    return m_tiles.back();
}

wxSizer* ColorSetupPanel::CreateSourceColumn(ColorControls& controls)
{
    ColorSourceTile* cmyk = AddTile(ColorTile::CMYK);
    FillSource(cmyk, controls, CCK_SIMULATION, CCK_SIM_SPEED, _("CMYK source profile:"),
               _("CMYK processing method:"));
    ColorSourceTile* rgb = AddTile(ColorTile::RGB);
    FillSource(rgb, controls, CCK_RGB_OVERRIDE, CCK_COLOR_REND_DICT, _("RGB source profile:"),
               _("Rendering intent:"));

    ColorSourceTile* spot = AddTile(ColorTile::Spot);
    auto* matching = new wxBoxSizer(wxVERTICAL);
    matching->AddSpacer(kTitle);
    matching->Add(controls.AddCheckBox(spot, CCK_SPOT_COLORS, _("Spot color matching")), 0, wxALL,
                  Spacing::Related);
    spot->SetSizer(matching);

    ColorSourceTile* black = AddTile(ColorTile::GrayAndBlack);
    FillGrayAndBlack(black, controls);

    auto* column = new wxBoxSizer(wxVERTICAL);
    int bottom = 0;
    for (size_t i = 0; i < m_tiles.size(); ++i) {
        // The spacer fills what lies between the end of one tile and the top of the next: 9 before
        // the first, then 134 - (9 + 106) = 19, and 19 again before the third and the fourth. The
        // ways are drawn for these heights.
        column->AddSpacer(kTileTops[i] - bottom);
        column->Add(m_tiles[i], 0, wxEXPAND);
        bottom = kTileTops[i] + kTileHeights[i];
    }
    column->SetMinSize(kSourceWidth, bottom);
    return column;
}

void ColorSetupPanel::FillSource(ColorSourceTile* tile, ColorControls& controls, COLORCONTROLKEYS source,
                                 COLORCONTROLKEYS method, const wxString& sourceName,
                                 const wxString& methodName)
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->AddSpacer(kTitle + 1);
    column->Add(controls.AddSourceChoice(tile, source), 0, wxLEFT, Spacing::Related);
    column->Add(controls.AddList(tile, source, sourceName), 0, wxEXPAND | wxLEFT | wxRIGHT | wxTOP, kGap);
    // Without an offered method the tile holds the source alone. A printer with a single CMYK
    // processing method is such a case.
    if (m_editor.IsOffered(method))
        column->Add(controls.AddList(tile, method, methodName), 0, wxEXPAND | wxLEFT | wxRIGHT | wxTOP, kGap);
    tile->SetSizer(column);
}

/// A printer without special treatment of grays shows that of black.
void ColorSetupPanel::FillGrayAndBlack(ColorSourceTile* tile, ColorControls& controls)
{
    using Row = std::pair<COLORCONTROLKEYS, wxString>;
    // One of the two grays is enough here, and both rows are then created.
    const bool hasGray = m_editor.IsOffered(CCK_KONLY_GRAY_RGB) || m_editor.IsOffered(CCK_KONLY_GRAY_CMYK);
    const std::vector<Row> rows =
        hasGray ? std::vector<Row>{{CCK_KONLY_GRAY_RGB, _("RGB")}, {CCK_KONLY_GRAY_CMYK, _("CMYK")}}
                : std::vector<Row>{{CCK_PURE_BLACK, _("Black text and graphics:")},
                                   {CCK_BLK_OVP_CTRL, _("Black overprint (for pure black):")}};
    if (!hasGray) tile->SetTitle(_("Black"));

    // Grays stand beside a short label, so the list is in column 1 and grows there. The black
    // lists have no label cell and grow in column 0.
    auto* grid = new wxFlexGridSizer(hasGray ? 2 : 1, kGap, Spacing::Related);
    grid->AddGrowableCol(hasGray ? 1 : 0);
    for (const auto& [key, name] : rows) {
        if (hasGray) grid->Add(controls.AddLabel(tile, key, name), 0, wxALIGN_CENTER_VERTICAL);
        grid->Add(controls.AddList(tile, key, name), 0, wxEXPAND);
    }
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->AddSpacer(kTitle + kGap);
    column->Add(grid, 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Related);
    tile->SetSizer(column);
}

wxSizer* ColorSetupPanel::CreateOutputRow(ColorControls& controls)
{
    ColorSourceTile* output = AddTile(ColorTile::Output);
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->AddSpacer(kTitle + 2 * Spacing::Controls);
    column->Add(controls.AddList(output, CCK_OUT_PROFILE, _("Output Profile:")), 0, wxEXPAND | wxLEFT, kGap);
    auto* inner = new wxBoxSizer(wxHORIZONTAL);
    inner->Add(column, 1);
    // Keeps the list clear of the last 44 of the tile's width.
    inner->AddSpacer(kArrow);
    output->SetSizer(inner);

    m_pCalibration = AddTile(ColorTile::Calibration);
    m_pPrinter = new CNVisualElement(this, wxID_ANY, SharedBitmaps::GetColorBitmap("device"));
    m_pPrinter->SetBackgroundColour(*wxWHITE);
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // The height must be kOutputHeight for both tiles, as the way of black meets the calibration
    // tile from below.
    output->SetMinSize(wxSize(kOutputWidth, kOutputHeight));
    m_pCalibration->SetMinSize(wxSize(kCalibrationWidth, kOutputHeight));
    row->Add(output, 0, wxRIGHT, kGap);
    row->Add(m_pCalibration, 0, wxRIGHT, kGap);
    row->Add(m_pPrinter);
    return row;
}

void ColorSetupPanel::ShowSettings()
{
    ShowCalibration();
    // Needed even if the calibration stays the same, since the ways also depend on the CMYK
    // source, the spot colors and the device links.
    Refresh();
}

void ColorSetupPanel::ShowCalibration()
{
    const String& profile = m_editor.GetData()[CCK_OUT_PROFILE];
    // ShowSettings runs on every change, but the calibration is looked up again just for another
    // output profile.
    if (m_calibratedProfile == profile) return;
    m_calibratedProfile = profile;
    // Of a profile that the server lacks, nobody knows the calibration.
    const ColorDescription output = DescribeTile(m_editor, ColorTile::Output);
    const bool unknown = profile.empty() || output.isWarning;
    // With no known profile, an empty list goes in, and the editor is not asked for calibrations.
    const CalibrationState state(unknown ? std::vector<CalibrationSet>() : m_editor.GetCalibrations(),
                                 m_editor.GetContainer().foreignCalibration);
    m_pCalibration->SetIcon(state.picture);
    m_pCalibration->SetLines(state.line1, state.line2);
    // A warning about the output profile takes the place of the calibration's own description, so
    // that both tiles tell the same.
    m_calibration = output.isWarning ? output : ColorDescription{state.description};
    accessibility::SetDescription(m_pCalibration, m_calibration.text);
}

std::optional<ColorDescription> ColorSetupPanel::DescribeAt(const wxPoint& screenPoint) const
{
    for (const ColorSourceTile* tile : m_tiles)
        if (tile->GetScreenRect().Contains(screenPoint))
            return tile == m_pCalibration ? m_calibration : DescribeTile(m_editor, tile->GetTile());
    return {};
}

void ColorSetupPanel::OnPaint(wxPaintEvent&)
{
    wxAutoBufferedPaintDC dc(this);
    EraseWindowBackground(this, dc);
    const wxRect first = m_tiles.front()->GetRect();
    // GetRight is the last column inside the tile, so the ways begin without a gap. Taking
    // kTileTops[0] off the top of the first tile gives the top of the column, from which the
    // heights are counted.
    const wxPoint start(first.GetRight(), first.y - kTileTops[0]);
    // Built at each painting, so it shows the editor's present state. The rectangles are those of
    // the current layout.
    ColorFlow(m_editor).Draw(dc, {start, m_pCalibration->GetRect(), m_pPrinter->GetRect()});
}
