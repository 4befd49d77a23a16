/*
 * Plays acts on a real main window and on plain sessions, so that a test can compare what the jobs
 * hold after different ways to the same settings. Work opens the window; inside it, Explore
 * invents acts and Do replays given ones, and both go through DoOne and DoOnce. A dialog that
 * opens on the way calls back into Answer, which does the act's inner acts by WorkIn and so comes
 * to DoOne again. The members m_act, m_depth, m_confirmations and m_refused carry the state
 * between these nested calls, so they are saved, restored or counted down in a fixed order.
 */
#include "Trial.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "tests/jp/jobproperties/frame/summary/SummaryTable.h"

using namespace ui_test;

namespace
{
/// A driver has them above the pages. They count as one.
constexpr char kPresets[] = "Presets";
constexpr char kSummary[] = "Summary";

bool IsOpen(const wxWindow& window)
{
    // Anything that is neither a wxDialog nor a CNPopup makes the reference cast throw
    // std::bad_cast, so WorkIn takes just these two kinds.
    const auto* dialog = dynamic_cast<const wxDialog*>(&window);
    return dialog ? dialog->IsModal() : dynamic_cast<const CNPopup&>(window).IsOpen();
}
}  // namespace

Trial::Trial(const Opening& opening) : SessionTest(opening.address), host(opening.host), m_opening(opening)
{
    // Registered for the whole life of the trial, so Answer also gets dialogs that open while no
    // act runs; m_act is null then and they are cancelled.
    dialogs.AllowAny([this](wxDialog& dialog) { Answer(dialog); });
    // Each value is the key with DEF behind it, as a JSON string: QZSpotColors gets
    // "QZSpotColorsDEF". It has to be in the sample before a session reads the jobs.
    if (!m_opening.leavesColorToPrinter) return;
    for (const std::string& job : m_opening.jobs)
        for (const std::string key : {"QZEmbeddedRGB", "QZEmbeddedCMYK", "QZEmbeddedGray",
                                      "QZBlackPointCompCMYK", "QZSpotColors", "QZRGBSep", "QZCompOverprint"})
            sample.Set("jobs.json", "/" + job + "/attributes/" + key, '"' + key + "DEF\"");
}

bool Trial::Work(const std::function<void(Driver&)>& use, const wxString& end)
{
    const auto work = [&](Driver& window) {
        use(window);
        window.Press(end);
    };
    // The public host is read here, not the one in m_opening, so a test may change it between two
    // windows. Nothing is sent unless the window returned as saved.
    return Run(MakeMainWindow, m_opening.jobs, work, host) == JP_RETURN_SAVED && sample.Send();
}

std::vector<JPGroupPanel*> Trial::GetPages() const
{
    std::vector<JPGroupPanel*> pages;
    for (JPGroupPanel* page : JPFrame::Of(Slot())->GetGroupContainer().GetPanels())
        if (page->HasContent()) pages.push_back(page);
    return pages;
}

// Brings the page to the front and opens its subgroups and summary rows before returning it, since
// controls are looked up in it right afterwards. Callers turn again before each act because an
// earlier act may have hidden the page or removed it.
wxWindow* Trial::Turn(const std::string& name) const
{
    if (name == kPresets)
        return Driver(Driver(JPFrame::Of(Slot())).All<JPTopPanel>().at(0)).All<CNChoice>().at(0);
    for (JPGroupPanel* page : GetPages()) {
        if (page->GetGroup().value.utf8_string() != name) continue;
        if (!page->IsShown()) JPFrame::Of(Slot())->SelectGroupPanel(page);
        OpenSubGroups(*page);
        if (page->IsDetailsPanel()) SummaryTable(Driver(page)).OpenAll();
        return page;
    }
    return nullptr;
}

