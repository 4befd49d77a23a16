/*
 * Lets the user lay out one record: how many pages it has, which places stay without a variable
 * page, and which master page belongs to each. The editing widgets are disabled until the page
 * count of the master is known; TakeMasterPages then builds the first rows. From there on
 * ShowLayout makes the rows anew for changed counts or the default, while Move changes two rows in
 * place. m_layout follows the moves, but the master pages that the user picks stay in the row
 * widgets until GetData collects them.
 */
#include "EnhancedTesselDialog.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/mappings/KeyedChoice.h"
#include "jp/jobproperties/mappings/MappingTable.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"

#include <wx/bmpbuttn.h>
#include <wx/stattext.h>
#include <wx/wupdlock.h>

namespace
{
constexpr int kHeaderWidth = 450;
constexpr int kTextWidth = 90;
constexpr int kPagesShown = 6;
/// Nobody finds a page in a longer list.
constexpr long kMostMasterPages = 10000;
constexpr int kUp = -1;
constexpr int kDown = 1;
const wxSize kMoveButtonSize(30, 24);

wxString Number(long number)
{
    return wxString::Format("%ld", number);
}

KeyValue GetMasterPageOption(long page)
{
    return {Number(page), UILanguageManager::Localize(L"Master Page") + L" " + Number(page)};
}

/// What a screen reader says of a widget in a row.
wxString InRow(const wxString& name, int position)
{
    return UILanguageManager::Localize(L"Page") + L" " + Number(position + 1) +
           UILanguageManager::Localize(L": ") + name;
}
}  // namespace

EnhancedTesselDialog::EnhancedTesselDialog(long session, wxWindow* parent, const KeyValues& mapping)
    : JPDlgContainer(session, parent, UILanguageManager::Localize(L"Define Mapping")),
      m_mapping(mapping),
      m_strMasterKey(Model().GetSetting(Key::QZUseMaster)),
      m_strMasterJob(Session().GetTJMasterJobID(m_strMasterKey))
{
    CreateUI();
    EnableEditing(false);
    // Without a job for the master there is nothing to count, so one page is assumed and editing
    // starts at once. Otherwise the count arrives through the callback, and CallAfter leaves the
    // work to the event loop, so that it does not run inside the counter's own call.
    if (m_strMasterJob.empty())
        TakeMasterPages(1);
    else
        m_pageCounter.emplace(Session().GetServer(), m_strMasterJob,
                              [this](long pages) { CallAfter([=] { TakeMasterPages(pages); }); });
    AdjustPosition();
}

// It appends to the list of master pages and so must run only once. The list is filled first
// because both the header and the rows are made from it.
void EnhancedTesselDialog::TakeMasterPages(long pages)
{
    // A count of 0 still gives one page, and 25000 is cut to 10000.
    for (long page = 1; page <= std::clamp(pages, 1L, kMostMasterPages); ++page)
        m_masterPages.push_back(GetMasterPageOption(page));
    // Escaping comes after the cut. The other way round, doubled ampersands would be measured too,
    // and a pair could be split.
    m_pHeader->SetLabel(
        wxControl::EscapeMnemonics(CUTruncateText(m_pHeader, {kHeaderWidth, 0}, GetHeaderText(), true)));
    ShowLayout(RecordLayout::FromSettings(m_mapping, static_cast<int>(m_masterPages.size())));
    EnableEditing(true);
    FindWindow(wxID_OK)->SetFocus();
}

void EnhancedTesselDialog::EnableEditing(bool enable)
{
    // The preview button is left out, as it depends on the master's job and not on its page count.
    for (wxWindow* part : std::initializer_list<wxWindow*>{m_pVariablePages, m_pTotalPages, m_pContinue,
                                                           m_pDefault, FindWindow(wxID_OK)})
        part->Enable(enable);
}

// ---------------------------------------------------------------------- Building

void EnhancedTesselDialog::CreateUI()
{
    auto* contents = new wxBoxSizer(wxVERTICAL);
    m_pHeader = MappingTable::CreateTitle(this, UILanguageManager::Localize(L"Master Name:"));
    contents->Add(m_pHeader, 0, wxBOTTOM, Spacing::Controls);
    contents->Add(CreateCounts(), 0, wxBOTTOM, Spacing::Margin);
    contents->Add(new wxStaticText(this, wxID_ANY, UILanguageManager::Localize(L"Select mapping && order")),
                  0, wxBOTTOM, Spacing::Related);

    // A translation may need more than the usual text width, so the column takes the larger of the
    // two.
    const int variableWidth = UIText::GetStringSize(UILanguageManager::Localize(L"No Variable"), m_pHeader).x;
    const std::vector<MappingTable::Column> columns = {
        {UILanguageManager::Localize(L"Total Pages"), kTextWidth},
        {UILanguageManager::Localize(L"Variable Pages"), std::max(kTextWidth, variableWidth)},
        {{}, kMoveButtonSize.x},
        {{}, kMoveButtonSize.x + Spacing::Controls},
        {UILanguageManager::Localize(L"Master Pages"), Spacing::WidestChoice}};
    m_pTable = new MappingTable(this, columns, kPagesShown);
    contents->Add(m_pTable, 1, wxEXPAND);

    auto* extra = new wxBoxSizer(wxHORIZONTAL);
    // The default is a record of one page, which carries variable page 1 on master page 1.
    m_pDefault = CreateButton(UILanguageManager::Localize1(L"Default"), [this] { ShowLayout({1, 1, 1}); });
    extra->Add(m_pDefault);
    SetContents(contents, extra);
}

