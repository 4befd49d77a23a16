// One job in several hands: sessions that share it or have read it on their own, and a colleague who works on
// the server, some with a job of another printer in the same window. Whoever saves changes there what he has
// changed, and nothing else.
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

#include <random>

namespace
{
using Attributes = std::map<std::string, std::string>;

// One row of the table that the random steps draw from. A key is read back from the job's
// attributes by its name without the star, so a new row needs an attribute of that name.
struct Setting {
    String key;
    std::vector<const wchar_t*> values;
    /// The entries are written anew with it.
    bool shapesSheets;
};
/// On the office printer, which knows neither mixed media nor the options of the press for duplex.
const std::string kOfficeJob = "109";

const std::vector<Setting> kSettings = {
    {Key::NumCopies, {L"1", L"2", L"3"}, false},
    {Key::Notes1, {L"a", L"b", L"c"}, false},
    {Key::QZOutputBin, {L"Tray1", L"Tray2"}, true},
    {Key::QZDuplex, {L"False", L"TopTop", L"TopBottom"}, true},
    {Key::QZMediaType, {L"Plain", L"Recycled"}, true},
};

/// Random steps on a job.
class Story
{
public:
    // An odd seed works on job 101, an even one on 102. The seed also fixes the sequence of steps,
    // so a failing story can be repeated from its number.
    explicit Story(unsigned seed) : m_random(seed), m_job(seed % 2 ? "101" : "102") {}

    // Takes one step out of eight: 0 opens a session, 1 drops one unsaved, 2 edits on the server,
    // 3 adds an entry, 4 and 5 change a setting, 6 and 7 save. With three sessions open, 0 falls
    // through to a change as well.
    void Continue()
    {
        // Without a session there is no editor to draw, and Pick(0) would divide by zero.
        if (m_editors.empty()) return Open();
        const size_t step = Pick(8);
        // Opening or erasing may move the editors in the vector, so this reference must not be
        // used after those two steps.
        Editor& editor = m_editors[Pick(m_editors.size())];
        if (step == 0 && m_editors.size() < 3)
            Open();
        else if (step == 1)
            m_editors.erase(m_editors.begin() + (&editor - m_editors.data()));
        else if (step == 2)
            EditOnServer();
        else if (step == 3)
            AddEntry(editor);
        else if (step < 6)
            Change(editor);
        else
            Save(editor);
    }

private:
    struct Editor {
        SampleJobs::Session session;
        /// What its user has changed since it was opened or saved.
        std::map<String, std::string> former;
        // Set when the user's own changes may rewrite the record attributes. Save then skips the
        // check that these stayed as they were.
        bool hasNewEntries = false;
    };

    // Gives 0 to count - 1, so Pick(2) is a coin toss; count must not be zero.
    size_t Pick(size_t count) { return m_random() % count; }

    // Takes from the job's attributes those that IsRecordAttribute accepts. Save compares such a
    // snapshot from before with one from after.
    Attributes GetEntries() const
    {
        Attributes entries;
        for (const auto& [key, value] : m_sample.JobAttributes(m_job))
            if (IsRecordAttribute(key)) entries[key] = value;
        return entries;
    }

    void Open()
    {
        // The first session has nobody to share with, so it reads the job itself; later ones do
        // either with equal chance.
        const bool sharesTheJob = !m_editors.empty() && Pick(2);
        // The job stands alone, before the office job or after it, so its index in a session is 0
        // or 1 and its printer is not always that of the first job.
        const std::vector<std::string> jobs[] = {{m_job}, {m_job, kOfficeJob}, {kOfficeJob, m_job}};
        m_editors.emplace_back().session = sharesTheJob ? m_sample.Open() : m_sample.Open(jobs[Pick(3)]);
    }

    // Reads the value of this one job, not of the selection. The index is looked up by id because
    // it depends on the order in which the session was opened.
    std::string Get(const Editor& editor, const String& key) const
    {
        KeyValue setting(key);
        const int job = editor.session->GetJobManager().GetJobIndex(m_job);
        EXPECT_EQ(editor.session->GetModel().GetJobControlSetting(job, setting), kOk);
        return setting.value.utf8_string();
    }

