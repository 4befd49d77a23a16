// What the server holds after jobs have been saved.
#include "EditedJobs.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

namespace
{
// Names of sample installations that several tests walk through with the same edits. Those loops
// ask for jobs 101 to 104 in both, so a name added here needs these jobs too.
constexpr const char* kServers[] = {"sample", "sample-families"};

// Splices raw JSON between the braces of {"101": {"attributes": {...}}}. The members therefore
// come as "key": value pairs with commas between them and none at the end. Attributes that are not
// named keep their value, so a test adds just what it is about. It has to run before the job is
// opened.
void AddAttributes(SampleJobs& sample, const std::string& job, const std::string& members)
{
    sample.Patch("jobs.json", R"({")" + job + R"(": {"attributes": {)" + members + "}}}");
}

// A JSON member without braces, so that it can follow other members in AddAttributes or go to
// RequireCipher. Its 16 hex digits make 8 bytes, the length of a DES key.
const std::string kDesKeys = R"("QZOEMEncryptKey_Algo": "133457799BBCDFF1")";
// Two members in one piece of text, in the same form as above. The first has 64 hex digits, 32
// bytes, as AES-256 takes; the second has 32 digits, the 16 bytes of one AES block.
const std::string kAesKeys =
    R"("QZOEMEncryptKey_Algo": "000102030405060708090A0B0C0D0E0F101112131415161718191A1B1C1D1E1F",
       "QZOEMEncryptKey_Algo_Extra": "00000000000000000000000000000000")";
}  // namespace

// A job is opened and saved without an edit, and the attributes on the server are compared as a
// whole. A value that is merely rewritten in another form fails here just like one that is lost or
// added.
TEST(Saving, JobsThatNobodyChangesStayAsTheyAreOnTheServer)
{
    for (const char* address : kServers) {
        SampleJobs sample(address);
        // Chapters are deliberately out of order: "3,10,2" has to come back as that text, neither
        // sorted nor trimmed to the document. The two template attributes hold the same path, and
        // both have to stay.
        AddAttributes(sample, "101", R"("QZImageUnit": "MM", "QZImageFrontX": "5", "Chapters": "3,10,2",
            "ChaptersOn": "True", "IntChapters": "10", "QZImpLayout": "2x1", "QZImposeTemplate": "/t/a.tpl",
            "QZTemplatePath": "/t/a.tpl", "PageChapters": "3", "PageChaptersOn": "True")");
        // The comparison looks at the first job of a selection. The pair therefore comes in both
        // orders, so that 101 and 102 each take their turn in front while the other one brings
        // differing values.
        for (const char* selection : {"101", "102", "103", "104", "101 102", "102 101"}) {
            std::istringstream words(selection);
            // Splits at white space: "101 102" becomes {"101", "102"}. The empty braces are the
            // iterator for the end of the stream.
            const std::vector<std::string> ids{std::istream_iterator<std::string>(words), {}};
            SCOPED_TRACE(address + testing::PrintToString(ids));
            // Taken before the session opens, so that whatever opening alone would alter shows up
            // as a difference as well.
            const auto before = sample.JobAttributes(ids.front());
            const auto session = sample.Open(ids);
            Strings changed;
            session->GetModel().ControlsHaveBeencChanged(changed, 0);
            EXPECT_THAT(changed, testing::Not(testing::Contains(Key::QZImageUnit)));
            // The second round starts from what the first one has left behind. A value that is
            // stable when it comes from the server, but changes once the session takes its own
            // saved state as the base, is found here.
            for (int save = 0; save < 2; ++save) {
                SaveAndSend(sample, session);
                EXPECT_THAT(sample.JobAttributes(ids.front()), testing::ContainerEq(before));
            }
            EXPECT_FALSE(session->JobNeedsRerip(0));
        }
    }
}

