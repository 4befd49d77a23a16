// What follows from the user's change of a setting, in the model and in the other windows.
#include "JPDlgContainer.h"
#include "JPUIBaseControl.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

// Asks the UI container first and falls back on the dialog around the control. Callers must expect
// null where there is neither, as ShowInOthers does.
JPUIContainer* JPUIBaseControl::FindContainer()
{
    if (auto* container = dynamic_cast<JPUIContainer*>(GetUIContainer())) return container;
    JPDlgContainer* dialog = JPDlgContainer::Of(this);
    return dialog ? &dialog->Container() : nullptr;
}

void JPUIBaseControl::UpdateControlSetting()
{
    Strings changed;
    GetKeys(changed);
    if (!changed.empty()) {
        // std::exchange hands over what RememberBeside collected and leaves the map empty, so that
        // the next change does not start from old values. The keys that followed join the
        // control's own, and ShowInOthers gets both.
        const SettingRules rules(Session());
        StrUtl::AppendKeys(rules.FollowChange(changed, std::exchange(m_formerSettings, {})), changed, true);
    }
    DisplayIcons();
    UpdateButton();
    ShowInOthers(changed);
}

// The control's own keys are left out. Repeated calls add to the same map, job by job, until
// UpdateControlSetting uses it up.
void JPUIBaseControl::RememberBeside(const Strings& keys)
{
    Strings others = keys;
    EraseIf(others, [this](const String& key) { return HasKey(key); });
    for (const auto& [job, settings] : SettingRules(Session()).Remember(others))
        StrUtl::AppendSets(settings, m_formerSettings[job], true);
}

void JPUIBaseControl::ShowInOthers(const Strings& keys)
{
    if (!IsInDialog()) return Session().ShowChanges(keys, true, this);
    // The windows behind a dialog are told when it closes.
    if (JPUIContainer* dialog = FindContainer())
        for (const String& key : keys)
            dialog->UpdateUIFromControl(key, this);
}
