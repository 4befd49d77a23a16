// Size, catalog entry and the other media controls of an entry keep in step.
#include "EntryDialogsTest.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/EntryList.h"
#include "tests/ThickCard.h"

#include <gmock/gmock.h>

using namespace ui_test;
using testing::Contains;

namespace
{
// Opens entry dialogs on two catalogs, one whose media have a fixed size and one whose media are
// families with several sizes, and follows how a choice in one control changes the others. Many
// tests save the job without a change first and compare with that, because a dialog that is
// cancelled, or a choice that is taken back, must leave no trace in what the host reads. The last
// test goes through the calls of a host instead of the main window.
class MediaGroup : public EntryDialogsTest
{
};

// Uses the catalog in which a medium is named without its size, as in "Copy 80" instead of "Copy
// 80, A3". The size is then chosen in a control of its own.
class FamilyMediaGroup : public EntryDialogsTest
{
protected:
    FamilyMediaGroup() : EntryDialogsTest("sample-families") {}
};

/// A value that the user only passes.
struct Slip {
    // Names the sample data that the fixture is started with, and so the catalog.
    const char* server;
    const char* job;
    // An entry of this kind is edited if the job has one, otherwise a new one is made.
    enumMMSettingType entry;
    // The control and the value that is chosen for a moment. The value must differ from what the
    // dialog shows at first, or nothing would be taken back.
    KeyValue passed;
};

class TakenBackInADialog : public EntryDialogsTest, public testing::WithParamInterface<Slip>
{
protected:
    TakenBackInADialog() : EntryDialogsTest(GetParam().server)
    {
        // A front cover that is only inserted has no print sides.
        sample.Patch("jobs.json", R"({"102": {"attributes": {"RangeProp0_1": "QZMMCover:PrintBoth"}}})");
    }

    // Gives the task for the first entry of the kind under test, or for a new entry when the
    // search runs past the last one. Job 102 already has a page range, for example, so that is
    // edited, while job 101 starts without entries and gets a new blank insert.
    EntryTask GetTask(const MixedMediaEditor& editor) const
    {
        for (int index = 0; editor.Data().GetSetting(index); ++index)
            if (editor.Data().GetSettingType(index) == GetParam().entry) return editor.GetEditTask({index});
        return GetParam().entry;
    }
};

/// On each of the two catalogs.
class CancelledDialogs : public EntryDialogsTest, public testing::WithParamInterface<const char*>
{
protected:
    CancelledDialogs() : EntryDialogsTest(GetParam()) {}
};
}  // namespace

TEST_P(CancelledDialogs, LeaveTheJobAsItWas)
{
    Edit({"102"}, [](MixedMediaEditor&) {});
    const Strings former = GetJob();
    Edit({"102"}, [&](MixedMediaEditor& editor) {
        // Three tasks make new entries and two edit existing ones. The tasks are all built before
        // the first dialog opens, which works because cancelled dialogs leave the entries where
        // they are.
        for (const EntryTask& task :
             {EntryTask(MM_PAGE_RANGE), EntryTask(MM_FRONT_COVER), EntryTask(MM_BLANK_INSERT),
              editor.GetEditTask({2}), editor.GetEditTask({1})}) {
            Open(editor, task, [&](Driver& dialog) {
                const Strings media = dialog.Entries(Key::QZPCMID);
                ASSERT_GT(media.size(), 1u);
                // The first item stands for no medium, so the second is the first real choice. The
                // custom size then adds another change, and Escape has to discard both.
                dialog.Choose(Key::QZPCMID, media[1]);
                dialogs.Expect([&](wxDialog& size) {
                    Driver typed(&size);
                    typed.Type(Model().GetCustomPageSizeWidthKey(), "300");
                    typed.Press("OK");
                });
                dialog.Press("Custom");
                PressKey(WXK_ESCAPE);
            });
        }
    });
    EXPECT_EQ(GetJob(), former);
}

INSTANTIATE_TEST_SUITE_P(Catalogs, CancelledDialogs, testing::Values("sample", "sample-families"));

