/*
 * Turns the state of a ColorEditor into translated sentences. DescribeControl gets the words for a
 * setting from GetControlText, which looks in the tables or at the present value, and hands those
 * for the control itself to DescribeSetting, which appends a warning when the profile is missing.
 * DescribeTile lists the values of a tile's settings below a heading and uses the same
 * DescribeSetting, so that a missing profile takes over the whole text. GetColorAlert collects
 * sentences about choices that exclude each other. Nothing is stored between calls, and the
 * constant tables hold untranslated texts that are translated on lookup.
 */
#include "ColorTexts.h"

#include <algorithm>

#include <wx/intl.h>

namespace
{
/// The same words whatever is chosen.
struct FixedText {
    // GetControlText searches these rows before anything else, so a key with a Control row here
    // never gets a text that depends on its value.
    COLORCONTROLKEYS key;
    // The same key may have several rows, one for each part: the source radio button and the link
    // radio button of CCK_SIMULATION say different things.
    ColorPart part;
    // wxTRANSLATE only marks the literal for the catalog; the lookup calls wxGetTranslation, so
    // the language in force at that time counts.
    const char* text;
};
// clang-format off
constexpr FixedText kFixedTexts[] = {
    {CCK_SIMULATION, ColorPart::SourceRadio,
     wxTRANSLATE("Use \"Source\" to set this job's default source profile for CMYK and grayscale data.")},
    {CCK_SIMULATION, ColorPart::LinkRadio,
     wxTRANSLATE("Use \"Device Link\" to set a custom transformation for CMYK and grayscale data.")},
    {CCK_RGB_OVERRIDE, ColorPart::SourceRadio,
     wxTRANSLATE("Use \"Source\" to set a default source profile for RGB data. Embedded profile control is "
                 "available in expert settings.")},
    {CCK_RGB_OVERRIDE, ColorPart::LinkRadio,
     wxTRANSLATE("Use \"Device Link\" to set a custom transformation for RGB data.")},
    {CCK_KONLY_GRAY_RGB, ColorPart::Label,
     wxTRANSLATE("Settings for handling custom processing of gray RGB objects. RGB is considered gray when R, G "
                 "and B values are equal (R=G=B).")},
    {CCK_KONLY_GRAY_CMYK, ColorPart::Label,
     wxTRANSLATE("Settings for handling custom processing of gray CMYK objects. CMYK is considered gray when C, M "
                 "and Y values are all equal to zero.")},
    {CCK_PURE_BLACK, ColorPart::Label,
     wxTRANSLATE("Custom processing of 100% black text or vector objects printed over a white background. RGB is "
                 "considered black when R, G and B values are all equal to zero. CMYK is considered black when K "
                 "is equal to 100% and C, M, Y are all equal to zero.")},
    {CCK_BLK_OVP_CTRL, ColorPart::Label,
     wxTRANSLATE("Custom processing of 100% black text or vector objects printed over a colored background. RGB "
                 "is considered black when R, G and B values are all equal to zero. CMYK is considered black when "
                 "K is equal to 100% and C, M, Y are all equal to zero.")},
    {CCK_OUT_PROFILE, ColorPart::Control, wxTRANSLATE("Uses selected profile for output conversions.")},
    {CCK_EMBEDDED_CMYK, ColorPart::Control,
     wxTRANSLATE("Honors profiles that are optionally included with CMYK data. When CMYK profiles are embedded, "
                 "the Lab rendering intent is used and CMYK specific controls are ignored.")},
    {CCK_PAPER_SIM, ColorPart::Control,
     wxTRANSLATE("Simulates the media white of the source CMYK by adding toner to the background. Similar to "
                 "absolute colorimetric.")},
    {CCK_USE_PDFX_OUTPUT_INTENT, ColorPart::Control,
     wxTRANSLATE("Use PDF/X output intent as the source profile for CMYK objects.")},
    {CCK_EMBEDDED_RGB, ColorPart::Control,
     wxTRANSLATE("Honors profiles that are optionally included with RGB data.")},
    {CCK_RGB_SEP, ColorPart::Control,
     wxTRANSLATE("Converts RGB data simulating the gamut of the active CMYK Source Profile.")},
    {CCK_BLACK_POINT_COMP_CMYK, ColorPart::Control,
     wxTRANSLATE("Optimizes shadow detail when converting some CMYK source color spaces.")},
};

/// For each option of a list.
struct OptionText {
    COLORCONTROLKEYS key;
    // Compared with the editor's value as a whole. Null matches any value, so such a row must come
    // after the key's other rows, or it would hide them.
    const wchar_t* option;
    const char* text;
};
// The first match wins. For CCK_KONLY_GRAY_RGB the value OFF finds its own row, while an empty
// value passes the three named rows and ends at the null one. CCK_PURE_BLACK has no null row, so a
// value not listed there gets no text. Two values may share a text, as BLACKPUREON and ON do.
constexpr OptionText kOptionTexts[] = {
    {CCK_SIM_SPEED, L"BETR",
     wxTRANSLATE("Black channel from the original document is preserved. Recommended for proofing. Incompatible "
                 "with paper simulation.")},
    {CCK_SIM_SPEED, L"S4X4",
     wxTRANSLATE("Black channel from the output profile is used for GCR. Recommended for production printing.")},
    {CCK_SIM_SPEED, L"FAST",
     wxTRANSLATE("Produces the most vibrant colors. Not recommended for proofing. Incompatible with paper "
                 "simulation.")},
    {CCK_SIM_SPEED, L"XGAM",
     wxTRANSLATE("Shades of cyan, magenta or yellow are not converted in order to produce vibrant colors. Not "
                 "recommended for proofing.")},
    {CCK_COLOR_REND_DICT, L"PHOTOGRAPHIC",
     wxTRANSLATE("Prioritizes smooth color transitions typically found in photographs and scanned artwork.")},
    {CCK_COLOR_REND_DICT, L"PRESENTATION",
     wxTRANSLATE("Prioritizes bright saturated colors typically found in presentation graphics and charts. "
                 "Optimized for mixed-use of graphics and photographs.")},
    {CCK_COLOR_REND_DICT, L"RELATIVE",
     wxTRANSLATE("Prioritizes color accuracy, while optimizing brightest whites in photographs.")},
    {CCK_COLOR_REND_DICT, L"ABSOLUTE",
     wxTRANSLATE("Prioritizes color accuracy, while optimizing more color-accurate and possibly less bright "
                 "whites in photographs.")},
    {CCK_PURE_BLACK, L"BLACKNORMAL",
     wxTRANSLATE("Uses conventional processing of 100% black. Incompatible with black overprint.")},
    {CCK_PURE_BLACK, L"OFF",
     wxTRANSLATE("Uses conventional processing of 100% black. Incompatible with black overprint.")},
    {CCK_PURE_BLACK, L"BLACKPUREON",
     wxTRANSLATE("100% black in incoming documents will be printed with 100% black.")},
    {CCK_PURE_BLACK, L"ON", wxTRANSLATE("100% black in incoming documents will be printed with 100% black.")},
    {CCK_PURE_BLACK, L"BLACKRICHON",
     wxTRANSLATE("100% black in incoming documents will be printed with 100% black plus cyan. Incompatible with "
                 "black overprint.")},
    {CCK_PURE_BLACK, L"BLACKRICHPURE",
     wxTRANSLATE("Set cyan, magenta and yellow values to 0% when black is set to 100%.")},
    {CCK_BLK_OVP_CTRL, L"OFF",
     wxTRANSLATE("Use conventional processing by knocking out. May produce white halos around objects.")},
    {CCK_BLK_OVP_CTRL, L"TEXTONLY",
     wxTRANSLATE("Automatically overprint text only. The background color is preserved.")},
    {CCK_BLK_OVP_CTRL, L"TEXTGRAPHICS",
     wxTRANSLATE("Automatically overprint text and vector objects. The background color is preserved.")},
    {CCK_KONLY_GRAY_RGB, L"OFF", wxTRANSLATE("Custom processing is not applied.")},
    {CCK_KONLY_GRAY_RGB, L"TEXTGRAPHICS",
     wxTRANSLATE("Custom processing is applied to only text and graphics.")},
    {CCK_KONLY_GRAY_RGB, L"TEXTGRAPHICSIMAG", wxTRANSLATE("Custom processing is applied to all object types.")},
    {CCK_KONLY_GRAY_RGB, nullptr,
     wxTRANSLATE("Gray RGB objects of the selected types are printed using only black toner. When the selection is "
                 "\"Off\", no custom color management is applied to gray RGB objects. RGB is considered gray when "
                 "R, G and B values are equal (R=G=B).")},
    {CCK_KONLY_GRAY_CMYK, L"OFF", wxTRANSLATE("Custom processing is not applied.")},
    {CCK_KONLY_GRAY_CMYK, L"TEXTGRAPHICS",
     wxTRANSLATE("Custom processing is applied to only text and graphics.")},
    {CCK_KONLY_GRAY_CMYK, L"TEXTGRAPHICSIMAG", wxTRANSLATE("Custom processing is applied to all object types.")},
    {CCK_KONLY_GRAY_CMYK, nullptr,
     wxTRANSLATE("Gray CMYK objects of the selected types are printed using only black toner. When the selection "
                 "is \"Off\", no custom color management is applied to gray CMYK objects. CMYK is considered gray "
                 "when C, M and Y values are all equal to zero.")},
};

// Printed as the label, a space and the present value of the setting.
struct TileLine {
    COLORCONTROLKEYS key;
    // Null marks an unused place in TileTexts::lines.
    const char* label;
};
// What DescribeTile says of a tile: the heading first, then a line for each setting in the order
// given here.
struct TileTexts {
    ColorTile tile;
    const char* heading;
    // Places that a row leaves out are zeroed, which makes their labels null, and DescribeTile
    // skips them. The output tile fills one of the four and the spot tile none. A fifth setting
    // needs a larger array.
    TileLine lines[4];
};
// Found by the tile member, not by position, so the order of the rows is free.
// ColorTile::Calibration has no row, and DescribeTile returns an empty description for it.
constexpr TileTexts kTileTexts[] = {
    {ColorTile::CMYK, wxTRANSLATE("Settings for CMYK and grayscale data."),
     {{CCK_SIMULATION, wxTRANSLATE("CMYK source profile:")},
      {CCK_SIM_SPEED, wxTRANSLATE("CMYK processing method:")},
      {CCK_EMBEDDED_CMYK, wxTRANSLATE("Use embedded profile when present (CMYK):")},
      {CCK_USE_PDFX_OUTPUT_INTENT, wxTRANSLATE("PDF/X output intent:")}}},
    {ColorTile::RGB, wxTRANSLATE("Settings for handling RGB and Lab data."),
     {{CCK_RGB_OVERRIDE, wxTRANSLATE("RGB source profile:")},
      {CCK_COLOR_REND_DICT, wxTRANSLATE("Rendering intent:")},
      {CCK_EMBEDDED_RGB, wxTRANSLATE("Use embedded profile when present (RGB):")},
      {CCK_RGB_SEP, wxTRANSLATE("Separate RGB/Lab to CMYK source:")}}},
    {ColorTile::Spot, wxTRANSLATE("Setting for handling spot color data."), {}},
    {ColorTile::GrayAndBlack, wxTRANSLATE("Settings for handling custom processing of gray objects."),
     {{CCK_KONLY_GRAY_RGB, wxTRANSLATE("RGB gray processing:")},
      {CCK_KONLY_GRAY_CMYK, wxTRANSLATE("CMYK gray processing:")},
      {CCK_PURE_BLACK, wxTRANSLATE("Black text and graphics:")},
      {CCK_BLK_OVP_CTRL, wxTRANSLATE("Black overprint (for pure black):")}}},
    {ColorTile::Output, wxTRANSLATE("Setting for handling all color conversion for the output device."),
     {{CCK_OUT_PROFILE, wxTRANSLATE("Output Profile:")}}},
};

// Settings that name a profile and can therefore lack it. A key without a row here never leads to
// a warning, whatever the editor reports.
struct MissingTexts {
    COLORCONTROLKEYS profile;
    const char* warning;
    const char* advice;
};
constexpr MissingTexts kMissingTexts[] = {
    {CCK_SIMULATION, wxTRANSLATE("The CMYK source profile specified in job properties is missing."),
     wxTRANSLATE("Install or select a different CMYK source profile.")},
    {CCK_RGB_OVERRIDE, wxTRANSLATE("The RGB source profile specified in job properties is missing."),
     wxTRANSLATE("Install or select a different RGB source profile.")},
    {CCK_OUT_PROFILE, wxTRANSLATE("The output profile specified in job properties is missing."),
     wxTRANSLATE("Install or select a different output profile.")},
};
// clang-format on

wxString GetTileValue(const ColorEditor& editor, COLORCONTROLKEYS key)
{
    // A switch has no value name worth showing, so its state is put into words. In the
    // undetermined state neither word would be true, and the name from the editor is used as for
    // other settings.
    const wxCheckBoxState state = editor.GetState(key);
    if (IsColorSwitch(key) && state != wxCHK_UNDETERMINED)
        return state == wxCHK_CHECKED ? _("Enabled") : _("Disabled");
    // For these four settings an empty name reads as "Disabled", so that the line in the tile does
    // not end after its label. Other settings keep the empty name.
    const bool black = key == CCK_KONLY_GRAY_RGB || key == CCK_KONLY_GRAY_CMYK || key == CCK_PURE_BLACK ||
                       key == CCK_BLK_OVP_CTRL;
    const wxString name = editor.GetValueName(key);
    return name.empty() && black ? _("Disabled") : name;
}

std::optional<wxString> DescribeOption(const ColorEditor& editor, COLORCONTROLKEYS key)
{
    // Read once, as it is compared with many rows. Without a matching row the result is empty, and
    // DescribeControl then has nothing to say about the control.
    const String value = editor.GetValue(key);
    for (const OptionText& row : kOptionTexts)
        if (row.key == key && (!row.option || value == row.option)) return wxGetTranslation(row.text);
    return {};
}

wxString DescribeSource(const ColorEditor& editor, COLORCONTROLKEYS source)
{
    const String value = editor.GetValue(source);
    // Tested before the value, because a link in force needs the hint about the output profile
    // whatever the value is.
    if (editor.IsLinked(source))
        return _(
            "Use selected \"Device Link\" profile. To complete the selection of the device link, select an "
            "output profile marked with a link icon.");
    // RGB is finished here; the tests below and their texts are for CMYK alone.
    if (source == CCK_RGB_OVERRIDE)
        return value == L"NONE" ? _("RGB source set to \"None\" uses profile embedded in RGB data.")
                                : _("Uses selected profile for RGB data.");
    // Comes before the general test for no profile because its text differs: this choice by-passes
    // the calibration too, while the next one still uses it.
    if (value == kMatchCopy)
        return _("CMYK source set to \"Huevant off\" by-passes both conversion and calibration.");
    // Several choices can end here, so the sentence names the one in force.
    if (IsNoProfile(value))
        return wxString::Format(_("CMYK source set to \"%s\" by-passes conversion and uses calibration."),
                                editor.GetValueName(source));
    return _("Use selected profile for untagged CMYK and grayscale data.");
}

wxString DescribeIntent(const ColorEditor& editor)
{
    // An intent without a row gives an empty text instead of nothing, so that the note on links
    // below can still be added.
    wxString text = DescribeOption(editor, CCK_COLOR_REND_DICT).value_or(wxString());
    // With an RGB link in force the intent matters for Lab data only, and the text for the option
    // alone would mislead.
    if (editor.IsLinked(CCK_RGB_OVERRIDE)) text += " " + _("Applies to Lab conversion only.");
    return text;
}

std::optional<wxString> GetControlText(const ColorEditor& editor, COLORCONTROLKEYS key, ColorPart part)
{
    // Fixed texts go first and are the sole source for labels and radio buttons. CCK_SIMULATION
    // has rows for its radio buttons but none for Control, so its control goes on to the switch
    // below.
    for (const FixedText& row : kFixedTexts)
        if (row.key == key && row.part == part) return wxGetTranslation(row.text);
    // What follows depends on the present value and describes the control itself. A label without
    // a fixed text ends here with nothing.
    if (part != ColorPart::Control) return {};
    switch (key) {
        case CCK_SIMULATION:
        case CCK_RGB_OVERRIDE:
            return DescribeSource(editor, key);
        case CCK_COLOR_REND_DICT:
            return DescribeIntent(editor);
        case CCK_SPOT_COLORS:
            // An undetermined state gets the same text as an unchecked one.
            return editor.GetState(key) == wxCHK_CHECKED
                       ? _("Attempts to match the same color as the referenced spot color.")
                       : _("Attempts to match the color referenced by a simulation of the spot colors "
                           "included in "
                           "the document.");
        default:
            // Reached by plain lists such as CCK_SIM_SPEED, and by any setting without rows, for
            // which it returns nothing.
            return DescribeOption(editor, key);
    }
}

/// `text` is what is said of the setting in any case.
ColorDescription DescribeSetting(const ColorEditor& editor, COLORCONTROLKEYS key, const wxString& text)
{
    const auto row = std::find_if(std::begin(kMissingTexts), std::end(kMissingTexts),
                                  [&](const MissingTexts& texts) { return texts.profile == key; });
    // The row is checked first, so the editor is asked about a missing profile only for the three
    // keys of kMissingTexts. Otherwise the text goes back unchanged and without the warning flag.
    if (row == std::end(kMissingTexts) || !editor.IsMissing(key)) return {text};
    // The usual text, a blank line, the warning, the advice on the next line, another blank line
    // and the name. The name is taken straight from the data, not through GetValueName as
    // elsewhere.
    return {text + "\n\n" + wxGetTranslation(row->warning) + "\n" + wxGetTranslation(row->advice) + "\n\n" +
                wxString::Format(_("%s %s."), _("The missing profile name is:"), editor.GetData()[key]),
            true};
}
}  // namespace

