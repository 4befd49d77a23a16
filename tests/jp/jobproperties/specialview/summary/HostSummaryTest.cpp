/*
 * Drives the summary window through the calls a host makes to create, update and delete it, and
 * reads the result back row by row as a screen reader would get it. Start must come first, because
 * it fills the server handle and the frame that Create passes on. Create then stores the new
 * window in the fixture's summary pointer, which Update and Shown read. Each Create passes that
 * same pointer variable, so a test with several summaries has to keep the earlier pointers itself.
 */
#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"

#include <wx/frame.h>

using testing::Contains;
using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;
using testing::StartsWith;

namespace
{
using Lines = std::vector<std::string>;

class HostsSummary : public HostTest
{
protected:
    /// With the library's own windows.
    HostsSummary() : HostTest(true) { services.reset(); }

    // Returns void because ASSERT_EQ can only be used in functions that do.
    void Start(const wchar_t* job)
    {
        // The job is opened through the session, while the summary calls take the server that
        // belongs to that session, so both are needed.
        void* session = Connect();
        handle = HostSessions::Find(session)->GetJPServer();
        ASSERT_EQ(JPW2NewJPJob(session, job), 0);
        frame = std::make_unique<wxFrame>(nullptr, wxID_ANY, "Host");
    }

    // Without groups the list is null and the rows come from the job. A list made here lives until
    // the end of the full expression, so it is there for the whole call but not after it.
    long Create(const std::optional<KeyValues>& groups = {})
    {
        return JP1_1CreateSummaryUI(handle, frame.get(), nullptr, JP_SCOPE_DRIVER,
                                    groups ? MakeSDMList(*groups).get() : nullptr, &summary);
    }
    long Update(const KeyValues& settings)
    {
        return JP1_1UpdateSummaryUI(handle, summary, MakeSDMList(settings).get());
    }

    /// "[group]" and "name: text".
    Lines Shown() const
    {
        // The reference form of dynamic_cast throws if the window is of another class, so a wrong
        // pointer ends the test instead of giving odd rows.
        const auto& table = dynamic_cast<JPSummaryUI&>(*static_cast<wxWindow*>(summary));
        Lines lines;
        for (int row = 0; row < table.GetAccessibleRowCount(); ++row) {
            const accessibility::Item name = table.GetAccessibleItem(row, 0);
            const wxString text = table.GetAccessibleItem(row, 1).text;
            lines.push_back(
                (name.level == 0 ? "[" + name.text + "]" : name.text + ": " + text).utf8_string());
        }
        return lines;
    }

    void* handle = nullptr;
    void* summary = nullptr;
    std::unique_ptr<wxFrame> frame;
};
}  // namespace

// An empty pair closes a group. "Nothing" is closed without entries and "Not closed" never gets
// its empty pair, so only "Order" appears, including its entry without a name. Paid stays out even
// when the update sends it.
TEST_F(HostsSummary, AHostsOwnListShowsItsClosedGroupsAndFollowsUpdates)
{
    Start(L"101");
    // clang-format off
    ASSERT_EQ(Create(KeyValues{
        {L"empty", L"Nothing"}, {},
        {L"order", L"Order"}, {L"Due", L"Monday"}, {L"QZDuplex", L"TopTop"}, {L"", L"Rush"}, {},
        {L"open", L"Not closed"}, {L"Paid", L"No"},
    }), JP_OK);
    EXPECT_THAT(Shown(), ElementsAre("[Order]", "Due: Monday", "QZDuplex: TopTop", ": Rush"));

    // A host may send its list again as it is, with headers and separators.
    EXPECT_EQ(Update({{L"order", L"Order"}, {L"Due", L"Friday"}, {L"QZDuplex", L"False"}, {L"Paid", L"Yes"}, {}}),
              JP_OK);
    // clang-format on
    EXPECT_THAT(Shown(), ElementsAre("[Order]", "Due: Friday", "QZDuplex: False", ": Rush"));
    // The second delete and the later update get a pointer that is already gone and must report
    // failure.
    EXPECT_EQ(JP1_1DeleteSummaryUI(summary), JP_OK);
    EXPECT_EQ(JP1_1DeleteSummaryUI(summary), JP_FAILED);
    EXPECT_EQ(Update({KeyValue(L"Due", L"Never")}), JP_FAILED);
}

