// The Workflow page, with the stand-ins for the workflow server's client and editor.

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

using namespace ui_test;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{
class WorkflowPage : public SessionTest
{
protected:
    WorkflowPage()
    {
        // These must be set before a test opens the window. The last argument, 1, replaces a value
        // that the shell may already have set.
        setenv("VYX_PLUGIN_DIR", JP_PLUGINS_DIR, 1);
        setenv("VYX_STANDIN_LOG", (data.path / "calls").c_str(), 1);
        setenv("VYX_STANDIN_DATA", data.path.c_str(), 1);
    }
    ~WorkflowPage() override
    {
        // The environment belongs to the process and would leak into the next test, so the names
        // that single tests set or redirect are cleared here too.
        for (const char* name : {"VYX_PLUGIN_DIR", "VYX_STANDIN_LOG", "VYX_STANDIN_DATA", "VYX_STANDIN_PICK"})
            unsetenv(name);
    }

    void Store(const std::string& workflow, const std::string& jobId, const std::string& address = "flow")
    {
        // The value is wrapped in quotes to make a JSON string and is not escaped, so it must hold
        // no quote or backslash.
        const auto set = [this](const std::string& key, const std::string& value) {
            sample.Set("jobs.json", "/101/attributes/" + key, '"' + value + '"');
        };
        set("QZWorkflowName", workflow);
        set("QZRelaypathJobId", jobId);
        set("QZIP", address);
    }

    /// On the Workflow page, which is then confirmed.
    JPRETURN_CODE Edit(const std::function<void(Driver&)>& use, JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // OK is pressed even when an ASSERT inside use fails, since that leaves just the inner
        // function. A test that has pressed OK in vain gets its second try from here.
        return Run(
            MakeMainWindow, {"101"},
            [&](Driver& window) {
                window.Press("Workflow");
                use(window);
                window.Press("OK");
            },
            scope);
    }

    /// The calls since the last look that change something on the workflow server, with their first argument.
    std::vector<std::string> Changes() const
    {
        // Keeps the order of the log, so a test can compare the whole sequence of changes.
        std::vector<std::string> calls;
        std::istringstream lines(ReadFile(data.path / "calls"));
        for (std::string line, entry, first; std::getline(lines, line);) {
            std::istringstream(line) >> entry >> first;
            // The names are prefixes: RLCreate finds RLCreateNewJobEx, and RLSet finds
            // RLSetWorkflowDataForJob_DIME. Calls that match none of them, such as queries, are
            // left out.
            for (const char* change : {"RLCreate", "RLDuplicate", "RLSet", "RLDelete"})
                if (entry.rfind(change, 0) == 0) calls.push_back(entry + " " + first);
        }
        // Removing the log is what makes the next look start afresh. A test that wants the raw
        // text has to read it before calling Changes.
        std::filesystem::remove(data.path / "calls");
        return calls;
    }

    // Holds the log of calls and the workflow files. As a member it exists before the
    // constructor's body uses its path.
    Scratch data;
};
}  // namespace

