// Which page shows a group. The group's picture says what it is about, whatever its key.
#pragma once

#include "jp/core/String.h"

class JPGroupPanel;
class wxWindow;

/// The ids of these pictures, as printer descriptions name them.
enum GroupIcon {
    kBasicGroup = 2500,
    kJobInfoGroup,
    kMediaGroup,
    kLayoutGroup,
    kColorGroup,
    kImageGroup,
    kFinishingGroup,
    kVariableDataGroup,
    kStampingGroup,
    kSummaryGroup,
    kWorkflowGroup,
    kBalanceGroup,
    kPrinterGroup = 2514,
    kAboutGroup,
    kColorantGroup,
    kCollapseTool,
    kExpandTool,
    kToolsGroup,
};

/// -1 for a group without a picture.
int GetGroupIcon(long session, const String& group);

/// Not yet built, and hidden.
JPGroupPanel* CreateGroupPanel(long session, wxWindow* parent, const KeyValue& group);
