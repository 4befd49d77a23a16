// Whatever the right results are, they must agree: random acts on random jobs, done in two ways. A difference
// is told with the fewest acts that show it, as a row that a test can take.
//
// Each test makes a few trials, always the same. To search on, from any seed and for as many seconds as you
// like:
//
//     JP_SEED=7 JP_SECONDS=600 tests/virtual_display build/release/tests/relations/test_relations
#include "Trial.h"
#include "jp/core/Lists.h"

#include <chrono>
#include <iostream>
#include <sstream>

using namespace ui_test;

namespace
{
struct Case {
    Opening opening;
    Acts acts;
};

/// One line for each difference; nothing where the acts leave nothing to compare.
using Relation = std::function<std::optional<std::string>(const Opening&, const Acts&)>;

struct Outcome {
    std::string fates;
    bool saved = false;
    /// As the next session reads them.
    Trial::Jobs jobs;
};

using Look = std::function<void(Trial&)>;

Outcome Play(const Opening& opening, const Acts& acts, const Look& before = {}, const Look& after = {})
{
    Outcome outcome;
    Trial trial(opening);
    outcome.saved = trial.Work([&](Driver& window) {
        if (before) before(trial);
        outcome.fates = trial.Do(window, acts);
        if (after) after(trial);
    });
    outcome.jobs = trial.Reopen();
    return outcome;
}

std::string CompareTexts(Texts one, const Texts& other)
{
    for (const auto& [key, text] : other)
        one[key];
    return Differences(one, other);
}

std::string CompareJobs(const Trial::Jobs& one, const Trial::Jobs& other)
{
    std::string lines;
    for (size_t job = 0; job < one.size(); ++job)
        lines += CompareTexts(one[job], other[job]);
    return lines;
}

/// Some saves spell out what the tabs of a document have anyway, and the size of a book's cover.
std::string CompareSaved(Trial::Jobs one, Trial::Jobs other)
{
    for (size_t job = 0; job < one.size(); ++job) {
        for (const char* key : {"*QZMMInsType", "*TabNum"})
            if (one[job].count(key) != other[job].count(key)) {
                one[job].erase(key);
                other[job].erase(key);
            }
        for (Texts* texts : {&one[job], &other[job]})
            if (std::string& size = (*texts)["*PageSize"]; !size.empty() && size.back() == '*')
                size.replace(size.size() - 1, 1, (*texts)["*QZBookCoverSize"]);
    }
    return CompareJobs(one, other);
}

std::string Compare(const Outcome& one, const Outcome& other)
{
    std::string lines;
    if (one.fates != other.fates) lines += "what could be done: " + one.fates + " -> " + other.fates + "\n";
    if (one.saved != other.saved) lines += "only one was saved\n";
    return lines + CompareJobs(one.jobs, other.jobs);
}

std::optional<std::string> CancelLeavesNothing(const Opening& opening, const Acts& acts)
{
    Trial trial(opening);
    trial.cancelsFirst = true;
    trial.Work([&](Driver& window) { trial.Do(window, acts); }, "Cancel");
    return trial.leftByCancel;
}

bool ChoosesLayoutMode(const Act& act)
{
    return act.target == "Normal" || act.target == "Booklet" || act.target == "Gangup";
}

/// In the studio, each job has its own.
bool HaveTwoPrinters(const Opening& opening)
{
    return opening.address == "sample-studio" ||
           std::count(opening.jobs.begin(), opening.jobs.end(), "109") > 0;
}

std::optional<std::string> TogetherIsAsAlone(const Opening& opening, Acts acts)
{
    // Jobs that differ in the layout's mode all begin the chosen one anew, also those that had it. Beside an
    // imposed job, a book that ends keeps its lengths.
    if (std::any_of(acts.begin(), acts.end(), ChoosesLayoutMode)) return std::nullopt;
    // The summary edits one job at a time, and for several jobs the covers of mixed media begin anew. Quick
    // Access resets what it shows, and that is what the first job's printer has there.
    EraseIf(acts, [&](const Act& act) {
        return act.page == "Summary" || (act.page == "Media" && act.target == "Define Cover...") ||
               (act.page == "Quick Access" && act.target == "Reset" && HaveTwoPrinters(opening));
    });
    const Outcome together = Play(opening, acts);
    std::vector<Outcome> alone;
    for (const std::string& job : opening.jobs)
        alone.push_back(Play({opening.address, {job}}, acts));
    const auto allOfThem = [&](const auto& question) {
        return question(together) && std::all_of(alone.begin(), alone.end(), question);
    };
    if (acts.empty() || !allOfThem([](const Outcome& outcome) { return outcome.saved; })) return std::nullopt;
    // What one of them does not take proves nothing.
    Acts taken;
    for (size_t i = 0; i < acts.size(); ++i)
        if (allOfThem([i](const Outcome& outcome) { return outcome.fates[i] == 'd'; }))
            taken.push_back(acts[i]);
    if (taken.size() < acts.size()) return TogetherIsAsAlone(opening, taken);

    std::string lines;
    for (size_t job = 0; job < alone.size(); ++job)
        if (const std::string changes = CompareTexts(alone[job].jobs[0], together.jobs[job]);
            !changes.empty())
            lines += "job " + opening.jobs[job] + ", alone -> together\n" + changes;
    return lines;
}

std::optional<std::string> VisitsMakeNoDifference(const Opening& opening, const Acts& acts)
{
    const Look look = [](Trial& trial) { trial.LookAround(); };
    const Outcome plain = Play(opening, acts);
    std::string lines;
    if (const std::string changes = Compare(plain, Play(opening, acts, look)); !changes.empty())
        lines += "nothing else seen -> all seen before\n" + changes;
    if (const std::string changes = Compare(plain, Play(opening, acts, {}, look)); !changes.empty())
        lines += "nothing else seen -> all seen afterwards\n" + changes;
    return lines;
}

std::optional<std::string> KeysGiveWhatTheWholeNumberGives(const Opening& opening, Acts acts)
{
    // Number fields pass over the "-" of a range that is typed, and those of whole numbers over a point. They
    // refuse such a text as a whole when it is pasted.
    EraseIf(acts, [](const Act& act) {
        const std::string row = Tell(Acts{act});
        return row.find("\"2-3\"") != std::string::npos || row.find("\"7.5\"") != std::string::npos;
    });
    return Compare(Play(opening, acts), Play(opening, acts, [](Trial& trial) { trial.pastes = true; }));
}

std::optional<std::string> AllIsShownAsInANewWindow(const Opening& opening, const Acts& acts)
{
    // Once it is saved, a master of variable data cannot be changed, and what is left to the printer shows as
    // what that does today. A window begins with its own unit, and a driver keeps its watermarks itself. Only
    // some printers gang up jobs.
    const auto isShownOtherwise = [&](const Act& act) {
        if (opening.host == JP_SCOPE_DRIVER && (act.page == "Job Stamps" || act.page == "Stamping"))
            return true;
        if (opening.jobs.size() > 1 && ChoosesLayoutMode(act)) return true;
        return act.target == "*QZCreateMaster" || act.target == "Create master" ||
               act.target == "*QZImageUnit" || Tell(Acts{act}).find("Printer's default") != std::string::npos;
    };
    if (std::any_of(acts.begin(), acts.end(), isShownOtherwise)) return std::nullopt;
    Trial trial(opening);
    Texts shown;
    const auto work = [&](Driver& window) {
        // All pages are there before anything changes.
        trial.ReadPages();
        trial.Do(window, acts);
        shown = trial.ReadPages();
    };
    if (!trial.Work(work)) return std::nullopt;
    Texts anew;
    trial.Work([&](Driver&) { anew = trial.ReadPages(); }, "Cancel");
    return CompareTexts(shown, anew);
}

std::optional<std::string> AHostGivesTheSame(const Opening& opening, Acts acts)
{
    // To a host, the kind of insert is that of the entry that it is about to make.
    EraseIf(acts, [](const Act& act) {
        return act.target.compare(0, 1, "*") != 0 || act.page == "Summary" || act.target == "*QZMMInsType";
    });
    if (acts.empty()) return std::nullopt;
    std::optional<KeyValues> settings;
    Trial::Jobs jobs;
    {
        Trial trial(opening);
        const auto choose = [&](Driver& window) { settings = trial.Choose(window, acts); };
        if (!trial.Work(choose) || !settings || settings->empty()) return std::nullopt;
        jobs = trial.Reopen();
    }
    std::string written;
    for (const KeyValue& setting : *settings)
        written += (setting.key + "=" + setting.value + " ").utf8_string();
    Trial host(opening);
    const std::optional<bool> taken = host.SetAsHost(*settings);
    if (!taken) return std::nullopt;
    if (!*taken) return "a host is refused " + written;
    const std::string changes = CompareTexts(jobs[0], host.Reopen()[0]);
    return changes.empty() ? changes : "window -> host, that sets " + written + "\n" + changes;
}

/// Nothing has to do with the number of copies: whoever changes it before the acts, and back after them,
/// leaves the jobs as the acts alone do.
std::optional<std::string> CopiesChangeNothingElse(const Opening& opening, const Acts& acts)
{
    const Act change{Act::Type, "Media", String(Key::NumCopies).utf8_string(), "7"};
    std::optional<Act> back;
    Outcome plain = Play(opening, acts, [&](Trial& trial) { back = trial.FindWayBack(change); });
    if (!back) return std::nullopt;
    Acts detour = acts;
    detour.insert(detour.begin(), change);
    detour.push_back(*back);
    Outcome detoured = Play(opening, detour);
    detoured.fates = detoured.fates.substr(1, acts.size());
    // The acts may have changed it, too.
    for (Outcome* outcome : {&plain, &detoured})
        for (Texts& job : outcome->jobs)
            job.erase(change.target);
    return Compare(plain, detoured);
}

/// After each act, its setting gets its former value, which gives the jobs all that they had, and then the
/// new one again, which does what it did at once.
std::optional<std::string> PassedValuesLeaveNothing(const Opening& opening, const Acts& acts)
{
    std::optional<std::string> left;
    Trial trial(opening);
    const auto work = [&](Driver& window) {
        for (const Act& act : acts) {
            const std::optional<Act> back = act.kind == Act::Type ? std::nullopt : trial.FindWayBack(act);
            const Trial::Jobs before = trial.JobsNow();
            if (trial.Do(window, {act}) != "d" || !back || !trial.FindWayBack(*back)) continue;
            const Trial::Jobs after = trial.JobsNow();
            for (const auto& [turned, jobs] : {std::pair(*back, before), {act, after}}) {
                // A setting with two lists shows a name that neither of them has.
                if (trial.Do(window, {turned}) == "-") return;
                left = CompareJobs(jobs, trial.JobsNow());
                if (left->empty()) continue;
                left = "before -> after " + Tell({turned}) + "\n" + *left;
                return;
            }
        }
    };
    trial.Work(work, "Cancel");
    return left;
}

std::optional<std::string> AnotherHostChangesNothing(const Opening& opening, const Acts& acts)
{
    Trial trial(opening);
    if (!trial.Work([&](Driver& window) { trial.Do(window, acts); })) return std::nullopt;
    const Trial::Jobs jobs = trial.Reopen();
    const Texts sets = trial.GetFinishingSets();
    trial.host = opening.host == JP_SCOPE_DRIVER ? JP_SCOPE_APPLICATION : JP_SCOPE_DRIVER;
    if (!trial.Work([](Driver&) {})) return "the other host cannot save it";
    trial.host = opening.host;
    return CompareTexts(sets, trial.GetFinishingSets()) + CompareSaved(jobs, trial.Reopen());
}

/// The jobs before and after each choice, which is saved. A new session for each, or one for all.
std::vector<std::pair<Trial::Jobs, Trial::Jobs>> Choose(const Opening& opening, const Acts& choices,
                                                        bool anew)
{
    std::vector<std::pair<Trial::Jobs, Trial::Jobs>> steps;
    Trial trial(opening);
    trial.Open();
    for (const Act& choice : choices) {
        const Trial::Jobs before = trial.JobsNow();
        if (!trial.ChooseOption(choice).has_value() || !trial.Save()) break;
        steps.emplace_back(before, trial.JobsNow());
        if (anew) trial.OpenAgain();
    }
    return steps;
}

std::optional<std::string> NothingDependsOnWhatWasTried(const Opening& opening, const Acts& choices)
{
    const auto anew = Choose(opening, choices, true);
    const auto together = Choose(opening, choices, false);
    // Some jobs are opened as others than they were saved. From there on, nothing can be compared.
    for (size_t i = 0;
         i < std::min(anew.size(), together.size()) && CompareSaved(anew[i].first, together[i].first).empty();
         ++i)
        if (const std::string changes = CompareSaved(anew[i].second, together[i].second); !changes.empty())
            return "in a new session -> after the others, " + Tell({choices[i]}) + "\n" + changes;
    return "";
}

/// Leaves out whatever the difference does not need, in ever smaller parts.
void Shorten(Acts& acts, const std::function<bool()>& isStillDifferent)
{
    for (size_t length = (acts.size() + 1) / 2; length > 0; length /= 2)
        for (size_t end = acts.size(); end > 0;) {
            const size_t begin = end - std::min(end, length);
            const Acts part(acts.begin() + begin, acts.begin() + end);
            acts.erase(acts.begin() + begin, acts.begin() + end);
            if (!isStillDifferent()) acts.insert(acts.begin() + begin, part.begin(), part.end());
            end = begin;
        }
    for (Act& act : acts)
        Shorten(act.inside, isStillDifferent);
}

unsigned Number(const char* variable, unsigned otherwise)
{
    const char* value = std::getenv(variable);
    return value ? std::stoul(value) : otherwise;
}

const std::map<JPUIScope, std::string> kHosts = {
    {JP_SCOPE_APPLICATION, "JP_SCOPE_APPLICATION"},         {JP_SCOPE_DRIVER, "JP_SCOPE_DRIVER"},
    {JP_SCOPE_VIRTUAL_PRINTER, "JP_SCOPE_VIRTUAL_PRINTER"}, {JP_SCOPE_PRESET, "JP_SCOPE_PRESET"},
    {JP_SCOPE_HOT_FOLDER, "JP_SCOPE_HOT_FOLDER"},
};

std::string Tell(const Case& row)
{
    std::string jobs;
    for (const std::string& job : row.opening.jobs)
        jobs += (jobs.empty() ? "\"" : ", \"") + job + "\"";
    const Opening& opening = row.opening;
    return "{{\"" + opening.address + "\", {" + jobs + "}, " + kHosts.at(opening.host) +
           (opening.leavesColorToPrinter ? ", true" : "") + "}, {" + Tell(row.acts) + "}},\n";
}

/// The settings that differ, which tell one cause from another.
std::string KeysOf(const std::string& difference)
{
    std::string keys;
    std::istringstream lines(difference);
    for (std::string line; std::getline(lines, line);)
        keys += line.substr(0, line.find(": ")) + " ";
    return keys;
}

bool OpensSomething(const Act& act)
{
    const auto promises = [](const std::string& label) { return wxString::FromUTF8(label).EndsWith("..."); };
    return promises(act.target) || promises(act.value) || act.page == "Summary";
}

bool TypesLengthOfBook(const Act& act)
{
    return act.kind == Act::Type && act.target.compare(0, 7, "*QZBook") == 0;
}

struct Wish {
    /// Thought of more often, and at least once.
    bool (*isWanted)(const Act&) = [](const Act&) { return true; };
    int mostActs = 5;
    /// The relation is seen while the acts are thought up.
    bool cancelsFirst = false;
    /// Done before the others, where they are possible.
    Acts firstActs = {};
    /// The acts are choices of options.
    bool withoutWindow = false;
    /// Unless it searches on.
    int comparisons = 3;
};

Acts ThinkOfChoices(const Opening& opening, Random& random, int count)
{
    Acts choices;
    Trial trial(opening);
    trial.Open();
    for (int i = 0; i < count; ++i)
        if (const std::optional<Act> choice = trial.ThinkOfChoice(random);
            choice && trial.ChooseOption(*choice).value_or(false))
            choices.push_back(*choice);
    return choices;
}

void Search(const Relation& relation, const std::vector<Opening>& openings, const Wish& wish = {})
{
    const unsigned seconds = Number("JP_SECONDS", 0);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    std::set<std::string> known;
    int compared = 0;
    for (int trial = 0; seconds ? std::chrono::steady_clock::now() < end : compared < wish.comparisons;
         ++trial) {
        Random random(Number("JP_SEED", 1) * 10000 + trial);
        Case row{Pick(openings, random), {}};
        const int count = 1 + int(random() % wish.mostActs);
        const auto compare = [&] { return relation(row.opening, row.acts); };
        std::optional<std::string> difference;
        if (wish.withoutWindow) {
            row.acts = ThinkOfChoices(row.opening, random, count);
        } else {
            Trial ideas(row.opening);
            ideas.cancelsFirst = wish.cancelsFirst;
            ideas.Work(
                [&](Driver& window) {
                    row.acts = ideas.Explore(window, random, count, wish.isWanted, wish.firstActs);
                },
                "Cancel");
            difference = ideas.leftByCancel;
        }
        // Some jobs can only be looked at.
        if (!wish.withoutWindow && std::none_of(row.acts.begin(), row.acts.end(), wish.isWanted)) continue;
        SCOPED_TRACE(Tell(row));
        if (!wish.cancelsFirst) difference = compare();
        compared += difference.has_value();
        if (difference.value_or("").empty() || !known.insert(KeysOf(*difference)).second) continue;
        // To shorten it takes its time.
        std::cout << "To be shortened:\n" << Tell(row) << *difference << std::endl;
        Shorten(row.acts, [&] { return !compare().value_or("").empty(); });
        const std::string shortest = compare().value_or(*difference);
        known.insert(KeysOf(shortest));
        ADD_FAILURE() << "A difference:\n" << Tell(row) << shortest;
    }
    std::cout << compared << " compared\n";
}

/// On the pages from which most follows. What these choose can be chosen back.
bool ShapesSheets(const Act& act)
{
    const bool isOnPage = act.page == "Layout" || act.page == "Media" || act.page == "Finishing";
    const bool isOfPage = act.target != "*QZUseAPPE";
    return isOnPage && isOfPage && (act.kind != Act::Press || ChoosesLayoutMode(act));
}

struct Server {
    std::string address;
    std::vector<std::string> jobs;
};
// The profiles of job 111 are gone from the server. Beside others, it keeps them where it would get new ones.
const std::vector<std::string> kSampleJobs = {"101", "102", "103", "104", "105",
                                              "106", "107", "108", "109", "110"};
const std::vector<Server> kServers = {
    {"sample", kSampleJobs},
    {"sample-families", kSampleJobs},
    {"sample-printing", kSampleJobs},
    {"sample-studio", {"201", "202", "203", "204", "205"}},
};

/// A driver has the first printer of its server.
bool IsRefusedByDriver(const Opening& opening)
{
    const std::string& job = opening.jobs.front();
    return opening.host == JP_SCOPE_DRIVER && (job == "109" || (job > "201" && job <= "205"));
}

std::vector<Opening> Jobs()
{
    std::vector<Opening> openings;
    for (const auto& [address, jobs] : kServers)
        for (const std::string& job : jobs)
            for (const auto& [host, name] : kHosts)
                openings.push_back({address, {job}, host});
    return openings;
}

std::vector<Opening> Pairs()
{
    std::vector<Opening> openings;
    for (const auto& [address, jobs] : kServers)
        for (const std::string& first : jobs)
            for (const std::string& second : jobs)
                if (first != second) openings.push_back({address, {first, second}});
    return openings;
}

std::vector<Opening> JobsAndPairs()
{
    std::vector<Opening> all = Jobs();
    const std::vector<Opening> pairs = Pairs();
    all.insert(all.end(), pairs.begin(), pairs.end());
    return all;
}

/// Much follows from the lengths of a book.
const std::vector<Opening> kBooks = {
    {"sample", {"106"}},          {"sample", {"105"}},          {"sample", {"106", "105"}},
    {"sample-families", {"106"}}, {"sample-printing", {"106"}},
};
}  // namespace

