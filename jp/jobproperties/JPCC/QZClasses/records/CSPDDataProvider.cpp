/*
 * Supplies the dialogs with the names of media types, colors and output trays, and converts
 * page-device mappings and variable-data settings to and from lists of keys and values. Names that
 * the user added are read from a file and placed after the fixed ones. The mappings are written as
 * numbered keys but read back by position, so the order of the list matters. Most conversions
 * append to their output; a caller that wants just the new values has to pass an empty container.
 */
#include "CSPDDataProvider.h"

#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>
#include <climits>

#include <wx/ffile.h>
#include <wx/filefn.h>
#include <wx/log.h>
#include <wx/tokenzr.h>

namespace
{
// The names of the page-device language, the same in every language of the window.
constexpr const wchar_t* kMediaTypes[] = {
    L"Ignore",   L"Plain",      L"Transparency", L"Preprinted", L"Tabstock",   L"Labels",
    L"Recycled", L"Prepunched", L"Heavy",        L"Extraheavy", L"Lightpaper", L"HeavyTabstock",
};
constexpr const wchar_t* kMediaColors[] = {
    L"Ignore", L"Clear", L"White", L"Red", L"Green", L"Blue", L"Pink", L"Yellow", L"Buff", L"GoldenRod",
};
constexpr wchar_t kSeparator[] = L"---------------------";

/// After "*QZEnhancedTJ", in the order of the settings.
enum { VAR_PAGES, TOTAL_PAGES, VARIABLE_MAP, MASTER_MAP, PAGE_KEYS };
// The enum above is the index into this table, so the two must be changed together.
constexpr const wchar_t* kPageKeys[PAGE_KEYS] = {Key::QZEnTJVarPagesPerRecord, Key::QZEnTJTotalPagesInRecord,
                                                 Key::QZEnTJVariablePageMap, Key::QZEnTJMasterPageMap};

template <size_t Count>
wxArrayString ToArray(const wchar_t* const (&names)[Count])
{
    wxArrayString array;
    for (const wchar_t* name : names)
        array.Add(name);
    return array;
}

/// As the toolkit writes a value: in quotes where it begins with one or with a blank, and with escapes.
wxString Unescape(const wxString& stored)
{
    // The length test keeps a single quote from counting as both the opening and the closing one.
    const bool quoted = stored.length() > 1 && stored.StartsWith(L"\"") && stored.EndsWith(L"\"");
    const wxString text = quoted ? stored.Mid(1, stored.length() - 2) : stored;
    wxString value;
    for (auto letter = text.begin(); letter != text.end(); ++letter) {
        if (*letter == '\\' && std::next(letter) != text.end()) ++letter;
        value += *letter;
    }
    return value;
}

/// Appends the values of one group ("[MediaType]", then lines such as "custom1=Cork"). The toolkit's own
/// reader would sort them.
void AppendValues(const wxString& path, const wchar_t* group, wxArrayString& values)
{
    // Silences the toolkit's messages until the function returns, because a file that is missing
    // or cannot be read is a normal case and just adds no names.
    const wxLogNull quiet;
    wxFFile file;
    wxString text;
    if (!wxFileExists(path) || !file.Open(path, "rb") || !file.ReadAll(&text, wxConvAuto())) return;
    bool isInGroup = false;
    // This mode skips empty tokens, so neither blank lines nor the pair \r\n produce an empty
    // line.
    for (wxString line : wxStringTokenize(text, L"\r\n", wxTOKEN_STRTOK)) {
        line.Trim(true).Trim(false);
        // Any header ends the group before it, and just the exact name opens the wanted one.
        // Within the group, lines that begin with # or ; are comments. The value is everything
        // after the first "=", so it may contain further ones.
        if (line.StartsWith(L"["))
            isInGroup = line == wxString(L"[") + group + L"]";
        else if (isInGroup && !line.StartsWith(L"#") && !line.StartsWith(L";") && line.Contains(L"="))
            values.Add(Unescape(line.AfterFirst(L'=').Trim(false)));
    }
}

/// The user's own names, then the entry that asks for a new one.
void AppendCustomEntries(const wxString& path, const wchar_t* group, wxArrayString& names)
{
    AppendValues(path, group, names);
    // These two stand last even if the user has no names of their own.
    names.Add(kSeparator);
    names.Add(UILanguageManager::Localize(L"Custom") + L"...");
}

bool ToInt(const wxString& text, int& number)
{
    long value = 0;
    // Text with anything after the digits, such as "12x", is refused. The bounds matter where long
    // is wider than int. On failure `number` keeps its value.
    if (!text.ToLong(&value) || value < INT_MIN || value > INT_MAX) return false;
    number = static_cast<int>(value);
    return true;
}

bool BeginsWithAny(const String& text, const Strings& beginnings)
{
    return std::any_of(beginnings.begin(), beginnings.end(),
                       [&](const String& beginning) { return text.StartsWith(beginning); });
}

/// With two digits. Looked up in every job, where Printf would show.
wxString Number(const wchar_t* key, int number)
{
    // Tray 7 gives "07" and tray 12 gives "12"; a number of three digits is written in full.
    return String(key) + (number < 10 ? L"0" : L"") + StrFmt::GetTxt(number);
}
}  // namespace

