// A preset gives each of several jobs what it gives that job alone.
#include "SourceDir.h"
#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

namespace
{
using Settings = std::map<std::string, std::string>;

class Presets : public testing::Test
{
protected:
    SampleJobs::Session Open(const std::vector<std::string>& jobs)
    {
        SampleJobs::Session session = m_sample.Open(jobs);
        session->LoadJobPresets(JP_SOURCE_DIR "/samples/user/presets.xml");
        return session;
    }

    /// What a host reads of each job.
    std::vector<Settings> Apply(const String& preset, TMPLT_TYPE type, const std::vector<std::string>& jobs)
    {
        const SampleJobs::Session session = Open(jobs);
        EXPECT_EQ(session->ApplyJobTemplate(preset, type), kOk);
        EXPECT_TRUE(session->SaveJobs());
        std::vector<Settings> settingsOfJobs(jobs.size());
        for (size_t job = 0; job < jobs.size(); ++job)
            for (const KeyValue& setting : m_sample.GetOutgoing(static_cast<int>(job)))
                settingsOfJobs[job][setting.key.utf8_string()] = setting.value.utf8_string();
        return settingsOfJobs;
    }

    SampleJobs m_sample;
};
}  // namespace

TEST_F(Presets, GiveEachOfTwoJobsWhatTheyGiveItAlone)
{
    const std::vector<std::string> jobs = {"101", "102", "103", "104", "105", "106", "107", "108", "110",
                                           "111",
                                           // Of the office printer.
                                           "109"};
    std::map<TMPLT_TYPE, Strings> presets;
    {
        const SampleJobs::Session session = Open({"101"});
        session->GetServerPresetNamesList(presets[TMPLT_SERVER], true);
        session->GetModel().GetJobTemplates(presets[TMPLT_LOCAL], TMPLT_LOCAL);
    }
    for (const auto& [type, names] : presets) {
        ASSERT_THAT(names, testing::SizeIs(2));
        for (const String& name : names) {
            std::vector<Settings> alone;
            for (const std::string& job : jobs)
                alone.push_back(Apply(name, type, {job}).front());
            for (size_t first = 0; first < jobs.size(); ++first)
                for (size_t second = first + 1; second < jobs.size(); ++second)
                    EXPECT_THAT(Apply(name, type, {jobs[first], jobs[second]}),
                                testing::ElementsAre(testing::ContainerEq(alone[first]),
                                                     testing::ContainerEq(alone[second])))
                        << name << " for " << jobs[first] << " and " << jobs[second];
        }
    }
}

TEST_F(Presets, EndMixedMediaAlsoWhereTheFirstPrinterHasNone)
{
    const String preset = L"Draft on recycled paper";
    EXPECT_EQ(Apply(preset, TMPLT_LOCAL, {"109", "102"}).back().count("RangeNum0"), 0);
    // A booklet's own cover, parts that are finished apart, and tab pages stay.
    for (const char* job : {"105", "107", "108"})
        EXPECT_THAT(Apply(preset, TMPLT_LOCAL, {"109", job}).back(),
                    testing::ContainerEq(Apply(preset, TMPLT_LOCAL, {job}).back()))
            << job;
}
