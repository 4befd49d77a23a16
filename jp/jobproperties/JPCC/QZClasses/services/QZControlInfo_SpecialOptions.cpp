#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <cwchar>

int QZControlInfo::SetQZSpecialOption(const String& key, const String& value)
{
    m_szQZSpecialOptions.emplace_back(key, value);
    return kOk;
}

int QZControlInfo::SetCapAppOption(const String& key, const String& value)
{
    m_capAppOptions.emplace_back(key, value);
    return kOk;
}

String QZControlInfo::GetSpecialOption(const String& key) const
{
    return StrUtl::GetValue(m_szQZSpecialOptions, key);
}

double QZControlInfo::GetValueFromSpecialOption(const String& key) const
{
    const String text = GetSpecialOption(key);
    if (text.empty()) return -1.0;
    double value = 0.0;
    StrFmt::GetNumber(text, value);
    return value;
}

// ---------------------------------------------------------------------- The server

int QZControlInfo::GetServerCodeBaseVersion() const
{
    return LeadingInt(GetSpecialOption(Key::QZCodeBase));
}

bool QZControlInfo::IsBrannoc() const
{
    return GetSpecialOption(Key::Brannoc) == kTrue;
}

bool QZControlInfo::IsShowPrinterStatusUI() const
{
    return GetSpecialOption(Key::QZDisplayDeviceStatus).CompareNoCase(kFalse) != 0;
}

String QZControlInfo::GetConsumableTypeName() const
{
    return GetSpecialOption(Key::QZConsumableTypeName);
}

bool QZControlInfo::IsAddLetterHeadMediaType() const
{
    return GetSpecialOption(Key::QZAddLetterHeadMediaType) == kTrue;
}

bool QZControlInfo::IsShowMultiPunchDescription() const
{
    return GetSpecialOption(Key::QZShowMultiPunchDescription) == kTrue;
}

// ---------------------------------------------------------------------- Users and encryption

bool QZControlInfo::IsEngineUserAuthSupported() const
{
    return HasKey(m_szQZSpecialOptions, Key::UseSpecialAlgorithm);
}

void QZControlInfo::GetUseSpecialAlgorithmValue(String& value) const
{
    value = GetSpecialOption(Key::UseSpecialAlgorithm);
}

bool QZControlInfo::IsOEMUseJPEncryptRequired() const
{
    return GetSpecialOption(Key::QZOEMUseJPEncrypt) == kTrue;
}

// ---------------------------------------------------------------------- Clear and special inks

void QZControlInfo::GetCDIVersion(String& version) const
{
    version = GetSpecialOption(Key::QZCDI_Version);
}

void QZControlInfo::GetCDIMaxNValue(String& count) const
{
    // No printer has as many as a damaged description may say.
    constexpr int kMost = 100;
    count = GetSpecialOption(Key::QZCDI_MaxN);
    if (LeadingInt(count) > kMost) count = StrFmt::GetTxt(kMost);
}

void QZControlInfo::SetCDIHelpKeyValues(const Strings& keys, const Strings& texts)
{
    const bool paired = keys.size() == texts.size();
    for (size_t i = 0; i < keys.size(); ++i)
        m_szCDIHelpKeyValues.emplace_back(keys[i], paired ? texts[i] : String());
}

void QZControlInfo::GetCDIHelpValueFromKey(const String& key, String& text) const
{
    for (const KeyValue& pair : m_szCDIHelpKeyValues) {
        if (pair.key.find(key) == wxString::npos) continue;
        text = pair.value;
        return;
    }
}
