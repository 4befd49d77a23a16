#include "JPHuevantPanel.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

#include <wx/statline.h>
#include <wx/stattext.h>

void JPHuevantControls::AddGroupControls()
{
    Strings all, own;
    Model().GetGroupControls(m_kvGroup.key, all, false);
    Model().GetGroupControls(m_kvGroup.key, own, true);
    KeyValues subGroups;
    Model().GetSubGroups(m_kvGroup.key, subGroups);

    const String mode = Model().GetColorModeKey();
    if (Has(all, mode)) {
        KeyValue subGroup(Key::FPColorMode, Localizable(L"Color mode"));
        Strings keys;
        const auto declared = std::find_if(subGroups.begin(), subGroups.end(), [](const KeyValue& other) {
            return other.key.CompareNoCase(Key::FPColorMode) == 0;
        });
        if (declared != subGroups.end()) {
            subGroup = *declared;
            subGroups.erase(declared);
            Model().GetSubGroupControls(m_kvGroup.key, subGroup.key, keys);
        }
        StrUtl::DeleteKey(own, mode);
        StrUtl::DeleteKey(keys, mode);
        keys.insert(keys.begin(), mode);
        if (Session().IsCMYKPLUSSupported())
            AddColorModeControls(subGroup, keys);
        else
            AddControls({mode});
    }
    AddControls(own);
    AddSubGroups(subGroups);
}

void JPHuevantControls::AddColorModeControls(const KeyValue& subGroup, const Strings& keys)
{
    JPPanelHeader* header = AddSubGroupHeader(subGroup);
    JPGroupControlBase* area = GetSubGroupControls(subGroup);
    if (JPUIBase* mode = area->AddUI(keys.front())) {
        // The header says it, unless there are icons that need it.
        if (!mode->HasUIFlag(UIFlag::Lock)) mode->GetLabelWindow()->Hide();
        area->LayoutUIs(0);
        mode->CreateAndAddCtrlsFromKeys(area->WithoutHidden(keys));
    }
    SetSubGroup(area, header);
    // What follows has no header, and is no part of it.
    GetLayoutSizer()->Add(new wxStaticLine(this), 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
    GetLayoutSizer()->AddSpacer(Spacing::Margin);
}

void JPHuevantControls::GetUIControlKeys(Strings& keys, bool withSubGroupMarkers)
{
    JPGroupControls::GetUIControlKeys(keys, withSubGroupMarkers);
    Strings expertKeys;
    Model().GetHuevantExpertKeys(expertKeys, false);
    StrUtl::AppendKeys(expertKeys, keys, true);
}

void JPHuevantControls::UpdateUI(UIBase_X* changed, bool byUser)
{
    JPGroupControls::UpdateUI(changed, byUser);
    if (byUser && changed->GetKey() == Key::QZOutProfile) UpdateUIs();
}
