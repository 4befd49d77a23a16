// Between the paper catalog and the settings of the jobs.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"

#include <cwchar>
#include <set>

using namespace session;

namespace
{
/// What servers call their catalog, and how that reads.
constexpr std::pair<const wchar_t*, const wchar_t*> kCatalogNames[] = {
    {L"SubstrateCatalog", L"Substrate Catalog"},
    {L"MediaCatalog", L"Media Catalog"},
};

/// For a driver, the size of a medium is the size that it prints on, not that of the document.
int ToSessionForm(int result, const QZControlInfo& model, KeyValues& settings)
{
    if (result < 0) return result;
    const int size = StrUtl::FindKey(settings, kPageSize.size, false);
    if (model.GetPaperSizeKey() != kPrintSize.size || size < 0) return kOk;

    settings[size].key = kPrintSize.size;
    if (const int custom = StrUtl::FindKey(settings, kPageSize.customSize, false); custom >= 0) {
        settings[custom].key = kPrintSize.customSize;
        if (settings[custom].value != kNoCustomSize) settings[size].value = kPrintSize.customOption;
    }
    return kOk;
}

/// The family itself where it does not come in that size.
String FindMedium(const QZControlInfo& model, const String& family, const KeyValue& size)
{
    if (!model.IsPCFamilySupported() || !IsMedium(family) || !IsDefinite(size.value)) return family;
    const bool isCustom = size.key == kPageSize.customSize;
    Strings sizeNames;
    const auto findSize = [&](const String& wanted) {
        model.GetPCFamilySizeNameOptionsWithSetting(family, {Key::PageSize, wanted}, isCustom, {}, {}, false,
                                                    sizeNames);
    };
    findSize(size.value);
    // The catalog gives a sheet as it is fed, which may be turned.
    if (isCustom) findSize(size.value.AfterFirst(L' ') + L" " + size.value.BeforeFirst(L' '));
    String member;
    if (!sizeNames.empty()) model.GetPCMidForSizeName(family, sizeNames.front(), member);
    return member.empty() ? family : member;
}
}  // namespace

KeyValue session::GetSheetSize(const QZControlInfo& model, int job)
{
    const KeyValue paper = GetPaperOfJob(model, job, {});
    const QZCustomSizeInfo* lengths = model.FindCustomSizeInfo(paper);
    return lengths ? KeyValue(kPageSize.customSize, lengths->GetSizeString(L" ", L"Point", job))
                   : KeyValue(kPageSize.size, paper.value);
}

int JPUISession::GetUIPaperCatalogInfo(KeyValues& headers, std::vector<Strings>& rows) const
{
    const int result = m_model.GetPaperCatalogHeaders(headers);
    return result < 0 ? result : m_model.GetPaperCatalogDataRows(rows);
}

wxString JPUISession::GetPaperCatalogDisplayMessage(const wxString& text) const
{
    wxString message = text;
    for (const auto& [naming, name] : kCatalogNames)
        if (SameNoCase(m_server.GetPaperCatalogDisplayString(), naming))
            message.Replace(L"Paper Catalog", name);
    return message;
}

// ---------------------------------------------------------------------- The settings of an entry

int JPUISession::GetPaperCatalogItemPPDvalues(const String& id, KeyValues& settings) const
{
    return ToSessionForm(m_model.GetPaperCatalogItemPPDvalues(id, settings), m_model, settings);
}

int JPUISession::GetPPDValuesForPCMId(const String& member, KeyValues& settings) const
{
    return ToSessionForm(m_model.GetPPDValuesForPCMId(member, settings), m_model, settings);
}

int JPUISession::GetPPDValuesForSizeName(const String& family, const String& sizeName,
                                         KeyValues& settings) const
{
    return ToSessionForm(m_model.GetPPDValuesForSizeName(family, sizeName, settings), m_model, settings);
}

bool JPUISession::CanPaperCatalogPopulated(const String& id, KeyValues& refused, const String& member) const
{
    KeyValues settings;
    if (member.empty())
        GetPaperCatalogItemPPDvalues(id, settings);
    else
        GetPPDValuesForPCMId(member, settings);
    return m_model.SettingsCanBeSet(settings, refused);
}

