// The mappings of a job, made in the real window and read back as a host does.
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/panels/summary/JPUIPopup.h"
#include "jp/jobproperties/mappings/KeyedChoice.h"
#include "jp/jobproperties/mappings/variabledata/RecordLayout.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/windows/SessionTest.h"

#include <wx/bmpbuttn.h>
#include <wx/dialog.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
// The fixture patches job 101 to PostScript before each test. A test may patch the job further
// with Give, but has to do so before the job is opened by Run or AddJobs.
class Mappings : public SessionTest
{
protected:
    /// Only such a job asks for media and trays of its own.
    Mappings() { Give("101", R"("pdl": "postscript")"); }

    // Takes the bare members of a JSON object, without the outer braces. Later calls add to
    // earlier ones: most tests leave out "pdl" and still rely on the value from the constructor,
    // while one replaces it with "pdf".
    void Give(const std::string& job, const std::string& attributes)
    {
        sample.Patch("jobs.json", "{\"" + job + "\": {\"attributes\": {" + attributes + "}}}");
    }
    /// Presses the control's button, and works the dialog once it can be accepted.
    void InDialog(const Driver& window, const String& key, const std::function<void(Driver&)>& use)
    {
        // The handler has to be registered before the press below, because that press opens the
        // dialog. It holds the callback by reference, so it must have run before this method
        // returns.
        dialogs.Expect([&use](wxDialog& shown) {
            // A dialog can appear with OK still disabled while the server is counting pages.
            // Working it earlier would test a half-filled dialog.
            EXPECT_TRUE(WaitFor([&] { return shown.FindWindow(wxID_OK)->IsEnabled(); }));
            Driver dialog(&shown);
            use(dialog);
        });
        // The label is read from the button itself, so this also works in a translated window.
        // Anything from the first dot on is cut off; a label without a dot is passed whole.
        window.Within(key).Press(window.Find(key)->GetButton()->GetLabel().BeforeFirst('.'));
    }
};

/// In the n-th drop-down of the dialog.
void Pick(const Driver& dialog, size_t n, const wxString& entry)
{
    // Drop-downs are counted through the whole dialog, not per row. In a dialog with three per
    // row, the second one of row 2 is 3 * 2 + 1 = 7. An index past the end throws and so fails the
    // test.
    KeyedChoice* choice = dialog.All<KeyedChoice>().at(n);
    // The control is told that it drops down before its entries are searched, as it would be when
    // a user opens it. Whatever it does on opening is then done by the time FindString runs.
    SendCommand(choice, wxEVT_COMMAND_CNTEXTARROW_DROPDOWN);
    EXPECT_TRUE(choice->Choose(choice->FindString(entry))) << entry;
}

// In the dialog of the variable pages, field 0 holds the variable pages per record and field 1 the
// total pages in the record. Selecting everything first makes the typed text replace the old
// count. An empty text has nothing to type, so the selection is deleted with the backspace key
// instead.
void TypeCount(const Driver& dialog, size_t n, const wxString& text)
{
    wxTextCtrl* field = dialog.All<wxTextCtrl>().at(n);
    Focus(field);
    field->SelectAll();
    text.empty() ? PressKey(WXK_BACK) : TypeText(text);
}

// Tells about the button beside the setting, which opens the dialog. That is a separate state from
// IsEnabled, which tells about the setting's own control.
bool CanOpen(const Driver& window, const String& key)
{
    return window.Find(key)->GetButton()->IsEnabled();
}
}  // namespace

