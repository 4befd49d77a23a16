#include "Dictionary.h"

#include "ResultCodes.h"

namespace vyx_ap_internal_framework
{
namespace
{
long LookUp(const std::map<std::string, std::wstring>& words, const std::string& key, std::wstring& out)
{
    const auto found = words.find(key);
    if (found == words.end()) return kWordNotFound;
    out = found->second;
    return kSuccess;
}
}  // namespace

const std::string* CDictionary::AddWord(const std::string& text)
{
    const std::lock_guard lock(m_mutex);
    return &*m_setKeys.insert(text).first;
}

void CDictionary::AddWordWithContext(const std::string& context, const std::string& key,
                                     const std::wstring& word)
{
    const std::lock_guard lock(m_mutex);
    (context.empty() ? m_dictDefault : m_mapContexts[context])[key] = key.empty() ? std::wstring() : word;
}

long CDictionary::GetLocalizedWord(const std::string& key, std::wstring& out) const
{
    const std::lock_guard lock(m_mutex);
    return LookUp(m_dictDefault, key, out);
}

long CDictionary::GetLocalizedWordWithContext(const std::string& context, const std::string& key,
                                              std::wstring& out) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_mapContexts.find(context);
    return found == m_mapContexts.end() ? kContextNotFound : LookUp(found->second, key, out);
}
}  // namespace vyx_ap_internal_framework
