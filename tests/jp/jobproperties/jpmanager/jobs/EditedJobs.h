// Shorthands for tests that edit the jobs of the sample server.
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"

#include <gmock/gmock.h>

inline std::string Value(const KeyValues& settings, const String& key)
{
    return StrUtl::GetValue(settings, key).utf8_string();
}

/// What the control shows.
inline std::string Shown(const SampleJobs::Session& session, const String& keyword)
{
    const String value = session->GetModel().GetSetting(keyword);
    return IsUnknownSetting(value) ? "(differs)" : value.utf8_string();
}

inline bool IsEnabled(const SampleJobs::Session& session, const String& keyword)
{
    bool enabled = false;
    session->GetModel().GetControlEnabled(keyword, enabled);
    return enabled;
}

inline void Choose(const SampleJobs::Session& session, const String& keyword, const String& value)
{
    ASSERT_EQ(session->GetModel().SetControlSetting(keyword, value), kOk) << keyword.utf8_string();
}

/// As OK does: into the jobs, and to the server.
inline void SaveAndSend(SampleJobs& sample, const SampleJobs::Session& session)
{
    ASSERT_TRUE(session->SaveJobs());
    ASSERT_TRUE(sample.Send());
}
