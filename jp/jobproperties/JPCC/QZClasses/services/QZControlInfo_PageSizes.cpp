#include "PageSizeForms.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermarkInfo.h"

#include <algorithm>
#include <cstdlib>
#include <cwctype>

#include <wx/tokenzr.h>

namespace
{
/// The keywords of the paper: driver jobs may print on another size than that of the document.
const PageSizeForm& GetPaperForm(const QZControlInfo& model)
{
    const bool hasPrintSize =
        model.m_Scope == SCOPE_DRIVER && model.FindQZControlFromKeyword(Key::QZPrintSize);
    return hasPrintSize ? kPrintSize : kPageSize;
}

/// "612 792" or "612x792", in points. A name such as "Executive" is no size, though it has an "x".
bool Measure(const String& text, const String& unit, long& width, long& height)
{
    if (text.empty() || !std::iswdigit(text.ToStdWstring()[0])) return false;
    const wchar_t* separator = text.Contains(L"x") ? L"x" : L" ";
    return QZCustomSizeInfo::SetSetting(text, width, height, kPoint, unit, separator);
}

/// The pair that begins at that number; unreadable pairs leave the outputs alone.
bool MeasurePair(const wxArrayString& numbers, size_t first, const String& unit, long& x, long& y)
{
    return numbers.size() >= first + 2 && Measure(numbers[first] + L" " + numbers[first + 1], unit, x, y);
}

/// The third of the margins "left bottom right top", in hundredths of a point.
int GetRightMargin(const String& margins, long& width)
{
    const wxArrayString numbers = wxStringTokenize(margins);
    if (numbers.size() < 3) return kFailed;
    float margin = 0;
    StrFmt::GetNumber(numbers[2], margin);
    width = static_cast<long>(margin * 100);
    return kOk;
}
}  // namespace

// ---------------------------------------------------------------------- Keywords

String QZControlInfo::GetPaperSizeKey() const
{
    return GetPaperForm(*this).size;
}

String QZControlInfo::GetBookletMakerPaperSizeKey() const
{
    return GetPaperSizeKey();
}

String QZControlInfo::GetCustomPaperSizeKey() const
{
    return GetPaperForm(*this).customSize;
}

String QZControlInfo::GetCustomPageSizeKey() const
{
    return kPageSize.customSize;
}

String QZControlInfo::GetCustomPaperSizeOptionKey() const
{
    return GetPaperForm(*this).customOption;
}

String QZControlInfo::GetCustomPageSizeOptionKey() const
{
    return kPageSize.customOption;
}

bool QZControlInfo::IsCustomPageSizeKey(const String& keyword) const
{
    return keyword == kPageSize.customSize;
}

bool QZControlInfo::IsCustomPageSizeOptionKey(const String& key) const
{
    return key == kPageSize.customOption;
}

bool QZControlInfo::IsCustomPageSizeSetting(const KeyValue& setting) const
{
    if (setting.key == kPageSize.size) return setting.value == kPageSize.customOption;
    return m_Scope == SCOPE_DRIVER && setting.key == kPrintSize.size &&
           (setting.value == kPageSize.customOption || setting.value == kPrintSize.customOption);
}

bool QZControlInfo::IsCustomPrintSizeSetting(const KeyValue& setting) const
{
    return setting.key == kPrintSize.size && setting.value == kPrintSize.customOption;
}

const QZCustomSizeInfo* QZControlInfo::FindCustomSizeInfo(const KeyValue& setting) const
{
    if (!IsCustomPageSizeSetting(setting)) return nullptr;
    return setting.key == GetPaperSizeKey() ? m_customPageSize.get() : m_customDocumentSize.get();
}

void QZControlInfo::SetCustomSize(const KeyValue& setting, const String& size)
{
    const QZCustomSizeInfo* info = FindCustomSizeInfo(setting);
    if (!info || size.empty()) return;
    if (info == m_customPageSize.get())
        SetCustomPageSizeSetting(size);
    else
        SetCustomDocumentSizeSetting(size);
}

// ---------------------------------------------------------------------- Custom sizes

String QZControlInfo::GetCustomPageSizeSetting(int job) const
{
    return m_customPageSize ? m_customPageSize->GetSizeString(L" ", kPoint, job) : GetUnknownSetting();
}

void QZControlInfo::SetCustomPageSizeSetting(const String& size)
{
    if (m_customPageSize) m_customPageSize->SetSizeString(size, kPoint, kSelectedJobs);
}

void QZControlInfo::InitCustomPageSizeSetting(const String& size)
{
    if (m_customPageSize) m_customPageSize->InitSettings(size);
}

String QZControlInfo::GetCustomDocumentSizeSetting(int job) const
{
    return m_customDocumentSize ? m_customDocumentSize->GetSizeString(L" ", kPoint, job)
                                : GetUnknownSetting();
}

void QZControlInfo::SetCustomDocumentSizeSetting(const String& size)
{
    if (m_customDocumentSize) m_customDocumentSize->SetSizeString(size, kPoint, kSelectedJobs);
}

