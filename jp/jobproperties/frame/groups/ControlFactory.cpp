#include "ControlFactory.h"

#include "JPGroupControlBase.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/JPUIChoice.h"

JPUIBase* CreateGenericControl(const ControlRequest& request)
{
    const auto& [area, parent, key, type, flags] = request;
    const long session = area.GetSessionId();
    switch (type) {
    case ControlType::ComboBox:
        return new JPUIChoice(session, parent, key, flags);
    case ControlType::CheckBox:
        return new JPUICheckBox(session, parent, key, flags == UIFlag::Row ? UIFlag::CheckRow : flags);
    default:
        return nullptr;
    }
}

JPUIBase* CreateGroupControl(const ControlRequest& request)
{
    switch (request.type) {
    default:
        return nullptr;
    }
}
