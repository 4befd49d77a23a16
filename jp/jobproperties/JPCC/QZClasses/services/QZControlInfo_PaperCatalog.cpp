#include "QZMultiJobInfo.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogFamilyInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZTrayInfo.h"

#include <algorithm>

namespace
{
constexpr int kUnknownTray = -2;

/// The keywords of a medium that is chosen by family and size name.
struct MediumKeywords {
    /// The family in the window, the medium on the server.
    const wchar_t* medium;
    const wchar_t* family;
    const wchar_t* sizeName;
};
constexpr MediumKeywords kJobMedium = {Key::QZPCMID, Key::QZPCMGID, Key::QZSizeName};
constexpr MediumKeywords kCoverMedium = {Key::QZCoverSizePCMID, Key::QZCoverSizePCMGID,
                                         Key::QZCoverSizePCSizeName};

void ConvertFamilyToMedium(const QZControlInfo& model, const MediumKeywords& keywords, KeyValues& settings)
{
    const int found = StrUtl::FindKey(settings, keywords.medium, false);
    if (found < 0) return;
    const KeyValue family(keywords.family, settings[found].value);
    String medium;
    model.GetPCMidForSizeName(family.value, StrUtl::GetValue(settings, keywords.sizeName), medium);
    if (!medium.empty()) settings[found].value = medium;
    StrUtl::SetOrAppend(settings, family);
}

void ConvertMediumToFamily(const QZControlInfo& model, const MediumKeywords& keywords, KeyValues& settings)
{
    const int found = StrUtl::FindKey(settings, keywords.medium, false);
    if (found < 0) return;
    const String medium = settings[found].value;
    const String family = StrUtl::GetValue(settings, keywords.family);
    // A custom size of a family is no medium of the server's.
    if (medium == kNoMedium && !family.empty())
        settings[found].value = family;
    else
        model.GetPCFMIdFromPCMId(medium, settings[found].value);
}
}  // namespace

// ---------------------------------------------------------------------- The server's data

std::unique_ptr<QZPaperCatalogBase> QZControlInfo::CreatePaperCatalogInfo()
{
    switch (m_paperCatalogKind) {
        case 0:
            return std::make_unique<QZPaperCatalogInfo>(this);
        case 1:
            return std::make_unique<QZPaperCatalogFamilyInfo>(this);
        default:
            return nullptr;
    }
}

int QZControlInfo::SetPCData(const KeyValues& headers, const std::map<String, const CPCData*>& rows,
                             bool paperSizeEnabled, bool build, ContinueCallback goOn, void* user)
{
    if (!m_paperCatalog) return kFailed;
    m_paperCatalog->SetHeaders(headers);
    m_paperCatalog->SetData(rows);
    m_paperCatalog->SetPaperSizeEnabled(paperSizeEnabled);
    if (!build) return kOk;
    m_paperCatalog->SetOptions();
    return m_paperCatalog->SetConstraints(goOn, user);
}

int QZControlInfo::SetPCData(const KeyValues& headers, const std::map<String, const CPCData*>& rows,
                             bool build)
{
    if (!m_paperCatalog) return kFailed;
    m_paperCatalog->SetHeaders(headers);
    m_paperCatalog->SetData(rows);
    if (!build) return kOk;
    m_paperCatalog->SetOptions();
    return m_paperCatalog->SetConstraints();
}

int QZControlInfo::ResetPaperCatalogControl()
{
    return SetControlSetting(Key::QZPCMID, kNoMedium);
}

void QZControlInfo::SetQZPCMIDControlName(const String& naming)
{
    if (naming.CompareNoCase(L"SubstrateCatalog") == 0)
        SetControlName(Key::QZPCMID, UILanguageManager::Localize(L"Substrate Catalog"));
    else if (naming.CompareNoCase(L"MediaCatalog") == 0)
        SetControlName(Key::QZPCMID, UILanguageManager::Localize(L"Media Catalog"));
}

// ---------------------------------------------------------------------- Questions to the catalog

int QZControlInfo::GetNumberPaperCatalogItems() const
{
    return m_paperCatalog ? m_paperCatalog->GetNumberItems() : 0;
}

String QZControlInfo::GetPaperCatalogItemKey(int index) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemKey(index) : String();
}

