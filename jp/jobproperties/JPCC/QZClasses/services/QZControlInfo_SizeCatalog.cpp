#include "PageSizeForms.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogBase.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"

#include <wx/arrstr.h>

namespace
{
/// The value of a keyword for custom sizes holds one.
bool HoldsSize(const String& value)
{
    return IsDefinite(value) && value != kNoCustomSize;
}

/// Position of the first pair with the keyword, with or without its "*".
int FindKeyword(const KeyValues& settings, const wchar_t* keyword)
{
    const int found = StrUtl::FindKey(settings, keyword, false);
    return found >= 0 ? found : StrUtl::FindKey(settings, keyword + 1, false);
}

/// Both are "612.00 792.00".
bool IsSameSize(const String& a, const String& b)
{
    VYXRANGE first;
    VYXRANGE second;
    first.SetRange(a);
    second.SetRange(b);
    return first == second;
}

bool IsInSizeCatalog(const QZControlInfo& model, const String& key)
{
    KeyValues entries;
    model.GetPaperSizeKeysValuesFromSizeCatalog(entries, false);
    return HasKey(entries, key);
}

/// The medium that family and size name select; empty when there is none.
String GetSelectedMedium(const QZControlInfo& model)
{
    String medium;
    model.GetPCMidForSizeName(model.GetSetting(Key::QZPCMID), model.GetSetting(Key::QZSizeName), medium);
    return medium == L"-1" || IsUnknownSetting(medium) ? String() : medium;
}

/// Empty for a medium with a named size.
String GetCustomSizeOfSelectedMedium(const QZControlInfo& model)
{
    const String medium = GetSelectedMedium(model);
    const QZPaperCatalogBase* catalog = model.GetPaperCatalog();
    KeyValues values;
    if (medium.empty() || !catalog || catalog->GetPPDValuesForPCMId(medium, values, false) != kOk) return {};
    String size = StrUtl::GetValue(values, model.GetCustomPaperSizeKey());
    if (size.empty()) size = StrUtl::GetValue(values, kPageSize.customSize);
    return HoldsSize(size) ? size : String();
}

/// Adds the page size under the keywords of another form.
void CopyPageSize(KeyValues& settings, const PageSizeForm& from, const PageSizeForm& to)
{
    const String size = StrUtl::GetValue(settings, from.size);
    if (!IsDefinite(size)) return;
    const bool isCustom = size.CompareNoCase(from.customOption) == 0;
    settings.emplace_back(to.size, isCustom ? String(to.customOption) : size);
    const String customSize = StrUtl::GetValue(settings, from.customSize);
    if (!customSize.empty()) settings.emplace_back(to.customSize, customSize);
}
}  // namespace

// ---------------------------------------------------------------------- The catalog

void QZControlInfo::SetSizeCatalogData(const std::map<String, KeyValues>& entries)
{
    if (QZSizeCatalogInfo* sizes = GetSizeCatalog()) sizes->SetSizeCatalogData(entries);
}

void QZControlInfo::SetPPDSizes(const Strings& keys)
{
    if (QZSizeCatalogInfo* sizes = GetSizeCatalog()) sizes->SetPPDSizes(keys);
}

void QZControlInfo::GetPaperSizeKeysValuesFromSizeCatalog(KeyValues& entries, bool publishedOnly) const
{
    if (const QZSizeCatalogInfo* sizes = GetSizeCatalog())
        sizes->GetPaperSizeKeysValuesFromSizeCatalog(entries, publishedOnly, m_Scope == SCOPE_DRIVER);
}

bool QZControlInfo::IsSizeCatalogPublished(const String& key) const
{
    const QZSizeCatalogInfo* sizes = GetSizeCatalog();
    return sizes && sizes->IsPublished(key);
}

bool QZControlInfo::IsSizeCatalogCustom(const String& key) const
{
    const QZSizeCatalogInfo* sizes = GetSizeCatalog();
    return sizes && sizes->IsCustom(key);
}