    // Changes the job behind the back of the open sessions. The copies run from 10 to 59 while the
    // sessions choose 1 to 3, so a number lost or overwritten cannot pass for the other's.
    void EditOnServer()
    {
        const std::string copies = std::to_string(10 + Pick(50));
        const std::string medium = Pick(2) ? "Plain" : "Recycled";
        m_sample.Patch("jobs.json", R"({")" + m_job + R"(": {"attributes": {"num copies": ")" + copies +
                                        R"(", "SlipSheet_QZMediaType": ")" + medium + R"("}}})");
    }

    void AddEntry(Editor& editor)
    {
        // Where the model has no such control, the step does nothing and the flag stays as it is.
        if (!editor.session->GetModel().FindQZControlFromKeyword(Key::QZMMInUse)) return;
        const KeyValues medium = {KeyValue(Key::QZPCMID, L"22")};
        const String page = std::to_wstring(10 + Pick(50));
        QZMixedMediaInfo& mixedMedia = *editor.session->GetModel().GetMixedMediaInfo();
        // A refused entry leaves the flag alone, and |= keeps what an earlier entry or change has
        // set.
        editor.hasNewEntries |= mixedMedia.AddSetting(MM_PAGE_RANGE, medium, page, false, 0) == kOk;
    }

    void Change(Editor& editor)
    {
        const Setting& setting = kSettings[Pick(kSettings.size())];
        const KeyValue choice(setting.key, setting.values[Pick(setting.values.size())]);
        // Must be read before the setting is made, as it is the value that Save later compares
        // with.
        const std::string former = Get(editor, setting.key);
        QZControlInfo& model = editor.session->GetModel();
        // A value is checked beforehand only where the model has an option control for the key;
        // other settings go straight to the model.
        if (model.FindOptionControl(choice.key) && model.IsControlValidValue(choice) != kOk) return;
        // Some are in conflict with others.
        model.SetControlSetting(choice.key, choice.value);
        // emplace keeps the first value since the last save. Copies going from 1 to 2 to 3 leave
        // "1" here, and going back to 1 counts as no change. A refused change is noted too, but
        // then the value still equals the former one.
        editor.former.emplace(setting.key, former);
    }

    void Save(Editor& editor)
    {
        // Starts from what the server has now, including a colleague's edits, and not from what
        // this session once read. Only the user's own changes are laid over it.
        Attributes expected = m_sample.JobAttributes(m_job);
        const Attributes entries = GetEntries();
        for (const Setting& setting : kSettings) {
            const auto former = editor.former.find(setting.key);
            const std::string chosen = Get(editor, setting.key);
            // What was never touched, or was set back to its former value, must leave the server's
            // value alone.
            if (former == editor.former.end() || former->second == chosen) continue;
            expected[WithoutStar(setting.key).utf8_string()] = chosen;
            editor.hasNewEntries |= setting.shapesSheets;
        }
        SaveAndSend(m_sample, editor.session);

        Attributes saved = m_sample.JobAttributes(m_job);
        // Goes through the whole table, so a setting that this user left alone is checked as well:
        // it must still have the value found on the server before the save.
        for (const Setting& setting : kSettings) {
            const std::string key = WithoutStar(setting.key).utf8_string();
            EXPECT_EQ(saved[key], expected[key]) << key;
        }
        if (!editor.hasNewEntries) {
            EXPECT_THAT(GetEntries(), testing::ContainerEq(entries));
        }
        // The table also offers TopTop and TopBottom for duplex. These must not reach the office
        // job when it is open beside the other one.
        EXPECT_THAT(m_sample.JobAttribute(kOfficeJob, "QZDuplex"),
                    testing::AnyOf("False", "LongEdge", "ShortEdge"));
        // What has been saved is no longer a change. Without this, the next save would expect the
        // old choice to win over a later edit by a colleague.
        editor.former.clear();
        editor.hasNewEntries = false;
    }

    std::mt19937 m_random;
    const std::string m_job;
    SampleJobs m_sample;
    // Declared after the sample, so the sessions are destroyed before it.
    std::vector<Editor> m_editors;
};
}  // namespace

