// What a print server tells of one device, in the forms that the feature model takes. Keywords come without
// their "*".
#pragma once

#include "jp/core/COutProfileData.h"
#include "jp/core/CPCData.h"
#include "jp/core/CTrayData.h"
#include "jp/core/String.h"
#include "tests/companion/TestServer.h"

#include <map>

class PrintServer
{
public:
    /// Texts come in that locale.
    PrintServer(const std::string& address, int device, const std::string& locale)
        : m_connection(address), m_device(device), m_locale(locale)
    {
    }

    /// Copies the printer description to that path.
    bool DownloadDescription(const std::string& path);

    // Single values.
    String GetFeature(const std::string& name);
    /// Of the server as a whole, else of the device.
    String GetValue(const std::string& key);
    /// Empty where the device has none.
    KeyValues GetDefaults(const Strings& keys);
    bool HasFamilies();

    // What the printer description does not know.
    KeyValues GetInstalledOptions();
    std::map<String, KeyValues> GetSizeCatalog();
    KeyValues GetCatalogColumns();
    std::map<String, CPCData> GetCatalog();
    std::map<int, CTrayData> GetTrays();

    // Colour.
    struct ColourSettings {
        std::map<String, KeyValues> options;
        KeyValues defaults;
    };
    ColourSettings GetColourSettings();
    KeyValues GetProcessColorants();
    std::map<String, COutProfileData> GetProfilesOfColorants();
    /// (name, id).
    KeyValues GetProfileIds(const KeyValues& names);
    std::map<String, KeyValues> GetCurvePresets();

    /// The settings of a preset; the keys of those that it locks are appended.
    KeyValues GetPreset(const std::string& name, Strings& locked);

    KeyValues GetJob(const std::string& id);
    /// A setting without a value is removed.
    bool SetJob(const std::string& id, const KeyValues& settings);

private:
    Opened OpenAttributes() { return {m_connection, ATTR_openSession, ATTR_closeSession}; }
    Opened OpenResources() { return {m_connection, RESMAN_openSession, RESMAN_closeSession}; }
    Opened OpenTexts();
    Opened OpenColour();

    KeyValues GetCurvePresets(const char* mode, const char* colorants);
    void ReadMedium(int id, const KeyValues& columns, CPCFamilyData& medium);

    Connected m_connection;
    int m_device;
    std::string m_locale;
};