wxString EnhancedTesselDialog::GetHeaderText()
{
    String name;
    Model().GetControlOptionNameFromKey(Key::QZUseMaster, m_strMasterKey, name, kSelectedJobs);
    return UILanguageManager::Localize(L"Master Name:") + L" " + name + L" (" +
           UILanguageManager::Localize(L"Total Pages:") + L" " +
           Number(static_cast<long>(m_masterPages.size())) + L")";
}

wxSizer* EnhancedTesselDialog::CreateCounts()
{
    auto* grid = new wxFlexGridSizer(3, Spacing::Related, Spacing::Controls);
    m_pVariablePages = AddCount(*grid, UILanguageManager::Localize(L"Variable Pages per record:"));
    wxButton* preview = CreateButton(UILanguageManager::Localize1(L"Preview Master") + L"...",
                                     [this] { Session().PreviewMaster(this, m_strMasterKey); });
    preview->Enable(!m_strMasterJob.empty());
    grid->Add(preview, 0, wxEXPAND);

    m_pTotalPages = AddCount(*grid, UILanguageManager::Localize(L"Total pages per record to be finished:"));
    m_pContinue = CreateButton(UILanguageManager::Localize1(L"Continue"), [this] {
        if (ValidateRecordValues()) ShowRowsForCounts();
    });
    grid->Add(m_pContinue, 0, wxEXPAND);
    return grid;
}

CNSpinCtrl* EnhancedTesselDialog::AddCount(wxSizer& grid, const wxString& label)
{
    grid.Add(UIText::CreateStaticUI(this, label), 0, wxALIGN_CENTER_VERTICAL);
    auto* spin = new CNSpinCtrl(this, wxID_ANY);
    spin->SetRange(1, RecordLayout::kMaxPages);
    // The field may be empty while the user types; ValidateRecordValues refuses values below 1
    // before the counts are used.
    spin->AllowEmpty(true);
    accessibility::SetName(spin, label);
    grid.Add(spin, 0, wxALIGN_CENTER_VERTICAL);
    return spin;
}

wxButton* EnhancedTesselDialog::CreateButton(const wxString& label, std::function<void()> action)
{
    auto* button = new wxButton(this, wxID_ANY, label);
    button->Bind(wxEVT_BUTTON, [action = std::move(action)](wxCommandEvent&) { action(); });
    return button;
}

// ---------------------------------------------------------------------- The rows

void EnhancedTesselDialog::ShowLayout(const RecordLayout& layout)
{
    m_layout = layout;
    // Both fields show the counts of the layout, so after this call ValidateSettings finds them in
    // agreement with the rows.
    m_pVariablePages->ChangeValue(long{layout.GetVariablePages()});
    m_pTotalPages->ChangeValue(long{layout.GetTotalPages()});

    const wxWindowUpdateLocker frozen(m_pTable);
    m_pTable->RemoveAllRows();
    m_rows.clear();
    for (int position = 0; position < layout.GetTotalPages(); ++position)
        AddRow(position);
    m_pTable->FitRows();
}

void EnhancedTesselDialog::AddRow(int position)
{
    wxWindow* area = m_pTable->GetArea();
    wxWindow* number = UIText::CreateStaticUI(area, Number(position + 1));
    const KeyValue page = GetMasterPageOption(m_layout.GetMasterPage(position));
    const Row row{UIText::CreateStaticUI(area, {}), CreateMoveButton(position, kUp),
                  CreateMoveButton(position, kDown),
                  new KeyedChoice(area, m_masterPages, page.key, Spacing::WidestChoice, page.value)};
    accessibility::SetName(row.master, InRow(UILanguageManager::Localize(L"Master Page"), position));
    m_pTable->AddRow({number, row.variable, row.up, row.down, row.master});
    // The row must be in the list before ShowVariablePage looks it up by position, so rows have to
    // be added in ascending order.
    m_rows.push_back(row);
    ShowVariablePage(position);
}

