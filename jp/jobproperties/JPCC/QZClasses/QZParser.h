// Fills a feature model: from a printer description, from presets files and window settings.
#pragma once

#include "QZStatementReader.h"
#include "XMLInfo.h"

#include <vector>

class QZControlInfo;

class QZParser
{
public:
    explicit QZParser(QZControlInfo* model) : m_model(model) {}

    /// Builds the whole model, or changes nothing and returns 0x80000000.
    int CreateQZControlsFromBuffer(const QZStatements& statements, QZLoadError& error,
                                   std::vector<QZLoadError>& warnings);

    /// Presets go into the model's store; settings of the window into `settings`.
    int ParseXMLFile(const String& path, KeyValues* settings = nullptr);
    int ReadPresetsFromFile(const String& path, std::vector<PresetInfo>& presets);

private:
    QZControlInfo* m_model;
};
