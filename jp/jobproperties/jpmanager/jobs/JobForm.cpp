#include "JobForm.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/JobFormItems.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>

namespace
{
constexpr const wchar_t* kRecordPrefixes[] = {L"QZSPD_", L"PadCover_", L"SlipSheet_", L"CoverPage_"};

/// From one name to another, within a list.
void CopyPageSize(KeyValues& settings, const PageSizeForm& from, const PageSizeForm& to)
{
    const String size = GetAttribute(settings, from.size);
    const bool isCustom = size == from.customOption;
    const String customSize = isCustom ? GetAttribute(settings, from.customSize) : String(kNoCustomSize);
    StrUtl::SetOrAppend(settings, {WithoutStar(to.size), isCustom ? String(to.customOption) : size});
    StrUtl::SetOrAppend(settings, {WithoutStar(to.customSize), customSize});
}
}  // namespace

String WithStar(String key)
{
    StrUtl::AddPrefix(key, L'*');
    return key;
}

String WithoutStar(String keyword)
{
    StrUtl::RemovePrefix(keyword, L'*');
    return keyword;
}

void AddStars(KeyValues& settings)
{
    for (KeyValue& setting : settings)
        StrUtl::AddPrefix(setting.key, L'*');
}

void RemoveStars(KeyValues& settings)
{
    for (KeyValue& setting : settings)
        StrUtl::RemovePrefix(setting.key, L'*');
}

bool HasAttribute(const KeyValues& attributes, const String& keyword)
{
    return HasKey(attributes, WithoutStar(keyword));
}

String GetAttribute(const KeyValues& attributes, const String& keyword)
{
    return StrUtl::GetValue(attributes, WithoutStar(keyword));
}

bool IsOfImposition(const String& key)
{
    const String attribute = WithoutStar(key);
    return WithStar(key).StartsWith(Key::QZImp) || attribute == Attribute::TemplateName ||
           AnyOf(kImposeAttributes, [&](const wchar_t* other) { return attribute == other; });
}

bool IsMixedMediaAttribute(const String& key)
{
    return QZMixedMediaInfo::IsPropertyKey(key) || key == Attribute::Chapters ||
           key == Attribute::ChaptersOn || key == Attribute::SubsetFinishing;
}

bool IsRecordAttribute(const String& key)
{
    return (IsMixedMediaAttribute(key) && !QZMixedMediaInfo::IsFinishSetKey(key)) ||
           std::any_of(std::begin(kRecordPrefixes), std::end(kRecordPrefixes),
                       [&](const wchar_t* prefix) { return key.StartsWith(prefix); });
}

KeyValues GetRecords(const KeyValues& attributes)
{
    KeyValues records;
    std::copy_if(attributes.begin(), attributes.end(), std::back_inserter(records), [](const KeyValue& pair) {
        return IsRecordAttribute(pair.key) || WithStar(pair.key) == Key::QZMMInUse;
    });
    return records;
}

bool IsPageSizeKey(const String& key)
{
    const String keyword = WithStar(key);
    return keyword == kPageSize.size || keyword == kPageSize.customSize || keyword == kUserPageSize.size ||
           keyword == kUserPageSize.customSize;
}

void NamePageSizeOnce(KeyValues& settings)
{
    if (!GetAttribute(settings, kUserPageSize.size).empty()) CopyPageSize(settings, kUserPageSize, kPageSize);
    StrUtl::DeleteSet(settings, WithoutStar(kUserPageSize.size), false);
    StrUtl::DeleteSet(settings, WithoutStar(kUserPageSize.customSize), false);
}

void RepeatPageSize(const KeyValues& job, KeyValues& settings)
{
    if (HasAttribute(job, kUserPageSize.size) && HasAttribute(settings, kPageSize.size))
        CopyPageSize(settings, kPageSize, kUserPageSize);
}

void RepeatPageSizeUnderAllNames(KeyValues& settings)
{
    if (HasAttribute(settings, kUserPageSize.size)) CopyPageSize(settings, kUserPageSize, kPageSize);
    if (HasAttribute(settings, kPageSize.size) && !HasAttribute(settings, kPrintSize.size))
        CopyPageSize(settings, kPageSize, kPrintSize);
}

void TakePageSizeOfHost(const QZControlInfo& model, KeyValues& settings)
{
    if (!HasKey(settings, kPageSize.size)) model.ConvertQZUserPageSizetoPageSize(settings);
    // The lengths of a custom size can come alone.
    const String lengths = StrUtl::GetValue(settings, kUserPageSize.customSize);
    const bool hasSize =
        HasKey(settings, kPageSize.size) ||
        !IsOneOf(StrUtl::GetValue(settings, kUserPageSize.size), {L"", kUserPageSize.customOption});
    if (!hasSize && !IsOneOf(lengths, {L"", kNoCustomSize}))
        StrUtl::AppendSets({{kPageSize.customSize, lengths}}, settings, true);
    StrUtl::DeleteSet(settings, kUserPageSize.size, false);
    StrUtl::DeleteSet(settings, kUserPageSize.customSize, false);
}

bool WantsPrintSize(const QZControlInfo& model)
{
    return model.m_iBMVersion >= kBookletMaker3;
}

void AddPrintSizeOfPageSize(const QZControlInfo& model, KeyValues& settings)
{
    const String size = StrUtl::GetValue(settings, kPageSize.size);
    if (!WantsPrintSize(model) || !IsDefinite(size)) return;
    settings.emplace_back(kPrintSize.size,
                          model.IsCustomPageSizeOptionKey(size) ? String(kPrintSize.customOption) : size);
    const String customSize = StrUtl::GetValue(settings, model.GetCustomPageSizeKey());
    if (!customSize.empty()) settings.emplace_back(kPrintSize.customSize, customSize);
}

void MergeExtraSettings(const QZControlInfo& model, const KeyValues& extra, const KeyValues& stored,
                        KeyValues& settings)
{
    for (const KeyValue& setting : extra) {
        const String keyword = WithStar(setting.key);
        const bool isSize =
            keyword == kPrintSize.size || keyword == kPrintSize.customSize || keyword == kPageSize.customSize;
        if (!isSize && !model.FindQZControlFromKeyword(keyword)) StrUtl::SetOrAppend(settings, setting);
    }
    if (!model.IsFinshingSubsetDefined(settings)) model.ResetFinshKeyValues(settings, KeyValues(stored));
}
