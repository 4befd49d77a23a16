/*
 * Shows a conflict and its solution, and lets the user accept or refuse it. Resolve is the way in:
 * it builds a ConflictResolver, opens the dialog unless the question can be spared, and returns
 * the settings of the solution, or nothing if it was not accepted. The dialog only reads the
 * resolver, which Resolve owns and which must outlive it; changes are written by Resolve, after
 * the dialog has closed. The constructor fetches all rows first, because the column widths taken
 * from them decide how wide the tables are and where the sentences wrap.
 */
#include "JPDlgConstraint.h"

#include "ConflictResolver.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"

#include <algorithm>
#include <numeric>

#include <wx/settings.h>
#include <wx/stattext.h>

namespace
{
constexpr int kLeastColumnWidth = 170;
constexpr int kWidestValue = 240;
constexpr int kCellPadding = 24;
constexpr int kMostRows = 10;
constexpr long kStyle = wxCAPTION | wxSYSTEM_MENU;

bool ConfirmLoss(wxWindow* parent, const ConflictResolver& resolver)
{
    // Asks only if the solution deletes mixed media; otherwise it agrees at once.
    return !resolver.DeletesMixedMedia() ||
           ShowMessage(parent, UILanguageManager::Localize(L"All mixed media settings will be deleted!"),
                       UILanguageManager::Localize(L"Warning"), wxOK | wxCANCEL | wxICON_WARNING) == wxOK;
}

bool MustAccept(long session, const ConflictResolver& resolver, bool informationOnly)
{
    // With an impose template selected the user cannot go back, but only where there is a solution
    // that may be accepted. It therefore implies m_bCanAccept, and at least one of OK and Cancel
    // stays enabled.
    return GetControlData(session)->m_bImposeTemplateSelected && resolver.IsResolvable() && !informationOnly;
}

Strings GetTitles()
{
    return {UILanguageManager::Localize(L"Item"), UILanguageManager::Localize(L"Current selection"),
            UILanguageManager::Localize(L"New selection")};
}
}  // namespace

std::optional<SettingDialogs::Solution> JPDlgConstraint::Resolve(long session, wxWindow* parent,
                                                                 const SettingDialogs::Conflict& request)
{
    ConflictResolver resolver(request.session ? *request.session : *GetControlData(session),
                              request.documentSize);
    // No question is needed if the printer's description settles it, or if only settings that the
    // caller names as its own would change.
    const bool needsNoQuestion = resolver.IsAutoSolved() || resolver.ChangesOnly(request.ownKeys);
    // The loss of mixed media is confirmed on both ways, here directly and in the dialog by
    // OnDialogClose. A dialog that only informs cannot end with OK, so it yields no solution.
    const bool accepted =
        needsNoQuestion && !request.informationOnly
            ? ConfirmLoss(parent, resolver)
            : JPDlgConstraint(session, parent, request.title, resolver, request.informationOnly)
                      .ShowModal() == wxID_OK;
    if (!accepted) return std::nullopt;
    // Without applyOnOK the model stays as it is, and the caller gets the settings to deal with
    // itself.
    if (request.applyOnOK) resolver.Apply();
    return SettingDialogs::Solution{resolver.GetKeySettings()};
}

JPDlgConstraint::JPDlgConstraint(long session, wxWindow* parent, const String& title,
                                 const ConflictResolver& resolver, bool informationOnly)
    : JPDlgContainer(session, wxGetTopLevelParent(parent), title, wxDefaultPosition, wxDefaultSize,
                     MustAccept(session, resolver, informationOnly) ? kStyle : kStyle | wxCLOSE_BOX),
      m_resolver(resolver),
      m_bCanAccept(resolver.IsResolvable() && !informationOnly),
      m_bMustAccept(MustAccept(session, resolver, informationOnly))
{
    const Strings titles = GetTitles();
    const std::vector<Strings> conflicts = GetConflictRows();
    const std::vector<Strings> resolutions = GetResolutionRows();
    // Both tables share these widths, each the largest need of its column. A cell of 200 pixels
    // asks for 224 with the padding; one of 100 asks for 124 and gets the least width, 170.
    for (const std::vector<Strings>& rows : {std::vector<Strings>{titles}, conflicts, resolutions})
        for (const Strings& row : rows)
            for (size_t column = 0; column < row.size(); ++column)
                m_widths[column] = std::max({m_widths[column], kLeastColumnWidth,
                                             UIText::GetStringSize(row[column], this).x + kCellPadding});

    auto* column = new wxBoxSizer(wxVERTICAL);
    const wxString found = UILanguageManager::Localize(
        L"Your current selections have caused the following items to conflict with each other.");
    column->Add(CreateSentence(found));
    column->Add(CreateTable(found, {titles[0], titles[1]}, conflicts), 0, wxTOP, Spacing::Controls);
    column->AddSpacer(Spacing::Margin);
    // The sentences match the buttons: OK is explained only if it can be pressed, and Cancel only
    // if the user may go back.
    if (m_bCanAccept) {
        const wxString offer = UILanguageManager::Localize(
            L"To automatically resolve the conflicts as shown in the table below, click OK.");
        column->Add(CreateSentence(offer), 0, wxBOTTOM, Spacing::Tight);
    }
    if (!m_bMustAccept)
        column->Add(CreateSentence(
            UILanguageManager::Localize(L"To return to the previous selection, click Cancel.")));
    if (!resolutions.empty())
        column->Add(CreateTable(titles[2], titles, resolutions), 0, wxTOP, Spacing::Controls);
    SetContents(column);

    // The rows of a table are hard to follow by ear, so the whole conflict is also given as text.
    accessibility::SetDescription(this, Describe());

    JPUIBase* ok = GetUIBaseFromUIId(wxID_OK);
    JPUIBase* cancel = GetUIBaseFromUIId(wxID_CANCEL);
    ok->Show(!informationOnly);
    ok->EnableUI(m_bCanAccept);
    cancel->EnableUI(!m_bMustAccept);
    (m_bCanAccept ? ok : cancel)->GetUIHandle()->SetFocus();
    Layout();
    CenterOnParent();
}

