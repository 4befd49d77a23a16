/*
 * Tests the preset chooser, its manager and the user's preset file by working real windows on a
 * sample session. SetUp opens the session and puts the sample presets in place; RunDriver then
 * shows a main window, finds its chooser and hands control to the test. Dialogs are modal, so
 * whatever answers one has to be queued with dialogs.Expect before the step that opens it. Results
 * are read at three levels: the settings of the model, the text of the file, and what leaves for
 * the job after OK. Message boxes gather in a list that WasTold empties.
 */
#include "SourceDir.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/presets/JPDlgPresets.h"
#include "jp/jobproperties/specialview/presets/JPPresets.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/windows/SessionTest.h"

#include <fstream>
#include <thread>

#include <wx/filedlg.h>
#include <wx/textctrl.h>

using namespace ui_test;
using namespace std::chrono_literals;
using namespace std::string_literals;
namespace fs = std::filesystem;

namespace
{
constexpr char kDraft[] = "Draft on recycled paper";
constexpr char kReport[] = "Report with cover";

// Nothing is escaped here, so a caller has to write entities itself, as in "a&amp;b".
std::string Preset(const std::string& title, const std::string& key, const std::string& value)
{
    return "<Preset Title = \"" + title + "\"><Settings><Key Control=\"" + key + "\">\"" + value +
           "\"</Key></Settings></Preset>";
}

// The temporary stream closes at the end of the statement, so the text can be read back at once.
// Earlier content is replaced.
void WriteFile(const fs::path& path, const std::string& text)
{
    std::ofstream(path) << text;
}

// The texts keep the three spaces that indent a preset below its heading, whereas Shown() trims
// them.
Strings Entries(const CNComboBoxBase& chooser)
{
    Strings entries;
    for (int i = 0; i < chooser.GetCount(); ++i)
        entries.emplace_back(chooser.GetString(i));
    return entries;
}

class PresetsTest : public SessionTest
{
protected:
    /// The user has the presets of the samples.
    void SetUp() override
    {
        // The session comes first, because its resource manager knows the name of the preset file.
        // copy_file throws if the target exists already, so the user must not have presets before
        // this.
        OpenSession({"101"}, JP_SCOPE_DRIVER);
        file = platform::ToPath(Session().GetResourceManager().GetPresetsFileName());
        fs::copy_file(JP_SOURCE_DIR "/samples/user/presets.xml", file);
        fs::create_directories(sample.Local(""));
    }

    // Each run makes a new window, so the chooser is looked up again before the test's own steps.
    // Tests that have prepared jobs themselves pass an empty list.
    void RunDriver(const std::function<void(Driver&)>& use, const JobIds& jobs = {"101"},
                   JPUIScope scope = JP_SCOPE_DRIVER)
    {
        const auto findChooser = [&](Driver& window) {
            chooser = Driver(window.All<JPTopPanel>().at(0)).All<CNChoice>().at(0);
            use(window);
        };
        Run(MakeMainWindow, jobs, findChooser, scope);
    }

    /// Job 101, as if it had been set from this preset of the server.
    void AddJobFrom(const wchar_t* preset, const KeyValues& since = {})
    {
        // The settings in "since" go over those of the fetched job. The preset's type and name are
        // set last, so "since" cannot replace them.
        KeyValues job = sample.FetchJob("101");
        for (const KeyValue& setting : since)
            StrUtl::SetOrAppend(job, setting);
        StrUtl::SetOrAppend(job, {L"PresetType", L"SERVER"});
        StrUtl::SetOrAppend(job, {L"PresetName", preset});
        sample.AddJob(job);
    }

    void Pick(const wxString& entry)
    {
        // Commands stand in the list as they are, presets with three spaces before them. "Flyer"
        // is thus not found at first, and the second search for "   Flyer" finds it.
        const int command = chooser->FindString(entry);
        EXPECT_TRUE(chooser->Choose(command >= 0 ? command : chooser->FindString("   " + entry))) << entry;
    }
    // Trim(false) takes the indent off the left, so a picked "   Flyer" reads "Flyer". An empty
    // result means that no preset or default is shown.
    std::string Shown() const { return chooser->GetStringSelection().Trim(false).utf8_string(); }

    void ExpectName(const wxString& name)
    {
        // The handler runs after this method has returned, so it holds a copy of the name.
        dialogs.Expect([name](wxDialog& dialog) {
            TypeText(name);
            EXPECT_EQ(Driver(&dialog).LayoutFaults(), "");
            Driver(&dialog).SaveScreenshot("preset-name");
            PressKey(WXK_RETURN);
        });
    }
    void ExpectFile(const wxString& path)
    {
        // The toolkit announces a file dialog twice.
        dialogs.Expect([](wxDialog&) {});
        dialogs.Expect([path](wxDialog& dialog) {
            auto& files = dynamic_cast<wxFileDialog&>(dialog);
            files.SetPath(path);
            // The path may arrive in the dialog with a delay. Ending the dialog before it reads
            // back could hand over another path.
            EXPECT_TRUE(WaitFor([&] { return files.GetPath() == path; }));
            files.EndModal(wxID_OK);
        });
    }
    void Import(const Driver& manager, const fs::path& path)
    {
        ExpectFile(platform::ToText(path));
        manager.Press("Import All");
    }
    void Save(const wxString& name)
    {
        // Pick does not return before the name dialog has closed, so the name has to be queued
        // first.
        ExpectName(name);
        Pick("Save Preset...");
    }
    void Manage(const std::function<void(Driver&, JPDlgPresets&)>& use)
    {
        // The handler may refer to "use", as the dialog opens and closes within the Pick below.
        // Close is pressed after the steps of the test, so these must leave the manager open.
        dialogs.Expect([&](wxDialog& dialog) {
            Driver manager(&dialog);
            use(manager, dynamic_cast<JPDlgPresets&>(dialog));
            manager.Press("Close");
        });
        Pick("Manage Local Presets...");
    }

