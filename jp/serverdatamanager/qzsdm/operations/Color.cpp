// Profiles, calibrations and defaults of the server's color management.
#include "Answers.h"

#include <cstdlib>

namespace sdm
{
namespace
{
bool HasServerHandle(CSDMToAP& session)
{
    std::shared_ptr<LumetraServerHandle> handle;
    return session.HandleConnecting() == SDM_OK &&
           Processor().GetLumetraServerHandle(session.Server(), handle) == SDM_OK && handle;
}

/// Null unless the server limits the age of calibrations.
long* MakeMinutesLeft(const std::vector<ap::Calibration>& calibrations)
{
    const auto expires = [](const ap::Calibration& calibration) {
        return calibration.minutesLeft.has_value();
    };
    if (std::none_of(calibrations.begin(), calibrations.end(), expires)) return nullptr;
    auto* minutes = static_cast<long*>(std::calloc(calibrations.size(), sizeof(long)));
    if (!minutes) throw std::bad_alloc();
    for (size_t i = 0; i < calibrations.size(); ++i)
        minutes[i] = calibrations[i].minutesLeft.value_or(0);
    return minutes;
}
}  // namespace

long GetDeviceLinkProfile(CSDMToAP& session, unsigned long device, const SDMKeyValue* source,
                          const SDMKeyValue* destination, wchar_t** profile)
{
    String name;
    const long result = Processor().BlockGetDeviceLinkProfile(
        session.Server(), DeviceIndex(device), KeyValue(source->pszKey, source->pszValue),
        KeyValue(destination->pszKey, destination->pszValue), name);
    return result ? result : Store(name, profile);
}

long GetAllDeviceLinkProfiles(CSDMToAP& session, unsigned long device, SDMKeyValueList** profiles)
{
    KeyValues links;
    const long result =
        Processor().BlockGetAllDeviceLinkProfiles(session.Server(), DeviceIndex(device), links);
    return result ? result : Store(links, profiles);
}

long GetCalibration(CSDMToAP& session, const wchar_t* name, wchar_t** first, wchar_t** second)
{
    if (!HasServerHandle(session)) return SDM_ERR_NO_SERVER_HANDLE;
    String calibration, time;
    if (const long result = Processor().GetCalibration(session.Server(), name, calibration, time))
        return result;
    Store(calibration, first);
    return Store(time, second);
}

long GetCalibrationEx(CSDMToAP& session, const wchar_t* name, bool rendered, wchar_t*** names,
                      wchar_t*** values, long** numbers, unsigned long* count)
{
    if (!HasServerHandle(session)) return SDM_ERR_NO_SERVER_HANDLE;
    std::vector<ap::Calibration> calibrations;
    if (const long result = Processor().GetCalibrationEx(session.Server(), name, rendered, calibrations))
        return result;

    Strings calibrationNames, times;
    for (const ap::Calibration& calibration : calibrations) {
        calibrationNames.push_back(calibration.name);
        times.push_back(calibration.time);
    }
    *names = MakeCallocTexts(calibrationNames);
    *values = MakeCallocTexts(times);
    *numbers = MakeMinutesLeft(calibrations);
    *count = calibrations.size();
    return SDM_OK;
}

long GetNonVexonCalibrationInfo(CSDMToAP& session, wchar_t** text)
{
    if (!HasServerHandle(session)) return SDM_ERR_NO_SERVER_HANDLE;
    String info;
    const long result = Processor().GetNonVexonCalibrationInfo(session.Server(), info);
    return result ? result : Store(info, text);
}

long GetSoftCalibrationValue(CSDMToAP& session, int device, wchar_t** value, const wchar_t* key)
{
    String text;
    const long result = Processor().GetSoftCalibrationValue(session.Server(), device, text, key);
    Store(text, value);
    return result;
}

long GetOutputProfIdForSelColorant(CSDMToAP& session, const wchar_t* colorant, wchar_t*** ids,
                                   unsigned long* count, wchar_t** defaultId)
{
    if (!HasServerHandle(session)) return SDM_ERR_NO_SERVER_HANDLE;
    Strings found;
    String current;
    const long result = Processor().GetOutputProfIdForSelColorant(session.Server(), colorant, found, current);
    if (result != SDM_OK || found.empty()) return result;
    *ids = MakeCallocTexts(found);
    *count = found.size();
    return Store(current, defaultId);
}

long GetOutProfIdsForDescriptions(CSDMToAP& session, wchar_t** descriptions, SDMKeyValueList** ids,
                                  long* count)
{
    if (!ids || !count) return SDM_ERR_ARGUMENT;
    KeyValues pairs;
    const long result =
        Processor().GetOutputProfIdsForDescription(session.Server(), ToStrings(descriptions, *count), pairs);
    return result ? result : StoreIfAny(pairs, ids);
}

long GetColorKeysFactoryDefaultValues(CSDMToAP& session, int device, SDMKeyValueList** defaults)
{
    KeyValues pairs;
    const long result = Processor().BlockGetColorKeysFactoryDefaultValues(session.Server(), device, pairs);
    return result ? result : StoreIfAny(pairs, defaults);
}

long GetColorProperty(CSDMToAP& session, const wchar_t* property, wchar_t** value)
{
    if (!HasServerHandle(session)) return SDM_ERR_NO_SERVER_HANDLE;
    String text;
    const long result = Processor().GetColorProperty(session.Server(), property, text);
    return result ? result : Store(text, value);
}
}  // namespace sdm
