/*
 * Decides for each job whether a setting may be changed, and passes the answers to the control
 * model. Answers are lists of bools with one entry per job index, in the order of the indexes
 * passed in. SetJobsControlsEnabled first gives the model's settings their general answer from
 * GetJobsControlEnabled, then lays narrower rules over it: by kind of job, by paper, by kind of
 * host, and last the keys that another printer disables. GetRefusal starts from the resulting
 * state of the model and looks for the reason why a setting is closed.
 */
#include "JobManager.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>
#include <functional>

namespace
{
using Answers = std::vector<bool>;
using Rule = bool (*)(const JPJob&);

bool IsPicture(const JPJob& job)
{
    return job.m_strType.CompareNoCase(L"tiff") == 0 || job.m_strType.CompareNoCase(L"epsf") == 0;
}

bool HasFixedPages(const JPJob& job)
{
    return !job.m_bVDPJob && !job.m_bTJMasterJob;
}

bool AllowsNUp(const JPJob& job)
{
    return HasFixedPages(job) && !IsPicture(job) && job.m_strType.CompareNoCase(L"qdm") != 0;
}

/// The customization tool shows these settings, but lets nobody change them.
bool IsFixedInTool(const QZControlInfo& model, const String& keyword)
{
    // The box and group come from the model, and each test that matches returns at once. A slip
    // sheet box is fixed only inside the finishing group, for example, and the same box in another
    // group stays open without reaching the list at the end.
    KeyValue group;
    KeyValue subGroup;
    model.GetControlGroupSubGroup(keyword, group, subGroup);
    const String& box = subGroup.key;
    if (keyword == model.GetColorModeKey() || box == Key::FPColorMode) return model.IsCMYKPLUSSupported();
    if (box == Key::FPCoverPage) return !model.IsBannerPageSubGroup(box);
    if (box == Key::FPSlipSheet) return group.key == Key::FPFinishing;
    if (box == Key::FPClearDryInk) return !model.FindQZControlFromKeyword(Key::QZClearCoatTessel);
    const bool isStation = box.StartsWith(Key::FPColorant) && box.EndsWith(L"Area");
    return isStation || IsOneOf(box, {Key::FPClearCoat, Key::FPCrease, Key::FPMailMaking, Key::FPOffsetJobs,
                                      Key::FPPadPrinting});
}

struct ControlRule {
    const wchar_t* keyword;
    Rule allows;
};
// Lambdas without captures convert to plain function pointers, which lets this table be constexpr.
// A rule that needs the manager's state, as the booklet rule needs m_bHasPlugin, cannot stand
// here.
constexpr ControlRule kControlRules[] = {
    {Key::VYXPrintTime, [](const JPJob& job) { return !job.m_bSchedulePrintingDisabled; }},
    {Key::QZNUpOption, AllowsNUp},
    {Key::QZNUpBoundingBox, AllowsNUp},
};

// Unlike a ControlRule, this names no keyword but a setter of the model, which takes the whole
// list of jobs with their answers in one call.
struct FeatureRule {
    void (QZControlInfo::*apply)(const std::vector<int>&, const Answers&);
    Rule allows;
};
constexpr FeatureRule kFeatureRules[] = {
    {&QZControlInfo::SetPadPrintingEnabled, HasFixedPages},
    {&QZControlInfo::SetTesselEnabled, [](const JPJob& job) { return !job.m_bTJDisabled; }},
    {&QZControlInfo::SetSplitToRecordEnabled, [](const JPJob& job) { return job.m_bS2REnabled; }},
};

/// An index without a job allows everything.
template <typename Test>
Answers Ask(const JobManager& manager, const JobManager::Indexes& jobs, Test allows)
{
    Answers answers;
    answers.reserve(jobs.size());
    for (const int job : jobs)
        answers.push_back(!manager.GetJob(job) || allows(*manager.GetJob(job)));
    return answers;
}
}  // namespace