// Stored counts and maps may contradict each other. Where both maps are usable and equally long,
// they win: a total of 9 with three entries in each map becomes 3. Where they are not, the record
// is laid out anew: 2 variable pages of 5 give "1 2 0 0 0 ", and the master's pages repeat as "1 2
// 1 2 1 " because the master is said to have 2.
TEST(RecordLayout, StoredCountsAreHeldAgainstTheMaps)
{
    const struct {
        const char *variable, *total, *variableMap, *masterMap, *expected;
    } cases[] = {
        {"2", "3", "1 0 2 ", "1 7 1 ", "True|2|3|1 0 2 |1 7 1 |"},
        {"1", "9", "1 0 2 ", "1 2 1 ", "True|2|3|1 0 2 |1 2 1 |"},
        {"2", "5", "1 0 2 ", "1 ", "True|2|5|1 2 0 0 0 |1 2 1 2 1 |"},
        {"0", "3", "1 0 2 ", "1 2 1 ", "True|1|1|1 |1 |"},
        {"2", "-4", "0 0 ", "1 1 ", "True|2|2|1 2 |1 2 |"},
    };
    // A master page beyond the master's own pages is kept, as the 7 in the first row shows. A
    // variable count of 0 gives the smallest record, one page on one page, and a total of -4 is
    // raised to the 2 variable pages.
    for (const auto& row : cases) {
        const KeyValues stored = {{Key::QZEnhancedTJ, "True"},
                                  {Key::QZEnTJVarPagesPerRecord, row.variable},
                                  {Key::QZEnTJTotalPagesInRecord, row.total},
                                  {Key::QZEnTJVariablePageMap, row.variableMap},
                                  {Key::QZEnTJMasterPageMap, row.masterMap}};
        // The values are joined in the order in which ToSettings returns them, so that order is
        // part of what is compared: switch, variable pages, total, variable map, master map.
        std::string values;
        for (const KeyValue& setting : RecordLayout::FromSettings(stored, 2).ToSettings())
            values += setting.value.utf8_string() + "|";
        EXPECT_EQ(values, row.expected);
    }
}

TEST_F(Mappings, VariablePagesGoOntoTheMastersPages)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Variable Data");
        // The mapping depends on a master. Without one its switch is disabled; with one the switch
        // is free, but the button stays closed until the switch is on.
        EXPECT_FALSE(window.IsEnabled(Key::QZEnhancedTJ));
        window.Choose(Key::QZUseMaster, window.Entries(Key::QZUseMaster).at(1));
        EXPECT_FALSE(CanOpen(window, Key::QZEnhancedTJ));
        window.Toggle(Key::QZEnhancedTJ);
        window.SaveScreenshot("variable data");
        InDialog(window, Key::QZEnhancedTJ, [&](Driver& dialog) {
            EXPECT_TRUE(dialog.ShowsText("(Total Pages: 1)"));
            // Raising the total from 1 to 2 leaves one page of the record without variable data.
            // "Continue" takes over the new count, and only then are there two pages to move
            // between.
            TypeCount(dialog, 1, "2");
            dialog.Press("Continue");
            EXPECT_FALSE(dialog.FindButton("Down")->IsEnabled());
            dialog.Press("Up");
            // Moving the page changes which buttons can be used. The focus has to go on to "Down",
            // so that someone at the keyboard can move the page back at once.
            EXPECT_EQ(wxWindow::FindFocus(), dialog.FindButton("Down"));
            EXPECT_EQ(dialog.LayoutFaults(), "");
            dialog.SaveScreenshot("record");
            dialog.Press("OK");
        });
        // The second visit proves that the accepted record was kept: two drop-downs, one for each
        // page of the record. "Default" shrinks it to one, but "Cancel" drops that change, which
        // is why two pages are still sent at the end.
        InDialog(window, Key::QZEnhancedTJ, [&](Driver& dialog) {
            EXPECT_EQ(dialog.All<KeyedChoice>().size(), 2u);
            dialog.Press("Default");
            EXPECT_EQ(dialog.All<KeyedChoice>().size(), 1u);
            dialog.Press("Cancel");
        });
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZUseMaster") + Outgoing("QZEnhancedTJ"), "formU1True");
    // The one variable page was moved off the first place, so the map reads 0 for the page without
    // variable data and then 1.
    EXPECT_EQ(Outgoing("QZEnTJVariablePageMap"), "0 1 ");
    EXPECT_EQ(Outgoing("QZEnTJTotalPagesInRecord"), "2");
}

