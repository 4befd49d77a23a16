// What the main window does not show of the size and catalog controls.
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JPJob.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/specialview/JobDialogs.h"
#include "jp/jobproperties/ui/controls/media/JPPaperCatalog.h"
#include "jp/jobproperties/ui/controls/media/JPUISizeName.h"
#include "jp/jobproperties/ui/controls/media/JPUISortPC.h"
#include "jp/jobproperties/ui/controls/media/JPUITrimPageSize.h"
#include "jp/jobproperties/ui/controls/media/MediaRules.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "tests/windows/SessionTest.h"

using namespace ui_test;

namespace
{
class MediaControls : public ControlsTest
{
protected:
    // Stands in for the catalog dialog. It notes the keys that the dialog would have listed and
    // answers with the given key, or with nothing, as if the user had cancelled. The key is
    // captured by value because the callback runs long after this call.
    void ChooseFromCatalog(const std::optional<String>& key)
    {
        settingDialogs.onPaperCatalog = [this, key](JPPaperCatalog& catalog, const String&) {
            offered.clear();
            for (const JPPaperCatalog::Row& row : catalog.m_rows)
                if (!row.filtered) offered.push_back(row.key);
            return key;
        };
    }
    /// In a dialog of its own.
    void ChooseAndCancel(const wxString& medium, const std::function<void()>& check)
    {
        // The handler has to be registered before ShowModal, which returns only when the dialog is
        // closed. The check runs between the choice and Cancel, while the jobs still have what the
        // medium has set.
        JPDlgContainer dialog(Slot(), Window(), L"Media");
        auto* contents = new wxBoxSizer(wxVERTICAL);
        contents->Add(dialog.Add(new JPUIPaperCatalog(Slot(), &dialog, Key::QZPCMID, UIFlag::None)));
        dialog.SetContents(contents);
        dialog.SetUISettings();
        dialogs.Expect([&](wxDialog& shown) {
            Driver(&shown).Choose(Key::QZPCMID, medium);
            check();
            Driver(&shown).Press("Cancel");
        });
        dialog.ShowModal();
    }

    Strings offered;
};

/// Wants neither the first medium of the catalog nor any custom size.
struct ChoosyPage : JPUIContainer, MediaRules {
    ChoosyPage(long session, wxWindow* parent) : JPUIContainer(session, parent)
    {
        SetSizer(new wxBoxSizer(wxVERTICAL));
    }
    // Rows count from 0 in the catalog's own order, so this refuses medium 11, wherever a sorted
    // list would show it.
    bool AllowsCatalogRow(const wxWindow&, int row) override { return row != 0; }
    bool AllowsCustomSize(const wxWindow&, const String&) override { return false; }