void JobManager::GetJobsControlEnabled(const Indexes& jobs, const String& keyword, Answers& enabled) const
{
    const QZControlInfo& model = *m_pControlInfo;
    enabled.assign(jobs.size(), false);
    // Both tests concern the keyword and no single job of the list, so the answers stay false for
    // all of them.
    if (IsWithheld(keyword) || model.ControlHasFlag(keyword, L"GrayedOut")) return;

    // Each printer has its own flags, and jobs of one stand together.
    const QZControlInfo* printer = nullptr;
    bool impose = false;
    bool admin = false;
    for (size_t i = 0; i < jobs.size(); ++i) {
        // The null start makes the first job fetch the flags. Jobs of printers A, A, B cost two
        // fetches; in the order A, B, A the answers would be the same, at the cost of a third.
        if (const QZControlInfo* own = &model.GetMultiJobInfo()->GetPrinter(jobs[i]); own != printer) {
            printer = own;
            impose = own->ControlHasFlag(keyword, L"Impose");
            admin = own->ControlHasFlag(keyword, L"Admin");
        }
        const JPJob* job = GetJob(jobs[i]);
        enabled[i] =
            !job || (!job->IsControlDisabled(keyword, impose, admin) && !Has(job->m_szReadOnlyKeys, keyword));
    }
}

String JobManager::GetRefusal(const String& keyword) const
{
    const bool isMapping = IsOneOf(keyword, {Key::QZUseSPDMediaMapping, Key::QZUseSPDOutputMapping});
    for (const int job : GetSelectedJobs()) {
        bool isOpen = false;
        m_pControlInfo->GetJobControlEnabled(job, keyword, isOpen);
        // Jobs that have the setting open, or that do not exist, give no reason. The first closed
        // job with a reason decides the text, and later ones are not asked.
        if (isOpen || !GetJob(job)) continue;
        const QZControlInfo& printer = GetPrinter(job);
        const wchar_t* refusal = GetJob(job)->GetRefusal(keyword, printer.ControlHasFlag(keyword, L"Impose"),
                                                         printer.ControlHasFlag(keyword, L"Admin"));
        // The file format is named only when the job itself gives no reason, so a more specific
        // refusal wins.
        if (!refusal && isMapping && !CanMapPageDevice(job)) refusal = Localizable(L"file format");
        if (refusal) return UILanguageManager::Localize1(refusal);
    }
    return {};
}

bool JobManager::CanMapPageDevice(int job) const
{
    // Without a document, or without a job, there is nothing to forbid the mapping. The order also
    // keeps the last test from dereferencing a missing job.
    return m_uiType.withoutDocument || !GetJob(job) || GetJob(job)->m_bSPDMappingEnable;
}

bool JobManager::IsWithheld(const String& keyword, int job) const
{
    if (m_uiType.customization && IsFixedInTool(*m_pControlInfo, keyword)) return true;
    // The first one's hold whatever the other jobs allow.
    return AnyOf(Indexes{0, job},
                 [&](int each) { return GetJob(each) && Has(GetJob(each)->m_szReadOnlyKeys, keyword); });
}

void JobManager::SetJobsControlEnabled(const Indexes& jobs, const String& keyword, Answers enabled)
{
    // Takes fixed values where GetJobsControlEnabled asks for the printer's Impose and Admin
    // flags, so the outcome here does not depend on them. Read-only keys still close the setting.
    const Answers open = Ask(*this, jobs, [&](const JPJob& job) {
        return !job.IsControlDisabled(keyword, true, false) && !Has(job.m_szReadOnlyKeys, keyword);
    });
    // The caller's answers can only be narrowed: true stays true only if the job and IsWithheld
    // agree. The list needs an entry for each job, and being a copy, it leaves the caller's own
    // list as it was.
    for (size_t i = 0; i < jobs.size(); ++i)
        enabled[i] = enabled[i] && open[i] && !IsWithheld(keyword);
    m_pControlInfo->SetJobsControlEnabled(jobs, keyword, enabled, false);
}

