// The servers: an address selects a folder of plain files, and every address works on a copy of its folder,
// so that changes last without touching what was shipped.
#pragma once

#include "DataFiles.h"
#include "Faults.h"
#include "FolderWatch.h"
#include "Secrets.h"

#include <atomic>
#include <chrono>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

namespace companion
{

/// One line on the standard error stream: which file cannot be read and why, never its content.
void reportUnreadable(const std::string& file, const std::string& reason);

/// The content of a data file. When it cannot be parsed, that is reported and a DataError.
Json parseData(const std::string& file, const std::string& content);

/// The rule for addresses, folders and job ids: 1 to 63 characters that are safe as a file name.
bool isSafeName(const std::string& name);

/// Copies a file to a path of the caller, which holds the old or the whole new file at any moment. Ends the
/// call with -2 when there is no such file.
void copyToCaller(const std::filesystem::path& from, const std::filesystem::path& local);

/// The display strings of one locale.
class StringTable
{
public:
    StringTable() = default;
    explicit StringTable(const Json& contexts);

    /// Null without one; the context "" holds the texts without a context.
    const std::string* find(const std::string& context, const std::string& key) const;

private:
    std::unordered_map<std::string, std::string> m_texts;
};

class Server
{
public:
    /// The server of an address, its working copy ready; null when there is none.
    static std::shared_ptr<Server> select(const std::string& address);

    Server(std::string address, std::filesystem::path folder);

    const std::string address;
    std::atomic<int> connections{0};

    /// To be held while any of the functions below runs and while what they returned is read.
    std::mutex mutex;

    /// Notices the changes that other programs have made: at the beginning of a call, and after waiting.
    void notice() { m_changes = m_watch.changes(); }

    /// The content of a data file, read again when it changed: that ends what an earlier read of it returned.
    const Json& read(const std::string& file) { return load(file).content; }
    /// Changes with the file's bytes; never negative.
    int32_t checksum(const std::string& file);
    /// Edits these entries of a data file and writes it. The edit gets those that there are, and may add and
    /// remove some; when it throws, nothing is changed.
    void change(const std::string& file, const std::vector<std::string>& names,
                const std::function<void(Json& entries)>& edit);
    /// Says which file holds a bad value and where, at most once until the file changes.
    void report(const BadValue& error);
    /// The same for a value in a copy of this file's content.
    void report(const BadValue& error, const std::string& file, const Json& copy);

    const Json& facts() { return read("server.json"); }
    const ValueEncoding& encoding();
    /// The text of a feature, empty without one.
    std::string feature(const std::string& name);
    std::optional<Fault> nextFault(const std::string& function);

    bool hasLocale(const std::string& locale);
    /// Empty for a locale that the server lacks.
    const StringTable& strings(const std::string& locale);
    /// An entry of the paper catalog; null without one.
    const Json* media(int id);

    /// A path below the server's folder. Ends the call with -1 when it would lead out of it.
    std::filesystem::path dataPath(const std::string& path) const;
    /// A path in the server's own file system, by the same rule.
    std::filesystem::path serverPath(const std::string& path) const { return dataPath("files/" + path); }
    /// Makes a folder at a path from one of the two above; false when it was there.
    bool makeFolder(const std::filesystem::path& folder);
    /// Copies a caller's file to a path from one of the two above. Ends the call with -2 when there is none.
    void store(const std::filesystem::path& local, const std::filesystem::path& target);
    /// Copies it into a folder of the server, under the first free number, which it returns.
    std::string storeNumbered(const std::filesystem::path& local, const std::string& folder);

private:
    struct Signature {
        int64_t size = -1;
        int64_t modified = 0;  // nanoseconds
        bool operator==(const Signature& other) const
        {
            return size == other.size && modified == other.modified;
        }
    };
    struct Document {
        Signature signature;
        uint64_t revision = 0;     // of all contents read by this process, each has its own
        uint64_t seenChanges = 0;  // when the file was last looked at
        bool unreadable = false;
        bool reported = false;  // a bad value within the content
        Json content;
        /// The content's entries as they were written; none when the file has been read since.
        nlohmann::ordered_map<std::string, std::string> texts;
    };
    /// What is made from a data file, and made again when that changed.
    template <class T>
    struct Derived {
        uint64_t revision = 0;
        T value;
    };
    void prepare(const std::filesystem::path& source, const Json& patch);
    void copyIn(const std::filesystem::path& local, const std::filesystem::path& target);
    Signature write(const std::string& file, const std::string& bytes, const Signature& former);
    Document& load(const std::string& file);
    void parse(const std::string& file, Document& document);
    template <class T, class Make>
    T& derive(Derived<T>& derived, const std::string& file, const Make& make);

    const std::filesystem::path m_folder;
    FolderWatch m_watch;
    uint64_t m_changes = 0;
    Json m_patch;  // to server.json
    std::map<std::string, Document> m_documents;
    std::map<std::string, std::map<std::string, Secrets>> m_secrets;  // by file and entry
    std::map<std::string, Derived<int32_t>> m_checksums;
    std::chrono::steady_clock::time_point m_lastSync;
    Derived<ValueEncoding> m_encoding;
    Derived<FaultList> m_faults;
    std::map<std::string, Derived<StringTable>> m_strings;
    Derived<std::unordered_map<int, const Json*>> m_media;
};

}  // namespace companion