TEST(Relations, CancelLeavesNothingChanged)
{
    // Then their dialogs also write what no keyword holds.
    std::vector<Opening> openings = JobsAndPairs();
    for (Opening& opening : openings)
        opening.leavesColorToPrinter = true;
    Search(CancelLeavesNothing, openings, {OpensSomething, 40, true});
}

TEST(Relations, JobsTogetherGetWhatEachGetsAlone)
{
    Search(TogetherIsAsAlone, Pairs());
}

TEST(Relations, APageThatWasVisitedMakesNoDifference)
{
    Search(VisitsMakeNoDifference, JobsAndPairs());
}

TEST(Relations, ANumberTypedKeyByKeyGivesWhatTheWholeNumberGives)
{
    // This enables the lengths from which most follows.
    const Act byFinishSize{Act::Choose, "Layout", "*QZBookTrimType", "By finish size"};
    Search(KeysGiveWhatTheWholeNumberGives, kBooks, {TypesLengthOfBook, 20, false, {byFinishSize}});
}

TEST(Relations, AHostsSettingGivesWhatTheSameChoiceInTheWindowGives)
{
    Search(AHostGivesTheSame, Jobs());
}

TEST(Relations, EveryControlShowsWhatANewWindowWouldShow)
{
    Search(AllIsShownAsInANewWindow, JobsAndPairs());
}

TEST(Relations, ValuesThatAreOnlyPassedLeaveNothing)
{
    std::vector<Opening> openings = JobsAndPairs();
    EraseIf(openings, IsRefusedByDriver);
    Search(PassedValuesLeaveNothing, openings, {ShapesSheets, 10});
}

TEST(Relations, ADetourAroundAWholeOrderLeavesNothing)
{
    Search(CopiesChangeNothingElse, JobsAndPairs(), {OpensSomething, 8});
}

TEST(Relations, AnotherKindOfHostChangesNothing)
{
    std::vector<Opening> openings;
    for (Opening opening : Jobs()) {
        if (opening.host != JP_SCOPE_DRIVER || IsRefusedByDriver(opening)) continue;
        openings.push_back(opening);
        opening.host = JP_SCOPE_APPLICATION;
        openings.push_back(opening);
    }
    Search(AnotherHostChangesNothing, openings, {ShapesSheets, 5, false, {}, false, 1});
}

TEST(Relations, AChoiceDoesTheSameWhateverWasTriedBefore)
{
    std::vector<Opening> openings = JobsAndPairs();
    EraseIf(openings, IsRefusedByDriver);
    Search(NothingDependsOnWhatWasTried, openings, {{}, 60, false, {}, true});
}