std::optional<ColorDescription> DescribeControl(const ColorEditor& editor, COLORCONTROLKEYS key,
                                                ColorPart part)
{
    // Nothing said of the control also means no warning about it, as the warning is attached to a
    // text.
    const std::optional<wxString> text = GetControlText(editor, key, part);
    if (!text) return {};
    // Labels and radio buttons keep their plain text even when the profile is missing; the warning
    // belongs to the control.
    return part == ColorPart::Control ? DescribeSetting(editor, key, *text) : ColorDescription{*text};
}

ColorDescription DescribeTile(const ColorEditor& editor, ColorTile tile)
{
    const auto found = std::find_if(std::begin(kTileTexts), std::end(kTileTexts),
                                    [&](const TileTexts& texts) { return texts.tile == tile; });
    // True for the calibration, whose text comes from elsewhere.
    if (found == std::end(kTileTexts)) return {};
    const wxString heading = wxGetTranslation(found->heading);
    wxString text = heading;
    for (const TileLine& line : found->lines) {
        if (!line.label) continue;
        // The first missing profile ends the work: lines gathered so far are dropped, and the
        // result is the heading with the warning. If both the source and a later setting had one,
        // only the source would be reported.
        if (const ColorDescription missing = DescribeSetting(editor, line.key, heading); missing.isWarning)
            return missing;
        // A switch that the editor does not offer is left out altogether. Lists stay, even when
        // they are not offered.
        if (IsColorSwitch(line.key) && !editor.IsOffered(line.key)) continue;
        // The text still equals the heading only until the first line is added. That line is set
        // off by a blank line and the later ones follow directly: heading, blank line, "RGB source
        // profile: ...", "Rendering intent: ...".
        text += text == heading ? "\n\n" : "\n";
        text += wxGetTranslation(line.label) + " " + GetTileValue(editor, line.key);
    }
    return {text};
}

