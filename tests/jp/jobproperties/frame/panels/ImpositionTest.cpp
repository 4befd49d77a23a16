// The Layout page as a host opens it, with the stand-in for the imposition plug-in behind it.

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/ui/framework/JPSpinButton.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"
#include "tests/windows/Driver.h"

#include <wx/dialog.h>

using namespace ui_test;
using testing::Contains;
using testing::EndsWith;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace
{
class Imposition : public HostTest
{
protected:
    Imposition() : HostTest(true)
    {
        StartToolkit();
        // Made only after the toolkit has started. As a plain member it would be built before the
        // body of this constructor runs, and so before StartToolkit.
        dialogs.emplace();
        services->makeWindow = MakeMainWindow;
        InstallPlugin(JP_PLUGINS_DIR);
    }
    ~Imposition() override
    {
        // The environment belongs to the process, so a pick or a plug-in folder left here would
        // reach the next test that runs in it.
        for (const char* name : {"VYX_STANDIN_PICK", "VYX_STANDIN_LOG", "VYX_PLUGIN_DIR"})
            unsetenv(name);
    }

    /// On the Layout page; what is still open at the end is confirmed.
    void Edit(std::initializer_list<const wchar_t*> jobs, const std::function<void(Driver&)>& use)
    {
        // Several edits of one test share a session, as a host would. A test that has to call the
        // host interface before the window opens connects by itself, and that session is then
        // kept.
        if (!m_session) m_session = Connect();
        // Registered before Open, which brings up the window that this handles. The capture by
        // reference holds because the steps run while Edit is still waiting for Open.
        dialogs->Expect([&](wxDialog& dialog) {
            Driver window(&dialog);
            window.Press("Layout");
            use(window);
            // The steps may have ended the window themselves with OK or Cancel, and then nothing
            // is confirmed here. If OK does not end it, the second check closes it, so that the
            // test goes on instead of waiting for a user.
            if (dialog.IsModal()) window.Press("OK");
            if (dialog.IsModal()) dialog.Close();
        });
        // Expected to be 0 also where the steps press Cancel: a cancelled window is no error for
        // the host.
        EXPECT_EQ(Open(m_session, Jobs(jobs)), 0);
    }

    /// Opens the chooser, whose user takes that entry, or cancels for null.
    static void Pick(const Driver& window, const char* entry)
    {
        // Has to happen before the click that opens the chooser. The value stays until the next
        // Pick or setenv, so an editor opened later still finds it.
        entry ? setenv("VYX_STANDIN_PICK", entry, 1) : unsetenv("VYX_STANDIN_PICK");
        Click(window.Within(Key::QZImposeTemplate).All<CNComboPopup>().at(0));
        Settle();
    }

    void SetAttribute(const std::string& key, const std::string& value)
    {
        // The value is put between quotes as it is, without escaping, so it must hold no quote or
        // backslash.
        server.Set("jobs.json", "/101/attributes/" + key, '"' + value + '"');
    }
    std::string Template() const { return server.JobAttribute("101", "QZImposeTemplate"); }
    std::string Layout() const { return server.JobAttribute("101", "QZImpLayout"); }

    // Optional so that the constructor can choose the moment. It is destroyed before the base
    // class is, while what HostTest has set up still exists.
    std::optional<Dialogs> dialogs;
    // Null until the first Edit, or until the test connects on its own.
    void* m_session = nullptr;
};
}  // namespace

