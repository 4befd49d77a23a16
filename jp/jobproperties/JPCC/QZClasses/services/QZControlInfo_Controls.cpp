/*
 * Gives access by keyword to the settings, states and options of single controls. Most methods
 * look the control up, as any control, as a setting control or as an option control, and then
 * forward to it or touch one of its fields. A failed lookup gives kFailed in methods that return a
 * result code, and a neutral value such as false, 0 or an empty string in most of the others.
 * Output parameters stay untouched when the lookup fails, so callers have to check the result
 * before they use them. A few methods go beyond the control itself, to the selected jobs, the
 * printer of a job or the custom size record.
 */
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <cwchar>

namespace
{
/// A length in a unit keeps this many decimal places of a point.
constexpr int kUnitPrecision = 3;

// Reads whichever bool the member pointer names, so one null check serves all the flag getters.
// Control is deduced from both arguments, so the pointer has to be of the very class that declares
// the flag; a flag inherited from a base would not compile here.
template <typename Control>
int GetState(const Control* control, bool Control::*state, bool& value)
{
    if (!control) return kFailed;
    value = control->*state;
    return kOk;
}

// Writes the flag and nothing else. A state that also has to reach the jobs needs further steps in
// the caller, as in SetControlEnabled.
template <typename Control>
int SetState(Control* control, bool Control::*state, bool value)
{
    if (!control) return kFailed;
    control->*state = value;
    return kOk;
}

// The static_cast is valid only because the setting type is tested first. A missing control and
// one of another type both give nullptr, so callers need a single check.
QZValueControl* AsValueControl(QZControl* control)
{
    const bool isValue = control && control->GetSettingType() == SETTING_VALUE;
    return isValue ? static_cast<QZValueControl*>(control) : nullptr;
}
}  // namespace

// ---------------------------------------------------------------------- Settings

String QZControlInfo::GetSetting(const String& keyword, int job) const
{
    // The result codes of both lookups are dropped. When nothing is found the caller gets the
    // value that a KeyValue built from the keyword alone starts with, and can't tell this from a
    // real setting.
    KeyValue setting(keyword);
    // kSelectedJobs asks the control itself, which stands for the selection; any other number asks
    // for the setting of that one job.
    if (job == kSelectedJobs)
        GetControlCurrentSetting(keyword, setting.value);
    else
        GetJobControlSetting(job, setting);
    return setting.value;
}

int QZControlInfo::GetControlCurrentSetting(const String& keyword, String& value) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetCurrentOption(value) : kFailed;
}

int QZControlInfo::SetControlCurrentSetting(const String& keyword, const String& value)
{
    QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->SetCurrentOption(value) : kFailed;
}

int QZControlInfo::SetControlSetting(const String& keyword, const String& value)
{
    QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->SetSetting(value) : kFailed;
}

int QZControlInfo::GetControlDefaultSetting(const String& keyword, String& value) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetDefaultSetting(value) : kFailed;
}

int QZControlInfo::SetControlDefaultSetting(const String& keyword, const String& value)
{
    QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->SetDefaultSetting(value) : kFailed;
}

int QZControlInfo::GetControlPPDDefault(const String& keyword, String& value) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetPPDDefaultKey(value) : kFailed;
}

int QZControlInfo::IsControlValidValue(const KeyValue& setting) const
{
    const QZSettingControl* control = FindSettingControl(setting.key);
    return control ? control->IsValidValue(setting.value) : kFailed;
}

int QZControlInfo::ControlSettingHasBeenChanged(const String& keyword, int job, bool& changed) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->HasBeenChanged(job, changed) : kFailed;
}

int QZControlInfo::AddContorolUpdateKeyValue(const String& keyword, const KeyValue& pair)
{
    QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->AddUpdateKeyValue(pair.key, pair.value) : kFailed;
}

// Replaces what the caller's list held with a copy of the control's pairs, so later calls of
// AddContorolUpdateKeyValue don't show up in it.
int QZControlInfo::GetControlUpdateKeyValues(const String& keyword, KeyValues& pairs) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    if (!control) return kFailed;
    pairs = control->m_updatePairs;
    return kOk;
}

