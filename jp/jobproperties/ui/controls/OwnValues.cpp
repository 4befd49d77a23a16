/*
 * Keeps the separate values of several selected jobs while a common one is typed over them, and
 * writes them back one by one on request.
 */
#include "OwnValues.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPUIBase.h"

#include <utility>

void OwnValues::Remember(const JPUIBase& control)
{
    const QZControlInfo& model = control.Model();
    const std::vector<int> jobs = control.Session().GetSelectedJobs();
    // Once a common value is in the model the setting is no longer unknown, so later keystrokes do
    // not overwrite what was remembered.
    if (jobs.size() < 2 || !IsUnknownSetting(model.GetSetting(control.GetKey()))) return;
    m_values.clear();
    for (const int job : jobs)
        m_values.emplace(job, model.GetSetting(control.GetKey(), job));
}

bool OwnValues::GiveBack(JPUIBase& control)
{
    if (m_values.empty()) return false;
    // The map is emptied before the first write, so the values are given back once.
    for (const auto& [job, value] : std::exchange(m_values, {}))
        control.Model().SetJobControlSetting(job, {control.GetKey(), value});
    control.Model().LoadSelectedJobsControls({control.GetKey()});
    control.UpdateControlSetting();
    return true;
}
