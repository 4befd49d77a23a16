// The server data manager as a module that is loaded at run time: "jpwx1_1.so" in the folder of this code,
// else in "lib" of the plug-in folders. Never from the current folder, which others may be able to write.
#pragma once

#include <vyxjp/sdm.h>

/// The answer of every function while the module is not loaded.
constexpr long kFunctionNotLoaded = 7166;

class CSDMDLLWrapper
{
public:
    CSDMDLLWrapper() { Load(); }
    ~CSDMDLLWrapper();
    CSDMDLLWrapper(const CSDMDLLWrapper&) = delete;
    CSDMDLLWrapper& operator=(const CSDMDLLWrapper&) = delete;

    /// True when the module is there with all the functions below.
    bool Load();

    template <typename Signature>
    struct Function;
    template <typename... Arguments>
    struct Function<long(Arguments...)> {
        long operator()(Arguments... arguments) const
        {
            return address ? address(arguments...) : kFunctionNotLoaded;
        }
        long (*address)(Arguments...) = nullptr;
    };

    Function<decltype(::SDMInitialize)> SDMInitialize;
    Function<decltype(::SDMTerminate)> SDMTerminate;
    Function<decltype(::SDMGetJobProperties)> SDMGetJobProperties;
    Function<decltype(::SDMSaveJobProperties)> SDMSaveJobProperties;
    Function<decltype(::SDMAllocMemory)> SDMAllocMemory;
    Function<decltype(::SDMFreeMemory)> SDMFreeMemory;
    Function<decltype(::SDMDllEnd)> SDMDllEnd;

private:
    void* m_module = nullptr;
};
