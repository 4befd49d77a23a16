// "Cover & Content": where the content of the cover comes from, and which of its faces are printed.
#pragma once

#include "BookletStep.h"

class BmCoverGroupControl : public BookletStep
{
public:
    BmCoverGroupControl(long session, wxWindow* parent);
};
