/*
 * Runs the panel that lists a job's mixed media entries and lets the user make, edit and delete
 * them. The constructor adds the parts that suit the place and the device, and the others stay
 * null, which is why later code tests for them. Acts of the user arrive in OnUIEvents, the list or
 * the strip, and go to the editor, mostly through Run. ShowMixedMedia refills the list and the
 * strip from the current data, then refreshes the rest through UpdateUIs. UpdateButtons decides
 * what can be pressed from the editor's rules, the selection and m_enabled.
 */
#include "JPUIMixedMedia.h"

#include "EntryList.h"
#include "JPUIFinishSubset.h"
#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/ChapterField.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/JPLockUI.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

#include <wx/button.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>
#include <wx/tokenzr.h>

namespace
{

/// A row of buttons that is wider is broken before Edit.
constexpr int kWidestRow = 546;

constexpr int kPlainBox = UIFlag::NoLabel | UIFlag::PlainLabel;

// This runs at each refresh, so an equal label is left alone to spare a repaint. A control may
// have no widget.
void SetWidgetLabel(JPUIBase& control, const wxString& text)
{
    wxWindow* widget = control.GetUIHandle();
    if (widget && widget->GetLabel() != text) widget->SetLabel(text);
}
}  // namespace

JPUIMixedMedia::JPUIMixedMedia(MixedMediaEditor& editor, wxWindow* parent, Place place)
    : JPUIContainer(editor.Session().m_sessionId, parent, {}, wxDefaultPosition, wxDefaultSize,
                    wxTAB_TRAVERSAL),
      MixedMediaView(editor),
      m_editor(editor),
      m_place(place)
{
    // Each Create method appends to this sizer, so the order of the calls below is the order on
    // the screen from top to bottom.
    SetSizer(new wxBoxSizer(wxVERTICAL));
    const QZMixedMediaInfo& info = editor.MixedMedia();
    if (place == Place::PopUp) CreateTitle();
    if (place != Place::Exceptions) {
        CreateNotice();
        if (info.m_chapters) CreateChapters();
    }
    if (place == Place::Page) CreateFilters();
    // The list calls this when its selection changes: the strip moves along and the buttons are
    // judged anew.
    m_list = new EntryList(this, editor, [this] {
        FollowSelection();
        UpdateButtons();
    });
    // A configured width above 0 drops wxEXPAND, so the list keeps its own width; otherwise it
    // fills the panel. In both cases the proportion of 1 gives it the spare height.
    const bool hasWidth = Session().GetUIConfig().m_iMixedMediaListCtrlWidth > 0;
    GetSizer()->Add(m_list, 1, (hasWidth ? 0 : wxEXPAND) | wxLEFT | wxRIGHT, Spacing::Margin);
    // By itself the page follows the focus to setting controls only.
    m_list->Bind(wxEVT_SET_FOCUS, [this](wxFocusEvent& event) {
        // Skip lets the list's own handling of the focus go on. With the left button down the
        // focus came from a click, and scrolling then would move the rows under the pointer.
        event.Skip();
        if (!wxGetMouseState().LeftIsDown()) UIBase_X::MakeVisible(GetControlContainer(), m_list);
    });
    // A double click or Return bypasses the Edit button and its disabled state, so CanEdit is
    // asked here.
    m_list->Bind(wxEVT_LIST_ITEM_ACTIVATED, [this](wxListEvent&) {
        if (CanEdit(m_list->GetSelectedEntries())) Run(Edit);
    });
    CreateButtons();
    if (place == Place::Booklet) {
        m_strip = MakeSheetStrip(editor, this, [this](SheetStrip::Command command) {
            // Indexed by the strip's Command, so the order must match it. The numbers differ from
            // those of Button: Edit is 2 for the strip but 4 here.
            constexpr Button kButtons[] = {NewRange, NewInsert, Edit, Delete};
            Run(kButtons[static_cast<int>(command)]);
        });
        if (m_strip) GetSizer()->Add(&m_strip->GetWindow(), 0, wxEXPAND);
    }
    // Comes last because it uses m_list and m_buttons[NewRange] without testing them for null.
    ShowMixedMedia();
}

// ---------------------------------------------------------------------- Building

