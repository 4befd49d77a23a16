// The attribute sets of the server frameworks: reading theirs, and building ours.
// Nothing here frees a set that a framework returned, and no framework frees a set that is built here.
#pragma once

#include "jp/core/String.h"
#include "lumetra_types.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace vyx_ap_internal_framework
{
/// One attribute as it lies in its set.
struct RawAttribute {
    const char* key;
    /// Null when it has none, as is `nested`.
    const char* value;
    bool flag;
    const LumetraAttributes* nested;
};

/// In order, without those that have no key. A null set has none.
std::vector<RawAttribute> RawAttributes(const LumetraAttributes* set);

/// Builds a set for a framework call from texts that are already encoded.
class AttributeSet
{
public:
    AttributeSet() = default;
    /// In UTF-8.
    explicit AttributeSet(const KeyValues& pairs);

    void Add(std::string key, std::optional<std::string> value, bool flag = false);
    void Add(std::string key, std::optional<std::string> value, bool flag, AttributeSet nested);
    bool IsEmpty() const { return m_entries.empty(); }

    /// Valid until the object changes, moves or goes.
    LumetraAttributes* Get();

private:
    struct Entry {
        std::string key;
        std::optional<std::string> value;
        std::unique_ptr<AttributeSet> nested;
    };

    std::vector<Entry> m_entries;
    std::vector<uint8_t> m_flags;
    std::vector<char*> m_keys, m_values;
    std::vector<LumetraAttributes*> m_nested;
    LumetraAttributes m_set{};
};

/// Reads the value of the attribute `key` in the encoding that the server uses for it.
using ValueDecoder = std::function<String(const String& key, const char* value)>;

class CHAttributes;

struct CHAttribute : KeyValue {
    bool m_bFlag = false;
    /// The value is empty because the set had none.
    bool m_bNoValue = false;
    /// Null without a nested set.
    std::shared_ptr<const CHAttributes> m_pSubAttributes;
};

/// A decoded copy of a set, with its nested sets.
class CHAttributes
{
public:
    /// Without a decoder values are UTF-8.
    explicit CHAttributes(const LumetraAttributes* set, const ValueDecoder& decode = {});
    explicit CHAttributes(const KeyValues& pairs);

    const std::vector<CHAttribute>& GetCHAttributes() const { return m_vecAttributes; }
    /// The first with this key, or null.
    const CHAttribute* Find(const String& key) const;
    /// Empty when the key is absent.
    String GetValue(const String& key) const;
    /// Changes the first with this key, or appends one.
    void SetAt(const String& key, const String& value, bool flag);

    /// Appends the pairs, without the nested ones.
    void GetKeyValSet(KeyValues& out) const;
    /// In UTF-8.
    AttributeSet GetHAttributes() const;

private:
    std::vector<CHAttribute> m_vecAttributes;
};
}  // namespace vyx_ap_internal_framework
