// Sizes and media in the real window, with the real dialogs.
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/catalog/JPPCListCtrl.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/ThickCard.h"
#include "tests/windows/SessionTest.h"

#include <wx/button.h>
#include <wx/dialog.h>
#include <wx/menu.h>

using namespace ui_test;

namespace
{
// Positions in the standard layout of the catalog. The tray column cannot be removed, and the
// tests that use the name column leave it where it is.
constexpr int kTrayColumn = 0;
constexpr int kNameColumn = 1;

/// The catalog dialog, as its user works it.
struct CatalogUser : Driver {
    // The dialog must already contain the list: at() throws if there is none.
    explicit CatalogUser(wxDialog& dialog) : Driver(&dialog), list(*All<JPPCListCtrl>().at(0)) {}

    // Finds the first row with this name. With families several rows share a name, so a later one
    // has to be selected by its number. A missing name is reported as a failure, and 0 is returned
    // so that the caller can go on.
    int Row(const wxString& name) const
    {
        for (int row = 0; row < list.GetItemCount(); ++row)
            if (list.GetItemText(row, kNameColumn) == name) return row;
        ADD_FAILURE() << "no medium " << name;
        return 0;
    }
    // The middle of the name cell, in the coordinates of the rows window, where the clicks on rows
    // are sent.
    wxPoint Place(const wxString& name) const
    {
        const wxRect cell = list.GetAccessibleItem(Row(name), kNameColumn).rect;
        return cell.GetPosition() + cell.GetSize() / 2;
    }
    void Select(const wxString& name) const { Click(list.GetRowsWindow(), Place(name)); }
    bool CanPressOK() const { return FindButton("OK")->IsEnabled(); }

    JPPCListCtrl& list;
};

class MediaPage : public SessionTest
{
protected:
    /// On the Media page; the window is confirmed afterwards.
    void Edit(const JobIds& jobs, const std::function<void(Driver&)>& use,
              JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // The order matters: the page is opened, the test acts on it, and the layout is checked in
        // the state that the test has left behind. An embedded page is not confirmed with OK, and
        // its result is not looked at.
        const auto onPage = [&](Driver& window) {
            window.Press("Media");
            use(window);
            for (const wchar_t* key : {Key::QZPCMID, Key::PageSize})
                EXPECT_EQ(window.Within(key).LayoutFaults(), "");
            if (scope != JP_SCOPE_EMBEDDED) window.Press("OK");
        };
        const JPRETURN_CODE result = Run(MakeMainWindow, jobs, onPage, scope);
        EXPECT_TRUE(scope == JP_SCOPE_EMBEDDED || result == 0);
    }
    void UseFamilies() { sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", "\"yes\""); }
    /// The server lists its sizes as print sizes, and wants them so.
    void SendPrintSizes()
    {
        sample.Set("server.json", "/dictionaries/XJ7_SYSTEM/OUTPUT_PAPER_SIZE_KEYS", "\"QZPrintSize\"");
        wxString devices = wxString::FromUTF8(sample.Read("devices.json"));
        // Replace returns the number of places changed. Zero would mean that the sample no longer
        // has this text, and the test would then run with the ordinary sizes without anyone
        // noticing.
        ASSERT_GT(devices.Replace(R"("name": "QZUserPageSize")", R"("name": "QZPrintSize")"), 0u);
        sample.Write("devices.json", devices.utf8_string());
    }
    // Puts the value in quotes but escapes nothing, so it suits only plain text. It changes job
    // 101 in the sample and must come before Edit.
    void SetJob(const std::string& key, const std::string& value)
    {
        sample.Set("jobs.json", "/101/attributes/" + key, '"' + value + '"');
    }
    // The job starts with A4 and Plain. The second round shows that the former paper is remembered
    // anew after it has been given back, and that the medium's own SRA3 and Gloss do not take its
    // place.
    void ExpectFormerPaper(const std::function<void(Driver&)>& choose)
    {
        Edit({"101"}, [&](Driver& window) {
            for (const char* time : {"once", "twice"}) {
                choose(window);
                EXPECT_EQ(Setting(Key::PageSize) + Setting(Key::QZMediaType), "SRA3Gloss") << time;
                window.Choose(Key::QZPCMID, "None defined");
                EXPECT_EQ(Setting(Key::PageSize) + Setting(Key::QZMediaType), "A4Plain") << time;
            }
        });
    }
    void ExpectAnswer(const wxString& button)
    {
        // Only registers the answer; the dialog comes later, so the text of the button is captured
        // by value. It must be called before the step that raises the question.
        dialogs.Expect([button](wxDialog& dialog) { Driver(&dialog).Press(button); });
    }
    /// In millimeters.
    void TypeSize(const Driver& dialog, const wxString& width, const wxString& height)
    {
        const Strings keys = dialog.Keywords();
        // The unit comes first because changing it converts the numbers already in the fields. The
        // keywords of the dialog are in the order width, height, unit.
        dialog.Choose(keys.at(2), "Millimeters");
        dialog.Type(keys[0], width);
        dialog.Type(keys[1], height);
    }
    void ExpectSize(const wxString& width, const wxString& height)
    {
        // The sizes are captured by value, since the handler runs after this call has returned.
        dialogs.Expect([=](wxDialog& dialog) {
            TypeSize(Driver(&dialog), width, height);
            Driver(&dialog).Press("OK");
        });
    }
};

