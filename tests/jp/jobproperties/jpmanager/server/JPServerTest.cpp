// The server object on the sample server.
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/jp/jobproperties/jpmanager/jobs/EditedJobs.h"

namespace
{
bool HasOption(const QZControlInfo& model, const String& keyword, const String& key)
{
    Strings keys;
    model.GetControlOptionKeys(keyword, keys);
    return StrUtl::FindString(keys, key) >= 0;
}

Strings GetKeys(const JPServer& server, void (JPServer::*get)(SDMKeyValueList**, int) const, int job = 0)
{
    SDMList list;
    (server.*get)(list.Out(), job);
    Strings keys;
    StrUtl::GetStringArray(ToKeyValues(list.get()), keys, false);
    return keys;
}
}  // namespace

TEST(JPServer, KnowsItsServer)
{
    SampleJobs sample;
    JPServer& server = sample.Connect({SCOPE_APPLICATION, "admin", "de"});
    EXPECT_EQ(sample.services.languageCode, LANGUAGE_GERMAN);
    EXPECT_EQ(server.GetDataSourceName(), L"sample");
    EXPECT_TRUE(server.m_JobData.m_bImposeEnabled && server.m_bPrintAndDelete);
    EXPECT_FALSE(server.m_bAllowCustomSizeWithPC) << "only the server with families allows it";
    EXPECT_TRUE(server.IsOstrel4OrHigher() && server.IsEngineKickout());
    EXPECT_TRUE(server.IsTintmarkAppFeatureSupported());
    EXPECT_EQ(server.GetBookletMakerVersion(), 40);
    EXPECT_THAT(server.m_mapTabFonts, testing::Contains(testing::Key(L"Helvetica")));
    EXPECT_EQ(Value(server.GetServerDefaults(0), Key::PageSize),
              Value(server.GetServerDefaults(0), Key::QZUserPageSize));
    EXPECT_NE(server.GetServerDefaults(1), server.GetServerDefaults(0));
    EXPECT_EQ(server.GetServerDefaults(9), server.GetServerDefaults(0));
    EXPECT_EQ(server.GetKeyServerDefault(Key::PageSize, 9),
              Value(server.GetServerDefaults(0), Key::PageSize));

    EXPECT_EQ(server.GetJobThumnailCount("101"), 4);
    int rotation = -1;
    EXPECT_TRUE(server.GetJobPageBitmap("101", 0, sample.Local("page.png").string(), rotation));
    EXPECT_NE(ReadFile(sample.Local("page.png")), "");
    wxArrayString names;
    wxArrayString dates;
    std::vector<long> ids;
    EXPECT_EQ(server.GetCalibrationInfoEx("101", false, names, dates, ids), kOk);
    EXPECT_EQ(names.size(), 2u);

    const auto session = sample.Open({"101"});
    EXPECT_TRUE(session->GetModel().m_bSPDEnabled);
    sample.Patch("jobs.json", R"({"104": {"attributes": {"title": "New letterhead.pdf"}}})");
    EXPECT_TRUE(server.UpdateTesselMasters(&session->GetModel()));
    EXPECT_EQ(server.GetTJMasterJobID(&session->GetModel(), "formU1"), L"104");
    EXPECT_TRUE(server.UpdateHuevantOptions(&session->GetModel(), 0));
    EXPECT_TRUE(HasOption(session->GetModel(), Key::QZOutProfile, "DEFAULT_MEDIA"));
    EXPECT_TRUE(HasOption(session->GetModel(), Key::QZControlBar, "Register marks"));
}

TEST(JPServer, AModelIsWholeThoughNoRefreshSucceeds)
{
    SampleJobs sample;
    sample.Connect();
    sample.Fail("PCAT_getChecksum", -9);
    const auto first = sample.Open({"101"});
    const auto second = sample.Open({"102"});
    ASSERT_NE(&first->GetModel(), &second->GetModel());
    for (const QZControlInfo* model : {&first->GetModel(), &second->GetModel()}) {
        EXPECT_TRUE(HasOption(*model, Key::PageSize, "Flyer"));
        EXPECT_TRUE(HasOption(*model, Key::QZCurveAdjust, "contrast.crv"));
        int tray = -1;
        wxString name;
        model->GetPCTrayNo("11", tray);
        model->GetTrayDisplayNameForPC(tray, name);
        EXPECT_NE(name, "");
    }
}

