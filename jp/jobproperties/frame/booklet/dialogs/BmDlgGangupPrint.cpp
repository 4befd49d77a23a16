/*
 * Wraps one gang-up page in a dialog and makes it the page in front, so that edits in the jobs
 * show on it.
 */
#include "BmDlgGangupPrint.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/booklet/pages/BmUIGangupPrint.h"

BmDlgGangupPrint::BmDlgGangupPrint(long session, wxWindow* parent, std::optional<JobSnapshot> before)
    : BookletDialog(session, parent, UILanguageManager::Localize1(L"Gang-up Print"), std::move(before))
{
    auto* page = new BmUIGangupPrint(m_sessionId, this);
    // Loaded before its minimum size is measured below.
    PutInFront(*page);
    page->SetMinSize(page->GetSizer()->GetMinSize());
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(page, 1, wxEXPAND);
    SetContents(contents);
    AdjustPosition();
}
