// Lets a private sample server grow to the size of a large print shop's. Before anybody connects.
#pragma once

#include "tests/SampleServer.h"

#include <nlohmann/json.hpp>

inline void GrowCatalog(SampleServer& server, int count)
{
    nlohmann::json catalog = nlohmann::json::parse(server.Read("catalog.json"));
    nlohmann::json& entries = catalog["entries"];
    const int samples = static_cast<int>(entries.size());
    for (int n = samples; n < count; ++n) {
        nlohmann::json entry = entries[n % samples];
        // Scattered, so that there is something to sort.
        const std::string name = "Stock " + std::to_string(n * 7919 % count);
        const int family = 100000 + n / samples * 1000 + entry["family"].get<int>();
        catalog["families"][std::to_string(family)] = name;
        entry["family"] = family;
        entry["id"] = 1000 + n;
        entry["name"] = entry["values"]["DescriptiveName"] = name;
        entry["values"]["Publish"] = "1";
        entries.push_back(entry);
    }
    server.Write("catalog.json", catalog.dump());
}

/// Copies of the plain job 101; the result is their ids. On request, every second one is of the office
/// printer.
inline std::vector<std::string> AddPlainJobs(SampleServer& server, int count, bool ofTwoPrinters = false)
{
    nlohmann::json jobs = nlohmann::json::parse(server.Read("jobs.json"));
    std::vector<std::string> ids;
    for (int n = 0; n < count; ++n) {
        const std::string id = ids.emplace_back(std::to_string(1000 + n));
        nlohmann::json& attributes = (jobs[id] = jobs["101"])["attributes"];
        attributes["PQM ID"] = id;
        attributes["title"] = "Job " + id;
        attributes["num copies"] = std::to_string(1 + n % 7);
        if (ofTwoPrinters && n % 2) {
            attributes["device index"] = "1";
            attributes["device name"] = "office";
        }
    }
    server.Write("jobs.json", jobs.dump());
    return ids;
}
