// The two queues and the publisher, without a server.
#include "jp/serverdatamanager/framework/requests/EventQueue.h"
#include "jp/serverdatamanager/framework/requests/RequestQueue.h"
#include "jp/serverdatamanager/framework/requests/ThreadCounter.h"
#include "tests/SampleServer.h"
#include "tests/jp/core/PrintString.h"

#include <future>
#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace
{
/// Its steps call `step`; between them it waits until `ready` says so.
std::shared_ptr<CUserRequest> Steps(int count, std::function<long()> step = {},
                                    std::function<bool()> ready = {})
{
    auto request = std::make_shared<CUserRequest>();
    request->m_strDataSource = L"server";
    // The lambdas capture by value because they run on the queue's thread, long after this
    // function has returned.
    request->m_pTransaction = [=](CUserRequest& self) {
        self.m_nState = kRequestRunning;
        // The progress is complete before the last step has run. A slow step thus leaves a time in
        // which the end is visible but the result is not.
        if (++self.m_nStep == count) self.m_nProgress = CUserRequest::kComplete;
        return step ? step() : kSuccess;
    };
    request->m_pCheckProgress = [=](CUserRequest& self) {
        // Once the request is being cancelled its step no longer completes, so the queue has to
        // end the request by itself.
        self.m_nStepProgress =
            self.m_nState != kRequestCancelling && (!ready || ready()) ? CUserRequest::kComplete : 0;
        return kSuccess;
    };
    // Nothing to work out, since the transaction sets the overall progress itself.
    request->m_pCalcProgress = [](CUserRequest&) { return kSuccess; };
    return request;
}

// As `ready` it keeps a request of two or more steps waiting after its first one until something
// cancels it.
bool Never()
{
    return false;
}
}  // namespace

TEST(RequestQueue, StepsFollowEachOtherWithoutAPause)
{
    CRequestQueue queue;
    const auto start = std::chrono::steady_clock::now();
    // A pause of only 1 ms between steps would add up to 5 s and miss the limit of 3 s.
    const auto request = Steps(5000);
    EXPECT_EQ(queue.Wait(queue.Add(request)), 0);
    EXPECT_EQ(request->m_nStep, 5000);
    EXPECT_LT(std::chrono::steady_clock::now() - start, 3s);
}

TEST(RequestQueue, AWaitingRequestIsPolledEverMoreRarely)
{
    std::atomic<int> polls{0};
    const auto start = std::chrono::steady_clock::now();
    CRequestQueue queue;
    // The condition counts the poll and is false each time, so the request stays at its first
    // step. The counter is declared before the queue so that it outlives the polling.
    const long id = queue.Add(Steps(2, {}, [&] { return ++polls < 0; }));
    std::this_thread::sleep_for(300ms);
    const int seen = polls;
    // Over 300 ms this allows fewer than 60 polls, so a steady poll every 5 ms or faster would
    // fail.
    EXPECT_LT(seen, (std::chrono::steady_clock::now() - start) / 5ms);
    EXPECT_TRUE(Eventually([&] { return queue.GetProgress(id) == 1; }));
}

TEST(RequestQueue, AFailureIsNeverToldAsSuccess)
{
    CRequestQueue queue;
    // The progress is at its end for a while before the step has its result.
    const auto slowFailure = [] {
        std::this_thread::sleep_for(20ms);
        return -9L;
    };
    EXPECT_EQ(queue.Wait(queue.Add(Steps(1, slowFailure))), -9);

    const long id = queue.Add(Steps(1, slowFailure));
    long progress = 0;
    // The loop would also end at 100. If the queue told the finished progress before the step had
    // its result, the check below would see 100 instead of -9.
    while (progress >= 0 && progress < 100)
        progress = queue.GetProgress(id);
    EXPECT_EQ(progress, -9);
    // Telling the final result removes the request, so a second question no longer finds it.
    EXPECT_EQ(queue.GetProgress(id), kRequestNotFound);

    // The thrown value is an int and not a std::exception, so the queue has to catch everything to
    // turn it into a code.
    EXPECT_EQ(queue.Wait(queue.Add(Steps(1, []() -> long { throw 1; }))), kLumetraException);
    EXPECT_EQ(queue.Wait(queue.Add(std::make_shared<CUserRequest>())), kNoFunctors);
    // Four requests came before, including the one without functors. That one was given a number
    // too, and its error came from Wait, not from Add.
    EXPECT_EQ(queue.Add(Steps(1)), 5);
}

