// One cached job: the flat list of its attributes. Its texts lie in a dictionary, which must outlive it.
#pragma once

#include "Dictionary.h"
#include "jp/core/String.h"
#include "lumetra_types.h"

namespace vyx_ap_internal_framework
{
enum JobStatus {
    kJobStatusUnknown = 0,
    kJobSpooling = 1,
    kJobDoneSpooling = 2,
    kJobWaitingToRip = 4,
    kJobRipping = 8,
    kJobDoneRipping = 16,
    kJobWaitingToPrint = 32,
    kJobPrinting = 64,
    kJobPrintingSuspended = 128,
    kJobDonePrinting = 256,
    kJobScanning = 512,
    kJobDoneScanning = 1024,
    kJobArchived = 2048,
    kJobTesselMaster = 4096,
};

class CJobInfo
{
public:
    /// Each attribute is followed by those nested in it.
    CJobInfo(CDictionary& dictionary, const LumetraAttributes* set);

    void SetDataSourceID(CDictionary& dictionary, const String& id);
    /// In UTF-8; empty until it is set.
    std::string GetDataSourceID() const { return m_pDataSourceID ? *m_pDataSourceID : std::string(); }
    bool IsThisDataSourceJob(const String& id) const;

    /// Of the first attribute with this key; empty when there is none.
    String GetValue(const String& key) const;
    JobStatus GetJobStatus() const;
    /// Appends all attributes. `deviceIndex` and `pdl` change only when the job names them.
    void GetProperties(KeyValues& out, int& deviceIndex, String& pdl) const;
    /// Takes over the values of the attributes that both have.
    void Update(const CJobInfo& other);

private:
    struct CJobAttribute {
        /// The key that it is nested in, or null.
        const std::string* m_pContext;
        const std::string* m_pKey;
        const std::string* m_pValue;
    };

    void AddAttributes(CDictionary& dictionary, const LumetraAttributes* set, const std::string* context);

    std::vector<CJobAttribute> m_vecAttributes;
    const std::string* m_pDataSourceID = nullptr;
};
}  // namespace vyx_ap_internal_framework
