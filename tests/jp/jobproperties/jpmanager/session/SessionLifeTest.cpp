// Opening a session, running its window, saving, and what the next session finds.
#include "ScriptedWindow.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <cstring>

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
// The settings become a temporary list that lives until CreateUIs returns, so a caller has nothing
// to keep or free. The result alone can't tell a user's cancel from a failure, since both give
// JP_RETURN_CANCELLED; tests that care also ask HasFailed().
JPRETURN_CODE RunSession(JPUISession& session, const KeyValues& initial = {}, const JPUIInfo* info = nullptr)
{
    return session.CreateUIs(session.m_sessionId, info, nullptr, wxLANGUAGE_ENGLISH_US,
                             MakeSDMList(initial).get());
}

/// As the library does it where there is no display: nobody has loaded the jobs into the controls.
std::unique_ptr<JPUISession> OpenBare(SampleJobs& sample, const std::vector<std::string>& ids)
{
    sample.AddJobs(ids);
    auto session =
        JPUISession::Create(sample.GetServer(), JP_SCOPE_APPLICATION, sample.GetServer().TakeJobs());
    session->SetUIData();
    return session;
}

/// By keyword: what can be chosen or typed, and whether.
std::map<String, std::string> DescribeControls(const QZControlInfo& model)
{
    // Puts each control into one line of text, so that two states of a model can be compared as
    // maps. The three flags come first, then the range if there is one, then the options, with a
    // minus before those that are constrained. An enabled, visible, unlocked control with a free
    // option A and a constrained option B reads "100 A -B"; one with a range of 1 to 9 and no
    // options reads "1001-9".
    std::map<String, std::string> controls;
    Strings keys;
    model.GetModelSettingControls(keys);
    for (const String& key : keys) {
        // Dereferenced without a check because the keyword has just come from the same model.
        const QZSettingControl& control = *model.FindSettingControl(key);
        std::ostringstream text;
        text << control.m_enabled << control.m_hidden << control.m_locked;
        KeyValue range;
        int step = 0;
        if (model.GetControlRange(key, range, step, nullptr) == kOk) text << range.key << "-" << range.value;
        Strings options;
        model.GetControlOptionKeys(key, options);
        for (const String& option : options) {
            bool blocked = false;
            model.IsControlOptionConstrained({key, option}, blocked);
            text << (blocked ? " -" : " ") << option;
        }
        controls[key] = text.str();
    }
    return controls;
}

TEST(InitialSettings, ReachTheJobWithoutTheWindowBeingRun)
{
    SampleJobs sample;
    ScriptedWindow window(sample);
    // No user script is set on the window: with initial settings the run saves at once, and the
    // counter of window runs has to stay at 0.
    auto session = sample.Open({"101"});
    EXPECT_EQ(RunSession(*session, {{L"QZDuplex", L"TopTop"}, {L"num copies", L"7"}}), JP_RETURN_SAVED);
    EXPECT_EQ(window.runs, 0);
    EXPECT_TRUE(session->GetModel().GetControlConstraintEnabled(Key::QZDuplex));
    // The session is gone before the outgoing settings are read, so they must have been handed
    // over by then and not depend on its life.
    session.reset();

    EXPECT_EQ(Value(sample.GetOutgoing(), L"QZDuplex"), "TopTop");
    EXPECT_EQ(Value(sample.GetOutgoing(), L"num copies"), "7");
}

TEST(InitialSettings, ComeBackAsTheHostHasWrittenThem)
{
    // The text must come back exactly, so "12.50" may not turn into "12.5". The second list names
    // the same keyword twice with the same value, which has to be accepted as harmless.
    const KeyValues cases[] = {
        {{L"QZTrimTop", L"12.50"}, {L"QZColorMode", L"CMYK"}},
        {{L"QZDuplex", L"TopTop"}, {L"QZDuplex", L"TopTop"}},
    };
    SampleJobs sample;
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    for (const KeyValues& settings : cases) {
        const auto session = OpenBare(sample, {"101"});
        ASSERT_EQ(RunSession(*session, settings), JP_RETURN_SAVED) << settings.front().key;
        for (const KeyValue& setting : settings)
            EXPECT_EQ(Value(sample.GetOutgoing(), setting.key), setting.value.utf8_string());
    }
}