// Plays 20 stories of 40 steps. A story runs to its end even after a failure, but no further seed
// is started, so the trace names the one to repeat.
TEST(SharedJobs, ASaveCarriesWhatItsOwnUserHasChangedSinceTheLast)
{
    for (unsigned seed = 0; seed < 20 && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        Story story(seed);
        for (int step = 0; step < 40; ++step)
            story.Continue();
    }
}

TEST(SharedJobs, EachPrinterGetsWhatItOffers)
{
    // One choice made for two jobs together, with the attributes that it should change in each of
    // them.
    struct Case {
        std::vector<std::string> jobs;
        KeyValue choice;
        /// What changes, by job; everything else stays.
        std::map<std::string, Attributes> changes;
    };
    const Attributes copies = {{"num copies", "7"}};
    const Attributes none;
    const Case cases[] = {
        {{"107", "109"}, {Key::NumCopies, L"7"}, {{"107", copies}, {"109", copies}}},
        {{"109", "107"}, {Key::NumCopies, L"7"}, {{"107", copies}, {"109", copies}}},
        {{"109", "102"},
         {Key::QZDuplex, L"ShortEdge"},
         {{"102", none}, {"109", {{"QZDuplex", "ShortEdge"}}}}},
        {{"102", "109"}, {Key::Notes2, L"Hurry"}, {{"102", {{"Notes2", "Hurry"}}}, {"109", none}}},
        {{"109", "102"}, {Key::QZPrange, L"Odd"}, {{"102", none}, {"109", {{"QZPrange", "Odd"}}}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.jobs[0] << " first, " << c.choice.key.utf8_string());
        SampleJobs sample;
        std::map<std::string, Attributes> expected;
        for (const auto& [job, changes] : c.changes) {
            // Read before the session is opened, so the expectation is the untouched job plus the
            // listed changes. With an empty list the job must stay exactly as it was.
            expected[job] = sample.JobAttributes(job);
            for (const auto& [key, value] : changes)
                expected[job][key] = value;
        }
        const auto session = sample.Open(c.jobs);
        EXPECT_TRUE(IsEnabled(session, c.choice.key)) << "one of them has it";
        Choose(session, c.choice.key, c.choice.value);
        SaveAndSend(sample, session);
        // Compares the full set of attributes, so a stray extra one fails too. A job needs an
        // entry in changes even when nothing changes, or it would be compared with an empty map.
        for (const std::string& job : c.jobs)
            EXPECT_THAT(sample.JobAttributes(job), testing::ContainerEq(expected[job])) << job;
    }
}

// The same profile has a different key on each printer. The choice is made with the key of the
// first job's printer, and the other job must be saved with its own.
TEST(SharedJobs, EachPrinterGetsAProfileByItsOwnKey)
{
    const std::pair<std::vector<std::string>, KeyValue> cases[] = {
        {{"109", "102"}, {Key::QZSimulation, L"SWOPCOATED"}},
        {{"102", "109"}, {Key::QZSimulation, L"SWOP-Coated (VYX)"}},
    };
    for (const auto& [jobs, choice] : cases) {
        SampleJobs sample;
        const auto session = sample.Open(jobs);
        Choose(session, choice.key, choice.value);
        EXPECT_EQ(session->GetModel().GetSetting(choice.key), choice.value) << "both have it";
        SaveAndSend(sample, session);
        EXPECT_EQ(sample.JobAttribute("109", "QZSimulation"), "SWOPCOATED");
        EXPECT_EQ(sample.JobAttribute("102", "QZSimulation"), "SWOP-Coated (VYX)");
        // A new session reads both jobs from the server, where their keys now differ. It must
        // still show one common value, by the key of the first job's printer.
        const auto later = sample.Open(jobs);
        later->GetModel().LoadSelectedJobs();
        EXPECT_EQ(later->GetModel().GetSetting(choice.key), choice.value) << "opened anew";
    }
}

namespace
{
/// What the jobs have on the server when the user has chosen this for them all.
std::map<std::string, Attributes> Choose(const std::string& address, const std::vector<std::string>& jobs,
                                         const KeyValue& choice)
{
    // A fresh sample for every call, so one choice cannot influence the result of the next.
    SampleJobs sample(address);
    const auto session = sample.Open(jobs);
    const SettingRules rules(*session);
    // The memory has to be taken before the setting changes, since FollowChange is given it
    // afterwards as the state to start from.
    const SettingRules::Memory before = rules.Remember({choice.key});
    EXPECT_EQ(SetCheckedInEachJob(*session, choice), kOk);
    rules.FollowChange({choice.key}, before);
    SaveAndSend(sample, session);
    std::map<std::string, Attributes> attributes;
    for (const std::string& job : jobs)
        attributes[job] = sample.JobAttributes(job);
    return attributes;
}
}  // namespace

// Checks jobs opened together against the same choice made for each job alone, so no expected
// attributes need to be written down here.
TEST(SharedJobs, JobsOfTwoPrintersGetWhatEachGetsAlone)
{
    struct Case {
        const char* address;
        std::vector<std::string> jobs;
        KeyValue choice;
    };
    const Case cases[] = {
        // The other printer has no mixed media, or no tabs.
        {"sample-studio", {"204", "203"}, {Key::QZMediaType, L"Recycled"}},
        {"sample-studio", {"202", "203"}, {Key::PageSize, L"A5"}},
        // A booklet's own cover; parts that are finished apart.
        {"sample", {"109", "105"}, {Key::PageSize, L"B4"}},
        {"sample", {"109", "107"}, {Key::InputSlot, L"Tray1"}},
    };
    // Runs each pair in both orders, 204 before 203 and then 203 before 204, because the first
    // job's printer must not decide what the other job gets.
    for (const Case& c : cases)
        for (const auto& jobs : {c.jobs, {c.jobs.rbegin(), c.jobs.rend()}}) {
            const auto together = Choose(c.address, jobs, c.choice);
            for (const std::string& job : jobs)
                EXPECT_THAT(together.at(job),
                            testing::ContainerEq(Choose(c.address, {job}, c.choice).at(job)))
                    << job << " with " << jobs[0] << " first";
        }
}

TEST(SharedJobs, AColorModeThatOnlyItsOwnPrinterHasLeavesAJobItsProfiles)
{
    SampleJobs sample;
    const auto session = sample.Open({"109", "105"});
    {
        // Index 1 is job 105, the second one opened. The braces end this object before the jobs
        // are saved.
        const ShownJobs press(session->GetModel(), {1});
        const SettingRules rules(*session);
        const SettingRules::Memory before = rules.Remember({Key::QZColorMode});
        EXPECT_EQ(SetCheckedInEachJob(*session, {Key::QZColorMode, L"QZColorModeDEF"}), kOk);
        rules.FollowChange({Key::QZColorMode}, before);
    }
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("105", "QZColorMode"), "QZColorModeDEF");
    // Counts the attribute instead of reading it, which tells a missing one from an empty one.
    EXPECT_EQ(sample.JobAttributes("105").count("QZSimulation"), 0u);
}

