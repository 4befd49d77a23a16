#include "Secrets.h"

#include <algorithm>

namespace companion
{

namespace
{

/// Where the attribute sets of a data file are: below so many names, under this member.
struct SetLocation {
    const char* file;
    int depth;
    const char* member;
};
constexpr SetLocation kSetLocations[] = {
    {"jobs.json", 1, "attributes"},
    {"resources.json", 2, "settings"},
};

bool isSecret(std::string key)
{
    std::transform(key.begin(), key.end(), key.begin(), [](unsigned char c) { return std::tolower(c); });
    const auto has = [&key](const char* word) { return key.find(word) != std::string::npos; };
    return has("passw") || has("pwd") || has("lockjobnum");
}

}  // namespace

Secrets::Secrets(const std::string& file, Json& content)
{
    for (const auto& location : kSetLocations)
        if (file == location.file) search(content, Place(), location.depth, location.member);
}

void Secrets::search(Json& content, const Place& place, int depth, const std::string& setName)
{
    if (!content.is_object()) return;
    if (depth == 0) {
        if (content.contains(setName)) takeFromSet(content[setName], place / setName);
        return;
    }
    for (auto& [name, below] : content.items())
        search(below, place / name, depth - 1, setName);
}

void Secrets::takeFromSet(Json& set, const Place& place)
{
    if (!set.is_object()) return;
    for (auto& [key, entry] : set.items()) {
        if (isSecret(key)) {
            m_values.emplace_back(place / key, std::exchange(entry, nullptr));
        } else if (entry.is_object() && entry.contains("set")) {
            takeFromSet(entry["set"], place / key / "set");
        }
    }
}

void Secrets::restore(Json& content) const
{
    for (const auto& [place, value] : m_values)
        if (content.contains(place) && content[place].is_null()) content[place] = value;
}

}  // namespace companion