TEST(InitialSettings, LeaveALockedJobAsItIs)
{
    SampleJobs sample;
    sample.Patch("jobs.json", R"({"103": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    // The run as a whole counts as saved although the second job takes nothing. With QZDuplex
    // instead, the same pair of jobs makes the run fail, as the table in
    // WhatCannotBeSetFailsAndSavesNothing shows.
    ASSERT_EQ(RunSession(*OpenBare(sample, {"101", "103"}), {{L"QZColorMode", L"CMYK"}}), JP_RETURN_SAVED);
    EXPECT_EQ(Value(sample.GetOutgoing(1), L"QZColorMode"), "") << "nothing to save";
}

TEST(InitialSettings, MayHoldACustomSize)
{
    SampleJobs sample;
    // The page size is switched to the custom one first and its dimensions follow. They are typed
    // as whole numbers and read back with two decimals, "600 800" as "600.00 800.00".
    ASSERT_EQ(RunSession(*OpenBare(sample, {"101"}),
                         {{L"PageSize", L"CustomPageSize0"}, {L"CustomPageSize", L"600 800"}}),
              JP_RETURN_SAVED);
    // Sending carries the outgoing settings into the sample's jobs; without it the reopened job
    // would still have its former size.
    ASSERT_TRUE(sample.Send());
    const auto reopened = sample.Open({"101"});
    EXPECT_EQ(Shown(reopened, Key::PageSize), "CustomPageSize0");
    EXPECT_EQ(reopened->GetModel().GetCustomPageSizeSetting(-1), String(L"600.00 800.00"));
}

TEST(InitialSettings, WhatCannotBeSetFailsAndSavesNothing)
{
    const struct {
        const char* why;
        std::vector<std::string> jobs;
        KeyValue setting;
    } cases[] = {
        {"no such keyword", {"101"}, {L"QZNothing", L"True"}},
        {"no such option", {"101"}, {L"QZDuplex", L"Sideways"}},
        {"out of range", {"101"}, {L"num copies", L"0"}},
        {"no range of pages", {"101"}, {L"QZPageRange", L"5-3"}},
        {"no size", {"101"}, {L"CustomPageSize", L"1 1"}},
        {"a conflict that nobody can be asked about", {"102"}, {L"QZRIPBooklet", L"TwoUp"}},
        {"a conflict of one of the jobs", {"101", "102"}, {L"QZMediaType", L"Transparency"}},
        {"one of the jobs is archived", {"101", "103"}, {L"QZDuplex", L"TopTop"}},
    };
    SampleJobs sample;
    for (const auto& row : cases) {
        const auto session = OpenBare(sample, row.jobs);
        // Taken anew in each round, after opening, because all rows share one sample and only the
        // effect of this run is to be compared.
        const KeyValues before = sample.GetOutgoing();
        // A harmless change of Notes1 goes ahead of the one that can't be set. If settings were
        // saved one by one, the note would show up in the outgoing settings; the comparison below
        // proves that it is all or nothing.
        EXPECT_EQ(RunSession(*session, {{L"Notes1", L"changed"}, row.setting}), JP_RETURN_CANCELLED)
            << row.why;
        EXPECT_TRUE(session->HasFailed()) << row.why;
        EXPECT_EQ(sample.GetOutgoing(), before) << row.why;
    }
}

TEST(InitialSettings, AConflictIsPutToTheUser)
{
    SampleJobs sample;
    ScriptedWindow window(sample);
    const KeyValues booklet = {KeyValue(L"QZRIPBooklet", L"TwoUp")};
    auto session = sample.Open({"102"});
    // With a window there is somebody to ask, so the booklet conflict that is a failure in the
    // table above becomes a question. No answer is scripted yet and the conflict stays unresolved,
    // which counts as a cancel and not as a failure.
    EXPECT_EQ(RunSession(*session, booklet), JP_RETURN_CANCELLED);
    EXPECT_EQ(window.conflicts, 1);
    EXPECT_FALSE(session->HasFailed());
    EXPECT_EQ(Value(sample.GetOutgoing(), L"QZRIPBooklet"), "");

    // Closed explicitly because a plain assignment would open the new session first and destroy
    // the old one only afterwards, leaving both alive for a while.
    session.reset();
    session = sample.Open({"102"});
    window.resolve = [] { return true; };
    EXPECT_EQ(RunSession(*session, booklet), JP_RETURN_SAVED);
}

TEST(RunningTheWindow, TheWayItEndsDecidesResultAndSaving)
{
    // Planned outranks printed for an application, but an embedded host gets JP_RETURN_PRINTED
    // even when both are set. Only the row that ends in JP_RETURN_SAVED may leave the choice in
    // the outgoing settings.
    const struct {
        JPUIScope scope;
        bool ok, printed, planned;
        JPRETURN_CODE result;
    } cases[] = {
        {JP_SCOPE_APPLICATION, true, false, false, JP_RETURN_SAVED},
        {JP_SCOPE_APPLICATION, false, false, false, JP_RETURN_CANCELLED},
        {JP_SCOPE_APPLICATION, true, true, false, JP_RETURN_PRINTED},
        {JP_SCOPE_APPLICATION, true, true, true, JP_RETURN_PLANNED},
        {JP_SCOPE_EMBEDDED, true, true, true, JP_RETURN_PRINTED},
    };
    SampleJobs sample;
    ScriptedWindow window(sample);
    for (const auto& row : cases) {
        const auto session = sample.Open({"101"}, row.scope);
        window.printed = row.printed;
        window.planned = row.planned;
        // Captures the session and the row by reference, so it may run only within this round. The
        // choice is made even when the user then cancels, which shows that a cancel drops it.
        window.user = [&] {
            Choose(session, Key::QZDuplex, L"TopTop");
            return row.ok;
        };
        EXPECT_EQ(RunSession(*session), row.result);
        EXPECT_FALSE(session->HasFailed());
        EXPECT_EQ(Value(sample.GetOutgoing(), L"QZDuplex"), row.result == JP_RETURN_SAVED ? "TopTop" : "");
    }
}

TEST(RunningTheWindow, FailsWhereThereIsNone)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    // No ScriptedWindow is set up and there are no initial settings to save instead, so the run
    // can't do without a window and has to report a failure, not a mere cancel.
    EXPECT_EQ(RunSession(*session), JP_RETURN_CANCELLED);
    EXPECT_TRUE(session->HasFailed());
}