TEST_P(TakenBackInADialog, ASlipLeavesTheEntryAsItWas)
{
    // Runs the same session with or without the slip and returns what the host reads. Everything
    // else, down to the buttons at the end, is the same in both runs, so a difference can only
    // come from the choice that was taken back.
    const auto getJob = [&](bool withSlip) {
        Edit({GetParam().job}, [&](MixedMediaEditor& editor) {
            Open(editor, GetTask(editor), [&](Driver& dialog) {
                const auto& [key, passed] = GetParam().passed;
                const String former = dialog.Shown(key);
                // Without a real difference the test would pass without having tested anything.
                ASSERT_NE(former, passed);
                if (withSlip) dialog.Choose(key, passed);
                // Where an insert goes has nothing to do with its medium.
                if (dialog.FindButton("Last Page")) dialog.Press("Last Page");
                // The former value is chosen by its label, as a user would do it. The dialog has
                // to recognize this as a return to the start, including the controls that followed
                // the first choice.
                if (withSlip) dialog.Choose(key, former);
                // The dialogs end in different ways, so whichever of these buttons exist are
                // pressed in this order. The ones that write the entry come before Close, which
                // would otherwise end the dialog without it.
                for (const char* end : {"Modify", "Insert", "OK", "Close"})
                    if (dialog.FindButton(end)) dialog.Press(end);
            });
        });
        return GetJob();
    };
    const Strings former = getJob(false);
    EXPECT_EQ(getJob(true), former);
}

INSTANTIATE_TEST_SUITE_P(
    Dialogs, TakenBackInADialog,
    testing::Values(Slip{"sample", "102", MM_PAGE_RANGE, {Key::PageSize, L"A3"}},
                    Slip{"sample", "102", MM_FRONT_COVER, {Key::QZBookCoverInType, L"Insert"}},
                    Slip{"sample", "101", MM_BLANK_INSERT, {Key::QZPCMID, L"Cover card 250, A4"}},
                    Slip{"sample", "102", MM_TAB_INSERT, {Key::QZPCMID, L"Copy tabs 160, A4"}},
                    Slip{"sample", "105", MM_IMPOSED_COVER, {Key::QZPCMID, L"Cover card 250, A3"}},
                    Slip{"sample", "106", MM_IMPOSED_COVER, {Key::PageSize, L"SRA3"}},
                    Slip{"sample-families", "102", MM_PAGE_RANGE, {Key::QZPCMID, L"Copy 80"}},
                    Slip{"sample-families", "105", MM_IMPOSED_COVER, {Key::QZPCMID, L"Cover card 250"}}));

TEST_F(MediaGroup, AMediumFillsInItsPropertiesAndGoesWithThem)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            // The label for no medium is remembered here, to recognize it when the medium is
            // dropped below.
            const String none = dialog.Shown(Key::QZPCMID);
            dialog.Choose(Key::PageSize, "A3");
            ASSERT_THAT(dialog.Entries(Key::QZPCMID), Contains(String("Copy 80, A3")));
            EXPECT_THAT(dialog.Entries(Key::QZPCMID), testing::Not(Contains(String("Copy 80, A4"))));
            dialog.Choose(Key::QZPCMID, "Copy 80, A3");
            EXPECT_EQ(dialog.Shown(Key::QZMediaType), "Plain");
            EXPECT_EQ(dialog.Shown(Key::QZMediaColor), "White");
            EXPECT_EQ(dialog.Shown(Key::QZPCMID), "Copy 80, A3");
            // Blue contradicts the white of the chosen medium, so the dialog may no longer name
            // that medium. The size does not contradict it and stays.
            dialog.Choose(Key::QZMediaColor, "Blue");
            EXPECT_EQ(dialog.Shown(Key::QZPCMID), none);
            EXPECT_EQ(dialog.Shown(Key::PageSize), "A3");
            dialog.Press("Close");
        });
    });
    // The dialog was closed without adding the definition, so there is no entry, and the document
    // keeps its A4.
    EXPECT_EQ(Outgoing("RangeNum0"), "");
    EXPECT_EQ(JobSetting(0, Key::PageSize), "A4");
}

