/*
 * Checks how UILanguageManager finds a language's jp.lan, reads it as pairs of lines and looks
 * texts up in it. The loaded table is shared by the whole process: one manager object loads it and
 * static functions use it, so each test has to delete it at the end. Translations does so for a
 * single file, LanguageFolders for tests that need several folders.
 */
#include "PrintString.h"
#include "Translations.h"

#include <gtest/gtest.h>

namespace
{
// The manager is a temporary, yet its table outlives it and serves later calls of Localize.
bool Load(const Scratch& folder, wxLanguage language)
{
    return UILanguageManager().LoadStringTable(wxString::FromUTF8(folder.path.string()), language);
}

// Deletes the table after each test, whichever language was loaded last.
class LanguageFolders : public testing::Test
{
protected:
    ~LanguageFolders() override { UILanguageManager::DeleteStringTable(); }

    const Scratch m_folder;
};
}  // namespace

TEST(UILanguageManager, ReadsLinesInPairs)
{
    // Each English line is followed by its translation, and a text without an entry comes back
    // unchanged. In "Yes, Ja, No" the last line has no partner, so "No" stays "No". Of the
    // backslashes only one before "n" has a meaning: two of them and an "n" give a backslash and a
    // line break. A translation that is not valid UTF-8 leaves an empty text, not the English one.
    const struct {
        const char* name;
        const char* file;
        const wchar_t* text;
        const wchar_t* translation;
    } cases[] = {
        {"first pair", "Cancel\nAbbrechen\nYes\nJa\n", L"Cancel", L"Abbrechen"},
        {"CR LF", "Cancel\r\nAbbrechen\r\nYes\r\nJa\r\n", L"Yes", L"Ja"},
        {"no line feed at the end", "Yes\nJa", L"Yes", L"Ja"},
        {"byte-order mark", "\xEF\xBB\xBFYes\nJa\n", L"Yes", L"Ja"},
        {"UTF-8", "Size\nGröße サイズ\n", L"Size", L"Größe サイズ"},
        {"the last of two holds", "Yes\nJa\nYes\nJawohl\n", L"Yes", L"Jawohl"},
        {"a translation is no key", "Yes\nJa\nNo\nNein\n", L"Ja", L"Ja"},
        {"letter case counts", "Yes\nJa\n", L"yes", L"yes"},
        {"last line alone", "Yes\nJa\nNo", L"No", L"No"},
        {"last line alone, with line feed", "Yes\nJa\nNo\n", L"No", L"No"},
        {"line breaks", "a\\nb\neins\\nzwei\n", L"a\nb", L"eins\nzwei"},
        {"other backslashes", "path\nc:\\temp\\\\n\\\n", L"path", L"c:\\temp\\\n\\"},
        {"a line ends at CR", "Yes\rlost\nJa\rlost\n", L"Yes", L"Ja"},
        {"empty translation", "Yes\n\nNo\nNein\n", L"Yes", L""},
        {"an empty text is not stored", "\nleer\n", L"", L""},
        {"an empty text takes its line", "\nleer\nNo\nNein\n", L"No", L"Nein"},
        {"translation not in UTF-8", "Size\nGr\xF6sse\n", L"Size", L""},
        {"text not in UTF-8", "Gr\xF6sse\nx\nNo\nNein\n", L"No", L"Nein"},
        {"empty file", "", L"Yes", L"Yes"},
    };
    for (const auto& row : cases) {
        // Lasts for one row, so no row can pass thanks to entries of the one before.
        const Translations table(row.file);
        EXPECT_EQ(UILanguageManager::Localize(row.text), row.translation) << row.name;
    }
}

TEST(UILanguageManager, LabelsLoseTheirMnemonics)
{
    // Localize1 looks a label up without its mnemonic: "Sa&ve" finds "Save", and "Cover &&
    // Content" finds "Cover & Content". From the translation it drops a single "(&C)" at the very
    // end, but not one before "...", one of two, an unclosed one or one without an ampersand. A
    // label that is not found keeps its ampersands.
    const Translations table(
        "Cancel\nキャンセル(&C)\nPrint\n&Drucken\nSave\nSichern(&S)...\nTwice\n(&A)(&B)\nOpen\nAuf(&Au\n"
        "Cover & Content\nUmschlag && Inhalt\nShort\n(a)\n");
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {
        {L"&Cancel", L"キャンセル"},
        {L"&Print", L"&Drucken"},
        {L"Sa&ve", L"Sichern(&S)..."},
        {L"Twice", L"(&A)(&B)"},
        {L"Open", L"Auf(&Au"},
        {L"Short", L"(a)"},
        {L"Cover && Content", L"Umschlag && Inhalt"},
        {L"&Unknown && new", L"&Unknown && new"},
    };
    for (const auto& [label, shown] : cases)
        EXPECT_EQ(UILanguageManager::Localize1(label), shown);
    // Localize takes the text as it stands, so "&Cancel" is no key here, and the translation keeps
    // its mnemonic.
    EXPECT_EQ(UILanguageManager::Localize("&Cancel"), "&Cancel");
    EXPECT_EQ(UILanguageManager::Localize("Cancel"), L"キャンセル(&C)");
}

