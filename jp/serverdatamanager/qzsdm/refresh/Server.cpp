#include "Server.h"

#include <vyxjp/sdm.h>

namespace sdm
{
namespace
{
struct CodeRange {
    long first, last;
};

/// The codes of the application processor.
constexpr CodeRange kErrors[] = {
    {-3035, -3000}, {-3056, -3038}, {-3077, -3066}, {-3227, -3201}, {-3300, -3300}, {-3380, -3377},
    {-3405, -3401}, {-3411, -3410}, {-3422, -3420}, {-3430, -3430}, {-3500, -3500}, {-4000, -4000},
};

constexpr int kInEffect = 0x1;
}  // namespace

long ConvertResult(long result)
{
    for (const CodeRange& range : kErrors)
        if (range.first <= result && result <= range.last) return SDM_ERR_FAILED - result;
    return result;
}

long DeviceAttributes::GetAttributeMultipleAsString(const String& name, String& value, Strings& values) const
{
    value.clear();
    std::vector<int> flags;
    if (const long result = Processor().BlockGetAttributeValuesEx(m_server, m_device, name, values, flags))
        return result;
    flags.resize(values.size());
    const auto flagged = std::find_if(flags.begin(), flags.end(), [](int flag) { return flag & kInEffect; });
    if (!values.empty()) value = values[flagged == flags.end() ? 0 : flagged - flags.begin()];
    return SDM_OK;
}

long DeviceAttributes::GetAttributeSingleAsString(const String& name, String& value) const
{
    Strings values;
    return GetAttributeMultipleAsString(name, value, values);
}

String DeviceAttributes::Text(const String& name) const
{
    String value;
    GetAttributeSingleAsString(name, value);
    return value;
}

String DeviceAttributes::GetSpecialOptionForKey(const String& name) const
{
    Strings values;
    std::vector<int> flags;
    const long result = Processor().BlockGetAttributeValuesEx(m_server, m_device, name, values, flags);
    return result == SDM_OK && !values.empty() && !flags.empty() && flags[0] == 0 ? values[0] : String();
}

String GetTranslationString(const String& server, const String& keyword, const String& option)
{
    if (option.empty()) return option;
    String text;
    const long result = Processor().GetDisplayStringWithContextFastEx(server, 0, keyword, option, text);
    return result == SDM_OK && !text.empty() ? text : option;
}
}  // namespace sdm
