// Several windows may show pictures of one page list: each picture is then decoded once, for all that wait
// for it. Main thread only.
#pragma once

#include <map>
#include <vector>

class UIBitmaps;

class BitmapQueue
{
public:
    /// The window waits for these items. The front ones come before all others, the back ones behind them;
    /// with `reset` it no longer waits for any that it had asked for.
    void RequestBitmaps(UIBitmaps* window, const std::vector<int>& front, const std::vector<int>& back,
                        bool reset);
    /// The window waits for nothing; null for all windows.
    void Reset(UIBitmaps* window = nullptr);

    /// In the order in which they are to be decoded, each once.
    const std::vector<int>& GetRequests() const { return m_requests; }
    /// Ends the request: who gets the picture.
    std::vector<UIBitmaps*> Distribute(int item);

private:
    std::vector<int> m_requests;
    /// By item; none is empty.
    std::map<int, std::vector<UIBitmaps*>> m_windows;
};
