// One control's value in each of the jobs that are edited together.
#pragma once

#include "jp/core/CopyOnWrite.h"
#include "jp/core/String.h"

#include <memory>

/// Hundreds of jobs agree in most of hundreds of settings, so neighbors with one value share its text, and
/// copies share all until one of them changes. A job must be below `size()`.
class JobValues
{
public:
    JobValues() = default;
    JobValues(std::initializer_list<String> values);

    size_t size() const { return m_values->size(); }
    const String& operator[](size_t job) const { return *(*m_values)[job]; }
    Strings GetAll() const;
    /// No job has got another value since one was copied from the other.
    bool IsCopyOf(const JobValues& other) const { return m_values.SharesWith(other.m_values); }

    void Append(const String& value, int count = 1);
    void Erase(size_t job);
    void Clear() { *this = {}; }

    void Set(size_t job, const String& value);
    /// Sets only a value that this job or the one before it has already; false for any other.
    bool SetIfKnown(size_t job, const String& value);
    void ChangeAll(const std::function<void(String&)>& change);

private:
    using Values = std::vector<std::shared_ptr<const String>>;

    CopyOnWrite<Values> m_values;
};