TEST_F(MediaPage, AMediumBringsItsSettings)
{
    Edit({"101"}, [&](Driver& window) {
        EXPECT_TRUE(window.ShowsText("Document size: A4"));
        window.Choose(Key::QZPCMID, "Coated gloss 170, SRA3");
        EXPECT_EQ(window.Shown(Key::PageSize), "SRA3");
        window.SaveScreenshot("media page");
    });
    EXPECT_EQ(Outgoing("QZPCMID"), "21");
    EXPECT_EQ(Outgoing("QZMediaType"), "Gloss");
    EXPECT_EQ(Outgoing("QZMediaWeight"), "Heavy");
    // The server gets the page size under a key of its own, QZUserPageSize, while the window works
    // with Key::PageSize.
    EXPECT_EQ(Outgoing("QZUserPageSize"), "SRA3");
}

TEST_F(MediaPage, EachWindowNamesSizesAsTheServerOrElseTheDescription)
{
    // A3 gets a new name from the server and A4 has its name taken away, so A4 shows the name from
    // the description. The second window shows that this holds beyond the first one opened.
    sample.Patch("strings/en.json", R"({"QZUserPageSize": {"A3": "Poster", "A4": null}})");
    for (const char* job : {"101", "102"})
        Edit({job}, [](Driver& window) {
            for (const wxString size : {"Poster", "A4"}) {
                window.Choose(Key::PageSize, size);
                EXPECT_EQ(window.Shown(Key::PageSize), size);
            }
        });
}

TEST_F(MediaPage, AnImposedJobTakesMediaInTheSizeOfItsSheets)
{
    for (const JobIds& jobs : {JobIds{"110"}, JobIds{"110", "101"}}) {
        SCOPED_TRACE(jobs.size());
        // The messages of the first round would otherwise be counted in the second.
        dialogs.messages.clear();
        Edit(jobs, [&](Driver& window) {
            window.Choose(Key::QZPCMID, "Coated gloss 170, A4");
            EXPECT_EQ(window.Shown(Key::QZPCMID), "None defined");
            ASSERT_EQ(dialogs.messages.size(), 1u);
            // The sheets of job 110 are SRA3, so an A4 medium is turned down with a message and
            // nothing is kept. The medium in SRA3 is then taken, also when an ordinary job is
            // selected along with it.
            EXPECT_TRUE(dialogs.messages[0].text.Contains("must match the sheet size"));
            window.Choose(Key::QZPCMID, "Coated gloss 170, SRA3");
            EXPECT_EQ(window.Shown(Key::QZMediaType), "Coated, gloss");
        });
        EXPECT_EQ(JobSetting(0, Key::PageSize), "SRA3");
        EXPECT_EQ(JobSetting(0, Key::QZPCMID), "21");
    }
}

TEST_F(MediaPage, AMediumGoesToTheJobsWhosePrinterHasIt)
{
    Edit({"101", "109"}, [&](Driver& window) {
        window.Choose(Key::QZPCMID, "Coated gloss 170, SRA3");
        EXPECT_TRUE(dialogs.messages.empty());
    });
    EXPECT_EQ(JobSetting(0, Key::QZPCMID) + " " + JobSetting(0, Key::PageSize), "21 SRA3");
    // The second job keeps its paper untouched: it gets neither the medium nor the size that would
    // have come with it, and no message says so.
    EXPECT_EQ(JobSetting(1, Key::QZPCMID) + " " + JobSetting(1, Key::PageSize), "-1 A4");
}

TEST_F(MediaPage, ABookRefusesPagesThatItsOwnBinderCannotTake)
{
    // Both orders are tried, so that the book's binder counts whether the book is the first job or
    // not. One refusal holds for the whole selection, which is why the other job stays at A4 too.
    for (const JobIds& jobs : {JobIds{"106", "109"}, JobIds{"109", "106"}}) {
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            window.Press("Media");
            window.Choose(Key::PageSize, "A3");
            window.Press("OK");
        });
        ASSERT_EQ(dialogs.messages.size(), 1u) << jobs.front();
        dialogs.messages.clear();
        EXPECT_EQ(JobSetting(0, Key::PageSize) + " " + JobSetting(1, Key::PageSize), "A4 A4");
    }
}

