#include "JobFormItems.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>
#include <unordered_map>

namespace
{
/// Remembers the text where the model would write another one.
void ReadValue(const QZControlInfo& model, KeyValue& property, WrittenSettings* written)
{
    const String text = property.value;
    if (model.ConvertSettingToUI(property.key, property.value) != kOk || !written) return;
    String back = property.value;
    model.ConvertSettingFromUI(property.key, back);
    if (back != text) written->entries[QZMixedMediaInfo::GetPropValue(property.key, back)] = text;
}
}  // namespace

void QZMixedMediaInfo::ConvertSettingsToUI(KeyValues& list, WrittenSettings* written) const
{
    if (!m_model) return;
    MixedMediaRanges entries;
    KeyValues tabTexts;
    KeyValues finishRanges;
    KeyValues ofJob;
    for (KeyValue& item : list) {
        if (JobForm::CollectProperty(item, entries)) continue;
        if (IsPropKey(item.key, JobForm::kRangeNum)) {
            const bool anyPages = QZMMSetting::IsDocumentDefaultSetting(item.value);
            entries[JobForm::ReadNumber(item.key, JobForm::kRangeNum)].header = {
                L"PaperRange", anyPages ? String() : item.value};
        } else if (IsPropKey(item.key, JobForm::kTabText)) {
            tabTexts.push_back(std::move(item));
        } else if (IsPropertyKey(item.key)) {
            finishRanges.push_back(std::move(item));
        } else if (item.key == L"Chapters" || item.key == L"SubsetFinishing") {
            ofJob.push_back(std::move(item));
        }
    }

    list.assign(ofJob.rbegin(), ofJob.rend());
    list.insert(list.end(), finishRanges.rbegin(), finishRanges.rend());
    ConvertTabAnnotations(entries, tabTexts);
    ConvertMMSettings(entries, list, written);
}

void QZMixedMediaInfo::ConvertTabAnnotations(MixedMediaRanges& ranges, const KeyValues& annotations) const
{
    if (annotations.empty()) return;
    std::unordered_map<String, KeyValues*> tabs;
    for (auto& [number, entry] : ranges)
        for (const KeyValue& property : entry.props)
            if (property.key == JobForm::kRangeProp) tabs.try_emplace(property.value, &entry.props);

    for (const KeyValue& item : annotations) {
        const size_t separator = item.key.rfind(L'_');
        const auto tab = tabs.find(item.key.substr(0, separator));
        if (separator == String::npos || tab == tabs.end()) continue;
        KeyValue property(item.key.substr(separator), item.value);
        property.key[0] = L'*';
        if (property.key == Key::Font)
            for (const wchar_t* font : JobForm::kTranslatedFonts)
                if (item.value == font) property.value = UILanguageManager::Localize1(font);
        tab->second->push_back(std::move(property));
    }
}

void QZMixedMediaInfo::ConvertMMSettings(MixedMediaRanges& ranges, KeyValues& out,
                                         WrittenSettings* written) const
{
    for (auto& [number, entry] : ranges) {
        auto& [header, properties] = entry;
        StrUtl::DeleteSet(properties, JobForm::kRangeProp, false);
        for (KeyValue& property : properties)
            ReadValue(*m_model, property, written);
        if (QZMixedMediaSettings::IsCoverSetting(properties))
            header.key = header.value == L"1" ? L"Front" : L"Back";
        UsePaperKeysOf(*m_model, properties);
        ConvertCustomPageSizeSettings(properties);
        out.push_back(std::move(header));
        std::move(properties.begin(), properties.end(), std::back_inserter(out));
    }
}

void QZMixedMediaInfo::ConvertCustomPageSizeSettings(KeyValues& props) const
{
    const int index = StrUtl::FindKey(props, kPageSize.size, false);
    if (index < 0) return;
    // Drivers also write the lengths of a size with a name.
    if (!m_model->IsCustomPageSizeSetting(props[index]) && m_model->IsSizeCatalogCustom(props[index].value))
        StrUtl::SetValue(props, {kPageSize.customSize, kNoCustomSize});
    const String customSize = StrUtl::GetValue(props, kPageSize.customSize);
    if (!customSize.empty() && customSize != kNoCustomSize)
        props[index].value = kPageSize.customOption;
    else if (customSize.empty() && m_model->IsCustomPageSizeSetting(props[index]))
        props[index].value = L"*";
}
