// The texts of tool tips, and the message about a number out of range.
#include "JPUIBase.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
/// Characters of a typed text in one line of a tip.
constexpr size_t kTipLineLength = 50;

String DisplayValue(const JPUISession& session, KeyValue setting, const KeyValues& settings)
{
    const QZControlInfo& model = session.GetModel();
    // Noted before the value is replaced, because the custom page size below still depends on it:
    // the size comes from the model for such a setting, otherwise from the same list of settings.
    const bool followsDocument = QZMMSetting::IsDocumentDefaultSetting(setting.value);
    if (followsDocument && setting.key != Key::PageSize)
        model.GetControlCurrentSetting(setting.key, setting.value);

    String text = setting.value;
    if (model.IsCustomPageSizeSetting(setting)) {
        const String size = followsDocument ? model.GetCustomPageSizeSetting(kSelectedJobs)
                                            : StrUtl::GetValue(settings, model.GetCustomPageSizeKey());
        model.GetCustomPageSizeDisplayString(setting, text, size, kSelectedJobs);
    } else if (session.GetMainUI().GetMixedMediaValueName(setting.key, setting.value, text) < 0 &&
               model.GetControlOptionNameFromKey(setting.key, setting.value, text, kSelectedJobs) < 0) {
        // Neither lookup found a name, so the raw value is shown, whatever they left in the text.
        text = setting.value;
    }
    return text;
}
}  // namespace

// False when the keyword has no display name; GetSettingsTips then leaves the setting out. Copies
// becomes "Copies: ", while a name that already ends in a colon gets just the blank.
bool JPUIBase::GetTipName(const String& key, String& name) const
{
    if (Session().KeyToDisplayString(key, name) < 0) return false;
    name += name.EndsWith(L":") ? wxString(L" ") : UILanguageManager::Localize(L": ");
    return true;
}

String JPUIBase::GetRangeTip(long min, long max)
{
    return wxString::Format(L"(%ld-%ld)", min, max);
}

void JPUIBase::GetSettingsTips(const KeyValues& settings, Strings& names, Strings& values) const
{
    for (const KeyValue& setting : settings) {
        String name;
        if (!GetTipName(setting.key, name)) continue;
        names.push_back(name);
        String text = DisplayValue(Session(), setting, settings);
        if (Session().GetControlUIType(setting.key) == ControlType::Note || setting.key == Key::Text) {
            // The quotes count towards the length: a text of 120 characters becomes 122 and is
            // shown in lines of 50, 50 and 22. Each extra line gets an empty name, so that names
            // and values stay paired by index.
            for (text = L'"' + text + L'"'; text.length() > kTipLineLength; text.erase(0, kTipLineLength)) {
                values.push_back(text.Left(kTipLineLength));
                names.emplace_back();
            }
        }
        values.push_back(text);
    }
}

void JPUIBase::DisplayRangeErrorMessage(const wxString& min, const wxString& max, bool isFraction)
{
    // Held in a variable so that it lasts until the call for the message has returned.
    const auto dialogOn = DialogOn();
    DisplayNumericErrorMessage(this, GetUIName(), min, max, isFraction);
}
