#include "ConstraintCopies.h"
#include "PageSizeForms.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogBase.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"

namespace
{
/// Size names are those of the server; only the custom one is translated.
KeyValue GetSizeNameOption(const String& name)
{
    const String custom = UILanguageManager::Localize(L"Custom");
    return name == kCustomSizeName || name == custom ? KeyValue(kCustomSizeName, custom)
                                                     : KeyValue(name, name);
}

QZOptionControl* FindPageSizeControl(const QZControlInfo& model)
{
    return model.FindOptionControl(model.m_Scope == SCOPE_DRIVER ? Key::QZPrintSize : Key::PageSize);
}
}  // namespace

// ---------------------------------------------------------------------- Options

void QZControlInfo::InitSizeNameOptions(bool withCustom)
{
    if (!IsPCFamilySupported() || !m_paperCatalog) return;
    KeyValues settings;
    m_paperCatalog->GetAllSizeNameOptions(settings);
    Strings names;
    StrUtl::GetStringArray(settings, names, true);
    if (!names.empty()) SetSizeNameOptions(names, withCustom);
}

void QZControlInfo::SetSizeNameOptions(const Strings& names, bool withCustom)
{
    KeyValues options;
    for (const String& name : names)
        options.push_back(GetSizeNameOption(name));
    if (withCustom) options.push_back(GetSizeNameOption(kCustomSizeName));
    std::vector<std::pair<String, KeyValues>> constraints;
    SetControlDynamicOptions(Key::QZSizeName, options, constraints);
}

void QZControlInfo::GetSizeNameOptionsForPCFamily(Strings& names, String& current) const
{
    const String family = GetSetting(Key::QZPCMID);
    GetSizeNameOptionsForSelectedPCFamily(family, names, current, {});
}

void QZControlInfo::GetSizeNameOptionsForSelectedPCFamily(const String& family, Strings& names,
                                                          String& current, const String& pageSize) const
{
    if (IsPCFamilySupported() && m_paperCatalog)
        m_paperCatalog->GetSizeNameOptionsForSelectedPCFamily(family, names, current, pageSize);
}

// ---------------------------------------------------------------------- Media of a family

void QZControlInfo::GetPCMidForSizeName(const String& family, const String& sizeName, String& member) const
{
    if (IsPCFamilySupported() && m_paperCatalog)
        m_paperCatalog->GetPCMidFromSizeName(family, sizeName, member);
}

void QZControlInfo::GetSizeNameFromPCMID(const String& family, const String& member, String& sizeName) const
{
    if (m_paperCatalog) m_paperCatalog->GetSizeNameFromPCMId(family, member, sizeName);
}

void QZControlInfo::SetSizeNameForPCFMId(const String& family, const String& member,
                                         KeyValues& settings) const
{
    if (!IsPCFamilySupported() || !m_paperCatalog) return;
    KeyValue sizeName(Key::QZSizeName);
    GetSizeNameFromPCMID(family, member, sizeName.value);
    StrUtl::SetValue(settings, sizeName);
}

int QZControlInfo::GetPPDValuesForSizeName(const String& family, const String& sizeName,
                                           KeyValues& values) const
{
    return m_paperCatalog ? m_paperCatalog->GetPPDValuesForSizeName(family, sizeName, values) : kFailed;
}

int QZControlInfo::GetPaperCatalogFamilyItemPageSize(const String& family, String& pageSize, bool* custom,
                                                     const String& member) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemPageSize(family, pageSize, custom, member) : kFailed;
}

int QZControlInfo::GetPaperCatalogFamilyItemsPageSize(const String& family, KeyValues& sizes) const
{
    return m_paperCatalog ? m_paperCatalog->GetItemsPageSize(family, sizes) : kFailed;
}

void QZControlInfo::GetPCFamilySizeNameOptionsWithSetting(const String& family, const KeyValue& setting,
                                                          bool custom, const VYXRANGE& width,
                                                          const VYXRANGE& height, bool checkRange,
                                                          Strings& names) const
{
    if (m_paperCatalog)
        m_paperCatalog->GetSizeNameOptionsWithSetting(family, setting, custom, width, height, checkRange,
                                                      names);
}

bool QZControlInfo::PaperCatalogFamilyItemHasSetting(const String& family, const KeyValue& setting,
                                                     bool custom, const VYXRANGE& width,
                                                     const VYXRANGE& height, bool checkRange,
                                                     const String& member) const
{
    return m_paperCatalog &&
           m_paperCatalog->HasSetting(family, setting, custom, width, height, checkRange, member);
}

// ---------------------------------------------------------------------- Constraints

void QZControlInfo::CreateSizeNameOptionsConstraints()
{
    const String family = GetSetting(Key::QZPCMID);
    std::map<int, Strings> families = {{kSelectedJobs, {family}}};
    for (const int job : m_loadedJobs)
        families[job] = {GetSetting(Key::QZPCMID, job)};
    if (m_paperCatalog) m_paperCatalog->SetFamiliesInUse(families);
    const QZOptionControl* sizeNames = FindOptionControl(Key::QZSizeName);
    const QZOptionControl* pageSizes = FindPageSizeControl(*this);
    if (family.empty() || family == L"-1" || IsUnknownSetting(family) || !sizeNames || !pageSizes) return;

    KeyValues copied;
    for (QZOption* sizeName : sizeNames->GetOptions()) {
        KeyValues values;
        GetPPDValuesForSizeName(family, sizeName->m_key, values);
        const KeyValue size(Key::PageSize, StrUtl::GetValue(values, Key::PageSize));
        const QZOption* pageSize = pageSizes->GetOptionByOptionKeyword(size.value);
        if (!pageSize || IsCustomPageSizeSetting(size) || pageSize->GetConstraints().empty()) continue;
        CopyConstraints(*pageSize, *sizeName);
        copied.emplace_back(sizeName->m_key, size.value);
    }
    // The record keeps the pairs for servers without a size catalog too.
    if (m_sizeCatalog) m_sizeCatalog->SetStoredConstraintInfo(copied);
}

void QZControlInfo::RemoveSizeNameOptionsConstraints()
{
    if (m_paperCatalog) m_paperCatalog->SetFamiliesInUse({});
    const QZOptionControl* sizeNames = FindOptionControl(Key::QZSizeName);
    const QZOptionControl* pageSizes = FindPageSizeControl(*this);
    if (!sizeNames || !pageSizes || !m_sizeCatalog) return;
    for (const KeyValue& pair : m_sizeCatalog->GetStoredConstraintInfo()) {
        QZOption* sizeName = sizeNames->GetOptionByOptionKeyword(pair.key);
        const QZOption* pageSize = pageSizes->GetOptionByOptionKeyword(pair.value);
        if (sizeName && pageSize) RemoveCopiedConstraints(*pageSize, *sizeName);
    }
    m_sizeCatalog->SetStoredConstraintInfo({});
}
