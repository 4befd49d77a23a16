// An operation whose turn has not come yet has its real signature and this body:
//
//     int QZControlInfo::Something(int job) { JP_PENDING(-1); }
//
// It answers the neutral value. In debug builds it writes its name to standard error, once.
#pragma once

#ifdef NDEBUG
#define JP_PENDING(...) return __VA_ARGS__
#else
#include <cstdio>
#define JP_PENDING(...)                                                                         \
    do {                                                                                        \
        static const int reported = std::fprintf(stderr, "pending: %s\n", __PRETTY_FUNCTION__); \
        (void)reported;                                                                         \
        return __VA_ARGS__;                                                                     \
    } while (false)
#endif
