// The questions and small changes that every folder has for its lists.
#pragma once

#include "String.h"

#include <algorithm>
#include <initializer_list>

template <typename List, typename Test>
bool AnyOf(const List& list, Test test)
{
    return std::any_of(std::begin(list), std::end(list), test);
}

template <typename List, typename Test>
void EraseIf(List& list, Test test)
{
    list.erase(std::remove_if(list.begin(), list.end(), test), list.end());
}

inline bool Has(const Strings& list, const String& text)
{
    return std::find(list.begin(), list.end(), text) != list.end();
}

/// For a few constants, which need not become strings.
inline bool IsOneOf(const String& text, std::initializer_list<const wchar_t*> texts)
{
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

inline Strings KeysOf(const KeyValues& list)
{
    Strings keys;
    keys.reserve(list.size());
    for (const KeyValue& pair : list)
        keys.push_back(pair.key);
    return keys;
}