void JPUIMixedMedia::CreateTitle()
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const wxBitmap& picture = SharedBitmaps::GetCommonBitmap(CommonBitmap::MixedMedia);
    row->Add(new wxStaticBitmap(this, wxID_ANY, picture), 0, wxALIGN_CENTER_VERTICAL);
    auto* title = new wxStaticText(this, wxID_ANY, UILanguageManager::Localize(L"Mixed Media"));
    title->SetFont(VYXFont_TitleBold());
    row->Add(title, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
    if (Session().GetUiType().savesLocks) {
        m_lock = new JPLockUI(m_sessionId, this, Key::QZMMInUse, title->GetLabel());
        row->Add(m_lock, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
    }
    GetSizer()->Add(row, 0, wxLEFT | wxTOP | wxBOTTOM, Spacing::Controls);
}

// The pop-up makes its lock in CreateTitle; elsewhere the owner passes a header. The icon is then
// a child of that header, while m_lock still lets UpdateUIs refresh it. Without savesLocks m_lock
// stays null.
void JPUIMixedMedia::CreateLockUI(JPPanelHeader* header)
{
    if (!Session().GetUiType().savesLocks) return;
    m_lock = new JPLockUI(m_sessionId, header, Key::QZMMInUse, header->GetTitle());
    header->AddBehindTitle(m_lock);
}

void JPUIMixedMedia::CreateNotice()
{
    m_notice = new JPUIFinishSubset(this);
    m_notice->GetButton()->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { m_editor.RemoveFinishingSets(); });
    GetSizer()->Add(m_notice, 0, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
}

// Keeps the row's sizer so that ShowStrip can hide the field and the check box together.
void JPUIMixedMedia::CreateChapters()
{
    m_chapterRow = new wxBoxSizer(wxVERTICAL);
    m_chapters = Add(new ChapterField(m_editor, this));
    m_chapterRow->Add(m_chapters);
    // The box is made nowhere else, so where m_subsetFinishing is set, m_chapters is set too.
    // UpdateButtons relies on this.
    if (m_editor.MixedMedia().m_subsetFinishing) {
        m_subsetFinishing = Add(new JPUICheckBox(
            m_sessionId, this, Attribute::SubsetFinishing,
            UILanguageManager::Localize1(L"Define Each Chapter As A Separate Finishing Set"), kPlainBox));
        m_chapterRow->Add(m_subsetFinishing, 0, wxTOP, Spacing::Related);
    }
    GetSizer()->Add(m_chapterRow, 0, wxLEFT | wxBOTTOM, Spacing::Margin);
}

void JPUIMixedMedia::CreateFilters()
{
    JPUIConfig& config = Session().GetUIConfig();
    const QZMixedMediaInfo& info = m_editor.MixedMedia();
    m_filterRow = new wxBoxSizer(wxHORIZONTAL);
    m_filterRow->Add(
        new wxStaticText(this, wxID_ANY,
                         UILanguageManager::Localize(L"Show") + UILanguageManager::Localize(L":")),
        0, wxALIGN_CENTER_VERTICAL);
    // The address of kept points into the session's UI config. ChooseFilter writes through it and
    // GetKinds reads the same flags, so the choice also holds for other panels of the session.
    const auto add = [&](const wchar_t* keyword, const wxString& label, int kind, bool& kept) {
        auto* box = Add(new JPUICheckBox(m_sessionId, this, keyword, label, kPlainBox));
        m_filterRow->Add(box, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);
        m_filters.push_back({box, kind, &kept});
        const auto updating = box->Updating();
        // While "All" is on, each box looks checked whatever its own flag says. With covers stored
        // as false and "All" as true, the covers box is checked, yet its flag stays false until
        // ChooseFilter writes it.
        box->SetUISelection(long{kept || config.m_bMixedMediaShowAll});
    };
    add(L"ShowAll", UILanguageManager::Localize(L"All"), EntryTable::All, config.m_bMixedMediaShowAll);
    if (info.m_coverPages)
        add(L"ShowCover", UILanguageManager::Localize(L"Covers"), EntryTable::Covers,
            config.m_bMixedMediaShowCovers);
    add(L"ShowRange", UILanguageManager::Localize(L"Page Ranges"), EntryTable::Ranges,
        config.m_bMixedMediaShowPageRanges);
    if (info.m_insertion)
        add(L"ShowBlank", UILanguageManager::Localize(L"Blank Pages"), EntryTable::Blanks,
            config.m_bMixedMediaShowBlankPages);
    if (info.m_tabs)
        add(L"ShowTab", UILanguageManager::Localize(L"Tabs"), EntryTable::Tabs, config.m_bMixedMediaShowTabs);
    GetSizer()->Add(m_filterRow, 0, wxLEFT, Spacing::Margin);
    GetSizer()->AddSpacer(Spacing::Controls);
}

// The button is stored under its enum value, from which OnUIEvents gets back the command. Slots of
// buttons that are not made stay null.
void JPUIMixedMedia::AddButton(wxSizer* row, Button button, const String& label, int gap)
{
    m_buttons[button] = Add(new JPUIBase(m_sessionId, this, wxID_ANY, label));
    row->Add(m_buttons[button], 0, wxRIGHT, gap);
}

// New Page Range, Edit and Delete are made in each place. The cover, insert and tab buttons need
// the device's support and are left out for exceptions.
void JPUIMixedMedia::CreateButtons()
{
    const QZMixedMediaInfo& info = m_editor.MixedMedia();
    const auto label = [](const wchar_t* text) { return UILanguageManager::Localize1(text) + L"..."; };
    auto* making = new wxBoxSizer(wxHORIZONTAL);
    if (m_place != Place::Exceptions && info.m_coverPages)
        AddButton(making, DefineCover, label(Localizable(L"Define Cover")));
    AddButton(making, NewRange, label(Localizable(L"New Page Range")));
    if (m_place != Place::Exceptions && info.m_insertion)
        AddButton(making, NewInsert, label(Localizable(L"New Insert")));
    if (m_place != Place::Exceptions && info.m_tabs)
        AddButton(making, NewTab, label(Localizable(L"New Tab")));
    auto* changing = new wxBoxSizer(wxHORIZONTAL);
    AddButton(changing, Edit, label(Localizable(L"&Edit")));
    AddButton(changing, Delete, UILanguageManager::Localize1(L"De&lete"), 0);

    GetSizer()->AddSpacer(Spacing::Controls);
    // Translated labels differ in width, so the minimum widths decide, gaps included. With 380 and
    // 170 the sum of 550 is over 546 and Edit and Delete get a row of their own; with 370 and 170
    // all stay in one row.
    if (making->GetMinSize().x + changing->GetMinSize().x > kWidestRow) {
        GetSizer()->Add(making, 0, wxLEFT, Spacing::Margin);
        GetSizer()->AddSpacer(Spacing::Related);
        GetSizer()->Add(changing, 0, wxALIGN_RIGHT | wxLEFT | wxRIGHT, Spacing::Margin);
    } else {
        // The stretching space pushes Edit and Delete to the right edge.
        making->AddStretchSpacer();
        making->Add(changing);
        GetSizer()->Add(making, 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Margin);
    }
    GetSizer()->AddSpacer(Spacing::Controls);
}

// ---------------------------------------------------------------------- Showing

KeyValue JPUIMixedMedia::GetGroup() const
{
    return {Key::FPMixedMedia, UILanguageManager::Localize1(L"Mixed Media")};
}

/// Other jobs may be chosen now.
void JPUIMixedMedia::SetUISettings()
{
    // The selection holds indexes of entries in the data shown before. They are dropped before the
    // refill, since the same numbers could mean other entries now.
    m_list->SelectEntries({});
    ShowMixedMedia();
}

// The order matters. ShowStrip takes its entries from the table that ShowEntries has just filled,
// and UpdateUIs asks IsStripOn, which the strip settles in ShowStrip.
void JPUIMixedMedia::ShowMixedMedia()
{
    ShowSheetWords();
    m_list->ShowEntries(GetKinds(), GetEmptyText());
    if (m_strip) ShowStrip();
    UpdateUIs();
}

wxString JPUIMixedMedia::GetEmptyText() const
{
    if (Model().m_iBMVersion >= kBookletMaker3 && Model().IsBookletJob(kSelectedJobs))
        return UILanguageManager::Localize1(L"Booklet Maker");
    // Each job may have entries that the others lack, so an empty list does not say that there are none.
    if (Session().IsMultiJobLoaded() && m_place != Place::PopUp)
        return UILanguageManager::Localize1(L"multiple jobs selected");
    // When settings exist but none is listed, the filters hide them, so the text stays empty
    // instead of saying "Not defined".
    return m_editor.Data().HasSettings() ? String() : UILanguageManager::Localize1(L"Not defined");
}

void JPUIMixedMedia::ShowChapters()
{
    if (!m_chapters) return;
    m_chapters->ShowChapters();
    if (!m_subsetFinishing) return;
    bool on = false;
    m_editor.MixedMedia().GetFinishingSubset(on);
    const bool hasChapters = !MixedMediaEditor::ReadChapters(m_chapters->GetUIText()).empty();
    const auto updating = m_subsetFinishing->Updating();
    // The check needs three things: the stored setting, at least one chapter that can be read from
    // the field, and the editor's leave. With the setting on and the field empty the box is
    // unchecked, while the stored setting is not touched here.
    m_subsetFinishing->SetUISelection(
        long{on && hasChapters && m_editor.GetAllowed(IsStripOn()).finishingSubsets});
}

/// Imposed jobs count sheets.
void JPUIMixedMedia::ShowSheetWords()
{
    const bool sheets = Session().IsImposeSheetUI();
    // Picks the wording by the kind of job. Both texts are given, since the session may change
    // from pages to sheets while the panel lives.
    const auto choose = [=](const wchar_t* sheet, const wchar_t* page) {
        return UILanguageManager::Localize1(sheets ? sheet : page);
    };
    SetWidgetLabel(*m_buttons[NewRange],
                   choose(Localizable(L"New Sheet Range"), Localizable(L"New Page Range")) + L"...");
    if (m_chapters) m_chapters->ShowWhatCounts();
    for (const Filter& filter : m_filters) {
        if (filter.kind == EntryTable::Ranges)
            SetWidgetLabel(*filter.box, choose(Localizable(L"Sheet Ranges"), Localizable(L"Page Ranges")));
        if (filter.kind == EntryTable::Blanks)
            SetWidgetLabel(*filter.box, choose(Localizable(L"Blank Sheets"), Localizable(L"Blank Pages")));
    }
}

// Two conditions work separately: a sequence format shows the notice, and mixed finishing shows
// the button in it. A job with the first alone gets the text without the button.
void JPUIMixedMedia::ShowNotice()
{
    if (!m_notice) return;
    const bool subsets = Model().IsMixedFinishEnabled(kSelectedJobs);
    const bool shown = Session().IsSequenceFormat(kSelectedJobs);
    // IsShown gives a window's own flag even inside a hidden parent, so both flags can be
    // compared. Returning here saves a new layout at each refresh.
    if (m_notice->IsShown() == shown && m_notice->GetButton()->IsShown() == subsets) return;
    m_notice->GetButton()->Show(subsets);
    m_notice->Show(shown);
    DynamicLayout();
}

// Needs m_strip. The strip gets the entries first, because that call decides whether it is on, and
// the rest of the panel depends on the answer.
void JPUIMixedMedia::ShowStrip()
{
    m_strip->ShowMixedMedia(m_list->GetTable().GetEntries());
    const bool on = m_strip->IsOn();
    // The strip may be on while the panel is closed, and its window must not appear then.
    m_strip->GetWindow().Show(on && IsOpen());
    // The strip brings a chapter field of its own, so this row makes way. The last argument makes
    // the search go into nested sizers, where m_chapterRow may be found.
    if (m_chapterRow) GetSizer()->Show(m_chapterRow, !on, true);
    for (const Button button : {DefineCover, NewTab})
        if (m_buttons[button]) m_buttons[button]->Show(!on);
    DynamicLayout();
    // The strip may have lost its place with the new entries, so it is led to the selection again.
    FollowSelection();
}

// An empty selection clears the list without scrolling the panel into view.
void JPUIMixedMedia::SelectEntries(const std::vector<int>& entries)
{
    m_list->SelectEntries(entries);
    if (!entries.empty()) SetUIVisible(GetControlContainer());
}

// ---------------------------------------------------------------------- Enabling

void JPUIMixedMedia::UpdateUIs()
{
    ShowNotice();
    ShowChapters();
    if (m_lock) m_lock->DisplayIcons();
    UpdateButtons();
}

// The state is kept in m_enabled rather than put on the controls, so that later refreshes do not
// enable them again.
void JPUIMixedMedia::EnableUIs(bool enable)
{
    m_enabled = enable;
    UpdateButtons();
}

// The strip goes first: the changed setting may turn it on or off, and UpdateUIs then asks
// IsStripOn.
void JPUIMixedMedia::UpdateUIFromControl(const String& key, wxWindow*)
{
    if (m_strip) m_strip->SettingChanged(key);
    UpdateUIs();
}

void JPUIMixedMedia::UpdateControlShowHide(const String&, bool)
{
    UpdateUIs();
}

void JPUIMixedMedia::UpdateControlLocked(const String&, bool)
{
    UpdateUIs();
}

/// The strip goes to the first of the chosen entries.
void JPUIMixedMedia::FollowSelection()
{
    // These are rows, not entry indexes. ShowStrip gave the strip the table's entries in the same
    // order, so a row means the same entry in both. An empty selection leaves the strip where it
    // is.
    const std::vector<int> rows = m_list->GetAccessibleSelectedRows();
    if (IsStripOn() && !rows.empty()) m_strip->SelectRow(rows.front());
}

void JPUIMixedMedia::UpdateButtons()
{
    const MixedMediaEditor::Allowed allowed = m_editor.GetAllowed(IsStripOn());
    const std::vector<int> selected = m_list->GetSelectedEntries();
    const bool entries = m_enabled && allowed.entries;
    const bool coversAndTabs = m_enabled && allowed.coversAndTabs;
    // The order is that of Button: cover, range, insert, tab, edit, delete. The loop below indexes
    // both arrays with the same number.
    const bool enabled[] = {coversAndTabs, entries,           entries,
                            coversAndTabs, CanEdit(selected), CanDelete(selected)};
    for (int button = 0; button < kButtonCount; ++button)
        if (m_buttons[button]) m_buttons[button]->EnableUI(enabled[button]);
    if (m_strip) m_strip->EnableButtons(enabled[Edit], enabled[Delete]);

    if (m_chapters) m_chapters->EnableUI(entries);
    if (m_subsetFinishing)
        m_subsetFinishing->EnableUI(entries && allowed.finishingSubsets && !m_chapters->GetUIText().empty());

    for (JPUIBase* control :
         std::initializer_list<JPUIBase*>{m_buttons[DefineCover], m_buttons[NewRange], m_buttons[NewInsert],
                                          m_buttons[NewTab], m_chapters})
        if (control) control->SetDisabledKeys(allowed.reasons);
    // Names the keys that keep the box disabled. If entries are barred, the editor's reasons
    // apply. If finishing sets are allowed, an empty chapter field is the remaining obstacle, so
    // its key is given; otherwise it is QZPadPrinting.
    if (m_subsetFinishing)
        m_subsetFinishing->SetDisabledKeys(!entries                   ? allowed.reasons
                                           : allowed.finishingSubsets ? Strings{m_chapters->GetKey()}
                                                                      : Strings{Key::QZPadPrinting});
}

// Two covers can be edited together, and so can several tabs. Two page ranges, or a cover with a
// tab, cannot. A single entry can, but a cover also needs coversAndTabs.
bool JPUIMixedMedia::CanEdit(const std::vector<int>& selected) const
{
    const MixedMediaEditor::Allowed allowed = m_editor.GetAllowed(IsStripOn());
    // The test for an empty selection must come before the all_of calls below, which are true for
    // an empty range.
    if (!m_enabled || !allowed.entries || selected.empty()) return false;
    const auto isKind = [this](auto test) {
        return [this, test](int entry) { return test(m_editor.Data().GetSetting(entry)); };
    };
    const auto isCover = isKind([](const QZMMSetting* entry) { return entry->IsCover(); });
    const auto isTab = isKind([](const QZMMSetting* entry) { return entry->m_kind == MM_TAB_INSERT; });
    // The two covers have one dialog, and so have all tabs.
    if (std::all_of(selected.begin(), selected.end(), isCover)) return allowed.coversAndTabs;
    return selected.size() == 1 || std::all_of(selected.begin(), selected.end(), isTab);
}

// Unlike editing, deleting takes any mix of kinds. A single cover in the selection blocks it while
// covers are not allowed.
bool JPUIMixedMedia::CanDelete(const std::vector<int>& selected) const
{
    const MixedMediaEditor::Allowed allowed = m_editor.GetAllowed(IsStripOn());
    const auto isCover = [this](int entry) { return m_editor.Data().GetSetting(entry)->IsCover(); };
    return m_enabled && allowed.entries && !selected.empty() &&
           (allowed.coversAndTabs || !AnyOf(selected, isCover));
}

// ---------------------------------------------------------------------- Acts of the user

bool JPUIMixedMedia::OnUIEvents(int id)
{
    if (!IsUsersAct(id)) return true;
    JPUIBase* control = GetUIBaseFromUIId(id);
    // The position in m_buttons is the Button value. The finishing box is a JPUICheckBox like the
    // filters, so it is compared before the cast below; otherwise ChooseFilter would take it for a
    // filter.
    const auto button = std::find(m_buttons.begin(), m_buttons.end(), control);
    if (button != m_buttons.end())
        Run(static_cast<Button>(button - m_buttons.begin()));
    else if (control == m_chapters)
        m_chapters->SetChapters(this);
    else if (control == m_subsetFinishing)
        m_editor.SetFinishingSubset(m_subsetFinishing->IsChecked());
    else if (auto* filter = dynamic_cast<JPUICheckBox*>(control))
        ChooseFilter(*filter);
    return true;
}

// Works as a switch on the text of the field. With "1,5", page 5 gives "1" and page 9 gives
// "1,5,9"; an empty field becomes "9".
void JPUIMixedMedia::SetChapter(int page)
{
    wxArrayString pages = wxStringTokenize(m_chapters->GetUIText(), L",");
    const wxString number = std::to_string(page);
    const int found = pages.Index(number);
    found == wxNOT_FOUND ? static_cast<void>(pages.Add(number)) : pages.RemoveAt(found);
    // The null character turns off escaping in wxJoin, so the pieces are joined as they are.
    m_editor.SetChapters(this, wxJoin(pages, L',', L'\0'));
    ShowChapters();
}

void JPUIMixedMedia::DeletePageRange(int page)
{
    // Runs until GetSetting returns null past the last entry.
    for (int index = 0; const QZMMSetting* entry = m_editor.Data().GetSetting(index); ++index) {
        const String range = entry->m_paperRange;
        if (m_editor.Data().GetSettingType(index) != MM_PAGE_RANGE || !QZMMRange::HasPage(range, page))
            continue;
        // Pages 3 to 6 without page 4 leave 3, 5 and 6, which are written back to the same entry.
        // A range of page 4 alone leaves nothing, so the entry is deleted.
        const String rest = QZMMRange::ExcludeSet(std::to_string(page), range);
        if (rest.empty())
            m_editor.DeleteEntries({index});
        else
            m_editor.WriteEntries(this, MM_PAGE_RANGE, {{index, {}, rest}});
        // Stops at the first range that holds the page. The entries have just been changed, so the
        // index should not be used further.
        return;
    }
}

// Returns a set of bits for ShowEntries. Exceptions and the booklet page ignore the filters, while
// the page and the pop-up follow them. With no filter on the result is 0.
int JPUIMixedMedia::GetKinds() const
{
    if (m_place == Place::Exceptions) return EntryTable::Ranges;
    const JPUIConfig& config = Session().GetUIConfig();
    if (m_place == Place::Booklet || config.m_bMixedMediaShowAll) return EntryTable::All;
    return (config.m_bMixedMediaShowCovers ? EntryTable::Covers : 0) |
           (config.m_bMixedMediaShowPageRanges ? EntryTable::Ranges : 0) |
           (config.m_bMixedMediaShowBlankPages ? EntryTable::Blanks : 0) |
           (config.m_bMixedMediaShowTabs ? EntryTable::Tabs : 0);
}

// Checking "All" checks each box, and unchecking any box unchecks "All". If the user unchecks
// covers while all are on, "All" and covers go off and the others stay on. Unchecking "All" itself
// leaves the others checked.
void JPUIMixedMedia::ChooseFilter(const JPUICheckBox& box)
{
    const Filter& all = m_filters.front();
    const bool checked = box.IsChecked();
    for (const Filter& filter : m_filters) {
        const auto updating = filter.box->Updating();
        if (checked && &box == all.box) filter.box->SetUISelection(1L);
        // Each flag is then taken from its box, so boxes that looked checked because of "All" now
        // keep that state as their own.
        if (!checked && &filter == &all) filter.box->SetUISelection(0L);
        *filter.kept = filter.box->IsChecked();
    }
    m_list->ShowEntries(GetKinds(), GetEmptyText());
    UpdateButtons();
}

// Takes commands from the buttons, the list and the strip. Edit and Delete work on the list's
// selection, even when the strip sent the command.
void JPUIMixedMedia::Run(Button button)
{
    const std::vector<int> selected = m_list->GetSelectedEntries();
    if (button == Delete) {
        // The button is about to be disabled, and must not take the keyboard along.
        m_list->SetFocus();
        return m_editor.DeleteEntries(selected);
    }
    // Indexed by Button, whose first four values are the making buttons. Delete has returned above
    // and Edit takes the other branch, so neither reads past the end.
    constexpr enumMMSettingType kKinds[] = {MM_FRONT_COVER, MM_PAGE_RANGE, MM_BLANK_INSERT, MM_TAB_INSERT};
    EntryTask task = button == Edit ? m_editor.GetEditTask(selected) : EntryTask(kKinds[button]);
    // Tells the dialog's task whether the strip is on, the same condition that is passed to
    // GetAllowed.
    task.inBook = IsStripOn();
    m_editor.RunDialog(this, task);
}
