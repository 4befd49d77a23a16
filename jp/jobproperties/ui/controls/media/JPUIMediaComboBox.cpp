/*
 * Leads the user from a size or media list to the custom size dialog or the paper catalog, and
 * carries a chosen medium into the jobs. A medium passes through three stages: the jobs are asked
 * whether they can take it, the catalog option is written, and then all that the medium sets is
 * applied together with what follows from it. The stages must run in this order, since applying
 * relies on the option being written. The size ranges kept here narrow both dialogs.
 */
#include "JPUIMediaComboBox.h"

#include "CatalogMedium.h"
#include "JPPaperCatalog.h"
#include "MediaRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/finishing/JobBook.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <wx/stattext.h>

namespace
{
using CustomSizeOf = JPUIMediaComboBox::CustomSizeOf;

String CustomSizeTitle(const JPServer& server, CustomSizeOf subject)
{
    if (subject == CustomSizeOf::Document) return UILanguageManager::Localize1(L"Custom Document Size");
    // Either of the two substrate features is enough to change the wording; a document keeps its
    // own title whatever the server supports.
    if (server.IsSubstrateWidthFeatureSupported() || server.IsSubstrateFeatureSupported())
        return UILanguageManager::Localize1(L"Custom Substrate Size");
    return UILanguageManager::Localize1(L"Custom Paper Size");
}

/// The entries count by their texts.
std::vector<JPPaperCatalog::Offer> OffersOf(const CNComboBoxBase& combo)
{
    std::vector<JPPaperCatalog::Offer> offers;
    for (int i = 0; i < combo.GetCount(); ++i)
        offers.push_back({combo.GetString(i), combo.ItemEnabled(i)});
    return offers;
}
}  // namespace

std::optional<JPUIMediaComboBox::SizeRanges> JPUIMediaComboBox::GetPaperSizeRanges(bool rotate) const
{
    // Two default ranges mean that there is no limit. If only one of them is default, the pair
    // still counts as a limit and is returned.
    if (m_ranges.width == VYXRANGE() && m_ranges.height == VYXRANGE()) return std::nullopt;
    SizeRanges ranges = m_ranges;
    // Only the copy is turned, so the stored ranges keep their orientation for the next caller.
    if (rotate && ranges.rotatable) std::swap(ranges.width, ranges.height);
    return ranges;
}

// ---------------------------------------------------------------------- Custom sizes

Strings JPUIMediaComboBox::GetLengthKeys(CustomSizeOf subject) const
{
    if (subject == CustomSizeOf::Document)
        return {Key::QZCustomDocumentSizeWidth, Key::QZCustomDocumentSizeHeight};
    return {Model().GetCustomPageSizeWidthKey(), Model().GetCustomPageSizeHeightKey()};
}

// Gathers the request for the dialog from the subject: the keywords, the unit and the ranges
// depend on it or on the owner. What the user types goes to the UI configuration and to the
// caller, who has to make it a setting.
std::optional<String> JPUIMediaComboBox::OpenCustomSizeUI(const String& size, CustomSizeOf subject)
{
    const QZControlInfo& model = Model();
    const bool document = subject == CustomSizeOf::Document;
    const bool borrowed = subject == CustomSizeOf::OtherPaper;
    const Strings lengths = GetLengthKeys(subject);

    SettingDialogs::CustomSize request;
    request.title = CustomSizeTitle(Session().GetServer(), subject);
    request.size = size;
    if (const auto ranges = GetPaperSizeRanges()) {
        request.widthRange = ranges->width;
        request.heightRange = ranges->height;
    }
    request.width = {lengths[0], UILanguageManager::Localize1(L"Width")};
    request.height = {lengths[1], UILanguageManager::Localize1(L"Height")};
    request.unit.key = document ? model.GetCustomDocumentSizeUnitKey() : model.GetCustomPageSizeUnitKey();
    // The unit is the one now set in the model, under a keyword that differs between document and
    // paper.
    request.unit.value = Model().GetSetting(request.unit.key);
    request.feedEdgeNote = borrowed;
    if (borrowed) request.width.value += L"(" + UILanguageManager::Localize1(L"Feed edge") + L"*)";

    // Kept in a named variable so that it lasts until the function returns. As a mere temporary it
    // would be gone before the dialog opens.
    const auto dialogOn = DialogOn();
    const auto typed = SettingDialogs::Of(m_sessionId).EditCustomSize(m_sessionId, this, request);
    if (!typed) return std::nullopt;

    JPUIConfig& config = Session().GetUIConfig();
    // A size for another paper touches neither remembered size. A paper size typed in a page size
    // control of a dialog is remembered twice, as page size and as document size; outside a dialog
    // only as page size.
    if (subject == CustomSizeOf::Paper) config.SetCustomPageSize(*typed);
    if (document || (!borrowed && IsInDialog() && GetUIType() == ControlKind::PageSize))
        config.m_strCustomDocumentSize = *typed;
    return typed;
}

