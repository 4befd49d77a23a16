/*
 * Decides what the mixed media dialogs may offer for the selected jobs: whether entries, covers
 * and tabs are allowed, which properties and option values a kind of entry has, which papers the
 * catalog lists, and how a conflict is settled before an entry is written. Raw answers come from
 * the model and from MixedMedia(), and are narrowed here by booklet type, host mode and
 * differences between jobs. Option names run from ReadConstraintFreeOptionNames through
 * GetConstraintFreeOptionNames to IsMediaAvailable and SetPaperCatalogFilter. Several queries hold
 * a ConstraintsSuspended object, so that an entry's own properties don't restrict the answer.
 */
#include "EntryTexts.h"
#include "MixedMediaEditor.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/server/ServerLocale.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/media/JPPaperCatalog.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"

#include <set>

namespace
{
/// What a host's request for a cover asks of its dialog.
constexpr int kCoverWithDuplex = 1;

// MM_IMPOSED_COVER does not count here, so the special treatment of covers below passes it by.
bool IsCover(enumMMSettingType kind)
{
    return kind == MM_FRONT_COVER || kind == MM_BACK_COVER;
}

std::vector<JPPaperCatalog::Offer> Offer(const Strings& names)
{
    std::vector<JPPaperCatalog::Offer> offers;
    for (const String& name : names)
        offers.push_back({name, true});
    return offers;
}
}  // namespace

// ---------------------------------------------------------------------- What the jobs allow

MixedMediaEditor::Allowed MixedMediaEditor::GetAllowed(bool withStrip) const
{
    // `withStrip` lifts the ban on books with a wrap cover. Without it such a book gets no
    // entries, and the booklet keyword is given as the reason.
    const QZControlInfo& model = Model();
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    Allowed allowed;
    // One job with pad printing on is enough to rule subsets out. A job whose setting can't be
    // read doesn't count against them.
    allowed.finishingSubsets = std::none_of(jobs.begin(), jobs.end(), [&](int job) {
        KeyValue pads(Key::QZPadPrinting);
        return model.GetJobControlSetting(job, pads) >= 0 && pads.value == kTrue;
    });
    // Under customization only the show state of the setting matters. The return comes before the
    // job checks, so no reasons are given, and `shown` starts as true in case the model leaves it
    // untouched.
    if (m_session.GetUiType().customization) {
        bool shown = true;
        model.GetControlShowHide(Key::QZMMInUse, shown);
        allowed.entries = allowed.coversAndTabs = shown;
        return allowed;
    }

    String booklet;
    const bool hasBooklet = model.GetControlCurrentSetting(Key::QZRIPBooklet, booklet) >= 0;
    const bool isBook = model.m_bMixedMediaBooklet && AreWrapCoverBooks(model);
    bool enabled = false;
    model.GetControlEnabled(Key::QZMMInUse, enabled);
    bool blocked = false;
    // The constraint can only be asked against a known booklet value. Without one `blocked` stays
    // false.
    if (hasBooklet)
        model.IsControlOptionConstrainedByOption({Key::QZMMInUse, kTrue}, {Key::QZRIPBooklet, booklet},
                                                 blocked);
    const auto isImposed = [&](int job) { return m_session.GetJobManager().GetJobsImposeFlag({job}); };
    const auto canMapMedia = [&](int job) { return m_session.GetJobManager().CanMapPageDevice(job); };
    const bool mapsMedia = model.IsSPDMediaMappingEnabled(kSelectedJobs) && AnyOf(jobs, canMapMedia);

    // A host that opens single dialogs has the setting itself disabled.
    allowed.entries = !m_session.IsJobReadOnly() && (!isBook || withStrip) && (enabled || IsForHost()) &&
                      !blocked && !AnyOf(jobs, isImposed) && !mapsMedia &&
                      !m_session.IsSequenceFormat(kSelectedJobs);
    // Only the existence of the cover matters; its kind and properties are thrown away.
    const auto hasCoverOfBooklet = [&](int job) {
        enumMMSettingType kind = MM_NONE;
        KeyValues cover;
        return MixedMedia().GetBMCoverSetting(kind, cover, job);
    };
    const bool hasBookletCover = hasBooklet && AnyOf(jobs, hasCoverOfBooklet);
    // Stricter than `entries`: a booklet that already has its own cover can still take page
    // ranges, but no further covers or tabs. Such a job ends with entries true, coversAndTabs
    // false and QZRIPBooklet among the reasons.
    allowed.coversAndTabs = allowed.entries && !hasBookletCover;
    if ((isBook && !withStrip) || blocked || hasBookletCover) allowed.reasons.emplace_back(Key::QZRIPBooklet);
    if (mapsMedia) allowed.reasons.emplace_back(Key::QZUseSPDMediaMapping);
    if (model.IsMixedFinishEnabled(kSelectedJobs)) allowed.reasons.push_back(model.GetFinishInUseKey());
    // A refusal by the job manager replaces the reasons gathered so far instead of joining them.
    // The flags stay as they were computed.
    if (const String refusal = m_session.GetJobManager().GetRefusal({}); !refusal.empty())
        allowed.reasons = {refusal};
    return allowed;
}