TEST_F(WorkflowPage, TheChoiceDecidesWhatTheServerDoes)
{
    // Each row gives the stored workflow and job ID, the new choice, the action sent to the host
    // and the calls expected. Going from Proof to Press duplicates J7 if there is a job ID, but
    // creates a new job if there is none. Choosing what is already stored does nothing.
    const struct {
        const char *stored, *jobId, *chosen, *action;
        std::vector<std::string> changes;
    } cases[] = {
        {"None", "", "Proof", "SendPDL", {"RLCreateNewJobEx proof"}},
        {"Proof", "J7", "Press", "Change", {"RLDuplicateJob J7"}},
        {"Proof", "", "Press", "SendPDL", {"RLCreateNewJobEx press"}},
        {"Press", "J7", "None", "Delete", {"RLDeleteJob J7"}},
        {"Press", "J7", "Press", "", {}},
        {"", "", "None", "", {}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(std::string(row.stored) + " to " + row.chosen);
        Store(row.stored, row.jobId);
        EXPECT_EQ(Edit([&](Driver& window) {
                      window.Press("Retrieve Workflows");
                      window.Choose(Key::QZWorkflowName, row.chosen);
                  }),
                  JP_RETURN_SAVED);
        // This also empties the log, so the calls of one row are not counted in the next.
        EXPECT_EQ(Changes(), row.changes);
        EXPECT_EQ(Outgoing("QZRLJobAction"), row.action);
        EXPECT_EQ(Setting(Key::QZWorkflowName), row.chosen);
    }
}

TEST_F(WorkflowPage, TheToolHasNothingToEditWithoutAWorkflow)
{
    // No workflow is stored by this test, and the button has to stay disabled after a reset as
    // well.
    const auto use = [](Driver& window) {
        window.Press("Reset");
        EXPECT_FALSE(window.FindButton("Edit Workflow")->IsEnabled());
    };
    Edit(use, JP_SCOPE_CUSTOMIZATION);
}

TEST_F(WorkflowPage, WhatIsEditedIsWhatTheServerGets)
{
    Edit([&](Driver& window) {
        EXPECT_FALSE(window.FindButton("Edit Workflow")->IsEnabled());
        window.Type(Key::QZIP, "flow");
        window.Choose(Key::QZWorkflowName, "None");
        // Retrieve Workflows has not been pressed here: typing the address and choosing an entry
        // are enough to fill the list.
        EXPECT_THAT(window.Entries(Key::QZWorkflowName), ElementsAre("None", "Proof", "Press"));
        window.Choose(Key::QZWorkflowName, "Press");
        window.Press("Edit Workflow");
        window.SaveScreenshot("workflow");
    });
    // The test does not know the new job's ID beforehand, so it takes it from what was sent and
    // uses it to find the workflow file.
    const std::string id = Outgoing("QZRelaypathJobId");
    EXPECT_EQ(Outgoing("QZRLNewJobID"), id);
    EXPECT_EQ(Outgoing("QZWorkflowFolder"), "press");
    EXPECT_EQ(ReadFile(data.path / (id + ".xml")), "<workflow edited=\"1\" name=\"Press\"/>\n");
    // Called just to empty the log, so that the next check sees the second edit alone.
    Changes();

    // Its name is no path, and the server no longer lists it.
    Store("../Old", "J7");
    // The job's own data is put in place under its ID. The edited mark on this very content shows
    // that the job's data was opened, although the stored name matches nothing in the list.
    data.Write("J7.xml", "<own/>");
    Edit([&](Driver& window) { window.Press("Edit Workflow"); });
    EXPECT_THAT(Changes(), ElementsAre("RLSetWorkflowDataForJob_DIME J7"));
    EXPECT_EQ(ReadFile(data.path / "J7.xml"), "<own edited=\"1\"/>");

    // With the editor cancelled, OK must neither send workflow data nor show a message.
    setenv("VYX_STANDIN_PICK", "cancel", 1);
    Edit([&](Driver& window) { window.Press("Edit Workflow"); });
    EXPECT_THAT(Changes(), IsEmpty());
    EXPECT_THAT(dialogs.messages, IsEmpty());
}

TEST_F(WorkflowPage, AServerThatDoesNotAnswerIsToldAndTakesNothingAway)
{
    // The address is empty, so retrieving fails: one message appears and the stored choice stays.
    Store("Proof", "J7", "");
    const JPRETURN_CODE result = Edit([&](Driver& window) {
        window.Press("Retrieve Workflows");
        EXPECT_EQ(dialogs.messages.size(), 1u);
        EXPECT_EQ(window.Shown(Key::QZWorkflowName), "Proof");

        window.Choose(Key::QZWorkflowName, "None");
        // The scratch directory holds no plugin, so the pending deletion of J7 cannot be carried
        // out. OK then shows a second message and the window stays open for another choice.
        setenv("VYX_PLUGIN_DIR", data.path.c_str(), 1);
        window.Press("OK");
        // An ASSERT, because the next line reads the second message and would run past the end
        // without it.
        ASSERT_EQ(dialogs.messages.size(), 2u);
        EXPECT_THAT(dialogs.messages[1].text.utf8_string(), HasSubstr("not installed"));
        // Back at the stored workflow there is nothing left to do on the server, so the OK pressed
        // by Edit can save without the plugin, and no action is sent.
        window.Choose(Key::QZWorkflowName, "Proof");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Setting(Key::QZWorkflowName), "Proof");
    EXPECT_EQ(Outgoing("QZRLJobAction"), "");
}

TEST_F(WorkflowPage, ASecondTryAtPrintingCreatesNoSecondJob)
{
    sample.Patch("server.json", R"({"features": {"MakeReady": null}})");
    Store("None", "");
    Edit([&](Driver& window) {
        window.Press("Retrieve Workflows");
        window.Choose(Key::QZWorkflowName, "Proof");
        // The fault makes Print fail when it stores the attributes. It is cleared afterwards, so
        // the OK from Edit is the second try, and the log must still hold a single creation.
        sample.Fail("JOBM_setJobAttributes", -4);
        window.Press("Print");
        sample.ClearFaults();
    });
    EXPECT_THAT(Changes(), ElementsAre("RLCreateNewJobEx proof"));
}

TEST_F(WorkflowPage, AJobGetsItsWorkflowAlsoWhenTheUserHasTurnedToAnother)
{
    Store("Press", "J7");
    // The second job needs an address of its own, because the list is retrieved while it is
    // selected.
    sample.Set("jobs.json", "/102/attributes/QZIP", "\"flow\"");
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Workflow");
        // The argument is the position in the list given to Run, so 1 is job 102.
        Session().GetMainUI().SelectJob(1);
        window.Press("Retrieve Workflows");
        window.Choose(Key::QZWorkflowName, "Proof");
        // Job 102 is left with a choice not yet carried out. OK, pressed with job 101 selected,
        // still has to create its server job and leave J7 alone.
        Session().GetMainUI().SelectJob(0);
        EXPECT_EQ(window.Shown(Key::QZWorkflowName), "Press");
        window.Press("OK");
    });
    // Has to come before Changes, which deletes the log.
    EXPECT_THAT(ReadFile(data.path / "calls"), HasSubstr("Annual report.pdf"));
    EXPECT_THAT(Changes(), ElementsAre("RLCreateNewJobEx proof"));
    EXPECT_EQ(Outgoing("QZRLJobAction", 0), "");
    EXPECT_EQ(Outgoing("QZRLJobAction", 1), "SendPDL");
}

TEST_F(WorkflowPage, ADriverOnlyMarksTheJobAndSeveralJobsHaveNoChoice)
{
    Store("None", "");
    // In the driver scope the job carries the action to the host, but nothing is changed on the
    // workflow server from here.
    Edit(
        [&](Driver& window) {
            window.Press("Retrieve Workflows");
            window.Choose(Key::QZWorkflowName, "Proof");
        },
        JP_SCOPE_DRIVER);
    EXPECT_EQ(Outgoing("QZRLJobAction"), "SendPDL");
    EXPECT_THAT(Changes(), IsEmpty());

    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Workflow");
        EXPECT_FALSE(window.IsEnabled(Key::QZWorkflowName));
        EXPECT_FALSE(window.FindButton("Retrieve Workflows")->IsEnabled());
    });
}
