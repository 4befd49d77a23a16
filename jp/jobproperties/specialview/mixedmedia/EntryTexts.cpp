/*
 * Turns the keys and stored values of entries into localized words, and the codes of range errors
 * into messages. GetValue tests for special keys and values first and leaves the rest to the
 * general texts of the session, so the order of its tests decides which words win. Titles and
 * messages that name what is counted ask the session whether that is sheets or pages. Only a
 * reference to the session is held, so it must outlive the object.
 */
#include "EntryTexts.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/jobview/PageTexts.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"

namespace
{
// The position is the number that TabFontColorToUI gives, from 0 for black to 3 for blue, so the
// order must stay.
constexpr const wchar_t* kColors[] = {Localizable(L"Black"), Localizable(L"Red"), Localizable(L"Green"),
                                      Localizable(L"Blue")};

/// A job may also have a color that is none of these.
String GetColor(const String& value)
{
    // The cast makes a negative number huge, so that one comparison covers both ends: 2 is Green,
    // while 4 and -1 fall back to Black.
    const auto color = static_cast<size_t>(LeadingInt(QZMMSetting::TabFontColorToUI(value)));
    return UILanguageManager::Localize(kColors[color < std::size(kColors) ? color : 0]);
}
}  // namespace

String EntryTexts::GetDocumentSetting()
{
    return UILanguageManager::Localize(L"Document Setting");
}

String EntryTexts::GetDocumentSetting(enumMMSettingType kind) const
{
    return kind == MM_IMPOSED ? m_session.GetUnknownSettingName() : GetDocumentSetting();
}

String EntryTexts::GetValue(const String& key, const String& value) const
{
    // Its value is a switch and not a place, so it is dealt with ahead of the headers. Whatever
    // isn't "True", an empty value included, reads as Off.
    if (key == Attribute::SubsetFinishing)
        return value == L"True" ? UILanguageManager::Localize(L"On") : UILanguageManager::Localize(L"Off");
    if (QZMMSetting::IsSettingHeader(key)) return DescribePlace(m_session, value);
    // Comes before the lengths, which would otherwise try to read a number from the document's
    // default. A size name that is left to the document stays blank.
    if (QZMMSetting::IsDocumentDefaultSetting(value))
        return key == Key::QZSizeName ? String() : GetDocumentSetting();
    if (key == Key::QZSizeName && value == kCustomSizeName) return UILanguageManager::Localize(L"Custom");
    if (key == Key::Rotation || key == Key::Align) return UILanguageManager::Localize1(value);
    if (key == Key::Color) return GetColor(value);

    const SettingTexts texts(m_session);
    // The unit isn't taken from the value but is the one shown for this key in the selected jobs.
    if (key == Key::QZMMTabIndent || key == Key::QZMMTabImageX)
        return texts.GetLengthText(key, LeadingNumber(value),
                                   GetShownUnit(m_session.GetModel(), key, kSelectedJobs));
    // The raw value stands in where no text is found, and the comparison below takes that as the
    // sign to convert it. An option whose text equals its value goes the same way.
    String text = texts.FindText(key, value, kSelectedJobs).value_or(value);
    // A number that only entries carry has no control to write it.
    if (text == value) m_session.GetModel().ConvertSettingFromUI(key, text);
    return text;
}

bool EntryTexts::GetHeader(const String& key, String& name) const
{
    // Built anew on each call, because the title of the range depends on the session.
    const std::pair<const wchar_t*, const wchar_t*> names[] = {
        {L"Front", Localizable(L"Front Cover")},
        {L"Back", Localizable(L"Back Cover")},
        {L"PaperRange",
         m_session.IsImposeSheetUI() ? Localizable(L"Sheet Range") : Localizable(L"Page Range")},
        {Attribute::Chapters, Localizable(L"Chapters")},
        {Attribute::SubsetFinishing, Localizable(L"Define Each Chapter As A Separate Finishing Set")},
    };
    for (const auto& [header, text] : names) {
        if (key != header) continue;
        name = UILanguageManager::Localize1(text);
        return true;
    }
    // `name` keeps what it had.
    return false;
}

String EntryTexts::GetRangeError(ERR_RANGECODE code) const
{
    // Just the wrong number and the overlap name what is counted, so the other messages are the
    // same for sheets and pages.
    const bool sheets = m_session.IsImposeSheetUI();
    switch (code) {
        case ERR_RANGE_EMPTY:
        case ERR_RANGE_BADCHAR:
        case ERR_RANGE_SYNTAX:
            return UILanguageManager::Localize(L"Bad range");
        case ERR_RANGE_BADPAGE:
            return sheets ? UILanguageManager::Localize(L"Sheet Number")
                          : UILanguageManager::Localize(L"Page Number");
        case ERR_RANGE_OVERLAP:
            return sheets ? UILanguageManager::Localize(L"Sheet Defined Twice or More.")
                          : UILanguageManager::Localize(L"Page Defined Twice or More.");
        case ERR_RANGE_OVERLIMIT:
            return UILanguageManager::Localize(L"Over limit!");
        case ERR_RANGE_ORDER:
            return UILanguageManager::Localize(L"The print range is not valid.") + L" " +
                   UILanguageManager::Localize(
                       L"Enter print range separated by commas and in ascending "
                       L"order (e.g. 1, 4, 5-20).");
        // A code that no case names still gets a text, so the user never faces an empty message.
        default:
            return UILanguageManager::Localize(L"Undefined!");
    }
}
