// The job form: settings as servers and hosts exchange them, and the rules that several of its writers share.
// Its keys have no "*"; the model's keywords have one.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

class QZControlInfo;

/// The option of the imposition template that stands for the plug-in's default.
inline constexpr wchar_t kDefaultImposeTemplate[] = L"DefTemplateOpt";
/// The job's own imposition, which no template describes.
inline constexpr wchar_t kCustomImposition[] = L"CustomImposeTemplate";

String WithStar(String key);
String WithoutStar(String keyword);
void AddStars(KeyValues& settings);
void RemoveStars(KeyValues& settings);

/// The default option is also what the control holds for a job without any template.
inline bool NamesTemplate(const String& path)
{
    return IsDefinite(path) && path.CompareNoCase(kDefaultImposeTemplate) != 0;
}

// For lists in the job form; the keyword may have its "*".
bool HasAttribute(const KeyValues& attributes, const String& keyword);
String GetAttribute(const KeyValues& attributes, const String& keyword);

/// What an imposition sets beside the attributes that bear its prefix.
inline constexpr const wchar_t* kImposeAttributes[] = {
    L"QZCreepDir",    L"QZFrontCover",  L"QZBackCover",     L"QZGangupStyle",
    L"QZDeliverySeq", L"QZDeliverySur", L"QZDeliveryNSSeq",
};
/// All of these, and the name of the template.
bool IsOfImposition(const String& key);
/// Entries of mixed media and chapters.
bool IsMixedMediaAttribute(const String& key);
/// Entries of which every save brings the whole set, so that the old set goes: those of mixed media, of
/// the page-device mapping and of the extra sheets.
bool IsRecordAttribute(const String& key);
/// With the setting that says whether mixed media is in use.
KeyValues GetRecords(const KeyValues& attributes);

/// The page size has two names, the second on servers with a size catalog. True for both, and for the custom
/// sizes beside them; with or without "*".
bool IsPageSizeKey(const String& key);
/// By the first name alone. Where a list has both, the second counts.
void NamePageSizeOnce(KeyValues& settings);
/// So a job that has the second gets a new size under both.
void RepeatPageSize(const KeyValues& job, KeyValues& settings);

/// The second counts where there are both. Without a print size, that becomes the same.
void RepeatPageSizeUnderAllNames(KeyValues& settings);

/// For a host's list with keywords: by the first name alone, which counts where there are both.
void TakePageSizeOfHost(const QZControlInfo& model, KeyValues& settings);

/// Newer servers also want the page size as the print size.
bool WantsPrintSize(const QZControlInfo& model);
/// Where they do; for keywords with their "*".
void AddPrintSizeOfPageSize(const QZControlInfo& model, KeyValues& settings);
/// Extra settings that are no matter of the model replace or follow those of the list, which is in the job
/// form. Without finishing subsets, the finishing sets of `stored` are cleared in it.
void MergeExtraSettings(const QZControlInfo& model, const KeyValues& extra, const KeyValues& stored,
                        KeyValues& settings);
