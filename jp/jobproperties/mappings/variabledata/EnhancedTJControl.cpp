/*
 * Decides whether variable pages can be mapped onto a master, and opens the dialog that edits the
 * mapping. The job type, the chosen master and a server flag are combined in TakesEffect, on which
 * both the box and CanMap depend. The flag is read once, at construction, while the job type and
 * the master are asked for anew at each call.
 */
#include "EnhancedTJControl.h"

#include "EnhancedTesselDialog.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

EnhancedTJControl::EnhancedTJControl(long session, wxWindow* parent, const String& keyword)
    : CheckBoxWithButtonControl(session, parent, keyword, Localizable(L"Define Mapping")),
      m_bServerHasNoRecords(IsTJ1NoRecord())
{
}

bool EnhancedTJControl::IsValidEnTJJobType() const
{
    // These do not know their document yet.
    const UiType& host = Session().GetUiType();
    if (host.driver || host.withoutDocument) return true;
    // Without a single job there is no type to look at, so the answer is no.
    const std::optional<int> job = GetSingleJob();
    if (host.id != UITYPE_APPLICATION || !job) return false;
    const String type = Session().GetJobManager().GetJobType(*job);
    return type == L"postscript" || type == L"pdf";
}

bool EnhancedTJControl::IsValidMasterSelected() const
{
    return !Session().GetTJMasterJobID(Model().GetSetting(Key::QZUseMaster)).empty();
}

bool EnhancedTJControl::IsTJ1NoRecord() const
{
    // A server that does not report the value counts as one that has records.
    const auto value = Session().GetServer().GetServerValueFromDict(Session().m_iDevIndex, L"TJ1_NO_RECORD");
    return value && value->CompareNoCase(L"YES") == 0;
}

bool EnhancedTJControl::CanMap()
{
    // A read-only job rules the mapping out inside the application; other hosts are not asked
    // about it.
    return TakesEffect() && !(Session().GetUiType().application && Session().IsJobReadOnly());
}

void EnhancedTJControl::SetUISelection(long checked)
{
    CheckBoxWithButtonControl::SetUISelection(checked && TakesEffect() ? 1L : 0L);
}

bool EnhancedTJControl::EditMapping(int job)
{
    KeyValues mapping;
    Model().GetEnTJMappingInfo(job, mapping);
    EnhancedTesselDialog dialog(m_sessionId, this, mapping);
    // An update that returns false looks to the caller like a cancelled dialog.
    return dialog.ShowModal() == wxID_OK && Model().UpdateEnTJMappingInfo(job, dialog.GetData());
}
