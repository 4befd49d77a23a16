/*
 * Fills the summary page with a JobsTable in place of setting controls, and prints the same pages
 * as HTML. The table takes its rows anew when the page is selected; a change of settings while it
 * stands only refreshes the cells. For a print, the keys are collected from the controls of the
 * pages, so those are all built first.
 */
#include "JPDetailsPanel.h"

#include "JobsTable.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/summary/SummaryDocument.h"
#include "jp/jobproperties/specialview/summary/SummaryPrinter.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

void JPDetailsControls::AddGroupControls()
{
    // The table fills the page, and scrolls by itself.
    SetScrollRate(0, 0);
    // Clear without an argument drops the sizer's items but destroys no windows.
    GetSizer()->Clear();
    m_pSummaryUI = new JobsTable(m_sessionId, this);
    m_pSummaryUI->SetMinSize({1, 1});
    GetSizer()->Add(m_pSummaryUI, 1, wxEXPAND);
}

void JPDetailsControls::SetUISettings()
{
    m_pSummaryUI->UpdateCells();
}

JPDetailsPanel::JPDetailsPanel(long session, wxWindow* parent, const KeyValue& group)
    : JPGroupPanel(session, parent, group)
{
}

// Defined here because the header only declares SummaryPrinter, and unique_ptr needs the complete
// type to delete it.
JPDetailsPanel::~JPDetailsPanel() = default;

JPGroupControlBase* JPDetailsPanel::CreateControlUI()
{
    return new JPDetailsControls(m_sessionId, this, GetGroup());
}

void JPDetailsPanel::AddButtons()
{
    AddHeaderButton(UILanguageManager::Localize1(L"Pri&nt Summary") + "...",
                    [this] { OnBtnPrintProperties(); });
}

// The other pages may have gained or lost settings since it was last seen.
void JPDetailsPanel::Selected(bool selected)
{
    // The cast holds because CreateControlUI makes nothing but JPDetailsControls. They must exist
    // before the page is selected.
    if (selected) static_cast<JPDetailsControls*>(GetControlUI())->GetTable().Load();
}

wxString JPDetailsPanel::BuildHTML() const
{
    std::vector<SummaryPage> pages;
    JPGroupContainer& groups = JPFrame::Of(m_sessionId)->GetGroupContainer();
    // A page without controls would contribute no keys, and so be missing from the print.
    groups.BuildAllGroupPanelControls();
    for (const JPGroupPanel* panel : groups.GetPanels()) {
        SummaryPage page{panel->GetGroup().value, {}};
        if (panel->GetControlUI()) panel->GetControlUI()->GetUIControlKeys(page.keys, true);
        if (!page.keys.empty()) pages.push_back(std::move(page));
    }
    return BuildSummaryHTML(Session(), pages);
}

void JPDetailsPanel::OnBtnPrintProperties()
{
    JPDovrikAnalytics::ButtonAction(L"Print Summary", {});
    if (Session().GetJobManager().GetJobCount() == 0) return;
    // Kept after the first print, so a second one starts from the same printer object.
    if (!m_pHtmlPrinter) m_pHtmlPrinter = std::make_unique<SummaryPrinter>();
    if (!m_pHtmlPrinter->Print(wxGetTopLevelParent(this), BuildHTML()))
        ShowError(this, UILanguageManager::Localize(L"The summary could not be printed."));
}