TEST_F(Mappings, OfVariablePagesOpensBeforeTheServerHasCountedThem)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Variable Data");
        window.Choose(Key::QZUseMaster, window.Entries(Key::QZUseMaster).at(1));
        window.Toggle(Key::QZEnhancedTJ);
        // The delay starts only here, so that opening the window and choosing the master are still
        // answered normally.
        sample.Delay("JOBM_*", -1);
        const auto start = std::chrono::steady_clock::now();
        // InDialog can't be used here, since it waits for OK to be enabled and this test needs the
        // dialog while OK is still disabled.
        dialogs.Expect([](wxDialog& shown) {
            EXPECT_FALSE(shown.FindWindow(wxID_OK)->IsEnabled());
            Driver(&shown).Press("Cancel");
        });
        window.Within(Key::QZEnhancedTJ).Press("Define Mapping");
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20))
            << "far below the time-out";
    });
}

TEST_F(Mappings, CountsAreCheckedAndAnotherMasterEndsTheMapping)
{
    Give("101", R"("QZUseMaster": "formU1", "QZEnhancedTJ": "True", "QZEnTJVarPagesPerRecord": "1",
        "QZEnTJTotalPagesInRecord": "1", "QZEnTJVariablePageMap": "1 ", "QZEnTJMasterPageMap": "7 ")");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Variable Data");
        InDialog(window, Key::QZEnhancedTJ, [&](Driver& dialog) {
            // The stored map names master page 7, and the dialog has to show it rather than
            // replace it by another page.
            EXPECT_EQ(dialog.All<KeyedChoice>().at(0)->GetStringSelection(), "Master Page 7");
            // Clears the earlier messages, so exactly one new message must come from this press of
            // OK. The dialog has to stay open afterwards, because the next step goes on in it. A
            // failed ASSERT leaves only this lambda, not the whole test.
            const auto answers = [&](const char* message) {
                dialogs.messages.clear();
                dialog.Press("OK");
                ASSERT_EQ(dialogs.messages.size(), 1u) << message;
                EXPECT_TRUE(dialogs.messages[0].text.StartsWith(message)) << dialogs.messages[0].text;
            };
            TypeCount(dialog, 0, "");
            answers("Minimum expected");
            // Four variable pages don't fit into a record of three, so the counts are refused.
            // With a total of 12 they fit.
            TypeCount(dialog, 0, "4");
            TypeCount(dialog, 1, "3");
            answers("Number of variable pages");
            TypeCount(dialog, 1, "12");
            // The counts are valid now, but the rows still show the old record. The first OK
            // therefore only lays out the 12 rows and says so; it takes a second OK to accept
            // them.
            answers("The Settings have been changed");
            EXPECT_EQ(dialog.All<KeyedChoice>().size(), 12u);
            dialog.SaveScreenshot("long record");
            dialog.Press("OK");
        });
        // Without a master there is nothing to map onto. The switch goes off by itself, and the
        // job is sent with an empty map even though a record of 12 pages was just accepted.
        window.Choose(Key::QZUseMaster, "None");
        EXPECT_FALSE(window.IsChecked(Key::QZEnhancedTJ));
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZEnhancedTJ"), "False");
    EXPECT_EQ(Outgoing("QZEnTJVariablePageMap"), "");
}

