/*
 * Translates a custom paper size between its text forms and the width, height and unit controls of
 * m_model, which hold the size itself; besides the keywords, the only state kept here is the
 * default unit. Text comes in through SetSetting, which splits it and reads each half as
 * hundredths, and goes out through GetSetting, with CUnitConvert changing the unit either way.
 * Sizes given by the user in another unit pass through ToPoints before they reach the controls.
 * Range checks and clamping ask the model for their bounds at each call.
 */
#include "QZCustomSizeInfo.h"

#include "CUnitConvert.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <algorithm>
#include <cwchar>
#include <cwctype>

namespace
{
struct Unit {
    const wchar_t* key;
    const wchar_t* name;
};
// The keys are both the options of the unit control and the unit names handed to CUnitConvert, so
// a key cannot be changed here alone.
constexpr Unit kUnits[] = {
    {L"Inch", Localizable(L"Inches")},
    {L"MM", Localizable(L"Millimeters")},
    {kPoint, Localizable(L"Points")},
};

/// "8.5" gives 850, "8.567" gives 856; any character separates the decimals.
long ReadHundredths(const String& text)
{
    constexpr long kLargest = 1000000000000;  // leaves room for every conversion
    const wchar_t* c = text.wc_str();
    while (std::iswspace(*c))
        ++c;

    long value = 0;
    // Clamping at each digit keeps a long run of digits from overflowing; the two decimals below
    // can still multiply the result by 100.
    for (; IsDigit(*c); ++c)
        value = std::min(value * 10 + (*c - L'0'), kLargest);
    // At the end of the text the pointer has to stay on the terminator, so that "8" reads as 800
    // and nothing behind it is touched.
    if (*c) ++c;
    for (int decimal = 0; decimal < 2; ++decimal) {
        // The shift happens even without a digit, so "8.5" goes 8, 85, 850. A third decimal is not
        // looked at, hence no rounding.
        value *= 10;
        if (IsDigit(*c)) value += *c++ - L'0';
    }
    return value;
}

// ReadHundredths cannot fail, it turns text without digits into 0, so GetDisplayString needs this
// stricter test.
bool HasTwoNumbers(const String& text)
{
    float first = 0;
    float second = 0;
    return std::swscanf(text.wc_str(), L"%f %f", &first, &second) == 2;
}
}  // namespace

QZCustomSizeInfo::QZCustomSizeInfo(CustomSizeKeys keys, QZControlInfo* model)
    : m_model(model), m_keys(std::move(keys))
{
    const QZControl* pageSize = m_model->FindQZControlFromKeyword(Key::PageSize);
    if (!pageSize) return;

    // The unit control must exist before InitControls runs, which skips keywords without a
    // control.
    CreateUnitControl(pageSize->m_group);
    const KeyValues letter = {{m_keys.unit, kPoint}, {m_keys.width, L"61200"}, {m_keys.height, L"79200"}};
    InitControls(letter);
    InitPPDDefaults(letter);
}

void QZCustomSizeInfo::CreateUnitControl(const String& group)
{
    QZControl* control = m_model->CreateControl(group, UI_PICK_ONE, String(), KeyValue(m_keys.unit), false);
    if (control) {
        control->m_hidden = true;
        control->m_internal = true;
        control->m_resetClearsHidden = false;
    }

    KeyValues options;
    for (const Unit& unit : kUnits)
        options.emplace_back(unit.key, unit.name);
    m_model->CreateControlOptions(m_keys.unit, options, true);

    m_model->AddLocStrings(KeyValue(m_keys.unit));
    for (const KeyValue& option : options)
        m_model->AddLocStrings(option);
}

void QZCustomSizeInfo::InitControls(const KeyValues& settings)
{
    for (const KeyValue& setting : settings) {
        QZSettingControl* control = m_model->FindSettingControl(setting.key);
        if (!control) continue;
        control->SetDefaultSetting(setting.value);
        // The default above is taken unchecked, but a value that the control rejects is replaced
        // by the unknown setting as the current one.
        const bool valid = control->IsValidValue(setting.value) >= 0;
        control->SetCurrentOption(valid ? setting.value : GetUnknownSetting());
    }
}

