/*
 * Moves whole lists of settings into and out of the model's controls and works on the lock and
 * visibility state of many controls at once. Writing a list switches off the constraints of its
 * keys, applies the entries one by one, checking them if asked, and then restores the constraints.
 * Reading goes the other way, leaving out internal and unknown values and adding the custom size
 * where a size needs one. Operations on the whole model take their keys from
 * GetModelSettingControls, so m_bBidi influences all of them.
 */
#include "PageSizeForms.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSizeCatalogInfo.h"

#include <algorithm>

namespace
{
/// The whole-model operations leave internal controls out.
template <typename Action>
void ForSettingControls(const QZControlInfo& model, Action action)
{
    // The model is const but hands out modifiable controls, which lets the same helper serve the
    // queries and the setters.
    Strings keys;
    model.GetModelSettingControls(keys);
    for (const String& key : keys) {
        QZSettingControl* control = model.FindSettingControl(key);
        if (!control->m_internal) action(*control);
    }
}

/// Lists for a printer with one kind of size may bring its lengths under either keyword.
String GetCustomSize(const KeyValues& settings, const String& sizeKey)
{
    // The form that matches sizeKey is tried first and the other one second. If a print size entry
    // comes with a custom size under the page keyword only, the second pass still finds it.
    const bool isPrintSize = sizeKey == kPrintSize.size;
    for (const PageSizeForm& form :
         {isPrintSize ? kPrintSize : kPageSize, isPrintSize ? kPageSize : kPrintSize}) {
        const String size = StrUtl::GetValue(settings, form.customSize);
        // kNoCustomSize is treated like a missing entry, so it does not stop the search in the
        // other form.
        if (!size.empty() && size != kNoCustomSize) return size;
    }
    return {};
}
}  // namespace

void QZControlInfo::GetModelSettingControls(Strings& keys) const
{
    GetSettingControls(keys, !m_bBidi);
}

// ---------------------------------------------------------------------- Lists into the controls

int QZControlInfo::SetControlsSettings(const KeyValues& settings, bool check, bool convert)
{
    // The entries are a whole: they must not block one another while they are applied one by one.
    Strings keys;
    // Each key must have one saved state. std::unique removes only neighbors, hence the sort: B,
    // A, B becomes A, B, B and then A, B. The settings themselves keep their order and duplicates,
    // so a later entry for a key is applied after an earlier one.
    StrUtl::GetStringArray(settings, keys, false);
    std::sort(keys.begin(), keys.end());
    keys.erase(std::unique(keys.begin(), keys.end()), keys.end());
    // The states carry no keys of their own, so the key list must stay unchanged until they are
    // restored.
    std::vector<bool> constraintStates;
    SetControlsConstraintEnabled(keys, constraintStates, false);

    int result = kOk;
    for (const KeyValue& setting : settings) {
        if (check && !JobsControlValueCanBeSet(setting)) {
            // A refused entry makes the result kFailed, but the rest of the list is still applied.
            // Returning here would skip the restoring of the constraints.
            result = kFailed;
            continue;
        }
        // The conversion works on a copy; the check above and the custom size lookup below see the
        // value as it was in the list.
        String value = setting.value;
        if (convert) ConvertSettingToUI(setting.key, value);
        SetControlSetting(setting.key, value);

        // Of hundreds of settings, one or two are sizes.
        if (FindCustomSizeInfo(setting)) SetCustomSize(setting, GetCustomSize(settings, setting.key));
    }

    RestoreControlsConstraintEnabled(keys, constraintStates);
    return result;
}

// Goes through the whole list instead of stopping at the first refusal, so that refused can name
// each key. A key refused twice, or already in refused, gets one entry, which holds the option's
// name instead of its value.
bool QZControlInfo::SettingsCanBeSet(const KeyValues& settings, KeyValues& refused) const
{
    bool allCanBeSet = true;
    for (const KeyValue& setting : settings) {
        if (JobsControlValueCanBeSet(setting)) continue;
        allCanBeSet = false;
        if (HasKey(refused, setting.key)) continue;
        String name;
        GetControlOptionNameFromKey(setting.key, setting.value, name, kSelectedJobs);
        refused.emplace_back(setting.key, name);
    }
    return allCanBeSet;
}

bool QZControlInfo::JobsControlValueCanBeSet(const KeyValue& setting) const
{
    if (setting.key == Key::CustomPageSize) return true;
    if (setting.key == Key::CustomPrintSize && m_Scope == SCOPE_DRIVER) return true;

    const QZOptionControl* control = FindOptionControl(setting.key);
    const QZOption* option = control ? control->GetOptionByOptionKeyword(setting.value) : nullptr;
    // A disabled option is refused even when m_checksValues is off; only the checks per job depend
    // on that flag. A key without an option control, or a value without an option, passes this
    // point.
    if (option && !option->m_enabled) return false;
    if (!m_checksValues) return true;

    // A control that is disabled for a job only takes what the job has already. One of another printer skips
    // what that one does not offer.
    return std::all_of(m_loadedJobs.begin(), m_loadedJobs.end(), [&](int job) {
        if (control && !control->IsOffered(job, setting.value)) return true;
        bool enabled = false;
        // The job's own state comes first and the model's state is the fallback. If neither fills
        // it in, the control counts as disabled.
        if (GetJobControlEnabled(job, setting.key, enabled) != kOk) GetControlEnabled(setting.key, enabled);
        if (enabled) return true;
        KeyValue present(setting.key);
        if (GetJobControlSetting(job, present) != kOk) GetControlCurrentSetting(setting.key, present.value);
        // Say the control is enabled for job 1 but disabled for job 2, which has A4: A4 can be
        // set, Letter cannot, since one refusing job is enough. With no loaded jobs the answer is
        // true.
        return present.value == setting.value;
    });
}

