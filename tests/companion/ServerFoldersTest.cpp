// Working copies: what lasts, what never leaves them, and what survives a process that ends at once.
#include "../FullDisk.h"
#include "TestServer.h"

#include <csignal>
#include <cstdlib>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <sys/wait.h>
#include <unistd.h>

namespace
{

namespace fs = std::filesystem;

// Checks a server that answers from a working copy of shipped files, by calling its C interface
// and comparing the answers with what lies on disk. The tests change the shipped source or the
// copy directly, call the interface again, and expect the new state, an error code, or a report on
// stderr. The static helpers open a connection of their own for each call, so a value they set and
// later read has outlived the handle that set it. Other tests hold one handle open throughout, to
// see that it follows changes made behind its back. Two tests fork, because lost updates and
// sudden death need real processes.
class ServerFolders : public testing::Test
{
protected:
    // Returns the result code, 0 on success. The session is declared after the connection, so it
    // is destroyed first; keep that order, as the session was opened on that handle.
    static LumetraResult set(const char* job, const char* key, const char* value)
    {
        Connected handle;
        Opened session(handle, JOBM_openSession, JOBM_closeSession);
        return JOBM_setJobAttributes(session, job, Set{{key, value}}, nullptr);
    }
    // Drops the result code: a failed call leaves value null or unset by the server, and the tests
    // judge by the text alone. An attribute that is gone reads as "(none)".
    static std::string get(const char* job, const char* key)
    {
        Connected handle;
        Opened session(handle, JOBM_openSession, JOBM_closeSession);
        char* value = nullptr;
        JOBM_getJobAttribute(session, job, key, &value, nullptr);
        return take(value);
    }
    // Joins contents without file names, in whatever order the directory yields them. That suits a
    // before-and-after comparison of one folder or a search for a word, not a comparison of two
    // folders.
    std::string allFiles(const fs::path& folder)
    {
        std::string content;
        for (const auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) content += read(entry.path());
        return content;
    }

