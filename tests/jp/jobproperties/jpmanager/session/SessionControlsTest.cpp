// What the session tells the window about controls, and the controls that follow others.
#include "ScriptedWindow.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/rules/CoverConstraints.h"
#include "tests/jp/core/Translations.h"

using testing::Contains;
using testing::ElementsAre;

namespace
{
TEST(ControlTypes, FollowKindFlagsAndHost)
{
    SampleJobs sample;
    auto session = sample.Open({"101"});
    QZControlInfo& model = session->GetModel();
    const struct {
        const wchar_t* keyword;
        CTRL_UITYPE kind;
        const wchar_t* flags;
        size_t options;
        ControlType type;
    } cases[] = {
        {L"*Two", UI_PICK_ONE, L"", 2, ControlType::RadioButtons},
        {L"*Three", UI_PICK_ONE, L"", 3, ControlType::ComboBox},
        {L"*TwoInAList", UI_PICK_ONE, L"ComboBox", 2, ControlType::ComboBox},
        {L"*FirstFlagCounts", UI_PICK_ONE, L"RadioButton|CheckBox", 3, ControlType::CheckBox},
        {L"*Switch", UI_BOOLEAN, L"", 2, ControlType::CheckBox},
        {L"*SwitchAsButtons", UI_BOOLEAN, L"RadioButton", 2, ControlType::RadioButtons},
        {L"*Number", UI_RANGE, L"CheckBox", 0, ControlType::Spin},
    };
    // The kind counts first: a range stays a spin control even with the CheckBox flag. For the
    // pick-one rows a flag beats the number of options, and without one, two options give radio
    // buttons and three a combo box. When both flags are given, CheckBox wins although RadioButton
    // stands before it in the text.
    for (const auto& row : cases) {
        ASSERT_TRUE(model.CreateControl(Key::FPMedia, row.kind, row.flags, {row.keyword, L"Name"}, false));
        KeyValues options = {{L"False", L"No"}, {L"True", L"Yes"}, {L"Maybe", L"Maybe"}};
        // The three options are cut to the number of the row, so two leaves False and True, and
        // the range gets none.
        options.resize(row.options);
        model.UpdateControlOptions(row.keyword, options);
        EXPECT_EQ(session->GetControlUIType(row.keyword), row.type) << row.keyword;
    }

    EXPECT_EQ(session->GetControlUIType(L"*Nothing"), ControlType::Absent);
    EXPECT_EQ(session->GetControlUIType(Key::QZColorantHelpKey), ControlType::Absent);
    session.reset();
    // The same keyword is a mere note for an application and an entry of its own type for
    // customization, so the type cannot be worked out from the control alone.
    for (const auto& [scope, type] : {std::pair(JP_SCOPE_APPLICATION, ControlType::Note),
                                      std::pair(JP_SCOPE_CUSTOMIZATION, ControlType::UserAuthName)}) {
        const auto ofHost = sample.Open({"101"}, scope);
        ofHost->GetModel().SetControlHidden(Key::QZUserAuthName, false);
        EXPECT_EQ(ofHost->GetControlUIType(Key::QZUserAuthName), type);
    }
}

TEST(ControlTypes, OnlySomeHostsLeaveSettingsToTheDocument)
{
    const struct {
        JPUIScope scope;
        const wchar_t* keyword;
        bool allowed;
    } cases[] = {
        {JP_SCOPE_HOT_FOLDER, Key::QZDuplex, true},
        {JP_SCOPE_HOT_FOLDER, Key::QZImposeTemplate, false},
        // The sample server does make-ready work.
        {JP_SCOPE_APPLICATION_VARIANT, Key::QZDuplex, false},
        {JP_SCOPE_APPLICATION, Key::QZDuplex, false},
        {JP_SCOPE_DRIVER, Key::QZDuplex, false},
    };
    SampleJobs sample;
    // The scope is given when a session is opened, hence a new session for each row. The hot
    // folder shows that the answer also depends on the keyword: duplex may be left to the
    // document, the imposition template may not.
    for (const auto& row : cases)
        EXPECT_EQ(sample.Open({"101"}, row.scope)->IsUnknownSettingAllowed(row.keyword), row.allowed)
            << row.scope;

    const auto variant = sample.Open({"101"}, JP_SCOPE_APPLICATION_VARIANT);
    EXPECT_TRUE(variant->HasServerBalanceControls_Or_MakeReadyFeature(Key::QZDuplex));
    // The make-ready flag is what held the variant back. Once it is cleared, the same session and
    // keyword give the opposite answer, which the table above cannot show.
    variant->GetModel().m_bMakeReady = false;
    EXPECT_FALSE(variant->HasServerBalanceControls_Or_MakeReadyFeature(Key::QZDuplex));
    EXPECT_TRUE(variant->IsUnknownSettingAllowed(Key::QZDuplex));
}

TEST(Texts, EveryOptionThatWasAddedLaterIsTranslated)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    QZControlInfo& model = session->GetModel();
    model.CreateControlOptions(Key::QZMediaType, {{L"Silk", L"Silk"}, {L"Wool", L"Wool"}}, true);
    // The text alternates between an original and its translation, one to a line. The object has
    // to exist before LocalizeControlStrings runs and stay alive while the names are looked up.
    const Translations german("Silk\nSeide\nWool\nWolle\n");
    session->LocalizeControlStrings();