TEST_F(Imposition, ATemplateTakesThePlaceOfTheBookletUntilTheUserGoesBack)
{
    SetAttribute("QZRIPBooklet", "Perfect");
    Edit({L"101"}, [&](Driver& window) {
        window.SaveScreenshot("layout normal");
        EXPECT_EQ(window.LayoutFaults(), "");
        EXPECT_FALSE(window.Has(Key::QZImposeTemplate));
        // The templates are asked for only when they are needed, so a user who stays with the
        // ordinary settings does not wait for the plug-in.
        EXPECT_THAT(PluginCalls(), Not(Contains(StartsWith("ImposeEnumerateTemplate"))));

        window.Press("Impose");
        EXPECT_FALSE(window.Has(Key::QZScale));
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Default");
        Pick(window, "1");
        // PluginCalls gives what has been called since it was last read. The check further down,
        // that no template is set, relies on this call being used up here.
        EXPECT_THAT(PluginCalls(),
                    Contains(AllOf(StartsWith("ImposeSetTemplate"), EndsWith("2-up saddle.tpl"))));
        window.SaveScreenshot("layout impose");
        EXPECT_EQ(window.LayoutFaults(), "");

        // A cancelled chooser, the entry that is already taken, and 17, which lies beyond the
        // entries 0 to 4 that the tests use. None of them may make the plug-in set a template
        // again.
        for (const char* nothingNew : {static_cast<const char*>(nullptr), "1", "17"})
            Pick(window, nothingNew);
        EXPECT_THAT(PluginCalls(), Not(Contains(StartsWith("ImposeSetTemplate"))));

        window.Press("Normal");
        EXPECT_TRUE(window.Has(Key::QZScale));
        // Normal has only put the template aside. Coming back within the same window finds it
        // again, without another Pick.
        window.Press("Impose");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
    });
    EXPECT_THAT(Template(), EndsWith("2-up saddle.tpl"));
    EXPECT_EQ(Layout(), "2-up");
    // The booklet was "Perfect" and is switched off by value, not just removed.
    EXPECT_EQ(server.JobAttribute("101", "QZRIPBooklet"), "False");

    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
        window.Press("Edit Impose Template");
        EXPECT_THAT(PluginCalls(), Contains(StartsWith("ImposeOpenUI\t2")));
        // Leaving the imposition and confirming empties both attributes on the server, where the
        // first edit, which ended in Impose, kept them.
        window.Press("Normal");
        EXPECT_TRUE(window.IsEnabled(Key::QZScale));
    });
    EXPECT_EQ(Template(), "");
    EXPECT_EQ(Layout(), "");
    EXPECT_THAT(dialogs->messages, IsEmpty());
}

TEST_F(Imposition, ATemplateTakesThePlaceOfTheWholeFormerOne)
{
    // A name left from some former template, though the job has no layout yet. It must not outlive
    // the next templates.
    SetAttribute("TmplDispName", "Saddle");
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
    });
    EXPECT_EQ(server.JobAttribute("101", "QZImpBinding"), "3");
    // Impose need not be pressed here, since the page of an imposed job opens with the chooser.
    // The second template brings no binding, so the "3" of the first has to be removed and not
    // merely left unwritten.
    Edit({L"101"}, [&](Driver& window) { Pick(window, "2"); });
    EXPECT_EQ(Layout(), "10-up");
    EXPECT_EQ(server.JobAttribute("101", "QZImpBinding"), "");
    EXPECT_EQ(server.JobAttribute("101", "TmplDispName"), "");
    // Entry 0 is the one without a template, shown as "Default", and it empties the layout.
    Edit({L"101"}, [&](Driver& window) { Pick(window, "0"); });
    EXPECT_EQ(Layout(), "");
}

TEST_F(Imposition, ATemplateThatIsOnlyPassedLeavesNothingBehind)
{
    // The cover is the job's own and was there before the template. Taking the template and
    // leaving it again must neither remove it nor leave the template's sheet behind.
    SetAttribute("QZMMInUse", "True");
    SetAttribute("RangeNum0", "1");
    SetAttribute("RangeProp0_0", "QZMMCover:PrintFront");
    const auto getSheet = [this] { return server.JobAttribute("101", "QZUserPageSize"); };
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
        window.Press("Normal");
    });
    EXPECT_EQ(server.JobAttribute("101", "RangeProp0_0"), "QZMMCover:PrintFront");
    EXPECT_EQ(getSheet(), "");

    // Both rounds take entry 1, which brings an A3 sheet, and then the last one. With "2" the
    // sheet of the passed template must be gone, and with "1" it must still be A3.
    for (const auto& [last, sheet] : {std::pair("2", ""), {"1", "A3"}}) {
        // Named again in the capture, since a lambda cannot capture a structured binding itself
        // before C++20.
        Edit({L"101"}, [&, last = last](Driver& window) {
            window.Press("Impose");
            Pick(window, "1");
            Pick(window, last);
        });
        EXPECT_EQ(getSheet(), sheet) << last;
    }
}

