// The functions of <vyxjp/jpw2.h> that work on a session. Most hand their arguments to a function of
// <vyxjp/jp2.h>, with the slot of the session's UI session.

#include "jp/core/StrFmt.h"
#include "jp/serverdatamanager/jpwxw/sessions/CJPWServer.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "jp/serverdatamanager/jpwxw/tickets/JobDownload.h"
#include "jp/serverdatamanager/qzsdm/api/SDMInternal.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <vyxjp/jp2.h>

namespace
{
template <typename Work>
long OnServerSession(void* session, Work work) noexcept
{
    return HostSessions::Call<CJPWServer>(session, JPW2_REFUSED, JPW2_FAILED, work);
}

template <typename Function, typename... Arguments>
long ForwardAsIs(void* session, Function function, Arguments... arguments) noexcept
{
    return OnServerSession(session, [&](CJPWServer& s) { return function(s.GetUISession(), arguments...); });
}

template <typename Function, typename... Arguments>
long Forward(void* session, Function function, Arguments... arguments) noexcept
{
    return OnServerSession(
        session, [&](CJPWServer& s) { return ToJPW2Result(function(s.GetUISession(), arguments...)); });
}

/// For questions: whatever goes wrong, the answer is no.
template <typename Function, typename... Arguments>
long Ask(void* session, Function function, Arguments... arguments) noexcept
{
    return ForwardAsIs(session, function, arguments...) == 1;
}

long DoNothing(void* session) noexcept
{
    return OnServerSession(session, [](CJPWServer&) { return 0; });
}

long FromAnswer(long answered)
{
    return answered ? 0 : JPW2_FAILED;
}

int GetMixedMediaFlags(int slot)
{
    constexpr int kBits[] = {0x10, 0x4, 0x8, 0x2, 0x20, 0x40, 0x80, 0x100, 0x200};
    bool has[std::size(kBits)] = {};
    if (JPGetMixedMediaInfo(slot, &has[0], &has[1], &has[2], &has[3], &has[4], &has[5], &has[6], &has[7],
                            &has[8]) != JP_OK)
        return 0;
    int flags = 1;
    for (size_t i = 0; i < std::size(kBits); i++)
        if (has[i]) flags |= kBits[i];
    return flags;
}
}  // namespace

// ---------------------------------------------------------------------- The server

long JPW2GetServerData(void* session, wchar_t** document)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return document ? SDMGetServerData(s.GetSDM(), document) : JPW2_NO_OUTPUT;
    });
}

long JPW2GetLumetraServerHandle(void* session, void** handle)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (!handle) return JPW2_NO_OUTPUT;
        if (const long failure = s.HandleConnection()) return failure;
        return SDMGetLumetraServerHandle(s.GetSDM(), handle);
    });
}

long JPW2GetServerFeatureValue(void* session, const wchar_t* feature, wchar_t** value)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return feature && value ? FromAnswer(SDMGetServerFeatureValue(s.GetSDM(), feature, value))
                                : JPW2_NO_OUTPUT;
    });
}

long JPW2GetServerInfo(void* session, JPSERVERINFO which, wchar_t** value)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (!value) return JPW2_NO_OUTPUT;
        if (which == JPW2_INFO_OEM_NAME) return ToJPW2Result(JP24GetOEMName(s.GetUISession(), value));
        return FromAnswer(SDMGetServerInfo(s.GetSDM(), which, value));
    });
}

long JPW2GetServerFontEncoding(void* session, int* encoding)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return encoding ? FromAnswer(SDMGetServerFontEncoding(s.GetSDM(), encoding)) : JPW2_NO_OUTPUT;
    });
}

long JPW2GetServerJobList(void* session, _SDMJobDataList** jobs, _JPWTicket* ticket)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return jobs ? SDMGetServerJobList(s.GetSDM(), jobs, ticket) : JPW2_NO_OUTPUT;
    });
}

long JPW2GetJobInfo(void* session, const wchar_t* jobId, int count, const wchar_t** keys,
                    SDMKeyValueList** attributes)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        const std::string id = StrFmt::String2string(String(jobId));
        return ToJPW2Result(SDMGetJobAttributes(s.GetSDM(), id.c_str(), count, keys, attributes));
    });
}

long JPW2GetVPImposeTemplate(void* session, const wchar_t* virtualPrinter, SDMKeyValueList** settings)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return ToJPW2Result(SDMGetVPImposeTemplate(s.GetSDM(), virtualPrinter, settings));
    });
}

