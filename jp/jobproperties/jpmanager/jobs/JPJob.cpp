/*
 * Keeps a job's settings in step with an imposition given from outside, and tells which controls
 * are closed. The job's own settings and the extra ones are separate lists that GetExtraSettings,
 * HasNewImposition and KeepImposition weigh against each other. MergeImposeMixedMedia and
 * SplitImposeMixedMedia are a pair: the first brings the page chapters under the model's keys, the
 * second puts them back in what goes out. UpdateImposeFlag derives the flag that GetRefusal reads,
 * so it has to run after the imposition changes.
 */
#include "JPJob.h"

#include "JobForm.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>

namespace
{
struct ChapterKeys {
    const wchar_t* pages;
    const wchar_t* on;
};
constexpr ChapterKeys kOfModel = {Attribute::Chapters, Attribute::ChaptersOn};
constexpr ChapterKeys kOfImposedJob = {L"PageChapters", L"PageChaptersOn"};

/// The last pair with the key: before it may stand the chapters that imposition has worked out for the
/// sheets.
void MoveToEnd(KeyValues& list, const String& from, const String& to)
{
    const auto found =
        std::find_if(list.rbegin(), list.rend(), [&](const KeyValue& pair) { return pair.key == from; });
    // Taken before the erase, which ends the iterator. At the end of the list the pair stands
    // behind any other with the new key, so a rename back finds this same one.
    KeyValue moved(to, found->value);
    // The base of a reverse iterator lies one element further on, hence std::next to erase the
    // pair itself.
    list.erase(std::next(found).base());
    list.push_back(std::move(moved));
}

void RenameChapters(KeyValues& list, const ChapterKeys& from, const ChapterKeys& to)
{
    // The two keys move together or not at all; MoveToEnd relies on finding its key.
    if (!HasKey(list, from.pages) || !HasKey(list, from.on)) return;
    MoveToEnd(list, from.pages, to.pages);
    MoveToEnd(list, from.on, to.on);
}
}  // namespace

JPJob::JPJob(int sessionId, const String& id, const String& name, const String& type, int devIndex)
    : m_sessionId(sessionId), m_strName(name), m_strID(id), m_strType(type), m_iDevIndex(devIndex)
{
}

void JPJob::SetSent(const KeyValues& settings)
{
    m_bSent = true;
    m_szEntries = GetRecords(settings);
}

void JPJob::SetExtraSettings(const KeyValues& settings)
{
    m_szExtraSettings = settings;
    RemoveStars(m_szExtraSettings);
}

KeyValues JPJob::GetExtraSettings() const
{
    // A layout stands for a whole imposition, and an empty value for one that has been taken away.
    const auto replacesImposition = [](const KeyValue& extra) {
        return IsOfImposition(extra.key) && (extra.key == Attribute::ImposeLayout || extra.value.empty());
    };
    KeyValues settings = m_szExtraSettings;
    // The job's old imposition must not be mixed into a new one. Otherwise its settings only fill
    // gaps: a key in both lists keeps the extra value.
    if (AnyOf(settings, replacesImposition)) return settings;
    for (const KeyValue& setting : m_szSettings)
        if (IsOfImposition(setting.key) && !HasKey(m_szExtraSettings, setting.key))
            settings.push_back(setting);
    return settings;
}

bool JPJob::HasNewImposition() const
{
    return AnyOf(m_szExtraSettings, [this](const KeyValue& extra) {
        return IsOfImposition(extra.key) && extra.value != GetAttribute(m_szSettings, extra.key);
    });
}

void JPJob::KeepImposition()
{
    for (const KeyValue& extra : m_szExtraSettings)
        if (IsOfImposition(extra.key) && !IsOneOf(extra.value, {L"", kDefaultImposeTemplate}))
            StrUtl::SetOrAppend(m_szSettings, extra);
}

void JPJob::SetDocumentSize(const String& value, const String& pageSizeKey, const String& customSizeKey)
{
    if (IsDefinite(value)) {
        m_strDocSize = value;
        return;
    }
    m_strDocSize = GetAttribute(m_szSettings, pageSizeKey);
    // A name that starts with "Custom" is no size yet, so the value under the other keyword takes
    // its place.
    if (m_strDocSize.StartsWith(L"Custom")) m_strDocSize = GetAttribute(m_szSettings, customSizeKey);
}

