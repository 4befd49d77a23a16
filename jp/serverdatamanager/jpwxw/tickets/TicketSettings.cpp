#include "TicketSettings.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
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
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace
{
/// Nobody is asked, so what the ticket says is set also where a conflict is left.
class TicketWindow : public SessionWindow
{
public:
    explicit TicketWindow(JPUISession& session) : m_mixedMedia(session) {}

private:
    MixedMediaPanel* GetMixedMediaUI() override { return &m_mixedMedia; }
    bool SolveUnasked(JPUISession& session, const Strings& kept) override
    {
        ConflictResolver conflict(session);
        if (conflict.ApplyUnasked(kept) || conflict.GetConflicts().empty()) return true;
        const ChecksSuspended unchecked(session.GetModel());
        const KeyValue& wanted = conflict.GetConflicts().front();
        session.GetModel().SetControlSetting(wanted.key, wanted.value);
        return true;
    }

    MixedMediaEditor m_mixedMedia;
};

/// What a ticket names, as keywords of the session.
struct Order {
    /// With JobForm::kRangeNum where it also names entries, which are in the job by then, and stay.
    KeyValues settings;
    /// As in a job.
    KeyValues mixedMedia;
    /// For the cover that a booklet has.
    KeyValues cover;
};

/// The list is read as if it were a job, for sizes have as many names there.
Order ReadOrder(JPUISession& session, const KeyValues& settings)
{
    JPJob ticket(0, session.GetJobManager().GetJobID(0), {}, {}, session.m_iDevIndex);
    ticket.m_szSettings = settings;
    // Not every printer knows "*QZUserPageSize".
    if (!HasAttribute(settings, kPageSize.size)) NamePageSizeOnce(ticket.m_szSettings);
    if (!IsOneOf(GetAttribute(settings, kPageSize.size), {L"", kPageSize.customOption}))
        StrUtl::DeleteSet(ticket.m_szSettings, WithoutStar(kPageSize.customSize), false);
    Order order;
    session.GetJobManager().GetJobSettings(&ticket, order.settings, order.mixedMedia);
    for (const auto& [key, value] : settings)
        if (wxString ofCover; key.StartsWith(L"Cover_", &ofCover))
            order.cover.emplace_back(WithStar(ofCover), value);
        else if (!IsMixedMediaAttribute(key) && !HasKey(order.settings, WithStar(key)))
            order.settings.emplace_back(WithStar(key), value);
    // In a session with one page size, that has been read from the print size by now.
    const bool hasPrintSize =
        session.GetModel().GetPaperSizeKey() == kPrintSize.size || !HasKey(order.settings, kPageSize.size);
    EraseIf(order.settings, [&](const KeyValue& setting) {
        return IsUnknownSetting(setting.value) ||
               (!hasPrintSize && IsOneOf(setting.key, {kPrintSize.size, WithStar(kPrintSize.customSize)}));
    });
    const auto isEntry = [](const KeyValue& item) { return item.key.StartsWith(JobForm::kRangeNum); };
    if (AnyOf(order.mixedMedia, isEntry)) order.settings.emplace_back(JobForm::kRangeNum);
    return order;
}

/// A page size in points becomes the printer's size that matches; other lengths stay, for a custom one. False
/// for a custom size without any.
bool ResolvePageSize(const JPUISession& session, KeyValues& settings)
{
    const int size = StrUtl::FindKey(settings, kPageSize.size, false);
    if (size < 0) return !HasKey(settings, kPrintSize.size);
    VYXRANGE points;
    points.SetRange(settings[size].value);
    // Documents measure to the hundredth, printers to the point.
    const auto round = [](uint64_t length) { return (length + 50) / 100 * 100; };
    const String option = session.GetPaperSizeSettingFromDimension(kPageSize.size, round(points.minimum),
                                                                   round(points.maximum));
    const bool isKnown = !option.empty() && option != kPageSize.customOption;
    if (points.maximum > 0 && isKnown) settings[size].value = option;
    return settings[size].value != kPageSize.customOption ||
           session.GetModel().IsValidCustomSizeSetting(StrUtl::GetValue(settings, kPageSize.customSize));
}

/// A medium may be named in place of its id. Who hands back all that he has read may have changed one of the
/// two: that is meant. False for a medium that the catalog lacks.
bool ResolveMedium(const JPUISession& session, const KeyValues& former, const wchar_t* idKey,
                   const wchar_t* nameKey, KeyValues& settings)
{
    const String name = StrUtl::GetValue(settings, nameKey);
    StrUtl::DeleteSet(settings, nameKey, false);
    String id = StrUtl::GetValue(settings, idKey);
    const bool isOther = id == StrUtl::GetValue(former, idKey) && name != StrUtl::GetValue(former, nameKey);
    if (IsMedium(name) && (isOther || !IsMedium(id))) {
        if (session.GetModel().GetControlOptionKeyFromName(Key::QZPCMID, name, id, kSelectedJobs, 0) < 0)
            return false;
        StrUtl::SetOrAppend(settings, {idKey, id});
    }
    return !IsMedium(id) || !SheetPaper(session, {{Key::QZPCMID, id}}).GetSettingsOfMedium().empty();
}

/// What is named beside a medium gives way to what that has. Of a family, the size name comes before the
/// size.
void DropWhatMediumHas(const JPUISession& session, KeyValues& settings)
{
    const KeyValues ofMedium = SheetPaper(session, settings).GetSettingsOfMedium();
    if (ofMedium.empty()) return;
    const String sizeName = StrUtl::GetValue(settings, Key::QZSizeName);
    const bool isFamily = session.GetModel().IsPCFamilySupported();
    const bool comesInPageSize = isFamily && IsOneOf(sizeName, {L"", kCustomSizeName});
    EraseIf(settings, [&](const KeyValue& setting) {
        if (setting.key == Key::QZPCMID) return false;
        if (setting.key == Key::QZSizeName) return !isFamily;
        return IsPageSizeKey(setting.key) ? !comesInPageSize : HasKey(ofMedium, setting.key);
    });
}

/// It gets all that its medium has. False for one that the printer cannot have.
bool CompleteEntry(const JPUISession& session, KeyValues pageSize, const KeyValues& former,
                   MixedMediaSetting& entry)
{
    const QZControlInfo& model = session.GetModel();
    const auto isImpossible = [&](const KeyValue& property) { return !session.IsPossible(property); };
    if (!model.GetMixedMediaInfo() || entry.props.empty() || entry.header.value.empty() ||
        !IsRangeOfHost(entry.header.value) || AnyOf(entry.props, isImpossible) ||
        !ResolveMedium(session, former, Key::QZPCMID, Key::QZPCName, entry.props))
        return false;
    Strings keywords;
    model.GetMixedMediaInfo()->GetPageRangeProperties(keywords);
    // What has come back beside another medium was that of the former one.
    const String medium = StrUtl::GetValue(former, Key::QZPCMID);
    if (IsMedium(medium) && StrUtl::GetValue(entry.props, Key::QZPCMID) != medium)
        DropWhatMediumHas(session, entry.props);
    EraseIf(pageSize, [](const KeyValue& setting) { return !IsPageSizeKey(setting.key); });
    entry.props = SheetPaper(session, pageSize).Complete(entry.props, keywords);
    model.ConvertPCFMIdtoPCMId(entry.props);
    return true;
}

/// A medium of a family has a size, while the family alone comes in that of the pages.
bool NamesSize(const QZControlInfo& model, const KeyValues& entry)
{
    return IsMedium(GetSizeNameOfMember(model, StrUtl::GetValue(entry, Key::QZPCMID))) ||
           AnyOf(entry, [](const KeyValue& property) {
               return (property.key == Key::QZSizeName || IsPageSizeKey(property.key)) &&
                      !IsOneOf(property.value, {L"", kDocumentDefault, kSameAsPageSize});
           });
}

/// Another tab of the job may have a text of the name that a new one gives to its own.
void RenameText(const KeyValues& job, const KeyValues& former, KeyValues& tab, KeyValues& ordered)
{
    const auto has = [](const KeyValues& list, const String& text) {
        return AnyOf(list, [&](const KeyValue& item) { return item.key.StartsWith(text + L"_"); });
    };
    const KeyValue text(JobForm::kRangeProp, StrUtl::GetValue(tab, JobForm::kRangeProp));
    if (StrUtl::FindKeyValue(former, text) >= 0 || !has(job, text.value) || !has(ordered, text.value)) return;
    String name = text.value;
    for (int n = 0; has(job, name) || has(ordered, name); ++n)
        name = QZMixedMediaInfo::GetTabAnnoKey(n);
    StrUtl::SetValue(tab, {text.key, name});
    for (KeyValue& item : ordered)
        if (item.key.StartsWith(text.value + L"_")) item.key.replace(0, text.value.length(), name);
}

/// An entry takes the place of the one with its number; without a value it only takes that off. The cover of
/// a booklet has no number, and follows the booklet, which is still to be set.
bool SetEntries(JPUISession& session, const KeyValues& settings, Order& order)
{
    if (order.mixedMedia.empty()) return true;
    JobManager& jobs = session.GetJobManager();
    QZControlInfo& model = session.GetModel();
    const String booklet = HasKey(settings, Key::QZRIPBooklet) ? StrUtl::GetValue(settings, Key::QZRIPBooklet)
                                                               : model.GetSetting(Key::QZRIPBooklet);
    const auto isOfBooklet = [&](const MixedMediaSetting& entry) {
        return BookletType::Find(booklet) && QZMixedMediaSettings::IsCoverSetting(entry.props);
    };
    KeyValues& job = jobs.GetJob(0)->m_szSettings;
    int count = 0;
    MixedMediaRanges entries;
    for (auto& [number, entry] : JobForm::TakeEntries(job))
        if (isOfBooklet(entry))
            JobForm::AppendEntry(count++, entry, job);
        else
            entries[number] = std::move(entry);
    for (auto& [number, entry] : JobForm::TakeEntries(order.mixedMedia)) {
        const MixedMediaSetting former = std::exchange(entries[number], {});
        entries.erase(number);
        if (entry.header.value.empty() && entry.props.empty()) continue;
        const bool namesSize = NamesSize(model, entry.props);
        if (entry.props.empty()) entry.props = former.props;
        if (!CompleteEntry(session, settings, former.props, entry)) return false;
        RenameText(job, former.props, entry.props, order.mixedMedia);
        if (isOfBooklet(entry)) {
            StrUtl::AppendSets(entry.props, order.cover, true);
            continue;
        }
        if (namesSize) entry.props.emplace_back(Key::KeepsSize, kTrue);
        entries[number] = std::move(entry);
    }
    const auto isTabPage = [](const auto& entry) { return QZMMSetting::IsPDFTab(entry.second.props); };
    const auto isTab = [](const auto& entry) {
        return StrUtl::GetValue(entry.second.props, Key::QZMMInsType) == L"Tab";
    };
    if (AnyOf(entries, isTabPage) && AnyOf(entries, isTab)) return false;
    for (const auto& entry : entries)
        JobForm::AppendEntry(count++, entry.second, job);
    if (GetAttribute(order.mixedMedia, Attribute::ChaptersOn) == kFalse)
        StrUtl::SetOrAppend(order.mixedMedia, KeyValue(Attribute::Chapters));
    for (const KeyValue& setting : order.mixedMedia)
        StrUtl::SetOrAppend(job, setting);

    const int device = session.m_iDevIndex;
    jobs.SetJobsData({{device, session.GetServer().GetServerDefaults(device)}}, session.IsImposeUIOn());
    model.LoadSelectedJobs();
    EraseIf(job, [](const KeyValue& item) {
        return item.key.StartsWith(JobForm::kRangeProp) &&
               JobForm::ReadProperty(item.value).key == Key::KeepsSize;
    });
    // Nothing at all would leave the model as it is.
    if (!AnyOf(job, [](const KeyValue& setting) { return IsMixedMediaAttribute(setting.key); }))
        session.DropEntries();
    model.GetMultiJobInfo()->MarkUnsaved(0, Key::QZMMInUse);
    return true;
}

/// Nothing to do without a booklet.
bool SetCover(JPUISession& session, KeyValues settings)
{
    const QZMixedMediaInfo* mixedMedia = session.GetModel().GetMixedMediaInfo();
    // So are all of them.
    StrUtl::DeleteSet(settings, L"*IsCover", false);
    if (settings.empty() || !mixedMedia || !session.GetModel().IsBookletJob(kSelectedJobs)) return true;
    MMSettingData& entries = *mixedMedia->m_settings->GetSettingData(kSelectedJobs);
    const QZMMSetting* front = entries.GetFrontCoverSettingPtr();
    const QZMMSetting* cover = front ? front : entries.GetBackCoverSettingPtr();
    return !cover || session.SetMMSetting(settings, cover->m_mediaId);
}

/// Parts that are finished apart make no booklet, the size may have ended the medium, and a bound book is
/// never without its cover.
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

bool ResolveNames(JPUISession& session, KeyValues& settings)
{
    const auto isMisplaced = [](const KeyValue& setting) {
        return IsOfEntriesAlone(setting.key) && setting.value != kNone;
    };
    SDMList read;
    session.GetPICJobProperties(session.GetJobManager().GetJobID(0).wc_str(), read.Out());
    const KeyValues former = ToKeyValues(read.get());
    if (AnyOf(settings, isMisplaced) || !ResolvePageSize(session, settings) ||
        !ResolveMedium(session, former, Key::QZPCMID, Key::QZPCName, settings) ||
        !ResolveMedium(session, former, Key::QZCoverSizePCMID, Key::QZCoverSizePCName, settings))
        return false;
    for (const auto& [medium, size, family] :
         {std::tuple(Key::QZPCMID, Key::QZSizeName, Key::QZPCMGID),
          {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName, Key::QZCoverSizePCMGID}}) {
        // What has come back beside another medium was that of the former one.
        if (StrUtl::GetValue(settings, medium) != StrUtl::GetValue(former, medium))
            EraseIf(settings, [&, size = size, family = family](const KeyValue& setting) {
                return IsOneOf(setting.key, {size, family}) && StrUtl::FindKeyValue(former, setting) >= 0;
            });
        if (!session.GetModel().IsPCFamilySupported()) continue;
        // Beside "none" a family is named for a size of its own. Else it follows from the medium.
        const String named = StrUtl::GetValue(settings, family);
        if (IsMedium(named) && StrUtl::GetValue(settings, medium) == kNoMedium)
            StrUtl::SetValue(settings, {medium, named});
        StrUtl::DeleteSet(settings, family, false);
    }
    return true;
}

bool Set(JPUISession& session, Order order)
{
    const Strings keys = KeysOf(order.settings);
    DropWhatMediumHas(session, order.settings);
    const String job = session.GetJobManager().GetJobID(0);
    if (!session.UpdateImposeJob(job.wc_str(), MakeSDMList(order.settings).get(), true) ||
        !SetCover(session, order.cover))
        return false;
    QZControlInfo& model = session.GetModel();
    for (const String& key : keys) {
        // What the printer would do by itself today is ordered all the same.
        if (key != Key::QZMMInUse) model.GetMultiJobInfo()->MarkUnsaved(0, key);
        // The window would cut it.
        const int longest = model.GetTextControlMaxLength(key);
        const String text = StrUtl::GetValue(order.settings, key);
        if (longest > 0 && text.length() > static_cast<size_t>(longest))
            model.FindSettingControl(key)->m_jobSettings.Set(0, text);
    }
    return IsCarriedOut(order.settings, model);
}
}  // namespace

bool SetTicketSettings(JPUISession& session, const KeyValues& ofPrinter, const KeyValues& settings)
{
    Order first = ReadOrder(session, ofPrinter);
    Order order = ReadOrder(session, settings);
    session.GetUIManager().SetStandIn(std::make_unique<TicketWindow>(session));
    if (!ResolveNames(session, first.settings) || !ResolveNames(session, order.settings) ||
        !ResolveMedium(session, {}, Key::QZPCMID, Key::QZPCName, order.cover))
        return false;
    // A virtual printer has its entries for its own pages, whatever those are.
    if (HasKey(first.settings, JobForm::kRangeNum)) first.settings.emplace_back(Key::KeepsSize);
    if (HasKey(order.settings, JobForm::kRangeNum))
        StrUtl::SetOrAppend(first.settings, KeyValue(JobForm::kRangeNum));
    KeyValues all = order.settings;
    StrUtl::AppendSets(first.settings, all, true);
    return SetEntries(session, all, order) && Set(session, std::move(first)) &&
           Set(session, std::move(order));
}
