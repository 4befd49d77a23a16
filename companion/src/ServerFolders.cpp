#include "ServerFolders.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <dlfcn.h>
#include <fcntl.h>
#include <link.h>
#include <pwd.h>
#include <set>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace companion
{

namespace fs = std::filesystem;

namespace
{

constexpr mode_t kFolderMode = 0700;
constexpr mode_t kFileMode = 0600;
constexpr auto kLockPatience = std::chrono::seconds(30);
constexpr auto kSyncInterval = std::chrono::seconds(1);
constexpr const char* kStamp = ".stamp";
constexpr const char* kJobs = "jobs.json";
constexpr const char* kShippedJobs = ".jobs.json";  // as they came, to tell which are shipped anew
constexpr int kMaxDepth = 1000;                     // of data, which is copied by recursion

/// An open file; every failure to read or write it is a DataError.
class File
{
public:
    explicit File(int descriptor) : m_descriptor(descriptor)
    {
        if (descriptor < 0) throw DataError("a file cannot be opened");
    }
    /// A pipe in the file's place fails, or reads as empty; nobody waits for its other end.
    File(const fs::path& path, int flags)
        : File(open(path.c_str(), flags | O_NONBLOCK | O_CLOEXEC, kFileMode))
    {
    }
    File(const File&) = delete;
    ~File() { close(m_descriptor); }

    int descriptor() const { return m_descriptor; }

    struct stat status() const
    {
        struct stat status;
        if (fstat(m_descriptor, &status)) throw DataError("a file cannot be read");
        return status;
    }

    /// Fills the buffer as far as the file goes.
    size_t read(char* buffer, size_t size) const
    {
        size_t filled = 0;
        while (filled < size) {
            const ssize_t count = ::read(m_descriptor, buffer + filled, size - filled);
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) throw DataError("a file cannot be read");
            if (count == 0) break;
            filled += size_t(count);
        }
        return filled;
    }

    void write(const char* data, size_t size) const
    {
        while (size) {
            const ssize_t count = ::write(m_descriptor, data, size);
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) throw DataError("a file cannot be written");
            data += count;
            size -= size_t(count);
        }
    }

    void copyFrom(const File& source) const
    {
        std::vector<char> buffer(1 << 16);
        while (const size_t count = source.read(buffer.data(), buffer.size()))
            write(buffer.data(), count);
    }

private:
    int m_descriptor;
};

/// A regular file. Anything else could keep the reader waiting for ever.
File openToCopy(const fs::path& path)
{
    const int descriptor = open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    if (descriptor < 0) throw Failure{LUMETRA_NOT_FOUND};
    struct stat status;
    if (fstat(descriptor, &status) || !S_ISREG(status.st_mode)) {
        close(descriptor);
        throw Failure{LUMETRA_NOT_FOUND};
    }
    return File(descriptor);
}

void moveInPlace(const fs::path& from, const fs::path& to)
{
    if (std::rename(from.c_str(), to.c_str())) throw DataError("a file cannot be written");
}

/// A file that is written beside its place. One that never gets there, as on a full disk, leaves nothing
/// behind.
class NewFile : public File
{
public:
    explicit NewFile(const fs::path& temporary)
        : File(temporary, O_WRONLY | O_CREAT | O_TRUNC), m_temporary(temporary)
    {
    }
    NewFile(const fs::path& temporary, int descriptor) : File(descriptor), m_temporary(temporary) {}
    ~NewFile()
    {
        if (!m_temporary.empty()) unlink(m_temporary.c_str());
    }

    void moveTo(const fs::path& target)
    {
        moveInPlace(m_temporary, target);
        m_temporary.clear();
    }

private:
    fs::path m_temporary;
};

int64_t nanoseconds(const timespec& time)
{
    return int64_t(time.tv_sec) * 1'000'000'000 + time.tv_nsec;
}

std::string contentOf(const File& file)
{
    std::string content(size_t(file.status().st_size), '\0');
    content.resize(file.read(content.data(), content.size()));
    return content;
}

