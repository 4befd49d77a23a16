/*
 * Keeps the values as pointers to constant text, so giving a job another value swaps its pointer
 * and leaves the text of its neighbors alone. Sharing looks only one job back: A, A, B, A needs
 * three texts, not two. Writers go through Edit, readers do not.
 */
#include "JobValues.h"

JobValues::JobValues(std::initializer_list<String> values)
{
    for (const String& value : values)
        Append(value);
}

Strings JobValues::GetAll() const
{
    Strings all;
    for (const auto& value : *m_values)
        all.push_back(*value);
    return all;
}

void JobValues::Append(const String& value, int count)
{
    Values& values = m_values.Edit();
    const bool repeated = !values.empty() && *values.back() == value;
    const auto shared = repeated ? values.back() : std::make_shared<const String>(value);
    // A count of 0 adds nothing. A negative one would turn into a huge unsigned number, so it must
    // not be passed.
    values.insert(values.end(), count, shared);
}

void JobValues::Erase(size_t job)
{
    Values& values = m_values.Edit();
    values.erase(values.begin() + job);
}

bool JobValues::SetIfKnown(size_t job, const String& value)
{
    // An equal value returns before Edit, so copies go on sharing the list.
    if ((*this)[job] == value) return true;
    if (job == 0 || (*this)[job - 1] != value) return false;
    Values& values = m_values.Edit();
    values[job] = values[job - 1];
    return true;
}

void JobValues::Set(size_t job, const String& value)
{
    if (!SetIfKnown(job, value)) m_values.Edit()[job] = std::make_shared<const String>(value);
}

void JobValues::ChangeAll(const std::function<void(String&)>& change)
{
    // Going upward lets each job find its neighbor's new text: when A, A becomes B, B, job 0
    // creates B and job 1 takes over the pointer.
    for (size_t job = 0; job < size(); ++job) {
        String value = (*this)[job];
        change(value);
        Set(job, value);
    }
}
