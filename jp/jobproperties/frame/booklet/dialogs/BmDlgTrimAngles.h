// "Trim Angles": by how much the three cuts of a perfect-bound book lean. The angles are lengths, millimeters
// in the model. The jobs follow while the user edits; Cancel gives back what was.
//
//     BmDlgTrimAngles(session, page, kInch).ShowModal();
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class BmDlgTrimAngles : public JPDlgContainer
{
public:
    /// `unit` is what the fields show: kInch, or anything else for millimeters.
    BmDlgTrimAngles(long session, wxWindow* parent, const String& unit);
};