// ---------------------------------------------------------------------- Lists for the dialogs

wxArrayString CSPDDataProvider::GetMediaType(const QZControlInfo& model, const wxString& customEntries)
{
    wxArrayString names = ToArray(kMediaTypes);
    // Added before the user's names, so it stands with the fixed ones.
    if (model.IsAddLetterHeadMediaType()) names.Add(L"Letterhead");
    AppendCustomEntries(customEntries, L"MediaType", names);
    return names;
}

wxArrayString CSPDDataProvider::GetMediaColor(const wxString& customEntries)
{
    wxArrayString names = ToArray(kMediaColors);
    AppendCustomEntries(customEntries, L"MediaColor", names);
    return names;
}

wxArrayString CSPDDataProvider::GetOutputTrayOptions(const QZControlInfo& model)
{
    wxArrayString names;
    const QZOptionControl* bins = model.FindOptionControl(Key::QZOutputBin);
    // A printer without this control gives an empty list, not an error.
    if (!bins) return names;
    // Trays that depend on an option which is not installed are left out.
    for (const QZOption* bin : bins->GetOptions())
        if (!bins->IsBlockedByInstallableOptions(bin)) names.Add(bin->m_name);
    return names;
}

// ---------------------------------------------------------------------- Page-device mapping

void CSPDDataProvider::FormatSPDMediaMappingKeys(int row, wxString& typeKey, wxString& colorKey,
                                                 wxString& catalogKey)
{
    typeKey = Number(L"QZSPD_MediaType_", row);
    colorKey = Number(L"QZSPD_MediaColor_", row);
    catalogKey = Number(L"QZSPD_PCMID_", row);
}

void CSPDDataProvider::FormatSPDOutputBinMappingKeys(int tray, wxString& switchKey, wxString& binKey)
{
    switchKey = Number(L"QZSPD_TraySwitch_", tray);
    binKey = Number(L"QZSPD_OutputBin_", tray);
}

void CSPDDataProvider::ConvertSPDMediaMappingToVector(const KeyValues& mapping,
                                                      std::vector<CSPDMediaRowData>& rows)
{
    rows.clear();
    // Three settings in a row make one row: type, color, catalog id. The keys are not looked at,
    // so the order must be the one that ConvertSPDMediaMappingToKeyValueSet writes. An incomplete
    // group at the end is dropped: seven settings give two rows. Adding 2 to i avoids a
    // subtraction that would wrap for a short list.
    for (size_t i = 0; i + 2 < mapping.size(); i += 3)
        rows.push_back({{mapping[i].value, mapping[i + 1].value}, mapping[i + 2].value});
}

void CSPDDataProvider::ConvertSPDMediaMappingToKeyValueSet(KeyValues& mapping,
                                                           const std::vector<CSPDMediaRowData>& rows)
{
    for (size_t i = 0; i < rows.size(); ++i) {
        wxString type;
        wxString color;
        wxString catalogId;
        // Rows are numbered from 0, so the first one uses keys that end in "00".
        FormatSPDMediaMappingKeys(static_cast<int>(i), type, color, catalogId);
        mapping.emplace_back(type, rows[i].media.type);
        mapping.emplace_back(color, rows[i].media.color);
        mapping.emplace_back(catalogId, rows[i].catalogId);
    }
}

// ---------------------------------------------------------------------- Variable data

void CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(bool on, int varPages, int totalPages,
                                                       const std::vector<int>& masterPageMap,
                                                       const std::vector<int>& variablePageMap,
                                                       KeyValues& out)
{
    out.emplace_back(Key::QZEnhancedTJ, on ? kTrue : kFalse);
    // When it is off, the switch alone is written and the page numbers are left out.
    if (!on) return;
    out.emplace_back(kPageKeys[VAR_PAGES], wxString::Format(L"%d", varPages));
    out.emplace_back(kPageKeys[TOTAL_PAGES], wxString::Format(L"%d", totalPages));
    wxString pages;
    // An empty map gets no key at all. The variable map is the last parameter here but comes
    // before the master map when reading; both have the same type, so the compiler would not
    // notice an exchange.
    if (ConvertIntArrayToString(variablePageMap, pages, L" "))
        out.emplace_back(kPageKeys[VARIABLE_MAP], pages);
    // Needed because ConvertIntArrayToString appends to its output; otherwise the master map would
    // begin with the variable pages.
    pages.clear();
    if (ConvertIntArrayToString(masterPageMap, pages, L" ")) out.emplace_back(kPageKeys[MASTER_MAP], pages);
}

