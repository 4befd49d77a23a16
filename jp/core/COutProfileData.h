// The output profiles of one colorant, as the server reports them.
#pragma once

#include "String.h"

struct COutProfileData {
    String m_strDefaultProfileId;
    Strings m_vecProfileIds;
};
