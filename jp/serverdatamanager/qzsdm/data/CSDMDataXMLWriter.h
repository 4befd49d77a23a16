// Writes a record as the "SDMData" document: for the job-properties side, and for the paper-catalog cache.
#pragma once

#include "CSDMData.h"

class CSDMDataXMLWriter
{
public:
    /// Bits of the section mask. Each of the three device bits writes its own run of `Device` elements.
    enum Section : unsigned long {
        kLocations = 0x1,
        kConnection = 0x2,
        kDevices = 0x4,
        kDeviceColorOptions = 0x8,
        kMasters = 0x10,
        kPaperCatalog = 0x20,
        kTrays = 0x40,
        kCurvePresets = 0x80,
        kNColors = 0x100,
        kLCDKeys = 0x200,
        kDeviceOutsideOptions = 0x400,
        kOutProfileIds = 0x800,
        kNColorProfiles = 0x1000,
        kEverything = ~(kDeviceColorOptions | kDeviceOutsideOptions),
    };
    static constexpr int kAllDevices = -1;

    static String GetBoolString(bool value) { return value ? L"true" : L"false"; }

    explicit CSDMDataXMLWriter(const CSDMData& data) : m_data(data) {}

    /// The document as wide text, which declares UTF-16. `device` is a position in the list of devices.
    String WriteXMLChanges(unsigned long sections = kEverything, int device = kAllDevices) const;

    /// In UTF-8. False, and the old file untouched, when it cannot be written.
    bool SaveXMLToFile(const String& path, unsigned long sections, int device = kAllDevices) const;

private:
    const CSDMData& m_data;
};
