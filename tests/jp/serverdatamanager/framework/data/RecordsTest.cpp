// The records of data sources, and the data manager that keeps them.
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/framework/data/Addresses.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/data/UserRequest.h"
#include "tests/Scratch.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;
using testing::ElementsAre;

namespace
{
// The event structures take char* where the tests have literals. Writing through the result would
// be undefined behaviour, so use it only for text that is read.
char* Chars(const char* text)
{
    return const_cast<char*>(text);
}
}  // namespace

TEST(ResultCodes, EveryCodeHasAText)
{
    EXPECT_EQ(GetErrorTxt(kDataSourceNotFound), L"Specified Data Source (Server) not found");
    EXPECT_TRUE(GetErrorTxt(-9).StartsWith(L"Lumetra error -9 "));
    // Codes without a text of their own, positive ones included, get a fallback that contains the
    // number.
    for (const long code : {-3036, -2000, 5})
        EXPECT_EQ(GetErrorTxt(code), L"Please add error description for " + std::to_wstring(code));
}

TEST(Addresses, AreUnicastAndCompareByOctets)
{
    for (const wchar_t* text : {L"192.168.0.1", L"10.0.0.1:80"})
        EXPECT_TRUE(IsIP(text)) << text;
    for (const wchar_t* text :
         {L"0.1.2.3", L"224.0.0.1", L"10.0.0.256", L"10.0.0", L"10.0.0.4294967297", L"press"})
        EXPECT_FALSE(IsIP(text)) << text;
    // The result is the difference of the first octets that differ, here 2 - 10 = -8; a text
    // comparison would put "10" before "2". Octets left out at the end count as 0.
    EXPECT_EQ(CompareIP(L"10.0.0.2", L"10.0.0.10"), -8);
    EXPECT_EQ(CompareIP(L"10.1", L"10.1.0.0"), 0);
}

TEST(DataMgr, AStateDecidesWhetherASourceMayBeAddedOrConnected)
{
    const struct {
        enumDataSourceConnectionState state;
        long add, connect;
    } rows[] = {
        {kDataSourceNotConnected, -3005, 0},  {kDataSourceConnecting, -3007, -3007},
        {kDataSourceConnected, -3006, -3006}, {kDataSourceDisconnecting, -3008, -3008},
        {kDataSourceDisconnected, -3009, 0},
    };
    CDataMgr data;
    // Despite its name, the check fails for a source that has no record: it wants a known source
    // that is free to connect.
    EXPECT_EQ(data.VerifyDataSourceNotInDB(L"a"), kDataSourceNotFound);
    EXPECT_EQ(data.VerifyDataSourceNotInDB(L""), kNullParameter);
    ASSERT_EQ(data.AddDataSrc(L"a"), 0);
    for (const auto& row : rows) {
        data.SetDataSrcConnectionState(L"a", row.state);
        EXPECT_EQ(data.AddDataSrc(L"a"), row.add);
        EXPECT_EQ(data.VerifyDataSourceNotInDB(L"a"), row.connect);
        // A successful check also marks the source as connecting, so adding it now gives
        // kAlreadyConnecting. A refused check leaves the state alone, and adding gives the same
        // code as before.
        EXPECT_EQ(data.AddDataSrc(L"a"), row.connect ? row.add : kAlreadyConnecting);
    }
}

TEST(DataMgr, EventsChangeTheRecordAndAreAnnounced)
{
    std::vector<enumSubscription> announced;
    CDataMgr data({}, [&](const CEvent& event) {
        announced.push_back(event.GetType());
        return kSuccess;
    });
    CDataTransConnect connect;
    connect.m_vecDevices.resize(2);
    connect.m_vecDevices[1].m_sName = "office";
    connect.SetUserPswd(L"ann", L"secret");
    data.AddDataSrc(L"a");
    ASSERT_EQ(data.UpdateDataSource(L"a", connect), 0);

    data.OnLumetraEvent(L"a", LumetraDeviceEvent{52, Chars("Jam"), Chars("office")});
    // An event for a source without a record is dropped without an announcement, which is why the
    // list below has two server data entries for three events.
    data.OnLumetraEvent(L"unknown", LumetraDeviceEvent{52, Chars("Fire"), Chars("office")});
    // The zero in the middle makes sure that the data is copied by its length of 3 and not as a C
    // string.
    char bytes[] = {1, 0, 2};
    LumetraSummaryJob jobs[] = {{{Chars("a"), nullptr, nullptr}, 1, nullptr, {}, 2, bytes, 3}, {}};
    // Only the array with count 2 yields jobs. A null array with count 5 and a real array with
    // count -1 both read as empty, and the blank second job still becomes an entry, with no data.
    data.OnLumetraEvent(L"a", LumetraJobSummaryEvent{nullptr, jobs, nullptr, jobs, 5, 2, 0, -1});
    data.OnLumetraServerConnectionLost(L"a");

    CDataSourceUserInfo info;
    ASSERT_EQ(data.GetDataSourceInfo(L"a", info), 0);
    // The device event is matched by name, so only the second device, "office", gets the error.
    EXPECT_FALSE(info.m_vecDevices[0].m_bHasError);
    EXPECT_TRUE(info.m_vecDevices[1].m_bHasError);
    EXPECT_THAT(info.m_jobSummary->m_vecRipping.at(0).m_data, ElementsAre(1, 0, 2));
    EXPECT_TRUE(info.m_jobSummary->m_vecRipping.at(1).m_data.empty());
    EXPECT_TRUE(info.m_jobSummary->m_vecJobs.empty() && info.m_jobSummary->m_vecWaiting.empty());
    EXPECT_EQ(info.GetState(), kDataSourceDisconnected);
    // Losing the connection also clears the password stored by UpdateDataSource.
    EXPECT_EQ(info.GetPassword(), L"");
    EXPECT_THAT(announced, ElementsAre(kSubscriptionDataSourceConnected, kSubscriptionServerData,
                                       kSubscriptionServerData, kSubscriptionDataSourceDisconnected));
}

