#include "DataMedia.h"

#include "Texts.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"

namespace vyx_ap_internal_framework
{
void CMediaTypeInfo::AddValue(const String& display, const String& value)
{
    if (!display.empty() && !value.empty()) m_vecOptions.emplace_back(display, value);
}

String CMediaTypeInfo::GetDisplayValue(size_t index) const
{
    return index < m_vecOptions.size() ? m_vecOptions[index].key : String();
}

String CMediaTypeInfo::GetValue(const String& display) const
{
    return StrUtl::GetValue(m_vecOptions, display);
}

int CMediaTypeInfo::GetMediaPositon(size_t index) const
{
    return index < m_vecOptions.size() ? LeadingInt(m_vecOptions[index].value) : -1;
}

String CMediaTypeInfo::GetDisplayValFromMediaPositon(int position) const
{
    const int index = StrUtl::FindKey(m_vecOptions, StrFmt::GetTxt(position), true);
    return index < 0 ? String() : m_vecOptions[index].key;
}

void CMediaTypeInfo::SetDefaultValue(const String& value)
{
    m_default.value = value;
    const int index = StrUtl::FindKey(m_vecOptions, value, true);
    if (index >= 0) m_default.key = m_vecOptions[index].key;
}

void CMediaTypeInfo::SetDefaultValue(int position)
{
    const int index = StrUtl::FindKey(m_vecOptions, StrFmt::GetTxt(position), true);
    if (index >= 0) m_default = m_vecOptions[index];
}

int CMediaTypeInfo::GetDefaultValuePos() const
{
    return LeadingInt(GetValue(m_default.key));
}

void CColumnInfoSrv::AddColumn(const String& scope, const String& name)
{
    if (scope == L"column")
        m_vecColumnsScopeColumn.push_back(name);
    else if (scope == L"static_sans_ppd_overlap")
        m_vecColumnsScopeSans.push_back(name);
    else if (scope == L"joblog")
        m_vecColumnsScopeJobLog.push_back(name);
}
}  // namespace vyx_ap_internal_framework
