/*
 * Linear searches and edits over lists that may hold a key more than once, and the XML escaping of
 * texts. The look-ups return the index of the first match, and most edits build on them, so a
 * later pair with the same key stays hidden behind the first. Functions that change a list while
 * reading another, or while comparing with a text from it, guard against both being the same
 * object. The two XML functions share one table of entities and go over the source once.
 */
#include "StrUtl.h"

#include "Lists.h"
#include "xml/Entities.h"

#include <algorithm>

namespace
{
constexpr int kNotFound = -1;

template <typename List, typename Test>
int FindIf(const List& list, Test test)
{
    const auto found = std::find_if(list.begin(), list.end(), test);
    return found == list.end() ? kNotFound : static_cast<int>(found - list.begin());
}
}  // namespace

int StrUtl::FindKey(const KeyValues& list, const String& text, bool byValue)
{
    // The member pointer picks the half of the pair to compare, so one search serves keys and
    // values.
    String KeyValue::*const field = byValue ? &KeyValue::value : &KeyValue::key;
    return FindIf(list, [&](const KeyValue& pair) { return pair.*field == text; });
}

int StrUtl::FindKeyValue(const KeyValues& list, const KeyValue& pair)
{
    return FindIf(list, [&](const KeyValue& other) { return other == pair; });
}

int StrUtl::FindString(const Strings& list, const String& text)
{
    return FindIf(list, [&](const String& other) { return other == text; });
}

String StrUtl::GetValue(const KeyValues& list, const String& key)
{
    const int index = FindKey(list, key, false);
    return index == kNotFound ? String() : list[index].value;
}

bool StrUtl::SetValue(KeyValues& list, const KeyValue& pair)
{
    const int index = FindKey(list, pair.key, false);
    if (index == kNotFound) return false;
    list[index].value = pair.value;
    return true;
}

void StrUtl::SetOrAppend(KeyValues& list, const KeyValue& pair)
{
    if (!SetValue(list, pair)) list.push_back(pair);
}

void StrUtl::SetValues(const KeyValues& from, KeyValues& to)
{
    for (KeyValue& pair : to) {
        const int index = FindKey(from, pair.key, false);
        // Only the first pair with the key is looked at: (A, "") before (A, "2") in the source
        // leaves the target's A as it is.
        if (index != kNotFound && !from[index].value.empty()) pair.value = from[index].value;
    }
}

void StrUtl::AppendSets(const KeyValues& from, KeyValues& to, bool skipPresent)
{
    // push_back may move the list's storage, which would break a loop over the same list; hence
    // the copy.
    if (&from == &to) return AppendSets(KeyValues(from), to, skipPresent);
    // The target is searched as it grows, so with skipPresent a key that stands twice in the
    // source is added once.
    for (const KeyValue& pair : from)
        if (!skipPresent || FindKey(to, pair.key, false) == kNotFound) to.push_back(pair);
}

void StrUtl::AppendKeys(const Strings& from, Strings& to, bool skipPresent)
{
    // The copy is needed for the same reason as in AppendSets.
    if (&from == &to) return AppendKeys(Strings(from), to, skipPresent);
    for (const String& text : from)
        if (!skipPresent || FindString(to, text) == kNotFound) to.push_back(text);
}

void StrUtl::DeleteSet(KeyValues& list, const String& text, bool byValue)
{
    // EraseIf moves elements while it compares, so a reference into the list could change its text
    // midway.
    const String wanted = text;  // it may stand in the list
    String KeyValue::*const field = byValue ? &KeyValue::value : &KeyValue::key;
    EraseIf(list, [&](const KeyValue& pair) { return pair.*field == wanted; });
}

void StrUtl::DeleteSets(const KeyValues& keys, KeyValues& from)
{
    // Each pair would take out one with its own key, so nothing would remain; the loop itself
    // would erase from the list it walks.
    if (&keys == &from) return from.clear();
    for (const KeyValue& pair : keys) {
        // Values play no part, and one key takes out one pair: A against (A, 1), (A, 2) leaves (A,
        // 2).
        const int index = FindKey(from, pair.key, false);
        if (index != kNotFound) from.erase(from.begin() + index);
    }
}

