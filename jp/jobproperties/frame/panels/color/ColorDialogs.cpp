#include "ColorDialogs.h"

#include "jp/colormanagement/coreui/ColorManagementDialogs.h"
#include "jp/colormanagement/settings/ColorKeywords.h"
#include "jp/colormanagement/settings/JPColorManagement.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/dialog.h>

Strings GetExpertColorKeys(long session)
{
    if (!GetControlData(session)->GetModel().m_bBidi) return {};
    const ColorContainer offered = JPColorManagement(session, nullptr).GetColorContainer();
    Strings keywords;
    for (int key = 0; key < CCK_INVALID; ++key)
        if (IsInExpertSettings(offered, COLORCONTROLKEYS(key)))
            keywords.emplace_back(GetColorKeyword(COLORCONTROLKEYS(key)));
    return keywords;
}

bool EditExpertColor(long session, wxWindow* parent, const String& keyword)
{
    JPColorManagement settings(session, parent, keyword);
    return GetCMExpertSettings(parent, settings);
}

bool EditColorFlow(long session, wxWindow* parent)
{
    JPColorManagement settings(session, parent);
    return GetCMBasicSettings(parent, settings)->ShowModal() == wxID_OK;
}
