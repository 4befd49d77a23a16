// One input tray, as the server reports it.
#pragma once

#include "String.h"

struct CTrayData {
    /// Fill level in percent; -1: unknown.
    int m_nTrayLevel = -1;
    /// The loaded medium; -1: none.
    int m_nMediaID = -1;
    /// "Tray3".
    String m_strPPDKey;
    String m_strName;
};
