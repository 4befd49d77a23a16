#include "QZJobTemplate.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

QZTemplate::QZTemplate(const String& name, const String& timeStamp, TMPLT_TYPE type)
    : m_name(name), m_type(type), m_timeStamp(timeStamp)
{
}

QZTemplate::~QZTemplate() = default;

int QZTemplate::GetSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

int QZTemplate::SetSettings(const KeyValues& /*settings*/)
{
    JP_PENDING(kFailed);
}

QZJobTemplate::QZJobTemplate(const String& name, const String& timeStamp, TMPLT_TYPE type,
                             std::shared_ptr<MMEntries> initialEntries)
    : QZTemplate(name, timeStamp, type)
{
    m_mixedMedia.Init(std::move(initialEntries), nullptr);
}

QZJobTemplate::~QZJobTemplate() = default;

void QZJobTemplate::Delete()
{
    JP_PENDING();
}

MMSettingData* QZJobTemplate::GetMixedMediaSettingData()
{
    JP_PENDING(nullptr);
}

int QZJobTemplate::GetMixedMediaSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

int QZJobTemplate::SetMixedMediaSettings(const KeyValues& /*settings*/)
{
    JP_PENDING(kFailed);
}

void QZJobTemplate::GetOrigMixedMediaSettings(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZJobTemplate::SetOrigMixedMediaSettings(const KeyValues& /*settings*/)
{
    JP_PENDING();
}

int QZJobTemplateSrvrPreset::GetLockedJobSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

void QZJobTemplateSrvrPreset::SetLockedJobSettings(const KeyValues& /*settings*/)
{
    JP_PENDING();
}

int QZJobTemplateSrvrPreset::GetImposeSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

void QZJobTemplateSrvrPreset::SetImposeSettings(const KeyValues& /*settings*/)
{
    JP_PENDING();
}

int QZJobTemplateSrvrPreset::GetLockedImposeSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

void QZJobTemplateSrvrPreset::SetLockedImposeSettings(const KeyValues& /*settings*/)
{
    JP_PENDING();
}

int QZJobTemplateSrvrPreset::GetServerPresetSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

void QZJobTemplateSrvrPreset::SetServerPresetSettings(const KeyValues& /*settings*/)
{
    JP_PENDING();
}
