/*
 * Parses short texts and compares the tree, flattened to one line by a recursive helper, with the
 * expected one, along with the line of the error. After a failure the part of the tree read so far
 * remains and is compared as well. Two more tests use one parser twice and limit the processor
 * time for texts that a careless parser would take very long over.
 */
#include "PrintString.h"
#include "jp/core/xml/XMLParser.h"

#include <ctime>
#include <gtest/gtest.h>

namespace
{
/// The tree in one line: name[attribute=value]{content}(children).
std::wstring Describe(const XMLTag* tag)
{
    std::wstring text = tag->Name();
    for (const XMLAttribute& attribute : tag->Attributes())
        text += std::wstring(L"[") + attribute.Name() + L"=" + attribute.Value() + L"]";
    // Content is dereferenced here, so a tag without text must give an empty string, not null.
    // Empty content leaves no braces in the result.
    if (*tag->Content()) text += std::wstring(L"{") + tag->Content() + L"}";
    for (const XMLTag* child = tag->Child(); child; child = child->Sibling()) {
        EXPECT_EQ(child->Parent(), tag);
        text += L"(" + Describe(child) + L")";
    }
    return text;
}

std::wstring Repeat(const wchar_t* text, int times)
{
    std::wstring repeated;
    while (times-- > 0)
        repeated += text;
    return repeated;
}
}  // namespace

TEST(XMLParser, Trees)
{
    // clang-format off
    const struct {
        const char* name;
        std::wstring text;
        std::wstring tree;
        int errorLine;
    } kCases[] = {
        {"prolog",
         L"\xFEFF <?xml version='1.0'?>\n<!-- a < b -->\n<!DOCTYPE r [ <!-- don't --> <!ENTITY e \"]>\"> ]>\n<r/> <!-- -->",
         L"r", 0},
        {"attributes", L"<r a='1\"' b = \"<>&#65;\" a='2'/>", L"r[a=1\"][b=<>&#65;][a=2]", 0},
        {"content", L"<r> one<!-- x --> two <?y?><![CDATA[ <&amp;> ]]>\n</r>", L"r{one two  <&amp;> }", 0},
        {"quoted content", L"<r> ' a < b ' c <i/></r>", L"r{ a < b  c}(i)", 0},
        {"space between elements", L"<r>\n <a>x</a>\n <b>&quot;y&quot;</b>\n</r>", L"r(a{x})(b{\"y\"})", 0},
        {"siblings and depth", L"<r><a><b/><c/></a><d/></r>", L"r(a(b)(c))(d)", 0},
        {"depth limit", Repeat(L"<a>", 256) + Repeat(L"</a>", 256), L"", 0},

        {"empty", L"", L"", 1},
        {"no element", L"text", L"", 1},
        {"wrong end tag", L"<r>\n<a>x</a>\r\n<b>y</c>\n</r>", L"r(a{x})(b{y})", 3},
        {"open element", L"<r>\r<a>x ", L"r(a{x})", 2},
        {"open quote", L"<r>\n<a b='x>\n</a></r>", L"r(a)", 2},
        {"no quote", L"<r a='1' b=2/>", L"r[a=1]", 1},
        {"text after the root", L"<r/>\n\nx", L"r", 3},
        {"second root", L"<r/><s/>", L"r", 1},
        {"open comment", L"<r><a/><!-- </r>", L"r(a)", 1},
        {"document type inside", L"<r><!DOCTYPE r></r>", L"r", 1},
        {"open document type", L"<!DOCTYPE r [ <r/>", L"", 1},
        {"too deep", L"\n" + Repeat(L"<a>", 257), L"", 2},
    };
    // clang-format on
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.name);
        XMLParser parser;
        EXPECT_EQ(parser.GetRoot(), nullptr);
        // One field serves two expectations: errorLine 0 means that the text is accepted, and
        // another number means a negative result with the error in that line.
        EXPECT_EQ(parser.Translate(row.text.c_str(), true) < 0, row.errorLine != 0);
        EXPECT_EQ(parser.GetErrorLine(), row.errorLine);
        // A root is there even after a failure, as for the empty text, where its name is empty
        // too.
        ASSERT_NE(parser.GetRoot(), nullptr);
        if (!row.tree.empty() || row.errorLine == 1) {
            EXPECT_EQ(wxString(Describe(parser.GetRoot())), wxString(row.tree));
        }
    }
}

TEST(XMLParser, CanBeUsedAgain)
{
    XMLParser parser;
    EXPECT_LT(parser.Translate(nullptr, false), 0);
    EXPECT_EQ(parser.Translate(L"<r a='&lt;'>&lt;</r>", false), 0);
    EXPECT_EQ(Describe(parser.GetRoot()), L"r[a=&lt;]{&lt;}");

    String value = "old";
    EXPECT_FALSE(parser.GetRoot()->GetAttributeValue("b", value));
    // A missing attribute leaves the caller's value alone, so a default can be put there
    // beforehand.
    EXPECT_EQ(value, L"old");
    EXPECT_TRUE(parser.GetRoot()->GetAttributeValue("a", value));
    EXPECT_EQ(value, L"&lt;");
}

TEST(XMLParser, HostileTextsTakeNoTime)
{
    // Each entity names the one before it twice: a1 stands for two copies of the text of a0, and
    // a99 would grow to 2 to the power of 99 copies if fully expanded.
    std::wstring entities = L"<!DOCTYPE r [ <!ENTITY a0 \"ha\">";
    for (int i = 1; i < 100; ++i)
        entities += wxString::Format("<!ENTITY a%d \"&a%d;&a%d;\">", i, i - 1, i - 1).ToStdWstring();
    const std::wstring kTexts[] = {
        entities + L"]><r>&a99;</r>",
        L"<r>" + Repeat(L"<a/> x ", 100000) + L"</r>",
        L"<r>" + Repeat(L" \n", 500000) + L"</r>",
        L"<r>" + Repeat(L"&", 500000) + L"</r>",
        L"<!DOCTYPE " + Repeat(L"<", 500000),
        L"<r>" + Repeat(L"<!-- -->", 100000) + L"</r>",
        L"<r " + Repeat(L"a='' ", 100000) + L"/>",
    };
    // The clock counts the processor time of the process, so waiting on a busy machine does not
    // matter. The limit holds for all the texts together.
    const auto start = std::clock();
    for (const std::wstring& text : kTexts) {
        XMLParser parser;
        parser.Translate(text.c_str(), true);
    }
    EXPECT_LT(std::clock() - start, 10 * CLOCKS_PER_SEC) << "of the processor's time";
}
