/*
 * Runs PageControl against the sample server and checks which previews it fetches, in what order
 * they arrive and how fast it lets go of a download. A test opens a control for a job, asks for
 * pictures by index and polls until the answers are there; the control announces them through a
 * callback that merely counts. The files in the job's temporary folder show what was really
 * downloaded. CallLog tells when a certain server function has been reached, so that a test can
 * close the control in the middle of that very call.
 */
#include "LongMaster.h"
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
/// A download then waits for 90 seconds.
constexpr int kNever = -1;
// Leaves 70 of the 90 seconds as a margin: a slow machine still passes, while a close that waits
// for the download does not.
constexpr auto kFarBelowTheTimeout = 20s;

/// The calls that reach the server while this exists.
class CallLog
{
public:
    // The members are initialized before this body runs, so the folder and the file name exist by
    // the time the variable points to them.
    CallLog() { setenv("VROK_CALL_LOG", m_file.c_str(), 1); }
    ~CallLog() { unsetenv("VROK_CALL_LOG"); }

    // Forgets earlier calls, so that a following Await can only be satisfied by a new one.
    // Removing a file that does not exist is no error.
    void Clear() const { std::filesystem::remove(m_file); }
    bool Await(const std::string& function) const
    {
        // The line break ends the name. Without it, JOBM_getPreviewFilename would also be found in
        // JOBM_getPreviewFilename2.
        return Eventually([&] { return ReadFile(m_file).find(function + "\n") != std::string::npos; });
    }

private:
    const Scratch m_folder;
    // Built from m_folder, so it has to stay declared after it.
    const std::filesystem::path m_file = m_folder.path / "calls";
};

class PageList : public testing::Test
{
protected:
    PageList() : session(sample.Open({"101"})) { InstallJpegHandler(); }

    std::unique_ptr<PageControl> Open(const wxString& job, std::vector<PageInfo> pages)
    {
        // The callback refers to the fixture's counter, so a control must be gone before the
        // fixture is. Tests keep it in a local variable for that reason.
        return std::make_unique<PageControl>(*session, job, std::move(pages), [this] { ++announcements; });
    }

    // All indexes go into a single request, in the given order. The box of 200 x 260 explains the
    // sizes in the answers: a tall page fills it, a wide one is limited by the width and comes out
    // as 200x141.
    static void Request(PageControl& list, const std::vector<int>& indexes)
    {
        std::vector<ThumbnailRequest> requests;
        for (const int index : indexes)
            requests.push_back({index, {200, 260}});
        list.RequestBitmaps(requests);
    }

    /// "index: width x height" or "index: none", in the order of arrival.
    static std::vector<std::string> Await(PageControl& list, size_t count)
    {
        std::vector<std::string> answers;
        // TakeBitmaps hands over what has arrived since the last call, so the answers are
        // collected over several polls. If too few come, the result is simply short and the
        // caller's matcher shows what is missing.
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

    // A directory is listed in no particular order, so expectations of more than one name must not
    // depend on it.
    std::vector<std::string> Files(const wxString& job) const
    {
        std::vector<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(Folder(job)))
            names.push_back(file.path().filename());
        return names;
    }

    // The order of these members matters: the log is set up before the sample server is created,
    // and the session is destroyed before the sample and the log it may still need.
    CallLog calls;
    SampleJobs sample;
    SampleJobs::Session session;
    // Atomic because the announcement may come from a thread that fetches pictures while the test
    // reads the number.
    std::atomic<int> announcements{0};
};
}  // namespace

