#include "XmlEscapes.h"

#include "jp/core/xml/Entities.h"

#include <cwchar>
#include <cwctype>

namespace
{
void AppendEscaped(std::wstring& text, wchar_t c)
{
    if (c >= 0 && c < L' ') {
        wchar_t reference[8];
        std::swprintf(reference, std::size(reference), L"&#x%X;", static_cast<unsigned>(c));
        text += reference;
        return;
    }
    const XmlEntity* entity = std::find_if(std::begin(kXmlEntities), std::end(kXmlEntities),
                                           [c](const XmlEntity& row) { return row.character == c; });
    if (entity == std::end(kXmlEntities))
        text += c;
    else
        text += entity->text;
}

/// The character that begins at `at`, an ampersand; moves behind it.
wchar_t ReadReference(const wchar_t*& at)
{
    for (const XmlEntity& entity : kXmlEntities) {
        if (std::wcsncmp(at, entity.text.data(), entity.text.size()) != 0) continue;
        at += entity.text.size();
        return entity.character;
    }
    if (at[1] == L'#') {
        constexpr unsigned long kLastCharacter = 0x10FFFF;
        const bool hex = at[2] == L'x';
        const wchar_t* digits = at + (hex ? 3 : 2);
        wchar_t* end = nullptr;
        const unsigned long code = std::iswxdigit(*digits) ? std::wcstoul(digits, &end, hex ? 16 : 10) : 0;
        if (end && end != digits && *end == L';' && code <= kLastCharacter) {
            at = end + 1;
            return static_cast<wchar_t>(code);
        }
    }
    return *at++;
}
}  // namespace

void AppendXmlAttribute(std::wstring& text, const wchar_t* name, const wxString& value)
{
    text.append(1, L' ').append(name).append(L"=\"");
    for (const wchar_t c : value.ToStdWstring()) {
        if (c > L'>')
            text += c;
        else
            AppendEscaped(text, c);
    }
    text += L'"';
}

String DecodeXmlValue(const wchar_t* value)
{
    if (!std::wcschr(value, L'&')) return value;
    std::wstring decoded;
    while (*value)
        decoded += *value == L'&' ? ReadReference(value) : *value++;
    return decoded;
}
