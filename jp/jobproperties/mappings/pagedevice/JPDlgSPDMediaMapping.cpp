/*
 * Lets the user edit a list of rows and hands it out only once each row is valid. The constructor
 * reads the options before it makes any row, since the drop-downs keep references to m_types,
 * m_colors and m_entries. AddRow and RemoveRow change m_rows and the table together, and
 * RowsChanged must follow to update the layout and the Add button. ValidateSettings reads the
 * drop-downs anew into m_accepted, which GetData returns.
 */
#include "JPDlgSPDMediaMapping.h"

#include "PageDeviceTexts.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/mappings/KeyedChoice.h"
#include "jp/jobproperties/mappings/MappingTable.h"
#include "jp/jobproperties/ui/controls/media/CatalogTable.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <wx/button.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
constexpr int kNameWidth = 120;
constexpr int kEntryWidth = 220;
constexpr int kMediaShown = 10;
constexpr size_t kPlaceholderCount = 2;
/// A word of the page-device language, and so never translated.
constexpr wchar_t kIgnore[] = L"Ignore";

wxString GetTypeHeading()
{
    return UILanguageManager::Localize(L"Media Type*");
}

wxString GetColorHeading()
{
    return UILanguageManager::Localize(L"Media Color*");
}

wxString GetEntryHeading()
{
    return UILanguageManager::Localize(L"Paper Catalog Entry");
}

wxButton* CreateRemoveButton(wxWindow* parent)
{
    return new wxButton(parent, wxID_ANY, UILanguageManager::Localize1(L"Remove"));
}
}  // namespace

JPDlgSPDMediaMapping::JPDlgSPDMediaMapping(long session, wxWindow* parent,
                                           const std::vector<CSPDMediaRowData>& rows)
    : JPDlgContainer(session, parent, GetPageDeviceTitle())
{
    ReadOptions();
    CreateUI();
    for (const CSPDMediaRowData& row : rows)
        AddRow(row);
    RowsChanged();
    AdjustPosition();
}

void JPDlgSPDMediaMapping::ReadOptions()
{
    const auto take = [this](const wxArrayString& names, KeyValues& options) {
        for (size_t i = 0; i < names.size(); ++i) {
            // The last two names of each list are set apart. Of five names, 0 to 2 become options,
            // while 3 and 4 become placeholders. Adding to the index, instead of subtracting from
            // the size, keeps a list of fewer than two names from wrapping below zero; its names
            // all count as placeholders.
            if (i + kPlaceholderCount < names.size())
                options.emplace_back(names[i], names[i]);
            else
                m_placeholders.push_back(names[i]);
        }
    };
    const wxString customEntries = Session().GetResourceManager().GetSPDFileName();
    take(CSPDDataProvider::GetMediaType(Model(), customEntries), m_types);
    take(CSPDDataProvider::GetMediaColor(customEntries), m_colors);

    // Sorting has to come before the keys and names are read, because m_entries is a copy that a
    // later sort would not reach.
    if (Model().GetPaperCatalog() && !Model().IsPaperCatalogSorted()) SortPaperCatalogItems(Session());
    Strings keys;
    Strings names;
    Model().GetControlOptionKeys(Key::QZPCMID, keys);
    Model().GetControlOptionNames(Key::QZPCMID, names);
    StrUtl::GetSetArray(keys, names, m_entries);
    // Without this entry, a new row would have an empty drop-down when the catalog has nothing in
    // it.
    if (m_entries.empty()) m_entries.emplace_back(kNoMedium, UILanguageManager::Localize(L"Not defined"));
}

void JPDlgSPDMediaMapping::CreateUI()
{
    auto* top = new wxBoxSizer(wxHORIZONTAL);
    top->Add(MappingTable::CreateTitle(
                 this, UILanguageManager::Localize(L"Define the Set Page Device media mapping")),
             1, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Controls);
    m_pAdd = new wxButton(this, wxID_ANY, UILanguageManager::Localize1(L"&Add"));
    m_pAdd->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) {
        AddRow({});
        RowsChanged();
        m_pTable->GoTo(m_rows.back().type);
    });
    top->Add(m_pAdd);

    // The table needs its column widths before there are any rows, and the width of this button
    // depends on the translation. A button is therefore made just to be measured.
    wxButton* sample = CreateRemoveButton(this);
    const int removeWidth = sample->GetBestSize().x;
    sample->Destroy();
    // Six columns, in the order in which AddRow passes its cells. The second and fourth show
    // something in the heading only, so the rows pass null for them.
    const std::vector<MappingTable::Column> columns = {{GetTypeHeading(), kNameWidth},   {L"&"},
                                                       {GetColorHeading(), kNameWidth},  {{}, 0, true},
                                                       {GetEntryHeading(), kEntryWidth}, {{}, removeWidth}};
    m_pTable = new MappingTable(this, columns, kMediaShown);

    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(top, 0, wxEXPAND);
    contents->Add(m_pTable, 1, wxEXPAND | wxTOP | wxBOTTOM, Spacing::Controls);
    contents->Add(CreatePageDeviceNotes(
        this, UILanguageManager::Localize(L"Preflight the job for the list of Set Page Device Commands")));

    m_pError = new wxBoxSizer(wxHORIZONTAL);
    wxStaticText* error = UIText::CreateStaticUI(
        this, UILanguageManager::Localize(L"Illegal fields combinations or duplicated entries were found"));
    error->SetForegroundColour(*wxRED);
    accessibility::Expose(error, accessibility::Role::Notification);
    m_pError->Add(new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetNamedBitmap("mapping_alert")), 0,
                  wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
    m_pError->Add(error, 0, wxALIGN_CENTER_VERTICAL);
    // Its room is kept from the start.
    SetContents(contents, m_pError);
    m_pError->ShowItems(false);
}

