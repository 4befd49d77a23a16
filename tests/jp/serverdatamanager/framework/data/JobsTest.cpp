// The job cache with its views, and the dictionary behind it.
#include "jp/serverdatamanager/framework/data/Attributes.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;
using testing::ElementsAre;

TEST(Dictionary, KeepsContextsApart)
{
    CDictionary dictionary;
    EXPECT_EQ(dictionary.AddWord("a"), dictionary.AddWord("a"));
    dictionary.AddWord("key", L"first");
    // An empty context on adding means the words without a context, so "second" replaces "first"
    // there. On lookup an empty context is not accepted in the same way and gives
    // kContextNotFound.
    dictionary.AddWordWithContext("", "key", L"second");
    dictionary.AddWordWithContext("context", "other", L"third");

    std::wstring word;
    EXPECT_EQ(dictionary.GetLocalizedWord("key", word), 0);
    EXPECT_EQ(dictionary.GetLocalizedWordWithContext("", "key", word), kContextNotFound);
    EXPECT_EQ(dictionary.GetLocalizedWordWithContext("context", "key", word), kWordNotFound);
    // The two failed lookups leave the output as the last successful one set it.
    EXPECT_EQ(word, L"second");
}

TEST(Dictionary, FindsTheFirstKeyOfAWord)
{
    CDictionary dictionary;
    // Both keys carry the same word, and the reverse lookup returns the one added first: "b",
    // although "a" sorts before it. The key "c" is found only through its own context.
    dictionary.AddWord("b", L"same");
    dictionary.AddWord("a", L"same");
    dictionary.AddWordWithContext("context", "c", L"same");

    std::string key;
    EXPECT_EQ(dictionary.GetWord(L"same", key), 0);
    EXPECT_EQ(key, "b");
    EXPECT_EQ(dictionary.GetWordWithContext("context", L"same", key), 0);
    EXPECT_EQ(key, "c");
    EXPECT_EQ(dictionary.GetWord(L"other", key), kWordNotFound);
    EXPECT_EQ(dictionary.GetWordWithContext("", L"same", key), kContextNotFound);
}

TEST(JobCache, FollowsTheEventsOfItsServer)
{
    std::vector<int> announced;
    CDataMgr data({}, [&](const CEvent& event) {
        announced.push_back(event.GetSpecificEventType());
        return kSuccess;
    });
    char name[] = "a", id[] = "7";
    LumetraServerHandle handle{name, nullptr, nullptr, {}};
    // The event borrows the attributes through set.Get(), so the lambda takes the set by value to
    // keep it alive until OnLumetraEvent returns.
    const auto send = [&](int type, AttributeSet set) {
        data.OnLumetraEvent(LumetraJobEvent{type, id, {}, set.Get(), &handle});
    };
    String value, pdl;
    // The error tells how much is known. Before the first event the server itself is missing; once
    // a job has been added and removed, the server is still there and the answer becomes
    // kJobNotFound.
    EXPECT_EQ(data.GetJobs().GetJobAttribute(L"a", L"7", L"title", value), kDataSourceNotFound);

    AttributeSet job(KeyValues{KeyValue(L"device index", L"1")});
    // Nested attributes are flattened into the job's list behind their parent, so the job ends up
    // with two titles, the nested one first. The later change reaches the outer title and leaves
    // the nested one alone.
    job.Add("inside", std::nullopt, false, AttributeSet(KeyValues{KeyValue(L"title", L"nested")}));
    job.Add("title", "old");
    send(LUMETRA_JOB_ADDED, std::move(job));
    send(LUMETRA_JOB_PRESENT, AttributeSet(KeyValues{KeyValue(L"title", L"again")}));
    send(LUMETRA_JOB_CHANGED,
         AttributeSet(KeyValues{KeyValue(L"title", L"Café"), KeyValue(L"unknown", L"x")}));
    // A type the cache does not know changes nothing and is not announced: five events are sent by
    // the time the list is checked, but it holds four entries.
    send(12, AttributeSet(KeyValues{KeyValue(L"title", L"strange")}));

    KeyValues properties;
    int device = -1;
    ASSERT_EQ(data.GetJobs().GetJobProperties(L"a", L"7", properties, device, pdl), 0);
    // "device index" came only with the first event, so the later ones update the job instead of
    // replacing it. The key "unknown" from the change event is dropped.
    EXPECT_THAT(properties, ElementsAre(KeyValue(L"device index", L"1"), KeyValue(L"inside", L""),
                                        KeyValue(L"title", L"nested"), KeyValue(L"title", L"Café")));
    EXPECT_EQ(device, 1);
    // "inside" is listed with an empty value, but because it was added without one, asking for it
    // by name reports it as not found.
    EXPECT_EQ(data.GetJobs().GetJobAttribute(L"a", L"7", L"inside", value), kJobAttributeNotFound);

    send(LUMETRA_JOB_REMOVED, {});
    EXPECT_EQ(data.GetJobs().GetJobAttribute(L"a", L"7", L"title", value), kJobNotFound);
    EXPECT_THAT(announced, ElementsAre(130, 129, 132, 131));

    AttributeSet record(KeyValues{KeyValue(L"title", L"logged")});
    data.OnLumetraEvent(LumetraExtendedAccountingEvent{0, record.Get(), 0, 42, &handle});
    // Disconnecting discards the server's jobs, while its job log, filled by the accounting event
    // under record 42, stays readable.
    data.SetDataSrcConnectionState(L"a", kDataSourceDisconnected);
    EXPECT_EQ(data.GetJobs().GetJobAttribute(L"a", L"7", L"title", value), kDataSourceNotFound);
    EXPECT_EQ(data.GetJobLog().GetJobAttribute(L"a", L"42", L"title", value), 0);
}