int JPUISession::ApplyCatalogSettings(KeyValues settings, bool check)
{
    m_model.ConvertQZUserPageSizetoPageSize(settings);
    // A medium reaches a job with all that it brings, or, where the job's printer does not have it, not at
    // all.
    const String medium = StrUtl::GetValue(settings, Key::QZPCMID);
    std::vector<int> takers = GetSelectedJobs();
    EraseIf(takers,
            [&](int job) { return !m_model.GetMultiJobInfo()->IsOffered(job, Key::QZPCMID, medium); });
    // What a job refuses is skipped; the rest has been set all the same, and must show.
    int result = kOk;
    {
        const SelectedJobs written(m_model, takers);
        // Jobs that take a medium take what it is, also where their entries would not allow that by itself.
        KeyValues taken = settings;
        if (check)
            EraseIf(taken, [&](const KeyValue& own) { return !m_model.JobsControlValueCanBeSet(own); });
        const ChecksSuspended unchecked(m_model);
        result = m_model.SetControlsSettings(taken, false, true);
        if (taken.size() < settings.size()) result = kFailed;
    }
    if (takers != GetSelectedJobs()) {
        const ChecksSuspended asTheyAre(m_model);
        m_model.LoadSelectedJobsControls(KeysOf(settings));
    }
    ShowChanges(KeysOf(settings), false);
    return result < 0 ? kFailed : kOk;
}

int JPUISession::PopulatePaperCatalog(const String& id, bool check)
{
    KeyValues settings;
    GetPaperCatalogItemPPDvalues(id, settings);
    // The host has chosen the sheet size itself.
    if (m_model.IsPCFamilySupported() && m_uiConfig->m_bPICMode)
        for (const String& keyword :
             {String(Key::QZSizeName), m_model.GetPaperSizeKey(), m_model.GetCustomPaperSizeKey()})
            StrUtl::DeleteSet(settings, keyword, false);
    return ApplyCatalogSettings(std::move(settings), check);
}

int JPUISession::PopulateFamilyPaperCatalog(const String& sizeName, const String& member, bool check)
{
    KeyValues settings;
    GetPPDValuesForPCMId(member, settings);
    if (sizeName.empty() && member == kNoMedium) StrUtl::SetOrAppend(settings, KeyValue(Key::QZSizeName));
    return ApplyCatalogSettings(std::move(settings), check);
}

int JPUISession::PopulateSizeId(const String& sizeName, const String& family)
{
    const String chosen = family.empty() ? m_model.GetSetting(Key::QZPCMID) : family;
    if (!m_model.IsPCFamilySupported() || chosen == kNoMedium) return kOk;

    KeyValues settings;
    GetPPDValuesForSizeName(chosen, sizeName, settings);
    settings.emplace_back(Key::QZSizeName, sizeName);
    return ApplyCatalogSettings(std::move(settings), false);
}

// ---------------------------------------------------------------------- Families

bool JPUISession::PaperCatalogFamilyItemHasSetting(const String& family, const KeyValue& setting, bool custom,
                                                   const VYXRANGE& width, const VYXRANGE& height,
                                                   bool checkRange, const String& member) const
{
    KeyValue asked = setting;
    if (GetUiType().driver && asked.key == Key::QZPrintSize) asked.key = Key::PageSize;
    return m_model.PaperCatalogFamilyItemHasSetting(family, asked, custom, width, height, checkRange, member);
}

void JPUISession::GetPCFMIdFromPCMId(const String& member, String& family) const
{
    m_model.GetPCFMIdFromPCMId(member, family);
}

void JPUISession::GetPCMidForSizeName(const String& family, const String& sizeName, String& member) const
{
    m_model.GetPCMidForSizeName(family, sizeName, member);
}

void JPUISession::GetSizeNameForPCMid(const String& family, const String& member, String& sizeName) const
{
    m_model.GetSizeNameFromPCMID(family, member, sizeName);
}

Strings JPUISession::GetSizeNames(const String& family, const Strings& pageSizes) const
{
    Strings names;
    for (const String& size : pageSizes) {
        const bool custom = m_model.IsCustomPageSizeSetting({m_model.GetPaperSizeKey(), size});
        const KeyValue setting(kPageSize.size, custom ? String(kPageSize.customOption) : size);
        m_model.GetPCFamilySizeNameOptionsWithSetting(family, setting, false, {}, {}, false, names);
    }
    return names;
}

String JPUISession::GetMediumInSize(const String& family, const KeyValue& size) const
{
    return FindMedium(m_model, family, size);
}

