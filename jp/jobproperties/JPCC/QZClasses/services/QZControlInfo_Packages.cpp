#include "ConstraintCopies.h"
#include "PageSizeForms.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"

#include <algorithm>

namespace
{
using Keyword = const wchar_t*;

/// Each belongs to some package of the server.
constexpr Keyword kPackageControls[] = {
    Key::QZHotFolder,     Key::QZPigmatch,      Key::QZCompOverprintWSpot, Key::QZControlStrip,
    Key::QZDynamicScreen, Key::QZMltClrPrntMap, Key::QZOverPrint,          Key::QZControlBar,
    Key::QZPostFlight,    Key::QZProgressives,  Key::QZRasterEdit,         Key::QZPigmatch2,
    Key::QZSubstColors,   Key::QZHTScreen,      Key::QZPaperSim,           Key::QZSoftProof,
    Key::QZTrapping,      Key::QZSpotPriority,
};
constexpr Keyword kGA2Controls[] = {
    Key::QZCompOverprintWSpot, Key::QZControlStrip, Key::QZDynamicScreen, Key::QZMltClrPrntMap,
    Key::QZOverPrint,          Key::QZControlBar,   Key::QZPostFlight,    Key::QZProgressives,
    Key::QZRasterEdit,         Key::QZPigmatch2,
};

struct PackageControl {
    Keyword package;
    Keyword keyword;
};
constexpr PackageControl kPPControls[] = {
    {L"PP1", Key::QZControlBar},
    {L"PP1", Key::QZPostFlight},
    {L"PP2", Key::QZHTScreen},
    {L"PP2", Key::QZMltClrPrntMap},
};

// Flags of the description.
constexpr wchar_t kFollowsServer[] = L"CommandDyn";
constexpr wchar_t kNotInWindow[] = L"NoVexonDriverUI";
constexpr wchar_t kHiddenFromUser[] = L"DriverUserDisplayHidden";

bool MayBeShown(const QZControlInfo& model, const String& keyword)
{
    return !model.ControlHasFlag(keyword, kNotInWindow) && !model.ControlHasFlag(keyword, kHiddenFromUser);
}

/// What the server is asked for to learn whether it has the feature.
String GetServerKey(const QZControlInfo& model, const String& keyword)
{
    return model.GetSpecialOption(keyword + L"_dyn");
}

bool IsNo(const String& value)
{
    constexpr Keyword words[] = {L"NO", L"0", L"FALSE"};
    return std::any_of(std::begin(words), std::end(words),
                       [&](Keyword word) { return value.CompareNoCase(word) == 0; });
}

void SetAllDefaults(QZSettingControl& control, const KeyValue& option)
{
    control.SetPPDDefault(option.key, option.value);
    control.m_setting = control.m_defaultSetting = option.key;
}
}  // namespace

// ---------------------------------------------------------------------- Packages

void QZControlInfo::DisableAllPackageDependentCtrls()
{
    for (const Keyword keyword : kPackageControls)
        SetControlHidden(keyword, true);
}

void QZControlInfo::SetGAFeatureJobsControls(bool ga1, bool ga2, bool pigmatch, bool trapping,
                                             bool /*unused*/, bool halftone)
{
    if ((ga1 || ga2) && FindQZControlFromKeyword(Key::QZGAFeaturesOpt)) {
        const String features = GetSetting(Key::QZGAFeaturesOpt);
        ga1 = features == L"GA1";
        ga2 = features == L"GA2";
        trapping = trapping || ga1 || ga2;
    }
    const auto show = [this](Keyword keyword) { SetControlHidden(keyword, false); };
    const auto showWithAny = [&](Keyword keyword) {
        if (ga1 || ga2)
            show(keyword);
        else
            SetControlReset(keyword, false);  // a reset must not bring it back
    };

    if (trapping) show(Key::QZTrapping);
    if (ga1) show(Key::QZHotFolder);
    if (ga1 && !pigmatch) show(Key::QZPigmatch);
    if (ga2) std::for_each(std::begin(kGA2Controls), std::end(kGA2Controls), show);
    showWithAny(Key::QZSoftProof);
    if (MayBeShown(*this, Key::QZPaperSim)) showWithAny(Key::QZPaperSim);
    if (halftone) showWithAny(Key::QZHTScreen);
    if (!pigmatch) return;
    show(Key::QZSubstColors);
    show(Key::QZSpotPriority);
}

void QZControlInfo::ShowPPFeatureJobsControls()
{
    const String package = GetSetting(Key::QZEmbeddedPackageOpt);
    for (const PackageControl& control : kPPControls)
        if (package == control.package) SetControlHidden(control.keyword, false);
    if ((package == L"PP1" || package == L"PP2") && MayBeShown(*this, Key::QZPaperSim))
        SetControlHidden(Key::QZPaperSim, false);
}

void QZControlInfo::ShowFeatureJobsControls(const String& featureKeyword)
{
    if (!FindQZControlFromKeyword(featureKeyword)) return;
    Strings keywords;
    GetControlsWithPPDFlag(keywords, featureKeyword.substr(1) + L"_" + GetSetting(featureKeyword));
    for (const String& keyword : keywords)
        if (MayBeShown(*this, keyword)) SetControlHidden(keyword, false);
}