/// Keeps other processes from changing the same server; a process that ends releases it.
class FolderLock
{
public:
    explicit FolderLock(const fs::path& folder) : m_file(fs::path(folder) += ".lock", O_RDWR | O_CREAT)
    {
        const auto end = std::chrono::steady_clock::now() + kLockPatience;
        while (flock(m_file.descriptor(), LOCK_EX | LOCK_NB)) {
            if (std::chrono::steady_clock::now() > end) throw DataError("another process keeps the server");
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

private:
    File m_file;
};

/// With the folders above it; false when it was there.
bool makeFolders(const fs::path& folder)
{
    if (fs::is_directory(folder)) return false;
    makeFolders(folder.parent_path());
    if (mkdir(folder.c_str(), kFolderMode) == 0) return true;
    if (errno != EEXIST) throw DataError("a folder cannot be made");
    return false;
}

int32_t checksumOf(const std::string& content)
{
    uint32_t hash = 2166136261u;
    for (const unsigned char byte : content)
        hash = (hash ^ byte) * 16777619u;
    return int32_t(hash & 0x7fffffff);
}

/// By the path of each regular file of a folder, what tells that its content has changed. Times do not: they
/// are others in every copy.
Json stampOf(const fs::path& folder)
{
    Json stamp = Json::object();
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.symlink_status().type() != fs::file_type::regular) continue;
        const std::string content = contentOf(File(entry.path(), O_RDONLY));
        stamp[entry.path().lexically_relative(folder).string()] = {content.size(), checksumOf(content)};
    }
    return stamp;
}

Json readStamp(const fs::path& file)
{
    return fs::exists(file) ? Json::parse(contentOf(File(file, O_RDONLY)), nullptr, false) : Json();
}

/// Regular files and folders; links are left out, since they could lead anywhere.
void copyFolder(const fs::path& from, const fs::path& to)
{
    makeFolders(to);
    for (const auto& entry : fs::directory_iterator(from)) {
        const fs::path target = to / entry.path().filename();
        const auto type = entry.symlink_status().type();
        if (type == fs::file_type::directory) copyFolder(entry.path(), target);
        if (type != fs::file_type::regular) continue;
        File(target, O_WRONLY | O_CREAT | O_EXCL).copyFrom(File(entry.path(), O_RDONLY));
    }
}

/// Writes the jobs of the old copy into the fresh one, but for those that are shipped anew, whose names come
/// back.
std::set<std::string> keepJobs(const fs::path& old, const fs::path& fresh)
{
    const auto read = [](const fs::path& file) {
        return fs::exists(file) ? parseData(file, contentOf(File(file, O_RDONLY))) : Json::object();
    };
    Json jobs = read(fresh / kJobs);
    const Json before = read(old / kShippedJobs);
    const Json saved = read(old / kJobs);
    std::set<std::string> names;
    for (const Json& list : {jobs, saved})
        for (const auto& [name, job] : object(list).items())
            names.insert(name);

    std::set<std::string> renewed;
    for (const std::string& name : names) {
        if (member(before, name) != member(jobs, name))
            renewed.insert(name);
        else if (saved.contains(name))
            jobs[name] = saved[name];
        else
            jobs.erase(name);
    }
    const std::string bytes = jobs.dump(1) + '\n';
    File(fresh / kJobs, O_WRONLY | O_CREAT | O_TRUNC).write(bytes.data(), bytes.size());
    return renewed;
}

