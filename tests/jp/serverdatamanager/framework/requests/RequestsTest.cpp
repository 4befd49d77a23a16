// The named requests, from the caller to the server.
#include "Processor.h"

using namespace std::chrono_literals;
using testing::ElementsAre;

namespace
{
class Requests : public ProcessorTest
{
protected:
    CPPDFileSelectionRule Description() const { return {server.Local("press.ppd"), 0, "PPD", "en"}; }
};
}  // namespace

TEST_F(Requests, AQueuedConnectNeedsAKnownServerThatIsNotConnected)
{
    // Unlike BlockConnectJP, which needs no preparation in these tests, a queued connect works
    // only for a server that AddDataSrc has made known.
    EXPECT_EQ(processor->Connect(kSample, L"ann", L"", true), kDataSourceNotFound);
    ASSERT_EQ(processor->AddDataSrc(kSample), 0);
    ASSERT_EQ(processor->Connect(kSample, L"ann", L"", L"shop", true), 0);
    EXPECT_EQ(processor->Connect(kSample, L"ann", L"", true), kAlreadyConnected);
    String user, password;
    processor->BlockGetLumetraUserNamePwd(kSample, user, password);
    // The domain given to the longer overload is put before the user name, as in shop\ann.
    EXPECT_EQ(user, L"shop\\ann");

    // The single fault meets the check for the connection, which then counts as lost. The same
    // call that was refused above is now accepted.
    server.Fail("INIT_serverIsReady", LUMETRA_NO_CONNECTION, 1);
    ASSERT_FALSE(processor->IsConnected(kSample));
    EXPECT_EQ(processor->Connect(kSample, L"ann", L"", true), 0);
    EXPECT_TRUE(processor->IsConnected(kSample));
}

TEST_F(Requests, ADisconnectWaitsForTheConnectBeforeIt)
{
    server.Delay("INIT_connectUTF8", 50);
    processor->AddDataSrc(kSample);
    // Does not wait, so the connect is still under way when the disconnect is queued. Its progress
    // of 100 afterwards shows that it ran to its end and was not cut short.
    const long connect = processor->Connect(kSample, L"ann", L"", false);
    EXPECT_EQ(processor->Disconnect(kSample, true), 0);
    EXPECT_EQ(processor->GetRequestProgress(connect), 100);
    EXPECT_FALSE(processor->IsConnected(kSample));
}

TEST_F(Requests, ACancelledConnectLeavesTheWayFreeForTheNext)
{
    server.Delay("INIT_connectUTF8", -1, 1);
    processor->AddDataSrc(kSample);
    const long id = processor->Connect(kSample, L"ann", L"", false);
    // Makes sure that the connect has begun, so that the cancel meets a running request and not
    // one still waiting in the queue.
    ASSERT_TRUE(Eventually([&] { return processor->GetRequestProgress(id) > 0; }));
    EXPECT_EQ(processor->CancelRequest(id), 0);
    server.ClearFaults();
    // The cancelled connect may hold its place for a moment after its call returns, so the next
    // one is tried until it gets through.
    EXPECT_TRUE(Eventually([&] { return processor->Connect(kSample, L"ann", L"", true) == 0; }));
}

TEST_F(Requests, AWaitEndsWithTheRealResult)
{
    ASSERT_EQ(Connect(), 0);
    // The delay makes a wait that returns too early visible, because the file would not be
    // complete yet.
    server.Delay("VYXM_getPPDEx", 50);
    EXPECT_EQ(processor->GetPPDFile(kSample, Description(), true), 0);
    EXPECT_EQ(ReadFile(server.Local("press.ppd")), server.Read("descriptions/en/press.ppd"));

    const String local = platform::ToText(server.Local("ü.json"));
    EXPECT_EQ(processor->GetJSONFile(kSample, L"/not-scsi0/Dovrik/TagsInfo", local, true), 0);
    // A missing file ends as a cancelled request, and the file from the earlier download to the
    // same path must keep its content.
    EXPECT_EQ(processor->GetJSONFile(kSample, L"/not-scsi0/missing", local, true), kRequestCancelled);
    EXPECT_EQ(ReadFile(server.Local("ü.json")), server.Read("files/not-scsi0/Dovrik/TagsInfo"));

    server.ClearFaults();
    server.Fail("VYXM_getPPDEx", LUMETRA_NO_CONNECTION);
    EXPECT_EQ(processor->GetPPDFile(kSample, Description(), true), LUMETRA_NO_CONNECTION);
    EXPECT_EQ(processor->GetPPDFile(L"nowhere", Description(), true), kDataSourceNotFound);
}