TEST(RequestQueue, ACancelledRequestReleasesWhatItHolds)
{
    CRequestQueue queue;
    const auto request = Steps(2, {}, Never);
    struct Action : CDataAction {
        std::shared_ptr<int> held = std::make_shared<int>();
    };
    auto action = std::make_unique<Action>();
    // The test keeps the request itself alive, so the pointer can only expire if the queue lets go
    // of the action inside it.
    const std::weak_ptr<int> held = action->held;
    request->m_pAction = std::move(action);

    const long id = queue.Add(request);
    EXPECT_EQ(queue.Cancel(id), 0);
    // A cancelled request is unknown to callers at once, even if the queue is still clearing it
    // away.
    EXPECT_EQ(queue.Cancel(id), kRequestNotFound);
    EXPECT_TRUE(Eventually([&] { return held.expired(); }));
    EXPECT_EQ(request->m_nResult, kRequestCancelled);
}

TEST(RequestQueue, RequestsInTurnWaitForEachOtherButForNobodyElse)
{
    CRequestQueue queue;
    RequestOptions inTurn;
    inTurn.turn = RequestOptions::kConnections;
    std::atomic<bool> open{false};
    // The first request holds the turn for "server" until open is set, so the second must not
    // begin. A request for another source, or one without a turn, must pass both.
    queue.Add(Steps(2, {}, [&] { return open.load(); }), inTurn);
    const long second = queue.Add(Steps(1), inTurn);
    const auto elsewhere = Steps(3);
    elsewhere->m_strDataSource = L"other";

    EXPECT_EQ(queue.Wait(queue.Add(elsewhere, inTurn)), 0);
    EXPECT_EQ(queue.Wait(queue.Add(Steps(3))), 0);
    EXPECT_EQ(queue.GetProgress(second), 0);
    open = true;
    EXPECT_EQ(queue.Wait(second), 0);
}

TEST(RequestQueue, ThoseWithPriorityAreSteppedFirst)
{
    std::promise<void> begun;
    std::promise<void> allQueued;
    std::string order;
    const auto note = [&](char name) {
        return [&order, name] {
            order += name;
            return kSuccess;
        };
    };
    CRequestQueue queue;
    queue.Add(Steps(1, [&] {
        // The first step tells that the queue's thread is busy and then blocks it. Otherwise 'c'
        // could run before the two with priority had been added.
        begun.set_value();
        allQueued.get_future().wait();
        return kSuccess;
    }));
    begun.get_future().wait();
    const long last = queue.Add(Steps(1, note('c')));
    for (const char name : {'a', 'b'}) {
        const auto request = Steps(1, note(name));
        request->m_bPriority = true;
        queue.Add(request);
    }
    allQueued.set_value();
    EXPECT_EQ(queue.Wait(last), 0);
    // 'c' was added first but has no priority, so it comes last, while 'a' and 'b' keep their
    // order among themselves. Waiting for 'c' is enough, as it is the last to write.
    EXPECT_EQ(order, "abc");
}

TEST(RequestQueue, ShutDownCancelsAllButThoseThatMustRun)
{
    RequestOptions mustRun;
    mustRun.mustRun = true;
    const auto endless = Steps(2, {}, Never),
               important = Steps(3, {}, [polls = 0]() mutable { return ++polls > 5; });
    {
        CRequestQueue queue;
        queue.Add(endless);
        queue.Add(important, mustRun);
    }
    EXPECT_EQ(endless->m_nResult, kRequestCancelled);
    EXPECT_EQ(important->m_nResult, 0);
    EXPECT_EQ(important->m_nStep, 3);
}

TEST(RequestQueue, ShutDownWaitsNotForever)
{
    RequestOptions mustRun;
    mustRun.mustRun = true;
    const auto endless = Steps(2, {}, Never);
    const auto start = std::chrono::steady_clock::now();
    {
        // The request must run but never can, so the destructor has to give up on it after a while
        // and cancel it.
        CRequestQueue queue;
        queue.Add(endless, mustRun);
    }
    EXPECT_LT(std::chrono::steady_clock::now() - start, 20s);
    EXPECT_EQ(endless->m_nResult, kRequestCancelled);
}

