#include "DataVirtualPrinter.h"

#include "Texts.h"

namespace vyx_ap_internal_framework
{
namespace
{
constexpr auto kPath = L"LP path";
constexpr auto kNotes = L"lp notes1";
constexpr auto kQueueName = L"LP queue name";
constexpr auto kAllowCustom = L"AllowCustom";
constexpr auto kUserOverrides = L"UserOverrides";
constexpr auto kUseImposition = L"UseImposition";
constexpr auto kPublic = L"LP public";
constexpr auto kHidden = L"LP hidden";
constexpr auto kImposeInfo = L"impose info";
constexpr auto kImposeInfoVDP = L"impose info vdp";
constexpr auto kCopies = L"num copies";
constexpr auto kPageSize = L"PageSize";

// In the nested sets.
constexpr auto kUseTemplate = L"UseTemplate";
constexpr auto kTemplateName = L"TmplDispName";
constexpr auto kTemplatePlace = L"*QZImpTemplateFile";

// The kinds of imposition file, which are also their names in the printer's folder on the server.
constexpr auto kTemplateFile = L"QZImpTemplateFile";
constexpr auto kImposeFile = L"ImpFile";

/// By enumQue.
constexpr const wchar_t* kQueueNames[] = {L"hold", L"process and hold", L"print", L"print and hold", L""};

const wchar_t* YesNo(bool yes)
{
    return yes ? L"yes" : L"no";
}

String ValueOf(const CDataVirtualPrinter::Properties& properties, const String& key)
{
    const auto found = properties.find(key);
    return found == properties.end() ? String() : found->second;
}
}  // namespace

CDataVirtualPrinter::CDataVirtualPrinter(const String& name, enumQue queue, bool locked)
    : m_strName(name), m_eQueueType(queue), m_bLocked(locked)
{
    SetAllowCustomProperties(false);
    SetAllowOverrideProperties(false);
    SetAllowImpositionSettings(false);
    SetCheckMarkSet(true);
}

void CDataVirtualPrinter::SetAttributes(const LumetraAttributes* set, bool flaggedOnly,
                                        const ValueDecoder& decode)
{
    const CHAttributes attributes(set, decode);
    ReadOwnData(attributes);
    ReadSettings(attributes, flaggedOnly);
    SetImposeData(attributes.Find(kImposeInfo), m_mapImposeInfo);
    SetImposeData(attributes.Find(kImposeInfoVDP), m_mapImposeInfoVDP);
}

void CDataVirtualPrinter::ReadOwnData(const CHAttributes& attributes)
{
    m_eQueueType = kQueueOther;
    for (const enumQue queue : {kQueueHold, kQueueProcessAndHold, kQueuePrint, kQueuePrintAndHold})
        if (attributes.GetValue(kQueueName) == kQueueNames[queue]) SetQueueType(queue);
    m_bLocked = !IsYes(attributes.GetValue(kHidden));
    m_strComments = attributes.GetValue(kNotes);
    SetAllowCustomProperties(IsYes(attributes.GetValue(kAllowCustom)));
    SetAllowOverrideProperties(IsYes(attributes.GetValue(kUserOverrides)));
    SetAllowImpositionSettings(IsYes(attributes.GetValue(kUseImposition)));
    SetCheckMarkSet(IsYes(attributes.GetValue(kPublic)));
}

void CDataVirtualPrinter::ReadSettings(const CHAttributes& attributes, bool flaggedOnly)
{
    for (const CHAttribute& attribute : attributes.GetCHAttributes())
        if (!flaggedOnly || attribute.m_bFlag) m_mapProperties.emplace(attribute.key, attribute.value);

    if (!flaggedOnly) {
        for (const wchar_t* key : {kQueueName, kHidden, kNotes})
            m_mapProperties.emplace(key, String());
    } else if (m_mapProperties.count(kPageSize)) {
        // A locked custom page size means nothing without its measures.
        for (const CHAttribute& attribute : attributes.GetCHAttributes()) {
            if (!attribute.key.StartsWith(L"Custom")) continue;
            m_mapProperties.emplace(attribute.key, attribute.value);
            break;
        }
    }
}

void CDataVirtualPrinter::SetImposeData(const CHAttribute* attribute, Properties& target)
{
    if (!attribute) return;
    target.clear();
    if (!attribute->m_pSubAttributes) return;
    for (const CHAttribute& entry : attribute->m_pSubAttributes->GetCHAttributes()) {
        target[entry.key] = entry.value;
        if (entry.key == kTemplateName) m_imposeTemplate.m_strDisplayName = entry.value;
    }
}

AttributeSet CDataVirtualPrinter::GetLumetraAttrs() const
{
    Properties properties = m_mapProperties;
    properties.emplace(kImposeInfo, String());
    properties.emplace(kImposeInfoVDP, String());

    AttributeSet set;
    for (const auto& [key, value] : properties) {
        const Properties* nested = key == kImposeInfo      ? &m_mapImposeInfo
                                   : key == kImposeInfoVDP ? &m_mapImposeInfoVDP
                                                           : nullptr;
        const bool locked = !m_bAllowCustomProperties && key != kCopies;
        if (nested && !nested->empty())
            set.Add(Utf8(key), Utf8(value), locked, ImposeAttributes(*nested));
        else if (nested || key == kNotes || !value.empty())
            set.Add(Utf8(key), Utf8(value), locked);
        else
            set.Add(Utf8(key), std::nullopt);
    }
    return set;
}

AttributeSet CDataVirtualPrinter::ImposeAttributes(Properties info) const
{
    if (m_mapImposeFiles.size() == 1) info.emplace(kTemplatePlace, kTemplateFile);
    if (m_mapImposeFiles.size() == 2) info.emplace(kTemplatePlace, kImposeFile);
    AttributeSet set;
    for (const auto& [key, value] : info)
        set.Add(Utf8(key), Utf8(value));
    return set;
}

void CDataVirtualPrinter::SetName(const String& name)
{
    SetValue(kPath, m_strName = name);
}

void CDataVirtualPrinter::SetComments(const String& comments)
{
    SetValue(kNotes, m_strComments = comments);
}

void CDataVirtualPrinter::SetQueueType(enumQue queue)
{
    m_eQueueType = queue;
    SetValue(kQueueName, kQueueNames[queue]);
}

String CDataVirtualPrinter::GetQueueName() const
{
    return GetValue(kQueueName);
}

void CDataVirtualPrinter::RemoveLock()
{
    m_bLocked = false;
    SetValue(kHidden, YesNo(false));
}

void CDataVirtualPrinter::SetAllowCustomProperties(bool allow)
{
    SetValue(kAllowCustom, YesNo(m_bAllowCustomProperties = allow));
}

void CDataVirtualPrinter::SetAllowOverrideProperties(bool allow)
{
    SetValue(kUserOverrides, YesNo(m_bAllowOverrideProperties = allow));
}

void CDataVirtualPrinter::SetAllowImpositionSettings(bool allow)
{
    SetValue(kUseImposition, YesNo(m_bAllowImpositionSettings = allow));
}

void CDataVirtualPrinter::SetCheckMarkSet(bool set)
{
    SetValue(kPublic, YesNo(m_bCheckMarkSet = set));
}

String CDataVirtualPrinter::GetValue(const String& key) const
{
    return ValueOf(m_mapProperties, key);
}

bool CDataVirtualPrinter::SetValue(const String& key, const String& value)
{
    return !m_mapProperties.insert_or_assign(key, value).second;
}

void CDataVirtualPrinter::UpdateProperties(const KeyValues& properties)
{
    for (auto& property : m_mapProperties)
        property.second.clear();
    for (const KeyValue& property : properties)
        SetValue(property.key, property.value);
}

CDataImposeTemplate CDataVirtualPrinter::GetImposeData() const
{
    CDataImposeTemplate data = m_imposeTemplate;
    data.m_bUseTemplate = IsImposeTemplateInUse();
    if (m_mapImposeInfo.count(kTemplateName)) data.m_strDisplayName = m_mapImposeInfo.at(kTemplateName);
    return data;
}

void CDataVirtualPrinter::UpdateImposeData(const CDataImposeTemplate& data)
{
    m_mapImposeFiles.clear();
    if (!data.m_strTemplateFile.empty())
        m_mapImposeFiles.emplace(data.m_strTemplateFile, data.m_bUseTemplate ? kTemplateFile : kImposeFile);
    if (!data.m_bUseTemplate) m_mapImposeFiles.emplace(data.m_strImposeFile, kImposeFile);

    m_mapImposeInfo[kUseTemplate] = m_mapImposeInfoVDP[kUseTemplate] = YesNo(data.m_bUseTemplate);
    m_imposeTemplate = data;
    SetImposeTemplateDisplayName(data.m_strDisplayName);
}

bool CDataVirtualPrinter::IsImposeTemplateInUse() const
{
    const auto found = m_mapImposeInfo.find(kUseTemplate);
    return found == m_mapImposeInfo.end() ? m_imposeTemplate.m_bUseTemplate : IsYes(found->second);
}

void CDataVirtualPrinter::SetImposeTemplateDisplayName(const String& name)
{
    m_imposeTemplate.m_strDisplayName = m_mapImposeInfo[kTemplateName] = m_mapImposeInfoVDP[kTemplateName] =
        name;
}

String CDataVirtualPrinter::GetServerImposeTemplatePath() const
{
    const String place = ValueOf(m_mapImposeInfo, kTemplatePlace);
    if (place.CompareNoCase(kTemplateFile) != 0) return place;
    return L"/not-scsi0/lp/" + m_strName + L"/" + kTemplateFile;
}
}  // namespace vyx_ap_internal_framework