// The same round trip for the jobs as the samples bring them, without added attributes. Here the
// list that goes to the host is examined too, and not just the result on the server.
TEST(Saving, EverySampleJobIsWhole)
{
    const std::pair<const char*, std::vector<std::string>> servers[] = {
        {"sample", {"101", "102", "103", "104", "105", "106", "107", "108", "109", "110", "111"}},
        {"sample-studio", {"201", "202", "203", "204", "205"}},
    };
    for (const auto& [address, jobs] : servers) {
        SampleJobs sample(address);
        for (const std::string& job : jobs) {
            SCOPED_TRACE(job);
            const auto before = sample.JobAttributes(job);
            SaveAndSend(sample, sample.Open({job}));
            EXPECT_THAT(sample.JobAttributes(job), testing::ContainerEq(before));
            // What goes out twice would double with the host's next save.
            const Strings keys = KeysOf(sample.GetOutgoing());
            // The set drops repeated keys, so the sizes are equal only if no key occurs twice. A
            // list of three settings with one key repeated would give 2 against 3.
            EXPECT_EQ(std::set<String>(keys.begin(), keys.end()).size(), keys.size());
        }
    }
}

/// Its printer knows tabs, but no other mixed media.
TEST(Saving, TabsThatTheUserGivesUpAreGone)
{
    SampleJobs sample("sample-studio");
    AddAttributes(sample, "203", R"("ChaptersOn": "True", "Chapters": "5,17")");
    const auto session = sample.Open({"203"});
    // Drops the mixed media of the selected jobs. The tabs were given as Chapters, yet giving them
    // up must not touch that attribute: the checks below want the mixed media switched off, no
    // first range, and the old "5,17".
    session->GetModel().ResetMixedMedia(kSelectedJobs, false);
    SaveAndSend(sample, session);
    auto job = sample.JobAttributes("203");
    EXPECT_EQ(job["QZMMInUse"], "False");
    // Asks with count, since operator[] would create the key and make a missing range look like an
    // empty one.
    EXPECT_EQ(job.count("RangeNum0"), 0u);
    EXPECT_EQ(job["Chapters"], "5,17") << "the window does not show them";
}

// An entry is added to a list that holds things this printer does not offer. Saving writes the
// list anew, and what the user could not see must still be in it afterwards.
TEST(Saving, WhatThePrinterDoesNotOfferStaysBesideANewEntry)
{
    const std::pair<const char*, const char*> jobs[] = {
        {"203", R"("RangeNum1": "1", "RangeProp1_0": "QZMMCover:PrintFront", "RangeProp1_1": "QZPCMID:21",
                   "RangeNum2": "17-24", "RangeProp2_0": "QZMediaColor:Yellow")"},
        {"202", R"("QZMMInUse": "True", "RangeNum0": "^5", "RangeProp0_0": "TabNum:1",
                   "RangeProp0_1": "QZMMInsType:Tab", "RangeProp0_2": "QZMediaType:Tabstock",
                   "RangeProp0_3": "MM_A0", "MM_A0_Text": "Prices", "MM_A0_Coord": "607:728")"},
    };
    for (const auto& [job, entries] : jobs) {
        SampleJobs sample("sample-studio");
        AddAttributes(sample, job, entries);
        // Reads the server again at every call. Values are collected without their keys, because
        // an entry may get another number: what was RangeProp1_0 may come back as RangeProp2_0.
        // The job is captured by a copy of its own, since before C++20 a lambda cannot capture a
        // structured binding.
        const auto getValues = [&, job = job] {
            std::vector<std::string> values;
            for (const auto& attribute : sample.JobAttributes(job))
                values.push_back(attribute.second);
            return values;
        };
        const auto before = getValues();
        const auto session = sample.Open({job});
        session->GetModel().GetMixedMediaInfo()->AddPageSetting(MM_PAGE_RANGE, {{Key::QZMediaColor, L"Pink"}},
                                                                L"3", true, 1);
        SaveAndSend(sample, session);
        // Elements are matched one to one, so a value that occurred twice before has to occur at
        // least twice after. The new pink page is allowed on top.
        EXPECT_THAT(getValues(), testing::IsSupersetOf(before)) << job;
        EXPECT_THAT(getValues(), testing::Contains("QZMediaColor:Pink")) << job;
    }
}

