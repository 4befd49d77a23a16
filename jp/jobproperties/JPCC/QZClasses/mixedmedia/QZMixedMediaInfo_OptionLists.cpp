/*
 * Lists the values that constraints leave open for page ranges, blank inserts, covers and tabs,
 * and finds names for their keywords. The option lists share GetConstraintFreeControlOptionNames
 * and differ in the insertion option they hand to it; page ranges and blank inserts may then lose
 * sizes in a booklet with a wrap cover. FreeValueSearch instead picks one value for each of
 * several settings and works directly on the caller's lists. Where a list needs the shared model
 * changed for a moment, the former state is put back before the method returns.
 */
#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <algorithm>

namespace
{
constexpr int kFound = 1;
/// Settings of tabs without a control. The session translates their names.
constexpr std::pair<const wchar_t*, const wchar_t*> kTabNames[] = {
    {Key::TabNum, Localizable(L"Tab Cut")},
    {Key::Text, Localizable(L"Tab Text")},
    {Key::Font, Localizable(L"Font")},
    {Key::Fontsize, Localizable(L"Size")},
    {Key::Color, Localizable(L"Color")},
    {Key::Rotation, Localizable(L"Text Rotation")},
    {Key::Align, Localizable(L"Text Alignment")},
    {L"TotalCuts", Localizable(L"Number of tabs in a set")},
};

/// The search for values that can stand side by side. It goes from the last setting to the first.
class FreeValueSearch
{
public:
    // Only references are kept, so the model and the three lists must outlive the search. Position
    // i belongs to the same setting in each list.
    FreeValueSearch(const QZControlInfo& model, const std::vector<Strings>& candidates, wxArrayInt& start,
                    KeyValues& settings)
        : m_model(model), m_candidates(candidates), m_start(start), m_settings(settings)
    {
    }

    // Gives false once the first setting has no free value left. The caller's values and start
    // positions then stay as the search left them.
    bool Run()
    {
        for (size_t i = m_settings.size(); i-- > 0;) {
            if (Settle(i)) continue;
            if (i == 0) return false;
            // The next setting tries other values; this one and those behind it begin anew.
            for (size_t j = i; j < m_settings.size(); ++j) {
                // The first value is read without a test, so a list that gets here must hold at
                // least one.
                m_settings[j].value = m_candidates[j].front();
                m_start[j] = 0;
            }
            ++m_start[i - 1];
        }
        return true;
    }

private:
    bool Settle(size_t i)
    {
        const Strings& values = m_candidates[i];
        // The start can lie past the end after it was raised. With 3 values and a start of 3 the
        // range is empty and nothing is found.
        const auto first = values.begin() + std::min<size_t>(m_start[i], values.size());
        return std::any_of(first, values.end(), [&](const String& value) {
            const bool isFree = IsFree(i, value);
            // IsFree has put the job's current value into the setting in place of the document
            // default, so the default goes back even when it was refused.
            if (isFree || QZMMSetting::IsDocumentDefaultSetting(value)) m_settings[i].value = value;
            return isFree;
        });
    }

    bool IsFree(size_t i, const String& value)
    {
        KeyValue& setting = m_settings[i];
        KeyValue tested(setting.key, value);
        if (QZMMSetting::IsDocumentDefaultSetting(value)) {
            // A document default is tested as the value the job has now, and m_settings has to
            // hold that value too while the constraints are checked.
            m_model.GetControlCurrentSetting(setting.key, tested.value);
            setting.value = tested.value;
        }
        bool blocked = false;
        return m_model.IsControlOptionConstrainedBySettings(tested, m_settings, blocked) == kOk && !blocked;
    }

    const QZControlInfo& m_model;
    const std::vector<Strings>& m_candidates;
    wxArrayInt& m_start;
    KeyValues& m_settings;
};
}  // namespace

// ---------------------------------------------------------------------- Options

int QZMixedMediaInfo::GetPageRangeConstraintFreeControlOptionNames(const String& keyword, Strings& names,
                                                                   Strings& keys,
                                                                   const enumMMSettingType& kind)
{
    QZOption* tab = kind == MM_TAB_PAGE_RANGE ? GetTabConstraintOption(keyword) : nullptr;
    const int result = GetConstraintFreeControlOptionNames(keyword, names, keys, tab, false);
    if (kind == MM_PAGE_RANGE) KeepSizesOfBook(keyword, names, keys);
    return result;
}

int QZMixedMediaInfo::GetBlankPageConstraintFreeControlOptionNames(const String& keyword, Strings& names,
                                                                   Strings& keys)
{
    const int result =
        GetConstraintFreeControlOptionNames(keyword, names, keys, GetInsertionOption(L"Blank"), false);
    KeepSizesOfBook(keyword, names, keys);
    return result;
}

