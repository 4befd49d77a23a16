#include "BookletDialog.h"

#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/RestoreBackup.h"

BookletDialog::BookletDialog(long session, wxWindow* parent, const String& title, SettingsBackup before,
                             const wxPoint& position)
    : JPDlgContainer(session, parent, title, position)
{
    m_BackupSettings = std::move(before);
    BackUpBooklet(Session(), m_BackupSettings);
}

BookletDialog::~BookletDialog()
{
    Frame().GetGroupContainer().SetAreaInFront(nullptr);
}

JPFrame& BookletDialog::Frame() const
{
    return *JPFrame::Of(m_lSession);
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
    if (code == wxID_OK && !ValidateSettings()) return false;
    Frame().GetGroupContainer().SetAreaInFront(nullptr);
    KeepWhatHasChanged(Session(), m_BackupSettings);
    if (code != wxID_OK) {
        RestoreBackup(Session(), m_BackupSettings);
    } else if (!m_BackupSettings.empty() || m_BackupSettings.mixedMedia) {
        Strings changed;
        GetBackupKeys(changed);
        Frame().UpdateUISettings();
        Frame().SettingChanged(changed);
    }
    return UIDlgContainer::OnDialogClose(code);
}