bool CSPDDataProvider::ReadEnTJPages(const KeyValues& settings, int& varPages, int& totalPages,
                                     std::vector<int>& variablePageMap, std::vector<int>& masterPageMap,
                                     bool keysWithoutStar)
{
    // Points into `settings`, which must not change until the values are read. All four keys are
    // looked up first, so a missing one returns false before any output is written.
    const KeyValue* found[PAGE_KEYS];
    for (int i = 0; i < PAGE_KEYS; ++i) {
        // The keys begin with a star. Moving the pointer on by one skips it for lists that went
        // through RemovePrefixFromSetting.
        const int index = StrUtl::FindKey(settings, kPageKeys[i] + (keysWithoutStar ? 1 : 0), false);
        if (index < 0) return false;
        found[i] = &settings[index];
    }
    // A value that is no number leaves the caller's value in place.
    ToInt(found[VAR_PAGES]->value, varPages);
    ToInt(found[TOTAL_PAGES]->value, totalPages);
    // The maps are appended to the vectors passed in. The empty separator stands for a blank.
    ConvertStringToIntArray(found[VARIABLE_MAP]->value, variablePageMap, wxString());
    ConvertStringToIntArray(found[MASTER_MAP]->value, masterPageMap, wxString());
    return true;
}

bool CSPDDataProvider::ConvertKeyValueSetToEnTJMapping(const KeyValues& settings, bool& on, int& varPages,
                                                       int& totalPages, std::vector<int>& variablePageMap,
                                                       std::vector<int>& masterPageMap, bool keysWithoutStar)
{
    const int onIndex = StrUtl::FindKey(settings, Key::QZEnhancedTJ + (keysWithoutStar ? 1 : 0), false);
    if (onIndex < 0 ||
        !ReadEnTJPages(settings, varPages, totalPages, variablePageMap, masterPageMap, keysWithoutStar))
        return false;
    // Set after everything else was found, so `on` is unchanged when the function returns false.
    on = settings[onIndex].value.CmpNoCase(kTrue) == 0;
    return true;
}

// ---------------------------------------------------------------------- Lists

bool CSPDDataProvider::ConvertStringToIntArray(const wxString& text, std::vector<int>& out,
                                               wxString separator)
{
    if (separator.empty()) separator = L" ";
    for (const wxString& token : wxStringTokenize(text, separator)) {
        int number = 0;
        // Tokens that are no number are passed over, and the result is true all the same: "1 x 3"
        // gives 1 and 3.
        if (ToInt(token, number)) out.push_back(number);
    }
    return true;
}

bool CSPDDataProvider::ConvertIntArrayToString(const std::vector<int>& values, wxString& out,
                                               const wxString& separator)
{
    // `out` is cleared for an empty list, but otherwise the values are added to what it holds. The
    // separator follows every number, also the last: 1 and 2 become "1 2 ".
    if (values.empty()) out.clear();
    for (const int value : values)
        out << value << separator;
    return !values.empty();
}

void CSPDDataProvider::RemovePrefixFromSetting(KeyValues& settings)
{
    // After this the keys are found just with keysWithoutStar set.
    for (KeyValue& setting : settings)
        StrUtl::RemovePrefix(setting.key, L'*');
}

void CSPDDataProvider::RemoveTabKeysFromJobSettings(KeyValues& settings)
{
    // A tab is a range that is inserted before a page ("^25") and has a tab number.
    Strings ranges;
    // Settings that begin with this are removed whether or not the job has a tab.
    Strings beginnings = {L"MM_A"};
    // Collects first and erases afterwards, because the check of a range looks up another setting
    // of the same list.
    for (const KeyValue& setting : settings) {
        wxString range;
        // `range` receives what follows the prefix: "RangeNum3" gives "3".
        if (!setting.key.StartsWith(L"RangeNum", &range) || !setting.value.StartsWith(L"^")) continue;
        // The underscore at the end matters: "RangeProp3_" does not match "RangeProp31_0", which
        // belongs to another range.
        const String properties = L"RangeProp" + range + L"_";
        // Other sheets inserted before a page also begin with "^". They have no tab number as
        // their property 0 and stay in the job.
        if (!StrUtl::GetValue(settings, properties + L"0").StartsWith(L"TabNum")) continue;
        ranges.push_back(setting.key);
        beginnings.push_back(properties);
    }
    const auto belongsToTab = [&](const KeyValue& setting) {
        // The number of a range is compared as a whole key, its properties by their beginning, as
        // there can be several of them.
        return Has(ranges, setting.key) || BeginsWithAny(setting.key, beginnings);
    };
    EraseIf(settings, belongsToTab);
}