// ---------------------------------------------------------------------- Controls that follow the server

void QZControlInfo::InitDynShowSplOptKeysfromPPD()
{
    Strings keywords;
    GetSettingControls(keywords, true);
    for (const String& keyword : keywords)
        if (ControlHasFlag(keyword, kFollowsServer))
            StrUtl::AppendKeys({GetServerKey(*this, keyword)}, m_dynamicServerKeys, true);
}

void QZControlInfo::GetDynamicControlServerKey(Strings& out) const
{
    StrUtl::AppendKeys(m_dynamicServerKeys, out, false);
}

int QZControlInfo::InitServerBasedControlDisplay()
{
    Strings keywords;
    GetSettingControls(keywords, true);
    for (const String& keyword : keywords) {
        if (IsControlHidden(keyword) || !ControlHasFlag(keyword, kFollowsServer)) continue;
        const String value = StrUtl::GetValue(m_dynamicServerValues, GetServerKey(*this, keyword));
        SetControlHidden(keyword, IsNo(value));
    }
    return kOk;
}

void QZControlInfo::ConvertSystemKeyToPPDKey(KeyValues& list) const
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->ConvertSystemKeyToPPDKey(list);
}

// ---------------------------------------------------------------------- Names of special toners

bool QZControlInfo::IsDispUIStrForSpecTonerFromPPDKey() const
{
    return GetSpecialOption(Key::QZDispUIStrForSpecTonerFromPPDKey) == kTrue;
}

void QZControlInfo::SetSpecTonerDispStrKeyValues(const Strings& keys, const Strings& values)
{
    StrUtl::GetSetArray(keys, values, m_specialTonerTexts);
}

void QZControlInfo::GetSpecTonerDispStrFromKey(const String& key, String& text) const
{
    const auto found = std::find_if(m_specialTonerTexts.begin(), m_specialTonerTexts.end(),
                                    [&](const KeyValue& pair) { return pair.key.IsSameAs(key, false); });
    if (found != m_specialTonerTexts.end()) text = found->value;
}

bool QZControlInfo::IsSpecTonerDispStrKeyValueSetEmpty() const
{
    return m_specialTonerTexts.empty();
}

void QZControlInfo::UpdateControlInfoWithDynamicStr(int station, const String& suffix)
{
    const String colorant = Key::QZColorant + StrFmt::GetTxt(station);
    const auto getText = [&](const String& key) {
        String text;
        GetSpecTonerDispStrFromKey(key + L"_" + suffix, text);
        return text;
    };
    const auto rename = [&](Keyword part, const String& name) {
        if (!name.empty()) SetControlName(colorant + part, name);
    };

    const String area = colorant + L"Area";
    rename(L"Area", getText(L"QZColorantArea"));
    Strings options;
    GetControlOptionKeys(area, options);
    for (const String& option : options) {
        const String name = getText(L"QZColorantArea_" + option);
        if (!name.empty()) SetControlOptionName(area, option, name);
    }

    const String limit = getText(L"QZColorant_LimitCoverage");
    rename(L"_LimitCoverage", limit.empty() ? getText(L"QZColorantArea_LimitCoverage") : limit);
    rename(L"Enable", getText(L"QZColorantArea_Enable"));
    rename(L"Invert", getText(L"QZColorantArea_Invert"));
}

// ---------------------------------------------------------------------- Controls beyond the description

void QZControlInfo::InitDuplicateControls()
{
    QZOptionControl* userSize = FindOptionControl(Key::QZUserPageSize);
    if (!userSize || FindQZControlFromKeyword(Key::PageSize)) return;
    if (QZOptionControl* pageSize = CreateDuplicateControl(userSize, Key::PageSize))
        pageSize->AddOption({kPageSize.customOption, {}}, false);
    m_sizeCatalogInUse = true;
}

QZOptionControl* QZControlInfo::CreateDuplicateControl(QZOptionControl* source, const String& keyword)
{
    // The type of the source may be one that only the window knows.
    auto* control = static_cast<QZOptionControl*>(
        CreateControl(source->m_group, UI_PICK_ONE, source->m_flags, {keyword, source->m_name}, false));
    if (!control) return nullptr;
    control->m_uiType = source->m_uiType;
    SetAllDefaults(*control, source->m_ppdDefault);
    for (const QZOption* option : source->GetOptions()) {
        control->AddOption({option->m_key, option->m_name}, false);
        CopyConstraints(*option, *control->GetOptions().back());
    }
    return control;
}

void QZControlInfo::CreateUserCustomControl(const String& group, const String& subGroup,
                                            const String& keyword, const String& name)
{
    AddLocStrings({keyword, name});
    auto* control = static_cast<QZOptionControl*>(
        CreateControl(group, UI_BOOLEAN, L"Column|Command|Impose|Spooler", {keyword, name}, false));
    if (!control) return;
    const KeyValue off(kFalse, L"Off");
    const KeyValue on(kTrue, L"On");
    control->m_subGroup = subGroup;
    control->CreateOptions({off, on});
    SetAllDefaults(*control, keyword == Key::JPUserAuthWindows ? on : off);
}
