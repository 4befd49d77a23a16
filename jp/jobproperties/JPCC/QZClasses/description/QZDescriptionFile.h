// One file of a printer description in memory: its bytes become UTF-8 text, whatever encoding they are in.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <string>
#include <string_view>

#include <wx/strconv.h>

struct QZDescriptionFile {
    String path;
    std::string text;                          ///< UTF-8; lines end with LF
    std::unique_ptr<wxMBConv> conversion;      ///< decoded the file
    std::shared_ptr<const wxMBConv> encoding;  ///< of "*LanguageEncoding", here or in the including file

    /// Takes the bytes of the file. False when nothing decodes them: `errorLine` is the first line that the
    /// guess cannot decode, 0 when lines cannot be told.
    bool Decode(std::string bytes, const wxMBConv& guess, int& errorLine);

    /// A part of the text in which runs such as "<e4>" become the characters of these bytes.
    String DecodeHexRuns(std::string_view part) const;
};