/// What a server's copy has beyond the files that were shipped, or instead of them, goes on to its next copy.
/// Each job goes with its own files.
void keepChanges(const fs::path& old, const Json& oldStamp, const fs::path& fresh, const Json& stamp)
{
    if (!oldStamp.is_object()) return;
    const auto sameAsShipped = [&](const fs::path& file) {
        return member(oldStamp, file.string()) == member(stamp, file.string());
    };
    std::set<std::string> renewed;
    if (!sameAsShipped(kJobs)) renewed = keepJobs(old, fresh);
    for (auto entry = fs::recursive_directory_iterator(old); entry != fs::end(entry); ++entry) {
        const fs::path file = entry->path().lexically_relative(old);
        if (file.parent_path() == "files/jobs" && renewed.count(file.filename()))
            entry.disable_recursion_pending();
        if (entry->symlink_status().type() != fs::file_type::regular || !sameAsShipped(file)) continue;
        makeFolders((fresh / file).parent_path());
        File(fresh / file, O_WRONLY | O_CREAT | O_TRUNC).copyFrom(File(entry->path(), O_RDONLY));
    }
}

/// The folder of the library, or of the program that it is linked into.
fs::path ownFolder()
{
    Dl_info info;
    link_map* map = nullptr;
    const auto anyAddress = reinterpret_cast<const void*>(&lumetra_free);
    if (!dladdr1(anyAddress, &info, reinterpret_cast<void**>(&map), RTLD_DL_LINKMAP)) return {};
    const bool isProgram = !map || !*map->l_name;
    return fs::canonical(isProgram ? "/proc/self/exe" : info.dli_fname).parent_path();
}

fs::path serversFolder()
{
    const char* setting = std::getenv("VROK_SERVERS");
    return setting && *setting ? fs::path(setting) : ownFolder() / "vrok-servers";
}

fs::path workFolder()
{
    const char* setting = std::getenv("VROK_WORK");
    if (setting && *setting) return fs::absolute(setting);
    const char* home = std::getenv("HOME");
    if (home && *home) return fs::absolute(home) / ".vrok";
    passwd entry, *found = nullptr;
    char buffer[4096];
    if (getpwuid_r(geteuid(), &entry, buffer, sizeof buffer, &found) || !found)
        throw DataError("no home folder");
    return fs::path(entry.pw_dir) / ".vrok";
}

/// Which folder an address stands for, and what differs on its server.
struct AddressEntry {
    std::string folder;
    Json patch;
};

AddressEntry lookUp(const fs::path& root, const std::string& address)
{
    const fs::path file = root / "addresses.json";
    if (!fs::exists(file)) return {address, nullptr};
    const Json addresses = parseData(file, contentOf(File(file, O_RDONLY)));
    try {
        const Json& entry = member(addresses, address);
        if (entry.is_null()) return {address, nullptr};
        return {text(member(entry, "folder")), object(member(entry, "server"))};
    } catch (const BadValue& error) {
        reportUnreadable(file, *describe(error, addresses));
        throw;
    }
}

uint64_t newRevision()
{
    static std::atomic<uint64_t> last{0};
    return ++last;
}

/// An entry of a data file as it is written there, with its name but without its passwords, which come back.
std::string toText(const std::string& file, const std::string& name, const Json& entry, Secrets& secrets)
{
    Json alone = Json::object();
    alone[name] = entry;
    secrets = Secrets(file, alone);
    const std::string text = alone.dump(1, ' ', false, Json::error_handler_t::replace);
    return text.substr(1, text.size() - 3);  // without "{" and "\n}"
}

std::string stringKey(const std::string& context, const std::string& key)
{
    return context + '\0' + key;
}

}  // namespace

StringTable::StringTable(const Json& contexts)
{
    for (const auto& [context, entries] : object(contexts).items())
        for (const auto& [key, entry] : object(entries).items())
            m_texts[stringKey(context, key)] = text(entry);
}

const std::string* StringTable::find(const std::string& context, const std::string& key) const
{
    const auto found = m_texts.find(stringKey(context, key));
    return found == m_texts.end() ? nullptr : &found->second;
}

void reportUnreadable(const std::string& file, const std::string& reason)
{
    std::fprintf(stderr, "%s: %s\n", file.c_str(), reason.c_str());
}