long JPW2GetServerHandle(void* session, wchar_t** connectionDocument)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return ToJPW2Result(SDMGetServerConnectionXML(s.GetSDM(), connectionDocument));
    });
}

long JPW2RegisterServerConnectionLostCallback(void* session, void (*callback)(void*), void* user)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        s.RegisterLostCallback(callback, user);
        return 0;
    });
}

// ---------------------------------------------------------------------- Jobs and the UI session

long JPW2DownloadJob(void* session, const wchar_t* ticket, wchar_t** jobId)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (const long failure = s.HandleConnection()) return failure;
        return DownloadJob(s, ticket, jobId);
    });
}

long JPW2NewJPJob(void* session, const wchar_t* jobId)
{
    return OnServerSession(session, [&](CJPWServer& s) { return s.CreateJob(jobId); });
}

long JPW2PreparePICUI(void* session, void* parent, JP2_UI_FLAGS flags)
{
    return OnServerSession(session, [&](CJPWServer& s) { return s.PreparePICUI(parent, flags); });
}

long JPW2SetPICParentWnd(void* session, void* parent)
{
    return OnServerSession(session, [&](CJPWServer& s) { return s.SetPICParentWnd(parent); });
}

long JPW2CloseUISession(void* session)
{
    return OnServerSession(session, [&](CJPWServer& s) { return s.CloseUISession(); });
}

long JPW2OpenMediaUI(void* session, void* parent, MEDIA_UI_TYPE type, int* item, JPW_RETURN_VALUE* result)
{
    return OnServerSession(session, [&](CJPWServer& s) { return s.OpenMediaUI(parent, type, item, result); });
}

long JPW2GetJobProperties(void* session, const wchar_t* jobId, SDMKeyValueList** settings)
{
    return Forward(session, JP2GetJobProperties, jobId, settings);
}

long JPW2SetJobProperties(void* session, const wchar_t* jobId, const SDMKeyValueList* settings,
                          bool* interactive)
{
    return Forward(session, JP2SetJobProperties, jobId, settings, interactive);
}

long JPW2SetJobControlSetting(void* session, const wchar_t* jobId, const wchar_t* key, const wchar_t* value)
{
    return Forward(session, JP2SetJobControlSetting, jobId, key, value);
}

long JPW2UpdateJob(void* session, const wchar_t* jobId, const SDMKeyValueList* settings)
{
    return Forward(session, JP2UpdateImposeJob, jobId, settings);
}

long JPW2SaveJob(void* session, const wchar_t* jobId, const SDMKeyValueList* extraSettings)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return ToJPW2Result(JP2SaveImposeJob(s.GetSessionToSave(), jobId, extraSettings));
    });
}

long JPW2ResetBooklet(void* session)
{
    return Ask(session, JP2ResetBooklet);
}

// ---------------------------------------------------------------------- What the printer offers

long JPW2GetPPDSheetInfo(void* session, SDMKeyValueList** pageSizes, wchar_t** defaultPageSize,
                         SDMKeyValueList** sheetSizes)
{
    return OnServerSession(
        session, [&](CJPWServer& s) { return s.GetPPDSheetInfo(pageSizes, defaultPageSize, sheetSizes); });
}

long JPW2GetPPDControlInfo(void* session, const wchar_t* key, wchar_t** displayName,
                           SDMKeyValueList** options, wchar_t** defaultValue)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (const long failure = s.HandleConnection()) return failure;
        return s.GetPPDControlInfoEx(key, displayName, options, defaultValue);
    });
}

long JPW2GetInstalledPPDControlInfo(void* session, const wchar_t* key, SDMKeyValueList** options,
                                    wchar_t** defaultValue)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        return JP22GetInstalledControlInfo(s.GetUISession(), key, nullptr, options, defaultValue) == JP_OK
                   ? 0
                   : JPW2_NO_CONTROL;
    });
}

long JPW2GetZFoldPPDSheetSizeInfo(void* session, const wchar_t* pageSize, wchar_t** sheetSize, bool* isZFold)
{
    return ForwardAsIs(session, JP22GetZFoldPPDSheetSizeInfo, pageSize, sheetSize, isZFold);
}

long JPW2IsOptionConstrained(void* session, const wchar_t* key, const wchar_t* option)
{
    return Forward(session, JP2IsOptionConstrained, key, option);
}

long JPW2GetControlOptionNames(void* session, int count, const wchar_t** keys, const wchar_t** options,
                               SDMKeyValueList** names)
{
    return Forward(session, JP2GetControlOptionNames, count, keys, options, names);
}

