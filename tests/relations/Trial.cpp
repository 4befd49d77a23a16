#include "Trial.h"

#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

using namespace ui_test;

Trial::Trial(const Opening& opening) : SessionTest(opening.address), m_opening(opening)
{
    dialogs.AllowAny([this](wxDialog& dialog) { Answer(dialog); });
}

bool Trial::Work(const std::function<void(Driver&)>& use, const wxString& end)
{
    const auto work = [&](Driver& window) {
        use(window);
        window.Press(end);
    };
    return Run(MakeMainWindow, m_opening.jobs, work) == JP_RETURN_SAVED && sample.Send();
}

std::vector<JPGroupPanel*> Trial::GetPages() const
{
    std::vector<JPGroupPanel*> pages;
    for (JPGroupPanel* page : JPFrame::Of(Slot())->GetGroupContainer().GetPanels())
        if (!page->IsDetailsPanel() && page->HasContent()) pages.push_back(page);
    return pages;
}

JPGroupPanel* Trial::Turn(const std::string& name) const
{
    for (JPGroupPanel* page : GetPages()) {
        if (page->GetGroup().value.utf8_string() != name) continue;
        if (!page->IsShown()) JPFrame::Of(Slot())->SelectGroupPanel(page);
        OpenSubGroups(*page);
        return page;
    }
    return nullptr;
}

Acts Trial::Explore(const Driver& window, Random& random, int count, bool (*isWanted)(const Act&))
{
    constexpr int kMostIdeas = 40;
    constexpr int kThoughts = 3;
    m_random = &random;
    Acts acts;
    for (int i = 0; i < kMostIdeas && (i < count || std::none_of(acts.begin(), acts.end(), isWanted)); ++i) {
        std::optional<Act> act;
        for (int thought = 0; thought < kThoughts && !(act && isWanted(*act)); ++thought) {
            const std::string page = Pick(GetPages(), random)->GetGroup().value.utf8_string();
            act = ThinkOfAct(Driver(Turn(page)), random, acts);
            if (act) act->page = page;
        }
        if (!act) continue;
        DoOne(window, *act);
        acts.push_back(*act);
    }
    m_random = nullptr;
    return acts;
}

std::string Trial::Do(const Driver& window, const Acts& acts)
{
    std::string fates;
    for (Act act : acts)
        fates += DoOne(window, act);
    return fates;
}

char Trial::DoOne(const Driver& window, Act& act)
{
    if (act.page.empty() || !cancelsFirst) return DoOnce(window, act);
    // Reset asks for each job, and goes on with the next.
    if (act.target == "Reset" && m_opening.jobs.size() > 1) return '-';
    constexpr int kMostDialogs = 4;
    for (int confirmed = 0; confirmed < kMostDialogs; ++confirmed) {
        if (!Turn(act.page)) return '-';
        const Texts shown = PictureOf(Slot());
        const JobSnapshot jobs(Model());
        m_cancelled = false;
        m_confirmations = confirmed;
        const char fate = DoOnce(window, act);
        m_confirmations = kAll;
        if (!m_cancelled) return fate;
        if (!leftByCancel) leftByCancel.emplace();
        std::string changes = Differences(shown, PictureOf(Slot()));
        for (const String& key : jobs.GetChanges())
            changes += key.utf8_string() + " has changed\n";
        if (changes.empty() && !jobs.IsCurrent()) changes = "What no keyword holds has changed\n";
        if (!changes.empty()) *leftByCancel += "after " + Tell({act}) + "\n" + changes;
    }
    return 'r';
}

char Trial::DoOnce(const Driver& window, Act& act)
{
    JPGroupPanel* const page = act.page.empty() ? nullptr : Turn(act.page);
    if (!act.page.empty() && !page) return '-';
    Act* const outer = std::exchange(m_act, &act);
    const bool refusedBefore = std::exchange(m_refused, false);
    const bool possible = DoAct(page ? Driver(page) : window, act, pastes);
    Settle();
    m_act = outer;
    const bool refused = std::exchange(m_refused, refusedBefore);
    return !possible ? '-' : refused ? 'r' : 'd';
}

void Trial::LookAround()
{
    std::set<wxString> opened = {"Print Summary...", "Check for driver update..."};
    for (JPGroupPanel* page : GetPages()) {
        Turn(page->GetGroup().value.utf8_string());
        OpenDialogs(Driver(page), opened);
    }
}

Texts Trial::ReadPages() const
{
    Texts texts;
    for (JPGroupPanel* page : GetPages()) {
        const std::string name = page->GetGroup().value.utf8_string();
        Turn(name);
        for (JPUIBase* control : ControlsOf(*page))
            texts[name + " " + control->GetKey().utf8_string()] += Values(*control) + Usable(*control);
    }
    return texts;
}

void Trial::Answer(wxDialog& dialog)
{
    const Driver inside(&dialog);
    const auto press = [&](const char* label) {
        wxWindow* button = inside.FindButton(label);
        if (dialog.IsModal() && button && button->IsEnabled()) Click(button);
        return !dialog.IsModal();
    };
    const bool isConflict = dialog.GetTitle().StartsWith("Conflict");
    const bool isCancelled = m_act && m_depth == 0 && m_confirmations-- == 0;
    if (m_act && !isConflict) {
        ++m_depth;
        WorkIn(dialog, *m_act);
        --m_depth;
        if (!dialog.IsModal()) return;
        constexpr int kMostSteps = 6;
        for (int step = 0; step < kMostSteps && !isCancelled && inside.FindButton("Next >"); ++step)
            press("Next >");
    }
    for (const char* label : {"OK", "Finish", "Save", "Close"})
        if (m_act && !isCancelled && press(label)) return;
    m_cancelled = m_cancelled || isCancelled;
    m_refused = true;
    if (!press("Cancel")) PressKey(WXK_ESCAPE);
}

/// Does what the act has for its dialog, or thinks of something.
void Trial::WorkIn(wxDialog& dialog, Act& act)
{
    const Driver inside(&dialog);
    const bool thinks = m_random && act.inside.empty();
    for (size_t i = 0; !thinks && dialog.IsModal() && i < act.inside.size(); ++i)
        DoOne(inside, act.inside[i]);
    for (unsigned count = thinks ? 1 + (*m_random)() % 5 : 0; dialog.IsModal() && count > 0; --count)
        if (std::optional<Act> idea = ThinkOfActInDialog(inside, *m_random)) {
            DoOne(inside, *idea);
            act.inside.push_back(*idea);
        }
}

Texts Trial::JobNow(int job) const
{
    KeyValues settings;
    KeyValues mixedMedia;
    Model().GetMultiJobInfo()->GetJobSettings(job, settings, mixedMedia, false, false);
    Texts texts;
    for (const KeyValues* list : {&settings, &mixedMedia})
        for (const KeyValue& setting : *list)
            texts[setting.key.utf8_string()] += setting.value.utf8_string();
    return texts;
}

Trial::Jobs Trial::Reopen()
{
    Jobs jobs;
    for (const std::string& job : m_opening.jobs) {
        OpenSession({job});
        jobs.push_back(JobNow(0));
    }
    return jobs;
}
