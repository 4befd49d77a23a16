// How the pages come onto the sheet: one by one, ganged up, or as a booklet. It is no setting of its own, but
// follows from the booklet type and the imposition. Each selected job remembers its last booklet and its last
// gang-up printing, so that the user who leaves a mode and comes back finds it as it was.
//
// The window has one of these from the beginning (JPFrame::GetBookletModes); pages are built late, and hosts
// change the mode too.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <functional>
#include <set>

class JPUISession;

enum class LayoutMode { Normal, Gangup, Booklet, Impose };

/// For an option of the booklet type. Values that differ count as Normal.
LayoutMode GetBookletSelFromOptionKey(const String& type);

/// "Inch" or "MM": in which all pages of the booklet show lengths. It is no setting.
String GetBookletUnit(const JPUISession& session);

class BookletModes
{
public:
    explicit BookletModes(JPUISession& session) : m_session(session) {}

    /// Whatever the imposition says.
    LayoutMode GetMode(int job = kSelectedJobs) const;
    /// The printer has the mode.
    bool Offers(LayoutMode mode) const;
    /// The user may choose it now.
    bool Allows(LayoutMode mode) const;

    /// In the selected jobs. Jobs in another mode get back what they had in this one, or start anew. False
    /// when the user cancels a conflict: every job is as it was.
    bool Select(LayoutMode mode);
    /// Back to the server's defaults; the jobs remember what they had.
    void Reset();
    /// After each change: a preset, or the solution of a conflict, may end the mode next.
    void Remember();
    /// `reset` gives the selected jobs the settings that they came with, or answers false. They also get
    /// their covers back, which follow from settings only in part. The jobs remember nothing then.
    bool ResetPage(const std::function<bool()>& reset);
    /// As after a reset of the page.
    void Forget() { m_states.clear(); }

private:
    /// What a job had in a mode.
    struct State {
        KeyValues settings;
        /// Its entry in the mixed media; empty for none.
        KeyValues cover;
    };
    using States = std::map<int, State>;

    bool Change(const std::function<bool(bool isBack)>& write);
    std::vector<int> FindJobsOutside(LayoutMode mode) const;
    void WriteDefaults(const std::vector<int>& jobs) const;
    void RestoreMixedMedia(const std::set<int>& books) const;
    Strings GetKeys() const;
    const States* FindStates(LayoutMode mode) const;
    bool Enter(LayoutMode mode, bool isBack) const;
    bool StartAnew(LayoutMode mode) const;
    void CoverWithPagePaper(const std::vector<int>& jobs) const;
    bool Return(const States& states) const;
    void CoverAgain() const;

    JPUISession& m_session;
    std::map<LayoutMode, States> m_states;
    /// What the jobs have on the way into a mode is nothing to come back to.
    bool m_bEntering = false;
};
