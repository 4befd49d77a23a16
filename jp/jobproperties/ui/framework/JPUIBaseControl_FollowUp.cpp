// What follows from the user's change of a setting, in the model and in the other windows.
#include "JPDlgContainer.h"
#include "JPUIBaseControl.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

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
    if (!changed.empty()) StrUtl::AppendKeys(FollowChange(changed), changed, true);
    DisplayIcons();
    UpdateButton();
    if (!changed.empty() && !IsInDialog()) TellMainWindow(changed);
}

Strings JPUIBaseControl::FollowChange(const Strings& keys)
{
    // The user never saw these settings change, so Cancel of the window around the control must know them.
    SettingsBackup replaced;
    const auto backUp = [&](const String& key) { BackUpSetting(Session(), key, replaced); };
    const Strings followed =
        SettingRules(Session()).FollowChange(keys, backUp, std::exchange(m_formerSettings, {}));

    JPUIContainer* container = FindContainer();
    if (container && (!replaced.empty() || replaced.mixedMedia)) container->KeepForCancel(replaced);
    // The windows behind a dialog are told when it closes.
    if (container && IsInDialog())
        for (const String& key : followed)
            container->UpdateUIFromControl(key, this);
    return followed;
}

void JPUIBaseControl::TellMainWindow(const Strings& changed)
{
    JPUISession& session = Session();
    session.GetMainUI().SettingChanged(changed);
    for (const String& key : changed) {
        if (IsSimpleUI()) session.AddSummaryUpdateKey(key);
        session.GetMainUI().UpdateUIFromControl(key, this);
        session.UpdateJobOverviewSetting(key);
        session.UpdateControlUpdateKeys(key);
    }
}