TEST_F(Imposition, TheRangeOfAnImposedJobCountsSheets)
{
    // The range keeps its text but changes its meaning. "1-2" counts pages at first, is sent as a
    // range of sheets once the job is imposed, and counts pages again after Normal.
    SetAttribute("QZPageRange", "1-2");
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
    });
    EXPECT_EQ(server.JobAttribute("101", "QZOutPrintRange"), "1-2");
    EXPECT_EQ(server.JobAttribute("101", "QZOutPrintUnits"), "Sheets");
    Edit({L"101"}, [&](Driver& window) { window.Press("Normal"); });
    EXPECT_EQ(server.JobAttribute("101", "QZPageRange"), "1-2");
}

TEST_F(Imposition, ARefusedTemplateLeavesTheFormerImposition)
{
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
        // The plug-in refuses entry 3. The user is told once, and both the page and the job stay
        // with entry 1.
        Pick(window, "3");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
        EXPECT_EQ(dialogs->messages.size(), 1u);
    });
    EXPECT_EQ(Layout(), "2-up");
}

TEST_F(Imposition, TheUserSeesWhatGivesWayToATemplateAndKeepsHisMedium)
{
    SetAttribute("QZFold", "TriFoldLeft");
    SetAttribute("QZPCMID", "22");
    SetAttribute("QZMediaType", "Gloss");
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        // Registered after Impose and right before Pick, because the conflict appears while the
        // pick is being handled. Cancel is disabled there, so the user learns what gives way but
        // can only agree.
        dialogs->Expect([](wxDialog& conflict) {
            EXPECT_FALSE(Driver(&conflict).FindButton("Cancel")->IsEnabled());
            Driver(&conflict).Press("OK");
        });
        Pick(window, "1");
    });
    EXPECT_EQ(Layout(), "2-up");
    // The sheet is the template's, and the fold is switched off because it stands against it. The
    // medium that the user chose from the catalog stays, with its type.
    EXPECT_EQ(server.JobAttribute("101", "QZUserPageSize"), "A3");
    EXPECT_EQ(server.JobAttribute("101", "QZFold"), "False");
    EXPECT_EQ(server.JobAttribute("101", "QZPCMID"), "22");
    EXPECT_EQ(server.JobAttribute("101", "QZMediaType"), "Gloss");
}

TEST_F(Imposition, WhatStandsAgainstATemplateGivesWayAlsoInAnImposedJob)
{
    SetAttribute("QZFold", "TriFoldLeft");
    // With a layout already there, the page opens on the chooser and Impose is not pressed. The
    // conflict must therefore come from the choice of a template, not only from the change to
    // imposition.
    SetAttribute("QZImpLayout", "10-up");
    SetAttribute("TmplDispName", "Cards");
    Edit({L"101"}, [&](Driver& window) {
        dialogs->Expect([](wxDialog& conflict) { Driver(&conflict).Press("OK"); });
        Pick(window, "1");
    });
    EXPECT_EQ(Layout(), "2-up");
    EXPECT_EQ(server.JobAttribute("101", "QZFold"), "False");
}

TEST_F(Imposition, TheEditorsLayoutAndMediaAreTheJobsUnlessTheUserCancels)
{
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
    });
    const auto before = server.JobAttributes("101");
    // The variable still holds the "1" of the last Pick, which names no file. The editor then ends
    // without a result, and the job must be exactly as it was, with no message.
    Edit({L"101"}, [&](Driver& window) { window.Press("Edit Impose Template"); });
    EXPECT_THAT(server.JobAttributes("101"), testing::ContainerEq(before));
    EXPECT_THAT(dialogs->messages, IsEmpty());

    // The second time only the file changes.
    const std::filesystem::path file = home.path / "mine.tpl";
    for (const std::string note : {"first", "second"}) {
        // The attributes are alike in both rounds, only the note differs. It stands last and
        // without a line end, so the end of the copy on the server tells which version was sent.
        home.Write("mine.tpl", "QZImpLayout=mine\nQZTemplatePath=" + file.string() + "\nNote=" + note);
        setenv("VYX_STANDIN_PICK", file.c_str(), 1);
        Edit({L"101"}, [&](Driver& window) {
            window.Press("Edit Impose Template");
            EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "mine");
        });
        EXPECT_EQ(Layout(), "mine");
        // The first round starts from entry 1, which had set the binding to "3". The editor's file
        // names none, so the old one must not remain.
        EXPECT_EQ(server.JobAttribute("101", "QZImpBinding"), "") << "of the former template";
        EXPECT_EQ(Template(), file);
        EXPECT_THAT(server.Read("files/not-scsi0/spool/jobconf/job101.impinfo"), EndsWith(note));
        EXPECT_EQ(server.JobAttribute("101", "QZMMInUse"), "True");
    }
}