// A tab's text has coordinates that depend on the paper. They have to be worked out after a change
// of size even if the description lacks the two features taken out here.
TEST(Saving, TabsArePlacedAnewWhateverElseThePrinterLacks)
{
    SampleJobs sample;
    const std::string file = "descriptions/en/press.ppd";
    // The 8-bit conversions map each byte to one character and back, so that writing the file
    // changes nothing but the replaced names, whatever encoding the description has.
    wxString description = wxString::From8BitData(sample.Read(file).c_str());
    for (const char* feature : {"QZEnableChapter", "QZMixedMediaEnforceConstraints"})
        ASSERT_GT(description.Replace(feature, "QZSomething"), 0u) << feature;
    sample.Write(file, description.To8BitData().data());
    const auto session = sample.Open({"102"});
    Choose(session, Key::PageSize, "A3");
    SaveAndSend(sample, session);
    EXPECT_NE(sample.JobAttribute("102", "MM_A0_Coord"), "");
    EXPECT_EQ(sample.JobAttribute("102", "Chapters"), "5,17");
}

// Attributes of which the window shows little or nothing are given to job 101, one group at a
// time, and must survive a save without edits. Some groups are incomplete on purpose, such as a
// RangeNum2 without ranges 0 and 1 or a RangeProp2_1 without its RangeProp2_0: such numbering has
// to stay as well.
TEST(Saving, WhatLivesBesideTheControlsSurvives)
{
    constexpr const char* kJobs[] = {
        R"("QZSlipsheet": "True", "SlipSheet_QZMediaType": "Plain", "SlipSheet_QZPCMID": "22")",
        R"("CoverPage_QZMediaType": "Plain", "CoverPage_QZPCMID": "22")",
        R"("QZPadPrinting": "True", "PadCover_QZMediaType": "Plain")",
        R"("QZSPD_MediaType_00": "Plain", "QZSPD_MediaColor_00": "White", "QZSPD_PCMID_00": "22",
           "QZSPD_TraySwitch_00": "Tray1", "QZSPD_OutputBin_00": "Tray2")",
        // Behind a gap, nothing is read.
        R"("QZSPD_MediaType_00": "Plain", "QZSPD_MediaColor_00": "White", "QZSPD_PCMID_00": "22",
           "QZSPD_MediaType_02": "Heavy", "QZSPD_MediaColor_02": "Red", "QZSPD_PCMID_02": "21",
           "QZSPD_TraySwitch_02": "Tray3", "QZSPD_OutputBin_02": "Tray2")",
        R"("QZUseMaster": "formU1", "QZEnhancedTJ": "True", "QZEnTJVarPagesPerRecord": "3",
           "QZEnTJVariablePageMap": "1 2 3")",
        R"("QZMMInUse": "True", "RangeNum2": "5", "RangeProp2_1": "QZPCMID:22", "MM_A_Custom": "x")",
        R"("QZSubsetFinishingInUse": "True", "QZMMInUse": "True", "FinishDef": "Page", "FinishCount": "2",
           "PageRange0": "1-2", "StapleSet0": "2Left", "PageRange2": "4-5", "StapleSet2": "2Left",
           "FinishPageRange": "1-2,4-5", "RangeNum0": "1-2", "RangeProp0_0": "QZStapler:2Left",
           "RangeNum2": "4-5", "RangeProp2_0": "QZStapler:2Left")",
        R"("QZSubsetFinishingInUse": "True", "QZMMInUse": "True", "FinishDef": "Page", "FinishCount": "1",
           "PageRange0": "1-2", "StapleSet0": "2Left", "FinishPageRange": "1-2", "RangeNum0": "1-2",
           "RangeProp0_0": "QZStapler:2Left", "QZSubsetBindingForVideoRotation": "1")",
        R"("QZRIPBooklet": "TwoUp", "QZDuplex": "TopTop")",
        R"("PageSize": "CustomPageSize0", "CustomPageSize": "500.5 700")",
        R"("QZUserPageSize": "Flyer", "PresetName": "Staff newsletter", "PresetType": "SERVER")",
    };
    for (const char* address : kServers) {
        SampleJobs sample(address);
        // The file as it was before any group. It is written back for each group, or the
        // attributes of one would still be there for the next and could hide or cause a failure.
        const std::string plain = sample.Read("jobs.json");
        for (const char* attributes : kJobs) {
            sample.Write("jobs.json", plain);
            AddAttributes(sample, "101", attributes);
            const auto before = sample.JobAttributes("101");
            SaveAndSend(sample, sample.Open({"101"}));
            // Media get their names, and a booklet the settings that the description wants saved with it.
            auto after = sample.JobAttributes("101");
            // Goes through the former attributes alone, so additions are allowed here, unlike in
            // the tests that compare whole containers. An attribute that got lost reads as empty
            // and fails, unless it was empty before.
            for (const auto& [key, value] : before)
                EXPECT_EQ(after[key], value) << address << " " << key;
        }
    }
}

