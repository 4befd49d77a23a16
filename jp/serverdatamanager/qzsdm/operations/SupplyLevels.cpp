#include "SupplyLevels.h"

#include <algorithm>

namespace sdm
{
namespace
{
constexpr int kFull = 100;
constexpr int kUnknown = -2;
constexpr int kSomeLeft = -3;
}  // namespace

int GetTrayLevel(int level, int capacity)
{
    if (level < 0) return level;
    if (capacity < 1) return 0;
    const float percent = static_cast<float>(level) / static_cast<float>(capacity) * kFull;
    return static_cast<int>(std::min<float>(percent, kFull) + 0.5f);
}

int GetTonerLevel(int level, int capacity)
{
    constexpr int kNearlyEmpty = 5;
    constexpr int kLow = 25;
    if (level == 0 || level == kUnknown) return level;
    if (level == kSomeLeft || capacity == kSomeLeft) return kNearlyEmpty;
    if (capacity == 0) return kUnknown;
    if (capacity == kUnknown) return level == 1 ? kLow : kFull;
    if (level < 1 || capacity < 1 || level >= capacity) return kFull;
    return static_cast<int>(static_cast<float>(level) * kFull / static_cast<float>(capacity));
}
}  // namespace sdm
