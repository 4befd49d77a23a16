/*
 * Reads a printer description, with the files it includes, into one flat list of statements.
 * ReadFile loads the bytes, ReadBytes decodes them and ReadStatements goes through the text line
 * by line; an *Include leads back to ReadFile, so the included statements land at the place of the
 * include. Statements point to their file and hold views into its text, so the files are handed
 * out together with them. The first error ends the reading and leaves the caller an empty list,
 * while warnings let it go on. Limits on size, depth and number keep the work bounded.
 */
#include "QZStatementReader.h"

#include "QZDescriptionFile.h"
#include "jp/core/Results.h"
#include "jp/core/TextView.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace
{
// Two files of this size just reach the limit for all files together, which is tested with
// "greater than".
constexpr size_t kMaxFileSize = 32 * 1024 * 1024;
constexpr size_t kMaxTotalSize = 64 * 1024 * 1024;
constexpr size_t kMaxIncludeLevels = 8;
// In characters, not bytes; see IsTooLong.
constexpr size_t kMaxValueLength = 1024 * 1024;
constexpr size_t kMaxStatements = 1000000;

/// Comments that are statements all the same.
constexpr std::string_view kExtensionKeywords[] = {
    "VYXValue",
    "VYXSpecialOption",
    "VYXGroup",
    "VYXSubGroup",
    "VYXRemoveFont",
    "VYXUIConstraints",
    "VYXGroupName",
    "VYXFlags",
    "VYXUIType",
    "VYXRange",
    "VYXPrecision",
    "VYXUnit",
    "VYXMaxLength",
    "VYXUpdate",
    "VYXDisabledBy",
    "VYXHidden",
    "VYXIcon",
    "VYXAvailableBits",
    "QZShortcut",
    "PaperFeedDirection",
    "CustomPrintSize",
    "ParamCustomPrintSize",
    "ParamCustomCoverSize",
};

/// Comments such as "*% CapApp Version: 1.2" that carry a value.
constexpr std::string_view kCommentValues[] = {
    "CapApp Version",        "CapApp Project Id", "CapApp Project Version",
    "CapApp Constraint Ver", "PPD Last Modified",
};

template <size_t N>
bool IsOneOf(std::string_view text, const std::string_view (&list)[N])
{
    return std::find(std::begin(list), std::end(list), text) != std::end(list);
}

/// "A4/A4 sheet" is a key and its translation string.
void SplitTranslation(std::string_view text, std::string_view& key, std::string_view& translation)
{
    // Only the first slash divides: "A4/Plain/Thick" gives "A4" and "Plain/Thick". Without a slash
    // the whole text is the key and the translation is left untouched.
    const size_t slash = text.find('/');
    key = Trim(text.substr(0, slash));
    if (slash != std::string_view::npos) translation = Trim(text.substr(slash + 1));
}

/// 0 for a comment and for a line that begins no statement.
size_t KeywordLength(std::string_view line)
{
    if (!StartsWith(line, "*")) return 0;
    // The keyword runs to a colon or blank and includes the star: 9 characters for "*PageSize
    // A4/A4 sheet:".
    size_t end = 1;
    while (end < line.size() && line[end] != ':' && !IsBlank(line[end]))
        ++end;
    // For the listed extensions the "*%" stays part of the keyword.
    if (!StartsWith(line, "*%") || IsOneOf(line.substr(2, end - 2), kExtensionKeywords)) return end;

    const size_t colon = line.find(':');
    const bool hasValue =
        colon != std::string_view::npos && IsOneOf(Trim(line.substr(2, colon - 2)), kCommentValues);
    // The names of these comments contain blanks, so the keyword is just "*%". ReadRest then takes
    // the name up to the colon as the option: "*% CapApp Version: 1.2" gives option "CapApp
    // Version" and value "1.2".
    return hasValue ? 2 : 0;
}

// Unquoted values of these keywords are a key with an optional translation. In other values a
// slash is ordinary text.
bool HasKeyAsValue(std::string_view keyword)
{
    return StartsWith(keyword, "*Default") || keyword == "*OpenGroup" || keyword == "*OpenSubGroup";
}

bool IsTooLong(std::string_view value)
{
    // There are never more characters than bytes, so a value that is short enough in bytes needs
    // no counting.
    if (value.size() <= kMaxValueLength) return false;
    // In UTF-8 the bytes 10xxxxxx continue a character; counting the others counts characters. A
    // letter stored in two bytes counts once.
    const auto beginsCharacter = [](char c) { return (c & 0xC0) != 0x80; };
    return std::count_if(value.begin(), value.end(), beginsCharacter) >
           static_cast<ptrdiff_t>(kMaxValueLength);
}

int LineOf(std::string_view text, size_t position)
{
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + position, '\n'));
}

