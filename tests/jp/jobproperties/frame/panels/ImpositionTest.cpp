// The Layout page as a host opens it, with the stand-in for the imposition plug-in behind it.

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/jp/serverdatamanager/jpwxw/HostFixture.h"
#include "tests/windows/Driver.h"

#include <wx/dialog.h>

using namespace ui_test;
using testing::Contains;
using testing::EndsWith;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace
{
class Imposition : public HostTest
{
protected:
    Imposition() : HostTest(true)
    {
        StartToolkit();
        dialogs.emplace();
        services->makeWindow = MakeMainWindow;
        InstallPlugin(JP_PLUGINS_DIR);
    }
    ~Imposition() override
    {
        for (const char* name : {"VYX_STANDIN_PICK", "VYX_STANDIN_LOG", "VYX_PLUGIN_DIR"})
            unsetenv(name);
    }

    /// On the Layout page; what is still open at the end is confirmed.
    void Edit(std::initializer_list<const wchar_t*> jobs, const std::function<void(Driver&)>& use)
    {
        if (!m_session) m_session = Connect();
        dialogs->Expect([&](wxDialog& dialog) {
            Driver window(&dialog);
            window.Press("Layout");
            use(window);
            if (dialog.IsModal()) window.Press("OK");
            if (dialog.IsModal()) dialog.Close();
        });
        EXPECT_EQ(Open(m_session, Jobs(jobs)), 0);
    }

    /// Opens the chooser, whose user takes that entry, or cancels for null.
    static void Pick(const Driver& window, const char* entry)
    {
        entry ? setenv("VYX_STANDIN_PICK", entry, 1) : unsetenv("VYX_STANDIN_PICK");
        Click(window.Within(Key::QZImposeTemplate).All<CNComboPopup>().at(0));
        Settle();
    }

    void SetAttribute(const std::string& key, const std::string& value)
    {
        server.Set("jobs.json", "/101/attributes/" + key, '"' + value + '"');
    }
    std::string Template() const { return server.JobAttribute("101", "QZImposeTemplate"); }

    std::optional<Dialogs> dialogs;

private:
    void* m_session = nullptr;
};
}  // namespace

TEST_F(Imposition, ATemplateTakesThePlaceOfTheBookletUntilTheUserGoesBack)
{
    SetAttribute("QZRIPBooklet", "Perfect");
    Edit({L"101"}, [&](Driver& window) {
        window.SaveScreenshot("layout normal");
        EXPECT_EQ(window.LayoutFaults(), "");
        EXPECT_FALSE(window.Has(Key::QZImposeTemplate));
        EXPECT_THAT(PluginCalls(), Not(Contains(StartsWith("ImposeEnumerateTemplate"))));

        window.Press("Impose");
        EXPECT_FALSE(window.Has(Key::QZScale));
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Default");
        Pick(window, "1");
        EXPECT_THAT(PluginCalls(),
                    Contains(AllOf(StartsWith("ImposeSetTemplate"), EndsWith("2-up saddle.tpl"))));
        window.SaveScreenshot("layout impose");
        EXPECT_EQ(window.LayoutFaults(), "");

        for (const char* nothingNew : {static_cast<const char*>(nullptr), "1", "17"})
            Pick(window, nothingNew);
        EXPECT_THAT(PluginCalls(), Not(Contains(StartsWith("ImposeSetTemplate"))));

        window.Press("Normal");
        EXPECT_TRUE(window.Has(Key::QZScale));
        window.Press("Impose");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
    });
    EXPECT_THAT(Template(), EndsWith("2-up saddle.tpl"));
    EXPECT_EQ(server.JobAttribute("101", "QZRIPBooklet"), "False");

    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
        window.Press("Edit Impose Template");
        EXPECT_THAT(PluginCalls(), Contains(StartsWith("ImposeOpenUI\t2")));
        window.Press("Normal");
        EXPECT_TRUE(window.IsEnabled(Key::QZScale));
    });
    EXPECT_EQ(Template(), "");
    EXPECT_THAT(dialogs->messages, IsEmpty());
}

TEST_F(Imposition, ATemplateOfAnotherComputerIsShownAndSurvivesAReset)
{
    SetAttribute("QZImposeTemplate", "/elsewhere/Tickets.tpl");
    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Tickets");
        window.Press("Normal");
        window.Press("Reset");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Tickets");
    });
    EXPECT_EQ(Template(), "/elsewhere/Tickets.tpl");
}

TEST_F(Imposition, ResetTakesANewImpositionAway)
{
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "2");
        window.Press("Reset");
        EXPECT_TRUE(window.IsEnabled(Key::QZScale));
    });
    EXPECT_EQ(Template(), "");
}

TEST_F(Imposition, ACustomImpositionGoesOnlyAfterAWarning)
{
    SetAttribute("QZImpLayout", "own");
    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        dialogs->AnswerNext(wxID_NO);
        Pick(window, "2");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        Pick(window, "2");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
        EXPECT_EQ(dialogs->messages.size(), 2u);
    });
}

TEST_F(Imposition, OneOfItsOwnComesBackToTheJobWithResetAndWithARefusedBooklet)
{
    SetAttribute("QZImpLayout", "own");
    SetAttribute("QZStapler", "2Left");
    Edit({L"101"}, [&](Driver& window) {
        dialogs->Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        window.Press("Booklet");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
        window.Press("OK");
    });
    EXPECT_EQ(server.JobAttribute("101", "QZImpLayout"), "own");

    Edit({L"101"}, [&](Driver& window) {
        window.Press("Normal");
        window.Press("Reset");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "Custom Imposition");
    });
    EXPECT_EQ(server.JobAttribute("101", "QZImpLayout"), "own");
    EXPECT_EQ(Template(), "");
}

TEST_F(Imposition, ACancelledResetKeepsIt)
{
    SetAttribute("QZRIPBooklet", "TwoUp");
    Edit({L"101"}, [&](Driver& window) {
        window.Press("Impose");
        Pick(window, "1");
        window.Press("Finishing");
        window.Choose(Key::QZStapler, "2 at the left");
        window.Press("Layout");
        dialogs->Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        window.Press("Reset");
        EXPECT_EQ(window.Shown(Key::QZImposeTemplate), "2-up saddle");
    });
    EXPECT_THAT(Template(), EndsWith("2-up saddle.tpl"));
    EXPECT_EQ(server.JobAttribute("101", "QZRIPBooklet"), "False");
}

TEST_F(Imposition, ItNeedsThePluginAndASingleJob)
{
    Edit({L"101", L"102"}, [&](Driver& window) { EXPECT_FALSE(window.FindButton("Impose")->IsEnabled()); });
    InstallPlugin(home.path);
    Edit({L"101"}, [&](Driver& window) {
        EXPECT_EQ(window.FindButton("Impose"), nullptr);
        EXPECT_FALSE(window.Has(Key::QZImposeTemplate));
    });
}
