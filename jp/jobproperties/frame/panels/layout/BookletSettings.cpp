#include "BookletSettings.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/rules/ConstraintsSuspended.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPUIBase.h"

#include <algorithm>

namespace
{
constexpr const wchar_t* kBookletKinds[] = {L"TwoUp", L"NestSaddle", L"Perfect", L"WrapCoverBook"};
constexpr wchar_t kFirstBookletType[] = L"TwoUp";
constexpr wchar_t kFirstGangupType[] = L"Speed";
}  // namespace

LayoutMode GetBookletSelFromOptionKey(const String& type)
{
    if (!IsDefinite(type) || type == kFalse) return LayoutMode::Normal;
    const bool bound = std::any_of(std::begin(kBookletKinds), std::end(kBookletKinds),
                                   [&](const wchar_t* kind) { return type.Contains(kind); });
    return bound ? LayoutMode::Booklet : LayoutMode::Gangup;
}

void BookletSettings::Reset() const
{
    QZControlInfo& model = m_session.GetModel();
    KeyValues defaults;
    for (const KeyValue& setting : m_session.GetServer().GetServerDefaults(m_session.m_iDevIndex))
        if (model.IsBookletKey(setting.key) || m_session.IsExtraBookletKey(setting.key))
            defaults.push_back(setting);

    Strings keys = ResetWhatBlocks({Key::QZRIPBooklet, StrUtl::GetValue(defaults, Key::QZRIPBooklet)});
    StrUtl::GetStringArray(defaults, keys, false);
    keys.insert(keys.end(), {Key::QZOutputBin, Key::QZPBTrimMode});
    {
        // On the way, a default may conflict with a setting whose turn has not come yet.
        const ConstraintsSuspended suspended(model, keys);
        model.SetControlsSettings(defaults, true, true);
    }
    ResetImposeCoverMediaSetting();
    keys.emplace_back(Key::QZPCMID);
    Show(keys);
}

/// The keywords that have got the description's default.
Strings BookletSettings::ResetWhatBlocks(const KeyValue& option) const
{
    QZControlInfo& model = m_session.GetModel();
    bool blocked = false;
    model.IsControlOptionConstrained(option, blocked);
    KeyValues settings;
    if (blocked) model.GetControlOptionConstrainingControls(option, settings);
    Strings keys;
    for (KeyValue& setting : settings) {
        model.GetControlPPDDefault(setting.key, setting.value);
        keys.push_back(setting.key);
    }
    const ConstraintsSuspended suspended(model, keys);
    model.SetControlsSettings(settings, true, true);
    return keys;
}

bool BookletSettings::Select(LayoutMode mode) const
{
    if (mode == LayoutMode::Normal) {
        Reset();
        return true;
    }
    QZControlInfo& model = m_session.GetModel();
    if (GetBookletSelFromOptionKey(model.GetSetting(Key::QZRIPBooklet)) == mode) return true;

    const int result = SetCheckedInEachJob(
        model, {Key::QZRIPBooklet, mode == LayoutMode::Booklet ? kFirstBookletType : kFirstGangupType});
    if (IsConflict(result) ? !m_session.GetMainUI().OpenConstraintDlg(nullptr) : result < 0) return false;
    // The solution of a conflict may have changed anything.
    m_session.GetMainUI().UpdateUISettings();
    Show({Key::QZRIPBooklet});
    return true;
}

void BookletSettings::ResetImposeCoverMediaSetting() const
{
    QZControlInfo& model = m_session.GetModel();
    QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    enumMMSettingType kind{};
    KeyValues cover;
    if (!mixedMedia || !mixedMedia->GetBMCoverSetting(kind, cover, kSelectedJobs)) return;
    if (StrUtl::FindKey(cover, Key::ImposeMMCover, false) < 0) return;

    QZMixedMediaSettings& settings = *mixedMedia->m_settings;
    KeyValues front;
    settings.GetInitSettings(MM_FRONT_COVER, front);
    settings.UpdateFrontCoverSetting(false, kSelectedJobs);
    mixedMedia->SetFrontCoverSetting(front);
    KeyValues back;
    settings.GetInitSettings(MM_BACK_COVER, back);
    settings.UpdateBackCoverSetting(false, kSelectedJobs);
    mixedMedia->SetBackCoverSetting(back);

    model.SetControlSetting(Key::QZCoverSizePCMID, kNoMedium);
    model.SetControlSetting(Key::QZCoverSizePCSizeName, kNoMedium);
    Show({Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName, Key::QZMMInUse});
}

void BookletSettings::Show(const Strings& keys) const
{
    for (const String& key : keys) {
        m_session.GetMainUI().UpdateUIFromControl(key);
        m_session.UpdateControlUpdateKeys(key);
    }
    m_session.UpdateJobOverviewSetting({});
    m_session.GetMainUI().SettingChanged(keys);
}
