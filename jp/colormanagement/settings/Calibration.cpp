#include "Calibration.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/ValueTexts.h"

#include <algorithm>
#include <cwchar>

#include <wx/datetime.h>

namespace
{
/// Stands before the minutes, behind the date.
constexpr wchar_t kExpires[] = L"ExpTime";
/// In place of the date of a printer that nobody has calibrated.
constexpr wchar_t kFactory[] = L"FACTORY";
/// The server's answer in place of a job's calibrations.
constexpr int kDefinedByMedia = 7110;

wxString GetMeasuredDate(const wxString& text)
{
    if (text == kFactory) return UILanguageManager::Localize(L"Default measurements");
    wxDateTime time;
    wxString::const_iterator end;
    if (!time.ParseFormat(text, L"%Y%m%d%H%M%S", &end) || end != text.end()) return {};
    return getDateTime(time.GetTicks(), platform::TimeStyle::Short, platform::TimeStyle::Medium);
}

CalibrationSet MediaDefined()
{
    return {UILanguageManager::Localize(L"Calibration is media defined"), {}, {}};
}

bool HaveSameNames(const std::vector<CalibrationSet>& a, const std::vector<CalibrationSet>& b)
{
    const auto sameName = [](const CalibrationSet& one, const CalibrationSet& other) {
        return one.name == other.name;
    };
    return std::is_permutation(a.begin(), a.end(), b.begin(), b.end(), sameName);
}
}  // namespace

Calibration::Calibration(const JPUISession& session, const String& profile) : m_session(session)
{
    const std::optional<CalibrationSet> own = OfProfile(session, profile);
    m_sets = own ? std::vector{*own} : OfSelectedJobs();
}

std::optional<CalibrationSet> Calibration::OfProfile(const JPUISession& session, const String& profile)
{
    CalibrationSet set;
    wxString date;
    if (session.GetServer().GetCalibrationInfo(profile, set.name, date) < 0) return {};
    if (const int limit = date.Find(kExpires); limit != wxNOT_FOUND) {
        set.minutesLeft = LeadingNumber(String(date.substr(limit + wcslen(kExpires))));
        date.Truncate(limit);
    }
    set.date = GetMeasuredDate(date);
    if (set.name.empty()) {
        String name;
        session.GetModel().GetControlOptionNameFromKey(Key::QZOutProfile, profile, name, -1);
        set.name = name.empty() ? profile : name;
    }
    return set;
}

std::vector<CalibrationSet> Calibration::OfJob(int job) const
{
    const JobManager& jobs = m_session.GetJobManager();
    wxArrayString names;
    wxArrayString dates;
    std::vector<long> minutes;
    const String id = jobs.GetJobID(job);
    const int result =
        m_session.GetServer().GetCalibrationInfoEx(id, jobs.IsJobProcessed(id), names, dates, minutes);
    if (result == kDefinedByMedia) return {MediaDefined()};

    std::vector<CalibrationSet> sets;
    for (size_t i = 0; i < std::min(names.size(), dates.size()); ++i) {
        sets.push_back({names[i], dates[i], {}});
        if (dates[i] == kFactory) sets.back().date = GetMeasuredDate(dates[i]);
        if (i < minutes.size()) sets.back().minutesLeft = minutes[i];
    }
    return sets;
}

std::vector<CalibrationSet> Calibration::OfSelectedJobs() const
{
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    if (jobs.empty()) return {MediaDefined()};
    const std::vector<CalibrationSet> first = OfJob(jobs.front());
    for (size_t i = 1; i < jobs.size(); ++i)
        if (!HaveSameNames(OfJob(jobs[i]), first)) return {CalibrationSet()};
    return first;
}

String Calibration::GetLine() const
{
    if (m_sets.empty()) return UILanguageManager::Localize(L"Unknown");
    if (m_sets.size() > 1) return MediaDefined().name;
    const CalibrationSet& set = m_sets.front();
    // Where the server does not calibrate the printer itself, it knows the name alone.
    bool foreign = false;
    wxString text;
    m_session.GetNonVexonCalibrationInfo(foreign, text);
    return set.date.empty() || foreign ? set.name : set.name + L", " + set.date;
}