void QZCustomSizeInfo::InitPPDDefaults(const KeyValues& defaults)
{
    for (const KeyValue& value : defaults) {
        if (QZSettingControl* control = m_model->FindSettingControl(value.key))
            control->SetPPDDefault(value.value, String());
    }
}

void QZCustomSizeInfo::InitSettings(const String& setting)
{
    long width = 0;
    long height = 0;
    // From points to points only the form changes: "612.00 792.00" becomes "61200" and "79200" for
    // the controls. The unit control is not touched.
    if (!SetSetting(setting, width, height, kPoint, kPoint, L" ")) return;
    InitControls({{m_keys.width, StrFmt::GetTxt(width)}, {m_keys.height, StrFmt::GetTxt(height)}});
}

bool QZCustomSizeInfo::SetSetting(const String& text, long& width, long& height, const String& from,
                                  const String& to, const String& separator)
{
    String first;
    String second;
    if (!SplitSettings(text, first, second, separator)) return false;
    // Each half is read in its own unit first: "8.50" in inches is 850, which then becomes 61200
    // in points.
    width = CUnitConvert::ConvertUnits(ReadHundredths(first), from, to);
    height = CUnitConvert::ConvertUnits(ReadHundredths(second), from, to);
    return true;
}

String QZCustomSizeInfo::GetSetting(long width, long height, const String& from, const String& to,
                                    const String& separator)
{
    // 61200 from points to inches is 850, printed as "8.50". The decimal sign follows the C
    // locale, which does no harm on the way back because ReadHundredths accepts any character
    // there.
    const double first = CUnitConvert::ConvertUnits(width, from, to) / 100.0;
    const double second = CUnitConvert::ConvertUnits(height, from, to) / 100.0;
    return wxString::Format("%.02f%s%.02f", first, separator, second);
}

bool QZCustomSizeInfo::SplitSettings(const String& text, String& first, String& second,
                                     const String& separator)
{
    // Only the first character of the separator counts, at the first place where it occurs. With
    // "x", "8.50 x 11.00 Inches" gives "8.50 " and " 11.00 Inches", and ReadHundredths passes over
    // the blanks and the unit name.
    const size_t split = separator.empty() ? String::npos : text.find(separator[0]);
    if (split == String::npos) return false;
    // The copy matters when a caller passes one string both as the text and as an output: writing
    // the first half would otherwise change what the second is cut from.
    const String whole = text;
    first = whole.substr(0, split);
    second = whole.substr(split + 1);
    return true;
}

void QZCustomSizeInfo::GetPaperWidthRange(long* minimum, long* maximum) const
{
    // Falls back on the range of Key::QZCustomDocumentSizeWidth when the model has no control for
    // this record's own keyword.
    const bool own = m_model->FindQZControlFromKeyword(m_keys.width);
    GetControlRange(own ? m_keys.width : String(Key::QZCustomDocumentSizeWidth), minimum, maximum);
}

void QZCustomSizeInfo::GetPaperHeightRange(long* minimum, long* maximum) const
{
    const bool own = m_model->FindQZControlFromKeyword(m_keys.height);
    GetControlRange(own ? m_keys.height : String(Key::QZCustomDocumentSizeHeight), minimum, maximum);
}

void QZCustomSizeInfo::GetControlRange(const String& keyword, long* minimum, long* maximum) const
{
    KeyValue range;
    int increment = 1;
    // The pair carries the minimum as its key and the maximum as its value.
    if (m_model->GetControlRange(keyword, range, increment, nullptr) < 0) return;
    if (minimum) *minimum = LeadingNumber(range.key);
    if (maximum) *maximum = LeadingNumber(range.value);
}

bool QZCustomSizeInfo::IsValidSetting(const String& setting) const
{
    // A display text such as "8.50 x 11.00" has two blanks and is refused here, before any
    // parsing.
    if (std::count(setting.begin(), setting.end(), L' ') != 1) return false;
    VYXRANGE size;
    size.SetRange(setting);

    long minimum = 0;
    long maximum = 0;
    const auto fits = [&](uint64_t length) {
        return length >= static_cast<uint64_t>(minimum) && length <= static_cast<uint64_t>(maximum);
    };
    GetPaperWidthRange(&minimum, &maximum);
    if (!fits(size.minimum)) return false;
    // Without this reset the height would be measured against the range of the width whenever its
    // own cannot be read.
    minimum = maximum = 0;
    GetPaperHeightRange(&minimum, &maximum);
    return fits(size.maximum);
}

