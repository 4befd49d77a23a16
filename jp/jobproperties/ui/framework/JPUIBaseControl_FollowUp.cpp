// What follows from the user's change of a setting, in the model and in the other windows.
#include "JPDlgContainer.h"
#include "JPUIBaseControl.h"
#include "SettingRules.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
String CurrentSetting(const JPUIBase& control, const String& key)
{
    String value;
    control.Model().GetControlCurrentSetting(key, value);
    return value;
}

/// The user never saw this setting change, so Cancel of the dialog around the control must know it.
void BackUpInDialog(JPUIBase& control, const String& key)
{
    if (JPDlgContainer* dialog = JPDlgContainer::Of(&control)) dialog->BackupSetting(key);
}

void SetFollower(JPUIBase& control, const String& key, const String& value)
{
    BackUpInDialog(control, key);
    control.Model().SetControlSetting(key, value);
}

void TellSummary(const JPUIBase& control, const String& key)
{
    if (control.IsSimpleUI()) control.Session().AddSummaryUpdateKey(key);
}

/// The mapping of variable data was made for the former master.
void ResetVariableDataMapping(JPUIBase& control)
{
    JPUISession& session = control.Session();
    const std::vector<int> jobs = session.GetSelectedJobs();
    if (jobs.size() != 1) return;
    session.ResetEnTJMappingToDefaultMapping(jobs.front());
    control.Model().SetEnTJValueToMapping(jobs.front(), false);
    SetFollower(control, Key::QZEnhancedTJ, L"False");
    session.GetMainUI().UpdateUIFromControl(Key::QZEnhancedTJ);
}

void FollowThirdPartyLogin(JPUIBase& control)
{
    SessionWindow& mainWindow = control.Session().GetMainUI();
    const bool thirdParty = CurrentSetting(control, Key::QZAllow3rdPartyUserAuth).CompareNoCase(L"True") == 0;
    SetFollower(control, Key::JPUserAuthWindows, thirdParty ? L"False" : L"True");
    if (thirdParty) {
        SetFollower(control, Key::JPUserAuthGuest, L"True");
        mainWindow.UpdateUIFromControl(Key::JPUserAuthGuest);
    }
    mainWindow.UpdateUIFromControl(Key::JPUserAuthWindows);
}
}  // namespace

void JPUIBaseControl::UpdateControlSetting()
{
    Strings changed;
    GetKeys(changed);
    if (!changed.empty()) {
        const String key = changed.front();
        DropPaperCatalogEntry(key, changed);
        FollowSpecialKeyword(key);
        // A dialog has rules of its own, and must be able to take everything back.
        if (!IsInDialog())
            StrUtl::AppendKeys(SettingRules(Model(), Session().GetUiType()).FollowChange(key), changed, true);
    }
    DisplayIcons();
    UpdateButton();
    if (!changed.empty() && !IsInDialog() && !Session().m_bBookletMakerOpen) TellMainWindow(changed);
}

// Whoever changes a property of the medium no longer prints on the catalog's entry.
void JPUIBaseControl::DropPaperCatalogEntry(const String& key, Strings& changed)
{
    JPUISession& session = Session();
    QZControlInfo& model = Model();
    const String entry = CurrentSetting(*this, Key::QZPCMID);
    const bool ofTheEntry = model.IsPaperCatalogMediaKey(key, entry);
    if (ofTheEntry) {
        // Without families the size name means nothing, and stays at this default.
        const bool ownSize =
            model.IsPCFamilySupported() && CurrentSetting(*this, Key::QZSizeName) == kCustomSizeName;
        if (session.GetServer().m_bAllowCustomSizeWithPC || ownSize || entry == kNoMedium ||
            (IsUnknownSetting(entry) && IsUnknownSettingAllowed()))
            return;
    } else if (!session.IsMultiJobLoaded() || !model.ControlHasFlag(key, L"MediaKey")) {
        return;
    }

    BackUpInDialog(*this, Key::QZPCMID);
    model.ResetPaperCatalogControl();
    changed.emplace_back(Key::QZPCMID);
    TellSummary(*this, Key::QZPCMID);
    session.GetMainUI().UpdateUIFromControl(Key::QZPCMID);

    if (!ofTheEntry || !model.IsPCFamilySupported()) return;
    SetFollower(*this, Key::QZSizeName, {});
    session.UpdateSizeNameUIOptions();
    session.EnableDisablePCRelatedControls();
}

void JPUIBaseControl::FollowSpecialKeyword(const String& key)
{
    JPUISession& session = Session();
    if (key == Key::QZUseMaster) ResetVariableDataMapping(*this);
    if (key == Key::QZNUpOption) {
        session.UpdatePageRangeUI();
        session.UpdatePageRangeUIForSpecialtyToner();
    }
    if (key == Key::QZAllow3rdPartyUserAuth) FollowThirdPartyLogin(*this);
    if (Model().IsAutoAjustmentKey(key)) {
        TellSummary(*this, Key::QZCorrection);
        session.UpdateAutoAdjustmentControl();
    }
}

void JPUIBaseControl::TellMainWindow(const Strings& changed)
{
    JPUISession& session = Session();
    session.GetMainUI().SettingChanged(changed);
    for (const String& key : changed) {
        TellSummary(*this, key);
        session.GetMainUI().UpdateUIFromControl(key, this);
        session.UpdateJobOverviewSetting(key);
        session.UpdateControlUpdateKeys(key);
    }
}
