/*
 * Checks the step from raw bytes to statements: splitting lines into keyword, option, value and
 * their texts, decoding those texts, and following includes. Tests on one text go through
 * ReadText, while those on includes write real files with DescriptionFolder and call Read. Both
 * return a Result that holds all outputs of the reader. A negative code goes with an empty
 * statement list and an error that names file and line; warnings come with a successful read.
 */
#include "jp/jobproperties/JPCC/QZClasses/description/QZStatementReader.h"
#include "tests/Scratch.h"
#include "tests/jp/core/PrintString.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace
{
struct Result {
    int code = 0;
    QZStatements statements;
    QZLoadError error;
    std::vector<QZLoadError> warnings;
};

Result ReadText(std::string_view text, const wxMBConv& conversion = wxConvUTF8)
{
    Result result;
    result.code = QZStatementReader::ReadText(text, "test.ppd", conversion, result.statements, result.error,
                                              result.warnings);
    return result;
}

/// line|keyword|option|option text|value|value text, and "q" when quoted.
std::string Describe(const QZStatements& statements)
{
    // Empty parts still get their bar, so "*Path: a/b" gives "1|*Path|||a/b||". Bars inside a part
    // are not escaped: the option "a|b" looks like two fields in the expected text.
    std::string text;
    for (const QZStatement& statement : statements) {
        text += std::to_string(statement.line);
        for (const std::string_view part : {statement.keyword, statement.option, statement.optionText,
                                            statement.value, statement.valueText})
            text.append("|").append(part);
        text += statement.quoted ? "|q\n" : "|\n";
    }
    return text;
}

/// Files of one description in a folder that goes with the test.
class DescriptionFolder
{
public:
    std::string Path(const std::string& name) const { return m_scratch.path / name; }
    void Write(const std::string& name, const std::string& text) const { m_scratch.Write(name, text); }
    Result Read(const std::string& name) const
    {
        Result result;
        result.code =
            QZStatementReader::Read(Path(name), wxConvUTF8, result.statements, result.error, result.warnings);
        return result;
    }

private:
    const Scratch m_scratch;
};
}  // namespace

TEST(QZStatementReader, Statements)
{
    // A slash splits a value only where the value is a key, as in *DefaultX or *OpenGroup, but not
    // in *Path. Without a colon only the keyword is kept. Comments and unknown extensions such as
    // *%VYXFlag pass silently, even with an open quote, whereas stray text and an indented
    // statement each cost a warning. A quoted value over several lines expects *End after it, and
    // *EndX does not count as that.
    const struct {
        const char* name;
        const char* text;
        const char* statements;
        size_t warnings;
    } kCases[] = {
        {"option, texts and code", "*PageSize A4/A4 sheet : \"<</x [1]>>\"/code\n",
         "1|*PageSize|A4|A4 sheet|<</x [1]>>|code|q\n", 0},
        {"plain value", "*Font Helvetica: Standard \"(1)\" ROM \t",
         "1|*Font|Helvetica||Standard \"(1)\" ROM||\n", 0},
        {"value with a slash", "*Path: a/b", "1|*Path|||a/b||\n", 0},
        {"value that is a key", "*DefaultX: a/A b\n*OpenGroup: g / G",
         "1|*DefaultX|||a|A b|\n2|*OpenGroup|||g|G|\n", 0},
        {"no colon, no value", "*CloseUI *X\n*Y:", "1|*CloseUI|||||\n2|*Y|||||\n", 0},
        {"several lines", "*A: \"1\n*B: 2\n\"/t\n\n*End\n*C: 3", "1|*A|||1\n*B: 2\n|t|q\n6|*C|||3||\n", 0},
        {"several lines without end", "*A: \"1\n2\"\n*EndX: 3", "1|*A|||1\n2||q\n3|*EndX|||3||\n", 1},
        {"lines outside", "\n  \nnoise\n*A: 1\n *B: 2", "4|*A|||1||\n", 2},
        {"comments", "*% VYXFlags: \"a\n*%VYXFlag: 1\n*% *A: 1\n*%%\n*A: 1", "5|*A|||1||\n", 0},
        {"extensions", "*%VYXFlags *A: \"b|c\"\n*%VYXSubGroup a|b/B: \"\"",
         "1|*%VYXFlags|*A||b|c||q\n2|*%VYXSubGroup|a|b|B|||q\n", 0},
        {"comment values", "*% CapApp Version: 1.2\n*%PPD Last Modified:x\n*% CapApp Version 2: 3",
         "1|*%|CapApp Version||1.2||\n2|*%|PPD Last Modified||x||\n", 0},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.name);
        const Result result = ReadText(row.text);
        EXPECT_EQ(result.code, 0);
        EXPECT_EQ(Describe(result.statements), row.statements);
        EXPECT_EQ(result.warnings.size(), row.warnings);
    }
}

