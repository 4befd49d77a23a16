// An update event: cached data of a server has changed.
#pragma once

#include "jp/core/String.h"

namespace vyx_ap_internal_framework
{
enum enumSubscription : int {
    /// As a specific type: the event has none.
    kSubscriptionUnspecific = -1,
    kSubscriptionNone = 0,
    kSubscriptionJobsActive = 1,
    kSubscriptionJobsPrinted = 2,
    kSubscriptionJobsTessel = 4,
    kSubscriptionJobsArchived = 8,
    kSubscriptionJobs = 15,
    kSubscriptionLogJobs = 16,
    kSubscriptionLogErrors = 32,
    kSubscriptionLogDevice = 64,
    kSubscriptionLogServer = 128,
    kSubscriptionLog = 240,
    kSubscriptionServerData = 0x1F00,
    kSubscriptionDataSourceConnected = 0x4000,
    kSubscriptionDataSourceDisconnected = 0x8000,
};

/// Empty for a number that is none of the logs and lists of jobs.
String GetSubscriptionName(enumSubscription type);

class CEvent
{
public:
    /// One change that the event carries. An index is -1 where the change has none.
    struct CUpdateEventData {
        enum Kind { kKeyAdded = 1, kValueAdded, kKeyValueUpdated, kKeyValueUpdatedByIndex };

        Kind m_nKind;
        short m_nKeyIndex;
        short m_nValueIndex;
        String m_strKey1, m_strKey2;
        String m_strValue1, m_strValue2;
    };

    CEvent() = default;
    CEvent(enumSubscription type, String source, String subject = {},
           enumSubscription specificType = kSubscriptionUnspecific);

    enumSubscription GetType() const { return m_eType; }
    /// Exactly this type: groups of bits do not match their members.
    bool IsType(enumSubscription type) const { return m_eType == type; }
    enumSubscription GetSpecificEventType() const { return m_eSpecificType; }
    /// The data source.
    const String& GetSourceID() const { return m_strSourceID; }
    /// What has changed there: a job id, or nothing.
    const String& GetSubjectID() const { return m_strSubjectID; }
    /// The same type, source and subject.
    bool Repeats(const CEvent& other) const;

    void AddKey(short index, const String& key1, const String& key2);
    void AddValue(short index, const String& value1, const String& value2);
    void UpdateKeyValue(short index, const String& value1, const String& value2);
    void UpdateKeyValueByIndex(short keyIndex, short valueIndex);
    const std::vector<CUpdateEventData>& GetUpdateData() const { return m_vUpdateData; }

private:
    enumSubscription m_eType = kSubscriptionNone;
    String m_strSourceID;
    String m_strSubjectID;
    enumSubscription m_eSpecificType = kSubscriptionUnspecific;
    std::vector<CUpdateEventData> m_vUpdateData;
};
}  // namespace vyx_ap_internal_framework
