#include "LongMaster.h"
#include "jp/jobproperties/specialview/preview/pages/LayoutInfo.h"
#include "jp/jobproperties/specialview/preview/pages/PageControl.h"
#include "jp/platform/Paths.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"

#include <atomic>
#include <gmock/gmock.h>

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace
{
class PageList : public testing::Test
{
protected:
    PageList() : session(sample.Open({"101"})) { InstallJpegHandler(); }

    std::unique_ptr<PageControl> Open(const wxString& job, std::vector<PageInfo> pages)
    {
        return std::make_unique<PageControl>(*session, job, std::move(pages), [this] { ++announcements; });
    }

    static void Request(PageControl& list, const std::vector<int>& indexes)
    {
        std::vector<ThumbnailRequest> requests;
        for (const int index : indexes)
            requests.push_back({
                index, {200, 260}
            });
        list.RequestBitmaps(requests);
    }

    /// "index: width x height" or "index: none", in the order of arrival.
    static std::vector<std::string> Await(PageControl& list, size_t count)
    {
        std::vector<std::string> answers;
        Eventually([&] {
            for (const auto& [index, image] : list.TakeBitmaps())
                answers.push_back(
                    std::to_string(index) + ": " +
                    (image ? std::to_string(image->GetWidth()) + "x" + std::to_string(image->GetHeight())
                           : "none"));
            return answers.size() >= count;
        });
        return answers;
    }

    std::filesystem::path Folder(const wxString& job) const
    {
        return platform::ToPath(session->GetResourceManager().GetJobTempPath(job));
    }

    std::vector<std::string> Files(const wxString& job) const
    {
        std::vector<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(Folder(job)))
            names.push_back(file.path().filename());
        return names;
    }

    SampleJobs sample;
    SampleJobs::Session session;
    std::atomic<int> announcements{0};
};
}  // namespace

TEST_F(PageList, InsertedSheetsHaveNoNumberAndNoPicture)
{
    std::vector<PageInfo> pages = {{PAGE_OF_JOB}, {PAGE_BLANK}, {PAGE_OF_JOB}, {PAGE_TAB}, {PAGE_OF_JOB}};
    pages.resize(10, {PAGE_TAB});
    const auto list = Open("101", pages);
    std::string titles;
    for (int index = 0; index < 5; ++index)
        titles += list->GetPageTitle(index).ToStdString() + " ";
    EXPECT_EQ(titles, "1 Blank 2 Tab 3 ");
    EXPECT_EQ(list->GetTabNum(8), 4);
    EXPECT_EQ(list->GetTabNum(9), 0) << "the next bank";

    Request(*list, {1, 4});
    EXPECT_THAT(Await(*list, 2), ElementsAre("1: none", "4: 200x141"));
    EXPECT_THAT(Files("101"), ElementsAre("2.jpg"));
}

TEST_F(PageList, OnlyWhatIsAskedForIsFetchedInThatOrderAndTurnedOnce)
{
    // The second page is wide and lies on its side; the third is tall and does so too.
    auto list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {2, 1});
    EXPECT_THAT(Await(*list, 2), ElementsAre("2: 200x141", "1: 200x260"));
    EXPECT_THAT(Files("101"), UnorderedElementsAre("1.jpg", "2.jpg"));
    EXPECT_GT(announcements, 0);

    // The next preview finds them by their numbers, and a page that fails holds up nothing.
    sample.Fail("FT_getFile", -4);
    list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {0, 1, 2, 3});
    EXPECT_THAT(Await(*list, 4), UnorderedElementsAre("0: none", "1: 200x260", "2: 200x141", "3: none"));
    EXPECT_THAT(Files("101"), UnorderedElementsAre("1.jpg", "2.jpg"));
}

TEST_F(PageList, ADamagedPictureIsAnsweredWithNone)
{
    sample.Write("files/jobs/101/page-1.jpg", "no picture");
    sample.Write("files/jobs/101/page-2.jpg", "none to turn");
    const auto list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {0, 1, 3});
    EXPECT_THAT(Await(*list, 3), ElementsAre("0: none", "1: none", "3: 200x260"));
}

TEST_F(PageList, ASlowServerHoldsUpNeitherFetchedPagesNorClosing)
{
    auto list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {3});
    Await(*list, 1);

    sample.Delay("FT_getFile", 3000, 1);
    const auto start = std::chrono::steady_clock::now();
    Request(*list, {0, 1, 2, 3});
    EXPECT_THAT(Await(*list, 1), ElementsAre("3: 200x260"));
    std::this_thread::sleep_for(200ms);  // nothing shows that the download has begun
    list.reset();
    EXPECT_EQ(session->GetServer().GetJobThumnailCount("104"), 1) << "the server can be asked meanwhile";
    EXPECT_LT(std::chrono::steady_clock::now() - start, 2s);

    const int before = announcements;
    EXPECT_TRUE(Eventually([&] { return platform::Exists(Folder("101") / "0.jpg"); }));
    EXPECT_EQ(announcements, before);
    EXPECT_THAT(Files("101"), UnorderedElementsAre("0.jpg", "3.jpg"));
}

TEST_F(PageList, ItCanBeScrolledAndClosedAtAnyMoment)
{
    GiveMasterPages(sample, 201);
    for (int round = 0; round < 40; ++round) {
        const auto list = Open("104", std::vector<PageInfo>(201));
        for (int step = 0; step <= round % 5; ++step) {
            const int first = round * 4 + step;
            Request(*list, {first, first + 1, first + 2, first / 2});
            std::this_thread::sleep_for(round % 7 * 1ms);
            for (const Thumbnail& thumbnail : list->TakeBitmaps())
                EXPECT_TRUE(thumbnail.image) << thumbnail.index;
        }
    }
    // The session ends, and its folder goes, while a download is under way.
    sample.Delay("FT_getFile", 300);
    const auto list = Open("104", std::vector<PageInfo>(201));
    Request(*list, {200});
    std::this_thread::sleep_for(50ms);
}

TEST(StripLayout, TheVisibleItemsFollowThePosition)
{
    LayoutInfo layout;
    EXPECT_EQ(layout.GetVisibleItems(0, 720).GetCount(), 0);
    for (int item = 0; item < 10; ++item)
        layout.Add(201);
    const struct {
        int left;
        ItemRange visible;
    } cases[] = {
        {0,    {0, 4}  },
        {220,  {0, 5}  },
        {221,  {1, 5}  },
        {300,  {1, 5}  },
        {1510, {6, 10} },
        {9000, {10, 10}}
    };
    for (const auto& row : cases)
        EXPECT_EQ(layout.GetVisibleItems(row.left, 720), row.visible) << row.left;
}

TEST(StripLayout, TheBufferMovesWhenTheVisibleItemsLeaveIt)
{
    BufferInfo buffer;
    const struct {
        ItemRange visible, held;
    } steps[] = {
        {{0, 10},   {0, 50}  },
        {{40, 50},  {0, 50}  },
        {{45, 55},  {35, 85} },
        {{90, 100}, {50, 100}},
        {{5, 8},    {2, 52}  }
    };
    for (const auto& step : steps) {
        buffer.UpdateBuffer(step.visible, 100);
        EXPECT_EQ(buffer.GetItems(), step.held) << step.visible.first;
    }
}
