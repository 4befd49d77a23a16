// Every option of the sample jobs that is in conflict: what is offered solves that, and concerns no other
// job.
#include "JobsInConflict.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "tests/ThickCard.h"

using namespace ui_test;

namespace
{
using Settings = std::map<std::string, std::string>;

/// What differs, one line each.
std::string Compare(Settings first, Settings second)
{
    std::string lines;
    first.insert(second.begin(), second.end());
    // Both maps are copies, so the lookup in second may add a key that it lacks. Such a key then
    // reads as empty text.
    for (const auto& [key, value] : first)
        if (second[key] != value) lines += key + ": " + value + " | " + second[key] + "\n";
    return lines;
}

// SolveAll drives the whole check: it takes the list of choices once, lets Choose try each of
// them, and puts the settings back from a snapshot before the next. With more than one job it also
// repeats a solved choice for each job alone and compares the outcome.
class Solutions : public JobsInConflict
{
protected:
    using JobsInConflict::JobsInConflict;

    /// Tries each option in a window on the jobs; answers how many had a solution.
    int SolveAll(const JobIds& ids, const std::function<void(Driver&)>& prepare = {})
    {
        int solved = 0;
        Run(MakeMainWindow, ids, [&](Driver& window) {
            if (prepare) prepare(window);
            // Taken after prepare and before the first choice, so conflicts that the jobs or the
            // preparation bring along are not blamed on a solution. An entry is the job's number
            // directly followed by the keyword.
            const std::set<std::string> known = FindConflicts();
            for (const KeyValue& choice : GetChoices()) {
                SCOPED_TRACE(ids.front() + " " + choice.key.ToStdString() + " " + choice.value.ToStdString());
                const JobSnapshot before(Model());
                // An option without a conflict, or with one that has no solution, answers false
                // and is not counted.
                if (Choose(choice)) {
                    ++solved;
                    std::vector<Settings> together;
                    for (const int job : Session().GetSelectedJobs()) {
                        // Among several jobs, one that is not offered the option may keep another
                        // value, so only the others must hold the choice.
                        if (Model().GetMultiJobInfo()->IsOffered(job, choice.key, choice.value)) {
                            EXPECT_EQ(JobSetting(job, choice.key), choice.value.ToStdString());
                        }
                        // Kept in the order of the selected jobs. CompareWithEachAlone uses a
                        // job's number as the index here, so the selection must run from 0 without
                        // gaps.
                        together.push_back(GetSettings(job));
                    }
                    for (const std::string& conflict : FindConflicts())
                        EXPECT_TRUE(known.count(conflict)) << conflict << " is in conflict";
                    // The single jobs must start from the same settings as the group did, so this
                    // comes before the comparison.
                    before.Restore();
                    if (ids.size() > 1) CompareWithEachAlone(choice, together);
                }
                // Also needed where Choose answered false, as the option was set by then. The
                // check after it proves that nothing leaks into the next choice.
                before.Restore();
                EXPECT_THAT(before.GetChanges(), ::testing::IsEmpty());
            }
        });
        return solved;
    }

private:
    // A job must end up with the same settings whether it was solved in the group or alone. The
    // answer of Choose is ignored, since a choice that conflicts in the group need not do so in
    // each job.
    void CompareWithEachAlone(const KeyValue& choice, const std::vector<Settings>& together)
    {
        for (const int job : Session().GetSelectedJobs()) {
            const ShownJobs shown(Model(), {job});
            const JobSnapshot before(Model());
            Choose(choice);
            EXPECT_EQ(Compare(together[job], GetSettings(job)), "") << "job " << job;
            // Restored at the end of each pass, while the selection of the single job still
            // stands.
            before.Restore();
        }
    }

    /// All options that the user could choose.
    KeyValues GetChoices() const
    {
        KeyValues choices;
        std::vector<QZControl*> controls;
        Model().GetAllControls(controls);
        for (const QZControl* control : controls) {
            bool enabled = false;
            Model().GetControlEnabled(control->m_keyword, enabled);
            // Leaves out what is disabled, internal, without a group or free of constraints, then
            // the installable options and two size keywords. Options that would conflict are not
            // filtered out, as those are the ones to try.
            if (!enabled || control->m_internal || control->m_group.empty() ||
                !control->ConstraintEnabled() || IsOneOf(control->m_group, {Key::InstallableOptions}) ||
                IsOneOf(control->m_keyword, {Key::QZPrintSize, Key::QZSizeName}))
                continue;
            Strings options;
            Model().GetControlOptionKeys(control->m_keyword, options);
            for (const String& option : options)
                choices.emplace_back(control->m_keyword, option);
        }
        return choices;
    }

    /// As a control does, with OK in the dialog about the conflict. True if there was one with a solution.
    bool Choose(const KeyValue& choice)
    {
        const SettingRules rules(Session());
        // The former value has to be read before the option is set, because FollowChange gets it
        // at the end.
        const SettingRules::Memory former = rules.Remember({choice.key});
        const bool isConflict = IsConflict(SetCheckedInEachJob(Session(), choice));
        if (isConflict) {
            ConflictResolver resolver(Session(), L"A4");
            // More than one entry is required, so that something besides a single setting is
            // named.
            EXPECT_GT(resolver.GetConflicts().size(), 1u) << "nothing is named that stands against it";
            EXPECT_EQ(resolver.IsResolvable(), !resolver.GetChanges().empty());
            // Leaves the option set and the rules not followed; the caller's Restore takes it
            // back.
            if (!resolver.IsResolvable()) return false;
            resolver.Apply();
        }
        // Comes after Apply, so dependent settings follow the solved state and not the conflicting
        // one.
        rules.FollowChange({choice.key}, former);
        return isConflict;
    }

    Settings GetSettings(int job) const
    {
        Settings settings;
        Strings keys;
        Model().GetModelSettingControls(keys);
        for (const String& key : keys)
            settings[key.ToStdString()] = JobSetting(job, key);
        KeyValues entries;
        Model().GetJobMixedMediaSettings(job, entries);
        // The prefix keeps a mixed media key from overwriting a control's setting of the same
        // name.
        for (const KeyValue& entry : entries)
            settings["entry " + entry.key.ToStdString()] = entry.value.ToStdString();
        return settings;
    }
};

class FamilySolutions : public Solutions
{
protected:
    FamilySolutions() : Solutions("sample-families") { ThickenCard(sample); }
};
}  // namespace

TEST_F(Solutions, SolveWhatTheyPromiseInTheJobsThatNeedThem)
{
    // The lower bounds keep the test from passing when hardly any option is tried or solved. The
    // calls with several jobs also run the comparison with each job alone.
    EXPECT_GT(SolveAll({"102"}), 70);
    EXPECT_GT(SolveAll({"105", "102"}), 80);
    EXPECT_GT(SolveAll({"106", "101"}), 80);
    EXPECT_GT(SolveAll({"106", "105", "109"}), 80);
    EXPECT_GT(SolveAll({"109", "102"}), 20);
}

TEST_F(FamilySolutions, TakeAMediumWithAllThatItHoldsFixed)
{
    const auto chooseMedium = [](Driver& window) {
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Cover card 250");
    };
    // The medium is chosen before the known conflicts are noted, so each option is tried against a
    // job that already holds it.
    EXPECT_GT(SolveAll({"101"}, chooseMedium), 70);
}
