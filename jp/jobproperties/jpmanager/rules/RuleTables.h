// What the table of a topic consists of. Each topic has a source file of its own, whose last function gives
// its rows. `Topics` in SettingRules.cpp lists these functions; one that is missing there does nothing.
// Private to this folder.
//
// In a row, "#" stands for the number of a station: "*QZColorant#Area" is a family of keywords, and a row
// that names several families holds for those with the same number.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <optional>

class MMSettingData;

namespace rules
{
/// The settings that a rule looks at: those of one job, or those that the selected jobs share.
struct Values {
    JPUISession& session;
    /// kSelectedJobs for what they share.
    const int job;
    /// What "#" stands for.
    String number = {};
    /// Keywords that the jobs did not share when the user acted; null for none.
    const Strings* differing = nullptr;
    /// The user has chosen a value in a control; otherwise many settings came at once, as with a preset.
    bool isChoice = false;
    /// Keywords that have their values from the same act; null for none.
    const Strings* given = nullptr;
    /// For entries: what a booklet's cover had to fit before that act, an option or lengths.
    String formerPaper = {};
    /// The same for the pages.
    String formerPages = {};
    /// For entries: the type of the booklet before that act.
    String formerBooklet = {};

    QZControlInfo& Model() const { return session.GetModel(); }
    const UiType& Type() const { return session.GetUiType(); }

    String operator[](const String& key) const;
    bool Is(const String& key, const wchar_t* value) const { return (*this)[key].CompareNoCase(value) == 0; }
    bool IsOn(const String& key) const { return Is(key, kTrue) || Is(key, L"ON"); }
    /// Neither on, nor left to each job or document.
    bool IsOff(const String& key) const { return !IsOn(key) && !IsUnknownSetting((*this)[key]); }
    /// On the job's own printer. What that lacks has no value, whatever the window shows.
    bool Exists(const String& key) const;
    bool Shows(const String& key) const { return !Model().IsControlHidden(key); }
    /// Each job had a value of its own, which was not shown, or none.
    bool WasUnknown(const String& key) const;
    std::vector<int> SelectedJobs() const;

    /// Of the printer description.
    KeyValue Default(const String& key) const;
    KeyValues Defaults(const Strings& keys) const;
};

/// Where one of the selected jobs is enough for a rule to hold for them all.
bool AnyJob(const Values& values, bool (*test)(const Values&));
template <bool (*test)(const Values&)>
bool AnyJob(const Values& values)
{
    return AnyJob(values, test);
}

/// What is disabled.
struct Dependence {
    /// What the condition reads. The first is given as the reason; a printer without any has no such rule.
    Strings switches;
    /// Null: while the first is not on.
    bool (*disables)(const Values&);
    /// They may lie in any group.
    Strings dependants;
    /// In place of these, where the printer decides.
    Strings (*dependantsOf)(const QZControlInfo&) = nullptr;
};

/// What follows from a change, in one job.
struct Consequence {
    Strings changed;
    /// The settings that the job gets. The first rule that names one settles it for this act, in the order of
    /// `Topics`, also where the job has that value already. Records of the model, which no keyword holds, are
    /// changed here.
    KeyValues (*settings)(const Values&, const String& changed);
    /// In place of the list, where the printer decides.
    bool (*isChanged)(const Values&, const String& key) = nullptr;
};

/// What becomes of the mixed media of one job, after all of its settings have followed.
struct EntryConsequence {
    Strings changed;
    /// Changes the entries, and answers the settings that the job gets with them. `changed` are those of the
    /// row's keywords that have another value now.
    KeyValues (*update)(const Values&, const Strings& changed, MMSettingData& mixedMedia);
};

/// Which numbers a setting can take in one job, beside the range of the printer description.
struct Limit {
    /// All that `range` reads: fields learn of another range when one of these changes. The first is given as
    /// the reason where no number suits all jobs.
    Strings switches;
    Strings limited;
    /// In the decimals that `GetControlRange` tells for the key; nothing where that range is all.
    std::optional<TrimRange> (*range)(const Values&, const String& key);
};

/// What is brought in line after a change, also after one that is taken back: the options, ranges and enabled
/// states that the windows offer, and records that mirror a setting. It writes no setting.
struct Renewal {
    Strings changed;
    void (*renew)(JPUISession&);
    /// The keyword's own control does it when the user has changed the setting there.
    bool byOwnControl = false;
};

struct Topic {
    std::vector<Dependence> dependences;
    std::vector<Consequence> consequences = {};
    std::vector<Renewal> renewals = {};
    std::vector<EntryConsequence> entryConsequences = {};
    std::vector<Limit> limits = {};
};

Topic AutomaticAdjustment();
Topic BannerPage();
Topic Binder();
Topic Booklet();
Topic BookletCovers();
Topic CoverEntries();
Topic ColorInput();
Topic ColorMode();
Topic Counts();
Topic Creases();
Topic Gloss();
Topic ImageShift();
Topic Inks();
Topic JobTracking();
Topic Login();
Topic Mail();
Topic Mappings();
Topic Pads();
Topic PaperCatalog();
Topic PrintRanges();
Topic Scaling();
Topic SheetPapers();
Topic Trimmers();
Topic Watermarks();

inline constexpr wchar_t kAnyNumber[] = L"#";
String WithNumber(const String& family, const String& number);
/// What "#" stands for in a keyword of the family: nothing in a family without it; null for any other
/// keyword.
std::optional<String> FindNumber(const String& family, const String& key);

/// The other keywords of a keyword's sub-group, if that is the one named.
Strings GetNeighbors(const QZControlInfo& model, const String& key, const String& ofSubGroup);
}  // namespace rules
