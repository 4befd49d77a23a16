/*
 * Decides which shortcuts the quick-access page can have and what they are called. GetAvailable
 * walks the pages of the main window, turns each setting into its shortcut key and keeps those
 * that have a name, are new and pass IsCustomizedAllowed. GetCurrent supplies the list in force,
 * falling back on GetDefaults. GetName serves both sides, and its empty result is the sign that a
 * key is not to be shown.
 */
#include "Shortcuts.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

namespace
{
// Combines the model's own tests for kinds of keys with a prefix, the model's split keys and a
// fixed list. One match is enough for IsCustomizedAllowed to refuse the key.
bool BelongsToSubGroup(const QZControlInfo& model, const String& key)
{
    Strings splitKeys;
    model.GetSplitToRecKeys(splitKeys);
    return model.IsClearCoatKey(key) || model.IsImageShiftKey(key) || model.IsScaleToFitKey(key) ||
           model.IsEnhanceImageKey(key) || key.StartsWith(L"*QZImp") || model.IsSquareFoldTrimKey(key) ||
           model.IsMailMakingKey(key) || model.IsCreaseUnitKey(key) || Has(splitKeys, key) ||
           IsOneOf(key, {Key::QZCoverPagePaperCatalog, Key::QZPrintCover, Key::QZSlipSheetBoundary,
                         Key::QZSlipSheetFreq, Key::QZSlipSheetPaperCatalog, Key::QZSlipsheet,
                         Key::QZOffsetBoundary, Key::QZOffsetFreq, Key::QZOffsetWithinJob,
                         Key::QZDisplayJobTracking, Key::QZAccountSetting, Key::QZAccountShowLast,
                         Key::QZTUProfileBody, Key::QZTUProfileCover, Key::QZInlineFinisherOrder,
                         Key::QZScaleHalfSize, Key::QZWorkflowName});
}

/// The expert settings for the colors of the input make one shortcut.
String GetShortcutOfSetting(const QZControlInfo& model, const String& key)
{
    KeyValue group, subGroup;
    model.GetControlGroupSubGroup(key, group, subGroup);
    const bool ofInput = model.ControlHasFlag(key, L"HuvntExp") &&
                         group.key.CompareNoCase(Key::FPColor) == 0 &&
                         subGroup.key.CompareNoCase(Key::FPColorInput) == 0;
    // A hidden setting keeps its own key, for which GetName gives no name. If it were mapped as
    // well, hidden settings alone could put their sub-group on offer.
    return ofInput && !model.IsControlHidden(key) ? subGroup.key : key;
}
}  // namespace

Strings Shortcuts::GetDefaults(const JPUISession& session)
{
    Strings keys;
    // A sub-group's key is no keyword of a control and is left out here, though a stored list may
    // contain one.
    for (const String& key : session.GetModel().m_szQZShortCutKeys)
        if (session.GetModel().FindQZControlFromKeyword(key)) keys.push_back(key);
    return keys;
}

Strings Shortcuts::GetCurrent(const JPUISession& session)
{
    const Strings& stored = session.GetUIConfig().m_szBasicControlKeys;
    Strings keys;
    // The conditional makes a temporary list in either case, and the range-for keeps it alive for
    // the whole loop. Of a repeated key the first place counts: A, B, A becomes A, B.
    for (const String& key : stored.empty() ? GetDefaults(session) : stored)
        if (!Has(keys, key)) keys.push_back(key);
    return keys;
}

String Shortcuts::GetName(const JPUISession& session, const String& key)
{
    const QZControlInfo& model = session.GetModel();
    String name;
    // A key without a control is looked up as a sub-group, by way of the group it belongs to.
    if (!model.FindQZControlFromKeyword(key)) {
        model.GetSubGroupName(session.GetSubgroupGroupName(key), key, name);
        return UILanguageManager::Localize1(name);
    }
    // Tested before the special name below, so that a hidden setting has no name whichever key it
    // has.
    if (model.IsControlHidden(key)) return {};
    if (key == Key::QZNUpOption) return UILanguageManager::Localize(L"Pages per Sheet");
    session.KeyToDisplayString(key, name);
    return name;
}

// The tests run from top to bottom and the first one that matches the key decides. A key that
// matches none is allowed.
bool Shortcuts::IsCustomizedAllowed(const JPUISession& session, const String& key)
{
    const QZControlInfo& model = session.GetModel();
    if (BelongsToSubGroup(model, key)) return false;
    // Booklet settings can stand alone only below this version of the booklet maker.
    if (model.IsBookletKey(key)) return model.m_iBMVersion < kBookletMaker3;
    if (IsOneOf(key, {Key::QZUserAuthName, Key::QZUserAuthPwd, Key::JPUserAuthWindows, Key::JPUserAuthGuest}))
        return !session.GetUiType().embedded;
    if (IsOneOf(key, {Key::QZProcessColorantsSpotOnly, Key::QZProcessNColorants}))
        return !session.IsCMYKPLUSSupported();
    if (IsOneOf(key, {Key::QZGlossAdjustment, Key::QZGlossLevel}))
        return !session.IsGlossLevelGroupSupported();
    if (IsOneOf(key,
                {Key::QZBannerPage, Key::QZBannerSource, Key::QZBannerPageCount, Key::QZBannerTemplates}))
        return !model.IsBannerPageSubGroup(Key::FPCoverPage);
    return true;
}

std::vector<Shortcuts::Group> Shortcuts::GetAvailable(const JPUISession& session)
{
    KeyValues pages;
    session.GetMainUI().GetUIGroups(pages);
    std::vector<Group> groups;
    // Spans all pages, so a setting shown on two of them is offered on the first. JPDlgBasicView
    // relies on this when it returns a shortcut to its group.
    Strings seen;
    for (const KeyValue& page : pages) {
        // These pages contribute no shortcuts; their settings are not even asked for.
        if (IsOneOf(page.key, {Key::FPBasic, Key::FPTools, Key::FPPrinterStatus, Key::FPAbout, Key::FPSummary,
                               Key::FPColorant}))
            continue;
        Strings settings;
        session.GetUIGroupControlKeys(page.key, settings, false);
        Group group{page.value, {}};
        for (const String& setting : settings) {
            // From here on the tests concern the shortcut's key, which may be that of a sub-group,
            // and no longer the setting's.
            const String key = GetShortcutOfSetting(session.GetModel(), setting);
            const String name = GetName(session, key);
            if (name.empty() || Has(seen, key) || !IsCustomizedAllowed(session, key)) continue;
            seen.push_back(key);
            group.shortcuts.emplace_back(key, name);
        }
        if (!group.shortcuts.empty()) groups.push_back(std::move(group));
    }
    return groups;
}