int QZControlInfo::SetControlsLocks(const Strings& keys, bool locked, bool alsoDefault)
{
    for (const String& key : keys) {
        SetControlLocked(key, locked);
        // The current state is always changed, the default only on request.
        if (alsoDefault) SetControlDefaultLocked(key, locked);
    }
    return kOk;
}

int QZControlInfo::SetControlsShowHide(const Strings& keys, bool shown, bool alsoDefault)
{
    for (const String& key : keys) {
        SetControlShowHide(key, shown);
        if (alsoDefault) SetControlDefaultShown(key, shown);
    }
    return kOk;
}

// ---------------------------------------------------------------------- Lists from the controls

int QZControlInfo::GetControlsSettings(const Strings& keys, KeyValues& settings) const
{
    // Results are appended, so entries already in settings stay. Keys that are internal, cannot be
    // read or have an unknown value are left out without an error.
    for (const String& key : keys) {
        KeyValue setting(key);
        if (IsControlInternal(key) || GetControlCurrentSetting(key, setting.value) != kOk) continue;
        if (IsUnknownSetting(setting.value)) continue;
        settings.push_back(setting);

        if (!IsCustomPageSizeSetting(setting)) continue;
        // A custom size name alone gives no lengths, so a second entry follows it directly. If the
        // paper size key is not PageSize, a custom print size supplies CustomPrintSize, and
        // otherwise the document size is stored under CustomPageSize.
        if (GetPaperSizeKey() == Key::PageSize)
            settings.emplace_back(Key::CustomPageSize, GetCustomPageSizeSetting(kSelectedJobs));
        else if (IsCustomPrintSizeSetting(setting))
            settings.emplace_back(Key::CustomPrintSize, GetCustomPageSizeSetting(kSelectedJobs));
        else
            settings.emplace_back(Key::CustomPageSize, GetCustomDocumentSizeSetting(kSelectedJobs));
    }
    return kOk;
}

int QZControlInfo::GetControlsCurrentSettings(KeyValues& settings) const
{
    Strings keys;
    GetModelSettingControls(keys);
    return GetControlsSettings(keys, settings);
}

// The caller supplies the keys; the values are filled in place.
int QZControlInfo::GetPPDDefaults(KeyValues& settings) const
{
    for (KeyValue& setting : settings)
        GetControlPPDDefault(setting.key, setting.value);
    return kOk;
}

bool QZControlInfo::IsValidPPDValues(const KeyValues& settings) const
{
    return std::all_of(settings.begin(), settings.end(), [this](const KeyValue& setting) {
        // These size keys are accepted whatever their value, without asking the control.
        if (setting.key == Key::QZUserPageSize || setting.key == Key::QZPrintSize ||
            setting.key == Key::CustomPageSize)
            return true;
        const QZSizeCatalogInfo* sizes = GetSizeCatalog();
        // With a size catalog, it decides on PageSize; without one, PageSize is checked like an
        // ordinary control, where a negative result means invalid.
        if (sizes && setting.key == Key::PageSize) return sizes->IsValidValue(setting.value);
        return IsControlValidValue(setting) >= 0;
    });
}

int QZControlInfo::GetLockedKeys(Strings& keys) const
{
    ForSettingControls(*this, [&](const QZSettingControl& control) {
        if (control.m_locked) keys.push_back(control.m_keyword);
    });
    return kOk;
}

int QZControlInfo::GetHiddenKeys(Strings& keys) const
{
    ForSettingControls(*this, [&](const QZSettingControl& control) {
        if (!control.m_shown) keys.push_back(control.m_keyword);
    });
    return kOk;
}

// ---------------------------------------------------------------------- All controls

int QZControlInfo::SetAllControlLocked(bool locked)
{
    // Writes the current state of the controls directly and leaves the locked defaults alone,
    // unlike SetControlsLocks with alsoDefault.
    ForSettingControls(*this, [=](QZSettingControl& control) { control.m_locked = locked; });
    return kOk;
}

int QZControlInfo::SetAllControlsShowHide(bool shown)
{
    ForSettingControls(*this, [=](QZSettingControl& control) { control.m_shown = shown; });
    return kOk;
}

bool QZControlInfo::IsAllControlsHidden() const
{
    bool hidden = true;
    // One shown control turns the answer to false for good. Internal controls do not count, and a
    // model without setting controls counts as hidden.
    ForSettingControls(*this, [&](const QZSettingControl& control) { hidden = hidden && !control.m_shown; });
    return hidden;
}
