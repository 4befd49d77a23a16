// The server's own files, and its logical printers.
#include "Calls.h"

namespace companion
{

namespace
{

namespace fs = std::filesystem;

struct FileSession : Session {
};
struct PrinterSession : Session {
    bool showsHidden = false;
};

LumetraResult download(const char* function, LumetraSessionHandle* session, const char* remote,
                       const char* local, LumetraNBTicket* ticket)
{
    return call<FileSession>(
        function, session, ticket, in(remote, local),
        [](Server& server, FileSession&, const std::string& remote, const std::string& local) {
            copyToCaller(server.serverPath(remote), local);
        });
}

/// The printers that a session lists.
std::vector<std::pair<std::string, const Json*>> printersOf(Server& server, const PrinterSession& session)
{
    std::vector<std::pair<std::string, const Json*>> printers;
    for (const auto& [name, set] : object(server.read("printers.json")).items()) {
        const std::string* hidden = valueOf(member(set, "LP hidden"));
        if (session.showsHidden || !hidden || !equalsIgnoringCase(*hidden, "yes"))
            printers.emplace_back(name, &set);
    }
    return printers;
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult FT_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket)
{
    return openSession<FileSession>(__func__, handle, session, ticket);
}

LumetraResult FT_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<FileSession>(__func__, session, ticket);
}

LumetraResult FT_fileExists(LumetraSessionHandle* session, const char* remote, int* exists,
                            LumetraNBTicket* ticket)
{
    return call<FileSession>(__func__, session, ticket, in(remote),
                             [=](Server& server, FileSession&, const std::string& remote) {
                                 give(exists, int(fs::is_regular_file(server.serverPath(remote))));
                             });
}

LumetraResult FT_getFile(LumetraSessionHandle* session, const char* remote, const char* local,
                         LumetraNBTicket* ticket)
{
    return download(__func__, session, remote, local, ticket);
}

LumetraResult FT_getFileEx(LumetraSessionHandle* session, const char* remote, const char* local, int,
                           LumetraNBTicket* ticket)
{
    return download(__func__, session, remote, local, ticket);
}

LumetraResult FT_putFile(LumetraSessionHandle* session, const char* remote, const char* local,
                         LumetraNBTicket* ticket)
{
    return call<FileSession>(
        __func__, session, ticket, in(remote, local),
        [](Server& server, FileSession&, const std::string& remote, const std::string& local) {
            server.store(local, server.serverPath(remote));
        });
}

LumetraResult FT_delete(LumetraSessionHandle* session, const char* remote, LumetraNBTicket* ticket)
{
    return call<FileSession>(__func__, session, ticket, in(remote),
                             [](Server& server, FileSession&, const std::string& remote) {
                                 const fs::path file = server.serverPath(remote);
                                 if (!fs::is_regular_file(file)) throw Failure{LUMETRA_NOT_FOUND};
                                 fs::remove(file);
                             });
}

LumetraResult FT_rmrfdir(LumetraSessionHandle* session, const char* remote, LumetraNBTicket* ticket)
{
    return call<FileSession>(__func__, session, ticket, in(remote),
                             [](Server& server, FileSession&, const std::string& remote) {
                                 const fs::path folder = server.serverPath(remote);
                                 if (folder == server.serverPath("")) throw Failure{LUMETRA_BAD_ARGUMENT};
                                 if (!fs::is_directory(folder)) throw Failure{LUMETRA_NOT_FOUND};
                                 fs::remove_all(folder);
                             });
}

LumetraResult FT_dirList(LumetraSessionHandle* session, const char* remote, LumetraDirList** list,
                         LumetraNBTicket* ticket)
{
    clear(list);
    return call<FileSession>(
        __func__, session, ticket, in(remote), [=](Server& server, FileSession&, const std::string& remote) {
            const fs::path root = server.serverPath("");
            const fs::path folder = server.serverPath(remote);
            if (folder != root && !fs::is_directory(folder)) throw Failure{LUMETRA_NOT_FOUND};
            std::map<std::string, uint32_t> entries;  // in the order of their names
            if (fs::is_directory(folder))
                for (const auto& entry : fs::directory_iterator(folder)) {
                    if (entry.is_symlink()) continue;
                    const bool isDrive = folder == root && entry.is_directory();
                    entries[entry.path().filename()] = isDrive ? LUMETRA_ENTRY_DRIVE : LUMETRA_ENTRY_OTHER;
                }
            give(list, oneBlock([&](Arena& arena) {
                     auto* record = arena.record<LumetraDirList>();
                     record->entries = arena.array<LumetraDirEntry>(entries.size());
                     for (const auto& [name, flags] : entries)
                         record->entries[record->count++] = {arena.text(name), flags};
                     return record;
                 }));
        });
}

LumetraResult FT_freeDirList(LumetraServerHandle*, LumetraDirList* list, LumetraNBTicket*)
{
    lumetra_free(list);
    return LUMETRA_OK;
}

LumetraResult LP_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket)
{
    return openSession<PrinterSession>(__func__, handle, session, ticket);
}

LumetraResult LP_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<PrinterSession>(__func__, session, ticket);
}

LumetraResult LP_enableHiddenLogicalPrinters(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return call<PrinterSession>(__func__, session, ticket, in(),
                                [](Server&, PrinterSession& session) { session.showsHidden = true; });
}

LumetraResult LP_getNumLogicalPrinters(LumetraSessionHandle* session, int* count, LumetraNBTicket* ticket)
{
    return call<PrinterSession>(
        __func__, session, ticket, in(),
        [=](Server& server, PrinterSession& session) { give(count, printersOf(server, session).size()); });
}

LumetraResult LP_getLogicalPrinterNameList(LumetraSessionHandle* session, char*** names, int* count,
                                           LumetraNBTicket* ticket)
{
    clear(names, count);
    return call<PrinterSession>(
        __func__, session, ticket, in(), [=](Server& server, PrinterSession& session) {
            const auto printers = printersOf(server, session);
            give(names, textList(printers, [](const auto& printer) { return printer.first; }), count,
                 printers.size());
        });
}

LumetraResult LP_getLogicalPrinterAttributesList(LumetraSessionHandle* session, LumetraAttributes*** sets,
                                                 char*** names, int* count, LumetraNBTicket* ticket)
{
    clear(sets, names, count);
    return call<PrinterSession>(
        __func__, session, ticket, in(), [=](Server& server, PrinterSession& session) {
            const auto printers = printersOf(server, session);
            BlockList<LumetraAttributes> found(printers.size());
            for (const auto& [name, set] : printers)
                found.add(setBlock(*set, server.encoding()));
            give(sets, std::move(found), names,
                 textList(printers, [](const auto& printer) { return printer.first; }), count,
                 printers.size());
        });
}

LumetraResult LP_getAttributes(LumetraSessionHandle* session, const char* name, LumetraAttributes** set,
                               LumetraNBTicket* ticket)
{
    clear(set);
    return call<PrinterSession>(
        __func__, session, ticket, in(name), [=](Server& server, PrinterSession&, const std::string& name) {
            give(set, setBlock(require(server.read("printers.json"), name), server.encoding()));
        });
}
}
