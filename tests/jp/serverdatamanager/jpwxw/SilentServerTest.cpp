// Sessions that are opened, used and closed while one function of the server never answers.

#include "HostFixture.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "jp/serverdatamanager/qzsdm/api/FuncList.h"
#include "jp/serverdatamanager/qzsdm/api/SDMInternal.h"

#include <future>

using namespace std::chrono_literals;

namespace
{
using Clock = std::chrono::steady_clock;

/// What the headers promise for each session and for the library, and a little for a busy machine.
constexpr auto kQuestionLimit = 0s + 1s;
// Has no allowance of its own, because it is used together with kEndLimit: 10 + 3 = 13 seconds.
constexpr auto kReadLimit = 10s;
constexpr auto kEndLimit = 2s + 1s;
constexpr auto kUnloadLimit = 7s + 1s;

// A fixture that a test can create as a local object, as often as it needs a new server; the empty
// TestBody is there only to make the class concrete.
class LoggedVisit : public HostTest
{
public:
    using HostTest::Begin;
    using HostTest::Connect;
    using HostTest::server;

    // The variable holds for the whole process, so two visits must not overlap. The path can be
    // asked for here because server belongs to the base class, which is already built.
    LoggedVisit() { setenv("VROK_CALL_LOG", Log().c_str(), 1); }
    ~LoggedVisit() override { unsetenv("VROK_CALL_LOG"); }

    std::vector<std::string> Calls() const
    {
        std::vector<std::string> calls;
        std::istringstream lines(ReadFile(Log()));
        for (std::string function; std::getline(lines, function);)
            calls.push_back(function);
        return calls;
    }

    /// On a thread of the host. The action itself is queued.
    std::future<void> Print(void* session) const
    {
        // The session is looked up in the capture, on the calling thread, so the new thread does
        // not search for one that may have ended meanwhile.
        return std::async(std::launch::async, [sdm = HostSessions::Find(session)->GetSDM()] {
            SDMFuncList functions{};
            functions.nVersion = SDM_FUNCLIST_VERSION;
            SDMFillFuncList(sdm, functions);
            functions.PerformJobAction(sdm, L"101", SDM_ACTION_PRINT, false);
        });
    }

private:
    std::filesystem::path Log() const { return server.Local("calls"); }
    void TestBody() override {}
};

/// The functions are dealt out to this many tests, so that these can run side by side.
constexpr int kGroups = 4;

/// The orders in which two sessions come and go.
enum Order { kFirstStands, kFirstStandsAndEndsLast, kBothConnect, kUsed, kOrders };

// Runs once without faults. The log is read after the unload, so that functions called only while
// closing are in it too. The set is sorted and free of duplicates, which gives a function the same
// index in each group as long as the runs call the same functions.
std::set<std::string> FunctionsOfAVisit()
{
    LoggedVisit visit;
    void* session = visit.Connect();
    visit.Print(session).wait();
    JPW2EndServerSession(session);
    JPW2DllUnLoad();
    const std::vector<std::string> calls = visit.Calls();
    return {calls.begin(), calls.end()};
}

/// Keeps the longest time for whoever wants to know it.
struct Longest {
    Clock::duration time{0};
    std::string of;

    void Measure(const std::string& name, Clock::duration limit, const std::function<void()>& end)
    {
        const auto start = Clock::now();
        end();
        const auto passed = Clock::now() - start;
        EXPECT_LT(passed, limit) << name;
        if (passed <= time) return;
        time = passed;
        of = name;
    }
};

/// Only the optimized build has the time for all orders with each function; the others take turns.
std::vector<int> OrdersFor([[maybe_unused]] int function)
{
#ifdef NDEBUG
    return {kFirstStands, kFirstStandsAndEndsLast, kBothConnect, kUsed};
#else
    // Group 1 gets the indices 1, 5, 9 and 13. Divided by 4 they are 0, 1, 2 and 3, so its
    // functions go through all orders. With the bare index % 4 a group would be stuck with one.
    return {function / kGroups % kOrders};
#endif
}

using SilentServer = testing::TestWithParam<int>;
}  // namespace

TEST_P(SilentServer, HoldsUpNobodyWhoEnds)
{
    Longest asking, ending, unloading;
    int index = -1;
    for (const std::string& function : FunctionsOfAVisit()) {
        // The index also counts the functions of other groups; that keeps the shares apart.
        if (++index % kGroups != GetParam()) continue;
        for (const int order : OrdersFor(index)) {
            SCOPED_TRACE(function + ", order " + std::to_string(order));
            LoggedVisit visit;
            void* first = order == kBothConnect ? nullptr : visit.Connect();
            // Calls that first made while connecting are left out of the search below, since they
            // were answered.
            const size_t before = visit.Calls().size();
            visit.server.Delay(function, -1);
            std::future<void> printing;
            // The action starts after the silence does, so that it can run into it.
            if (order == kUsed) printing = visit.Print(first);
            if (order == kBothConnect) first = visit.Begin();
            void* second = visit.Begin();
            const auto isSilent = [&] {
                const std::vector<std::string> calls = visit.Calls();
                return std::find(calls.begin() + before, calls.end(), function) != calls.end();
            };
            const auto isReady = [&] {
                bool ready = false;
                asking.Measure(function, kQuestionLimit, [&] { ready = JPW2ServerReady(second); });
                return ready;
            };
            // Goes on once the function has been called, or once second is ready without it. The
            // result is not checked, as the sessions have to end in time in either case.
            Eventually([&] { return isSilent() || isReady(); }, 2);

            if (order == kFirstStandsAndEndsLast) std::swap(first, second);
            for (void* session : {first, second})
                ending.Measure(function, kEndLimit, [&] { EXPECT_EQ(JPW2EndServerSession(session), 0); });
            // The future's destructor would wait for the thread as well, but unmeasured.
            if (printing.valid()) ending.Measure(function + ", call", kEndLimit, [&] { printing.wait(); });
            unloading.Measure(function, kUnloadLimit, JPW2DllUnLoad);
        }
    }
    for (const auto& [what, longest] :
         {std::pair("asking", asking), std::pair("ending", ending), std::pair("unloading", unloading)})
        std::cout << "longest " << what << ": " << longest.time / 1ms << " ms (" << longest.of << ")\n";
}

INSTANTIATE_TEST_SUITE_P(EachFunction, SilentServer, testing::Range(0, kGroups));

TEST(SilentPrinters, HoldUpTheirFirstReaderBriefly)
{
    LoggedVisit visit;
    void* session = visit.Begin();
    ASSERT_TRUE(Eventually([&] { return JPW2ServerReady(session); }));
    // Set only when the session is ready; otherwise the silence would stop the connect and not the
    // question about the printers.
    visit.server.Delay("*", -1);
    const auto start = Clock::now();
    void* connection = nullptr;
    EXPECT_EQ(JPW2GetLumetraServerHandle(session, &connection), JPW_NO_SESSION);
    EXPECT_LT(Clock::now() - start, kReadLimit + kEndLimit);
}
