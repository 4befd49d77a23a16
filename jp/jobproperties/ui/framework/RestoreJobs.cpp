/*
 * Puts the jobs back from a snapshot, then renews the offers for the changed keys and shows them.
 */
#include "RestoreJobs.h"

#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

void RestoreJobs(JPUISession& session, const JobSnapshot& before)
{
    const Strings changes = before.Restore();
    SettingRules(session).RenewOffers(changes);
    session.ShowChanges(changes, false);
}
