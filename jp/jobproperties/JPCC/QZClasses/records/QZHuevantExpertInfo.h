// The expert color settings: which controls they are, the server's defaults for them, and the names that
// server and printer description use for the same profiles.
#pragma once

#include "DeviceLinkProfile.h"

#include <vector>

class QZControlInfo;

class QZHuevantExpertInfo
{
public:
    explicit QZHuevantExpertInfo(QZControlInfo* model);
    virtual ~QZHuevantExpertInfo();

    static bool IsExpertColorMode(const String& mode);
    void InitConstraints(bool convert);
    int ConfirmPropertyKey(const String& keyword) const;
    String GetBlackOverprintKeyword() const;
    void GetKeys(Strings& keys, bool dynamicOnly) const;
    void GetKeysWithFlag(Strings& keys, const String& flag) const;

    // The server's color defaults.
    /// Adjusts the list too.
    int SetServerDefaults(KeyValues& defaults);
    String GetServerDefault(const String& keyword) const;
    bool IsPrinterDefault(const KeyValue& setting) const;
    void ConvertToServerDefault(KeyValue& setting) const;
    /// Printer defaults become the server's defaults.
    int ConvertSettings(KeyValues& settings) const;
    void EnablePrinterDefault(const String& keyword, bool enabled);
    void EnablePrintersDefault(bool enabled);

    // Profiles.
    void GetMappedOptionKeys(const String& keyword, KeyValues& options) const;
    /// ("*QZOutProfile" or "*QZSpotPriority", ...): the option key and name that the description gives.
    const KeyValue& GetMediaDefinedOutputProfile() const { return m_mediaDefinedOutputProfile; }
    const KeyValue& GetDefaultSpotPriority() const { return m_defaultSpotPriority; }
    void BackupAllOutputProfilesOptName(const KeyValues& profiles) { m_allOutputProfiles = profiles; }
    const KeyValues& GetAllOutputProfiles() const { return m_allOutputProfiles; }
    /// (description, id).
    void SetColorOutputProfilesWithProfileIds(const KeyValues& profiles) { m_profilesWithIds = profiles; }
    const KeyValues& GetColorOutputProfilesWithProfileIds() const { return m_profilesWithIds; }
    String GetOutProfDescFromProfId(const String& id) const;
    /// Server keys and profile ids become keywords and descriptions.
    void ConvertSystemKeyToPPDKey(KeyValues& settings) const;

    void SetDeviceLink(const KeyValues& links);
    void GetDeviceLink(std::vector<DeviceLinkProfile>& links) const { links = m_deviceLinks; }
    bool IsCombinationDeviceLink(const String& source, const String& output, wxString& name) const;

private:
    /// The last option when there is no other.
    String GetFirstRealOption(const KeyValue& printerDefault) const;

    QZControlInfo* m_model;
    KeyValue m_mediaDefinedOutputProfile;
    Strings m_expertKeys;
    KeyValues m_serverDefaults;
    KeyValues m_profilesWithIds;
    KeyValue m_defaultSpotPriority;
    std::vector<DeviceLinkProfile> m_deviceLinks;
    KeyValues m_allOutputProfiles;
};
