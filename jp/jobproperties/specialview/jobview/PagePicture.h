// One side of a sheet as line art: its kind of paper, what is printed on it, staples and holes.
#pragma once

#include "jp/jobproperties/jpmanager/jobs/JPJobPageInfo.h"

#include <wx/bitmap.h>

/// The long edge of the printer's smallest and largest page, in pixels.
constexpr int kSmallestPageEdge = 58;
constexpr int kLargestPageEdge = 90;

/// With the ear of a tab.
wxSize GetPageSideSize(const PAGEINFO& page);
/// `mirrored` gives the back of a two-sided page.
wxBitmap GetPageBitmap(const PAGEINFO& page, bool mirrored);