    Strings names;
    model.GetControlOptionNames(Key::QZMediaType, names);
    EXPECT_THAT(names, testing::IsSupersetOf({String(L"Seide"), String(L"Wolle")}));
}

TEST(Texts, StationsAreNamedAfterTheirColorants)
{
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {{L"20", L"Clear toner mode:"},
                                                               {L"21", L"Clear Dry Ink Mode"},
                                                               {L"22", L"Clear Specialty color mode"}};
    for (const auto& [version, expected] : cases) {
        SampleJobs sample;
        sample.AddJobs({"101"});
        // The session is created by hand instead of through sample.Open, because the printer's
        // options have to be changed before SetUIData runs. KeyToDisplayString then shows which
        // wording the version selects, for example "Clear toner mode:" for 20.
        const auto session =
            JPUISession::Create(sample.GetServer(), JP_SCOPE_APPLICATION, sample.GetServer().TakeJobs());
        KeyValues& printer = session->GetModel().m_szQZSpecialOptions;
        StrUtl::SetValue(printer, {Key::QZCDI_Version, version});
        StrUtl::SetValue(printer, {Key::QZDispUIStrForSpecTonerFromPPDKey, L"False"});
        session->SetUIData();

        String name;
        session->KeyToDisplayString(Key::QZColorant1Area, name);
        EXPECT_EQ(name, String(expected));
    }
}

TEST(Units, OfTheFinisherBeginWithThatOfTheHost)
{
    SampleJobs sample;
    sample.AddJobs({"101"});
    const auto session =
        JPUISession::Create(sample.GetServer(), JP_SCOPE_APPLICATION, sample.GetServer().TakeJobs());
    // The default unit has to be set before SetUIData, which is where the units of creasing and
    // slitting get their first value. A sample.Open would leave no room for this call, so the
    // session is created step by step.
    session->SetDefaultUnit(kInch);
    session->SetUIData();
    for (const wchar_t* key : {Key::QZCreaseUnit, Key::QZSlitUnit})
        EXPECT_EQ(session->GetModel().GetSetting(key, 0), L"Inches") << key;
}

TEST(Equipment, ThatIsMissingTakesItsControlsAlong)
{
    for (const bool installed : {true, false}) {
        // The sample is made anew in each round, since one of them edits devices.json and the edit
        // has to precede the opening of the session.
        SampleJobs sample;
        const std::string devices = sample.Read("devices.json");
        const std::string with = R"("QZTrimmerProfileOpt": "True")";
        // Without this stop, a changed sample file would make find() return npos, and replace()
        // would throw instead of giving a clear failure.
        ASSERT_NE(devices.find(with), devices.npos);
        if (!installed)
            sample.Write("devices.json", std::string(devices).replace(devices.find(with), with.size(),
                                                                      R"("QZTrimmerProfileOpt": "False")"));
        const auto session = sample.Open({"101"});
        EXPECT_EQ(session->IsQT861Installed(), installed);
        EXPECT_EQ(session->GetModel().IsControlHidden(Key::QZTUProfileBody), !installed);
        // These hold in both rounds: losing the trimmer hides its controls but must not touch the
        // finisher or the toner equipment.
        EXPECT_EQ(Shown(session, Key::QZFinisherOpt), "PB300");
        EXPECT_TRUE(session->IsHighGlossClearInstalled());
        EXPECT_FALSE(session->IsSpecialTonerInstalled());
    }
}

