// An application processor of its own for each test, before a private copy of the sample server.
#pragma once

#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/framework/requests/ApplicationProcessor.h"
#include "tests/SampleServer.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;

inline const String kSample = L"sample";

class ProcessorTest : public testing::Test
{
protected:
    /// What the library's sessions ask for.
    static constexpr std::uint64_t kSessionFlags = 0x1000034B;

    void SetUp() override { Start(kSessionFlags); }

    // A test may call this again to get other flags. The assignment destroys the processor that
    // SetUp made, together with its connections and subscribers, so it has to come before them.
    void Start(std::uint64_t flags)
    {
        stAppSettings settings;
        settings.m_ulFlags = flags;
        settings.m_strEncoding = L"UTF8";
        settings.m_strTempPath = platform::ToText(temp.path);
        processor = std::make_unique<CApplicationProcessor>();
        ASSERT_EQ(processor->Initialize(kProtocolLumetra, &settings), 0);
    }

    // The locale is taken by value because BlockConnectJP needs a variable that it can write to.
    long Connect(const String& user = L"Prepress", const String& password = {}, String locale = L"en")
    {
        String name, device;
        int count = 0;
        return processor->BlockConnectJP(kSample, user, password, name, count, device, locale);
    }

    // Members are destroyed in reverse order: the processor goes first, while its temporary folder
    // and the server are still there for its shutdown.
    SampleServer server;
    Scratch temp;
    std::unique_ptr<CApplicationProcessor> processor;
};