TEST(RunningTheWindow, ACaptionWithoutAnEndStaysInItsField)
{
    SampleJobs sample;
    ScriptedWindow window(sample);
    JPUIInfo info;
    // Fills the whole structure, so the caption has no terminating zero and neither has what
    // follows it. Reading must stop at the size of the field; a plain search for the end would run
    // on into the neighbouring memory.
    std::memset(&info, 'x', sizeof info);
    RunSession(*sample.Open({"101"}), {}, &info);
    EXPECT_EQ(window.caption.length(), sizeof info.szWindowCaption);
}

TEST(JobActions, NothingFollowsAFailedSave)
{
    SampleJobs sample;
    ScriptedWindow window(sample);
    const auto session = sample.Open({"101"});
    Build(session);
    Choose(session, Key::QZDuplex, L"TopTop");
    const auto before = sample.JobAttributes("101");

    // Both ways of printing have to save first. Each attempt reports one error that names the
    // document, and the unchanged attributes, status included, show that no printing was started.
    sample.Fail("JOBM_setJobAttributes", -4);
    EXPECT_FALSE(session->PerformJobAction(JOB_ACTION_PRINT_AND_DELETE));
    EXPECT_FALSE(session->PrintJobs());
    EXPECT_THAT(window.errors, ElementsAre(HasSubstr("City guide.pdf"), HasSubstr("City guide.pdf")));
    EXPECT_EQ(sample.JobAttributes("101"), before);

    // The change is not lost for the next try.
    sample.ClearFaults();
    EXPECT_TRUE(session->PrintJobs());
    EXPECT_EQ(sample.JobAttribute("101", "QZDuplex"), "TopTop");
    EXPECT_NE(sample.JobAttribute("101", "status"), before.at("status"));
}

