// What the user is promised, held against every sample job alone, and against jobs that have little in
// common.

#include "Moves.h"
#include "Picture.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "summary/SummaryTable.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

using namespace ui_test;

namespace
{
// One row of the test parameters: the sample to start from and the jobs to open together in one
// window.
struct Opening {
    std::string address;
    std::vector<std::string> jobs;
    /// Also those of the summary, which take their time.
    bool withEditors = false;
    /// What they have excludes each other before anybody looks.
    bool inConflict = false;
};

// GoogleTest finds this by its argument type and uses it to describe the parameter, for instance
// as "sample 101 102".
void PrintTo(const Opening& opening, std::ostream* stream)
{
    *stream << opening.address;
    for (const std::string& job : opening.jobs)
        *stream << " " << job;
}

class Promises : public SessionTest, public testing::WithParamInterface<Opening>
{
protected:
    using Jobs = std::vector<std::map<std::string, std::string>>;

    Promises() : SessionTest(GetParam().address)
    {
        // Done before a window is opened, so the jobs already arrive with the conflict.
        if (GetParam().inConflict) PutIntoConflict();
    }

    // One map for each job, in the order of the parameter. ExpectOnTheServer relies on that order
    // to pair old and new by index.
    Jobs JobsOnTheServer() const
    {
        Jobs jobs;
        for (const std::string& job : GetParam().jobs)
            jobs.push_back(sample.JobAttributes(job));
        return jobs;
    }

    void ExpectOnTheServer(const Jobs& jobs) const
    {
        const Jobs now = JobsOnTheServer();
        for (size_t i = 0; i < jobs.size(); ++i) {
            std::map<std::string, std::string> after = now[i];
            // Each expected value is compared and emptied in one step, so whatever is left over
            // was gained. If A=1 was stored and there is now A=1 and B=2, A is emptied and B is
            // reported. A missing attribute and an empty one count as the same.
            for (const auto& [key, value] : jobs[i])
                EXPECT_EQ(std::exchange(after[key], {}), value) << GetParam().jobs[i] << ": " << key;
            for (const auto& [key, value] : after)
                EXPECT_EQ(value, "") << GetParam().jobs[i] << " has gained " << key;
        }
    }

    /// The window, closed with OK.
    void Confirm(const std::function<void(Driver&)>& use)
    {
        const auto work = [&](Driver& window) {
            use(window);
            window.Press("OK");
        };
        ASSERT_EQ(Run(MakeMainWindow, GetParam().jobs, work), JP_RETURN_SAVED);
        // Only after this has succeeded does reading the server tell what the window saved.
        ASSERT_TRUE(sample.Send());
    }

    /// Each dialog that the page and the top of the window offer.
    void ChangeAndCancelDialogs(JPGroupPanel& page)
    {
        // These lead out of the library.
        m_opened = {"Print Summary...", "Check for driver update..."};
        // Called for nested dialogs as well, since OpenDialogs can bring up further ones while
        // this one is still open. They share m_opened, so a button entered there is not taken
        // again.
        dialogs.AllowAny([this](wxDialog& dialog) {
            if (dialog.GetTitle().StartsWith("Conflict")) return AcceptConflict(dialog);
            ForEachStep(dialog, [&] {
                ChangeEverything(Driver(&dialog));
                OpenDialogs(Driver(&dialog), m_opened);
            });
            PressKey(WXK_ESCAPE);
        });
        const Texts before = PictureOf(Slot());
        // The picture covers only what the pages show; the snapshot also covers settings that no
        // control displays.
        const JobSnapshot jobs(Model());
        OpenDialogs(Driver(JPFrame::Of(Slot())), m_opened);
        for (CNListCtrl* entries : Driver(&page).All<CNListCtrl>())
            EditEachRow(*entries, Driver(&page));
        EXPECT_EQ(Differences(before, PictureOf(Slot())), "");
        EXPECT_TRUE(jobs.IsCurrent())
            << "also what no keyword holds; " << jobs.GetChanges().size() << " settings have changed";
    }

    /// Where that is possible. Any other dialog is cancelled.
    static void AcceptConflict(wxDialog& dialog)
    {
        const wxWindow* ok = Driver(&dialog).FindButton("OK");
        // A conflict whose OK is missing or disabled is left with Escape, so that it cannot hold
        // up the run.
        if (dialog.GetTitle().StartsWith("Conflict") && ok && ok->IsEnabled())
            Driver(&dialog).Press("OK");
        else
            PressKey(WXK_ESCAPE);
    }

