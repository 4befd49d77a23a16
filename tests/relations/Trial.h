// Acts in the real main window, on a fresh copy of a sample server.
#pragma once

#include "Acts.h"
#include "tests/jp/jobproperties/frame/Picture.h"
#include "tests/windows/SessionTest.h"

struct Opening {
    std::string address;
    std::vector<std::string> jobs;
    JPUIScope host = JP_SCOPE_APPLICATION;
    /// What shows in place of "Printer's default" is not written until the user chooses it.
    bool leavesColorToPrinter = false;
};

class Trial : public ui_test::SessionTest
{
public:
    using Jobs = std::vector<ui_test::Texts>;

    explicit Trial(const Opening& opening);
    using SessionTest::Slot;

    /// Opens the window, hands it over, and closes it with this button. False when nothing was saved.
    bool Work(const std::function<void(ui_test::Driver&)>& use, const wxString& end = "OK");

    // In the window.
    /// Random acts, on a random page or on that of the act before, as they come to mind, wanted ones more
    /// often: as many as that, and on until one is wanted. The `first` ones are done before, and are part of
    /// the answer.
    Acts Explore(const ui_test::Driver& window, Random& random, int count, bool (*isWanted)(const Act&),
                 const Acts& first);
    /// What the acts, all on keywords, have chosen, as a host would write it; none if one was not done or has
    /// opened a dialog.
    std::optional<KeyValues> Choose(const ui_test::Driver& window, const Acts& acts);
    /// One letter for each: done, refused (a message, a conflict without a way out, a dialog that does not
    /// take its OK), or not possible.
    std::string Do(const ui_test::Driver& window, const Acts& acts);
    /// As ThinkOfWayBack.
    std::optional<Act> FindWayBack(const Act& act) const;
    /// Shows each page, and opens and cancels what it offers.
    void LookAround();
    /// What the controls of each page show while it is in front.
    ui_test::Texts ReadPages() const;

    // What the jobs have.
    ui_test::Texts JobNow(int job) const;
    Jobs JobsNow() const;
    /// After the window, read from the server by new sessions.
    Jobs Reopen();
    /// Of the parts of the first job that are finished apart, as the server has them.
    ui_test::Texts GetFinishingSets() const;

    // Without the window.
    /// False when a setting is refused. Nothing where it has a conflict: some are solved in the window
    /// without a question.
    std::optional<bool> SetAsHost(const KeyValues& settings);
    void Open() { OpenAgain(m_opening.jobs); }
    bool Save() { return Session().SaveJobs(); }
    /// The jobs as they were saved last, without the server.
    void OpenAgain(const JobIds& jobs = {})
    {
        OpenSession(jobs, host);
        // As the window does: a solution looks there for the size within a family.
        Session().UpdateSizeNameUIOptions();
    }
    /// An option by its key. None where no setting has another to choose.
    std::optional<Act> ThinkOfChoice(Random& random) const;
    /// Agrees to what solves a conflict. False where nothing was chosen. Nothing, also not chosen, where the
    /// solution looks at what the jobs came with.
    std::optional<bool> ChooseOption(const Act& choice);

    /// Of who opens the jobs next.
    JPUIScope host;
    /// Texts are pasted, not typed key by key.
    bool pastes = false;
    /// Each dialog of a page ends with Cancel, and is opened once more for its OK.
    bool cancelsFirst = false;
    /// What was then not as before; nothing when no dialog has opened.
    std::optional<std::string> leftByCancel;

private:
    void TestBody() override {}
    bool MayChoose(const String& key) const;

    std::vector<JPGroupPanel*> GetPages() const;
    /// Null where there is no such page now.
    wxWindow* Turn(const std::string& page) const;
    char DoOne(const ui_test::Driver& window, Act& act);
    char DoOnce(const ui_test::Driver& window, Act& act);
    void Answer(wxDialog& dialog);
    void WithPopups(wxWindow* page, const std::function<void()>& act);
    void Answer(CNPopup& popup, bool cameBack);
    void WorkIn(wxWindow& dialog, Act& act);

    static constexpr int kAll = std::numeric_limits<int>::max();

    const Opening m_opening;
    Random* m_random = nullptr;
    /// Whose dialogs open now; null for those of who only looks.
    Act* m_act = nullptr;
    bool m_refused = false;
    /// So many dialogs of an act end with their OK. Those that they open are not counted.
    int m_confirmations = kAll;
    bool m_cancelled = false;
    int m_answers = 0;
    int m_depth = 0;
};