void StrUtl::DeleteKey(Strings& list, const String& text)
{
    const String wanted = text;  // it may stand in the list
    EraseIf(list, [&](const String& other) { return other == wanted; });
}

void StrUtl::GetStringArray(const KeyValues& list, Strings& out, bool values)
{
    for (const KeyValue& pair : list)
        out.push_back(values ? pair.value : pair.key);
}

void StrUtl::GetSetArray(const Strings& keys, const Strings& values, KeyValues& pairs)
{
    // The surplus of the longer list is dropped: three keys and two values give two pairs.
    const size_t count = std::min(keys.size(), values.size());
    for (size_t i = 0; i < count; ++i)
        pairs.emplace_back(keys[i], values[i]);
}

bool StrUtl::IsSame(const Strings& a, const Strings& b)
{
    // The test goes one way: (x) against (x, y) is true, (x, y) against (x) is false, and an empty
    // first list always passes.
    return std::all_of(a.begin(), a.end(),
                       [&](const String& text) { return FindString(b, text) != kNotFound; });
}

bool StrUtl::IsSameKeyValueSet(const KeyValues& a, const KeyValues& b)
{
    const auto isInB = [&](const KeyValue& pair) {
        const int index = FindKey(b, pair.key, false);
        return index != kNotFound && b[index].value == pair.value;
    };
    // Order does not matter. Where keys are unique in both lists, the equal sizes keep a mere
    // subset from passing.
    return a.size() == b.size() && std::all_of(a.begin(), a.end(), isInB);
}

void StrUtl::AddPrefix(String& text, wchar_t c)
{
    if (text.empty() || text[0] != c) text.insert(0, 1, c);
}

void StrUtl::RemovePrefix(String& text, wchar_t c)
{
    if (!text.empty() && text[0] == c) text.erase(0, 1);
}

String StrUtl::RemoveSpace(const String& text)
{
    const size_t first = text.find_first_not_of(' ');
    if (first == String::npos) return {};
    // For "  ab " the first index is 2 and the last is 3, so 3 - 2 + 1 = 2 characters are taken.
    return text.substr(first, text.find_last_not_of(' ') - first + 1);
}

String StrUtl::ConvertFromXML(const String& text)
{
    const std::wstring& source = text.ToStdWstring();
    size_t ampersand = source.find(L'&');
    if (ampersand == std::wstring::npos) return text;

    std::wstring decoded;
    size_t done = 0;
    // The search goes on in the source and not in the decoded text, so "&amp;lt;" becomes "&lt;"
    // and is not decoded a second time.
    for (; ampersand != std::wstring::npos; ampersand = source.find(L'&', ampersand + 1)) {
        for (const XmlEntity& entity : kXmlEntities) {
            // When no row fits, `done` stays where it is, and the ampersand is copied along with
            // the text that follows.
            if (source.compare(ampersand, entity.text.size(), entity.text) != 0) continue;
            decoded.append(source, done, ampersand - done);
            decoded += entity.character;
            done = ampersand + entity.text.size();
            break;
        }
    }
    return decoded.append(source, done, std::wstring::npos);
}

String StrUtl::ConvertToXML(const String& text)
{
    const std::wstring& source = text.ToStdWstring();
    // These must be the characters of the entity table. One that is added only there would stay
    // unencoded in a text without any of the others.
    if (source.find_first_of(L"\"'<>&") == std::wstring::npos) return text;

    std::wstring encoded;
    for (const wchar_t c : source) {
        const auto entity = std::find_if(std::begin(kXmlEntities), std::end(kXmlEntities),
                                         [c](const XmlEntity& row) { return row.character == c; });
        if (entity == std::end(kXmlEntities))
            encoded += c;
        else
            encoded += entity->text;
    }
    return encoded;
}