// m_random is set for the duration of the call, and that is what lets WorkIn invent acts inside
// dialogs. It is null again at the end, so a later Do replays without inventing.
Acts Trial::Explore(const Driver& window, Random& random, int count, bool (*isWanted)(const Act&),
                    const Acts& first)
{
    constexpr int kMostIdeas = 12;
    constexpr int kThoughts = 3;
    m_random = &random;
    const auto pickPage = [&]() -> std::string {
        const std::vector<JPGroupPanel*> pages = GetPages();
        // In a driver one more number is drawn for the presets: with 3 pages, 0 to 2 are pages and
        // 3 is kPresets. Other hosts need at least one page with content, or the divisor is zero.
        const size_t page = random() % (pages.size() + (host == JP_SCOPE_DRIVER ? 1 : 0));
        return page < pages.size() ? pages[page]->GetGroup().value.utf8_string() : kPresets;
    };
    Acts acts = first;
    Do(window, first);
    // With a count of 5, five rounds run in any case; if no act is a wanted one by then, rounds go
    // on until one is, at most 12 in all. A round without an idea counts too.
    for (int i = 0; i < count || (i < kMostIdeas && std::none_of(acts.begin(), acts.end(), isWanted)); ++i) {
        std::optional<Act> act;
        // The first wanted idea ends the thinking. Otherwise the result of the third thought
        // stands, even if it is an unwanted act or none.
        for (int thought = 0; thought < kThoughts && !(act && isWanted(*act)); ++thought) {
            // What belongs together stands on one page.
            const bool stays = !acts.empty() && random() % 2;
            const std::string page = stays ? acts.back().page : pickPage();
            act = ThinkOfAct(Driver(Turn(page)), random, acts);
            if (act) act->page = page;
        }
        if (!act) continue;
        // Done before it is stored, because WorkIn adds to the act what it invented in its
        // dialogs, and the stored copy must have that to be replayed.
        DoOne(window, *act);
        acts.push_back(*act);
    }
    m_random = nullptr;
    return acts;
}

std::string Trial::Do(const Driver& window, const Acts& acts)
{
    std::string fates;
    // Works on a copy, since DoOne may add inner acts; the caller's list stays as it was.
    for (Act act : acts)
        fates += DoOne(window, act);
    return fates;
}

std::optional<Act> Trial::FindWayBack(const Act& act) const
{
    wxWindow* page = Turn(act.page);
    const std::optional<Act> back = page ? ThinkOfWayBack(Driver(page), act) : std::nullopt;
    // Fields show lengths rounded, so who types such a fraction has another one.
    const bool isRounded = back && back->kind == Act::Type && back->value.find('.') != std::string::npos;
    return isRounded ? std::nullopt : back;
}

// Needs a trial that has not answered a wxDialog yet: m_answers counts from the construction on
// and is not reset. The acts stay done in the window even when the result is none.
std::optional<KeyValues> Trial::Choose(const Driver& window, const Acts& acts)
{
    KeyValues settings;
    for (const Act& act : acts) {
        Turn(act.page);
        if (!window.Has(wxString::FromUTF8(act.target))) return std::nullopt;
        Strings keys;
        window.Find(wxString::FromUTF8(act.target))->GetKeys(keys);
        const JobSnapshot before(Model());
        if (Do(window, {act}) != "d" || m_answers > 0) return std::nullopt;
        for (const String& key : before.GetChanges()) {
            // An act may change further keywords that follow from it. Those outside the control's
            // own keys are left out, so that the list has what was chosen and not its
            // consequences.
            if (!Has(keys, key)) continue;
            KeyValue& setting = settings.emplace_back(key, Model().GetSetting(key));
            Model().ConvertSettingFromUI(setting.key, setting.value);
        }
    }
    return settings;
}

std::optional<bool> Trial::SetAsHost(const KeyValues& settings)
{
    OpenSession(m_opening.jobs, host);
    const String job = wxString::FromUTF8(m_opening.jobs.front());
    for (const KeyValue& setting : settings) {
        bool constrained = false;
        // Asked just before each setting is made, so it is judged against the state that the
        // settings before it have left. A constraint found midway ends the call without saving.
        Model().IsControlOptionConstrained(setting, constrained);
        if (constrained) return std::nullopt;
        if (!Session().SetPICJobSetting(job.wc_str(), setting)) return false;
    }
    return Session().SaveJobs() && sample.Send();
}