String QZControlInfo::GetPaperCatalogFamilyItemKey(int index) const
{
    return m_paperCatalog ? m_paperCatalog->GetFamilyItemKey(index) : String();
}

int QZControlInfo::GetPaperCatalogItemIndex(const String& id) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemIndex(id) : -1;
}

int QZControlInfo::GetPaperCatalogFamilyItemIndex(const String& id) const
{
    return m_paperCatalog ? m_paperCatalog->GetFamilyItemIndex(id) : -1;
}

int QZControlInfo::GetPaperCatalogHeaders(KeyValues& headers) const
{
    headers = m_paperCatalog ? m_paperCatalog->GetHeaders() : KeyValues();
    return m_paperCatalog ? kOk : kFailed;
}

int QZControlInfo::GetPaperCatalogDataRows(std::vector<Strings>& rows) const
{
    return m_paperCatalog ? m_paperCatalog->GetPaperCatalogDataRows(rows) : kFailed;
}

int QZControlInfo::GetPaperCatalogItemPPDvalues(const String& id, KeyValues& values) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemPPDvalues(id, values) : kFailed;
}

int QZControlInfo::GetPaperCatalogItemPPDValue(const String& id, const String& keyword, String& value) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemPPDValue(id, keyword, value) : kFailed;
}

int QZControlInfo::GetPaperCatalogItemValue(const String& id, const String& column, String& value) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemValue(id, column, value) : kFailed;
}

int QZControlInfo::GetPaperCatalogItemPageSize(const String& id, String& pageSize, bool* custom) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemPageSize(id, pageSize, custom, {}) : kFailed;
}

int QZControlInfo::GetPaperCatalogItemColor(const String& id, String& color) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemColor(id, color) : kFailed;
}

int QZControlInfo::GetPaperCatalogName(const String& id, wxString& name) const
{
    if (m_paperCatalog) name = m_paperCatalog->GetName(id);
    return m_paperCatalog ? kOk : kFailed;
}

int QZControlInfo::GetPaperCatalogItemMediaSetCount(const wxString& id, int& count) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemMediaSetCount(id, count) : 0;
}

bool QZControlInfo::IsPaperCatalogItemInTray(const String& id) const
{
    return m_paperCatalog && m_paperCatalog->IsItemInTray(id);
}

bool QZControlInfo::IsPaperCatalogFamilyItemInTray(const String& id) const
{
    return m_paperCatalog && m_paperCatalog->IsFamilyItemInTray(id);
}

bool QZControlInfo::IsPaperCatalogItemConstrained(int index) const
{
    return !m_paperCatalog || m_paperCatalog->IsItemConstrained(index);
}

bool QZControlInfo::IsPCFamilyItemsConstrainedWithTab(int index) const
{
    return !m_paperCatalog || m_paperCatalog->IsItemsConstrainedWithTab(index);
}

bool QZControlInfo::IsPCFamilyItemConstrained(const String& id) const
{
    return !m_paperCatalog || m_paperCatalog->IsItemConstrained(id);
}

void QZControlInfo::UpdatePaperCatalogSortItems(const std::vector<int>& order)
{
    if (m_paperCatalog) m_paperCatalog->UpdateSortItems(order);
}

bool QZControlInfo::IsPaperCatalogSorted() const
{
    return m_paperCatalog && m_paperCatalog->IsSorted();
}

void QZControlInfo::SetPaperCatalogDynamicConstraint(bool dynamic)
{
    if (m_paperCatalog) m_paperCatalog->SetDynamicConstraint(dynamic);
}

int QZControlInfo::DisablePaperCatalogPaperConstraints(bool disable)
{
    if (m_paperCatalog) m_paperCatalog->DisablePaperConstraints(disable);
    return m_paperCatalog ? kOk : kFailed;
}

int QZControlInfo::GetMediaKeysRelatedToPC(KeyValues& keys) const
{
    return m_paperCatalog ? m_paperCatalog->GetMediaKeysRelatedToPC(keys) : kFailed;
}

void QZControlInfo::GetPCTrayNo(const String& id, int& tray) const
{
    if (m_paperCatalog) m_paperCatalog->GetPCTrayNo(id, tray);
}

