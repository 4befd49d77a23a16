/*
 * Answers booklet and variable-data questions for one job or for the selected jobs, and writes
 * derived booklet settings back to jobs. Small helpers settle which of two keywords the printer
 * describes and whether a value comes from the controls or from a job. Cover and finish sizes are
 * calculated from the paper and trim settings of the job. The labels of masters follow a flag:
 * UpdateTesselNames works after m_bUpdateTessel has been set and clears it again.
 */
#include "BookletType.h"
#include "JobPaper.h"
#include "TrimSizes.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <cmath>
#include <cwchar>

namespace
{
using Keyword = const wchar_t*;

/// Jobs of the older kind name a position ("formC2"), all others the master itself.
bool NamesMaster(const String& value)
{
    // Besides the position names, an empty, "None" or unknown value names no master: "7" passes,
    // "formC2" does not.
    return !value.empty() && value != kNone && !IsUnknownSetting(value) && !value.StartsWith(L"formC") &&
           !value.StartsWith(L"formU");
}

/// Printers describe some settings under one of two keywords.
String GetExisting(const QZControlInfo& model, Keyword keyword, Keyword other)
{
    // The first keyword wins when both exist; with neither, the result is empty.
    for (const Keyword candidate : {keyword, other})
        if (model.FindQZControlFromKeyword(candidate)) return candidate;
    return {};
}

int ReadSetting(const QZControlInfo& model, int job, KeyValue& setting)
{
    return job == kSelectedJobs ? model.GetControlCurrentSetting(setting.key, setting.value)
                                : model.GetJobControlSetting(job, setting);
}
}  // namespace

// ---------------------------------------------------------------------- Keywords

String QZControlInfo::GetBookMarginKey() const
{
    return GetExisting(*this, Key::QZBookMargin, Key::QZBookMarginFloatPoints);
}

String QZControlInfo::GetBookCenteringKey() const
{
    return GetExisting(*this, Key::QZCentering, Key::QZBookCentering);
}

String QZControlInfo::GetBookSubsetKey() const
{
    return GetExisting(*this, Key::QZBMNumPage, Key::QZBookNumSheetPerSubset);
}

String QZControlInfo::GetBookSpineKey() const
{
    return GetExisting(*this, Key::QZBookSpine, Key::QZBookSpineFloatPoints);
}

bool QZControlInfo::IsBookletKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPBookletMaker);
}

// ---------------------------------------------------------------------- Booklets

bool QZControlInfo::IsBookletJob(int job) const
{
    // Being different from "False" is not enough: the value must also be an option that has a name
    // for this job.
    const String type = GetSetting(Key::QZRIPBooklet, job);
    String name;
    return type != kFalse && GetControlOptionNameFromKey(Key::QZRIPBooklet, type, name, job) >= 0;
}

bool QZControlInfo::GetPBCoverBodyFirst() const
{
    return GetSpecialOption(Key::QZBookPBCoverPos) == L"BodyFirst";
}

bool QZControlInfo::IsSaddleCoverSizeSameAsBodySize() const
{
    // Without the option the answer is true, since an empty value differs from kTrue too.
    return GetSpecialOption(Key::QZBookSaddleCoverDynamic) != kTrue;
}

String QZControlInfo::GetBookletCoverSizeFromBodySize(const String& bodySize, int job) const
{
    // Lays two body pages and the spine side by side. Example in the units of the code: a body of
    // 61200 by 79200 that is not fed by its short edge is swapped to width 79200 and height 61200.
    // A spine setting of 12345 becomes 1234, and the cover is 79200 high and 1234 + 2 * 61200 =
    // 123634 wide, before the limits apply.
    const KeyValue paper = GetPaperOfJob(*this, job, bodySize);
    long width = 0;
    long height = 0;
    MeasurePaperOfJob(*this, job, paper, width, height);
    // After this step, height is the side that is doubled across the spine. Custom sizes are taken
    // as they were measured.
    if (!IsCustomPageSizeSetting(paper) && !IsPaperShortEdgeFeed(paper.value)) std::swap(width, height);

    // Spines have three decimal places of a point.
    float spine = 0;
    StrFmt::GetNumber(GetSetting(GetBookSpineKey(), job), spine);
    const long spineWidth = std::lround(spine) / 10;

    // Outside its range, a side gets the largest length that the printer takes.
    const auto fit = [](long length, const VYXRANGE& range) {
        // A maximum of 0 means no limit. A side below the minimum is raised to the maximum as
        // well: with 10000 to 130000, both 5000 and 140000 give 130000.
        const auto side = static_cast<uint64_t>(length);
        const bool isLimited = range.maximum != 0;
        return isLimited && (side < range.minimum || side > range.maximum) ? range.maximum : side;
    };
    return VYXRANGE(fit(width, m_szCoverHeight), fit(spineWidth + 2 * height, m_szCoverWidth)).GetRange();
}

