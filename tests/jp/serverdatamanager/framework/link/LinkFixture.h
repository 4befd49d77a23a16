// A link with a sample server of its own.
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"
#include "jp/serverdatamanager/framework/data/UserRequest.h"
#include "jp/serverdatamanager/framework/link/CComm_Lumetra.h"
#include "tests/SampleServer.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;
using namespace testing;

// Fixture that owns a sample server, a data manager and a link between them. Request wraps a
// transaction of the link with its payload, ConnectRequest builds on it for connecting, and Run or
// Connect carries a request to its end. Member order matters here: data takes its folder from
// server, and the link is built from data in the constructor body.
class LinkTest : public Test
{
protected:
    using Transaction = long (CComm_Lumetra::*)(CUserRequest&);
    /// Those with which a job-properties window runs.
    static constexpr std::uint64_t kWindowFlags = 0x1000034b;

    explicit LinkTest(const std::string& address = "sample") : server(address), id(address) { MakeLink(); }

    // Replaces the current link. The callbacks set by Request look up the link when they run, so a
    // request made earlier goes to the new one.
    void MakeLink(std::uint64_t flags = kWindowFlags, long timeout = 20)
    {
        stAppSettings settings;
        settings.m_ulFlags = flags;
        settings.m_lTimeout = timeout;
        link = std::make_unique<CComm_Lumetra>(settings, data);
    }

    std::unique_ptr<CUserRequest> Request(Transaction transaction, std::unique_ptr<CDataTransaction> payload)
    {
        auto request = std::make_unique<CUserRequest>();
        request->m_strDataSource = id;
        request->m_pData = std::move(payload);
        // The copy capture takes the fixture pointer and the transaction, not the link, so a
        // request must not outlive the fixture.
        request->m_pTransaction = [=](CUserRequest& it) { return (*link.*transaction)(it); };
        request->m_pCheckProgress = [=](CUserRequest& it) { return link->CheckActionProgress(it); };
        request->m_pCalcProgress = [=](CUserRequest& it) { return link->TransactionProgressCalculation(it); };
        return request;
    }

    std::unique_ptr<CUserRequest> ConnectRequest(const String& locale = L"en")
    {
        // The source is registered before the request exists. User and password are read at this
        // moment, so a test that changes them must do so before the call.
        data.AddDataSrc(id);
        auto payload = std::make_unique<CDataTransConnect>();
        payload->SetUserPswd(user, password);
        payload->m_strLocale = locale;
        return Request(&CComm_Lumetra::ConnectTransaction, std::move(payload));
    }

    /// As the request queue does.
    static long Run(CUserRequest& request)
    {
        // One Process call is one step and the result is taken after the last, so a request that
        // never reaches an end state would hang the test here.
        while (!request.HasEnded())
            request.Process();
        return request.m_nResult;
    }

    /// Blocking, and counted as one user.
    long Connect(String locale = L"en")
    {
        int devices = 0;
        String first;
        return link->BlockConnectJP(*ConnectRequest(locale), devices, first, locale);
    }

    CDataSourceUserInfo Record() const
    {
        // The result of the lookup is ignored, so an unknown source shows as a record whose ID
        // differs from the one asked for.
        CDataSourceUserInfo record;
        data.GetDataSourceInfo(id, record);
        return record;
    }

    String Local(const std::string& name) const { return Wide(server.Local(name).string()); }

    SampleServer server;
    String id;
    String user = L"Prepress", password;
    CDataMgr data{Local("")};
    std::unique_ptr<CComm_Lumetra> link;
};

class ConnectedTest : public LinkTest
{
protected:
    using LinkTest::LinkTest;
    // A fatal failure in SetUp keeps the test body from running, so the tests can take the
    // connection for granted.
    void SetUp() override { ASSERT_EQ(Connect(), 0); }

    // Needed after a test changes the server's encoding or wants another locale, since the locale
    // is handed over on connecting.
    void Reconnect(const String& locale = L"en")
    {
        link->DisconnectDataSource(id);
        ASSERT_EQ(Connect(locale), 0);
    }
};