void JobManager::SetJobsControlsEnabled(const Indexes& jobs)
{
    QZControlInfo& model = *m_pControlInfo;
    Answers answers;
    Strings keywords;
    model.GetModelSettingControls(keywords);
    for (const String& keyword : keywords) {
        GetJobsControlEnabled(jobs, keyword, answers);
        model.SetJobsControlEnabled(jobs, keyword, answers, false);
    }

    // What a kind of job takes away.
    answers = Ask(*this, jobs, [](const JPJob& job) { return !job.m_bMMDisabled; });
    // Indexes without a job keep the true that Ask gave them.
    for (size_t i = 0; i < jobs.size(); ++i)
        if (GetJob(jobs[i]) && (model.IsPDFTabJob(jobs[i]) || model.IsMixedFinishEnabled(jobs[i])))
            answers[i] = false;
    model.SetJobsControlEnabled(jobs, model.GetMixedMediaKey(), answers, true);
    for (const ControlRule& rule : kControlRules)
        model.SetJobsControlEnabled(jobs, rule.keyword, Ask(*this, jobs, rule.allows), true);
    for (const FeatureRule& rule : kFeatureRules)
        (model.*rule.apply)(jobs, Ask(*this, jobs, rule.allows));
    // Only the plug-in can take an imposition off.
    model.SetBookletEnabled(jobs, Ask(*this, jobs, [this](const JPJob& job) {
                                return HasFixedPages(job) && !IsPicture(job) &&
                                       (m_bHasPlugin || !job.m_bImposedJob);
                            }));
    // Refills the answers with one entry per job. The transform below writes in place and relies
    // on that size.
    GetJobsControlEnabled(jobs, Key::QZPCMID, answers);
    model.SetJobsPaperCatalogEnabled(jobs, answers);

    // Controls with a rule of their own, which holds for imposed jobs too.
    std::transform(jobs.begin(), jobs.end(), answers.begin(),
                   [this](int job) { return CanMapPageDevice(job); });
    SetJobsControlEnabled(jobs, Key::QZUseSPDMediaMapping, answers);
    SetJobsControlEnabled(jobs, Key::QZUseSPDOutputMapping, answers);
    SetJobsControlEnabled(jobs, Key::QZCorrection, Answers(jobs.size(), true));

    // Where the printer has the setting, a rule follows it.
    const bool canEndTrim = model.FindQZControlFromKeyword(Key::QZTrimmerCrossProcess);
    // A job that needs the trimmer loses its choice of paper only where the model lacks the
    // trimmer control. Read-only and archived jobs lose it everywhere.
    const Answers anyPaper = Ask(*this, jobs, [&](const JPJob& job) {
        return !job.m_bReadOnlyJob && !job.m_bArchived && (canEndTrim || !job.m_bTrimmerCrossProcess);
    });
    GetJobsControlEnabled(jobs, model.GetPaperSizeKey(), answers);
    // Both lists must agree: general answers of true, true, false with paper answers of true,
    // false, true leave true, false, false.
    std::transform(answers.begin(), answers.end(), anyPaper.begin(), answers.begin(), std::logical_and<>());
    SetJobsControlEnabled(jobs, model.GetPaperSizeKey(), answers);
    // Replaces the general answer given for this key in the loop above, here without the printer's
    // flags. A model with an empty paper catalog keeps the general one.
    if (model.GetNumberPaperCatalogItems() != 0) SetJobsControlEnabled(jobs, Key::QZPCMID, anyPaper);

    // What a kind of host takes away or keeps.
    if (!m_uiType.driver) model.SetControlHidden(Key::QZUserAuthName, true);
    if (!m_uiType.schedulesPrinting) model.SetControlHidden(Key::VYXPrintTime, true);
    // Only the first job is opened, and front() needs the test for an empty list. The true still
    // passes through the job's own restrictions in SetJobsControlEnabled.
    if (m_uiType.withoutDocument && !jobs.empty())
        SetJobsControlEnabled({jobs.front()}, Key::PageSize, {true});

    // Runs last, so that no rule above can open again what the other printer disables.
    for (const int job : jobs)
        if (const OtherPrinter* printer = FindOtherPrinter(job))
            model.DisabledJobsControls({job}, printer->GetDisabledKeys(job), {false});
}
