#include "ColorantTexts.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

namespace
{
struct Text {
    const wchar_t* key;
    const wchar_t* english;
};

constexpr Text kClearWhiteToner[] = {
    {L"QZColorantArea_Clear", Localizable(L"Clear toner mode:")},
    {L"QZColorantArea_NonWhiteArea_Clear",
     Localizable(L"Apply Clear toner to 'Clear' spot color(s) and selected objects:")},
    {L"QZColorantArea_None_Clear", Localizable(L"Use alternate color for 'Clear' spot color(s) if present")},
    {L"QZColorantArea_FullPrintArea_Clear", Localizable(L"Apply Clear toner to full page")},
    {L"QZColorantArea_DoNotApply_Clear", Localizable(L"Do not print Clear toner")},
    {L"QZColorantArea_White", Localizable(L"White toner mode:")},
    {L"QZColorantArea_NonWhiteArea_White", Localizable(L"Apply White toner to spot color(s)")},
    {L"QZColorantArea_None_White", Localizable(L"Use alternate color for 'White' spot color(s) if present")},
    {L"QZColorantArea_FullPrintArea_White", Localizable(L"Apply White toner to full page")},
    {L"QZColorantArea_DoNotApply_White", Localizable(L"Do not print White toner")},
};

constexpr Text kClearGoldSilverInk[] = {
    {L"QZColorantArea_Clear", Localizable(L"Clear Dry Ink Mode")},
    {L"QZColorantArea_NonWhiteArea_Clear",
     Localizable(L"Apply for 'Clear' spot color(s) and selected objects:")},
    {L"QZColorantArea_None_Clear", Localizable(L"Use alternate color for Clear Dry Ink (if present)")},
    {L"QZColorantArea_FullPrintArea_Clear", Localizable(L"Apply to full page")},
    {L"QZColorantArea_DoNotApply_Clear", Localizable(L"Do not print 'Clear' spot color(s)")},
    {L"QZColorantArea_Gold", Localizable(L"Gold Dry Ink Mode")},
    {L"QZColorantArea_NonWhiteArea_Gold",
     Localizable(L"Apply for 'Gold' spot color(s) and selected objects:")},
    {L"QZColorantArea_None_Gold", Localizable(L"Use alternate color for Gold Dry Ink (if present)")},
    {L"QZColorantArea_DoNotApply_Gold", Localizable(L"Do not print 'Gold' spot color(s)")},
    {L"QZColorantArea_Silver", Localizable(L"Silver Dry Ink Mode")},
    {L"QZColorantArea_NonWhiteArea_Silver",
     Localizable(L"Apply for 'Silver' spot color(s) and selected objects:")},
    {L"QZColorantArea_None_Silver", Localizable(L"Use alternate color for Silver Dry Ink (if present)")},
    {L"QZColorantArea_DoNotApply_Silver", Localizable(L"Do not print 'Silver' spot color(s)")},
    {L"QZColorant_LimitCoverage_Clear", Localizable(L"Clear Dry Ink limit")},
    {L"QZColorant_LimitCoverage_Gold", Localizable(L"Gold Dry Ink limit")},
    {L"QZColorant_LimitCoverage_Silver", Localizable(L"Silver Dry Ink limit")},
};

constexpr Text kClearWhiteColor[] = {
    {L"QZColorantArea_Clear", Localizable(L"Clear Specialty color mode")},
    {L"QZColorantArea_NonWhiteArea_Clear",
     Localizable(L"Apply Clear to 'Clear' spot color(s) and selected:")},
    {L"QZColorantArea_None_Clear", Localizable(L"Use alternate color for 'Clear' spot color(s) if present")},
    {L"QZColorantArea_FullPrintArea_Clear", Localizable(L"Apply Clear to full page")},
    {L"QZColorantArea_DoNotApply_Clear", Localizable(L"Do not print Clear")},
    {L"QZColorantArea_CMYKArea_Clear",
     Localizable(L"Apply Clear specialty color to all areas printed with CMYK")},
    {L"QZColorantArea_ReplaceCMYK_Clear", Localizable(L"Replace CMYK with Clear")},
    {L"QZColorantArea_White", Localizable(L"White Specialty color mode")},
    {L"QZColorantArea_NonWhiteArea_White",
     Localizable(L"Apply White to 'White' spot color(s) and selected:")},
    {L"QZColorantArea_None_White", Localizable(L"Use alternate color for 'White' spot color(s) if present")},
    {L"QZColorantArea_FullPrintArea_White", Localizable(L"Apply White to full page")},
    {L"QZColorantArea_DoNotApply_White", Localizable(L"Do not print White")},
    {L"QZColorantArea_CMYKArea_White",
     Localizable(L"Apply White specialty color to all areas printed with CMYK")},
    {L"QZColorantArea_ReplaceCMYK_White", Localizable(L"Replace CMYK with White")},
};

template <size_t N>
KeyValues Translate(const Text (&table)[N])
{
    KeyValues texts;
    for (const Text& text : table)
        texts.emplace_back(text.key, UILanguageManager::Localize(text.english));
    return texts;
}

void AppendTextsOfDescription(const QZControlInfo& model, KeyValues& texts)
{
    Strings options;
    model.GetControlOptionKeys(Key::QZColorantDispString, options);
    for (const String& option : options)
        model.GetControlOptionName(Key::QZColorantDispString, option,
                                   texts.emplace_back(L"QZColorantArea_" + option).value);
}
}  // namespace

KeyValues GetColorantTexts(const QZControlInfo& model)
{
    String version;
    model.GetCDIVersion(version);
    if (version == L"21") return Translate(kClearGoldSilverInk);
    if (version == L"22") return Translate(kClearWhiteColor);

    KeyValues texts = version == L"20" ? Translate(kClearWhiteToner) : KeyValues();
    AppendTextsOfDescription(model, texts);
    return texts;
}