// ---------------------------------------------------------------------- Properties

int MixedMediaEditor::GetProperties(enumMMSettingType kind, Strings& keywords)
{
    return ReadProperties(kind, keywords);
}

// The const core of GetProperties, which GetShownProperties needs as well. The result code is
// passed on unchanged, and the list is filtered whatever the code says.
int MixedMediaEditor::ReadProperties(enumMMSettingType kind, Strings& keywords) const
{
    const int result = MixedMedia().GetProperties(kind, keywords);
    // The dialog has a list of its own for that.
    if (IsCover(kind)) StrUtl::DeleteKey(keywords, Key::QZBookCoverInType);
    if (!Model().IsPCFamilySupported()) StrUtl::DeleteKey(keywords, Key::QZSizeName);
    return result;
}

Strings MixedMediaEditor::GetShownProperties(const EntryTask& task) const
{
    Strings keywords;
    ReadProperties(task.kind, keywords);
    // A host sees the duplex control for a cover only if it asked for it through coverInfo.
    if (IsCover(task.kind) && IsForHost() && task.coverInfo != kCoverWithDuplex)
        StrUtl::DeleteKey(keywords, Key::QZDuplex);
    // Drops the page size keyword that is not in use, so that the dialog doesn't show two controls
    // for one size.
    EraseIf(keywords, [this](const String& keyword) { return IsOtherPageSize(keyword); });
    if (task.kind == MM_TAB) return keywords;
    // Each keyword found moves to the front, so the last one tried ends up first. InputSlot,
    // QZPCMID, QZSizeName, PageSize becomes PageSize, QZPCMID, QZSizeName, InputSlot when PageSize
    // is the paper size key. Tabs have returned above and keep the order they came in.
    for (const String& first : {String(Key::QZSizeName), String(Key::QZPCMID), Model().GetPaperSizeKey()}) {
        if (!Has(keywords, first)) continue;
        StrUtl::DeleteKey(keywords, first);
        keywords.insert(keywords.begin(), first);
    }
    return keywords;
}

bool MixedMediaEditor::IsOtherPageSize(const String& keyword) const
{
    return IsOneOf(keyword, {Key::PageSize, Key::QZPrintSize}) && keyword != Model().GetPaperSizeKey();
}

bool MixedMediaEditor::IsBlankProperty(const String& keyword) const
{
    Strings keywords;
    MixedMedia().GetProperties(MM_BLANK_INSERT, keywords);
    return Has(keywords, keyword);
}

