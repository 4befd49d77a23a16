// One job in several hands: sessions that share it or have read it on their own, and a colleague who works on
// the server. Whoever saves changes there what he has changed, and nothing else.
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

#include <random>

namespace
{
using Attributes = std::map<std::string, std::string>;

struct Setting {
    String key;
    std::vector<const wchar_t*> values;
    /// The entries are written anew with it.
    bool shapesSheets;
};
const std::vector<Setting> kSettings = {
    {Key::NumCopies,   {L"1", L"2", L"3"},                  false},
    {Key::Notes1,      {L"a", L"b", L"c"},                  false},
    {Key::QZOutputBin, {L"Tray1", L"Tray2"},                true },
    {Key::QZDuplex,    {L"False", L"TopTop", L"TopBottom"}, true },
    {Key::QZMediaType, {L"Plain", L"Recycled"},             true },
};

/// Random steps on a job.
class Story
{
public:
    explicit Story(unsigned seed) : m_random(seed), m_job(seed % 2 ? "101" : "102") {}

    void Continue()
    {
        if (m_editors.empty()) return Open();
        const size_t step = Pick(8);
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
        bool hasNewEntries = false;
    };

    size_t Pick(size_t count) { return m_random() % count; }

    Attributes GetEntries() const
    {
        Attributes entries;
        for (const auto& [key, value] : m_sample.JobAttributes(m_job))
            if (IsRecordAttribute(key)) entries[key] = value;
        return entries;
    }

    void Open()
    {
        const bool sharesTheJob = !m_editors.empty() && Pick(2);
        m_editors.emplace_back().session = sharesTheJob ? m_sample.Open() : m_sample.Open({m_job});
    }

    void EditOnServer()
    {
        const std::string copies = std::to_string(10 + Pick(50));
        const std::string medium = Pick(2) ? "Plain" : "Recycled";
        m_sample.Patch("jobs.json", R"({")" + m_job + R"(": {"attributes": {"num copies": ")" + copies +
                                        R"(", "SlipSheet_QZMediaType": ")" + medium + R"("}}})");
    }

    void AddEntry(Editor& editor)
    {
        const KeyValues medium = {KeyValue(Key::QZPCMID, L"22")};
        const String page = std::to_wstring(10 + Pick(50));
        QZMixedMediaInfo& mixedMedia = *editor.session->GetModel().GetMixedMediaInfo();
        editor.hasNewEntries |= mixedMedia.AddSetting(MM_PAGE_RANGE, medium, page, false, 0) == kOk;
    }

    void Change(Editor& editor)
    {
        const Setting& setting = kSettings[Pick(kSettings.size())];
        const std::string former = Shown(editor.session, setting.key);
        // Some are in conflict with others.
        editor.session->GetModel().SetControlSetting(setting.key,
                                                     setting.values[Pick(setting.values.size())]);
        editor.former.emplace(setting.key, former);
    }

    void Save(Editor& editor)
    {
        Attributes expected = m_sample.JobAttributes(m_job);
        const Attributes entries = GetEntries();
        for (const Setting& setting : kSettings) {
            const auto former = editor.former.find(setting.key);
            const std::string shown = Shown(editor.session, setting.key);
            if (former == editor.former.end() || former->second == shown) continue;
            expected[WithoutStar(setting.key).utf8_string()] = shown;
            editor.hasNewEntries |= setting.shapesSheets;
        }
        SaveAndSend(m_sample, editor.session);

        Attributes saved = m_sample.JobAttributes(m_job);
        for (const Setting& setting : kSettings) {
            const std::string key = WithoutStar(setting.key).utf8_string();
            EXPECT_EQ(saved[key], expected[key]) << key;
        }
        if (!editor.hasNewEntries) {
            EXPECT_THAT(GetEntries(), testing::ContainerEq(entries));
        }
        editor.former.clear();
        editor.hasNewEntries = false;
    }

    std::mt19937 m_random;
    const std::string m_job;
    SampleJobs m_sample;
    std::vector<Editor> m_editors;
};
}  // namespace

TEST(SharedJobs, ASaveCarriesWhatItsOwnUserHasChangedSinceTheLast)
{
    for (unsigned seed = 0; seed < 20 && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        Story story(seed);
        for (int step = 0; step < 40; ++step)
            story.Continue();
    }
}

TEST(SharedJobs, WhatGoesOutWithEveryBookletIsThatOfTheJob)
{
    SampleJobs sample;
    const auto first = sample.Open({"105"});
    const auto second = sample.Open();
    Strings keys;
    first->GetModel().GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, keys);
    int changed = 0;
    for (const String& key : keys) {
        Strings options;
        first->GetModel().GetControlOptionKeys(key, options);
        const String former = first->GetModel().GetSetting(key);
        const auto take = [&](const String& option) {
            return option != former && first->GetModel().SetControlSetting(key, option) == kOk;
        };
        if (std::none_of(options.begin(), options.end(), take)) continue;
        ++changed;
        SaveAndSend(sample, first);
        const std::string attribute = WithoutStar(key).utf8_string();
        const std::string saved = sample.JobAttribute("105", attribute);
        Choose(second, Key::Notes1, key);
        SaveAndSend(sample, second);
        EXPECT_EQ(sample.JobAttribute("105", attribute), saved) << attribute;
    }
    EXPECT_GT(changed, 5);
}

TEST(SharedJobs, OnlyWhatCanBePlannedIsPlanned)
{
    SampleJobs sample;
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZMakeReadyState": "Planned"}}})");
    const auto session = sample.Open({"101", "102", "103"});
    ASSERT_TRUE(session->PlanJobs());
    ASSERT_TRUE(sample.Send());
    EXPECT_EQ(sample.JobAttribute("101", "QZMakeReadyState"), "SendingToPlan");
    EXPECT_EQ(sample.JobAttribute("102", "QZMakeReadyState"), "Planned");
    EXPECT_EQ(sample.JobAttribute("103", "QZMakeReadyState"), "") << "it is archived";
}

TEST(SharedJobs, WhatOneJobForbidsTheOtherStillAllows)
{
    SampleJobs sample;
    const auto session = sample.Open({"107", "103"});
    session->GetJobManager().SetJobsControlsEnabled({0, 1});
    session->GetModel().SetJobSelected({0});
    session->GetModel().LoadSelectedJobs();
    EXPECT_TRUE(IsEnabled(session, Key::QZDuplex));
}
