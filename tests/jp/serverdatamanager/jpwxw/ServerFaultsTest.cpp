// Every call that a whole session makes to the server fails in turn.

#include "HostFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

namespace
{
using Job = std::map<std::string, std::string>;

/// Each is saved for itself. The second has mixed media, whose keys a save has to clear and write
/// again.
const std::vector<std::string> kJobs = {"101", "102"};
constexpr int kRefused = -4;
constexpr int kConnectionLost = -9;
constexpr auto kTimeLimit = std::chrono::seconds(15);

/// A new server and a host with empty folders, so that each run makes the same calls.
class Visit : public HostTest
{
public:
    using HostTest::server;

    std::vector<Job> ReadJobs() const
    {
        std::vector<Job> jobs;
        for (const std::string& job : kJobs)
            jobs.push_back(server.JobAttributes(job));
        return jobs;
    }

    /// Connect, open, change, save, end. True when the host was told that the jobs are saved.
    bool Run()
    {
        window.user = [](JPUISession& ui) {
            QZControlInfo& model = ui.GetModel();
            EXPECT_EQ(model.SetControlSetting(Key::NumCopies, L"7"), kOk);
            EXPECT_EQ(model.SetControlSetting(Key::QZColorMode, L"Grayscale"), kOk);
            return true;
        };
        void* session = nullptr;
        if (JPW2BeginServerSession(Connection().c_str(), &session, nullptr, nullptr) != 0) return false;
        const long outcome = Open(session, Jobs({L"101", L"102"}));
        EXPECT_EQ(outcome == 0, status == JPW_STATUS_OK) << "the user did not cancel";
        JPW2EndServerSession(session);
        return outcome == 0;
    }

private:
    void TestBody() override {}
};

struct Recording {
    std::vector<Job> before, after;
    /// How often each function is called.
    std::map<std::string, int> calls;
};

Recording Record()
{
    Visit visit;
    Recording recording;
    recording.before = visit.ReadJobs();
    const std::filesystem::path log = visit.server.Local("calls");
    setenv("VROK_CALL_LOG", log.c_str(), 1);
    EXPECT_TRUE(visit.Run());
    unsetenv("VROK_CALL_LOG");
    recording.after = visit.ReadJobs();

    std::istringstream lines(ReadFile(log));
    for (std::string function; std::getline(lines, function);)
        recording.calls[function]++;
    return recording;
}

struct Call {
    std::string function;
    /// How many calls of that function come before it.
    int earlier;
};

/// All of them, over a thousand. Only the optimized build has the time for that; in the others, unless
/// JP_EVERY_CALL is set, the first two calls of a function and its last stand for the rest.
std::vector<Call> CallsToFail(const Recording& recording)
{
#ifdef NDEBUG
    const bool all = true;
#else
    const bool all = std::getenv("JP_EVERY_CALL");
#endif
    std::vector<Call> calls;
    for (const auto& [function, count] : recording.calls)
        for (int earlier = 0; earlier < count; earlier++)
            if (all || earlier < 2 || earlier == count - 1) calls.push_back({function, earlier});
    return calls;
}

/// One line for each setting that only one of the two has so.
std::string Difference(const Job& one, const Job& other)
{
    std::vector<std::pair<std::string, std::string>> settings;
    std::set_symmetric_difference(one.begin(), one.end(), other.begin(), other.end(),
                                  std::back_inserter(settings), std::less<decltype(settings)::value_type>());
    std::string text;
    for (const auto& [key, value] : settings)
        text += key + " = " + value + "\n";
    return text;
}

/// The calls are dealt out to this many tests for each kind of fault, so that these can run side by side.
constexpr int kShares = 4;

/// The fault's result, and the share.
using ServerFaults = testing::TestWithParam<std::tuple<int, int>>;
}  // namespace

TEST_P(ServerFaults, EachJobIsTheOldOneOrTheNewOneAndTheHostKnowsWhich)
{
    const auto [fault, share] = GetParam();
    const Recording good = Record();
    for (const Job& job : good.after)
        ASSERT_EQ(job.at("num copies"), "7");
    ASSERT_TRUE(good.calls.count("JOBM_setJobAttributes"));

    const std::vector<Call> calls = CallsToFail(good);
    int failures = 0;
    for (size_t i = share; i < calls.size(); i += kShares) {
        const auto& [function, earlier] = calls[i];
        SCOPED_TRACE(function + ", call " + std::to_string(earlier + 1));
        Visit visit;
        visit.server.Fail(function, fault, 1, earlier);
        const auto start = std::chrono::steady_clock::now();
        const bool saved = visit.Run();
        EXPECT_LT(std::chrono::steady_clock::now() - start, kTimeLimit);

        // A connection may go after the server has taken a job: then the host hears of a failure.
        const std::vector<Job> jobs = visit.ReadJobs();
        for (size_t job = 0; job < kJobs.size(); ++job) {
            if (!saved && jobs[job] == good.before[job]) continue;
            EXPECT_EQ(Difference(jobs[job], good.after[job]), "")
                << kJobs[job] << (saved ? " reported as saved" : " reported as failed");
        }
        failures += !saved;
    }
    EXPECT_GT(failures, 0) << "no fault has met its call";
}

INSTANTIATE_TEST_SUITE_P(EachCall, ServerFaults,
                         testing::Combine(testing::Values(kRefused, kConnectionLost),
                                          testing::Range(0, kShares)),
                         [](const auto& info) {
                             return (std::get<0>(info.param) == kRefused ? "Refused" : "ConnectionLost") +
                                    std::to_string(std::get<1>(info.param));
                         });
