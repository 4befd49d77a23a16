// "Print Summary...", through GTK's own dialog and its printer that writes a file.

#include "jp/jobproperties/frame/MainWindow.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>
#include <gtk/gtkunixprint.h>
#include <regex>

using namespace ui_test;
using testing::HasSubstr;
using testing::Not;

namespace
{
/// Answers the next print dialog, whose loop the driver cannot enter.
class PrintDialogUser
{
public:
    // The timer runs on the main loop of GLib, which the dialog's own loop also serves, so Look is
    // called every 10 ms while the dialog is open. That makes it possible to answer from within a
    // blocking call.
    PrintDialogUser(std::filesystem::path file, GtkResponseType answer)
        : m_file(std::move(file)), m_answer(answer), m_timer(g_timeout_add(10, &PrintDialogUser::Look, this))
    {
        // The printers of this machine stay out of it.
        g_object_set(gtk_settings_get_default(), "gtk-print-backends", "file", nullptr);
    }
    // Look asks to be called again each time, so the timer would otherwise outlive this object and
    // use a dangling pointer.
    ~PrintDialogUser() { g_source_remove(m_timer); }

    bool HasAnswered() const { return m_answered; }
    const std::string& GetOffered() const { return m_offered; }

private:
    static gboolean Look(gpointer self)
    {
        GList* windows = gtk_window_list_toplevels();
        for (GList* window = windows; window; window = window->next)
            if (GTK_IS_PRINT_UNIX_DIALOG(window->data) && gtk_widget_get_mapped(GTK_WIDGET(window->data)))
                static_cast<PrintDialogUser*>(self)->Use(GTK_PRINT_UNIX_DIALOG(window->data));
        // Frees the list alone; the windows in it belong to GTK.
        g_list_free(windows);
        return G_SOURCE_CONTINUE;
    }

    // Works in two rounds. The first finds another file or none in the dialog and fills in the
    // printer, the format and the file. A later one finds that file accepted and gives the answer.
    void Use(GtkPrintUnixDialog* dialog)
    {
        // The dialog may still be on the screen at the next tick, and must not be answered twice.
        if (m_answered) return;
        GtkPrintSettings* settings = gtk_print_unix_dialog_get_settings(dialog);
        const std::string uri = "file://" + m_file.string();
        const char* chosen = gtk_print_settings_get(settings, GTK_PRINT_SETTINGS_OUTPUT_URI);
        // When cancelling, whatever file the dialog offers is taken as it is. That is how a test
        // learns which file it remembers.
        if (chosen && (uri == chosen || m_answer == GTK_RESPONSE_CANCEL)) {
            m_offered = chosen;
            m_answered = true;
            gtk_dialog_response(GTK_DIALOG(dialog), m_answer);
        } else {
            gtk_print_settings_set_printer(settings, "Print to File");
            gtk_print_settings_set(settings, GTK_PRINT_SETTINGS_OUTPUT_FILE_FORMAT, "ps");
            gtk_print_settings_set(settings, GTK_PRINT_SETTINGS_OUTPUT_URI, uri.c_str());
            gtk_print_unix_dialog_set_settings(dialog, settings);
        }
        // GTK hands out the settings with a reference that the caller has to release.
        g_object_unref(settings);
    }

    const std::filesystem::path m_file;
    const GtkResponseType m_answer;
    const guint m_timer;
    std::string m_offered;
    bool m_answered = false;
};

/// The Latin letters that a PostScript file shows, without blanks: words are placed one by one.
std::string ReadPrinted(const std::filesystem::path& file)
{
    // Matches a string in parentheses, including escaped characters, so an escaped parenthesis
    // does not end it.
    const std::regex literal(R"(\(((?:[^()\\]|\\.)*)\))");
    std::istringstream lines(ReadFile(file));
    std::string text;
    bool inText = false;
    for (std::string line; std::getline(lines, line);) {
        // Text counts from a line "BT" up to the line "ET". Parentheses elsewhere in the file are
        // not page text.
        inText = line == "BT" || (inText && line != "ET");
        if (!inText) continue;
        for (std::sregex_iterator part(line.begin(), line.end(), literal), end; part != end; ++part)
            text += part->str(1);
    }
    // Drops octal escapes, then the remaining backslashes and blanks: "Page 1 \(of\)" becomes
    // "Page1(of)".
    return std::regex_replace(text, std::regex(R"(\\\d{3}|[\\ ])"), "");
}

class SummaryPrint : public SessionTest
{
protected:
    /// The answer is the file that the dialog named last; one that it remembers is not replaced.
    std::string Print(const Driver& window, const std::filesystem::path& file, GtkResponseType answer)
    {
        // Must exist before the button is pressed, since the dialog may hold up the press until it
        // is answered.
        const PrintDialogUser user(file, answer);
        dialogs.Expect([](wxDialog&) {});
        window.Press("Print Summary");
        EXPECT_TRUE(WaitFor([&] { return user.HasAnswered(); }));
        // Brings the main window back to the front, so that the next press reaches it.
        ShowAndActivate(wxGetTopLevelParent(window.FindButton("Print Summary")));
        return user.GetOffered();
    }

    Scratch folder;
};
}  // namespace

TEST_F(SummaryPrint, EveryJobIsPrintedWithNamesAsTheyAreAndPasswordsMasked)
{
    // A title that looks like markup must appear letter by letter, with neither the tag nor the
    // entity interpreted.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"title": "<img src=x> &amp; co.pdf"}}})");
    const std::filesystem::path file = folder.path / "summary.ps";
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Summary");
        Model().SetControlSetting(Key::DeptPassword, L"471147");
        Print(window, file, GTK_RESPONSE_CANCEL);
        // Cancelling must not leave even an empty file behind.
        EXPECT_FALSE(std::filesystem::exists(file));
        Print(window, file, GTK_RESPONSE_OK);
        // The file is still being written after the dialog has closed; its end mark shows that it
        // is complete.
        EXPECT_TRUE(WaitFor([&] { return ReadFile(file).find("%%EOF") != std::string::npos; }));
        // "other.ps" is never filled in, because the dialog already names a file and the answer is
        // to cancel.
        EXPECT_EQ(Print(window, folder.path / "other.ps", GTK_RESPONSE_CANCEL), "file://" + file.string())
            << "the dialog remembers";
    });
    EXPECT_TRUE(dialogs.messages.empty());

    const std::string printed = ReadPrinted(file);
    // Written without blanks, as ReadPrinted removes them. The titles of both jobs show that
    // neither was left out.
    for (const char* text : {"Job:<imgsrc=x>&amp;co.pdf", "Job:Annualreport.pdf", "Duplex:Book(headtohead)",
                             ":******", "Page1of", "Page5of"})
        EXPECT_THAT(printed, HasSubstr(text));
    EXPECT_THAT(printed, Not(HasSubstr("471147")));
    // Searched in the raw file, since ReadPrinted keeps only the text of the pages.
    EXPECT_EQ(ReadFile(file).find("Fallback Image"), std::string::npos) << "a page was flooded with a color";
}

TEST_F(SummaryPrint, APrintThatFailsIsTold)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Summary");
        // The folder "missing" is never created, so the file cannot be written although the dialog
        // is answered with OK.
        Print(window, folder.path / "missing" / "summary.ps", GTK_RESPONSE_OK);
        ASSERT_TRUE(WaitFor([&] { return !dialogs.messages.empty(); }));
        EXPECT_EQ(dialogs.messages.at(0).text, "The summary could not be printed.");
    });
}
