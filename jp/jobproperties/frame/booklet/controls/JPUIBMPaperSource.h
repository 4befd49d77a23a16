// The tray of the cover in older booklet makers: one of those that the printer has installed.
#pragma once

#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"

class JPUIBMPaperSource : public JPUIComboBox
{
public:
    JPUIBMPaperSource(long session, wxWindow* parent, int flags);

    ControlKind GetUIType() const override { return ControlKind::BookletPaperSource; }
    void GetControlOptionNames(const String& key, Strings& names, bool withUnknown) override;
};
