// The check box for trimming three sides. The trimmer does not take every paper, and nobody gets another one
// without being asked.
#pragma once

#include "JPUICheckBox.h"

class JPUIThreeSideTrim : public JPUICheckBox
{
public:
    using JPUICheckBox::JPUICheckBox;

    int SetControlSetting(const String& value) override;

private:
    /// The name of the size that some job would get; empty when all keep theirs.
    String NameOtherPaper() const;
    bool AcceptsOtherPaper();
};