std::optional<Act> Trial::ThinkOfChoice(Random& random) const
{
    constexpr int kThoughts = 40;
    // From these most follows.
    const Strings busy = {Key::QZRIPBooklet, Key::PageSize,    Key::QZStapler,      Key::QZFold,
                          Key::QZPunchEdge,  Key::QZOutputBin, Key::QZBookTrimType, Key::QZPCMID};
    Strings all;
    Model().GetModelSettingControls(all);
    for (int thought = 0; thought < kThoughts; ++thought) {
        // About half of the thoughts draw from the busy keys, the others from all controls, which
        // include keys that change little else.
        const String& key = Pick(random() % 2 ? busy : all, random);
        if (!MayChoose(key)) continue;
        Strings values;
        Model().GetControlOptionKeys(key, values);
        KeyValue range;
        int increment = 0;
        // A control without a list may have a range, with its least value in range.key and its
        // greatest in range.value. For 1 to 10, random() % 10 gives 0 to 9, so both ends can be
        // drawn.
        if (values.empty() && Model().GetControlRange(key, range, increment, nullptr) == kOk) {
            const long least = LeadingNumber(range.key);
            values.push_back(
                StrFmt::GetTxt(least + long(random() % (LeadingNumber(range.value) - least + 1))));
        }
        // A custom size is chosen with its lengths, in a dialog.
        EraseIf(values, [&](const String& value) {
            return value == Model().GetSetting(key) || Model().IsCustomPageSizeSetting({key, value});
        });
        // The act has no page. It is meant for ChooseOption, which finds the setting by its key
        // and not by a control.
        if (!values.empty())
            return Act{Act::Choose, {}, key.utf8_string(), Pick(values, random).utf8_string()};
    }
    return std::nullopt;
}

bool Trial::MayChoose(const String& key) const
{
    // Starts as false, so a key for which the model sets nothing may not be chosen.
    bool enabled = false;
    Model().GetControlEnabled(key, enabled);
    return enabled && !Model().IsControlHidden(key) && SettingRules(Session()).Allows(key);
}

std::optional<bool> Trial::ChooseOption(const Act& choice)
{
    const KeyValue setting(wxString::FromUTF8(choice.target), wxString::FromUTF8(choice.value));
    if (!MayChoose(setting.key) || Model().GetSetting(setting.key) == setting.value) return false;
    const SettingRules rules(Session());
    // Must be taken before the setting is made; FollowChange compares with it at the end.
    const SettingRules::Memory before = rules.Remember({setting.key});
    // A medium brings its properties, as for a host.
    const bool isMedium = setting.key == Key::QZPCMID || setting.key == Key::QZSizeName;
    // Such a choice goes through the host's function and skips the conflict handling below, and it
    // is possible with a single job only.
    if (isMedium) return m_opening.jobs.size() == 1 && Session().SetPICJobSetting(L"", setting);
    // A negative result is a refusal. It can still succeed if it is a conflict and the resolver
    // has a solution; its changes are applied before the rules follow.
    if (const int result = SetCheckedInEachJob(Session(), setting); result < 0) {
        ConflictResolver conflict(Session());
        if (!IsConflict(result) || !conflict.IsResolvable()) return false;
        // By preference it proposes what the jobs came with, and that is something else in a new session.
        const auto isDefault = [&](const ConflictResolver::Change& change) {
            return AnyOf(Session().GetSelectedJobs(), [&](int job) {
                KeyValue own(change.keyword);
                return Model().GetJobControlDefaultSetting(job, own) == kOk && own.value == change.proposed;
            });
        };
        // Looked at before Apply, so in this case the solution is not applied and the caller gets
        // nothing instead of true or false.
        if (AnyOf(conflict.GetChanges(), isDefault)) return std::nullopt;
        conflict.Apply();
    }
    rules.FollowChange({setting.key}, before);
    return true;
}

