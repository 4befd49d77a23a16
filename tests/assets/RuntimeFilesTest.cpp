// The translations and help pages that the build puts beside the library.
#include "jp/core/UILanguageManager.h"
#include "jp/platform/LibraryFile.h"
#include "jp/platform/Paths.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <fstream>
#include <gtest/gtest.h>
#include <regex>

#include <wx/app.h>
#include <wx/init.h>
#include <wx/translation.h>

TEST(RuntimeFiles, TheModelSpeaksGermanAndJapanese)
{
    const auto model = LoadModel(
        "*PPD-Adobe: \"4.3\"\n*OpenUI *QZPCMID/Paper: PickOne\n*DefaultQZPCMID: -1\n"
        "*QZPCMID -1/None: \"\"\n*CloseUI: *QZPCMID\n");
    for (const auto& [language, expected] :
         {std::pair{wxLANGUAGE_GERMAN, L"Medienkatalog"}, {wxLANGUAGE_JAPANESE, L"メディアカタログ"}}) {
        ASSERT_TRUE(UILanguageManager().LoadStringTable(platform::LibraryFolder() + "/Resources/", language));
        model->SetQZPCMIDControlName(L"MediaCatalog");
        UILanguageManager::DeleteStringTable();
        String name;
        model->KeyToDisplayString(L"*QZPCMID", name);
        EXPECT_EQ(name, expected);
    }
}

TEST(RuntimeFiles, TheToolkitFindsTheCatalogs)
{
    wxAppConsole::SetInstance(new wxAppConsole);
    const wxInitializer toolkit;
    ASSERT_TRUE(toolkit.IsOk());
    wxFileTranslationsLoader::AddCatalogLookupPathPrefix(platform::LibraryFolder() + "/Resources/");
    for (const wxString locale : {"de_DE", "ja_JP"}) {
        wxTranslations translations;
        translations.SetLanguage(locale);
        ASSERT_TRUE(translations.AddCatalog("ColorManagement")) << locale;
        EXPECT_EQ(translations.GetHeaderValue("Language", "ColorManagement"), locale);
    }
}

TEST(RuntimeFiles, HelpPagesAndTheirLinksStandWhereTheWindowLooks)
{
    const std::regex link("href=\"([^\"#]+)");
    for (const char* name :
         {"LocalHelpPage.html", "BM_Help/en/Output/BookletMaker.htm", "HELP/en/Output/MacDriverHelp.htm"}) {
        const std::filesystem::path page = platform::ToPath(platform::LibraryFolder()) / name;
        std::ifstream file(page);
        const std::string text(std::istreambuf_iterator<char>(file), {});
        EXPECT_NE(text, "") << name;
        for (std::sregex_iterator found(text.begin(), text.end(), link), end; found != end; ++found) {
            // As a browser does it: by the address, not by where links of the file system lead.
            const auto target = (page.parent_path() / (*found)[1].str()).lexically_normal();
            EXPECT_TRUE(platform::Exists(target)) << name << " leads to " << target;
        }
    }
}
