/*
 * Turns a text into a tree of elements in one forward pass without recursion. Translate empties
 * the parser's storage, lets an XMLReader run over the text and turns the place where it stopped
 * into an error line. The reader goes through prolog, elements and epilog, and keeps the elements
 * whose end tag is still to come on a stack; text and attributes go to the top one. Tags live in a
 * deque and their strings in a memory pool, both owned by the parser, so what was handed out holds
 * until the next Translate.
 */
#include "XMLParser.h"

#include "jp/core/Results.h"
#include "jp/core/StrUtl.h"

#include <algorithm>
#include <cwchar>
#include <string_view>

namespace
{
constexpr size_t kMaxCharacters = 64 * 1024 * 1024;

constexpr std::wstring_view kWhiteSpace = L" \t\r\n";
constexpr std::wstring_view kNameEnd = L" \t\r\n<>/=&\"'";

bool IsSpace(wchar_t c)
{
    return kWhiteSpace.find(c) != std::wstring_view::npos;
}

bool IsQuote(wchar_t c)
{
    return c == L'"' || c == L'\'';
}
}  // namespace

/// One run over a text. Each step answers false at a syntax error, with the position left at its place.
class XMLReader
{
public:
    XMLReader(std::wstring_view text, bool decodeEntities, std::deque<XMLTag>& tags,
              std::pmr::memory_resource& texts)
        : m_text(text), m_decode(decodeEntities), m_tags(tags), m_texts(texts)
    {
    }

    bool Read()
    {
        const bool complete = ReadProlog() && ReadElements() && ReadEpilog();
        // Only closing stores the content of an element, so after a failure those still open are
        // closed too, innermost first, and keep the text read so far.
        while (!m_open.empty())
            CloseElement();
        return complete;
    }

    /// Line of the current position, counted from 1.
    int Line() const
    {
        int line = 1;
        for (size_t i = 0; i < m_position; ++i) {
            // CR LF counts once, at its LF; a CR alone counts by itself.
            const bool endsLine =
                m_text[i] == L'\n' || (m_text[i] == L'\r' && m_text.substr(i + 1, 1) != L"\n");
            if (endsLine) ++line;
        }
        return line;
    }

private:
    /// An element whose end tag has not come yet.
    struct OpenElement {
        XMLTag* tag;
        XMLTag* lastChild = nullptr;
        std::wstring content = {};
        size_t fixed = 0;      ///< so much of the content stays, even if white space
        bool started = false;  ///< a quote no longer opens quoted content
    };

    bool AtEnd() const { return m_position >= m_text.size(); }
    bool At(std::wstring_view expected) const
    {
        // The position may equal the length but must never pass it, since compare and substr throw
        // beyond the end. A rest shorter than the mark simply differs.
        return m_text.compare(m_position, expected.size(), expected) == 0;
    }

    void SkipSpace()
    {
        m_position = std::min(m_text.find_first_not_of(kWhiteSpace, m_position), m_text.size());
    }

    bool Skip(std::wstring_view expected)
    {
        if (!At(expected)) return false;
        m_position += expected.size();
        return true;
    }

    /// From the opening to the end mark; `inner` is what stands between them.
    bool SkipSection(std::wstring_view opening, std::wstring_view closing, std::wstring_view* inner = nullptr)
    {
        // Searching behind the opening mark keeps "<!-->" from ending itself. If the end is
        // missing, the position stays at the opening, which becomes the place of the error.
        const size_t start = m_position + opening.size();
        const size_t end = m_text.find(closing, start);
        if (end == std::wstring_view::npos) return false;
        if (inner) *inner = m_text.substr(start, end - start);
        m_position = end + closing.size();
        return true;
    }

    bool ReadQuoted(std::wstring_view& inner)
    {
        // The opening quote is also the closing mark, so the other kind may stand inside.
        const std::wstring_view quote = m_text.substr(m_position, 1);
        return SkipSection(quote, quote, &inner);
    }

    /// White space, comments and processing instructions.
    bool SkipMisc()
    {
        for (;;) {
            SkipSpace();
            if (At(L"<!--")) {
                if (!SkipSection(L"<!--", L"-->")) return false;
            } else if (At(L"<?")) {
                if (!SkipSection(L"<?", L"?>")) return false;
            } else {
                return true;
            }
        }
    }

    bool ReadProlog()
    {
        // A byte-order mark is optional, hence the unused result.
        Skip(L"\xFEFF");
        if (!SkipMisc()) return false;
        while (At(L"<!"))
            if (!SkipDocumentType() || !SkipMisc()) return false;
        return At(L"<");
    }

