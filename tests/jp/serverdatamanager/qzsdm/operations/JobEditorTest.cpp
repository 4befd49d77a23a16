/*
 * Runs the job-editor calls of a connected session against a library that is linked into a scratch
 * plug-in folder. The fixture points the environment at that folder and at a log file, and the
 * test reads the log to see which calls arrived.
 */
#include "tests/jp/serverdatamanager/qzsdm/TestSession.h"

namespace
{
class JobEditor : public ConnectedTest
{
protected:
    // The base class has already opened the session at this point, so the session has to look up
    // the plug-in folder later, when a template call needs it.
    JobEditor()
    {
        setenv("VYX_PLUGIN_DIR", folder.path.c_str(), 1);
        setenv("XDG_DATA_HOME", folder.path.c_str(), 1);
        setenv("VYX_STANDIN_LOG", (folder.path / "calls").c_str(), 1);
    }
    ~JobEditor() override
    {
        for (const char* name : {"VYX_PLUGIN_DIR", "XDG_DATA_HOME", "VYX_STANDIN_LOG"})
            unsetenv(name);
    }

    Scratch folder;
};
}  // namespace

TEST_F(JobEditor, TemplatesAreListedAndAppliedWithTheServersActions)
{
    SDMList list;
    // Fails while the library is missing. The same session succeeds after the link is made, so the
    // failure must not be remembered.
    EXPECT_EQ(table.GetDeviceJEJobTemplates(owner, 0, list.Out()), -12);
    create_directory(folder.path / "ClientAPI");
    std::filesystem::create_symlink(JP_JOB_EDITOR, folder.path / "ClientAPI/libVexonPlugin.so");

    ASSERT_EQ(table.GetDeviceJEJobTemplates(owner, 0, list.Out()), SDM_OK);
    EXPECT_EQ(Value(list, L"twoside"), L"Two-sided");
    ASSERT_EQ(table.GetJEJobTemplateAttributes(owner, 0, L"twoside", list.Out()), SDM_OK);
    EXPECT_EQ(Value(list, L"QZDuplex"), L"TopTop");

    wchar_t job[] = L"101";
    wchar_t* jobs[] = {job};
    long count = 1;
    for (const long action :
         {SDM_ACTION_PROCESS_AND_PRINT, SDM_ACTION_PRINT_AND_DELETE, SDM_ACTION_PRESS_QUEUE})
        EXPECT_EQ(table.ApplyJEJobsTemplate(owner, jobs, action, 1, &count), SDM_OK);
    // Three calls leave at least four Apply1 entries, so one of the actions is carried out in more
    // than one step. The pattern fixes their order but lets other entries stand in between.
    EXPECT_THAT(ReadFile(folder.path / "calls"),
                testing::ContainsRegex(
                    "Apply1\t101\t0\t0.*Apply1\t101\t1\t0.*Apply1\t101\t16\t0.*Apply1\t101\t18\t1"));
}
