/*
 * Puts pages, ranges and mixed-media entries into localized words, and gathers the names and
 * values of a tool tip. A range is first split into a page and a side; wording the page may change
 * the side, and only then is the sentence built. For a tip, an entry is found by walking the
 * model's pages, and its paper size is resolved before the window names the settings.
 */
#include "PageTexts.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/ui/framework/JPUIBase.h"

namespace
{
const wchar_t* GetInsertionFormat(enumMMSettingType kind, bool before)
{
    if (kind == MM_TAB_INSERT) return before ? Localizable(L"Tab before %s") : Localizable(L"Tab after %s");
    return before ? Localizable(L"Blank before %s") : Localizable(L"Blank after %s");
}

/// The same within a sentence. In a book, "01" stands for the place behind the front cover, and the one after
/// the last page lies before the back cover.
String GetPageInSentence(const JPUISession& session, const String& page, bool& before)
{
    // `before` goes in and may come out changed, so a caller must not choose its words by it until
    // this has returned.
    if (page == L"01") {
        before = false;
        return UILanguageManager::Localize(L"front cover");
    }
    if (page != L"-1") return page;
    // Only the place after the last page is renamed; one before the last page keeps its words.
    if (!before && AreWrapCoverBooks(session.GetModel())) {
        before = true;
        return UILanguageManager::Localize(L"back cover");
    }
    return session.IsImposeSheetUI() ? UILanguageManager::Localize(L"last sheet")
                                     : UILanguageManager::Localize(L"last page");
}

/// In place of the mark for "as the document".
void NameDocumentSize(const QZControlInfo& model, KeyValues& settings)
{
    KeyValue size(Key::PageSize, StrUtl::GetValue(settings, Key::PageSize));
    // An entry with a size of its own is left alone, its custom size included.
    if (!QZMMSetting::IsDocumentDefaultSetting(size.value)) return;
    model.GetControlCurrentSetting(size.key, size.value);
    StrUtl::SetValue(settings, size);
    if (!model.IsCustomPageSizeSetting(size)) return;
    // Taken out first, so that the list does not end up with two custom sizes.
    StrUtl::DeleteSet(settings, model.GetCustomPageSizeKey(), false);
    settings.emplace_back(model.GetCustomPageSizeKey(), model.GetCustomPageSizeSetting(kSelectedJobs));
}

/// Only papers of a family have sizes with names.
void LeaveOutUnnamedSize(const QZControlInfo& model, KeyValues& settings)
{
    KeyValue size(Key::QZSizeName, StrUtl::GetValue(settings, Key::QZSizeName));
    // The resolved value serves only the test below and is not written back to `settings`.
    if (QZMMSetting::IsDocumentDefaultSetting(size.value))
        model.GetControlCurrentSetting(size.key, size.value);
    if (!model.IsPCFamilySupported() || size.value == kCustomSizeName)
        StrUtl::DeleteSet(settings, Key::QZSizeName, false);
}

/// Whether the cover is the one that the booklet maker defines.
bool IsOfBooklet(const QZControlInfo& model, enumMMSettingType cover)
{
    enumMMSettingType kind = MM_NONE;
    KeyValues settings;
    const QZMixedMediaInfo* entries = model.GetMixedMediaInfo();
    // Without mixed media in the model, no cover counts as the booklet's.
    return entries && entries->GetBMCoverSetting(kind, settings, kSelectedJobs) && kind == cover;
}

// Finds an entry by its index, counted from 0. The sort works on the model's own settings, not on
// a copy, and has to come before the walk, which compares indexes in that order.
bool GetEntrySettings(const QZControlInfo& model, int index, KeyValues& settings)
{
    if (!model.GetMixedMediaInfo()) return false;
    // Only by its page does the model give a tab with all that the tabs share.
    model.GetMixedMediaInfo()->m_settings->SortSettingsByPageOrder();
    // Pages count from 1, and a negative index ends the walk. An entry with several pages is read
    // through the first of them; an index that no page has gives false.
    for (int page = 1, found; (found = model.GetMixedMediaSettingIndexFromPageIndex(page)) >= 0; ++page) {
        if (found != index) continue;
        enumMMSettingType kind = MM_NONE;
        String range;
        model.GetMixedMediaSettingWithPageIndex(kind, range, settings, page, false);
        if (kind == MM_TAB_INSERT) StrUtl::DeleteSet(settings, Key::TabNum, false);
        NameDocumentSize(model, settings);
        LeaveOutUnnamedSize(model, settings);
        return true;
    }
    return false;
}
}  // namespace