wxString GetColorAlert(const ColorEditor& editor)
{
    wxArrayString lines;
    // Held in a variable because the same sentence serves both sources, and the search in the loop
    // must find exactly this string to add it just once.
    const wxString activation =
        _("To activate selected \"Device Link\", select its associated output profile.");
    // The order here is the order of the lines: RGB before CMYK.
    for (const COLORCONTROLKEYS source : {CCK_RGB_OVERRIDE, CCK_SIMULATION}) {
        // A link in force tells what it disables. A source that merely lists links gets the hint
        // on how to activate one, so a source never yields both.
        if (editor.IsLinked(source))
            lines.Add(
                source == CCK_RGB_OVERRIDE
                    ? _("When RGB \"Device Link\" is activated, \"Separate RGB/Lab to CMYK source\" and "
                        "custom processing for RGB grays are disabled.")
                    : _("When CMYK \"Device Link\" is activated, processing method, paper simulation and "
                        "custom processing for incoming CMYK grays are disabled."));
        else if (editor.ListsLinks(source) && lines.Index(activation) == wxNOT_FOUND)
            lines.Add(activation);
    }

    // Separation and gray processing exclude each other, so at most one of the two sentences below
    // is added. Gray processing counts as active when it is offered and has a known value other
    // than OFF: TEXTGRAPHICS adds the sentence, an empty value does not.
    const String gray = editor.GetValue(CCK_KONLY_GRAY_RGB);
    if (editor.GetState(CCK_RGB_SEP) == wxCHK_CHECKED)
        lines.Add(
            _("When \"Separate RGB/Lab to CMYK source\" is activated, custom processing for RGB grays is "
              "disabled."));
    else if (editor.IsOffered(CCK_KONLY_GRAY_RGB) && !gray.empty() && !IsUnknownSetting(gray) &&
             gray != L"OFF")
        lines.Add(
            _("When custom processing for RGB grays is activated, \"Separate RGB/Lab to CMYK source\" is "
              "disabled."));
    // No lines give an empty string, which tells the caller that nothing is switched off. The '\0'
    // keeps wxJoin from escaping anything.
    return wxJoin(lines, '\n', '\0');
}
