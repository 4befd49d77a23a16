#include "TicketSettings.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/HostRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/JobFormItems.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/SessionWindow.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUIManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace
{
/// Nobody is asked, so what the ticket says is set also where a conflict is left.
class TicketWindow : public SessionWindow
{
    bool SolveUnasked(JPUISession& session, const Strings& kept) override
    {
        ConflictResolver conflict(session);
        if (conflict.ApplyUnasked(kept) || conflict.GetConflicts().empty()) return true;
        const ChecksSuspended unchecked(session.GetModel());
        const KeyValue& wanted = conflict.GetConflicts().front();
        session.GetModel().SetControlSetting(wanted.key, wanted.value);
        return true;
    }
};

/// What a ticket names, as keywords of the session.
struct Order {
    KeyValues settings;
    /// As in a job.
    KeyValues mixedMedia;
    /// For the cover that a booklet has.
    KeyValues cover;
};

/// Sizes have as many names as in a job, and are read as there.
Order ReadOrder(JPUISession& session, const KeyValues& settings)
{
    JPJob ticket(0, session.GetJobManager().GetJobID(0), {}, {}, session.m_iDevIndex);
    ticket.m_szSettings = settings;
    // Not every printer knows the second name.
    if (!HasAttribute(settings, kPageSize.size)) NamePageSizeOnce(ticket.m_szSettings);
    Order order;
    session.GetJobManager().GetJobSettings(&ticket, order.settings, order.mixedMedia);
    for (const auto& [key, value] : settings)
        if (wxString ofCover; key.StartsWith(L"Cover_", &ofCover))
            order.cover.emplace_back(WithStar(ofCover), value);
        else if (!IsMixedMediaAttribute(key) && !HasKey(order.settings, WithStar(key)))
            order.settings.emplace_back(WithStar(key), value);
    EraseIf(order.settings, [](const KeyValue& setting) { return IsUnknownSetting(setting.value); });
    return order;
}

bool ArePossible(const JPUISession& session, const KeyValues& settings)
{
    return std::all_of(settings.begin(), settings.end(),
                       [&](const KeyValue& setting) { return session.IsPossible(setting); });
}

/// A page size in points becomes the printer's size that matches. False for a custom one without its lengths.
bool FindPageSize(const JPUISession& session, KeyValues& settings)
{
    const int size = StrUtl::FindKey(settings, kPageSize.size, false);
    if (size < 0) return true;
    VYXRANGE points;
    points.SetRange(settings[size].value);
    // Documents measure to the hundredth, printers to the point.
    const auto round = [](uint64_t length) { return (length + 50) / 100 * 100; };
    const String option = session.GetPaperSizeSettingFromDimension(kPageSize.size, round(points.minimum),
                                                                   round(points.maximum));
    if (points.maximum > 0 && !option.empty()) settings[size].value = option;
    return settings[size].value != kPageSize.customOption ||
           session.GetModel().IsValidCustomSizeSetting(StrUtl::GetValue(settings, kPageSize.customSize));
}

/// A medium may be named in place of its id. False for one that the catalog lacks.
bool FindMedium(const JPUISession& session, const wchar_t* idKey, const wchar_t* nameKey, KeyValues& settings)
{
    const String name = StrUtl::GetValue(settings, nameKey);
    StrUtl::DeleteSet(settings, nameKey, false);
    String id = StrUtl::GetValue(settings, idKey);
    if (IsMedium(name) && !IsMedium(id)) {
        if (session.GetModel().GetControlOptionKeyFromName(Key::QZPCMID, name, id, kSelectedJobs, 0) < 0)
            return false;
        StrUtl::SetOrAppend(settings, {idKey, id});
    }
    return !IsMedium(id) || !SheetPaper(session, {{Key::QZPCMID, id}}).GetSettingsOfMedium().empty();
}

/// What it has takes the place of what is named beside it, but for the size in which a family comes.
void TakeMedium(const JPUISession& session, KeyValues& settings)
{
    KeyValues ofMedium = SheetPaper(session, settings).GetSettingsOfMedium();
    if (ofMedium.empty()) return;
    StrUtl::AppendSets({{kPageSize.customSize, kNoCustomSize}}, ofMedium, true);
    const bool isFamily = session.GetModel().IsPCFamilySupported();
    EraseIf(ofMedium, [&](const KeyValue& property) {
        return property.key == Key::QZPCMID ||
               (isFamily && (IsPageSizeKey(property.key) || property.key == Key::QZSizeName));
    });
    StrUtl::SetValues(ofMedium, settings);
}

/// It gets all that its medium has.
bool CompleteEntry(const JPUISession& session, KeyValues pageSize, MixedMediaSetting& entry)
{
    const QZControlInfo& model = session.GetModel();
    if (!model.GetMixedMediaInfo() || entry.header.value.empty() || !IsRangeOfHost(entry.header.value) ||
        !ArePossible(session, entry.props) || !FindMedium(session, Key::QZPCMID, Key::QZPCName, entry.props))
        return false;
    Strings keywords;
    model.GetMixedMediaInfo()->GetPageRangeProperties(keywords);
    EraseIf(pageSize, [](const KeyValue& setting) { return !IsPageSizeKey(setting.key); });
    entry.props = SheetPaper(session, pageSize).Complete(entry.props, keywords);
    model.ConvertPCFMIdtoPCMId(entry.props);
    return true;
}

/// An entry takes the place of the one with its number; without a value it only takes that off. The cover of
/// a booklet comes with the booklet, which is still to be set.
bool SetEntries(JPUISession& session, Order& order)
{
    if (order.mixedMedia.empty()) return true;
    JobManager& jobs = session.GetJobManager();
    QZControlInfo& model = session.GetModel();
    const String booklet = HasKey(order.settings, Key::QZRIPBooklet)
                               ? StrUtl::GetValue(order.settings, Key::QZRIPBooklet)
                               : model.GetSetting(Key::QZRIPBooklet);
    KeyValues& job = jobs.GetJob(0)->m_szSettings;
    MixedMediaRanges entries = JobForm::TakeEntries(job);
    for (auto& [number, entry] : JobForm::TakeEntries(order.mixedMedia)) {
        entries.erase(number);
        if (entry.header.value.empty() && entry.props.empty()) continue;
        if (!CompleteEntry(session, order.settings, entry)) return false;
        if (BookletType::Find(booklet) && QZMixedMediaSettings::IsCoverSetting(entry.props))
            StrUtl::AppendSets(entry.props, order.cover, true);
        else
            entries[number] = std::move(entry);
    }
    int number = 0;
    for (const auto& entry : entries)
        JobForm::AppendEntry(number++, entry.second, job);
    for (const KeyValue& setting : order.mixedMedia)
        StrUtl::SetOrAppend(job, setting);

    const int device = session.m_iDevIndex;
    jobs.SetJobsData({{device, session.GetServer().GetServerDefaults(device)}}, session.IsImposeUIOn());
    model.LoadSelectedJobs();
    model.GetMultiJobInfo()->MarkUnsaved(0, Key::QZMMInUse);
    return true;
}

/// The size of the pages and the medium of the cover, where the job has them as they are named. Beside the
/// size name of a family the size does not count.
KeyValues GetPresentPaper(const QZControlInfo& model, const KeyValues& settings)
{
    KeyValues present;
    for (const KeyValue& setting : settings) {
        const bool isSize = setting.key == kPageSize.size && !HasKey(settings, Key::QZSizeName);
        const String keyword = isSize ? model.GetPaperSizeKey() : String(Key::QZCoverSizePCMID);
        if ((isSize || setting.key == keyword) && IsDefinite(setting.value) &&
            model.GetSetting(keyword) == setting.value)
            present.push_back(setting);
    }
    return present;
}

/// The size may have ended the medium, a bound book is never without its cover, and parts that are finished
/// apart make no booklet.
bool IsCarriedOut(const KeyValues& settings, const QZControlInfo& model)
{
    const bool foldsParts = BookletType::Find(StrUtl::GetValue(settings, Key::QZRIPBooklet)) &&
                            model.GetSetting(Key::QZSubsetFinishingInUse) == kTrue;
    const bool lacksMedium =
        IsMedium(StrUtl::GetValue(settings, Key::QZPCMID)) && !IsMedium(model.GetSetting(Key::QZPCMID));
    const bool hasCover = StrUtl::GetValue(settings, Key::QZBookCoverEnabled) == kFalse &&
                          IsWrapCoverBook(model.GetSetting(Key::QZRIPBooklet));
    return !lacksMedium && !hasCover && !foldsParts;
}
}  // namespace

