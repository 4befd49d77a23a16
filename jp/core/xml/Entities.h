// The characters that XML writes by name.
#pragma once

#include <string_view>

struct XmlEntity {
    wchar_t character;
    std::wstring_view text;
};

inline constexpr XmlEntity kXmlEntities[] = {
    {L'&', L"&amp;"}, {L'<', L"&lt;"}, {L'>', L"&gt;"}, {L'"', L"&quot;"}, {L'\'', L"&apos;"},
};
