#include "JobFormItems.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>

// The window names the medium of an entry by its family and a size: "*QZPCMID" holds the family. The server
// wants the member of the family in "*QZPCMID", and the family in "*QZPCMGID".

namespace
{

bool IsSet(const String& value)
{
    return !value.empty() && !IsUnknownSetting(value) && !QZMMSetting::IsDocumentDefaultSetting(value);
}

/// The properties of each entry; everything else stays in the list.
MixedMediaRanges TakeProperties(KeyValues& list)
{
    MixedMediaRanges entries;
    const auto isTaken = [&](const KeyValue& item) { return JobForm::CollectProperty(item, entries); };
    EraseIf(list, isTaken);
    return entries;
}

/// Empty when the entry leaves it open.
String GetChoice(const KeyValues& properties, const wchar_t* key)
{
    const String value = StrUtl::GetValue(properties, key);
    return IsSet(value) ? value : String();
}

void NameMember(const QZControlInfo& model, KeyValues& properties)
{
    const String family = GetChoice(properties, Key::QZPCMID);
    const String size = GetChoice(properties, Key::QZSizeName);
    if (family == kNoMedium) {
        MMSettingData::UpdateSetting(properties, {Key::QZPCMGID, kNoMedium});
        return;
    }
    String member;
    if (!family.empty() && !size.empty()) model.GetPCMidForSizeName(family, size, member);
    if (member.empty()) return;
    StrUtl::SetValue(properties, {Key::QZPCMID, member});
    MMSettingData::UpdateSetting(properties, {Key::QZPCMGID, family});
}

/// The server knows the custom sizes of its catalog by their dimensions only.
void NameCustomSize(const QZControlInfo& model, KeyValues& properties)
{
    const String size = GetChoice(properties, Key::QZPrintSize);
    if (size.empty() || !model.m_sizeCatalogInUse || !model.IsSizeCatalogCustom(size)) return;
    const String dimension = model.GetPaperDimensionFromSizeCatalog(size);
    if (!dimension.empty())
        MMSettingData::UpdateSetting(properties, {Key::CustomPrintSize, StrFmt::GetConvertValue(dimension)});
}
}  // namespace

void QZMixedMediaInfo::ConvertSettingForPCFamilyFromUI(KeyValues& list) const
{
    for (auto& [number, entry] : TakeProperties(list)) {
        NameMember(*m_model, entry.props);
        NameCustomSize(*m_model, entry.props);
        JobForm::AppendProperties(number, entry.props, list);
    }
}

void QZMixedMediaInfo::ConvertSettingForPCFamilyToUI(KeyValues& list) const
{
    for (auto& [number, entry] : TakeProperties(list)) {
        KeyValues& properties = entry.props;
        const String family = GetChoice(properties, Key::QZPCMGID);
        StrUtl::DeleteSet(properties, Key::QZPCMGID, false);
        EraseIf(properties, [](const KeyValue& property) { return !IsSet(property.value); });
        if (family.empty())
            m_model->UseFamilyOfMedium(properties);  // a job from before the catalog had families
        else
            StrUtl::SetValue(properties, {Key::QZPCMID, family});
        JobForm::AppendProperties(number, properties, list);
    }
}

void QZMixedMediaInfo::GetPCFamilySettings(const KeyValues& list, std::map<String, KeyValues>& families) const
{
    KeyValues items = list;
    for (const auto& [number, entry] : TakeProperties(items)) {
        const String family = GetChoice(entry.props, Key::QZPCMGID);
        const KeyValue medium(Key::QZPCMID, GetChoice(entry.props, Key::QZPCMID));
        const KeyValue size(Key::QZSizeName, GetChoice(entry.props, Key::QZSizeName));
        if (family.empty() || medium.value.empty() || size.value.empty()) continue;
        KeyValues& known = families[family];
        for (const KeyValue& setting : {medium, size})
            if (StrUtl::FindKeyValue(known, setting) < 0) known.push_back(setting);
    }
}
