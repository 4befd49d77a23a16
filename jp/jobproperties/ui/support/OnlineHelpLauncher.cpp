/*
 * Chooses one address or page for a help request and hands it to the desktop. LaunchOnlineHelp
 * finds the product in a table and joins its path to the server that the environment names. When
 * that gives no address, or the network is down, it takes a page from the disk instead. The
 * language is turned into a locale for the server, while local folders are searched under the
 * language's own name.
 */
#include "OnlineHelpLauncher.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/platform/Folders.h"
#include "jp/platform/LibraryFile.h"
#include "jp/platform/Paths.h"
#include "jp/platform/Programs.h"

#include <algorithm>
#include <cstdlib>

#include <wx/weakref.h>
#include <wx/window.h>

namespace
{
constexpr char kHelpServer[] = "VYX_HELP_SERVER";
constexpr char kProductServer[] = "VYX_PRODUCT_SERVER";

// `server` holds the name of an environment variable, not an address. `path` begins and ends with
// a slash, since the server goes before it without one and a locale or topic follows directly.
struct Product {
    const char* key;
    const char* server;
    const char* path;
    /// Beside the library or among the support files, with a folder for each language between the two; null
    /// for none.
    const char* localFolder;
    const char* localPage;
};

constexpr Product kProducts[] = {
    {"Dovrik", kProductServer, "/dovrik/help/", nullptr, nullptr},
    {"HF", kHelpServer, "/vexonhotfolders/3.6/", nullptr, nullptr},
    {"VRS", kHelpServer, "/vexonremotescan/6.2/", nullptr, nullptr},
    {"MacDriver", kProductServer, "/vexondrivermac/6.5/", "HELP", "Output/MacDriverHelp.htm"},
    {"BookletMaker", kHelpServer, "/VN.bookletmaker/6.x/", "BM_Help", "Output/BookletMaker.htm"},
};

// clang-format off
constexpr std::pair<const char*, const char*> kLocales[] = {
    {"fr", "fr-fr"}, {"it", "it-it"}, {"de", "de-de"}, {"es", "es-es"}, {"nl", "nl-nl"},
    {"pl", "pl-pl"}, {"ru", "ru-ru"}, {"pt", "pt-br"}, {"cs", "cs-cz"}, {"ja", "ja-jp"},
    {"tr", "tr-tr"}, {"ko", "ko-kr"}, {"no", "no-no"}, {"nb", "no-no"}, {"fi", "fi-fi"},
    {"da", "da-dk"}, {"sv", "sv-se"}, {"zh_CN", "zh-cn"}, {"zh_TW", "zh-tw"},
};
// clang-format on

const Product* FindProduct(const wxString& key)
{
    // The iterators of a plain array are pointers, so the one found can be returned as it is; the
    // table is static and outlives each use.
    const auto found = std::find_if(std::begin(kProducts), std::end(kProducts),
                                    [&](const Product& product) { return key == product.key; });
    return found == std::end(kProducts) ? nullptr : found;
}

/// Empty when the product's server has no address.
wxString GetOnlineAddress(const Product& product, const wxString& topic, const wxString& locale)
{
    // Null when the variable is not set, and also when the process runs with raised privileges.
    // Either way the text is empty and fails the test for the scheme below.
    const char* setting = secure_getenv(product.server);
    wxString server = wxString::FromUTF8(setting ? setting : "");
    if (!server.StartsWith("http://") && !server.StartsWith("https://")) return {};
    if (server.EndsWith("/")) server.RemoveLast();

    const wxString base = server + product.path;
    // For "HF", the topic "intro" and "de-de" this gives the server, then
    // "/vexonhotfolders/3.6/de-de?context=intro". Without a topic it ends after the locale.
    if (wxString(product.key) != "Dovrik") return base + locale + (topic.empty() ? "" : "?context=") + topic;
    // A translation may name an older version, whose help has that language.
    return topic.empty() ? base
                         : base + topic + "/" + UILanguageManager::Localize(L"6.0") + "/" + locale + "/";
}
}  // namespace

void OnlineHelpLauncher::LaunchOnlineHelp(wxWindow* parent, const wxString& topic, const wxString& product)
{
    const wxString language = LibraryServices::Get().GetLanguageShortName();
    const Product* known = FindProduct(product);
    const wxString address =
        known ? GetOnlineAddress(*known, topic, GetLocaleForOnlineHelp(language)) : wxString();
    const bool online = !address.empty() && platform::NetworkAvailable();
    // The failure may be reported when the window is already gone. The weak reference is then
    // null, and no message appears.
    platform::OpenOutside(
        online ? address : GetLocalHelpPath(product, language), [parent = wxWeakRef<wxWindow>(parent)] {
            if (parent) ShowError(parent, UILanguageManager::Localize(L"The help could not be opened."));
        });
}

wxString OnlineHelpLauncher::GetLocaleForOnlineHelp(const wxString& language)
{
    // The whole name is tried as well as the part before the underscore, because Chinese needs its
    // region: "zh_CN" gives "zh-cn", but "zh" alone has no row and ends as "en-us". "de_AT"
    // matches by its first part.
    for (const auto& [name, locale] : kLocales)
        if (language == name || language.BeforeFirst('_') == name) return locale;
    return "en-us";
}

wxString OnlineHelpLauncher::GetLocalHelpPath(const wxString& product, const wxString& language)
{
    const std::filesystem::path folder = platform::ToPath(platform::LibraryFolder());
    std::vector<std::filesystem::path> pages;
    // The order in which pages are added is the order of preference: the user's language beside
    // the library, then among the support files, then English in the same two places. A product
    // without a local folder, or one not in the table, adds nothing here.
    if (const Product* known = FindProduct(product); known && known->localFolder)
        for (const wxString& name : {language, wxString("en")}) {
            const wxString page = wxString(known->localFolder) + "/" + name + "/" + known->localPage;
            pages.push_back(folder / platform::ToPath(page));
            pages.push_back(platform::ToPath(platform::SupportFile(page)));
        }
    for (const std::filesystem::path& place : {folder, folder.parent_path()})
        pages.push_back(place / "LocalHelpPage.html");

    // The first page that exists wins, so a new place must be added above at the rank it should
    // have.
    const auto found = std::find_if(pages.begin(), pages.end(), platform::Exists);
    return found == pages.end() ? wxString() : platform::ToText(*found);
}

wxString GetProxyDetails(const char* url)
{
    wxString proxy = platform::AutomaticProxy(url);
    // The fixed settings count only when the automatic lookup gives nothing.
    if (proxy.empty()) proxy = platform::SystemProxy("http");
    if (proxy.empty() && wxString::FromUTF8(url).Lower().StartsWith("https"))
        proxy = platform::SystemProxy("https");
    return proxy;
}