String DescribeInsertionPage(const JPUISession& session, const String& page)
{
    // These words stand alone and so begin with capitals. Unlike in a sentence, "01" is returned
    // as it is.
    if (page != L"-1") return page;
    return session.IsImposeSheetUI() ? UILanguageManager::Localize(L"Last Sheet")
                                     : UILanguageManager::Localize(L"Last Page");
}

String DescribePlace(const JPUISession& session, const String& range)
{
    if (!range.Contains(L"^")) return range;
    bool before = false;
    const String place = QZMMSetting::RevertInsertRange(range, before);
    // Has to run before the next statement, since it can turn "after" into "before".
    const String page = GetPageInSentence(session, place, before);
    return (before ? UILanguageManager::Localize1(L"Before") : UILanguageManager::Localize1(L"After")) +
           L" " + page;
}

String DescribeMixedMedia(const JPUISession& session, enumMMSettingType kind, const String& range)
{
    // Asked first, because the test compares kinds: a cover from the booklet maker would otherwise
    // be named by its kind below.
    if (IsOfBooklet(session.GetModel(), kind)) return UILanguageManager::Localize1(L"Cover");
    if (kind == MM_FRONT_COVER) return UILanguageManager::Localize1(L"Front Cover");
    if (kind == MM_BACK_COVER) return UILanguageManager::Localize1(L"Back Cover");
    if (kind != MM_BLANK_INSERT && kind != MM_TAB_INSERT) return DescribePlace(session, range);

    bool before = false;
    int count = 0;
    const String place = QZMMSetting::RevertInsertRange(range, before, count);
    const String page = GetPageInSentence(session, place, before);
    wxString text = UILanguageManager::Localize(GetInsertionFormat(kind, before));
    text.Replace(L"%s", page);
    // For a blank with page 5, `before` true and a count of 2, the pattern gives "Blank before 5"
    // and the result is "2 Blank before 5". A count of 1 is not mentioned.
    return count > 1 ? std::to_string(count) + L" " + text : text;
}

void GetJobPageSetting(const JPUIBase& window, const JPJobPageInfo& info, Strings& names, Strings& values)
{
    const SettingTexts texts(window.Session());
    for (const String& key : info.GetPropertyKeys()) {
        String name;
        // A key without a name is skipped for both lists, so each name keeps the same position as
        // its value.
        if (key.empty() || !window.GetTipName(key, name)) continue;
        names.push_back(name);
        values.push_back(texts.GetText(key, kSelectedJobs));
    }
}

bool GetMixedMediaToolTips(const JPUIBase& window, const JPJobPageInfo& info, int entry, const String& duplex,
                           String& tip)
{
    Strings names, values;
    // Entry 0 is the job itself, so the model's entries are shifted by one: 3 asks for index 2. A
    // negative entry matches no index and ends in false.
    if (entry == 0)
        GetJobPageSetting(window, info, names, values);
    else if (KeyValues settings; GetEntrySettings(window.Model(), entry - 1, settings))
        window.GetSettingsTips(settings, names, values);
    else
        return false;

    if (String name; !duplex.empty() && window.GetTipName(Key::QZDuplex, name)) {
        names.push_back(name);
        values.push_back(duplex);
    }
    tip = UIBase_X::MakeToolTipString(&window, names, values);
    return true;
}
