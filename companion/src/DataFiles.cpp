#include "DataFiles.h"

namespace companion
{

namespace
{

const Json kNothing;

std::optional<std::string> placeOf(const Json* value, const Json& content)
{
    if (value == &content) return "";
    if (!content.is_structured()) return std::nullopt;
    for (const auto& [name, below] : content.items())
        if (const auto place = placeOf(value, below)) return '/' + name + *place;
    return std::nullopt;
}

}  // namespace

std::optional<std::string> describe(const BadValue& error, const Json& content)
{
    const auto place = placeOf(error.value, content);
    if (!place) return std::nullopt;
    return (place->empty() ? "its content" : *place) + ": " + error.what();
}

const Json& object(const Json& value)
{
    if (!value.is_null() && !value.is_object()) throw BadValue(value, "not an object");
    return value;
}

const Json& member(const Json& parent, const std::string& name)
{
    if (object(parent).is_null()) return kNothing;
    const auto found = parent.find(name);
    return found == parent.end() ? kNothing : *found;
}

Json& openMember(Json& parent, const std::string& name)
{
    object(parent);
    Json& found = parent[name];
    if (object(found).is_null()) found = Json::object();
    return found;
}

const Json& require(const Json& object, const std::string& name, LumetraResult failure)
{
    const Json& found = member(object, name);
    if (found.is_null()) throw Failure{failure};
    return found;
}

const Json& list(const Json& value)
{
    if (!value.is_null() && !value.is_array()) throw BadValue(value, "not a list");
    return value;
}

const Json& at(const Json& array, int index)
{
    if (index < 0 || size_t(index) >= list(array).size()) throw Failure{LUMETRA_NOT_FOUND};
    return array[size_t(index)];
}

std::string text(const Json& value)
{
    if (value.is_null()) return {};
    if (!value.is_string()) throw BadValue(value, "not a text");
    return value.get_ref<const std::string&>();
}

std::vector<std::string> texts(const Json& array)
{
    std::vector<std::string> result;
    for (const Json& item : list(array))
        result.push_back(text(item));
    return result;
}

const std::string* valueOf(const Json& entry)
{
    const Json& value = entry.is_object() ? member(entry, "value") : entry;
    if (value.is_null()) return nullptr;
    if (!value.is_string()) throw BadValue(value, "not a text");
    return &value.get_ref<const std::string&>();
}

const Json& checkedEntry(const Json& entry)
{
    valueOf(entry);
    if (entry.is_object()) checkedSet(member(entry, "set"));
    return entry;
}

const Json& checkedSet(const Json& set)
{
    for (const auto& [key, entry] : object(set).items())
        checkedEntry(entry);
    return set;
}

LumetraAttributes* fillSet(Arena& arena, const Json& set, const ValueEncoding& encoding)
{
    object(set);
    auto* record = arena.record<LumetraAttributes>();
    record->count = int32_t(set.size());
    record->keys = arena.array<char*>(set.size());
    record->values = arena.array<char*>(set.size());
    record->flags = arena.array<uint8_t>(set.size());
    record->nested = arena.array<LumetraAttributes*>(set.size());
    size_t i = 0;
    for (const auto& [key, entry] : set.items()) {
        record->keys[i] = arena.text(key);
        if (const std::string* value = valueOf(entry))
            record->values[i] = arena.text(encoding.toCaller(key, *value));
        if (entry.is_object()) {
            record->flags[i] = member(entry, "locked") == true;
            const Json& nested = member(entry, "set");
            if (!nested.is_null()) record->nested[i] = fillSet(arena, nested, encoding);
        }
        ++i;
    }
    return record;
}

Block<LumetraAttributes> setBlock(const Json& set, const ValueEncoding& encoding)
{
    return oneBlock([&](Arena& arena) { return fillSet(arena, set, encoding); });
}

PassedSet::PassedSet(const LumetraAttributes& set)
{
    for (int32_t i = 0; set.keys && i < set.count; ++i) {
        if (!set.keys[i]) continue;
        Entry entry{set.keys[i], std::nullopt, set.flags && set.flags[i], nullptr};
        if (set.values && set.values[i]) entry.value = set.values[i];
        if (set.nested && set.nested[i]) entry.nested = std::make_shared<PassedSet>(*set.nested[i]);
        entries.push_back(std::move(entry));
    }
}

Json toJson(const PassedSet::Entry& entry, const ValueEncoding& encoding)
{
    const Json value = entry.value ? Json(encoding.fromCaller(entry.key, *entry.value)) : Json();
    if (!entry.locked && !entry.nested) return value;
    Json full = Json::object();
    full["value"] = value;
    if (entry.locked) full["locked"] = true;
    if (entry.nested) full["set"] = toJson(*entry.nested, encoding);
    return full;
}

Json toJson(const PassedSet& set, const ValueEncoding& encoding)
{
    Json result = Json::object();
    for (const auto& entry : set.entries)
        result[entry.key] = toJson(entry, encoding);
    return result;
}

Selection::Selection(const std::optional<PassedSet>& set, const ValueEncoding& encoding)
{
    if (!set) return;
    m_entries.emplace();
    for (const auto& entry : set->entries) {
        std::optional<std::string> wanted;
        if (entry.value && !entry.value->empty()) wanted = encoding.fromCaller(entry.key, *entry.value);
        m_entries->emplace_back(entry.key, std::move(wanted));
    }
}

}  // namespace companion