TEST(PaperCatalog, ADriverGetsTheSizeOfAMediumAsPrintSize)
{
    SampleJobs sample;
    sample.Connect({SCOPE_DRIVER});
    const auto session = sample.Open({"101"}, JP_SCOPE_DRIVER);
    // For a driver, the paper is the print size, while PageSize belongs to the document. Medium 12
    // is therefore answered as QZPrintSize A3.
    KeyValues named;
    ASSERT_EQ(session->GetPaperCatalogItemPPDvalues(L"12", named), kOk);
    EXPECT_EQ(Value(named, Key::QZPrintSize), "A3");
    EXPECT_EQ(Value(named, Key::PageSize), "");

    // Medium 23 has no named size, so the print size becomes the custom option and the lengths go
    // into its setting. The page size of the document stays A4.
    ASSERT_EQ(session->PopulatePaperCatalog(L"23", false), kOk);
    EXPECT_EQ(Shown(session, Key::QZPrintSize), "CustomPrintSize");
    // Fed with the long edge first.
    EXPECT_EQ(session->GetModel().GetCustomPageSizeSetting(-1), String(L"879.00 652.00"));
    EXPECT_EQ(Shown(session, Key::PageSize), "A4");
}

TEST(PaperCatalog, AMediumBringsItsWeightWhateverTheTabPagesAre)
{
    SampleJobs sample;
    const auto session = sample.Open({"108"});
    Build(session);
    // Both media go into one session, one after the other, so the second weight cannot be a
    // leftover of the first: Heavy has to become Medium.
    for (const auto& [medium, weight] : {std::pair(L"31", "Heavy"), {L"11", "Medium"}}) {
        ASSERT_EQ(session->PopulatePaperCatalog(medium, true), kOk);
        EXPECT_EQ(Shown(session, Key::QZMediaWeight), weight);
    }
}

TEST(PaperCatalog, AFamilyOffersItsSizesAndGovernsTheMedia)
{
    SampleJobs sample("sample-families");
    ScriptedWindow window(sample);
    const auto session = sample.Open({"101"});
    Build(session);
    session->EnableDisablePCRelatedControls();
    EXPECT_TRUE(IsEnabled(session, Key::QZMediaType));
    EXPECT_FALSE(IsEnabled(session, Key::QZSizeName));

    // 200 names a family, not a single medium. UpdateSizeNameUIOptions then hands the sizes of its
    // members to the window, which records them under the keyword.
    Choose(session, Key::QZPCMID, L"200");
    session->UpdateSizeNameUIOptions();
    EXPECT_THAT(window.options[Key::QZSizeName], testing::IsSupersetOf({String(L"A4"), String(L"SRA3")}));
    ASSERT_EQ(session->PopulateSizeId(L"SRA3", {}), kOk);
    EXPECT_THAT(window.refreshed, Contains(String(Key::PageSize)));
    // The enabled states are asked for anew after the choice, as they have turned round: the
    // family now governs the media type, and the size name can be chosen.
    session->EnableDisablePCRelatedControls();
    EXPECT_FALSE(IsEnabled(session, Key::QZMediaType));
    EXPECT_TRUE(IsEnabled(session, Key::QZSizeName));

    // Family 200 in size SRA3 is medium 21, and this member is what the job stores, not the number
    // of the family.
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("101", "QZPCMID"), "21");
}

TEST(PaperCatalog, AnEntryForbidsWhatItsSizeWithinAFamilyDoes)
{
    const KeyValue punch(Key::QZPunchEdge, L"2Left");
    const KeyValue staple(Key::QZStapler, L"StapleFreeUpLeft");
    const struct {
        std::string entry;
        KeyValue setting;
        bool isForbidden;
    } rows[] = {{R"("RangeProp0_0": "QZPCMID:21")", punch, true},
                {R"("RangeProp0_0": "QZPCMID:22")", punch, false},
                {R"("RangeProp0_0": "QZPCMID:11")", staple, false},
                {R"("RangeProp0_0": "QZPCMID:12")", staple, true},
                // A size of its own beside the family.
                {R"("RangeProp0_0": "QZPCMID:-1", "RangeProp0_1": "QZPCMGID:200",
                    "RangeProp0_2": "QZSizeName:custom_size_overide", "RangeProp0_3": "QZPrintSize:A4")",
                 punch, false}};
    SampleJobs sample("sample-families");
    for (const auto& [entry, setting, isForbidden] : rows) {
        // The job gets one media entry for page 2 with the properties of the row, so that the
        // constraint comes from the entry and not from the paper of the whole job. Punching on the
        // left is forbidden by medium 21 but not by 22, although both belong to family 200.
        sample.Patch("jobs.json",
                     R"({"101": {"attributes": {"QZMMInUse": "True", "RangeNum0": "2", )" + entry + "}}}");
        for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_DRIVER}) {
            SCOPED_TRACE(entry + " " + std::to_string(scope));
            const auto session = sample.Open({"101"}, scope);
            QZControlInfo& model = session->GetModel();
            bool constrained = false;
            model.IsControlOptionConstrained(setting, constrained);
            EXPECT_EQ(constrained, isForbidden);

            // The second way builds the constraints of the entries anew and asks about the setting
            // against QZMMInUse. Both ways have to agree, or a reset would allow what the opening
            // of the job has forbidden.
            model.CreateMixedMediaConstraints(0, false);
            model.IsControlOptionConstrainedByOption({Key::QZMMInUse, kTrue}, setting, constrained);
            EXPECT_EQ(constrained, isForbidden) << "on reset";
            // Undoes CreateMixedMediaConstraints, so the two calls belong together.
            model.RestoreMixedMediaConstraints();
        }
    }
}