/// What one of several jobs forbids is offered for none.
void MixedMediaEditor::GetConstraintFreeOptionNames(enumMMSettingType kind, const String& keyword,
                                                    Strings& names, Strings& keys) const
{
    // The first read is for the selection as a whole. The passes below only take names away from
    // it.
    ReadConstraintFreeOptionNames(kind, keyword, names, keys);
    const std::vector<int> all = m_session.GetSelectedJobs();
    if (all.size() < 2) return;
    OneJobAtATime eachJob(Model(), all);
    // Alike jobs give the same answer, so one job of each group is asked. A single group has been
    // answered by the first read.
    const std::vector<std::vector<int>> unlike = eachJob.GroupAlikeJobs();
    if (unlike.size() < 2) return;
    // Names and keys are erased at the same index below, so both lists need the same length first.
    keys.resize(names.size());
    for (const std::vector<int>& jobs : unlike) {
        eachJob.TurnTo(jobs.front());
        Strings ofJob, keysOfJob;
        ReadConstraintFreeOptionNames(kind, keyword, ofJob, keysOfJob);
        const std::set<String> offered(ofJob.begin(), ofJob.end());
        // Runs backwards so that an erasure doesn't shift names still to be checked. With the
        // document default, A4 and A3 listed and a group that offers only A4, A3 goes, while the
        // default stays although the group doesn't list it.
        for (size_t i = names.size(); i-- > 0;)
            if (names[i] != kDocumentDefault && !offered.count(names[i])) {
                names.erase(names.begin() + i);
                keys.erase(keys.begin() + i);
            }
    }
}

// Sends each kind to the query made for it. A kind without a case leaves both lists as they came,
// which is why IsMediaAvailable turns MM_PDF_TAB into MM_TAB_PAGE_RANGE before it gets here.
void MixedMediaEditor::ReadConstraintFreeOptionNames(enumMMSettingType kind, const String& keyword,
                                                     Strings& names, Strings& keys) const
{
    QZMixedMediaInfo& info = MixedMedia();
    switch (kind) {
        case MM_PAGE_RANGE:
        case MM_TAB_PAGE_RANGE:
        case MM_IMPOSED:
            // These three kinds share one query and are told apart by the kind passed along.
            info.GetPageRangeConstraintFreeControlOptionNames(keyword, names, keys, kind);
            break;
        case MM_BLANK_INSERT:
            info.GetBlankPageConstraintFreeControlOptionNames(keyword, names, keys);
            break;
        case MM_TAB:
            info.GetTabConstraintFreeControlOptionNames(keyword, names, keys);
            break;
        case MM_FRONT_COVER:
        case MM_BACK_COVER:
        case MM_IMPOSED_COVER:
            info.GetCoverConstraintFreeControlOptionNames(keyword, names, keys);
            break;
        default:
            break;
    }
}

// Only the two covers and tab page ranges have such settings. Other kinds get kFailed with the
// properties untouched, and `valuesDiffer` matters for covers alone.
int MixedMediaEditor::GetConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties,
                                                bool valuesDiffer)
{
    if (IsCover(kind))
        return MixedMedia().GetMixedMediaConstraintFreeSettings(kind, properties, valuesDiffer);
    return kind == MM_TAB_PAGE_RANGE ? MixedMedia().GetTabRangeConstraintFreeSettings(properties, -1)
                                     : kFailed;
}

bool MixedMediaEditor::IsOffered(enumMMSettingType kind) const
{
    if (!IsCover(kind)) return true;
    // The cover wrapped around a book is kept as its back cover, so the front is not offered
    // there.
    if (AreWrapCoverBooks(Model())) return kind == MM_BACK_COVER;
    return MixedMedia().m_coverPages || Model().IsBookletJob(kSelectedJobs);
}

