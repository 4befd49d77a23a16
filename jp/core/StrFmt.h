// Numbers and encodings: the conversions that all parts of the system share.
#pragma once

#include "String.h"

#include <memory>
#include <string>

#include <wx/fontenc.h>
#include <wx/strconv.h>

/// The byte-order mark at the head of a text in UTF-8.
inline constexpr char kUtf8Mark[] = "\xEF\xBB\xBF";

class StrFmt
{
public:
    // Numbers to text.
    static String GetTxt(const int& number);
    static String GetTxt(const long& number);
    static String GetTxt(const unsigned long& number);
    /// At most six significant digits, the locale's decimal point.
    static String GetTxt(const double& number);

    // The locale's decimal point.
    static String GetDecimalPoint();
    static String ConvertEngDecToLocaleDec(const wxString& text);
    static String GetConvertValue(const wxString& text);

    // Text to numbers: the leading number, written with "." or the locale's point; 0 when there is none.
    static void GetNumber(const wxString& text, float& out);
    static void GetNumber(const wxString& text, double& out);

    // UTF-8.
    static std::string String2string(const wxString& text);
    static std::string UnicodeString2UTF8string(const wxString& text);
    /// Bytes that are no valid UTF-8 are read as ISO 8859-1, so nothing is lost.
    static String string2String(const std::string& text) { return string2String(text.data(), text.size()); }
    static String string2String(const char* text, size_t length);

    // Other encodings.
    /// Empty when the local encoding cannot express the text.
    static std::string UnicodeString2string(const wxString& text);
    /// Bytes that begin with a UTF-8 byte-order mark are UTF-8 (the mark stays, as U+FEFF).
    static String bomstring2UnicodeString(const char* bytes, const wxMBConv& converter);
    static std::string UnicodeString2bomstring(const wxString& text, const wxMBConv& converter);
    static wxFontEncoding GetFontEncodingFromEncoding(const wxString& name);
    /// Never null. The one way to a converter: the toolkit's own takes MacRoman for ISO 8859-1 here.
    static std::unique_ptr<wxMBConv> GetConverter(wxFontEncoding encoding);
};

/// The text in that encoding; empty when the converter cannot express it.
std::string wxString2MBStr(const wxString& text, const wxMBConv& converter);