// ---------------------------------------------------------------------- The paper catalog

std::optional<String> JPUIMediaComboBox::OpenPaperCatalogUI(const String& selection)
{
    JPPaperCatalog catalog(Session());
    FilterCatalog(catalog);
    const auto dialogOn = DialogOn();
    return SettingDialogs::Of(m_sessionId).ChooseFromPaperCatalog(m_sessionId, this, catalog, selection);
}

void JPUIMediaComboBox::FilterCatalog(JPPaperCatalog& catalog)
{
    // The two kinds of filter exclude each other: with a tab media list the ranges and the media
    // rules are not consulted. Without one, both narrow the catalog, each if it is there.
    if (m_pTabMediaCombo) {
        catalog.SetTabMediaFilter(OffersOf(*m_pTabMediaCombo), Session().IsRegularTabMediaSize(),
                                  !IsBlocked({kPageSize.size, kPageSize.customOption}));
    } else {
        if (const auto ranges = GetPaperSizeRanges())
            catalog.SetFilters(ranges->width, ranges->height, ranges->checkFeedDirection);
        if (MediaRules* rules = MediaRules::Of(this))
            catalog.KeepRows([&](int row) { return rules->AllowsCatalogRow(*this, row); });
    }
}

String JPUIMediaComboBox::GetCurrentMedium() const
{
    const String option = Model().GetSetting(Key::QZPCMID);
    // Without families the option is the medium itself. With them the option names a family, and
    // the present size name picks the member.
    if (!Model().IsPCFamilySupported()) return option;
    String member;
    Session().GetPCMidForSizeName(option, Model().GetSetting(Key::QZSizeName), member);
    return member;
}

bool JPUIMediaComboBox::IsRefusedByBinder(const String& size)
{
    const bool isRefused = AnyOf(Model().m_loadedJobs, [&](int selected) {
        // The binder is that of the job's own printer.
        const auto& [manager, job] = Session().GetJobManager().TurnTo(selected);
        // The size is expressed for the model of this session, so it is translated for the printer
        // of the job before the binder is asked.
        const KeyValue paper(Model().GetPaperSizeKey(), size);
        return JobBook::Refuses(manager.GetModel(), job, Translate(paper, Model(), manager.GetModel()));
    });
    if (!isRefused) return false;
    const auto dialogOn = DialogOn();
    ShowWarning(this, UILanguageManager::Localize(L"Perfect-bound books cannot have pages of this size."));
    return true;
}

// Asks the binder first and the remaining settings after that. It leaves the controls of the
// medium enabled, so a caller has to call EnableDisablePCRelatedControls when it is done, also
// after a refusal.
bool JPUIMediaComboBox::CanJobsTake(const CatalogMedium& medium)
{
    const KeyValues settings = medium.GetSettings();
    const String key = Model().GetPaperSizeKey();
    const String size = StrUtl::GetValue(settings, key);
    // The custom option has the same key for any lengths, so an unchanged key proves nothing and
    // the binder is asked about the lengths. A named size is checked only when it differs from the
    // present one.
    const bool isCustom = Model().IsCustomPageSizeSetting({key, size});
    if ((isCustom || size != Model().GetSetting(key)) &&
        IsRefusedByBinder(isCustom ? StrUtl::GetValue(settings, Model().GetCustomPaperSizeKey()) : size))
        return false;

    // The present medium holds its controls disabled, which must not count against the next.
    Session().EnablePCRelatedControls();
    // Filled by the check and judged only if that fails. The order matters, because
    // ToleratesRefusals shows a warning unless it can pass over what was refused.
    KeyValues refused;
    return Session().CanPaperCatalogPopulated(medium.GetOption(), refused, medium.GetFamilyMember()) ||
           ToleratesRefusals(refused);
}

