// Printer descriptions cut into statements: the lexical level, which knows nothing of controls.
//
//     QZStatements statements;
//     QZLoadError error;
//     std::vector<QZLoadError> warnings;
//     if (QZStatementReader::Read(path, wxConvUTF8, statements, error, warnings) != 0) return error;
//     for (const QZStatement& statement : statements)
//         if (statement.keyword == "*OpenGroup") model.CreateGroup(statement.Value(), statement.ValueText());
#pragma once

#include "jp/core/StrFmt.h"
#include "jp/core/String.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <wx/strconv.h>

/// What a damaged description can fill the memory with ends here.
constexpr size_t kMaxWarnings = 1000;

/// An error or a warning, with its place.
struct QZLoadError {
    String file;
    int line = 0;  ///< 0 when no line applies
    String text;

    /// "sample.ppd(12): ..."
    String GetMessage() const { return file + "(" + StrFmt::GetTxt(line) + "): " + text; }
};

struct QZDescriptionFile;

/// One statement, such as `*PageSize A4/A4 sheet: "code"`. The texts are UTF-8 and live as long as the
/// `QZStatements` that hold the statement; compare with them, and call the functions for what the model
/// keeps.
struct QZStatement {
    /// "*PageSize", "*%VYXFlags"; "*%" for a comment value ("*% CapApp Version: 1.2").
    std::string_view keyword;
    std::string_view option;      ///< "A4"; of a comment value its name, "CapApp Version"
    std::string_view optionText;  ///< "A4 sheet", as written
    std::string_view value;       ///< "code", without the quotes
    std::string_view valueText;   ///< the translation string of the value, as written
    const QZDescriptionFile* file = nullptr;
    int line = 0;  ///< of the statement's first character
    bool quoted = false;

    String Keyword() const { return StrFmt::string2String(keyword.data(), keyword.size()); }
    String Option() const { return StrFmt::string2String(option.data(), option.size()); }
    String OptionText() const { return Decode(optionText); }
    String Value() const { return StrFmt::string2String(value.data(), value.size()); }
    String ValueText() const { return Decode(valueText); }
    /// A quoted value that is a text for people, as that of a note.
    String DecodedValue() const { return Decode(value); }

    /// Any part of this statement as text: hexadecimal runs such as "<e4>" become the characters they stand
    /// for.
    String Decode(std::string_view part) const;

    /// An error or a warning at this statement.
    QZLoadError ErrorHere(const String& text) const;
};

/// The statements of one description in their order, those of included files in place, and the memory of
/// their texts.
class QZStatements
{
public:
    size_t size() const { return m_statements.size(); }
    bool empty() const { return m_statements.empty(); }
    const QZStatement& operator[](size_t index) const { return m_statements[index]; }
    std::vector<QZStatement>::const_iterator begin() const { return m_statements.begin(); }
    std::vector<QZStatement>::const_iterator end() const { return m_statements.end(); }
    /// For whoever keeps texts longer than the statements.
    const std::vector<std::shared_ptr<const QZDescriptionFile>>& Files() const { return m_files; }

private:
    friend class QZDescriptionScanner;

    std::vector<QZStatement> m_statements;
    std::vector<std::shared_ptr<const QZDescriptionFile>> m_files;
};

class QZStatementReader
{
public:
    /// Reads a description with the files that it includes. 0, or 0x80000000 with `error` filled and `out`
    /// empty. `conversion` is the caller's guess at the encoding; byte-order marks, UTF-8 and the file's own
    /// statement are tried too. At most 1000 warnings are given.
    static int Read(const String& path, const wxMBConv& conversion, QZStatements& out, QZLoadError& error,
                    std::vector<QZLoadError>& warnings);

    /// The same for a text in memory; `path` names it in messages, and relative includes count from its
    /// folder.
    static int ReadText(std::string_view text, const String& path, const wxMBConv& conversion,
                        QZStatements& out, QZLoadError& error, std::vector<QZLoadError>& warnings);
};
