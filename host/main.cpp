// A host of Job Properties. This file reads the command line; the two beside it talk to the library.

#include "Host.h"

#include <clocale>
#include <set>

namespace
{
constexpr char kHelp[] = R"(Usage: jobproperties [OPTION]... [Key=Value]...
Opens the window on a job of a print server and, after OK, prints the changed settings.

  --server ADDRESS   the print server (sample)
  --job ID           the job (101); repeat it to edit several together
  --language CODE    en, de, ... (en)
  --as KIND          application, driver, embedded, virtual-printer, hot-folder, preset or customisation;
                     the last four edit no job, but the settings in samples/hosts/KIND.xml
  --list             prints the job's settings
  Key=Value          sets it without the window, and prints the result
  --help             prints this
)";

const std::set<std::string> kKindsWithDocument = {"virtual-printer", "hot-folder", "preset", "customisation"};

bool HasDisplay()
{
    const auto isSet = [](const char* name) { return g_getenv(name) && *g_getenv(name); };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

void Run(const std::vector<std::string>& arguments)
{
    Options options;
    std::string kind = "application";
    bool list = false;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string& word = arguments[i];
        const auto value = [&] {
            Require(i + 1 < arguments.size(), word + " needs a value.");
            return arguments[++i];
        };
        const size_t equals = word.find('=');
        if (word == "--help") return void(std::fputs(kHelp, stdout));
        if (word == "--server")
            options.server = value();
        else if (word == "--job")
            options.jobs.push_back(value());
        else if (word == "--language")
            options.language = value();
        else if (word == "--as")
            kind = value();
        else if (word == "--list")
            list = true;
        else if (word[0] != '-' && equals != word.npos)
            options.settings.push_back({word.substr(0, equals), word.substr(equals + 1)});
        else
            Require(false, "\"" + word + "\" is not understood; --help says what is.");
    }
    if (options.jobs.empty()) options.jobs = {"101"};
    const bool driver = kind == "driver" || kind == "embedded";
    const bool document = kKindsWithDocument.count(kind) > 0;
    Require(driver || document || kind == "application",
            "\"" + kind + "\" is no kind of host; --help lists them.");

    const bool window = !list && options.settings.empty();
    if (window && HasDisplay()) {
        if (document) return RunDocument(options, SAMPLE_DOCUMENTS "/" + kind + ".xml");
        return driver ? RunDriver(options, kind == "embedded") : RunWindow(options);
    }

    if (window)
        std::fputs("There is no display, so here are the job's settings in place of the window.\n", stderr);
    if (!options.settings.empty()) RunWithoutWindow(options);
    if (window || list) {
        options.settings.clear();
        RunWithoutWindow(options);
    }
}
}  // namespace

int main(int argc, char** argv)
{
    std::setlocale(LC_ALL, "");
    try {
        Run({argv + 1, argv + argc});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