    // The page is the parent window and so owns the control; the pointer that is returned is only
    // for use while the page lives.
    template <typename Control>
    Control* Make(const String& key)
    {
        auto* control = Add(new Control(m_sessionId, this, key, UIFlag::Row));
        GetSizer()->Add(control);
        return control;
    }
};

// The keys come in the order of the list, including the "-1" of its first entry, so comparisons
// check the order too.
Strings Keys(JPUIBase& control)
{
    Strings keys;
    control.GetComboBoxKeys(keys);
    return keys;
}

TEST_F(MediaControls, TheSortedCatalogListsWhatFitsTheSizeAndThePage)
{
    Open({"101"});
    auto* control = AddContainer(new ChoosyPage(Slot(), Window()))->Make<JPUISortPC>(Key::QZPCMID);
    Driver window = Show();
    // Medium 23 measures 230 x 310 mm, which is 651.97 x 878.74 points. This size is the same
    // sheet turned round and a fraction of a point off, and it must still find 23 in the case of
    // CustomPageSize0 below.
    Model().SetCustomPageSizeSetting(L"879.03 652.00");
    // Medium 11 is A4 but is absent throughout, because the page refuses it. The last case has no
    // size to go by and lists all the others by name: the three coated ones, Copy 80, the tabs,
    // then the cover cards. Legal shows that "-1" stays when nothing fits.
    const std::pair<String, Strings> cases[] = {
        {L"A3", {L"-1", L"12", L"32"}},
        {L"*", {L"-1", L"22", L"31"}},
        {L"Legal", {L"-1"}},
        {L"CustomPageSize0", {L"-1", L"23"}},
        {GetUnknownSetting(), {L"-1", L"23", L"22", L"21", L"12", L"41", L"32", L"31"}},
    };
    for (const auto& [size, keys] : cases) {
        control->SortWith({Key::PageSize, size}, {});
        EXPECT_EQ(Keys(*control), keys) << size;
    }

    control->SortWith({Key::PageSize, L"A4"}, {});
    window.Choose(Key::QZPCMID, "Coated gloss 170, A4");
    ChooseFromCatalog(std::nullopt);
    window.Choose(Key::QZPCMID, "Choose from Paper Catalog...");
    // The catalog itself is not narrowed to A4 as the list is, but the refusal of the page applies
    // there too. Its rows are in catalog order, not by name.
    EXPECT_EQ(offered, (Strings{L"12", L"21", L"22", L"23", L"31", L"32", L"41"}));
    EXPECT_EQ(window.Shown(Key::QZPCMID), "Coated gloss 170, A4");

    // A medium of another size takes the list along.
    ChooseFromCatalog(L"12");
    window.Choose(Key::QZPCMID, "Choose from Paper Catalog...");
    EXPECT_EQ(Setting(Key::QZPCMID), "12");
    EXPECT_EQ(Keys(*control), (Strings{L"-1", L"12", L"32"}));
    EXPECT_EQ(window.Shown(Key::QZPCMID), "Copy 80, A3");
}

TEST_F(MediaControls, MediaOfTheSameNameAreToldApart)
{
    // Medium 12 takes the name of 11 but stays A3. The shown text can no longer tell which one was
    // chosen, so the test goes by the key and by the page size that came with it.
    sample.Set("catalog.json", "/entries/1/values/DescriptiveName", "\"Copy 80, A4\"");
    sample.Set("catalog.json", "/entries/1/name", "\"Copy 80, A4\"");
    Open({"101"});
    auto* control = Make<JPUIPaperCatalog>(Key::QZPCMID, UIFlag::Row);
    Driver window = Show();
    ChooseFromCatalog(L"12");
    window.Press("Select");
    EXPECT_EQ(Setting(Key::QZPCMID), "12");
    EXPECT_EQ(Setting(Key::PageSize), "A3");
    control->SetUISelDuplicateNums(control->GetUIText());
    EXPECT_EQ(control->GetDuplicateNameNumbers(), 1);
}

TEST_F(MediaControls, WhatLiesInATrayCanBePutFirst)
{
    Open({"101"});
    auto* control = Make<JPUIPaperCatalog>(Key::QZPCMID, UIFlag::Row);
    Driver window = Show();
    window.Choose(Key::QZPCMID, "Copy 80, A3");
    const Strings before = Keys(*control);
    const Strings inTrays = control->GetSortedPCByEngineTrayNo();
    // The keys that come back are only those of media in a tray, not the whole list; the next call
    // puts them in front.
    EXPECT_EQ(inTrays, (Strings{L"11", L"21"}));
    control->UpdateUIDataWithSortedPC(inTrays);
    const Strings after = Keys(*control);
    // The first entry keeps its place before the media from the trays. The equal size below shows
    // that these were moved and not added a second time, and the selection must follow its medium
    // to the new position.
    EXPECT_EQ(Strings(after.begin(), after.begin() + 3), (Strings{L"-1", inTrays[0], inTrays[1]}));
    EXPECT_EQ(after.size(), before.size());
    EXPECT_EQ(window.Shown(Key::QZPCMID), "Copy 80, A3");
    control->ResetOptions();
    EXPECT_EQ(Keys(*control), before);
}

TEST_F(MediaControls, AnEntryThatTheListLacksIsGivenUpOnlyOnYes)
{
    Open({"101"});
    // The list made below knows only "None", so a job with medium 22 has a value that it cannot
    // show.
    ASSERT_EQ(Model().SetControlSetting(Key::QZPCMID, L"22"), kOk);
    // Two pages of a window can show it.
    JPUIPaperCatalog* control = nullptr;
    for (int page = 0; page < 2; ++page)
        control =
            Make<JPUIPaperCatalog>(Key::QZPCMID, L"Medium", Strings{L"None"}, Strings{L"-1"}, UIFlag::Row);
    // The answer must be ready before the window is shown, since the question can come as soon as
    // the controls load.
    dialogs.AnswerNext(wxID_NO);
    Show();
    control->Reload();
    Settle();
    // Two controls and a further Reload lead to one question in all: once the user has said no,
    // the same value is not asked about again.
    EXPECT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(Setting(Key::QZPCMID), "22");

    ASSERT_EQ(Model().SetControlSetting(Key::QZPCMID, L"21"), kOk);
    control->Reload();
    // The "-1" arrives only after Reload has returned, hence the wait.
    EXPECT_TRUE(WaitFor([&] { return Setting(Key::QZPCMID) == "-1"; }));

    ASSERT_EQ(Model().SetControlSetting(Key::QZPCMID, L"23"), kOk);
    Session().GetJobManager().GetJob(0)->m_bReadOnlyJob = true;
    control->Reload();
    Settle();
    EXPECT_EQ(dialogs.messages.size(), 2u) << "a read-only job was asked about";
}

TEST_F(MediaControls, CancellingADialogTakesBackAllThatAMediumHasSet)
{
    Open({"101"});
    const std::string type = Setting(Key::QZMediaType);
    // The medium changes the job at once, while the dialog is still open. Cancel must therefore
    // put back the size and the type as well as the key of the medium.
    ChooseAndCancel("Coated gloss 170, SRA3", [&] { EXPECT_EQ(Setting(Key::PageSize), "SRA3"); });
    EXPECT_EQ(Setting(Key::QZPCMID), "-1");
    EXPECT_EQ(Setting(Key::PageSize), "A4");
    EXPECT_EQ(Setting(Key::QZMediaType), type);
}

TEST_F(MediaControls, CancellingADialogGivesEachJobBackWhatAFamilyHasReplaced)
{
    sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", "\"yes\"");
    // Without the staple the second job can take SRA3, and no question about a conflict gets in
    // the way.
    sample.Set("jobs.json", "/102/attributes/QZStapler", "\"False\"");
    sample.Set("jobs.json", "/102/attributes/PageSize", "\"CustomPageSize0\"");
    sample.Set("jobs.json", "/102/attributes/CustomPageSize", "\"500.00 600.00\"");
    Open({"101", "102"});
    const std::string type = Setting(Key::QZMediaType);
    ChooseAndCancel("Coated gloss 170", [&] {
        // Each job looks for its own size in the family. The first finds A4. The second has 500 x
        // 600 points, while the only custom size of the family is about 652 x 879, so it falls
        // back on SRA3.
        EXPECT_EQ(JobSetting(0, Key::PageSize), "A4");
        EXPECT_EQ(JobSetting(1, Key::PageSize), "SRA3") << "the custom size of the family is another";
        EXPECT_EQ(Setting(Key::PageSize), "(differs)");
    });
    EXPECT_EQ(Setting(Key::QZPCMID), "-1");
    EXPECT_EQ(Setting(Key::QZMediaType), type);
    EXPECT_EQ(JobSetting(0, Key::PageSize), "A4");
    EXPECT_EQ(JobSetting(1, Key::PageSize), "CustomPageSize0");
    EXPECT_EQ(Model().GetCustomPageSizeSetting(1), "500.00 600.00");