void QZControlInfo::InitCustomDocumentSizeSetting(const String& size)
{
    if (m_customDocumentSize) m_customDocumentSize->InitSettings(size);
}

String QZControlInfo::GetCustomPageSizeWidthKey() const
{
    return m_customPageSize ? m_customPageSize->GetWidthKey() : String();
}

String QZControlInfo::GetCustomPageSizeHeightKey() const
{
    return m_customPageSize ? m_customPageSize->GetHeightKey() : String();
}

String QZControlInfo::GetCustomPageSizeUnitKey() const
{
    return m_customPageSize ? m_customPageSize->GetUnitKey() : String();
}

String QZControlInfo::GetUnitKey() const
{
    return GetCustomPageSizeUnitKey();
}

String QZControlInfo::GetCustomDocumentSizeWidthKey() const
{
    return m_customDocumentSize ? m_customDocumentSize->GetWidthKey() : String();
}

String QZControlInfo::GetCustomDocumentSizeHeightKey() const
{
    return m_customDocumentSize ? m_customDocumentSize->GetHeightKey() : String();
}

String QZControlInfo::GetCustomDocumentSizeUnitKey() const
{
    return m_customDocumentSize ? m_customDocumentSize->GetUnitKey() : String();
}

bool QZControlInfo::GetCustomPageSizeDisplayString(const KeyValue& setting, String& display,
                                                   const String& value, int job) const
{
    if (!IsCustomPageSizeSetting(setting)) return false;
    const String size = value == L"*" ? GetCustomPageSizeSetting(job) : value;
    return GetControlOptionNameFromKey(Key::CustomPageSize, size, display, job) >= 0;
}

void QZControlInfo::SetCustomDocumentSizeOption(KeyValues& settings)
{
    if (!m_customPageSize || !m_customDocumentSize || GetPaperSizeKey() != kPrintSize.size) return;
    const String option = StrUtl::GetValue(settings, kPageSize.size);
    const bool isCustom = option == kPageSize.customOption || option.CompareNoCase(L"Custom") == 0 ||
                          option.CompareNoCase(L"CustomPageSize") == 0;
    if (!isCustom || !HasKey(settings, kPageSize.customSize)) return;

    const String size = StrUtl::GetValue(settings, kPageSize.customSize);
    StrUtl::DeleteSet(settings, kPageSize.size, false);
    StrUtl::DeleteSet(settings, kPageSize.customSize, false);
    KeyValues lengths;
    m_customDocumentSize->ConvertSettingToUI(size, lengths);
    for (const KeyValue& length : lengths)
        StrUtl::SetOrAppend(settings, length);

    String name;
    if (m_customPageSize->GetControlOptionNameFromKey(size, name, kSelectedJobs) < 0) return;
    CreateControlOptions(kPageSize.size, KeyValues(1, KeyValue(kPageSize.customOption, name)), false);
    SetControlSetting(kPageSize.size, kPageSize.customOption);
}

// ---------------------------------------------------------------------- Ranges

void QZControlInfo::GetPaperWidthRange(long* minimum, long* maximum) const
{
    if (m_customPageSize) m_customPageSize->GetPaperWidthRange(minimum, maximum);
}

void QZControlInfo::GetPaperHeightRange(long* minimum, long* maximum) const
{
    if (m_customPageSize) m_customPageSize->GetPaperHeightRange(minimum, maximum);
}

void QZControlInfo::GetDocumentWidthRange(long* minimum, long* maximum) const
{
    if (m_customDocumentSize) m_customDocumentSize->GetPaperWidthRange(minimum, maximum);
}

void QZControlInfo::GetDocumentHeightRange(long* minimum, long* maximum) const
{
    if (m_customDocumentSize) m_customDocumentSize->GetPaperHeightRange(minimum, maximum);
}

bool QZControlInfo::IsValidCustomSizeSetting(const String& size) const
{
    return m_customPageSize && m_customPageSize->IsValidSetting(size);
}

bool QZControlInfo::IsValidCustomDocumentSizeSetting(const String& size) const
{
    return m_customDocumentSize && m_customDocumentSize->IsValidSetting(size);
}

bool QZControlInfo::IsValidPaperSize(const String& size) const
{
    VYXRANGE paper;
    paper.SetRange(size);
    return m_szBodyWidth.Contains(paper.minimum) && m_szBodyHeight.Contains(paper.maximum);
}

void QZControlInfo::SetCustomSizeRange(const Strings& keywords, VYXRANGE& width, VYXRANGE& height)
{
    for (size_t i = 0; i < keywords.size(); ++i) {
        QZSettingControl* control = FindSettingControl(keywords[i]);
        if (!control || control->GetSettingType() != SETTING_VALUE) continue;
        auto* length = static_cast<QZValueControl*>(control);
        VYXRANGE& range = i == 0 ? width : height;
        const VYXRANGE former(length->m_minimum, length->m_maximum);
        length->SetRange(static_cast<long>(range.minimum), static_cast<long>(range.maximum));
        range = former;
    }
}