    /// With its internal subset, of which nothing is read.
    bool SkipDocumentType()
    {
        const size_t start = m_position;
        bool inSubset = false;
        for (m_position += 2; !AtEnd();) {
            const wchar_t c = m_text[m_position];
            // Within the brackets of the subset a ">" ends only a single declaration, not the
            // document type.
            if (c == L'>' && !inSubset) {
                ++m_position;
                return true;
            }
            // Comments, instructions and quoted texts are skipped whole, since a bracket or ">" in
            // them must not count.
            if (c == L'<' && (At(L"<!--") || At(L"<?"))) {
                if (!SkipMisc()) return false;
                continue;
            }
            std::wstring_view ignored;
            if (IsQuote(c)) {
                if (!ReadQuoted(ignored)) return false;
                continue;
            }
            if (c == L'[') inSubset = true;
            if (c == L']') inSubset = false;
            ++m_position;
        }
        // Reports the start of the document type as the place of the error, not the end of the
        // text.
        m_position = start;
        return false;
    }

    /// The root with all that it holds.
    bool ReadElements()
    {
        // A root without content, closed by "/>", is off the stack again here, and the loop does
        // not run.
        if (!ReadStartTag()) return false;
        while (!m_open.empty())
            if (!(At(L"<") ? ReadMarkup() : ReadText())) return false;
        return true;
    }

    bool ReadEpilog() { return SkipMisc() && AtEnd(); }

    bool ReadMarkup()
    {
        if (At(L"</")) return ReadEndTag();
        if (At(L"<!--")) return SkipSection(L"<!--", L"-->");
        if (At(L"<?")) return SkipSection(L"<?", L"?>");
        if (At(L"<![CDATA[")) return ReadLiteral();
        // Comments and CDATA sections were handled above, so what still begins with "<!" is a
        // declaration, which has no place inside an element.
        if (At(L"<!")) return false;
        return ReadStartTag();
    }

    bool ReadName(std::wstring_view& name)
    {
        const size_t end = std::min(m_text.find_first_of(kNameEnd, m_position), m_text.size());
        name = m_text.substr(m_position, end - m_position);
        m_position = end;
        return !name.empty();
    }

    bool ReadStartTag()
    {
        const size_t start = m_position;
        std::wstring_view name;
        ++m_position;
        if (!ReadName(name)) return false;
        // Checked before the element exists: with 256 open, the next one is refused, even an empty
        // one.
        if (m_open.size() == kMaxXmlDepth) {
            m_position = start;
            return false;
        }
        // Opened before its attributes are read, because they go to the top of the stack.
        OpenNewElement(name);
        for (;;) {
            SkipSpace();
            if (Skip(L">")) return true;
            if (Skip(L"/>")) {
                CloseElement();
                return true;
            }
            if (!ReadAttribute()) return false;
        }
    }

    bool ReadAttribute()
    {
        std::wstring_view name;
        std::wstring_view value;
        if (!ReadName(name)) return false;
        SkipSpace();
        if (!Skip(L"=")) return false;
        SkipSpace();
        if (AtEnd() || !IsQuote(m_text[m_position]) || !ReadQuoted(value)) return false;
        // The value is copied at once, as the next decoding invalidates the view. A repeated name
        // is stored again, and GetAttributeValue finds the first.
        m_open.back().tag->m_attributes.emplace_back(Keep(name), Keep(Decode(value)));
        return true;
    }

    bool ReadEndTag()
    {
        const size_t start = m_position;
        std::wstring_view name;
        m_position += 2;
        // An end tag must name the innermost open element; otherwise the position returns to its
        // "<".
        const bool matches = ReadName(name) && name == m_open.back().tag->m_name;
        SkipSpace();
        if (!matches || !Skip(L">")) {
            m_position = start;
            return false;
        }
        CloseElement();
        return true;
    }

    /// Text up to the next markup. Content that begins with a quote may hold "<" up to the closing one.
    bool ReadText()
    {
        OpenElement& element = m_open.back();
        // White space counts only once content has begun, so the indentation before a first child
        // leaves no trace.
        if (!element.started) SkipSpace();
        if (AtEnd()) return false;
        if (At(L"<")) return true;

        // The quotes themselves are dropped and what follows them is added: "x<y" z becomes x<y z.
        // Without a second quote of the same kind the text is refused. Once content has begun,
        // quotes are ordinary characters.
        if (!element.started && IsQuote(m_text[m_position])) {
            std::wstring_view quoted;
            if (!ReadQuoted(quoted)) return false;
            AddContent(Decode(quoted), true);
        }
        const size_t end = std::min(m_text.find(L'<', m_position), m_text.size());
        AddContent(Decode(m_text.substr(m_position, end - m_position)), false);
        m_position = end;
        return true;
    }

