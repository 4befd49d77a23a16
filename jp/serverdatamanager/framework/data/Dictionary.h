// A pool that holds each text once, and a table of translations on top of it.
#pragma once

#include <map>
#include <mutex>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace vyx_ap_internal_framework
{
/// Any thread may call it.
class CDictionary
{
public:
    /// Equal texts give the same address, which is valid as long as the dictionary.
    const std::string* AddWord(const std::string& text);

    /// A word that the key had before is replaced. The empty context is that of AddWord.
    void AddWordWithContext(const std::string& context, const std::string& key, const std::wstring& word);
    void AddWord(const std::string& key, const std::wstring& word) { AddWordWithContext({}, key, word); }
    /// kWordNotFound for an unknown key.
    long GetLocalizedWord(const std::string& key, std::wstring& out) const;
    /// kContextNotFound for an unknown or empty context; no other context is tried.
    long GetLocalizedWordWithContext(const std::string& context, const std::string& key,
                                     std::wstring& out) const;
    /// The other way: the first key that was added with this word. Contexts as above.
    long GetWord(const std::wstring& word, std::string& key) const;
    long GetWordWithContext(const std::string& context, const std::wstring& word, std::string& key) const;

private:
    /// In the order in which the keys came.
    using CContextDictionary = std::vector<std::pair<std::string, std::wstring>>;

    const CContextDictionary* FindContext(const std::string& context) const;

    mutable std::mutex m_mutex;
    std::set<std::string> m_setKeys;
    CContextDictionary m_dictDefault;
    std::map<std::string, CContextDictionary> m_mapContexts;
};
}  // namespace vyx_ap_internal_framework