// names and keys run in parallel, so an entry has to leave both. MatchZFoldSizes works on a copy
// of the names; if it cannot measure the current size it leaves the copy whole, and nothing is
// removed here. The document default stays in either case.
void QZMixedMediaInfo::KeepSizesOfBook(const String& keyword, Strings& names, Strings& keys)
{
    if (keyword != Key::PageSize || !m_model->m_bMixedMediaBooklet || !AreWrapCoverBooks(*m_model)) return;
    Strings sizes = names;
    // Other lists of sizes still offer custom ones.
    const KeyValues customSizes = m_model->m_szCustomPageSizeMaps;
    MatchZFoldSizes(keyword, sizes);
    m_model->m_szCustomPageSizeMaps = customSizes;
    // Going backwards keeps the positions still to be visited valid after an erase.
    for (size_t i = names.size(); i-- > 0;) {
        if (names[i] == kDocumentDefault || Has(sizes, names[i])) continue;
        names.erase(names.begin() + i);
        keys.erase(keys.begin() + i);
    }
}

int QZMixedMediaInfo::GetCoverConstraintFreeControlOptionNames(const String& keyword, Strings& names,
                                                               Strings& keys)
{
    if (!m_model) return kFailed;
    // If the constraints of the insertion type are switched off, the list is made without an
    // insertion option.
    QZOption* cover =
        m_model->GetControlConstraintEnabled(Key::QZMMInsType) ? GetInsertionOption(L"None") : nullptr;
    return GetConstraintFreeControlOptionNames(keyword, names, keys, cover, false);
}

int QZMixedMediaInfo::GetTabConstraintFreeControlOptionNames(const String& keyword, Strings& names,
                                                             Strings& keys)
{
    // Duplex on a tab has a single choice, off, so no constraints are asked.
    if (keyword == Key::QZDuplex) {
        String name;
        m_model->GetControlOptionName(keyword, kFalse, name);
        names.push_back(name);
        keys.push_back(kFalse);
        return kOk;
    }

    // Tabs without a duplex of their own are printed on one side, whatever the job says.
    const bool hasDuplex = m_settings && Has(m_settings->m_tabKeys, Key::QZDuplex);
    const Strings ignored = hasDuplex ? Strings() : Strings{Key::QZDuplex};
    std::vector<bool> saved;
    m_model->SetControlsConstraintEnabled(ignored, saved, false);
    const int result =
        GetConstraintFreeControlOptionNames(keyword, names, keys, GetTabConstraintOption(keyword), true);
    // Whatever the list came to, the saved states must go back, since the model is shared with the
    // rest of the job's settings.
    m_model->RestoreControlsConstraintEnabled(ignored, saved);
    return result;
}

// The three lists must have the same length. On success settings can come back one longer, because
// a custom page size carries its dimensions in a setting of its own; candidates and start do not
// grow with it.
int QZMixedMediaInfo::GetConstraintFreeSettings(const std::vector<Strings>& candidates, wxArrayInt& start,
                                                KeyValues& settings)
{
    if (candidates.size() != settings.size() || start.size() != settings.size()) return kFailed;
    if (!FreeValueSearch(*m_model, candidates, start, settings).Run()) return kFailed;

    const String customSize = m_model->GetCustomPageSizeKey();
    const KeyValue pageSize(Key::PageSize, StrUtl::GetValue(settings, Key::PageSize));
    if (m_model->IsCustomPageSizeSetting(pageSize) && !HasKey(settings, customSize))
        settings.emplace_back(customSize, m_model->GetCustomPageSizeSetting(kSelectedJobs));
    return kOk;
}

// ---------------------------------------------------------------------- Names

void QZMixedMediaInfo::GetHeaders(Strings& headers, int kinds, bool display) const
{
    if (m_settings) {
        // kinds is a sum of these bits: 6 gives page ranges and then blank inserts. The order
        // comes from this table, not from the size of the bits.
        const std::pair<int, const Strings*> lists[] = {{2, &m_settings->m_pageRangeKeys},
                                                        {1, &m_settings->m_coverKeys},
                                                        {4, &m_settings->m_blankInsertKeys},
                                                        {8, &m_settings->m_tabKeys}};
        for (const auto& [kind, keys] : lists)
            if (kinds & kind) StrUtl::AppendKeys(*keys, headers, true);
    }
    if (!display || !m_model) return;
    // Names replace every keyword in the list, also those that were in it before the call.
    for (String& header : headers) {
        String name;
        m_model->KeyToDisplayString(header, name);
        header = name;
    }
}

// An unknown key gives kFailed and leaves name as it was.
int QZMixedMediaInfo::KeyToDisplayString(const String& key, String& name)
{
    const auto found = std::find_if(std::begin(kTabNames), std::end(kTabNames),
                                    [&](const auto& row) { return key == row.first; });
    if (found == std::end(kTabNames)) return kFailed;
    name = found->second;
    return kFound;
}
