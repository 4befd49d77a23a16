#include "Dictionary.h"

#include "ResultCodes.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
using Entry = std::pair<std::string, std::wstring>;

/// Looks for `wanted` in the one half of the entries, and gives the other half.
template <class From, class To>
long LookUp(const std::vector<Entry>& entries, From Entry::*from, const From& wanted, To Entry::*to, To& out)
{
    const auto found = std::find_if(entries.begin(), entries.end(),
                                    [&](const Entry& entry) { return entry.*from == wanted; });
    if (found == entries.end()) return kWordNotFound;
    out = (*found).*to;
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
    CContextDictionary& entries = context.empty() ? m_dictDefault : m_mapContexts[context];
    const auto known =
        std::find_if(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.first == key; });
    Entry& entry = known == entries.end() ? entries.emplace_back(key, std::wstring()) : *known;
    entry.second = key.empty() ? std::wstring() : word;
}

const CDictionary::CContextDictionary* CDictionary::FindContext(const std::string& context) const
{
    const auto found = m_mapContexts.find(context);
    return found == m_mapContexts.end() ? nullptr : &found->second;
}

long CDictionary::GetLocalizedWord(const std::string& key, std::wstring& out) const
{
    const std::lock_guard lock(m_mutex);
    return LookUp(m_dictDefault, &Entry::first, key, &Entry::second, out);
}

long CDictionary::GetLocalizedWordWithContext(const std::string& context, const std::string& key,
                                              std::wstring& out) const
{
    const std::lock_guard lock(m_mutex);
    const CContextDictionary* entries = FindContext(context);
    return entries ? LookUp(*entries, &Entry::first, key, &Entry::second, out) : kContextNotFound;
}

long CDictionary::GetWord(const std::wstring& word, std::string& key) const
{
    const std::lock_guard lock(m_mutex);
    return LookUp(m_dictDefault, &Entry::second, word, &Entry::first, key);
}

long CDictionary::GetWordWithContext(const std::string& context, const std::wstring& word,
                                     std::string& key) const
{
    const std::lock_guard lock(m_mutex);
    const CContextDictionary* entries = FindContext(context);
    return entries ? LookUp(*entries, &Entry::second, word, &Entry::first, key) : kContextNotFound;
}
}  // namespace vyx_ap_internal_framework
