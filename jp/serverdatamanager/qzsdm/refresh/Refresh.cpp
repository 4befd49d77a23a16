#include "Refresh.h"

#include "Server.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "jp/serverdatamanager/framework/data/TextLocale.h"

#include <vyxjp/sdm.h>

namespace sdm::refresh
{
namespace
{
constexpr unsigned long kAlways = 0;

struct Step {
    long (*run)(CSDMData&);
    unsigned long dataFlag;
    const char* name;
};

/// Made anew each time: a session's thread may still run while the process destroys its static objects.
std::vector<Step> StepsOf(Occasion occasion)
{
    const std::vector<Step> connect = {
        {UpdatePaperCatalog, SDM_DATA_PAPER_CATALOG, "12"},
        {UpdateInstallableOptions, SDM_DATA_INSTALLABLE_OPTIONS, "14"},
        {UpdateDynamicOptions, SDM_DATA_DYNAMIC_OPTIONS, "16"},
        {UpdateTesselMasters, SDM_DATA_MASTERS, "18"},
        {UpdateTrayInfo, SDM_DATA_TRAYS, "20"},
        {UpdateCurvePreset, kAlways, "21"},
        {UpdateControlBarOptions, kAlways, "19"},
        {UpdateNColorOptions, kAlways, "19"},
        {UpdateNColorProfiles, kAlways, "19"},
        {UpdateQT861ProfileOptions, kAlways, "19"},
        {UpdateUserPageSizeOptions, kAlways, "19"},
    };
    const std::vector<Step> poll = {
        {UpdateTrayInfo, SDM_DATA_TRAYS, "8"},
        {UpdateInstallableOptions, SDM_DATA_INSTALLABLE_OPTIONS, "10"},
    };
    const std::vector<Step> openWindow = {
        {UpdatePaperCatalog, kAlways, ""},      {UpdateHuevantOptions, kAlways, ""},
        {UpdateTesselMasters, kAlways, ""},     {UpdateTrayInfo, kAlways, ""},
        {UpdateCurvePreset, kAlways, ""},       {UpdateNColorOptions, kAlways, ""},
        {UpdateControlBarOptions, kAlways, ""}, {UpdateUserPageSizeOptions, kAlways, ""},
    };
    return occasion == Occasion::kConnect ? connect : occasion == Occasion::kPoll ? poll : openWindow;
}

/// Lets the application processor fill an empty part, which takes the place of the old one when it is whole.
/// Where there is none yet, what could be read of it serves until the next time.
template <typename Part>
long Replace(Part& part, long (ap::CApplicationProcessor::*fetch)(const String&, Part&), const String& server)
{
    Part fresh;
    const long result = (Processor().*fetch)(server, fresh);
    if (result == SDM_OK || part.empty()) part = std::move(fresh);
    return result;
}

long UpdateOutProfileIds(CSDMData& data)
{
    Strings descriptions;
    if (!data.m_vecDevices.empty()) {
        const KeyValuesMap& options = data.m_vecDevices.front().m_mapHuevantDynamic;
        if (const auto profiles = options.find(L"QZOutProfile"); profiles != options.end())
            for (const KeyValue& profile : profiles->second)
                descriptions.push_back(profile.key);
    }
    KeyValues ids;
    if (!descriptions.empty())
        if (const long result = Processor().BlockGetOutProfileIds(data.m_strServer, descriptions, ids))
            return result;
    data.m_vecOutProfilesWithId = std::move(ids);
    return SDM_OK;
}
}  // namespace

long UpdateLCDKeysOptions(CSDMData& data)
{
    static const Strings kPressQueueActions = {L"Dovrik_SEND_PRINT", L"Dovrik_MOVE_READYTOPRINT"};
    static const Strings kColorantSets = {
        L"Cyan_Magenta_Yellow_Black",
        L"Cyan_Magenta_Yellow_Black_Orange",
        L"Cyan_Magenta_Yellow_Black_Violet",
        L"Cyan_Magenta_Yellow_Black_Green",
        L"Cyan_Magenta_Yellow_Black_Blue",
        L"Cyan_Magenta_Yellow_Black_Red",
        L"Cyan_Magenta_Yellow_Black_Orange_Violet_Green",
        L"Cyan_Magenta_Yellow_Black_Orange_Green_Blue",
        L"Cyan_Magenta_Yellow_Black_Orange_Violet",
        L"Cyan_Magenta_Yellow_Black_Orange_Blue_Green",
        L"Cyan_Magenta_Yellow_Black_SystemColorants",
    };

    KeyValues names;
    // Each key is its own context.
    const auto add = [&](const Strings& keys) {
        Strings texts;
        const long result =
            Processor().GetDisplayStringsWithContextFast(data.m_strServer, 0, keys, keys, texts);
        for (size_t i = 0; result == SDM_OK && i < std::min(keys.size(), texts.size()); ++i)
            names.emplace_back(keys[i], texts[i]);
        return result;
    };
    String value;
    if (Processor().GetServerFeatureValue(data.m_strServer, L"PRESS_QUEUE_SUPPORT", value))
        if (const long result = add(kPressQueueActions)) return result;
    if (const long result = add(kColorantSets)) return result;
    data.m_vecLCDKeys = std::move(names);
    return SDM_OK;
}

Failure Run(Occasion occasion, CSDMData& data, const std::function<bool()>& stopped)
{
    const ap::Interruption interruption(stopped);
    const ap::TextLocale locale(data.m_strLocale);
    for (const Step& step : StepsOf(occasion)) {
        if (stopped()) return {ap::kRequestCancelled};
        if (step.dataFlag != kAlways && !(data.m_lDataFlags & step.dataFlag)) continue;
        const long result = step.run(data);
        if (ap::IsConnectionLost(result))
            Processor().SetLastError(data.m_strServer, result);
        else if (result != ap::kDataSourceNotFound)
            continue;
        return {result, step.name};
    }
    return {};
}

long UpdateTrayInfo(CSDMData& data)
{
    return Replace(data.m_mapTrays, &ap::CApplicationProcessor::BlockGetAllPCTrayInfo, data.m_strServer);
}

long UpdateTesselMasters(CSDMData& data)
{
    ap::TesselMasters masters;
    if (const long result = Processor().BlockGetTesselNames(data.m_strServer, masters)) return result;
    data.m_mapTJMasters.clear();
    for (const auto& [job, master] : masters)
        data.m_mapTJMasters[job] = {master.m_strName, master.m_strNumber, master.m_strTitle};
    return SDM_OK;
}

long UpdateCurvePreset(CSDMData& data)
{
    return Replace(data.m_mapCurvePresets, &ap::CApplicationProcessor::BlockGetCurvePreset, data.m_strServer);
}

long UpdateNColorOptions(CSDMData& data)
{
    return Replace(data.m_vecNColors, &ap::CApplicationProcessor::BlockGetNColorOptions, data.m_strServer);
}

long UpdateNColorProfiles(CSDMData& data)
{
    if (const long result = UpdateOutProfileIds(data); ap::IsConnectionLost(result)) return result;
    return Replace(data.m_mapOutProfiles, &ap::CApplicationProcessor::BlockGetNColorProfiles,
                   data.m_strServer);
}
}  // namespace sdm::refresh
