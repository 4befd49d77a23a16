// What the printer offers, for hosts with an interface of their own.
#include "SessionParts.h"
#include "jp/core/Numbers.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

#include <cwchar>

using namespace session;

namespace
{
// The model's lengths are whole numbers of hundredths, so 61200 stands for 612.0.
constexpr long kHundredths = 100;

/// "612.0 792.0".
String FormatLengths(std::initializer_list<long> hundredths)
{
    // The text is still empty at the first length, which therefore gets no space before it. From
    // 61200 and 79200 come "612.0" and then " 792.0".
    wxString text;
    for (const long length : hundredths)
        text << (text.empty() ? L"" : L" ") << wxString::Format(L"%.1f", double(length) / kHundredths);
    return StrFmt::GetConvertValue(text);
}

/// "72.00 1296.00".
String FormatLimits(const QZControlInfo& model, const String& keyword)
{
    // The range has its lower limit in the key and its upper one in the value: 7200 and 129600
    // become "72.00 1296.00". A keyword without a range gives an empty text.
    KeyValue range;
    int increment = 0;
    if (model.GetControlRange(keyword, range, increment, nullptr) != kOk) return {};
    return StrFmt::GetConvertValue(wxString::Format(L"%.2f %.2f",
                                                    double(LeadingNumber(range.key)) / kHundredths,
                                                    double(LeadingNumber(range.value)) / kHundredths));
}

/// (width and height, imageable area).
KeyValue DescribeSheet(const QZControlInfo& model, const String& size)
{
    // All lengths begin at zero, so a size for which the model sets none reads as zeros and not as
    // chance values.
    long width = 0, height = 0;
    long left = 0, bottom = 0, right = 0, top = 0;
    model.GetPaperSizeDimension(size, width, height, kPoint);
    model.GetImageableAreaEx(size, left, bottom, right, top, kPoint);
    return {FormatLengths({width, height}), FormatLengths({left, bottom, right, top})};
}

/// For the lists in which a text that is absent is null, not empty.
void HandOutWithNullKeys(const KeyValues& pairs, SDMKeyValueList** out)
{
    // The list has its pairs in the same order as the input, so one index serves both. Each empty
    // key is freed and its pointer cleared in one step, which keeps the list from freeing it
    // again. With the release the caller becomes the owner.
    SDMList list = MakeSDMList(pairs);
    for (size_t i = 0; i < pairs.size(); ++i)
        if (pairs[i].key.empty()) SDMFree(std::exchange(list->pKeyValues[i].pszKey, nullptr));
    *out = list.release();
}
}  // namespace

bool JPUISession::GetControlInfo(const wxString& keyword, wchar_t** displayName, SDMKeyValueList** options,
                                 wchar_t** defaultValue, bool installedOnly)
{
    String name;
    // The name is asked first because an unknown keyword fails here, before anything has been
    // handed out.
    if (m_model.KeyToDisplayString(keyword, name) < 0) return false;

    Strings keys;
    if (installedOnly)
        m_model.GetControlInstalledOptionKeys(keyword, keys);
    else
        m_model.GetControlOptionKeys(keyword, keys);
    KeyValues names;
    // The pair is added with its key, and the name is written directly into its value. An option
    // without a name thus stays in the list.
    for (const String& key : keys)
        m_model.GetControlOptionName(keyword, key, names.emplace_back(key).value);

    HandOut(name, displayName);
    HandOut(names, options);
    // This is the default that the server has for the device, not the value that the session shows
    // at the moment.
    HandOut(StrUtl::GetValue(m_server.GetServerDefaults(m_iDevIndex), keyword), defaultValue);
    return true;
}

bool JPUISession::GetControlOptionNames(int count, const wchar_t** keywords, const wchar_t** options,
                                        SDMKeyValueList** names)
{
    if (!names || count < 0 || (count > 0 && (!keywords || !options))) return false;

    // The list has its full length from the start, so that each answer stands at the position of
    // its question. Of three options with an unknown second one, the host still gets three pairs,
    // the second with null for both texts.
    KeyValues pairs(count);
    std::vector<int> unknown;
    for (int i = 0; i < count; ++i) {
        const KeyValue option(keywords[i], options[i]);
        if (m_model.GetControlOptionName(option.key, option.value, pairs[i].value) < 0)
            unknown.push_back(i);
        else if (m_model.IsCustomPageSizeSetting(option)) {
            // A custom size is handed back under the key that belongs to its displayed name, not
            // under the text that the host sent.
            m_model.GetControlOptionKeyFromName(Key::CustomPageSize, pairs[i].value, pairs[i].key,
                                                kSelectedJobs, 0);
            pairs[i].key = StrFmt::GetConvertValue(pairs[i].key);
        } else {
            pairs[i].key = option.value;
        }
    }
    HandOutWithNullKeys(pairs, names);
    // Null values can be made only now, in the finished list. The keys of these pairs were never
    // filled, so they are null already.
    for (const int i : unknown)
        SDMFree(std::exchange((*names)->pKeyValues[i].pszValue, nullptr));
    return true;
}

