/*
 * Fetches a server's files into a temporary folder and enters their paths in the session's record,
 * one entry per device. Printer descriptions start from the paths in the host's settings, and only
 * the empty ones are downloaded, in the session's language or else in English. The JSON files
 * belong to the server as a whole, so one download serves all devices. A path enters the record
 * only when its file is there.
 */
#include "DescriptionFiles.h"

#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"

#include <atomic>

namespace sdm
{
struct DescriptionFiles::Kind {
    const char* type;
    const wchar_t* extension;
    long notFound;
};

namespace
{
constexpr wchar_t kEnglish[] = L"en";
constexpr wchar_t kBritish[] = L"en_GB";

/// Among the kinds of English the server's own decides.
String LocaleOfDescriptions(const CSDMData& data)
{
    const String& locale = data.m_strLocale;
    // Just "en" and "en_GB" are put to the server; any other locale passes unchanged. A session in
    // "en" on a server in "en_GB" gets "en_GB". A session in "en_GB" gets "en" if the server names
    // another locale or the query fails.
    if (locale.CompareNoCase(kEnglish) != 0 && locale.CompareNoCase(kBritish) != 0) return locale;
    String own;
    const bool known = Processor().BlockGetServerDefaultLocale(data.m_strServer, own) == SDM_OK;
    return known && own.CompareNoCase(kBritish) == 0 ? kBritish : kEnglish;
}
}  // namespace

long DescriptionFiles::DownloadJSONFiles(CSDMData& data, JSONFile file)
{
    /// By JSONFile.
    static constexpr struct {
        const wchar_t* name;
        const wchar_t* serverPath;
        Strings CSDMData::*locations;
    } kFiles[] = {
        {L"SpecialityGenericUI", L"/not-scsi0/dev0/SpecialtyTab/SpecialityGenericUI.json",
         &CSDMData::m_vecSpclLocations},
        {L"UIConfig", L"/not-scsi0/dev0/JPUIConfig/JPUIConfiguration.json", &CSDMData::m_vecUIConfLocations},
        {L"JobTag", L"not-scsi0/Dovrik/TagsInfo", &CSDMData::m_vecJobTagConfLocations},
    };

    const auto& kind = kFiles[static_cast<int>(file)];
    Strings& locations = data.*kind.locations;
    // The Halvorn application keeps what it has, but for the tags, which change.
    const String present = locations.empty() ? String() : locations.front();
    if (Processor().IsHalvorn() && file != JSONFile::kJobTags &&
        platform::Exists(platform::ToPath(present))) {
        // `present` has to be a copy, because assign overwrites the list that it was read from.
        locations.assign(data.m_vecDevices.size(), present);
        return SDM_OK;
    }

    // The download goes to a name of its own, and only a complete one takes the final name. For
    // server "srv1", UIConfig_srv1.json.new loses its last extension and becomes
    // UIConfig_srv1.json, so a failed download leaves the earlier file intact.
    const String name = kind.name + (L"_" + data.m_strServer) + L".json";
    String fresh;
    if (m_folder.NewFile(name + L".new", fresh) != SDM_OK ||
        Processor().GetJSONFile(data.m_strServer, kind.serverPath, fresh, true) != SDM_OK ||
        !platform::Exists(platform::ToPath(fresh)))
        return kNoJSONFile;

    std::error_code error;
    const std::filesystem::path path = platform::ToPath(fresh).replace_extension();
    std::filesystem::rename(platform::ToPath(fresh), path, error);
    if (error) return kNoJSONFile;
    locations.assign(data.m_vecDevices.size(), platform::ToText(path));
    return SDM_OK;
}

DescriptionFiles::DescriptionFiles(const SessionSettings& settings)
    : m_settings(settings), m_folder(settings.tempPath)
{
}

long DescriptionFiles::DownloadPDLFiles(CSDMData& data)
{
    static constexpr Kind kPPD{"PPD", L".ppd", SDM_ERR_PPD_NOT_FOUND};
    static constexpr Kind kPDD{"pcl", L".pdd", SDM_ERR_PDD_NOT_FOUND};

    const size_t devices = data.m_vecDevices.size();
    data.m_vecPPDLocations.assign(devices, m_settings.ppdFile);
    data.m_vecPDDLocations.assign(devices, m_settings.pddFile);
    // Without the flag the lists keep the host's paths, even empty ones. The test for no devices
    // also guards the entry 0 that the PDD download uses.
    if (!(m_settings.dataFlags & SDM_DATA_DESCRIPTIONS) || devices == 0) return SDM_OK;

    const String locale = LocaleOfDescriptions(data);
    if (m_settings.ppdFile.empty())
        for (size_t device = 0; device < devices; ++device)
            if (const long result = Download(data, kPPD, device, locale, data.m_vecPPDLocations[device]))
                return result;
    // Only the first device gets a PDD file, and the result is dropped because a server may have
    // none.
    if (m_settings.pddFile.empty()) Download(data, kPDD, 0, locale, data.m_vecPDDLocations[0]);
    return SDM_OK;
}

long DescriptionFiles::Download(const CSDMData& data, const Kind& kind, size_t device, const String& locale,
                                String& location)
{
    // Shared by all sessions of the process, so that each download asks for another name:
    // SDMTmp0.ppd, then SDMTmp1.pdd.
    static std::atomic<unsigned long> counter{0};
    String path;
    if (m_folder.NewFile(L"SDMTmp" + std::to_wstring(counter++) + kind.extension, path) != SDM_OK)
        return SDM_ERR_PPD_DOWNLOAD;

    const auto fetch = [&](const String& language) {
        const ap::CPPDFileSelectionRule rule(ap::Utf8(path), static_cast<long>(device), kind.type,
                                             ap::Utf8(language));
        if (Processor().GetPPDFile(data.m_strServer, rule, true) != SDM_OK) return SDM_ERR_PPD_DOWNLOAD;
        // A call that succeeds may still leave no file; that counts as not found, with the code of
        // this kind.
        return platform::Exists(platform::ToPath(path)) ? SDM_OK : kind.notFound;
    };
    long result = fetch(locale);
    // A second try in English covers every other locale, "en_GB" included. Its result replaces the
    // first, so the caller sees the error of the last attempt.
    if (result != SDM_OK && locale != kEnglish) result = fetch(kEnglish);
    if (result == SDM_OK) location = path;
    return result;
}
}  // namespace sdm