TEST_F(Imposition, TheEditorsSheetAndMediaGoWithItsLayoutAndComeBackWithIt)
{
    const std::filesystem::path file = home.path / "mine.tpl";
    home.Write("mine.tpl", "QZImpLayout=mine\nQZTemplatePath=" + file.string() + "\n*PageSize=A3");
    // The round without a return comes first and leaves the job unimposed, so the second starts
    // from the same state. It expects the sheet and the mixed media to vanish with Normal and to
    // return with Impose.
    for (const bool comesBack : {false, true}) {
        Edit({L"101"}, [&](Driver& window) {
            window.Press("Impose");
            setenv("VYX_STANDIN_PICK", file.c_str(), 1);
            window.Press("Edit Impose Template");
            window.Press("Normal");
            if (comesBack) window.Press("Impose");
        });
        EXPECT_EQ(server.JobAttribute("101", "QZUserPageSize"), comesBack ? "A3" : "");
        EXPECT_EQ(server.JobAttribute("101", "QZMMInUse"), comesBack ? "True" : "");
    }
}

TEST_F(Imposition, WhatTheEditorMadeWithoutAFileComesBackWhenHeChoosesItAgain)
{
    // Unlike the file of the tests above, this one names no template path, so the layout can be
    // recovered only from what the window remembers.
    const auto file = home.Write("mine.tpl", "QZImpLayout=mine\n*PageSize=A3");
    const std::function<void(Driver&)> ways[] = {
        [](Driver& window) { Pick(window, "1"), Pick(window, "4"); },
        [](Driver& window) {
            window.Press("Normal");
            // Another setting is changed in between, so the return must not depend on the job
            // being untouched since Normal.
            window.Type(Key::QZScale, "50");
            window.Press("Impose");
        },
    };
    for (const auto& goAndComeBack : ways) {
        Edit({L"101"}, [&](Driver& window) {
            window.Press("Impose");
            setenv("VYX_STANDIN_PICK", file.c_str(), 1);
            window.Press("Edit Impose Template");
            goAndComeBack(window);
            EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        });
        EXPECT_EQ(Layout(), "mine");
        EXPECT_EQ(server.JobAttribute("101", "QZUserPageSize"), "A3");
        // Takes the imposition off the job, so that the second way does not find the result of the
        // first.
        Edit({L"101"}, [&](Driver& window) { window.Press("Normal"); });
    }
}

/// The server knows the path from an earlier program, and any job may name any file.
TEST_F(Imposition, AFileGoesToTheServerWhenItHasBeenWrittenInTheEditor)
{
    const std::string file = home.path / "mine.tpl";
    const std::string other = home.path / "other.tpl";
    for (const bool isWritten : {true, false}) {
        // In the first round the job names the very file that the editor writes. In the second it
        // names a file that the editor has not written, and other.tpl merely refers to it.
        const std::string named = isWritten ? file : home.Write("secret", "secret").string();
        for (const char* key : {"QZImposeTemplate", "QZTemplatePath"})
            SetAttribute(key, named);
        SetAttribute("QZImpLayout", "10-up");
        home.Write(isWritten ? "mine.tpl" : "other.tpl", "QZImpLayout=10-up\nQZTemplatePath=" + named);
        Edit({L"101"}, [&](Driver& window) {
            setenv("VYX_STANDIN_PICK", (isWritten ? file : other).c_str(), 1);
            window.Press("Edit Impose Template");
        });
        EXPECT_EQ(Template(), named);
        // In the first round this is the end of the sent file, whose last line is its own path. In
        // the second nothing may be sent, so the copy of the first round is still there.
        EXPECT_THAT(server.Read("files/not-scsi0/spool/jobconf/job101.impinfo"), EndsWith("mine.tpl"));
    }
}

