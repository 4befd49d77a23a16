#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"

#include <algorithm>

namespace
{
/// The job's settings in place of which an entry has its own.
Strings GetReplacedKeys(const KeyValues& properties)
{
    Strings keys = KeysOf(properties);
    // The tray of a booklet's cover stands for the tray of the job.
    if (Has(keys, Key::QZBookCoverTray)) keys.push_back(Key::InputSlot);
    return keys;
}

constexpr long kAnyHeight = -1;

/// Settings with the values that each may take, the best one first.
struct Candidates {
    KeyValues settings;
    std::vector<Strings> values;

    void Add(const KeyValue& setting, Strings allowed)
    {
        settings.push_back(setting);
        values.push_back(std::move(allowed));
    }
    void AddFixed(const KeyValue& setting)
    {
        settings.insert(settings.begin(), setting);
        values.insert(values.begin(), Strings{setting.value});
    }
    bool Has(const String& keyword) const { return HasKey(settings, keyword); }
};

/// Only if it is there.
void MoveToFront(Strings& list, const String& text)
{
    const auto found = std::find(list.begin(), list.end(), text);
    if (found != list.end()) std::rotate(list.begin(), found, found + 1);
}

long GetPageHeight(const QZControlInfo& model, const String& size)
{
    long width = 0;
    long height = 0;
    return model.GetPaperSizeDimension(size, width, height, L"Point") == kOk ? height : kAnyHeight;
}

void PreferHeight(const QZControlInfo& model, long height, Strings& sizes)
{
    const Strings all = sizes;
    for (const String& size : all)
        if (!model.IsCustomPageSizeOptionKey(size) && GetPageHeight(model, size) == height)
            MoveToFront(sizes, size);
}

/// Constraints exist only between options; catalog entries and custom sizes keep their values.
bool IsSearched(const QZControlInfo& model, const String& keyword)
{
    return keyword != model.GetCustomPageSizeKey() && keyword != Key::QZPCMID && keyword != Key::QZSizeName &&
           model.FindOptionControl(keyword);
}

Strings GetFreeValues(QZMixedMediaInfo& info, enumMMSettingType kind, const String& keyword)
{
    Strings names;
    Strings keys;
    switch (kind) {
        case MM_FRONT_COVER:
        case MM_BACK_COVER:
            info.GetCoverConstraintFreeControlOptionNames(keyword, names, keys);
            break;
        case MM_TAB_INSERT:
            info.GetTabConstraintFreeControlOptionNames(keyword, names, keys);
            break;
        case MM_BLANK_INSERT:
            info.GetBlankPageConstraintFreeControlOptionNames(keyword, names, keys);
            break;
        default:
            info.GetPageRangeConstraintFreeControlOptionNames(keyword, names, keys, kind);
    }
    Strings values;
    for (size_t i = 0; i < std::min(names.size(), keys.size()); ++i) {
        const bool documentDefault = QZMMSetting::IsDocumentDefaultSetting(names[i]);
        if (documentDefault || !keys[i].empty())
            values.push_back(documentDefault ? String(kDocumentDefault) : keys[i]);
    }
    return values;
}

/// Where the selected jobs differ, an entry gets a value of its own; a cover that of the description.
void LeaveOutDocumentDefault(const QZControlInfo& model, const String& keyword, bool cover, Strings& values)
{
    StrUtl::DeleteKey(values, kDocumentDefault);
    String standard;
    if (cover) model.GetControlPPDDefault(keyword, standard);
    if (standard.empty()) return;
    StrUtl::DeleteKey(values, standard);
    values.insert(values.begin(), standard);
}

/// Pages on tabs start from the job's own settings, on tab stock as high as its pages; that height.
long StartOnTabStock(const QZMixedMediaInfo& info, KeyValues& settings)
{
    const QZControlInfo& model = *info.m_model;
    for (KeyValue& setting : settings)
        model.GetControlCurrentSetting(setting.key, setting.value);
    Strings tabKeywords;
    info.GetTabProperties(tabKeywords);
    if (StrUtl::FindString(tabKeywords, Key::QZDuplex) < 0)
        StrUtl::SetValue(settings, {Key::QZDuplex, kFalse});

    const String size = StrUtl::GetValue(settings, Key::PageSize);
    const long height = GetPageHeight(model, size);
    const String tabSize = info.GetDefaultTabPageSize(static_cast<int>(height));
    String customSize = kFalse;
    if (!tabSize.empty())
        StrUtl::SetValue(settings, {Key::PageSize, tabSize});
    else if (model.IsCustomPageSizeOptionKey(size))
        customSize = model.GetCustomPageSizeSetting(kSelectedJobs);
    StrUtl::SetValue(settings, {model.GetCustomPageSizeKey(), customSize});

    const String tabMedia = info.GetDefaultTabMedia();
    if (!tabMedia.empty()) StrUtl::SetValue(settings, {Key::QZMediaType, tabMedia});
    return height;
}

int Search(QZMixedMediaInfo& info, Candidates& candidates)
{
    wxArrayInt start;
    start.resize(candidates.settings.size());
    return info.GetConstraintFreeSettings(candidates.values, start, candidates.settings);
}
}  // namespace