    /// A CDATA section.
    bool ReadLiteral()
    {
        std::wstring_view literal;
        if (!SkipSection(L"<![CDATA[", L"]]>", &literal)) return false;
        AddContent(literal, true);
        return true;
    }

    void AddContent(std::wstring_view text, bool keepsSpace)
    {
        OpenElement& element = m_open.back();
        // Set even for an empty text, so that white space behind an empty CDATA section is no
        // longer skipped as leading.
        element.started = true;
        element.content += text;
        if (keepsSpace) element.fixed = element.content.size();
    }

    static void DropTrailingSpace(OpenElement& element)
    {
        // "x ", a child element and then " y " give "x y": the blank before the child goes when
        // the child opens, the last one when the element closes. The blank after the child stays.
        std::wstring& content = element.content;
        while (content.size() > element.fixed && IsSpace(content.back()))
            content.pop_back();
    }

    void OpenNewElement(std::wstring_view name)
    {
        // A deque does not move its elements when it grows at the end, so pointers between tags
        // stay valid. The first tag made is the root, on which GetRoot relies.
        XMLTag& tag = m_tags.emplace_back();
        tag.m_name = Keep(name);
        if (!m_open.empty()) {
            OpenElement& parent = m_open.back();
            DropTrailingSpace(parent);
            tag.m_parent = parent.tag;
            (parent.lastChild ? parent.lastChild->m_sibling : parent.tag->m_child) = &tag;
            parent.lastChild = &tag;
        }
        // Comes last, because the stack may move its entries as it grows, which would leave
        // `parent` dangling.
        m_open.push_back({&tag});
    }

    void CloseElement()
    {
        OpenElement& element = m_open.back();
        DropTrailingSpace(element);
        element.tag->m_content = Keep(element.content);
        m_open.pop_back();
    }

    /// Valid until the next call.
    std::wstring_view Decode(std::wstring_view text)
    {
        // Without decoding, or without an "&", the view into the source goes back uncopied.
        if (!m_decode || text.find(L'&') == std::wstring_view::npos) return text;
        m_decoded = StrUtl::ConvertFromXML(wxString(text.data(), text.size()));
        return m_decoded.ToStdWstring();
    }

    /// The text in the parser's memory.
    const wchar_t* Keep(std::wstring_view text)
    {
        if (text.empty()) return L"";
        // Not freed singly: the pool gives everything back at the next Translate or with the
        // parser.
        void* const memory = m_texts.allocate((text.size() + 1) * sizeof(wchar_t), alignof(wchar_t));
        wchar_t* const copy = static_cast<wchar_t*>(memory);
        *std::copy(text.begin(), text.end(), copy) = L'\0';
        return copy;
    }

    // Only a view, so the caller's text must live until Read and Line are done.
    const std::wstring_view m_text;
    const bool m_decode;
    std::deque<XMLTag>& m_tags;
    std::pmr::memory_resource& m_texts;
    std::vector<OpenElement> m_open;
    String m_decoded;
    size_t m_position = 0;
};

int XMLParser::Translate(const wchar_t* text, bool decodeEntities)
{
    // The former tree ends here. Its tags point into the pool, so both are emptied together.
    m_tags.clear();
    m_texts.release();
    m_errorLine = 0;

    const size_t length = text ? wcsnlen(text, kMaxCharacters + 1) : 0;
    const bool tooLong = length > kMaxCharacters;
    XMLReader reader({text, tooLong ? 0 : length}, decodeEntities, m_tags, m_texts);
    // Line walks the text from its start, so it runs only after a failure. It gives at least 1,
    // which leaves 0 to mean success.
    if (!reader.Read()) m_errorLine = reader.Line();
    // An empty tag stands in when no element was read, so that GetRoot does not return null.
    if (m_tags.empty()) m_tags.emplace_back();
    return m_errorLine == 0 ? kOk : kFailed;
}

bool XMLTag::GetAttributeValue(const String& name, String& value) const
{
    const auto found = std::find_if(m_attributes.begin(), m_attributes.end(),
                                    [&](const XMLAttribute& attribute) { return attribute.HasName(name); });
    if (found == m_attributes.end()) return false;
    value = found->Value();
    return true;
}
