#include "PanelFactory.h"

#include "JPGroupPanel.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/panels/color/JPHuevantPanel.h"
#include "jp/jobproperties/frame/panels/color/JPSpecialtyColorPanel.h"
#include "jp/jobproperties/frame/panels/image/JPImagePanel.h"
#include "jp/jobproperties/frame/panels/layout/JPLayoutPanel.h"
#include "jp/jobproperties/frame/panels/quickaccess/JPBasicPanel.h"
#include "jp/jobproperties/frame/panels/server/JPAboutPanel.h"
#include "jp/jobproperties/frame/panels/server/JPPrinterPanel.h"
#include "jp/jobproperties/frame/panels/server/JPToolsPanel.h"
#include "jp/jobproperties/frame/panels/stamping/JPStampingPanel.h"
#include "jp/jobproperties/frame/panels/summary/JPDetailsPanel.h"
#include "jp/jobproperties/frame/panels/workflow/JPWorkflowPanel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

int GetGroupIcon(long session, const String& group)
{
    int icon = -1;
    GetControlData(session)->GetModel().GetGroupIconId(group, icon);
    return icon;
}

JPGroupPanel* CreateGroupPanel(long session, wxWindow* parent, const KeyValue& group)
{
    switch (GetGroupIcon(session, group.key)) {
        case kBasicGroup:
            return new JPBasicPanel(session, parent, group);
        case kColorGroup:
            return new JPHuevantPanel(session, parent, group);
        case kImageGroup:
            return new JPImagePanel(session, parent, group);
        case kLayoutGroup:
            return new JPLayoutPanel(session, parent, group);
        case kStampingGroup:
            return new JPStampingPanel(session, parent, group);
        case kWorkflowGroup:
            return new JPWorkflowPanel(session, parent, group);
        case kPrinterGroup:
            return new JPPrinterPanel(session, parent, group);
        case kToolsGroup:
            return new JPToolsPanel(session, parent, group);
        case kAboutGroup:
            return new JPAboutPanel(session, parent, group);
        case kColorantGroup:
            return new JPSpecialtyColorPanel(session, parent, group);
        case kSummaryGroup:
            return new JPDetailsPanel(session, parent, group);
        default:
            break;
    }
    return new JPGroupPanel(session, parent, group);
}