fs::path ToPath(const String& path)
{
    return fs::path(path.fn_str().data());
}

/// The rest of a text, from the beginning of a line, and the number of that line.
struct Position {
    std::string_view rest;
    int line = 1;

    std::string_view Line() const { return rest.substr(0, rest.find('\n')); }

    void SkipLine(std::string_view current)
    {
        // The line end is removed too. The last line may have none, and the minimum keeps the view
        // from being shortened by more than it holds. The argument must be the line that the rest
        // begins with.
        rest.remove_prefix(std::min(current.size() + 1, rest.size()));
        ++line;
    }

    // Looks ahead without moving; ReadStatements skips the "*End" line later.
    bool IsAtEndStatement() const
    {
        size_t start = 0;
        while (start < rest.size() && IsBlank(rest[start]))
            ++start;
        // When no line end follows, the length is npos minus start, which is still more than what
        // is left, and substr stops at the end.
        const std::string_view next = rest.substr(start, rest.find('\n', start) - start);
        return Trim(next) == "*End";
    }
};
}  // namespace

/// Reads one description, file by file. Each step answers false when the error is set, which ends the
/// reading.
class QZDescriptionScanner
{
public:
    // Keeps references, so all three arguments have to outlive the scanner.
    QZDescriptionScanner(const wxMBConv& conversion, QZLoadError& error, std::vector<QZLoadError>& warnings)
        : m_conversion(conversion), m_error(error), m_warnings(warnings)
    {
    }

    // Moves the list out, so it is called once, after a complete reading.
    QZStatements TakeStatements() { return std::move(m_out); }

    /// `include` is the statement that asks for the file; null for the description itself.
    bool ReadFile(const String& path, const QZStatement* include)
    {
        const fs::path file = ToPath(path);
        // With an error code the file system calls report failure here and throw no exception for
        // it.
        std::error_code error;
        if (!fs::is_regular_file(file, error)) return FailFile(path, include, "the file does not exist");
        const uintmax_t size = fs::file_size(file, error);
        if (!error && size > kMaxFileSize) return FailFile(path, include, "the file is too long");

        // After a failed file_size the size is no usable number, hence the 0; the next check then
        // reports the file as unreadable.
        std::string bytes(error ? 0 : size, '\0');
        std::ifstream stream(file, std::ios::binary);
        if (error || !stream.read(bytes.data(), static_cast<std::streamsize>(size)))
            return FailFile(path, include, "the file cannot be read");
        return ReadBytes(std::move(bytes), path, include);
    }

    bool ReadBytes(std::string bytes, const String& path, const QZStatement* include)
    {
        // The sum grows over all files and is never reduced, so a small file included many times
        // is counted each time.
        m_totalSize += bytes.size();
        if (m_totalSize > kMaxTotalSize) return FailFile(path, include, "the files are too long together");

        // Statements keep a plain pointer to this object, which must not move when the list of
        // files grows.
        const auto file = std::make_shared<QZDescriptionFile>();
        file->path = path;
        // An included file starts from the encoding of the file that asks for it.
        if (include) file->encoding = include->file->encoding;
        int line = 0;
        if (!file->Decode(std::move(bytes), m_conversion, line))
            return Fail({path, line, "the text is in an unknown encoding"});
        const size_t nul = file->text.find('\0');
        if (nul != std::string::npos)
            return Fail({path, LineOf(file->text, nul), "the text holds a NUL character"});
        m_out.m_files.push_back(file);

        std::error_code ignored;
        // Holds the files that are open at the moment, not all that were read: a file may be
        // included twice in a row, but not from within itself. weakly_canonical also accepts a
        // path where no file exists, as ReadText may pass one.
        m_includePath.push_back(fs::weakly_canonical(ToPath(path), ignored));
        const bool complete = ReadStatements(*file);
        m_includePath.pop_back();
        return complete;
    }

private:
    bool Fail(QZLoadError error)
    {
        m_error = std::move(error);
        return false;
    }