TEST(UILanguageManager, AddsAndRemovesAmpersands)
{
    // Read from the left, a pair becomes one ampersand and a single one vanishes: in "&&&A&" the
    // first two leave "&", the third and the last go, which gives "&A".
    for (const auto& [label, plain] :
         {std::pair{"A&&B&C", "A&BC"}, {"&&&A&", "&A"}, {"&&&&", "&&"}, {"&", ""}}) {
        wxString text = label;
        UILanguageManager::RemoveAmp(text);
        EXPECT_EQ(text, plain) << label;
    }
    wxString text = "A&B&&";
    // Doubles each ampersand, pairs included, so two become four.
    UILanguageManager::AddAmp(text);
    EXPECT_EQ(text, "A&&B&&&&");
}

TEST_F(LanguageFolders, EachLanguageFindsItsOwn)
{
    const std::pair<wxLanguage, const char*> languages[] = {
        {wxLANGUAGE_FRENCH, "fr_FR"},
        {wxLANGUAGE_ITALIAN, "it_IT"},
        {wxLANGUAGE_GERMAN, "de_DE"},
        {wxLANGUAGE_SPANISH, "es_ES"},
        {wxLANGUAGE_PORTUGUESE_BRAZILIAN, "pt_BR"},
        {wxLANGUAGE_DUTCH, "nl_NL"},
        {wxLANGUAGE_JAPANESE, "ja_JP"},
        {wxLANGUAGE_CHINESE_SIMPLIFIED, "zh_CN"},
        {wxLANGUAGE_CHINESE_TRADITIONAL, "zh_TW"},
        {wxLANGUAGE_SWEDISH, "sv_SE"},
        {wxLANGUAGE_NORWEGIAN_BOKMAL, "nb_NO"},
        {wxLANGUAGE_FINNISH, "fi_FI"},
        {wxLANGUAGE_DANISH, "da_DK"},
        {wxLANGUAGE_RUSSIAN, "ru_RU"},
        {wxLANGUAGE_TURKISH, "tr_TR"},
        {wxLANGUAGE_POLISH, "pl_PL"},
        {wxLANGUAGE_KOREAN, "ko_KR"},
        {wxLANGUAGE_CZECH, "cs_CZ"},
    };
    // All folders exist before the first load, so each language has to pick its own among them.
    // The only entry of each file translates "folder" to the folder's name.
    for (const auto& [language, locale] : languages)
        m_folder.Write(locale + std::string("/jp.lan"), "folder\n" + std::string(locale));
    for (const auto& [language, locale] : languages) {
        EXPECT_TRUE(Load(m_folder, language)) << locale;
        EXPECT_EQ(UILanguageManager::Localize("folder"), locale);
    }
}

TEST_F(LanguageFolders, TwoLettersServeWithoutTheFullName)
{
    // Only the short folder exists at first, so it serves for German.
    m_folder.Write("de/jp.lan", "Yes\nkurz\nNo\nNein\n");
    ASSERT_TRUE(Load(m_folder, wxLANGUAGE_GERMAN));
    EXPECT_EQ(UILanguageManager::Localize("Yes"), "kurz");

    // The full name now takes precedence. "No" turns English again, because the new table replaces
    // the old one and the short folder is not asked for texts that the full one lacks.
    m_folder.Write("de_DE/jp.lan", "Yes\nlang\n");
    ASSERT_TRUE(Load(m_folder, wxLANGUAGE_GERMAN));
    EXPECT_EQ(UILanguageManager::Localize("Yes"), "lang");
    EXPECT_EQ(UILanguageManager::Localize("No"), "No");
}

TEST_F(LanguageFolders, WithoutAFileTextsStayEnglish)
{
    m_folder.Write("de_DE/jp.lan", "Yes\nJa\n");
    // Makes jp.lan itself a folder, so the path exists but cannot be read as a table.
    m_folder.Write("it_IT/jp.lan/a folder");
    for (const wxLanguage language : {wxLANGUAGE_FRENCH, wxLANGUAGE_ITALIAN, wxLANGUAGE_UNKNOWN}) {
        // Loaded anew each time, so the English "Yes" below proves that a failed load also drops
        // the table before it.
        ASSERT_TRUE(Load(m_folder, wxLANGUAGE_GERMAN));
        EXPECT_FALSE(Load(m_folder, language)) << language;
        EXPECT_EQ(UILanguageManager::Localize("Yes"), "Yes") << language;
    }
}
