/*
 * Shows the paper catalog in a list and hands back the key of the entry that the user picks. The
 * table tells what a row holds and whether it may be chosen, and the OK button follows the
 * selected row. Activating a row that may be chosen accepts it, while one that may not leads to
 * the conflict dialog. On closing, with OK or without, the layout goes to the configuration, from
 * which the next dialog takes its position and size.
 */
#include "JPDlgPaperCatalog.h"

#include "JPPCListCtrl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/media/CatalogMedium.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"

#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
const wxSize kLeastListSize(300, 120);
const wxSize kSwatchSize(16, 16);
constexpr int kWidestAtFirst = 1200;

// This and StoredPosition take the session as an argument because the base class constructor needs
// their results before Session() can be used.
String Title(const JPUISession& session)
{
    const wxString title = Localizable(L"Paper Catalog");
    const bool families = session.GetModel().IsPCFamilySupported();
    return UILanguageManager::Localize(families ? session.GetPaperCatalogDisplayMessage(title) : title);
}

wxPoint StoredPosition(const JPUISession& session)
{
    return session.GetDialogPosition(session.GetUIConfig().m_catalogPosition);
}

wxBitmap Swatch(const wxColour& color)
{
    wxImage image(kSwatchSize);
    image.SetRGB(wxRect(kSwatchSize), color.Red(), color.Green(), color.Blue());
    return image;
}

/// What the settings of the jobs block: the entry itself, or else the first of its own settings.
std::optional<KeyValue> FindBlockedSetting(const JPUISession& session, const String& key)
{
    const CatalogMedium medium(session, key);
    KeyValues settings = medium.GetSettings();
    // The entry goes to the front, so that it is reported before the settings that come with it.
    settings.emplace(settings.begin(), Key::QZPCMID, medium.GetOption());
    QZControlInfo& printer = session.GetPrinterOfSelection();
    // The medium would replace the current values of these keywords, so they must not count as
    // obstacles. The object has to live until the loop is done.
    const ConstraintsSuspended replaced(printer, CatalogMedium::GetKeywords(session));
    for (const KeyValue& setting : settings) {
        bool constrained = false;
        printer.IsControlOptionConstrained(setting, constrained);
        if (constrained) return setting;
    }
    return std::nullopt;
}
}  // namespace

JPDlgPaperCatalog::JPDlgPaperCatalog(long session, wxWindow* parent, const JPPaperCatalog& catalog,
                                     const String& selection)
    : JPDlgContainer(session, parent, Title(*GetControlData(session)),
                     StoredPosition(*GetControlData(session)), wxDefaultSize,
                     wxDEFAULT_DIALOG_STYLE | wxRESIZE_BORDER),
      m_table(catalog, Session().GetUIConfig()),
      m_pList(new JPPCListCtrl(this, m_table, wxColour(Session().GetUIConfig().m_clrConstraintText)))
{
    accessibility::SetName(m_pList, GetTitle());
    m_pList->SetMinSize(kLeastListSize);
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(m_pList, 1, wxEXPAND);
    SetContents(contents, CreateLegend());

    // The size is set once the contents exist, since GetOpeningSize looks at the dialog's present
    // size and at the columns of the list.
    SetSize(GetOpeningSize());
    Layout();
    AdjustPosition();

    for (const auto& type : {wxEVT_LIST_ITEM_SELECTED, wxEVT_LIST_ITEM_DESELECTED})
        m_pList->Bind(type, [this](wxListEvent&) { UpdateOKButton(); });
    m_pList->Bind(wxEVT_LIST_ITEM_ACTIVATED, [this](wxListEvent&) {
        const int row = m_pList->GetSelectedRow();
        if (m_table.CanChoose(row))
            OnUIEvents(wxID_OK);
        else if (row >= 0)
            ExplainConflict(m_table.GetRow(row).key);
    });
    m_pList->SelectRow(m_table.FindRow(selection));
    // Called outright, so that the button is right even if the selection is not found and no event
    // arrives.
    UpdateOKButton();
    m_pList->SetFocus();
}