int QZControlInfo::GetPCTrayBitmapId(const String& id) const
{
    return m_paperCatalog ? m_paperCatalog->GetPCTrayBitmapId(id) : kFailed;
}

void QZControlInfo::GetPCFMIdFromPCMId(const String& member, String& family) const
{
    if (m_paperCatalog) m_paperCatalog->GetPCFMIdFromPCMId(member, family);
}

int QZControlInfo::GetPPDValuesForPCMId(const String& id, KeyValues& values) const
{
    return m_paperCatalog ? m_paperCatalog->GetPPDValuesForPCMId(id, values, true) : kFailed;
}

bool QZControlInfo::IsPaperCatalogMediaKey(const String& keyword, const String& value) const
{
    if (!m_paperCatalog) return ControlHasFlag(keyword, L"MediaKey");
    if (m_Scope != SCOPE_DRIVER) return m_paperCatalog->IsMediaKey(keyword, value);
    // There the page size is that of the document, which no medium fixes.
    if (keyword == Key::PageSize) return false;
    return m_paperCatalog->IsMediaKey(keyword == Key::QZPrintSize ? String(Key::PageSize) : keyword, value);
}

bool QZControlInfo::IsMediaKeyDisabled() const
{
    return GetSpecialOption(Key::QZDisableMediaKeysWhenPCSelected) == kTrue;
}

bool QZControlInfo::IsPaperCatalogItemShortEdgeFeed(const wxString& id, const String& member) const
{
    const int item = GetPaperCatalogItemIndex(id);
    return item < 0 || !m_paperCatalog->IsLongEdgeFeed(item, member);
}

bool QZControlInfo::IsPaperCatalogItemPaperShortEdgeFeed(const String& pageSize) const
{
    String name;
    if (GetControlOptionNameFromKey(GetPaperSizeKey(), pageSize, name, kSelectedJobs) >= 0)
        return IsPaperShortEdgeFeed(pageSize);
    long width = 0;
    long height = 0;
    GetPaperSizeDimension(pageSize, width, height, L"Point");
    return width < height;
}

// ---------------------------------------------------------------------- Jobs

int QZControlInfo::SetJobsPaperCatalogEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    std::vector<int> all = jobs;
    for (int job = 0; jobs.empty() && m_multiJobInfo && m_multiJobInfo->CheckJobIndex(job); ++job)
        all.push_back(job);
    std::vector<bool> flags = enabled;
    flags.resize(all.size());
    if (GetNumberPaperCatalogItems() <= 0) flags.assign(all.size(), false);

    SetJobsPCFamilySizeNameEnabledHidden(all, flags);
    SetJobsControlEnabled(all, Key::QZPCMID, flags, false);
    return kOk;
}

int QZControlInfo::SetJobsPCFamilySizeNameEnabledHidden(const std::vector<int>& jobs,
                                                        const std::vector<bool>& enabled)
{
    if (!m_paperCatalog) return kOk;
    if (IsPCFamilySupported()) {
        SetJobsControlEnabled(jobs, Key::QZSizeName, enabled, false);
    } else {
        SetControlHidden(Key::QZSizeName, true);
        SetJobsControlEnabled(jobs, Key::QZSizeName, std::vector<bool>(jobs.size()), false);
    }
    return kOk;
}

// ---------------------------------------------------------------------- Families or media

// The window names a family and a size, the server the medium.

void QZControlInfo::ConvertPCFMIdtoPCMId(KeyValues& settings) const
{
    if (!IsPCFamilySupported()) return;
    ConvertFamilyToMedium(*this, kJobMedium, settings);
    ConvertBMCoverSizePCFMIdtoPCMId(settings);
}

void QZControlInfo::ConvertPCMIdtoPCFMId(KeyValues& settings) const
{
    if (!IsPCFamilySupported()) return;
    ConvertMediumToFamily(*this, kJobMedium, settings);
    ConvertBMCoverSizePCMIdtoPCFMId(settings);
}

