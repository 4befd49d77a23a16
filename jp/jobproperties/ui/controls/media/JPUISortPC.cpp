/*
 * Shows a shortened catalog list that follows the page size, with a last entry that opens the
 * whole catalog. A change of medium or size arrives in SortWith, becomes a size to match, and
 * SortAndResetUIControl rebuilds the shown keys and names from the full lists. The size filter
 * flag links the two ways in: while it is on, a newly chosen medium outside family mode leaves the
 * list alone, so OnChoice switches it off before the catalog opens. Each refill adds the command
 * again, since its place at the end is how it is recognized.
 */
#include "JPUISortPC.h"

#include "CatalogMedium.h"
#include "MediaRules.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <wx/button.h>

JPUISortPC::JPUISortPC(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIPaperCatalog(session, parent, keyword, flags)
{
    Init();
}

JPUISortPC::JPUISortPC(long session, wxWindow* parent, const String& keyword, const String& label,
                       const Strings& names, const Strings& keys, int flags)
    : JPUIPaperCatalog(session, parent, keyword, label, names, keys, flags)
{
    Init();
}

void JPUISortPC::Init()
{
    // The last list entry does the button's work.
    if (GetButton()) GetButton()->Hide();
    // A virtual call made while the base constructor runs does not reach the FillList override
    // here, so the extra entries are added once by hand.
    InsertExtraItems();
    Bind(wxEVT_CHOICE, &JPUISortPC::OnChoice, this);
}

void JPUISortPC::FillList()
{
    JPUIPaperCatalog::FillList();
    InsertExtraItems();
}

void JPUISortPC::InsertExtraItems()
{
    CNComboBoxBase& combo = *GetComboBoxHandle();
    // The count is read before the command is appended, so it equals the command's index: 5 for a
    // list of five media.
    combo.AddSeparateLines(wxArrayInt(1, combo.GetCount()));
    const wxString command =
        Session().GetPaperCatalogDisplayMessage(Localizable(L"Choose from Paper Catalog"));
    combo.Append(UILanguageManager::Localize(command) + L"...");
}

void JPUISortPC::OnChoice(wxCommandEvent& event)
{
    // The command has no key in m_keys and is known only by being last. Other choices are skipped
    // on to the remaining handlers.
    if (GetUISelection() != GetComboBoxHandle()->GetCount() - 1) return event.Skip();
    // Without the filter the list follows the size of what the user takes.
    const bool sizeFilter = std::exchange(m_bSizeFilter, false);
    if (HandleButton({})) return;
    // Nothing was taken, so the earlier filter state returns and the selection moves off the
    // command, without a write.
    m_bSizeFilter = sizeFilter;
    RestoreSetting(false);
}

// ---------------------------------------------------------------------- Narrowing

void JPUISortPC::SortWith(const KeyValue& changed, const String& medium)
{
    const bool ofFamily = Model().IsPCFamilySupported() && !medium.empty();
    // In family mode a given medium narrows the list even while the filter is on; otherwise only a
    // medium taken with the filter off does.
    if (HasKey(changed.key) && changed.value != kNoMedium && (ofFamily || !m_bSizeFilter)) {
        m_bSizeFilter = true;
        SortAndResetUIControl(GetPageSizeOfMedium(ofFamily ? medium : changed.value));
    } else if (changed.key == Model().GetPaperSizeKey()) {
        // An unknown size switches the filter off, which brings back all allowed media.
        m_bSizeFilter = !IsUnknownSetting(changed.value);
        SortAndResetUIControl(GetPageSizeOfSetting(changed.value, medium));
    }
}

bool JPUISortPC::IsOption(const KeyValue& setting) const
{
    String name;
    return Model().GetControlOptionNameFromKey(setting.key, setting.value, name, kSelectedJobs) >= 0;
}

JPUISortPC::PageSize JPUISortPC::GetPageSizeOfMedium(const String& medium) const
{
    const KeyValues settings = CatalogMedium(Session(), medium).GetSettings();
    const String keyword = Model().GetPaperSizeKey();
    const KeyValue size(keyword, StrUtl::GetValue(settings, keyword));
    // A size that is not among the control's options is matched as a size alone, not as a setting.
    if (!Model().IsCustomPageSizeSetting(size)) return {size, !size.value.empty() && !IsOption(size)};

    const PageSizeForm& form = keyword == kPrintSize.size ? kPrintSize : kPageSize;
    return {KeyValue(keyword, StrUtl::GetValue(settings, form.customSize)), true};
}

JPUISortPC::PageSize JPUISortPC::GetPageSizeOfSetting(String value, const String& medium) const
{
    const String keyword = Model().GetPaperSizeKey();
    if (QZMMSetting::IsDocumentDefaultSetting(value)) {
        if (!medium.empty() && medium != kNoMedium) return GetPageSizeOfMedium(medium);
        // The model's value may itself be kSameAsPageSize, so that test has to come after this.
        value = Model().GetSetting(keyword);
    }
    const bool followsDocument = value == kSameAsPageSize;
    const KeyValue size(keyword, followsDocument ? Model().GetSetting(Key::PageSize) : value);
    if (!Model().IsCustomPageSizeSetting(size)) return {size, !size.value.empty() && !IsOption(size)};

    const String lengths = followsDocument ? Session().GetCustomDocumentSizeSetting(kSelectedJobs)
                                           : Model().GetCustomPageSizeSetting(kSelectedJobs);
    return {KeyValue(keyword, lengths), true};
}

/// Of a family one medium is enough.
bool JPUISortPC::IsAllowed(const String& key)
{
    MediaRules* rules = MediaRules::Of(this);
    if (!rules) return true;
    if (!Model().IsPCFamilySupported())
        return rules->AllowsCatalogRow(*this, Model().GetPaperCatalogItemIndex(key));
    KeyValues members;
    Model().GetPaperCatalogFamilyItemsPageSize(key, members);
    // A family without members is not allowed, as any_of is false for an empty range.
    return std::any_of(members.begin(), members.end(), [&](const KeyValue& member) {
        return rules->AllowsCatalogRow(*this, Model().GetPaperCatalogFamilyItemIndex(member.key));
    });
}

void JPUISortPC::SortAndResetUIControl(const PageSize& size)
{
    const auto isOffered = [&](const String& key) {
        // The index test comes first, so keys that the catalog does not know never reach the
        // rules.
        return Model().GetPaperCatalogItemIndex(key) >= 0 && IsAllowed(key) &&
               (!m_bSizeFilter || PaperCatalogItemHasSetting(key, size.setting, size.sizeOnly));
    };

    // Keys and names are built in step, since an entry's position links them. If only B of A, B, C
    // is offered, the keys are kNoMedium and B, and FillList then puts the command at index 2.
    m_keys = {kNoMedium};
    m_names.assign(1, {});
    Model().GetControlOptionName(m_strKey, kNoMedium, m_names.front());
    for (size_t i = 0; i < m_allKeys.size(); ++i) {
        if (!isOffered(m_allKeys[i])) continue;
        m_keys.push_back(m_allKeys[i]);
        m_names.push_back(m_allNames[i]);
    }
    FillList();
    // When the earlier entry has been filtered out, the selection falls back to kNoMedium at the
    // top.
    if (!RestoreSetting(false)) SetUISelection(0L);
}
