// The one place that knows which classes the windows are. Without a display there is no application object,
// and no window can be made.

#include "JPCtrlData.h"
#include "jp/core/Pending.h"
#include "jp/jobproperties/frame/MainWindow.h"

#include <wx/app.h>

SessionWindow* JPCtrlData::MakeWindow(const WindowRequest& request)
{
    return wxTheApp ? MakeMainWindow(request) : nullptr;
}

wxWindow* JPCtrlData::MakeSummary(int, wxWindow*, const std::vector<SummaryGroup>&)
{
    JP_PENDING(nullptr);
}

bool JPCtrlData::UpdateSummary(wxWindow&, const KeyValues&)
{
    JP_PENDING(false);
}

std::unique_ptr<TrimRules> JPCtrlData::MakeTrimRules(int)
{
    JP_PENDING(nullptr);
}
