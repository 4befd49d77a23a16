#include "CSDMData.h"

#include "SDMDataLocations.h"

void CSDMData::InitDeviceData(int count, const String& name)
{
    const size_t devices = std::max(count, 0);
    for (const LocationList& list : kLocationLists)
        (this->*list.paths).assign(devices, String());
    while (m_vecDevices.size() < devices) {
        SDMDeviceData device;
        device.m_lDeviceID = static_cast<long>(m_vecDevices.size());
        device.m_strDeviceName = name;
        m_vecDevices.push_back(std::move(device));
    }
}

const KeyValues* CSDMData::GetDeviceData(long id) const
{
    for (const SDMDeviceData& device : m_vecDevices)
        if (device.m_lDeviceID == id) return &device.m_vecPPDDefaults;
    return nullptr;
}

void CSDMData::UpdatePCData(Media entries, KeyValues columns, long checksum, bool paperSize)
{
    m_mapPCData = std::make_shared<Media>(std::move(entries));
    m_vecPCColumns = std::move(columns);
    m_lPCChecksum = checksum;
    m_bPCPaperSize = paperSize;
    m_bPCFamilySupported = false;
}

void CSDMData::TakePCData(const CSDMData& other)
{
    m_mapPCData = other.m_mapPCData;
    m_vecPCColumns = other.m_vecPCColumns;
    m_lPCChecksum = other.m_lPCChecksum;
    m_bPCPaperSize = other.m_bPCPaperSize;
    m_bPCFamilySupported = other.m_bPCFamilySupported;
}