// Two jobs are edited together where they differ in duplex. The one value that the user chooses
// goes into both, and the differing one must not be evened out.
TEST(Saving, ChangingTheCopiesOfTwoJobsKeepsWhatTellsThemApart)
{
    for (const char* address : kServers) {
        SampleJobs sample(address);
        auto guide = sample.JobAttributes("101");
        auto report = sample.JobAttributes("102");
        auto session = sample.Open({"101", "102"});
        // Makes sure that the jobs really differ, as the rest would prove nothing otherwise.
        EXPECT_EQ(Shown(session, Key::QZDuplex), "(differs)");
        Choose(session, Key::NumCopies, "7");
        SaveAndSend(sample, session);
        // The expected result is the former attributes with this one value replaced. On the server
        // the name is "num copies", not that of the control.
        guide["num copies"] = report["num copies"] = "7";
        EXPECT_THAT(sample.JobAttributes("101"), testing::ContainerEq(guide));
        EXPECT_THAT(sample.JobAttributes("102"), testing::ContainerEq(report));

        // The same job objects again, not fetched anew.
        session.reset();
        session = sample.Open();
        // Index 1 is job 102, the second one opened above. Selecting comes first and loading
        // second, because the model takes its values from the jobs selected at the time it loads.
        // From then on the duplex is that of 102 alone instead of "(differs)".
        session->GetModel().SetJobSelected({1});
        session->GetModel().LoadSelectedJobs();
        EXPECT_EQ(Shown(session, Key::NumCopies), "7");
        EXPECT_EQ(Shown(session, Key::QZDuplex), "TopTop");
        SaveAndSend(sample, session);
        EXPECT_THAT(sample.JobAttributes("102"), testing::ContainerEq(report));
    }
}

// Three saves follow one another without anything being sent to the server. What goes to the host
// has to cover the changes of them together, not just those since the last save.
TEST(Saving, TheHostGetsTheChangesOfEverySave)
{
    SampleJobs sample;
    auto session = sample.Open({"101"});
    Choose(session, Key::QZDuplex, "TopTop");
    Choose(session, Key::Notes1, "Call first");
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZDuplex"), "TopTop");
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZColorMode"), "") << "not changed";

    // Goes back on the first choice. Leaving the setting out now would not do, for the host has
    // already been given "TopTop" and would keep it.
    Choose(session, Key::QZDuplex, "False");
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZDuplex"), "False") << "undoes the first save";

    session.reset();
    session = sample.Open();
    // This session changes the copies and nothing else. The note comes from the session before,
    // and has to go out again beside them.
    Choose(session, Key::NumCopies, "2");
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), "Notes1"), "Call first");
    EXPECT_EQ(Value(sample.GetOutgoing(), "num copies"), "2");
}

// Choosing an area for the first station also settles how its colorant is ripped, though nobody
// has chosen that. The second station is left alone and must get no such attribute.
TEST(Saving, AStationsColorantGoesOutWithItsArea)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    Strings areas;
    session->GetModel().GetControlOptionKeys(Key::QZColorant1Area, areas);
    // Takes the second area that the model offers rather than a fixed name. If there are fewer
    // than two, at() throws and the test fails.
    Choose(session, Key::QZColorant1Area, areas.at(1));
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("101", "QZColorant1Rip"), "Clear");
    EXPECT_EQ(sample.JobAttribute("101", "QZColorant2Rip"), "");
}

