// The part of <vyxjp/jp1_1.h> that one run of the window needs. Its end is that of the library's use of the
// toolkit. A server is ready when JP1BeginSession returns, so nothing here waits for one.
#pragma once

#include <vyxjp/jp1_1.h>

class CJPLoaderWrapper
{
public:
    CJPLoaderWrapper() = default;
    ~CJPLoaderWrapper() { JPDllEnd(); }
    CJPLoaderWrapper(const CJPLoaderWrapper&) = delete;
    CJPLoaderWrapper& operator=(const CJPLoaderWrapper&) = delete;

    static constexpr auto JP1BeginSession = &JP1_1BeginSession;
    static constexpr auto JPEndSession = &JP1_1EndSession;
    static constexpr auto JPDllEnd = &JP1_1DllEnd;
    static constexpr auto JPIsServerReady = &JP1_1IsServerReady;
    static constexpr auto JPSetJobKeyValues = &JP1_1SetJobKeyValues;
    static constexpr auto JPSetJobLockedKeys = &JP1_1SetJobLockedKeys;
    static constexpr auto JPOpenUI = &JP1_1OpenUI;
    static constexpr auto JPGetJobCount = &JP1_1GetJobCount;
    static constexpr auto JPGetJobKeyValues = &JP1_1GetJobKeyValues;
    static constexpr auto JPGetJobLockedKeys = &JP1_1GetJobLockedKeys;
    static constexpr auto JPFree = &JP1_1Free;
};
