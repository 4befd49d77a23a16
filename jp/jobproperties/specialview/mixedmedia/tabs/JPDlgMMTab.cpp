/*
 * Runs a dialog for the stock of tabs, for the texts of tab inserts, or for both. The controls and
 * m_records are kept in step: a change by the user goes into the records, and the list of texts
 * and the counts are then shown anew from them. The number of tabs in a set, the medium and the
 * chosen preset depend on each other, so a change of one can reset another. Saving writes the
 * texts first and the stock after them. Parts that a task does not need are not created, and their
 * pointers stay null.
 */
#include "JPDlgMMTab.h"

#include "JPUITabText.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/server/ServerLocale.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/entries/JPUIMedia.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUISpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"

#include <wx/stattext.h>

namespace
{
constexpr wchar_t kToInsert[] = L"TabNumInsert";
constexpr wchar_t kSameAttributes[] = L"TabTextAttrSame";
constexpr int kPresetsWidth = 230;
/// Of the list; a host's dialog has room for more.
constexpr int kRows = 2;
constexpr int kRowsForHost = 4;

String GetTitleFor(const EntryTask& task)
{
    return task.IsEdit() ? UILanguageManager::Localize1(L"Edit Tab")
                         : UILanguageManager::Localize1(L"Insert Tab");
}
}  // namespace

JPDlgMMTab::JPDlgMMTab(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
    : JPDlgMixedMedia(editor, parent, task, GetTitleFor(task),
                      editor.Session().GetUIConfig().m_tabDialogPosition)
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    // The stock is left out only when a host edits tab inserts. m_tabsInSet, m_media and m_presets
    // are then null, which the methods below test for.
    const bool hasStock = !HasTexts() || !editor.IsForHost();
    if (hasStock) {
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        CreateTabsInSet(*row);
        row->AddStretchSpacer();
        CreatePresets(*row);
        column->Add(row, 0, wxEXPAND);
        m_media = &AddMedia(*column, MM_TAB);
    }
    if (HasTexts()) {
        // Without the stock there are no counts either; m_total stays null and ShowCounts does
        // nothing.
        if (hasStock) CreateCounts(*column);
        CreateTexts(*column);
    }
    SetContents(column);
    // All controls must exist by now, since this fills them from the jobs.
    ShowEntries();
    if (m_tabsInSet) m_tabsInSet->GetSpin()->SetFocus();
    Start();
}

// ---------------------------------------------------------------------- Building