// One job has subset finishing and the other does not. A change of the output bin reaches both,
// but must not carry that flag over to the second job.
TEST(Saving, SubsetFinishingStaysWithItsJob)
{
    SampleJobs sample;
    AddAttributes(sample, "101", R"("SubsetFinishing": "True")");
    AddAttributes(sample, "102", R"("SubsetFinishing": null, "ChaptersOn": null, "Chapters": null)");
    const auto session = sample.Open({"101", "102"});
    Choose(session, Key::QZOutputBin, "Tray1");
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("101", "SubsetFinishing"), "True");
    // Both a missing attribute and "False" are right for the second job.
    EXPECT_NE(sample.JobAttribute("102", "SubsetFinishing"), "True");
}

// The same three blank sheets are added with and without a book, and the written places are
// compared. The caret stands on the side of the page where the sheet goes: behind page 1 is "1^",
// before page 121 is "^121".
TEST(Saving, SheetsGoWhereABookHasAPlaceForThem)
{
    SampleJobs sample;
    const auto getPlaces = [&](const wchar_t* booklet) {
        const auto session = sample.Open({"106"});
        Choose(session, Key::QZRIPBooklet, booklet);
        // The first element names its type so that the others can be plain braces. The flag tells
        // whether the sheet goes before the page or behind it.
        for (const auto& [page, before] : {std::pair(L"1", false), {L"121", true}, {L"5000", true}})
            EXPECT_GE(
                session->GetModel().GetMixedMediaInfo()->AddSetting(MM_BLANK_INSERT, {}, page, before, 1), 0);
        EXPECT_TRUE(session->SaveJobs());
        std::vector<std::string> places;
        for (const KeyValue& setting : sample.GetOutgoing())
            if (setting.key.StartsWith(L"RangeNum")) places.push_back(setting.value.utf8_string());
        return places;
    };
    // In the book the places are written in terms of the cover: behind page 1 becomes "^01",
    // before page 121 becomes "-1^", and page 5000, for which the book has no place, becomes "*".
    // Without a book, 5000 stays as it was entered.
    EXPECT_THAT(getPlaces(L"WrapCoverBookL"), testing::IsSupersetOf({"^01", "-1^", "*"}))
        << "behind the cover, before it, and nowhere";
    EXPECT_THAT(getPlaces(L"False"), testing::IsSupersetOf({"1^", "^121", "^5000"}));
}

// A size goes out as QZUserPageSize and not as PageSize too. An unknown size must produce neither,
// so its expected map is empty.
TEST(Saving, AHotFolderNamesThePageSizeOnceOrNotAtAll)
{
    SampleJobs sample;
    sample.Connect();
    const std::pair<String, std::map<std::string, std::string>> cases[] = {
        {GetUnknownSetting(), {}},
        {L"A4", {{"QZUserPageSize", "A4"}}},
        {L"SRA3", {{"QZUserPageSize", "SRA3"}}}};
    for (const auto& [size, expected] : cases) {
        sample.AddJob({{L"PageSize", size}, {L"CustomPageSize", GetUnknownSetting()}});
        const auto session = sample.Open(JP_SCOPE_HOT_FOLDER);
        ASSERT_TRUE(session->SaveJobs());
        std::map<std::string, std::string> named;
        for (const KeyValue& setting : sample.GetOutgoing())
            if (setting.key == L"PageSize" || setting.key == L"QZUserPageSize")
                named[setting.key.utf8_string()] = setting.value.utf8_string();
        // The whole maps are compared. A PageSize beside the QZUserPageSize would be a second
        // element and fail.
        EXPECT_EQ(named, expected);
    }
}

// Saving without an edit still has to put the layout and the creep among what the host gets,
// although they were not chosen in this session.
TEST(Saving, AHotFolderKeepsAnImpositionThatNobodyLooksAt)
{
    SampleJobs sample;
    AddAttributes(sample, "101", R"("QZImpLayout": "2-up", "QZCreepDir": "In")");
    const auto session = sample.Open({"101"}, JP_SCOPE_HOT_FOLDER);
    EXPECT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), L"QZImpLayout"), "2-up");
    EXPECT_EQ(Value(sample.GetOutgoing(), L"QZCreepDir"), "In");
}