    // Now the custom size is that of medium 23, to within a fraction of a point, so the second job
    // finds its size in the family and keeps it.
    Model().SetCustomPageSizeSetting(L"652 879");
    ChooseAndCancel("Coated gloss 170", [&] {
        EXPECT_EQ(JobSetting(0, Key::PageSize), "A4");
        EXPECT_EQ(JobSetting(1, Key::PageSize), "CustomPageSize0") << "now it is that of the family";
    });
}

TEST_F(MediaControls, APageCanRefuseACustomSizeAndABorrowedOneLeavesTheJobAlone)
{
    Open({"101"});
    JobDialogs real;
    Session().m_pSettingDialogs = &real;
    auto* choosy = AddContainer(new ChoosyPage(Slot(), Window()))->Make<JPUIPageSize>(Key::PageSize);
    auto* other = Make<JPUIPageSize>(Key::PageSize, UIFlag::Row);
    Show();
    const String before = Model().GetCustomPageSizeSetting(-1);

    dialogs.Expect([&](wxDialog& dialog) {
        // Refusing the size shows a message but leaves the dialog open; otherwise there would be
        // no Cancel to press. The call then returns no size.
        Driver(&dialog).Press("OK");
        EXPECT_EQ(dialogs.messages.size(), 1u);
        Driver(&dialog).Press("Cancel");
    });
    EXPECT_FALSE(choosy->OpenCustomSizeUI(L"500 600", JPUIPageSize::CustomSizeOf::Paper));

    other->SetPaperSizeRanges({VYXRANGE(40000, 55000), VYXRANGE(50000, 70000)});
    dialogs.Expect([&](wxDialog& dialog) {
        const Driver size(&dialog);
        EXPECT_TRUE(size.ShowsText("*Feed edge is"));
        EXPECT_EQ(size.LayoutFaults(), "");
        size.SaveScreenshot("custom size of a cover");
        // The range is shown in the chosen unit, so Points must be chosen before the text is
        // checked: 40000 and 55000 hundredths read as 400.00 and 550.00.
        size.Choose(Model().GetCustomPageSizeUnitKey(), "Points");
        EXPECT_TRUE(size.ShowsText("(400.00 - 550.00)"));
        size.Press("OK");
    });
    // For OtherPaper the size goes to the caller only. The job's own custom size stays, and the
    // ranges set on this control do not bind the job: 900 x 1800 is still valid there.
    EXPECT_EQ(other->OpenCustomSizeUI(L"500 600", JPUIPageSize::CustomSizeOf::OtherPaper),
              String(L"500.00 600.00"));
    EXPECT_EQ(Model().GetCustomPageSizeSetting(-1), before);
    EXPECT_TRUE(Model().IsValidCustomSizeSetting(L"900 1800"));
    Session().m_pSettingDialogs = nullptr;
}

