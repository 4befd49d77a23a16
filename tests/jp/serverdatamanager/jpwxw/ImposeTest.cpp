// The imposition slots of a session's table, with the plug-in's stand-in behind them.

#include "HostFixture.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"

using testing::ElementsAre;
using testing::Field;

namespace
{
class Impose : public HostTest
{
protected:
    static JPServer& ServerOf(void* session)
    {
        // The session leads to its JPServer only by way of the global data, so the session must be
        // open and have a server there.
        return *GetGlobalData().GetServer(HostSessions::Find(session)->GetJPServer());
    }
    static ImposeBridge& BridgeOf(void* session)
    {
        // The cast is not checked at run time: pass only sessions that are a CJPWServer.
        return static_cast<CJPWServer*>(HostSessions::Find(session))->GetImpose();
    }
};
}  // namespace

TEST_F(Impose, EachRequestHasItsOwnInstanceButThoseOfAWindowShareOne)
{
    InstallPlugin(JP_PLUGINS_DIR);
    void* session = Connect();
    EXPECT_EQ(BridgeOf(session).SetImposeTemplate(L"101", L"DefTemplateOpt"), 0);
    EXPECT_THAT(PluginCalls(), ElementsAre("ImposeCreateInstance", "ImposeSetJPJobHandle\t101\t1",
                                           "ImposeSetTemplate\tDefTemplateOpt", "ImposeDeleteInstance"));

    // Reading PluginCalls also empties the record, so the list after the window starts at template
    // b. Job 101 is still set in the shared instance and gets no second handle, 102 needs its own,
    // and the instance goes when the window closes.
    window.user = [&](JPUISession& ui) {
        ui.GetServer().SetImposeTemplate(L"101", L"a");
        PluginCalls();
        EXPECT_FALSE(ui.GetServer().SetImposeTemplate(L"101", L"b"));
        ui.GetServer().SetImposeTemplate(L"102", L"c");
        return false;
    };
    Open(session, Jobs({L"101"}));
    EXPECT_THAT(PluginCalls(), ElementsAre("ImposeSetTemplate\tb", "ImposeSetJPJobHandle\t102\t1",
                                           "ImposeSetTemplate\tc", "ImposeDeleteInstance"));
}

TEST_F(Impose, TemplatesAreListedAndUploaded)
{
    InstallPlugin(JP_PLUGINS_DIR);
    ImposeBridge& bridge = BridgeOf(Connect());
    const auto own = home.Write("custom/Own.tpl");
    // Calls outside a window would each get their own instance. The reference makes those below
    // share one, so that the listing knows the folder set just before it and puts Own behind the
    // plug-in's templates.
    const ImposeBridge::Reference held(bridge);
    EXPECT_EQ(bridge.SetCustomTemplateFolder(L"101", own.parent_path().wstring().c_str()), 0);
    KeyValues templates;
    EXPECT_EQ(bridge.EnumImposeTemplates(L"101", L"", templates), 0);
    const auto named = [](const wchar_t* name) { return Field(&KeyValue::value, name); };
    EXPECT_THAT(templates,
                ElementsAre(named(L"Default"), named(L"2-up saddle"), named(L"Business cards 10-up"),
                            named(L"For another press"), named(L"Own")));
    EXPECT_EQ(bridge.ImposeUploadFileToServer(L"", own.wstring().c_str()), kImposeNoJob);
    EXPECT_EQ(bridge.ImposeUploadFileToServer(L"101", own.wstring().c_str()), 0);
    EXPECT_EQ(bridge.ImposeUploadFileToServer(L"101", L"missing"), JPW2_FAILED);
}

TEST_F(Impose, AFileThatIsNoPluginIsInstalledButServesNothing)
{
    void* session = Connect();
    EXPECT_FALSE(ServerOf(session).IsImposeInstalled());
    // InstallPlugin takes the folder that holds Impose, hence two steps up from the written file,
    // to broken.
    InstallPlugin(home.Write("broken/Impose/imposemain.so", "text").parent_path().parent_path());
    EXPECT_TRUE(ServerOf(session).IsImposeInstalled());
    EXPECT_EQ(BridgeOf(session).SetImposeTemplate(L"101", L"DefTemplateOpt"), SDM_ERR_NO_SESSION);
    EXPECT_EQ(BridgeOf(session).OpenImposeUI(nullptr, 2, 0), JPW2_FAILED);
    // The same session now reaches the plug-in, so a failed load must not be remembered.
    InstallPlugin(JP_PLUGINS_DIR);
    EXPECT_EQ(BridgeOf(session).SetImposeTemplate(L"101", L"DefTemplateOpt"), 0);
}

TEST_F(Impose, XmlSessionsAndTheScopeCpsHaveNone)
{
    InstallPlugin(JP_PLUGINS_DIR);
    void* xmlSession = nullptr;
    JPWBeginSession(Connection().c_str(), &xmlSession);
    int asked = 0;
    window.user = [&](JPUISession& ui) {
        asked++;
        EXPECT_FALSE(ui.GetServer().SetImposeTemplate(L"101", L"DefTemplateOpt"));
        return false;
    };
    Open(xmlSession, Jobs({L"101"}));
    JPWEndSession(xmlSession);
    Open(Begin(),
         L"<J><JobConfiguration UIScope='cps' PropertiesReadFromServer='true'/><L><JobProperties "
         L"JobID='101'/></L></J>");
    // The checks inside the callback count only if both windows really opened. SetImposeTemplate
    // is expected to be false in a window with the plug-in too, so it is the empty call list that
    // shows that nothing was reached.
    EXPECT_EQ(asked, 2);
    EXPECT_THAT(PluginCalls(), testing::IsEmpty());
}

TEST_F(Impose, AnOldServerKeepsJobsWithAFinishSizeFromThePlugin)
{
    InstallPlugin(JP_PLUGINS_DIR);
    server.Patch("jobs.json",
                 R"({"101": {"attributes": {"QZImpLayout": "2up", "QZImpFinishSizeType": "1"}}})");
    for (const auto& [number, job, allowed] :
         {std::tuple("12", L"101", false), {"12", L"102", true}, {"13", L"101", true}}) {
        server.Set("server.json", "/dictionaries/XJ7_SYSTEM/VYXSYSVERNUM", '"' + std::string(number) + '"');
        void* session = Begin();
        // An optional tells a refusal from a window that never asked: without a value it equals
        // neither true nor false.
        std::optional<bool> answer;
        window.user = [&, id = job](JPUISession& ui) {
            return answer = ui.GetServer().ImposeCanModifyJob(id), false;
        };
        Open(session, Jobs({job}));
        EXPECT_EQ(answer, allowed) << number << ' ' << job;
        JPW2EndServerSession(session);
    }
}

TEST_F(Impose, FetchedTemplatesGoWithTheWindowButForThatOfPresets)
{
    const auto file = home.Write("XDG_CONFIG_HOME/VYX/ImposePresetTemplates/a.tpl");
    const auto deeper = home.Write("XDG_CONFIG_HOME/VYX/ImposePresetTemplates/sub/b.tpl");
    void* session = Begin();
    // A window with this flag leaves the preset templates alone. The plain window after it removes
    // a.tpl but does not go down into sub, so b.tpl stays.
    Open(session, L"<J><JobConfiguration Flags='128'/><L><JobProperties/></L></J>");
    EXPECT_TRUE(exists(file));
    Open(session, Jobs({L"101"}));
    EXPECT_FALSE(exists(file));
    EXPECT_TRUE(exists(deeper));
}