bool MixedMediaEditor::IsMediaAvailable(const String& type)
{
    enumMMSettingType kind = GetTypeFromString(type);
    if (!IsOffered(kind)) return false;
    // Inserted sheets count as available before a single option is looked at.
    if (QZMMSetting().IsInsertionType(kind)) return true;
    if (kind == MM_PDF_TAB) kind = MM_TAB_PAGE_RANGE;
    Strings keywords;
    GetProperties(kind, keywords);
    // With the properties' own constraints suspended, the present value of one doesn't thin out
    // the options of another. The object must live until the check below is done.
    const ConstraintsSuspended off(Model(), keywords);
    // A single property whose option list comes back empty makes the whole type unavailable.
    return std::all_of(keywords.begin(), keywords.end(), [&](const String& keyword) {
        Strings names, keys;
        GetConstraintFreeOptionNames(kind, keyword, names, keys);
        // A number or text can always be given.
        return !names.empty() || !Model().FindOptionControl(keyword);
    });
}

String MixedMediaEditor::SwitchFrontBackCoverMode(const String& side) const
{
    // Front is tested first, so a text with both words counts as front. A text with neither, such
    // as "None", comes back unchanged, as does one without a counterpart among the options of
    // QZMMCover.
    const bool isFront = side.Contains(L"Front");
    if (!isFront && !side.Contains(L"Back")) return side;
    Strings sides;
    Model().GetControlOptionKeys(Key::QZMMCover, sides);
    const auto other = std::find_if(sides.begin(), sides.end(), [=](const String& option) {
        return option.Contains(isFront ? L"Back" : L"Front");
    });
    return other == sides.end() ? side : *other;
}

// ---------------------------------------------------------------------- The paper catalog

void MixedMediaEditor::SetPaperCatalogFilter(enumMMSettingType kind, JPPaperCatalog& catalog) const
{
    Strings names, keys;
    // Tab kinds take their sizes from the session's tab media and not from the constraint query.
    // MM_NONE leaves the catalog without a filter.
    if (kind == MM_TAB_PAGE_RANGE || kind == MM_TAB_INSERT || kind == MM_PDF_TAB) {
        KeyValues sizes;
        m_session.GetPDFTabMediaOptions(Key::PageSize, sizes);
        StrUtl::GetStringArray(sizes, names, true);
        // Asks whether a custom page size clashes with the insertion type "Tab"; the filter takes
        // the opposite, whether custom sizes may stay.
        bool noCustomSizes = false;
        Model().IsControlOptionConstrainedByOption({Key::PageSize, Model().GetCustomPageSizeOptionKey()},
                                                   {Key::QZMMInsType, L"Tab"}, noCustomSizes);
        catalog.SetTabMediaFilter(Offer(names), m_session.IsRegularTabMediaSize(), !noCustomSizes);
    } else if (kind != MM_NONE) {
        GetConstraintFreeOptionNames(kind, Key::PageSize, names, keys);
        JPPaperCatalog::Match match;
        match.keepCustomSizes = true;
        catalog.SetMixedMedia(Offer(names), match);
    }
}

bool MixedMediaEditor::OpenPaperCatalogUI(wxWindow* parent, enumMMSettingType kind, const String& key,
                                          int* item)
{
    Strings own;
    MixedMedia().GetProperties(kind, own);
    // Holds until the method returns, because both the filter and the open dialog work under it.
    const ConstraintsSuspended off(Model(), own);
    JPPaperCatalog catalog(m_session);
    SetPaperCatalogFilter(kind, catalog);
    // Hosts count families, and the dialog lists their media.
    const auto chosen = SettingDialogs::Of(m_session.m_sessionId)
                            .ChooseFromPaperCatalog(m_session.m_sessionId, FindParent(parent), catalog,
                                                    m_session.GetMediumInPresentSize(key, kSelectedJobs));
    // A cancelled choice leaves `*item` as the caller had it.
    if (!chosen) return false;
    String medium = *chosen;
    // The index below is that of a family where families are supported, so the chosen medium is
    // first exchanged for its family. `item` may be null if the caller only wants to know whether
    // a choice was made.
    if (Model().IsPCFamilySupported()) m_session.GetPCFMIdFromPCMId(*chosen, medium);
    if (item) *item = Model().GetPaperCatalogItemIndex(medium);
    return true;
}

