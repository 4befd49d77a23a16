// While it lives, what the jobs have of some settings blocks nothing.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <utility>
#include <vector>

class ConstraintsSuspended
{
public:
    explicit ConstraintsSuspended(QZControlInfo& model, const Strings& keys = {}) : m_model(model)
    {
        Add(keys);
    }
    ~ConstraintsSuspended()
    {
        // Backwards, so that a keyword that came twice ends as it was at first.
        for (auto former = m_former.rbegin(); former != m_former.rend(); ++former)
            m_model.SetControlConstraintEnabled(former->first, former->second);
    }
    ConstraintsSuspended(const ConstraintsSuspended&) = delete;
    ConstraintsSuspended& operator=(const ConstraintsSuspended&) = delete;

    void Add(const Strings& keys)
    {
        for (const String& key : keys)
            m_former.emplace_back(key, m_model.SetControlConstraintEnabled(key, false));
    }

private:
    QZControlInfo& m_model;
    std::vector<std::pair<String, bool>> m_former;
};

inline bool IsConflict(int result)
{
    return result == kConstrained || result == kPrinterConflict;
}