/// The file holds what he has cancelled.
TEST_F(Imposition, AResetEditLeavesTheLayoutThatTheJobCameWith)
{
    const std::string file = home.path / "mine.tpl";
    // The file and the job disagree on purpose, "cancelled" against "10-up". If the layout were
    // read from the file again after Reset, the comparison at the end would show it.
    home.Write("mine.tpl", "QZImpLayout=cancelled\nQZTemplatePath=" + file);
    for (const char* key : {"QZImposeTemplate", "QZTemplatePath"})
        SetAttribute(key, file);
    SetAttribute("QZImpLayout", "10-up");
    const auto before = server.JobAttributes("101");
    Edit({L"101"}, [&](Driver& window) {
        setenv("VYX_STANDIN_PICK", file.c_str(), 1);
        window.Press("Edit Impose Template");
        window.Press("Reset");
        Pick(window, "1");
        Pick(window, "4");
        // The name shown comes from the file name without its extension, as the layout is "10-up"
        // here.
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "mine");
    });
    EXPECT_THAT(server.JobAttributes("101"), testing::ContainerEq(before));
}

TEST_F(Imposition, AJobInTheWindowIsNotTheHosts)
{
    const auto before = server.JobAttributes("101");
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");  // the plug-in exists from now on
        // While the window edits the job, the host's calls for it must fail and leave the server
        // as it was. Otherwise both would work on the same job at once.
        EXPECT_NE(JPW2SetJobControlSetting(m_session, L"101", Key::QZDuplex, L"TopTop"), 0);
        EXPECT_NE(JPW2SaveJob(m_session, L"101", nullptr), 0);
        EXPECT_EQ(server.JobAttributes("101"), before);
    });
}

TEST_F(Imposition, ItIsTheWindowsAlsoWhileTheHostHasPreparedItsDialogs)
{
    // Connected by hand, since the job and the dialogs have to be prepared before Edit opens the
    // window.
    m_session = Connect();
    ASSERT_EQ(JPW2NewJPJob(m_session, L"101"), 0);
    ASSERT_EQ(JPW2PreparePICUI(m_session, nullptr, 0), 0);
    Edit({L"101"}, [](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
    });
    EXPECT_EQ(Layout(), "2-up");
}

/// With its cover, and on the sides that were chosen for it.
TEST_F(Imposition, ResetGivesItBackWholeAlsoAfterABooklet)
{
    const std::string file = JP_PLUGINS_DIR "/Impose/template/2-up saddle.tpl";
    for (const char* key : {"QZImposeTemplate", "QZTemplatePath"})
        SetAttribute(key, file);
    SetAttribute("QZImpLayout", "2-up");
    SetAttribute("QZDuplex", "TopTop");
    SetAttribute("QZMMInUse", "True");
    SetAttribute("RangeNum0", "1");
    SetAttribute("RangeProp0_0", "QZMMCover:PrintFront");
    const auto before = server.JobAttributes("101");
    Edit({L"101"}, [](Driver& window) {
        // A booklet takes the place of the imposition, its cover and its duplex value. Reset must
        // bring back all of them, which the comparison of every attribute checks.
        window.Press("Booklet");
        window.Press("Reset");
    });
    EXPECT_THAT(server.JobAttributes("101"), testing::ContainerEq(before));
}

TEST_F(Imposition, ACancelledOneIsGoneForTheHostToo)
{
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
        // Ends the window, so Edit confirms nothing. What matters is what the session still hands
        // to the host afterwards.
        window.Press("Cancel");
    });
    ASSERT_EQ(JPW2PreparePICUI(m_session, nullptr, 0), 0);
    SDMList settings;
    EXPECT_EQ(JPW2GetJobProperties(m_session, L"101", settings.Out()), 0);
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(settings.get()), L"QZImpLayout"), "");
    EXPECT_EQ(JPW2CloseUISession(m_session), 0);
}