TEST_F(Mappings, MediaOfTheDocumentGoOntoTheCatalog)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        window.Toggle(Key::QZUseSPDMediaMapping);
        InDialog(window, Key::QZUseSPDMediaMapping, [&](Driver& dialog) {
            for (int row = 0; row < 3; ++row)
                dialog.Press("Add");
            // Each row has three drop-downs: type, colour and medium of the catalog. Rows 1 and 2
            // fill the indexes 3 to 8 and ask for the same type and colour on different media. Row
            // 0 stays as it was added.
            for (const size_t row : {1, 2}) {
                Pick(dialog, 3 * row, "Plain");
                Pick(dialog, 3 * row + 1, "White");
                Pick(dialog, 3 * row + 2, row == 1 ? "Copy 80, A4" : "Copy 80, A3");
            }
            // Faults are not shown while the rows are being filled in, only once OK is pressed.
            EXPECT_FALSE(dialog.ShowsText("Illegal fields"));
            dialog.Press("OK");
            EXPECT_TRUE(dialog.ShowsText("Illegal fields"));
            std::string red;
            for (const KeyedChoice* choice : dialog.All<KeyedChoice>())
                red += choice->GetForegroundColour() == *wxRED ? 'x' : '.';
            // One letter stands for each drop-down, three to a row. Row 0 is red in type and
            // colour, which were never chosen. Row 1 is in order. Row 2 is red in the same two
            // places because it repeats the "Plain", "White" of row 1.
            EXPECT_EQ(red, "xx....xx.");
            EXPECT_EQ(dialog.LayoutFaults(), "");
            dialog.SaveScreenshot("media mapping");

            // This takes away the unfilled row 0, so the former row 2 now begins at index 3.
            // Setting its type to "Ignore" ends the repetition, and OK can close the dialog.
            dialog.Press("Remove");
            Pick(dialog, 3, "Ignore");
            dialog.Press("OK");
        });
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZUseSPDMediaMapping"), "True");
    EXPECT_EQ(Outgoing("QZSPD_MediaType_00") + Outgoing("QZSPD_MediaColor_00") + Outgoing("QZSPD_PCMID_00"),
              "PlainWhite11");
    // The rows are numbered anew from 00 after the removal. Nothing is sent for 02, so the text
    // ends with the 12 of row 01.
    EXPECT_EQ(Outgoing("QZSPD_MediaType_01") + Outgoing("QZSPD_PCMID_01") + Outgoing("QZSPD_PCMID_02"),
              "Ignore12");
    // The mapping must not touch the medium chosen for the job itself.
    EXPECT_EQ(Outgoing("QZPCMID"), "");
}

TEST_F(Mappings, AFullListKeepsWhatIsNotOffered)
{
    std::string attributes = R"("QZUseSPDMediaMapping": "True")";
    // The row numbers have two digits, so 00 to 99 are all that fit. With 100 rows the list is
    // full and "Add" has to be disabled.
    for (int row = 0; row < 100; ++row)
        attributes += wxString::Format(R"(, "QZSPD_MediaType_%02d": "Cork %d", "QZSPD_MediaColor_%02d": "Red",
                                            "QZSPD_PCMID_%02d": "%d")",
                                       row, row, row, row, 900 + row)
                          .utf8_string();
    Give("101", attributes);
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        InDialog(window, Key::QZUseSPDMediaMapping, [&](Driver& dialog) {
            EXPECT_FALSE(dialog.FindButton("Add")->IsEnabled());
            // Medium 900 comes from the job alone, yet the list has to offer it, so that choosing
            // it again changes nothing.
            Pick(dialog, 2, "900");
            dialog.Press("OK");
        });
        window.Press("OK");
    });
    // The last row has the type "Cork 99" and the medium 900 + 99 = 999, which joined to the 900
    // of row 00 gives "900Cork 99999".
    EXPECT_EQ(Outgoing("QZSPD_PCMID_00") + Outgoing("QZSPD_MediaType_99") + Outgoing("QZSPD_PCMID_99"),
              "900Cork 99999");
}

TEST_F(Mappings, TraysOfTheDocumentTakeThePlaceOfTheBin)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Finishing");
        // While the document's trays are mapped, the bin of the job has no say and is disabled.
        // Switching back frees it, and the third toggle leaves the mapping on for the dialogs
        // below.
        window.Toggle(Key::QZUseSPDOutputMapping);
        EXPECT_FALSE(window.IsEnabled(Key::QZOutputBin));
        window.Toggle(Key::QZUseSPDOutputMapping);
        EXPECT_TRUE(window.IsEnabled(Key::QZOutputBin));
        window.Toggle(Key::QZUseSPDOutputMapping);
        window.SaveScreenshot("finishing");
        // The first pass changes row 2 and accepts, the second changes row 0 and cancels. In both
        // passes row 2 shows "Stacker", so the second also proves that the accepted choice was
        // kept.
        for (const char* button : {"OK", "Cancel"}) {
            InDialog(window, Key::QZUseSPDOutputMapping, [&](Driver& dialog) {
                Pick(dialog, button[0] == 'O' ? 2 : 0, "Stacker");
                EXPECT_EQ(dialog.All<KeyedChoice>().at(2)->GetStringSelection(), "Stacker");
                EXPECT_EQ(dialog.LayoutFaults(), "");
                dialog.SaveScreenshot("bin mapping");
                dialog.Press(button);
            });
        }
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZSPD_TraySwitch_02") + Outgoing("QZSPD_OutputBin_02"), "Tray3Tray2");
    // The cancelled choice for row 0 must not be sent. The row itself still is, with the bin that
    // it had before.
    EXPECT_NE(Outgoing("QZSPD_OutputBin_00"), "Tray2");
    EXPECT_NE(Outgoing("QZSPD_OutputBin_00"), "");
}