void JPDlgMMTab::CreatePresets(wxSizer& row)
{
    // The store loads the tab presets into the model, where JPTabPresets looks them up, so it
    // comes first.
    m_presetStore.emplace(Session());
    m_presets = std::make_unique<JPTabPresets>(
        Session(), JPTabPresets::Dialog{[this] { return GetTabPreset(); },
                                        [this](const KeyValues& settings) { ApplyPreset(settings); }});
    const wxString name = UILanguageManager::Localize(L"Presets");
    row.Add(new wxStaticText(this, wxID_ANY, name + UILanguageManager::Localize(L":")), 0,
            wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Margin);
    wxWindow* chooser = m_presets->CreateUI(this, kPresetsWidth);
    accessibility::SetName(chooser, name);
    row.Add(chooser, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
    m_presets->InitPresetsUI();
}

void JPDlgMMTab::CreateTabsInSet(wxSizer& row)
{
    const int most = Model().GetMaxTabCuts();
    m_tabsInSet = Add(new JPUISpinCtrl(m_sessionId, this, kTotalCuts,
                                       UILanguageManager::Localize(L"Number of tabs in a set"), 1, most,
                                       UIFlag::LabelInLine));
    // Each pass replaces only the first "%d" that is left: with 15 as the upper bound the text
    // becomes "(cuts, 1-%d)" and then "(cuts, 1-15)".
    wxString range = UILanguageManager::Localize1(L"(cuts, %d-%d)");
    for (const int bound : {1, most})
        range.Replace(L"%d", std::to_wstring(bound), false);
    row.Add(m_tabsInSet, 0, wxALIGN_CENTER_VERTICAL);
    row.Add(new wxStaticText(this, wxID_ANY, range), 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
}

void JPDlgMMTab::CreateCounts(wxSizer& sizer)
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    m_total = new wxStaticText(this, wxID_ANY, {});
    // An edit works on a given set of tabs, so it shows the total alone; m_toInsert and m_insert
    // stay null.
    if (!m_task.IsEdit()) {
        m_toInsert = Add(new JPUISpinCtrl(m_sessionId, this, kToInsert,
                                          UILanguageManager::Localize1(L"Number of tabs to insert"), 0, 1,
                                          UIFlag::LabelInLine));
        // The dialog can be confirmed whatever stands there.
        m_toInsert->SetValidateSetting(false);
        m_toInsert->SetUISelection(1L);
        m_insert = Add(new JPUIBase(m_sessionId, this, wxID_ANY, UILanguageManager::Localize1(L"Insert")));
        row->Add(m_toInsert, 0, wxALIGN_CENTER_VERTICAL);
        row->Add(m_insert, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);
        row->AddStretchSpacer();
    }
    row->Add(m_total, 0, wxALIGN_CENTER_VERTICAL | (m_toInsert ? wxLEFT : 0), Spacing::Margin);
    sizer.Add(row, 0, wxEXPAND | wxTOP, Spacing::Margin);
}

void JPDlgMMTab::CreateTexts(wxSizer& sizer)
{
    m_sameAttributes =
        Add(new JPUICheckBox(m_sessionId, this, kSameAttributes,
                             UILanguageManager::Localize1(L"Apply the same text attributes for all tabs"),
                             UIFlag::NoLabel | UIFlag::PlainLabel));
    sizer.Add(m_sameAttributes, 0, wxTOP, Spacing::Controls);

    const TabTextChoices choices(Session(), m_editor.GetTabFonts(), m_editor.GetTabFontSizes());
    int rows = m_editor.IsForHost() ? kRowsForHost : kRows;
    // The list of an edit cannot grow, so it gets no more rows than there are entries: one entry
    // gives one row, even for a host.
    if (m_task.IsEdit()) rows = std::min<int>(rows, m_task.entries.size());
    m_texts = new JPUITabText(this, m_records, choices, rows,
                              [this](UITabText::Change change) { OnTextChange(change); });
    wxArrayString titles;
    titles.push_back(Session().IsImposeSheetUI() ? UILanguageManager::Localize1(L"Sheet")
                                                 : UILanguageManager::Localize(L"Page"));
    titles.push_back(UILanguageManager::Localize1(L"Tab Text"));
    titles.push_back(UILanguageManager::Localize1(L"Text Attributes"));
    const JPUIConfig& config = Session().GetUIConfig();
    wxArrayInt widths;
    // SaveLocation writes the widths back by column number, so both must keep this order.
    for (const int width :
         {config.m_iTabHeaderPageWidth, config.m_iTabHeaderTextWidth, config.m_iTabHeaderTextAttrWidth})
        widths.push_back(width);
    m_texts->SetColumns(titles, widths);
    sizer.Add(m_texts, 0, wxEXPAND | wxTOP, Spacing::Related);
}

void JPDlgMMTab::ShowEntries()
{
    QZMixedMediaInfo& info = m_editor.MixedMedia();
    m_records.SetTabsInSet(info.m_settings->GetTabNumCuts(kSelectedJobs));
    if (m_media) {
        const auto updating = m_tabsInSet->Updating();
        // The number is read back from the records, so that the control shows what they really
        // hold.
        m_tabsInSet->SetUISelection(long{m_records.GetTabsInSet()});
        KeyValues stock;
        info.GetTabSetting(stock, kSelectedJobs);
        // The first tab begins in a size that suits the pages.
        if (m_editor.Data().GetTypeSettingCount(MM_TAB_INSERT) == 0)
            info.GetMixedMediaConstraintFreeSettings(MM_TAB_INSERT, stock, false);
        m_media->ShowSettings(stock);
    }
    if (!HasTexts()) return;

    for (const int entry : m_task.entries)
        if (const QZMMSetting* tab = m_editor.Data().GetSetting(entry); tab && tab->m_kind == MM_TAB_INSERT)
            m_records.Edit(entry, *tab);
    // A host counts the pages its own way.
    const wxArrayString hostPages = wxSplit(m_task.range, L',', L'\0');
    // Pages and records are paired from the front: with three records and the range "4,9" the
    // third keeps its own page. Both fields get the same text, so that the host's numbering by
    // itself makes no difference between the former page and the present one.
    for (int tab = 0; tab < std::min<int>(m_records.GetCount(), hostPages.size()); ++tab)
        m_records.Get(tab).m_page = m_records.Get(tab).formerPage = hostPages[tab];
    // The stored choice counts only while the attributes really are alike; otherwise the box
    // starts unticked and the tabs keep their differences.
    const bool same = info.GetTabTextAttributeSame() && m_records.HaveSameAttributes();
    m_records.SetSameAttributes(same);
    {
        const auto updating = m_sameAttributes->Updating();
        m_sameAttributes->SetUISelection(long{same});
    }
    m_texts->EnablePages(!m_editor.IsForHost());
    m_texts->ShowRecords(0);
    ShowCounts();
}

// ---------------------------------------------------------------------- Acts of the user

void JPDlgMMTab::OnChange(JPUIBase& control)
{
    if (&control == m_insert) return InsertTabText();
    // When no more tabs fit, the range is 0 to 0 and 0 lies within it, so the range alone would
    // not disable the button.
    if (&control == m_toInsert)
        m_insert->EnableUI(m_toInsert->GetSpin()->IsInRange() && m_toInsert->GetUISelection() > 0);
    if (&control == m_tabsInSet) TakeTabsInSet();
    if (&control == m_sameAttributes) {
        m_records.SetSameAttributes(m_sameAttributes->IsChecked());
        m_texts->ShowRecords();
    }
    // What follows concerns the medium. Without a stock there is neither m_media nor m_presets.
    if (!m_media || !m_media->HasControl(&control)) return;
    if (control.HasKey(Key::QZPCMID)) FollowMedium();
    KeyValues settings;
    SetSettingsFromUI(settings, &control);
    m_presets->CheckPreset(settings.front());
}

Strings JPDlgMMTab::GetOpenKeys() const
{
    Strings open = JPDlgMixedMedia::GetOpenKeys();
    // The base class does not know this control, so a number out of range is reported here.
    if (m_tabsInSet && !m_tabsInSet->GetSpin()->IsInRange()) open.push_back(kTotalCuts);
    return open;
}

void JPDlgMMTab::TakeTabsInSet()
{
    // A number that is still out of range while it is typed leaves the records and positions as
    // they were.
    if (!m_tabsInSet->GetSpin()->IsInRange()) return;
    const int tabs = static_cast<int>(m_tabsInSet->GetUISelection());
    m_records.SetTabsInSet(tabs);
    UpdatePositions();
    // Such a medium comes in sets of another size.
    if (const int ofMedium = GetTabsOfMedium(); ofMedium > 0 && ofMedium != tabs) m_media->DropMedium();
    // Presets hold their values as text, so the number is compared in that form.
    m_presets->CheckPreset({kTotalCuts, StrFmt::GetTxt(tabs)});
}

int JPDlgMMTab::GetTabsOfMedium() const
{
    JPUIBase* catalog = m_media->Find(Key::QZPCMID);
    String medium;
    int tabs = 0;
    // 0 covers each case in which the medium says nothing about its sets: no such control, no
    // value, no medium chosen, or no count in the catalog. Both callers then change nothing.
    if (!catalog || !catalog->GetUISetting(medium) || medium == kNoMedium ||
        Model().GetPaperCatalogItemMediaSetCount(medium, tabs) <= 0)
        return 0;
    // A record list of its own applies the rules of SetTabsInSet to the catalog's number, so that
    // it can be compared with the user's number without touching m_records.
    TabRecords usual;
    usual.SetTabsInSet(tabs);
    return usual.GetTabsInSet();
}

// The counterpart of TakeTabsInSet: there a new number can drop the medium, here a new medium sets
// the number. The records and positions are brought up to date here as well, since only the
// control is set under the guard.
void JPDlgMMTab::FollowMedium()
{
    const int tabs = GetTabsOfMedium();
    if (tabs == 0) return;
    const auto updating = m_tabsInSet->Updating();
    m_tabsInSet->SetUISelection(long{tabs});
    m_records.SetTabsInSet(tabs);
    UpdatePositions();
}

void JPDlgMMTab::OnTextChange(UITabText::Change change)
{
    if (change == UITabText::Change::Place) UpdatePositions();
    // The chosen preset includes text attributes, so it no longer describes the dialog once these
    // are edited. A host has no presets.
    if (change == UITabText::Change::Attributes && m_presets) m_presets->ResetPreset();
}

void JPDlgMMTab::InsertTabText()
{
    if (!m_toInsert->GetSpin()->IsInRange()) return;
    // Taken before the insertion, this is the index of the first new tab: with three listed, the
    // new ones begin at 3.
    const int listed = m_records.GetCount();
    KeyValues settings;
    m_editor.MixedMedia().m_settings->GetTabPageSetting(settings);
    // In Simplified Chinese the first of the editor's fonts replaces the one in the page settings;
    // with no fonts to offer, that one stays.
    if (Model().m_qzLang == LANGUAGE_CHINESE_SIMPLIFIED && !m_editor.GetTabFonts().empty())
        StrUtl::SetOrAppend(settings, {Key::Font, m_editor.GetTabFonts().front()});
    m_records.Insert(static_cast<int>(m_toInsert->GetUISelection()),
                     m_editor.Data().GetTypeSettingCount(MM_TAB_INSERT), settings);
    m_texts->ShowRecords(listed);
    ShowCounts();
}

void JPDlgMMTab::UpdatePositions()
{
    if (!HasTexts()) return;
    // For a host the records are placed by themselves, otherwise among the entries of the job.
    if (m_editor.IsForHost())
        m_records.UpdatePositions();
    else
        m_records.UpdatePositions(m_editor.Data().m_entries);
    m_texts->ShowPositions();
}

void JPDlgMMTab::ShowCounts()
{
    if (!m_total) return;
    m_total->SetLabel(UILanguageManager::Localize1(L"Total number of tabs") +
                      UILanguageManager::Localize(L": ") + std::to_wstring(m_records.GetCount()));
    if (!m_toInsert) return;
    // The listed tabs are not yet in the job, so both counts are taken off. With a maximum of 100,
    // 10 listed and 5 in the job, 85 remain and the range is 1 to 85. With 98 listed the result
    // would be -3; it becomes 0, the range 0 to 0, and the button is disabled.
    const int rest = std::max(0, Model().GetMaxTabNumbers() - m_records.GetCount() -
                                     m_editor.Data().GetTypeSettingCount(MM_TAB_INSERT));
    const auto updating = m_toInsert->Updating();
    m_toInsert->SetRange(std::min(1, rest), rest);
    m_toInsert->SetUISelection(long{std::min(1, rest)});
    m_insert->EnableUI(rest > 0);
    // The label of the total may have become wider.
    Layout();
}

// ---------------------------------------------------------------------- Presets

KeyValues JPDlgMMTab::GetTabPreset() const
{
    KeyValues settings = {{kTotalCuts, StrFmt::GetTxt(m_records.GetTabsInSet())}};
    StrUtl::AppendSets(m_media->GetSettings(), settings, false);
    // A preset has room for one set of attributes, so the first tab speaks for all.
    m_records.GetFirstAttributes().GetSettings(settings);
    return settings;
}

void JPDlgMMTab::ApplyPreset(const KeyValues& settings)
{
    // A preset without a positive number leaves the present one in place.
    if (const int tabs = LeadingInt(StrUtl::GetValue(settings, kTotalCuts)); tabs > 0) {
        const auto updating = m_tabsInSet->Updating();
        m_tabsInSet->SetUISelection(long{tabs});
        m_records.SetTabsInSet(tabs);
        UpdatePositions();
    }
    m_media->ChooseSettings(settings);
    UpdateState();
    if (!HasTexts()) return;
    VYX_TEXT_ATTRIBUTES attributes;
    attributes.SetSettings(settings);
    // Every listed tab takes the attributes of the preset, whatever it had before.
    m_records.SetAllAttributes(attributes);
    m_texts->ShowRecords();
}

// ---------------------------------------------------------------------- Saving

bool JPDlgMMTab::ValidateSettings()
{
    // m_texts is null when only the stock is edited. The list is not asked once the base class has
    // refused.
    return JPDlgMixedMedia::ValidateSettings() && (!m_texts || m_texts->ValidateSetting());
}

bool JPDlgMMTab::SaveSettings()
{
    // The window hears of the change, and shows the presets of jobs.
    const bool hadPresets = m_presetStore.has_value();
    // This must be asked before SaveTabText writes the inserts; afterwards these jobs would have
    // tabs and would no longer get the whole stock.
    const std::vector<int> firstTabs = GetJobsWithoutTabs();
    m_presetStore.reset();
    // An empty list is no error: there are no texts to write, and the stock is still saved.
    if (HasTexts() && m_records.GetCount() > 0 && !SaveTabText()) {
        // The dialog goes on after a refusal, so its presets are loaded again, but only if it had
        // them.
        if (hadPresets) m_presetStore.emplace(Session());
        return false;
    }
    if (SaveStock(firstTabs)) m_editor.EntriesWritten(m_task.entries);
    return true;
}

bool JPDlgMMTab::SaveTabText()
{
    std::vector<EntryData> entries;
    for (int tab = 0; tab < m_records.GetCount(); ++tab) {
        const TabRecords::Record& record = m_records.Get(tab);
        EntryData entry;
        entry.index = record.entry;
        entry.properties = m_records.GetChangedSettings(tab);
        // The range is passed on only for a tab that has moved.
        if (record.HasMoved()) entry.range = record.m_page;
        entry.before = record.m_before;
        entries.push_back(entry);
    }
    // There is one entry for each record, in the same order, so the position of the refused entry
    // is also the row to select.
    size_t refused = 0;
    if (!m_editor.WriteEntries(this, MM_TAB_INSERT, entries, &refused)) {
        m_texts->SelectPage(static_cast<int>(refused));
        return false;
    }
    // Reached only when the entries were written, so a refusal leaves the stored choice alone.
    m_editor.MixedMedia().SetTabTextAttributeSame(m_sameAttributes->IsChecked());
    return true;
}

std::vector<int> JPDlgMMTab::GetJobsWithoutTabs() const
{
    std::vector<int> jobs;
    // Nothing is being inserted, so no job is about to get its first tab.
    if (HasTexts() && m_records.GetCount() == 0) return jobs;
    for (const int job : Session().GetSelectedJobs())
        if (m_editor.MixedMedia().m_settings->GetSettingData(job)->GetTypeSettingCount(MM_TAB_INSERT) == 0)
            jobs.push_back(job);
    return jobs;
}

bool JPDlgMMTab::SaveStock(const std::vector<int>& firstTabs)
{
    if (!m_media) return false;
    QZMixedMediaInfo& info = m_editor.MixedMedia();
    const int tabs = m_records.GetTabsInSet();
    // A new number alone counts as a change: the result is then true even if the medium was left
    // as it was.
    const bool otherSet = tabs != info.m_settings->GetTabNumCuts(kSelectedJobs);
    if (otherSet) info.SetTabNumCuts(tabs);

    const KeyValues changes = m_media->GetChangedSettings();
    if (changes.empty() && firstTabs.empty()) return otherSet;
    // Starts from the job's own stock and lays over it either all settings shown or only the
    // changed ones. If the user changed one setting of the medium, a job with tabs takes that one
    // and a job without tabs takes them all.
    const auto getStock = [&](int job, bool whole) {
        KeyValues stock;
        info.GetTabSetting(stock, job);
        for (const KeyValue& setting : whole ? m_media->GetSettings() : changes)
            StrUtl::SetOrAppend(stock, setting);
        return stock;
    };
    // A job with tabs keeps the rest of its own stock.
    const std::vector<int> jobs = Session().GetSelectedJobs();
    // All stocks are put together before the first is written, so that each is built on what its
    // job held before.
    std::vector<KeyValues> stocks;
    for (const int job : jobs)
        stocks.push_back(
            getStock(job, std::find(firstTabs.begin(), firstTabs.end(), job) != firstTabs.end()));
    // The common stock takes all settings only when every selected job is without tabs; with two
    // out of three it takes the changes alone. The writes for the single jobs must come after it,
    // so that each job ends with its own stock.
    info.SetTabSetting(getStock(kSelectedJobs, firstTabs.size() == jobs.size()), kSelectedJobs);
    for (size_t i = 0; i < jobs.size(); ++i)
        info.SetTabSetting(stocks[i], jobs[i]);
    return true;
}

bool JPDlgMMTab::OnDialogClose(int code)
{
    // What the dialog restores reaches the main window, which shows the presets of jobs.
    m_presetStore.reset();
    return JPDlgMixedMedia::OnDialogClose(code);
}

void JPDlgMMTab::SaveLocation(const wxPoint& position)
{
    JPUIConfig& config = Session().GetUIConfig();
    config.m_tabDialogPosition = position;
    // Without the list of texts there are no columns to measure, and the stored widths stay.
    if (!m_texts) return;
    int column = 0;
    for (int* width :
         {&config.m_iTabHeaderPageWidth, &config.m_iTabHeaderTextWidth, &config.m_iTabHeaderTextAttrWidth})
        *width = m_texts->GetColumnWidth(column++);
}
