/*
 * Ties a dialog to the main window's group container: the dialog's page is put in front there,
 * validation asks that page, and closing takes it away again. Closing with OK needs valid settings
 * and then renews offers and windows for what has changed since the snapshot; any other way of
 * closing restores the jobs from it.
 */
#include "BookletDialog.h"

#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"

BookletDialog::BookletDialog(long session, wxWindow* parent, const String& title,
                             std::optional<JobSnapshot> before, const wxPoint& position)
    : JPDlgContainer(session, parent, title, position)
{
    // With a snapshot from the caller, Cancel goes back to the state before the dialog was made.
    if (before) m_before = std::move(*before);
}

BookletDialog::~BookletDialog()
{
    // The container must not keep a pointer to a page that goes with the dialog.
    Frame().GetGroupContainer().SetAreaInFront(nullptr);
}

JPFrame& BookletDialog::Frame() const
{
    return *JPFrame::Of(m_sessionId);
}

void BookletDialog::PutInFront(JPGroupControlBase& page) const
{
    Frame().GetGroupContainer().SetAreaInFront(&page);
    page.ShowSettings();
}

bool BookletDialog::ValidateSettings()
{
    JPGroupControlBase* page = Frame().GetGroupContainer().GetAreaInFront();
    return !page || page->ValidateSettings();
}

bool BookletDialog::OnDialogClose(int code)
{
    // Comes before the page is taken from the front, since validation looks for it there.
    if (code == wxID_OK && !ValidateSettings()) return false;
    Frame().GetGroupContainer().SetAreaInFront(nullptr);
    if (code != wxID_OK) {
        RestoreJobs(Session(), m_before);
        Session().GetTurnedSetting().Resume(m_turnedBefore);
    } else if (const Strings changed = m_before.GetChanges(); !changed.empty()) {
        // Until now, only the page of this dialog has followed.
        SettingRules(Session()).RenewOffers(changed);
        Session().ShowChanges(changed, true);
    }
    return UIDlgContainer::OnDialogClose(code);
}
