// The state of a device: its messages, mailboxes, fonts, trays and toners.
#include "Answers.h"
#include "SupplyLevels.h"

namespace sdm
{
namespace
{
constexpr int kPercent = 100;
/// Far beyond any printer; a server's counts must not decide how long a window waits.
constexpr int kMostSupplies = 256;

Strings NumberTexts(int first, int last)
{
    Strings texts;
    for (int number = first; number <= last; ++number)
        texts.emplace_back(std::to_wstring(number));
    return texts;
}

/// Trays and toners are counted from 1 in the names of their attributes: "vidInput2Name".
String Numbered(const wchar_t* head, int number, const wchar_t* tail)
{
    return head + std::to_wstring(number) + tail;
}

void FillTray(const String& server, const DeviceAttributes& attributes, int number, SDMTrayInfo& tray)
{
    const auto name = [number](const wchar_t* tail) { return Numbered(L"vidInput", number, tail); };
    const auto fill = [&](const wchar_t* tail, const wchar_t* keyword, wchar_t*& key, wchar_t*& text,
                          const String& suffix = {}) {
        const String option = attributes.Text(name(tail));
        Store(option + suffix, &key);
        Store(GetTranslationString(server, keyword, option) + suffix, &text);
    };

    String orientation;
    if (attributes.GetAttributeSingleAsString(name(L"Orientation"), orientation) == SDM_OK)
        orientation.Prepend(L' ');
    fill(L"Name", L"InputSlot", tray.pszTrayKey, tray.pszTrayName);
    fill(L"MediaName", L"PageSize", tray.pszMediaKey, tray.pszMediaName, orientation);
    fill(L"MediaType", L"QZMediaType", tray.pszMediaTypeKey, tray.pszMediaTypeName);
    fill(L"MediaWeight", L"QZMediaWeight", tray.pszMediaWeightKey, tray.pszMediaWeightName);
    tray.nLevel =
        GetTrayLevel(attributes.Number(name(L"CurrentLevel")), attributes.Number(name(L"MaxCapacity")));
    tray.nCapacity = kPercent;
}

void FillSpecialtyToner(const String& server, int device, const String& colorant, SDMTonerInfo& toner)
{
    String name;
    if (Processor().GetSpecialtyTonerColor(server, device, name, colorant) == SDM_OK)
        StoreIfAny(name, &toner.pszSpecialtyName);

    Strings values;
    if (Processor().GetColorWithRBGValueFromServer(server, device, values, colorant) != SDM_OK) return;
    int* const components[] = {&toner.nRed, &toner.nGreen, &toner.nBlue};
    for (size_t i = 0; i < std::min(values.size(), std::size(components)); ++i)
        *components[i] = LeadingInt(values[i]);
}

void FillToner(const String& server, int device, int number, SDMTonerInfo& toner)
{
    const DeviceAttributes attributes(server, device);
    const auto supply = [number](const wchar_t* tail) { return Numbered(L"vidMarkerSupply", number, tail); };

    const String colorant = attributes.Text(Numbered(L"vidMarkerColorant", number, L"Value"));
    Store(colorant, &toner.pszColorant);
    toner.nLevel =
        GetTonerLevel(attributes.Number(supply(L"Level")), attributes.Number(supply(L"MaxCapacity")));
    toner.nCapacity = kPercent;
    toner.nRed = toner.nGreen = toner.nBlue = -1;
    if (attributes.Text(supply(L"Description")).CompareNoCase(L"Special Toner") == 0)
        FillSpecialtyToner(server, device, colorant, toner);
}
}  // namespace

long GetServerMessages(CSDMToAP& session, unsigned long device, wchar_t** first, wchar_t** second)
{
    if (!first || !second) return ap::kNullParameter;
    String status, error;
    if (const long result =
            Processor().BlockGetDeviceCurrentEvents(session.Server(), DeviceIndex(device), status, error))
        return result;
    StoreIfAny(status, first);
    return StoreIfAny(error, second);
}

long GetDeviceMailBoxNames(CSDMToAP& session, unsigned long device, SDMKeyValueList** names)
{
    constexpr int kLastMailBox = 99;
    if (session.Server().empty()) return SDM_ERR_NO_SERVER;
    const Strings numbers = NumberTexts(0, kLastMailBox);
    KeyValues boxes(numbers.begin(), numbers.end());
    const long result = Processor().BlockGetDeviceMailBoxNames(session.Server(), DeviceIndex(device), boxes);
    return result ? result : Store(boxes, names);
}

long GetFontList(CSDMToAP& session, enumSDMFlagFontFormat format)
{
    const bool isOneFormat = format >= 0 && format <= SDM_FONTS_TABS && (format & (format - 1)) == 0;
    const long result = Processor().BlockGetFontList(
        session.Server(), isOneFormat ? static_cast<ap::enumFlagFontFormat>(format) : ap::kFontFormatAll);
    if (result == SDM_OK) session.m_bFontListLoaded = true;
    return result;
}

long GetFonts(CSDMToAP& session, SDMFontInfoArray** fonts)
{
    constexpr int kSmallestSize = 6;
    constexpr int kLargestSize = 36;
    const String& server = session.Server();
    ap::FontLists lists;
    if (session.m_bFontListLoaded) Processor().GetFonts(server, lists);
    // A new connection begins without fonts.
    if (lists.empty() || lists.front().empty()) {
        const bool forTabs = Processor().IsServerFeatureSupported(server, L"FEAT_TAB_FONTS");
        if (const long result = GetFontList(session, forTabs ? SDM_FONTS_TABS : SDM_FONTS_STANDARD))
            return result;
        lists.clear();
        Processor().GetFonts(server, lists);
    }

    auto array = MakeSDMBlock<SDMFontInfoArray>(1, sdmMemFontInfoArray);
    if (!lists.empty() && !lists.front().empty()) {
        const std::vector<ap::stFontInfo>& list = lists.front();
        const Strings sizes = NumberTexts(kSmallestSize, kLargestSize);
        array->pFonts = MakeSDMBlock<SDMFontInfo>(list.size()).release();
        array->ulCount = list.size();
        for (size_t i = 0; i < list.size(); ++i) {
            Store(ap::Wide(list[i].m_sName), &array->pFonts[i].pszFontName);
            array->pFonts[i].pSizes = MakeSDMKeyList(sizes).release();
        }
    }
    *fonts = array.release();
    return SDM_OK;
}

long GetTrayInfo(CSDMToAP& session, unsigned long device, SDMTrayInfoArray** trays)
{
    const DeviceAttributes attributes(session.Server(), DeviceIndex(device));
    int count = 0;
    String key;
    while (count < kMostSupplies &&
           attributes.GetAttributeSingleAsString(Numbered(L"vidInput", count + 1, L"Name"), key) == SDM_OK)
        ++count;
    if (count == 0) return SDM_ERR_NOT_FOUND;

    auto array = MakeSDMBlock<SDMTrayInfoArray>(1, sdmMemTrayInfoArray);
    array->pTrays = MakeSDMBlock<SDMTrayInfo>(count).release();
    array->nCount = count;
    for (int i = 0; i < count; ++i)
        FillTray(session.Server(), attributes, i + 1, array->pTrays[i]);
    *trays = array.release();
    return SDM_OK;
}

long GetTonerInfo(CSDMToAP& session, unsigned long device, SDMTonerInfoArray** toners)
{
    const int index = DeviceIndex(device);
    const int count = std::min(
        DeviceAttributes(session.Server(), index).Number(L"vidMarkerColorantNumOfColorants"), kMostSupplies);
    if (count < 1) return SDM_ERR_NOT_FOUND;

    auto array = MakeSDMBlock<SDMTonerInfoArray>(1, sdmMemTonerInfoArray);
    array->pToners = MakeSDMBlock<SDMTonerInfo>(count).release();
    array->nCount = count;
    for (int i = 0; i < count; ++i)
        FillToner(session.Server(), index, i + 1, array->pToners[i]);
    *toners = array.release();
    return SDM_OK;
}
}  // namespace sdm
