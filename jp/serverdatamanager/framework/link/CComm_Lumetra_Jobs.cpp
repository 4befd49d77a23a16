#include "CComm_Lumetra.h"
#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"
#include "vrokvyxm.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr int kSetPropertiesTimeout = 180;
constexpr size_t kPairsPerCall = 1500;

long ReadAttribute(LumetraSessionHandle* jobs, const Codec& codec, const std::string& job,
                   const std::string& key, String& value)
{
    Text text;
    const long result = Call(JOBM_getJobAttribute, jobs, job.c_str(), key.c_str(), text.Out());
    if (text) value = codec.ConvertValue_ToUnicode(key.c_str(), text.Get());
    return result;
}

long AddDocumentSize(CServerTicket& connection, const std::string& job, KeyValues& attributes)
{
    int count = 0;
    TextList keys(count), values(count);
    const long result =
        Call(VYXM_getJobPreparse, connection.GetHandle(), job.c_str(), keys.Out(), values.Out(), &count);
    for (int i = 0; i < keys.size(); ++i) {
        if (Narrow(keys[i]) != "*PageSize") continue;
        StrUtl::SetOrAppend(attributes, {L"document size", connection.GetCodec().Decode(values[i])});
        break;
    }
    return result;
}
}  // namespace

long CComm_Lumetra::BlockSetJobProperties(const String& server, const String& job, const KeyValues& settings)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        std::vector<std::string> keys, values;
        long result = connection.GetCodec().ConvertFromKeyValueSet(settings, keys, values);
        if (result != kSuccess) return result;

        const TimeoutGuard timeout(connection, kSetPropertiesTimeout);
        size_t next = 0;
        do {
            AttributeSet slice;
            for (const size_t end = std::min(next + kPairsPerCall, keys.size()); next < end; ++next)
                slice.Add(keys[next], values[next].empty() ? std::nullopt : std::optional(values[next]));
            result = Call(JOBM_setJobAttributes, jobs, Utf8(job).c_str(), slice.Get());
        } while (result == kSuccess && next < keys.size());
        return result;
    });
}

long CComm_Lumetra::BlockSetJobAttributes(const String& server, const String& job,
                                          const KeyValues& attributes)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) -> long {
        std::vector<std::string> keys, values;
        if (const long result = connection.GetCodec().ConvertFromKeyValueSet(attributes, keys, values))
            return result;
        AttributeSet set;
        for (size_t i = 0; i < keys.size(); ++i)
            set.Add(keys[i], values[i]);
        return Call(JOBM_setJobAttributes, jobs, Utf8(job).c_str(), set.Get());
    });
}

long CComm_Lumetra::BlockGetJobAttribute(const String& server, const String& job, const String& key,
                                         String& value)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        const Codec& codec = connection.GetCodec();
        const long result = ReadAttribute(jobs, codec, Utf8(job), Utf8(key), value);
        const bool hasTwin = key.CompareNoCase(L"title") == 0 || key.CompareNoCase(L"username") == 0;
        if (result != kSuccess || !hasTwin || !codec.UseUTF8()) return result;
        return OnlyLoss(ReadAttribute(jobs, codec, Utf8(job), "utf8" + Utf8(key), value));
    });
}

long CComm_Lumetra::BlockGetJobAttributes(const String& server, const String& job, KeyValues& attributes)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        ReceivedSet set;
        const long result = Call(JOBM_getJobAttributes, jobs, Utf8(job).c_str(), set.Out());
        if (set) connection.GetCodec().ConvertToKeyValueSet(attributes, set->keys, set->values, set->count);
        const long loss = OnlyLoss(AddDocumentSize(connection, Utf8(job), attributes));
        return result != kSuccess ? result : loss;
    });
}

long CComm_Lumetra::BlockRemoveMixedMediaAttributes(const String& server, const String& job)
{
    KeyValues attributes, emptied;
    if (const long result = BlockGetJobAttributes(server, job, attributes)) return result;
    for (const KeyValue& attribute : attributes)
        if (IsMixedMediaKey(Utf8(attribute.key))) emptied.emplace_back(attribute.key);
    return emptied.empty() ? kSuccess : BlockSetJobAttributes(server, job, emptied);
}

long CComm_Lumetra::BlockGetJobList(const String& server, Strings& jobs)
{
    return WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* session) -> long {
        int count = 0;
        const long result = Call(JOBM_getNumJobs, session, &count);
        if (result != kSuccess || count <= 0) return result;

        TextArray buffers(std::vector(count, std::string(LUMETRA_JOB_ID_SIZE, '\0')));
        char** ids = buffers.Pointers();
        if (const long failure = Call(JOBM_getJobList, session, 0, buffers.size(), ids, &count))
            return failure;
        for (int i = 0; i < std::min(count, buffers.size()); ++i)
            jobs.push_back(Wide(ids[i]));
        return kSuccess;
    });
}

long CComm_Lumetra::BlockUnarchiveJob(const String& server, const String& job, String& newJob)
{
    return WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* jobs) {
        Text id;
        const long result = Call(JOBM_unarchiveJob, jobs, Utf8(job).c_str(), id.Out());
        if (id) newJob = Wide(id.Get());
        return result;
    });
}

long CComm_Lumetra::BlockPerformPressQueueJobAction(const String& server, const String& job, bool first,
                                                    bool second)
{
    return WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* jobs) {
        return Call(JOBM_recallAndRerip, jobs, Utf8(job).c_str(), first, second);
    });
}

long CComm_Lumetra::BlockPerformJobsAction(const String& server, const Strings& jobs, enumJobAction action)
{
    return WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* session) {
        TextArray ids(jobs);
        return Call(JOBM_performAction, session, ids.Pointers(), ids.size(), LumetraJobAction{action, 0});
    });
}

}  // namespace vyx_ap_internal_framework