long JPW2GetControlConstraintFreeOptions(void* session, const wchar_t* key, const wchar_t* otherKey,
                                         SDMKeyValueList** options)
{
    return Forward(session, JP2GetControlConstraintFreeOptions, key, otherKey, options);
}

// ---------------------------------------------------------------------- Mixed media and covers

long JPW2ResetMixedMedia(void* session, bool zFold, int* mediaIds)
{
    return Forward(session, JPResetMixedMedia, zFold, mediaIds);
}

long JPW2GetMixedMediaInfo(void* session, int* flags)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (!flags) return JPW2_FAILED;
        *flags = GetMixedMediaFlags(s.GetUISession());
        return 0L;
    });
}

long JPW2GetMixedMediaToolTips(void* session, int mediaId, const wchar_t* duplex, wchar_t** toolTip)
{
    return Forward(session, JPGetMixedMediaToolTips, mediaId, duplex, toolTip);
}

long JPW2SetSheetMediaRanges(void* session, const JPMMRange* ranges, unsigned long count, bool reset,
                             const SDMKeyValueList* order)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (!ranges && count > 0) return JPW2_NO_OUTPUT;
        KeyValues pairs;
        for (unsigned long i = 0; i < count; i++)
            pairs.emplace_back(ranges[i].range, std::to_wstring(static_cast<int>(ranges[i].mediaId)));
        return ToJPW2Result(JP2SetMediaRanges(s.GetUISession(), MakeSDMList(pairs).get(), reset, order));
    });
}

long JPW2SetSheetMedia(void* session, int sheet, unsigned int mediaId)
{
    return OnServerSession(session, [&](CJPWServer&) {
        const std::wstring text = std::to_wstring(sheet);
        const JPMMRange range{text.c_str(), mediaId};
        return JPW2SetSheetMediaRanges(session, &range, 1, false, nullptr);
    });
}

long JPW2AddMediaRanges(void* session, const wchar_t* type, const wchar_t* range, unsigned int* mediaIds)
{
    return Forward(session, JP2AddMediaRanges, type, range, reinterpret_cast<int*>(mediaIds));
}

long JPW2GetMMSetting(void* session, unsigned int mediaId, SDMKeyValueList** settings)
{
    return Forward(session, JP2GetMMSetting, static_cast<int>(mediaId), settings);
}

long JPW2SetMediaUIInfo(void* session, MEDIA_UI_INTENT intent, const wchar_t* range, const wchar_t* duplex)
{
    return Forward(session, JP2SetMediaUIInfo, intent, range, duplex);
}

long JPW2SetMaxNumPapers(void* session, unsigned long count, bool sheets)
{
    return Forward(session, JP2SetMaxNumPapers, count, sheets);
}

long JPW2SetCoversOn(void* session, bool on)
{
    return Forward(session, JP2SetCoversOn, on);
}

long JPW2GetCoversDefined(void* session, int* front, int* back)
{
    return Forward(session, JP2GetCoversDefined, front, back);
}

long JPW2SetCoversDefined(void* session, int front, int back)
{
    return Forward(session, JP2SetCoversDefined, front, back);
}

long JPW2SetChapterStarts(void* session, const wchar_t* pages)
{
    return Forward(session, JP2SetChapterStarts, pages);
}

long JPW2GetMediaRanges(void* session, SDMKeyValueList** ranges)
{
    return Forward(session, JP2GetMediaRanges, ranges);
}

long JPW2SetMMSetting(void* session, const SDMKeyValueList* settings, int mediaId)
{
    return Forward(session, JP2SetMMSetting, settings, mediaId);
}

long JPW2GetMMProperties(void* session, const wchar_t* type, SDMKeyValueList** properties)
{
    return Forward(session, JP2GetMMProperties, type, properties);
}

long JPW2GetMMRangeString(void* session, const int* pages, unsigned long count, bool separate,
                          wchar_t** range)
{
    return Forward(session, JP2GetMMRangeString, pages, count, separate, range);
}

long JPW2GetPageDuplexRange(void* session, wchar_t** range)
{
    return Forward(session, JP2GetPageDuplexRange, range);
}

long JPW2SetPageDuplexRange(void* session, bool alsoPages)
{
    return Forward(session, JP2SetPageDuplexRange, alsoPages);
}

long JPW2ResetTabNums(void* session, const int* numbers, const int* mediaIds)
{
    return Forward(session, JP2ResetTabNums, numbers, mediaIds);
}