TEST_F(PageList, InsertedSheetsHaveNoNumberAndNoPicture)
{
    std::vector<PageInfo> pages = {{PAGE_OF_JOB}, {PAGE_BLANK}, {PAGE_OF_JOB}, {PAGE_TAB}, {PAGE_OF_JOB}};
    // Adds tabs at 5 to 9. With the one at 3 they take the cuts 0 to 4 up to index 8, and index 9
    // starts again at 0.
    pages.resize(10, {PAGE_TAB});
    const auto list = Open("101", pages);
    std::string titles;
    for (int index = 0; index < 5; ++index)
        titles += list->GetPageTitle(index).ToStdString() + " ";
    EXPECT_EQ(titles, "1 Blank 2 Tab 3 ");
    EXPECT_EQ(list->GetTabNum(8), 4);
    EXPECT_EQ(list->GetTabNum(9), 0) << "the next bank";

    // The blank page at 1 gets no answer at all. Index 4 is the third page of the job, and files
    // count from zero, hence 2.jpg.
    Request(*list, {1, 4});
    EXPECT_THAT(Await(*list, 1), ElementsAre("4: 200x141"));
    EXPECT_THAT(Files("101"), ElementsAre("2.jpg"));

    // A number that no page has, such as 4 or 0, gives the number of pages, 10.
    for (const auto& [number, index] : {std::pair(1, 0), std::pair(3, 4), std::pair(4, 10), std::pair(0, 10)})
        EXPECT_EQ(list->GetIndexFromPageNum(number), index) << number;
}

TEST_F(PageList, TheBankOfTabsIsTheJobsUnlessItHasNoCuts)
{
    for (const auto& [cuts, count] : {std::pair("3", 3), std::pair("0", 5)}) {
        sample.Set("jobs.json", "/102/attributes/RangeProp2_5", std::string("\"TotalCuts:") + cuts + "\"");
        // The old session has to end before the next one opens, which then reads the changed
        // attribute.
        session.reset();
        session = sample.Open({"102"});
        const auto list = Open("102", std::vector<PageInfo>(6, {PAGE_TAB}));
        EXPECT_EQ(list->GetTabCount(), count);
        EXPECT_EQ(list->GetTabNum(count), 0);
    }
}

TEST_F(PageList, APageKeepsItsPictureWhenOthersComeAndGo)
{
    const auto list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {0, 1});
    // Makes sure that at least one picture has been fetched under the old indexes before the pages
    // move.
    ASSERT_TRUE(Eventually([&] { return announcements > 0; }));

    list->DeletePage(0);
    const SizeInfo tall = {61200, 90000};
    // A position behind the end means the end: three pages are left, so the tab lands at 3.
    EXPECT_EQ(list->InsertPage({PAGE_TAB, tall}, 7), 3);
    EXPECT_EQ(list->GetPaperMaxHeight(), 90000);
    // Copies the job's third page to the front. The list is then pages 3, 2, 3, 4 and the tab, and
    // both copies must lead to the same picture.
    EXPECT_EQ(list->InsertPage(list->GetPages()[1], 0), 0);
    EXPECT_EQ(list->GetPageTitle(2), "3");
    // Only the job's third page is wide. What was asked for under the old indexes does not come.
    Request(*list, {0, 2});
    EXPECT_THAT(Await(*list, 2), ElementsAre("0: 200x141", "2: 200x141"));
}

TEST(PageInfo, ItIsDuplexForEveryValueButFalse)
{
    PageInfo page;
    EXPECT_FALSE(page.IsDuplex());
    page.properties = {KeyValue(L"*QZDuplex", L"False")};
    EXPECT_FALSE(page.IsDuplex());
    // The False of another key comes first, so only the value stored under *QZDuplex may decide.
    page.properties = {KeyValue(L"*QZStapler", L"False"), KeyValue(L"*QZDuplex", L"TopBottom")};
    EXPECT_TRUE(page.IsDuplex());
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
    // From here the server delivers nothing, so the two pictures can only come from the files.
    // Their sizes must be the same as before: a file turned a second time would have width and
    // height swapped.
    list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {0, 1, 2, 3});
    EXPECT_THAT(Await(*list, 4), UnorderedElementsAre("0: none", "1: 200x260", "2: 200x141", "3: none"));
    EXPECT_THAT(Files("101"), UnorderedElementsAre("1.jpg", "2.jpg"));
}

