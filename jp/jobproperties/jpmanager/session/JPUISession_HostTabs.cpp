// Which media can be tabs, and the numbers and sides of pages, as hosts ask.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOption.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"

using namespace session;

namespace
{
constexpr wchar_t kTab[] = L"Tab";

bool DependsOnPageSize(const QZControlInfo& model, const String& keyword)
{
    const QZOptionControl* control = model.FindOptionControl(keyword);
    return control && AnyOf(control->GetOptions(), [](const QZOption* option) {
               return AnyOf(option->GetConstraints(), [](const QZConstraint* constraint) {
                   return constraint->GetControlKeyword() == Key::PageSize;
               });
           });
}

bool IsNamedLikeTabStock(const String& size, const String& mediaType)
{
    wxString base;
    return size == L"9x11" || (size.EndsWith(kTab, &base) && !base.empty() && !base.Contains(kTab)) ||
           mediaType.Contains(L"Tabstock");
}

bool KeepsJobSetting(const KeyValue& option)
{
    return QZMMSetting::IsDocumentDefaultSetting(option.value);
}
}  // namespace

bool JPUISession::GetPageDuplexRange(wchar_t** range)
{
    if (!range) return false;
    *range = nullptr;
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    String text;
    if (!mixedMedia || !mixedMedia->m_settings->GetPageDuplexRange(text) || text.empty()) return false;
    HandOut(text, range);
    return true;
}

bool JPUISession::SetPageDuplexRange(bool alsoPages)
{
    QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    if (!mixedMedia) return false;
    const PICUIInfo& request = GetMixedMediaUI()->GetPICUIInfo();
    for (const wxString& value : wxSplit(request.duplex, L',', L'\0'))
        if (value != kDocumentDefault && !IsPossible({Key::QZDuplex, value})) return false;
    return mixedMedia->m_settings->SetPageDuplexRange(request.range, request.duplex, alsoPages);
}

void JPUISession::ResetTabNums(const int* numbers, const int* mediaIds)
{
    QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (!mixedMedia || !numbers || !mediaIds) return;
    const int count = numbers[0];
    mixedMedia->m_settings->ResetTabNums(ReadCounted(numbers, count), ReadCounted(mediaIds, count));
}

bool JPUISession::IsMediaAvailable(const wxString& type)
{
    MixedMediaPanel* panel = GetMixedMediaUI();
    return panel && panel->IsMediaAvailable(type);
}

// ---------------------------------------------------------------------- Is it tab stock?

bool JPUISession::HasTabShift() const
{
    return HasControl(Key::QZMMTabShift) || HasControl(Key::QZEngTabShift);
}

bool JPUISession::IsTabMedia(int mediaId) const
{
    return IsMixedMediaTab(GetEntryIndex(mediaId));
}

bool JPUISession::IsMixedMediaTab(int index) const
{
    const QZMixedMediaInfo* mixedMedia = GetMixedMediaOfPanel();
    enumMMSettingType kind = MM_NONE;
    KeyValues properties;
    String range;
    if (!mixedMedia || !HasTabShift() ||
        !mixedMedia->GetSetting(index, kind, properties, range, kSelectedJobs))
        return false;
    if (kind != MM_PAGE_RANGE && kind != MM_TAB_PAGE_RANGE) return false;

    String size = StrUtl::GetValue(properties, Key::PageSize);
    if (QZMMSetting::IsDocumentDefaultSetting(size)) size = m_model.GetSetting(Key::PageSize);
    if (String name; !IsDefinite(size) || m_model.GetControlOptionName(Key::PageSize, size, name) < 0)
        return false;

    // Where the description says which sizes tabs may have, that decides; else the names do.
    for (const KeyValue& tabs : {KeyValue(Key::QZMMInsType, kTab), KeyValue(Key::QZMMTabShift, kTrue)}) {
        if (!DependsOnPageSize(m_model, tabs.key)) continue;
        bool constrained = false;
        m_model.IsControlOptionConstrainedByOption({Key::PageSize, size}, tabs, constrained);
        if (constrained) return false;
        if (!mixedMedia->IsEngineTabShift({})) return true;
    }
    return IsNamedLikeTabStock(size, StrUtl::GetValue(properties, Key::QZMediaType));
}

bool JPUISession::IsRegularTabMediaSize() const
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    Strings keywords;
    return mixedMedia && mixedMedia->GetProperties(MM_PAGE_RANGE, keywords) >= 0 &&
           mixedMedia->IsEngineTabShift(keywords);
}

// ---------------------------------------------------------------------- Media for tab pages