// The job comes with pages in A4 but is printed on A3. That difference stays until somebody
// chooses a paper; from then on the print size follows the page size.
TEST(Saving, WhoChoosesThePaperOfADriversJobPrintsOnThat)
{
    SampleJobs sample;
    sample.AddJob({{"PageSize", "A4"}, {"QZPrintSize", "A3"}});
    const auto session = sample.Open();
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZPrintSize"), "") << "nobody has changed it";
    // A4 comes first because it is the size the job already has. Choosing it again is still a
    // choice, and must replace the A3 of the print size.
    for (const char* size : {"A4", "A3"}) {
        ASSERT_TRUE(session->SetAllOrNone({{Key::PageSize, size}}));
        // An unrelated change between choosing the paper and saving. It must not bring the former
        // print size back.
        ASSERT_TRUE(session->SetAllOrNone({{Key::QZDuplex, "TopTop"}}));
        ASSERT_TRUE(session->SaveJobs());
        const KeyValues saved = sample.GetOutgoing();
        // Both values are joined so that one comparison covers them: for A4 the text is "A4
        // SameAsPageSize".
        EXPECT_EQ(Value(saved, "QZUserPageSize") + " " + Value(saved, "QZPrintSize"),
                  String(size) + " SameAsPageSize");
    }
}

// The lengths have to come back as the same text in these scopes. Rounding to whole points, for
// example, would turn "566.93 595.28" into "567 595".
TEST(Saving, ACustomPrintSizeKeepsItsLengths)
{
    SampleJobs sample;
    sample.Connect();
    for (const JPUIScope scope : {JP_SCOPE_HOT_FOLDER, JP_SCOPE_VIRTUAL_PRINTER, JP_SCOPE_PRESET}) {
        sample.AddJob({{"QZPrintSize", "CustomPrintSize"}, {"CustomPrintSize", "566.93 595.28"}});
        const auto session = sample.Open(scope);
        ASSERT_TRUE(session->SaveJobs());
        EXPECT_EQ(Value(sample.GetOutgoing(), "CustomPrintSize"), "566.93 595.28") << scope;
    }
}

// Taking the imposition away removes its attributes and gives the N-up control back, but leaves
// the rest of the job, the key included, where it is. The text of the first members ends in a
// comma because the key is appended to it.
TEST(Saving, AnImpositionIsTakenAway)
{
    SampleJobs sample;
    AddAttributes(sample, "101",
                  R"("QZImpLayout": "2x1", "QZImpBinding": "3", "QZCreepDir": "In", )" + kDesKeys);
    const auto session = sample.Open({"101"});
    JobManager& jobs = session->GetJobManager();
    EXPECT_TRUE(jobs.GetJobsImposeFlag({0}));
    EXPECT_FALSE(IsEnabled(session, Key::QZNUpOption));

    // Three steps in this order: the settings are dropped, the flag is worked out from what is
    // left, and the model loads the job again. The control is asked about after the last one,
    // since it still had the imposed state before.
    jobs.DeImpose({0});
    jobs.UpdateJobsImposeFlags({0});
    session->GetModel().LoadSelectedJobs();
    EXPECT_TRUE(IsEnabled(session, Key::QZNUpOption));
    SaveAndSend(sample, session);
    for (const char* key : {"QZImpLayout", "QZImpBinding", "QZCreepDir"})
        EXPECT_EQ(sample.JobAttribute("101", key), "") << key;
    EXPECT_EQ(sample.JobAttribute("101", "QZColorMode"), "CMYK");
    EXPECT_NE(sample.JobAttribute("101", "QZOEMEncryptKey_Algo"), "") << "its secrets are lost";
}