void QZControlInfo::SetCustomPrintSizeRange(VYXRANGE& width, VYXRANGE& height)
{
    SetCustomSizeRange({GetCustomPageSizeWidthKey(), GetCustomPageSizeHeightKey()}, width, height);
}

void QZControlInfo::SetCustomDocumentSizeRange(VYXRANGE& width, VYXRANGE& height)
{
    SetCustomSizeRange({GetCustomDocumentSizeWidthKey(), GetCustomDocumentSizeHeightKey()}, width, height);
}

void QZControlInfo::SetCustomPrintSizePresence(bool present)
{
    m_customPrintSizePresent = present;
}

bool QZControlInfo::IsDocumentSizeUIEnabled() const
{
    return GetSpecialOption(Key::QZShowDocumentSizeUI) == kTrue;
}

// ---------------------------------------------------------------------- Units

String QZControlInfo::GetCustomPageSizeDefaultUnit() const
{
    return m_customPageSize ? m_customPageSize->GetDefaultUnit() : String();
}

String QZControlInfo::GetDefaultUnit() const
{
    const String unit = GetCustomPageSizeDefaultUnit();
    return unit == kPoint ? String(L"Inch") : unit;
}

void QZControlInfo::SetDefaultUnit(const String& unit)
{
    if (m_customPageSize) m_customPageSize->SetDefaultUnit(unit);
    if (m_customDocumentSize) m_customDocumentSize->SetDefaultUnit(unit);
    if (m_watermarkInfo) m_watermarkInfo->SetFactor(unit == L"Inch" || unit == L"MM" ? 100 : 1);
}

// ---------------------------------------------------------------------- Measuring

int QZControlInfo::GetPaperSizeDimension(const String& size, long& width, long& height,
                                         const String& unit) const
{
    if (!m_customPageSize) return kFailed;
    String text;
    if (IsCustomPageSizeOptionKey(size)) text = GetCustomPageSizeSetting(kSelectedJobs);
    if (text.empty()) text = StrUtl::GetValue(m_szPaperDimensions, size);
    if (text.empty()) text = GetPaperDimensionFromSizeCatalog(size);
    if (text.empty()) text = size;
    return Measure(text, unit, width, height) ? kOk : kFailed;
}

int QZControlInfo::GetPaperSizeDimensionWithFeed(const String& size, long& width, long& height,
                                                 const String& unit) const
{
    if (GetPaperSizeDimension(size, width, height, unit) != kOk) return kFailed;
    if (IsPaperShortEdgeFeed(size) ? width < height : width > height) std::swap(width, height);
    return kOk;
}

bool QZControlInfo::IsPaperShortEdgeFeed(const String& key) const
{
    const int listed = StrUtl::FindKey(m_szShortEdgeFeed, key, false);
    if (listed >= 0) return m_szShortEdgeFeed[listed].value == L"1";
    return GetPaperFeedDirectionFromSizeCatalog(key).CompareNoCase(L"ShortEdge") == 0;
}

int QZControlInfo::GetPaperNameFromSize(long width, long height, String& key) const
{
    constexpr long kTolerance = 300;
    for (const KeyValue& paper : m_szPaperDimensions) {
        long paperWidth = 0;
        long paperHeight = 0;
        if (GetPaperSizeDimensionWithFeed(paper.key, paperWidth, paperHeight, kPoint) != kOk) continue;
        if (std::labs(width - paperWidth) >= kTolerance || std::labs(height - paperHeight) >= kTolerance)
            continue;
        key = paper.key;
        return kOk;
    }
    const QZSizeCatalogInfo* sizes = GetSizeCatalog();
    return sizes ? sizes->GetPaperNameFromSize(width, height, key) : kFailed;
}

// Areas are listed as "left bottom right top", in points. For a custom size only the right margin is known.

int QZControlInfo::GetImageableArea(const String& size, long& width, long& height, const String& unit) const
{
    width = height = 0;
    if (IsCustomPageSizeOptionKey(size)) return GetRightMargin(m_strHWMargin, width);
    const wxArrayString numbers = wxStringTokenize(StrUtl::GetValue(m_szImageableAreas, size));
    return m_customPageSize && MeasurePair(numbers, 2, unit, width, height) ? kOk : kFailed;
}

int QZControlInfo::GetImageableAreaEx(const String& size, long& llx, long& lly, long& urx, long& ury,
                                      const String& unit) const
{
    llx = lly = urx = ury = 0;
    if (IsCustomPageSizeOptionKey(size)) return GetRightMargin(m_strHWMargin, urx);
    const wxArrayString numbers = wxStringTokenize(StrUtl::GetValue(m_szImageableAreas, size));
    if (numbers.size() < 2 || !m_customPageSize) return kFailed;
    MeasurePair(numbers, 0, unit, llx, lly);
    MeasurePair(numbers, 2, unit, urx, ury);
    return kOk;
}