TEST(QZStatementReader, LineEndsMakeNoDifference)
{
    const std::string text = "*A: \"1\n\n2\"\n*End\n\n*B: 2\n";
    const std::string expected = "1|*A|||1\n\n2||q\n6|*B|||2||\n";
    for (const char* lineEnd : {"\n", "\r", "\r\n"}) {
        std::string changed;
        for (const char c : text)
            changed += c == '\n' ? std::string(lineEnd) : std::string(1, c);
        EXPECT_EQ(Describe(ReadText(changed).statements), expected);
    }
}

TEST(QZStatementReader, Encodings)
{
    const wxCSConv latin2(wxFONTENCODING_ISO8859_2);
    // A byte order mark goes before the caller's conversion, and so does the declared encoding,
    // which may stand after the text it applies to. With <f1>\xF1 both bytes follow the declared
    // ISOLatin1, not Latin 2. Neighbouring hexadecimal runs are decoded together, so <c3><b6>
    // gives one character, and a run may even complete a character begun by a raw byte. Runs that
    // cannot be decoded stay as written.
    const struct {
        const char* name;
        std::string text;
        const wxMBConv& conversion;
        const wchar_t* option;
    } kCases[] = {
        {"UTF-8", "*A x/\xC3\xA4: 1", wxConvUTF8, L"\xE4"},
        {"the caller's conversion", "*A x/\xB1: 1", latin2, L"\x105"},
        {"UTF-8 after all", "*A x/\xC3\xA4: 1", wxConvLibc, L"\xE4"},
        {"UTF-8 mark", "\xEF\xBB\xBF*A x/\xC3\xA4: 1", latin2, L"\xE4"},
        {"UTF-16 mark", "\xFF\xFE*\0A\0 \0x\0/\0\xE4\0:\0\x31\0"s, wxConvUTF8, L"\xE4"},
        {"declared", "*A x/\x93\xFA: 1\n*LanguageEncoding: JIS83-RKSJ", wxConvUTF8, L"\x65E5"},
        {"hexadecimal", "*A x/a<C3a4>_<xy<e>: 1", wxConvUTF8, L"a\xE4_<xy<e>"},
        {"runs that nothing decodes", "*A x/a<e4>: 1", wxConvUTF8, L"a<e4>"},
        {"a character in two runs", "*A x/Gr<c3><b6>sse: 1", wxConvUTF8, L"Gr\xF6sse"},
        {"lead bytes escaped", "*LanguageEncoding: JIS83-RKSJ\n*A x/<83>T<83>C<83>Y: 1", wxConvUTF8,
         L"サイズ"},
        {"a trail byte escaped", "*LanguageEncoding: JIS83-RKSJ\n*A x/\x93\xFA\x83<5c>: 1", wxConvUTF8,
         L"日ソ"},
        {"Mac Roman", "*LanguageEncoding: MacStandard\n*A x/\x8E: 1", wxConvUTF8, L"\xE9"},
        {"declared, and a guess that fits any text", "*LanguageEncoding: ISOLatin1\n*A x/<f1>\xF1: 1", latin2,
         L"\xF1\xF1"},
        {"declared for runs", "*LanguageEncoding: ISOLatin1\n*A x/Bl<e4>tter: 1", wxConvUTF8, L"Bl\xE4tter"},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.name);
        const Result result = ReadText(row.text, row.conversion);
        ASSERT_EQ(result.code, 0) << result.error.GetMessage();
        for (const QZStatement& statement : result.statements) {
            // Some texts also contain a *LanguageEncoding statement, which has no option text to
            // compare.
            if (statement.keyword == "*A") {
                EXPECT_EQ(statement.OptionText(), row.option);
            }
        }
    }
}

