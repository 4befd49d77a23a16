// "Gang-up Print": the way, the paper and the sides, as on the Layout page.
#pragma once

#include "BookletDialog.h"

class BmDlgGangupPrint : public BookletDialog
{
public:
    BmDlgGangupPrint(long session, wxWindow* parent, std::optional<JobSnapshot> before = {});
};