TEST(JobActions, OfOneJobKeepWhatWasChangedInTheOthers)
{
    SampleJobs sample;
    const auto session = sample.Open({"101", "102"});
    const std::string held = sample.JobAttribute("101", "status");
    // Both jobs are still selected here, so both take the 50 copies. The selection is narrowed to
    // the second job, index 1, only afterwards.
    Choose(session, Key::NumCopies, L"50");
    session->GetModel().SetJobSelected({1});
    session->GetModel().LoadSelectedJobs();

    // Saving covers both jobs of the session while printing covers only the selected one: 101 gets
    // its copies but keeps its status.
    ASSERT_TRUE(session->PrintJobs());
    EXPECT_EQ(sample.JobAttribute("102", "num copies"), "50");
    EXPECT_EQ(sample.JobAttribute("101", "num copies"), "50");
    EXPECT_EQ(sample.JobAttribute("101", "status"), held) << "only the chosen job is printed";
}

TEST(JobActions, GoToTheSessionsJobsWhateverTheHostHasAddedSince)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    // Added after the session has taken its jobs, so it waits for a later one and must come
    // through the printing untouched.
    sample.AddJobs({"102"});
    const auto other = sample.JobAttributes("102");
    Choose(session, Key::NumCopies, L"3");
    ASSERT_TRUE(session->PrintJobs());
    EXPECT_EQ(sample.JobAttribute("101", "num copies"), "3");
    EXPECT_EQ(sample.JobAttributes("102"), other);
}

TEST(TwoSessions, AnEditSurvivesTheSummaryThatIsClosedFirst)
{
    SampleJobs sample;
    std::vector<SummaryGroup> shown;
    // Stands in for the summary window: it keeps a copy of the groups for the checks below and
    // returns no window.
    sample.services.makeSummary = [&](int, wxWindow*, const std::vector<SummaryGroup>& groups) {
        shown = groups;
        return nullptr;
    };
    auto summary = sample.Open({"101"});
    KeyValues groups;
    summary->GetModel().GetGroups(groups, false);
    summary->CreateJobSummaryUI(nullptr, groups);
    KeyValues rows;
    for (const SummaryGroup& group : shown)
        for (size_t i = 0; i < group.rows.size(); ++i)
            rows.emplace_back(group.rows[i].value, group.values.at(i));
    EXPECT_THAT(rows, Contains(KeyValue(L"Notes 1", L"Customer collects on Thursday")));

    auto editor = sample.Open();
    Choose(editor, Key::QZDuplex, L"TopTop");
    // Both sessions work on the same job but each has its own model, so an unsaved choice in one
    // doesn't show in the other.
    EXPECT_NE(Shown(summary, Key::QZDuplex), "TopTop");
    // Closed while the editor's choice is still unsaved, to prove that the end of one session
    // doesn't discard what another one holds.
    summary.reset();
    SaveAndSend(sample, editor);
    editor.reset();
    EXPECT_EQ(sample.JobAttribute("101", "QZDuplex"), "TopTop");
}

