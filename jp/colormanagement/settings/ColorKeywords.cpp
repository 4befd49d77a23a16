#include "ColorKeywords.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

namespace
{
/// By COLORCONTROLKEYS.
constexpr const wchar_t* kKeywords[] = {
    Key::QZRGBOverride,
    Key::QZColorRendDict,
    Key::QZSimulation,
    Key::QZSimSpeed,
    Key::QZRGBSep,
    Key::QZOutProfile,
    Key::QZPureBlack,
    Key::QZBlkOvpCtrl,
    Key::QZSpotColors,
    Key::QZKOnlyGrayRGB,
    Key::QZKOnlyGrayCMYK,
    nullptr,
    Key::QZUsePDFXOutputIntent,
    Key::QZCompOverprint,
    Key::QZSubstColors,
    Key::QZEmbeddedRGB,
    Key::QZEmbeddedCMYK,
    Key::QZPaperSim,
    Key::QZBlackPointCompCMYK,
};
static_assert(std::size(kKeywords) == CCK_INVALID);

constexpr const wchar_t* kOnOffPairs[][2] = {
    {L"True", L"False"}, {L"true", L"false"}, {L"Yes", L"No"},        {L"yes", L"no"},
    {L"ON", L"OFF"},     {L"On", L"Off"},     {L"SEPSIM", L"SEPOUT"},
};
}  // namespace

const wchar_t* GetColorKeyword(COLORCONTROLKEYS key)
{
    return key >= 0 && key < CCK_INVALID ? kKeywords[key] : nullptr;
}

COLORCONTROLKEYS GetColorKey(const String& keyword)
{
    for (int key = 0; key < CCK_INVALID; ++key)
        if (kKeywords[key] && keyword.CompareNoCase(kKeywords[key]) == 0) return COLORCONTROLKEYS(key);
    return CCK_INVALID;
}

OnOffKeys FindOnOffKeys(const Strings& options)
{
    for (const auto& [on, off] : kOnOffPairs)
        if (Has(options, on) && Has(options, off)) return {on, off};
    return {};
}