// The pair is no setting here: its key holds the first bound as text and its value the second.
// Only value controls have a range, so any other type gives kFailed.
int QZControlInfo::SetControlRange(const String& keyword, const KeyValue& range)
{
    QZValueControl* control = AsValueControl(FindQZControlFromKeyword(keyword));
    if (!control) return kFailed;
    control->SetRangeOfJobs(LeadingNumber(range.key), LeadingNumber(range.value));
    return kOk;
}

int QZControlInfo::SetMaxNumCopies(long maximum)
{
    QZValueControl* control = AsValueControl(FindQZControlFromKeyword(Key::NumCopies));
    if (!control) return kFailed;
    // The present minimum is passed back in, so that only the upper bound moves.
    control->SetRange(control->m_minimum, maximum);
    return kOk;
}

// Returns a length and no result code: 0 stands both for an unknown keyword and for a control that
// is no note. The type test is what makes the cast to QZNoteControl valid.
int QZControlInfo::GetTextControlMaxLength(const String& keyword) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    const bool isNote = control && control->GetSettingType() == SETTING_NOTE;
    return isNote ? static_cast<const QZNoteControl*>(control)->m_maxLength : 0;
}

// ---------------------------------------------------------------------- States

int QZControlInfo::GetControlEnabled(const String& keyword, bool& enabled) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    if (!control) return kFailed;
    // Asks Enabled() instead of reading m_enabled through GetState, so whatever else that method
    // takes into account is kept.
    enabled = control->Enabled();
    return kOk;
}

// Sets the control first and then repeats the state for each selected job, so that both agree.
// With an unknown keyword it returns before a job is touched. The results for the single jobs
// don't affect the return value.
int QZControlInfo::SetControlEnabled(const String& keyword, bool enabled)
{
    if (SetState(FindQZControlFromKeyword(keyword), &QZControl::m_enabled, enabled) != kOk) return kFailed;
    std::vector<int> jobs;
    GetJobSelected(jobs);
    for (const int job : jobs)
        SetJobControlEnabled(job, keyword, enabled);
    return kOk;
}

// A keyword without a control counts as hidden, so callers need no separate test for whether it
// exists. IsControlInternal answers the other way and says false for it.
bool QZControlInfo::IsControlHidden(const String& keyword) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    return !control || control->m_hidden;
}

int QZControlInfo::SetControlHidden(const String& keyword, bool hidden)
{
    return SetState(FindQZControlFromKeyword(keyword), &QZControl::m_hidden, hidden);
}

bool QZControlInfo::IsControlInternal(const String& keyword) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    return control && control->m_internal;
}

void QZControlInfo::InitInstallableOptionControl(const String& keyword, bool enabled)
{
    QZControl* control = FindQZControlFromKeyword(keyword);
    if (!control) return;
    // The present state and its default get the same value, so the control starts out at its
    // default.
    control->m_enabled = control->m_defaultEnabled = enabled;
    control->m_internal = control->m_hidden = true;
    // SetControlReset can change this flag later; the hidden state itself is changed by
    // SetControlHidden.
    control->m_resetClearsHidden = false;
}

int QZControlInfo::SetControlReset(const String& keyword, bool clearsHidden)
{
    return SetState(FindQZControlFromKeyword(keyword), &QZControl::m_resetClearsHidden, clearsHidden);
}

int QZControlInfo::GetControlLocked(const String& keyword, bool& locked) const
{
    return GetState(FindSettingControl(keyword), &QZSettingControl::m_locked, locked);
}

int QZControlInfo::SetControlLocked(const String& keyword, bool locked)
{
    return SetState(FindSettingControl(keyword), &QZSettingControl::m_locked, locked);
}

int QZControlInfo::GetControlDefaultLocked(const String& keyword, bool& locked) const
{
    return GetState(FindSettingControl(keyword), &QZSettingControl::m_defaultLocked, locked);
}

int QZControlInfo::SetControlDefaultLocked(const String& keyword, bool locked)
{
    return SetState(FindSettingControl(keyword), &QZSettingControl::m_defaultLocked, locked);
}

// m_shown is a flag of its own beside m_hidden. SetControlShowHide and SetControlHidden each write
// just one of them, so one can't be derived from the other.
int QZControlInfo::GetControlShowHide(const String& keyword, bool& shown) const
{
    return GetState(FindSettingControl(keyword), &QZSettingControl::m_shown, shown);
}

int QZControlInfo::SetControlShowHide(const String& keyword, bool shown)
{
    return SetState(FindSettingControl(keyword), &QZSettingControl::m_shown, shown);
}

