// Which jobs a job list shows, and in which order.
#pragma once

#include "JobInfo.h"

namespace vyx_ap_internal_framework
{
struct CDataViewInfo {
    /// An attribute's key.
    String m_strSortKey;
    /// "ViewTypeHeldJobs", "ViewTypePrintedJobs", ...; a type that is not known shows all jobs.
    String m_strViewType;
    bool m_bAscending = true;
};

bool IsVisible(const CDataViewInfo& view, const CJobInfo& job);

/// Jobs that the key does not tell apart stand with the latest first. Throws std::invalid_argument when
/// there is something to sort and no key.
void SortView(const CDataViewInfo& view, std::vector<const CJobInfo*>& jobs);
}  // namespace vyx_ap_internal_framework