TEST_F(MediaPage, APageSizeReachesAServerThatKnowsPrintSizesAndComesBack)
{
    SendPrintSizes();
    // A3 and then A4: each round really changes the size, so an old value cannot pass for the new
    // one. The second window reads back what the server has been sent.
    for (const char* size : {"A3", "A4"}) {
        Edit({"101"}, [&](Driver& window) { window.Choose(Key::PageSize, size); });
        ASSERT_TRUE(sample.Send());
        EXPECT_EQ(sample.JobAttribute("101", "QZPrintSize"), size);
        Edit({"101"}, [&](Driver& window) { EXPECT_EQ(window.Shown(Key::PageSize), size); });
    }
}

TEST_F(MediaPage, AMediumOfACustomSizeShowsItAndAnotherSizeDropsTheMedium)
{
    Edit({"101"}, [&](Driver& window) {
        window.Choose(Key::QZPCMID, "Coated gloss 170, 230 x 310 mm");
        EXPECT_EQ(Setting(Key::PageSize), "CustomPageSize0");
        EXPECT_EQ(Setting(Key::QZPCMID), "23");
        EXPECT_TRUE(window.Shown(Key::PageSize).Contains(" x ")) << window.Shown(Key::PageSize);
        // Switched off while the window is open, so the next choice of a size already has to obey
        // it and give up the medium.
        Session().GetServer().m_bAllowCustomSizeWithPC = false;
        window.Choose(Key::PageSize, "A3");
        EXPECT_EQ(window.Shown(Key::QZPCMID), "None defined");
    });
}

TEST_F(MediaPage, AConflictingMediumIsTakenWholeOrNotAtAll)
{
    // The heavier card cannot be printed on both sides, which the job asks for. Choosing it
    // therefore raises a question.
    ThickenCard(sample);
    SetJob("QZDuplex", "TopTop");
    Edit({"101"}, [&](Driver& window) {
        ExpectAnswer("Cancel");
        window.Choose(Key::QZPCMID, "Cover card 250, A3");
        EXPECT_EQ(window.Shown(Key::QZPCMID), "None defined");
        EXPECT_EQ(Setting(Key::PageSize), "A4");
        ExpectAnswer("OK");
        window.Choose(Key::QZPCMID, "Cover card 250, A3");
        EXPECT_EQ(window.Shown(Key::PageSize), "A3");
    });
    EXPECT_EQ(Outgoing("QZPCMID"), "32");
    EXPECT_EQ(Outgoing("QZMediaWeight"), "ExtraHeavy");
    // With OK the medium wins: its weight is taken and two-sided printing is turned off. After
    // Cancel even the page size had stayed at A4.
    EXPECT_EQ(Outgoing("QZDuplex"), "False");
}

TEST_F(MediaPage, TheCatalogShowsTraysAndExplainsConflicts)
{
    ThickenCard(sample);
    SetJob("QZDuplex", "TopTop");
    Edit({"101"}, [&](Driver& window) {
        dialogs.Expect([&](wxDialog& dialog) {
            const CatalogUser catalog(dialog);
            EXPECT_EQ(catalog.list.GetItemCount(), 8);
            EXPECT_EQ(catalog.list.GetItemText(catalog.Row("Copy 80, A4"), kTrayColumn),
                      "Tray 1, Tray 3 (large capacity)");
            // Nothing is selected yet, since the job has no medium, and so there is nothing to
            // confirm.
            EXPECT_FALSE(catalog.CanPressOK());

            bool explained = false;
            // This is expected from within the first dialog, because the explanation opens on top
            // of the catalog while that is still shown.
            dialogs.Expect([&](wxDialog& conflict) {
                explained = true;
                Driver(&conflict).SaveScreenshot("catalog conflict");
                conflict.Close();
            });
            DoubleClick(catalog.list.GetRowsWindow(), catalog.Place("Cover card 250, A4"));
            // The double click takes effect later, so the test waits for the explanation before it
            // checks that the job is unchanged.
            EXPECT_TRUE(WaitFor([&] { return explained; }));
            EXPECT_FALSE(catalog.CanPressOK());
            EXPECT_EQ(Setting(Key::QZPCMID), "-1");
            EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");

            // The explanation had taken the focus; the catalog needs it back before it gets more
            // clicks.
            ShowAndActivate(&dialog);
            catalog.Select("Coated gloss 170, A4");
            EXPECT_EQ(catalog.LayoutFaults(), "");
            catalog.SaveScreenshot("catalog");
            catalog.Press("OK");
        });
        window.Press("Select");
        EXPECT_EQ(window.Shown(Key::QZPCMID), "Coated gloss 170, A4");
    });
    EXPECT_EQ(Outgoing("QZPCMID"), "22");
    EXPECT_EQ(Outgoing("QZMediaType"), "Gloss");
}

