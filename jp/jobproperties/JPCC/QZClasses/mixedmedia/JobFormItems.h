// How one item of the job form is read. The keys themselves are made by QZMixedMediaInfo, which explains
// them.
#pragma once

#include "QZMixedMediaInfo.h"
#include "jp/core/UILanguageManager.h"

namespace JobForm
{
inline constexpr wchar_t kRangeNum[] = L"RangeNum";
inline constexpr wchar_t kRangeProp[] = L"RangeProp";
inline constexpr wchar_t kTabText[] = L"MM_A";

/// Fonts of tab texts that the window shows by a name in its own language.
inline constexpr const wchar_t* kTranslatedFonts[] = {Localizable(L"AdobeHeitiStd-Regular"),
                                                      Localizable(L"AdobeSongStd-Light")};

/// The number behind the prefix; 0 when there is none.
int ReadNumber(const String& key, const wchar_t* prefix);

/// "QZPCMID:12" is ("*QZPCMID", "12"). A text without a colon names the tab text of the entry: ("RangeProp",
/// "MM_A0").
KeyValue ReadProperty(const String& text);

/// The property goes to its entry; false, and nothing done, when the item is none.
bool CollectProperty(const KeyValue& item, MixedMediaRanges& entries);
/// Takes all entries out of a list in the job form, with their pages as header; tab texts stay.
MixedMediaRanges TakeEntries(KeyValues& list);
/// The way back, for the entry of that number.
void AppendEntry(int number, const MixedMediaSetting& entry, KeyValues& list);
void AppendProperties(int entry, const KeyValues& properties, KeyValues& list);
}  // namespace JobForm
