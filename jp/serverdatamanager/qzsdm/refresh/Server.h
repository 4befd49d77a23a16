// One server by its address, as refreshes and operations ask it. Nothing here waits for a session that is
// connecting, so the session's own thread may use it. Results are the application processor's.
#pragma once

#include "jp/serverdatamanager/framework/data/Texts.h"
#include "jp/serverdatamanager/framework/requests/ApplicationProcessor.h"

namespace sdm
{
namespace ap = vyx_ap_internal_framework;

inline ap::CApplicationProcessor& Processor()
{
    return ap::CApplicationProcessor::Instance();
}

/// The SDM code for a result of the application processor. SDM codes, and those of the server, stay.
long ConvertResult(long result);

/// The attributes of one device. An attribute has several values, of which one is in effect.
class DeviceAttributes
{
public:
    DeviceAttributes(String server, int device) : m_server(std::move(server)), m_device(device) {}

    /// The value in effect, else the first; empty when there is none, and on failure.
    long GetAttributeSingleAsString(const String& name, String& value) const;
    long GetAttributeMultipleAsString(const String& name, String& value, Strings& values) const;

    // For callers to whom a missing attribute is an empty one.
    String Text(const String& name) const;
    int Number(const String& name) const { return LeadingInt(Text(name)); }
    /// The first value if it carries no flag at all.
    String GetSpecialOptionForKey(const String& name) const;

private:
    String m_server;
    int m_device;
};

/// The display text of an option; the option itself when the server has none.
String GetTranslationString(const String& server, const String& keyword, const String& option);
}  // namespace sdm