// Clearing the extra settings must lead back to the last save, not to the job as it was opened.
// The first round saves an imposition and expects it after the reset; the second saves its removal
// and expects none.
TEST(Saving, ResetGivesBackTheImpositionThatWasSavedLast)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    JobManager& jobs = session->GetJobManager();
    for (const bool isImposed : {true, false}) {
        isImposed ? jobs.SetJobExtraSettings(0, {{L"QZImpLayout", L"2-up"}}) : jobs.DeImpose({0});
        SaveAndSend(sample, session);
        jobs.SetJobExtraSettings(0, {});
        jobs.UpdateJobsImposeFlags({0});
        EXPECT_EQ(jobs.GetJobsImposeFlag({0}), isImposed);
    }
}

// Saving rebuilds the entry for the cover when the duplex changes. Its three properties have to
// stay together in one range, with and without the paths of a template.
TEST(Saving, TheCoverOfAnImposedJobStaysOneSheet)
{
    for (const char* source : {"", R"("QZImposeTemplate": "/t/a.tpl", "QZTemplatePath": "/t/a.tpl", )"}) {
        SampleJobs sample;
        // One operand has to be a std::string, as two character pointers cannot be added. The
        // second source ends in a comma for the members that follow here; the empty one adds
        // nothing.
        AddAttributes(sample, "101", source + std::string(R"("QZImpLayout": "2-up", "QZImpBinding": "3",
            "QZMMInUse": "True", "RangeNum0": "1", "RangeProp0_0": "QZMMCover:PrintBoth",
            "RangeProp0_1": "ImposeMMFrCover:PrintFront", "RangeProp0_2": "ImposeMMBkCover:PrintBack")"));
        const auto before = sample.JobAttributes("101");
        const auto session = sample.Open({"101"});
        SaveAndSend(sample, session);
        EXPECT_THAT(sample.JobAttributes("101"), testing::ContainerEq(before));

        session->GetModel().SetControlSetting(Key::QZDuplex, L"TopTop");
        SaveAndSend(sample, session);
        // Looks at the values alone, since the properties may be numbered differently after the
        // change.
        std::set<std::string> values;
        for (const auto& attribute : sample.JobAttributes("101"))
            values.insert(attribute.second);
        EXPECT_THAT(values, testing::IsSupersetOf({"QZMMCover:PrintBoth", "ImposeMMFrCover:PrintFront",
                                                   "ImposeMMBkCover:PrintBack"}));
        // A second range would mean that the cover had been split into two entries.
        EXPECT_EQ(sample.JobAttribute("101", "RangeNum1"), "");
    }
}

// Extra settings supplement the model but do not overrule it. The gutter and the scale go out, the
// former without its asterisk, while the duplex and the custom page size are left out.
TEST(Saving, ExtraSettingsGoOutWhereTheModelHasNoSay)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    const KeyValues extra = {
        {"*QZImpGutter", "12"}, {"QZDuplex", "TopTop"}, {"CustomPageSize", "1 1"}, {"QZScale", "85"}};
    session->GetJobManager().SetJobExtraSettings(0, extra);
    ASSERT_TRUE(session->PlanJobs());
    const KeyValues outgoing = sample.GetOutgoing();
    EXPECT_EQ(Value(outgoing, "QZImpGutter"), "12");
    EXPECT_EQ(Value(outgoing, "QZScale"), "85");
    EXPECT_EQ(Value(outgoing, "QZDuplex"), "");
    EXPECT_EQ(Value(outgoing, "CustomPageSize"), "");
    EXPECT_EQ(Value(outgoing, "QZMakeReadyState"), "SendingToPlan");
}

// The lock on the page size is expected back as locks on QZUserPageSize and QZPrintSize. The
// matcher is exact apart from the order, so neither PageSize nor QZBookScaling may be in the list.
TEST(Saving, LocksComeBackAsTheHostGaveThem)
{
    SampleJobs sample;
    sample.AddJob({{"QZDuplex", "TopTop"}});
    // Set on the job object itself, and before the session opens, so that the session finds the
    // locks when it takes the job over.
    sample.GetServer().GetJobs()[0]->m_szLocks = {Key::QZDuplex, Key::PageSize, Key::QZBookScaling};
    const auto session = sample.Open(JP_SCOPE_VIRTUAL_PRINTER);
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_THAT(session->GetJobManager().GetLocks(0),
                testing::UnorderedElementsAre(Key::QZDuplex, Key::QZUserPageSize, Key::QZPrintSize));
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZColorMode"), Shown(session, Key::QZColorMode)) << "all is saved";
}

