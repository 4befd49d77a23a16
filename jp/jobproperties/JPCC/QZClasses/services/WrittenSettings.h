// How a job writes its settings, where the model would write them in another way.
#pragma once

#include "jp/core/CopyOnWrite.h"
#include "jp/core/String.h"

#include <unordered_map>

/// The texts of a job that the model would write in another way: "0.5" where a control writes "0.50". What
/// nobody changed goes back to the job as it came.
class WrittenSettings
{
public:
    /// While the setting has this value, the job writes it as `text`.
    void Note(const KeyValue& setting, const String& text);
    void Forget(const String& key);
    /// Null when the job has no text of its own for this value.
    const String* Find(const KeyValue& setting) const;

    /// Where the job has this text: whether the user has chosen the value, which is then written itself.
    void SetChosen(const KeyValue& text, bool chosen);
    bool IsChosen(const String& key) const;

    bool operator==(const WrittenSettings& other) const
    {
        return m_texts == other.m_texts && entries == other.entries && ofOwnPrinter == other.ofOwnPrinter &&
               start == other.start;
    }

    /// Those of mixed media: "18" for "QZMMTabIndent:18.00", as the control writes it.
    std::unordered_map<String, String> entries;
    /// What a job of another printer got by itself: see QZMultiJobInfo::SetOnOwnPrinter.
    KeyValues ofOwnPrinter;
    /// Which state of a job of another printer the changes count from: 0 as it came, or one that its own
    /// printer's session has made.
    size_t start = 0;

private:
    struct Text {
        String value;
        String text;
        bool chosen = false;

        bool operator==(const Text& other) const
        {
            return value == other.value && text == other.text && chosen == other.chosen;
        }
    };
    CopyOnWrite<std::unordered_map<String, Text>> m_texts;
};
