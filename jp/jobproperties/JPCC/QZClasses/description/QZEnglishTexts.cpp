/*
 * Flattens a description's groups and controls into one ordered list of entries, each parent ahead
 * of its children, which Get later turns into key/name pairs.
 */
#include "QZEnglishTexts.h"

// The entries hold only views and file pointers, so m_files shares ownership of the files to keep
// the texts alive after both arguments are gone.
QZEnglishTexts::QZEnglishTexts(const QZStatements& statements, const QZDescription& description)
    : m_files(statements.Files())
{
    size_t count = description.groups.size() + description.controls.size();
    for (const QZDescription::Control& control : description.controls)
        count += control.options.size();
    m_entries.reserve(count);
    for (const QZDescription::Group& group : description.groups) {
        m_entries.push_back({{}, group.key, group.name, false});
        for (const QZDescription::SubGroup& subGroup : group.subGroups)
            m_entries.push_back({group.key, subGroup.key, subGroup.name, false});
    }
    for (const QZDescription::Control& control : description.controls) {
        m_entries.push_back({{}, control.key, control.name, true});
        for (const QZDescription::Option& option : control.options)
            m_entries.push_back({control.key, option.key, option.name, true});
    }
}

KeyValues QZEnglishTexts::Get() const
{
    const auto text = [](std::string_view key) { return StrFmt::string2String(key.data(), key.size()); };
    KeyValues texts;
    // An entry gives at most two pairs.
    texts.reserve(2 * m_entries.size());
    for (const Entry& entry : m_entries) {
        const bool hasOwner = !entry.owner.empty();
        // The owner's pair is repeated before each child: a control with two options gives 1 + 2 *
        // 2 = 5 pairs.
        if (hasOwner) texts.emplace_back(entry.isControl ? QZKeyword(entry.owner) : text(entry.owner));
        texts.emplace_back(entry.isControl && !hasOwner ? QZKeyword(entry.key) : text(entry.key),
                           entry.name.Get(entry.key));
    }
    return texts;
}
