/*
 * Turns the key and stored value of a setting into the text a user reads. GetText for a job first
 * rules out settings that do not apply, then reads the value through GetValue and hands it to the
 * overload for any value, which relies on FindText. FindText tries the special cases in order and
 * asks the model for an option's name last. Nothing is kept between calls but a reference to the
 * session, which must outlive the object.
 */
#include "SettingTexts.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/ColorBlock.h"
#include "jp/jobproperties/jpmanager/rules/Inks.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/ranges/JPUIPageRange.h"

#include <cmath>

namespace
{
String FormatNumber(long value, int precision, int decimals)
{
    // The whole number holds its decimals: 12500 with precision 3 and two decimals reads 12.50.
    return wxString::Format("%.*f", decimals, static_cast<double>(value) / std::pow(10, precision));
}
}  // namespace

String SettingTexts::GetName(const String& key) const
{
    if (m_session.IsMixedMediaKey(key)) return UILanguageManager::Localize1(L"Mixed Media");
    String name;
    if (m_session.GetMainUI().GetControlUIName(key, name) < 0) m_session.KeyToDisplayString(key, name);
    // Replaces every colon, also one inside the name.
    name.Replace(L":", L"", true);
    return name;
}

std::optional<String> SettingTexts::GetValue(const String& key, int job) const
{
    const QZControlInfo& model = m_session.GetModel();
    KeyValue setting(key);
    const int result = job < 0 ? model.GetControlCurrentSetting(key, setting.value)
                               : model.GetJobControlSetting(job, setting);
    // No value differs from an empty one: the summary leaves out the row for the first and keeps
    // it for the second.
    if (result < 0) return std::nullopt;
    return setting.value;
}

String SettingTexts::GetText(const String& key, int job) const
{
    const QZControlInfo& model = m_session.GetModel();
    // Both tests need a real job, so the current settings skip them.
    if (job >= 0 && (!model.GetMultiJobInfo()->IsOffered(job, key) || Ink::IsOtherInJob(model, key, job)))
        return {};
    // A job's page range does not come from its stored value but from the text that the range
    // control makes of it.
    if (job < 0 || key != model.GetPageRangeKey())
        return GetText(key, GetValue(key, job).value_or(String()), job);
    String range;
    JPUIPageRange::GetJobPageRangeUISetting(m_session.m_sessionId, job, key, range);
    return range;
}

String SettingTexts::GetText(const String& key, const String& value, int job) const
{
    // A colour profile that the model cannot name is shown by its raw value; other unnamed values
    // give an empty text.
    return FindText(key, value, job).value_or(IsColorProfile(key) ? value : String());
}

std::optional<String> SettingTexts::FindText(const String& key, const String& value, int job) const
{
    const QZControlInfo& model = m_session.GetModel();
    String text;
    // An empty text, not nullopt: the value is possible, there is just nothing to show.
    if (IsUnknownSetting(value)) return text;
    // The model makes this control itself, and names no options.
    if (m_session.IsMixedMediaKey(key))
        return value == kTrue ? UILanguageManager::Localize(L"On") : UILanguageManager::Localize(L"Off");
    if (model.GetCustomPageSizeDisplayString({key, value}, text, L"*", job)) return text;
    // The windows of the newer booklet maker have names of their own for its types.
    if (key == Key::QZRIPBooklet && model.GetMultiJobInfo()->GetPrinter(job).m_iBMVersion >= kBookletMaker3) {
        // The qualifier is needed, as the member GetName hides the free function. A value that is
        // neither a known type nor false goes on to the general lookup.
        if (const auto type = BookletType::Find(value)) return ::GetName(*type);
        if (value == kFalse) return UILanguageManager::Localize1(L"None");
    }
    // A text to the model, but this one is a word.
    if (key == Key::QZWorkflowName && value == L"None") return UILanguageManager::Localize(L"None");

    // An empty value takes the default branch, so it is not formatted as a number or a date.
    switch (value.empty() ? ControlType::None : m_session.GetControlUIType(key)) {
        case ControlType::UnitSize:
        case ControlType::UnitRange:
            return GetLengthText(key, LeadingNumber(value), GetShownUnit(model, key, job));
        case ControlType::FloatSpin:
            // Precision serves twice, so all decimals held are shown: 150 with precision 2 reads
            // 1.50.
            return FormatNumber(LeadingNumber(value), GetPrecision(key), GetPrecision(key));
        case ControlType::DateTime:
            text = UIText::ConvertDateTimeToLocalFormat(value);
            if (!text.empty()) return text;
            // A date that cannot be converted still gets the lookup below.
            break;
        default:
            break;
    }
    if (model.GetControlOptionNameFromKey(key, value, text, job) < 0) return std::nullopt;
    // One asterisk for each character, so the length remains visible.
    return model.ControlHasFlag(key, L"Password") ? String(wxString('*', text.length())) : text;
}

// ---------------------------------------------------------------------- Lengths

int SettingTexts::GetPrecision(const String& key) const
{
    KeyValue range;
    int step = 0;
    int precision = 0;
    // Only the precision is wanted; range and step are there because the call fills them too.
    m_session.GetModel().GetControlRange(key, range, step, &precision);
    return precision;
}

String SettingTexts::GetLengthText(const String& key, long value, const String& unit) const
{
    const QZControlInfo& model = m_session.GetModel();
    // The conversion keeps the model's scale, so the precision still applies after it: 210000 with
    // precision 3 and one decimal reads 210.0, followed by the unit.
    return FormatNumber(CUnitConvert::ConvertUnits(value, GetModelUnit(model, key), unit), GetPrecision(key),
                        GetShownDecimals(model, key, unit)) +
           L" " + GetUnitName(unit);
}