int QZMixedMediaInfo::GetMixedMediaConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties,
                                                          bool valuesDiffer)
{
    const bool cover = kind == MM_FRONT_COVER || kind == MM_BACK_COVER;
    long tabHeight = kAnyHeight;
    if (kind == MM_TAB_INSERT) {
        const String size = m_model->GetSetting(Key::PageSize);
        tabHeight = GetPageHeight(*m_model, size);
    }

    Candidates candidates;
    {
        const ConstraintsSuspended off(*m_model, GetReplacedKeys(properties));
        for (const KeyValue& property : properties) {
            const String& keyword = property.key;
            if (!IsSearched(*m_model, keyword) || candidates.Has(keyword)) continue;
            bool enabled = true;
            m_model->GetControlEnabled(keyword, enabled);
            if (!enabled) {
                candidates.AddFixed(property);
                continue;
            }

            Strings allowed = GetFreeValues(*this, kind, keyword);
            const String current = m_model->GetSetting(keyword);
            if (valuesDiffer && IsUnknownSetting(current))
                LeaveOutDocumentDefault(*m_model, keyword, cover, allowed);
            if (allowed.empty()) return kFailed;
            if (keyword == Key::PageSize && tabHeight != kAnyHeight)
                PreferHeight(*m_model, tabHeight, allowed);

            const bool documentDefault = QZMMSetting::IsDocumentDefaultSetting(property.value);
            if (!documentDefault) MoveToFront(allowed, property.value);
            candidates.Add({keyword, documentDefault ? String() : property.value}, std::move(allowed));
        }
    }
    if (Search(*this, candidates) != kOk) return kFailed;

    const String customSize = m_model->GetCustomPageSizeKey();
    if (StrUtl::GetValue(properties, customSize) != kFalse)
        StrUtl::DeleteSet(candidates.settings, customSize, false);
    StrUtl::SetValues(candidates.settings, properties);
    return kOk;
}

int QZMixedMediaInfo::GetTabRangeConstraintFreeSettings(KeyValues& properties, long height)
{
    Candidates candidates;
    {
        const ConstraintsSuspended off(*m_model, GetReplacedKeys(properties));
        for (const KeyValue& property : properties) {
            const String& keyword = property.key;
            if (!IsSearched(*m_model, keyword) || candidates.Has(keyword)) continue;

            Strings allowed = GetFreeValues(*this, MM_TAB_INSERT, keyword);
            StrUtl::DeleteKey(allowed, kDocumentDefault);
            bool ownFirst = true;
            if (keyword == Key::PageSize && height != kAnyHeight) {
                StrUtl::DeleteKey(allowed, m_model->GetCustomPageSizeOptionKey());
                PreferHeight(*m_model, height, allowed);
            } else if (keyword == Key::QZMediaType) {
                const auto others =
                    std::stable_partition(allowed.begin(), allowed.end(),
                                          [](const String& key) { return key.Contains(L"Tabstock"); });
                ownFirst = others == allowed.begin();
            }
            if (allowed.empty()) return kFailed;
            if (ownFirst) MoveToFront(allowed, property.value);
            candidates.Add(property, std::move(allowed));
        }
    }
    if (Search(*this, candidates) != kOk) return kFailed;
    StrUtl::SetValues(candidates.settings, properties);
    return kOk;
}

bool QZMixedMediaInfo::UpdateInitSettings(enumMMSettingType kind)
{
    if (kind == MM_PDF_TAB) return UpdateInitSettings(MM_TAB_PAGE_RANGE) && UpdateInitSettings(MM_TAB_INSERT);

    KeyValues settings;
    if (kind == MM_TAB_INSERT) {
        m_settings->GetTabSetting(settings, kSelectedJobs);
        if (GetMixedMediaConstraintFreeSettings(kind, settings, false) != kOk) return false;
        m_settings->SetTabSetting(settings, kSelectedJobs);
    } else if (kind == MM_BLANK_INSERT) {
        m_settings->GetCurrentInitSettings(kind, settings);
        if (GetMixedMediaConstraintFreeSettings(kind, settings, false) != kOk) return false;
        m_settings->SetCurrentInitSettings(kind, settings);
    } else if (kind == MM_TAB_PAGE_RANGE) {
        m_settings->GetCurrentInitSettings(kind, settings);
        const long height = StartOnTabStock(*this, settings);
        if (GetTabRangeConstraintFreeSettings(settings, height) != kOk) return false;
        MMSettingData::UpdateSetting(settings, {Key::QZDuplex, kFalse});
        m_settings->SetCurrentInitSettings(kind, settings);
    }
    return true;
}