TEST_F(MediaGroup, AnEntryThatOnlyNamesItsMediumKeepsTheRestOfIt)
{
    // The medium of the entry is A4 in both rounds. With A3 pages this also shows that the size
    // comes from the medium and not from the document.
    for (const char* pages : {"A4", "A3"}) {
        SCOPED_TRACE(pages);
        sample.Set("jobs.json", "/102/attributes/PageSize", std::string("\"") + pages + "\"");
        Edit({"102"}, [&](MixedMediaEditor& editor) {
            Open(editor, editor.GetEditTask({1}), [&](Driver& dialog) {
                EXPECT_EQ(dialog.Shown(Key::QZPCMID), "Coated gloss 170, A4");
                dialog.Choose(Key::QZMediaColor, "Pink");
                // Changing the color releases the medium. The type, which so far followed from the
                // medium alone, must now stand on its own and not fall back to that of the
                // document.
                EXPECT_EQ(dialog.Shown(Key::QZMediaType), "Coated, gloss");
                dialog.Press("Cancel");
            });
        });
    }
}

TEST_F(MediaGroup, PaperThatTheDocumentForbidsNeedsSettingsOfItsOwn)
{
    // Takes paper that is too heavy for duplex, checks that it cannot be added, and then turns
    // duplex off for the entry. It is run for a single job and for two jobs that disagree.
    const auto choosePaper = [&](MixedMediaEditor& editor) {
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            const auto canAdd = [&] { return dialog.FindButton("Add Definition")->IsEnabled(); };
            dialog.Type("PaperRange", "1-2");
            dialog.Choose(Key::QZMediaType, "Heavy");
            dialog.Choose(Key::QZMediaWeight, L"Extra heavy (301-350 g/m\u00b2)");
            dialog.SaveScreenshot("range too heavy");
            EXPECT_FALSE(canAdd());
            // The reason is read from the parent of the button, as a disabled button does not show
            // a tooltip itself. It must name the duplex setting that comes from the document, and
            // not the weight that the user has just chosen.
            EXPECT_THAT(dialog.FindButton("Add Definition")->GetParent()->GetToolTipText().utf8_string(),
                        testing::AllOf(testing::HasSubstr("Duplex: Document Setting"),
                                       testing::Not(testing::HasSubstr("Weight"))));
            dialog.Choose(Key::QZDuplex, "Off");
            EXPECT_TRUE(canAdd());
            dialog.Choose(Key::QZMediaType, "Envelope");
            // Switching duplex off removed one conflict, but the envelope brings another, with the
            // size of the document.
            EXPECT_FALSE(canAdd()) << "the document is A4";
            dialog.SaveScreenshot("range with an envelope");
            dialog.Press("Close");
        });
    };
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        ASSERT_GE(Model().SetControlSetting(Key::QZDuplex, L"TopTop"), 0);
        choosePaper(editor);
    });
    Edit({"101", "111"}, [&](MixedMediaEditor& editor) {
        // Only the second job prints on both sides here. The paper must be refused all the same,
        // because the entry is written to both jobs.
        Model().SetJobControlSetting(0, {Key::QZDuplex, kFalse});
        Model().SetJobControlSetting(1, {Key::QZDuplex, L"TopTop"});
        Model().LoadSelectedJobs();
        choosePaper(editor);
    });
}

TEST_F(MediaGroup, SheetsInABoundBookHaveItsSizeOrAreFoldedToIt)
{
    Edit({"106"}, [&](MixedMediaEditor& editor) {
        for (const enumMMSettingType kind : {MM_PAGE_RANGE, MM_BLANK_INSERT})
            Open(editor, kind, [&](Driver& dialog) {
                // The whole list is compared, so a size that does not suit the bound book would
                // show up. For the same reason there is no button for a custom size.
                EXPECT_EQ(dialog.Entries(Key::PageSize),
                          (Strings{L"Document Setting", L"A3", L"A3, full bleed", L"A4"}));
                EXPECT_FALSE(dialog.FindButton("Custom"));
                dialog.Press("Close");
            });
    });
}

