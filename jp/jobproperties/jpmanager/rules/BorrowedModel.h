// Guards for whoever borrows a part of the model's state: it is as before at the end of the scope, also when
// the scope is left early. ConstraintsSuspended and OneJobAtATime are two more.
#pragma once

#include "JobSnapshot.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <cassert>
#include <utility>

/// The jobs against which the model checks values.
class LoadedJobs
{
public:
    LoadedJobs(QZControlInfo& model, std::vector<int> jobs)
        : m_model(model), m_former(std::exchange(model.m_loadedJobs, std::move(jobs)))
    {
    }
    ~LoadedJobs() { m_model.m_loadedJobs = std::move(m_former); }
    LoadedJobs(const LoadedJobs&) = delete;
    LoadedJobs& operator=(const LoadedJobs&) = delete;

private:
    QZControlInfo& m_model;
    std::vector<int> m_former;
};

/// The model takes any value unchecked.
class ChecksSuspended
{
public:
    explicit ChecksSuspended(QZControlInfo& model)
        : m_model(model), m_former(std::exchange(model.m_checksValues, false))
    {
    }
    ~ChecksSuspended() { m_model.m_checksValues = m_former; }
    ChecksSuspended(const ChecksSuspended&) = delete;
    ChecksSuspended& operator=(const ChecksSuspended&) = delete;

private:
    QZControlInfo& m_model;
    const bool m_former;
};

/// Windows are brought in line with the jobs, which stay as they are: a debug build stops at whoever writes a
/// setting, and at the end of the scope in which mixed media or records have changed. In a release it is
/// nothing.
class Showing
{
public:
#ifdef NDEBUG
    explicit Showing(const QZControlInfo&) {}
#else
    explicit Showing(QZControlInfo& model)
        : m_model(model), m_former(std::exchange(model.m_isBeingShown, true)), m_jobs(model)
    {
    }
    ~Showing()
    {
        assert(m_jobs.IsCurrent());
        m_model.m_isBeingShown = m_former;
    }
    Showing(const Showing&) = delete;
    Showing& operator=(const Showing&) = delete;

private:
    QZControlInfo& m_model;
    const bool m_former;
    const JobSnapshot m_jobs;
#endif
};

/// The jobs that a setting is written to. What the controls show stays as it is.
class SelectedJobs
{
public:
    SelectedJobs(QZControlInfo& model, const std::vector<int>& jobs) : m_model(model)
    {
        model.GetJobSelected(m_former);
        model.SetJobSelected(jobs);
    }
    ~SelectedJobs() { m_model.SetJobSelected(m_former); }
    SelectedJobs(const SelectedJobs&) = delete;
    SelectedJobs& operator=(const SelectedJobs&) = delete;

private:
    QZControlInfo& m_model;
    std::vector<int> m_former;
};

/// The jobs that a setting is written to and that the controls show.
class ShownJobs
{
public:
    explicit ShownJobs(QZControlInfo& model) : m_model(model), m_loaded(model.m_loadedJobs)
    {
        m_model.GetJobSelected(m_selected);
    }
    ShownJobs(QZControlInfo& model, const std::vector<int>& jobs) : ShownJobs(model) { Show(jobs); }
    ~ShownJobs()
    {
        Show(m_selected);
        m_model.m_loadedJobs = m_loaded;
    }
    ShownJobs(const ShownJobs&) = delete;
    ShownJobs& operator=(const ShownJobs&) = delete;

    void Show(const std::vector<int>& jobs)
    {
        m_model.SetJobSelected(jobs);
        m_model.LoadSelectedJobs();
    }

private:
    QZControlInfo& m_model;
    const std::vector<int> m_loaded;
    std::vector<int> m_selected;
};