// Without cancelsFirst, or for an act inside a dialog (which has no page), this is one plain
// DoOnce. Otherwise the act is repeated, each time with one more dialog confirmed before one is
// cancelled, until a run gets through without a cancel. For an act with one dialog, run 0 cancels
// it and run 1 confirms it. Inner acts invented in run 0 are kept in the act, so run 1 does the
// same ones.
char Trial::DoOne(const Driver& window, Act& act)
{
    if (act.page.empty() || !cancelsFirst) return DoOnce(window, act);
    // Reset asks for each job, and goes on with the next.
    if (act.target == "Reset" && m_opening.jobs.size() > 1) return '-';
    constexpr int kMostDialogs = 4;
    for (int confirmed = 0; confirmed < kMostDialogs; ++confirmed) {
        if (!Turn(act.page)) return '-';
        // The summary loads its job anew. What is no setting yet, such as "Pages:" without a number, goes.
        const Texts shown = act.page == kSummary ? Texts() : PictureOf(Slot());
        // Taken for each run, because the dialogs confirmed in an earlier run may have changed the
        // jobs. Picture and snapshot both have to come before the act.
        const JobSnapshot jobs(Model());
        m_cancelled = false;
        m_confirmations = confirmed;
        const char fate = DoOnce(window, act);
        // Back to a number that is not counted down to zero in practice, so dialogs outside this
        // loop are not cancelled by the count.
        m_confirmations = kAll;
        if (!m_cancelled) return fate;
        // Set even if nothing differs: an empty string says that a dialog was cancelled and left
        // nothing behind, no value that none was.
        if (!leftByCancel) leftByCancel.emplace();
        std::string changes = Differences(shown, PictureOf(Slot()));
        for (const String& key : jobs.GetChanges())
            changes += key.utf8_string() + " has changed\n";
        if (changes.empty() && !jobs.IsCurrent()) changes = "What no keyword holds has changed\n";
        if (!changes.empty()) *leftByCancel += "after " + Tell({act}) + "\n" + changes;
    }
    // Four runs, and a dialog was cancelled in each of them.
    return 'r';
}

// Calls nest when a dialog's inner acts are done, so the act and the refusal of the outer call are
// put aside and restored. A refusal inside does not by itself refuse the outer act, but a new
// message does, because both calls compare the number of messages.
char Trial::DoOnce(const Driver& window, Act& act)
{
    wxWindow* const page = act.page.empty() ? nullptr : Turn(act.page);
    if (!act.page.empty() && !page) return '-';
    Act* const outer = std::exchange(m_act, &act);
    const bool refusedBefore = std::exchange(m_refused, false);
    const size_t messages = dialogs.messages.size();
    bool possible = false;
    WithPopups(page, [&] {
        possible = DoAct(page ? Driver(page) : window, act, pastes);
        // Settled while WithPopups still watches, so that a pop-up which opens from a pending
        // event is answered as part of this act.
        Settle();
    });
    m_act = outer;
    const bool refused = std::exchange(m_refused, refusedBefore) || dialogs.messages.size() > messages;
    return !possible ? '-' : refused ? 'r' : 'd';
}

// No act is set here, so Answer works in no dialog and presses no OK; each ends with Cancel or
// Escape.
void Trial::LookAround()
{
    // One set for all pages: what OpenDialogs adds on one page is known on the next.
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
        // Appended, since several controls of a page may share a key; assigning would keep just
        // the last one.
        for (JPUIBase* control : ControlsOf(*page))
            texts[name + " " + control->GetKey().utf8_string()] += Values(*control) + Usable(*control);
    }
    return texts;
}

