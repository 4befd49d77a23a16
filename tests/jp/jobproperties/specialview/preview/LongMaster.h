// Makes the sample's master a long document.
#pragma once

#include "tests/SampleServer.h"

#include <wx/image.h>

/// `count` should be odd: of an even one, the last page may count as padding.
inline void GiveMasterPages(SampleServer& sample, int count)
{
    std::string pages;
    for (int page = 0; page < count; ++page)
        pages += std::string(page ? "," : "") + R"({"image": "/jobs/104/page-1.jpg", "orientation": 1})";
    sample.Set("jobs.json", "/104/pages", "[" + pages + "]");
}

/// The library does this as it starts.
inline void InstallJpegHandler()
{
    if (!wxImage::FindHandler(wxBITMAP_TYPE_JPEG)) wxImage::AddHandler(new wxJPEGHandler);
}
