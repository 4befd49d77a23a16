// The jobs of a server, as the job manager and the other services see them.
#pragma once

#include "Calls.h"

namespace companion
{

struct JobSession : Session {
};

struct Job {
    std::string id;
    const Json* content;
};

/// In the order of the server's list. Entries whose id is none are passed over.
std::vector<Job> jobsOf(Server& server);
/// An unknown job ends the call.
Job findJob(Server& server, const std::string& id);

/// An entry of a job's attribute set, null without one. "ID" is the job's id, and "utf8" followed by a key
/// stands for that key.
Json attributeOf(const Job& job, const std::string& key);
/// The value of such an entry, empty without one.
std::string attributeText(const Job& job, const std::string& key);

}  // namespace companion