Json parseData(const std::string& file, const std::string& content)
{
    const auto checkDepth = [](int depth, Json::parse_event_t, Json&) {
        if (depth > kMaxDepth) throw DataError("nested too deeply");
        return true;
    };
    std::string reason;
    try {
        return Json::parse(content, checkDepth);
    } catch (const Json::parse_error& error) {
        reason = "cannot be parsed at byte " + std::to_string(error.byte);
    } catch (const Json::out_of_range&) {
        reason = "holds a number that is too large";
    } catch (const DataError& error) {
        reason = error.what();
    }
    reportUnreadable(file, reason);
    throw DataError(reason);
}

bool isSafeName(const std::string& name)
{
    if (name.empty() || name.size() > 63 || name == "." || name == "..") return false;
    return name.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.-_") ==
           std::string::npos;
}

void copyToCaller(const fs::path& from, const fs::path& local)
{
    const File source = openToCopy(from);
    std::string temporary = local.string() + ".XXXXXX";
    const int descriptor = mkostemp(temporary.data(), O_CLOEXEC);
    NewFile copy(temporary, descriptor);
    copy.copyFrom(source);
    copy.moveTo(local);
}

std::shared_ptr<Server> Server::select(const std::string& address)
{
    if (!isSafeName(address)) return nullptr;
    const fs::path root = serversFolder();
    const AddressEntry entry = lookUp(root, address);
    if (!isSafeName(entry.folder) || !fs::is_regular_file(root / entry.folder / "server.json"))
        return nullptr;

    struct Servers {
        std::mutex mutex;
        std::map<fs::path, std::shared_ptr<Server>> byFolder;
    };
    static Servers& servers = *new Servers;  // never destroyed: calls may come until the process ends
    const fs::path folder = workFolder() / address;
    std::shared_ptr<Server> server;
    {
        std::lock_guard lock(servers.mutex);
        auto& known = servers.byFolder[folder];
        if (!known) known = std::make_shared<Server>(address, folder);
        server = known;
    }
    std::lock_guard lock(server->mutex);
    if (server->connections == 0) server->prepare(root / entry.folder, entry.patch);
    return server;
}

Server::Server(std::string address, fs::path folder)
    : address(std::move(address)),
      m_folder(std::move(folder)),
      m_watch({m_folder, m_folder / "strings", m_folder.parent_path()})
{
}

void Server::prepare(const fs::path& source, const Json& patch)
{
    if (patch != m_patch) m_documents.erase("server.json");
    m_patch = patch;

    makeFolders(m_folder.parent_path());
    const FolderLock lock(m_folder);
    const Json stamp = stampOf(source);
    const Json oldStamp = readStamp(m_folder / kStamp);
    if (oldStamp == stamp) return;

    // "~" is in no address, so these are no other server's folders.
    const fs::path fresh = fs::path(m_folder) += "~new";
    const fs::path old = fs::path(m_folder) += "~old";
    fs::remove_all(fresh);
    fs::remove_all(old);
    copyFolder(source, fresh);
    keepChanges(m_folder, oldStamp, fresh, stamp);
    if (fs::exists(source / kJobs))
        File(fresh / kShippedJobs, O_WRONLY | O_CREAT | O_TRUNC).copyFrom(File(source / kJobs, O_RDONLY));
    const std::string bytes = stamp.dump();
    File(fresh / kStamp, O_WRONLY | O_CREAT | O_TRUNC).write(bytes.data(), bytes.size());
    if (fs::exists(m_folder)) moveInPlace(m_folder, old);
    moveInPlace(fresh, m_folder);
    fs::remove_all(old);
    m_documents.clear();
    m_secrets.clear();
}

Server::Document& Server::load(const std::string& file)
{
    Document& document = m_documents[file];
    if (!document.revision || document.seenChanges != m_changes) {
        struct stat status;
        Signature now;
        if (stat((m_folder / file).c_str(), &status) == 0)
            now = {status.st_size, nanoseconds(status.st_mtim)};
        if (!document.revision || !(document.signature == now)) parse(file, document);
        document.seenChanges = m_changes;
    }
    if (document.unreadable) throw DataError("a data file cannot be read");
    return document;
}