TEST_F(Mappings, HoldNothingInADocumentThatAsksForNothing)
{
    // The stored switches are on, but a PDF job has no use for them. They must neither be offered
    // nor hold back the settings they would otherwise replace, such as the output bin.
    Give("101", R"("pdl": "pdf", "QZUseSPDMediaMapping": "True", "QZUseSPDOutputMapping": "True")");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Finishing");
        EXPECT_FALSE(window.IsEnabled(Key::QZUseSPDOutputMapping));
        EXPECT_TRUE(window.IsEnabled(Key::QZOutputBin));
        window.Press("Media");
        EXPECT_TRUE(window.FindButton("Define Cover")->IsEnabled());
        window.Press("Cancel");
    });
}

TEST_F(Mappings, HoldTheBinAlsoWhereTheHostKeepsThemClosed)
{
    Give("101", R"("QZUseSPDOutputMapping": "True")");
    sample.AddJobs({"101"});
    // The key has to be read-only before the window opens. The job is therefore added by hand, and
    // Run gets an empty list of jobs. The mapping stays in force although its switch is closed, so
    // the bin stays closed too.
    sample.GetServer().JPSetReadOnlyKeys(MakeSDMKeyList({"QZUseSPDOutputMapping"}).get(), 0);
    Run(MakeMainWindow, {}, [](Driver& window) {
        window.Press("Finishing");
        EXPECT_FALSE(window.IsEnabled(Key::QZUseSPDOutputMapping));
        EXPECT_FALSE(window.IsEnabled(Key::QZOutputBin));
    });
}

TEST_F(Mappings, SeveralJobsHaveNoDialog)
{
    // Both jobs have to be PostScript, or the switch itself might be refused. It can be set for
    // both together, whereas the dialog stays closed for more than one job.
    Give("102", R"("pdl": "postscript")");
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Media");
        window.Toggle(Key::QZUseSPDMediaMapping);
        EXPECT_EQ(Setting(Key::QZUseSPDMediaMapping), "True");
        EXPECT_FALSE(CanOpen(window, Key::QZUseSPDMediaMapping));
    });
}

TEST_F(Mappings, ABinThatThePrinterLacksStaysInTheMapping)
{
    Give("101",
         R"("QZUseSPDOutputMapping": "True", "QZSPD_TraySwitch_00": "Tray1", "QZSPD_OutputBin_00": "Attic")");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Finishing");
        InDialog(window, Key::QZUseSPDOutputMapping, [&](Driver& dialog) {
            // Row 1 is changed, not row 0. Accepting the dialog must write "Attic" back as it
            // came, although the printer has no such bin.
            Pick(dialog, 1, "Stacker");
            dialog.Press("OK");
        });
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZSPD_OutputBin_00") + Outgoing("QZSPD_OutputBin_01"), "AtticTray2");
}

