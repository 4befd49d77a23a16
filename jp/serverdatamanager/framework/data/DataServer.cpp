#include "DataServer.h"

#include "Texts.h"
#include "UserRequest.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr int kLastKind = 2;
enum DeviceEventType { kStatusMessage = 51, kErrorMessage = 52 };
enum ServerEventType { kServerChanged, kRipStopped, kRipRemoved, kRipChanged };

constexpr unsigned kEveryServersPDL = 0x1;
constexpr unsigned kVariableDataPDLs = 0x1E00;
constexpr struct {
    const wchar_t* feature;
    unsigned bit;
} kPDLs[] = {
    {L"postcript support", 0x2},  // so the servers spell it
    {L"pdf support", 0x20},      {L"pcl support", 0x40},   {L"tiff support", 0x80},  {L"ppml support", 0x200},
    {L"vps support", 0x400},     {L"vipp support", 0x800}, {L"vpc support", 0x1000},
};

template <class Record>
auto FindNamed(std::vector<Record>& records, const char* name)
{
    return std::find_if(records.begin(), records.end(),
                        [&](const Record& record) { return record.m_sName == Narrow(name); });
}

/// Each kind of entry is a leading part of the fullest one.
template <class Entry>
std::vector<Entry> ReadSummary(const LumetraSummaryJob* jobs, int count)
{
    std::vector<Entry> entries;
    for (int i = 0; jobs && i < count; ++i) {
        const LumetraSummaryJob& job = jobs[i];
        CDataJobSummary::CInfoJobRipping entry;
        entry.m_texts = {Narrow(job.texts[0]), Narrow(job.texts[1]), Narrow(job.texts[2])};
        entry.m_nNumber = job.number1;
        entry.m_sText4 = Narrow(job.text4);
        entry.m_values = {job.reserved[0], job.reserved[1]};
        entry.m_nNumber2 = job.number2;
        if (const auto* data = static_cast<const char*>(job.data); data && job.dataSize > 0)
            entry.m_data.assign(data, data + job.dataSize);
        entries.push_back(std::move(entry));
    }
    return entries;
}
}  // namespace

void stServerInfo::Set(const LumetraServerInfo& info)
{
    *this = {Narrow(info.name),     Narrow(info.version), Narrow(info.texts[0]), Narrow(info.texts[1]),
             Narrow(info.texts[2]), info.numbers[0],      info.numbers[1],       info.numbers[2],
             info.numbers[3],       info.largeNumbers[0], info.largeNumbers[1]};
}

void stRipInfo::Set(const LumetraRipInfo& info)
{
    m_nID = info.number;
    if (info.state >= 0 && info.state <= kLastKind) m_eState = info.state;
    m_nValue = info.value;
    m_sName = Narrow(info.name);
    m_sInfo = Narrow(info.text);
}

void stDevInfo::Set(const LumetraDeviceInfo& info)
{
    m_nNumber = info.number;
    if (info.kind >= 0 && info.kind <= kLastKind) m_eType = info.kind;
    m_nValue1 = info.numbers[1];
    m_nValue2 = info.numbers[0];
    m_sName = Narrow(info.name);
    m_sName2 = Narrow(info.secondName);
}

void stDevInfo::Update(const LumetraDeviceEvent& event)
{
    if (event.type != kStatusMessage && event.type != kErrorMessage) return;
    (event.type == kStatusMessage ? m_sStatusMessage : m_sErrorMessage) = Narrow(event.text);
    m_bHasError = !m_sErrorMessage.empty();
}

void CDataJobSummary::SetData(const LumetraJobSummaryEvent& event)
{
    m_vecJobs = ReadSummary<CInfoJob>(event.jobs, event.jobCount);
    m_vecRipping = ReadSummary<CInfoJobRipping>(event.ripping, event.rippingCount);
    m_vecPrinting = ReadSummary<CInfoJobPrinting>(event.printing, event.printingCount);
    m_vecWaiting = ReadSummary<CInfoJobWaiting>(event.waiting, event.waitingCount);
}

void CDataSourceUserInfo::UpdateInfoAfterConnect(const CDataTransConnect& data)
{
    ServerData::operator=(data);
    m_strDisplayName = Wide(m_serverInfo.m_sName);
    m_strUser = Wide(data.m_sUser);
    m_strPassword = Wide(data.m_sPassword);
}

void CDataSourceUserInfo::UpdateFonts(const FontLists& fonts)
{
    for (size_t i = 0; i < m_vecDevices.size(); ++i)
        m_vecDevices[i].m_vecFonts = i < fonts.size() ? fonts[i] : std::vector<stFontInfo>();
}

void CDataSourceUserInfo::UpdateDeviceInfo(const LumetraDeviceEvent& event)
{
    const auto device = FindNamed(m_vecDevices, event.deviceName);
    if (device != m_vecDevices.end()) device->Update(event);
}

void CDataSourceUserInfo::UpdateServerInfo(const LumetraServerEvent& event)
{
    if (event.type == kServerChanged && event.server) {
        m_serverInfo.Set(*event.server);
        m_strDisplayName = Wide(m_serverInfo.m_sName);
    } else if (event.type >= kRipStopped && event.type <= kRipChanged && event.rip) {
        UpdateRipInfo(*event.rip, event.type != kRipChanged);
    }
}

void CDataSourceUserInfo::UpdateRipInfo(const LumetraRipInfo& info, bool remove)
{
    const auto rip = FindNamed(m_vecRips, info.name);
    const bool known = rip != m_vecRips.end();
    if (!remove)
        (known ? *rip : m_vecRips.emplace_back()).Set(info);
    else if (known)
        m_vecRips.erase(rip);
}

String CServerFeatures::GetFeatureValue(const String& key) const
{
    const auto found = m_features.find(key);
    return found == m_features.end() ? String() : found->second;
}

long CServerFeatures::GetFeatureValueInt(const String& key) const
{
    return LeadingNumber(GetFeatureValue(key));
}

bool CServerFeatures::IsEnabled(const String& key) const
{
    const String value = GetFeatureValue(key);
    return IsYes(value) || value == L"1";
}

unsigned CServerFeatures::GetSupportedPDLTypes() const
{
    unsigned types = kEveryServersPDL;
    if (GetFeatureValueInt(L"VDPImpose") > 0) types |= kVariableDataPDLs;
    for (const auto& pdl : kPDLs)
        if (IsEnabled(pdl.feature)) types |= pdl.bit;
    return types;
}
}  // namespace vyx_ap_internal_framework
