#include "CComm_Lumetra.h"
#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"
#include "vrokglobobj.h"

namespace vyx_ap_internal_framework
{
namespace
{
constexpr int kJobsPerCall = 100;

long ListFromJobs(const Codec& codec, LumetraSessionHandle* jobs, TesselMasters& masters)
{
    int total = 0;
    if (const long result = Call(JOBM_getNumJobs, jobs, &total)) return result;

    const char* titleKey = codec.UseUTF8() ? "utf8title" : "title";
    AttributeSet selection;
    selection.Add("is tessel master?", "yes");
    for (const char* key : {"tessel master name", "tessel master number", "ID", titleKey})
        selection.Add(key, std::nullopt);
    TextArray ids(std::vector(kJobsPerCall, std::string(LUMETRA_JOB_ID_SIZE, '\0')));

    for (int start = 0; start < total; start += kJobsPerCall) {
        int count = kJobsPerCall;
        SetList sets(count);
        if (const long result = Call(JOBM_getJobListWithSelectedAttributes, jobs, start, kJobsPerCall,
                                     ids.Pointers(), selection.Get(), sets.Out(), &count))
            return result;
        for (const LumetraAttributes* set : sets) {
            if (!set) continue;
            KeyValues job;
            codec.ConvertToKeyValueSet(job, set->keys, set->values, set->count);
            masters.emplace(StrUtl::GetValue(job, L"ID"),
                            stTJMasterInfo{StrUtl::GetValue(job, L"tessel master name"),
                                           StrUtl::GetValue(job, L"tessel master number"),
                                           StrUtl::GetValue(job, titleKey)});
        }
    }
    return kSuccess;
}

/// The first master among the jobs of one master number.
long AddMasterOfObject(LumetraServerHandle* handle, LumetraSessionHandle* session, const char* category,
                       const char* number, TesselMasters& masters)
{
    TextArray elements(std::vector<std::string>{"Tessel", category, number});
    const LumetraObjPath path{elements.Pointers(), elements.size()};
    Record<LumetraObjJobs, GLOBOBJ_FreeJobsEx2> found;
    const long result = Call(GLOBOBJ_GetJobsEx2, session, &path, found.Out());
    for (int i = 0; found && i < found->count; ++i) {
        const LumetraObjJob& job = found->jobs[i];
        const long isMaster = Call(GLOBOBJ_JobIsMasterEx, handle, job.number);
        if (IsConnectionLost(isMaster)) return isMaster;
        if (isMaster != kSuccess) continue;
        masters.emplace(
            Wide(job.jobId),
            stTJMasterInfo{Wide(job.name), StrFmt::GetTxt(LeadingNumber(Wide(number))), Wide(job.name)});
        break;
    }
    return result;
}

/// A query that fails does not stop the walk; the result is that of the last.
long ListFromObjects(LumetraServerHandle* handle, TesselMasters& masters)
{
    Session session(GLOBOBJ_closeSession);
    long result = Call(GLOBOBJ_openSession, handle, session);
    if (result != kSuccess) return result;
    for (const char* category : {"TJ1", "TJ2"}) {
        TextArray elements(std::vector<std::string>{"Tessel", category});
        const LumetraObjPath path{elements.Pointers(), elements.size()};
        Record<LumetraObjList, GLOBOBJ_FreeList> numbers;
        result = Call(GLOBOBJ_GetObjList, session, &path, numbers.Out());
        for (int i = 0; numbers && i < numbers->count; ++i)
            if (numbers->texts[i])
                result = AddMasterOfObject(handle, session, category, numbers->texts[i], masters);
    }
    return result;
}
}  // namespace

long CComm_Lumetra::BlockGetTesselNames(const String& server, TesselMasters& masters)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        return IsYes(connection.GetFeature(L"FEAT_TJ_PREVIEW_GLOBOBJ_CALL"))
                   ? ListFromObjects(connection.GetHandle(), masters)
                   : ListFromJobs(connection.GetCodec(), jobs, masters);
    });
}

}  // namespace vyx_ap_internal_framework
