/*
 * Turns a job's settings into one drop-down for each tray, and the choices back into settings. The
 * constructor reads the bins first, because the drop-downs keep a reference to m_bins, and then
 * fills m_choices in the order of the trays. GetData relies on that order to pair each choice with
 * the keys of its tray. The mapping passed in is not kept; the answer is built anew from the
 * drop-downs.
 */
#include "JPDlgSPDOutputTrayMapping.h"

#include "PageDeviceTexts.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"
#include "jp/jobproperties/mappings/KeyedChoice.h"
#include "jp/jobproperties/mappings/MappingTable.h"

#include <wx/stattext.h>

namespace
{
constexpr const wchar_t* kTrayLabels[] = {Localizable(L"Tray 1*"), Localizable(L"Tray 2*"),
                                          Localizable(L"Tray 3*"), Localizable(L"Tray 4*")};
// The number of labels decides how many rows are made, how many the table shows at once and how
// many trays GetData writes.
constexpr int kTrayCount = std::size(kTrayLabels);
constexpr int kLabelWidth = 100;
constexpr int kBinWidth = 300;

/// (key of the tray switch, key of its bin).
KeyValue GetKeys(int tray)
{
    KeyValue keys;
    CSPDDataProvider::FormatSPDOutputBinMappingKeys(tray, keys.key, keys.value);
    return keys;
}
}  // namespace

JPDlgSPDOutputTrayMapping::JPDlgSPDOutputTrayMapping(long session, wxWindow* parent, const KeyValues& mapping)
    : JPDlgContainer(session, parent, GetPageDeviceTitle())
{
    ReadBins();
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(MappingTable::CreateTitle(
        this, UILanguageManager::Localize(L"Define the Set Page Device output bin mapping")));

    const std::vector<MappingTable::Column> columns = {
        {L"Output Bin*", kLabelWidth},
        {{}, 0, true},
        {UILanguageManager::Localize(L"Physical Bin"), kBinWidth}};
    auto* table = new MappingTable(this, columns, kTrayCount);
    for (int tray = 0; tray < kTrayCount; ++tray) {
        const wxString label = UILanguageManager::Localize(kTrayLabels[tray]);
        wxWindow* name = UIText::CreateStaticUI(table->GetArea(), label);
        const String bin = StrUtl::GetValue(mapping, GetKeys(tray).value);
        // A bin that is not among the installed ones stays selected under the name that the model
        // has for it, or under its key if that name is empty. An empty key selects the first
        // installed bin.
        m_choices.push_back(new KeyedChoice(table->GetArea(), m_bins, bin, kBinWidth, GetBinName(bin)));
        accessibility::SetName(m_choices.back(), label);
        table->AddRow({name, nullptr, m_choices.back()});
    }
    contents->Add(table, 1, wxEXPAND | wxTOP | wxBOTTOM, Spacing::Controls);
    contents->Add(CreatePageDeviceNotes(
        this, UILanguageManager::Localize(L"Preflight the job for the list of Output Bins.")));
    SetContents(contents);
    AdjustPosition();
}

String JPDlgSPDOutputTrayMapping::GetBinName(const String& key) const
{
    String name;
    Model().GetControlOptionName(Key::QZOutputBin, key, name);
    return name;
}

void JPDlgSPDOutputTrayMapping::ReadBins()
{
    // The installed bins come as names while the mapping needs keys, so each key of the model is
    // looked up by its name. Index compares with regard to case. The drop-downs list the bins in
    // the order of the model's keys.
    const wxArrayString installed = CSPDDataProvider::GetOutputTrayOptions(Model());
    Strings keys;
    Model().GetControlOptionKeys(Key::QZOutputBin, keys);
    for (const String& key : keys)
        if (const String name = GetBinName(key); installed.Index(name) != wxNOT_FOUND)
            m_bins.emplace_back(key, name);
}

KeyValues JPDlgSPDOutputTrayMapping::GetData() const
{
    KeyValues mapping;
    for (int tray = 0; tray < kTrayCount; ++tray) {
        const KeyValue keys = GetKeys(tray);
        // Each tray's switch is written, whether or not a bin follows. Trays count from 0 in the
        // code but from 1 in the value: tray 0 gives Tray1.
        mapping.emplace_back(keys.key, wxString::Format("Tray%d", tray + 1));
        // The key is empty when there are no bins to choose from and the mapping named none. The
        // bin's setting is then left out instead of being written empty.
        if (const String bin = m_choices[tray]->GetKey(); !bin.empty()) mapping.emplace_back(keys.value, bin);
    }
    return mapping;
}