// ---------------------------------------------------------------------- Passwords

TEST(Passwords, LeaveEncipheredAndComeBack)
{
    // Algorithm, keys, and what "abc" has to become. Three bytes fill one block: 8 bytes or 16 hex
    // digits with DES, 16 bytes or 32 digits with AES.
    const std::array<std::string, 3> kCiphers[] = {
        {"1", kDesKeys, "DAADBF9A3C471FC4"},
        {"2", kAesKeys, "C607787ABB403D0909FA3B60BF21B716"},
    };
    for (const auto& [algorithm, keys, abc] : kCiphers) {
        SampleJobs sample;
        sample.RequireCipher(algorithm, keys);
        auto session = sample.Open({"101"});
        Choose(session, Key::DeptPassword, "abc");
        Choose(session, Key::QZUserAuthPwd, L"Grüße");
        SaveAndSend(sample, session);
        EXPECT_EQ(Value(sample.FetchJob("101"), "DeptPassword"), abc);
        const std::string first = Value(sample.FetchJob("101"), "QZUserAuthPwd");
        EXPECT_THAT(first, testing::MatchesRegex("[0-9A-F]{16,32}"));

        for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_PROFILER}) {
            session.reset();
            session = sample.Open({"101"}, scope);
            EXPECT_EQ(Shown(session, Key::QZUserAuthPwd), "Grüße");
            // Clearing the other password makes this a save that does concern passwords, while the
            // one that is checked stays untouched.
            Choose(session, Key::DeptPassword, "");
            SaveAndSend(sample, session);
            EXPECT_EQ(Value(sample.FetchJob("101"), "QZUserAuthPwd"), first);
            EXPECT_EQ(Value(sample.FetchJob("101"), "QZEngAuthPwdEncrypted"), "True");
        }
    }
}

// In these cases enciphering must fail: no key, a DES key for algorithm 2, algorithm 3, and a
// password in Japanese characters although algorithm and key fit. Printing then has to be refused
// altogether, rather than going ahead without the password or with a readable one.
TEST(Passwords, NeverLeaveInClear)
{
    const std::array<std::string, 3> kCases[] = {
        {"1", "", "secret"},
        {"2", kDesKeys, "secret"},
        {"3", kAesKeys, "secret"},
        {"1", kDesKeys, "合言葉"},
    };
    for (const auto& [algorithm, keys, password] : kCases) {
        SampleJobs sample;
        sample.RequireCipher(algorithm, keys);
        const auto before = sample.JobAttributes("102");
        const auto session = sample.Open({"101", "102"});
        Choose(session, Key::NumCopies, "3");
        // Only the second job gets the password, while the copies were changed in both. The
        // failure of the second must therefore hold back the first as well, whose copies still go
        // out as "1".
        session->GetModel().SetJobControlSetting(1, {Key::QZUserAuthPwd, wxString::FromUTF8(password)});
        EXPECT_FALSE(session->PrintJobs());
        EXPECT_EQ(Value(sample.GetOutgoing(0), "num copies"), "1") << "no job is saved";
        EXPECT_EQ(Value(sample.GetOutgoing(1), "QZUserAuthPwd"), "");
        EXPECT_EQ(sample.JobAttributes("102"), before);
    }
}

// The 16 digits are as long as one DES block, but give no password with this key. They have to go
// out as they are and still marked as encrypted; enciphering them once more would change the text.
TEST(Passwords, ThatDoNotDecipherGoBackAsTheyCame)
{
    SampleJobs sample;
    sample.RequireCipher("1", kDesKeys);
    AddAttributes(sample, "101", R"("QZUserAuthPwd": "85E813540F0AB405", "QZEngAuthPwdEncrypted": "True")");
    const auto session = sample.Open({"101"}, JP_SCOPE_PROFILER);
    ASSERT_TRUE(session->SaveJobs());
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZUserAuthPwd"), "85E813540F0AB405");
    EXPECT_EQ(Value(sample.GetOutgoing(), "QZEngAuthPwdEncrypted"), "True");
}