TEST(TwoPrinters, EachJobGetsOnlyWhatItsOwnOneOffers)
{
    SampleJobs sample;
    const auto session = sample.Open({"101", "109"});
    // Starts as false and is true when the second call is made, so each expected answer differs
    // from what the variable held before and must come from the call.
    bool isOpen = false;
    session->GetModel().GetJobControlEnabled(0, Key::QZFold, isOpen);
    EXPECT_TRUE(isOpen);
    session->GetModel().GetJobControlEnabled(1, Key::QZFold, isOpen);
    EXPECT_FALSE(isOpen);

    const std::string former = sample.JobAttribute("109", "QZDuplex");
    Choose(session, Key::QZDuplex, L"TopBottom");
    Choose(session, Key::PageSize, L"A3");
    SaveAndSend(sample, session);
    // The choice of TopBottom reaches only the job whose printer offers it; the other keeps its
    // former value instead of getting one that its printer doesn't know.
    EXPECT_EQ(sample.JobAttribute("101", "QZDuplex"), "TopBottom");
    EXPECT_EQ(sample.JobAttribute("109", "QZDuplex"), former);
    EXPECT_EQ(sample.JobAttribute("109", "PageSize"), "A3") << "the first printer has another name for it";
}

TEST(TwoPrinters, JobsOfTwoPressesGetTheSamePaperForExtraSheets)
{
    SampleJobs sample;
    // Gives the second printer the description of the first before the session is opened, so both
    // jobs now offer the same paper settings.
    sample.Write("descriptions/en/office.ppd", sample.Read("descriptions/en/press.ppd"));
    const auto session = sample.Open({"101", "109"});
    Choose(session, Key::QZCoverPagePaperCatalog, L"Custom");
    const KeyValues yellow = {{Key::QZMediaColor, L"Yellow"}};
    for (const int job : {0, 1}) {
        session->GetModel().UpdateSlipSheetSettings(job, yellow);
        session->GetModel().UpdateCoverPageSettings(job, yellow);
        session->GetModel().UpdatePadBackCoverSettings(job, yellow);
    }
    SaveAndSend(sample, session);
    // Six checks, two jobs by three kinds of sheet. The saved attribute is the kind plus the
    // setting, as in "SlipSheet_QZMediaColor"; the pad's back cover is saved under "PadCover".
    for (const char* job : {"101", "109"})
        for (const char* sheet : {"SlipSheet", "CoverPage", "PadCover"})
            EXPECT_EQ(sample.JobAttribute(job, std::string(sheet) + "_QZMediaColor"), "Yellow")
                << job << " " << sheet;
}

TEST(TwoSessions, TheEndOfOneLeavesTheJobsThatWaitForTheNext)
{
    SampleJobs sample;
    auto summary = sample.Open({"101"});
    sample.AddJobs({"102"});
    summary.reset();
    // Opened without naming a job, it takes what is waiting, which must still be 102 after the
    // first session has ended.
    EXPECT_EQ(sample.Open()->GetJobManager().GetJobID(0), String(L"102"));
}

TEST(TheNextSession, FindsTheConstraintsThatAHostHasSwitchedOff)
{
    SampleJobs sample;
    {
        const auto session = sample.Open({"101"}, JP_SCOPE_EMBEDDED);
        KeyValues settings = {KeyValue(Key::PageSize, L"A3")};
        session->SetCustomDocumentSizeOption(settings, false);
        // The repeat finds the constraint already off. That must not become the state which is
        // restored for the next session.
        session->SetCustomDocumentSizeOption(settings, false);
        session->SetPICJobSetting(L"101", {L"*QZStapler|ConstraintEnable", L"False"});
        EXPECT_FALSE(session->GetModel().GetControlConstraintEnabled(Key::PageSize));
        EXPECT_FALSE(session->GetModel().GetControlConstraintEnabled(Key::QZStapler));
    }
    const auto session = sample.Open({"101"});
    EXPECT_TRUE(session->GetModel().GetControlConstraintEnabled(Key::PageSize));
    EXPECT_TRUE(session->GetModel().GetControlConstraintEnabled(Key::QZStapler));
}

