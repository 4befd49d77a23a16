// What works without a display.
#include "jp/platform/Folders.h"
#include "jp/platform/LibraryFile.h"
#include "jp/platform/Locale.h"
#include "jp/platform/Paths.h"
#include "jp/platform/PluginFiles.h"
#include "jp/platform/PrintSetup.h"
#include "jp/platform/Programs.h"
#include "jp/platform/User.h"
#include "tests/Scratch.h"

#include <csignal>
#include <cstdlib>
#include <dlfcn.h>
#include <fstream>
#include <glib.h>
#include <gtest/gtest.h>
#include <optional>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace
{
/// Sets an environment variable, or removes it, for the length of a test.
class Variable
{
public:
    Variable(const char* name, std::optional<std::string> value) : m_name(name)
    {
        if (const char* old = std::getenv(name)) m_old = old;
        Set(value);
    }
    ~Variable() { Set(m_old); }

private:
    void Set(const std::optional<std::string>& value)
    {
        value ? setenv(m_name, value->c_str(), 1) : unsetenv(m_name);
    }

    const char* m_name;
    std::optional<std::string> m_old;
};

mode_t Mode(const fs::path& path)
{
    struct stat found {
    };
    return stat(path.c_str(), &found) == 0 ? found.st_mode & 0777 : 0;
}

/// The library file and its driver-extension answer, as code loaded from this path sees them.
std::string LoadedFrom(const fs::path& module)
{
    using Answer = const char* (*)();
    void* handle = dlopen(module.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!handle) return dlerror();
    fs::current_path("/");
    const auto answer = reinterpret_cast<Answer>(dlsym(handle, "DescribePlace"));
    return answer ? answer() : dlerror();
}

/// Runs a check in a process of its own.
template <typename Check>
int ExitCodeOf(Check check)
{
    const pid_t child = fork();
    if (child == 0) std::exit(check() ? 0 : 1);
    int status = 0;
    waitpid(child, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}
}  // namespace

TEST(LibraryFile, IsTheProgramWhenLinkedIntoIt)
{
    EXPECT_EQ(platform::LibraryFile(), platform::HostProgram());
    EXPECT_EQ(platform::LibraryFolder() + "/test_platform", platform::HostProgram());

    const std::vector<wxString> images = platform::LoadedImages();
    ASSERT_GT(images.size(), 2u);
    EXPECT_EQ(images.front(), platform::HostProgram());
    for (const wxString& image : images)
        EXPECT_TRUE(fs::is_regular_file(platform::ToPath(image))) << image;
}

TEST(LibraryFile, KeepsTheNameItWasLoadedBy)
{
    const Scratch scratch;
    const fs::path extension = scratch.path / "Library/Printers/X/PDEs";
    fs::create_directories(extension);
    fs::create_symlink(PLACE_MODULE, extension / "place.so");

    // Each in its own process: the loader knows one file by one name only.
    EXPECT_EQ(0, ExitCodeOf([&] {
                  fs::current_path(scratch.path);
                  return LoadedFrom("./Library/Printers/X/PDEs/place.so") ==
                         (extension / "place.so").string() + " driver extension";
              }));
    EXPECT_EQ(0, ExitCodeOf([&] { return LoadedFrom(PLACE_MODULE) == PLACE_MODULE; }));
}

TEST(LibraryFile, LoadedFilesAreFoundByName)
{
    const wxString program = platform::HostProgram();
    EXPECT_EQ(platform::GetFullModuleFileName("TEST_Platform", true), program);
    EXPECT_EQ(platform::GetFullModuleFileName("test_platform"), "") << "that means a library";
    EXPECT_EQ(platform::GetFullModuleFileName("libc.so.6").AfterLast('/'), "libc.so.6");
}

TEST(LibraryFile, DriverExtensionFolders)
{
    EXPECT_TRUE(platform::IsDriverExtensionFolder("/Library/Printers/Maker/PDEs/x.plugin/Contents"));
    EXPECT_FALSE(platform::IsDriverExtensionFolder("/PDEs/Library/Printers/Maker"));
    EXPECT_FALSE(platform::IsDriverExtensionFolder("/usr/lib"));
}

TEST(Folders, FollowTheUsersVariables)
{
    const Scratch scratch;
    const fs::path userHome = scratch.path / "jörg";
    fs::create_directory(userHome);
    const Variable data("XDG_DATA_HOME", (scratch.path / "deep/data").string());
    const Variable config("XDG_CONFIG_HOME", "relative");
    const Variable cache("XDG_CACHE_HOME", std::nullopt);
    const Variable home("HOME", userHome.string());

    EXPECT_EQ(platform::DataFolder(), platform::ToText(scratch.path / "deep/data/VYX"));
    EXPECT_EQ(platform::ConfigFolder(), platform::ToText(userHome / ".config/VYX"));
    EXPECT_EQ(platform::CacheFolder(), platform::ToText(userHome / ".cache/VYX"));
    EXPECT_EQ(Mode(scratch.path / "deep/data/VYX"), 0700u);
    EXPECT_EQ(Mode(scratch.path / "deep"), 0700u);

    EXPECT_EQ(platform::SettingsFile("a/b", "Maker"), platform::ConfigFolder() + "/Maker a_b.conf");
    EXPECT_EQ(platform::SettingsFile("", "Maker"), platform::ConfigFolder() + "/Maker test_platform.conf");
}

TEST(User, NumbersAreKeptByVendor)
{
    const Scratch scratch;
    const Variable config("XDG_CONFIG_HOME", scratch.path.string());
    long value = 7;
    EXPECT_FALSE(platform::GetRegistryValue_CurrentUser("Maker", "Hint", value));
    EXPECT_EQ(value, 7);
    ASSERT_TRUE(platform::SetRegistryValue_CurrentUser("Maker", "Hint", -3));
    EXPECT_TRUE(platform::GetRegistryValue_CurrentUser("Maker", "Hint", value));
    EXPECT_EQ(value, -3);
    EXPECT_FALSE(platform::GetRegistryValue_CurrentUser("Other", "Hint", value));
}

TEST(Folders, WithoutAHomeUseOnlyAPrivateFolder)
{
    const Scratch scratch;
    const Variable temp("TMPDIR", scratch.path.string());
    const Variable home("HOME", "/does/not/exist");
    const Variable cache("XDG_CACHE_HOME", std::nullopt);
    const fs::path shared = scratch.path / ("vyx-" + std::to_string(getuid()));

    EXPECT_EQ(platform::CacheFolder(), platform::ToText(shared / "VYX")) << "same place in each run";
    EXPECT_EQ(Mode(shared), 0700u);

    fs::permissions(shared, fs::perms::all);
    EXPECT_EQ(0, ExitCodeOf([&] {
                  const wxString cacheFolder = platform::CacheFolder();
                  return cacheFolder.StartsWith(platform::PrivateTempFolder()) &&
                         platform::Exists(platform::ToPath(cacheFolder));
              }))
        << "others could write there";
}

TEST(Folders, PrivateTempFolderEndsWithItsProcess)
{
    const Scratch scratch;
    const Variable temp("TMPDIR", scratch.path.string());
    EXPECT_EQ(0, ExitCodeOf([&] {
                  const fs::path folder = platform::ToPath(platform::PrivateTempFolder());
                  std::ofstream(folder / "file") << "text";
                  const int forked = ExitCodeOf([] { return true; });
                  return forked == 0 && Mode(folder) == 0700 && platform::Exists(folder / "file") &&
                         folder == platform::ToPath(platform::PrivateTempFolder());
              }));
    EXPECT_TRUE(fs::is_empty(scratch.path));
}

TEST(Folders, TheNextProcessRemovesTheFolderOfAKilledOne)
{
    const Scratch scratch;
    const Variable temp("TMPDIR", scratch.path.string());
    const pid_t other = fork();
    if (other == 0) {
        std::ofstream(platform::ToPath(platform::PrivateTempFolder()) / "file") << "text";
        scratch.Write("ready");
        for (;;)
            pause();
    }
    while (!fs::exists(scratch.path / "ready"))
        usleep(1000);
    const auto useFolder = [] { return !platform::PrivateTempFolder().empty(); };
    const auto countFiles = [&] { return std::distance(fs::recursive_directory_iterator(scratch.path), {}); };
    EXPECT_EQ(0, ExitCodeOf(useFolder));
    EXPECT_EQ(countFiles(), 3) << "it still runs";

    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    EXPECT_EQ(0, ExitCodeOf(useFolder));
    EXPECT_EQ(countFiles(), 1);
}

TEST(Folders, SupportFilesOfTheUserComeFirst)
{
    Scratch scratch;
    const Variable only("VYX_SUPPORT_DIR", std::nullopt);
    const Variable data("XDG_DATA_HOME", (scratch.path / "user").string());
    const Variable shared("XDG_DATA_DIRS",
                          (scratch.path / "a").string() + ":" + (scratch.path / "b").string());
    const auto file = [] { return platform::ToPath(platform::SupportFile("Help/x.html")); };

    EXPECT_EQ(file(), scratch.path / "b/VYX/Help/x.html") << "the last when there is none";
    scratch.Write("b/VYX/Help/x.html");
    scratch.Write("a/VYX/Help/x.html");
    EXPECT_EQ(file(), scratch.path / "a/VYX/Help/x.html");
    scratch.Write("user/VYX/Help/x.html");
    EXPECT_EQ(file(), scratch.path / "user/VYX/Help/x.html");

    const Variable chosen("VYX_SUPPORT_DIR", "/chosen");
    EXPECT_EQ(file(), "/chosen/Help/x.html");
}

TEST(Locale, CharactersByTheirWholeCodePoint)
{
    struct Case {
        const char* name;
        unsigned character;
        bool letter, digit, either;
    };
    const Case cases[] = {
        {"Latin", 'a', true, false, true},
        {"combining accent", 0x301, true, false, true},
        {"ideograph beyond the first plane", 0x20000, true, false, true},
        {"Arabic digit", 0x663, false, true, true},
        {"Roman numeral sign", 0x2167, false, false, true},
        {"punctuation", '-', false, false, false},
    };
    for (const Case& c : cases) {
        const wxUniChar character(c.character);
        EXPECT_EQ(platform::IsLetter(character), c.letter) << c.name;
        EXPECT_EQ(platform::IsDigit(character), c.digit) << c.name;
        EXPECT_EQ(platform::IsLetterOrDigit(character), c.either) << c.name;
    }
}

TEST(Locale, DatesAndNarrowTextsInThePlainLocale)
{
    const Variable zone("TZ", "UTC");
    using Style = platform::TimeStyle;
    EXPECT_EQ(platform::FormatTime(951782400, Style::Short, Style::None), "02/29/00");
    EXPECT_EQ(platform::FormatTime(951782400, Style::None, Style::Medium), "00:00:00");
    EXPECT_EQ(platform::FormatTime(951782400, Style::Short, Style::Medium), "02/29/00 00:00:00");
    EXPECT_EQ(platform::FormatTime(951782400, Style::Full, Style::Short), "Tuesday 29 February 2000 00:00");
    EXPECT_EQ(platform::FormatTime(0, Style::None, Style::None), "");
    EXPECT_EQ(platform::FirstWeekday(), 1);

    const wxString text = wxString::FromUTF8("Größe 紙");
    for (const char* locale : {"C.UTF-8", "C"}) {
        ASSERT_TRUE(setlocale(LC_ALL, locale));
        EXPECT_EQ(wxString("Größe 紙", platform::NarrowConv()), text) << locale;
    }
}

TEST(Programs, TargetsReachTheOpenerUnchanged)
{
    Scratch scratch;
    const fs::path log = scratch.path / "log";
    const fs::path opener =
        scratch.Write("xdg-open", "#!/bin/sh\nprintf '%s|%s' \"$#\" \"$1\" > '" + log.string() + ".new'\n" +
                                      "mv '" + log.string() + ".new' '" + log.string() + "'\n");
    fs::permissions(opener, fs::perms::owner_all);
    const Variable path("PATH", scratch.path.string() + ":/usr/bin:/bin");

    const wxString target = "/tmp/it's a \"file\" $(touch x); `y`.html";
    int failures = 0;
    const auto fail = [&] { ++failures; };
    platform::OpenOutside(target, fail);
    for (int i = 0; i < 500 && !fs::exists(log); ++i)
        usleep(10000);
    std::string words;
    std::getline(std::ifstream(log), words);
    EXPECT_EQ(words, "1|" + target.utf8_string());

    platform::OpenOutside("--version", fail);
    platform::OpenOutside("", fail);
    EXPECT_EQ(failures, 2);

    scratch.Write("xdg-open", "#!/bin/sh\nexit 3\n");
    platform::OpenOutside(target, fail);
    while (failures < 3)
        g_main_context_iteration(nullptr, true);
}

TEST(Programs, TestsCanTakeThePlaceOfTheDesktop)
{
    wxString seen;
    platform::SetOpener([&](const wxString& target) {
        seen = target;
        return false;
    });
    bool failed = false;
    platform::OpenOutside("https://example.com/", [&] { failed = true; });
    EXPECT_TRUE(failed);
    EXPECT_EQ(seen, "https://example.com/");
    platform::SetOpener({});
}

TEST(Programs, ProxiesAreReducedToHostAndPort)
{
    struct Case {
        const char *variable, *result;
    };
    const Case cases[] = {
        {"http://proxy.example.com:3128/", "proxy.example.com:3128"},
        {"proxy.example.com", "proxy.example.com:80"},
        {"https://user:secret@proxy.example.com/path", "proxy.example.com:443"},
        {"http://[::1]:8080", "[::1]:8080"},
        {"", ""},
    };
    const Variable http("http_proxy", std::nullopt);
    const Variable upper("HTTP_PROXY", "other:1");
    for (const Case& c : cases) {
        const Variable https("https_proxy", c.variable);
        EXPECT_EQ(platform::SystemProxy("https"), c.result) << c.variable;
        EXPECT_EQ(platform::SystemProxy("http"), "") << c.variable;
    }
}

TEST(PrintSetup, PaperTurnsBackIntoItsMillimeters)
{
    const Variable locale("LC_ALL", "C");
    platform::PrintSetup setup;
    ASSERT_TRUE(platform::DefaultPrintSetup(setup));
    EXPECT_EQ(setup.copies, 1);
    EXPECT_EQ(setup.orientation, 1);
    EXPECT_EQ(setup.paperWidth, 596);
    EXPECT_EQ(setup.paperHeight, 842);
}

TEST(PluginFiles, LieBesideTheLibraryUnlessAFolderIsNamed)
{
    const Variable none("VYX_PLUGIN_DIR", std::nullopt);
    EXPECT_EQ(platform::PluginFile("Impose", "imposemain.so"),
              platform::LibraryFolder() + "/plugins/Impose/imposemain.so");
    const Variable chosen("VYX_PLUGIN_DIR", "/chosen");
    EXPECT_EQ(platform::PluginFile("Impose", "imposemain.so"), "/chosen/Impose/imposemain.so");
}

TEST(PluginFiles, KeptCodeOutlivesItsModule)
{
    EXPECT_EQ(0, ExitCodeOf([] {
                  const auto loaded = [] { return dlopen(PLACE_MODULE, RTLD_LAZY | RTLD_NOLOAD) != nullptr; };
                  platform::KeepLoaded(PLACE_MODULE);  // not loaded yet: nothing happens
                  if (loaded()) return false;
                  void* module = dlopen(PLACE_MODULE, RTLD_NOW | RTLD_LOCAL);
                  platform::KeepLoaded(PLACE_MODULE);
                  dlclose(module);
                  // At once: what threads of the parent hold would look lost here.
                  _exit(loaded() ? 0 : 1);
              }));
}