TEST(SharedJobs, AHostSetsOnAJobOfAnotherPrinterWhatItCouldSetAlone)
{
    struct Case {
        const char* address;
        /// The second is changed.
        std::vector<std::string> jobs;
        KeyValue choice;
        // The answer the host should get. It is expected twice, with the other job in the session
        // and with the changed job alone.
        bool isTaken;
    };
    const Case cases[] = {
        // In conflict with what the job has, which the first printer would not mind.
        {"sample-studio", {"203", "204"}, {Key::QZDuplex, L"LongEdge"}, false},
        // The first printer does not have it.
        {"sample", {"102", "109"}, {Key::QZPrange, L"Odd"}, true},
        {"sample", {"102", "109"}, {Key::QZPrange, L"Nonsense"}, false},
        // Only one of them has the output bin, the inks or the keyword.
        {"sample-studio", {"204", "203"}, {Key::QZOutputBin, L"Tray3"}, true},
        {"sample-studio", {"203", "202"}, {Key::QZOutputBin, L"Tray2"}, true},
        {"sample-studio", {"202", "203"}, {Key::QZOutputBin, L"Tray2"}, false},
        {"sample-studio", {"203", "204"}, {Key::QZColorant2Area, L"WithWhiteArea"}, false},
        {"sample-studio", {"204", "203"}, {Key::QZMMInUse, kFalse}, true},
        // The first printer has no catalog; an imposed job shows its copies disabled.
        {"sample", {"109", "101"}, {Key::QZPCMID, L"22"}, true},
        // The server may have got it meanwhile.
        {"sample-studio", {"202", "203"}, {Key::QZPCMID, L"77"}, true},
        {"sample", {"109", "110"}, {Key::NumCopies, L"5"}, true},
        // Longer than the first printer's paper.
        {"sample", {"109", "102"}, {Key::PageSize, L"700 1500"}, true},
    };
    for (const Case& c : cases)
        for (const bool asList : {false, true}) {
            SCOPED_TRACE(testing::Message() << c.choice.key << " " << c.choice.value << " " << asList);
            // Sets the choice on the last of the jobs in a fresh sample and gives back that job's
            // attributes as saved.
            const auto set = [&](const std::vector<std::string>& jobs) {
                SampleJobs sample(c.address);
                const auto session = sample.Open(jobs);
                const String id(jobs.back());
                bool interactive = false;
                EXPECT_EQ(asList ? session->SetPICJobProperties(id.wc_str(), MakeSDMList({c.choice}).get(),
                                                                interactive)
                                 : session->SetPICJobSetting(id.wc_str(), c.choice),
                          c.isTaken);
                // Saves even after a refusal, so that a refused choice which left something behind
                // in the job would show.
                SaveAndSend(sample, session);
                return sample.JobAttributes(jobs.back());
            };
            EXPECT_THAT(set(c.jobs), testing::ContainerEq(set({c.jobs.back()})));
        }
}

