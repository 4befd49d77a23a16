// A host with a window of its own edits mixed media through the public functions.

#include "HostFixture.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/frame/MainWindow.h"

namespace
{
class HostMedia : public HostTest
{
protected:
    HostMedia() : HostTest(true)
    {
        services->makeWindow = MakeMainWindow;
        session = Connect();
    }

    void Prepare(const wchar_t* job)
    {
        ASSERT_EQ(JPW2NewJPJob(session, job), 0);
        ASSERT_EQ(JPW2PreparePICUI(session, nullptr, JP_JOB_UNIT_MM), 0);
    }

    KeyValues GetSetting(int id) const
    {
        SDMList settings;
        EXPECT_EQ(JPW2GetMMSetting(session, id, settings.Out()), 0);
        return ToKeyValues(settings.get());
    }

    std::string Saved(const std::string& job, const std::string& key)
    {
        EXPECT_EQ(JPW2SaveJob(session, wxString(job).wc_str(), nullptr), 0);
        return server.JobAttribute(job, key);
    }

    void* session = nullptr;
};
}  // namespace

TEST_F(HostMedia, CoversComeBackAsTheyWereDefined)
{
    Prepare(L"101");
    int front = 9;
    int back = 9;
    EXPECT_EQ(JPW2GetCoversDefined(session, &front, &back), 0);
    EXPECT_EQ(std::pair(front, back), std::pair(0, 0));
    EXPECT_EQ(JPW2SetCoversDefined(session, 1, 4), 0);
    EXPECT_EQ(JPW2GetCoversDefined(session, &front, &back), 0);
    EXPECT_EQ(std::pair(front, back), std::pair(1, 4));
    EXPECT_EQ(JPW2SetCoversOn(session, true), 0);
    EXPECT_EQ(Saved("101", "RangeNum0"), "1");
    EXPECT_EQ(Saved("101", "RangeNum1"), "-1");
}

TEST_F(HostMedia, EntriesAreAddedChangedAndDescribed)
{
    Prepare(L"101");
    EXPECT_EQ(JPW2IsMediaAvailable(session, L"Page"), 1);
    EXPECT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"2-3", L""), 0);
    unsigned ids[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", ids), 0);
    const int id = ids[1];

    unsigned named[] = {1, ids[1]};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"@SetQZMediaColor", L"Yellow", named), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(id), L"*QZMediaColor"), "Yellow");
    EXPECT_NE(JPW2AddMediaRanges(session, L"RestorePage", L"2-3", named), 0) << "it is there";

    KeyValues settings = GetSetting(id);
    StrUtl::SetOrAppend(settings, {L"*QZMediaColor", L"Blue"});
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(settings).get(), id), 0);
    wchar_t* tip = nullptr;
    EXPECT_EQ(JPW2GetMixedMediaToolTips(session, id, L"", &tip), 0);
    EXPECT_THAT(wxString(tip).utf8_string(), testing::HasSubstr("Blue"));
    JPW2SDMFree(tip);

    EXPECT_EQ(Saved("101", "QZMMInUse"), "True");
    EXPECT_EQ(Saved("101", "RangeNum0"), "2-3");
}

TEST_F(HostMedia, AFinishingSetIsRead)
{
    Prepare(L"107");
    SDMList sets;
    EXPECT_EQ(JPW2GetFinishSets(session, sets.Out()), 0);
    EXPECT_FALSE(ToKeyValues(sets.get()).empty());
}
