// A real server object on a private copy of the sample server, with the jobs that a test chooses.
//
//     SampleJobs sample;                                  // a SampleServer too: patch it before connecting
//     JPServer& server = sample.Connect();
//     sample.AddJobs({"101", "102"});
//     auto session = sample.Open();                       // or let a window do it
//     ... change settings, session->SaveJobs() ...
//     EXPECT_TRUE(sample.Send());
//     EXPECT_EQ(sample.JobAttribute("101", "QZDuplex"), "TopTop");
//
// Sessions end before this does. Link `sample_jobs`.
#pragma once

#include "TestLibraryServices.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "tests/SampleServer.h"

struct SampleLogin {
    CTRL_SCOPE scope = SCOPE_APPLICATION;
    std::string user = "admin";
    std::string locale = "en";
    /// The file of a host that brings its own printer description.
    std::string description = {};
};

class SampleJobs : public SampleServer
{
public:
    /// Ends as the library ends a session, and frees the slot.
    using Session = std::unique_ptr<JPUISession, std::function<void(JPUISession*)>>;

    explicit SampleJobs(std::string address = "sample");
    ~SampleJobs();

    /// In place of the connection before. Throws when that fails.
    JPServer& Connect(const SampleLogin& login = {});
    JPServer& GetServer() { return *m_server; }
    const SDMFuncList& GetTable() const { return m_table; }

    /// As a host gets it, with the passwords that the server keeps out of its files. Connects if need be.
    KeyValues FetchJob(const std::string& id);
    /// As they stand on the server now. After a session they begin a new list.
    void AddJobs(const std::vector<std::string>& ids);
    void AddJob(const KeyValues& attributes);

    /// The jobs added last in a prepared session without a window, in the first free slot.
    Session Open(JPUIScope scope = JP_SCOPE_APPLICATION);
    Session Open(const std::vector<std::string>& ids, JPUIScope scope = JP_SCOPE_APPLICATION);

    /// What the host reads of a job.
    KeyValues GetOutgoing(int job = 0) const;
    /// Sends every job to the server.
    bool Send();

    TestLibraryServices services;

private:
    void Disconnect();

    SDMFuncList m_table = {};
    void* m_connection = nullptr;
    std::unique_ptr<JPServer> m_server;
};
