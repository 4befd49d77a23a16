// Job templates: without the plug-in, with its stand-in, and with one that fails.
#include "Processor.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace
{
// The environment is set in the constructor because SetUp, which creates the processor, runs only
// afterwards. By then temp has been built as a member of the base class, so its path can be used
// here.
class JobEditor : public ProcessorTest
{
protected:
    JobEditor()
    {
        setenv("VYX_PLUGIN_DIR", temp.path.c_str(), 1);
        setenv("XDG_DATA_HOME", temp.path.c_str(), 1);
        setenv("VYX_STANDIN_LOG", (temp.path / "calls").c_str(), 1);
    }
    ~JobEditor() override
    {
        // These variables belong to the whole process, so they would carry over into later tests
        // if they stayed set.
        for (const char* name : {"VYX_PLUGIN_DIR", "XDG_DATA_HOME", "VYX_STANDIN_LOG"})
            unsetenv(name);
    }

    void Install(const char* plugin)
    {
        // An existing directory is no error here, but an existing link makes create_symlink throw,
        // so a test can install one plug-in only.
        std::filesystem::create_directory(temp.path / "ClientAPI");
        std::filesystem::create_symlink(plugin, temp.path / "ClientAPI/libVexonPlugin.so");
    }

    KeyValues pairs;
    // Starts at a value that is not the expected 0, so the check on it proves that the call wrote
    // something.
    int type = -1;
};
}  // namespace

TEST_F(JobEditor, ThePluginIsLookedForUntilItIsThere)
{
    ASSERT_EQ(Connect(L"Jörg", L"secret"), 0);
    // This failure must not be remembered: the same call succeeds on the same connection once the
    // plug-in has been installed.
    EXPECT_EQ(processor->BlockGetDeviceJEJobTemplates(kSample, pairs), -12);
    Install(JP_JOB_EDITOR);

    EXPECT_EQ(processor->BlockGetDeviceJEJobTemplates(kSample, pairs), 0);
    EXPECT_EQ(processor->BlockGetFilteredJETemplate(kSample, L"101", pairs), 0);
    EXPECT_EQ(processor->BlockGetJEJobTemplateAttributes(kSample, L"twoside", pairs), 0);
    // The calls append to pairs and do not clear it, so the five entries are the results of the
    // three calls above, in call order.
    EXPECT_THAT(pairs, ElementsAre(KeyValue(L"booklet", L"Booklet"), KeyValue(L"twoside", L"Two-sided"),
                                   KeyValue(L"booklet", L"Booklet"), KeyValue(L"PageSize", L"A4"),
                                   KeyValue(L"QZDuplex", L"TopTop")));
    EXPECT_EQ(processor->BlockGetJobType(kSample, L"101", type), 0);
    EXPECT_EQ(type, 0);
    // Workflows 0 and 1 each leave their own line in the log, Apply0 and Apply1. Workflow 2 also
    // returns 0 but adds nothing after its opening lines, which is why the expected log ends with
    // a bare start.
    for (const long workflow : {0, 1, 2})
        EXPECT_EQ(processor->BlockApplyJEJobsTemplate(kSample, {L"101", L"102"}, 18, workflow, true), 0);

    const std::string log = ReadFile(temp.path / "calls"), start = "Connect\tJörg\tsample\nApply\n";
    EXPECT_THAT(log, HasSubstr("/JEVexonPlugin\t2\nGetVexonPlugin_1\n"));
    EXPECT_THAT(log,
                EndsWith(start + "Apply0\t101,102\t18\t1\n" + start + "Apply1\t101,102\t18\t1\n" + start));
    EXPECT_THAT(log, Not(HasSubstr("secret")));
}

TEST_F(JobEditor, WhatThePluginDoesWrongComesBackAsACode)
{
    // The faulty plug-in is found but fails in several ways: one call gives -20 and the others
    // -12, so the two codes have to stay distinct.
    Install(JP_FAULTY_JOB_EDITOR);
    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(processor->BlockGetDeviceJEJobTemplates(kSample, pairs), -20);
    EXPECT_EQ(processor->BlockGetJEJobTemplateAttributes(kSample, L"any", pairs), -12);
    EXPECT_EQ(processor->BlockGetJobType(kSample, L"101", type), -12);

    // The plug-in sees a new user only through a new connection. None of the failed calls may have
    // put anything into pairs.
    processor->Disconnect(kSample, true);
    ASSERT_EQ(Connect(L"refused"), 0);
    EXPECT_EQ(processor->BlockGetDeviceJEJobTemplates(kSample, pairs), -12);
    EXPECT_THAT(pairs, IsEmpty());
}