TEST_F(MediaPage, TheOrderOfTheCatalogBecomesThatOfTheListAndItsColumnsAreKept)
{
    Edit({"101"}, [&](Driver& window) {
        EXPECT_EQ(window.Entries(Key::QZPCMID).at(1), "Coated gloss 170, 230 x 310 mm");
        window.Choose(Key::QZPCMID, "Copy 80, A3");
        int columns = 0;
        dialogs.Expect([&](wxDialog& dialog) {
            const CatalogUser catalog(dialog);
            // The click goes to the list and not to its rows window, so it lands on the heading of
            // the name column. The names were rising, so this turns them round and puts the last
            // cover card on top.
            Click(&catalog.list, {catalog.Place("Copy 80, A3").x, 10});
            EXPECT_EQ(catalog.Row("Cover card 250, A4"), 0);
            // The selection belongs to the medium and not to the row number, so it moves along
            // with the sorting.
            EXPECT_EQ(catalog.list.GetSelectedRow(), catalog.Row("Copy 80, A3"));

            columns = catalog.list.GetColumnCount();
            // An empty menu means that the tray column can be neither removed nor joined by
            // another at its place.
            EXPECT_EQ(catalog.list.CreateColumnMenu(kTrayColumn)->GetMenuItemCount(), 0u);
            const auto menu = catalog.list.CreateColumnMenu(2);
            menu->SendEvent(menu->FindItem("Delete"));
            // Escape gives up the choice of a medium only. The new order and the removed column
            // are kept, as the list and the second dialog show.
            PressKey(WXK_ESCAPE);
        });
        window.Press("Select");
        EXPECT_EQ(window.Entries(Key::QZPCMID).at(1), "Cover card 250, A4");
        EXPECT_EQ(window.Shown(Key::QZPCMID), "Copy 80, A3");

        dialogs.Expect([&](wxDialog& dialog) {
            const CatalogUser catalog(dialog);
            EXPECT_EQ(catalog.list.GetColumnCount(), columns - 1);
            // One column is hidden now, so this position lies just behind the last one. The hidden
            // column comes back there and not at its old place.
            const auto menu = catalog.list.CreateColumnMenu(columns - 1);
            wxMenu* hidden = menu->FindItemByPosition(0)->GetSubMenu();
            hidden->SendEvent(hidden->FindItem("Size"));
            EXPECT_EQ(catalog.list.GetOriginalColumnText(columns - 1), "Size");

            // The keyboard alone: the list has the focus, on the present medium.
            PressKey(WXK_UP);
            PressKey(WXK_TAB);
            PressKey(WXK_TAB);
            PressKey(WXK_RETURN);
        });
        window.Press("Select");
    });
    EXPECT_EQ(Outgoing("QZPCMID"), "11");
}

TEST_F(MediaPage, ACustomSizeIsTypedInAnyUnit)
{
    Edit({"101"}, [&](Driver& window) {
        const String unitKey = Model().GetCustomPageSizeUnitKey();
        const std::string unit = Setting(unitKey);
        const String before = Model().GetCustomPageSizeSetting(-1);
        dialogs.Expect([&](wxDialog& dialog) {
            const Driver size(&dialog);
            TypeSize(size, "230", "310");
            // 400 mm is too wide. OK brings a message and leaves the dialog open, and after Cancel
            // the job has its former size.
            size.Type(size.Keywords()[0], "400");
            size.Press("OK");
            EXPECT_EQ(dialogs.messages.size(), 1u);
            size.Press("Cancel");
        });
        window.Press("Custom");
        EXPECT_EQ(window.Shown(Key::PageSize), "A4");
        EXPECT_EQ(Model().GetCustomPageSizeSetting(-1), before);

        dialogs.Expect([&](wxDialog& dialog) {
            const Driver size(&dialog);
            TypeSize(size, "230", "310");
            size.Choose(unitKey, "Inches");
            // 230 mm divided by 25.4 is 9.055 inches, shown as 9.06. The job still gets 651.97
            // points, the exact conversion of the millimeters; from the rounded inches it would be
            // 652.32.
            EXPECT_EQ(size.Shown(size.Keywords()[0]), "9.06");
            EXPECT_EQ(size.LayoutFaults(), "");
            size.SaveScreenshot("custom size");
            size.Press("OK");
        });
        window.Press("Custom");
        // The unit chosen in the dialog is for typing only and does not change the setting of the
        // job.
        EXPECT_EQ(Setting(unitKey), unit);
        EXPECT_EQ(window.Shown(Key::PageSize), "651.97 x 878.74 Points");
    });
    EXPECT_EQ(Outgoing("CustomUserPageSize"), "651.97 878.74");
}