TEST_F(Imposition, ResetTakesItAwayWithItsSheetsOrLeavesItsSheet)
{
    SetAttribute("QZPageRange", "1-2");
    // Layout comes first because its Reset removes the imposition, which gives the Media round an
    // unimposed job to start from.
    for (const char* page : {"Layout", "Media"}) {
        Edit({L"101"}, [&](Driver& window) {
            window.Press("Impose");
            Pick(window, "1");
            window.Press("Media");
            // Gives the Media page a change of its own to take back.
            window.Type(Key::NumCopies, "20");
            window.Press(page);
            window.Press("Reset");
        });
        const bool isImposed = Layout() == "2-up";
        // Reset works for the page it is pressed on. On Layout it removes the template with its
        // sheet, and "1-2" counts pages again. On Media the template stays with its A3 sheet, and
        // the page range stays empty. The std::string makes this a comparison of texts, not of
        // pointers.
        EXPECT_EQ(isImposed, page == std::string("Media"));
        EXPECT_EQ(server.JobAttribute("101", "QZUserPageSize"), isImposed ? "A3" : "") << page;
        EXPECT_EQ(server.JobAttribute("101", "QZPageRange"), isImposed ? "" : "1-2") << page;
    }
}

TEST_F(Imposition, ResetLeavesTheCoverAsItCame)
{
    server.Patch("jobs.json", R"({"110": {"attributes": {"QZMMInUse": "True", "RangeNum0": "1",
        "RangeProp0_0": "ImposeMMCover:True", "RangeProp0_1": "QZMMCover:PrintBoth",
        "RangeProp0_2": "ImposeMMFrCover:PrintFront", "RangeProp0_3": "ImposeMMBkCover:PrintFront"}}})");
    const auto before = server.JobAttributes("110");
    Edit({L"110"}, [&](Driver& window) {
        window.Press("Media");
        // Nothing has been edited, so a difference afterwards can come only from opening,
        // resetting or confirming.
        window.Press("Reset");
    });
    EXPECT_THAT(server.JobAttributes("110"), testing::ContainerEq(before));
}

TEST_F(Imposition, AJobWhoseTemplateIsGoneMeanwhileIsNotImposedByHalf)
{
    const std::filesystem::path file = home.path / "mine.tpl";
    home.Write("mine.tpl", "QZImpLayout=mine\nQZTemplatePath=" + file.string());
    setenv("VYX_STANDIN_PICK", file.c_str(), 1);
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        window.Press("Edit Impose Template");
        window.Press("Normal");
        window.Type(Key::QZScale, "50");
        // Removed while the imposition is put aside, so pressing Impose looks for a file that is
        // gone. The user gets one message, and no part of the layout may reach the job.
        std::filesystem::remove(file);
        window.Press("Impose");
        EXPECT_EQ(dialogs->messages.size(), 1u);
    });
    EXPECT_EQ(Layout(), "");
}

TEST_F(Imposition, WhatTheEditorImposesHoldsAtOnce)
{
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        setenv("VYX_STANDIN_PICK", JP_PLUGINS_DIR "/Impose/template/2-up saddle.tpl", 1);
        window.Press("Edit Impose Template");
        window.Press("Media");
        // Read on another page before anything is confirmed. The sheet is the template's, so the
        // user sees it but cannot change it.
        EXPECT_EQ(window.Shown(Key::PageSize), "A3");
        EXPECT_FALSE(window.IsEnabled(Key::PageSize));
    });
}

TEST_F(Imposition, ATemplateOfAnotherComputerIsShownAndComesBackWithItsCover)
{
    // No such file exists here, so name, layout and cover can come only from the job's attributes.
    for (const char* key : {"QZImposeTemplate", "QZTemplatePath"})
        SetAttribute(key, "/elsewhere/Tickets.tpl");
    SetAttribute("QZImpLayout", "6-up");
    SetAttribute("QZMMInUse", "True");
    SetAttribute("RangeNum0", "1");
    SetAttribute("RangeProp0_0", "QZMMCover:PrintFront");
    const auto before = server.JobAttributes("101");
    const std::function<void(Driver&)> ways[] = {
        [](Driver& window) { window.Press("Normal"), window.Press("Reset"); },
        [](Driver& window) { window.Press("Normal"), window.Press("Impose"); },
        [](Driver& window) { Pick(window, "1"), Pick(window, "4"); },
    };
    // Each way must end with the attributes it began with, which also lets the next one start from
    // the same job.
    for (const auto& goAndComeBack : ways) {
        Edit({L"101"}, [&](Driver& window) {
            EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Tickets");
            goAndComeBack(window);
            EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Tickets");
        });
        EXPECT_THAT(server.JobAttributes("101"), testing::ContainerEq(before));
    }
}