    // GoogleTest builds a new fixture for each test, so each one starts with its own server and no
    // test sees the changes of another.
    TestServer server;
};

TEST_F(ServerFolders, ChangesLastWhateverElseIsShipped)
{
    // Taken before the first change, so that the comparison below proves a change goes to the copy
    // and leaves the shipped files as they were.
    const std::string shipped = allFiles(server.source());
    EXPECT_EQ(0, set("7", "Notes1", "kept"));
    EXPECT_EQ("kept", get("7", "Notes1"));
    EXPECT_EQ(shipped, allFiles(server.source()));
    // Exact equality, not a minimum: the folder must be 0700 and the file 0600, so group and
    // others get nothing.
    EXPECT_EQ(fs::perms::owner_all, fs::status(server.copy()).permissions());
    EXPECT_EQ(fs::perms::owner_read | fs::perms::owner_write,
              fs::status(server.copy("jobs.json")).permissions());

    // As an installation leaves it.
    for (const auto& entry : fs::recursive_directory_iterator(server.source()))
        fs::last_write_time(entry, fs::file_time_type::clock::now() - std::chrono::hours(1));
    EXPECT_EQ("kept", get("7", "Notes1"));

    // One file that exists just in the copy, and one shipped file with new content. The next get()
    // is the sole server call before the copy is read, so connecting and reading must be enough to
    // bring "[]" over.
    write(server.copy("files/spool/mine"), "mine");
    write(server.source("devices.json"), "[]");
    EXPECT_EQ("kept", get("7", "Notes1"));
    EXPECT_EQ("[]", read(server.copy("devices.json")));
    EXPECT_EQ("mine", read(server.copy("files/spool/mine")));

    // Alters one job in the shipped jobs.json. operator[] creates what is missing on the way, so
    // the same call can change a job or add one.
    const auto shipJob = [&](const char* name, const char* title) {
        auto jobs = nlohmann::ordered_json::parse(read(server.source("jobs.json")));
        jobs[name]["attributes"]["title"] = title;
        write(server.source("jobs.json"), jobs.dump());
    };
    // Belongs to job 7 while other jobs are shipped anew, so both the picture and Notes1 must
    // stay. Updates go job by job, not by the whole jobs.json.
    write(server.copy("files/jobs/7/1.jpg"), "my picture");
    shipJob("master", "New");
    shipJob("8", "Eight");
    EXPECT_EQ("New", get("master", "title"));
    EXPECT_EQ("Eight", get("8", "title"));
    EXPECT_EQ("kept", get("7", "Notes1"));
    EXPECT_EQ("my picture", read(server.copy("files/jobs/7/1.jpg")));

    // Now job 7 itself is shipped anew: its edits and its picture give way to the shipped ones,
    // while the spool file, which belongs to no job, stays.
    shipJob("7", "Seven");
    EXPECT_EQ("(none)", get("7", "Notes1"));
    EXPECT_EQ("picture", read(server.copy("files/jobs/7/1.jpg")));
    EXPECT_EQ("mine", read(server.copy("files/spool/mine")));
}

TEST_F(ServerFolders, EditsOfTheCopyShowAtOnce)
{
    Connected handle;
    // Packs a whole answer into one text: result, colon, then each kind followed by its message.
    // Two messages give "0:76Jam77Open door"; a failure leaves count at 0, so only "-2:" remains.
    const auto events = [&](int device) {
        int* kinds = nullptr;
        char** texts = nullptr;
        int count = 0;
        const auto result = DEV_getCurrentEvents2(handle, device, &kinds, &texts, &count, 0, nullptr);
        std::string shown = std::to_string(result) + ":";
        for (int i = 0; i < count; ++i)
            shown += std::to_string(kinds[i]) + texts[i];
        lumetra_free(kinds);
        take(texts, count);
        return shown;
    };
    EXPECT_EQ("0:76Ready", events(0));
    write(server.copy("devices.json"), R"([{"messages": ["Jam", "Open door"]}])");
    EXPECT_EQ("0:76Jam77Open door", events(0));
    // The list has one entry, so index 1 is past its end.
    EXPECT_EQ("-2:", events(1));

    testing::internal::CaptureStderr();
    // The text is 12 bytes long, so byte 13 in the report means the input ended too early. The
    // report gives the place but must not quote the content.
    write(server.copy("devices.json"), R"([{"secret": )");
    EXPECT_EQ("-4:", events(0));
    // Asked twice on purpose: both calls fail, yet the captured output must hold a single line.
    EXPECT_EQ("-4:", events(0));
    const std::string report = testing::internal::GetCapturedStderr();
    EXPECT_EQ(server.copy("devices.json").string() + ": cannot be parsed at byte 13\n", report);
    fs::remove(server.copy("devices.json"));
    EXPECT_EQ("-2:", events(0)) << "a missing file counts as empty";

    const fs::path folder = server.copy().parent_path();
    // Replaces first the folder and then its parent while the handle stays open. A server that
    // held on to the old directory would keep answering from the one moved aside.
    for (const fs::path& replaced : {folder, folder.parent_path()}) {
        SCOPED_TRACE(replaced);
        write(server.copy("devices.json"), "[]");
        EXPECT_EQ("-2:", events(0));
        // Works on a temporary copy of the path, and += appends without a separator, so the result
        // is a sibling of the folder rather than something inside it.
        const fs::path aside = fs::path(replaced) += "~aside";
        fs::rename(replaced, aside);
        fs::copy(aside, replaced, fs::copy_options::recursive);
        EXPECT_EQ("-2:", events(0));
        write(server.copy("devices.json"), R"([{"messages": ["Ready"]}])");
        EXPECT_EQ("0:76Ready", events(0)) << "in a folder that took the place of the former one";
    }
}

TEST_F(ServerFolders, AChangeOfAJobKeepsWhatIsEditedByHandMeanwhile)
{
    EXPECT_EQ(0, set("7", "Notes1", "first"));
    auto jobs = nlohmann::ordered_json::parse(read(server.copy("jobs.json")));
    jobs["master"]["attributes"]["title"] = "By hand";
    // Contradicts the "first" that the server wrote itself. The next set() must start from the
    // file as it is now; starting from remembered data would bring "first" back.
    jobs["7"]["attributes"]["Notes1"] = "By hand";
    write(server.copy("jobs.json"), jobs.dump());
    EXPECT_EQ(0, set("7", "Notes2", "second"));
    jobs["7"]["attributes"]["Notes2"] = "second";
    // ordered_json compares the order of keys too, so the change must add Notes2 at the end and
    // leave everything else in place.
    EXPECT_EQ(jobs, nlohmann::ordered_json::parse(read(server.copy("jobs.json"))));
}

TEST_F(ServerFolders, ABadValueIsReportedOnceWithItsPlace)
{
    Connected handle;
    // The sessions are opened while all files are still good. The cases below leave their bad
    // files behind, so opening later could fail for the wrong reason.
    Opened jobs(handle, JOBM_openSession, JOBM_closeSession);
    Opened attributes(handle, ATTR_openSession, ATTR_closeSession);
    Opened resources(handle, RESMAN_openSession, RESMAN_closeSession);
    // Writes the bad content, calls twice and expects two errors but one report. The exact
    // comparison also shows that bad files left by earlier cases are not reported again.
    const auto expect = [&](const std::string& report, const char* file, const std::string& content,
                            const auto& call) {
        // Cut to 60 characters because one case below is 400,000 characters long.
        SCOPED_TRACE(content.substr(0, 60));
        write(server.copy(file), content);
        testing::internal::CaptureStderr();
        EXPECT_EQ(LUMETRA_DATA, call());
        EXPECT_EQ(LUMETRA_DATA, call());
        EXPECT_EQ(server.copy(file).string() + ": " + report + '\n', testing::internal::GetCapturedStderr());
    };
    const auto messages = [&] { return DEV_getMessages(handle, 0, nullptr, nullptr, nullptr); };
    expect("/0/messages: not a list", "devices.json", R"([{"messages": "secret"}])", messages);
    const auto values = [&] {
        return ATTR_getAttributeValues(attributes, 0, "a", nullptr, nullptr, nullptr, nullptr);
    };
    // List positions count from 0: "b" is item 0, and the number 1 is item 1, hence the path ends
    // in /1.
    expect("/0/attributes/a/1: not a text", "devices.json", R"([{"attributes": {"a": ["b", 1]}}])", values);

    // Passes null where get() passes &value; the value must be checked even when nobody wants it.
    const auto title = [&] { return JOBM_getJobAttribute(jobs, "7", "title", nullptr, nullptr); };
    expect("/7/attributes/title: not a text", "jobs.json", R"({"7": {"attributes": {"title": 5}}})", title);
    const auto all = [&] { return JOBM_getJobAttributes(jobs, "7", nullptr, nullptr); };
    expect("/7/attributes/a/set/b: not a text", "jobs.json",
           R"({"7": {"attributes": {"a": {"set": {"b": 5}}}}})", all);
    // A change has to read the job first, so bad data must stop it just as it stops a query.
    const auto setTitle = [&] {
        const Set set{{"title", "b"}};
        return JOBM_setJobAttributes(jobs, "7", set, nullptr);
    };
    expect("/7/attributes: not an object", "jobs.json", R"({"7": {"attributes": "secret"}})", setTitle);
    expect("nested too deeply", "jobs.json", std::string(200'000, '[') + std::string(200'000, ']'), setTitle);

    const auto presets = [&] {
        return RESMAN_getResourcesWithSelectedAttributes(resources, "preset", nullptr, nullptr, nullptr,
                                                         nullptr, nullptr);
    };
    expect("/preset/a/settings/b: not a text", "resources.json",
           R"({"preset": {"a": {"settings": {"b": 5}}}})", presets);
    const auto media = [&] { return PCAT_getMIDs(handle, nullptr, nullptr, nullptr, nullptr); };
    // 5000000000 is above 4294967295, the largest unsigned 32-bit number.
    expect("/entries/0/id: out of range", "catalog.json", R"({"entries": [{"id": 5000000000}]})", media);
    const auto trays = [&] { return PCAT_getAllTrayInfo(handle, "en", nullptr, nullptr, nullptr); };
    // 1e999 is valid JSON but beyond a double, which ends near 1.8e308. Parsing itself fails, so
    // there is no path to name.
    expect("holds a number that is too large", "trays.json", "[1e999]", trays);

    const auto features = [&] { return FEAT_getFeatureList(handle, nullptr, nullptr, nullptr, nullptr); };
    expect("/features: not an object", "server.json", R"({"features": ["secret"]})", features);
    const auto encoding = [&] { return LOCL_getDefaultEncoding(handle, nullptr, nullptr); };
    expect("/encoding: no known encoding", "server.json", R"({"encoding": "secret"})", encoding);
}

TEST_F(ServerFolders, NoPathLeavesTheFolder)
{
    write(server.local("outside/secret"), "secret");
    Connected handle;
    Opened session(handle, FT_openSession, FT_closeSession);
    const std::string local = server.local("got");
    // Links placed inside the folder but leading out of it, one to a directory and one to a file.
    // Checking the text of a path for ".." would not catch them.
    fs::create_symlink(server.local("outside"), server.copy("files/link"));
    fs::create_symlink(server.local("outside/secret"), server.copy("files/linked-file"));
    const std::string source = server.local("outside/secret");
    // The third path goes down one level and up two, so it ends outside although it starts inside.
    for (const char* path :
         {"/../server.json", "..", "jobs/../../server.json", "/link/secret", "linked-file"}) {
        EXPECT_EQ(LUMETRA_BAD_ARGUMENT, FT_getFile(session, path, local.c_str(), nullptr)) << path;
        EXPECT_EQ(LUMETRA_BAD_ARGUMENT, FT_putFile(session, path, source.c_str(), nullptr)) << path;
        EXPECT_EQ(LUMETRA_BAD_ARGUMENT, FT_delete(session, path, nullptr)) << path;
        EXPECT_EQ(LUMETRA_BAD_ARGUMENT, FT_rmrfdir(session, path, nullptr)) << path;
    }
    // Other spellings of the root itself: it lies within the folder, but removing it would take
    // everything.
    for (const char* root : {"", "/", "//.", "./"})
        EXPECT_EQ(LUMETRA_BAD_ARGUMENT, FT_rmrfdir(session, root, nullptr)) << root;
    // A refused download must not leave even an empty local file.
    EXPECT_FALSE(fs::exists(local));
    EXPECT_EQ("secret", read(server.local("outside/secret")));

    // The same for the paths of data files.
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, VYXM_getPPDEx(handle, 0, "PPD", "de", local.c_str(), nullptr));
    // A locale name that climbs out counts as an unknown locale, so the code differs from the one
    // for paths.
    LumetraSessionHandle strings = {};
    EXPECT_EQ(LUMETRA_NO_LOCALE, LOCL_openSession(handle, 0, "../strings/en", "", &strings, nullptr));
}

TEST_F(ServerFolders, PasswordsAreNeverWritten)
{
    EXPECT_EQ(0, set("7", "QZUserAuthPwd", "geheim1"));
    // This name contains neither "Pwd" nor "Password", yet its value must stay out of the files as
    // well.
    EXPECT_EQ(0, set("7", "QZLockJobNum", "geheim3"));
    {
        Connected handle;
        Opened session(handle, RESMAN_openSession, RESMAN_closeSession);
        const Set nested{{"Password", "geheim2"}, {"QZDuplex", "True"}};
        // The password sits one level down, in the nested set, so looking at top-level names alone
        // would miss it.
        EXPECT_EQ(0, RESMAN_createResource(session, "preset", "my pwd",
                                           Set{{"jobsettings", nullptr, true, &nested}}, nullptr));
        // Another change in between must neither write the password out nor lose it.
        EXPECT_EQ(0, set("7", "Notes1", "later"));
        LumetraAttributes* settings = nullptr;
        RESMAN_getResourceSettings(session, "preset", "my pwd", &settings, nullptr);
        EXPECT_EQ("jobsettings!=(none){Password=geheim2 QZDuplex=True}", take(settings));
    }
    EXPECT_EQ("geheim1", get("7", "QZUserAuthPwd"));
    const std::string files = allFiles(server.copy());
    // All three values share this beginning, so one search covers them.
    EXPECT_EQ(std::string::npos, files.find("geheim"));
    EXPECT_NE(std::string::npos, files.find("my pwd")) << "a name is no password";
}

/// Runs something in a process of its own.
template <class Run>
pid_t start(const Run& run)
{
    // The parent returns at once with the child's id. The child leaves through _exit, which skips
    // destructors and exit handlers; returning instead would let it tear down the parent's fixture
    // and run the remaining tests a second time.
    const pid_t child = fork();
    if (child) return child;
    run();
    _exit(0);
}

TEST_F(ServerFolders, ChangesOfTwoProcessesDoNotGetLost)
{
    constexpr int kChanges = 40;
    std::vector<pid_t> children;
    // Both children change different jobs in the same jobs.json. Reading, changing and writing
    // back without mutual exclusion would let one overwrite the keys of the other.
    for (const char* job : {"7", "master"})
        children.push_back(start([&] {
            Connected handle;
            Opened session(handle, JOBM_openSession, JOBM_closeSession);
            for (int i = 0; i < kChanges; ++i) {
                const std::string key = "key" + std::to_string(i);
                // A failed expectation in the child would not reach the parent's test result, so
                // failure travels as the exit status.
                if (JOBM_setJobAttributes(session, job, Set{{key, "v"}}, nullptr)) _exit(1);
            }
        }));
    for (const pid_t child : children) {
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_EQ(0, status);
    }
    for (const char* job : {"7", "master"})
        for (int i = 0; i < kChanges; ++i)
            ASSERT_EQ("v", get(job, ("key" + std::to_string(i)).c_str())) << job << i;
}

TEST_F(ServerFolders, WhatWasAnsweredSurvivesAKill)
{
    int pipes[2];
    ASSERT_EQ(0, pipe(pipes));
    const pid_t child = start([&] {
        Connected handle;
        Opened session(handle, JOBM_openSession, JOBM_closeSession);
        for (int i = 1;; ++i) {
            const std::string value = std::to_string(i);
            if (JOBM_setJobAttributes(session, "7", Set{{"counter", value.c_str()}}, nullptr)) _exit(1);
            // Sent after the change has succeeded, so a number in the pipe means that this value
            // was answered.
            if (write(pipes[1], &i, sizeof i) != sizeof i) _exit(1);
        }
    });
    // The child holds its own write end. With the parent's copy still open, the reads below would
    // block forever instead of seeing the end once the child is gone.
    close(pipes[1]);
    int answered = 0, i = 0;
    while (answered < 100 && read(pipes[0], &i, sizeof i) == sizeof i)
        answered = i;
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Collects what the child had sent before it died. If the parent stopped at 100 but the child
    // got to 137, answered becomes 137.
    while (read(pipes[0], &i, sizeof i) == sizeof i)
        answered = i;
    close(pipes[0]);
    EXPECT_GE(answered, 100);
    // One more may have been written without an answer.
    EXPECT_GE(std::atoi(get("7", "counter").c_str()), answered);
    // Whatever the killed process left behind, such as a lock, must not block the next change.
    EXPECT_EQ(0, set("7", "counter", "0")) << "the server can still be changed";
}

TEST_F(ServerFolders, AFullDiskKeepsNothingHalfWritten)
{
    Connected handle;
    Opened session(handle, FT_openSession, FT_closeSession);
    const std::string local = server.local("file");
    write(local, std::string(100000, 'x'));
    // Counts the entries of the copy at all depths, directories included, plus those directly in
    // the local folder, where a download would leave its remains.
    const auto countFiles = [this] {
        return std::distance(fs::recursive_directory_iterator(server.copy()), {}) +
               std::distance(fs::directory_iterator(server.local()), {});
    };
    const auto before = countFiles();
    {
        // Limited to this block, so that the change after it can succeed again. The three calls
        // cover writing into the copy, writing to a local file and changing a job.
        const FullDisk disk(2);
        EXPECT_NE(0, FT_putFile(session, "large", local.c_str(), nullptr));
        EXPECT_NE(0, FT_getFile(session, "readme", server.local("other").c_str(), nullptr));
        EXPECT_NE(0, set("7", "Notes1", "lost"));
    }
    EXPECT_EQ(before, countFiles());
    EXPECT_EQ(0, set("7", "Notes1", "kept"));
}

TEST_F(ServerFolders, AFolderThatCannotBeWrittenIsAnError)
{
    // No folder can be created beneath a regular file, whatever rights the user has. Permission
    // bits would not stop a test that runs as root.
    write(server.local("a file"), "");
    setenv("VROK_WORK", server.local("a file").c_str(), 1);
    LumetraServerHandle record = {};
    EXPECT_EQ(LUMETRA_DATA, VYXM_connect("press", 9, 0, &record, nullptr));
}

}  // namespace