TEST_F(Requests, ADownloadThatHangsHoldsUpNeitherOthersNorTheShutDown)
{
    ASSERT_EQ(Connect(L"ann", L"", L"de"), 0);
    server.Delay("VYXM_getPPDEx", -1);
    const auto start = std::chrono::steady_clock::now();
    // Without waiting, a positive value is the number of the request and not a result.
    ASSERT_GT(processor->GetPPDFile(kSample, Description(), false), 0);

    String text = L"untouched";
    // If there is no text for the key, the caller's string stays as it was.
    EXPECT_EQ(processor->ReadDisplayStringFromDataSrc(kSample, L"", L"NO_SUCH_KEY", text), LUMETRA_NO_TEXT);
    EXPECT_EQ(text, L"untouched");
    EXPECT_EQ(processor->ReadDisplayStringFromDataSrc(kSample, L"", L"MEASURED_GLOSS", text), 0);
    EXPECT_EQ(text, L"Sample Press glänzend, 190\u00A0lpi");

    // The download would hang without end, so the shutdown has to break it off, and no
    // half-written file may be left behind.
    processor.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
    EXPECT_FALSE(platform::Exists(server.Local("press.ppd")));
}

TEST_F(Requests, AConnectThatHangsHoldsUpNoOtherServer)
{
    const String other = L"sample-server";
    server.Delay("SERVER_getInfo", -1);
    for (const String& address : {kSample, other})
        ASSERT_EQ(processor->AddDataSrc(address), 0);
    const long hanging = processor->Connect(kSample, L"ann", L"", false);
    // Waits until the first connect is well into its steps, so that it really blocks when the
    // second server is connected.
    ASSERT_TRUE(Eventually([&] { return processor->GetRequestProgress(hanging) > 30; }));
    EXPECT_EQ(processor->Connect(other, L"ann", L"", true), 0);
    EXPECT_GT(processor->GetRequestProgress(hanging), 30) << "it hangs still";
}

TEST_F(Requests, KeysAndDefaultsArriveInTheCallersRecords)
{
    ASSERT_EQ(Connect(), 0);
    CDataDeviceKeys keys;
    keys.m_strFlags = "fpinstallableoptions";
    // The empty entry names the key that is asked for. The answer fills in its options and adds no
    // other keys.
    keys.m_mapKeyOptions[L"QZFoldOpt"] = {};
    ASSERT_EQ(processor->GetKeysOptionsOutsidePPD(kSample, keys, true), 0);
    EXPECT_EQ(keys.m_mapKeyOptions.size(), 1u);
    EXPECT_THAT(keys.m_mapKeyOptions[L"QZFoldOpt"], ElementsAre(KeyValue(L"False"), KeyValue(L"True")));
    // Asks for the keys of the device into the same record, which grows from 1 key to 19.
    ASSERT_EQ(processor->GetDeviceKeys(kSample, keys, true), 0);
    EXPECT_EQ(keys.m_mapKeyOptions.size(), 19u);

    CDataDeviceKeysDefaultValues defaults;
    defaults.m_mapKeyDefaults[L"QZFinisherOpt"] = L"";
    ASSERT_EQ(processor->GetKeysDefaultValues(kSample, defaults, true), 0);
    EXPECT_EQ(defaults.m_mapKeyDefaults[L"QZFinisherOpt"], L"PB300");
}

TEST_F(Requests, QueuedJobActionsRunInTheirOrderAndBeforeTheShutDown)
{
    // Refused before a connection exists and not kept for later, so job 102 must still be there at
    // the end.
    EXPECT_EQ(processor->PerformJobAction(kSample, L"102", kJobActionDelete, false), kDataSourceNotFound);
    ASSERT_EQ(Connect(), 0);
    // Only the first action is slowed down. If the two did not take turns, the print could
    // overtake it and the final status would differ.
    server.Delay("JOBM_performAction", 50, 1);
    EXPECT_EQ(processor->PerformJobAction(kSample, L"101", kJobActionRipHold, false), 0);
    EXPECT_EQ(processor->PerformJobAction(kSample, L"101", kJobActionPrint, false), 0);
    // Neither the disconnect nor the shutdown may drop the two queued actions, though nothing here
    // waits for them.
    processor->Disconnect(kSample, false);
    processor.reset();
    EXPECT_EQ(server.JobAttribute("101", "status"), "done printing");
    EXPECT_TRUE(server.HasJob("102"));
}
