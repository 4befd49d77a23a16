// Fills a feature model: from a printer description, from presets files and window settings.
#pragma once

#include "QZDescription.h"
#include "QZStatementReader.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLInfo.h"

#include <vector>

class QZControlInfo;
class QZOption;
class QZSettingControl;
class QZValueControl;

class QZParser
{
public:
    explicit QZParser(QZControlInfo* model) : m_model(model) {}

    /// Builds the whole model, or changes nothing and returns 0x80000000.
    int CreateQZControlsFromBuffer(const QZStatements& statements, QZLoadError& error,
                                   std::vector<QZLoadError>& warnings);

    /// Presets go into the model's store; settings of the window are appended to `settings`.
    int ParseXMLFile(const String& path, KeyValues* settings = nullptr, QZLoadError* error = nullptr);
    int ReadPresetsFromFile(const String& path, std::vector<PresetInfo>& presets);

private:
    void CreateGroups(const QZDescription& description);
    void CreateControl(const QZDescription::Control& facts);
    void SetRange(QZValueControl* control, const QZDescription::Control& facts);
    void SetValue(QZSettingControl* control, const QZDescription::Control& facts);
    void SetOption(QZSettingControl* control, const QZDescription::Control& facts);
    bool IsHiddenAtFirst(const QZDescription::Control& facts) const;
    void CreateSizeControls(const QZDescription& description);
    void SetModelFields(const QZDescription& description);
    void CreateConstraints(const QZDescription& description);

    QZControlInfo* m_model;
    /// What stands for the controls of the description and their options; null for a keyword that the model
    /// had before.
    std::vector<QZSettingControl*> m_controls;
    std::vector<std::vector<QZOption*>> m_options;
};
