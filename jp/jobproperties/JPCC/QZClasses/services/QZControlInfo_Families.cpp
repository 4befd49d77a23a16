#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <iterator>

namespace
{
using Keyword = const wchar_t*;

constexpr Keyword kImageShiftSizes[] = {Key::QZImageFrontX, Key::QZImageFrontY, Key::QZImageBackX,
                                        Key::QZImageBackY};
constexpr Keyword kVdpRange[] = {Key::QZInpPrintRange, Key::QZInpPrintUnits, Key::QZOutPrintRange,
                                 Key::QZOutPrintUnits};
constexpr Keyword kClearInkRange[] = {Key::QZClearDryInk_RangeType, Key::QZClearDryInk_RangeValue};
constexpr Keyword kPads[] = {Key::QZPadPrinting, Key::QZOffsetPad, Key::QZPadCover, Key::QZPadBackCoverTray};
constexpr Keyword kOffset[] = {Key::QZOffsetWithinJob, Key::QZOffsetFreq, Key::QZOffsetBoundary};
constexpr Keyword kSlipSheet[] = {Key::QZSlipsheet, Key::QZSlipSheetFreq, Key::QZSlipSheetBoundary,
                                  Key::QZSlipSheetPaperCatalog};
constexpr Keyword kCoverPage[] = {Key::QZPrintCover, Key::QZCoverPagePaperCatalog};
constexpr Keyword kBannerPage[] = {
    Key::QZBannerPage,      Key::QZBannerSource,          Key::QZBannerTemplates,
    Key::QZBannerPageCount, Key::QZCoverPagePaperCatalog, Key::QZPrintCover};
constexpr Keyword kSquareFoldTrim[] = {Key::QZTrimmer, Key::QZSpineBurnishing, Key::QZSquareFinishWidth,
                                       Key::QZTrimFinishFloatWidth};
constexpr Keyword k3WayTrim[] = {Key::QZTrimmerCrossProcess, Key::QZTrimTop, Key::QZ3WayFinishWidth,
                                 Key::QZTrimBottom, Key::QZ3WayTrimAdjustment};

template <size_t N>
void Append(const Keyword (&family)[N], Strings& keys)
{
    keys.insert(keys.end(), std::begin(family), std::end(family));
}

/// These families work only as a whole: the array ends empty when the model lacks any keyword in it.
template <size_t N>
void AppendWhole(const QZControlInfo& model, const Keyword (&family)[N], wxArrayString& keys)
{
    for (const Keyword keyword : family)
        keys.push_back(keyword);
    const bool complete = std::all_of(keys.begin(), keys.end(), [&model](const wxString& keyword) {
        return model.FindQZControlFromKeyword(keyword) != nullptr;
    });
    if (!complete) keys.clear();
}

/// Crease positions are decimals and follow the unit control beside them.
bool IsCreasePosition(const QZControl* control)
{
    return control && !control->m_hidden && control->m_uiType == UI_FLOAT_RANGE;
}

/// The controls of the crease box; empty without a visible unit control.
Strings GetActiveCreaseBox(const QZControlInfo& model)
{
    Strings keys;
    model.GetSubGroupControls(Key::FPFinishing, Key::FPCrease, keys);
    for (const String& key : keys) {
        if (key.CompareNoCase(Key::QZCreaseUnit) != 0) continue;
        const QZControl* control = model.FindQZControlFromKeyword(key);
        if (control && !control->m_hidden) return keys;
    }
    return {};
}
}  // namespace

// ---------------------------------------------------------------------- By group and sub-group

bool QZControlInfo::ControlHasSubGroup(const String& keyword, const String& subGroup) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    return control && control->m_subGroup == subGroup;
}

bool QZControlInfo::IsImageShiftKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPImageShift);
}

bool QZControlInfo::IsClearCoatKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPClearCoat);
}

bool QZControlInfo::IsSquareFoldTrimKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPTrim);
}

bool QZControlInfo::IsEnhanceImageKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPEnhanceImage);
}

bool QZControlInfo::IsMailMakingKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPMailMaking);
}

bool QZControlInfo::IsAutoAjustmentKey(const String& keyword) const
{
    return ControlHasSubGroup(keyword, Key::FPColorGradation);
}

bool QZControlInfo::IsBalanceControls(const String& keyword) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    return control && control->m_group == Key::FPGorvel;
}

bool QZControlInfo::IsBannerPageSubGroup(const String& subGroup) const
{
    Strings keys;
    return subGroup == Key::FPCoverPage && GetSubGroupControls(Key::FPFinishing, subGroup, keys) == kOk &&
           Has(keys, Key::QZBannerPage);
}

// ---------------------------------------------------------------------- Image shift

void QZControlInfo::GetImageShiftKeys(Strings& keys) const
{
    m_registry->GetImageShiftKeys(keys);
}

void QZControlInfo::GetImageShiftSizeKeys(Strings& keys) const
{
    GetImageShiftKeys(keys);
    const auto isNoValue = [this](const String& keyword) {
        const QZControl* control = FindQZControlFromKeyword(keyword);
        return !control || control->GetSettingType() != SETTING_VALUE;
    };
    EraseIf(keys, isNoValue);
}

