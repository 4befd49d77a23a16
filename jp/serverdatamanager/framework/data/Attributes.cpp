#include "Attributes.h"

#include "Texts.h"

namespace vyx_ap_internal_framework
{
std::vector<RawAttribute> RawAttributes(const LumetraAttributes* set)
{
    std::vector<RawAttribute> attributes;
    if (!set || !set->keys) return attributes;
    for (int i = 0; i < set->count; ++i)
        if (set->keys[i])
            attributes.push_back({set->keys[i], set->values ? set->values[i] : nullptr,
                                  set->flags && set->flags[i], set->nested ? set->nested[i] : nullptr});
    return attributes;
}

AttributeSet::AttributeSet(const KeyValues& pairs)
{
    for (const KeyValue& pair : pairs)
        Add(Utf8(pair.key), Utf8(pair.value));
}

void AttributeSet::Add(std::string key, std::optional<std::string> value, bool flag)
{
    m_entries.push_back({std::move(key), std::move(value), nullptr});
    m_flags.push_back(flag);
}

void AttributeSet::Add(std::string key, std::optional<std::string> value, bool flag, AttributeSet nested)
{
    Add(std::move(key), std::move(value), flag);
    m_entries.back().nested = std::make_unique<AttributeSet>(std::move(nested));
}

LumetraAttributes* AttributeSet::Get()
{
    m_keys.clear();
    m_values.clear();
    m_nested.clear();
    for (Entry& entry : m_entries) {
        m_keys.push_back(entry.key.data());
        m_values.push_back(entry.value ? entry.value->data() : nullptr);
        m_nested.push_back(entry.nested ? entry.nested->Get() : nullptr);
    }
    m_set = {m_keys.data(), m_values.data(), m_flags.data(), m_nested.data(),
             static_cast<int32_t>(m_entries.size())};
    return &m_set;
}

CHAttributes::CHAttributes(const LumetraAttributes* set, const ValueDecoder& decode)
{
    for (const RawAttribute& raw : RawAttributes(set)) {
        CHAttribute& attribute = m_vecAttributes.emplace_back();
        attribute.key = Wide(raw.key);
        if (raw.value) attribute.value = decode ? decode(attribute.key, raw.value) : Wide(raw.value);
        attribute.m_bFlag = raw.flag;
        attribute.m_bNoValue = !raw.value;
        if (raw.nested) attribute.m_pSubAttributes = std::make_shared<CHAttributes>(raw.nested, decode);
    }
}

CHAttributes::CHAttributes(const KeyValues& pairs)
{
    for (const KeyValue& pair : pairs)
        m_vecAttributes.push_back({pair, false, false, nullptr});
}

const CHAttribute* CHAttributes::Find(const String& key) const
{
    for (const CHAttribute& attribute : m_vecAttributes)
        if (attribute.key == key) return &attribute;
    return nullptr;
}

String CHAttributes::GetValue(const String& key) const
{
    const CHAttribute* attribute = Find(key);
    return attribute ? attribute->value : String();
}

void CHAttributes::SetAt(const String& key, const String& value, bool flag)
{
    const CHAttribute* known = Find(key);
    CHAttribute& attribute =
        known ? m_vecAttributes[known - m_vecAttributes.data()] : m_vecAttributes.emplace_back();
    attribute = {{key, value}, flag, false, attribute.m_pSubAttributes};
}

void CHAttributes::GetKeyValSet(KeyValues& out) const
{
    out.insert(out.end(), m_vecAttributes.begin(), m_vecAttributes.end());
}

AttributeSet CHAttributes::GetHAttributes() const
{
    AttributeSet set;
    for (const CHAttribute& attribute : m_vecAttributes) {
        const auto value = attribute.m_bNoValue ? std::nullopt : std::optional(Utf8(attribute.value));
        if (attribute.m_pSubAttributes)
            set.Add(Utf8(attribute.key), value, attribute.m_bFlag,
                    attribute.m_pSubAttributes->GetHAttributes());
        else
            set.Add(Utf8(attribute.key), value, attribute.m_bFlag);
    }
    return set;
}
}  // namespace vyx_ap_internal_framework
