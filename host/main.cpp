// A host of Job Properties. This file reads the command line; the two beside it talk to the library.

#include "Host.h"

#include <clocale>
#include <set>

namespace
{
constexpr char kHelp[] = R"(Usage: jobproperties [OPTION]... [Key=Value]...
Opens the window on a job of a print server and, after OK, prints the changed settings.

  --server ADDRESS   the print server (sample); those of the sample are below
  --job ID           the job (101); repeat it to edit several together
  --language CODE    en, de, ... (en)
  --as KIND          application, driver, embedded, virtual-printer, hot-folder, preset or customization;
                     the last four edit no job, but the settings in samples/hosts/KIND.xml;
                     driver and embedded take jobs of the server's first printer
  --dialog KIND      opens one dialog in place of the window: media, cover, back-cover, page, blank, tab or
                     exceptions; page:2-3 and blank:5 say for which pages
  --list             prints the job's settings
  Key=Value          sets it without the window, and prints the result
  --help             prints this

Servers of the sample, and their jobs:
  sample             a press and an office printer
     101             a guide: nothing is set yet
     102             a report with a cover, coated pages and a tab
     103             a price list, archived
     104             a letterhead, a master for variable data
     105             a program: saddle-stitched, with a cover
     106             a company's history: a perfect-bound book, trimmed
     107             a course folder: two parts that are stapled apart
     108             a list of parts in PostScript, with pages on tabs
     109             opening hours, on the office printer
     110             club cards, imposed
     111             a poster whose color profiles the server has no more
  sample-families    the same; its paper catalog has families with sizes
  sample-printing    the same with an older booklet maker in the office; it calibrates itself
  sample-studio      five smaller printers; calibrations that expire
     201             stories: a bound book with clear ink, by an older booklet maker
     202             a menu with clear and white ink
     203             certificates in black and gold, with a tab
     204             window stickers: white under the colors
     205             greeting cards with white and silver
)";

// Each kind is also the name of its document: "preset" opens "preset.xml" in the folder of the
// samples. A new kind here needs such a file, and a word in the help.
const std::set<std::string> kKindsWithDocument = {"virtual-printer", "hot-folder", "preset", "customization"};

// A variable that is set but empty counts as no display.
bool HasDisplay()
{
    const auto isSet = [](const char* name) { return g_getenv(name) && *g_getenv(name); };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

// Reads all the words first and then chooses one way into the library: a dialog, a window, or the
// settings as text. Whatever is wrong with the command line is thrown by Require, and main prints
// it.
void Run(const std::vector<std::string>& arguments)
{
    Options options;
    std::string kind = "application";
    std::string dialog;
    bool list = false;
    for (size_t i = 0; i < arguments.size(); i++) {
        const std::string& word = arguments[i];
        // Moves i on to the value, so that the loop does not read it as an option of its own: with
        // "--job 102" at 0 and 1, the next round starts at 2. The value is taken as it stands,
        // even if it begins with "--".
        const auto value = [&] {
            Require(i + 1 < arguments.size(), word + " needs a value.");
            return arguments[++i];
        };
        // The first "=" divides the word, so a value may contain others: "A=b=c" sets "A" to
        // "b=c". A word that begins with "-" is never a setting, which is why "--job=102" is
        // refused.
        const size_t equals = word.find('=');
        // Returns at once: the words after it are not read, and nothing is opened.
        if (word == "--help") return void(std::fputs(kHelp, stdout));
        if (word == "--server")
            options.server = value();
        else if (word == "--job")
            options.jobs.push_back(value());
        else if (word == "--language")
            options.language = value();
        else if (word == "--as")
            kind = value();
        else if (word == "--dialog")
            dialog = value();
        else if (word == "--list")
            list = true;
        else if (word[0] != '-' && equals != word.npos)
            options.settings.push_back({word.substr(0, equals), word.substr(equals + 1)});
        else
            Require(false, "\"" + word + "\" is not understood; --help says what is.");
    }
    // Filled in only after the loop, so that a given job takes the place of this one instead of
    // joining it.
    if (options.jobs.empty()) options.jobs = {"101"};
    const bool driver = kind == "driver" || kind == "embedded";
    const bool document = kKindsWithDocument.count(kind) > 0;
    Require(driver || document || kind == "application",
            "\"" + kind + "\" is no kind of host; --help lists them.");

    // Goes before the other ways: the kind is checked above but has no effect on a dialog, nor has
    // "--list".
    if (!dialog.empty()) {
        Require(HasDisplay(), "A dialog needs a display.");
        return RunMediaDialog(options, dialog);
    }
    // Either "--list" or a single setting is enough to do without the window.
    const bool window = !list && options.settings.empty();
    if (window && HasDisplay()) {
        if (document) return RunDocument(options, SAMPLE_DOCUMENTS "/" + kind + ".xml");
        return driver ? RunDriver(options, kind == "embedded") : RunWindow(options);
    }

    // Goes to the error stream, so that the output holds nothing but settings.
    if (window)
        std::fputs("There is no display, so here are the job's settings in place of the window.\n", stderr);
    // With both settings and "--list" this runs first, and the list below then shows the job's
    // settings in a second call.
    if (!options.settings.empty()) RunWithoutWindow(options);
    if (window || list) {
        // Without any settings RunWithoutWindow prints all; if they stayed, it would set them once
        // more.
        options.settings.clear();
        RunWithoutWindow(options);
    }
}
}  // namespace

int main(int argc, char** argv)
{
    // A program starts in the "C" locale; this takes the one of the user's environment before
    // anything else runs.
    std::setlocale(LC_ALL, "");
    try {
        // Leaves out the program's own name; without arguments the list is empty, and Run goes by
        // its defaults.
        Run({argv + 1, argv + argc});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
