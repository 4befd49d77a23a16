#include "CComm_Lumetra.h"
#include "jp/platform/User.h"

namespace vyx_ap_internal_framework
{
namespace
{
/// Runs `start(session, ticket)` to its end, in a file session of its own.
template <class Start>
long Transfer(CServerTicket& connection, Start start)
{
    Session files(FT_closeSession);
    if (const long result = Call(FT_openSession, connection.GetHandle(), files))
        return LossOr(result, kNotImplemented);
    Ticket ticket;
    const long result = start(files, ticket);
    return result != kSuccess ? result : ticket.Wait();
}

long SendJob(LumetraServerHandle* handle, const std::string& file, const String& name, const String& queue,
             String& job)
{
    Session session(DL_closeSession);
    char id[LUMETRA_NEW_JOB_ID_SIZE] = {};
    Ticket ticket;
    long result = Call(DL_openSession, handle, Utf8(queue).c_str(), Utf8(name).c_str(),
                       Utf8(platform::UserName()).c_str(), session);
    if (result == kSuccess) result = Call(DL_getJobID, session, id);
    if (result == kSuccess) result = DL_writeFile(session, file.c_str(), ticket);
    if (result == kSuccess) result = ticket.Wait();
    // Only the close makes the job.
    if (result == kSuccess) result = session.Close();
    if (result == kSuccess) job = Wide(id);
    return result;
}
}  // namespace

long CComm_Lumetra::BlockDownloadJob(const String& server, const String& file, const String& name,
                                     const String& queue, String& job)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return LossOr(SendJob(connection.GetHandle(), Utf8(file), name, queue, job), kJobCallFailed);
    });
}

long CComm_Lumetra::BlockCopyFile(const String& server, const String& from, const String& to, bool upload)
{
    const std::string remote = Utf8(upload ? to : from), local = Utf8(upload ? from : to);
    return WithConnection(server, [&](CServerTicket& connection) {
        return Transfer(connection, [&](Session& files, Ticket& ticket) {
            return (upload ? FT_putFile : FT_getFile)(files, remote.c_str(), local.c_str(), ticket);
        });
    });
}

long CComm_Lumetra::BlockDeleteFile(const String& server, const String& path)
{
    const std::string remote = Utf8(path);
    return WithConnection(server, [&](CServerTicket& connection) {
        return Transfer(connection, [&](Session& files, Ticket& ticket) {
            return FT_delete(files, remote.c_str(), ticket);
        });
    });
}

}  // namespace vyx_ap_internal_framework