TEST(JPServer, NewDataReachesOnlyTheSessionThatAsks)
{
    SampleJobs sample;
    auto open = sample.Open({"101"});
    std::string catalog = sample.Read("catalog.json");
    const std::string name = "Coated gloss 170, SRA3";
    catalog.replace(catalog.find(name), name.size(), "Renamed");
    sample.Write("catalog.json", catalog);

    const auto nameIn = [](const SampleJobs::Session& session) {
        String text;
        session->GetModel().GetControlOptionName(Key::QZPCMID, "21", text);
        return text.utf8_string();
    };
    EXPECT_EQ(nameIn(sample.Open({"102"})), "Renamed");
    EXPECT_EQ(nameIn(open), name);
    open.reset();
    EXPECT_EQ(nameIn(sample.Open({"101"})), "Renamed");
}

TEST(JPServer, TheCatalogShowsWhatLiesInTheTraysByNow)
{
    SampleJobs sample;
    const auto trayOf = [&](const String& medium) {
        const auto session = sample.Open({"101"});
        int tray = -1;
        session->GetModel().GetPCTrayNo(medium, tray);
        return tray;
    };
    ASSERT_EQ(trayOf("21"), 2);
    wxString trays = wxString::FromUTF8(sample.Read("trays.json"));
    ASSERT_EQ(trays.Replace("\"media\": 21", "\"media\": 32"), 1u);
    sample.Write("trays.json", trays.utf8_string());
    EXPECT_EQ(trayOf("21"), -1);
    EXPECT_EQ(trayOf("32"), 2);
}

TEST(JPServer, AFinisherProfileReleasesThePageSizeOnlyForItsOwnSession)
{
    SampleJobs sample;
    const auto rulesOfA3 = [](const SampleJobs::Session& session) {
        KeyValues blocking;
        session->GetModel().GetControlOptionConstrainingControls({Key::PageSize, L"A3"}, blocking);
        return blocking.size();
    };
    auto session = sample.Open({"101"});
    const size_t rules = rulesOfA3(session);
    session->GetModel().SetControlCurrentSetting(Key::QZTUProfileBody, L"A4 report trim");
    session->GetModel().HandleConstraintsForQT861();
    ASSERT_LT(rulesOfA3(session), rules);
    session.reset();
    EXPECT_EQ(rulesOfA3(sample.Open({"101"})), rules);

    // Also without a window, and also where the job brings it.
    sample.Set("jobs.json", "/101/attributes/QZTUProfileBody", R"("A4 report trim")");
    EXPECT_LT(rulesOfA3(sample.Open({"101"})), rules);
}

TEST(JPServer, EachJobGetsTheModelOfItsDevice)
{
    SampleJobs sample;
    sample.AddJob({{"ID", "7"}, {"pdl", "pcl"}});
    {
        const auto session = sample.Open();
        EXPECT_EQ(session->GetModel().m_qzPDL, PDL_PCL);
        EXPECT_TRUE(HasOption(session->GetModel(), Key::PageSize, "Flyer"));
        Choose(session, Key::NumCopies, "4");
        ASSERT_TRUE(session->SaveJobs());
        EXPECT_EQ(Value(sample.GetOutgoing(), "num copies"), "4");
    }
    sample.AddJob({{"ID", "8"}, {"pdl", "pcl"}, {"device index", "1"}});
    {
        const auto session = sample.Open();
        EXPECT_EQ(session->GetModel().m_qzPDL, PDL_PCL);
        const KeyValues installed = session->GetInstallableOptionKeyValueSet();
        EXPECT_EQ(Value(installed, "QZFinisherOpt"), "FS100") << "what its own printer has";
    }
    sample.AddJob({{"device index", "1"}});
    EXPECT_FALSE(sample.Open()->GetModel().FindQZControlFromKeyword(Key::QZProcessNColorants));
    sample.AddJob({{"device index", "2"}});
    EXPECT_EQ(sample.GetServer().StartUISession(2), nullptr);
    EXPECT_EQ(sample.GetServer().StartUISession(-1), nullptr);

    JPServer& driver = sample.Connect({SCOPE_DRIVER});
    QZControlInfo* model = driver.StartUISession(1);
    EXPECT_TRUE(model->FindQZControlFromKeyword(Key::QZProcessNColorants)) << "always the first device";
    driver.EndUISession(model);
}

TEST(JPServer, NothingFollowsAFailedSave)
{
    SampleJobs sample;
    sample.AddJobs({"101"});
    JPServer& server = sample.GetServer();
    sample.Fail("JOBM_setJobAttributes", -4);
    EXPECT_FALSE(server.PerformJobAction(*server.GetJobs()[0], JOB_ACTION_PRINT_AND_DELETE, true));
    EXPECT_FALSE(server.SavePrintJob(*server.GetJobs()[0], true, false));
    sample.ClearFaults();
    EXPECT_TRUE(server.PerformJobAction(*server.GetJobs()[0], JOB_ACTION_PRINT_AND_DELETE, false))
        << "only saves";
    EXPECT_EQ(sample.JobAttribute("101", "status"), "done spooling");

    sample.Fail("JOBM_performAction", -4, 1);
    EXPECT_FALSE(server.PerformJobAction(*server.GetJobs()[0], JOB_ACTION_PROCESS_AND_HOLD, false));
    EXPECT_TRUE(server.PerformJobAction(*server.GetJobs()[0], JOB_ACTION_PROCESS_AND_HOLD, false));
    EXPECT_EQ(sample.JobAttribute("101", "status"), "done ripping");
}