// Passes over a single refused setting, the page size, and only where the paper size has another
// keyword. With a second refusal beside it the user is warned.
bool JPUIMediaComboBox::ToleratesRefusals(const KeyValues& refused)
{
    // For a driver that is the size of the document, which no medium fixes.
    if (Model().GetPaperSizeKey() != Key::PageSize && refused.size() == 1 &&
        refused.front().key == Key::PageSize)
        return true;

    const auto dialogOn = DialogOn();
    ShowWarning(
        this,
        UILanguageManager::Localize(Session().GetPaperCatalogDisplayMessage(Localizable(
            L"The page size selected in Paper Catalog must match the sheet size for the imposed job."))));
    return false;
}

int JPUIMediaComboBox::ApplyMedium(const CatalogMedium& medium, bool check)
{
    // Two lists are kept: the keywords to show at the end, and those same ones plus the catalog
    // option and the size name, which are remembered for the comparison.
    Strings keywords = GetLengthKeys(CustomSizeOf::Paper);
    StrUtl::AppendKeys(KeysOf(medium.GetSettings()), keywords, true);
    // The rest of the job follows, but not the catalog: it names this medium.
    const SettingRules rules(Session());
    Strings ofMedium = keywords;
    StrUtl::AppendKeys({Key::QZPCMID, Key::QZSizeName}, ofMedium, true);
    // Must be taken before the medium is populated. Afterwards FollowChangesSince would find no
    // difference to act on.
    const SettingRules::Memory before = rules.Remember(ofMedium);
    const String& member = medium.GetFamilyMember();
    // A medium without a family member is populated by its option alone; otherwise the member says
    // which size of the family is meant.
    const int result = member.empty()
                           ? Session().PopulatePaperCatalog(medium.GetOption(), check)
                           : Session().PopulateFamilyPaperCatalog(medium.GetOption(), member, check);
    StrUtl::AppendKeys(rules.FollowChangesSince(before), keywords, true);
    // Again for those of the medium: ranges have moved with them by now.
    Session().ShowChanges(keywords, !IsInDialog());
    // The outcome of populating is handed on only now, so the changes are followed and shown even
    // when it is negative.
    return result;
}

void JPUIMediaComboBox::ChooseMedium()
{
    // The dialog opens on the medium within the family, not on the family, so that it can mark the
    // right row.
    const std::optional<String> chosen = OpenPaperCatalogUI(GetCurrentMedium());
    if (!chosen) return;
    const CatalogMedium medium(Session(), *chosen);
    // The option is written only after the jobs could take the medium. Either failure ends the
    // same way, as the check has enabled controls that must return to their proper state.
    if (!CanJobsTake(medium) || !WriteOption(medium)) {
        // Those that were open for the question.
        Session().EnableDisablePCRelatedControls();
        return;
    }
    Session().UpdateSizeNameUIOptions();
    // The option was written just before, as ApplyMedium requires. The control of the catalog is
    // refreshed last, when the settings of the medium are in place.
    ApplyMedium(medium, false);
    Session().UpdateUIFromControl(Key::QZPCMID);
}

bool JPUIMediaComboBox::WriteOption(const CatalogMedium& medium)
{
    // The catalog marks what one job cannot have, but not what only some of several can.
    const auto dialogOn = DialogOn();
    PrepareFamilyOf(Session(), medium.GetFamilyMember());
    // Each job is handled by itself, and a conflict that is not solved ends the choice before the
    // medium's other settings are touched.
    if (!SetOrSolveInEachJob(Session(), {Key::QZPCMID, medium.GetOption()}, this)) return false;
    Session().GetMainUI().UpdateUISettings();
    return true;
}

void JPUIMediaComboBox::AddMediumName()
{
    m_pMediumName = AddStaticTextCtl({}, true, true);
}

void JPUIMediaComboBox::ShowMediumName(const String& option)
{
    String name;
    if (!option.empty()) Model().GetControlOptionName(Key::QZPCMID, option, name);
    ShowMediumText(name);
}

void JPUIMediaComboBox::ShowMediumText(const String& text)
{
    // Lists that never called AddMediumName have no such text, and the call does nothing for them.
    if (!m_pMediumName) return;
    wxString shown = text;
    // The text may be as wide as the drop-down needs at least, so a long name does not widen the
    // control. The full name goes to the tooltip, but only if it was cut.
    const bool shortened = GetDottedText(shown, GetComboBoxHandle()->GetEffectiveMinSize().x, m_pMediumName);
    m_pMediumName->SetLabelText(shown);
    m_pMediumName->SetToolTip(shortened ? wxString(text) : wxString());
    // Show returns true only when the visibility changes. A mere change of text therefore keeps
    // the cached size.
    if (m_pMediumName->Show(!shown.empty())) InvalidateBestSize();
    if (IsShownOnScreen()) LayoutParent(this);
}