TEST_F(MediaGroup, ACustomSizeBelongsToTheEntryAlone)
{
    // The custom size of the document is noted from a run without changes, to show later that the
    // entry did not overwrite it.
    const std::string former = [&] {
        Edit({"101"}, [](MixedMediaEditor&) {});
        return Outgoing("CustomPageSize");
    }();
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            dialogs.Expect([&](wxDialog& size) {
                Driver typed(&size);
                typed.Type(Model().GetCustomPageSizeWidthKey(), "300");
                typed.Press("OK");
            });
            dialog.Press("Custom");
            dialog.Type("PaperRange", "2");
            dialog.Press("Add Definition");
            dialog.Press("Close");
        });
    });
    EXPECT_EQ(Outgoing("CustomPageSize"), former);
    EXPECT_EQ(Outgoing("RangeNum0"), "2");
    // The entry must refer to a custom size in one of its own properties, whose value follows a
    // colon. A plain setting of the document has the value after an equals sign and does not
    // match.
    EXPECT_THAT(GetJob(), Contains(testing::ResultOf(
                              [](const String& line) { return line.Contains(L":CustomPageSize"); }, true)));
}

TEST_F(MediaGroup, ASizeOnTrialReachesNoJob)
{
    // Reads the label that the shared list of sizes gives to the first custom size. Trying a size
    // in the dialog could change it there without touching a job, so it is checked along with the
    // snapshot.
    const auto getCustomName = [this] {
        String name;
        Model().GetControlOptionName(Key::PageSize, L"CustomPageSize0", name);
        return name;
    };
    Edit({"101", "102"}, [&](MixedMediaEditor& editor) {
        // The snapshot is taken before the dialog opens and asked again both while the size is
        // typed and after it was accepted.
        const JobSnapshot before(Model());
        const String name = getCustomName();
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            dialogs.Expect([&](wxDialog& size) {
                Driver typed(&size);
                typed.Press("Millimeters");
                // An empty width is refused with a message, and the size dialog stays open for the
                // next attempt.
                typed.Type(Model().GetCustomPageSizeWidthKey(), "");
                typed.Press("OK");
                EXPECT_EQ(dialogs.messages.size(), 1u) << "there is no width";
                typed.Type(Model().GetCustomPageSizeWidthKey(), "150");
                EXPECT_TRUE(before.IsCurrent());
                typed.Press("OK");
            });
            dialog.Press("Custom");
            // The width was typed in millimeters and is shown in points: 150 / 25.4 * 72 gives
            // 425.20.
            EXPECT_THAT(dialog.Shown(Key::PageSize).ToStdString(), testing::StartsWith("425.20 x"));
            EXPECT_TRUE(before.IsCurrent());
            EXPECT_EQ(getCustomName(), name);
            dialog.Press("Close");
        });
    });
}

TEST_F(MediaGroup, AnEntryGetsTheCustomSizeThatItsListNames)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"PageSize": "CustomPageSize0",
        "CustomPageSize": "500 700"}}})");
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        // The first dialog accepts a custom size but is closed without adding an entry. The size
        // typed in it must not be remembered as the one behind the item in the list.
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            dialogs.Expect([&](wxDialog& size) {
                Driver typed(&size);
                typed.Type(Model().GetCustomPageSizeWidthKey(), "300");
                typed.Press("OK");
            });
            dialog.Press("Custom");
            dialog.Press("Close");
        });
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            // The custom size is the last item of the list, and it stands for the 500 by 700 of
            // the document. The entry has to store these numbers and not the width of 300 typed
            // before.
            dialog.Choose(Key::PageSize, dialog.Entries(Key::PageSize).back());
            dialog.Type("PaperRange", "2");
            dialog.Press("Add Definition");
            dialog.Press("Close");
        });
    });
    EXPECT_THAT(GetJob(), Contains(testing::ResultOf(
                              [](const String& line) { return line.EndsWith(L":500.00 700.00"); }, true)));
}

TEST_F(MediaGroup, ASizeThatIsShownIsNotTheOneTypedLast)
{
    sample.Patch("jobs.json", R"({"102": {"attributes": {"RangeProp1_0": "PageSize:CustomPageSize0",
        "RangeProp1_1": "CustomPageSize:500.00 700.00"}}})");
    Edit({"102"}, [&](MixedMediaEditor& editor) {
        // Showing the size of an entry could overwrite the size that was typed last, which the
        // session keeps for all dialogs. It is noted here and compared after the dialog was
        // closed.
        const String typed = Session().GetUIConfig().m_strCustomPageSize;
        int entry = 0;
        // The loop has no other end than a hit, so it relies on job 102 having a page range.
        while (editor.Data().GetSettingType(entry) != MM_PAGE_RANGE)
            ++entry;
        Open(editor, editor.GetEditTask({entry}), [&](Driver& dialog) {
            EXPECT_EQ(dialog.Shown(Key::PageSize), "500.00 x 700.00 Points");
            dialog.Press("Close");
        });
        EXPECT_EQ(Session().GetUIConfig().m_strCustomPageSize, typed);
    });
}

