/*
 * Filters and orders jobs for a list by their attributes. IsVisible tests a job's status against
 * the mask of the view type. SortView works out a rank for each job once, sorts by the ranks and
 * writes the pointers back in the new order; the jobs themselves stay untouched.
 */
#include "JobViews.h"

#include "Texts.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr auto kStatus = L"status";
constexpr auto kTime = L"time";
constexpr auto kQueueIndex = L"queue index";
constexpr auto kWindow = L"theWindow";

constexpr struct {
    const wchar_t* type;
    int statuses;
} kViews[] = {
    {L"ViewTypeWaitPrintJobs", kJobWaitingToPrint | kJobPrintingSuspended},
    {L"ViewTypeWaitProcessJobs", kJobWaitingToRip},
    {L"ViewTypeHeldJobs", kJobSpooling | kJobDoneSpooling | kJobDoneRipping},
    {L"ViewTypeArchivedJobs", kJobArchived},
    {L"ViewTypeTesselJobs", kJobTesselMaster},
    {L"ViewTypePrintedJobs", kJobDonePrinting},
};

/// What a job is sorted by, most significant first. Each sort key uses some of the four.
using Rank = std::tuple<wxString, long, wxString, long>;

// Slots that a key does not use hold the same value for every job, so the comparison falls through
// to the next slot. Both directions of the sort use the same rank.
Rank RankOf(const CJobInfo& job, const String& key)
{
    const long time = LeadingNumber(job.GetValue(kTime));
    if (key == kStatus) return {{}, job.GetJobStatus(), job.GetValue(kQueueIndex), time};
    // The negated status puts higher status numbers first in ascending order: printing gives -64
    // and stands before waiting to print with -32.
    if (key == kQueueIndex)
        return {job.GetValue(L"vexon").Lower(), -job.GetJobStatus(), job.GetValue(kQueueIndex), time};
    if (key.CompareNoCase(kWindow) == 0)
        return {job.GetValue(kWindow).Lower(), job.GetJobStatus(), job.GetValue(kQueueIndex), time};
    if (key == kTime || key == L"date") return {{}, 0, {}, time};

    const String value = job.GetValue(key);
    if (key == L"size") return {{}, 0, {}, LeadingNumber(value)};
    // A job that lacks the value stands before one whose value is 0.
    if (key == L"num pages" || key == L"num copies") return {{}, !value.empty(), {}, LeadingNumber(value)};
    return {value.Lower(), 0, {}, 0};
}
}  // namespace

bool IsVisible(const CDataViewInfo& view, const CJobInfo& job)
{
    // One common bit is enough. The mask of ViewTypeHeldJobs is 1 + 2 + 16 = 19, so done ripping
    // (16) is shown and ripping (8) is not. An unknown status is 0 and fits no mask.
    for (const auto& row : kViews)
        if (view.m_strViewType == row.type) return (job.GetJobStatus() & row.statuses) != 0;
    return true;
}

void SortView(const CDataViewInfo& view, std::vector<const CJobInfo*>& jobs)
{
    if (jobs.size() < 2) return;
    if (view.m_strSortKey.empty()) throw std::invalid_argument("a job list needs a sort key");

    struct Row {
        Rank rank;
        long time;
        const CJobInfo* job;
    };
    std::vector<Row> rows;
    for (const CJobInfo* job : jobs)
        rows.push_back({RankOf(*job, view.m_strSortKey), LeadingNumber(job->GetValue(kTime)), job});
    std::stable_sort(rows.begin(), rows.end(), [&](const Row& a, const Row& b) {
        // With equal ranks the later time comes first in both directions; jobs that are equal in
        // this too keep the order they came in.
        if (a.rank == b.rank) return a.time > b.time;
        return view.m_bAscending ? a.rank < b.rank : b.rank < a.rank;
    });
    std::transform(rows.begin(), rows.end(), jobs.begin(), [](const Row& row) { return row.job; });
}
}  // namespace vyx_ap_internal_framework
