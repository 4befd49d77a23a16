// One session with the workflow server. The client library is loaded for its length, and every call blocks.
#pragma once

#include "RelaypathApi.h"
#include "jp/core/String.h"

struct Workflow {
    String name;
    String folder;
    /// What the server calls its modules.
    String dataName;
};

class RelaypathClient
{
public:
    RelaypathClient(const String& address, const String& user, const String& password);
    ~RelaypathClient();
    RelaypathClient(const RelaypathClient&) = delete;
    RelaypathClient& operator=(const RelaypathClient&) = delete;

    /// The library is there, and has all its functions.
    bool IsLoaded() const { return m_loaded; }
    /// All that follows needs this.
    bool IsOpen() const { return m_session != nullptr; }

    std::vector<Workflow> GetWorkflows() const;
    // Only the file shows whether data has come.
    void GetModules(const String& dataName, const String& file) const;
    void GetJobData(const String& jobId, const String& file) const;
    void SetJobData(const String& jobId, const String& file) const;

    // The id of the new job; empty when the server gives none.
    String CreateJob(const String& jobId, const String& folder, const String& jobName,
                     const String& file) const;
    String DuplicateJob(const String& jobId, const String& folder, const String& file) const;
    void DeleteJob(const String& jobId) const;

private:
    bool Load();

    void* m_module = nullptr;
    bool m_loaded = false;
    void* m_session = nullptr;

    decltype(&RLOpenSession) m_openSession = nullptr;
    decltype(&RLCloseSession) m_closeSession = nullptr;
    decltype(&RLEnumNetworkPrinters) m_enumerate = nullptr;
    decltype(&RLGetModulesForWorkflow_DIME) m_getModules = nullptr;
    decltype(&RLGetWorkflowDataForJob_DIME) m_getJobData = nullptr;
    decltype(&RLSetWorkflowDataForJob_DIME) m_setJobData = nullptr;
    decltype(&RLCreateNewJobEx) m_createJob = nullptr;
    decltype(&RLDuplicateJob) m_duplicateJob = nullptr;
    decltype(&RLDeleteJob) m_deleteJob = nullptr;
};