TEST_F(FamilyMediaGroup, AFamilyOffersItsSizes)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            // Without a family there are no sizes to choose from, so the control is enabled only
            // once a medium is chosen.
            EXPECT_FALSE(dialog.IsEnabled(Key::QZSizeName));
            dialog.Choose(Key::QZPCMID, "Coated gloss 170");
            EXPECT_EQ(dialog.Shown(Key::PageSize), "A4") << "as the document, and not the first of the list";
            EXPECT_TRUE(dialog.IsEnabled(Key::QZSizeName));
            dialog.Choose(Key::QZPCMID, "Copy 80");
            // The size control of the family and the ordinary one must agree. Changing the size
            // keeps the family, unlike a medium of the other catalog, whose name includes its
            // size.
            dialog.Choose(Key::QZSizeName, "A3");
            EXPECT_EQ(dialog.Shown(Key::PageSize), "A3");
            EXPECT_EQ(dialog.Shown(Key::QZPCMID), "Copy 80");
            dialog.SaveScreenshot("range of a family");
            dialog.Press("Close");
        });
    });
    EXPECT_EQ(Outgoing("RangeNum0"), "");
}

TEST_F(FamilyMediaGroup, AFamilyComesInTheSizeThatTheJobWouldGet)
{
    // Chooses the family in a new page range and in a new blank insert, and returns the size that
    // each of them then shows. Both dialogs are closed without writing anything, so the calls do
    // not affect each other.
    const auto choose = [&](MixedMediaEditor& editor, const String& family) {
        Strings sizes;
        for (const enumMMSettingType kind : {MM_PAGE_RANGE, MM_BLANK_INSERT})
            Open(editor, kind, [&](Driver& dialog) {
                dialog.Choose(Key::QZPCMID, family);
                sizes.push_back(dialog.Shown(Key::PageSize));
                dialog.Press("Close");
            });
        return sizes;
    };
    Edit({"111"}, [&](MixedMediaEditor& editor) {
        // The vector has two equal items, one for each kind of entry. A family without A3 falls to
        // SRA3, while "Copy 80" comes in A3 and is offered in that.
        EXPECT_EQ(choose(editor, "Coated gloss 170"), Strings(2, "SRA3")) << "it has no A3";
        EXPECT_EQ(choose(editor, "Copy 80"), Strings(2, "A3"));
    });
}

TEST_F(FamilyMediaGroup, AFamilyIsOfferedInTheSizesThatEachJobAllows)
{
    // This changes the sample data, so it has to come before the first job is opened.
    ThickenCard(sample);
    // Each row gives the jobs, the settings that limit the paper of job 101, and what may then be
    // offered. The second row turns stapling off in job 101 but adds job 102, and expects the same
    // as the first, so there the limit has to come from the other job.
    const struct {
        JobIds jobs;
        std::string attributes;
        Strings families;
        Strings sizes;
    } rows[] = {
        {{"101"},
         R"("QZStapler": "1UpLeftS")",
         {L"Coated gloss 170", L"Copy 80", L"Copy tabs 160"},
         {L"230 x 310 mm", L"A4", L"Custom"}},
        {{"101", "102"},
         R"("QZStapler": "False")",
         {L"Coated gloss 170", L"Copy 80", L"Copy tabs 160"},
         {L"230 x 310 mm", L"A4", L"Custom"}},
        {{"101"},
         R"("PageSize": "Letter", "QZPunchEdge": "2Left", "QZPunchHoleType": "MultiPunchLetter")",
         {L"Copy 80"},
         {L"Custom", L"Letter"}},
    };
    for (const auto& [jobs, attributes, families, sizes] : rows) {
        SCOPED_TRACE(attributes);
        // The attributes of the row are put inside the JSON braces as they are, so they must be a
        // list of quoted pairs without braces of their own.
        sample.Patch("jobs.json", R"({"101": {"attributes": {)" + attributes + "}}}");
        Edit(jobs, [&](MixedMediaEditor& editor) {
            for (const enumMMSettingType kind : {MM_PAGE_RANGE, MM_BLANK_INSERT})
                Open(editor, kind, [&](Driver& dialog) {
                    const Strings offered = dialog.Entries(Key::QZPCMID);
                    // The first item and the last two are not families and are left out of the
                    // comparison.
                    EXPECT_EQ(Strings(offered.begin() + 1, offered.end() - 2), families);
                    dialog.Choose(Key::QZPCMID, families.front());
                    EXPECT_EQ(dialog.Entries(Key::QZSizeName), sizes);
                    dialog.Press("Close");
                });
        });
    }
}

