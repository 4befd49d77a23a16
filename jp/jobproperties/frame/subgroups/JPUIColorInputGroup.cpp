/*
 * Arranges the color sources in headed blocks, two to a row, and notes at each source the device
 * link in use. The constructor walks kBlocks to build headings and controls, then narrows the left
 * column if the right one needs room. ShowDeviceLinks walks the same table, after a full update
 * and after a change to a source or the output profile.
 */
#include "JPUIColorInputGroup.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/ColorBlock.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"

#include <wx/stattext.h>

namespace
{
struct Block {
    const ColorBlock& colors;
    const wchar_t* title;
    const char* picture;
};
// The order fixes the places: RGB and CMYK share the first row, gray and spot the second. Where
// gray is left out, spot moves to the left of the second row.
constexpr Block kBlocks[] = {
    {kRgbBlock, Localizable(L"RGB/Lab"), "i_rgb"},
    {kCmykBlock, Localizable(L"CMYK"), "i_cmyk"},
    {kGrayBlock, Localizable(L"Grayscale"), "i_black"},
    {kSpotBlock, Localizable(L"Spot color"), "i_spot"},
};
}  // namespace

JPUIColorInputGroup::JPUIColorInputGroup(long session, wxWindow* parent, const KeyValue& subGroup,
                                         const Strings&)
    : JPFeatureControls(session, parent, subGroup)
{
    std::vector<std::array<wxBoxSizer*, 2>> rows;
    size_t column = 0;
    for (const Block& block : kBlocks) {
        const Strings ofBlock = WithoutHidden(block.colors.GetKeys(Model()));
        // Few printers treat gray apart.
        if (ofBlock.empty() && &block.colors == &kGrayBlock) continue;
        // A new pair of columns starts when the left one is due; column then flips between 0 and
        // 1, and a skipped block does not flip it.
        if (column == 0) rows.push_back(CreateSizers());
        wxBoxSizer& place = *rows.back()[column];
        AddHeading(block.title, block.picture, place);
        for (const String& key : ofBlock)
            if (JPUIBase* control = AddUI(key)) place.Add(control, 0, wxBOTTOM, Spacing::Controls);
        column = 1 - column;
    }

    // With the icons of the customization tool the right column takes more than its share.
    constexpr int kRoom = kRightColumnWidth - Spacing::Tight;
    int excess = 0;
    // The largest overrun of all rows is used for each of them, so the columns stay aligned. If
    // one right column needs 20 pixels more than kRoom, the left columns all become kColumnWidth -
    // 20; without an overrun they keep kColumnWidth.
    for (const auto& row : rows)
        excess = std::max(excess, row[kRight]->CalcMin().x - kRoom);
    for (const auto& row : rows)
        SetLeftColumn(row[kLeft], kColumnWidth - excess);
}

void JPUIColorInputGroup::AddHeading(const wchar_t* title, const char* picture, wxSizer& column)
{
    const wxBitmap& bitmap = SharedBitmaps::GetColorBitmap(picture);
    // The title starts at the indent of the labels below, or further right if the picture needs
    // it. With an indent of 40, a picture of 16 and a gap of 6, the spacer is 18; with no indent
    // it is 0, and it cannot become negative.
    const int place = std::max(GetIndent(), bitmap.GetWidth() + Spacing::Related);
    wxStaticText* text = JPUIBase::CreateStaticUI(this, UILanguageManager::Localize(title));
    text->SetFont(text->GetFont().Bold());

    auto* heading = new wxBoxSizer(wxHORIZONTAL);
    heading->AddSpacer(place - Spacing::Related - bitmap.GetWidth());
    heading->Add(new CNStaticBitmap(this, wxID_ANY, bitmap), 0, wxALIGN_CENTER_VERTICAL);
    heading->AddSpacer(Spacing::Related);
    heading->Add(text, 0, wxALIGN_CENTER_VERTICAL);
    column.Add(heading, 0, wxBOTTOM, Spacing::Related);
}

void JPUIColorInputGroup::UpdateUIs()
{
    JPFeatureControls::UpdateUIs();
    ShowDeviceLinks();
}

void JPUIColorInputGroup::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    const bool isSource = AnyOf(kBlocks, [&](const Block& block) { return key == block.colors.leader; });
    if (isSource || key == Key::QZOutProfile) ShowDeviceLinks();
}

void JPUIColorInputGroup::ShowDeviceLinks()
{
    for (const Block& block : kBlocks) {
        JPUIBase* source = GetUIBaseFromKeyword(block.colors.leader);
        if (!source) continue;
        const std::optional<wxString> link = block.colors.FindDeviceLink(Model());
        wxString note;
        // No link and an empty link both leave the note empty, which replaces the text of a link
        // that no longer applies.
        if (link && !link->empty())
            note = L"** " + wxString::Format(UILanguageManager::Localize(L"\"%s\" is selected"), *link);
        source->SetStaticTxtCtlLabelToolTip(note, link.value_or(wxString()), Spacing::WidestChoice);
    }
}
