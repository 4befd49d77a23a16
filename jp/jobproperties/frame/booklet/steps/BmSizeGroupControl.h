// "Size & Media": how the book is trimmed, and its papers.
#pragma once

#include "BookletStep.h"

class BmSizeGroupControl : public BookletStep
{
public:
    BmSizeGroupControl(long session, wxWindow* parent);
};
