// What follows from the user's change of a setting, in the model and in the other windows.
#include "JPDlgContainer.h"
#include "JPUIBaseControl.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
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
    // Dialogs can still be cancelled.
    if (!IsInDialog()) Model().GetMultiJobInfo()->KeepChoice(m_strKey);
    const Strings followed = SettingRules(Session()).FollowChange(keys, std::exchange(m_formerSettings, {}));
    if (IsInDialog()) ShowInOthers(followed);
    return followed;
}

void JPUIBaseControl::ShowInOthers(const Strings& keys)
{
    if (keys.empty()) return;
    // The windows behind a dialog are told when it closes.
    if (JPUIContainer* dialog = IsInDialog() ? FindContainer() : nullptr) {
        for (const String& key : keys)
            dialog->UpdateUIFromControl(key, this);
        return;
    }
    Session().GetMainUI().SettingChanged(keys);
    for (const String& key : keys) {
        Session().GetMainUI().UpdateUIFromControl(key, this);
        Session().UpdateJobOverviewSetting(key);
    }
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
