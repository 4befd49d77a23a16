/*
 * Checks an XML text with a cheap scan of its own before the toolkit parses it. A file is read
 * whole and goes the same way as a text: the declaration is cut off, zero bytes are refused, and
 * the scan walks from tag to tag, counting depth and attributes. Only then is the text parsed, and
 * the root moves into the caller's document if that succeeds.
 */
#include "SafeXml.h"

#include "XMLParser.h"
#include "jp/core/StrFmt.h"
#include "jp/core/TextView.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <string_view>

#include <wx/ffile.h>
#include <wx/filefn.h>
#include <wx/log.h>
#include <wx/mstream.h>

namespace
{
constexpr wxFileOffset kMaxSize = 64 * 1024 * 1024;
/// The toolkit walks over all attributes of an element to add one.
constexpr uint64_t kMaxSteps = 2000000000;

struct Tag {
    std::string_view text;  ///< from "<" to ">"
    uint64_t attributes = 0;

    bool Closes() const { return StartsWith(text, "</"); }
    bool IsEmpty() const { return text.size() > 2 && text[text.size() - 2] == '/'; }
};

/// The tag that a text begins with; what stands between quotes ends nothing.
Tag ReadTag(std::string_view text)
{
    // Without a closing ">" the tag is the whole rest of the text, which ends the scan and leaves
    // the error to the toolkit.
    Tag tag{text};
    char quote = 0;
    for (size_t i = 1; i < text.size(); ++i) {
        const char c = text[i];
        if (quote) {
            if (c == quote) quote = 0;
        } else if (c == '"' || c == '\'') {
            quote = c;
            // Counts opening quotes, as each attribute value has one.
            ++tag.attributes;
        } else if (c == '>') {
            tag.text = text.substr(0, i + 1);
            break;
        }
    }
    return tag;
}

struct Section {
    std::string_view opening;
    std::string_view closing;
};
// Two of these begin with "<!" and must be recognised before that mark leads to a refusal. A "<"
// inside a section does not count as an element.
constexpr Section kSections[] = {
    {"<!--", "-->"},
    {"<![CDATA[", "]]>"},
    {"<?", "?>"},
};

/// Markup without a document type, neither too deep nor too slow. Whether it is well-formed shows later.
bool IsHarmless(std::string_view text)
{
    int depth = 0;
    uint64_t steps = 0;
    for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<')) {
        text.remove_prefix(at);
        size_t length = 0;
        for (const Section& section : kSections) {
            if (!StartsWith(text, section.opening)) continue;
            const size_t end = text.find(section.closing, section.opening.size());
            if (end == std::string_view::npos) return false;
            length = end + section.closing.size();
        }
        if (length == 0) {
            if (StartsWith(text, "<!")) return false;
            const Tag tag = ReadTag(text);
            length = tag.text.size();
            // Adding n attributes one by one passes about n * n / 2 others: 20000 in one element
            // make 200000000 steps, a tenth of the limit. The steps of all elements add up.
            steps += tag.attributes * tag.attributes / 2;
            if (tag.Closes())
                --depth;
            else if (!tag.IsEmpty())
                ++depth;
            if (depth > kMaxXmlDepth || steps > kMaxSteps) return false;
        }
        text.remove_prefix(length);
    }
    return true;
}

/// Without byte-order mark and declaration: the encoding that they name is not asked for.
std::string_view WithoutDeclaration(std::string_view text)
{
    if (StartsWith(text, kUtf8Mark)) text.remove_prefix(std::strlen(kUtf8Mark));
    // An unfinished declaration takes the whole text with it, as npos is cut back to size - 2; the
    // empty rest then fails to load.
    if (StartsWith(text, "<?xml ")) text.remove_prefix(std::min(text.find("?>"), text.size() - 2) + 2);
    return text;
}
}  // namespace

bool SafeXml::LoadText(const std::string& text, wxXmlDocument& document)
{
    const std::string_view body = WithoutDeclaration(text);
    // Text in UTF-16 has zero bytes in its markup, and a parser can recognise that encoding even
    // without a declaration.
    if (body.find('\0') != std::string_view::npos || !IsHarmless(body)) return false;

    const wxLogNull quiet;
    wxMemoryInputStream stream(body.data(), body.size());
    // Loaded into a document of its own, so that the caller's stays as it was after a failure.
    // DetachRoot gives up the root, which would otherwise die with this document.
    wxXmlDocument loaded;
    if (!loaded.Load(stream) || !loaded.GetRoot()) return false;
    document.SetRoot(loaded.DetachRoot());
    return true;
}

bool SafeXml::LoadFile(const wxString& path, wxXmlDocument& document)
{
    const wxLogNull quiet;
    wxFFile file;
    if (!wxFileExists(path) || !file.Open(path, "rb") || file.Length() > kMaxSize) return false;
    // The limit is checked before this memory is taken, and it holds for files only. A short read
    // counts as a failure.
    std::string text(static_cast<size_t>(file.Length()), '\0');
    return file.Read(text.data(), text.size()) == text.size() && LoadText(text, document);
}
