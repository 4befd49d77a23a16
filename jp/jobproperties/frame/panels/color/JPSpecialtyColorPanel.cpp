#include "JPSpecialtyColorPanel.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/subgroups/JPUIClearCoat.h"
#include "jp/jobproperties/jpmanager/rules/Inks.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/statline.h>

namespace
{
struct StationBlock {
    int number;
    String area;
    String subGroup;
};

std::vector<StationBlock> GetStations(const QZControlInfo& model)
{
    std::vector<StationBlock> stations;
    for (const String& area : Ink::GetAreaKeys(model))
        // "*QZColorant1Area" has the sub-group "FPColorant1Area".
        if (wxString rest; area.StartsWith(Key::QZColorant, &rest))
            stations.push_back({LeadingInt(rest), area, Key::FPColorant + rest});
    return stations;
}

/// Empty for an empty station.
String GetInkName(const QZControlInfo& model, int station)
{
    const String key = Key::QZColorant + StrFmt::GetTxt(station) + L"Opt";
    String ink;
    model.GetColorantInstallableOpt(key, ink);
    String name;
    if (!ink.empty() && ink != kFalse) model.GetControlOptionName(key, ink, name);
    return name;
}
}  // namespace

void JPSpecialtyColorGroupControls::AddControls(const Strings& keys)
{
    if (AddStations() && !WithoutHidden(keys).empty()) {
        // What follows has no header, and belongs to no station.
        GetLayoutSizer()->Add(new wxStaticLine(this), 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
        GetLayoutSizer()->AddSpacer(Spacing::Margin);
    }
    JPGroupControls::AddControls(keys);
}

bool JPSpecialtyColorGroupControls::AddStations()
{
    KeyValues subGroups;
    Model().GetSubGroups(m_kvGroup.key, subGroups);
    bool hasLimit = false;
    for (const StationBlock& station : GetStations(Model())) {
        KeyValue subGroup(station.subGroup, StrUtl::GetValue(subGroups, station.subGroup));
        Strings keys;
        Model().GetSubGroupControls(m_kvGroup.key, station.subGroup, keys);
        if (keys.empty() || !Session().IsClearCoatInstalled(station.number)) continue;

        // The description has the limit with the first station, whatever ink that holds.
        StrUtl::DeleteKey(keys, Key::QZColorant_NoTonerLimit);
        if (!hasLimit && Ink(Session(), station.area).CanLiftLimit()) {
            keys.emplace_back(Key::QZColorant_NoTonerLimit);
            hasLimit = true;
        }
        if (const String ink = GetInkName(Model(), station.number); !ink.empty())
            subGroup.value =
                UILanguageManager::Localize1(subGroup.value) + UILanguageManager::Localize(L": ") + ink;
        JPPanelHeader* header = AddSubGroupHeader(subGroup);
        auto* block = new JPUIClearCoat(m_sessionId, this, subGroup, keys, station.area, false);
        // All stations have the same controls.
        accessibility::SetName(block, header->GetTitle());
        SetSubGroup(block, header);
    }
    return !GetSubGroups().empty();
}

void JPSpecialtyColorGroupControls::AddSubGroups(const KeyValues& subGroups)
{
    Strings shown = {Key::FPClearCoat, Key::FPClearDryInk};
    for (const StationBlock& station : GetStations(Model()))
        shown.push_back(station.subGroup);
    KeyValues others = subGroups;
    EraseIf(others, [&](const KeyValue& subGroup) { return Has(shown, subGroup.key); });
    JPGroupControls::AddSubGroups(others);
}
