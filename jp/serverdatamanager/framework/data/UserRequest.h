// A named request: a server operation of several steps that the request queue runs in the background, and
// the payloads that such requests carry. Narrow texts are UTF-8.
#pragma once

#include "DataServer.h"
#include "Queries.h"
#include "ResultCodes.h"

#include <atomic>
#include <functional>
#include <memory>

namespace vyx_ap_internal_framework
{
/// The base of all payloads, and the payload of a request that needs none. The request names the server.
struct CDataTransaction {
    virtual ~CDataTransaction() = default;
};

/// The steps of a connect fill the server's data; the data manager takes it over at the end.
struct CDataTransConnect : CDataTransaction, ServerData {
    void SetUserPswd(const String& user, const String& password);
    const char* GetUser() const { return m_sUser.c_str(); }
    const char* GetPswd() const { return m_sPassword.c_str(); }

    std::string m_sUser, m_sPassword;
    /// The one wanted, then the one that the server accepted. Empty: that of the last connect, else "en".
    String m_strLocale;
};

/// Points at a record of the caller, which lives until the request has ended.
template <class Record>
struct CDataTransGeneric : CDataTransaction {
    explicit CDataTransGeneric(Record& record) : m_record(record) {}
    Record& m_record;
};

struct DisplayStringQuery {
    std::string context, key, answer;
};

/// Which printer description to download, and where to.
struct CPPDFileSelectionRule {
    /// `fileType` is "PPD" or "pcl".
    CPPDFileSelectionRule(std::string fileName, long deviceIndex, std::string fileType, std::string locale)
        : m_sFileName(std::move(fileName)),
          m_sLocale(std::move(locale)),
          m_sFileType(std::move(fileType)),
          m_nDeviceIndex(static_cast<int>(deviceIndex))
    {
    }

    std::string m_sFileName, m_sLocale, m_sFileType;
    int m_nDeviceIndex;
};

struct CDataTransFileTransfer : CDataTransaction, CPPDFileSelectionRule {
    explicit CDataTransFileTransfer(const CPPDFileSelectionRule& rule) : CPPDFileSelectionRule(rule) {}
};

struct CDataTransFTFileTransfer : CDataTransaction {
    String m_strRemotePath, m_strLocalPath;
};

/// The fonts of the devices, one list for each.
struct CDataTransFonts : CDataTransaction {
    int m_nFontFormat = -1;
    FontLists m_vecFonts;
};

struct CDataJobPerformAction : CDataTransaction {
    std::vector<std::string> m_vecJobIDs;
    int m_nAction = 0;
    /// Who acts. The connection may have ended when the request's turn comes.
    std::string m_sUser;
};

/// What the link keeps between the steps of a request, as a framework ticket. It goes when the request ends.
struct CDataAction {
    virtual ~CDataAction() = default;
};

enum RequestState {
    kRequestNew,
    /// For a framework ticket.
    kRequestWaiting,
    kRequestRunning,
    kRequestSourceAdded,
    kRequestCancelling,
    kRequestFailed,
};

struct CUserRequest;
using RequestFunctor = std::function<long(CUserRequest&)>;

struct CUserRequestFunctors {
    /// Performs the step `m_nStep`. The last one sets `m_nProgress` to kComplete.
    RequestFunctor m_pTransaction;
    /// Sets `m_nStepProgress`; at kComplete the next step follows.
    RequestFunctor m_pCheckProgress;
    /// Sets `m_nProgress`, below kComplete.
    RequestFunctor m_pCalcProgress;
};

/// The fields belong to the thread that steps the request; others may only look at the atomic ones.
struct CUserRequest : CUserRequestFunctors {
    static constexpr int kComplete = 100;

    /// Performs at most one step. The result is 0 while all is well.
    long Process();
    bool HasEnded() const { return m_nProgress >= kComplete || m_nResult != kSuccess; }

    /// Throws std::bad_cast for a payload of another kind.
    template <class Payload>
    Payload& Data()
    {
        return dynamic_cast<Payload&>(*m_pData);
    }

    std::atomic<RequestState> m_nState{kRequestNew};
    /// Percent.
    std::atomic<int> m_nProgress{0};
    std::atomic<long> m_nResult{kSuccess};
    String m_strDataSource;
    /// The queue steps it before all ordinary requests.
    bool m_bPriority = false;
    int m_nStepProgress = 0;
    /// The number of steps that have run, and of all steps.
    int m_nStep = 0;
    int m_nSteps = 1;
    std::unique_ptr<CDataTransaction> m_pData = std::make_unique<CDataTransaction>();
    std::unique_ptr<CDataAction> m_pAction;
};
}  // namespace vyx_ap_internal_framework