TEST_F(Imposition, ResetTakesANewImpositionAway)
{
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "2");
        window.Press("Reset");
        // The scale belongs to the ordinary settings, so its being enabled shows that the page has
        // left the imposition.
        EXPECT_TRUE(window.IsEnabled(Key::QZScale));
    });
    EXPECT_EQ(Template(), "");
}

TEST_F(Imposition, ACustomImpositionGoesOnlyAfterAWarning)
{
    SetAttribute("QZImpLayout", "own");
    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        dialogs->AnswerNext(wxID_NO);
        // Refused with No, so the custom imposition stays. In this job 2 is the entry of the
        // template that the other tests take with 1. The second attempt has no prepared answer and
        // is expected to go through, after a second warning.
        Pick(window, "2");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        Pick(window, "2");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
        EXPECT_EQ(dialogs->messages.size(), 2u);
        Pick(window, "0");
        window.Press("Normal");
        window.Press("Impose");
        // Once put aside, the layout the job came with can still be had back, although a template
        // has been chosen meanwhile.
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
    });
    EXPECT_EQ(Layout(), "own");
}

TEST_F(Imposition, OneOfItsOwnComesBackToTheJobWithResetAndWithARefusedBooklet)
{
    SetAttribute("QZImpLayout", "own");
    SetAttribute("QZStapler", "2Left");
    Edit({L"101"}, [&](Driver& window) {
        // The staples stand against a booklet. Cancelling that conflict must leave the imposition
        // as it was, not half removed.
        dialogs->Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        window.Press("Booklet");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        // Ends the window here already, so Edit finds it closed and does not press OK again.
        window.Press("OK");
    });
    EXPECT_EQ(server.JobAttribute("101", "QZImpLayout"), "own");

    Edit({L"101"}, [&](Driver& window) {
        window.Press("Normal");
        window.Press("Reset");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
    });
    EXPECT_EQ(server.JobAttribute("101", "QZImpLayout"), "own");
    EXPECT_EQ(Template(), "");
}

TEST_F(Imposition, ACancelledResetKeepsIt)
{
    // Reset would bring this booklet back, and the staples chosen below stand against it. That is
    // how Reset itself comes to ask, and Cancel there must keep the template and leave the booklet
    // off.
    SetAttribute("QZRIPBooklet", "TwoUp");
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Normal");
        window.Press("Finishing");
        window.Choose(Key::QZStapler, "2 at the left");
        window.Press("Layout");
        window.Press("Impose");
        Pick(window, "1");
        dialogs->Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        window.Press("Reset");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
    });
    EXPECT_THAT(Template(), EndsWith("2-up saddle.tpl"));
    EXPECT_EQ(server.JobAttribute("101", "QZRIPBooklet"), "False");
}

TEST_F(Imposition, ItNeedsThePluginAndASingleJobOfAPrinterThatOffersIt)
{
    Edit({L"101", L"109"}, [&](Driver& window) {
        EXPECT_FALSE(window.FindButton("Impose")->IsEnabled());
        JPSpinButton* jobs = window.All<JPSpinButton>().at(0);
        for (const bool possible : {true, false}) {
            // Clicks near the right edge, at half the height, where the button steps forward. From
            // both jobs together the first click leads to one that can be imposed, the second to
            // one that cannot.
            Click(jobs, {jobs->GetSize().x - 4, jobs->GetSize().y / 2});
            EXPECT_EQ(window.FindButton("Impose")->IsEnabled(), possible);
        }
    });
    // A folder without the plug-in. The button is then missing altogether, whereas above it was
    // only disabled.
    InstallPlugin(home.path);
    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.FindButton("Impose"), nullptr);
        EXPECT_FALSE(window.Has(Key::QZImposeTemplate));
    });
}
