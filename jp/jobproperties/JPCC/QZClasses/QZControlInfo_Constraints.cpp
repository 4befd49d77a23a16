#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::AddConstraint(const KeyValue& /*controlling*/, const KeyValue& /*blocked*/,
                                 bool /*bothWays*/, bool /*autoSolved*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::HandleConstraints(const KeyValues& /*pairs*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::DeleteConstraints()
{
    JP_PENDING();
}
int QZControlInfo::IsControlOptionConstrained(const KeyValue& /*option*/, bool& /*constrained*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::IsControlOptionConstrainedByOption(const KeyValue& /*tested*/, const KeyValue& /*testing*/,
                                                      bool& /*blocked*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::IsControlOptionConstrainedBySettings(const KeyValue& /*option*/,
                                                        const KeyValues& /*settings*/,
                                                        bool& /*constrained*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::IsControlOptionConstrainedByInstallableOptions(const KeyValue& /*option*/,
                                                                  bool& /*constrained*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::IsControlOptionConstrainedByInstallableOptions(const String& /*keyword*/,
                                                                  bool& /*constrained*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionConstrainingControls(const KeyValue& /*option*/, KeyValues& /*out*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionConstrainingInfo(const KeyValue& /*option*/, KeyValues& /*changes*/,
                                                    bool& /*constrained*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetConstraintInfo(KeyValues& /*conflict*/, KeyValues& /*changes*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsAutoSolvedConstraint(const KeyValue& /*requested*/,
                                           const KeyValue& /*conflicting*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::GetConstraintTextColor(long& /*colour*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::SetConstraintInfo(QZConstraint* /*requested*/, QZConstraint* /*conflicting*/)
{
    JP_PENDING();
}
void QZControlInfo::SetConstraintInfo(const KeyValue& /*conflicting*/, const KeyValue& /*requested*/)
{
    JP_PENDING();
}
bool QZControlInfo::GetControlConstraintEnabled(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::SetControlConstraintEnabled(const String& /*keyword*/, bool /*enabled*/)
{
    JP_PENDING(false);
}
void QZControlInfo::SetControlsConstraintEnabled(const Strings& /*keywords*/, std::vector<bool>& /*saved*/,
                                                 bool /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::RestoreControlsConstraintEnabled(const Strings& /*keywords*/,
                                                     const std::vector<bool>& /*saved*/)
{
    JP_PENDING();
}
int QZControlInfo::DisableConstraints(const String& /*keywordA*/, const String& /*keywordB*/,
                                      bool /*disable*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::SetControlConstrainedControlsEnabled(const String& /*keyword*/, bool /*disable*/)
{
    JP_PENDING();
}
int QZControlInfo::EnableControlOptionConstraints(const KeyValue& /*a*/, const KeyValue& /*b*/,
                                                  bool& /*state*/, bool /*toggleExtra*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlConstraint(const String& /*keyword*/,
                                        const std::pair<String, KeyValues>& /*constraints*/,
                                        const String& /*prefix*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlDynamicOptions(const String& /*keyword*/, const KeyValues& /*options*/,
                                            std::vector<std::pair<String, KeyValues>>& /*constraints*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetOptionExtendedConstraints(QZOption* /*target*/, const KeyValue& /*source*/,
                                                const Strings& /*exclude*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SaveControlOptoinConstraints(const String& /*keyword*/, const String& /*key*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::RestoreControlOptoinConstraints(const String& /*keyword*/, const String& /*key*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::AddControlOptionConstraints(const KeyValue& /*target*/, const KeyValue& /*source*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::UpdateOptionConstraints(QZOption* /*from*/, QZOption* /*to*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::RemoveOptionConstraints(QZOption* /*option*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::CreateSameAsPageSizeConstraints(const String& /*pageSize*/)
{
    JP_PENDING();
}
void QZControlInfo::RemoveConstraintsFromSameAsPageSize(const String& /*pageSize*/)
{
    JP_PENDING();
}
int QZControlInfo::MixedMediaConstraintDuplex(int /*job*/, const String& /*duplex*/, String& /*text*/) const
{
    JP_PENDING(kFailed);
}
