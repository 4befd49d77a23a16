/*
 * Connects the window with the views beside its pages: the job overview, the mixed media editor
 * and the preview. The overview and the editor may both be missing, so their pointers are checked
 * before use, and GetMixedMediaUI may return null.
 */
#include "JPFrame.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/JPCustomizationXml.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/jobview/JPUIJobOverview.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/preview/JPDlgTabPreview.h"

void JPFrame::CreateJobOverviewPanel(wxSizer& column)
{
    // It would show what a customized driver hides.
    const JPCustomizationXml* customization = Session().GetModel().GetCustomizationXml();
    if (!Session().GetUiType().printingDriver || (customization && customization->IsLoaded())) return;
    // As a child window it is destroyed by wxWidgets together with the frame, so the raw pointer
    // is not deleted here.
    m_pJobOverview = new JPUIJobOverview(m_sessionId, this);
    column.Add(m_pJobOverview, 0, wxEXPAND);
}

void JPFrame::ShowJobOverview(const JPGroupPanel& panel)
{
    if (!m_pJobOverview) return;
    // The group is handed over before the overview is shown, so that it does not appear with the
    // content of the previous one.
    m_pJobOverview->SetCurrentGroupUI(panel.GetControlUI(), panel.GetGroup().value);
    m_pJobOverview->Show(panel.GetShowOverview());
}

void JPFrame::UpdateJobOverviewSetting(const String& keyword, const String& value)
{
    if (m_pJobOverview) m_pJobOverview->UpdateJobOverviewSetting(keyword, value);
}

MixedMediaPanel* JPFrame::GetMixedMediaUI()
{
    return m_pMixedMedia.get();
}

int JPFrame::GetMixedMediaValueName(const String& keyword, const String& value, String& name)
{
    if (!m_pMixedMedia) return kFailed;
    name = EntryTexts(Session()).GetValue(keyword, value);
    return kOk;
}

void JPFrame::PreviewMaster(wxWindow* parent, const String& jobId)
{
    if (!jobId.empty()) JPDlgTabPreview(m_sessionId, parent ? parent : this, jobId).ShowModal();
}