void Server::parse(const std::string& file, Document& document)
{
    document = Document();
    document.revision = newRevision();
    document.unreadable = true;
    const fs::path path = m_folder / file;
    std::string content;
    if (fs::exists(path)) {
        const File source(path, O_RDONLY);
        const auto status = source.status();
        document.signature = {status.st_size, nanoseconds(status.st_mtim)};
        content = contentOf(source);
        document.content = parseData(path, content);
    } else if (file == "server.json") {
        throw DataError("no server.json");
    }
    if (file == "server.json" && !m_patch.is_null()) document.content.merge_patch(m_patch);
    for (const auto& [name, secrets] : m_secrets[file])
        secrets.restore(document.content);
    document.unreadable = false;
}

int32_t Server::checksum(const std::string& file)
{
    const fs::path path = m_folder / file;
    return derive(m_checksums[file], file, [&](const Json&) {
        return checksumOf(fs::exists(path) ? contentOf(File(path, O_RDONLY)) : std::string());
    });
}

void Server::change(const std::string& file, const std::vector<std::string>& names,
                    const std::function<void(Json&)>& edit)
{
    const FolderLock lock(m_folder);
    m_documents[file].seenChanges = 0;  // look at the file itself before writing over it
    Document& document = load(file);
    if (object(document.content).is_null()) document.content = Json::object();
    Json entries = Json::object();
    for (const std::string& name : names)
        if (document.content.contains(name)) entries[name] = document.content[name];
    try {
        edit(entries);
    } catch (const BadValue& error) {
        report(error, file, entries);
        throw;
    }

    // Hundreds of jobs are often saved one after the other, so those beside it are not made into text again.
    auto texts = document.texts;
    std::map<std::string, Secrets> secrets;
    const auto renew = [&](const Json& changed) {
        for (const auto& [name, entry] : changed.items())
            texts[name] = toText(file, name, entry, secrets[name]);
    };
    if (texts.empty()) renew(document.content);
    renew(entries);
    for (const std::string& name : names) {
        if (entries.contains(name)) continue;
        texts.erase(name);
        secrets[name] = Secrets();
    }
    std::string bytes;
    for (const auto& [name, text] : texts)
        bytes += (bytes.empty() ? '{' : ',') + text;
    document.signature = write(file, bytes.empty() ? "{}\n" : bytes + "\n}\n", document.signature);

    for (const std::string& name : names)
        if (!entries.contains(name)) document.content.erase(name);
    for (auto& [name, entry] : entries.items())
        document.content[name] = std::move(entry);
    if (document.texts.empty()) m_secrets[file].clear();  // all are in the new ones
    document.texts = std::move(texts);
    document.revision = newRevision();
    for (auto& [name, ofEntry] : secrets)
        m_secrets[file][name] = std::move(ofEntry);
}

