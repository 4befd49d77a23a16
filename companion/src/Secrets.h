// Passwords among the settings of jobs and resources. They stay in this process's memory and are never
// written to a file, where an attribute without a value holds their place.
#pragma once

#include "DataFiles.h"

#include <string>
#include <utility>
#include <vector>

namespace companion
{

class Secrets
{
public:
    Secrets() = default;
    /// Takes the passwords out of a data file's content.
    Secrets(const std::string& file, Json& content);

    /// Puts them back where their place is still held.
    void restore(Json& content) const;

private:
    using Place = Json::json_pointer;

    void search(Json& content, const Place& place, int depth, const std::string& setName);
    void takeFromSet(Json& set, const Place& place);

    std::vector<std::pair<Place, Json>> m_values;
};

}  // namespace companion
