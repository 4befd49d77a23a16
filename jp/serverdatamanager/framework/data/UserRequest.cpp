#include "UserRequest.h"

#include "Texts.h"

namespace vyx_ap_internal_framework
{
void CDataTransConnect::SetUserPswd(const String& user, const String& password)
{
    m_sUser = Utf8(user);
    m_sPassword = Utf8(password);
}

long CUserRequest::Process()
{
    if (!m_pTransaction || !m_pCheckProgress || !m_pCalcProgress) return kNoFunctors;
    if (m_nState == kRequestNew) return m_nResult = m_pTransaction(*this);
    if (m_nState == kRequestFailed || m_nResult != kSuccess) return m_nResult;

    if (const long result = m_pCheckProgress(*this)) return m_nResult = result;
    if (const long result = m_pCalcProgress(*this)) return m_nResult = result;
    if (m_nStepProgress < kComplete) return kSuccess;
    m_nStepProgress = 0;
    return m_nResult = m_pTransaction(*this);
}
}  // namespace vyx_ap_internal_framework