// Appends to both m_rows and the table. A key that the options lack is kept by its KeyedChoice, so
// rows that came with the job are not altered by being shown.
void JPDlgSPDMediaMapping::AddRow(const CSPDMediaRowData& data)
{
    wxWindow* area = m_pTable->GetArea();
    const auto choice = [area](const KeyValues& options, const String& key, int width, const wxString& name) {
        auto* made = new KeyedChoice(area, options, key, width);
        accessibility::SetName(made, name);
        return made;
    };
    KeyedChoice* type = choice(m_types, data.media.type, kNameWidth, GetTypeHeading());
    KeyedChoice* color = choice(m_colors, data.media.color, kNameWidth, GetColorHeading());
    KeyedChoice* entry = choice(m_entries, data.catalogId, kEntryWidth, GetEntryHeading());
    wxButton* remove = CreateRemoveButton(area);
    // Later: the button is still handling its click.
    remove->Bind(wxEVT_BUTTON,
                 [this, type](wxCommandEvent&) { CallAfter([this, type] { RemoveRow(type); }); });
    // The type drop-down also identifies the row for its Remove button. A position would not do,
    // since it shifts when a row above is removed.
    m_rows.push_back({type, color, entry, m_pTable->AddRow({type, nullptr, color, nullptr, entry, remove})});
}

void JPDlgSPDMediaMapping::RemoveRow(const KeyedChoice* type)
{
    auto row =
        std::find_if(m_rows.begin(), m_rows.end(), [type](const Row& other) { return other.type == type; });
    // The pointer is compared but never followed, so a second call queued for a row that is
    // already gone ends here.
    if (row == m_rows.end()) return;
    m_pTable->RemoveRow(row->place);
    row = m_rows.erase(row);
    // This has to precede the change of focus: when the hundredth row is removed, it enables the
    // Add button, which may be the one to receive the focus.
    RowsChanged();
    if (row == m_rows.end())
        m_pAdd->SetFocus();
    else
        m_pTable->GoTo(row->type);
}

void JPDlgSPDMediaMapping::RowsChanged()
{
    // The limit applies to the button alone. Rows passed to the constructor are all added, and
    // with 100 or more of them Add stays disabled until fewer than 100 are left.
    m_pAdd->Enable(m_rows.size() < kMaxRows);
    m_pTable->FitRows();
}

// Judges a row against those accepted before it, so of two equal rows the first is valid and the
// second is faulty. Ignore is refused only when both type and color have it; beside another type
// or color it passes that test. A placeholder in either one makes the row faulty.
bool JPDlgSPDMediaMapping::IsAcceptable(const CSPDMediaRowData& data) const
{
    const auto& [type, color] = data.media;
    if (type.CompareNoCase(kIgnore) == 0 && color.CompareNoCase(kIgnore) == 0) return false;
    if (Has(m_placeholders, type) || Has(m_placeholders, color)) return false;
    return std::find(m_accepted.begin(), m_accepted.end(), data) == m_accepted.end();
}

// Goes through all rows even after a fault, so that each faulty one turns red and each corrected
// one black again. On failure m_accepted holds just the valid rows, so GetData is complete only
// after an answer of true.
bool JPDlgSPDMediaMapping::ValidateSettings()
{
    m_accepted.clear();
    // A text that comes again is read out again.
    m_pError->ShowItems(false);
    KeyedChoice* firstFaulty = nullptr;
    for (const Row& row : m_rows) {
        const CSPDMediaRowData data{{row.type->GetKey(), row.color->GetKey()}, row.entry->GetKey()};
        const bool valid = IsAcceptable(data);
        if (valid) m_accepted.push_back(data);
        // Only the first faulty row is remembered, as the one to scroll to and focus.
        if (!valid && !firstFaulty) firstFaulty = row.type;
        for (KeyedChoice* choice : {row.type, row.color}) {
            choice->SetForegroundColour(valid ? *wxBLACK : *wxRED);
            choice->Refresh();
        }
    }
    if (!firstFaulty) return true;
    m_pError->ShowItems(true);
    Layout();
    m_pTable->GoTo(firstFaulty);
    return false;
}
