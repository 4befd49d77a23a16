// Every call that a whole session makes to the server fails in turn.

#include "HostFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

namespace
{
using Job = std::map<std::string, std::string>;

/// It has mixed media, whose keys a save has to clear and write again.
constexpr char kJob[] = "102";
constexpr int kRefused = -4;
constexpr int kConnectionLost = -9;
constexpr auto kTimeLimit = std::chrono::seconds(15);

/// A new server and a host with empty folders, so that each run makes the same calls.
class Visit : public HostTest
{
public:
    using HostTest::server;

    /// Connect, open, change, save, end. True when the host was told that the job is saved.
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
        const long outcome = Open(session, Jobs({L"102"}));
        EXPECT_EQ(outcome == 0, status == JPW_STATUS_OK) << "the user did not cancel";
        JPW2EndServerSession(session);
        return outcome == 0;
    }

private:
    void TestBody() override {}
};

struct Recording {
    Job before, after;
    /// How often each function is called.
    std::map<std::string, int> calls;
};

Recording Record()
{
    Visit visit;
    Recording recording;
    recording.before = visit.server.JobAttributes(kJob);
    const std::filesystem::path log = visit.server.Local("calls");
    setenv("VROK_CALL_LOG", log.c_str(), 1);
    EXPECT_TRUE(visit.Run());
    unsetenv("VROK_CALL_LOG");
    recording.after = visit.server.JobAttributes(kJob);

    std::istringstream lines(ReadFile(log));
    for (std::string function; std::getline(lines, function);)
        recording.calls[function]++;
    return recording;
}

/// Of a call that is repeated for each entry of a list, the first ones and the last stand for all.
std::set<int> Occurrences(int count)
{
    return {0, std::min(1, count - 1), count - 1};
}

using ServerFaults = testing::TestWithParam<int>;
}  // namespace

TEST_P(ServerFaults, TheJobIsTheOldOneOrTheNewOneAndTheHostKnowsWhich)
{
    const Recording good = Record();
    ASSERT_EQ(good.after.at("num copies"), "7");
    ASSERT_TRUE(good.calls.count("JOBM_setJobAttributes"));

    int failures = 0;
    for (const auto& [function, count] : good.calls) {
        for (const int skip : Occurrences(count)) {
            SCOPED_TRACE(function + ", call " + std::to_string(skip + 1) + " of " + std::to_string(count));
            Visit visit;
            visit.server.Fail(function, GetParam(), 1, skip);
            const auto start = std::chrono::steady_clock::now();
            const bool saved = visit.Run();
            EXPECT_LT(std::chrono::steady_clock::now() - start, kTimeLimit);

            // A connection may go after the server has taken the job: then the host hears of a failure.
            const Job job = visit.server.JobAttributes(kJob);
            if (saved || job != good.before) {
                Job strange, missing;
                std::set_difference(job.begin(), job.end(), good.after.begin(), good.after.end(),
                                    std::inserter(strange, strange.end()));
                std::set_difference(good.after.begin(), good.after.end(), job.begin(), job.end(),
                                    std::inserter(missing, missing.end()));
                EXPECT_EQ(strange, missing) << (saved ? "reported as saved" : "reported as failed");
            }
            failures += !saved;
        }
    }
    EXPECT_GT(failures, 0) << "no fault has met its call";
}

INSTANTIATE_TEST_SUITE_P(EachCall, ServerFaults, testing::Values(kRefused, kConnectionLost),
                         [](const auto& info) {
                             return info.param == kRefused ? "Refused" : "ConnectionLost";
                         });