JPDlgPaperCatalog::~JPDlgPaperCatalog()
{
    // It reads the table, which goes before the child windows do.
    m_pList->Destroy();
}

wxSize JPDlgPaperCatalog::GetOpeningSize() const
{
    const JPUIConfig& config = Session().GetUIConfig();
    wxSize size = config.m_catalogSize;
    // A stored size of 500 x 300 and a present size of 400 x 350 give 500 x 350.
    size.IncTo(GetSize());
    // StoreLayout saves the position on closing, so a stored one shows that the dialog was used
    // before, and its width is kept.
    if (config.m_catalogPosition != wxDefaultPosition) return size;

    // The first time it makes room for its columns.
    int width = 3 * Spacing::Margin;
    for (int column = 0; column < m_pList->GetColumnCount(); ++column)
        width += m_pList->GetColumnWidth(column);
    // Columns that need 1500 in all widen the dialog to 1200, but a size that is already wider
    // stays.
    size.x = std::max(size.x, std::min(width, kWidestAtFirst));
    return size;
}

wxSizer* JPDlgPaperCatalog::CreateLegend()
{
    const wxString inTray = UILanguageManager::Localize(L"In Tray");
    const wxString conflict = UILanguageManager::Localize(L"Conflict");
    const std::pair<wxBitmap, wxString> entries[] = {
        {JPPCListCtrl::GetInTrayBitmap(), inTray},
        {Swatch(m_pList->GetConflictColor(false)), conflict},
        {Swatch(m_pList->GetConflictColor(true)), inTray + L" & " + conflict},
    };
    auto* legend = new wxBoxSizer(wxHORIZONTAL);
    for (const auto& [picture, text] : entries) {
        legend->Add(new wxStaticBitmap(this, wxID_ANY, picture), 0, wxALIGN_CENTER_VERTICAL | wxRIGHT,
                    Spacing::Related);
        legend->Add(UIText::CreateStaticUI(this, text), 0, wxALIGN_CENTER_VERTICAL | wxRIGHT,
                    Spacing::Margin);
    }
    return legend;
}

void JPDlgPaperCatalog::UpdateOKButton()
{
    GetUIBaseFromUIId(wxID_OK)->EnableUI(m_table.CanChoose(m_pList->GetSelectedRow()));
}

// Asking the model puts the conflict on record, where its dialog finds it. No job is changed.
void JPDlgPaperCatalog::ExplainConflict(const String& key)
{
    const std::optional<KeyValue> blocked = FindBlockedSetting(Session(), key);
    if (!blocked) return;
    // The second check runs only if the first returns kOk. If both pass, there is no conflict to
    // show and no dialog opens.
    if (CheckInEachJob(Session(), *blocked) == kOk &&
        Model().FindSettingControl(blocked->key)->HandleConstraints(blocked->value) != kConstrained)
        return;

    SettingDialogs::Conflict conflict;
    conflict.title = UILanguageManager::Localize(L"Conflict");
    // The dialog just informs here: OK applies nothing, and its answer is ignored.
    conflict.applyOnOK = false;
    conflict.informationOnly = true;
    SettingDialogs::Of(m_sessionId).ResolveConflict(m_sessionId, this, conflict);
}

void JPDlgPaperCatalog::StoreLayout()
{
    JPUIConfig& config = Session().GetUIConfig();
    config.m_catalogPosition = GetPosition();
    config.m_catalogSize = GetSize();
    m_pList->KeepWidths();
    if (m_table.Store(config)) SortPaperCatalogItems(Session());
}

bool JPDlgPaperCatalog::OnDialogClose(int code)
{
    if (code == wxID_OK) {
        const int row = m_pList->GetSelectedRow();
        // Activating a row leads here as well as the button does, so the row is checked once more.
        // A refused OK returns before the layout is stored.
        if (!m_table.CanChoose(row)) return false;
        m_strSelectionKey = m_table.GetRow(row).key;
    }
    // Reached after Cancel too, so the layout is kept either way, while the selection key is set
    // by OK alone.
    StoreLayout();
    return JPDlgContainer::OnDialogClose(code);
}
