#include "JPImagePanel.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/subgroups/JPUIClearCoat.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

JPGroupControlBase* JPImagePanel::CreateControlUI()
{
    return new JPImageGroupControls(m_sessionId, this, GetGroup());
}

bool JPImageGroupControls::BelongsToClearCoatBlock(const KeyValue& subGroup) const
{
    return (subGroup.key == Key::FPClearCoat || subGroup.key == Key::FPClearDryInk) &&
           !Model().FindQZControlFromKeyword(Key::QZClearCoatTessel);
}

void JPImageGroupControls::AddControls(const Strings& keys)
{
    AddZeptonClearCoatControls();
    JPGroupControls::AddControls(keys);
}

void JPImageGroupControls::AddZeptonClearCoatControls()
{
    KeyValues subGroups;
    Model().GetSubGroups(m_kvGroup.key, subGroups);
    const KeyValue* first = nullptr;
    Strings keys;
    for (const KeyValue& subGroup : subGroups) {
        if (!BelongsToClearCoatBlock(subGroup)) continue;
        if (!first) first = &subGroup;
        Model().GetSubGroupControls(m_kvGroup.key, subGroup.key, keys);
    }
    constexpr int kAnyStation = -1;
    if (keys.empty() || !Session().IsClearCoatInstalled(kAnyStation)) return;
    SetSubGroup(new JPUIClearCoat(m_sessionId, this, *first, keys, {}, true), nullptr);
}

void JPImageGroupControls::AddSubGroups(const KeyValues& subGroups)
{
    KeyValues others;
    std::copy_if(subGroups.begin(), subGroups.end(), std::back_inserter(others),
                 [this](const KeyValue& subGroup) { return !BelongsToClearCoatBlock(subGroup); });
    JPGroupControls::AddSubGroups(others);
}
