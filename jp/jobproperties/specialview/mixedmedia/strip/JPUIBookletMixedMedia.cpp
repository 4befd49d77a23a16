/*
 * Shows a wrap cover booklet as a strip of sheets or pages, with controls to move through it. The
 * arrows at the top step from entry to entry through m_stops, where m_position holds the current
 * stop and the sheet within it. The arrows below and the number field move m_strip itself.
 * ShowMixedMedia takes the owner's rows, decides whether the strip is on and has ReadBook renew
 * the stops and the book. Editing is left to the owner, which gets the commands through m_run.
 */
#include "JPUIBookletMixedMedia.h"

#include "SheetTabs.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/jobview/PageTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/ChapterField.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

#include <wx/scrolbar.h>
#include <wx/stattext.h>

namespace
{
const wxColour kPanel(222, 215, 200);
constexpr int kPageFieldWidth = 70;
constexpr unsigned long kPageDigits = 4;
/// Without a number of pages, the strip shows so many.
constexpr int kPagesOfUnknownBook = 16;

using Step = JPUIPBMMLogic::Step;
using View = JPUIPBMMLogic::View;
}  // namespace

JPUIBookletMixedMedia::JPUIBookletMixedMedia(MixedMediaEditor& editor, wxWindow* parent,
                                             std::function<void(Command)> run)
    : JPUIContainer(editor.Session().m_sessionId, parent, {}, wxDefaultPosition, wxDefaultSize,
                    wxTAB_TRAVERSAL),
      m_editor(editor),
      m_run(std::move(run))
{
    SetBackgroundColour(kPanel);
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(CreateHead(), 0, wxEXPAND);
    auto* tools = new wxBoxSizer(wxHORIZONTAL);
    tools->Add(CreateEntryButtons(), 0, wxALIGN_CENTER_VERTICAL);
    if (editor.MixedMedia().m_chapters)
        tools->Add(CreateChapterUI(), 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);
    column->Add(tools, 0, wxALL, Spacing::Controls);
    column->Add(CreateNavigation(), 0, wxALIGN_RIGHT | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);
    // The tabs and step buttons made above reach m_strip when they are used, not while they are
    // made, so it can follow them. That also puts it behind them in the order of the Tab key.
    m_strip = new JPUIPBMMLogic(this, [this] { UpdateNavigation(); });
    accessibility::SetName(m_strip, UILanguageManager::Localize(L"Sheets"));
    column->Add(m_strip, 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
    // The room for the scroll bar is kept while it is hidden, so the panel's height does not jump.
    column->Add(m_strip->GetScrollBar(), 0,
                wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM | wxRESERVE_SPACE_EVEN_IF_HIDDEN, Spacing::Controls);
    SetSizer(column);
    // Nothing is selected yet; the owner enables Edit and Delete later through EnableButtons.
    EnableButtons(false, false);
    UpdateNavigation();
}

// ---------------------------------------------------------------------- Building

CBmpButton* JPUIBookletMixedMedia::MakeButton(const char* picture, const wxString& name,
                                              std::function<void()> press)
{
    auto* button = new CBmpButton(this, wxID_ANY, SharedBitmaps::GetNamedBitmap(picture));
    // The names carry the mnemonics of text buttons: "&Edit" must read "Edit" in a tooltip.
    button->SetToolTip(wxControl::RemoveMnemonics(name));
    button->Bind(wxEVT_BUTTON, [press = std::move(press)](wxCommandEvent&) { press(); });
    return button;
}

wxSizer* JPUIBookletMixedMedia::CreateHead()
{
    // The tab's number is taken as a View, so the texts in ShowTabTexts must keep the order of
    // that enum.
    m_tabs = new SheetTabs(this, [this](int tab) { m_strip->SetView(static_cast<View>(tab)); });
    accessibility::SetName(m_tabs, UILanguageManager::Localize(L"Mixed Media"));
    // The neighbor is worked out at the press, not here, because m_position moves on in the
    // meantime.
    const auto step = [this](bool next) { return [=] { GotoRange(GetNeighbor(next)); }; };
    m_previousRange =
        MakeButton("PBMM_goarrow_left", UILanguageManager::Localize1(L"Previous Entry"), step(false));
    // The label does not resize itself; ShowPosition sets its smallest size to fit the text.
    m_range = new wxStaticText(this, wxID_ANY, {}, wxDefaultPosition, wxDefaultSize,
                               wxALIGN_CENTER_HORIZONTAL | wxST_NO_AUTORESIZE);
    m_nextRange = MakeButton("PBMM_goarrow_right", UILanguageManager::Localize1(L"Next Entry"), step(true));

    auto* head = new wxBoxSizer(wxHORIZONTAL);
    head->Add(m_tabs);
    head->AddStretchSpacer();
    for (wxWindow* part : {static_cast<wxWindow*>(m_previousRange), static_cast<wxWindow*>(m_range),
                           static_cast<wxWindow*>(m_nextRange)})
        head->Add(part, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT | wxRESERVE_SPACE_EVEN_IF_HIDDEN,
                  Spacing::Related);
    return head;
}

wxSizer* JPUIBookletMixedMedia::CreateEntryButtons()
{
    const wxString range = Session().IsImposeSheetUI() ? UILanguageManager::Localize1(L"New Sheet Range")
                                                       : UILanguageManager::Localize1(L"New Page Range");
    // The order must be that of Command: the index is cast to it below, and EnableButtons finds
    // its buttons the same way.
    const std::pair<const char*, wxString> buttons[] = {
        {"PBMM_pagerange_24", range},
        {"PBMM_addsheet_24", UILanguageManager::Localize1(L"New Insert")},
        {"PBMM_edit", UILanguageManager::Localize1(L"&Edit")},
        {"PBMM_delete", UILanguageManager::Localize1(L"De&lete")},
    };
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    for (size_t command = 0; command < std::size(buttons); ++command) {
        m_entryButtons[command] = MakeButton(buttons[command].first, buttons[command].second,
                                             [=] { m_run(static_cast<Command>(command)); });
        row->Add(m_entryButtons[command], 0, wxRIGHT, Spacing::Controls);
    }
    return row;
}

ChapterField* JPUIBookletMixedMedia::CreateChapterUI()
{
    m_chapters = Add(new ChapterField(m_editor, this));
    // The row fits the smallest window in German too.
    constexpr int kFieldWidth = 90;
    m_chapters->GetTextCtrl()->SetMinSize({kFieldWidth, kFieldHeight});
    return m_chapters;
}

wxSizer* JPUIBookletMixedMedia::CreateNavigation()
{
    // The order must be that of Step, to which the index is cast both here and in
    // UpdateNavigation.
    const std::pair<const char*, wxString> buttons[] = {
        {"PBMM_goarrow_begin", UILanguageManager::Localize1(L"First")},
        {"PBMM_goarrow_left", UILanguageManager::Localize1(L"Previous")},
        {"PBMM_goarrow_right", UILanguageManager::Localize1(L"Next")},
        {"PBMM_goarrow_end", UILanguageManager::Localize1(L"Last")},
    };
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    for (size_t step = 0; step < std::size(buttons); ++step) {
        // Puts the number field in the middle of the row, between Previous and Next.
        if (static_cast<Step>(step) == Step::Next) {
            // wxTE_PROCESS_ENTER is needed for the Return event bound below. The empty text
            // handler does not skip, so typing does not climb to the parent as a command event.
            m_number = new CNTextCtrl(this, wxID_ANY, wxDefaultPosition,
                                      wxSize(kPageFieldWidth, kFieldHeight), wxTE_PROCESS_ENTER);
            CNTextCtrl::SetNumValidator(m_number, {});
            m_number->SetMaxLength(kPageDigits);
            accessibility::SetName(m_number, UILanguageManager::Localize(L"Go To"));
            // Only Return goes there; no setting changes meanwhile.
            m_number->Bind(wxEVT_TEXT, [](wxCommandEvent&) {});
            m_number->Bind(wxEVT_TEXT_ENTER, [this](wxCommandEvent&) { GotoNumber(); });
            row->Add(m_number, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
        }
        m_steps[step] = MakeButton(buttons[step].first, buttons[step].second,
                                   [=] { m_strip->GoTo(static_cast<Step>(step)); });
        row->Add(m_steps[step], 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
    }
    return row;
}

// ---------------------------------------------------------------------- The book

void JPUIBookletMixedMedia::ShowMixedMedia(const std::vector<int>& rows)
{
    // Keeps the entries in the order of the owner's list, so that SelectRow can turn a row into an
    // entry.
    m_rows = rows;
    // One book can be drawn at a time, so several selected jobs turn the strip off. The stops and
    // the book then stay as they were until ReadBook runs again.
    m_isOn =
        Session().GetSelectedJobs().size() == 1 && IsWrapCoverBook(Model().GetSetting(Key::QZRIPBooklet));
    if (m_isOn) ReadBook();
}

void JPUIBookletMixedMedia::ReadBook()
{
    const int job = Session().GetSelectedJobs().front();
    BookContents book = ::ReadBook(Model(), job, Session().GetJobManager().GetJobOriginalNumPages(job));
    const auto getJobValue = [this](const String& keyword) { return Model().GetSetting(keyword); };
    const BookEntries entries(m_editor.Data().m_entries, getJobValue, book);
    if (book.GetPageCount() < 1) book.highestPage = kPagesOfUnknownBook;
    if (m_chapters) m_chapters->ShowChapters();

    // m_position is an index into m_stops, so it is cleared when the stops change; the old number
    // could lie past the end or mean another entry. With equal stops the user's place is kept.
    if (BookStops stops = entries.GetStops(m_rows); stops != m_stops) {
        m_stops = std::move(stops);
        m_position = {};
    }
    // Done before the return below, since the text comes from the entry, which may have changed in
    // a book that compares equal.
    ShowPosition();
    // The user keeps the place in a book that is as it was.
    if (book == m_book) return;
    m_book = book;
    // Must come before ShowTabTexts, which reads the number of sheets from the strip's book.
    m_strip->ShowBook(m_book);
    ShowTabTexts();
}

// Twelve sheets give "Sheets(12)"; a count of 0 gives the bare name. The new widths need a new
// layout.
void JPUIBookletMixedMedia::ShowTabTexts()
{
    const auto getText = [](const wxString& name, long count) {
        return count > 0 ? name + L"(" + std::to_wstring(count) + L")" : name;
    };
    m_tabs->SetTexts(getText(UILanguageManager::Localize(L"Sheets"), m_strip->GetBook().GetSheetCount()),
                     getText(UILanguageManager::Localize(L"Pages"), m_book.documentPages));
    Layout();
}

// Rereads the book only for keywords that can shape it: those of page ranges, of the booklet type,
// of duplex and of the cover. Other changes leave the strip alone.
void JPUIBookletMixedMedia::SettingChanged(const String& keyword)
{
    Strings keys;
    m_editor.MixedMedia().GetPageRangeProperties(keys);
    StrUtl::AppendKeys(
        {Key::QZRIPBooklet, Key::QZDuplex, Key::QZBookCoverInType, Key::QZBookSpineContentType}, keys, true);
    Model().GetBookletCoverKeys(keys);
    // A copy is passed because ShowMixedMedia assigns its argument to m_rows.
    if (Has(keys, keyword)) ShowMixedMedia(std::vector(m_rows));
}

// The buttons here have handlers of their own, so the chapter field is the one control to handle.
bool JPUIBookletMixedMedia::OnUIEvents(int id)
{
    const bool typed = IsUsersAct(id) && m_chapters && GetUIBaseFromUIId(id) == m_chapters;
    if (typed) m_chapters->SetChapters(this);
    return true;
}

// ---------------------------------------------------------------------- From entry to entry

JPUIBookletMixedMedia::Position JPUIBookletMixedMedia::GetNeighbor(bool next) const
{
    // A page range has 0 sheets, and the maximum turns its last index of -1 into 0, so that it
    // counts as one step.
    const auto lastSheet = [this](int stop) { return std::max(0L, m_stops[stop].sheets - 1); };
    const int stops = static_cast<int>(m_stops.size());
    if (next) {
        if (m_position.stop >= 0 && m_position.sheet < lastSheet(m_position.stop))
            return {m_position.stop, m_position.sheet + 1};
        return {m_position.stop + 1 < stops ? m_position.stop + 1 : -1, 0};
    }
    if (m_position.sheet > 0) return {m_position.stop, m_position.sheet - 1};
    if (m_position.stop < 1) return {};
    return {m_position.stop - 1, lastSheet(m_position.stop - 1)};
}

void JPUIBookletMixedMedia::GotoRange(const Position& position)
{
    // GetNeighbor returns such a position at either end, and the place then stays as it is.
    if (position.stop < 0) return;
    m_position = position;
    // A stop without sheets is a page range and is shown by its first page among the pages; the
    // others are shown among the sheets. With before at 2 and the entry's second sheet, number 1,
    // inserted sheet 3 at that page is asked for.
    const BookStop& stop = m_stops[position.stop];
    const JPUIPBMMLogic::Selection place =
        stop.sheets == 0
            ? JPUIPBMMLogic::Selection{View::Pages, stop.page}
            : JPUIPBMMLogic::Selection{
                  View::Sheets, m_strip->GetBook().GetInsertedSheet(stop.page, stop.before + position.sheet)};
    // A sheet may have no place in the book.
    if (!m_strip->Select(place)) m_strip->Unselect();
    ShowPosition();
}

// A row outside the list gives entry -1, which clears the position unless a stop has that entry.
void JPUIBookletMixedMedia::SelectRow(int row)
{
    const int entry = row >= 0 && row < static_cast<int>(m_rows.size()) ? m_rows[row] : -1;
    // Takes the first stop of the entry. An entry without a stop ends with an empty position
    // below.
    const auto stop =
        std::find_if(m_stops.begin(), m_stops.end(), [=](const BookStop& s) { return s.entry == entry; });
    // The user may have stepped on within the entry.
    if (m_position.stop >= 0 && m_stops[m_position.stop].entry == entry) return;
    m_position = {};
    if (stop != m_stops.end())
        GotoRange({static_cast<int>(stop - m_stops.begin()), 0});
    else
        ShowPosition();
}

/// A range by its pages, an inserted sheet by its description.
void JPUIBookletMixedMedia::ShowPosition()
{
    wxString text;
    if (m_position.stop >= 0) {
        const BookStop& stop = m_stops[m_position.stop];
        const QZMMSetting& entry = m_editor.Data().m_entries[stop.entry];
        text = stop.sheets == 0
                   ? stop.pages
                   : DescribeMixedMedia(Session(), entry.m_kind,
                                        QZMMSetting::ConvertInsertRange(stop.pages, entry.m_insertBefore,
                                                                        entry.m_insertCount));
    }
    m_range->SetLabel(text);
    // The test for an empty text comes first, since text[0] needs a character. The first character
    // decides the rest: "3-6" gets white, a description that starts with a letter gets yellow.
    m_range->SetBackgroundColour(text.empty()              ? wxNullColour
                                 : wxIsdigit(text[0]) != 0 ? *wxWHITE
                                                           : *wxYELLOW);
    m_range->SetMinSize(m_range->GetTextExtent(text));
    for (wxWindow* part : {static_cast<wxWindow*>(m_previousRange), static_cast<wxWindow*>(m_nextRange)})
        part->Show(!m_stops.empty());
    // Asking GetNeighbor keeps the arrows in step with what a press would do, so they go off at
    // the first and the last place.
    m_previousRange->Enable(GetNeighbor(false).stop >= 0);
    m_nextRange->Enable(GetNeighbor(true).stop >= 0);
    Layout();
}

// ---------------------------------------------------------------------- From sheet to sheet

void JPUIBookletMixedMedia::GotoNumber()
{
    // The number counts in the current view: 12 is sheet 12 or page 12.
    m_strip->Select({m_strip->GetView(), LeadingNumber(m_number->GetValue())});
}

// Also called back by m_strip, so that the arrows follow its movements.
void JPUIBookletMixedMedia::UpdateNavigation()
{
    for (size_t step = 0; step < m_steps.size(); ++step)
        m_steps[step]->Enable(m_strip->CanStep(static_cast<Step>(step)));
}

// The owner calls this from its UpdateButtons. The buttons for a new range and a new insert are
// not touched.
void JPUIBookletMixedMedia::EnableButtons(bool edit, bool remove)
{
    m_entryButtons[static_cast<size_t>(Command::Edit)]->Enable(edit);
    m_entryButtons[static_cast<size_t>(Command::Delete)]->Enable(remove);
}
