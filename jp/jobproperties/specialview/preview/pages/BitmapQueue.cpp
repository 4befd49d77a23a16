/*
 * Keeps one ordered list of requests and, for each item, the windows that wait for its picture.
 * The two change together: an item stays in the list only while some window waits for it, and
 * Distribute takes it out of both.
 */
#include "BitmapQueue.h"

#include "jp/core/Lists.h"

#include <algorithm>
#include <utility>

namespace
{
template <typename T>
void AddOnce(std::vector<T>& list, T value)
{
    if (std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
}
}  // namespace

void BitmapQueue::RequestBitmaps(UIBitmaps* window, const std::vector<int>& front,
                                 const std::vector<int>& back, bool reset)
{
    if (reset) Reset(window);
    std::vector<int> order;
    // Old requests that are also in front move up, and those in back keep their place: {4, 7} with
    // front {7, 2} and back {4, 9} becomes {7, 2, 4, 9}.
    for (const std::vector<int>& items : {front, m_requests, back})
        for (const int item : items)
            AddOnce(order, item);
    m_requests = std::move(order);
    for (const std::vector<int>& items : {front, back})
        for (const int item : items)
            AddOnce(m_windows[item], window);
}

void BitmapQueue::Reset(UIBitmaps* window)
{
    for (auto entry = m_windows.begin(); entry != m_windows.end();) {
        EraseIf(entry->second, [&](const UIBitmaps* waiting) { return !window || waiting == window; });
        entry = entry->second.empty() ? m_windows.erase(entry) : std::next(entry);
    }
    EraseIf(m_requests, [this](int item) { return m_windows.count(item) == 0; });
}

std::vector<UIBitmaps*> BitmapQueue::Distribute(int item)
{
    EraseIf(m_requests, [item](int request) { return request == item; });
    const auto node = m_windows.extract(item);
    return node ? node.mapped() : std::vector<UIBitmaps*>();
}
