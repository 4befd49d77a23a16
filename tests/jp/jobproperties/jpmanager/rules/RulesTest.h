// Jobs whose settings are changed as a control would, to see what follows.
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"

#include <gtest/gtest.h>

// Tests prepare the sample first, then call Open, then write and read settings. The model belongs
// to the session, so nothing that uses it works before Open.
class Rules : public testing::Test
{
protected:
    explicit Rules(const std::string& address = "sample") : sample(address) {}

    /// Every time, in the description of one printer.
    void Replace(const char* printer, const wxString& text, const wxString& by)
    {
        const std::string file = wxString::Format("descriptions/en/%s.ppd", printer).ToStdString();
        wxString description = wxString::From8BitData(sample.Read(file).c_str());
        // Replace returns how often it found the text. At least one hit is required, as a test
        // would otherwise run on an unchanged description.
        ASSERT_GT(description.Replace(text, by), 0u) << text;
        sample.Write(file, description.To8BitData().data());
    }

    void Open(const std::vector<std::string>& jobs, JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // The former session ends before the next one opens on the same sample.
        session.reset();
        session = sample.Open(jobs, scope);
        // All jobs are selected, so a setting written by Set goes to each of them.
        std::vector<int> all(jobs.size());
        for (size_t i = 0; i < all.size(); ++i)
            all[i] = static_cast<int>(i);
        Model().SetJobSelected(all);
        Model().LoadSelectedJobs();
    }
    QZControlInfo& Model() const { return session->GetModel(); }
    void Set(const KeyValues& settings) const
    {
        for (const KeyValue& setting : settings)
            ASSERT_GE(Model().SetControlSetting(setting.key, setting.value), 0) << setting.key;
    }
    /// As if it were edited alone: what the other jobs have does not stand against it.
    void SetIn(int job, const KeyValue& setting) const
    {
        // The restriction to one job lasts as long as this object, that is, until the end of the
        // method.
        const ShownJobs alone(Model(), {job});
        Set({setting});
    }
    String Get(int job, const String& key) const
    {
        KeyValue setting(key);
        Model().GetJobControlSetting(job, setting);
        return setting.value;
    }
    SettingRules GetRules() const { return SettingRules(*session); }
    Strings Change(const KeyValue& setting) const
    {
        // Begin and Remember must come before Set, since they need the state from before the
        // change.
        TurnedSetting::Choice choice =
            session->GetTurnedSetting().Begin(setting.key, Model().FindOptionControl(setting.key) != nullptr);
        const SettingRules::Memory before = GetRules().Remember({setting.key});
        Set({setting});
        Strings changed = GetRules().FollowChange({setting.key}, before);
        // The settings that End reports are added to those that the rules changed, so callers
        // compare one list.
        StrUtl::AppendKeys(session->GetTurnedSetting().End(std::move(choice), true), changed, true);
        return changed;
    }

    // Members are destroyed in reverse order, so the session goes before the sample that it was
    // opened from.
    SampleJobs sample;
    SampleJobs::Session session;
};
