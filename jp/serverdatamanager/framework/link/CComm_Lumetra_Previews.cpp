#include "CComm_Lumetra.h"
#include "vrokvyxm.h"

namespace vyx_ap_internal_framework
{
namespace
{
/// Seconds; the server may have to render the page first.
constexpr int kPreviewTimeout = 90;
/// What the requests for a name take as the kind of image.
constexpr int kImageKind = 3;

struct PageImage {
    char path[LUMETRA_PREVIEW_NAME_SIZE] = {};
    int orientation = 0;

    int Rotation() const
    {
        constexpr int kDegrees[] = {0, 0, 90, 270, 180};
        return orientation > 0 && orientation < int(std::size(kDegrees)) ? kDegrees[orientation] : 0;
    }
};

/// The result says nothing about the page.
bool IsUnanswered(long result)
{
    return IsConnectionLost(result) || result == kRequestCancelled;
}

long FindImage(LumetraSessionHandle* jobs, const std::string& job, long page, PageImage& image)
{
    const int number = static_cast<int>(page) + 1;
    const long result = Call(JOBM_getPreviewFilename2, jobs, job.c_str(), number, 0, 0, 0, 0.0, kImageKind,
                             image.path, &image.orientation);
    if (result == kSuccess || IsUnanswered(result)) return result;
    // Older servers know no orientation.
    image = {};
    return Call(JOBM_getPreviewFilename, jobs, job.c_str(), number, 0, 0, 0, 0.0, kImageKind, image.path);
}
}  // namespace

long CComm_Lumetra::BlockGetPreviewPagesCount(const String& server, const String& job, long& count)
{
    return WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* jobs) {
        int pages = 0;
        const long result = Call(JOBM_getNumPages, jobs, Utf8(job).c_str(), &pages);
        if (result == kSuccess) count = pages;
        return result;
    });
}

long CComm_Lumetra::BlockGetPreviewPagesCountEx(const String& server, const String& job, long& count)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        const TimeoutGuard timeout(connection, kPreviewTimeout);
        PageImage image;
        long pages = 0, result;
        while ((result = FindImage(jobs, Utf8(job), pages, image)) == kSuccess)
            ++pages;
        if (IsUnanswered(result)) return result;
        count = pages;
        return kSuccess;
    });
}

long CComm_Lumetra::BlockDoesPreviewPageThumbnailPNGExist(const String& server, const String& job, long page)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        const TimeoutGuard timeout(connection, kPreviewTimeout);
        PageImage image;
        return FindImage(jobs, Utf8(job), page, image);
    });
}

long CComm_Lumetra::BlockGetPreviewPageThumbnailPNG(const String& server, const String& job, long page,
                                                    const String& file, int& rotation)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle* jobs) {
        const TimeoutGuard timeout(connection, kPreviewTimeout);
        PageImage image;
        long result = FindImage(jobs, Utf8(job), page, image);
        rotation = image.Rotation();
        LumetraSessionHandle* files = nullptr;
        if (result == kSuccess) result = connection.GetFTSession(files);
        if (result != kSuccess) return result;
        return Call(FT_getFile, files, image.path, Utf8(file).c_str());
    });
}

long CComm_Lumetra::BlockDeletePageDataFiles(const String& server, const String& job)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle*) -> long {
        int id = -1;
        const long result = Call(VYXM_getPQMId, connection.GetHandle(), Utf8(job).c_str(), &id);
        if (result != kSuccess || id < 0) return result;
        LumetraSessionHandle* files = nullptr;
        if (const long failure = connection.GetFTSession(files)) return failure;
        const std::string folder = "/not-scsi0/spool/jobconf/vdpimpose/pageinfo_dir_" + std::to_string(id);
        return Call(FT_rmrfdir, files, folder.c_str());
    });
}

}  // namespace vyx_ap_internal_framework