TEST_F(MediaGroup, AHostFixesThePages)
{
    // The session is opened directly, without the helper that runs the main window, because here
    // the host makes the calls. That is also why the UI has to be ended by hand at the bottom.
    OpenSession({"101"});
    sample.services.makeWindow = MakeMainWindow;
    ASSERT_TRUE(Session().PreparePICUI(nullptr, nullptr));
    ASSERT_TRUE(Session().SetMediaUIInfo("2-3", MEDIA_UI_FOR_PAGES, {}));
    dialogs.Expect([](wxDialog& dialog) {
        Driver range(&dialog);
        // The host has given the pages, so they appear as text and cannot be typed.
        EXPECT_FALSE(range.Has("PaperRange"));
        EXPECT_TRUE(range.ShowsText("2-3"));
        range.SaveScreenshot("range of a host");
        range.Choose(Key::QZMediaColor, "Yellow");
        range.Press("OK");
    });
    // Both results start with values that a successful call has to replace, so a call that forgets
    // to fill them in is noticed.
    int mediaId = -1;
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    EXPECT_TRUE(Session().OpenPageMediaUI(nullptr, &mediaId, &code));
    EXPECT_EQ(code, JP_RETURN_SAVED);
    const MMSettingData& data = MixedMediaEditor::Of(Session())->Data();
    // The host gets a media id, while the entries are stored by index, so the id is converted
    // before the lookup.
    const QZMMSetting* entry = data.GetSetting(data.ConvertMediaIdToIndex(mediaId));
    ASSERT_TRUE(entry);
    EXPECT_EQ(entry->m_pageRange, L"2-3");
    EXPECT_EQ(entry->GetProperty(Key::QZMediaColor), L"Yellow");

    // The same entry is now edited from the list of exceptions. The dialog for it opens inside the
    // first one, so its steps are registered there, before Edit is pressed.
    dialogs.Expect([&](wxDialog& exceptions) {
        const Driver panel(&exceptions);
        panel.All<EntryList>().at(0)->PressAccessibleItem(0, 0);
        // Pending events are handled first, so that the selection has taken effect before Edit
        // uses it.
        Settle();
        dialogs.Expect([](wxDialog& dialog) {
            EXPECT_TRUE(Driver(&dialog).Has("PaperRange")) << "the user edits the entry's own";
            Driver(&dialog).Press("Close");
        });
        panel.Press("Edit");
        panel.Press("Cancel");
    });
    EXPECT_TRUE(Session().OpenMediaExceptionUI(nullptr, &code));

    dialogs.Expect([](wxDialog& dialog) {
        Driver covers(&dialog);
        covers.SaveScreenshot("covers of a host");
        // The second print side control shows that the dialog offers both covers, and accepting it
        // must then create an entry for each.
        EXPECT_TRUE(covers.Find(Key::QZMMCover, 1));
        covers.Press("OK");
    });
    int coverInfo[] = {2, 0, 0};
    EXPECT_TRUE(Session().OpenCoverMediaUI(nullptr, coverInfo, &code, true));
    EXPECT_EQ(code, JP_RETURN_SAVED);
    EXPECT_GE(data.GetFrontCoverSettingIdx(), 0);
    EXPECT_GE(data.GetBackCoverSettingIdx(), 0);
    Session().GetUIManager().EndUI();
}