TEST(JobCache, AJobKnowsItsServer)
{
    CDictionary dictionary;
    CJobInfo job(dictionary, nullptr);
    // A job without a server matches no server, not even the empty name.
    EXPECT_FALSE(job.IsThisDataSourceJob(L""));
    job.SetDataSourceID(dictionary, L"Büro");
    // The id is read from a copy, so copying a job must carry its server along. The comparison is
    // case-sensitive.
    EXPECT_EQ(CJobInfo(job).GetDataSourceID(), "Büro");
    EXPECT_TRUE(job.IsThisDataSourceJob(L"Büro"));
    EXPECT_FALSE(job.IsThisDataSourceJob(L"büro"));
}

TEST(JobLog, TakesAWholeListAndKeepsWhatItHas)
{
    int announced = 0;
    CDataMgr data({}, [&](const CEvent& event) {
        announced += event.IsType(kSubscriptionJobs);
        return kSuccess;
    });
    AttributeSet first(KeyValues{KeyValue(L"title", L"first")}),
        second(KeyValues{KeyValue(L"title", L"second")}), third(KeyValues{KeyValue(L"title", L"third")});
    // A record's number is its position in the list. The null entry leaves position 1 free, so the
    // second call can fill it with "second", while "third" at position 0 is ignored because
    // "first" is already there.
    EXPECT_EQ(data.UpdateJobLogs(L"a", {first.Get(), nullptr}), 0);
    EXPECT_EQ(data.UpdateJobLogs(L"a", {third.Get(), second.Get()}), 0);
    EXPECT_EQ(data.UpdateJobLogs(L"", {third.Get()}), kNullParameter);
    // One announcement is made for each list taken, not for each record; the call without a server
    // name is refused and adds none.
    EXPECT_EQ(announced, 2);

    CDictionary dictionary;
    CDataJobLog log(dictionary);
    // Add returns the server's name when it stores a record and an empty string when there are no
    // attributes to store.
    EXPECT_EQ(log.Add(L"a", 3, nullptr), L"");
    EXPECT_EQ(log.Add(L"a", 3, first.Get()), L"a");
    String title;
    EXPECT_EQ(log.GetJobAttribute(L"a", L"3", L"title", title), 0);

    for (const auto& [record, title] : {std::pair(L"0", L"first"), std::pair(L"1", L"second")}) {
        String value;
        EXPECT_EQ(data.GetJobLog().GetJobAttribute(L"a", record, L"title", value), 0);
        EXPECT_EQ(value, title);
    }
}

TEST(JobCache, ViewsFilterAndSort)
{
    CDictionary dictionary;
    CDataJobs cache(dictionary);
    const Strings keys = {L"id", L"status", L"time", L"num pages", L"queue index", L"title", L"is archived?"};
    const Strings jobs[] = {
        {L"a", L"done spooling", L"1", L"10", L"10", L"beta", L""},
        {L"b", L"done spooling", L"2", L"9", L"9", L"Alpha", L""},
        {L"c", L"done printing", L"3", L"", L"1", L"BETA", L""},
        {L"d", L"Printing", L"4", L"", L"1", L"", L"YES"},
    };
    for (const Strings& job : jobs) {
        KeyValues pairs;
        for (size_t i = 0; i < keys.size(); ++i)
            pairs.emplace_back(keys[i], job[i]);
        // Job d belongs to another server than the rest, so that rows with an empty source must
        // gather jobs from both.
        cache.AddJob(job[0] == L"d" ? L"far" : L"near", job[0], AttributeSet(pairs).Get());
    }

    const struct {
        String source;
        CDataViewInfo view;
        // The expected order lists job ids. Page counts compare as numbers, with an empty count
        // lowest, so 9 comes before 10; queue indexes compare as text, so "10" comes before "9".
        // Jobs with equal keys keep their order in both directions: d stays ahead of c whether num
        // pages rises or falls. Status does not sort alphabetically, or "done printing" would
        // precede "done spooling".
        String order;
    } rows[] = {
        {L"", {L"time", L"ViewTypeHeldJobs", false}, L"ba"},
        {L"", {L"time", L"ViewTypePrintedJobs", true}, L"c"},
        {L"", {L"time", L"ViewTypeArchivedJobs", true}, L"d"},
        {L"near", {L"date", L"any", true}, L"abc"},
        {L"nowhere", {L"time", L"", true}, L""},
        {L"", {L"status", L"", true}, L"abcd"},
        {L"", {L"queue index", L"", true}, L"dcab"},
        {L"", {L"num pages", L"", true}, L"dcba"},
        {L"", {L"num pages", L"", false}, L"abdc"},
        {L"", {L"title", L"", true}, L"dbca"},
    };
    for (const auto& row : rows) {
        String order;
        // A column no job has still takes its place as an empty string, so the id is at index 1
        // and the first column adds nothing to the order.
        for (const Strings& line : cache.GetJobs(row.source, {L"missing", L"id"}, row.view))
            order += line.at(0) + line.at(1);
        EXPECT_EQ(order, row.order) << row.view.m_strSortKey.utf8_string();
    }
    EXPECT_THROW(cache.GetJobs(L"", {}, {}), std::exception);
}
