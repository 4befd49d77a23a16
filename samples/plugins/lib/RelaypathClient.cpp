// Stands in for the client of the workflow server. It takes any login but one without an address, lists two
// workflows, and keeps the data of each job as "<id>.xml" in the folder that VYX_STANDIN_DATA names, if any.

#include "jp/jobproperties/frame/panels/workflow/RelaypathApi.h"
#include "samples/plugins/StandInLog.h"

#include <cstdio>
#include <filesystem>

namespace fs = std::filesystem;

namespace
{
constexpr RLWorkflow kWorkflows[] = {
    {"proof", "Proof", nullptr, "Proof", {}, 1},
    {"press", "Press", nullptr, "Press", {}, 2},
};

int jobCount = 0;

/// Empty when nothing is kept.
fs::path JobFile(const std::string& jobId)
{
    const char* folder = secure_getenv("VYX_STANDIN_DATA");
    if (!folder || !*folder || jobId.find('/') != std::string::npos) return {};
    return fs::path(folder) / (jobId + ".xml");
}

bool Copy(const fs::path& from, const fs::path& to)
{
    std::error_code error;
    return fs::copy_file(from, to, fs::copy_options::overwrite_existing, error);
}

void WriteEmptyWorkflow(const fs::path& file, const char* name)
{
    std::ofstream(file) << "<workflow name=\"" << name << "\"/>\n";
}

void AddJob(const char* folder, const char* file, char* id)
{
    std::error_code error;
    do
        std::snprintf(id, kRLJobIdSize, "RL%d", ++jobCount);
    while (fs::exists(JobFile(id), error));
    if (!Copy(file, JobFile(id))) WriteEmptyWorkflow(JobFile(id), folder);
}
}  // namespace

long RLOpenSession(const char* address, const char* user, const char*, const char* language, void** session,
                   int)
{
    LogCall(__func__, address, user, language);
    if (*address) *session = &jobCount;
    return 0;
}

long RLCloseSession(void*)
{
    LogCall(__func__);
    return 0;
}

long RLEnumNetworkPrinters(void*, RLEnumCallback callback, void* user)
{
    LogCall(__func__);
    for (size_t i = 0; i < std::size(kWorkflows); ++i)
        callback(&kWorkflows[i], user, i, std::size(kWorkflows));
    return 0;
}

long RLGetModulesForWorkflow_DIME(void*, const char* dataName, const char* file, int)
{
    LogCall(__func__, dataName, file);
    WriteEmptyWorkflow(file, dataName);
    return 0;
}

long RLGetWorkflowDataForJob_DIME(void*, const char* jobId, const char* file, int)
{
    LogCall(__func__, jobId, file);
    if (!Copy(JobFile(jobId), file)) WriteEmptyWorkflow(file, jobId);
    return 0;
}

long RLSetWorkflowDataForJob_DIME(void*, const char* jobId, const char* file)
{
    LogCall(__func__, jobId, file);
    Copy(file, JobFile(jobId));
    return 0;
}

long RLCreateNewJobEx(void*, const char* folder, const char* jobName, const char* file, char* jobId)
{
    LogCall(__func__, folder, jobName, file);
    AddJob(folder, file, jobId);
    return 0;
}

long RLDuplicateJob(void*, const char* jobId, const char* folder, const char* file, char* newId, int)
{
    LogCall(__func__, jobId, folder, file);
    AddJob(folder, file, newId);
    return 0;
}

long RLDeleteJob(void*, const char* jobId)
{
    LogCall(__func__, jobId);
    std::error_code missing;
    fs::remove(JobFile(jobId), missing);
    return 0;
}
