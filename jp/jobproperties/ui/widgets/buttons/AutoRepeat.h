// A held button repeats its press, first after a delay. Milliseconds.
#pragma once

namespace AutoRepeat
{
constexpr int kDelay = 500;
constexpr int kPeriod = 50;
}  // namespace AutoRepeat