    /// Each cell's editor is opened and cancelled.
    void LookIntoEachCell(const SummaryTable& table)
    {
        table.OpenAll();
        const std::string before = ReadCells(table);
        wxTimer timer;
        // Pressing a cell may not return until its editor closes, so the timer does the work
        // meanwhile: it waits for the popup, stops itself, and cancels with Escape.
        timer.Bind(wxEVT_TIMER, [&](wxTimerEvent&) {
            JPDlgPopup* popup = table.FindPopup();
            if (!popup) return;
            timer.Stop();
            Settle();
            // Any other closes, and keeps the change.
            if (IsForInk(*popup)) ChangeEverything(Driver(popup));
            PressKey(WXK_ESCAPE);
            const int row = table.ui.GetAccessibleCurrentRow();
            EXPECT_FALSE(popup->IsOpen()) << table.ui.GetAccessibleItem(row, 0).text;
            // After a failed check the popup is still closed, so that the loop can go on to the
            // next row.
            popup->ClosePopup(wxID_CANCEL);
        });
        for (int row = 0; row < table.ui.GetAccessibleRowCount(); ++row) {
            // Rows that can be expanded are skipped; only the others are tried for an editor.
            if (table.ui.GetAccessibleItem(row, 0).states & accessibility::kExpandable) continue;
            timer.Start(1);
            table.ui.PressAccessibleItem(row, 1);
            // A cell without an editor leaves the timer running, and it must not catch the popup
            // of a later row.
            timer.Stop();
        }
        EXPECT_EQ(ReadCells(table), before);
    }

private:
    /// In settings that its dialogs and editors write.
    void PutIntoConflict()
    {
        constexpr char kDescription[] = "descriptions/en/press.ppd";
        // The two values are excluded in both directions, and each job is then given both:
        // Transparency as its media type and NonWhiteArea as its area.
        sample.Write(kDescription,
                     sample.Read(kDescription) +
                         "*UIConstraints: *QZColorant1Area NonWhiteArea *QZMediaType Transparency\n"
                         "*UIConstraints: *QZMediaType Transparency *QZColorant1Area NonWhiteArea\n");
        for (const std::string& job : GetParam().jobs)
            sample.Patch("jobs.json", "{\"" + job + R"(": {"attributes": {
                "QZMediaType": "Transparency", "QZDuplex": "TopTop", "QZPureBlack": "BLACKRICHON",
                "QZColorant1Enable": "True", "QZColorant1Area": "NonWhiteArea"}}})");
    }

    static std::string ReadCells(const SummaryTable& table)
    {
        wxString texts;
        for (int row = 0; row < table.ui.GetAccessibleRowCount(); ++row)
            texts << table.ui.GetAccessibleItem(row, 0).text << ": "
                  << table.ui.GetAccessibleItem(row, 1).text << "\n";
        return texts.utf8_string();
    }

    static bool IsForInk(JPDlgPopup& popup)
    {
        for (const JPUIBase* control : Driver(&popup).All<JPUIBase>())
            if (control->GetUIType() == ControlKind::ClearInk) return true;
        return false;
    }

    void EditEachRow(CNListCtrl& list, const Driver& page)
    {
        for (int row = 0; row < list.GetAccessibleRowCount(); ++row) {
            list.PressAccessibleItem(row, 0);
            Settle();
            // The same button serves each row, so it is forgotten again after the row changes;
            // otherwise only the first row would be edited.
            m_opened.erase("Edit...");
            OpenDialogs(page, m_opened);
        }
    }

    std::set<wxString> m_opened;
};

/// It refuses every call once the window is open.
class RefusingServer : public Promises
{
};

/// On the pages, changes are made and saved.
class SavedJobs : public Promises
{
protected:
    void ExpectToStay(const std::function<void()>& look)
    {
        const Jobs stored = JobsOnTheServer();
        // Messages from the run that made the changes would otherwise be taken for new ones.
        dialogs.messages.clear();
        Confirm([&](Driver&) { look(); });
        ExpectOnTheServer(stored);
        EXPECT_TRUE(dialogs.messages.empty()) << dialogs.messages.at(0).text;
    }
};