String JPUISession::GetMediumInPresentSize(const String& option, int job) const
{
    if (job != kSelectedJobs) return FindMedium(m_model, option, GetSheetSize(m_model, job));
    std::set<String> media;
    for (const int selected : GetSelectedJobs())
        media.insert(GetMediumInPresentSize(option, selected));
    return media.size() == 1 ? *media.begin() : option;
}

void JPUISession::UpdateSizeNameUIOptions()
{
    if (!m_model.IsPCFamilySupported()) return;
    Strings names;
    String current;
    m_model.GetSizeNameOptionsForPCFamily(names, current);
    const bool withCustom = m_server.m_bAllowCustomSizeWithPC && !names.empty();

    m_model.RemoveSizeNameOptionsConstraints();
    m_model.SetSizeNameOptions(names, withCustom);
    m_model.CreateSizeNameOptionsConstraints();

    if (withCustom) names.push_back(UILanguageManager::Localize(L"Custom"));
    std::sort(names.begin(), names.end(),
              [](const String& a, const String& b) { return std::wcscoll(a.wc_str(), b.wc_str()) < 0; });
    GetMainUI().UpdateUIOptions(Key::QZSizeName, names);
}

/// Empty for a catalog without families, and while no job is selected.
Strings JPUISession::GetPCRelatedKeys() const
{
    if (!m_model.IsPCFamilySupported() || GetSelectedJobs().empty()) return {};
    KeyValues related;
    m_model.GetMediaKeysRelatedToPC(related);
    if (GetUiType().driver) StrUtl::DeleteSet(related, Key::PageSize, false);
    return KeysOf(related);
}

bool JPUISession::IsMediaKeyOpen(const String& keyword, int job, bool impositionFixesSize) const
{
    const JPJob* found = m_jobManager->GetJob(job);
    const bool isForbidden = (found && (found->m_bReadOnlyJob || found->m_bGuestJob)) ||
                             m_jobManager->IsWithheld(keyword, job) ||
                             (GetUiType().embedded && Has(m_jobManager->GetLocks(0), keyword));
    return !isForbidden &&
           !(impositionFixesSize && SameNoCase(keyword, m_model.GetPaperSizeKey()) && IsImposedJob(job));
}

bool JPUISession::IsHeldByMedium(const String& keyword) const
{
    const std::vector<int> jobs = GetSelectedJobs();
    return Has(GetPCRelatedKeys(), keyword) &&
           std::all_of(jobs.begin(), jobs.end(), [&](int job) { return IsMediaKeyOpen(keyword, job, true); });
}

void JPUISession::EnablePCRelatedControls()
{
    const std::vector<int> jobs = GetSelectedJobs();
    for (const String& keyword : GetPCRelatedKeys())
        if (std::all_of(jobs.begin(), jobs.end(),
                        [&](int job) { return IsMediaKeyOpen(keyword, job, true); }))
            m_model.SetControlEnabled(keyword, true);
}

void JPUISession::EnableDisablePCRelatedControls()
{
    const std::vector<int> jobs = GetSelectedJobs();
    const String entry = m_model.GetSetting(Key::QZPCMID);
    const bool hasEntry = entry != kNoMedium && !IsUnknownSetting(entry);
    const bool hasOwnSize = m_model.GetSetting(Key::QZSizeName) == kCustomSizeName;
    const bool outputSizeKeys = m_model.IsOutputPaperSizeKeysFeatureSupported();
    const bool impositionFixesSize = !m_uiConfig->m_bPICMode;

    const auto entryAllows = [&](const String& keyword) {
        if (SameNoCase(keyword, Key::QZSizeName)) return hasEntry;
        if (!hasEntry) return !m_model.ControlHasFlag(keyword, L"GrayedOut");
        if (hasOwnSize && SameNoCase(keyword, m_model.GetPaperSizeKey())) return true;
        return outputSizeKeys && !m_model.IsMediaKeyDisabled();
    };

    for (const String& keyword : GetPCRelatedKeys()) {
        const auto isOpen = [&, allowed = entryAllows(keyword)](int job) {
            return allowed && IsMediaKeyOpen(keyword, job, impositionFixesSize);
        };
        // One job that forbids the change is enough for them all, but each still has its own cell.
        const bool enabled = std::all_of(jobs.begin(), jobs.end(), isOpen);
        m_model.SetControlEnabled(keyword, enabled);
        for (const int job : jobs)
            m_model.SetJobControlEnabled(job, keyword, isOpen(job));
        GetMainUI().EnableUIs(keyword, enabled);
        UpdateUIFromControl(keyword);
    }
}