TEST_F(MediaPage, SeveralJobsKeepTheirSizesUntilOneIsChosen)
{
    SetJob("PageSize", "CustomPageSize0");
    SetJob("CustomPageSize", "500.00 600.00");
    Edit({"101", "102"}, [&](Driver& window) {
        // One job has a custom size and the other A4, so no single size can be shown.
        EXPECT_EQ(window.Shown(Key::PageSize), "");
        EXPECT_TRUE(window.ShowsText("Document size: Unknown"));
        dialogs.Expect([&](wxDialog& dialog) {
            TypeSize(Driver(&dialog), "200", "300");
            Driver(&dialog).Press("Cancel");
        });
        window.Press("Custom");
        // Cancel must not level the jobs: each one still has its own size, and not that of the
        // first.
        EXPECT_EQ(Model().GetCustomPageSizeSetting(0), "500.00 600.00");
        EXPECT_EQ(JobSetting(1, Key::PageSize), "A4");

        ExpectSize("254", "508");
        window.Press("Custom");
        for (const int job : {0, 1}) {
            EXPECT_EQ(JobSetting(job, Key::PageSize), "CustomPageSize0");
            // 254 mm are 10 inches and 508 mm are 20, at 72 points each: 720 and 1440. OK gives
            // this size to both jobs.
            EXPECT_EQ(Model().GetCustomPageSizeSetting(job), "720.00 1440.00");
        }
        window.Choose(Key::QZPCMID, "Copy 80, A3");
    });
    for (const int job : {0, 1}) {
        EXPECT_EQ(Outgoing("QZPCMID", job), "12");
        EXPECT_EQ(Outgoing("QZUserPageSize", job), "A3");
    }
}

TEST_F(MediaPage, AFamilyAndASizeNameOneMedium)
{
    UseFamilies();
    // The staple of the second job would conflict with SRA3, which is chosen below, and bring up a
    // question.
    sample.Set("jobs.json", "/102/attributes/QZStapler", "\"False\"");
    Edit({"101", "102"}, [&](Driver& window) {
        EXPECT_FALSE(window.IsEnabled(Key::QZSizeName));
        EXPECT_FALSE(window.FindButton("Select"));
        EXPECT_EQ(window.Entries(Key::QZPCMID), (Strings{L"None defined", L"Coated gloss 170", L"Copy 80",
                                                         L"Copy tabs 160", L"Cover card 250"}));
        window.Choose(Key::QZPCMID, "Copy 80");
        // Taking the family away must also empty the size name and release the settings that the
        // family had held.
        window.Choose(Key::QZPCMID, "None defined");
        EXPECT_EQ(window.Shown(Key::QZSizeName), "");
        EXPECT_TRUE(window.IsEnabled(Key::QZMediaType));

        window.Choose(Key::QZPCMID, "Coated gloss 170");
        EXPECT_EQ(window.Shown(Key::PageSize), "A4") << "the jobs', though the family has SRA3 first";
        EXPECT_FALSE(window.IsEnabled(Key::QZMediaType));
        for (const wxString size : {"SRA3", "A4"}) {
            window.Choose(Key::QZSizeName, size);
            // Choosing the same family again must keep the size picked within it, and not go back
            // to the first size of the family. A4 comes last, hence medium 22 for both jobs.
            window.Choose(Key::QZPCMID, "Coated gloss 170");
            EXPECT_EQ(window.Shown(Key::PageSize), size);
        }
        window.SaveScreenshot("media page with families");
    });
    for (const int job : {0, 1}) {
        EXPECT_EQ(Outgoing("QZPCMID", job), "22");
        EXPECT_EQ(Outgoing("QZMediaType", job), "Gloss");
    }
}

TEST_F(MediaPage, WhoTakesAMediumAwayHasThePaperThatHeHad)
{
    ExpectFormerPaper([](Driver& window) { window.Choose(Key::QZPCMID, "Coated gloss 170, SRA3"); });
}

TEST_F(MediaPage, WhoResetsThePaperOfABookHasItsCoverAgain)
{
    // Read from the sample before any window opens, as the value that Reset has to bring back.
    const std::string cover = sample.JobAttribute("106", "QZBookCoverSize");
    Edit({"106"}, [&](Driver& window) {
        window.Choose(Key::QZPCMID, "Coated gloss 170, A4");
        window.Choose(Key::PageSize, "SRA4");
        // Makes sure that the cover has really changed; without this, the check after Reset would
        // prove nothing.
        EXPECT_NE(Setting(Key::QZBookCoverSize), cover);
        window.Press("Reset");
        EXPECT_EQ(Setting(Key::QZBookCoverSize), cover);
    });
}

