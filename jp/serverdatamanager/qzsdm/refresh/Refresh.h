// Refreshes: each brings one part of a record up to date from the server that the record names. They work on
// a copy that nobody else sees yet, and take no lock. One that fails leaves its part as it was, and answers
// the application processor's result.
#pragma once

#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"

#include <functional>

namespace sdm::refresh
{
/// Fetches only when the server's checksum differs from the record's. A printer driver and the Halvorn
/// application start often, so they keep the catalog in a cache file.
long UpdatePaperCatalog(CSDMData& data);
long UpdateTrayInfo(CSDMData& data);
long UpdateTesselMasters(CSDMData& data);

long UpdateInstallableOptions(CSDMData& data);
/// Replaces the devices' dynamic options.
long UpdateDynamicOptions(CSDMData& data);
/// Renews those of them that the color management makes; the others stay.
long UpdateHuevantOptions(CSDMData& data);
long UpdateDeviceHuevantOptions(CSDMData& data, int device);
long UpdateControlBarOptions(CSDMData& data);
long UpdateQT861ProfileOptions(CSDMData& data);
long UpdateUserPageSizeOptions(CSDMData& data);

long UpdateCurvePreset(CSDMData& data);
long UpdateNColorOptions(CSDMData& data);
/// After the dynamic options, whose output profiles it looks up.
long UpdateNColorProfiles(CSDMData& data);

/// The display names of the press queue's actions and of the sets of colorants.
long UpdateLCDKeysOptions(CSDMData& data);

/// Known keys get the new value, others are appended.
void MergeDefaults(const std::map<String, String>& defaults, SDMDeviceData& device);

/// The lists of refreshes.
enum class Occasion { kConnect, kPoll, kOpenWindow };

/// Why a list of steps did not reach its end.
struct Failure {
    long result = 0;
    /// For the line on the standard error stream.
    const char* step = "";
};

/// Runs the refreshes that the occasion and the record's data flags ask for. Only a lost connection and
/// `stopped` (kRequestCancelled) end the list; any other error leaves that one part as it was.
Failure Run(Occasion occasion, CSDMData& data, const std::function<bool()>& stopped);
}  // namespace sdm::refresh