// clang-format off
const Opening kOpenings[] = {
    {"sample", {"101"}},
    {"sample", {"102"}},
    {"sample", {"103"}},
    {"sample", {"104"}},
    {"sample", {"105"}},
    {"sample", {"106"}, true},
    {"sample", {"107"}},
    {"sample", {"108"}},
    {"sample", {"109"}},
    {"sample", {"110"}},
    {"sample", {"111"}},
    {"sample", {"101", "102", "104"}},
    {"sample", {"105", "106"}},
    {"sample", {"108", "101"}, true, true},
    {"sample", {"106", "102"}},
    {"sample", {"103", "107", "108", "110", "111"}},
    {"sample-families", {"101"}},
    {"sample-families", {"102"}},
    {"sample-families", {"105"}},
    {"sample-families", {"106"}},
    {"sample-families", {"108"}},
    {"sample-families", {"106", "102"}},
    {"sample-printing", {"101"}},
    {"sample-printing", {"106"}},
    {"sample-printing", {"109"}},
    {"sample-studio", {"201"}},
    {"sample-studio", {"202"}},
    {"sample-studio", {"203"}},
    {"sample-studio", {"204"}, true},
    {"sample-studio", {"205"}},
};
const Opening kRefused[] = {
    {"sample", {"101"}},
    {"sample", {"106", "102"}},
    {"sample-studio", {"204"}},
};
const Opening kChanged[] = {
    {"sample", {"101"}},
    {"sample", {"106"}},
    {"sample", {"109"}},
    {"sample", {"105", "107"}},
    {"sample-families", {"101"}},
    {"sample-studio", {"201"}},
};
// clang-format on
const auto GetOpeningName = [](const auto& row) {
    std::string name = row.param.address;
    for (const std::string& job : row.param.jobs)
        name += "_" + job;
    if (row.param.inConflict) name += "_in_conflict";
    // GoogleTest allows only letters, digits and underscores here. The families sample with 106
    // and 102 becomes sample_families_106_102.
    std::replace(name.begin(), name.end(), '-', '_');
    return name;
};
INSTANTIATE_TEST_SUITE_P(Of, Promises, testing::ValuesIn(kOpenings), GetOpeningName);
INSTANTIATE_TEST_SUITE_P(Of, RefusingServer, testing::ValuesIn(kRefused), GetOpeningName);
INSTANTIATE_TEST_SUITE_P(Of, SavedJobs, testing::ValuesIn(kChanged), GetOpeningName);
}  // namespace

TEST_P(Promises, WhoLooksAndCancelsChangesNothing)
{
    const Jobs before = JobsOnTheServer();
    Confirm([&](Driver& window) {
        ForEachPage(Slot(), [&](JPGroupPanel& page) { ChangeAndCancelDialogs(page); });
        if (!GetParam().withEditors) return;
        window.Press("Summary");
        LookIntoEachCell(SummaryTable(window));
    });
    ExpectOnTheServer(before);
}

TEST_P(RefusingServer, ChangesNothingEither)
{
    const Jobs before = JobsOnTheServer();
    Confirm([&](Driver&) {
        constexpr int kNotAllowed = -4;
        // Set only now, because the window has to load first, and lifted before the callback ends,
        // because Confirm then presses OK and expects the save to succeed.
        sample.Fail("*", kNotAllowed);
        ForEachPage(Slot(), [&](JPGroupPanel& page) { ChangeAndCancelDialogs(page); });
        sample.ClearFaults();
    });
    ExpectOnTheServer(before);
}

TEST_P(SavedJobs, OpenAgainWithoutAMessageAndStayAsTheyAre)
{
    dialogs.AllowAny([](wxDialog& dialog) { AcceptConflict(dialog); });
    // The real number is known only once a window is open, so the loop starts with one page and
    // the first run corrects it.
    size_t pages = 1;
    int saved = 0;
    for (size_t page = 0; page < pages; ++page) {
        const auto change = [&](Driver& window) {
            const std::vector<JPGroupPanel*>& all = JPFrame::Of(Slot())->GetGroupContainer().GetPanels();
            pages = all.size();
            JPFrame::Of(Slot())->SelectGroupPanel(all[page]);
            OpenSubGroups(*all[page]);
            // Each round works on one page and starts from what the rounds before have saved, as
            // the sample lives through the whole test.
            ChangeEverything(Driver(all[page]->GetControlUI()));
            window.Press("OK");
        };
        // Some values on their own are refused.
        if (Run(MakeMainWindow, GetParam().jobs, change) != JP_RETURN_SAVED) continue;
        ++saved;
        SCOPED_TRACE("after the changes on page " + std::to_string(page));
        ASSERT_TRUE(sample.Send());
        ExpectToStay([] {});
    }
    // Rounds that were refused are skipped, so this makes sure that enough of them were really
    // saved and opened again.
    EXPECT_GT(saved, 4);
    // Walks through all the pages once more, as merely showing a page must not change a job
    // either.
    ExpectToStay([&] { ForEachPage(Slot(), [](JPGroupPanel&) {}); });
}