bool JPUISession::GetControlConstraintFreeOptions(const wchar_t* keyword, const wchar_t* otherKeyword,
                                                  SDMKeyValueList** options)
{
    const Strings keys = GetOptionKeys(keyword);
    // A keyword without options is an error, while one whose options are all constrained gives an
    // empty list and success.
    if (keys.empty() || !options) return false;

    // The other setting takes part with its present value.
    const KeyValue other(otherKeyword, m_model.GetSetting(otherKeyword));
    KeyValues free;
    for (const String& key : keys) {
        const KeyValue option(keyword, key);
        // The question is asked with a converted copy, since constraints are checked under the
        // common page size keyword. The host gets back the option as it knows it.
        KeyValues asked = {option};
        m_model.ConvertQZUserPageSizetoPageSize(asked);
        bool constrained = false;
        // Without another keyword an option is tested against all settings, otherwise against that
        // one alone.
        if (other.key.empty())
            m_model.IsControlOptionConstrained(asked.front(), constrained);
        else
            m_model.IsControlOptionConstrainedByOption(asked.front(), other, constrained);
        if (!constrained) free.push_back(option);
    }
    HandOut(free, options);
    return true;
}

// The call works in two directions: from the names of sizes to their measures, or from measures to
// the settings that stand for them.
bool JPUISession::GetSheetSizeInfo(int count, const wchar_t** sizes, SDMKeyValueList** info, bool byDimension)
{
    if (!info || count < 0 || (count > 0 && !sizes)) return false;

    KeyValues pairs;
    for (const String& size : ToStrings(sizes, count)) {
        if (!byDimension) {
            pairs.push_back(DescribeSheet(m_model, size));
            continue;
        }
        int width = 0, height = 0;
        // The host sends whole numbers, such as "612 792", which become 61200 and 79200 for the
        // model. A number that cannot be read stays 0.
        std::swscanf(size.wc_str(), L"%9d %9d", &width, &height);
        pairs.emplace_back(String(),
                           GetPaperSizeSettingFromDimension(m_model.GetPaperSizeKey(), width * kHundredths,
                                                            height * kHundredths));
    }
    // The limits of custom sizes follow as one more pair after the sheets, width in the key and
    // height in the value. Two sizes thus give three pairs, and a count of 0 gives the limits
    // alone.
    if (!byDimension)
        pairs.emplace_back(FormatLimits(m_model, m_model.GetCustomPageSizeWidthKey()),
                           FormatLimits(m_model, m_model.GetCustomPageSizeHeightKey()));
    HandOutWithNullKeys(pairs, info);
    return true;
}

bool JPUISession::GetOEMName(wchar_t** name)
{
    // The result says only that there was a place for the name, not that the printer has one.
    HandOut(m_model.m_strOEM, name);
    return name != nullptr;
}

bool JPUISession::GetPaperCatalogItemIndex(const wxString& id, int* index)
{
    // The index is passed on as the model gives it, so the host must look at it to learn whether
    // the id was found.
    if (index) *index = m_model.GetPaperCatalogItemIndex(id);
    return index != nullptr;
}

bool JPUISession::GetPaperCatalogItemKey(int index, wchar_t** id)
{
    HandOut(m_model.GetPaperCatalogItemKey(index), id);
    return id != nullptr;
}

bool JPUISession::GetMixedMediaInfo(bool* covers, bool* insertions, bool* tabs, bool* tabShift,
                                    bool* chapters, bool* subsets, bool* duplex, bool* subsetsOffered,
                                    bool* noWrapCover)
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (!mixedMedia) return false;
    Strings properties;
    // Whether entries can have their own duplex setting is judged by what a range of pages offers.
    mixedMedia->GetProperties(MM_PAGE_RANGE, properties);

    const bool withDuplex = Has(properties, Key::QZDuplex);
    // This is true only for a printer that makes booklets but has none with a cover that wraps
    // around the pages.
    const bool unwrapped = HasControl(Key::QZRIPBooklet) && !AreWrapCoverBooks(m_model);
    const std::pair<bool*, bool> answers[] = {
        {covers, mixedMedia->m_coverPages},
        {insertions, mixedMedia->m_insertion},
        {tabs, mixedMedia->m_tabs},
        {tabShift, HasTabShift()},
        {chapters, mixedMedia->m_chapters},
        {subsets, mixedMedia->m_subsetFinishing},
        {duplex, withDuplex},
        {subsetsOffered, mixedMedia->m_finishingSubsetsOffered},
        {noWrapCover, unwrapped},
    };
    // A host may pass null for each answer that it does not need. The table pairs every pointer
    // with its value, so a new answer needs a new line there.
    for (const auto& [out, answer] : answers)
        if (out) *out = answer;
    return true;
}
