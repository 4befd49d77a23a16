#include "JPServer.h"
#include "ServerTable.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"

#include <algorithm>
#include <cstdlib>

#include <wx/tokenzr.h>

namespace
{
template <typename Supply>
int GetLevel(const Supply& supply)
{
    return supply.nCapacity == 0 ? -1 : supply.nLevel;
}

/// The name of a colorant ends in its number.
wchar_t GetTonerColor(const String& colorant)
{
    constexpr std::pair<int, wchar_t> kLetters[] = {{6, L'C'}, {7, L'M'}, {8, L'Y'}, {13, L'L'}};
    for (const auto& [number, letter] : kLetters)
        if (LeadingInt(colorant.AfterLast(L'V')) == number) return letter;
    return L'K';
}
}  // namespace

// ---------------------------------------------------------------------- Server presets

void JPServer::GetServerPresetNamesList(Strings& names, int dev) const
{
    wchar_t** texts = nullptr;
    int count = 0;
    if (m_table->Succeeds(Slot::GetServerPresetNamesList, &texts, &count, dev))
        StrUtl::AppendKeys(TakeCallocTexts(texts, count), names, false);
}

void JPServer::GetServerPresetDataByName(const wchar_t* name, KeyValues& jobSettings,
                                         KeyValues& imposeSettings, KeyValues& attributes) const
{
    SDMList job;
    SDMList impose;
    if (!m_table->AppendList(attributes, Slot::GetServerPresetDataByName, name, job.Out(), impose.Out()))
        return;
    GetKeyValueSet(job.get(), jobSettings);
    GetKeyValueSet(impose.get(), imposeSettings);
}

void JPServer::GetServerPresetLockedDataByName(const wchar_t* name, KeyValues& jobSettings,
                                               KeyValues& lockedJobSettings, KeyValues& imposeSettings,
                                               KeyValues& lockedImposeSettings, KeyValues& attributes) const
{
    SDMList job;
    SDMList lockedJob;
    SDMList impose;
    SDMList lockedImpose;
    if (!m_table->AppendList(attributes, Slot::GetServerPresetLockedDataByName, name, job.Out(),
                             lockedJob.Out(), impose.Out(), lockedImpose.Out()))
        return;
    GetKeyValueSet(job.get(), jobSettings);
    GetKeyValueSet(lockedJob.get(), lockedJobSettings);
    GetKeyValueSet(impose.get(), imposeSettings);
    GetKeyValueSet(lockedImpose.get(), lockedImposeSettings);
}

void JPServer::GetServerPresetImposeTemplate(const wchar_t* name, const wchar_t* filePath) const
{
    m_table->Call(Slot::GetServerPresetImposeTemplate, name, filePath);
}

bool JPServer::AddServerPreset(const JPJob& job, int index, const wchar_t* name, QZControlInfo& model) const
{
    const KeyValues& extra = job.m_szExtraSettings;
    KeyValues settings;
    KeyValues mixedMedia;
    model.GetCurrentJobPropertiesForPreset(settings, mixedMedia, extra, TMPLT_SERVER, index);
    AddPrintSizeOfPageSize(model, settings);
    StrUtl::AppendSets(mixedMedia, settings, false);
    RemoveStars(settings);
    MergeExtraSettings(model, extra, settings, settings);
    return m_table->Succeeds(Slot::AddServerPreset, name, MakeSDMList(settings).get(), job.m_iDevIndex);
}

// ---------------------------------------------------------------------- Color

int JPServer::GetAllDeviceLinkProfiles(unsigned long dev, KeyValues& profiles) const
{
    return m_table->AppendList(profiles, Slot::GetAllDeviceLinkProfiles, dev) ? kOk : kFailed;
}

int JPServer::GetOutputProfIdsForOptKeys(const Strings& descriptions, KeyValues& ids) const
{
    SDMList list;
    long count = static_cast<long>(descriptions.size());
    const long result =
        m_table->Call(Slot::GetOutProfIdsForDescriptions, LentTexts(descriptions).get(), list.Out(), &count)
            .value_or(kNotOffered);
    if (result == SDM_OK) GetKeyValueSet(list.get(), ids);
    return static_cast<int>(result);
}

int JPServer::GetOutputProfileIdsForSelectedColorant(const String& colorant, Strings& ids,
                                                     String& defaultId) const
{
    if (!GetModel(0)) return kNotOffered;
    const auto found = m_pSDMData->m_mapOutProfiles.find(colorant);
    if (found == m_pSDMData->m_mapOutProfiles.end()) return kOk;
    ids = found->second.m_vecProfileIds;
    defaultId = found->second.m_strDefaultProfileId;
    return kOk;
}

void JPServer::GetColorKeysFactoryDefaultValues(int dev, KeyValues& defaults) const
{
    m_table->AppendList(defaults, Slot::GetColorKeysFactoryDefaultValues, dev);
}

int JPServer::GetCalibrationInfo(const wxString& profile, wxString& name, wxString& time) const
{
    SDMText first;
    SDMText second;
    if (!m_table->Succeeds(Slot::GetCalibration, profile.wc_str(), first.Out(), second.Out())) return kFailed;
    name = String(first.get());
    time = String(second.get());
    return kOk;
}

int JPServer::GetCalibrationInfoEx(const wxString& jobId, bool processed, wxArrayString& names,
                                   wxArrayString& dates, std::vector<long>& ids) const
{
    wchar_t** first = nullptr;
    wchar_t** second = nullptr;
    long* numbers = nullptr;
    unsigned long count = 0;
    const long result =
        m_table->Call(Slot::GetCalibrationEx, jobId.wc_str(), processed, &first, &second, &numbers, &count)
            .value_or(kNotOffered);
    if (result != SDM_OK) return static_cast<int>(result);
    for (const String& name : TakeCallocTexts(first, static_cast<long>(count)))
        names.Add(name);
    for (const String& date : TakeCallocTexts(second, static_cast<long>(count)))
        dates.Add(date);
    if (numbers) ids.insert(ids.end(), numbers, numbers + count);
    std::free(numbers);
    return kOk;
}