Server::Signature Server::write(const std::string& file, const std::string& bytes, const Signature& former)
{
    const fs::path path = m_folder / file;
    NewFile target(fs::path(path) += ".new");
    target.write(bytes.data(), bytes.size());
    Signature signature{int64_t(bytes.size()), nanoseconds(target.status().st_mtim)};
    if (signature.modified <= former.modified) {
        // Two changes within one tick of the clock: other processes know a change by its time.
        signature.modified = former.modified + 1;
        const timespec time{time_t(signature.modified / 1'000'000'000),
                            long(signature.modified % 1'000'000'000)};
        const timespec times[] = {time, time};
        if (futimens(target.descriptor(), times)) throw DataError("a file cannot be written");
    }
    // No process that ends takes a change with it. Only a power cut could, and the disk is slow: when many
    // jobs are saved in a row, it is waited for once in a while.
    if (const auto now = std::chrono::steady_clock::now(); now - m_lastSync > kSyncInterval) {
        if (fsync(target.descriptor())) throw DataError("a file cannot be written");
        m_lastSync = now;
    }
    target.moveTo(path);
    return signature;
}

void Server::report(const BadValue& error)
{
    for (auto& [file, document] : m_documents)
        report(error, file, document.content);
}

void Server::report(const BadValue& error, const std::string& file, const Json& copy)
{
    Document& document = m_documents[file];
    if (document.reported) return;
    const auto description = describe(error, copy);
    if (!description) return;
    reportUnreadable(m_folder / file, *description);
    document.reported = true;
}

template <class T, class Make>
T& Server::derive(Derived<T>& derived, const std::string& file, const Make& make)
{
    const Document& document = load(file);
    if (derived.revision != document.revision) {
        derived.value = make(document.content);
        derived.revision = document.revision;
    }
    return derived.value;
}

const ValueEncoding& Server::encoding()
{
    return derive(m_encoding, "server.json", [](const Json& facts) {
        const Json& name = member(facts, "encoding");
        if (name.is_null()) return ValueEncoding();
        if (!isEncoding(text(name))) throw BadValue(name, "no known encoding");
        return ValueEncoding(text(name), texts(member(facts, "utf8_keys")));
    });
}

std::string Server::feature(const std::string& name)
{
    return text(member(member(facts(), "features"), name));
}

std::optional<Fault> Server::nextFault(const std::string& function)
{
    const std::string file = "faults.json";
    try {
        return derive(m_faults, file, [&](const Json& list) { return FaultList(list, m_folder / file); })
            .next(function);
    } catch (const DataError&) {
        return std::nullopt;  // reported when it was read
    }
}

bool Server::hasLocale(const std::string& locale)
{
    return isSafeName(locale) && fs::is_regular_file(m_folder / "strings" / (locale + ".json"));
}

const StringTable& Server::strings(const std::string& locale)
{
    static const StringTable& kNone = *new StringTable;  // threads may outlast the static objects
    if (!isSafeName(locale)) return kNone;
    return derive(m_strings[locale], "strings/" + locale + ".json",
                  [](const Json& contexts) { return StringTable(contexts); });
}

const Json* Server::media(int id)
{
    const auto& entries = derive(m_media, "catalog.json", [](const Json& catalog) {
        std::unordered_map<int, const Json*> byId;
        for (const Json& entry : list(member(catalog, "entries")))
            byId.emplace(number<int>(member(entry, "id")), &entry);
        return byId;
    });
    const auto found = entries.find(id);
    return found == entries.end() ? nullptr : found->second;
}

fs::path Server::dataPath(const std::string& path) const
{
    if (path.find('\0') != std::string::npos) throw Failure{LUMETRA_BAD_ARGUMENT};
    fs::path result = m_folder;
    for (const fs::path& piece : fs::path(path)) {
        if (piece.empty() || piece == "." || piece == "/") continue;
        if (piece == "..") throw Failure{LUMETRA_BAD_ARGUMENT};
        result /= piece;
        if (fs::is_symlink(fs::symlink_status(result))) throw Failure{LUMETRA_BAD_ARGUMENT};
    }
    return result;
}

bool Server::makeFolder(const fs::path& folder)
{
    return makeFolders(folder);
}

void Server::store(const fs::path& local, const fs::path& target)
{
    const FolderLock lock(m_folder);
    copyIn(local, target);
}

std::string Server::storeNumbered(const fs::path& local, const std::string& folder)
{
    const FolderLock lock(m_folder);
    const fs::path parent = dataPath(folder);
    int number = 1;
    while (fs::exists(parent / std::to_string(number)))
        ++number;
    copyIn(local, parent / std::to_string(number));
    return std::to_string(number);
}

void Server::copyIn(const fs::path& local, const fs::path& target)
{
    const File source = openToCopy(local);
    makeFolders(target.parent_path());
    NewFile copy(m_folder / "incoming.new");
    copy.copyFrom(source);
    copy.moveTo(target);
}

}  // namespace companion
