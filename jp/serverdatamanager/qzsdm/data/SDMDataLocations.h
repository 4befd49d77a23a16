// The record's five lists of files, and their names in the server-data document.
#pragma once

#include "CSDMData.h"

#include <string_view>

struct LocationList {
    /// The device's position follows it: "ppdLocation0".
    std::wstring_view attribute;
    Strings CSDMData::*paths;
};

inline constexpr LocationList kLocationLists[] = {
    {L"ppdLocation", &CSDMData::m_vecPPDLocations},
    {L"pddLocation", &CSDMData::m_vecPDDLocations},
    {L"spclLocation", &CSDMData::m_vecSpclLocations},
    {L"uiconfLocation", &CSDMData::m_vecUIConfLocations},
    {L"jobtagconfLocation", &CSDMData::m_vecJobTagConfLocations},
};
