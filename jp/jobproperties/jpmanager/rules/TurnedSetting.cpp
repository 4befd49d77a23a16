/*
 * Keeps successive choices of one setting reversible by comparing and restoring snapshots of the
 * selected jobs. Begin matches the jobs against the state that End stored in m_last, and on a
 * match can go back to where the run started. The caller then writes its value and passes the
 * choice to End, which stores it if the jobs changed.
 */
#include "TurnedSetting.h"

#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

bool TurnedSetting::AreSame(const JobSnapshot& jobs, const JobSnapshot& others) const
{
    return !AnyOf(m_session.GetSelectedJobs(), [&](int job) { return !jobs.IsSame(others, job); });
}

bool TurnedSetting::IsInNewMode() const
{
    // A missing `start` tells a mode from an ordinary value of the same keyword, since BeginMode
    // calls Begin with `isWhole` false.
    return m_last && m_last->key == Key::QZRIPBooklet && !m_last->start &&
           AreSame(JobSnapshot(m_session.GetModel(), &m_last->last), m_last->last);
}

void TurnedSetting::GiveBack(const JobSnapshot& jobs, Strings& keys)
{
    const Strings changes = jobs.Restore(m_session.GetSelectedJobs());
    SettingRules(m_session).RenewOffers(changes);
    StrUtl::AppendKeys(changes, keys, true);
}

TurnedSetting::Choice TurnedSetting::Begin(const String& key, bool isWhole)
{
    QZControlInfo& model = m_session.GetModel();
    const JobSnapshot now(model, m_last ? &m_last->last : nullptr);
    // `now` is taken before anything is given back and becomes `last`, so End can restore the
    // former value after a refusal.
    Choice choice(key, now);
    if (isWhole) choice.start = now;
    // Something else has changed since.
    if (!m_last || !AreSame(now, m_last->last)) return choice;
    if (model.IsBookletKey(key) && model.IsBookletKey(m_last->key)) choice.outside = m_last->outside;
    if (!isWhole || key != m_last->key || !m_last->start) return choice;
    // If the first value turned state A into B, the second Begin finds B, restores A and keeps it
    // as `start`, so the second value is written onto A.
    choice.start = m_last->start;
    GiveBack(*choice.start, choice.takenBack);
    return choice;
}

TurnedSetting::Choice TurnedSetting::BeginMode()
{
    Choice choice = Begin(Key::QZRIPBooklet, false);
    GiveBack(choice.outside, choice.takenBack);
    return choice;
}

Strings TurnedSetting::End(Choice choice, bool isTaken)
{
    if (!isTaken) GiveBack(choice.last, choice.takenBack);
    Strings takenBack = std::exchange(choice.takenBack, {});
    const JobSnapshot now(m_session.GetModel(), &choice.last);
    // After a refusal the jobs equal `choice.last` again, so m_last keeps the former choice and
    // its run can go on.
    if (AreSame(now, choice.last)) return takenBack;
    choice.last = now;
    m_last = std::move(choice);
    return takenBack;
}

Strings TurnedSetting::TakeBack(const Strings& keys)
{
    if (!m_last || !Has(keys, m_last->key)) return {};
    const bool isOfBooklet = m_session.GetModel().IsBookletKey(m_last->key);
    const Choice reset = isOfBooklet ? BeginMode() : Begin(m_last->key);
    // Comes last because Begin and BeginMode read m_last to find what to restore.
    m_last.reset();
    return reset.takenBack;
}