void QZControlInfo::UseFamilyOfMedium(KeyValues& settings) const
{
    const String medium = StrUtl::GetValue(settings, Key::QZPCMID);
    ConvertPCMIdtoPCFMId(settings);
    const String family = StrUtl::GetValue(settings, Key::QZPCMID);
    if (family == medium || HasKey(settings, Key::QZSizeName)) return;
    String sizeName;
    GetSizeNameFromPCMID(family, medium, sizeName);
    settings.emplace_back(Key::QZSizeName, sizeName);
}

void QZControlInfo::ConvertBMCoverSizePCFMIdtoPCMId(KeyValues& settings) const
{
    const String family = StrUtl::GetValue(settings, kCoverMedium.medium);
    if (!family.empty() && !IsUnknownSetting(family)) ConvertFamilyToMedium(*this, kCoverMedium, settings);
}

void QZControlInfo::ConvertBMCoverSizePCMIdtoPCFMId(KeyValues& settings) const
{
    ConvertMediumToFamily(*this, kCoverMedium, settings);
}

void QZControlInfo::ConvertMMSettingForPCFamilyFromUI(KeyValues& mixedMedia) const
{
    if (IsPCFamilySupported() && m_mixedMediaInfo)
        m_mixedMediaInfo->ConvertSettingForPCFamilyFromUI(mixedMedia);
}

void QZControlInfo::ConvertMMSettingForPCFamilyToUI(KeyValues& mixedMedia) const
{
    if (IsPCFamilySupported() && m_mixedMediaInfo)
        m_mixedMediaInfo->ConvertSettingForPCFamilyToUI(mixedMedia);
}

void QZControlInfo::GetMMPCFamilySettings(const KeyValues& mixedMedia, std::map<String, KeyValues>& out) const
{
    if (IsPCFamilySupported() && m_mixedMediaInfo) m_mixedMediaInfo->GetPCFamilySettings(mixedMedia, out);
}

// ---------------------------------------------------------------------- Trays

void QZControlInfo::SetTrayInfo(const std::map<int, CTrayData*>& trays)
{
    m_trayInfo->SetData(trays);
    // The catalog is read anew only when its media have changed.
    if (!m_paperCatalog || trays.empty()) return;
    std::map<String, String> loaded;
    for (const auto& [number, tray] : trays) {
        if (tray->m_nMediaID < 0) continue;
        String& numbers = loaded[StrFmt::GetTxt(tray->m_nMediaID)];
        numbers << (numbers.empty() ? L"" : L",") << number;
    }
    m_paperCatalog->SetLoadedMedia(loaded);
}

void QZControlInfo::GetTrayDisplayNameForPC(int tray, wxString& name) const
{
    m_trayInfo->GetTrayDisplayNameForPC(tray, name);
}

void QZControlInfo::GetTrayLevelForPC(int tray, int& level) const
{
    m_trayInfo->GetTrayLevelForPC(tray, level);
}

void QZControlInfo::GetEngineTrayNumberForPC(int tray, int& engineTray) const
{
    m_trayInfo->GetEngineTrayNumberForPC(tray, engineTray);
}

void QZControlInfo::GetPCTrayRelatedInfoFromQZTrayInfo(int tray, int& engineTray, int& level) const
{
    GetEngineTrayNumberForPC(tray, engineTray);
    GetTrayLevelForPC(tray, level);
}

void QZControlInfo::GetTrayBitmapId(int engineTray, int level, int& id) const
{
    m_trayInfo->GetTrayBitmapId(engineTray, level, id);
}

void QZControlInfo::UpdatePCTrayBitmapId()
{
    if (!m_paperCatalog) return;
    KeyValues pictures;
    for (const String& medium : m_paperCatalog->GetItemsWithTray()) {
        int tray = -1;
        GetPCTrayNo(medium, tray);
        int engineTray = -1;
        int level = -1;
        GetPCTrayRelatedInfoFromQZTrayInfo(tray, engineTray, level);
        if (level != kUnknownTray) SetPaperLevel(level);
        int id = -1;
        GetTrayBitmapId(engineTray, level, id);
        if (id != -1) pictures.emplace_back(medium, StrFmt::GetTxt(id));
    }
    m_paperCatalog->UpdateTrayBitmapId(pictures);
}

void QZControlInfo::SetPaperLevel(int& level) const
{
    // Only an empty tray is shown as empty.
    level = level <= 0 ? 0 : std::max((level + 5) / 10 * 10, 10);
}