wxWindow* EnhancedTesselDialog::CreateMoveButton(int position, int step)
{
    auto* button =
        new wxBitmapButton(m_pTable->GetArea(), wxID_ANY, SharedBitmaps::GetEnTJArrowBitmap(step == kDown),
                           wxDefaultPosition, kMoveButtonSize);
    const wxString name =
        step == kUp ? UILanguageManager::Localize(L"Up") : UILanguageManager::Localize(L"Down");
    button->SetToolTip(name);
    accessibility::SetName(button, InRow(name, position));
    button->Bind(wxEVT_BUTTON, [this, position, step](wxCommandEvent&) { Move(position, step); });
    return button;
}

void EnhancedTesselDialog::ShowVariablePage(int position)
{
    const Row& row = m_rows[position];
    const int page = m_layout.GetVariablePage(position);
    const bool empty = page == RecordLayout::kNoVariable;
    row.variable->SetLabelText(empty ? wxString(UILanguageManager::Localize(L"No Variable"))
                                     : UILanguageManager::Localize(L"Page") + L" " + Number(page));
    // The buttons appear just at a place without a variable page. At the first or last position
    // the one that would lead out of the record is disabled.
    row.up->Show(empty);
    row.down->Show(empty);
    row.up->Enable(m_layout.CanMove(position, kUp));
    row.down->Enable(m_layout.CanMove(position, kDown));
}

void EnhancedTesselDialog::Move(int position, int step)
{
    // A move button is enabled only where CanMove agrees, so the target is a row that exists.
    const int target = position + step;
    m_layout.Move(position, step);
    // The target row is shown first, because its buttons must be visible before one can take the
    // focus. The row left behind comes last: its buttons may get hidden, and hiding the one that
    // has the focus would lose it.
    ShowVariablePage(target);
    m_pTable->FitRows();
    // The focus goes along, so that the same key moves it further.
    const bool upwards = m_layout.CanMove(target, step) == (step == kUp);
    // With 4 pages, a move up from position 2 to 1 keeps the focus on Up. From 1 to 0 no further
    // step is possible, so CanMove gives false while step == kUp is true, and the focus goes to
    // Down. At the lower end it turns to Up in the same way.
    m_pTable->GoTo(upwards ? m_rows[target].up : m_rows[target].down);
    ShowVariablePage(position);
    m_pTable->FitRows();
}

KeyValues EnhancedTesselDialog::GetData() const
{
    // The copy lets a const method add the master pages that the widgets hold.
    RecordLayout layout = m_layout;
    for (int position = 0; position < layout.GetTotalPages(); ++position)
        layout.SetMasterPage(position, LeadingInt(m_rows[position].master->GetKey()));
    return layout.ToSettings();
}

// ---------------------------------------------------------------------- The counts

void EnhancedTesselDialog::Tell(const wxString& text)
{
    ShowMessage(this, text, UILanguageManager::Localize(L"Mapping Error"));
}

bool EnhancedTesselDialog::ValidateRecordValues()
{
    bool valid = true;
    // Both fields are checked, but the exchange lets the message appear just once. If both are
    // below 1, each is set to 1 and the focus ends at the variable pages, which come last here.
    // The result is still false, so the user sees the correction before it is used.
    for (CNSpinCtrl* count : {m_pTotalPages, m_pVariablePages}) {
        if (count->GetValue() >= 1) continue;
        if (std::exchange(valid, false)) Tell(UILanguageManager::Localize(L"Minimum expected value is one."));
        count->ChangeValue(1L);
        count->SetFocus();
    }
    // 2 variable pages in a record of 2 pass, 3 in a record of 2 are refused.
    if (!valid || m_pVariablePages->GetValue() <= m_pTotalPages->GetValue()) return valid;
    Tell(UILanguageManager::Localize(
        L"Number of variable pages in a record can't be greater than number of pages in finished record."));
    m_pVariablePages->SetFocus();
    return false;
}

void EnhancedTesselDialog::ShowRowsForCounts()
{
    // The master pages are dealt out afresh, so choices made in the old rows are dropped.
    ShowLayout({static_cast<int>(m_pVariablePages->GetValue()), static_cast<int>(m_pTotalPages->GetValue()),
                static_cast<int>(m_masterPages.size())});
}

bool EnhancedTesselDialog::ValidateSettings()
{
    if (!ValidateRecordValues()) return false;
    // Equal counts mean that the rows on screen belong to them. Otherwise the new rows are shown
    // and this OK is refused; the counts then agree, so the next OK goes through unless they are
    // changed again.
    if (m_pVariablePages->GetValue() == m_layout.GetVariablePages() &&
        m_pTotalPages->GetValue() == m_layout.GetTotalPages())
        return true;
    Tell(UILanguageManager::Localize(L"The Settings have been changed. Please verify the new mapping."));
    ShowRowsForCounts();
    FindWindow(wxID_OK)->SetFocus();
    return false;
}
