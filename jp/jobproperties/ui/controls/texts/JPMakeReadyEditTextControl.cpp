/*
 * Refuses planning as long as a job that is ready for it lacks the id this control edits. The
 * check reads the model job by job, not the text field, and stops at the first gap with a message
 * that names the control.
 */
#include "JPMakeReadyEditTextControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

bool JPMakeReadyEditTextControl::IsMakeReadyKey(const String& keyword)
{
    return keyword.CompareNoCase(Key::QZMakeReadyProjectID) == 0 ||
           keyword.CompareNoCase(Key::QZMakeReadyOrderID) == 0;
}

bool JPMakeReadyEditTextControl::ValidatePlanSetting(wxWindow** bad)
{
    const QZControlInfo& model = Model();
    // The check applies only if both model flags are set, the keyword is one of the two ids and
    // the model has a control for it; otherwise planning is not held up here.
    if (!model.m_bBidi || !model.m_bMakeReady) return true;
    if (!IsMakeReadyKey(m_strKey) || !model.FindQZControlFromKeyword(m_strKey)) return true;

    const JobManager& jobs = Session().GetJobManager();
    for (int job = 0; job < jobs.GetJobCount(); ++job) {
        if (!jobs.IsJobReadyToPlan(job)) continue;
        // A new pair for each job, so that no value is left over from the job before.
        KeyValue setting(m_strKey);
        model.GetJobControlSetting(job, setting);
        // An unknown setting counts as missing, just like an empty one.
        if (!setting.value.empty() && !IsUnknownSetting(setting.value)) continue;

        if (bad) *bad = GetUIHandle();
        wxString message = UILanguageManager::Localize(L"Please specify %s under JobInfo");
        message.Replace(L"%s", GetUIName(), false);
        ShowSettingError(message);
        return false;
    }
    return true;
}