bool SetTicketSettings(JPUISession& session, const KeyValues& settings)
{
    session.GetUIManager().SetStandIn(std::make_unique<TicketWindow>());
    Order order = ReadOrder(session, settings);
    KeyValues& named = order.settings;
    const auto isMisplaced = [](const KeyValue& setting) {
        return IsOfEntriesAlone(setting.key) && setting.value != kNone;
    };
    if (AnyOf(named, isMisplaced) || !ArePossible(session, order.cover) || !FindPageSize(session, named) ||
        !FindMedium(session, Key::QZPCMID, Key::QZPCName, named) ||
        !FindMedium(session, Key::QZCoverSizePCMID, Key::QZCoverSizePCName, named) ||
        !SetEntries(session, order))
        return false;
    TakeMedium(session, named);
    const String job = session.GetJobManager().GetJobID(0);
    const KeyValues paper = GetPresentPaper(session.GetModel(), named);
    if (!session.UpdateImposeJob(job.wc_str(), MakeSDMList(named).get())) return false;
    // To a host's list, what the job has already is no choice, and the rest may have ended it.
    if (GetPresentPaper(session.GetModel(), paper).size() < paper.size() &&
        !session.UpdateImposeJob(job.wc_str(), MakeSDMList(paper).get()))
        return false;
    if (!order.cover.empty()) session.UpdateCoverMixedMediaSetting(order.cover);

    // What the printer would do by itself today is ordered all the same.
    for (const KeyValue& setting : named)
        if (!setting.value.empty() && setting.key != Key::QZMMInUse)
            session.GetModel().GetMultiJobInfo()->MarkUnsaved(0, setting.key);
    return IsCarriedOut(named, session.GetModel());
}
