// Fixtures for windows that edit jobs of the sample server. Link `jp_session_test`.
//
// The real main window:
//
//     const int result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
//         window.Press("Finishing");
//         window.Choose(Key::QZStapler, "2 at the left");
//         window.Press("OK");
//     });
//     EXPECT_EQ(Outgoing("QZStapler"), "2Left");
//
// Single controls, in a stand-in for it (ControlsTest):
//
//     Open({"101", "102"});
//     Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
//     Driver window = Show();
#pragma once

#include "Driver.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"

#include <deque>

namespace ui_test
{
class SessionTest : public WindowTest
{
protected:
    using WindowMaker = std::function<SessionWindow*(const WindowRequest&)>;
    using JobIds = std::vector<std::string>;

    /// "sample-families" has a paper catalog of families.
    explicit SessionTest(const std::string& address = "sample") : sample(address) {}
    ~SessionTest() override;

    /// Before the first session: wxLANGUAGE_GERMAN or wxLANGUAGE_JAPANESE, for the library's texts and, where
    /// the sample has them, the server's.
    void UseLanguage(wxLanguage language);

    /// Opens the window on the jobs as a host does, and hands it to `use`. A dialog that is still open then
    /// is cancelled. The session lasts until the next one, so that the test can ask it.
    JPRETURN_CODE Run(const WindowMaker& maker, const JobIds& jobs, const std::function<void(Driver&)>& use,
                      JPUIScope scope = JP_SCOPE_APPLICATION);
    /// A session without a window. No ids stand for the jobs that the test has added to `sample`.
    void OpenSession(const JobIds& jobs, JPUIScope scope = JP_SCOPE_APPLICATION);

    JPUISession& Session() const { return *m_session; }
    long Slot() const { return m_session->m_sessionId; }
    QZControlInfo& Model() const { return m_session->GetModel(); }
    /// The current setting; "(differs)" when the jobs disagree.
    std::string Setting(const String& keyword) const;
    std::string JobSetting(int job, const String& keyword) const;
    /// What the host reads of a job after the save; the key has no "*". Empty when it is not among that.
    std::string Outgoing(const String& key, int job = 0) const;

    /// Change its files before the first session.
    SampleJobs sample;

private:
    SampleJobs::Session m_session;
    wxLanguage m_language = wxLANGUAGE_ENGLISH_US;
    std::string m_locale = "en";
    std::optional<CTRL_SCOPE> m_connectedAs;
};

/// Answers the dialogs that controls open as a test has told it. One that is not expected fails the test.
class ScriptedDialogs : public SettingDialogs
{
public:
    /// The next conflict is accepted with these settings, the requested one among them.
    void Solve(const KeyValues& settings) { m_solutions.emplace_back(settings); }
    void CancelConflict() { m_solutions.emplace_back(); }
    bool AllAnswered() const { return m_solutions.empty(); }

    std::vector<Conflict> conflicts;
    std::function<std::optional<String>(const CustomSize&)> onCustomSize;
    std::function<std::optional<String>(JPPaperCatalog&, const String& selection)> onPaperCatalog;

private:
    std::optional<Solution> ResolveConflict(long session, wxWindow* parent,
                                            const Conflict& conflict) override;
    std::optional<String> EditCustomSize(long session, wxWindow* parent, const CustomSize& request) override;
    std::optional<String> ChooseFromPaperCatalog(long session, wxWindow* parent, JPPaperCatalog& catalog,
                                                 const String& selection) override;

    std::deque<std::optional<KeyValues>> m_solutions;
};

class ControlsTest : public SessionTest
{
protected:
    explicit ControlsTest(const std::string& address = "sample");
    ~ControlsTest() override;

    /// A session whose main window is Window(), with one empty container in it. Once in a test.
    void Open(const JobIds& jobs, JPUIScope scope = JP_SCOPE_APPLICATION);
    JPUIContainer& Container() const { return *m_containers.front(); }
    /// Another child of Window() that the main window's refreshes reach.
    template <typename Group>
    Group* AddContainer(Group* container)
    {
        m_containers.push_back(Add(container));
        return container;
    }
    /// A control at the end of Container(); the arguments are those after session and parent.
    template <typename Control, typename... Arguments>
    Control* Make(Arguments&&... arguments)
    {
        auto* control =
            Container().Add(new Control(Slot(), &Container(), std::forward<Arguments>(arguments)...));
        Container().GetSizer()->Add(control, 0, wxBOTTOM, Spacing::Controls);
        return control;
    }
    /// Loads and enables all controls, and shows the window.
    Driver Show();

    ScriptedDialogs settingDialogs;
    /// What the main window was told that the user has changed.
    Strings changedKeys;

private:
    class MainWindow;

    std::unique_ptr<MainWindow> m_mainWindow;
    std::vector<JPUIContainer*> m_containers;
};
}  // namespace ui_test
