// Ranges count sheets while a job puts several pages on one, and pages otherwise.
#include "Inks.h"
#include "RangeRules.h"
#include "RuleTables.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"

using namespace rules;

namespace
{
const Strings kLayoutKeys = {Key::QZNUpOption, Key::QZRIPBooklet, Key::QZCreateMaster, Key::QZUseMaster,
                             Key::QZImposeTemplate};

bool IsVariableData(const Values& values)
{
    return values.session.IsVDPEnabled() && values.session.GetJobManager().GetJobsVDPFlag({values.job});
}

/// Another program has counted their sheets, and only that can count them anew.
bool HasPartsFinishedApart(const Values& values)
{
    return values.IsOn(Key::QZSubsetFinishingInUse);
}

/// Each part has a finishing of its own, and sheets with as many pages as were counted.
Strings GetKeysThatPartsKeep(const QZControlInfo& model)
{
    const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    Strings keys = mixedMedia ? mixedMedia->m_settings->m_finishing.GetKeys() : Strings();
    StrUtl::AppendKeys({Key::QZDuplex, Key::QZNUpOption, Key::QZRIPBooklet}, keys, true);
    return keys;
}

/// The job's page range goes to the keyword that counts what the job has.
KeyValues MovePageRange(const Values& values, const String&)
{
    const bool countsSheets = values.session.IsImpose(values.job);
    if (!countsSheets && IsVariableData(values)) return {};

    const String pageRangeKey = values.Model().GetPageRangeKey();
    const String range = values[countsSheets ? pageRangeKey : String(Key::QZOutPrintRange)];
    if (!IsDefinite(range)) return {};
    if (countsSheets && QZMMRange().CheckRangeList(range, {}, {}) != ERR_RANGE_NONE) return {};
    return {{Key::QZInpPrintUnits, countsSheets ? kNone : L""},
            {Key::QZOutPrintUnits, countsSheets ? RangeKind::Sheets : L""},
            {Key::QZInpPrintRange, {}},
            {Key::QZOutPrintRange, countsSheets ? range : String()},
            {pageRangeKey, countsSheets ? String() : range}};
}

/// Pages are chosen in place of sheets or records.
KeyValues EndCountedRange(const Values& values, const String& pageRange)
{
    String range;
    if (!IsDefinite(values[pageRange]) || !values.Model().IsJobVDPRangeDefined(range, values.job)) return {};
    Strings keys;
    values.Model().GetVDPRangeKeys(keys);
    KeyValues settings;
    for (const String& key : keys)
        settings.emplace_back(key, String());
    return settings;
}

/// The kinds of the ranges in which images are enhanced, and inks printed.
KeyValues FollowLayout(const Values& values, const String&)
{
    if (IsVariableData(values)) return {};
    Strings types = {Key::QZImageWise_RangeType, Key::QZClearDryInk_RangeType};
    for (const String& area : Ink::GetAreaKeys(values.Model()))
        if (const auto number = FindNumber(Station::Area, area))
            types.push_back(WithNumber(Station::RangeType, *number));
    KeyValues settings;
    for (const String& type : types)
        settings.emplace_back(type, InUnitOfLayout(values.session, values.job, values[type]));
    return settings;
}

void RenewRanges(JPUISession& session)
{
    session.UpdateUIFromControl(session.GetModel().GetPageRangeKey());
    session.UpdateImageEnhanceRange();
    session.UpdatePageRangeUI();
    session.UpdatePageRangeUIForSpecialtyToner();
}
}  // namespace

Topic rules::PrintRanges()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZSubsetFinishingInUse}, AnyJob<HasPartsFinishedApart>, {}, GetKeysThatPartsKeep}};
    topic.consequences = {
        {kLayoutKeys, MovePageRange},
        {kLayoutKeys, FollowLayout},
        {{Key::QZPageRange, Key::QZPrange}, EndCountedRange},
    };
    topic.renewals = {{kLayoutKeys, RenewRanges}};
    return topic;
}
