// What a local preset holds, in the user's words: a block for each group of settings, and one for mixed
// media. No window is involved.
#pragma once

#include "jp/core/String.h"

class JPUISession;

class PresetSummary
{
public:
    struct Line {
        String text;
        bool isHeading = false;
    };
    using Lines = std::vector<Line>;

    explicit PresetSummary(const JPUISession& session) : m_session(session) {}

    /// A group of which the preset holds nothing has its heading alone.
    Lines GetPresetSettings(const String& name) const;
    /// Appends the mixed-media entry that begins at `start`; answers how many pairs it has, at least one.
    size_t GetMixedMediaSetting(const KeyValues& entries, size_t start, Lines& lines) const;

    /// "   Name: value"
    static Line GetSettingString(const String& name, const String& value);
    /// "Media Settings:", in the word order of the language, which is a short name such as "fr".
    static Line GetHeading(const String& title, const String& language);

private:
    /// Takes the settings that it shows out of the list.
    void GetGroupUISettings(KeyValues& settings, const Strings& keys, Lines& lines) const;
    void AddImageShift(const KeyValue& offset, const String& unit, KeyValues& settings, Lines& lines) const;
    void GetMixedMediaSettings(const String& name, Lines& lines) const;
    String GetValueText(const KeyValue& setting) const;

    const JPUISession& m_session;
};