bool JPUISession::GetPDFTabMediaOptions(const wxString& keyword, KeyValues& options)
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (!mixedMedia) return false;

    Strings replaced;
    mixedMedia->GetProperties(MM_TAB_PAGE_RANGE, replaced);
    const bool engineTabShift = mixedMedia->IsEngineTabShift(replaced);
    m_model.GetPadPrintKeys(replaced);
    const ConstraintsSuspended off(m_model, replaced);
    mixedMedia->GetPDFTabMediaOptions(keyword, options, engineTabShift);
    return true;
}

bool JPUISession::GetPDFTabMediaOptions(const wxString& keyword, SDMKeyValueList** options, int* selected)
{
    KeyValues pairs;
    if (!options || !GetPDFTabMediaOptions(keyword, pairs)) return false;

    const bool hasPanel = GetMixedMediaUI() != nullptr;
    if (hasPanel && m_model.m_sizeCatalogInUse && keyword == Key::PageSize)
        EraseIf(pairs, [&](const KeyValue& size) {
            return !KeepsJobSetting(size) && m_model.IsSizeCatalogCustom(size.key);
        });
    if (pairs.empty()) return false;

    const int chosen = hasPanel ? ChooseTabOption(keyword, pairs) : -1;
    if (selected) *selected = chosen;
    HandOut(pairs, options);
    return true;
}

/// The position that the host shows first. The option for the job's own setting gets its name, or goes.
int JPUISession::ChooseTabOption(const String& keyword, KeyValues& options) const
{
    const auto positionOf = [&](const String& key) {
        return std::max(StrUtl::FindKey(options, key, false), 0);
    };
    if (!KeepsJobSetting(options.front()))
        return positionOf(StrUtl::GetValue(m_server.GetServerDefaults(m_iDevIndex), keyword));

    if (keyword == Key::PageSize || keyword == Key::QZMMTabShift || keyword == Key::QZEngTabShift)
        options.erase(options.begin());
    else
        options.front() = {L"*", UILanguageManager::Localize(L"Document Setting")};
    return keyword == Key::PageSize ? positionOf(m_model.GetSetting(keyword)) : 0;
}

bool JPUISession::ChangingPDFTabMedia(const wxString& keyword, const wxString& value,
                                      const SDMKeyValueList* current, wchar_t** constrained,
                                      SDMKeyValueList** options, int* isPaperCatalog)
{
    bool answered = isPaperCatalog && m_model.IsPaperCatalogMediaKey(keyword, {});
    if (isPaperCatalog) *isPaperCatalog = answered;
    if (!options) return answered;

    if (keyword == Key::QZPCMID && value != kNoMedium) {
        HandOut(GetTabSettingsOfCatalogEntry(value), options);
        answered = true;
    } else if (keyword == Key::PageSize && !GetOptionKeys(Key::QZPCMID).empty()) {
        HandOut(GetCatalogEntriesForTabs(value), options);
        answered = true;
    }

    wxString blocked;
    for (const KeyValue& setting : ToKeyValues(current)) {
        bool conflicts = false;
        if (setting.key != keyword)
            m_model.IsControlOptionConstrainedByOption(setting, {keyword, value}, conflicts);
        if (conflicts) blocked << setting.key << L",";
    }
    if (!blocked.empty()) HandOut(blocked, constrained);
    return answered;
}

KeyValues JPUISession::GetTabSettingsOfCatalogEntry(const String& id) const
{
    Strings properties;
    if (const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo())
        mixedMedia->GetProperties(MM_TAB_PAGE_RANGE, properties);

    KeyValues settings;
    GetPaperCatalogItemPPDvalues(id, settings);
    EraseIf(settings, [&](const KeyValue& setting) { return !Has(properties, setting.key); });
    if (int cuts = 0; m_model.GetPaperCatalogItemMediaSetCount(id, cuts) > 0)
        settings.emplace_back(Key::TotalCuts, StrFmt::GetTxt(cuts));
    return settings;
}

/// (id, name).
KeyValues JPUISession::GetCatalogEntriesForTabs(const String& pageSize) const
{
    const bool anyMediaType = IsRegularTabMediaSize();
    KeyValues entries;
    for (const String& id : GetOptionKeys(Key::QZPCMID)) {
        KeyValues settings;
        GetPaperCatalogItemPPDvalues(id, settings);
        if (StrUtl::GetValue(settings, Key::PageSize) == pageSize &&
            (anyMediaType || StrUtl::GetValue(settings, Key::QZMediaType).Contains(kTab)))
            m_model.GetControlOptionName(Key::QZPCMID, id, entries.emplace_back(id).value);
    }
    return entries;
}