TEST_F(MediaControls, TheTrimSizeTakesNoMediumThatTheBinderOfABookRefuses)
{
    Open({"106"});
    ASSERT_EQ(Model().SetControlSetting(Key::QZTrimmerCrossProcess, L"True"), kOk);
    Make<JPUITrimPageSize>(Key::PageSize, false, UIFlag::Row | JPUITrimPageSize::kOfferCatalog);
    Driver window = Show();
    ChooseFromCatalog(L"23");
    window.Choose(Key::PageSize, "Select From Paper Catalog...");
    // The refusal takes the form of a message, and the choice is undone as a whole: neither the
    // size nor the medium reaches the job.
    EXPECT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(window.Shown(Key::PageSize), "A4");
    EXPECT_EQ(Setting(Key::QZPCMID), "-1");
}

TEST_F(MediaControls, TheTrimSizeOffersWhatTheTrimmerTakes)
{
    Open({"101"});
    ASSERT_EQ(Model().SetControlSetting(Key::PageSize, L"A3"), kOk);
    ASSERT_EQ(Model().SetControlSetting(Key::QZTrimmerCrossProcess, L"True"), kOk);
    auto* control = Make<JPUITrimPageSize>(
        Key::PageSize, false,
        UIFlag::Row | JPUITrimPageSize::kOfferCatalog | JPUITrimPageSize::kOfferCustomSize);
    Driver window = Show();
    EXPECT_TRUE(window.IsEnabled(Key::PageSize));
    EXPECT_EQ(window.Shown(Key::PageSize), "A3");

    control->ReloadUI(true);
    EXPECT_EQ(control->GetOptionStartIndex(), 4);
    // A3 is 1190.55 points high, beyond the 1000 that the trimmer takes, so the list drops it. The
    // job keeps A3 all the same, because reloading the list must not write to the job.
    EXPECT_EQ(control->FindString("A3"), wxNOT_FOUND);
    EXPECT_EQ(Setting(Key::PageSize), "A3") << "what the list offers changes no job";

    ChooseFromCatalog(L"22");
    window.Choose(Key::PageSize, "Select From Paper Catalog...");
    // The same limit applies to the catalog: the A3 media 12 and 32 and the SRA3 medium 21 are
    // missing.
    EXPECT_EQ(offered, (Strings{L"11", L"22", L"23", L"31", L"41"}));
    EXPECT_EQ(Setting(Key::QZMediaType), "Gloss");
    EXPECT_EQ(window.Shown(Key::PageSize), "A4");
    EXPECT_TRUE(window.ShowsText("Coated gloss 170, A4"));

    settingDialogs.onCustomSize = [&](const SettingDialogs::CustomSize& request) {
        EXPECT_EQ(request.widthRange, VYXRANGE(28300, 93600));
        EXPECT_EQ(request.heightRange, VYXRANGE(42000, 100000))
            << "from the printer's least to the trimmer's most";
        return String(L"500.00 600.00");
    };
    window.Choose(Key::PageSize, "Custom Paper Size...");
    EXPECT_EQ(Setting(Key::PageSize), "CustomPageSize0");
    // A typed size belongs to no medium, so the medium and its name beside the control both go.
    EXPECT_EQ(Setting(Key::QZPCMID), "-1");
    EXPECT_FALSE(window.ShowsText("Coated gloss"));

    control->ReloadUI(false);
    EXPECT_EQ(control->FindString("Custom Paper Size..."), wxNOT_FOUND);
    EXPECT_EQ(window.Shown(Key::PageSize), "500.00 x 600.00 Points");

    // A medium of a family holds the size on the other pages; here the user can choose another medium.
    Model().SetControlEnabled(Key::PageSize, false);
    control->EnableUI(true);
    EXPECT_TRUE(window.IsEnabled(Key::PageSize));
    Session().GetJobManager().GetJob(0)->m_bReadOnlyJob = true;
    control->EnableUI(true);
    EXPECT_FALSE(window.IsEnabled(Key::PageSize)) << "the job is read-only";
}

