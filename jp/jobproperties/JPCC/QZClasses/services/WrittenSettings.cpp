/*
 * Keeps a job's own spelling of a value by keyword and hands it back as long as the value is
 * unchanged and not marked as chosen. Lookups read the shared map; Edit is called just where an
 * entry really changes.
 */
#include "WrittenSettings.h"

void WrittenSettings::Note(const KeyValue& setting, const String& text)
{
    // A new note also clears the mark that SetChosen may have left.
    m_texts.Edit()[setting.key] = {setting.value, text, false};
}

void WrittenSettings::Forget(const String& key)
{
    if (m_texts->count(key)) m_texts.Edit().erase(key);
}

const String* WrittenSettings::Find(const KeyValue& setting) const
{
    if (m_texts->empty()) return nullptr;
    const auto found = m_texts->find(setting.key);
    const bool holds =
        found != m_texts->end() && found->second.value == setting.value && !found->second.chosen;
    return holds ? &found->second.text : nullptr;
}

void WrittenSettings::SetChosen(const KeyValue& text, bool chosen)
{
    // Case doesn't count in the comparison.
    const auto found = m_texts->find(text.key);
    if (found != m_texts->end() && found->second.text.CmpNoCase(text.value) == 0 &&
        found->second.chosen != chosen)
        m_texts.Edit()[text.key].chosen = chosen;
}

bool WrittenSettings::IsChosen(const String& key) const
{
    const auto found = m_texts->find(key);
    return found != m_texts->end() && found->second.chosen;
}
