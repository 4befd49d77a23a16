// The binary interface of the workflow server's client library, "librl2client.so". Texts are in the local
// encoding. What the functions return has no documented meaning.
#pragma once

#include <cstddef>
#include <cstdint>

#define RL_API extern "C" __attribute__((visibility("default")))

struct RLWorkflow {
    const char* folder;
    const char* dataName;
    const void* unused1;
    const char* name;
    char unused2[12];
    std::int32_t number;
};
static_assert(sizeof(RLWorkflow) == 48 && offsetof(RLWorkflow, number) == 44);

/// Of the buffers for a job id, with its zero.
constexpr std::size_t kRLJobIdSize = 256;

using RLEnumCallback = long (*)(const RLWorkflow* workflow, void* user, unsigned long index,
                                unsigned long count);

/// The session stays null when the login fails.
RL_API long RLOpenSession(const char* address, const char* user, const char* password, const char* language,
                          void** session, int zero);
RL_API long RLCloseSession(void* session);
RL_API long RLEnumNetworkPrinters(void* session, RLEnumCallback callback, void* user);

// Data is exchanged in XML files.
RL_API long RLGetModulesForWorkflow_DIME(void* session, const char* dataName, const char* file, int zero);
RL_API long RLGetWorkflowDataForJob_DIME(void* session, const char* jobId, const char* file, int zero);
RL_API long RLSetWorkflowDataForJob_DIME(void* session, const char* jobId, const char* file);

/// `jobId` comes with the present id and receives the new one.
RL_API long RLCreateNewJobEx(void* session, const char* folder, const char* jobName, const char* file,
                             char* jobId);
RL_API long RLDuplicateJob(void* session, const char* jobId, const char* folder, const char* file,
                           char* newId, int one);
RL_API long RLDeleteJob(void* session, const char* jobId);
