// Helpers over lists of key/value pairs and of strings.
#pragma once

#include "String.h"

/// A call that gets the same list as source and target works as if the source had been copied first.
class StrUtl
{
public:
    // Look-up: an index, -1 when nothing fits.
    static int FindKey(const KeyValues& list, const String& text, bool byValue);
    static int FindKeyValue(const KeyValues& list, const KeyValue& pair);
    static int FindString(const Strings& list, const String& text);
    /// Empty when the key is absent.
    static String GetValue(const KeyValues& list, const String& key);

    // Change.
    /// False, and nothing added, when the key is absent.
    static bool SetValue(KeyValues& list, const KeyValue& pair);
    static void SetOrAppend(KeyValues& list, const KeyValue& pair);
    /// Values of `from` that are not empty replace those of the same keys in `to`; no key is added.
    static void SetValues(const KeyValues& from, KeyValues& to);
    static void AppendSets(const KeyValues& from, KeyValues& to, bool skipPresent);
    static void AppendKeys(const Strings& from, Strings& to, bool skipPresent);
    static void DeleteSet(KeyValues& list, const String& text, bool byValue);
    /// For each pair of `keys`, the first pair of `from` with that key goes.
    static void DeleteSets(const KeyValues& keys, KeyValues& from);
    static void DeleteKey(Strings& list, const String& text);

    // From one kind of list to the other; the output grows.
    static void GetStringArray(const KeyValues& list, Strings& out, bool values);
    static void GetSetArray(const Strings& keys, const Strings& values, KeyValues& pairs);

    // Comparison.
    /// Every string of `a` is in `b`.
    static bool IsSame(const Strings& a, const Strings& b);
    static bool IsSameKeyValueSet(const KeyValues& a, const KeyValues& b);

    // Texts.
    static void AddPrefix(String& text, wchar_t c);
    static void RemovePrefix(String& text, wchar_t c);
    /// Without leading and trailing blanks.
    static String RemoveSpace(const String& text);
    /// The five named entities, in one pass; anything else stays.
    static String ConvertFromXML(const String& text);
    static String ConvertToXML(const String& text);
};

inline bool HasKey(const KeyValues& list, const String& key)
{
    return StrUtl::FindKey(list, key, false) >= 0;
}