TEST_F(MediaPage, EachOfSeveralJobsKeepsItsSizeWithinAFamily)
{
    ThickenCard(sample);
    UseFamilies();
    sample.Set("jobs.json", "/102/attributes/QZStapler", "\"False\"");
    sample.Set("jobs.json", "/102/attributes/PageSize", "\"A3\"");
    Edit({"101", "102"}, [&](Driver& window) {
        for (const wxString family : {"Copy 80", "Cover card 250"}) {
            // The second job is printed on both sides, which the board does not allow.
            if (family != "Copy 80") ExpectAnswer("OK");
            window.Choose(Key::QZPCMID, family);
            EXPECT_EQ(JobSetting(0, Key::PageSize), "A4");
            EXPECT_EQ(JobSetting(1, Key::PageSize), "A3");
            EXPECT_EQ(window.Shown(Key::QZPCMID), family);
            // The jobs share the family but not the size, so the family has a name to show while
            // both size controls stay empty.
            EXPECT_EQ(window.Shown(Key::PageSize), "");
            EXPECT_EQ(window.Shown(Key::QZSizeName), "");
            EXPECT_FALSE(window.IsEnabled(Key::PageSize));
        }
        window.SaveScreenshot("several jobs with a family");
        window.Choose(Key::QZPCMID, "Coated gloss 170");
        EXPECT_EQ(window.Shown(Key::QZMediaType), "Coated, gloss");
    });
    // The coated family has A4 but no A3. The first job keeps its size, and the second gets SRA3.
    EXPECT_EQ(Outgoing("QZPCMID", 0), "22");
    EXPECT_EQ(Outgoing("QZUserPageSize", 0), "A4");
    EXPECT_EQ(Outgoing("QZPCMID", 1), "21") << "it has no A3";
    EXPECT_EQ(Outgoing("QZUserPageSize", 1), "SRA3");
}

TEST_F(MediaPage, EachOfSeveralJobsTakesAFamilyAsIfItWereAlone)
{
    UseFamilies();
    // The family has A4 and, for jobs in A3, SRA3, which comes first and is not stapled at the side.
    sample.Set("jobs.json", "/111/attributes/QZStapler", "\"2Left\"");
    Edit({"102", "105"}, [&](Driver& window) {
        window.Choose(Key::QZPCMID, "Coated gloss 170");
        // The first job stays in A4, where the staple at the side is possible. It must not lose
        // the staple because the other job moves to SRA3.
        EXPECT_EQ(JobSetting(0, Key::QZStapler), "2Left");
        EXPECT_EQ(JobSetting(1, Key::PageSize), "SRA3");
        EXPECT_EQ(JobSetting(1, Key::QZMMInUse), "False") << "only the first has tabs";
    });
    Edit({"102", "111"}, [&](Driver& window) {
        // Here the second job is stapled at the side as well, and for it SRA3 does conflict. The
        // answer removes the staple from that job alone.
        ExpectAnswer("OK");
        window.Choose(Key::QZPCMID, "Coated gloss 170");
        EXPECT_EQ(JobSetting(0, Key::QZStapler), "2Left");
        EXPECT_EQ(JobSetting(1, Key::QZStapler), "False");
    });
}

TEST_F(MediaPage, NoBookIsAskedAboutTheSizeThatAnotherJobGets)
{
    UseFamilies();
    // The family has A4 for the book and A3 for the other job. A3 is a size that the binder of the
    // book refuses, but the book gets medium 11 and so has nothing to be asked about.
    Edit({"106", "111"}, [](Driver& window) { window.Choose(Key::QZPCMID, "Copy 80"); });
    EXPECT_EQ(Outgoing("QZPCMID", 0) + " " + Outgoing("QZPCMID", 1), "11 12");
}

TEST_F(MediaPage, AFamilyWithoutTheSizeOfTheJobCanBePassedOver)
{
    UseFamilies();
    for (const JobIds& jobs : {JobIds{"111"}, {"111", "101"}})
        Edit(jobs, [&](Driver& window) {
            window.Choose(Key::QZPCMID, "Coated gloss 170");
            EXPECT_EQ(JobSetting(0, Key::PageSize), "SRA3");
            // The family before had no A3 and moved the job to SRA3. That was not the user's
            // choice, so the next family with A3 brings the old size back.
            window.Choose(Key::QZPCMID, "Copy 80");
            EXPECT_EQ(JobSetting(0, Key::PageSize), "A3") << "as before";
            for (size_t other = 1; other < jobs.size(); ++other)
                EXPECT_EQ(JobSetting(static_cast<int>(other), Key::PageSize), "A4");
            window.Press("Reset");
        });
    Edit({"101"}, [&](Driver& window) {
        window.Choose(Key::PageSize, "A3");
        window.Choose(Key::QZPCMID, "Coated gloss 170");
        // The chosen A3 must outlast two families in a row that lack it.
        window.Choose(Key::QZPCMID, "Copy tabs 160");
        window.Choose(Key::QZPCMID, "Copy 80");
        EXPECT_EQ(JobSetting(0, Key::PageSize), "A3") << "which the user has chosen";
        window.Choose(Key::QZSizeName, "Letter");
        window.Choose(Key::QZPCMID, "Coated gloss 170");
        // A size picked within a family is a choice of the user and replaces the remembered one,
        // so Copy 80 now opens in A4.
        window.Choose(Key::QZSizeName, "A4");
        window.Choose(Key::QZPCMID, "Copy 80");
        EXPECT_EQ(JobSetting(0, Key::PageSize), "A4") << "chosen within the family";
    });
}

