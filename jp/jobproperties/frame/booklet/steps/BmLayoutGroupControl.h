// "Layout": where the pages lie on the sheets.
#pragma once

#include "BookletStep.h"

class BmLayoutGroupControl : public BookletStep
{
public:
    BmLayoutGroupControl(long session, wxWindow* parent);
};