TEST(SharedJobs, AHostSwitchesChecksOffForJobsOfEachPrinter)
{
    SampleJobs sample("sample-studio");
    const auto session = sample.Open({"203", "204"});
    // The checks are addressed by a full keyword and by a mere beginning of one. Each is switched
    // off first and then on again.
    for (const wchar_t* checked : {L"*QZMediaType", L"*QZ"})
        for (const bool isOn : {false, true}) {
            const KeyValue checks(String(checked) + L"|ConstraintEnable", isOn ? kTrue : kFalse);
            session->SetPICJobSetting(L"204", checks);
            const KeyValue inConflict(Key::QZDuplex, L"LongEdge");
            // The conflicting value is taken exactly while the checks are off.
            EXPECT_EQ(session->SetPICJobSetting(L"204", inConflict), !isOn) << checked;
            // Takes the conflict away again, so the next round starts from a job without it.
            Choose(session, Key::QZDuplex, L"False");
        }
}

TEST(SharedJobs, AJobThatAHostOnlyReadsStaysAsItIs)
{
    SampleJobs sample("sample-studio");
    const Attributes before = sample.JobAttributes("203");
    const auto session = sample.Open({"203"});
    SDMList settings;
    // Reading the properties comes before a save, so anything that the reading left in the model
    // would be written to the job.
    EXPECT_TRUE(session->GetPICJobProperties(L"203", settings.Out()));
    SaveAndSend(sample, session);
    EXPECT_THAT(sample.JobAttributes("203"), testing::ContainerEq(before));
}