TEST_F(MediaPage, AFamilyForSeveralJobsLeavesTheCoverOfABooklet)
{
    UseFamilies();
    Edit({"101", "105"}, [](Driver& window) { window.Choose(Key::QZPCMID, "Copy 80"); });
    // The cover of the booklet is described in numbered attributes. Joining them lets the test
    // look for its type and weight without knowing which number holds them, as long as the two are
    // neighbors.
    std::string cover;
    for (int i = 0; i < 8; ++i)
        cover += Outgoing(wxString::Format("RangeProp0_%d", i), 1) + " ";
    EXPECT_NE(cover.find("QZMediaType:Gloss QZMediaWeight:Heavy"), std::string::npos) << cover;
}

TEST_F(MediaPage, AFamilyOpensNothingThatTheHostOrAnImpositionHolds)
{
    UseFamilies();
    // The jobs are added by hand and Edit gets an empty list, because the host's locks need a
    // server that already has the jobs. The last argument of each call is the index of the job.
    sample.Connect();
    sample.AddJobs({"101", "111"});
    sample.GetServer().JPSetReadOnlyKeys(MakeSDMKeyList({"QZMediaType"}).get(), 0);
    sample.GetServer().JPSetReadOnlyKeys(MakeSDMKeyList({"QZMediaColor"}).get(), 1);
    Edit({}, [](Driver& window) {
        window.Choose(Key::QZPCMID, "Copy 80");
        // Taking the family away releases what the family held, and only that. A lock on either of
        // the two jobs is enough to keep a setting closed; the weight, which nobody has locked,
        // opens again.
        window.Choose(Key::QZPCMID, "None defined");
        EXPECT_FALSE(window.IsEnabled(Key::QZMediaType));
        EXPECT_FALSE(window.IsEnabled(Key::QZMediaColor));
        EXPECT_TRUE(window.IsEnabled(Key::QZMediaWeight));
    });
    Edit({"110"}, [](Driver& window) { EXPECT_FALSE(window.IsEnabled(Key::PageSize)); });
}

TEST_F(MediaPage, TheCatalogOfFamiliesOffersEachSize)
{
    ThickenCard(sample);
    UseFamilies();
    SendPrintSizes();
    SetJob("QZDuplex", "TopTop");
    Edit({"101"}, [&](Driver& window) {
        // The media of a family all have its name: SRA3 comes first, then A4.
        int former = -1;
        for (const auto& choice : {std::pair(1, "A4"), std::pair(0, "SRA3")}) {
            const int row = choice.first;
            const wxString size = choice.second;
            dialogs.Expect([&](wxDialog& dialog) {
                const CatalogUser catalog(dialog);
                EXPECT_EQ(catalog.list.GetSelectedRow(), former);
                catalog.SaveScreenshot("catalog with families");
                catalog.Select("Cover card 250");
                EXPECT_FALSE(catalog.CanPressOK());
                // Selected by number, since the name fits both rows and a search would always end
                // at the first.
                catalog.list.SelectRow(row);
                catalog.Press("OK");
            });
            window.Press("Select");
            EXPECT_EQ(window.Shown(Key::QZSizeName), size);
            EXPECT_EQ(window.Shown(Key::PageSize), size);
            former = row;
        }
    });
    EXPECT_EQ(Outgoing("QZPCMID"), "21");
}

class DriverMedia : public MediaPage, public ::testing::WithParamInterface<JPUIScope>
{
};
INSTANTIATE_TEST_SUITE_P(Drivers, DriverMedia, ::testing::Values(JP_SCOPE_DRIVER, JP_SCOPE_EMBEDDED));

TEST_P(DriverMedia, ADocumentInASizeOfTheServersOwnShowsThat)
{
    SetJob("QZUserPageSize", "Folder 230 x 310");
    const auto use = [](Driver& window) {
        // Reads the box itself. The size is in none of the lists, so it can only appear as the
        // text of the document's own size.
        const CNComboBoxBase* size = window.Within(Key::PageSize).All<CNComboBoxBase>().at(0);
        EXPECT_EQ(size->GetValue(), "Folder 230 x 310");
    };
    Edit({"101"}, use, GetParam());
}

TEST_P(DriverMedia, AMediumAndACustomSizeAreThoseOfThePaper)
{
    const auto use = [&](Driver& window) {
        window.SaveScreenshot(wxString::Format("media page of driver %d", GetParam()));
        window.Choose(Key::QZPCMID, "Coated gloss 170, SRA3");
        // For a driver, Key::PageSize is the size of the document and Key::QZPrintSize that of the
        // paper. The medium and the typed size change only the paper; the document is still A4 at
        // the end.
        EXPECT_EQ(window.Shown(Key::QZPrintSize), "SRA3");
        window.Choose(Key::QZPCMID, "Coated gloss 170, 230 x 310 mm");
        EXPECT_EQ(Setting(Key::QZPrintSize), "CustomPrintSize");
        window.Choose(Key::QZPrintSize, "A3");
        // Prepared before the button is pressed, as the dialog opens right away. 254 x 508 mm make
        // 720 x 1440 points.
        ExpectSize("254", "508");
        window.Within(Key::QZPrintSize).Press("Custom");
        EXPECT_EQ(window.Shown(Key::QZPrintSize), "720.00 x 1440.00 Points");
        EXPECT_EQ(Setting(Key::QZPrintSize), "CustomPrintSize");
        EXPECT_EQ(window.Shown(Key::PageSize), "A4");
    };
    Edit({"101"}, use, GetParam());
}

