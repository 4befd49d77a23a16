// The data files of a server: reading their content, which people write by hand, and attribute sets in their
// three forms: in a file, in a caller's record, and as a copy of such a record.
#pragma once

#include "Blocks.h"
#include "Texts.h"

#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace companion
{

/// Keeps the order of members, which is the order in which lists are answered.
using Json = nlohmann::ordered_json;

/// Ends the work of a call with this result.
struct Failure {
    LumetraResult result;
};

/// Data that cannot be read, understood or written.
struct DataError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// A value within a data file that is not what it should be.
struct BadValue : DataError {
    BadValue(const Json& value, const char* reason) : DataError(reason), value(&value) {}
    const Json* value;  // to be compared only, since it may be gone
};
/// "PLACE: REASON" for a value within this content, nothing for any other.
std::optional<std::string> describe(const BadValue& error, const Json& content);

// Content of a file. A member that was left out counts as empty; one of another kind than expected is a
// BadValue.

/// An object; null counts as an empty one.
const Json& object(const Json& value);
const Json& member(const Json& object, const std::string& name);
/// The same, but a missing member ends the call.
const Json& require(const Json& object, const std::string& name, LumetraResult failure = LUMETRA_NOT_FOUND);
/// A member to write into: an object, which is made when it was left out.
Json& openMember(Json& object, const std::string& name);
/// An array; null counts as an empty one.
const Json& list(const Json& value);
/// An element of an array; a wrong index ends the call.
const Json& at(const Json& array, int index);
std::string text(const Json& value);
std::vector<std::string> texts(const Json& array);

template <class T>
T number(const Json& value)
{
    if (value.is_null()) return 0;
    if constexpr (std::is_integral_v<T>) {
        if (!value.is_number_integer()) throw BadValue(value, "not a whole number");
        if (value != value.get<T>()) throw BadValue(value, "out of range");
    } else if (!value.is_number()) {
        throw BadValue(value, "not a number");
    }
    return value.get<T>();
}

/// 0 behind the end of the array.
template <class T>
T numberAt(const Json& array, size_t index)
{
    return index < list(array).size() ? number<T>(array[index]) : 0;
}

// Attribute sets: an object from attribute to a text, null, or an object with "value", "locked" and "set".

/// The value of an entry of a set, or null.
const std::string* valueOf(const Json& entry);
/// For what is about to be copied: within a copy the place of a bad value can no longer be told.
const Json& checkedEntry(const Json& entry);
const Json& checkedSet(const Json& set);

/// Fills a record in an arena, which is to be the first thing there when it is returned to a caller.
LumetraAttributes* fillSet(Arena& arena, const Json& set, const ValueEncoding& encoding);
Block<LumetraAttributes> setBlock(const Json& set, const ValueEncoding& encoding);

/// A copy of a set that a caller passed. Its values are as they came: only the server knows their encoding.
struct PassedSet {
    struct Entry {
        std::string key;
        std::optional<std::string> value;
        bool locked;
        std::shared_ptr<const PassedSet> nested;
    };
    std::vector<Entry> entries;

    explicit PassedSet(const LumetraAttributes& set);
};

/// An entry in the form of the data files.
Json toJson(const PassedSet::Entry& entry, const ValueEncoding& encoding);
Json toJson(const PassedSet& set, const ValueEncoding& encoding);

/// A caller's selection of jobs or resources. An entry with a value must match, ignoring case; one without,
/// or with an empty one, only names an attribute. Without a selection everything matches and all attributes
/// are named.
class Selection
{
public:
    Selection(const std::optional<PassedSet>& set, const ValueEncoding& encoding);

    /// The named attributes of a set, or nothing when it does not match. `find` looks an attribute up in the
    /// set (null when it has none), `all` gives the whole set.
    template <class Find, class All>
    std::optional<Json> apply(const Find& find, const All& all) const
    {
        if (!m_entries) return all();
        Json named = Json::object();
        for (const auto& [key, wanted] : *m_entries) {
            const std::optional<Json> entry = find(key);
            const std::string* value = entry ? valueOf(*entry) : nullptr;
            if (wanted && !(value && equalsIgnoringCase(*value, *wanted))) return std::nullopt;
            if (entry) named[key] = *entry;
        }
        return named;
    }

    std::optional<Json> apply(const Json& set) const
    {
        checkedSet(set);
        const auto find = [&](const std::string& key) {
            const Json& entry = member(set, key);
            return entry.is_null() ? std::nullopt : std::optional<Json>(entry);
        };
        return apply(find, [&] { return set; });
    }

private:
    std::optional<std::vector<std::pair<std::string, std::optional<std::string>>>> m_entries;
};

}  // namespace companion
