/*
 * Gives subscriptions their names and builds update events from a type, a source and a subject.
 * The methods that record a change append one entry each, so the list keeps the order of the
 * calls. The kind in an entry tells a reader which of its indexes and texts carry data.
 */
#include "Event.h"

namespace vyx_ap_internal_framework
{
namespace
{
constexpr short kNoIndex = -1;

constexpr std::pair<enumSubscription, const wchar_t*> kNames[] = {
    {kSubscriptionNone, L"kSubscriptionNone"},
    {kSubscriptionJobsActive, L"kSubscriptionJobsActive"},
    {kSubscriptionJobsPrinted, L"kSubscriptionJobsPrinted"},
    {kSubscriptionJobsTessel, L"kSubscriptionJobsTessel"},
    {kSubscriptionJobsArchived, L"kSubscriptionJobsArchived"},
    {kSubscriptionJobs, L"kSubscriptionJobs"},
    {kSubscriptionLogJobs, L"kSubscriptionLogJobs"},
    {kSubscriptionLogErrors, L"kSubscriptionLogErrors"},
    {kSubscriptionLogDevice, L"kSubscriptionLogDevice"},
    {kSubscriptionLogServer, L"kSubscriptionLogServer"},
    {kSubscriptionLog, L"kSubscriptionLog"},
};
}  // namespace

// Compares the whole number, not single bits: 15 gives "kSubscriptionJobs", while 3, which joins
// two of the job lists, matches no row and gives an empty text.
String GetSubscriptionName(enumSubscription type)
{
    for (const auto& [known, name] : kNames)
        if (known == type) return name;
    return {};
}

CEvent::CEvent(enumSubscription type, String source, String subject, enumSubscription specificType)
    : m_eType(type),
      m_strSourceID(std::move(source)),
      m_strSubjectID(std::move(subject)),
      m_eSpecificType(specificType)
{
}

// The specific type and the recorded changes do not count, so two events can repeat each other and
// still carry different updates.
bool CEvent::Repeats(const CEvent& other) const
{
    return m_eType == other.m_eType && m_strSourceID == other.m_strSourceID &&
           m_strSubjectID == other.m_strSubjectID;
}

void CEvent::AddKey(short index, const String& key1, const String& key2)
{
    m_vUpdateData.push_back({CUpdateEventData::kKeyAdded, index, kNoIndex, key1, key2, {}, {}});
}

// The index is stored as the value index and the key index stays -1; AddKey does the reverse.
void CEvent::AddValue(short index, const String& value1, const String& value2)
{
    m_vUpdateData.push_back({CUpdateEventData::kValueAdded, kNoIndex, index, {}, {}, value1, value2});
}

void CEvent::UpdateKeyValue(short index, const String& value1, const String& value2)
{
    m_vUpdateData.push_back({CUpdateEventData::kKeyValueUpdated, index, kNoIndex, {}, {}, value1, value2});
}

void CEvent::UpdateKeyValueByIndex(short keyIndex, short valueIndex)
{
    m_vUpdateData.push_back(
        {CUpdateEventData::kKeyValueUpdatedByIndex, keyIndex, valueIndex, {}, {}, {}, {}});
}
}  // namespace vyx_ap_internal_framework