TEST_F(HostsSummary, AJobReadsTheSameAtFirstAndAfterAnUpdate)
{
    // Patched before Start, so that the job already has these values when it is opened.
    server.Patch(
        "jobs.json",
        R"({"102": {"attributes": {"PageSize": "custom", "CustomPageSize": "720 864", "Notes1": "Rush"}}})");
    Start(L"102");
    ASSERT_EQ(Create(), JP_OK);
    const Lines first = Shown();
    EXPECT_THAT(first, IsSupersetOf({"Duplex: Book (head to head)", "Notes 1: Rush"}));
    EXPECT_THAT(first, Contains(ContainsRegex("^Page size: .*720.*864")));
    // A host's list may have rows without a name, but the job's own summary may not.
    EXPECT_THAT(first, Not(Contains(StartsWith(":"))));

    EXPECT_EQ(Update({KeyValue(L"PageSize", L"CustomPageSize0"), KeyValue(L"CustomPageSize", L"648 792")}),
              JP_OK);
    EXPECT_THAT(Shown(), Contains(ContainsRegex("^Page size: .*648.*792")));
    // With a named size, the row shows only that name and no longer the custom measurements.
    EXPECT_EQ(Update({KeyValue(L"PageSize", L"A3"), KeyValue(L"CustomPageSize", L"False")}), JP_OK);
    EXPECT_THAT(Shown(), Contains("Page size: A3"));

    // The password must show up as asterisks, and its digits in no row at all.
    EXPECT_EQ(Update({KeyValue(L"QZDuplex", L"False"), KeyValue(L"*DeptPassword", L"471147")}), JP_OK);
    EXPECT_THAT(Shown(), Contains("Duplex: Off"));
    EXPECT_THAT(Shown(), Contains(HasSubstr(": ***")));
    EXPECT_THAT(Shown(), Not(Contains(HasSubstr("471147"))));
    EXPECT_EQ(Update({KeyValue(L"DeptPassword", L"")}), JP_OK);

    // A null list drops everything the updates changed and brings back the rows of the first
    // reading.
    EXPECT_EQ(JP1_1UpdateSummaryUI(handle, summary, nullptr), JP_OK);
    EXPECT_THAT(Shown(), testing::ContainerEq(first));
    EXPECT_EQ(JP1_1DeleteSummaryUI(summary), JP_OK);
}

TEST_F(HostsSummary, EachTakesASlotUntilItIsDeleted)
{
    Start(L"101");
    // An empty list is refused, unlike a missing one, which Create accepts in the test above.
    EXPECT_EQ(Create(KeyValues()), JP_FAILED) << "an empty list";
    const KeyValues list = {KeyValue(L"order", L"Order"), KeyValue(L"Due", L"Monday"), KeyValue()};
    std::vector<void*> summaries;
    // The limit of 20 ends the loop even if creation never fails. The eleventh attempt is expected
    // to fail, which leaves ten.
    while (summaries.size() < 20 && Create(list) == JP_OK)
        summaries.push_back(summary);
    ASSERT_EQ(summaries.size(), 10u);

    EXPECT_EQ(JP1_1DeleteSummaryUI(summaries[3]), JP_OK);
    EXPECT_EQ(Create(list), JP_OK);
    // The new window takes the place of the deleted one, since the loop below expects each delete
    // to succeed.
    summaries[3] = summary;
    for (void* each : summaries)
        EXPECT_EQ(JP1_1DeleteSummaryUI(each), JP_OK);
}