TEST(PaperCatalog, OneJobThatForbidsAChangeKeepsTheMediaDisabled)
{
    // The job that forbids the change stands first in one row and last in another, as its place
    // must not matter. The third row needs no such job: there it is the user who may not change
    // it.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"admin", {"103", "101"}}, {"admin", {"101", "104"}}, {"guest", {"101"}}};
    SampleJobs sample("sample-families");
    for (const auto& [user, jobs] : cases) {
        sample.Connect({SCOPE_APPLICATION, user});
        const auto session = sample.Open(jobs);
        session->EnableDisablePCRelatedControls();
        // The second call follows on purpose: it must not enable again what the first has just
        // disabled.
        session->EnablePCRelatedControls();
        EXPECT_FALSE(IsEnabled(session, Key::QZMediaType)) << user << " " << jobs.front();
    }
}

TEST(PageRange, CountsSheetsWhileTheJobIsImposed)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    // The key of the page range is asked of the model rather than written out, since the range
    // moves between this key and QZOutPrintRange.
    const String pages = session->GetModel().GetPageRangeKey();
    Choose(session, pages, L"1-2");
    Choose(session, Key::QZNUpOption, L"2ULH");
    // Choosing an imposition does not move the range by itself here; this call does. With 2ULH,
    // "1-2" goes over to the output range and counts sheets; with 1UP it comes back to the page
    // range.
    session->UpdateNupPageRange();
    EXPECT_EQ(Shown(session, Key::QZOutPrintRange), "1-2");
    EXPECT_EQ(Shown(session, Key::QZOutPrintUnits), "Sheets");
    EXPECT_NE(Shown(session, pages), "1-2");

    Choose(session, Key::QZNUpOption, L"1UP");
    session->UpdateNupPageRange();
    EXPECT_EQ(Shown(session, Key::QZOutPrintRange), "");
    EXPECT_EQ(Shown(session, pages), "1-2");
}

TEST(OutputProfiles, FollowTheColorMode)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    // Rebuilds the list of profiles for the current color mode and returns its keys. It also
    // checks that the selected profile is in the new list, because a change of mode can drop the
    // one that was selected before.
    const auto profiles = [&] {
        session->ResetQZOutProfileControlOption(true);
        Strings options;
        session->GetModel().GetControlOptionKeys(Key::QZOutProfile, options);
        EXPECT_THAT(options, Contains(String(wxString::FromUTF8(Shown(session, Key::QZOutProfile)))));
        return options;
    };
    const Strings cmyk = profiles();
    Choose(session, Key::QZColorMode, L"CMYKPLUS");
    Choose(session, Key::QZProcessNColorants, L"CMYKOrange");
    EXPECT_NE(profiles(), cmyk);
    // Going back to CMYK has to give the first list again, so nothing of the extra colorant may
    // stay behind.
    Choose(session, Key::QZColorMode, L"CMYK");
    EXPECT_EQ(profiles(), cmyk);
}