TEST_F(PageList, ADamagedPictureIsAnsweredWithNone)
{
    sample.Write("files/jobs/101/page-1.jpg", "no picture");
    sample.Write("files/jobs/101/page-2.jpg", "none to turn");
    // A valid JPEG, but of 64 million pixels; it is answered like a damaged one. Saving it needs
    // the handler that the fixture's constructor installed.
    wxImage(8000, 8000).SaveFile(sample.Path("files/jobs/101/page-3.jpg").string(), wxBITMAP_TYPE_JPEG);
    const auto list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {0, 1, 2, 3});
    EXPECT_THAT(Await(*list, 4), ElementsAre("0: none", "1: none", "2: none", "3: 200x260"));
}

TEST_F(PageList, ASlowServerHoldsUpNeitherFetchedPagesNorClosing)
{
    auto list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {3});
    Await(*list, 1);

    calls.Clear();
    sample.Delay("FT_getFile", kNever, 1);
    const auto start = std::chrono::steady_clock::now();
    Request(*list, {0, 1, 2, 3});
    // Page 3 was asked for last but is already on disk, so it must not queue behind the download
    // that hangs.
    EXPECT_THAT(Await(*list, 1), ElementsAre("3: 200x260"));
    // Only now is a download certain to be under way. Closing earlier might meet an idle control
    // and prove nothing.
    ASSERT_TRUE(calls.Await("FT_getFile"));
    EXPECT_EQ(session->GetServer().GetJobThumnailCount("104"), 1) << "the server can be asked meanwhile";
    list.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, kFarBelowTheTimeout);
    // The download that was broken off must leave no partial file, since the next control would
    // take it for a finished page.
    EXPECT_THAT(Files("101"), ElementsAre("3.jpg"));

    // Breaking off has done the connection no harm.
    list = Open("101", std::vector<PageInfo>(4));
    Request(*list, {0});
    EXPECT_THAT(Await(*list, 1), ElementsAre("0: 200x260"));
}

TEST_F(PageList, TheServerSessionEndsAtOnceInEveryStepOfADownload)
{
    for (const std::string step :
         {"JOBM_getPreviewFilename2", "JOBM_getPreviewFilename", "FT_openSession", "FT_getFile"}) {
        calls.Clear();
        // The second function is reached only if the first one fails, so the first has to fail for
        // this step to be tested.
        if (step == "JOBM_getPreviewFilename") sample.Fail("JOBM_getPreviewFilename2", -4);
        sample.Delay(step, kNever, 1);
        auto list = Open("101", std::vector<PageInfo>(4));
        Request(*list, {0, 1});
        ASSERT_TRUE(calls.Await(step)) << step;

        const auto start = std::chrono::steady_clock::now();
        // The control uses the session and therefore goes first. Connecting again within the limit
        // shows that the abandoned call blocks nobody else.
        list.reset();
        session.reset();
        sample.ClearFaults();
        sample.Connect();
        EXPECT_LT(std::chrono::steady_clock::now() - start, kFarBelowTheTimeout) << step;
        session = sample.Open({"101"});
    }
}

TEST_F(PageList, ItCanBeScrolledAndClosedAtAnyMoment)
{
    GiveMasterPages(sample, 201);
    for (int round = 0; round < 40; ++round) {
        const auto list = Open("104", std::vector<PageInfo>(201));
        for (int step = 0; step <= round % 5; ++step) {
            // The highest index is 39 * 4 + 4 + 2 = 162, within the 201 pages. The last entry
            // jumps back to half the position, and in round 0 it asks for page 0 twice.
            const int first = round * 4 + step;
            Request(*list, {first, first + 1, first + 2, first / 2});
            std::this_thread::sleep_for(round % 7 * 1ms);
            for (const Thumbnail& thumbnail : list->TakeBitmaps())
                EXPECT_TRUE(thumbnail.image) << thumbnail.index;
        }
    }
    // The session ends, and its folder goes, while a download is under way.
    sample.Delay("FT_getFile", 300);
    // Destroyed at the end of the test, 50 ms into the delayed download and before the fixture
    // ends the session.
    const auto list = Open("104", std::vector<PageInfo>(201));
    Request(*list, {200});
    std::this_thread::sleep_for(50ms);
}