    std::string Stored(const String& preset, const String& key) const
    {
        // Asks the model and not the file. A preset or key that does not exist gives an empty
        // string, which the import cases use to tell that nothing was added.
        KeyValues settings;
        Model().GetJobTemplateSettings(preset, settings, TMPLT_LOCAL);
        return StrUtl::GetValue(settings, key).utf8_string();
    }
    bool FileHas(const std::string& title) const
    {
        // With the quotes around it, the title has to match whole: "Flyer" is not found in "Flyer
        // 2".
        return ReadFile(file).find('"' + title + '"') != std::string::npos;
    }
    bool WasTold(const wxString& text)
    {
        // Taking the messages out lets each call judge only what came since the last one. No
        // message or two of them fail as well as a wrong text, so an expected message has to be
        // collected before the next check.
        const auto messages = std::exchange(dialogs.messages, {});
        return messages.size() == 1 && messages[0].text.Contains(text);
    }

    // The user's preset file, known once SetUp has opened the session.
    fs::path file;
    // Set by RunDriver for the window it shows. It stays null in tests that call Run themselves,
    // so those cannot use Pick or Shown.
    CNChoice* chooser = nullptr;
};

// The form name belongs to the clear coat "Form", so a preset has to bring back both for the name
// to show again.
TEST_F(PresetsTest, ASettingComesBackWithTheOneThatOpensIt)
{
    RunDriver([&](Driver& window) {
        window.Press("Image");
        window.Choose(Key::QZClearCoat, "Form");
        window.Type(Key::QZClearCoatFormName, "F1");
        Save("Coated");
        Pick("Factory Default");
        // Joining the values checks two at once: "None" from the coat and nothing from the form
        // name.
        EXPECT_EQ(Setting(Key::QZClearCoat) + Setting(Key::QZClearCoatFormName), "None");
        Pick("Coated");
        EXPECT_EQ(window.Shown(Key::QZClearCoatFormName), "F1");
        window.Press("OK");
    });
    // "UseTessel" is what leaves for the coat, followed by "F1" for the form.
    EXPECT_EQ(Outgoing("QZClearCoat") + Outgoing("QZClearCoatFormName"), "UseTesselF1");
}

// Follows one preset through its whole life. It is built from the draft preset with another duplex
// value, so the last checks can tell that it carries both the draft's settings and the change.
TEST_F(PresetsTest, APresetIsSavedRenamedExportedDeletedImportedAndThereNextTime)
{
    // Has no ending on purpose: the export adds ".xml", and the import below asks for the name
    // with it.
    const String exported = platform::ToText(sample.Local("mine"));
    RunDriver([&](Driver& window) {
        Pick(kDraft);
        EXPECT_EQ(Shown(), kDraft);
        window.Press("Media");
        EXPECT_EQ(window.Shown(Key::QZMediaType), "Recycled");
        window.SaveScreenshot("presets-window");
        window.Press("Finishing");
        // One setting changed by hand is enough to empty the chooser, as the settings no longer
        // are those of the preset.
        window.Choose(Key::QZDuplex, window.Entries(Key::QZDuplex).at(0));
        EXPECT_EQ(Shown(), "");

        Save("Flyer");
        EXPECT_EQ(Shown(), "Flyer");
        Manage([&](Driver& manager, JPDlgPresets&) {
            // Both dialogs are queued just before the button that opens them; the handlers are
            // used up in that order.
            ExpectName("Leaflet");
            manager.Press("Rename");
            EXPECT_EQ(manager.LayoutFaults(), "");
            manager.SaveScreenshot("presets-manager");
            ExpectFile(exported);
            manager.Press("Export All");
        });
        // The chooser follows the new name without another pick.
        EXPECT_EQ(Shown(), "Leaflet");
        EXPECT_FALSE(FileHas("Flyer"));

        Manage([](Driver& manager, JPDlgPresets&) { manager.Press("Delete"); });
        // Also takes the question out of the list, which has to be empty at the end of the test.
        EXPECT_TRUE(WasTold("Are you sure"));
        EXPECT_EQ(Shown(), "");
        EXPECT_FALSE(FileHas("Leaflet"));

        // The exported file holds the sample presets too, and these still exist. "No" for all
        // duplicates keeps them and lets only the deleted "Leaflet" come in.
        Manage([&](Driver& manager, JPDlgPresets&) {
            ExpectFile(exported + L".xml");
            dialogs.Expect([](wxDialog& warning) {
                Driver(&warning).SaveScreenshot("presets-warning");
                Driver(&warning).Press("Apply to all duplicates");
                Driver(&warning).Press("No");
            });
            manager.Press("Import All");
        });
    });

    // A second window can know "Leaflet" only from what was written. The report preset is picked
    // in between so that its "TopTop" has to give way to the "False" saved in "Leaflet".
    RunDriver([&](Driver& window) {
        EXPECT_EQ(Shown(), "");
        Pick(kReport);
        EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");
        Pick("Leaflet");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZMediaType"), "Recycled");
    EXPECT_EQ(Outgoing("QZColorMode"), "Grayscale");
    EXPECT_EQ(Outgoing("QZStapler"), "1UpLeftS");
    EXPECT_EQ(Outgoing("QZDuplex"), "False");
    EXPECT_TRUE(dialogs.messages.empty());
}

// Or the driver would apply it again, over what the dialog has set.
TEST_F(PresetsTest, AChangeInADialogEndsThePreset)
{
    const auto use = [&](Driver& window) {
        Save("Book");
        window.Press("Layout");
        // The same angle is entered twice. Cancel has to leave the preset in the chooser, and only
        // OK may end it.
        const auto enterAngle = [&](const wxString& button) {
            dialogs.Expect([button](wxDialog& dialog) {
                Driver angles(&dialog);
                angles.Type(Key::QZBookHeadTrimAngle, "0.04");
                angles.Press(button);
            });
            window.Press("Trim Angles");
        };
        enterAngle("Cancel");
        EXPECT_EQ(Shown(), "Book");
        enterAngle("OK");
        EXPECT_EQ(Shown(), "");
    };
    RunDriver(use, {"106"});
}

TEST_F(PresetsTest, TheListHasThisDevicesPresetsUnderHeadingsAndKeysApplyNothingOnTheWay)
{
    // Three cases in one file: titles out of order, one preset of another device, and one with an
    // entity in its title.
    WriteFile(file, "<Presets>" + Preset("y", "*QZDuplex", "TopTop") + Preset("Other", "Device_Index", "1") +
                        Preset("a&amp;b", "*QZDuplex", "TopTop") + "</Presets>");
    RunDriver([&](Driver&) {
        EXPECT_EQ(Entries(*chooser), (Strings{"Save Preset...", "Manage Local Presets...", "Factory Default",
                                              "Default", "Server Presets", "   A5 booklet",
                                              "   Staff newsletter", "Local Presets", "   a&b", "   y"}));
        EXPECT_FALSE(chooser->IsSelectable(chooser->FindString("Local Presets")));
        Focus(chooser);
        // The key opens the list; it must not run a command or apply a preset while the user is
        // still moving through it.
        PressKey(WXK_DOWN);
        EXPECT_TRUE(chooser->GetOpenList());
        SaveScreenshot(chooser->GetOpenList(), "presets-list");
        PressKey(WXK_ESCAPE);

        // The name is taken, though by a preset that is not listed.
        Save("other");
        EXPECT_TRUE(WasTold("already exists"));
        EXPECT_EQ(Shown(), "other");
        // "other" has replaced "Other", so names are compared without regard to case. It keeps the
        // second place, since this list has the order of the file and not the sorted one of the
        // chooser.
        EXPECT_EQ(LocalPresets(Session(), {}).GetNamesOfAllDevices(), (Strings{"y", "other", "a&b"}));
    });
}

// Typing a note leaves the preset shown, while choosing a medium type ends it. Both scopes have to
// behave alike.
TEST_F(PresetsTest, OnlyASettingThatPresetsCoverEmptiesTheChooser)
{
    for (const JPUIScope scope : {JP_SCOPE_DRIVER, JP_SCOPE_EMBEDDED}) {
        const auto use = [&](Driver& window) {
            Pick("Staff newsletter");
            EXPECT_EQ(Setting(Key::QZOutputBin), "Tray2");
            window.Press("Job Info");
            window.Type(Key::Notes1, "mine");
            EXPECT_EQ(Shown(), "Staff newsletter");
            // Picking the command and then leaving the name dialog with Escape has to bring the
            // earlier preset back into the chooser.
            dialogs.Expect([](wxDialog&) { PressKey(WXK_ESCAPE); });
            Pick("Save Preset...");
            EXPECT_EQ(Shown(), "Staff newsletter");

            window.Press("Media");
            window.Choose(Key::QZMediaType, "Recycled");
            EXPECT_EQ(Shown(), "");
            KeyValues record;
            // The name must also be gone from the job's record, not just from the chooser.
            Model().RetrieveJobServerPreset(0, record);
            EXPECT_EQ(StrUtl::GetValue(record, L"PresetName"), "");
        };
        RunDriver(use, {"101"}, scope);
    }
}

// Uses Run instead of RunDriver, so the windows do not get the driver's scope and no chooser is
// looked up.
TEST_F(PresetsTest, AChangeByHandEndsTheServerPresetAlsoInAnApplication)
{
    const auto make = [&](const char* id, const wchar_t* preset) {
        KeyValues job = sample.FetchJob(id);
        StrUtl::SetOrAppend(job, {L"PresetType", L"SERVER"});
        StrUtl::SetOrAppend(job, {L"PresetName", preset});
        sample.AddJob(job);
    };
    // Also where the jobs have different ones.
    make("101", L"Staff newsletter");
    make("102", L"A5 booklet");
    const auto change = [](const wchar_t* key, const char* page) {
        // The returned function copies the two pointers. They point to constants and string
        // literals, which outlive it.
        return [=](Driver& window) {
            window.Press(page);
            // String makes this a comparison of the text and not of two pointers. A note is typed
            // into a field, whereas the stapler is chosen from a list.
            key == String(Key::Notes1) ? window.Type(key, "mine") : window.Choose(key, "Top left, slanted");
            window.Press("OK");
        };
    };
    Run(MakeMainWindow, {}, change(Key::Notes1, "Job Info"));
    EXPECT_EQ(Outgoing("PresetName", 0), "Staff newsletter") << "a note is the job's own";
    Run(MakeMainWindow, {}, change(Key::QZStapler, "Finishing"));
    // Name and type have to go together, and for both jobs, although each came with a preset of
    // its own.
    for (const int job : {0, 1})
        EXPECT_EQ(Outgoing("PresetName", job) + Outgoing("PresetType", job), "") << job;
}

TEST_F(PresetsTest, DefaultsTakeAPresetBack)
{
    RunDriver([&](Driver& window) {
        window.Press("Media");
        // The draft is picked again in each round; otherwise the second default would find nothing
        // left to take back.
        for (const char* defaults : {"Factory Default", "Default"}) {
            Pick(kDraft);
            Pick(defaults);
            EXPECT_EQ(Shown(), defaults);
            EXPECT_EQ(window.Shown(Key::QZMediaType), "Plain") << defaults;
            EXPECT_EQ(Setting(Key::QZStapler), "False") << defaults;
        }
    });
}

TEST_F(PresetsTest, AJobShowsItsServerPresetOrThatItIsGone)
{
    // The job brings only the name of the preset along. That "Tray2" is set shows that opening the
    // window has applied the preset's settings.
    AddJobFrom(L"Staff newsletter");
    RunDriver(
        [&](Driver&) {
            EXPECT_EQ(Shown(), "Staff newsletter");
            EXPECT_EQ(Setting(Key::QZOutputBin), "Tray2");
        },
        {});

    AddJobFrom(L"Gone");
    RunDriver(
        [&](Driver&) {
            // A preset that the server does not have is shown with a star before its name, and the
            // tooltip gives the reason.
            EXPECT_EQ(Shown(), "*Gone");
            EXPECT_TRUE(chooser->GetToolTipText().Contains("no longer available"));
            Pick(kDraft);
            EXPECT_EQ(Shown(), kDraft);
            // After another pick the starred name has left no entry at the top of the list, and
            // the tooltip is empty again.
            EXPECT_EQ(chooser->GetString(0), "Save Preset...");
            EXPECT_EQ(chooser->GetToolTipText(), "");
        },
        {});
}

// The preset is made to hold the same four keys as the job, with other values. Opening the window
// applies it but spares these keys, so the job keeps "2-3". A pick by the user applies the whole
// preset, and the range becomes "All".
TEST_F(PresetsTest, AppliedAgainAServerPresetLeavesWhatBelongsToTheJob)
{
    const KeyValues ofJob = {
        {L"QZPageRange", L"2-3"}, {L"QZRaster", L"Hold"}, {L"Notes1", L"mine"}, {L"num copies", L"7"}};
    // The raw strings include the quotation marks, as the sample files take their values as JSON
    // text.
    for (const KeyValue& setting : ofJob)
        sample.Set("resources.json",
                   "/preset/Staff newsletter/settings/jobsettings/set/" + setting.key.utf8_string(),
                   setting.key == L"QZPageRange" ? R"("All")" : R"("1")");
    AddJobFrom(L"Staff newsletter", ofJob);
    RunDriver([](Driver& window) { window.Press("OK"); }, {});
    EXPECT_EQ(Outgoing("QZOutputBin"), "Tray2");
    for (const KeyValue& setting : ofJob)
        EXPECT_EQ(Outgoing(setting.key), setting.value.utf8_string()) << setting.key.utf8_string();

    RunDriver(
        [&](Driver& window) {
            Pick("Staff newsletter");
            window.Press("OK");
        },
        {"101"});
    EXPECT_EQ(Outgoing("QZPageRange"), "All") << "picked by the user";
}

TEST_F(PresetsTest, ADamagedFileImportsNothingAndThatIsTold)
{
    const fs::path damaged = sample.Local("damaged.xml");
    const std::string whole = Preset("Whole", "*QZDuplex", "TopTop");
    const std::string before = ReadFile(file);
    RunDriver([&](Driver&) {
        Manage([&](Driver& manager, JPDlgPresets& dialog) {
            // Four ways to be unreadable: empty, binary, a wrong root element, and a well-formed
            // file whose only preset holds nothing known. The length of 10 keeps the two zero
            // bytes that would otherwise end the binary text.
            for (const std::string& text : {
                     std::string(),
                     std::string("\x89PNG\r\n\x1A\n\0\0", 10),
                     "<Settings>" + whole + "</Settings>",
                     "<Presets><Preset Title = \"Odd\"><Other/></Preset></Presets>"s,
                 }) {
                WriteFile(damaged, text);
                Import(manager, damaged);
                EXPECT_TRUE(WasTold("could not be read")) << text;
            }
            // Cut off anywhere.
            const std::string text = "<Presets>" + whole + Preset("Cut", "*QZDuplex", "False") + "</Presets>";
            // Runs from one character to one short of the whole text. Many of these pieces contain
            // "Whole" complete, yet nothing of them may be taken. Length 0 is covered by the empty
            // text above.
            for (size_t length = 1; length < text.size(); ++length) {
                WriteFile(damaged, text.substr(0, length));
                // Called directly, which spares a file dialog for each length.
                dialog.ImportPresets(platform::ToText(damaged));
                EXPECT_TRUE(WasTold("could not be read")) << text.substr(0, length);
            }
        });
        // Both the model and the file have to be as before, so an import must not add presets
        // while it is still reading.
        EXPECT_FALSE(Model().IsJobTemplate(L"Whole"));
        EXPECT_EQ(ReadFile(file), before);
    });
}

TEST_F(PresetsTest, WhatIsNotUnderstoodKeepsNoOtherPresetFromComingIn)
{
    const fs::path mixed = sample.Local("mixed.xml");
    // One preset with unknown content and one without a name stand before a good one. Unlike a
    // file that holds only an odd preset, this one counts as readable: "Whole" comes in, and the
    // message names "Odd".
    WriteFile(mixed, "<Presets><Preset Title = \"Odd\"><Other/></Preset>" +
                         Preset("", "*QZDuplex", "TopTop") + Preset("Whole", "*QZDuplex", "TopTop") +
                         "</Presets>");
    RunDriver([&](Driver&) {
        Manage([&](Driver& manager, JPDlgPresets&) { Import(manager, mixed); });
        EXPECT_TRUE(WasTold("Some presets could not be imported.\nOdd"));
        EXPECT_TRUE(Model().IsJobTemplate(L"Whole"));
        EXPECT_FALSE(Model().IsJobTemplate(L"Odd"));
    });
}

// The user enters "mine", and the ending is added after the file dialog has closed. That dialog
// cannot ask about "mine.xml", so the export has to.
TEST_F(PresetsTest, AnExportAsksBeforeItsEndingReplacesAFile)
{
    const fs::path existing = sample.Local("mine.xml");
    WriteFile(existing, "mine");
    // Or the file dialog would complete the name by itself.
    WriteFile(sample.Local("mine2.xml"), "");
    RunDriver([&](Driver&) {
        Manage([&](Driver& manager, JPDlgPresets&) {
            // "No" has to come first, because "Yes" replaces the text that the first round
            // compares with.
            for (const int answer : {wxID_NO, wxID_YES}) {
                ExpectFile(platform::ToText(sample.Local("mine")));
                dialogs.AnswerNext(answer);
                manager.Press("Export All");
                EXPECT_TRUE(WasTold("already exists"));
                // One line serves both rounds: the old text is still there exactly when the answer
                // was no.
                EXPECT_EQ(ReadFile(existing) == "mine", answer == wxID_NO);
            }
            // An ending in capitals counts as one. The export goes to this very name, without a
            // second ending and without a question.
            ExpectFile(platform::ToText(sample.Local("loud.XML")));
            manager.Press("Export All");
            EXPECT_EQ(ReadFile(sample.Local("loud.XML")), ReadFile(existing));
        });
    });
}

TEST_F(PresetsTest, AFailedExportOrSaveIsTold)
{
    RunDriver([&](Driver&) {
        Manage([&](Driver&, JPDlgPresets& dialog) {
            dialog.ExportPresets(platform::ToText(sample.Local("missing/out.xml")));
            EXPECT_TRUE(WasTold("could not be exported"));
        });

        // With the folder gone, there is no place left to write the preset file to.
        fs::remove_all(file.parent_path());
        Save("Flyer");
        EXPECT_TRUE(WasTold("could not be saved"));
    });
}

// A save works its own change into the file as it is at that moment and does not write back the
// list the window has loaded. Presets added elsewhere stay, and presets deleted elsewhere do not
// return.
TEST_F(PresetsTest, SavingLosesNeitherADamagedFileNorWhatAnotherWindowHasSaved)
{
    const std::string damaged =
        "<Presets>" + Preset("Whole", "*QZDuplex", "TopTop") + "<Preset Title = \"Cut\"><Se";
    WriteFile(file, damaged);
    RunDriver([&](Driver&) {
        // The window reads the file when it opens, so this message is there before the first step
        // and has to be collected before the next one.
        EXPECT_TRUE(WasTold("could not be read"));
        Save("First");
        // The first save after a failed read puts the old content aside, byte for byte, before it
        // writes a new file.
        EXPECT_EQ(ReadFile(file.string() + ".damaged"), damaged);

        WriteFile(file, "<Presets>" + Preset("First", "*QZDuplex", "TopTop") +
                            Preset("Elsewhere", "*QZDuplex", "TopTop") + "</Presets>");
        Save("Second");
        EXPECT_TRUE(FileHas("First") && FileHas("Elsewhere") && FileHas("Second"));

        // Plays a window that has deleted "First" and "Second". This one still has them loaded,
        // but may add only "Third".
        WriteFile(file, "<Presets>" + Preset("Elsewhere", "*QZDuplex", "TopTop") + "</Presets>");
        Save("Third");
        EXPECT_TRUE(FileHas("Elsewhere") && FileHas("Third"));
        EXPECT_FALSE(FileHas("First") || FileHas("Second")) << "another window has deleted them";
    });
}

TEST_F(PresetsTest, TwoWindowsThatSaveAtTheSameMomentWaitForEachOther)
{
    LocalPresets mine(Session(), platform::ToText(file));
    // Store alone does not reach the file; that takes Write, below.
    ASSERT_TRUE(mine.Store("Mine", {{Key::QZDuplex, L"TopTop"}}));
    // An optional, so that the thread can give the lock back before this scope ends.
    std::optional<platform::FolderLock> other(std::in_place, file.parent_path());
    std::thread window([&] {
        std::this_thread::sleep_for(100ms);
        // Written while the lock is still held, so the content is complete when Write gets its
        // turn.
        WriteFile(file, "<Presets>" + Preset("Elsewhere", "*QZDuplex", "TopTop") + "</Presets>");
        other.reset();
    });
    // Has to wait for the lock and then read the file again. Without the wait, the text of the
    // thread would replace "Mine"; without the reading, "Elsewhere" would be lost.
    EXPECT_TRUE(mine.Write());
    window.join();
    EXPECT_TRUE(FileHas("Elsewhere") && FileHas("Mine"));

    // This lock is held to the end of the test. Write has to succeed all the same, so a lock that
    // nobody gives back may delay a save but not block it for good.
    const platform::FolderLock ofStoppedProcess(file.parent_path());
    ASSERT_TRUE(mine.Store("Later", {{Key::QZDuplex, L"TopTop"}}));
    EXPECT_TRUE(mine.Write() && FileHas("Later"));
}

TEST_F(PresetsTest, WhatAnotherWindowSavesWhileTheManagerIsOpenIsKept)
{
    RunDriver([&](Driver&) {
        Manage([&](Driver& manager, JPDlgPresets&) {
            // The manager has its list already when the file changes. Delete has to remove only
            // the selected draft and keep both the new value of the report and the added preset.
            WriteFile(file, "<Presets>" + Preset(kDraft, "*QZDuplex", "TopTop") +
                                Preset(kReport, "*QZDuplex", "TopBottom") +
                                Preset("New", "*QZDuplex", "False") + "</Presets>");
            manager.Press("Delete");
        });
    });
    // Read through a new window, so the checks see what is in the file and not what the first
    // window had loaded.
    RunDriver([&](Driver&) {
        EXPECT_EQ(LocalPresets(Session(), {}).GetNames(), (Strings{kReport, "New"}));
        EXPECT_EQ(Stored(kReport, Key::QZDuplex), "TopBottom");
    });
}

class PresetsOfMedia : public PresetsTest, public testing::WithParamInterface<const char*>
{
protected:
    /// The parameter says whether the catalog has families.
    PresetsOfMedia() { sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", GetParam()); }

    // Puts the mixed media entries and the keys of the medium into one text. Comparing two of
    // these covers each value and the order of the entries at once.
    std::string Media()
    {
        KeyValues entries;
        Model().GetJobMixedMediaSettings(0, entries);
        std::string media;
        for (const KeyValue& entry : entries)
            media += (entry.key + L"=" + entry.value + L"\n").utf8_string();
        for (const wchar_t* key : {Key::QZMMInUse, Key::QZPCMID, Key::QZMediaType, Key::QZPrintSize})
            media += Setting(key) + "\n";
        return media;
    }
};
// Runs each test of the suite once per value. The inner quotation marks belong to the JSON text
// that is set.
INSTANTIATE_TEST_SUITE_P(Catalogs, PresetsOfMedia, testing::Values("\"no\"", "\"yes\""));

TEST_P(PresetsOfMedia, MixedMediaAndTheMediumTravelThroughAFileToAnotherJob)
{
    const fs::path exported = sample.Local("out.xml");
    std::string media;
    RunDriver(
        [&](Driver& window) {
            window.Press("Media");
            // With families, the entry names the medium alone and the size is a choice of its own.
            // Without them, the size is part of the entry.
            window.Choose(Key::QZPCMID, Model().IsPCFamilySupported() ? "Copy 80" : "Copy 80, A3");
            if (Model().IsPCFamilySupported()) window.Choose(Key::QZSizeName, "A3");
            // Taken after the choices and before saving, as this is the state that the other job
            // has to reach.
            media = Media();
            Save("Annual");
            Manage([&](Driver& manager, JPDlgPresets& dialog) {
                const wxString details = wxJoin(manager.All<CNText>().at(0)->m_arrLines, '\n');
                for (const char* text : {"Media: Copy 80", "Mixed Media: On", "Front Cover: 1\n",
                                         "Page Range: 17-24", "Tab Text: Accounts"})
                    EXPECT_TRUE(details.Contains(text)) << text;
                EXPECT_FALSE(details.Contains("36000")) << "a length, as the model holds it";
                dialog.ExportPresets(platform::ToText(exported));
            });
        },
        {"102"});

    // Without the user's file, the next window can get "Annual" only through the import, and no
    // duplicate can raise a question.
    fs::remove(file);
    RunDriver([&](Driver& window) {
        const std::string plain = Media();
        Save("Plain");
        Manage([&](Driver& manager, JPDlgPresets&) { Import(manager, exported); });
        // Going to "Plain" and back shows that a preset also clears mixed media it does not have,
        // and that picking it repeatedly adds nothing twice.
        Pick("Annual");
        EXPECT_EQ(Media(), media);
        EXPECT_EQ(Shown(), "Annual");
        Pick("Plain");
        EXPECT_EQ(Media(), plain);
        Pick("Annual");
        window.Press("OK");
    });
    // The joined text splits into "12" for the medium, "Accounts" for the tab and "5,17" for the
    // chapters.
    EXPECT_EQ(Outgoing("QZPCMID") + Outgoing("MM_A0_Text") + Outgoing("Chapters"), "12Accounts5,17");
    EXPECT_TRUE(dialogs.messages.empty());
}

TEST_F(PresetsTest, PresetsAndDefaultsSpareWhatIsLocked)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZDuplex": "TopBottom"}}})");
    sample.AddJobs({"101"});
    sample.GetServer().JPSetReadOnlyKeys(MakeSDMKeyList({"QZDuplex"}).get());
    RunDriver(
        [&](Driver&) {
            // The locked key keeps the job's "TopBottom" whichever entry is picked, and the
            // chooser shows that entry even though one setting was left out.
            for (const char* preset : {kDraft, "Staff newsletter", "Factory Default", "Default"}) {
                Pick(preset);
                EXPECT_EQ(Shown(), preset);
                EXPECT_EQ(Setting(Key::QZDuplex), "TopBottom") << preset;
            }
        },
        {});
}

// A locked medium type would contradict the catalog medium of the preset. The medium is then left
// out as a whole: its number stays "-1" and the type "Plain". A locked stapler has no bearing on
// it, so the medium comes in.
TEST_F(PresetsTest, AMediumOfTheCatalogComesWholeOrNotAtAll)
{
    RunDriver([&](Driver& window) {
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Coated gloss 170, A4");
        Save("Gloss");
    });
    for (const char* locked : {"QZMediaType", "QZStapler"}) {
        // The job is added anew for each round, so that the medium of an earlier round cannot pass
        // for a result.
        sample.AddJobs({"101"});
        sample.GetServer().JPSetReadOnlyKeys(MakeSDMKeyList({locked}).get());
        RunDriver([&](Driver&) { Pick("Gloss"); }, {});
        const bool isPlain = locked == "QZMediaType"s;
        EXPECT_EQ(Setting(Key::QZMediaType), isPlain ? "Plain" : "Gloss");
        EXPECT_EQ(Setting(Key::QZPCMID) == "-1", isPlain);
    }
}

TEST_F(PresetsTest, TheDetailsNameTheWatermarkThatWasSaved)
{
    RunDriver([&](Driver&) {
        for (const wchar_t* text : {L"DRAFT", L"SECRET"}) {
            QZWatermark* watermark = Model().GetNewWatermark();
            watermark->m_text = text;
            Model().AddWatermark(watermark);
        }
        Model().SetControlSetting(Key::QZ_WATERMARK, L"1");
        Save("Marked");
        // Deleting from the model after the save must not change the details, so they have to take
        // the text from the preset and not look its number up among the current watermarks.
        Model().DeleteWatermark(1);
        Manage([&](Driver& manager, JPDlgPresets&) {
            EXPECT_NE(manager.All<CNText>().at(0)->m_arrLines.Index("   Watermark: DRAFT"), wxNOT_FOUND);
        });
    });
}

TEST_F(PresetsTest, TheAnswerToADuplicateDecidesWhatIsImported)
{
    const fs::path imported = sample.Local("in.xml");
    WriteFile(imported, "<Presets>" + Preset(kDraft, "*QZDuplex", "False") +
                            Preset(kReport, "*QZDuplex", "False") + Preset("New", "*QZDuplex", "False") +
                            "</Presets>");
    // The order counts, as the imports build on each other. Cancel has to show that "New" is not
    // there, "No" adds it but keeps "TopTop", and "Yes" then replaces the existing presets.
    const struct {
        const char* answer;
        const char* existing;
        const char* added;
    } cases[] = {
        {"Cancel", "TopTop", ""},
        {"No", "TopTop", "False"},
        {"Yes", "False", "False"},
    };
    RunDriver([&](Driver&) {
        Manage([&](Driver&, JPDlgPresets& dialog) {
            for (const auto& each : cases) {
                // One handler per import is enough, because the box for all duplicates is ticked.
                // In the last round "New" has become a duplicate too, and still there may be only
                // one warning.
                dialogs.Expect([&](wxDialog& warning) {
                    Driver(&warning).Press("Apply to all duplicates");
                    Driver(&warning).Press(each.answer);
                });
                dialog.ImportPresets(platform::ToText(imported));
                EXPECT_EQ(Stored(kDraft, Key::QZDuplex), each.existing) << each.answer;
                EXPECT_EQ(Stored(kReport, Key::QZDuplex), each.existing) << each.answer;
                EXPECT_EQ(Stored("New", Key::QZDuplex), each.added) << each.answer;
            }
        });
    });
}

TEST_F(PresetsTest, TheDetailsSayInTheUsersWordsWhatAPresetHolds)
{
    RunDriver([&](Driver&) {
        Pick(kReport);
        // The model holds 7200 units to an inch, so 1800 has to read 0.25 in the details.
        Model().SetControlsSettings(
            {KeyValue(Key::QZImageFlag, L"True"), KeyValue(Key::QZImageUnit, L"Inches"),
             KeyValue(Key::QZImageFrontX, L"1800")},
            false, false);
        Save("Shifted");
        Manage([&](Driver& manager, JPDlgPresets&) {
            const wxString details = wxJoin(manager.All<CNText>().at(0)->m_arrLines, '\n');
            for (const char* text : {"Preset Name: Shifted", "Media Settings:", "Mixed Media Settings:",
                                     ": 2 at the left", ": 0.25\n"})
                EXPECT_TRUE(details.Contains(text)) << text << " in\n" << details.utf8_string();
            // What must not show through: internal keys, starred values, the number that means no
            // catalog medium, and a line without a value.
            for (const char* raw : {"QZ", ": *", "catalog: -1", "custom_size", "Chapters: \n"})
                EXPECT_FALSE(details.Contains(raw)) << raw << " in\n" << details.utf8_string();
        });
    });
    // The word order depends on the language, and a language code in capitals works too.
    EXPECT_EQ(PresetSummary::GetHeading("Media", "fr").text, "Settings Media:");
    EXPECT_EQ(PresetSummary::GetHeading("Media", "SV").text, "Settings: Media");
    EXPECT_EQ(PresetSummary::GetSettingString("Name:", "x").text, "   Name: x");
}

TEST_F(PresetsTest, ANameHasLettersOfAnyScriptAndIsNoEntryOfTheChooser)
{
    // Letters with marks, also as separate combining characters, and Japanese script pass, as do
    // digits, underscore and hyphen.
    EXPECT_TRUE(DlgPresetName::ValidatePresetName(L"Gr\u00FC\u00DFe_2-e\u0301\u30DA\u30FC\u30B8\u8868"));
    for (const wchar_t* name : {L"a b", L"a.b", L"a/b", L"a\\b", L"\u20AC", L"a{"})
        EXPECT_FALSE(DlgPresetName::ValidatePresetName(name)) << wxString(name);

    RunDriver([&](Driver&) {
        dialogs.Expect([&](wxDialog& dialog) {
            const Driver naming(&dialog);
            EXPECT_FALSE(naming.FindButton("Save")->IsEnabled());
            // The blank and the full stop do not get into the field, which leaves "deFAULT". It is
            // refused because it matches the entry "Default" when case is ignored.
            TypeText("de FAULT.");
            naming.Press("Save");
            EXPECT_TRUE(WasTold("Invalid preset name \"(deFAULT)\"!"));
            wxTextCtrl* field = naming.All<wxTextCtrl>().at(0);
            field->SetValue(wxString('x', 70));
            // Of 70 characters, 64 remain, also when the text is set at once and not typed.
            EXPECT_EQ(field->GetValue().length(), 64u);
            naming.Press("Cancel");
        });
        Pick("Save Preset...");
    });
}

// No main window offers that, so the chooser stands alone.
TEST_F(PresetsTest, AnAdministratorSavesAPresetOnTheServerUnderANewName)
{
    // Replaces the session of SetUp by one with the application's scope.
    OpenSession({"101"}, JP_SCOPE_APPLICATION);
    // Has to live to the end of the test, since the chooser it makes is used until then.
    JPPresets presets(Session(), platform::ToText(file), true);
    chooser = static_cast<CNChoice*>(Add(presets.CreateUI(Window(), 250)));
    presets.InitPresetsUI();
    ShowWindow();
    dialogs.Expect([&](wxDialog& dialog) {
        const Driver naming(&dialog);
        TypeText("custom");
        naming.Press("Server Presets");
        naming.SaveScreenshot("preset-kinds");
        naming.Press("Save");
        // The refusal leaves the dialog open, so another name can be entered in the same one.
        EXPECT_TRUE(WasTold("Invalid preset name"));
        naming.All<wxTextCtrl>().at(0)->SetValue("Shared");
        naming.Press("Save");
    });
    Pick("Save Preset...");
    EXPECT_TRUE(dialogs.messages.empty());
    EXPECT_EQ(Shown(), "Shared");
    EXPECT_TRUE(sample.Get("resources.json", "/preset/Shared"));

    // "shared" differs from the stored "Shared" only in case and is refused. The dialog stays open
    // after that and has to be closed by hand.
    dialogs.Expect([&](wxDialog& dialog) {
        TypeText("shared");
        Driver(&dialog).Press("Server Presets");
        Driver(&dialog).Press("Save");
        EXPECT_TRUE(WasTold("already in use"));
        dialog.Close();
    });
    Pick("Save Preset...");
}

TEST_F(PresetsTest, TheManagerFitsGermanTexts)
{
    // The language has to be set before the window makes its texts.
    UseLanguage(wxLANGUAGE_GERMAN);
    RunDriver([&](Driver&) {
        // Manage() looks for the English entry and button, so this test queues the dialog itself
        // and leaves it with Escape.
        dialogs.Expect([&](wxDialog& dialog) {
            EXPECT_EQ(Driver(&dialog).LayoutFaults(), "");
            Driver(&dialog).SaveScreenshot("presets-manager-de");
            // Importing the user's own file makes its presets duplicates, which brings up the
            // warning. Its handler has to be queued before that import.
            dialogs.Expect([](wxDialog& warning) {
                EXPECT_EQ(Driver(&warning).LayoutFaults(), "");
                Driver(&warning).SaveScreenshot("presets-warning-de");
                PressKey(WXK_ESCAPE);
            });
            dynamic_cast<JPDlgPresets&>(dialog).ImportPresets(platform::ToText(file));
            PressKey(WXK_ESCAPE);
        });
        // Takes the text of the entry from the code of the list, so it is found in any language.
        Pick(PresetRow{PresetRow::kManage}.GetText());
    });
}
}  // namespace

TEST_F(PresetsTest, MixedMediaComeBackWithTheirPreset)
{
    RunDriver([&](Driver& window) {
        MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
        EntryData large;
        large.range = "2-3";
        large.properties = {{L"*QZPrintSize", L"A3"}};
        // The entry is written through the editor of the session, without its window; the
        // following Save has to pick it up from there.
        ASSERT_TRUE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {large}));
        Save("Large");
        EXPECT_EQ(Shown(), "Large");
        EXPECT_THAT(Entries(*chooser), testing::Contains("   Large"));
        // Index 0 is the sole entry, so mixed media go off. The settings then differ from the
        // preset, which empties the chooser but leaves "Large" in the list.
        editor.DeleteEntries({0});
        EXPECT_EQ(Setting(Key::QZMMInUse), "False");
        EXPECT_THAT(Entries(*chooser), testing::Contains("   Large"));
        EXPECT_EQ(Shown(), "");
        Pick("Large");
        EXPECT_EQ(Setting(Key::QZMMInUse), "True");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("RangeNum0"), "2-3");
}

TEST_F(PresetsTest, TheTabsOfADocumentStayAlsoForWhoChoosesBackAfterwards)
{
    // Saved under another job than the one it is applied to, in a window of its own.
    RunDriver([&](Driver&) { Save("Letterhead"); }, {"104"});
    const auto use = [&](Driver& window) {
        const auto type = [&](const wxString& password) {
            window.Type(Key::QZUserPassword, password);
            // Leaving the field with Tab completes the entry before the next step.
            PressKey(WXK_TAB);
        };
        window.Press("Workflow");
        type("10");
        // The preset comes between two entries of "10", with "6" as a detour. Returning to "10"
        // has to turn mixed media on again, although the preset was applied in the meantime.
        Pick("Letterhead");
        type("6");
        type("10");
        EXPECT_EQ(Setting(Key::QZMMInUse), "True");
    };
    RunDriver(use, {"108"});
}