TEST(TheNextSession, FindsTheModelAsItWas)
{
    SampleJobs sample;
    // Opens a fresh session on job 101 each time and closes it before returning, so it sees only
    // what earlier sessions have left behind in shared state.
    const auto describe = [&] { return DescribeControls(sample.Open({"101"})->GetModel()); };
    const auto before = describe();
    for (const JPUIScope scope :
         {JP_SCOPE_APPLICATION, JP_SCOPE_HOT_FOLDER, JP_SCOPE_VIRTUAL_PRINTER, JP_SCOPE_PRESET})
        for (const char* job : {"102", "103", "104", "105", "106", "107", "108", "110", "111"}) {
            {
                const auto session = sample.Open({job}, scope);
                QZControlInfo& model = session->GetModel();
                Strings keys;
                model.GetModelSettingControls(keys);
                SettingRules(*session).RenewOffers(keys);
                for (const String& key : keys) {
                    Strings options;
                    model.GetControlOptionKeys(key, options);
                    // The state has to be remembered before the setting changes, because the rules
                    // afterwards work from the difference. A refused setting is fine here and
                    // simply has nothing to follow.
                    const SettingRules::Memory former = SettingRules(*session).Remember({key});
                    if (!options.empty() && model.SetControlSetting(key, options.back()) == kOk)
                        SettingRules(*session).FollowChangesSince(former);
                }
                EXPECT_TRUE(session->SaveJobs());
            }
            EXPECT_THAT(describe(), testing::ContainerEq(before)) << job << " for host " << scope;
        }
}

TEST(TheNextSession, OfTheSameKindFindsTheWindowWhereItWas)
{
    SampleJobs sample;
    ScriptedWindow window(sample);
    {
        const auto session = sample.Open({"101"});
        Build(session);
        session->SetUIConfigInfo({10, 20}, {800, 600}, true, 3);
        window.maximized = true;
        // Once maximized, the window's position and size are those of the screen and must not
        // replace the normal ones. The panel is still taken over, so 10, 20 and 800 by 600 stay
        // while the panel goes from 3 to 4.
        session->SetUIConfigInfo({0, 0}, {1600, 1200}, true, 4);
        session->SaveUIConfig();
    }
    const JPUIConfig config = sample.Open({"101"})->GetUIConfig();
    EXPECT_TRUE(config.m_mainPosition == wxPoint(10, 20) && config.m_mainSize == wxSize(800, 600));
    EXPECT_TRUE(config.m_bMaximized);
    EXPECT_EQ(config.m_iActivePanel, 4);
    // The layout is kept separately for each kind of host, so a driver still starts with panel 0.
    EXPECT_EQ(sample.Open({"101"}, JP_SCOPE_DRIVER)->GetUIConfig().m_iActivePanel, 0);
}

TEST(TheNextSession, OfADriverLeavesThePageSizeToTheProgramToo)
{
    SampleJobs sample;
    SampleLogin login;
    login.scope = SCOPE_DRIVER;
    sample.Connect(login);
    // The first round ends by enabling the page size; the second proves that this doesn't carry
    // over and that the control starts disabled again.
    for (int n = 0; n < 2; ++n) {
        const auto session = sample.Open({"101"}, JP_SCOPE_DRIVER);
        QZControlInfo& model = session->GetModel();
        bool enabled = true;
        model.GetControlEnabled(Key::PageSize, enabled);
        EXPECT_FALSE(enabled);
        model.SetControlEnabled(Key::PageSize, true);  // as a host may
    }
}

TEST(Notifications, TheHostGetsAListOfItsOwn)
{
    SampleJobs sample;
    const auto session = sample.Open({"101"});
    SDMList received;
    // The callback captures nothing, so that it can serve as a plain function pointer, and finds
    // its target through the user pointer. The list is read only after the notification has
    // returned, so it must not depend on the session's own settings.
    JPNotificationList list = {&received, [](void* user, bool, SDMKeyValueList* settings) {
                                   *static_cast<SDMList*>(user) = SDMList(settings);
                               }};
    const KeyValues changed = {KeyValue(Key::QZDuplex, L"TopTop")};
    session->RegisterNotificationList(&list);
    session->OnControlSettingChange(true, changed);
    // The registered structure is a local declared after the session and is destroyed before it,
    // so the session must let go of the pointer first. The empty change that follows would
    // overwrite the received list if it still got through.
    session->UnRegisterNotificationList();
    session->OnControlSettingChange(true, {});
    EXPECT_EQ(ToKeyValues(received.get()), changed);
}
}  // namespace
