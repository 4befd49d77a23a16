/*
 * The int methods pass kFailed to JP_PENDING and the void ones pass nothing. No statement here
 * reads the rules and pairs that are handed in or creates a constraint, so the set of constraints
 * does not depend on the order of these calls.
 */
#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::HandleSpecialConstraints()
{
    JP_PENDING(kFailed);
}
int QZControlInfo::AddExtraActiveConstraints(const KeyValues& /*pairs*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::AddExtraMixedMediaActiveConstraints(const KeyValues& /*pairs*/, int /*conditions*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::SetBookLetCoverDynamicConstraintsTable(const std::vector<KeyValues>& /*rules*/,
                                                           const std::vector<bool>& /*coverFlags*/)
{
    JP_PENDING();
}
void QZControlInfo::GetPreConditionKeyValues(KeyValues& /*out*/) const
{
    JP_PENDING();
}
// No statement here fills the three outputs; the result code has to be checked before they are
// used.
int QZControlInfo::GetBookletCoverDynamicConstraints(KeyValues& /*first*/, KeyValues& /*second*/,
                                                     std::vector<bool>& /*state*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::CreateBookletCoverInTypeConstraints()
{
    JP_PENDING();
}
void QZControlInfo::AddSaddleConstraints()
{
    JP_PENDING();
}
void QZControlInfo::HandleConstraintsForQT861()
{
    JP_PENDING();
}
