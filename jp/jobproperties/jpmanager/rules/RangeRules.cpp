/*
 * Decides whether a range counts pages or sheets, and reads, writes and checks the type and text
 * of a feature's range. Both ways to a JobLayout send the n-up and booklet settings through
 * GetState, and InUnitOfLayout builds on the one for a single job. A FeatureRange keeps only its
 * two keywords and a reference to the session, which must outlive it, so each getter reads the
 * model anew.
 */
#include "RangeRules.h"

#include "OneJobAtATime.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/PrintRange.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

namespace
{
constexpr wchar_t kNoNUp[] = L"1UP";

JobLayout::State GetState(const JPUISession& session, const String& value, const wchar_t* off)
{
    // Unknown counts as off where documents keep their own settings, so the unit is then pages
    // unless something else makes it sheets.
    if (IsUnknownSetting(value))
        return session.GetUiType().preservesDocumentSettings ? JobLayout::kOff : JobLayout::kDiffers;
    // An empty value or "1UP" in any case is off for n-up; "2UP" is on.
    return value.empty() || value.CompareNoCase(off) == 0 ? JobLayout::kOff : JobLayout::kOn;
}
}  // namespace

JobLayout JobLayout::Of(const JPUISession& session)
{
    return {session.IsImposeJob(), GetState(session, session.GetModel().GetSetting(Key::QZNUpOption), kNoNUp),
            GetState(session, session.GetModel().GetSetting(Key::QZRIPBooklet), kFalse)};
}

JobLayout JobLayout::OfJob(const JPUISession& session, int job)
{
    return {session.IsImposedJob(job),
            GetState(session, session.GetModel().GetSetting(Key::QZNUpOption, job), kNoNUp),
            GetState(session, session.GetModel().GetSetting(Key::QZRIPBooklet, job), kFalse)};
}

String InUnitOfLayout(const JPUISession& session, int job, const String& type)
{
    const String unit = JobLayout::OfJob(session, job).GetUnit();
    // On an imposed job "Pages" becomes "Sheets", while "AllPages" has no text and comes back as
    // it is.
    return FeatureRange::HasText(type) && type.CompareNoCase(unit) != 0 ? unit : type;
}

FeatureRange::FeatureRange(JPUISession& session, String typeKey, String valueKey)
    : m_typeKey(std::move(typeKey)), m_valueKey(std::move(valueKey)), m_session(session)
{
}

FeatureRange FeatureRange::OfImageEnhancement(JPUISession& session)
{
    return {session, Key::QZImageWise_RangeType, Key::QZImageWise_RangeValue};
}

bool FeatureRange::HasText(const String& type)
{
    return type.CompareNoCase(RangeKind::Pages) == 0 || type.CompareNoCase(RangeKind::Sheets) == 0;
}

String FeatureRange::GetType() const
{
    return m_session.GetModel().GetSetting(m_typeKey);
}

String FeatureRange::GetText() const
{
    return m_session.GetModel().GetSetting(m_valueKey);
}

int FeatureRange::Set(const String& type, const String& text)
{
    QZControlInfo& model = m_session.GetModel();
    // A type that stays the same needs no check. A negative result skips both writes, so the old
    // type and its text remain together.
    int result = type == GetType() ? kOk : CheckInEachJob(m_session, {m_typeKey, type});
    if (result >= 0) result = model.SetControlSetting(m_typeKey, type);
    if (result >= 0) model.SetControlSetting(m_valueKey, text);
    return result;
}

void FeatureRange::RestoreDefaults()
{
    String type;
    if (m_session.GetModel().GetControlPPDDefault(m_typeKey, type) >= 0) Set(type, {});
}

bool FeatureRange::IsValidInEachJob() const
{
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    // With no job selected this is true.
    return std::all_of(jobs.begin(), jobs.end(), [this](int job) {
        return IsValidPrintRange(m_session.GetModel().GetSetting(m_valueKey, job));
    });
}