TEST_P(DriverMedia, TheMediumOfAFamilyFollowsThePrintSize)
{
    UseFamilies();
    sample.Set("server.json", "/dictionaries/XJ7_SYSTEM/AllowCustomSizeWithPaperCatalog", "\"YES\"");
    const auto use = [](Driver& window) {
        window.Choose(Key::QZPCMID, "Coated gloss 170");
        // The family has no A5, so its size name turns to "Custom". The two sizes after it show
        // that the name finds its way back from there.
        for (const auto& [size, name] : {std::pair("A5", "Custom"), {"SRA3", "SRA3"}, {"A4", "A4"}}) {
            window.Choose(Key::QZPrintSize, size);
            EXPECT_EQ(window.Shown(Key::QZSizeName), name);
        }
    };
    Edit({"101"}, use, GetParam());
}

TEST_P(DriverMedia, TabsTakeThePlaceOfAnotherMedium)
{
    const auto use = [](Driver& window) {
        // The tabs come second on purpose: they have to replace a medium that is already set.
        for (const char* medium : {"Coated gloss 170, A4", "Copy tabs 160, A4"}) {
            window.Choose(Key::QZPCMID, medium);
            EXPECT_EQ(window.Shown(Key::QZPCMID), medium);
        }
    };
    Edit({"101"}, use, GetParam());
}

TEST_P(DriverMedia, APrintSizeThatFollowsTheDocumentHasItsConflicts)
{
    SetJob("QZDuplex", "TopTop");
    const auto use = [&](Driver& window) {
        EXPECT_EQ(window.Shown(Key::QZPrintSize), "Same as page size");
        // Only a host that can change the size of its document enables that.
        Model().SetControlEnabled(Key::PageSize, true);
        Session().GetMainUI().EnableControlUI(Key::PageSize);
        // The paper follows the document, so a new document size is also a new paper size. A6
        // cannot be printed on both sides, and the choice leads to a question.
        ExpectAnswer("Cancel");
        window.Choose(Key::PageSize, "A6");
        EXPECT_EQ(window.Shown(Key::PageSize), "A4");
        const CNComboBoxBase& sizes = *window.Within(Key::PageSize).All<CNComboBoxBase>().at(0);
        // The list marks in advance what would conflict. Such an entry can still be chosen, but
        // only by way of the question.
        EXPECT_FALSE(sizes.ItemEnabled(sizes.FindString("A6")));
        EXPECT_TRUE(sizes.ItemEnabled(sizes.FindString("A3")));

        ExpectAnswer("OK");
        window.Choose(Key::PageSize, "A6");
        EXPECT_EQ(Setting(Key::PageSize), "A6");
        EXPECT_EQ(Setting(Key::QZDuplex), "False");

        const String paper = Model().GetCustomPageSizeSetting(-1);
        // The last entry of the list opens the dialog for a custom size, so the answer must be
        // ready first.
        ExpectSize("254", "508");
        window.Choose(Key::PageSize, window.Entries(Key::PageSize).back());
        EXPECT_EQ(Setting(Key::PageSize), "CustomPageSize0");
        // The document and the paper keep their custom sizes apart. The typed one belongs to the
        // document, and that of the paper must stay as it was.
        EXPECT_EQ(Model().GetCustomDocumentSizeSetting(-1), "720.00 1440.00");
        EXPECT_EQ(Model().GetCustomPageSizeSetting(-1), paper);
    };
    Edit({"101"}, use, GetParam());
}

TEST_F(MediaPage, TheDialogsHaveRoomForGerman)
{
    UseLanguage(wxLANGUAGE_GERMAN);
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // The labels are translated, so the page is selected by its identifier and each button by
        // the label that it shows at the moment. Edit would look for "Media" and is not used here.
        Session().GetMainUI().SelectGroupPanel(String(L"FPMedia"));
        for (const wchar_t* key : {Key::QZPCMID, Key::PageSize}) {
            dialogs.Expect([&](wxDialog& dialog) {
                EXPECT_EQ(Driver(&dialog).LayoutFaults(), "");
                // key + 1 leaves the first character of the key out of the name of the screenshot.
                Driver(&dialog).SaveScreenshot(wxString("German dialog of ") + (key + 1));
                dialog.Close();
            });
            Settle();
            window.Within(key).Press(window.Find(key)->GetButton()->GetLabel());
        }
        window.SaveScreenshot("German media page");
    });
}
}  // namespace
