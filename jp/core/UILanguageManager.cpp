/*
 * Fills one shared table from a text file in which lines alternate between a source text and its
 * translation, and answers look-ups from it. Loading finds the file for the language, reads it
 * whole into one buffer and cuts that buffer into lines in place. The table is static, so a load
 * through one object changes the texts for all callers.
 */
#include "UILanguageManager.h"

#include "StrFmt.h"

#include <cstring>
#include <filesystem>
#include <fstream>
#include <memory>
#include <new>

#include <wx/intl.h>

namespace fs = std::filesystem;

std::map<wxString, wxString> UILanguageManager::m_strTable;

namespace
{
/// Empty when the language has none.
wxString FindTableFile(const wxString& dir, wxLanguage language)
{
    const wxLanguageInfo* info = wxLocale::GetLanguageInfo(language);
    if (!info) return {};
    // The toolkit's plain name of German is "de"; the folders are named with the region.
    const wxString locale = info->GetCanonicalWithRegion();
    // The folder with the region goes first: "de_DE", then "de". If the name does not have five
    // characters, the same folder is merely tried twice.
    for (const wxString& folder : {locale, locale.length() == 5 ? locale.Left(2) : locale}) {
        const wxString file = dir + "/" + folder + "/jp.lan";
        std::error_code error;
        if (fs::is_regular_file(file.utf8_string(), error)) return file;
    }
    return {};
}

/// Takes the first line off `rest`, which is null behind a line without a line feed.
wxString TakeLine(char*& rest)
{
    char* line = rest;
    // The line feed is searched before the escapes are resolved, since these put new line feeds
    // into the buffer.
    rest = std::strchr(line, '\n');
    if (rest) ++rest;
    UILanguageManager::ReplaceNewLine(line);
    return wxString::FromUTF8(line);
}
}  // namespace

bool UILanguageManager::LoadStringTable(const wxString& dir, const wxLanguage& language)
{
    // Cleared first, so that a failed load shows the source texts and not those of the former
    // language.
    DeleteStringTable();
    char* rest = nullptr;
    long length = 0;
    if (!ReadFileIntoBuffer(FindTableFile(dir, language), &rest, &length)) return false;
    // Holds the start of the buffer for delete[], since `rest` moves on through it.
    const std::unique_ptr<char[]> buffer(rest);

    const size_t markLength = std::strlen(kUtf8Mark);
    if (std::strncmp(rest, kUtf8Mark, markLength) == 0) rest += markLength;
    while (rest) {
        const wxString source = TakeLine(rest);
        // A last text without a line for its translation is dropped: the lines "Cancel",
        // "Abbrechen", "OK" give one entry.
        if (!rest || !*rest) break;
        const wxString translation = TakeLine(rest);
        if (!source.empty()) m_strTable[source] = translation;
    }
    return true;
}

void UILanguageManager::DeleteStringTable()
{
    m_strTable.clear();
}

wxString UILanguageManager::Localize(const wxString& text)
{
    const auto found = m_strTable.find(text);
    return found == m_strTable.end() ? text : found->second;
}

wxString UILanguageManager::Localize1(const wxString& text)
{
    wxString key = text;
    RemoveAmp(key);
    const auto found = m_strTable.find(key);
    if (found == m_strTable.end()) return text;

    const wxString& translation = found->second;
    // "Abbrechen(&C)" has "(&" at 9 and is 13 characters long; 9 + 4 = 13, so "Abbrechen" is left.
    // A "(&" further inside does not fit this sum, and the translation stays whole.
    const size_t mnemonic = translation.find("(&");
    const bool endsWithMnemonic =
        mnemonic != wxString::npos && mnemonic + 4 == translation.length() && translation.Last() == ')';
    return endsWithMnemonic ? translation.Left(mnemonic) : translation;
}

void UILanguageManager::AddAmp(wxString& text)
{
    text.Replace("&", "&&");
}

void UILanguageManager::RemoveAmp(wxString& text)
{
    // The character behind a removed ampersand stays, whatever it is.
    for (size_t i = text.find('&'); i != wxString::npos; i = text.find('&', i + 1))
        text.erase(i, 1);
}

bool UILanguageManager::ReadFileIntoBuffer(const wxString& path, char** buffer, long* length)
{
    std::error_code error;
    const auto size = fs::file_size(path.utf8_string(), error);
    if (error) return false;
    std::unique_ptr<char[]> bytes(new (std::nothrow) char[size + 1]);
    // The outputs are set only after all bytes have arrived, so the caller has nothing to free
    // after a failure.
    if (!bytes || !std::ifstream(path.utf8_string(), std::ios::binary).read(bytes.get(), size)) return false;
    bytes[size] = '\0';
    *buffer = bytes.release();
    *length = static_cast<long>(size);
    return true;
}

void UILanguageManager::ReplaceNewLine(char* line)
{
    // The text shrinks in place: two characters become one at most, so writing never overtakes
    // reading.
    char* out = line;
    for (const char* in = line; *in && *in != '\r' && *in != '\n'; ++in) {
        const bool isBreak = in[0] == '\\' && in[1] == 'n';
        *out++ = isBreak ? '\n' : *in;
        if (isBreak) ++in;
    }
    *out = '\0';
}