    /// What is wrong with an included file is the fault of the statement that asks for it.
    bool FailFile(const String& path, const QZStatement* include, const char* reason)
    {
        return Fail(include ? include->ErrorHere(wxString::Format("%s: %s", path, reason))
                            : QZLoadError{path, 0, reason});
    }

    void Warn(QZLoadError warning)
    {
        // Further warnings are dropped silently once the limit is reached.
        if (m_warnings.size() < kMaxWarnings) m_warnings.push_back(std::move(warning));
    }

    /// Room for all statements of the text: growing step by step would copy the list several times over.
    void Reserve(std::string_view text)
    {
        std::vector<QZStatement>& list = m_out.m_statements;
        // One more for a first line, which has no line end before it. Ordinary comments are
        // counted too, so this is an estimate.
        size_t needed = list.size() + 1;
        for (size_t at = text.find("\n*"); at != std::string_view::npos && needed < kMaxStatements;
             at = text.find("\n*", at + 2))
            ++needed;
        // At least doubles, so that many small included files do not each copy the list: with room
        // for 1000 and a need of 1001 it reserves 2000.
        if (needed > list.capacity()) list.reserve(std::max(needed, 2 * list.capacity()));
    }

    bool ReadStatements(const QZDescriptionFile& file)
    {
        Reserve(file.text);
        bool hasStatements = false;
        for (Position at{file.text}; !at.rest.empty();) {
            const std::string_view line = at.Line();
            const std::string_view keyword = line.substr(0, KeywordLength(line));
            if (keyword.empty() || keyword == "*End") {
                // Comments and "*End" pass without a word; other text outside a statement is worth
                // a warning but does not stop the reading.
                if (!StartsWith(line, "*") && !Trim(line).empty())
                    Warn({file.path, at.line, "the line belongs to no statement"});
                at.SkipLine(line);
                continue;
            }

            QZStatement statement;
            statement.keyword = keyword;
            statement.file = &file;
            statement.line = at.line;
            // ReadRest has to move the position past the statement, or the loop would meet it
            // again. Add may read a whole included file before it returns.
            if (!ReadRest(at, line, statement) || !Add(statement)) return false;
            hasStatements = true;
        }
        // Holds for included files as well: one with nothing but comments ends the reading. An
        // *Include counts as a statement here.
        return hasStatements || Fail({file.path, 0, "not a printer description"});
    }

    /// What follows the keyword.
    bool ReadRest(Position& at, std::string_view line, QZStatement& statement)
    {
        const size_t keywordEnd = statement.keyword.size();
        const size_t colon = line.find(':', keywordEnd);
        // A keyword without a colon is a complete statement with empty option and value.
        if (colon == std::string_view::npos) {
            at.SkipLine(line);
            return true;
        }
        SplitTranslation(line.substr(keywordEnd, colon - keywordEnd), statement.option, statement.optionText);

        const std::string_view value = Trim(line.substr(colon + 1));
        if (StartsWith(value, "\"")) {
            // The value is a view into the same text, so the difference of the pointers is the
            // distance to the character behind the quote.
            at.rest.remove_prefix(value.data() + 1 - at.rest.data());
            if (!ReadQuotedValue(at, statement)) return false;
        } else {
            at.SkipLine(line);
            if (HasKeyAsValue(statement.keyword))
                SplitTranslation(value, statement.value, statement.valueText);
            else
                statement.value = value;
        }
        return !IsTooLong(statement.value) || Fail(statement.ErrorHere("the value is too long"));
    }