TEST_F(MediaControls, AnotherTrimSizeEndsTheSizeNameWithTheFamily)
{
    sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", "\"yes\"");
    Open({"101"});
    Make<JPUITrimPageSize>(Key::PageSize, true, UIFlag::Row | JPUITrimPageSize::kOfferCatalog);
    // The trimmer, the family and its size name are set in one call, so that the window opens on a
    // job where they already belong together.
    Model().SetControlsSettings(
        {{Key::QZTrimmerCrossProcess, kTrue}, {Key::QZPCMID, "100"}, {Key::QZSizeName, "A4"}}, false, true);
    // Choosing SRA4 must clear the medium and the size name together, or the job would keep a size
    // name without a family.
    Show().Choose(Key::PageSize, "SRA4");
    EXPECT_EQ(Setting(Key::PageSize) + " " + Setting(Key::QZPCMID), "SRA4 -1");
    EXPECT_EQ(Setting(Key::QZSizeName), "");
}

TEST_F(MediaControls, SizeNamesFollowAFamilyAndAPageSize)
{
    sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", "\"yes\"");
    sample.Set("server.json", "/dictionaries/XJ7_SYSTEM/AllowCustomSizeWithPaperCatalog", "\"YES\"");
    Open({"101"});
    auto* control = Make<JPUISizeName>(Key::QZSizeName, UIFlag::Row);
    Driver window = Show();
    control->UpdateUIOptions(L"200", L"SRA3", false);
    // "Custom" is there because the server allows custom sizes along with the catalog. Family 100
    // has no SRA3, and for it the list is empty.
    EXPECT_EQ(window.Entries(Key::QZSizeName), (Strings{L"Custom", L"SRA3"}));
    EXPECT_EQ(window.Shown(Key::QZSizeName), "SRA3");
    String key;
    EXPECT_TRUE(control->DisplayStringToOptionKey(L"Custom", key));
    EXPECT_EQ(key, kCustomSizeName);
    control->UpdateUIOptions(L"100", L"SRA3", false);
    EXPECT_EQ(window.Entries(Key::QZSizeName), Strings());

    control->m_bMMDialog = control->m_bTabEntry = true;
    // With no page size to go by, the list shows each size of the family, after an entry that asks
    // for a choice.
    control->UpdateUIOptions(L"300", GetUnknownSetting(), false);
    EXPECT_EQ(window.Entries(Key::QZSizeName), (Strings{L"Choose...", L"A3", L"A4"}));
}

TEST_F(MediaControls, TheLockOfTheCatalogHoldsWhatAMediumSets)
{
    Open({"101"}, JP_SCOPE_VIRTUAL_PRINTER);
    Make<JPUIPaperCatalog>(Key::QZPCMID, UIFlag::Row);
    Show().ClickLock(Key::QZPCMID);
    for (const wchar_t* key : {Key::QZPCMID, Key::PageSize, Key::QZMediaWeight, Key::QZDuplex}) {
        bool locked = false;
        Model().GetControlLocked(key, locked);
        // This compares addresses, not texts. It works because the list above holds the very
        // constant that is compared here.
        EXPECT_EQ(locked, key != Key::QZDuplex) << String(key);
    }
}
}  // namespace
