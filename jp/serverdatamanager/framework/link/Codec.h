// How the values of settings travel between this system and one server.
//
// A server writes some values in its own 8-bit encoding and others in UTF-8, by their key and by its UTF-8
// level. A value in an 8-bit encoding may instead begin with the UTF-8 byte-order mark; it is then UTF-8, and
// the mark stays part of the text. Keys are always UTF-8 and have no "*".
#pragma once

#include "jp/core/String.h"
#include "lumetra_types.h"

#include <memory>
#include <optional>
#include <string_view>

#include <wx/fontenc.h>
#include <wx/strconv.h>

namespace vyx_ap_internal_framework
{

/// Never changes once made; any thread may use it.
class Codec
{
public:
    /// For a server that has not told its encoding: the local one stands in.
    Codec() = default;
    Codec(const String& encodingName, int utf8Level);

    const String& GetEncodingName() const { return m_encodingName; }
    wxFontEncoding GetFontEncoding() const { return m_fontEncoding; }
    const wxMBConv& GetConverter() const;

    bool IsUTF8VersionGreaterThanOrEqualTo(int level) const { return m_utf8Level >= level; }
    /// The server keeps twins, such as "utf8title" beside "title".
    bool UseUTF8() const { return m_utf8Level >= 2; }
    /// The server's level makes this key travel in UTF-8.
    bool IsUTF8ConversionRequired(const char* key) const;

    /// A text that belongs to no key. Null is empty; bytes that fit no rule are kept as ISO 8859-1.
    String Decode(const char* text) const;
    /// A value by the rule of its key. TemplateFiles hears of it.
    String ConvertValue_ToUnicode(const char* key, const char* value) const;
    /// What the key's encoding cannot hold goes as UTF-8 behind the mark. None: it is no Unicode text.
    std::optional<std::string> ConvertValue_FromUnicode(const std::string& key, const String& value) const;

    /// Appends the pairs; twins are folded into their plain keys. TemplateFiles hears of them from whoever
    /// hands them on.
    void ConvertToKeyValueSet(KeyValues& out, const char* const* keys, const char* const* values,
                              int count) const;
    /// Appends the pairs, then the twins. -3300, and nothing appended, when a value cannot be sent.
    long ConvertFromKeyValueSet(const KeyValues& in, std::vector<std::string>& keys,
                                std::vector<std::string>& values) const;

private:
    String DecodeValue(const char* key, const char* value) const;
    /// Null for UTF-8.
    const wxMBConv* ConverterFor(const char* key, std::string_view value) const;

    String m_encodingName;
    wxFontEncoding m_fontEncoding = wxFONTENCODING_MACROMAN;
    std::shared_ptr<const wxMBConv> m_converter;
    std::shared_ptr<const wxMBConv> m_tabTextConverter;
    int m_utf8Level = 0;
};

bool IsMixedMediaKey(std::string_view key);
bool IsSPDKey(std::string_view key);
bool IsColorProfileKey(std::string_view key);
bool IsColorProfileSystemKey(std::string_view key);
/// Names of catalog media and sizes are UTF-8 at every level.
bool IsMM_UTF8ConversionRequired(std::string_view key, std::string_view value);

/// "ICC:///" and a name: the mark, if any, stands behind the prefix.
bool IsICCv4Profile(const char* value);
String HandleColorProfileValues(const char* value, const wxMBConv& converter);
/// The name without "ICC:///", as the color services take it.
std::string ConvertICCProfileToMulitByte(String name);
/// The text begins with the UTF-8 mark.
bool IsUtf8String(const char* text);
/// A text that begins with a byte-order mark of either order begins with the mark's three UTF-8 bytes
/// instead, each as one character: for what is put together from bytes.
wxString GetHexaFromUtf8(const wxString& text);
/// The result code of a color status. Test for success first: 0 counts as an unknown failure.
long ConvertFromICCMerror(e_color_status status);

/// The paper catalog's name for a locale.
String GetPaperCatalogLocale(const wxString& locale);
wxFontEncoding GetFontEncodingForTabText(wxFontEncoding encoding);

}  // namespace vyx_ap_internal_framework
