// The one place that knows which classes the windows are. Without a display there is no application object,
// and no window can be made.

#include "JPCtrlData.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/summary/HostSummary.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/platform/gtk/DialogCloser.h"

#include <wx/app.h>

SessionWindow* JPCtrlData::MakeWindow(const WindowRequest& request)
{
    if (!wxTheApp) return nullptr;
    MakeMeTheFrontProcess();
    return MakeMainWindow(request);
}

wxWindow* JPCtrlData::MakeSummary(int slot, wxWindow* parent, const std::vector<SummaryGroup>& groups)
{
    return wxTheApp && parent ? new HostSummary(slot, parent, groups) : nullptr;
}

bool JPCtrlData::UpdateSummary(wxWindow& summary, const KeyValues& settings)
{
    auto* list = dynamic_cast<HostSummary*>(&summary);
    if (!list) return false;
    list->UpdateSettings(settings);
    return true;
}

// ---------------------------------------------------------------------- Dialogs without the main window

wxWindow* JPCtrlData::FindDialog(int slot)
{
    for (wxWindow* window : wxTopLevelWindows)
        if (auto* dialog = dynamic_cast<JPDlgContainer*>(window);
            dialog && dialog->IsModal() && dialog->GetSessionId() == slot)
            return dialog;
    return nullptr;
}

void JPCtrlData::CancelDialogs(wxWindow& first)
{
    const auto cancel = [](wxDialog& dialog, int code) {
        // It takes back what the user has changed in it.
        if (auto* settings = dynamic_cast<JPDlgContainer*>(&dialog))
            settings->OnDialogClose(code);
        else
            dialog.EndModal(code);
    };
    platform::EndDialogsDownTo(first, wxID_CANCEL, &UIContainer_X::CloseDropDown, cancel);
}
