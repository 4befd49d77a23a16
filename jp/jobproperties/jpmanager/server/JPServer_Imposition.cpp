#include "JPServer.h"
#include "ServerTable.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"

#include <wx/gdicmn.h>

bool JPServer::IsImposeInstalled() const
{
    return m_table->Succeeds(Slot::IsImposeInstalled);
}

bool JPServer::ImposeCreateJob(const wxString& jobId) const
{
    return m_table->Succeeds(Slot::ImposeCreateJob, jobId.wc_str());
}

bool JPServer::ImposeCanModifyJob(const wxString& jobId) const
{
    return m_table->Succeeds(Slot::ImposeCanModifyJob, jobId.wc_str());
}

bool JPServer::SetImposeTemplate(const wxString& jobId, const wxString& templateName) const
{
    const wxString name = templateName == kDefaultImposeTemplate ? wxString() : templateName;
    return ImposeCreateJob(jobId) &&
           m_table->Succeeds(Slot::ImposeSetTemplate, jobId.wc_str(), name.wc_str());
}

bool JPServer::SetImposeCustomTemplateFolder(const wxString& jobId, const wxString& folder) const
{
    return m_table->Offers(Slot::ImposeSetCustomTemplateFolder) && ImposeCreateJob(jobId) &&
           m_table->Succeeds(Slot::ImposeSetCustomTemplateFolder, jobId.wc_str(), folder.wc_str());
}

bool JPServer::GetImposeTemplates(const wxString& jobId, const wxString& filter, KeyValues& templates) const
{
    if (m_table->AppendList(templates, Slot::ImposeEnumTemplates, jobId.wc_str(), filter.wc_str()) &&
        !templates.empty())
        templates.front().key = kDefaultImposeTemplate;
    return !templates.empty();
}

bool JPServer::LaunchImposeTemplate(void* parent, const wxPoint& position, int* result, const wchar_t** names,
                                    int count) const
{
    return m_table->Succeeds(Slot::ImposeTempateOpenUI, parent, position.x, position.y, result, names, count);
}

bool JPServer::LaunchImpose(const wxString& jobId, void* parent, int mode, int unit) const
{
    return ImposeCreateJob(jobId) && m_table->Succeeds(Slot::ImposeOpenUI, parent, mode, unit);
}