void QZControlInfo::ResetBookletMakerSettings(int job)
{
    for (const KeyValue& standard : GetSettingsEndedByBooklet(*this, job))
        SetJobControlSetting(job, standard);
}

void QZControlInfo::UpdateFinishSizeControl()
{
    // A job that is not trimmed is not changed for the sake of a number that it does not use.
    const auto isOff = [this](Keyword trimmer, int job) {
        // An unknown setting counts as off, so such a job keeps its finish width.
        const String setting = GetSetting(trimmer, job);
        return setting == kFalse || IsUnknownSetting(setting);
    };
    const auto getLength = [this](Keyword keyword, int job) {
        return LeadingNumber(GetSetting(keyword, job));
    };
    Strings changed;
    // Keywords are gathered while the jobs are written, so that the controls are loaded once,
    // after the last job.
    const auto write = [&](int job, const KeyValue& setting) {
        SetJobControlSetting(job, setting);
        StrUtl::AppendKeys({setting.key}, changed, true);
    };
    ForSelectedJobs([&](int job) {
        if (FindQZControlFromKeyword(Key::QZSquareFinishWidth) && !isOff(Key::QZTrimmer, job)) {
            const long strip = getLength(Key::QZTrimFinishFloatWidth, job);
            write(job, {Key::QZSquareFinishWidth, StrFmt::GetTxt(FoldedBooklet(*this, job).GetWidth(strip))});
        }
        if (GetSetting(Key::QZTrimmerCrossProcess, job) != kTrue) return;
        for (const KeyValue& setting : HeadFootTrim(*this, job)
                                           .GetSettings(getLength(Key::QZ3WayFinishWidth, job),
                                                        getLength(Key::QZ3WayTrimAdjustment, job)))
            write(job, setting);
    });
    if (!changed.empty()) LoadSelectedJobsControls(changed);
}

// ---------------------------------------------------------------------- Masters of variable data

int QZControlInfo::GetTesselOptionNumbers() const
{
    constexpr int kStandard = 100;
    const String count = GetSpecialOption(Key::NumberOfTesselMasters);
    return count.empty() ? kStandard : LeadingInt(count);
}

bool QZControlInfo::IsUseTesselJob(int job) const
{
    // A position such as "formC2" counts here, unlike in NamesMaster: the answer says that a
    // master is used, not which.
    KeyValue master(Key::QZUseMaster);
    return ReadSetting(*this, job, master) == kOk && master.value != kNone && !IsUnknownSetting(master.value);
}

bool QZControlInfo::IsSplitToRecJob(int job) const
{
    return GetSetting(Key::QZSplitToRec, job) == kTrue;
}

int QZControlInfo::UpdateTesselMasters(int job)
{
    // Narrows the first fitting control to the master of the job and stops there. The value serves
    // as both key and name, so a job with "7" gets an option "7" that is also labeled "7".
    Strings keywords;
    GetTesselKeys(keywords);
    for (const String& keyword : keywords) {
        QZOptionControl* control = FindOptionControl(keyword);
        KeyValue master(keyword);
        if (control && GetJobControlSetting(job, master) == kOk && NamesMaster(master.value))
            return control->OfferOptions({KeyValue(master.value, master.value)});
    }
    return kFailed;
}

bool QZControlInfo::UpdateTesselNames(const KeyValues& names, const String& defaultName)
{
    // The flag is used up by the call: a second one returns false until something sets it again,
    // as RestoreMasterOptions does.
    if (!m_bUpdateTessel) return false;
    m_bUpdateTessel = false;
    Strings keywords;
    GetTesselKeys(keywords);
    bool changed = false;
    for (const String& keyword : keywords)
        changed |= UpdateTesselControlOptionNames(keyword, names, defaultName);
    return changed;
}

bool QZControlInfo::UpdateTesselControlOptionNames(const String& keyword, const KeyValues& names,
                                                   const String& defaultName)
{
    const QZOptionControl* control = FindOptionControl(keyword);
    if (!control) return false;
    // The smaller number limits the loop: with 100 masters, 21 options give 20 and 151 options
    // give 100. An empty list gives -1, and the loop does not run.
    const int last = std::min(static_cast<int>(control->GetOptions().size()) - 1, GetTesselOptionNumbers());
    bool changed = false;
    // The first option stands for no master.
    for (int i = 1; i <= last; ++i) {
        const String number = StrFmt::GetTxt(i);
        // The name is the key of the pair that was found. For option 3 and a pair with the key
        // "Letterhead" the label becomes "3: Letterhead", if the separator is not translated;
        // without a pair, defaultName takes that place.
        const int named = StrUtl::FindKey(names, number, true);
        const String label =
            number + UILanguageManager::Localize(L": ") + (named < 0 ? defaultName : names[named].key);
        QZOption* option = control->GetOptions()[i];
        if (option->HasName(label)) continue;
        option->m_name = label;
        changed = true;
    }
    return changed;
}
