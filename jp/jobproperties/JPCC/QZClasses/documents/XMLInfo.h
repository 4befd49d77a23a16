// Presets files and the window's settings file, element by element.
#pragma once

#include "jp/core/String.h"
#include "jp/core/xml/XMLParser.h"

#include <vector>

class QZControlInfo;

struct PresetInfo {
    String title;
    /// Stays empty.
    String note;
    KeyValues settings;
    KeyValues mixedMedia;
    /// False when something stands in it that is not understood.
    bool isWhole = true;
};

class XMLInfo
{
public:
    // Writing.
    static String GetTabString(int level);
    /// A start tag, or with `closing` the end tag, on a line of its own.
    static String GetHeaderString(const String& name, int level, bool closing);
    static String GetPairNameString(int level, const KeyValue& pair);
    /// The first line of both kinds of file.
    static String GetDeclarationString();
    /// The window's settings. The old file stays when the new one cannot be written whole.
    static int SaveSettings(const String& path, const KeyValues& pairs);

    // Reading.
    explicit XMLInfo(QZControlInfo* model) : m_model(model) {}
    /// Presets go into the model's store, settings of the window into GetSettings. What is understood is
    /// taken; the result is a failure when anything else stands in the file.
    int Populate(XMLTag* root);
    int PopulatePresets(XMLTag* root, std::vector<PresetInfo>& out);
    int GetJobTemplateInfo(XMLTag* preset, String& title, KeyValues& settings, KeyValues& mixedMedia);
    void HandleSettingsInfo(XMLTag* parent, KeyValues& list);
    const KeyValues& GetSettings() const { return m_settings; }

private:
    QZControlInfo* m_model;
    KeyValues m_settings;
};