int QZControlInfo::GetControlDefaultShown(const String& keyword, bool& shown) const
{
    return GetState(FindSettingControl(keyword), &QZSettingControl::m_defaultShown, shown);
}

int QZControlInfo::SetControlDefaultShown(const String& keyword, bool shown)
{
    return SetState(FindSettingControl(keyword), &QZSettingControl::m_defaultShown, shown);
}

// Returns the type itself, with UI_NONE for an unknown keyword, and no result code.
int QZControlInfo::GetControlUIType(const String& keyword) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    return control ? control->m_uiType : UI_NONE;
}

// Reads both values with one lookup. On false neither hidden nor type has been written.
bool QZControlInfo::GetControlUIInfo(const String& keyword, bool& hidden, int& type) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    if (!control) return false;
    hidden = control->m_hidden;
    type = control->m_uiType;
    return true;
}

int QZControlInfo::SetControlUIType(const String& keyword, CTRL_UITYPE type, const String& unit)
{
    QZControl* control = FindQZControlFromKeyword(keyword);
    if (!control) return kFailed;
    control->m_uiType = type;

    QZValueControl* value = AsValueControl(control);
    // The type is already set at this point. Without a unit, or on a control that holds no value,
    // there is nothing to convert, and that still counts as success.
    if (type != UI_UNIT_RANGE || unit.empty() || !value) return kOk;
    // Read before SetPrecision, because m_jobPrecision has to receive the precision the control
    // had until now and not the raised one.
    const int precision = value->m_precision;
    // Raised before the conversion, so that converted lengths have room for their decimals: 1 mm
    // is about 2.835 points, which would be 3 with no decimals.
    value->SetPrecision(kUnitPrecision);
    value->ConvertUnits(unit, L"Point");
    value->m_jobPrecision = precision;
    return kOk;
}

int QZControlInfo::SetControlName(const String& keyword, const String& name)
{
    QZControl* control = FindQZControlFromKeyword(keyword);
    if (!control) return kFailed;
    control->m_name = name;
    return kOk;
}

bool QZControlInfo::ControlHasFlag(const String& keyword, const String& flag) const
{
    const QZControl* control = FindQZControlFromKeyword(keyword);
    return control && control->HasFlags(flag);
}

String QZControlInfo::GetControlFlags(const String& keyword) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->m_flags : String();
}

void QZControlInfo::GetControlsWithPPDFlag(Strings& out, const String& flag) const
{
    m_registry->GetControlsWithPPDFlag(out, flag);
}

// ---------------------------------------------------------------------- Options

int QZControlInfo::GetControlOptionCount(const String& keyword, int& count) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->GetOptionCount(count) : kFailed;
}

int QZControlInfo::GetControlOptionByIndex(const String& keyword, int index, String& key) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->GetOptionByIndex(index, key) : kFailed;
}

int QZControlInfo::GetControlOptionName(const String& keyword, const String& key, String& name) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetOptionName(key, name) : kFailed;
}

// Looks in up to four places and stops at the first that knows the key: the custom size record,
// the job's own printer, the options of this model, and the lists for all inks. The key is in the
// terms of this model, so it is translated before another printer is asked.
int QZControlInfo::GetControlOptionNameFromKey(const String& keyword, const String& key, String& name,
                                               int job) const
{
    // The answer of the custom size record is final, even when it is a failure.
    if (m_customPageSize && keyword == Key::CustomPageSize)
        return m_customPageSize->GetControlOptionNameFromKey(key, name, job);
    // The printer of the job may have a name of its own for it.
    if (const QZControlInfo& printer = job < 0 ? *this : m_multiJobInfo->GetPrinter(job);
        &printer != this &&
        printer.GetControlOptionName(keyword, Translate({keyword, key}, *this, printer), name) >= 0)
        return kOk;
    // Reached for a negative job, for a job whose printer is this model, and when the other
    // printer had no name for the key. Results of 0 or more count as found.
    const int result = GetControlOptionName(keyword, key, name);
    if (result >= 0 || job < 0) return result;

    // Offered is what suits the inks of the selected jobs, and this one may have others.
    KeyValues ofAllInks;
    // For keywords other than these two the list stays empty, so the search below finds nothing
    // and the first result is returned.
    if (keyword == Key::QZOutProfile) GetAllOutputProfiles(ofAllInks);
    if (keyword == Key::QZCurveAdjust)
        for (const auto& [inks, presets] : m_curvePresets)
            ofAllInks.insert(ofAllInks.end(), presets.begin(), presets.end());
    if (const int found = StrUtl::FindKey(ofAllInks, key, false); found >= 0) {
        name = ofAllInks[found].value;
        return kOk;
    }
    return result;
}

