// The printer descriptions of a session's devices: the host's own files, or downloads that go with this
// object. So do the files with which a server adapts the window.
#pragma once

#include "SessionSettings.h"
#include "jp/serverdatamanager/framework/data/TempFolder.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"

namespace sdm
{
class DescriptionFiles
{
public:
    explicit DescriptionFiles(const SessionSettings& settings);

    /// Fills the record's lists of printer descriptions and PDD files, one entry for each device.
    /// SDM_ERR_PPD_DOWNLOAD or SDM_ERR_PPD_NOT_FOUND when a device is left without the description that was
    /// asked for; a server need not have a PDD file.
    long DownloadPDLFiles(CSDMData& data);

    /// What every device of a server shares.
    enum class JSONFile { kSpecialtyColors, kUIConfiguration, kJobTags };
    static constexpr long kNoJSONFile = 7549;

    /// Fetches the file anew and enters it for each device. kNoJSONFile, and the record with its earlier file
    /// as they were, when the server has none or does not send it.
    long DownloadJSONFiles(CSDMData& data, JSONFile file);

private:
    struct Kind;
    long Download(const CSDMData& data, const Kind& kind, size_t device, const String& locale,
                  String& location);

    const SessionSettings& m_settings;
    vyx_ap_internal_framework::TempFolder m_folder;
};
}  // namespace sdm
