// Sessions of a server's color services, each for the length of one call.
//
// The color service proper answers with statuses of its own, whose numbers clash with the frameworks'
// results.
#pragma once

#include "CServerTicket.h"
#include "vrokvyx_color.h"

namespace vyx_ap_internal_framework
{
/// Texts that a color service hands out, or the result of the call that was to fetch them.
struct ColorTexts {
    long result = kSuccess;
    std::vector<std::string> texts;
};

/// The names under which the color service knows the devices; kNoDevices when there are none.
long GetFirstPrettyDeviceName(CServerTicket& connection, std::string& name);

/// The status as it is, unless it would be taken for a lost connection.
long ColorStatusAsResult(e_color_status status);

/// "name=value", split at the first "="; none without a name.
std::optional<KeyValue> ParsePropertyString(const std::string& text);

/// Profiles, device links, calibration data and other properties.
class ColorSession
{
public:
    /// The two kinds of session: of the color settings, and of the system.
    static constexpr auto kSettings = "CSET", kSystem = "SYST";
    static constexpr auto kEnglish = "en_US";

    explicit ColorSession(CServerTicket& connection) : m_connection(connection) {}

    /// With the connection's login.
    e_color_status Open(const std::string& device, const char* kind, const std::string& locale = kEnglish);
    e_color_status OpenAsGuest(const std::string& device, const String& user, const String& password);
    operator LumetraSessionHandle*() { return m_session; }

    /// None when it cannot be read.
    std::optional<std::string> Property(const std::string& name);
    ColorTexts Properties(const std::string& name);
    ColorTexts List(const std::string& name);
    ColorTexts BundleSourceEntries(const char* bundle, const char* entry, const std::string& name);
    /// The text of a data set.
    std::optional<std::string> DataSet(const std::string& name);

    /// The id of the profile whose description is exactly these bytes.
    e_color_status MapDescription(const std::string& description, std::string& id);
    /// The same; a server may keep a description with the UTF-8 byte-order mark in front.
    e_color_status FindProfile(const String& description, std::string& id);

private:
    CServerTicket& m_connection;
    Session m_session{COLR_closeSession};
};

/// The color services' display strings. Without a session there is no text for any key.
class ColorStrings
{
public:
    explicit ColorStrings(CServerTicket& connection) : m_connection(connection) {}

    /// In the connection's locale, and in UTF-8 unless the server refuses that.
    long Open(const std::string& device);
    bool IsOpen() const { return m_session.IsOpen(); }
    /// Without a byte-order mark.
    std::optional<String> Get(const std::string& key);
    /// The key itself when there is no text.
    String Translate(const std::string& key);

private:
    CServerTicket& m_connection;
    Session m_session{L10N_closeSession};
    bool m_utf8 = true;
};

/// The service has no such thing, which is no failure to read it.
constexpr bool MeansNone(long status)
{
    return status == COLR_OBJECTERR || status == COLR_UNSUPPORTED || status == COLR_DEV_NOT_CONFIGURED;
}

/// A cursor over the color settings of one device.
class ColorKeyCursor
{
public:
    enum Mode { kPlain, kFactoryDefaults, kKeywords };

    explicit ColorKeyCursor(CServerTicket& connection) : m_connection(connection) {}

    long Open(const std::string& device, Mode mode);
    /// Whether the server can go through its keys at all.
    bool CanWalk();
    /// Moves on to the next key; false after the last.
    bool Next(std::string& key);
    bool MoveTo(const std::string& key);

    /// False when it cannot be read; `value` is none for a key that has no default.
    bool GetDefault(std::optional<std::string>& value);
    std::vector<std::string> GetValues();

private:
    CServerTicket& m_connection;
    Session m_session{CLDF_closeSession};
};
}  // namespace vyx_ap_internal_framework