TEST(SharedJobs, ACustomSizeReachesAJobWholeOrNotAtAll)
{
    SampleJobs sample;
    const auto session = sample.Open({"102", "109"});
    const SettingRules rules(*session);
    // Makes the choice between Remember and FollowChange, then saves. The lengths come after the
    // option, and an empty text leaves them out, as for A3.
    const auto choose = [&](const String& option, const wchar_t* lengths) {
        const SettingRules::Memory before = rules.Remember({Key::PageSize});
        ASSERT_EQ(session->GetModel().SetControlSetting(Key::PageSize, option), kOk);
        if (*lengths) session->GetModel().SetCustomPageSizeSetting(lengths);
        rules.FollowChange({Key::PageSize}, before);
        SaveAndSend(sample, session);
    };
    // Joins the size and its lengths into one text, so a job that got one without the other fails
    // the comparison.
    const auto ofOffice = [&] {
        return sample.JobAttribute("109", "PageSize") + " " + sample.JobAttribute("109", "CustomPageSize");
    };
    const String custom = session->GetModel().GetCustomPageSizeOptionKey();
    // Gives both jobs a known size first, which the office job must then keep when the custom one
    // is too long for it.
    choose(L"A3", L"");
    // The office printer takes 1296 points at most.
    choose(custom, L"700 1500");
    EXPECT_EQ(sample.JobAttribute("102", "CustomUserPageSize"), "700.00 1500.00");
    EXPECT_EQ(ofOffice(), "A3 False");
    EXPECT_EQ(Shown(session, Key::PageSize), "(differs)");
    choose(custom, L"700 1200");
    EXPECT_EQ(ofOffice(), "CustomPageSize0 700.00 1200.00");
    // 1400 is over the limit of 1296, so the office job keeps the 700 by 1200 that it took before
    // and does not get a shortened size.
    choose(custom, L"700 1400");
    EXPECT_EQ(ofOffice(), "CustomPageSize0 700.00 1200.00");
}

TEST(SharedJobs, AMediumReachesAJobWithAllThatItBringsOrNotAtAll)
{
    SampleJobs sample;
    const Attributes before = sample.JobAttributes("109");
    const auto session = sample.Open({"101", "109"});
    // The medium is picked for both jobs. Job 101 takes over its weight, while 109 must not keep
    // even a part of it.
    EXPECT_EQ(session->PopulatePaperCatalog(L"22", true), kOk);
    SaveAndSend(sample, session);
    EXPECT_EQ(sample.JobAttribute("101", "QZMediaWeight"), "Heavy");
    EXPECT_THAT(sample.JobAttributes("109"), testing::ContainerEq(before));
}

// The parameter says how the second session comes by the job: true shares it with the first
// session, false reads it from the server separately.
class Booklet : public testing::TestWithParam<bool>
{
};
INSTANTIATE_TEST_SUITE_P(ASecondSession, Booklet, testing::Bool(),
                         [](const auto& test) { return test.param ? "SharesTheJob" : "HasReadItOnItsOwn"; });

// The first session changes one booklet setting after the other. After each, the second session
// saves a note and must not bring back the older value that it may still hold.
TEST_P(Booklet, KeepsWhatAnotherSessionHasChanged)
{
    SampleJobs sample;
    const auto first = sample.Open({"105"});
    const auto second = GetParam() ? sample.Open() : sample.Open({"105"});
    Strings keys;
    first->GetModel().GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, keys);
    int changed = 0;
    for (const String& key : keys) {
        Strings options;
        first->GetModel().GetControlOptionKeys(key, options);
        const String former = first->GetModel().GetSetting(key);
        // True when the option differs from the present one and the model takes it. The test
        // itself makes the change.
        const auto take = [&](const String& option) {
            return option != former && first->GetModel().SetControlSetting(key, option) == kOk;
        };
        // none_of stops at the first option that is taken, so the control is left set to that one.
        // A control without another acceptable option is passed over.
        if (std::none_of(options.begin(), options.end(), take)) continue;
        ++changed;
        SaveAndSend(sample, first);
        const std::string attribute = WithoutStar(key).utf8_string();
        const std::string saved = sample.JobAttribute("105", attribute);
        // The key serves as the text of the note, so it is a new one in every round and the second
        // session has something to save.
        Choose(second, Key::Notes1, key);
        SaveAndSend(sample, second);
        EXPECT_EQ(sample.JobAttribute("105", attribute), saved) << attribute;
    }
    // Keeps the test from passing with next to nothing tried: at least six settings must really
    // have changed.
    EXPECT_GT(changed, 5);
}