// ---------------------------------------------------------------------- Conflicts

bool MixedMediaEditor::SolveConflict(wxWindow* parent)
{
    const SettingDialogs::Conflict conflict{UILanguageManager::Localize(L"Conflict"), {}};
    const int session = m_session.m_sessionId;
    const auto solution = SettingDialogs::Of(session).ResolveConflict(session, FindParent(parent), conflict);
    // Leaving the dialog without a solution changes neither m_solved nor the controls.
    if (!solution) return false;
    m_solved = true;
    m_session.ShowChanges(KeysOf(solution->settings), false);
    return true;
}

bool MixedMediaEditor::CheckConstraint(wxWindow* parent, enumMMSettingType kind)
{
    // Taken before the first step that can change a job, so that a failure in either step can be
    // undone as a whole.
    const JobSnapshot before(Model());
    // Conflicts that exist already are settled first, and SetPreType runs only if that worked. On
    // success the changes of both steps stay in the jobs for the entry that is written next.
    const bool free =
        (!MixedMedia().CheckConstraint() || SolveConflict(parent)) && SetPreType(parent, kind) >= 0;
    if (!free) RestoreJobs(m_session, before);
    return free;
}

int MixedMediaEditor::SetPreType(wxWindow* parent, enumMMSettingType kind)
{
    // Kinds that insert nothing, and models without the insertion type control, need no
    // preparation and pass as kOk.
    if (!QZMMSetting().IsInsertionType(kind) || !Model().FindOptionControl(Key::QZMMInsType)) return kOk;
    // Neither what the entry replaces nor another entry stands against the new one.
    Strings harmless;
    MixedMedia().GetProperties(kind == MM_TAB_INSERT ? MM_TAB : kind, harmless);
    harmless.emplace_back(Key::QZMMInUse);
    const ConstraintsSuspended off(Model(), harmless);

    const KeyValue type(Key::QZMMInsType, kind == MM_BLANK_INSERT ? L"Blank" : L"Tab");
    // Set before the attempt, so it holds even when the setting is refused.
    m_typePrepared = true;
    int result = Model().SetControlSetting(type.key, type.value);
    // Success and failures other than a conflict go straight back to the caller.
    if (!IsConflict(result)) return result;
    KeyValues conflicts, changes;
    m_session.GetConstraintInfo(conflicts, changes);
    // More than one conflict is put to the user, whose solution counts as success. Otherwise the
    // conflict is taken as harmless and the type is set again with checks suspended.
    if (conflicts.size() > 1) return SolveConflict(parent) ? kOk : kFailed;
    const ChecksSuspended harmlessConflict(Model());
    return Model().SetControlSetting(type.key, type.value);
}

// ---------------------------------------------------------------------- Texts on tabs

const Strings& MixedMediaEditor::GetTabFonts()
{
    // Filled on the first call and then reused. The sizes are a by-product of the same loop: the
    // longest list of any font wins, so of a font with three sizes and one with five the five are
    // kept.
    if (!m_tabFonts.empty()) return m_tabFonts;
    for (const auto& [font, sizes] : m_session.GetServer().m_mapTabFonts) {
        m_tabFonts.push_back(font);
        if (sizes.size() > m_tabFontSizes.size()) m_tabFontSizes = sizes;
    }
    // Each font is inserted at the front, so AdobeHeitiStd-Regular ends up before
    // AdobeSongStd-Light, and both before the server's fonts.
    if (Model().m_qzLang == LANGUAGE_CHINESE_SIMPLIFIED)
        for (const wchar_t* font : {L"AdobeSongStd-Light", L"AdobeHeitiStd-Regular"})
            m_tabFonts.insert(m_tabFonts.begin(), UILanguageManager::Localize1(font));
    return m_tabFonts;
}

const Strings& MixedMediaEditor::GetTabFontSizes()
{
    // Called for its side effect, since m_tabFontSizes is filled there.
    GetTabFonts();
    return m_tabFontSizes;
}