TEST(JPServer, KeepsTheHostsKeyLists)
{
    SampleJobs sample;
    auto summary = sample.Open({"102"});
    sample.AddJobs({"101"});
    JPServer& server = sample.GetServer();
    ASSERT_EQ(server.GetJobs().size(), 1u) << "a new list";

    server.JPSetReadOnlyKeys(MakeSDMKeyList({"QZDuplex"}).get());
    EXPECT_TRUE(IsEnabled(sample.Open(), Key::QZStapler));
    EXPECT_FALSE(IsEnabled(sample.Open(), Key::QZDuplex));
    EXPECT_TRUE(IsEnabled(summary, Key::QZDuplex));

    const String fit = summary->GetModel().GetScaleToFitKey();
    summary.reset();
    EXPECT_FALSE(IsEnabled(sample.Open(), Key::QZDuplex)) << "also in the model that the summary had";

    server.JPSetLockedKeys(MakeSDMKeyList({"QZUserPageSize", fit, "QZPrintSize"}).get());
    EXPECT_EQ(GetKeys(server, &JPServer::JPGetLockedKeys), (Strings{"QZPrintSize", "PageSize"}));
    server.JPSetWatermarks(MakeSDMList({{"a", "Draft"}, {"b", "Copy"}}).get());
    SDMList watermarks;
    server.JPGetWatermarks(watermarks.Out());
    EXPECT_EQ(ToKeyValues(watermarks.get()), (KeyValues{{"0", "Draft"}, {"1", "Copy"}}));
}

TEST(JPServer, EachJobHasKeyListsOfItsOwn)
{
    SampleJobs sample;
    sample.AddJobs({"101", "102"});
    JPServer& server = sample.GetServer();
    server.JPSetHiddenTabs(MakeSDMKeyList({"Image"}).get(), 1);
    EXPECT_EQ(GetKeys(server, &JPServer::JPGetHiddenTabs, 1), Strings{"Image"});
    EXPECT_EQ(GetKeys(server, &JPServer::JPGetHiddenTabs), Strings());

    server.JPSetReadOnlyKeys(MakeSDMKeyList({"QZDuplex"}).get(), 1);
    const auto session = sample.Open();
    for (const int job : {0, 1}) {
        bool enabled = false;
        session->GetModel().GetJobControlEnabled(job, Key::QZDuplex, enabled);
        EXPECT_EQ(enabled, job == 0);
    }
}

TEST(JPServer, TestsConstraintsWithAndWithoutASession)
{
    SampleJobs sample;
    sample.AddJobs({"101", "102"});
    JPServer& server = sample.GetServer();
    const SDMList booklet = MakeSDMList({{"QZRIPBooklet", "TwoUp"}});
    const auto ask = [&](int job) {
        return server.IsKeyValueConstrained(JP_SCOPE_APPLICATION, booklet->pKeyValues, job);
    };
    EXPECT_TRUE(ask(1));
    EXPECT_FALSE(ask(0));
    EXPECT_FALSE(ask(2));

    const auto session = sample.Open();
    EXPECT_TRUE(ask(1));
    EXPECT_FALSE(ask(0));
    EXPECT_NE(session->GetModel().SetControlSetting(Key::QZRIPBooklet, "TwoUp"), kOk)
        << "the session still checks";
}

TEST(JPServer, StoresAJobAsAPreset)
{
    SampleJobs sample;
    const auto session = sample.Open({"102"});
    JPServer& server = sample.GetServer();
    ASSERT_TRUE(server.AddServerPreset(*server.GetJobs()[0], 0, L"Report", session->GetModel()));
    Strings names;
    server.GetServerPresetNamesList(names, 0);
    EXPECT_THAT(names, testing::Contains(L"Report"));
    KeyValues settings;
    KeyValues imposition;
    KeyValues attributes;
    server.GetServerPresetDataByName(L"Report", settings, imposition, attributes);
    EXPECT_EQ(Value(settings, "QZStapler"), "2Left");
    EXPECT_EQ(Value(settings, "MM_A0_Text"), "Accounts");
}
