// What the functions answer from a server's files, and what they write there.
#include "TestServer.h"

#include <cstring>
#include <gtest/gtest.h>

namespace
{

namespace fs = std::filesystem;

class ServerData : public testing::Test
{
protected:
    // The result code is dropped, because a string that is not found shows itself as "(none)" in
    // the returned text.
    std::string string(LumetraSessionHandle* session, const char* context, const char* key)
    {
        char* text = nullptr;
        LOCL_getStringWithContext(session, context, key, &text, nullptr);
        return take(text);
    }
    // Gives the whole set as "key=value" pairs in their order, so a comparison checks order and
    // completeness along with the values. A job that does not exist reads "(none)".
    std::string attributes(LumetraSessionHandle* session, const char* job)
    {
        LumetraAttributes* set = nullptr;
        JOBM_getJobAttributes(session, job, &set, nullptr);
        return take(set);
    }

    TestServer server;
};

// ---- Server and devices ----

TEST_F(ServerData, AServerTellsOfItself)
{
    Connected handle;
    LumetraServerInfo* info = nullptr;
    ASSERT_EQ(0, SERVER_getInfo(handle, &info, nullptr));
    EXPECT_STREQ("Press server", info->name);
    EXPECT_STREQ("c", info->texts[2]);
    EXPECT_EQ(4u, info->numbers[3]);
    // Larger than 32 bits can hold, so a value cut short on its way would be noticed.
    EXPECT_EQ(5'000'000'000, info->largeNumbers[0]);
    SERVER_freeInfo(handle, info, nullptr);

    int month = 0, day = 0, year = 0, hour = 0, minute = 0;
    SERVER_getSystemDate(handle, &month, &day, &year, nullptr);
    SERVER_getSystemTime(handle, &hour, &minute, nullptr);
    // The year has two digits, and the month comes first: the server's clock stands at 29 February
    // 2024, 23:59.
    EXPECT_EQ((std::vector<int>{2, 29, 24, 23, 59}), (std::vector<int>{month, day, year, hour, minute}));

    char **names = nullptr, **values = nullptr;
    int count = 0;
    FEAT_getFeatureList(handle, &names, &values, &count, nullptr);
    EXPECT_EQ((Texts{"UTF8_VERSION", "Zeta", "Alpha"}), take(names, count)) << "in the order of the file";
    // Names and values are two arrays that share one count, and each has to be released by itself.
    EXPECT_EQ((Texts{"7", "1", "2"}), take(values, count));
    // The same function that answers for the default server is unsupported on this one.
    Connected old("press-mac");
    EXPECT_EQ(LUMETRA_UNSUPPORTED, FEAT_getFeatureOptions(old, &names, &values, &count, nullptr));
}

TEST_F(ServerData, KeysComeWithTheirOptions)
{
    Connected handle;
    Opened session(handle, ATTR_openSession, ATTR_closeSession);
    LumetraAttrKey** keys = nullptr;
    char** texts = nullptr;
    int count = 0;
    ASSERT_EQ(0, ATTR_getAttributeKeysEx(session, 0, "dynamic", &keys, &texts, &count, nullptr));
    // Asserted and not just expected, because the lines below read both elements. The same goes
    // for the option count of keys[1].
    ASSERT_EQ(2, count);
    EXPECT_STREQ("QZMixedMedia", keys[0]->name);
    EXPECT_STREQ("version", keys[0]->attributes->keys[0]);
    EXPECT_EQ(0, keys[0]->optionCount);
    ASSERT_EQ(2, keys[1]->optionCount);
    EXPECT_EQ(3u, keys[1]->optionFlags[0]);
    EXPECT_STREQ("595 842", keys[1]->options[0]->attributes->values[0]);
    // An option without attributes has a null pointer here, not an empty set, so callers must test
    // it before reading.
    EXPECT_EQ(nullptr, keys[1]->options[1]->attributes);
    // Each key is released with its own function and then the array that held them. The texts are
    // a separate array.
    for (int i = 0; i < count; ++i)
        ATTR_freeKey(nullptr, keys[i], nullptr);
    lumetra_free(keys);
    take(texts, count);

    // The two functions differ for an unknown group: this one succeeds with a count of 0, while
    // ATTR_getAttributeKeys below says LUMETRA_NOT_FOUND.
    EXPECT_EQ(0, ATTR_getAttributeKeysEx(session, 0, "none", &keys, &texts, &count, nullptr));
    EXPECT_EQ(0, count);
    char** names = nullptr;
    EXPECT_EQ(LUMETRA_NOT_FOUND,
              ATTR_getAttributeKeys(session, 0, "none", &names, nullptr, nullptr, &count, nullptr));
    // Here the group exists, but there is no device with the index 9.
    EXPECT_EQ(LUMETRA_NOT_FOUND,
              ATTR_getAttributeKeys(session, 9, "dynamic", &names, nullptr, nullptr, &count, nullptr));
}

TEST_F(ServerData, AttributesHaveFlagWordsAndDefaults)
{
    Connected handle;
    Opened session(handle, ATTR_openSession, ATTR_closeSession);
    char** values = nullptr;
    int* flags = nullptr;
    int count = 0;
    ASSERT_EQ(0, ATTR_getAttributeValues(session, 0, "Colors", &values, &flags, &count, nullptr));
    // The flags form one block of numbers, parallel to the values: "red" has 1, "green" 4 and
    // "blue" 0. They are copied for the comparison before the block is freed.
    EXPECT_EQ((std::vector<int>{1, 4, 0}), std::vector<int>(flags, flags + count));
    EXPECT_EQ((Texts{"red", "green", "blue"}), take(values, count));
    lumetra_free(flags);

    // The unknown key stands in the middle, to show that it keeps its place and does not shift
    // "Title" to the second position.
    const char* keys[] = {"PageSize", "unknown", "Title"};
    EXPECT_EQ(0, ATTR_getMultipleDefaults(session, 0, keys, &values, 3, &count, nullptr));
    EXPECT_EQ((Texts{"A4", "(none)", "Größe"}), take(values, count));
    // Starting at keys + 1 with a length of 1 asks for "unknown" alone. When none of the keys has
    // a default, there is no list at all, and values is set to null instead of keeping its old
    // pointer.
    EXPECT_EQ(0, ATTR_getMultipleDefaults(session, 0, keys + 1, &values, 1, &count, nullptr));
    EXPECT_EQ(0, count);
    EXPECT_EQ(nullptr, values);
}

TEST_F(ServerData, DisplayStringsFollowLocaleContextAndEncoding)
{
    Connected handle;
    LumetraSessionHandle german = {}, refused = {};
    // An unknown locale, an empty one and an unknown encoding are each refused, the last one with
    // its own code although its locale exists.
    EXPECT_EQ(LUMETRA_NO_LOCALE, LOCL_openSession(handle, 0, "fr", "UTF8", &refused, nullptr));
    EXPECT_EQ(LUMETRA_NO_LOCALE, LOCL_openSession(handle, 0, "", "UTF8", &refused, nullptr));
    EXPECT_EQ(LUMETRA_NO_ENCODING, LOCL_openSession(handle, 0, "de", "UTF16", &refused, nullptr));
    // The refused attempts left the session unconnected, so it needs no closing.
    EXPECT_EQ(nullptr, refused.connection);
    ASSERT_EQ(0, LOCL_openSession(handle, 0, "de", "ISO8859_1", &german, nullptr));
    // The text in ISO 8859-1: FC is ü, F6 is ö and DF is ß. The "e" has a literal of its own, or
    // it would count as part of the escape before it.
    EXPECT_EQ(
        "Druckbereit f\xFCr Gr\xF6\xDF"
        "e",
        string(&german, "", "Ready"));
    // The asterisk before the context makes no difference: the lists below ask for the same string
    // under "Color".
    EXPECT_EQ("Wei\xDF", string(&german, "*Color", "White"));
    EXPECT_EQ("(none)", string(&german, "Color", "Ready")) << "under that context only";

    // The contexts and keys belong together by position. The second pair has a null context and an
    // unknown key, which must not disturb its neighbours.
    const char* contexts[] = {"Color", nullptr, ""};
    const char* keys[] = {"White", "unknown", "Ready"};
    char** texts = nullptr;
    // Goes in as the length of both lists and comes back as the length of the result.
    int count = 3;
    EXPECT_EQ(0, LOCL_getStringsWithContext(&german, contexts, keys, &texts, &count, nullptr));
    EXPECT_EQ("(none)", take(texts, count).at(1));
    LOCL_closeSession(&german, nullptr);
}

TEST_F(ServerData, FontsAreChosenByFormat)
{
    Connected handle;
    Opened session(handle, FONT_openSession, FONT_closeSession);
    LumetraFontInfo* fonts = nullptr;
    int count = 0;
    // Pairs of a format and the number of fonts expected for it. Both 0 and -1 select all, 1
    // selects one of the two, and 4 matches none, which is not an error.
    for (const auto& [format, expected] :
         std::initializer_list<std::pair<int, int>>{{0, 2}, {-1, 2}, {1, 1}, {4, 0}}) {
        EXPECT_EQ(0, FONT_getFontList(session, 0, format, 0, &fonts, &count, nullptr));
        EXPECT_EQ(expected, count) << format;
        // The first font is read only when one is expected. For an empty result both sides are 0,
        // so the pointer is not touched.
        EXPECT_EQ(expected ? 5u : 0u, expected ? fonts[0].style : 0u) << format;
        FONT_freeFontList(handle, fonts, nullptr);
    }
}

// ---- Encodings ----

TEST_F(ServerData, ValuesTravelInTheServersEncoding)
{
    Connected handle("press-mac");
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    // "Größe" in Mac Roman, the encoding of this server, with 9A for ö and A7 for ß.
    const std::string title =
        "Gr\x9A\xA7"
        "e";
    // This server gives the title twice, in its own encoding and, at the end, as UTF-8 under
    // "utf8title".
    EXPECT_EQ("ID=7 title=" + title + " PQM ID=70 QZDuplex=True status=done spooling utf8title=Größe",
              attributes(session, "7"));

    // Written in the encoding of their keys, all come back as they were.
    const char* marked = "\xEF\xBB\xBFŁódź";
    // Not valid UTF-8: C3 announces a second byte from 80 to BF, but "(" follows.
    const char* invalid = "\xC3(";
    ASSERT_EQ(0, JOBM_setJobAttributes(session, "master",
                                       Set{{"title", title.c_str()}, {"Notes1", "Łódź"}, {"Marked", marked}},
                                       nullptr));
    // Keys that the job already had keep their places, and new ones are added after them.
    // "utf8title" still comes last, as it is another view of the title.
    EXPECT_EQ("ID=master title=" + title +
                  " PQM ID=71 is tessel master?=yes tessel master number=4 Notes1=Łódź Marked=" + marked +
                  " utf8title=Größe",
              attributes(session, "master"));
    // Written under the UTF-8 key and read back below under both, which shows that the two keys
    // share one value.
    ASSERT_EQ(0, JOBM_setJobAttributes(session, "master", Set{{"utf8title", "Łódź"}, {"Notes1", invalid}},
                                       nullptr));
    char* value = nullptr;
    JOBM_getJobAttribute(session, "master", "title", &value, nullptr);
    // Ł and ź do not exist in Mac Roman and become question marks, while ó is 97 there and d
    // stays. The literal is split because "d" is a hex digit.
    EXPECT_EQ(
        "?\x97"
        "d?",
        take(value))
        << "characters that the encoding lacks";
    JOBM_getJobAttribute(session, "master", "utf8title", &value, nullptr);
    EXPECT_EQ("Łódź", take(value));
    JOBM_getJobAttribute(session, "master", "Notes1", &value, nullptr);
    // The stray byte C3 was taken as the Latin-1 character Ã.
    EXPECT_EQ("Ã(", take(value)) << "no value is refused";
}

// ---- Jobs ----

TEST_F(ServerData, JobAttributesAreWrittenInOrder)
{
    Connected handle;
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    EXPECT_EQ("ID=7 title=Größe PQM ID=70 QZDuplex=True status=done spooling", attributes(session, "7"));
    // Three cases in one call: an empty value removes "QZDuplex", the change of "ID" is ignored,
    // and "title" is changed where it stands.
    JOBM_setJobAttributes(session, "7", Set{{"QZDuplex", ""}, {"ID", "8"}, {"title", "T"}}, nullptr);
    // Having been removed, the key counts as new and therefore moves behind "status".
    JOBM_setJobAttributes(session, "7", Set{{"QZDuplex", "False"}}, nullptr);
    EXPECT_EQ("ID=7 title=T PQM ID=70 status=done spooling QZDuplex=False", attributes(session, "7"));
    // Shows once more that the job did not become "8" above.
    EXPECT_EQ(LUMETRA_NOT_FOUND, JOBM_setJobAttributes(session, "8", Set{{"a", "b"}}, nullptr));

    LumetraAttributes* set = nullptr;
    // A key with one value is given directly. One with several, as below, has no value of its own
    // but a set in which the key is repeated, shown here in braces.
    JOBM_getJobKeyAttributes(session, "7", "one", &set, nullptr);
    EXPECT_EQ("one=A", take(set));
    JOBM_getJobKeyAttributes(session, "7", "many", &set, nullptr);
    EXPECT_EQ("many=(none){many=A many=B}", take(set));
}

TEST_F(ServerData, ASelectionFindsItsJobsOnceOverAllPages)
{
    std::string jobs;
    // Jobs 0 to 249, of which 42, 142 and 242 are "Special", since these leave 42 when divided by
    // 100.
    for (int i = 0; i < 250; ++i)
        jobs += (i ? "," : "") + ("\"" + std::to_string(i) + R"(": {"attributes": {"kind": ")" +
                                  (i % 100 == 42 ? "Special" : "plain") + "\"}}");
    write(server.source("jobs.json"), "{" + jobs + "}");
    Connected handle;
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    // One buffer for each job that a page can hold. The pointers in ids lead into these strings,
    // so the vector must not change its size after they are taken.
    std::vector<std::string> buffers(100, std::string(LUMETRA_JOB_ID_SIZE, '\0'));
    std::vector<char*> ids;
    for (auto& buffer : buffers)
        ids.push_back(buffer.data());
    std::string found;
    // Asks three times for 100 jobs. The last range, from 200 on, reaches beyond the 250 jobs,
    // which must not be an error.
    for (int start = 0; start < 300; start += 100) {
        LumetraAttributes** sets = nullptr;
        // Tells the room in ids when going in and the number of jobs found when coming out, so it
        // is set anew for each page.
        int count = 100;
        // "SPECIAL" selects without regard to case. The entries with null only ask for an
        // attribute, and "other", which no job has, neither excludes a job nor appears in its set.
        ASSERT_EQ(0,
                  JOBM_getJobListWithSelectedAttributes(
                      session, start, 100, ids.data(),
                      Set{{"kind", "SPECIAL"}, {"ID", nullptr}, {"other", nullptr}}, &sets, &count, nullptr));
        // The IDs found are packed at the start of the buffers, so ids[i] and sets[i] belong to
        // the same job.
        for (int i = 0; i < count; ++i)
            found += std::string(ids[i]) + ":" + take(sets[i]) + ";";
        lumetra_free(sets);
    }
    // Each job must appear exactly once, so a page that repeated or skipped one would show here.
    EXPECT_EQ("42:kind=Special ID=42;142:kind=Special ID=142;242:kind=Special ID=242;", found);
}

TEST_F(ServerData, ActionsChangeOrRemoveJobs)
{
    // Joined to the folder of the jobs, the ID "../x" would lead to files/x. That file is written
    // below and must still exist at the end.
    write(server.source("jobs.json"), R"({"../x": {}, "a": {"attributes": {"is archived?": "yes"},
        "pages": [{"image": "/jobs/a/1.jpg"}, {"image": "/other"}]}, "b": {}, "7": {}})");
    write(server.source("files/jobs/a/1.jpg"), "picture");
    write(server.source("files/x"), "stays");
    Connected handle;
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    // The job that can be changed comes first, followed by one with an unsuitable ID and one that
    // is archived.
    const char* jobs[] = {"b", "../x", "a"};
    // The call gives one result for the whole list. It reports a failure although "b" was changed,
    // so an error does not mean that nothing happened.
    EXPECT_EQ(LUMETRA_NOT_FOUND, JOBM_performAction(session, jobs, 3, {0, 0}, nullptr));
    EXPECT_EQ("ID=b status=done ripping has disk raster?=yes", attributes(session, "b"));
    EXPECT_EQ("ID=a is archived?=yes", attributes(session, "a"));

    char* id = nullptr;
    ASSERT_EQ(0, JOBM_unarchiveJob(session, "a", &id, nullptr));
    // The highest number in use is 7, so the unarchived job becomes 8. It is a new job, and "a"
    // lends it its pages.
    EXPECT_EQ("8", take(id));
    EXPECT_EQ("ID=8 is archived?=no status=done spooling", attributes(session, "8"));
    char name[LUMETRA_PREVIEW_NAME_SIZE];
    EXPECT_EQ(0, JOBM_getPreviewFilename(session, "8", 1, 0, 0, 0, 0, 0, name, nullptr));
    // The path of the picture was /jobs/a/1.jpg. It now names the folder of the new job, and the
    // picture itself was copied there too.
    EXPECT_STREQ("/jobs/8/1.jpg", name);
    EXPECT_EQ("picture", read(server.copy("files/jobs/8/1.jpg")));

    // Again a mixed list: "8" goes with its folder, while the second ID makes the call answer
    // LUMETRA_NOT_FOUND.
    const char* removed[] = {"8", "../x"};
    EXPECT_EQ(LUMETRA_NOT_FOUND, JOBM_performAction(session, removed, 2, {16, 0}, nullptr));
    EXPECT_FALSE(fs::exists(server.copy("files/jobs/8")));
    EXPECT_TRUE(fs::exists(server.copy("files/jobs/7")));
    EXPECT_TRUE(fs::exists(server.copy("files/x")));
}

TEST_F(ServerData, ALocalFileBecomesAJob)
{
    write(server.local("letter.ps"), "%!PS");
    Connected handle;
    Opened jobs(handle, JOBM_openSession, JOBM_closeSession);
    // Sends one file as a new job and returns the attributes that the job has after closing. It is
    // used for a missing and an existing file, so it does not check the result of the writing.
    const auto send = [&](const std::string& file) {
        LumetraSessionHandle session = {};
        EXPECT_EQ(0, DL_openSession(handle, "hold", "Letter", "anna", &session, nullptr));
        char id[LUMETRA_NEW_JOB_ID_SIZE] = {};
        DL_getJobID(&session, id, nullptr);
        LumetraNBTicket ticket = {};
        // Started with a ticket that nobody waits for. The size expected below therefore requires
        // that closing the session does not overtake the writing.
        DL_writeFile(&session, file.c_str(), &ticket);
        EXPECT_EQ("(none)", attributes(jobs, id)) << "not before it is closed";
        EXPECT_EQ(0, DL_closeSession(&session, nullptr));
        return attributes(jobs, id);
    };
    // A file that cannot be read leaves neither a job nor a folder, and closing still succeeds.
    EXPECT_EQ("(none)", send(server.local("missing")));
    EXPECT_FALSE(fs::exists(server.copy("files/jobs/8")));
    // The ID is 8 again, so the failed attempt has not used it up. The size is that of "%!PS",
    // four characters, which also make the job PostScript. Date and time are those of the server's
    // fixed clock.
    EXPECT_EQ(
        "ID=8 title=Letter username=anna vexon=Press server date=2024-02-29 time=20240229235959 size=4 "
        "status=done spooling pdl=postscript PQM ID=8",
        send(server.local("letter.ps")));
    EXPECT_EQ("%!PS", read(server.copy("files/jobs/8/document")));
}

TEST_F(ServerData, MastersFormATree)
{
    Connected handle;
    Opened session(handle, GLOBOBJ_openSession, GLOBOBJ_closeSession);
    // Builds the path with the library's own allocation, because GLOBOBJ_FreePath releases the
    // texts and their array. The count grows as each text is added, so it never covers an empty
    // place.
    const auto path = [](std::initializer_list<const char*> texts) {
        LumetraObjPath path = {static_cast<char**>(lumetra_calloc(texts.size(), sizeof(char*))), 0};
        for (const char* text : texts) {
            auto* copy = static_cast<char*>(lumetra_calloc(std::strlen(text) + 1, 1));
            path.texts[path.count++] = std::strcpy(copy, text);
        }
        return path;
    };
    // One master is filed under TJ1. TJ2 has none, and gives an empty list instead of an error.
    for (const auto& [category, expected] :
         std::initializer_list<std::pair<const char*, int>>{{"TJ1", 1}, {"TJ2", 0}}) {
        LumetraObjPath branch = path({"Tessel", category});
        LumetraObjList* numbers = nullptr;
        ASSERT_EQ(0, GLOBOBJ_GetObjList(session, &branch, &numbers, nullptr));
        EXPECT_EQ(expected, numbers->count);
        GLOBOBJ_FreeList(handle, numbers, nullptr);
        GLOBOBJ_FreePath(handle, &branch, nullptr);
        // Freeing also resets the path in the caller's variable, so it no longer claims to hold
        // texts.
        EXPECT_EQ(0, branch.count);
    }
    // The last step is the number that the job "master" carries as "tessel master number=4".
    LumetraObjPath leaf = path({"Tessel", "TJ1", "4"});
    LumetraObjJobs* jobs = nullptr;
    ASSERT_EQ(0, GLOBOBJ_GetJobsEx2(session, &leaf, &jobs, nullptr));
    ASSERT_EQ(1, jobs->count);
    EXPECT_STREQ("master", jobs->jobs[0].jobId);
    // The number is the job's PQM ID, 71 for the master. 70 belongs to job 7, which exists but is
    // not a master.
    EXPECT_EQ(0, GLOBOBJ_JobIsMasterEx(handle, jobs->jobs[0].number, nullptr));
    EXPECT_EQ(LUMETRA_NOT_FOUND, GLOBOBJ_JobIsMasterEx(handle, 70, nullptr));
    GLOBOBJ_FreeJobsEx2(handle, jobs, nullptr);
    GLOBOBJ_FreePath(handle, &leaf, nullptr);
}

// ---- Files, printers, users ----

TEST_F(ServerData, FilesAreCopiedWhole)
{
    Connected handle;
    Opened session(handle, FT_openSession, FT_closeSession);
    const std::string local = server.local("file");
    // Content by which the checks below can tell that a failed download left the local file alone.
    // It then serves as the file to upload.
    write(local, "old");
    EXPECT_EQ(LUMETRA_NOT_FOUND, FT_getFile(session, "/missing", local.c_str(), nullptr));
    // A folder is not a file and is answered like a missing one.
    EXPECT_EQ(LUMETRA_NOT_FOUND, FT_getFile(session, "/jobs", local.c_str(), nullptr));
    EXPECT_EQ("old", read(local));
    // The folders "new" and "deep" do not exist yet and are made on the way. A remote path may
    // begin with or without a slash.
    EXPECT_EQ(0, FT_putFile(session, "new/deep/file", local.c_str(), nullptr));
    EXPECT_EQ(0, FT_getFile(session, "readme", local.c_str(), nullptr));
    EXPECT_EQ("text", read(local));
    EXPECT_EQ("old", read(server.copy("files/new/deep/file")));

    LumetraDirList* list = nullptr;
    ASSERT_EQ(0, FT_dirList(session, "/", &list, nullptr));
    std::string shown;
    for (int i = 0; i < list->count; ++i)
        shown += list->entries[i].name + std::string(":") + std::to_string(list->entries[i].flags) + " ";
    FT_freeDirList(handle, list, nullptr);
    // The entries are sorted by name. Folders have the flag 8 and plain files 256.
    EXPECT_EQ("jobs:8 new:8 readme:256 ", shown);
    EXPECT_EQ(0, FT_rmrfdir(session, "/new", nullptr));
    EXPECT_EQ(LUMETRA_NOT_FOUND, FT_dirList(session, "/new", &list, nullptr));
    // The one entry is "file" itself. A leftover from any of the downloads, failed or not, would
    // make it two.
    EXPECT_EQ(1, std::distance(fs::directory_iterator(server.local()), {})) << "no temporary file stays";
}

TEST_F(ServerData, HiddenPrintersAppearOnRequest)
{
    Connected handle;
    Opened session(handle, LP_openSession, LP_closeSession);
    char** names = nullptr;
    int count = 0;
    LP_getLogicalPrinterNameList(session, &names, &count, nullptr);
    EXPECT_EQ((Texts{"hold", "print"}), take(names, count));
    LumetraAttributes* set = nullptr;
    // A hidden printer is missing from the list but can still be asked for by its name.
    EXPECT_EQ(0, LP_getAttributes(session, "secret", &set, nullptr));
    EXPECT_EQ("LP hidden=yes", take(set));
    // Takes effect within the open session, as the next list shows.
    LP_enableHiddenLogicalPrinters(session, nullptr);
    LP_getLogicalPrinterNameList(session, &names, &count, nullptr);
    EXPECT_EQ((Texts{"hold", "print", "secret"}), take(names, count));
}

TEST_F(ServerData, UsersHaveRights)
{
    Connected handle;
    Opened session(handle, AUTH_openSession, AUTH_closeSession);
    char* name = nullptr;
    // With an empty domain the name comes back unchanged, in a block of its own that the caller
    // must free.
    AUTH_setLdapNameEx("anna", "", &name);
    EXPECT_EQ("anna", take(name));
    // The name combined with its domain is what the rights are looked up by, so it is passed on as
    // it was returned.
    AUTH_setLdapNameEx("anna", "DOMAIN", &name);
    char** rights = nullptr;
    int count = 0;
    AUTH_getUserRights(session, name, &rights, &count, nullptr);
    EXPECT_EQ(Texts{"AUTH_RIGHT_PRINT_COLOR"}, take(rights, count));
    lumetra_free(name);
    AUTH_getUserRights(session, "anyone", &rights, &count, nullptr);
    EXPECT_EQ(Texts{"AUTH_RIGHT_PRINT"}, take(rights, count));
    // Takes away all entries while the session is open. The same question as before is now denied,
    // so the rights are read from the file again for each call.
    write(server.copy("users.json"), "{}");
    EXPECT_EQ(LUMETRA_DENIED, AUTH_getUserRights(session, "anyone", &rights, &count, nullptr));
}

// ---- Resources ----

TEST_F(ServerData, PresetsReadBackAsTheyWereWritten)
{
    // The sets are nested by address, so these two must live as long as the preset that refers to
    // them.
    const Set jobSettings{{"PageSize", "A4", true}, {"Title", "Größe"}}, imposition{{"Rows", "2"}};
    const Set preset{{"device index", "1"},
                     {"jobsettings", nullptr, false, &jobSettings},
                     {"imposesettings", "x", true, &imposition}};
    // A value written with the flag true appears with "!=", a null value as "(none)", and a nested
    // set in braces.
    const std::string expected =
        "device index=1 jobsettings=(none){PageSize!=A4 Title=Größe} imposesettings!=x{Rows=2}";
    const std::string local = server.local("template");
    write(local, "template 1");
    const auto settings = [](LumetraSessionHandle* session, const char* name) {
        LumetraAttributes* set = nullptr;
        RESMAN_getResourceSettings(session, "preset", name, &set, nullptr);
        return take(set);
    };
    // The second name would lead out of its folder if it were used as a path. It must work like
    // any other name, and the last check makes sure that no file "x" has appeared beside the
    // folder.
    for (const char* name : {"Mine", "../x"}) {
        {
            // The inner scope ends the connection, so whatever is read after it must come from the
            // server's files and not from memory.
            Connected handle;
            Opened session(handle, RESMAN_openSession, RESMAN_closeSession);
            ASSERT_EQ(0, RESMAN_createResource(session, "preset", name, preset, nullptr));
            EXPECT_EQ(LUMETRA_EXISTS, RESMAN_createResource(session, "preset", name, preset, nullptr));
            // Not 0, so that the check after adding the file shows that the number was written.
            int number = 5;
            // Updating needs an attachment of that name, so it fails until RESMAN_addFileEx has
            // made one.
            EXPECT_EQ(LUMETRA_NOT_FOUND, RESMAN_updateFileEx(session, "preset", name, "template file", 1,
                                                             local.c_str(), nullptr));
            EXPECT_EQ(0, RESMAN_addFileEx(session, "preset", name, local.c_str(), 1, "template file", &number,
                                          nullptr));
            EXPECT_EQ(0, number);
        }
        Connected handle;
        Opened session(handle, RESMAN_openSession, RESMAN_closeSession);
        EXPECT_EQ(expected, settings(session, name));
        // Replaces all settings instead of merging: afterwards "a=b" is all that is left. The
        // attachment is no setting and can still be fetched below.
        EXPECT_EQ(0, RESMAN_editResourceSettings(session, "preset", name, Set{{"a", "b"}}, nullptr));
        EXPECT_EQ("a=b", settings(session, name));
        const std::string got = server.local("got");
        EXPECT_EQ(0, RESMAN_getFileEx(session, "preset", name, got.c_str(), 1, "template file", nullptr));
        EXPECT_EQ("template 1", read(got));
    }
    EXPECT_FALSE(fs::exists(server.copy("x")));
}

TEST_F(ServerData, AReplacedAttachmentIsDeletedWhenNobodyNamesIt)
{
    Connected handle;
    Opened session(handle, RESMAN_openSession, RESMAN_closeSession);
    const std::string local = server.local("template");
    write(local, "1");
    // Joins the contents of all stored attachments. Files that should have been deleted would
    // therefore add to the text.
    const auto attachments = [&] {
        std::string content;
        for (const auto& entry : fs::directory_iterator(server.copy("attachments")))
            content += read(entry.path());
        return content;
    };
    // The preset "Fast" comes with a template of its own. Replacing it must leave the file it
    // pointed to in place, unlike files that were added by such a call.
    RESMAN_updateFileEx(session, "preset", "Fast", "template", 1, local.c_str(), nullptr);
    EXPECT_TRUE(fs::exists(server.copy("descriptions/en.ppd"))) << "came with the server";
    write(local, "2");
    RESMAN_updateFileEx(session, "preset", "Fast", "template", 1, local.c_str(), nullptr);
    // Not "1" and "2" together: the first replacement was stored as an attachment and is deleted
    // once the second takes its place.
    EXPECT_EQ("2", attachments());
    EXPECT_EQ(0, RESMAN_deleteFile(session, "preset", "Fast", "template", nullptr));
    EXPECT_EQ("", attachments());
    EXPECT_EQ(LUMETRA_NOT_FOUND, RESMAN_deleteFile(session, "preset", "Fast", "template", nullptr));
}

TEST_F(ServerData, ASelectionLeavesOutPresetsWithoutTheSetting)
{
    Connected handle;
    Opened session(handle, RESMAN_openSession, RESMAN_closeSession);
    // Has no "device index" at all, so the selection below must pass over it.
    RESMAN_createResource(session, "preset", "Without", Set{{"a", "b"}}, nullptr);
    char** names = nullptr;
    LumetraAttributes** sets = nullptr;
    int count = 0;
    RESMAN_getResourcesWithSelectedAttributes(session, "preset", Set{{"device index", "0"}}, &names, &sets,
                                              &count, nullptr);
    // Asserted because the next line reads the first set, which exists only if one preset was
    // found.
    ASSERT_EQ(Texts{"Fast"}, take(names, count));
    EXPECT_EQ("device index=0", take(sets[0]));
    lumetra_free(sets);
    // An unknown type is not an error but has no resources.
    EXPECT_EQ(0, RESMAN_getResourcesWithSelectedAttributes(session, "none", nullptr, &names, &sets, &count,
                                                           nullptr));
    EXPECT_EQ(0, count);
}

// ---- Color ----

TEST_F(ServerData, ColorDataIsFoundByName)
{
    Connected handle;
    LumetraSessionHandle session = {};
    // The color functions report failures by their own codes, here for a device that is not known.
    EXPECT_EQ(COLR_DEV_NOT_CONFIGURED,
              COLR_openSession(handle, "none", "", "", "", "", "", &session, nullptr));
    ASSERT_EQ(0, COLR_openSession(handle, "The press", "SYST", "ADMIN", "en", "", "", &session, nullptr));
    char** values = nullptr;
    int count = 0;
    // Gives all properties of the group as "name=value" texts, without repeating the name of the
    // group in them.
    COLR_getProperties(&session, "ICC.DEVICELINK", &values, &count, nullptr);
    EXPECT_EQ((Texts{"ICCL1.SOURCE=SRC", "ICCL1.OUTPUT=OUT1", "ICCL1.SOURCECOLORSPACE=CMYK"}),
              take(values, count));
    EXPECT_EQ(COLR_OBJECTERR, COLR_getList(&session, "none", &values, &count, nullptr));
    char* id = nullptr;
    // The same description without the byte order mark is found, so descriptions are compared
    // exactly. The literal is split because the "C" of "Coated" is a hex digit.
    EXPECT_EQ(COLR_INVALID_PROFILE, ICCM_mapDescriptionToProfile(&session,
                                                                 "\xEF\xBB\xBF"
                                                                 "Coated",
                                                                 &id, nullptr));
    // Both names exist but are given in the wrong order: the link leads from SRC to OUT1, not
    // back.
    EXPECT_EQ(COLR_INVALID_PROFILE,
              ICCM_doesDeviceLinkProfileExist(&session, "OUT1", "SRC", 0, &id, nullptr));
    // The second round shows that the calibration can still be loaded after DSET_delete has
    // reported success.
    for (int i = 0; i < 2; ++i) {
        char* data = nullptr;
        ASSERT_EQ(0, DSET_load(&session, "CAL", &data, nullptr));
        // The data contain zero bytes, so the lengths are given explicitly: four zeros and
        // "curves" make 10 bytes, and 24 more zeros make 34.
        EXPECT_EQ(std::string("\0\0\0\0curves", 10) + std::string(24, '\0'), std::string(data, 34));
        lumetra_free(data);
        EXPECT_EQ(0, DSET_delete(&session, "CAL", nullptr));
    }
    // Leaves a file that cannot be parsed while the session is open. The property is then refused
    // with a general error, and the message on stderr is caught to keep it out of the test's
    // output.
    write(server.copy("color.json"), "[");
    testing::internal::CaptureStderr();
    EXPECT_EQ(COLR_MISCERR, COLR_getProperty(&session, "LIFETIME", &id, nullptr));
    testing::internal::GetCapturedStderr();
    COLR_closeSession(&session, nullptr);
}

TEST_F(ServerData, TheColorCursorShowsKeysAndValues)
{
    Connected handle;
    // Writes out all that a cursor shows in one mode: each key with its default, then its values,
    // each followed by the result that came with it.
    const auto walk = [&](int mode) {
        LumetraSessionHandle session = {};
        CLDF_openSession(handle, "press", 0, 0, 0, 0, mode, &session, nullptr);
        std::string shown;
        // The cursor starts before the first key, so it is moved before anything is read, and the
        // loop ends when there is no next key.
        while (CLDF_setNextKey(&session, nullptr) == 0) {
            char key[LUMETRA_COLOR_KEY_SIZE];
            char* value = nullptr;
            CLDF_getCurrentKey(&session, key, nullptr);
            EXPECT_EQ(0, CLDF_getDefaultValue(&session, &value, nullptr));
            // The brackets matter: key is a plain array, and adding "=" to it directly would add
            // two pointers.
            shown += key + ("=" + take(value));
            // The last value comes together with a result other than 0. It is therefore added
            // before the result ends the loop, and "None0 Coated5" means two values, the second
            // being the last.
            for (int result = 0; result == 0;) {
                result = CLDF_getNextValue(&session, &value, nullptr);
                shown += " " + take(value) + std::to_string(result);
            }
            // Once the last value has been given, a further call finds none.
            EXPECT_EQ(LUMETRA_NOT_FOUND, CLDF_getNextValue(&session, &value, nullptr));
            shown += "; ";
        }
        CLDF_closeSession(&session, nullptr);
        return shown;
    };
    // The mode decides which name a key has and which keys appear. The second key is left out in
    // mode 1, and the first one has another default there.
    EXPECT_EQ("*QZSimulation=None None0 Coated5; *QZOther=(none) One5; ", walk(2));
    EXPECT_EQ("CMYKSIMPROFILE=Coated None0 Coated5; ", walk(1));

    LumetraSessionHandle session = {};
    CLDF_openSession(handle, "press", 0, 0, 0, 0, 2, &session, nullptr);
    // A key can be set by either of its names, with or without the asterisk, and its default is
    // that of the session's mode. "USEMIXEDMEDIA" can be set too, although the walk in this mode
    // does not show it.
    for (const auto& [key, expected] :
         std::initializer_list<std::pair<const char*, const char*>>{{"USEMIXEDMEDIA", "On"},
                                                                    {"*QZSimulation", "None"},
                                                                    {"QZSimulation", "None"},
                                                                    {"CMYKSIMPROFILE", "None"}}) {
        char* value = nullptr;
        EXPECT_EQ(0, CLDF_setCurrentKey(&session, key, nullptr)) << key;
        CLDF_getDefaultValue(&session, &value, nullptr);
        EXPECT_EQ(expected, take(value)) << key;
    }
    EXPECT_EQ(LUMETRA_NOT_FOUND, CLDF_setCurrentKey(&session, "none", nullptr));
    CLDF_closeSession(&session, nullptr);
}

// ---- Paper catalog ----

TEST_F(ServerData, CatalogValuesFollowTheLocaleAndTheTrays)
{
    Connected handle;
    const auto row = [&](const char* locale) {
        // The values come back in the order of these columns, so index 2 is the tray number.
        // "SizeName" has no value for this medium and stays in its place as "(none)".
        const char* columns[] = {"Color", "Weight", "TrayNo", "SizeName"};
        char** values = nullptr;
        int count = 4;
        EXPECT_EQ(0, PCAT_getRowForMID(handle, 11, locale, columns, &values, &count, nullptr));
        return take(values, count);
    };
    EXPECT_EQ((Texts{"Weiß", "80", "1,3", "(none)"}), row("de"));
    EXPECT_EQ((Texts{"White paper", "80", "1,3", "(none)"}), row("xx"))
        << "English for a locale without strings";
    // "internal" is no language but gives the value as the catalog stores it, without translation.
    EXPECT_EQ((Texts{"White", "80", "1,3", "(none)"}), row("internal"));

    int before = 0, after = 0;
    PCAT_getChecksum(handle, &before, nullptr);
    // Medium 11 was in trays 1 and 3. The new file has just tray 2 with medium 12, so 11 is in no
    // tray and its tray number disappears.
    write(server.copy("trays.json"), R"([{"number": 2, "media": 12}])");
    PCAT_getChecksum(handle, &after, nullptr);
    // The checksum covers the catalog but not the trays, so a change of paper in a tray does not
    // show in it.
    EXPECT_EQ(before, after);
    EXPECT_EQ("(none)", row("de")[2]);
    // A line break changes nothing in the meaning of the JSON, but the checksum follows the text
    // of the file.
    write(server.copy("catalog.json"), read(server.copy("catalog.json")) + "\n");
    PCAT_getChecksum(handle, &after, nullptr);
    EXPECT_NE(before, after);
}

TEST_F(ServerData, TheCatalogComesAsATable)
{
    Connected handle;
    int* ids = nullptr;
    char** columns = nullptr;
    LumetraPCRow* rows = nullptr;
    int rowCount = 0, columnCount = 0;
    // A null pointer stands for a result that the caller does not want.
    ASSERT_EQ(0, PCAT_getPCDataBase(handle, "internal", &ids, nullptr, &columns, &rows, &rowCount,
                                    &columnCount, nullptr));
    ASSERT_EQ(2, rowCount);
    EXPECT_EQ(12, ids[1]);
    EXPECT_STREQ("Ecru", rows[1].values[0]);
    // A missing value is null here, so each one has to be tested before it is read. The values
    // stand in the order of the columns, which makes this the weight.
    EXPECT_EQ(nullptr, rows[1].values[1]);
    EXPECT_EQ((Texts{"Color", "Weight", "SizeName", "TrayNo"}), take(columns, columnCount));
    // The numbers, the columns and the rows are released separately, the rows with a function that
    // needs their count.
    lumetra_free(ids);
    PCAT_freeRows(rows, rowCount);

    LumetraPCFamily* families = nullptr;
    int count = 0;
    ASSERT_EQ(0, PCAT_getFMIDs(handle, nullptr, nullptr, &families, &count, nullptr));
    ASSERT_EQ(1, count);
    // A family lists the IDs of its members. Both media of the catalog belong to the only family.
    EXPECT_EQ((std::vector<int>{11, 12}),
              std::vector<int>(families[0].memberIds, families[0].memberIds + families[0].count));
    PCAT_freeFamilyAttributes(families, count);

    LumetraPCTray** trays = nullptr;
    ASSERT_EQ(0, PCAT_getAllTrayInfo(handle, "de", &trays, &count, nullptr));
    // The name of the first tray is translated, while the second keeps its English one even though
    // German was asked for.
    EXPECT_STREQ("Fach 1", trays[0]->name);
    EXPECT_STREQ("Tray 3", trays[1]->name);
    EXPECT_EQ(11, trays[1]->mediaId);
    PCAT_freeTrayInfo(trays, count);
    char** values = nullptr;
    PCAT_getPPDValues(handle, 11, &values, &count, nullptr);
    // The second value is an empty text and not a null pointer, which would read "(none)".
    EXPECT_EQ((Texts{"A4", ""}), take(values, count));
}

}  // namespace
