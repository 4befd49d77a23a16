/*
 * Flattens a server's tree of job attributes into one list and answers questions about the job
 * from it. The entries only point to words in the dictionary, and a text is made wide when a
 * caller asks for it. The status is worked out from the attributes at each call and not stored, so
 * it follows at once when Update changes them.
 */
#include "JobInfo.h"

#include "Attributes.h"
#include "Texts.h"
#include "jp/core/Numbers.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr struct {
    const wchar_t* text;
    JobStatus status;
} kStatuses[] = {
    {L"spooling", kJobSpooling},
    {L"done spooling", kJobDoneSpooling},
    {L"waiting to rip", kJobWaitingToRip},
    {L"ripping", kJobRipping},
    {L"done ripping", kJobDoneRipping},
    {L"waiting to print", kJobWaitingToPrint},
    {L"printing", kJobPrinting},
    {L"done printing", kJobDonePrinting},
    {L"printing suspended", kJobPrintingSuspended},
    {L"scanning", kJobScanning},
    {L"done scanning", kJobDoneScanning},
    {L"archived", kJobArchived},
    {L"tessel master", kJobTesselMaster},
};
}  // namespace

CJobInfo::CJobInfo(CDictionary& dictionary, const LumetraAttributes* set)
{
    AddAttributes(dictionary, set, nullptr);
}

void CJobInfo::SetDataSourceID(CDictionary& dictionary, const String& id)
{
    m_pDataSourceID = dictionary.AddWord(Utf8(id));
}

bool CJobInfo::IsThisDataSourceJob(const String& id) const
{
    return m_pDataSourceID && *m_pDataSourceID == Utf8(id);
}

// Goes depth first: an attribute is stored, then its nested set with this key as the context. The
// context is only the direct parent, not the whole path.
void CJobInfo::AddAttributes(CDictionary& dictionary, const LumetraAttributes* set,
                             const std::string* context)
{
    for (const RawAttribute& attribute : RawAttributes(set)) {
        const std::string* key = dictionary.AddWord(attribute.key);
        m_vecAttributes.push_back({context, key, dictionary.AddWord(Narrow(attribute.value))});
        AddAttributes(dictionary, attribute.nested, key);
    }
}

String CJobInfo::GetValue(const String& key) const
{
    const std::string wanted = Utf8(key);
    for (const CJobAttribute& attribute : m_vecAttributes)
        if (*attribute.m_pKey == wanted) return Wide(*attribute.m_pValue);
    return {};
}

// The status text decides first and must match a row exactly, case included. Only then do the yes
// flags count, and a job with both flags is a tessel master, not an archived one.
JobStatus CJobInfo::GetJobStatus() const
{
    const String text = GetValue(L"status");
    for (const auto& row : kStatuses)
        if (text == row.text) return row.status;
    if (IsYes(GetValue(L"is tessel master?"))) return kJobTesselMaster;
    return IsYes(GetValue(L"is archived?")) ? kJobArchived : kJobStatusUnknown;
}

void CJobInfo::GetProperties(KeyValues& out, int& deviceIndex, String& pdl) const
{
    for (const CJobAttribute& attribute : m_vecAttributes) {
        const KeyValue& pair = out.emplace_back(Wide(*attribute.m_pKey), Wide(*attribute.m_pValue));
        // When a key occurs twice the last one wins here, whereas GetValue stops at the first.
        if (pair.key == L"device index") deviceIndex = LeadingInt(pair.value);
        if (pair.key == L"pdl") pdl = pair.value;
    }
}

void CJobInfo::Update(const CJobInfo& other)
{
    for (const CJobAttribute& changed : other.m_vecAttributes) {
        const auto own =
            std::find_if(m_vecAttributes.begin(), m_vecAttributes.end(), [&](const CJobAttribute& attribute) {
                // Compares pointers, not texts, so both jobs must have taken their words from the
                // same dictionary. The context keeps equal keys under different parents apart.
                return attribute.m_pContext == changed.m_pContext && attribute.m_pKey == changed.m_pKey;
            });
        if (own != m_vecAttributes.end()) own->m_pValue = changed.m_pValue;
    }
}
}  // namespace vyx_ap_internal_framework