// ---------------------------------------------------------------------- Tabs and the paper catalog

long JPW2IsTabMedia(void* session, int mediaId)
{
    return Ask(session, JP2IsTabMedia, mediaId);
}

long JPW2GetPDFTabMediaOptions(void* session, const wchar_t* key, SDMKeyValueList** options, int* selected)
{
    return Ask(session, JP2GetPDFTabMediaOptions, key, options, selected);
}

long JPW2ChangingPDFTabMedia(void* session, const wchar_t* key, const wchar_t* value,
                             const SDMKeyValueList* current, wchar_t** constrained, SDMKeyValueList** options,
                             int* isPaperCatalog)
{
    return Ask(session, JP2ChangingPDFTabMedia, key, value, current, constrained, options, isPaperCatalog);
}

long JPW2IsMediaAvailable(void* session, const wchar_t* type)
{
    return Ask(session, JP2IsMediaAvailable, type);
}

long JPW2GetPaperCatalogItemIndex(void* session, const wchar_t* key, int* index)
{
    return Ask(session, JP2GetPaperCatalogItemIndex, key, index);
}

bool JPW2GetPaperCatalogItemKey(void* session, int index, wchar_t** key)
{
    return Ask(session, JP2GetPaperCatalogItemKey, index, key);
}

long JPW2MixedMediaConstraintDuplex(void* session, int jobIndex, const wchar_t* duplex, wchar_t** reason)
{
    return Ask(session, JP2MixedMediaConstraintDuplex, jobIndex, duplex, reason);
}

// ---------------------------------------------------------------------- Finishing sets

long JPW2SetFinishSets(void* session, const JPFinishSet* set)
{
    return OnServerSession(session, [&](CJPWServer& s) {
        if (!set) return JPW2_NO_OUTPUT;
        const String id = std::to_wstring(set->finishId);
        const KeyValues ranges = {KeyValue(set->second, id), KeyValue(set->first, id)};
        return ToJPW2Result(JP22SetFinishSets(s.GetUISession(), MakeSDMList(ranges).get()));
    });
}

long JPW2GetFinishSets(void* session, SDMKeyValueList** sets)
{
    return Forward(session, JP22GetFinishSets, sets);
}

long JPW2GetFinishIDFromSettings(void* session, unsigned int* finishId, const SDMKeyValueList* settings,
                                 bool add)
{
    return ForwardAsIs(session, JP22GetFinishIDFromSettings, reinterpret_cast<int*>(finishId), settings, add);
}

long JPW2GetSettingsFromFinishID(void* session, unsigned int finishId, SDMKeyValueList** settings)
{
    return ForwardAsIs(session, JP22GetSettingsFromFinishID, static_cast<int>(finishId), settings);
}

long JPW2GetFinishSubGroups(void* session, SDMKeyValueList** subGroups)
{
    return ForwardAsIs(session, JP22GetFinishSubGroups, subGroups);
}

long JPW2GetKeysInSubGroup(void* session, const wchar_t* subGroup, SDMKeyValueList** keys)
{
    return ForwardAsIs(session, JP22GetKeysInSubGroup, subGroup, keys);
}

long JPW2GetFinishType(void* session, const wchar_t* key, const wchar_t* option, JPW_FINISH_TYPE* type)
{
    return ForwardAsIs(session, JP22GetFinishType, key, option, type);
}

long JPW2GetMediaIDFromFinishID(void* session, int finishId, int* mediaId)
{
    return ForwardAsIs(session, JP22GetMediaIDFromFinishID, finishId, mediaId);
}

long JPW2CheckNonUIFinishingConstraints(void* session, int finishId, SDMKeyValueList* settings, int* limits)
{
    return ForwardAsIs(session, JP22CheckNonUIFinishingConstraints, finishId, settings, limits);
}

// ---------------------------------------------------------------------- Kept for older hosts

long JPW2GetPPDSheetInfoWithSource(void* session, SDMKeyValueList**, wchar_t**, SDMKeyValueList**,
                                   SDMKeyValueList**)
{
    return DoNothing(session);
}

long JPW2IsPaperShortEdgeFeed(void* session, const wchar_t*, bool*)
{
    return DoNothing(session);
}

long JPW2IsMixedMediaConstrained(void* session, const wchar_t*, bool, bool*)
{
    return DoNothing(session);
}

long JPW2SetTabBlankPageKO(void* session, bool)
{
    return DoNothing(session);
}
