// Texts in the language of the session. The English texts stand in the code and are the keys of one table for
// the whole library; without a table, or without an entry, they show as they are. It stands here, below the
// windows, because the feature model names some things itself.
//
// For the host's main thread only. assets/README.md describes the files and how to keep them complete.
#pragma once

#include <map>

#include <wx/language.h>
#include <wx/string.h>

class UILanguageManager
{
public:
    virtual ~UILanguageManager() = default;

    /// Replaces the table by that of "dir/de_DE/jp.lan", else "dir/de/jp.lan". False, and an empty table,
    /// when there is no such file or it cannot be read.
    bool LoadStringTable(const wxString& dir, const wxLanguage& language);
    static void DeleteStringTable();

    static wxString Localize(const wxString& text);
    /// For labels, which may carry a mnemonic: "&Cancel" is looked up as "Cancel". A translation loses a
    /// mnemonic that stands behind it, such as "(&C)".
    static wxString Localize1(const wxString& text);

    /// "A&B" becomes "A&&B", which a label shows as "A&B".
    static void AddAmp(wxString& text);
    /// "A&&B&C" becomes "A&BC".
    static void RemoveAmp(wxString& text);

    /// The whole file and a zero byte behind it. The caller frees the buffer with delete[].
    static bool ReadFileIntoBuffer(const wxString& path, char** buffer, long* length);
    /// Ends the text at its first CR or LF, and turns each backslash followed by "n" into a line break.
    static void ReplaceNewLine(char* line);

    /// Does nothing: the file has one name in all products.
    static void SetCommonLanFileName(void*, wxString&) {}

private:
    static std::map<wxString, wxString> m_strTable;
};

/// Marks a text that is kept in English here and translated where it is shown, so that list_texts.py finds
/// it.
constexpr const wchar_t* Localizable(const wchar_t* text)
{
    return text;
}