TEST_F(Mappings, AReadOnlySwitchHoldsItsDialogToo)
{
    Give("101", R"("QZUseSPDMediaMapping": "True", "QZUseSPDOutputMapping": "True", "QZUseMaster": "formU1",
        "QZEnhancedTJ": "True")");
    const KeyValues switches = {{Key::QZUseSPDMediaMapping, L"Media"},
                                {Key::QZUseSPDOutputMapping, L"Finishing"},
                                {Key::QZEnhancedTJ, L"Variable Data"}};
    sample.Connect({SCOPE_DRIVER, "admin", "en"});
    sample.AddJobs({"101"});
    sample.GetServer().JPSetReadOnlyKeys(
        MakeSDMKeyList({"QZUseSPDMediaMapping", "QZUseSPDOutputMapping", "QZEnhancedTJ"}).get());
    const auto use = [&](Driver& window) {
        for (const auto& [key, page] : switches) {
            window.Press(page);
            EXPECT_TRUE(window.IsChecked(key)) << key;
            EXPECT_FALSE(window.IsEnabled(key) || CanOpen(window, key)) << key;
            // Once the switch is enabled again, its dialog opens too. So it was the closed switch
            // that held the button, and not something else missing in the job.
            Model().SetControlEnabled(key, true);
            Session().GetMainUI().EnableControlUI(key);
            EXPECT_TRUE(CanOpen(window, key)) << key;
        }
    };
    Run(MakeMainWindow, {}, use, JP_SCOPE_DRIVER);
}

TEST_F(Mappings, TheDialogsHaveRoomForGerman)
{
    // The language has to be set before Run builds the window.
    UseLanguage(wxLANGUAGE_GERMAN);
    Give("101", R"("QZUseSPDMediaMapping": "True", "QZUseSPDOutputMapping": "True", "QZUseMaster": "formU1",
        "QZSPD_MediaType_00": "Ignore", "QZSPD_MediaColor_00": "Ignore", "QZSPD_PCMID_00": "23",
        "QZEnhancedTJ": "True", "QZEnTJVarPagesPerRecord": "1", "QZEnTJTotalPagesInRecord": "2",
        "QZEnTJVariablePageMap": "0 1 ", "QZEnTJMasterPageMap": "1 1 ")");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        for (const String key : {Key::QZUseSPDMediaMapping, Key::QZUseSPDOutputMapping, Key::QZEnhancedTJ}) {
            KeyValue group, subGroup;
            // The page is found through the group of the setting, because its button now has a
            // German label and can't be pressed by the English name.
            Model().GetControlGroupSubGroup(key, group, subGroup);
            Session().GetMainUI().SelectGroupPanel(group.key);
            Settle();
            InDialog(window, key, [&](Driver& dialog) {
                // The faulty row keeps it open, with its message.
                if (key == Key::QZUseSPDMediaMapping) dialog.Press("OK");
                EXPECT_EQ(dialog.LayoutFaults(), "");
                dialog.SaveScreenshot("German dialog of " + key.Mid(1));
                PressKey(WXK_ESCAPE);
            });
        }
    });
}

TEST_F(Mappings, ADialogOpenedFromThePopUpOfTheSummaryEndsWithTheFirstOK)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        {
            const ScopedFlag simple(Session().GetUIConfig().m_bSimpleUI);
            wxWindow* owner = window.FindButton("OK")->GetParent();
            // The pop-up and the flag for the simple view live only inside this block. Both are
            // gone before the main window is accepted below.
            JPUIPopup popup(Slot(), owner, Key::QZUseSPDOutputMapping);
            // Run does not return while the pop-up is open, so the steps are queued beforehand and
            // carried out once it is running.
            popup.CallAfter([&] {
                Settle();
                Driver(&popup).Toggle(Key::QZUseSPDOutputMapping);
                InDialog(Driver(&popup), Key::QZUseSPDOutputMapping, [](Driver& dialog) {
                    Pick(dialog, 0, "Stacker");
                    dialog.Press("OK");
                });
                // The OK of the dialog has to close the pop-up as well. The call after it ends the
                // pop-up in case it is still open, since otherwise Run would never return and the
                // test would hang.
                EXPECT_FALSE(popup.IsOpen());
                popup.ClosePopup(wxID_CANCEL);
            });
            popup.Run(owner->GetScreenRect());
        }
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZUseSPDOutputMapping") + Outgoing("QZSPD_OutputBin_00"), "TrueTray2");
}