TEST(SharedJobs, AnImpositionOfSomebodyElseStays)
{
    SampleJobs sample;
    const auto session = sample.Open({"101", "110"});
    // Patched after the session was opened, so the session has read the jobs without this
    // template.
    sample.Patch("jobs.json",
                 R"({"101": {"attributes": {"QZImposeTemplate": "/a.tmpl", "QZTemplatePath": "/a.tmpl",
                                                         "ImposeLayout": "1"}},
                                  "110": {"attributes": {"QZImposeTemplate": "/a.tmpl", "QZTemplatePath": "/a.tmpl"}}})");
    // The second round saves once more from a session that has already written to these jobs.
    for (const wchar_t* note : {L"one", L"two"}) {
        Choose(session, Key::Notes1, note);
        SaveAndSend(sample, session);
        for (const char* job : {"101", "110"}) {
            EXPECT_EQ(sample.JobAttribute(job, "QZImposeTemplate"), "/a.tmpl") << job;
            EXPECT_EQ(sample.JobAttribute(job, "QZTemplatePath"), "/a.tmpl") << job;
        }
    }
}

TEST(SharedJobs, OnlyWhatCanBePlannedIsPlanned)
{
    SampleJobs sample;
    // Patched before the session is opened, so the session already finds this job planned.
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZMakeReadyState": "Planned"}}})");
    const auto session = sample.Open({"101", "102", "103"});
    ASSERT_TRUE(session->PlanJobs());
    ASSERT_TRUE(sample.Send());
    EXPECT_EQ(sample.JobAttribute("101", "QZMakeReadyState"), "SendingToPlan");
    EXPECT_EQ(sample.JobAttribute("102", "QZMakeReadyState"), "Planned");
    EXPECT_EQ(sample.JobAttribute("103", "QZMakeReadyState"), "") << "it is archived";
}

TEST(SharedJobs, APasswordIsOpenWhereTheJobsOwnPrinterTakesIt)
{
    // The press takes the login of the computer.
    SampleJobs sample;
    // Both orders, because the answer must follow the printer of the job and not that of the first
    // one.
    for (const std::vector<std::string>& jobs : {std::vector<std::string>{"109", "101"}, {"101", "109"}}) {
        const auto session = sample.Open(jobs);
        for (int job = 0; job < 2; ++job) {
            bool enabled = false;
            session->GetModel().GetJobControlEnabled(job, Key::QZUserAuthPwd, enabled);
            // The field counts as open only if the control is enabled for the job and the rules
            // allow it as well.
            enabled = enabled && SettingRules(*session).Allows(Key::QZUserAuthPwd, job);
            EXPECT_EQ(enabled, jobs[job] == "109") << jobs[job] << " in a window on " << jobs.front();
        }
    }
}

TEST(SharedJobs, WhatOneJobForbidsTheOtherStillAllows)
{
    SampleJobs sample;
    const auto session = sample.Open({"107", "103"});
    // Works out the controls for both jobs before only the first, 107, is selected. What 103
    // forbids must not stay behind as a disabled control.
    session->GetJobManager().SetJobsControlsEnabled({0, 1});
    session->GetModel().SetJobSelected({0});
    session->GetModel().LoadSelectedJobs();
    EXPECT_TRUE(IsEnabled(session, Key::QZDuplex));
}