String QZControlInfo::GetPaperDimensionFromSizeCatalog(const String& key) const
{
    const QZSizeCatalogInfo* sizes = GetSizeCatalog();
    return sizes ? sizes->GetPaperDimension(key) : String();
}

String QZControlInfo::GetPaperFeedDirectionFromSizeCatalog(const String& key) const
{
    const QZSizeCatalogInfo* sizes = GetSizeCatalog();
    return sizes ? sizes->GetPaperFeedDirection(key) : String();
}

// ---------------------------------------------------------------------- Sizes that the catalog lost

int QZControlInfo::ValidateAndHandlePageSize()
{
    const String size = GetSetting(GetPaperSizeKey());
    if (!GetSizeCatalog() || !IsDefinite(size) || size == GetCustomPaperSizeOptionKey()) return kFailed;

    KeyValues settings = {{GetPaperSizeKey(), size}, {GetCustomPaperSizeKey(), kNoCustomSize}};
    const bool listed = IsInSizeCatalog(*this, size);
    const String dimension = GetPaperDimensionFromSizeCatalog(size);
    if (!listed || !IsSizeCatalogPublished(size)) {
        const String customSize = listed ? dimension : GetCustomSizeOfSelectedMedium(*this);
        if (customSize.empty()) return kFailed;
        settings[0].value = GetCustomPaperSizeOptionKey();
        settings[1].value = customSize;
    } else if (!IsSizeCatalogCustom(size) || IsOutputPaperSizeKeysFeatureSupported() ||
               ValidateAndHandlePageSizeForCustomSizeCatalog(dimension, settings) != kOk) {
        return kFailed;
    }
    SetControlsSettings(settings, false, true);
    return kOk;
}

int QZControlInfo::ValidateAndHandlePageSizeForCustomSizeCatalog(const String& size,
                                                                 KeyValues& settings) const
{
    const String medium = GetSelectedMedium(*this);
    KeyValues values;
    if (medium.empty() || GetPPDValuesForPCMId(medium, values) != kOk ||
        StrUtl::GetValue(values, kPageSize.size) != kPageSize.customOption)
        return kFailed;

    const String ofMedium = StrUtl::GetValue(values, kPageSize.customSize);
    if (IsSameSize(size, ofMedium))
        StrUtl::SetOrAppend(settings, {kPageSize.customSize, kNoCustomSize});
    else if (StrUtl::SetValue(settings, {kPageSize.size, kPageSize.customOption}))
        StrUtl::SetOrAppend(settings, {kPageSize.customSize, ofMedium});
    return kOk;
}

void QZControlInfo::ValidateAndHandleSizeCatalogSetting(KeyValues& settings) const
{
    const int found = StrUtl::FindKey(settings, kUserPageSize.size, false);
    if (!GetSizeCatalog() || found < 0) return;
    const String size = settings[found].value;
    if (size.CompareNoCase(kUserPageSize.customOption) == 0) return;

    const bool listed = IsInSizeCatalog(*this, size);
    const bool isCustom = IsSizeCatalogCustom(size);
    const String dimension = GetPaperDimensionFromSizeCatalog(size);
    const String ofJob = StrUtl::GetValue(settings, kUserPageSize.customSize);
    if (listed && IsSizeCatalogPublished(size)) {
        if (!isCustom) return;
        // A job without a size of its own has that of the catalog.
        if (!HoldsSize(ofJob) || IsSameSize(ofJob, dimension)) {
            StrUtl::SetOrAppend(settings, {kUserPageSize.customSize, kNoCustomSize});
            return;
        }
    } else if (listed && (!isCustom || !HoldsSize(ofJob))) {
        StrUtl::SetOrAppend(settings, {kUserPageSize.customSize, dimension});
    }
    settings[found].value = kUserPageSize.customOption;
}