void QZCustomSizeInfo::SetDefaultUnit(const String& unit)
{
    // Set before the control is looked up, so that GetCurrentUnit has its fallback even without a
    // unit control.
    m_defaultUnit = unit;
    QZSettingControl* control = m_model->FindSettingControl(m_keys.unit);
    if (!control) return;
    control->SetDefaultSetting(unit);
    control->SetSetting(unit);
    control->SetPPDDefault(unit, String());
}

String QZCustomSizeInfo::GetCurrentUnit(int job) const
{
    const String unit = m_model->GetSetting(m_keys.unit, job);
    return unit.empty() || IsUnknownSetting(unit) ? m_defaultUnit : unit;
}

String QZCustomSizeInfo::GetDefaultSetting(int job) const
{
    const auto length = [&](const String& keyword) {
        KeyValue setting(keyword);
        if (job == kSelectedJobs)
            m_model->GetControlDefaultSetting(keyword, setting.value);
        else
            m_model->GetJobControlDefaultSetting(job, setting);
        return LeadingNumber(setting.value);
    };
    return GetSetting(length(m_keys.width), length(m_keys.height), kPoint, kPoint, L" ");
}

long QZCustomSizeInfo::GetSizeValue(const String& keyword, int job) const
{
    return LeadingNumber(m_model->GetSetting(keyword, job));
}

void QZCustomSizeInfo::SetSizeValue(const String& keyword, long value, int job)
{
    const KeyValue setting(keyword, StrFmt::GetTxt(value));
    if (job == kSelectedJobs)
        m_model->SetControlSetting(setting.key, setting.value);
    else
        m_model->SetJobControlSetting(job, setting);
}

String QZCustomSizeInfo::GetSizeString(const String& separator, const String& unit, int job) const
{
    // The fallback is the unit of the current settings, even when the job is a slot.
    return GetSetting(GetSizeValue(m_keys.width, job), GetSizeValue(m_keys.height, job), kPoint,
                      unit.empty() ? GetCurrentUnit(kSelectedJobs) : unit, separator);
}

void QZCustomSizeInfo::SetSizeString(const String& text, const String& unit, int job)
{
    long width = 0;
    long height = 0;
    // The lengths stay in the given unit here, because ToPoints compares them with what the
    // control would show in that unit.
    SetSetting(text, width, height, unit, unit, L" ");
    SetSizeValue(m_keys.width, ToPoints(width, unit, m_keys.width, job), job);
    SetSizeValue(m_keys.height, ToPoints(height, unit, m_keys.height, job), job);
}

long QZCustomSizeInfo::ToPoints(long length, const String& unit, const String& keyword, int job) const
{
    const long current = GetSizeValue(keyword, job);
    // A width of 59500 shows as 20990 in "MM", and converting that back would give 59499. Since
    // the shown value is unchanged, the 59500 is kept.
    if (CUnitConvert::ConvertUnits(current, kPoint, unit) == length) return current;
    return CUnitConvert::ConvertUnits(length, unit, kPoint);
}

bool QZCustomSizeInfo::HasBeenChanged(int job) const
{
    // The unit is left out, so choosing another unit for the same size does not count as a change.
    for (const String& keyword : {m_keys.width, m_keys.height}) {
        bool changed = false;
        m_model->ControlSettingHasBeenChanged(keyword, job, changed);
        if (changed) return true;
    }
    return false;
}

int QZCustomSizeInfo::RestoreJobSetting(int job)
{
    for (const String& keyword : {m_keys.width, m_keys.height}) {
        KeyValue setting(keyword);
        // A control whose default cannot be read keeps its setting, and the result is still kOk.
        if (m_model->GetJobControlDefaultSetting(job, setting) >= 0)
            m_model->SetJobControlSetting(job, setting);
    }
    return kOk;
}

