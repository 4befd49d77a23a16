#include "JobValues.h"

JobValues::JobValues(std::initializer_list<String> values)
{
    for (const String& value : values)
        Append(value);
}

Strings JobValues::GetAll() const
{
    Strings all;
    for (const auto& value : m_values)
        all.push_back(*value);
    return all;
}

void JobValues::Append(const String& value, int count)
{
    const bool repeated = !m_values.empty() && *m_values.back() == value;
    const auto shared = repeated ? m_values.back() : std::make_shared<const String>(value);
    m_values.insert(m_values.end(), count, shared);
}

bool JobValues::SetIfKnown(size_t job, const String& value)
{
    if (*m_values[job] == value) return true;
    if (job == 0 || *m_values[job - 1] != value) return false;
    m_values[job] = m_values[job - 1];
    return true;
}

void JobValues::Set(size_t job, const String& value)
{
    if (!SetIfKnown(job, value)) m_values[job] = std::make_shared<const String>(value);
}

void JobValues::ChangeAll(const std::function<void(String&)>& change)
{
    for (size_t job = 0; job < size(); ++job) {
        String value = *m_values[job];
        change(value);
        Set(job, value);
    }
}
