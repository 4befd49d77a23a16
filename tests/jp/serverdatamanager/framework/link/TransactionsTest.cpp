/*
 * Runs transactions as a queue would, by calling Process until the request has ended. The helpers
 * pair a transaction with its payload, then either hand the request back unrun, for tests that
 * step it themselves, or run it and return the result. Covered are file downloads with progress
 * and cancelling, job actions, adding a source, and transactions that write into a record of the
 * caller.
 */
#include "LinkFixture.h"

namespace
{
class Transactions : public ConnectedTest
{
protected:
    // Returned without being run, so a test can look at the progress between two steps.
    auto Description(int device, const char* kind, const char* locale = "en")
    {
        const CPPDFileSelectionRule rule(server.Local("description"), device, kind, locale);
        return Request(&CComm_Lumetra::GetPPDFileTransaction, std::make_unique<CDataTransFileTransfer>(rule));
    }

    long Download(const String& remote)
    {
        auto paths = std::make_unique<CDataTransFTFileTransfer>();
        paths->m_strRemotePath = remote;
        // The local name has non-ASCII letters too, so both ends of the transfer depend on correct
        // path conversion.
        paths->m_strLocalPath = Local("größe.json");
        return Run(*Request(&CComm_Lumetra::GetJSONFileTransaction, std::move(paths)));
    }

    long Act(std::vector<std::string> jobs, enumJobAction action)
    {
        auto payload = std::make_unique<CDataJobPerformAction>();
        payload->m_vecJobIDs = std::move(jobs);
        payload->m_nAction = action;
        return Run(*Request(&CComm_Lumetra::GetJobActionTransaction, std::move(payload)));
    }

    // The answers show up in the caller's own record, which therefore has to live until the
    // request has ended. Running it before returning takes care of that.
    template <class Record>
    long Fill(Transaction transaction, Record& record)
    {
        return Run(*Request(transaction, std::make_unique<CDataTransGeneric<Record>>(record)));
    }
};
}  // namespace

TEST_F(Transactions, DescriptionsArriveWholeInTwoPasses)
{
    const std::tuple<int, const char*, const char*> kFiles[] = {
        {0, "PPD", "press.ppd"}, {0, "pcl", "press-pcl.pdd"}, {1, "PPD", "office.ppd"}};
    for (const auto& [device, kind, file] : kFiles) {
        const auto request = Description(device, kind, "de");
        request->Process();
        request->Process();
        EXPECT_EQ(request->m_nProgress, 100);
        // Compared as a plain condition, so a mismatch doesn't print two whole files.
        EXPECT_TRUE(ReadFile(server.Local("description")) ==
                    server.Read(std::string("descriptions/de/") + file));
    }
    EXPECT_EQ(Run(*Description(0, "PPD", "fr")), -2);

    server.Fail("VYXM_getPPDEx", -9);
    EXPECT_EQ(Run(*Description(0, "PPD")), -9);
    // A failed transfer is remembered as the last error of the source.
    EXPECT_EQ(link->GetLastError(id), -9);
    link->DisconnectDataSource(id);
    EXPECT_EQ(Run(*Description(0, "PPD")), -3003);
}

TEST_F(Transactions, ASlowDownloadTellsItsProgressAndCanBeCancelled)
{
    // Two steps complete a transfer without the delay. With it they stop part way, which leaves a
    // progress strictly between 0 and 100.
    server.Delay("VYXM_getPPDEx", 10000);
    const auto request = Description(0, "PPD");
    request->Process();
    request->Process();
    EXPECT_THAT(request->m_nProgress.load(), AllOf(Gt(0), Lt(100)));
    // Setting the state doesn't end the request. It has to be processed further, and that is when
    // the partial file is removed and -3018 becomes the result.
    request->m_nState = kRequestCancelling;
    EXPECT_EQ(Run(*request), -3018);
    EXPECT_FALSE(std::filesystem::exists(server.Local("description")));
}

TEST_F(Transactions, AServerFileIsFetchedWhenItExists)
{
    // A file missing on the server gives the same code as a cancelled transfer.
    EXPECT_EQ(Download(L"/not-scsi0/none.json"), -3018);
    server.Write("files/é.json", "{}");
    EXPECT_EQ(Download(L"/é.json"), 0);
    EXPECT_EQ(ReadFile(server.Local("größe.json")), "{}");
    server.Fail("FT_getFileEx", -4);
    EXPECT_EQ(Download(L"/é.json"), -4);
}

// An action needs no standing connection, since printing works after the disconnect. An unknown
// job and a session that can't be opened give different codes, and the latter hides the server's
// -4.
TEST_F(Transactions, AJobActionOutlivesTheConnection)
{
    EXPECT_EQ(Act({"none"}, kJobActionPrint), -4000);
    link->DisconnectDataSource(id);
    EXPECT_EQ(Act({"101"}, kJobActionPrint), 0);
    EXPECT_EQ(server.JobAttribute("101", "status"), "done printing");
    server.Fail("JOBM_openSession", -4);
    EXPECT_EQ(Act({"101"}, kJobActionDelete), -3071);
}

TEST_F(Transactions, OnlyAnAddressThatAnswersIsAdded)
{
    // The transaction takes its address from the request's data source, so it needs no payload. A
    // record must exist afterwards just where the result was 0.
    for (const auto& [address, result] :
         {std::pair(L"127.0.0.1", 0), {L"192.0.2.1", -3003}, {L"press", -3014}}) {
        id = address;
        EXPECT_EQ(Run(*Request(&CComm_Lumetra::AddDataSrcTransaction, nullptr)), result);
        EXPECT_EQ(Record().GetID() == id, result == 0);
    }
}

TEST_F(Transactions, RecordsOfTheCallerAreFilled)
{
    server.UseEncoding("MacRoman");
    Reconnect(L"de");
    DisplayStringQuery color{"MediaColorName", "White", ""}, plain{"", "DEVICE_READY", ""}, empty;
    for (auto* query : {&color, &plain})
        EXPECT_EQ(Fill(&CComm_Lumetra::ReadDisplayStringFromDataSrcTransaction, *query), 0);
    EXPECT_EQ(color.answer + " " + plain.answer, "Weiß Druckbereit");
    // A query with neither context nor key is refused before it can pass for a missing string.
    EXPECT_EQ(Fill(&CComm_Lumetra::ReadDisplayStringFromDataSrcTransaction, empty), -3004);

    CDataDeviceKeys keys;
    keys.m_strFlags = "dynamic";
    EXPECT_EQ(Fill(&CComm_Lumetra::GetKeysOptionsOutsidePPDTransaction, keys), 0);
    EXPECT_THAT(keys.m_mapKeyOptions, IsEmpty());
    EXPECT_EQ(Fill(&CComm_Lumetra::GetDeviceKeysTransaction, keys), 0);
    // This transaction gives the options without labels, for the same keys object that the one
    // before left empty.
    EXPECT_EQ(keys.m_mapKeyOptions[L"QZControlBar"], (KeyValues{{L"False", L""}, {L"True", L""}}));

    CDataDeviceKeysDefaultValues defaults;
    defaults.m_mapKeyDefaults = {{L"Missing", L"kept"}, {L"QZColorMode", L""}};
    EXPECT_EQ(Fill(&CComm_Lumetra::GetKeysDefaultValuesTransaction, defaults), 0);
    // A default the server doesn't know keeps the caller's text, and the request still succeeds.
    EXPECT_THAT(defaults.m_mapKeyDefaults, ElementsAre(Pair(_, "kept"), Pair(_, "CMYK")));
}