// Works in the dialog, then goes through its Next buttons, then tries the labels that confirm. If
// it is still open after that, it counts as refused and is cancelled. A dialog to be cancelled is
// worked in as well, so that the cancel has something to undo.
void Trial::Answer(wxDialog& dialog)
{
    ++m_answers;
    const Driver inside(&dialog);
    const auto press = [&](const char* label) {
        // Tells whether the dialog has closed, not whether the button was there. One that refuses
        // its input stays modal, and the next label is tried.
        wxWindow* button = inside.FindButton(label);
        if (dialog.IsModal() && button && button->IsEnabled()) Click(button);
        return !dialog.IsModal();
    };
    const bool isConflict = dialog.GetTitle().StartsWith("Conflict");
    // The order of the tests matters: the count goes down for dialogs at depth 0 only. With
    // m_confirmations at 1, the first such dialog passes and the second is cancelled. One that
    // opens when OK is pressed is at depth 0 again and counts.
    const bool isCancelled = m_act && m_depth == 0 && m_confirmations-- == 0;
    // A conflict is not worked in, just confirmed; its inner acts would otherwise be taken from
    // those of the act.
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

/// No hook announces the pop-up of a cell in the summary.
void Trial::WithPopups(wxWindow* page, const std::function<void()>& act)
{
    const std::vector<JPSummaryUI*> summary = Driver(page).All<JPSummaryUI>();
    if (summary.empty()) return act();
    wxTimer timer;
    // Looks for a pop-up each millisecond until the act is over; the timer is local and ends with
    // it. It is stopped while a pop-up is answered, because that runs events in which it would
    // fire again. A second pop-up within the same act counts as one that came back.
    timer.Bind(wxEVT_TIMER, [&, cameBack = false](wxTimerEvent&) mutable {
        JPDlgPopup* popup = SummaryTable(*summary.front()).FindPopup();
        if (!popup) return;
        timer.Stop();
        Settle();
        Answer(*popup, std::exchange(cameBack, true));
        timer.Start(1);
    });
    timer.Start(1);
    act();
}

/// One that comes back does not take its text.
void Trial::Answer(CNPopup& popup, bool cameBack)
{
    // Reached from DoOnce through WithPopups, so m_act is set. Each appearance counts down, also
    // that of one that came back.
    const bool isCancelled = m_confirmations-- == 0;
    if (!cameBack) {
        ++m_depth;
        WorkIn(popup, *m_act);
        --m_depth;
    }
    // An inner act may have closed it already; then there is nothing left to confirm or refuse.
    if (!popup.IsOpen()) return;
    m_cancelled = m_cancelled || isCancelled;
    m_refused = m_refused || isCancelled || cameBack;
    popup.ClosePopup(isCancelled || cameBack ? wxID_CANCEL : wxID_OK);
}

/// Does what the act has for its dialog, or thinks of something.
void Trial::WorkIn(wxWindow& dialog, Act& act)
{
    const Driver inside(&dialog);
    // Acts that are already there are replayed even while exploring, which makes a repeated act do
    // the same again.
    const bool thinks = m_random && act.inside.empty();
    for (size_t i = 0; !thinks && IsOpen(dialog) && i < act.inside.size(); ++i)
        DoOne(inside, act.inside[i]);
    // One to five ideas, fewer if one of them closes the dialog. Each is stored after it was done,
    // with what its own dialogs got.
    for (unsigned count = thinks ? 1 + (*m_random)() % 5 : 0; IsOpen(dialog) && count > 0; --count)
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
    // A key that stands in both lists gets both values one after the other, so a difference in
    // either one shows.
    for (const KeyValues* list : {&settings, &mixedMedia})
        for (const KeyValue& setting : *list)
            texts[setting.key.utf8_string()] += setting.value.utf8_string();
    // One that is not set runs with the clock.
    texts.erase(String(Key::VYXPrintTime).utf8_string());
    return texts;
}

Trial::Jobs Trial::JobsNow() const
{
    Jobs jobs;
    // The numbers follow the order in m_opening.jobs, as the results of Reopen do, so the two can
    // be compared place by place.
    for (size_t job = 0; job < m_opening.jobs.size(); ++job)
        jobs.push_back(JobNow(int(job)));
    return jobs;
}

Trial::Jobs Trial::Reopen()
{
    Jobs jobs;
    for (const std::string& job : m_opening.jobs) {
        // Each job gets a session of its own, in which it is number 0.
        OpenSession({job}, host);
        jobs.push_back(JobNow(0));
    }
    return jobs;
}

Texts Trial::GetFinishingSets() const
{
    Texts sets;
    // Read from the sample itself and not from a session, so unsaved changes do not show.
    for (const auto& [key, value] : sample.JobAttributes(m_opening.jobs.front()))
        if (QZMixedMediaInfo::IsFinishSetKey(wxString::FromUTF8(key))) sets[key] = value;
    return sets;
}
