#include "PanelFactory.h"

#include "JPGroupPanel.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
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
    default:
        break;
    }
    return new JPGroupPanel(session, parent, group);
}