TEST(Publisher, DeliversByExactTypeToThoseWhoAreStillThere)
{
    CPublisher publisher;
    std::vector<int> heard;
    // Captured by reference, because the number is known only after the callback that uses it has
    // been added.
    long third = 0;
    publisher.AddSubscriber(kSubscriptionJobs, [&](const CEvent&) { heard.push_back(0); });
    publisher.AddSubscriber(kSubscriptionJobsActive, [&](const CEvent&) {
        heard.push_back(1);
        // Removes a later subscriber in the middle of a delivery and then throws. The delivery
        // must skip the removed one and still reach the one between them, hence 1 and 2.
        // Subscriber 0 listens to another type.
        publisher.RemoveSubscriber(third);
        throw 1;
    });
    publisher.AddSubscriber(kSubscriptionJobsActive, [&](const CEvent&) { heard.push_back(2); });
    third = publisher.AddSubscriber(kSubscriptionJobsActive, [&](const CEvent&) { heard.push_back(3); });

    publisher.PublishUpdate({kSubscriptionJobsActive, L"server"});
    EXPECT_THAT(heard, ElementsAre(1, 2));
    EXPECT_EQ(publisher.RemoveSubscriber(third), kSubscriberNotFound);
    EXPECT_EQ(publisher.AddSubscriber(kSubscriptionJobs, nullptr), kNullCallback);

    // Three subscribers are left: 0, 1 and 2. The call names them and also removes them, so the
    // second call has nothing to tell.
    EXPECT_THAT(publisher.ExitProc(),
                ElementsAre(L"kSubscriptionJobs: Application failed to call Unsubscribe before exiting",
                            testing::_, testing::_));
    EXPECT_TRUE(publisher.ExitProc().empty());
}

TEST(ThreadCounter, WaitsForThreadsThatNobodyJoins)
{
    CMgrAPThreads threads;
    // Counted before the thread starts. If the thread counted itself, the wait could find zero and
    // return too early.
    threads.IncreaseThreadCounter();
    // The exit signal is not yet set, so the thread cannot have finished and the wait must run
    // out.
    EXPECT_FALSE(threads.WaitForThreadsToExit(10ms));
    std::thread([&] {
        while (!threads.IsExiting())
            std::this_thread::yield();
        threads.DecreaseThreadCounter();
    }).detach();
    threads.SetExitSignal();
    EXPECT_TRUE(threads.WaitForThreadsToExit());
}

TEST(EventQueue, DropsAnEventThatRepeatsAWaitingOne)
{
    CPublisher publisher;
    std::promise<void> allQueued, allHeard;
    Strings heard;
    // Holds up the delivery until all events are queued, so that the repeats meet one that is
    // still waiting. The future can be taken only once, so this event is sent once.
    publisher.AddSubscriber(kSubscriptionLog, [&](const CEvent&) { allQueued.get_future().wait(); });
    publisher.AddSubscriber(kSubscriptionJobs, [&](const CEvent& event) {
        heard.push_back(event.GetSourceID() + event.GetSubjectID());
    });
    publisher.AddSubscriber(kSubscriptionLogJobs, [&](const CEvent&) { allHeard.set_value(); });

    CEventQueue queue(publisher);
    queue.Add({kSubscriptionLog, L"a"});
    queue.Add({kSubscriptionJobs, L"a", L"1"});
    // Dropped although its last field differs: type, source and subject decide. The next two stay,
    // as one has another subject and the other a source in a different case.
    queue.Add({kSubscriptionJobs, L"a", L"1", kSubscriptionJobsActive});
    queue.Add({kSubscriptionJobs, L"a", L"2"});
    queue.Add({kSubscriptionJobs, L"A", L"1"});
    queue.Add({kSubscriptionLogJobs, L"a"});
    allQueued.set_value();
    // The closing event comes after all the others, so heard is complete and no longer written to
    // when it is read.
    allHeard.get_future().wait();
    EXPECT_THAT(heard, ElementsAre(L"a1", L"a2", L"A1"));
}

TEST(EventQueue, GathersWhatComesWithinItsInterval)
{
    CPublisher publisher;
    std::atomic<int> heard = 0;
    publisher.AddSubscriber(kSubscriptionJobs, [&](const CEvent&) { ++heard; });
    CEventQueue queue(publisher);
    queue.SetInterval(200ms);
    queue.Add({kSubscriptionJobs, L"a"});
    ASSERT_TRUE(Eventually([&] { return heard == 1; })) << "nobody waits for the first";
    // The twenty events fall within the 200 ms after the first delivery and repeat each other, so
    // one delivery stands for them all and the total is 2.
    for (int i = 0; i < 20; ++i)
        queue.Add({kSubscriptionJobs, L"a"});
    ASSERT_TRUE(Eventually([&] { return heard > 1; }));
    EXPECT_EQ(heard, 2);
}
