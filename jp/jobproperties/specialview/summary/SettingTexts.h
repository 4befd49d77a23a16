// How a setting reads wherever it is shown without its control: lengths in their unit, dates in the local
// form, custom sizes by their lengths, passwords as asterisks. It needs no window.
//
// A job is an index; -1 stands for the current settings.
#pragma once

#include "jp/core/String.h"

#include <optional>

class JPUISession;

class SettingTexts
{
public:
    explicit SettingTexts(const JPUISession& session) : m_session(session) {}

    /// As its control is labelled, if that is built; without a colon.
    String GetName(const String& key) const;
    /// Nothing when the model has no such setting.
    std::optional<String> GetValue(const String& key, int job) const;
    /// Of the job's own value. Empty for one that differs among the jobs, is left to the document, or that
    /// the job's printer lacks.
    String GetText(const String& key, int job) const;
    /// Of any value; the job gives the unit and the custom size.
    String GetText(const String& key, const String& value, int job) const;
    /// The same, but nothing for a value that the setting cannot have.
    std::optional<String> FindText(const String& key, const String& value, int job) const;
    /// A length as the model holds it, in this unit; for a length whose control says nothing of that.
    String GetLengthText(const String& key, long value, const String& unit) const;

private:
    /// The number of decimals that the model's whole numbers hold.
    int GetPrecision(const String& key) const;

    const JPUISession& m_session;
};
