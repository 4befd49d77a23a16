// A window's jobs, and which of their settings stand in a conflict.
#pragma once

#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "tests/windows/SessionTest.h"

#include <set>

namespace ui_test
{
class JobsInConflict : public SessionTest
{
protected:
    using SessionTest::SessionTest;

    /// Number and keyword, of each selected job.
    std::set<std::string> FindConflicts() const
    {
        std::set<std::string> found;
        Strings keys;
        Model().GetModelSettingControls(keys);
        OneJobAtATime jobs(Model(), Session().GetSelectedJobs());
        for (const int job : Session().GetSelectedJobs()) {
            jobs.TurnTo(job);
            for (const String& key : keys) {
                bool blocked = false;
                Model().IsControlOptionConstrained({key, JobSetting(job, key)}, blocked);
                if (blocked) found.insert(std::to_string(job) + key.ToStdString());
            }
        }
        return found;
    }
};
}  // namespace ui_test
