// A private copy of the sample server for one test: it can be changed, slowed down and made to fail.
//
//     SampleServer server;                                // before the first connect; one at a time
//     server.Patch("server.json", R"({"encoding": "MacRoman"})");
//     server.Fail("JOBM_openSession", -4, 1);
//     ... connect to "sample", "sample-server", "127.0.0.1" or "sample-families" ...
//     EXPECT_EQ(server.JobAttribute("101", "QZDuplex"), "TopTop");
//
// Everything works before and while somebody is connected. Link `sample_server`.
#pragma once

#include "Scratch.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

class SampleServer
{
public:
    /// Each address has its own files; the members below speak of this one.
    explicit SampleServer(std::string address = "sample");
    ~SampleServer();

    const std::string& Address() const { return m_address; }

    // Faults. `function` is a framework function, or the beginning of several and "*". They apply `times`
    // times (0: always) after `skip` calls have passed. Adding one starts the counting of all again.
    void Fail(const std::string& function, int result, int times = 0, int skip = 0);
    /// -1: no answer ever comes, so the call runs into the connection's time-out.
    void Delay(const std::string& function, int milliseconds, int times = 0, int skip = 0);
    void ClearFaults();

    // Events.
    /// One entry of events.json: `{"kind": "utility", "name": "x"}`.
    void SendEvent(const std::string& json);
    void SendDeviceEvent(int type, const std::string& text, int device = 0);
    /// Every connection that is open is lost, within a moment.
    void LoseConnections();

    // The server's files, by their path in its folder: "jobs.json", "files/jobs/101/page-1.jpg".
    std::filesystem::path Path(const std::string& file) const;
    std::string Read(const std::string& file) const;
    void Write(const std::string& file, const std::string& content);
    /// A JSON merge patch: members replace those of the file, null removes one.
    void Patch(const std::string& file, const std::string& json);
    /// Replaces or adds one value, also inside lists: `Set("devices.json", "/0/messages/0", "\"Jam\"")`.
    void Set(const std::string& file, const std::string& pointer, const std::string& json);
    /// A text as it is, anything else as JSON; none when there is no such value.
    std::optional<std::string> Get(const std::string& file, const std::string& pointer) const;

    /// Makes it a server with an 8-bit encoding, such as "MacRoman", that knows the UTF-8 keys of its level.
    void UseEncoding(const std::string& encoding, int utf8Level = 7);
    /// Its press asks for enciphered passwords. The keys are members of its dictionary, in JSON.
    void RequireCipher(const std::string& algorithm, const std::string& keys);
    /// From now on this user needs this password.
    void AddUser(const std::string& name, const std::string& password);

    // Jobs as they stand on the server, in UTF-8.
    bool HasJob(const std::string& job) const;
    std::map<std::string, std::string> JobAttributes(const std::string& job) const;
    /// Empty when the job lacks it.
    std::string JobAttribute(const std::string& job, const std::string& key) const;

    /// A path in a local folder that goes with the server, for downloads and uploads.
    std::filesystem::path Local(const std::string& name) const { return m_scratch.path / "local" / name; }

private:
    void Append(const std::string& file, const std::string& json);

    Scratch m_scratch;
    std::string m_address;
};

/// The whole content of a file; empty when there is none.
std::string ReadFile(const std::filesystem::path& file);

/// Waits until the condition holds; false when it still does not after that many seconds.
bool Eventually(const std::function<bool()>& condition, int seconds = 10);