void QZControlInfo::ValidateAndHandleSizeCatalogSettingEx(KeyValues& settings) const
{
    const int found = FindKeyword(settings, kPrintSize.size);
    if (!IsOutputPaperSizeKeysFeatureSupported() || !GetSizeCatalog() || found < 0) return;
    const String size = settings[found].value;
    if (size.CompareNoCase(kPrintSize.customOption) == 0 || size == kSameAsPageSize) return;
    const bool listed = IsInSizeCatalog(*this, size);
    if (listed && IsSizeCatalogPublished(size)) return;

    settings[found].value = kPrintSize.customOption;
    const int custom = FindKeyword(settings, kPrintSize.customSize);
    const bool hasSize = custom >= 0 && HoldsSize(settings[custom].value);
    if (!listed || (IsSizeCatalogCustom(size) && hasSize)) return;
    const String dimension = GetPaperDimensionFromSizeCatalog(size);
    if (custom >= 0)
        settings[custom].value = dimension;
    else
        settings.emplace_back(kPrintSize.customSize, dimension);
}

// ---------------------------------------------------------------------- The keywords that the server wants

bool QZControlInfo::IsOutputPaperSizeKeysFeatureSupported() const
{
    return !m_outputPaperSizeKeys.empty() && m_outputPaperSizeKeys.CompareNoCase(L"NO") != 0;
}

void QZControlInfo::GetSettingsWithOutputPaperSizeKey(KeyValues& settings, bool keepPageSize) const
{
    const auto has = [&](const PageSizeForm& form) { return HasKey(settings, form.size); };
    const wxArrayString wanted = wxSplit(m_outputPaperSizeKeys, ':', 0);
    const auto isWanted = [&](const PageSizeForm& form) {
        return wanted.Index(form.size + 1) != wxNOT_FOUND;
    };
    const auto remove = [&](const PageSizeForm& form) {
        StrUtl::DeleteSet(settings, form.size, false);
        StrUtl::DeleteSet(settings, form.customSize, false);
    };

    // Without any keyword that is known here the job would lose its page size.
    const bool isAnyWanted = isWanted(kPageSize) || isWanted(kPrintSize) || isWanted(kUserPageSize);
    if (!isAnyWanted || wanted.Index(L"NO") != wxNOT_FOUND || !(has(kPageSize) || has(kUserPageSize))) return;

    // Beside a driver's document only; elsewhere it would name no size where the others go.
    if (m_Scope != SCOPE_DRIVER && StrUtl::GetValue(settings, kPrintSize.size) == kSameAsPageSize)
        remove(kPrintSize);
    const PageSizeForm& source = has(kPageSize) ? kPageSize : kUserPageSize;
    for (const PageSizeForm* form : {&kPrintSize, &kUserPageSize})
        if (isWanted(*form) && !has(*form)) CopyPageSize(settings, source, *form);

    const bool isImposed = IsDefinite(StrUtl::GetValue(settings, Key::QZImposeTemplate));
    if (!keepPageSize && !isImposed && !isWanted(kPageSize) && m_Scope != SCOPE_DRIVER) remove(kPageSize);
    if (!isWanted(kPrintSize)) remove(kPrintSize);
    if (!isWanted(kUserPageSize)) remove(kUserPageSize);
}

void QZControlInfo::GetSettingsWithPageSizeAndOutputPaperSizeKey(KeyValues& settings, bool /*unused*/) const
{
    const String size = StrUtl::GetValue(settings, kPrintSize.size);
    if (m_Scope == SCOPE_DRIVER || !IsOutputPaperSizeKeysFeatureSupported()) return;
    if (size.empty() || size == kSameAsPageSize) return;

    if (size != kPrintSize.customOption) {
        StrUtl::SetOrAppend(settings, {kPageSize.size, size});
        StrUtl::SetOrAppend(settings, {kPageSize.customSize, kNoCustomSize});
        return;
    }
    const String customSize = StrUtl::GetValue(settings, kPrintSize.customSize);
    if (!customSize.empty()) StrUtl::SetOrAppend(settings, {kPageSize.customSize, customSize});
    StrUtl::SetOrAppend(settings, {kPageSize.size, kPageSize.customOption});
}