bool JPJob::IsTesselVDPJob(const String& masterValue) const
{
    if (m_bVDPJob) return true;
    if (!IsDefinite(masterValue) || masterValue.CompareNoCase(L"None") == 0) return false;
    return m_bTJDisabled || m_bVDPForTJ1;
}

const wchar_t* JPJob::GetRefusal(const String& keyword, bool controlHasImposeFlag,
                                 bool controlHasAdminFlag) const
{
    constexpr auto kNoRights = Localizable(L"missing access rights");
    if (m_bArchived) return Localizable(L"archived job");
    if (m_bGuestJob) return kNoRights;
    if (m_bReadOnlyJob) {
        // A read-only job is decided here and never reaches the checks below, so the copies of a
        // PCL job stay open even when it is imposed. With m_bPCLOwnerInfoEditable, every control
        // of such a job is open.
        const bool isOpen =
            m_bPCLJob && (keyword == Key::NumCopies || keyword == Key::QZ_COPIES || m_bPCLOwnerInfoEditable);
        return isOpen ? nullptr : Localizable(L"read-only job");
    }
    if (m_bImposedJob && !controlHasImposeFlag) return Localizable(L"imposed job");
    return m_bOperatorJob && controlHasAdminFlag ? kNoRights : nullptr;
}

// ---------------------------------------------------------------------- Imposition

bool JPJob::IsImposedKeyPresent(const wxString& layoutKey) const
{
    return !GetAttribute(m_szSettings, layoutKey).empty() ||
           !GetAttribute(m_szExtraSettings, layoutKey).empty();
}

void JPJob::MergeImposeMixedMedia(const wxString& layoutKey)
{
    if (!IsImposedKeyPresent(layoutKey)) return;
    RenameChapters(m_szSettings, kOfImposedJob, kOfModel);
    RenameChapters(m_szExtraSettings, kOfImposedJob, kOfModel);
}

void JPJob::SplitImposeMixedMedia(const wxString& layoutKey)
{
    // Once saving has made a result, that gets the server's keys and m_szSettings keeps the
    // model's.
    KeyValues& outgoing = m_szSaved ? *m_szSaved : m_szSettings;
    // Comes before the check, so that it is done for jobs without an imposition as well.
    StrUtl::DeleteSet(outgoing, L"is print size missing?", false);
    if (!IsImposedKeyPresent(layoutKey)) return;
    RenameChapters(outgoing, kOfModel, kOfImposedJob);
    RenameChapters(m_szExtraSettings, kOfModel, kOfImposedJob);
}

void JPJob::UpdateImposeFlag()
{
    // Goes through GetExtraSettings, so an empty layout among the extras counts as no imposition
    // although the job's own settings may still have one.
    m_bImposedJob = !GetAttribute(GetExtraSettings(), Attribute::ImposeLayout).empty();
}

bool JPJob::IsCustomImposedJob() const
{
    const auto namesTemplate = [](const KeyValues& list) {
        return HasAttribute(list, Key::QZImposeTemplate) || HasAttribute(list, Key::QZTemplatePath);
    };
    return HasKey(m_szSettings, Attribute::ImposeLayout) && !HasKey(m_szSettings, Attribute::TemplateName) &&
           !namesTemplate(m_szSettings) && !namesTemplate(m_szExtraSettings);
}

// ---------------------------------------------------------------------- Single attributes

bool JPJob::GetBM4EngineSpineWidth(wxString& width) const
{
    const int index = StrUtl::FindKey(m_szSettings, L"EngineSpineWidth", false);
    if (index >= 0) width = m_szSettings[index].value;
    return index >= 0;
}

String JPJob::GetLogicalPrinterName() const
{
    // Both lists are searched for "logical printer" before "LP path" is tried. "Lobby/Color 1 "
    // gives "Color 1"; a name without separators stays whole.
    for (const wchar_t* key : {L"logical printer", L"LP path"}) {
        for (const KeyValues* list : {&m_szSettings, &m_szExtraSettings}) {
            const String path = StrUtl::GetValue(*list, key);
            if (!path.empty()) return path.AfterLast(L'/').AfterLast(L'\\').Trim(true).Trim(false);
        }
    }
    return {};
}