bool QZControlInfo::IsImageShiftSizeKey(const String& keyword) const
{
    return std::find(std::begin(kImageShiftSizes), std::end(kImageShiftSizes), keyword) !=
           std::end(kImageShiftSizes);
}

String QZControlInfo::GetImageShiftSiblingKey(const String& keyword) const
{
    constexpr std::pair<Keyword, Keyword> kSiblings[] = {
        {Key::QZImageFrontX, Key::QZImageBackX},
        {Key::QZImageBackX, Key::QZImageFrontX},
        {Key::QZImageFrontY, Key::QZImageBackY},
        {Key::QZImageBackY, Key::QZImageFrontY},
    };
    for (const auto& [key, sibling] : kSiblings)
        if (keyword == key) return sibling;
    return {};
}

String QZControlInfo::GetImageShiftUnitKey() const
{
    return FindQZControlFromKeyword(Key::QZImageUnit) ? Key::QZImageUnit : L"";
}

bool QZControlInfo::IsImageShiftUnitKey(const String& keyword) const
{
    return keyword == GetImageShiftUnitKey();
}

String QZControlInfo::GetImageShiftDefaultUnit() const
{
    const String pageUnit = GetCustomPageSizeDefaultUnit();
    const String keyword = GetImageShiftUnitKey();
    if (keyword.empty()) return {};

    String option = L"MM";
    if (pageUnit.Contains(L"Inch"))
        option = L"Inches";
    else if (pageUnit.Contains(L"Point"))
        option = L"Points";
    const QZOptionControl* control = FindOptionControl(keyword);
    if (control && control->GetOptionByOptionKeyword(option)) return option;
    GetControlDefaultSetting(keyword, option);
    return option;
}

// ---------------------------------------------------------------------- Creases

bool QZControlInfo::IsCreaseUnitKey(const String& keyword) const
{
    if (keyword == Key::QZCreaseUnit) return true;
    return ControlHasSubGroup(keyword, Key::FPCrease) && !GetActiveCreaseBox(*this).empty() &&
           IsCreasePosition(FindQZControlFromKeyword(keyword));
}

void QZControlInfo::GetCreaseUnitKeys(Strings& keys) const
{
    for (const String& keyword : GetActiveCreaseBox(*this))
        if (IsCreasePosition(FindQZControlFromKeyword(keyword))) keys.push_back(keyword);
}

// ---------------------------------------------------------------------- Single keywords

bool QZControlInfo::IsPageRangeControl(const String& keyword) const
{
    return keyword == GetPageRangeKey();
}

bool QZControlInfo::IsScaleToFitKey(const String& keyword) const
{
    return !keyword.empty() && keyword == GetScaleToFitKey();
}

bool QZControlInfo::IsEnhanceImageRangeValueKey(const String& keyword) const
{
    return keyword == Key::QZImageWise_RangeValue;
}

String QZControlInfo::GetAPPEKey() const
{
    return FindQZControlFromKeyword(Key::QZUseAPPE) ? Key::QZUseAPPE : L"";
}

bool QZControlInfo::GetValidDuplexOptionKey(String& key) const
{
    const QZOptionControl* control = FindOptionControl(Key::QZDuplex);
    return control && control->GetOptionByIndex(1, key) == kOk;
}

bool QZControlInfo::IsJobVDPRangeDefined(String& range, int job) const
{
    range.clear();
    KeyValue setting(Key::QZOutPrintRange);
    if (GetJobControlSetting(job, setting) != kOk) return false;
    if (setting.value.empty() || IsUnknownSetting(setting.value)) {
        KeyValue input(Key::QZInpPrintRange);
        if (GetJobControlSetting(job, input) == kOk) setting = input;
    }
    range = setting.value;
    return !range.empty() && !IsUnknownSetting(range);
}

// ---------------------------------------------------------------------- Lists

void QZControlInfo::GetUserAuthenticationKeys(Strings& keys) const
{
    m_registry->GetUserAuthenticationKeys(keys);
}

void QZControlInfo::GetAccountingPopupKeys(Strings& keys) const
{
    m_registry->GetAccountingPopupKeys(keys);
}

void QZControlInfo::GetClearCoatKeys(Strings& keys) const
{
    m_registry->GetClearCoatKeys(keys);
}

void QZControlInfo::GetVDPRangeKeys(Strings& keys) const
{
    Append(kVdpRange, keys);
}

void QZControlInfo::GetCDIPageRangeKeys(Strings& keys) const
{
    Append(kClearInkRange, keys);
}

void QZControlInfo::GetPadPrintKeys(Strings& keys) const
{
    Append(kPads, keys);
}

void QZControlInfo::GetOffsetKeys(Strings& keys) const
{
    Append(kOffset, keys);
}

void QZControlInfo::GetSlipSheetKeys(Strings& keys) const
{
    Append(kSlipSheet, keys);
}

void QZControlInfo::GetCoverPageKeys(Strings& keys) const
{
    Append(kCoverPage, keys);
}

void QZControlInfo::GetBannerPageKeys(Strings& keys) const
{
    Append(kBannerPage, keys);
}

void QZControlInfo::GetSquareFoldTrimKeys(wxArrayString& keys) const
{
    AppendWhole(*this, kSquareFoldTrim, keys);
}

void QZControlInfo::Get3WayTrimKeys(wxArrayString& keys) const
{
    AppendWhole(*this, k3WayTrim, keys);
}
