#include "XmlEscapes.h"

#include <cwchar>
#include <cwctype>
#include <string_view>

namespace
{
struct Entity {
    wchar_t character;
    std::wstring_view text;
};

constexpr Entity kEntities[] = {
    {L'&',  L"&amp;" },
    {L'<',  L"&lt;"  },
    {L'>',  L"&gt;"  },
    {L'"',  L"&quot;"},
    {L'\'', L"&apos;"},
};

void AppendEscaped(std::wstring& text, wchar_t c)
{
    if (c >= 0 && c < L' ') {
        wchar_t reference[8];
        std::swprintf(reference, std::size(reference), L"&#x%X;", static_cast<unsigned>(c));
        text += reference;
        return;
    }
    const Entity* entity = std::find_if(std::begin(kEntities), std::end(kEntities),
                                        [c](const Entity& row) { return row.character == c; });
    if (entity == std::end(kEntities))
        text += c;
    else
        text += entity->text;
}

/// The character that begins at `at`, an ampersand; moves behind it.
wchar_t ReadReference(const wchar_t*& at)
{
    for (const Entity& entity : kEntities) {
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
