// A preset: a named set of job settings. A local preset is the user's; a server preset lives on the print
// server.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"

#include <memory>

/// Travels among a preset's settings; the record keeps it apart.
inline constexpr wchar_t kPresetTimeStamp[] = L"TimeStamp";

class QZTemplate
{
public:
    QZTemplate(const String& name, const String& timeStamp, TMPLT_TYPE type);
    virtual ~QZTemplate();
    QZTemplate(const QZTemplate&) = delete;
    QZTemplate& operator=(const QZTemplate&) = delete;

    int GetSettings(KeyValues& settings) const;
    /// Without their first "TimeStamp".
    int SetSettings(const KeyValues& settings);

    // A plain preset has none of these: 0x80000000 and nothing stored.
    virtual void Delete() {}
    virtual MMSettingData* GetMixedMediaSettingData() { return nullptr; }
    virtual int GetMixedMediaSettings(KeyValues&) const { return kFailed; }
    virtual int SetMixedMediaSettings(const KeyValues&) { return kFailed; }
    virtual void GetOrigMixedMediaSettings(KeyValues&) const {}
    virtual void SetOrigMixedMediaSettings(const KeyValues&) {}
    virtual int GetLockedJobSettings(KeyValues&) const { return kFailed; }
    virtual void SetLockedJobSettings(const KeyValues&) {}
    virtual int GetImposeSettings(KeyValues&) const { return kFailed; }
    virtual void SetImposeSettings(const KeyValues&) {}
    virtual int GetLockedImposeSettings(KeyValues&) const { return kFailed; }
    virtual void SetLockedImposeSettings(const KeyValues&) {}
    virtual int GetServerPresetSettings(KeyValues&) const { return kFailed; }
    virtual void SetServerPresetSettings(const KeyValues&) {}

    String m_name;
    TMPLT_TYPE m_type;
    String m_timeStamp;

private:
    KeyValues m_settings;
};

/// With mixed media: in the form of the window, and as it came in.
class QZJobTemplate : public QZTemplate
{
public:
    /// `initialEntries` belong to the mixed-media model; null without one.
    QZJobTemplate(const String& name, const String& timeStamp, TMPLT_TYPE type,
                  std::shared_ptr<MMEntries> initialEntries);
    ~QZJobTemplate() override;

    void Delete() override;
    MMSettingData* GetMixedMediaSettingData() override;
    int GetMixedMediaSettings(KeyValues& settings) const override;
    int SetMixedMediaSettings(const KeyValues& settings) override;
    void GetOrigMixedMediaSettings(KeyValues& settings) const override;
    void SetOrigMixedMediaSettings(const KeyValues& settings) override;

private:
    MMSettingData m_mixedMedia;
    KeyValues m_origMixedMedia;
};

/// A getter fails while its list is empty.
class QZJobTemplateSrvrPreset : public QZJobTemplate
{
public:
    using QZJobTemplate::QZJobTemplate;

    int GetLockedJobSettings(KeyValues& settings) const override;
    void SetLockedJobSettings(const KeyValues& settings) override;
    int GetImposeSettings(KeyValues& settings) const override;
    void SetImposeSettings(const KeyValues& settings) override;
    int GetLockedImposeSettings(KeyValues& settings) const override;
    void SetLockedImposeSettings(const KeyValues& settings) override;
    int GetServerPresetSettings(KeyValues& settings) const override;
    void SetServerPresetSettings(const KeyValues& settings) override;

private:
    KeyValues m_lockedJobSettings;
    KeyValues m_imposeSettings;
    KeyValues m_lockedImposeSettings;
    KeyValues m_serverPresetSettings;
};