bool JPDlgConstraint::OnDialogClose(int code)
{
    // Any code but OK counts as going back, the close box included, and is refused while the
    // solution must be accepted. If the user declines the loss of mixed media, the dialog stays
    // open.
    const bool mayClose = code == wxID_OK ? m_bCanAccept && ConfirmLoss(this, m_resolver) : !m_bMustAccept;
    return mayClose && UIDlgContainer::OnDialogClose(code);
}

// ---------------------------------------------------------------------- What it says

String JPDlgConstraint::GetValueCell(const KeyValue& setting, const std::vector<int>& jobs)
{
    // The names of masters often differ only at their ends.
    const bool keepEnd = setting.key == Key::QZUseMaster || setting.key == Key::QZCreateMaster;
    // Cut to 240 pixels, so that one long name does not stretch the tables.
    return CUTruncateText(this, {kWidestValue, wxDefaultCoord}, m_resolver.GetValueText(setting, jobs),
                          keepEnd);
}

wxString JPDlgConstraint::Describe() const
{
    // Gives one sentence such as "Name1 Value1, Name2 Value2." The values are not cut here, unlike
    // those in the cells.
    const auto toSentence = [this](const KeyValues& settings) {
        wxString text;
        for (const KeyValue& setting : settings)
            text << (text.empty() ? "" : ", ") << m_resolver.GetName(setting.key) << " "
                 << m_resolver.GetValueText(setting);
        return text + ".";
    };
    KeyValues solution;
    for (const ConflictResolver::Change& change : m_resolver.GetChanges())
        solution.emplace_back(change.keyword, change.proposed);
    const wxString conflict = toSentence(m_resolver.GetConflicts());
    return solution.empty() ? conflict : conflict + " " + GetTitles()[2] + ": " + toSentence(solution);
}

// If the request stands alone, a second row names the custom page size as its opponent. That row
// has one cell, so code that walks the rows must go by the size of each.
std::vector<Strings> JPDlgConstraint::GetConflictRows()
{
    std::vector<Strings> rows;
    for (const KeyValue& setting : m_resolver.GetConflicts())
        rows.push_back({m_resolver.GetName(setting.key), GetValueCell(setting)});
    // The lengths of a custom size are no option, so the model cannot name them.
    if (rows.size() == 1)
        rows.push_back({UILanguageManager::Localize1(L"Custom") + L" " + m_resolver.GetName(Key::PageSize)});
    return rows;
}

std::vector<Strings> JPDlgConstraint::GetResolutionRows()
{
    std::vector<Strings> rows;
    // A setting that changes differently in two groups of jobs gets two rows, with the values
    // named as the printer of the first job in each group names them. Without a solution there are
    // no rows, and the constructor leaves the table out.
    for (const ConflictResolver::Change& change : m_resolver.GetChanges())
        rows.push_back({m_resolver.GetName(change.keyword),
                        GetValueCell({change.keyword, change.current}, change.jobs),
                        GetValueCell({change.keyword, change.proposed}, change.jobs)});
    return rows;
}

// ---------------------------------------------------------------------- Widgets

int JPDlgConstraint::GetTableWidth() const
{
    // Stays zero until the constructor has measured the rows, so sentences and tables can be made
    // only after that.
    return std::accumulate(m_widths.begin(), m_widths.end(), 0);
}

wxStaticText* JPDlgConstraint::CreateSentence(wxString text)
{
    UIText::SetMultiLinesLocale(this, text, GetTableWidth());
    return UIText::CreateStaticUI(this, text);
}

wxWindow* JPDlgConstraint::CreateTable(const wxString& name, const Strings& titles,
                                       const std::vector<Strings>& rows)
{
    auto* table = new CNListCtrl(this, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                                 wxLC_REPORT | wxLC_SINGLE_SEL | wxBORDER_SIMPLE);
    accessibility::SetName(table, name);
    int rest = GetTableWidth();
    for (size_t column = 0; column < titles.size(); ++column) {
        // The last column takes what is left, so both tables end at the same edge. With widths of
        // 170, 264 and 264 the total is 698: the table of conflicts gets 170 and 528, that of the
        // solution 170, 264 and 264.
        const int width = column + 1 < titles.size() ? m_widths[column] : rest;
        table->AppendColumn(titles[column], wxLIST_FORMAT_LEFT, width);
        rest -= width;
    }
    for (const Strings& cells : rows) {
        const long row = table->InsertItem(table->GetItemCount(), cells.front());
        for (size_t column = 1; column < cells.size(); ++column)
            table->SetItem(row, static_cast<int>(column), cells[column]);
    }

    // The height of a row and of the titles above it is known only once a row exists, so the size
    // is worked out after filling. With the first row at 25 and rows 20 high, 12 rows show 10 and
    // need 225 plus the spacing. An empty table keeps a zero rectangle.
    wxRect firstRow;
    if (!rows.empty()) table->GetItemRect(0, firstRow);
    const int shownRows = std::min(table->GetItemCount(), kMostRows);
    wxSize size(GetTableWidth(), firstRow.y + shownRows * firstRow.height + Spacing::Related);
    // Beyond ten rows a scroll bar appears, and without the extra width it would take its place
    // from the last column.
    if (table->GetItemCount() > kMostRows) size.x += wxSystemSettings::GetMetric(wxSYS_VSCROLL_X, table);
    table->SetMinSize(size + table->GetWindowBorderSize());
    return table;
}