void QZCustomSizeInfo::ConvertSettingFromUI(KeyValues& settings, int start) const
{
    if (start < 0 || start > static_cast<int>(settings.size())) return;

    int found = 0;
    const auto take = [&](const String& keyword) {
        // The three pairs may come in any order, and each one found is removed. Pairs before the
        // start stay, even under the same keyword.
        const auto pair = std::find_if(settings.begin() + start, settings.end(),
                                       [&](const KeyValue& setting) { return setting.key == keyword; });
        if (pair == settings.end()) return String();
        const String value = pair->value;
        settings.erase(pair);
        ++found;
        return value;
    };
    const String unit = take(m_keys.unit);
    const long width = LeadingNumber(take(m_keys.width));
    const long height = LeadingNumber(take(m_keys.height));
    // Only places from the start on were erased, so the start is still a valid position. If one
    // pair was missing, the setting becomes kNoCustomSize although the others are gone.
    settings.insert(settings.begin() + start,
                    KeyValue(Key::CustomPageSize, found == 3 ? GetSetting(width, height, unit, kPoint, L" ")
                                                             : String(kNoCustomSize)));
}

bool QZCustomSizeInfo::ConvertSettingToUI(const String& setting, KeyValues& out) const
{
    if (setting == kNoCustomSize || IsUnknownSetting(setting)) return false;

    long width = 0;
    long height = 0;
    // A text without a blank leaves both lengths at 0, and the clamping below lifts them to the
    // minimum.
    SetSetting(setting, width, height, kPoint, kPoint, L" ");

    long minimum = 0;
    long maximum = 0;
    GetPaperWidthRange(&minimum, &maximum);
    width = std::min(std::max(width, minimum), maximum);
    // Cleared so that the height is not clamped to the range of the width when its own cannot be
    // read.
    minimum = maximum = 0;
    GetPaperHeightRange(&minimum, &maximum);
    height = std::min(std::max(height, minimum), maximum);

    out.emplace_back(m_keys.unit, GetCurrentUnit(kSelectedJobs));
    out.emplace_back(m_keys.width, StrFmt::GetTxt(width));
    out.emplace_back(m_keys.height, StrFmt::GetTxt(height));
    return true;
}

int QZCustomSizeInfo::GetDisplayString(const String& setting, const String& unit, String& name) const
{
    // The number test uses swscanf, which expects the decimal sign of the locale.
    const String text = StrFmt::ConvertEngDecToLocaleDec(setting);
    long width = 0;
    long height = 0;
    if (!HasTwoNumbers(text) || !SetSetting(text, width, height, kPoint, unit, L" ")) return kFailed;

    String unitName;
    m_model->GetControlOptionNameFromKey(m_keys.unit, unit, unitName, kSelectedJobs);
    // The lengths are already in the wanted unit, so this only formats: "612.00 792.00" in inches
    // arrives as 850 and 1100 and leaves as "8.50 x 11.00" plus the unit name.
    name = GetSetting(width, height, unit, unit, L" x ") + L" " + unitName;
    return kOk;
}

int QZCustomSizeInfo::GetControlOptionNameFromKey(const String& setting, String& name, int /*job*/) const
{
    return GetDisplayString(setting, GetCurrentUnit(kSelectedJobs), name);
}

int QZCustomSizeInfo::GetControlOptionKeyFromName(const String& name, String& setting, int /*job*/) const
{
    // The last word is taken as the unit name, so a translated unit name must not contain a blank.
    const size_t blank = name.rfind(' ');
    if (blank == String::npos) return kFailed;
    String unit;
    if (m_model->GetControlOptionKeyFromName(m_keys.unit, name.substr(blank + 1), unit, kSelectedJobs, 0) < 0)
        return kFailed;

    long width = 0;
    long height = 0;
    // Read without conversion, so that a name made from the current size leads back to exactly
    // that size through ToPoints.
    if (!SetSetting(name, width, height, unit, unit, L"x")) return kFailed;
    setting = GetSetting(ToPoints(width, unit, m_keys.width, kSelectedJobs),
                         ToPoints(height, unit, m_keys.height, kSelectedJobs), kPoint, kPoint, L" ");
    return kOk;
}
