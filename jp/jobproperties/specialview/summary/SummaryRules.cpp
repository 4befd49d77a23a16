/*
 * Answers, from the session's model, which rows the summary has and whether a row can be changed
 * for a given job. GetKeys turns the keywords of a page into rows and folds the parts of a booklet
 * or clear coat together. IsAllowedToEdit combines the model's enabled state, the setting rules
 * and some refusals of its own, reading current values through GetValue. No state is kept besides
 * the reference to the session, so an answer follows the model as it is at the call.
 */
#include "SummaryRules.h"

#include "SettingTexts.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

namespace
{
// The pictures by which groups are known, whatever their keys are.
constexpr int kLayoutIcon = 2503;
constexpr int kImageIcon = 2505;

const Strings kCoatedObjects = {Key::QZTextClearCoat, Key::QZGraphicClearCoat, Key::QZImageClearCoat,
                                Key::QZSpotColorClearCoat};
const Strings kClearInkDetails = {Key::QZClearDryInk_GlossReduction, Key::QZClearDryInk_LimitCoverage,
                                  Key::QZClearDryInk_RangeType};
const Strings kBannerKeys = {Key::QZBannerPage,      Key::QZBannerSource, Key::QZBannerPageCount,
                             Key::QZBannerTemplates, Key::QZPrintCover,   Key::QZCoverPagePaperCatalog};

// The -1 stays when the model sets no icon, and it matches neither of the icon constants above.
int GetIcon(const QZControlInfo& model, const String& group)
{
    int icon = -1;
    model.GetGroupIconId(group, icon);
    return icon;
}
}  // namespace

KeyValues SummaryRules::GetGroups() const
{
    KeyValues groups;
    m_session.GetMainUI().GetUIGroups(groups);
    for (const wchar_t* key : {Key::FPSummary, Key::FPAbout, Key::FPPrinterStatus})
        StrUtl::DeleteSet(groups, key, false);
    return groups;
}

Strings SummaryRules::GetKeys(const String& group) const
{
    const QZControlInfo& model = m_session.GetModel();
    const int icon = GetIcon(model, group);
    String inkVersion;
    model.GetCDIVersion(inkVersion);
    // One row stands for the whole booklet, and one for the whole clear coat.
    const bool foldsBooklet = icon == kLayoutIcon && model.m_iBMVersion >= kBookletMaker3;
    const bool foldsClearCoat = icon == kImageIcon && inkVersion == L"2";

    Strings shown, keys;
    m_session.GetUIGroupControlKeys(group, shown, true);
    for (const String& key : shown) {
        // A folded key gets no row of its own. The test against keys drops duplicates and keeps
        // the order of the page.
        const bool folded = (foldsBooklet && model.IsBookletKey(key)) ||
                            (foldsClearCoat && (Has(kCoatedObjects, key) || Has(kClearInkDetails, key)));
        if (!folded && key != Key::QZSquareFinishWidth && !Has(keys, key)) keys.push_back(key);
    }
    // This comes after the loop, so that the booklet's row follows the others, and before the
    // erasing, so that it goes too when its control is hidden.
    if (foldsBooklet) StrUtl::AppendKeys({Key::QZRIPBooklet}, keys, true);
    // The keyword of mixed media is hidden everywhere, since it has no control.
    const auto isHidden = [&](const String& key) {
        return model.IsControlHidden(key) && key != model.GetMixedMediaKey();
    };
    EraseIf(keys, isHidden);
    return keys;
}

String SummaryRules::GetValue(const String& key, int job) const
{
    return SettingTexts(m_session).GetValue(key, job).value_or(String());
}

bool SummaryRules::IsAllowedToEdit(const String& key, int job) const
{
    QZControlInfo& model = m_session.GetModel();
    bool enabled = false;
    // enabled begins as false, so a key for which the model sets nothing is refused.
    model.GetJobControlEnabled(job, key, enabled);
    if (!enabled || Has(kBannerKeys, key) || model.IsCreaseUnitKey(key) || IsSetByBookletMaker(key, job) ||
        !SettingRules(m_session).Allows(key, job))
        return false;

    if (key == Key::QZ_WATERMARK_FIRSTPAGEONLY && model.IsWatermarkColorSupported()) {
        const String watermark = GetValue(Key::QZ_WATERMARK, job);
        return watermark != L"0" && !IsUnknownSetting(watermark);
    }
    // These two keys need the trimmer switched on for the job; any other key that got this far can
    // be edited.
    const bool ofTrimmer = key == Key::QZSpineBurnishing || key == Key::QZTrimFinishFloatWidth;
    return !ofTrimmer || GetValue(Key::QZTrimmer, job) == kTrue;
}

bool SummaryRules::IsSetByBookletMaker(const String& key, int job) const
{
    const QZControlInfo& model = m_session.GetModel();
    // Version and group come from the printer of this job, while the session's model tells whether
    // the job is a booklet.
    const QZControlInfo& printer = model.GetMultiJobInfo()->GetPrinter(job);
    if (printer.m_iBMVersion < kBookletMaker3 || key == Key::QZRIPBooklet || !model.IsBookletJob(job))
        return false;
    KeyValue group;
    printer.GetControlGroup(key, group);
    return GetIcon(printer, group.key) == kLayoutIcon;
}
