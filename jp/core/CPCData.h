// One entry of the server's paper catalog, as the server reports it.
#pragma once

#include "String.h"

#include <map>

/// One size of a medium that is offered in several sizes.
struct CPCFamilyData {
    /// Column key to (column key, value).
    std::map<String, KeyValue> m_mapColumnValues;
    /// The settings that select the medium; keywords with or without their "*".
    KeyValues m_vecPPDKeyValues;
    String m_strName;
    bool m_bInTray = false;
    /// A request for some of this has failed.
    bool m_bIncomplete = false;
};

struct CPCData : CPCFamilyData {
    /// By media id; empty where the catalog has no families.
    std::map<String, CPCFamilyData> m_mapFamilies;
};
