// The worker that decodes the files of pages and shrinks them to thumbnails. It serves the first request
// whose file has come, so a page that the server is slow with holds up no other.
#pragma once

#include <condition_variable>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include <wx/image.h>

struct ThumbnailRequest {
    /// In the page list.
    int index = 0;
    /// In pixels. A picture that is wider than high keeps its proportions, unless it shall `fill` the size.
    wxSize size;
    bool fill = false;
};

struct Thumbnail {
    int index = 0;
    /// Null when there is no picture. Behind a pointer, since copies of an image share an unguarded count.
    std::unique_ptr<wxImage> image;
};

class BitmapSource
{
public:
    struct Request {
        ThumbnailRequest thumbnail;
        /// The server's number of the page.
        int page = 0;
        std::filesystem::path file;
        bool fileIsReady = false;
    };

    /// `ready` is called on the worker when TakeBitmaps has something new to give; it must not call back.
    explicit BitmapSource(std::function<void()> ready);
    /// Waits for one decoding at most.
    ~BitmapSource();

    // For any thread.
    /// In place of those that still wait.
    void RequestBitmaps(std::vector<Request> requests);
    /// Drops the requests, also the one in work, and the answers that nobody has taken.
    void Reset();
    /// The file of the page is there, or will not come.
    void SetFileReady(int page);
    std::vector<Thumbnail> TakeBitmaps();

private:
    void Run();

    const std::function<void()> m_ready;

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::vector<Request> m_requests;
    std::vector<Thumbnail> m_finished;
    /// To the request that is being decoded.
    bool m_answerIsWanted = false;
    bool m_stopped = false;

    std::thread m_worker;
};
