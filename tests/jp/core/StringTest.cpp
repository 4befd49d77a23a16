/*
 * Checks String, the wide text type: how it reads narrow bytes, how it cuts and replaces, and that
 * moving it keeps its buffer. The last test covers the process-wide character that marks a setting
 * as unknown.
 */
#include "PrintString.h"
#include "jp/core/String.h"

#include <gtest/gtest.h>

TEST(String, ReadsNarrowTextAsLocaleOrLatin1)
{
    EXPECT_EQ(String("plain"), L"plain");
    EXPECT_EQ(String("\xE4"), L"\xE4");
    EXPECT_EQ(String(std::string("a\0b", 3)).length(), 3u);
    // One bad byte at the end must not cost the thousand characters before it.
    EXPECT_EQ(String(std::string(1000, 'x') + "\xE4"), std::wstring(1000, L'x') + L"\xE4");
    EXPECT_TRUE(String(static_cast<const char*>(nullptr)).empty());
    EXPECT_TRUE(String(static_cast<const wchar_t*>(nullptr)).empty());
}

TEST(String, PartsAndReplacements)
{
    String text(L"aXbXc");
    EXPECT_EQ(text.substr(3, 9), L"Xc");
    EXPECT_TRUE(text.substr(6).empty());
    EXPECT_EQ(text.Replace(L"X", L"XX", true), 2u);
    EXPECT_EQ(text, L"aXXbXXc");
    // A null replacement deletes, and false stops after the first match.
    EXPECT_EQ(text.Replace(L"X", nullptr, false), 1u);
    EXPECT_EQ(text, L"aXbXXc");
    // An empty search text would match everywhere, so it counts as no match.
    EXPECT_EQ(text.Replace(L"", L"!", true), 0u);
    EXPECT_EQ(text.Replace(nullptr, L"!", true), 0u);
    EXPECT_EQ(text.CompareNoCase(L"AxBxxC"), 0);
    EXPECT_NE(text.CompareNoCase(nullptr), 0);
    EXPECT_EQ(wxString::Format("<%s>", text), "<aXbXXc>");
}

TEST(String, MovesWithoutCopying)
{
    // Long enough to live on the heap; short text sits inside the object and would change address.
    String text(std::wstring(100, L'x'));
    const wchar_t* const characters = text.wc_str();
    Strings list;
    list.push_back(std::move(text));
    // Forces a reallocation, in which a vector moves its elements only if their move constructor
    // cannot throw.
    list.reserve(list.capacity() + 1);
    EXPECT_EQ(list[0].wc_str(), characters);
}

TEST(String, UnknownSettingIsNoBlankOnceAModelSetIt)
{
    EXPECT_TRUE(IsUnknownSetting(L" "));
    SetUnknownSettingCharacter(255);
    EXPECT_FALSE(IsUnknownSetting(L" "));
    EXPECT_FALSE(IsUnknownSetting(GetUnknownSetting() + L"x"));
    EXPECT_TRUE(IsUnknownSetting(GetUnknownSetting()));
    // Restores the blank for other tests.
    SetUnknownSettingCharacter(L' ');
}
