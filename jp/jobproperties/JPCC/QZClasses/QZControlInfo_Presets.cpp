#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::SaveJobTemplates(const String& /*path*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ExportJobTemplates(const String& /*path*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::CreateJobTemplate(const String& /*name*/, const KeyValues& /*settings*/,
                                     const KeyValues& /*mixedMedia*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::CreateJobTemplateFromSettings(const String& /*name*/, const KeyValues& /*settings*/,
                                                 const KeyValues& /*mixedMedia*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::CreateJobTemplateFromSettings(const String& /*name*/, String& /*timeStamp*/,
                                                 const KeyValues& /*settings*/,
                                                 const KeyValues& /*mixedMedia*/,
                                                 const KeyValues& /*attributes*/,
                                                 const KeyValues& /*imposition*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::CreateJobTemplateFromSettings(const String& /*name*/, String& /*timeStamp*/,
                                                 const KeyValues& /*settings*/,
                                                 const KeyValues& /*mixedMedia*/,
                                                 const KeyValues& /*attributes*/,
                                                 const KeyValues& /*imposition*/, const KeyValues& /*locks*/,
                                                 const KeyValues& /*more*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::UpdateJobTemplate(const String& /*name*/, const KeyValues& /*settings*/,
                                     const KeyValues& /*mixedMedia*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobTemplates(Strings& /*names*/, TMPLT_TYPE /*type*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsJobTemplate(const String& /*name*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::RenameJobTemplate(const String& /*newName*/, const String& /*name*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::DeleteJobTemplate(const String& /*name*/, TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobTemplateSettings(const String& /*name*/, KeyValues& /*settings*/,
                                          TMPLT_TYPE /*type*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobTemplateMixedMediaSettings(const String& /*name*/, KeyValues& /*mixedMedia*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobTemplateOrigMixedMediaSettings(const String& /*name*/, KeyValues& /*mixedMedia*/,
                                                        TMPLT_TYPE /*type*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobTemplateTimeStamp(const String& /*name*/, String& /*timeStamp*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ApplyJobTemplate(const Strings& /*lockedKeys*/, const String& /*name*/, bool /*flag*/,
                                    TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::RestoreTemplateInfo()
{
    JP_PENDING(kFailed);
}
int QZControlInfo::CreateJobTemplate(const String& /*name*/, const String& /*timeStamp*/, int /*device*/,
                                     const KeyValues& /*settings*/, bool /*dropMixedMedia*/,
                                     TMPLT_TYPE /*type*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::GetCurrentJobPropertiesForPreset(KeyValues& /*settings*/, KeyValues& /*mixedMedia*/,
                                                     const KeyValues& /*imposition*/, TMPLT_TYPE /*type*/,
                                                     int /*job*/)
{
    JP_PENDING();
}
void QZControlInfo::GetKeyListToExcludeFromSaveServerPreset(wxArrayString& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetKeyListToExcludeFromSaveLocalPreset(wxArrayString& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetJobServerPresetFromJobSettings(int /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
bool QZControlInfo::SetJobServerPreset(int /*job*/, const KeyValues& /*record*/)
{
    JP_PENDING(false);
}
bool QZControlInfo::UpdateJobServerPreset(int /*job*/, const KeyValues& /*record*/)
{
    JP_PENDING(false);
}
bool QZControlInfo::RetrieveJobServerPreset(int /*job*/, KeyValues& /*record*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::ResetSelectedJobServerPreset()
{
    JP_PENDING();
}
void QZControlInfo::ClearServerPresetInfo()
{
    JP_PENDING();
}
void QZControlInfo::ApplyJobTemplateToSPDMapping(const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::ApplyJobTemplateToEnTJMapping(const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::ApplyJobTemplateToPadBackCover(const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::ApplyJobTemplateToCoverPage(const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::ApplyJobTemplateToSlipSheet(const KeyValues& /*settings*/)
{
    JP_PENDING();
}
