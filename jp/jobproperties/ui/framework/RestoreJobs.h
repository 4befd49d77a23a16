// Takes back what a cancelled dialog, a pop-up or an edit that was given up has changed.
#pragma once

#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

class JPUISession;

/// The jobs are as they were, also where that was in conflict, and every window follows.
void RestoreJobs(JPUISession& session, const JobSnapshot& before);
