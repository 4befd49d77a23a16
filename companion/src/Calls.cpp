#include "Calls.h"

#include <cstdlib>
#include <cstring>
#include <fstream>
#include <thread>

namespace companion
{

namespace
{

using std::chrono::milliseconds;
using std::chrono::seconds;

constexpr Codes kCodes = {LUMETRA_BAD_ARGUMENT,  LUMETRA_BAD_HANDLE, LUMETRA_BAD_ARGUMENT,
                          LUMETRA_NO_CONNECTION, LUMETRA_TIMEOUT,    LUMETRA_DATA};
constexpr Codes kColorCodes = {COLR_PARAMERR, COLR_INVALID_HANDLE, COLR_INVALID_HANDLE,
                               COLR_CALLERR,  COLR_CALLERR,        COLR_MISCERR};

constexpr int kDefaultTimeout = 30;

/// What stands between a call and its answer.
struct Course {
    milliseconds delay{0};
    std::optional<LumetraResult> result;  // in place of the work's
    bool timesOut = false;
};

/// Tells whoever writes faults which calls there are to meet one.
void logCall(const char* function)
{
    const char* file = std::getenv("VROK_CALL_LOG");
    if (file && *file) std::ofstream(file, std::ios::app) << function << '\n';
}

Course courseOf(const Trip& trip)
{
    logCall(trip.function);
    auto fault = nextEnvironmentFault(trip.function);
    if (!fault && trip.server) {
        std::lock_guard lock(trip.server->mutex);
        trip.server->notice();
        fault = trip.server->nextFault(trip.function);
    }
    if (!fault) return {};
    const milliseconds patience = seconds(trip.timeout > 0 ? trip.timeout : kDefaultTimeout);
    if (fault->delay.count() < 0 || fault->delay > patience)
        return {patience, codesOf(trip.function).timeout, true};
    return {fault->delay, fault->result, false};
}

/// Callers treat these results as a server that can no longer be reached. In the color services the same
/// numbers mean other things.
bool losesConnection(const char* function, const Course& course, LumetraResult result)
{
    if (&codesOf(function) == &kColorCodes) return course.timesOut;
    return result == LUMETRA_NO_CONNECTION || result == LUMETRA_TIMEOUT;
}

}  // namespace

const Codes& codesOf(const char* function)
{
    for (const char* family : {"COLR_", "ICCM_", "DSET_"})
        if (std::strncmp(function, family, std::strlen(family)) == 0) return kColorCodes;
    return kCodes;
}

Found find(const char* function, const LumetraServerHandle* handle)
{
    auto connection = connections().find(handle);
    if (!connection) return {nullptr, nullptr, codesOf(function).badHandle};
    return {std::move(connection), nullptr, LUMETRA_OK};
}

Found find(const char* function, const LumetraSessionHandle* record, bool (*fits)(const Session&))
{
    const Codes& codes = codesOf(function);
    if (!record) return {nullptr, nullptr, codes.badArgument};
    if (!record->connection) return {nullptr, nullptr, codes.noSession};
    Found found = find(function, record->connection);
    if (found.result) return found;
    found.session = connections().findSession(*found.connection, record->number);
    if (!found.session || !fits(*found.session)) found.result = codes.noSession;
    return found;
}

LumetraResult guarded(const char* function, const std::function<LumetraResult()>& run)
{
    try {
        return run();
    } catch (const Failure& failure) {
        return failure.result;
    } catch (...) {
        return codesOf(function).data;
    }
}

LumetraResult travel(const Trip& trip, const std::function<LumetraResult()>& work)
{
    if (trip.connection && trip.connection->lost) return codesOf(trip.function).lost;
    if (trip.ticket) endOperation(*trip.ticket);

    const Course course = courseOf(trip);
    const auto answer = [function = trip.function, server = trip.server, connection = trip.connection, course,
                         work] {
        if (connection && !connection->stands()) return codesOf(function).lost;
        const LumetraResult result = course.result ? *course.result : guarded(function, [&] {
            std::unique_lock<std::mutex> lock;
            if (server) lock = std::unique_lock(server->mutex);
            if (server && course.delay.count()) server->notice();
            try {
                return work();
            } catch (const BadValue& error) {
                if (server) server->report(error);
                throw;
            }
        });
        if (connection && losesConnection(function, course, result)) lose(connection);
        return result;
    };

    if (!trip.ticket) {
        if (course.delay.count()) std::this_thread::sleep_for(course.delay);
        return answer();
    }

    // Nobody asks how a subscription gets on, so one that is to succeed late begins at once and stays silent.
    const bool waits = course.delay.count() && !(trip.subscription && !course.result);
    if (trip.subscription) trip.subscription->start += waits ? milliseconds(0) : course.delay;

    // The ticket is complete before the work starts: a first callback may already end its subscription by it.
    const uint64_t number = trip.subscription ? trip.subscription->number : newOperationNumber();
    *trip.ticket = {number, 1};
    if (waits) {
        const auto isPointless = [connection = trip.connection] {
            return connection && !connection->stands();
        };
        addOperation(number, {course.delay, isPointless, answer});
        return LUMETRA_OK;
    }
    const LumetraResult result = answer();
    if (result || !trip.subscription) finish(*trip.ticket, result);
    return LUMETRA_OK;
}

LumetraResult closeSession(const char* function, LumetraSessionHandle* record, LumetraNBTicket* ticket,
                           bool (*fits)(const Session&), const std::function<void(Server&, Session&)>& work)
{
    const Found found = find(function, record, fits);
    if (found.session) connections().removeSession(*found.connection, record->number);
    if (record) *record = {};
    return callWith(function, found, ticket, in(), [work](const Found& found) {
        if (work) work(*found.connection->server, *found.session);
    });
}

}  // namespace companion
