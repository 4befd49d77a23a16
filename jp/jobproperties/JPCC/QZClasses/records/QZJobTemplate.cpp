/*
 * Stores the content of one preset and hands out copies of it. The base class holds the plain
 * settings, the next class adds mixed media in two separate forms, and the server's preset adds
 * four lists that are set and read independently. Nothing is converted between the forms here, so
 * whoever sets one has to set the other to keep them in step.
 */
#include "QZJobTemplate.h"

#include "jp/core/StrUtl.h"

namespace
{
// On failure `out` keeps its old content, so callers must look at the result before they use the
// list.
int GetList(const KeyValues& list, KeyValues& out)
{
    if (list.empty()) return kFailed;
    out = list;
    return kOk;
}
}  // namespace

QZTemplate::QZTemplate(const String& name, const String& timeStamp, TMPLT_TYPE type)
    : m_name(name), m_type(type), m_timeStamp(timeStamp)
{
}

QZTemplate::~QZTemplate() = default;

int QZTemplate::GetSettings(KeyValues& settings) const
{
    settings = m_settings;
    return kOk;
}

int QZTemplate::SetSettings(const KeyValues& settings)
{
    m_settings = settings;
    // The stamp has its own member, and writing a preset puts it back in front of the settings;
    // left in here it would be written twice. m_timeStamp itself is not updated, so a new stamp
    // has to be passed to the constructor.
    const int timeStamp = StrUtl::FindKey(m_settings, kPresetTimeStamp, false);
    if (timeStamp >= 0) m_settings.erase(m_settings.begin() + timeStamp);
    return kOk;
}

// ---------------------------------------------------------------------- With mixed media

QZJobTemplate::QZJobTemplate(const String& name, const String& timeStamp, TMPLT_TYPE type,
                             std::shared_ptr<MMEntries> initialEntries)
    : QZTemplate(name, timeStamp, type)
{
    // The entries are shared, not copied: this preset holds a reference to the same object as the
    // other owners.
    m_mixedMedia.Init(std::move(initialEntries), nullptr);
}

QZJobTemplate::~QZJobTemplate() = default;

void QZJobTemplate::Delete()
{
    m_mixedMedia.Delete();
}

MMSettingData* QZJobTemplate::GetMixedMediaSettingData()
{
    return &m_mixedMedia;
}

int QZJobTemplate::GetMixedMediaSettings(KeyValues& settings) const
{
    // Emptied before the query, so that nothing of an earlier preset remains even if that fails.
    settings.clear();
    return m_mixedMedia.GetSettings(settings, false);
}

int QZJobTemplate::SetMixedMediaSettings(const KeyValues& settings)
{
    return m_mixedMedia.SetSettings(settings);
}

void QZJobTemplate::GetOrigMixedMediaSettings(KeyValues& settings) const
{
    settings = m_origMixedMedia;
}

void QZJobTemplate::SetOrigMixedMediaSettings(const KeyValues& settings)
{
    m_origMixedMedia = settings;
}

// ---------------------------------------------------------------------- Of the server

int QZJobTemplateSrvrPreset::GetLockedJobSettings(KeyValues& settings) const
{
    return GetList(m_lockedJobSettings, settings);
}

void QZJobTemplateSrvrPreset::SetLockedJobSettings(const KeyValues& settings)
{
    m_lockedJobSettings = settings;
}

int QZJobTemplateSrvrPreset::GetImposeSettings(KeyValues& settings) const
{
    return GetList(m_imposeSettings, settings);
}

void QZJobTemplateSrvrPreset::SetImposeSettings(const KeyValues& settings)
{
    m_imposeSettings = settings;
}

int QZJobTemplateSrvrPreset::GetLockedImposeSettings(KeyValues& settings) const
{
    return GetList(m_lockedImposeSettings, settings);
}

void QZJobTemplateSrvrPreset::SetLockedImposeSettings(const KeyValues& settings)
{
    m_lockedImposeSettings = settings;
}

int QZJobTemplateSrvrPreset::GetServerPresetSettings(KeyValues& settings) const
{
    return GetList(m_serverPresetSettings, settings);
}

void QZJobTemplateSrvrPreset::SetServerPresetSettings(const KeyValues& settings)
{
    m_serverPresetSettings = settings;
}
