// What a setting means for the settings that depend on it: a switch that is off holds its dependants
// disabled, and switching it off resets them; the back of an aligned image shift mirrors the front. The rules
// are two tables in the source file, and need no window.
//
// Asking never writes. Every control outside a dialog calls FollowChange after the user's change.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/jpmanager/UiType.h"

class QZControlInfo;

class SettingRules
{
public:
    /// In place of a job: what the selected jobs share.
    static constexpr int kSelectedJobs = -1;

    SettingRules(QZControlInfo& model, UiType type) : m_model(model), m_type(type) {}

    /// The keyword whose value holds this one disabled; empty when none does. The model's own enabled state
    /// is not part of the answer.
    String GetDisablingKey(const String& key, int job = kSelectedJobs) const;
    bool Allows(const String& key, int job = kSelectedJobs) const
    {
        return GetDisablingKey(key, job).empty();
    }
    /// The keywords for which those answers may change with this one.
    Strings GetDependants(const String& key) const;

    /// The user has changed the keyword in the selected jobs: writes what follows from that, job by job, and
    /// answers the keywords that it has changed. What a constraint refuses stays as it is.
    Strings FollowChange(const String& key) const;

    /// "Inch", "Point" or "MM", for an option key of the image shift's unit.
    static String GetImageShiftUnit(const String& option);

private:
    QZControlInfo& m_model;
    const UiType m_type;
};