int JPServer::GetNonVexonCalibrationInfo(wxString& text) const
{
    SDMText lines;
    const long result = m_table->Call(Slot::GetNonVexonCalibrationInfo, lines.Out()).value_or(kNotOffered);
    if (result != SDM_OK) return static_cast<int>(result);
    for (const wxString& line : wxStringTokenize(String(lines.get()), L"\\", wxTOKEN_RET_EMPTY))
        text << line << L'\n';
    return kOk;
}

// ---------------------------------------------------------------------- The printer

void JPServer::GetHoldQueueAttributes(KeyValues& attributes) const
{
    SDMList settings;
    SDMList locked;
    if (!m_table->Succeeds(Slot::GetHoldQueueAttributes, settings.Out(), locked.Out()) || !settings) return;
    GetKeyValueSet(settings.get(), attributes);
    AddStars(attributes);
}

int JPServer::GetMailBoxNames(int dev, KeyValues& names) const
{
    SDMList list;
    const long result = m_table->Call(Slot::GetDeviceMailBoxNames, dev, list.Out()).value_or(SDM_OK);
    if (result == SDM_OK && list) names = ToKeyValues(list.get());
    return static_cast<int>(result);
}

bool JPServer::GetPaperTrayInfo(Strings& names, Strings& mediaNames, Strings& mediaTypes,
                                Strings& mediaWeights, std::vector<int>& levels) const
{
    SDMPtr<SDMTrayInfoArray> trays;
    m_table->Call(Slot::GetTrayInfo, 0, trays.Out());
    if (!trays) return false;
    for (int i = 0; i < trays->nCount; ++i) {
        const SDMTrayInfo& tray = trays->pTrays[i];
        names.emplace_back(tray.pszTrayName);
        mediaNames.emplace_back(tray.pszMediaName);
        mediaTypes.emplace_back(tray.pszMediaTypeName);
        mediaWeights.emplace_back(tray.pszMediaWeightName);
        levels.push_back(GetLevel(tray));
    }
    return true;
}

bool JPServer::GetTonerInfo(String& colors, std::vector<int>& levels,
                            std::map<String, std::vector<int>>& specialColors,
                            std::vector<bool>& specialFlags) const
{
    SDMPtr<SDMTonerInfoArray> toners;
    m_table->Call(Slot::GetTonerInfo, 0, toners.Out());
    if (!toners) return false;
    for (int i = 0; i < toners->nCount; ++i) {
        const SDMTonerInfo& toner = toners->pToners[i];
        if (toner.pszSpecialtyName) {
            colors += toner.pszSpecialtyName;
            specialColors.emplace(toner.pszSpecialtyName,
                                  std::vector<int>{toner.nRed, toner.nGreen, toner.nBlue});
        } else {
            colors += GetTonerColor(toner.pszColorant);
        }
        specialFlags.push_back(toner.pszSpecialtyName != nullptr);
        levels.push_back(GetLevel(toner));
    }
    return true;
}

void JPServer::SetDeviceMessages(const wxString& status, const wxString& error)
{
    const std::lock_guard lock(m_deviceMessagesLock);
    m_strDeviceStatus = status;
    m_strDeviceError = error;
}

void JPServer::GetDeviceMessages(wxString& status, wxString& error) const
{
    {
        const std::lock_guard lock(m_deviceMessagesLock);
        status = m_strDeviceStatus;
        error = m_strDeviceError;
    }
    // An event tells one of the two, and leaves open whether the other lasts.
    SDMText currentStatus, currentError;
    if ((status.empty() || error.empty()) &&
        m_table->Succeeds(Slot::GetServerMessages, 0, currentStatus.Out(), currentError.Out())) {
        if (status.empty()) status = String(currentStatus.get());
        if (error.empty()) error = String(currentError.get());
    }
    if (status.empty() && error.empty()) status = UILanguageManager::Localize1(L"Idle");
}

// ---------------------------------------------------------------------- Pages and users

long JPServer::GetJobThumnailCount(const wxString& jobId) const
{
    /// More would not fit the positions of a scroll bar.
    constexpr long kMost = 1000000;
    long count = 0;
    m_table->Call(Slot::GetPreviewPagesCount, jobId.wc_str(), &count);
    return std::clamp(count, 0L, kMost);
}

bool JPServer::GetJobPageBitmap(const wxString& jobId, long page, const wxString& filePath,
                                int& rotation) const
{
    if (filePath.empty()) return false;  // the server would choose a file that nobody learns of
    std::wstring path = filePath.ToStdWstring();
    wchar_t* target = path.data();
    return m_table->Succeeds(Slot::GetPreviewPageThumbnailPNG, jobId.wc_str(), page, &target, &rotation);
}

void JPServer::FinishLater(std::future<void> worker)
{
    const auto hasEnded = [](const std::future<void>& earlier) {
        return earlier.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    };
    auto& workers = m_abandonedWorkers;
    EraseIf(workers, hasEnded);
    workers.push_back(std::move(worker));
}

bool JPServer::IsLocalHost() const
{
    return m_table->Call(Slot::IsLocalHost, GetDataSourceName().wc_str()).value_or(false);
}

long JPServer::ValidateUserAuthentication(enumSDMUserLoginType type, const wchar_t* user,
                                          const wchar_t* password, long* rights) const
{
    return m_table->Call(Slot::ValidateUserAuthentication, type, user, password, rights)
        .value_or(SDM_NOT_VALIDATED);
}