TEST(DataSource, EnginesComeChangeAndGo)
{
    CDataSourceUserInfo source;
    LumetraRipInfo rip{7, 1, Chars("one"), 0, nullptr};
    // The first number is the kind of change. Kind 1 does nothing for an engine not yet listed,
    // kind 3 adds the engine or updates it in place, and kind 2 removes it.
    source.UpdateServerInfo({1, nullptr, &rip});
    EXPECT_TRUE(source.m_vecRips.empty());
    source.UpdateServerInfo({3, nullptr, &rip});
    rip.state = 9;
    rip.text = Chars("Busy");
    source.UpdateServerInfo({3, nullptr, &rip});
    ASSERT_EQ(source.m_vecRips.size(), 1u);
    // State 9 is not taken over, but the text sent with it is.
    EXPECT_EQ(source.m_vecRips[0].m_eState, 1);
    EXPECT_EQ(source.m_vecRips[0].m_sInfo, "Busy");
    source.UpdateServerInfo({2, nullptr, &rip});
    EXPECT_TRUE(source.m_vecRips.empty());
}

TEST(DataSource, FeaturesNameTheLanguages)
{
    // Bit 0x1 is set even without features. "YES" and "1" both switch a language on, giving 0x221
    // for the two in the third row, while the values "2" and "true" in the last row add nothing.
    const std::pair<FeatureMap, unsigned> rows[] = {
        {{}, 0x1},
        {{{L"VDPImpose", L"2x"}}, 0x1E01},
        {{{L"ppml support", L"YES"}, {L"pdf support", L"1"}}, 0x221},
        {{{L"pcl support", L"2"}, {L"tiff support", L"true"}}, 0x1},
    };
    for (const auto& [features, types] : rows) {
        ServerData source;
        source.m_mapFeatures = features;
        EXPECT_EQ(CServerFeatures(source).GetSupportedPDLTypes(), types);
    }
}

TEST(MediaTypes, PositionsAreTheirValues)
{
    CMediaTypeInfo types;
    // The lookup compares values as text, so position 3 finds "3" and not "03". The entry with the
    // empty name is skipped, which puts Gloss at index 1 and leaves index 2 out of range, answered
    // by -1.
    types.AddValue(L"Padded", L"03");
    types.AddValue(L"", L"4");
    types.AddValue(L"Gloss", L"3");
    EXPECT_EQ(types.GetDisplayValFromMediaPositon(3), L"Gloss");
    EXPECT_EQ(types.GetMediaPositon(1), 3);
    EXPECT_EQ(types.GetMediaPositon(2), -1);

    EXPECT_EQ(types.GetDefaultValuePos(), 0);
    // The number and the text are kept apart: the later "9" changes what GetDefaultVal returns,
    // while the display value and the position still follow the 3.
    types.SetDefaultValue(3);
    types.SetDefaultValue(L"9");
    EXPECT_EQ(types.GetDefaultVal(), L"9");
    EXPECT_EQ(types.GetDefaultDisplayValue(), L"Gloss");
    EXPECT_EQ(types.GetDefaultValuePos(), 3);
}

TEST(TempFolder, EveryNameGetsAFileOfItsOwnInside)
{
    namespace fs = std::filesystem;
    const Scratch scratch;
    // Both objects name the same folder, one with a backslash, yet each must create a directory of
    // its own below it. Until that exists, GetPath without creation reports an incomplete path.
    TempFolder folder(platform::ToText(scratch.path) + L"\\made"),
        other(platform::ToText(scratch.path) + L"/made");
    String top, otherTop;
    EXPECT_EQ(folder.GetPath(top, false), kTempPathIncomplete);
    ASSERT_EQ(folder.GetPath(top, true), 0);
    ASSERT_EQ(other.GetPath(otherTop, true), 0);
    EXPECT_NE(top, otherTop);
    EXPECT_EQ(fs::status(platform::ToPath(top)).permissions(), fs::perms::owner_all);

    // These names would leave the folder, clash or fail if used as they are. "a/b", "a%2Fb" and
    // "a_b" must not be turned into the same file name, and 300 characters exceed the usual limit
    // of 255 bytes.
    const Strings names = {L"",
                           L".",
                           L"..",
                           L"../x",
                           L"a/b",
                           L"a%2Fb",
                           L"a_b",
                           L"/etc/passwd",
                           L"東京",
                           wxString(L'x', 300),
                           L"y" + wxString(L'x', 300)};
    for (const String& name : names) {
        String path;
        ASSERT_EQ(folder.NewFile(L"..", name, path), 0);
        EXPECT_TRUE(std::ofstream(platform::ToPath(path)));
    }
    // The 11 files and the one subfolder made for ".." give 12 entries. Two names sharing a file,
    // or one landing outside, would lower the count.
    EXPECT_EQ(std::distance(fs::recursive_directory_iterator(platform::ToPath(top)), {}),
              long(names.size()) + 1);
    EXPECT_EQ(TempFolder(L"relative").GetPath(top, true), kTempPathIncomplete);
}