TEST(Showing, AllThatFollowsTheSelectionOfJobsWritesNothing)
{
    for (const char* address : {"sample", "sample-families"}) {
        SampleJobs sample(address);
        // Opens the same two jobs, makes the calls that just prepare the display if asked to,
        // saves, and returns what went out for both jobs. The session is new each time, so the two
        // runs differ in nothing but those calls.
        const auto savedAfter = [&](bool showing) {
            const auto session = sample.Open({"101", "102"});
            if (showing) {
                session->LocalizeControlStrings();
                session->LocalizeCustomPageSizeOption();
                session->UpdateNupPageRange();
                session->SetCurvePresetOptions(false);
                session->ResetQZOutProfileControlOption(false);
                session->UpdateSizeNameUIOptions();
                session->EnableDisablePCRelatedControls();
                session->UpdateAutoAdjustmentControl();
                session->GetFactoryDefaults();
                session->GetHoldQueueDefaults();
            }
            EXPECT_TRUE(session->SaveJobs());
            return std::pair(sample.GetOutgoing(0), sample.GetOutgoing(1));
        };
        // The run without the display calls is the measure. Comparing whole outgoing jobs catches
        // a setting that one of the calls has changed without being asked.
        const auto unseen = savedAfter(false);
        EXPECT_EQ(savedAfter(true), unseen) << address;
    }
}

TEST(BookletCover, ASecondCallUndoesTheFirst)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    const KeyValue gloss(Key::QZMediaType, L"Gloss");
    const KeyValue gray(Key::QZColorMode, L"Grayscale");
    const KeyValues options = {gloss, KeyValue(Key::QZDuplex), KeyValue(Key::QZDuplex)};
    const KeyValues others = {gray, {}, {}};
    // QZDuplex is listed twice with opposite states, and the vector is not const because it goes
    // into the call again in each round.
    std::vector<bool> states = {true, false, true};

    for (const bool forCover : {true, false, true, false}) {
        // The four rounds use the same arguments, so what alternates has to come from the calls
        // themselves. After an odd call Gloss with Grayscale is blocked and the constraints of
        // QZDuplex are off; after an even one both are as before.
        session->SetBookletCoverDynamicConstraints(options, others, states);
        bool blocked = false;
        session->GetModel().IsControlOptionConstrainedByOption(gloss, gray, blocked);
        EXPECT_EQ(blocked, forCover);
        EXPECT_EQ(session->GetModel().GetControlConstraintEnabled(Key::QZDuplex), !forCover);
    }
}

TEST(BookletCover, ItsConstraintsHoldForAScope)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    QZControlInfo& model = session->GetModel();
    const KeyValue gloss(Key::QZMediaType, L"Gloss");
    const KeyValue gray(Key::QZColorMode, L"Grayscale");
    // The table is just stored here. It takes effect when a CoverConstraints is built and is
    // undone when that object goes out of scope, so an early return cannot leave the constraints
    // of the cover in force.
    model.SetBookLetCoverDynamicConstraintsTable({{gloss, gray}}, {false});
    const auto isBlocked = [&] {
        bool blocked = false;
        model.IsControlOptionConstrainedByOption(gloss, gray, blocked);
        return blocked;
    };
    {
        const CoverConstraints ofCover(*session);
        EXPECT_TRUE(isBlocked());
        EXPECT_FALSE(model.GetControlConstraintEnabled(Key::QZDuplex));
    }
    EXPECT_FALSE(isBlocked());
    EXPECT_TRUE(model.GetControlConstraintEnabled(Key::QZDuplex));
}

TEST(Conflicts, LeaveOutTheKeywordsThatADialogHides)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    Choose(session, Key::QZDuplex, L"TopTop");
    session->GetModel().AddConstraint({Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L"Gloss"}, true, false);
    // The refused value is still remembered as a conflict, and this is what GetConstraintInfo
    // reports afterwards.
    ASSERT_EQ(session->GetModel().SetControlSetting(Key::QZMediaType, L"Gloss"), kConstrained);

    KeyValues conflict, changes;
    EXPECT_TRUE(session->GetConstraintInfo(conflict, changes));
    // The setting that was tried comes first, followed by the one that stands in its way.
    EXPECT_THAT(conflict,
                ElementsAre(KeyValue(Key::QZMediaType, L"Gloss"), KeyValue(Key::QZDuplex, L"TopTop")));
    // With QZDuplex hidden, the conflict has no partner left to show, so the session reports none
    // at all.
    session->m_szConstraintFilterKeys = {Key::QZDuplex};
    // Each assignment empties a list and passes on that same list, so nothing of the first call
    // can be mistaken for an answer.
    EXPECT_FALSE(session->GetConstraintInfo(conflict = {}, changes = {}));
}
}  // namespace
