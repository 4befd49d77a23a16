#include "QZJobTemplateInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

QZJobTemplateInfo::QZJobTemplateInfo(QZControlInfo* model) : m_model(model) {}

QZJobTemplateInfo::~QZJobTemplateInfo() = default;

void QZJobTemplateInfo::Reset()
{
    JP_PENDING();
}

int QZJobTemplateInfo::GetJobTemplateIndex(const String& /*name*/, const TMPLT_TYPE& /*type*/) const
{
    JP_PENDING(kFailed);
}

QZTemplate* QZJobTemplateInfo::GetJobTemplate(int /*preset*/) const
{
    JP_PENDING(nullptr);
}

TMPLT_TYPE QZJobTemplateInfo::GetJobTemplateType(int /*preset*/) const
{
    JP_PENDING(TMPLT_LOCAL);
}

int QZJobTemplateInfo::GetJobTemplateName(int /*preset*/, String& /*name*/) const
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::GetJobTemplateTimeStamp(int /*preset*/, String& /*timeStamp*/) const
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::SetJobTemplateName(int /*preset*/, const String& /*name*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::SetJobTemplateSettings(int /*preset*/, const KeyValues& /*settings*/,
                                              const KeyValues& /*mixedMedia*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::GetJobTemplateSettings(int /*preset*/, KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::GetJobTemplateMixedMediaSettings(int /*preset*/, KeyValues& /*mixedMedia*/) const
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::GetJobTemplateOrigMixedMediaSettings(int /*preset*/, KeyValues& /*mixedMedia*/,
                                                            const TMPLT_TYPE& /*type*/) const
{
    JP_PENDING(kFailed);
}

void QZJobTemplateInfo::GetMixedMediaSettingsFromJobSettings(const KeyValues& /*settings*/,
                                                             KeyValues& /*mixedMedia*/)
{
    JP_PENDING();
}

bool QZJobTemplateInfo::IsMixedMediaKey(const KeyValue& /*setting*/)
{
    JP_PENDING(false);
}

int QZJobTemplateInfo::CreateJobTemplate(const String& /*name*/, const KeyValues& /*settings*/,
                                         const KeyValues& /*mixedMedia*/, const TMPLT_TYPE& /*type*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::CreateJobTemplate(const String& /*name*/, const KeyValues& /*settings*/,
                                         const KeyValues& /*mixedMedia*/, bool /*allowSameName*/,
                                         const TMPLT_TYPE& /*type*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::CreateJobTemplate(const String& /*name*/, String& /*timeStamp*/,
                                         const KeyValues& /*settings*/, const KeyValues& /*extra*/,
                                         const KeyValues& /*imposition*/, const KeyValues& /*attributes*/,
                                         const TMPLT_TYPE& /*type*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::CreateJobTemplate(const String& /*name*/, String& /*timeStamp*/,
                                         const KeyValues& /*settings*/, const KeyValues& /*extra*/,
                                         const KeyValues& /*imposition*/, const KeyValues& /*attributes*/,
                                         const KeyValues& /*lockedSettings*/,
                                         const KeyValues& /*lockedImposition*/, const TMPLT_TYPE& /*type*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::UpdateJobTemplate(const String& /*name*/, const KeyValues& /*settings*/,
                                         const KeyValues& /*mixedMedia*/, const TMPLT_TYPE& /*type*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::DeleteJobTemplate(int /*preset*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::SaveJobTemplates(const String& /*path*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::ExportJobTemplates(const String& /*path*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::SaveJobTemplateToFile(int /*preset*/, wxFFile& /*file*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::ExportJobTemplateToFile(int /*preset*/, wxFFile& /*file*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::ApplyJobTemplate(const Strings& /*keepKeys*/, int /*preset*/, bool /*flag*/,
                                        const TMPLT_TYPE& /*type*/)
{
    JP_PENDING(kFailed);
}

int QZJobTemplateInfo::GetJobWatermarkIndex(const String& /*index*/, const String& /*text*/) const
{
    JP_PENDING(kFailed);
}

void QZJobTemplateInfo::UpdateWatermarkSettings(KeyValues& /*settings*/, const int& /*index*/)
{
    JP_PENDING();
}

void QZJobTemplateInfo::HandleEnTJUseMasterDependencyOrder(KeyValues& /*settings*/)
{
    JP_PENDING();
}