TEST(QZStatementReader, ErrorsInTheText)
{
    // Exactly the greatest length allowed. The table adds one more character and expects an error,
    // while the check after the loop reads the value at this length without one.
    const std::string longest(1024 * 1024, 'x');
    std::string tooMany;
    for (int i = 0; i <= 1000000; ++i)
        tooMany += "*A\n";
    const struct {
        const char* name;
        std::string text;
        int line;
    } kCases[] = {
        {"nothing", "", 0},
        {"only comments", "*% x\n*End\n", 0},
        {"open quote", "*A: 1\n*B: \"x\n*C: 1\n", 2},
        {"undecodable", "*A: 1\r\n*B: \xE4\n*LanguageEncoding: none", 2},
        {"NUL", "*A: 1\n*B: \0"s, 2},
        {"long value", "*A: 1\n*B: x" + longest, 2},
        {"many statements", tooMany, 1000001},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.name);
        const Result result = ReadText(row.text);
        EXPECT_LT(result.code, 0);
        EXPECT_TRUE(result.statements.empty());
        EXPECT_EQ(result.error.line, row.line);
        EXPECT_EQ(result.error.file, L"test.ppd");
    }
    EXPECT_EQ(ReadText("*A: " + longest).code, 0);

    std::string noise = "*A\n";
    for (int i = 0; i < 2000; ++i)
        noise += "x\n";
    // Two thousand stray lines give only a thousand warnings: the list is capped, and reaching the
    // cap does not make the read fail.
    EXPECT_EQ(ReadText(noise).warnings.size(), 1000u);
}

TEST(QZStatementReader, IncludesStandInPlace)
{
    const DescriptionFolder description;
    // Include names are relative to the file that holds them, so "b.ppd" is found in parts. The
    // same file may be included twice as long as it does not include itself.
    description.Write("main.ppd", "*LanguageEncoding: ISOLatin1\n*Include: \"parts/a.ppd\"\n*Z: 1");
    description.Write("parts/a.ppd", "*Include: \"b.ppd\"\n*A x/<e4>: 1\n*Include: \"b.ppd\"");
    description.Write("parts/b.ppd", "*B: 1");
    const Result result = description.Read("main.ppd");
    ASSERT_EQ(result.code, 0) << result.error.GetMessage();
    // Line numbers are those of each statement's own file, which is why 1 and 2 appear again in
    // the middle.
    EXPECT_EQ(Describe(result.statements),
              "1|*LanguageEncoding|||ISOLatin1||\n1|*B|||1||\n2|*A|x|<e4>|1||\n1|*B|||1||\n3|*Z|||1||\n");
    // The encoding declared in the main file also applies to the included one.
    EXPECT_EQ(result.statements[2].OptionText(), L"\xE4");
    EXPECT_EQ(result.statements[2].ErrorHere("bad").GetMessage(),
              description.Path("parts/a.ppd") + "(2): bad");
}

TEST(QZStatementReader, BadIncludes)
{
    const DescriptionFolder description;
    // Each file includes the next, down to level10. Reading from level2 goes through eight nested
    // includes and succeeds; from level1 it would take nine, and the error is reported in level9,
    // where the last include stands.
    for (int i = 0; i <= 9; ++i)
        description.Write("level" + std::to_string(i), "*Include: \"level" + std::to_string(i + 1) + "\"");
    description.Write("level10", "*A: 1");
    description.Write("first", "*A: 1\n*Include: \"second\"");
    // Written as "./first" so that the circle has to be recognized by the file itself and not by
    // the spelling of its name.
    description.Write("second", "*A: 1\n\n*Include: \"./first\"");
    description.Write("missing", "*Include: \"nowhere\"");
    description.Write("folder", "*A: 1\n*Include: \".\"");
    description.Write("huge", "*Include: \"large\"");
    description.Write("large", "");
    // The size is set without writing any content; it only has to be more than the reader accepts.
    std::filesystem::resize_file(description.Path("large"), 33 * 1024 * 1024);

    const struct {
        const char* description;
        const char* file;
        int line;
    } kCases[] = {
        {"first", "second", 3}, {"missing", "missing", 1}, {"folder", "folder", 2},   {"huge", "huge", 1},
        {"large", "large", 0},  {"level1", "level9", 1},   {"nowhere", "nowhere", 0},
    };
    for (const auto& row : kCases) {
        const Result result = description.Read(row.description);
        EXPECT_LT(result.code, 0) << row.description;
        EXPECT_TRUE(result.statements.empty());
        EXPECT_EQ(result.error.file, description.Path(row.file));
        EXPECT_EQ(result.error.line, row.line) << row.description;
    }
    EXPECT_EQ(description.Read("level2").code, 0);
}