    /// From behind the opening quote to the next line.
    bool ReadQuotedValue(Position& at, QZStatement& statement)
    {
        // The next quote ends the value, on whichever line it stands; there is no escape for a
        // quote inside.
        const size_t end = at.rest.find('"');
        if (end == std::string_view::npos) return Fail(statement.ErrorHere("the quoted value is not closed"));
        statement.quoted = true;
        statement.value = at.rest.substr(0, end);
        at.rest.remove_prefix(end + 1);
        const auto lineEnds = std::count(statement.value.begin(), statement.value.end(), '\n');
        at.line += static_cast<int>(lineEnds);

        const std::string_view rest = at.Line();
        const std::string_view translation = Trim(rest);
        if (StartsWith(translation, "/")) statement.valueText = Trim(translation.substr(1));
        at.SkipLine(rest);
        if (lineEnds > 0 && !at.IsAtEndStatement())
            Warn(statement.ErrorHere("\"*End\" is missing after a value of several lines"));
        return true;
    }

    bool Add(const QZStatement& statement)
    {
        // The include itself is not stored; the statements of its file take its place.
        if (statement.keyword == "*Include") return Include(statement);
        if (m_out.m_statements.size() == kMaxStatements)
            return Fail(statement.ErrorHere("the description has too many statements"));
        m_out.m_statements.push_back(statement);
        return true;
    }

    bool Include(const QZStatement& statement)
    {
        // The path already holds the file being read, so the description itself has size 1. Eight
        // levels of includes below it are allowed, and a file on the eighth may not include
        // another.
        if (m_includePath.size() > kMaxIncludeLevels)
            return Fail(statement.ErrorHere("too many files include each other"));
        // A relative name starts from the folder of the including file; an absolute one replaces
        // that folder.
        const fs::path path = ToPath(statement.file->path).parent_path() / ToPath(statement.DecodedValue());
        std::error_code ignored;
        // Different spellings such as "a/../b" and "b" must compare equal, or a circle of includes
        // would go unnoticed here.
        const fs::path resolved = fs::weakly_canonical(path, ignored);
        if (std::find(m_includePath.begin(), m_includePath.end(), resolved) != m_includePath.end())
            return Fail(statement.ErrorHere("the file includes itself"));
        return ReadFile(wxString(path.c_str(), *wxConvFileName), &statement);
    }

    const wxMBConv& m_conversion;
    QZLoadError& m_error;
    std::vector<QZLoadError>& m_warnings;
    QZStatements m_out;
    std::vector<fs::path> m_includePath;  ///< from the description to the file that is being read
    size_t m_totalSize = 0;
};

// The file does the decoding, so it must still be alive when a statement is decoded.
String QZStatement::Decode(std::string_view part) const
{
    return file->DecodeHexRuns(part);
}

QZLoadError QZStatement::ErrorHere(const String& text) const
{
    return {file->path, line, text};
}

int QZStatementReader::Read(const String& path, const wxMBConv& conversion, QZStatements& out,
                            QZLoadError& error, std::vector<QZLoadError>& warnings)
{
    warnings.clear();
    QZDescriptionScanner scanner(conversion, error, warnings);
    const bool complete = scanner.ReadFile(path, nullptr);
    // A failed reading replaces the output with an empty list, so statements read before the error
    // do not reach the caller.
    out = complete ? scanner.TakeStatements() : QZStatements();
    return complete ? kOk : kFailed;
}

int QZStatementReader::ReadText(std::string_view text, const String& path, const wxMBConv& conversion,
                                QZStatements& out, QZLoadError& error, std::vector<QZLoadError>& warnings)
{
    warnings.clear();
    QZDescriptionScanner scanner(conversion, error, warnings);
    // The text is copied, so it may go away afterwards. The path is not opened here, but it
    // appears in messages and gives the folder for relative includes.
    const bool complete = scanner.ReadBytes(std::string(text), path, nullptr);
    out = complete ? scanner.TakeStatements() : QZStatements();
    return complete ? kOk : kFailed;
}