// The job matters only to the custom size record, and duplicate only to the control's own options.
// CustomPrintSize goes to the record here too, unlike in GetControlOptionNameFromKey.
int QZControlInfo::GetControlOptionKeyFromName(const String& keyword, const String& name, String& key,
                                               int job, int duplicate) const
{
    if (m_customPageSize && (keyword == Key::CustomPageSize || keyword == Key::CustomPrintSize))
        return m_customPageSize->GetControlOptionKeyFromName(name, key, job);
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetOptionKey(name, key, duplicate) : kFailed;
}

int QZControlInfo::GetControlOptionNames(const String& keyword, Strings& names) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->GetOptionNames(names) : kFailed;
}

int QZControlInfo::GetControlInstalledOptionKeys(const String& keyword, Strings& keys) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->GetOptionInstalledKeys(keys) : kFailed;
}

int QZControlInfo::SetControlOptionName(const String& keyword, const String& key, const String& name)
{
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->SetOptionName(key, name) : kFailed;
}

int QZControlInfo::GetControlOptionEnabled(const String& keyword, const String& key, bool& enabled) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->GetOptionEnabled(key, enabled) : kFailed;
}

int QZControlInfo::SetControlOptionEnabled(const String& keyword, const String& key, bool enabled)
{
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->SetOptionEnabled(key, enabled) : kFailed;
}

// The pair names one option: its key is the keyword of the control and its value the key of the
// option.
int QZControlInfo::SetControlOptionAvailableBits(const KeyValue& option, int bits)
{
    QZOptionControl* control = FindOptionControl(option.key);
    return control ? control->SetOptionAvailableBits(option.value, bits) : kFailed;
}

// Drops the first character, which is expected to be the star of the keyword, and adds the suffix:
// "*PageSize" becomes "PageSizeDEF". A keyword without the star would lose a letter.
String QZControlInfo::GetPrinterDefaultOption(const String& keyword) const
{
    return keyword.substr(1) + L"DEF";
}

int QZControlInfo::EnableControlPrinterDefault(const String& keyword, bool enabled)
{
    return SetControlOptionEnabled(keyword, GetPrinterDefaultOption(keyword), enabled);
}

int QZControlInfo::AddPrinterDefault(const String& keyword, bool atFront)
{
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->AddPrinterDefault(atFront) : kFailed;
}

int QZControlInfo::CreateControlOptions(const String& keyword, const KeyValues& options, bool record)
{
    // Recording comes before the lookup, so the strings are added even if no control exists. The
    // keyword is added along with each option, and so not at all for an empty list.
    if (record) {
        for (const KeyValue& option : options) {
            AddLocStrings(KeyValue(keyword));
            AddLocStrings(option);
        }
    }
    QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->CreateOptions(options) : kFailed;
}

// Old options are deleted first, so the new list replaces them and isn't merged. Nothing is
// recorded, and a missing control is reported by CreateControlOptions.
int QZControlInfo::UpdateControlOptions(const String& keyword, const KeyValues& options)
{
    QZOptionControl* control = FindOptionControl(keyword);
    if (control) control->DeleteAllOptions();
    return CreateControlOptions(keyword, options, false);
}

// The index isn't stored on its own: it is the position of the current option in the
// Key::QZVVPreference control, so it follows each change of that control.
int QZControlInfo::GetPrinterIndex(int& index) const
{
    const QZOptionControl* control = FindOptionControl(Key::QZVVPreference);
    return control ? control->GetCurrentOptionIndex(index) : kFailed;
}

// kOk means only that the record exists; it doesn't tell whether there were mapped options for the
// keyword.
int QZControlInfo::GetMappedOptionKeys(const String& keyword, KeyValues& options) const
{
    if (!m_huevantExpertInfo) return kFailed;
    m_huevantExpertInfo->GetMappedOptionKeys(keyword, options);
    return kOk;
}
