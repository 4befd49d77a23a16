/*
 * Turns a chosen size name into a medium of the family and has the jobs take its settings, and
 * builds the list of names for a given family and page size. A user's choice passes a check that
 * the jobs can take the medium, then the base class's write, then the applying of the medium. A
 * resolved conflict refreshes the options and goes straight to the applying. The list is narrowed
 * and sorted as plain strings first and handed to the control only at the end.
 */
#include "JPUISizeName.h"

#include "CatalogMedium.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/lists/OptionOrder.h"

#include <algorithm>

int JPUISizeName::SetControlFromUI()
{
    if (IsUpdating()) return kOk;
    // The check runs before the base class's write, so a medium that the jobs cannot take is
    // refused with nothing written here. Only kFailed reloads the control; other results are
    // returned as they are.
    int result = CanBePopulated() ? JPUIMediaComboBox::SetControlFromUI() : kFailed;
    if (result >= 0) result = PopulateSizeNamePPDKeys();
    if (result == kFailed) Reload();
    Session().EnableDisablePCRelatedControls();
    return result;
}

void JPUISizeName::OnConflictResolved()
{
    Session().UpdateSizeNameUIOptions();
    PopulateSizeNamePPDKeys();
    Session().EnableDisablePCRelatedControls();
}

bool JPUISizeName::DisplayStringToOptionKey(const String& display, String& key)
{
    if (display != UILanguageManager::Localize(L"Custom"))
        return JPUIMediaComboBox::DisplayStringToOptionKey(display, key);
    key = kCustomSizeName;
    return true;
}

bool JPUISizeName::OptionKeyToDisplayString(const String& key, String& display)
{
    if (key != kCustomSizeName) return JPUIMediaComboBox::OptionKeyToDisplayString(key, display);
    display = UILanguageManager::Localize(L"Custom");
    return true;
}

bool JPUISizeName::CanBePopulated()
{
    String sizeName;
    String member;
    if (GetUISetting(sizeName))
        Session().GetPCMidForSizeName(Model().GetSetting(Key::QZPCMID), sizeName, member);
    // An empty member, as when the setting cannot be read, passes just like kNoMedium, because
    // there is no medium to test.
    return member.empty() || member == kNoMedium || CanJobsTake(CatalogMedium(Session(), member));
}

int JPUISizeName::PopulateSizeNamePPDKeys()
{
    const String member = GetCurrentMedium();
    // Both callers follow up with EnableDisablePCRelatedControls, even when applying the medium
    // fails.
    Session().EnablePCRelatedControls();
    if (!member.empty() && member != kNoMedium && ApplyMedium(CatalogMedium(Session(), member), true) < 0)
        return kFailed;
    Session().ShowChanges({Key::QZPCMID}, false);
    return kOk;
}

int JPUISizeName::PopulateSizeId(const String& sizeName, const String& family)
{
    return sizeName.empty() || IsUnknownSetting(sizeName) ? kOk : Session().PopulateSizeId(sizeName, family);
}

bool JPUISizeName::SuitsTabs(const String& family, const String& sizeName) const
{
    KeyValues settings;
    Session().GetPPDValuesForSizeName(family, sizeName, settings);
    const String keyword = Model().GetPaperSizeKey();
    const String size = StrUtl::GetValue(settings, keyword);
    return !size.empty() && !Model().IsSizeCatalogCustom(size) && !IsBlocked({keyword, size});
}

void JPUISizeName::UpdateUIOptions(const String& family, const String& pageSize, bool isCustom)
{
    const bool followsDocument = Session().GetUiType().driver && pageSize == kSameAsPageSize;
    const String size = followsDocument ? Model().GetSetting(Key::PageSize) : pageSize;
    KeyValue setting(Key::PageSize, size);
    if (Model().IsCustomPageSizeSetting(setting)) {
        setting.value = Model().GetCustomPageSizeSetting(kSelectedJobs);
        isCustom = true;
    }

    const std::optional<SizeRanges> ranges = GetPaperSizeRanges();
    // Without ranges these limits are only defaults; the has_value flag passed below tells the
    // lookup so.
    const SizeRanges limits = ranges.value_or(SizeRanges());
    Strings names;
    Model().GetPCFamilySizeNameOptionsWithSetting(family, setting, isCustom, limits.width, limits.height,
                                                  ranges.has_value(), names);
    if (!m_pageSizes.empty()) {
        const Strings allowed = Session().GetSizeNames(family, m_pageSizes);
        EraseIf(names, [&](const String& name) { return !Has(allowed, name); });
    }
    // Noted before the custom entry and the tab filter change the list, so the prompt below
    // depends on whether the catalog had matches, not on what is left.
    const bool hasSizes = !names.empty();
    const String custom = UILanguageManager::Localize(L"Custom");
    if (hasSizes && Session().GetServer().m_bAllowCustomSizeWithPC) names.push_back(custom);
    if (m_bTabEntry && (size.empty() || IsUnknownSetting(size))) {
        const auto unsuited = [&](const String& name) { return !SuitsTabs(family, name); };
        EraseIf(names, unsuited);
    }
    SortOptionNames(names);
    // If sorting puts the custom entry first, the size after it is selected: Custom, A4, A5 gives
    // 1, while Custom alone gives 0.
    long selection = names.size() > 1 && names.front() == custom ? 1 : 0;
    // Added after the sort, so that the prompt stays on top.
    if (m_bMMDialog && IsUnknownSetting(size) && hasSizes) {
        names.insert(names.begin(), UILanguageManager::Localize(L"Choose") + L"...");
        selection = 0;
    }

    const auto updating = Updating();
    SetOptions(names, true);
    SetUISelection(selection);
}
