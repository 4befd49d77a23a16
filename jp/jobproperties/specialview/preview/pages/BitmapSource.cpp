/*
 * One thread decodes picture files one at a time, with the mutex released meanwhile, so callers
 * can replace, mark or drop requests while it works. A request waits until it is marked ready, Run
 * takes it out and decodes it, and the answer stays until TakeBitmaps. New requests leave the
 * decoding in progress wanted; only Reset discards its answer.
 */
#include "BitmapSource.h"

#include "ImageFile.h"

#include <algorithm>
#include <utility>

namespace
{
Thumbnail Decode(const BitmapSource::Request& request)
{
    auto [index, size, fill] = request.thumbnail;
    std::unique_ptr<wxImage> image = ReadImage(request.file);
    if (!image) return {index, nullptr};

    const wxSize original = image->GetSize();
    // A picture of 1000 x 500 for 200 x 260 becomes 200 x 100. A very flat one could come to
    // height 0, which Rescale does not accept, hence the IncTo.
    if (!fill && original.x > original.y) size.y = std::min(size.y, original.y * size.x / original.x);
    size.IncTo({1, 1});
    image->Rescale(size.x, size.y, wxIMAGE_QUALITY_HIGH);
    return {index, std::move(image)};
}
}  // namespace

BitmapSource::BitmapSource(std::function<void()> ready)
    : m_ready(std::move(ready)), m_worker(&BitmapSource::Run, this)
{
}

BitmapSource::~BitmapSource()
{
    {
        const std::lock_guard lock(m_mutex);
        m_stopped = true;
    }
    m_changed.notify_one();
    m_worker.join();
}

void BitmapSource::RequestBitmaps(std::vector<Request> requests)
{
    const std::lock_guard lock(m_mutex);
    m_requests = std::move(requests);
    m_changed.notify_one();
}

void BitmapSource::Reset()
{
    const std::lock_guard lock(m_mutex);
    m_requests.clear();
    m_finished.clear();
    m_answerIsWanted = false;
}

void BitmapSource::SetFileReady(int page)
{
    const std::lock_guard lock(m_mutex);
    for (Request& request : m_requests)
        if (request.page == page) request.fileIsReady = true;
    m_changed.notify_one();
}

std::vector<Thumbnail> BitmapSource::TakeBitmaps()
{
    const std::lock_guard lock(m_mutex);
    return std::exchange(m_finished, {});
}

void BitmapSource::Run()
{
    std::unique_lock lock(m_mutex);
    while (!m_stopped) {
        const auto next = std::find_if(m_requests.begin(), m_requests.end(),
                                       [](const Request& request) { return request.fileIsReady; });
        if (next == m_requests.end()) {
            m_changed.wait(lock);
            continue;
        }
        const Request request = std::move(*next);
        m_requests.erase(next);
        m_answerIsWanted = true;

        lock.unlock();
        Thumbnail thumbnail = Decode(request);
        lock.lock();

        if (!m_answerIsWanted) continue;
        m_finished.push_back(std::move(thumbnail));
        // Called only when the list was empty, since one TakeBitmaps gets all that has gathered.
        // The mutex is still held here, so a callback that asked for it would block for ever.
        if (m_finished.size() == 1) m_ready();
    }
}
