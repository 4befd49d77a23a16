/*
 * Turns the raw answers of a JPServer into the records and texts that the Printer page shows.
 * GetTrayStatus and GetTonerStatus join parallel lists by index, with the levels deciding the
 * number of entries. SupplyLevel gives the negative levels their meaning, so that text, color and
 * picture agree on it.
 */
#include "PrinterStatus.h"

#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"

namespace
{
/// Paper is there, but not how much; the two levels above it are unknown ones.
constexpr int kReady = -3;
constexpr int kLowBelow = 10;

using SpecialColors = std::map<String, std::vector<int>>;

wxString TextOr(const wxString& text, const wchar_t* unknown)
{
    return text.empty() ? UILanguageManager::Localize(unknown) : text;
}

wxString GetMediaWeightDisplayString(const wxString& weight)
{
    double number = 0;
    // Drops a number below 1, so "0" shows no weight. A text that is not a number stays as it is.
    return weight.ToCDouble(&number) && number < 1 ? wxString() : weight;
}

// A code without an entry gives black.
wxColour GetProcessColor(const wxString& code)
{
    const std::pair<const char*, wxColour> colors[] = {
        {"C", {0, 255, 255}}, {"M", {255, 0, 255}}, {"Y", {255, 255, 0}}, {"L", {230, 230, 230}}};
    for (const auto& [name, color] : colors)
        if (code == name) return color;
    return {0, 0, 0};
}

wxColour GetSpecialColor(const SpecialColors& colors, const String& name)
{
    const auto found = colors.find(name);
    if (found == colors.end()) return {0, 0, 0};
    std::vector<int> rgb = found->second;
    // Makes exactly three parts: {10, 20} becomes {10, 20, 255}, and extra ones are cut off. It
    // works on a copy, so the table stays unchanged.
    rgb.resize(3, 255);
    return wxColour(rgb[0], rgb[1], rgb[2]);
}

/// The codes run together: a letter for a process toner, the whole name for a special one.
String TakeTonerCode(String& codes, bool special, const SpecialColors& colors)
{
    size_t length = 1;
    // The longest matching name wins, so a name that begins with another one is taken whole. With
    // "Gold" in the table, "KGold" gives "K" for a process toner and then "Gold" for a special
    // one.
    for (const auto& entry : colors)
        if (special && codes.StartsWith(entry.first)) length = std::max(length, entry.first.length());
    const String code = codes.Left(length);
    codes = codes.substr(length);
    return code;
}
}  // namespace

bool SupplyLevel::IsEmpty() const
{
    // Below kReady, as with -4, a level has no meaning and counts as empty; -1 to -3 do not.
    return percent == 0 || percent < kReady;
}

bool SupplyLevel::IsLow() const
{
    // 9 is low and 10 is not. The test for above zero keeps unknown levels from counting as low.
    return IsEmpty() || (percent > 0 && percent < kLowBelow);
}

wxString SupplyLevel::GetText() const
{
    // Empty levels are clamped, so -5 reads "0%" like 0 itself. What remains is -3 for "Ready" and
    // -1 or -2 for "Unknown".
    if (percent > 0 || IsEmpty()) return StrFmt::GetTxt(std::max(percent, 0)) + "%";
    return UILanguageManager::Localize(percent == kReady ? L"Ready" : L"Unknown");
}

std::vector<TrayStatus> GetTrayStatus(const JPServer& server)
{
    Strings names, sizes, types, weights;
    std::vector<int> levels;
    server.GetPaperTrayInfo(names, sizes, types, weights, levels);
    std::vector<TrayStatus> trays;
    for (size_t i = 0; i < levels.size(); ++i)
        trays.push_back({names[i],
                         TextOr(sizes[i], Localizable(L"Size Unknown")),
                         TextOr(types[i], Localizable(L"Type Unknown")),
                         GetMediaWeightDisplayString(weights[i]),
                         {levels[i]}});
    return trays;
}

std::vector<TonerStatus> GetTonerStatus(const JPServer& server)
{
    String codes;
    std::vector<int> levels;
    SpecialColors colors;
    std::vector<bool> special;
    server.GetTonerInfo(codes, levels, colors, special);
    std::vector<TonerStatus> toners;
    for (size_t i = 0; i < levels.size(); ++i) {
        // Must run before the level is tested: it also removes the code from the front of the
        // list. If a skipped toner left its code there, the next toner would get the wrong name
        // and color.
        const String code = TakeTonerCode(codes, special[i], colors);
        if (levels[i] < 0) continue;
        toners.push_back({UILanguageManager::Localize(code),
                          special[i] ? GetSpecialColor(colors, code) : GetProcessColor(code),
                          {levels[i]}});
    }
    return toners;
}

wxString GetDisplayedDeviceStatusMessage(const wxString& message, const wxString& status)
{
    // French puts a space before the colon.
    const bool french = LibraryServices::Get().GetLanguageShortName().CompareNoCase(L"fr") == 0;
    return UILanguageManager::Localize1(L"Printer Status") + (french ? " : " : ": ") +
           TextOr(status.empty() ? message : status, Localizable(L"Idle"));
}
