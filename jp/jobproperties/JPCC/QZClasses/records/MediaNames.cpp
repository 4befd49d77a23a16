/*
 * Collects the names that jobs give their media, filed by medium id. Read pairs the id and the
 * name of the same owner, and Find looks the name up; repeated reads add to the same map.
 */
#include "MediaNames.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

void MediaNames::Read(const KeyValues& attributes)
{
    const String idKey = String(Key::QZPCMID).substr(1);
    const String nameKey = String(Key::QZPCName).substr(1);
    // "SlipSheet_QZPCMID" is "22", or "RangeProp0_2" is "QZPCMID:22"; the name stands beside it.
    std::unordered_map<String, String> ids;
    // Names wait here until all attributes are read, since a name may come before its id.
    KeyValues names;
    for (const KeyValue& attribute : attributes) {
        const size_t separator = attribute.key.rfind(L'_');
        if (separator == String::npos) continue;
        const String owner = attribute.key.substr(0, separator);
        KeyValue property(attribute.key.substr(separator + 1), attribute.value);
        if (owner.StartsWith(L"RangeProp"))
            property = {attribute.value.BeforeFirst(L':'), attribute.value.AfterFirst(L':')};
        if (property.key == idKey)
            ids[owner] = property.value;
        else if (property.key == nameKey)
            names.emplace_back(owner, property.value);
    }
    // A name whose owner has no id is dropped; for an id named twice, the later name stays.
    for (const auto& [owner, name] : names)
        if (const auto id = ids.find(owner); id != ids.end()) m_names[id->second] = name;
}

String MediaNames::Find(const String& id) const
{
    const auto found = m_names.find(id);
    return found == m_names.end() ? String() : found->second;
}
