/*
 * Shows the status of the printer, the trays and the toners, as the server gives them at the
 * moment of building. JPPrinterPanel makes the controls anew when the page is selected and on the
 * Update button, and does not change existing ones. While the panel is hidden the controls are
 * built deferred: they ask the server for nothing and show "n/a" in both boxes. Each box gets its
 * data from PrinterStatus and its pictures from SupplyPictures.
 */
#include "JPPrinterPanel.h"

#include "SupplyPictures.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/DovrikHelper.h"

#include <wx/statbmp.h>
#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
constexpr int kStatusLineWidth = 480;

wxStaticText* CreateLevelUI(wxWindow* parent, SupplyLevel level)
{
    wxStaticText* text = UIText::CreateStaticUI(parent, level.GetText());
    // Empty counts as low too, so "0%" is red, while "Ready" and "Unknown" keep the normal color.
    if (level.IsLow()) text->SetForegroundColour(*wxRED);
    return text;
}

// One row for each tray, with four cells: name, paper, picture, level. The second column takes the
// spare width, which pushes picture and level to the right edge.
wxSizer* CreatePaperUI(wxWindow* box, const std::vector<TrayStatus>& trays)
{
    auto* grid = new wxFlexGridSizer(4, Spacing::Controls, Spacing::Margin);
    grid->AddGrowableCol(1);
    const wxSizerFlags cell = wxSizerFlags().CenterVertical();
    for (const TrayStatus& tray : trays) {
        // Size and type share a line and the weight gets its own: "Letter, Plain", then "20 lb".
        // Without a weight there is no line break, so the row stays one line high.
        const wxString paper = tray.size + ", " + tray.type + (tray.weight.empty() ? "" : "\n") + tray.weight;
        grid->Add(UIText::CreateStaticUI(box, tray.name), cell);
        grid->Add(UIText::CreateStaticUI(box, paper), cell);
        grid->Add(new wxStaticBitmap(box, wxID_ANY, CreateTrayBitmap(tray.level, box->GetBackgroundColour())),
                  cell);
        grid->Add(CreateLevelUI(box, tray.level),
                  wxSizerFlags().Align(wxALIGN_RIGHT | wxALIGN_CENTER_VERTICAL));
    }
    return grid;
}

wxSizer* CreateTonerUI(wxWindow* box, const std::vector<TonerStatus>& toners)
{
    // One row and an open number of columns, so each toner adds a column at the right.
    auto* row = new wxFlexGridSizer(1, 0, 0, Spacing::Margin);
    const wxSizerFlags cell = wxSizerFlags().CenterHorizontal();
    for (const TonerStatus& toner : toners) {
        auto* column = new wxBoxSizer(wxVERTICAL);
        column->Add(UIText::CreateStaticUI(box, toner.name), cell);
        column->Add(new wxStaticBitmap(box, wxID_ANY, CreateTonerBitmap(toner, box->GetBackgroundColour())),
                    wxSizerFlags(cell).Border(wxTOP | wxBOTTOM, Spacing::Related));
        column->Add(CreateLevelUI(box, toner.level), cell);
        row->Add(column, 0, wxEXPAND);
    }
    return row;
}

/// The state of one moment.
class JPPrinterControls : public JPGroupControls
{
public:
    // With `deferred` set, AddGroupControls builds the page without any request to the server.
    JPPrinterControls(long session, wxWindow* parent, const KeyValue& group, bool deferred)
        : JPGroupControls(session, parent, group), m_bDeferred(deferred)
    {
    }

    void AddGroupControls() override
    {
        const JPServer& server = Session().GetServer();
        GetSizer()->AddSpacer(Spacing::Related);
        // A deferred page leaves the status line out altogether, whereas the boxes below stay in
        // place with "n/a".
        if (!m_bDeferred && Model().IsShowPrinterStatusUI()) AddStatusLine(server);
        AddBox(Localizable(L"Paper"), m_bDeferred ? std::vector<TrayStatus>() : GetTrayStatus(server),
               CreatePaperUI);
        // The model may have its own word for the supply; "Toner" is the fallback for an empty
        // one.
        const String consumable = Model().GetConsumableTypeName();
        AddBox(consumable.empty() ? String(Localizable(L"Toner")) : consumable,
               m_bDeferred ? std::vector<TonerStatus>() : GetTonerStatus(server), CreateTonerUI);
    }

private:
    void AddStatusLine(const JPServer& server)
    {
        wxString activity, fault;
        server.GetDeviceMessages(activity, fault);
        const wxString text = GetDisplayedDeviceStatusMessage(activity, fault);
        GetSizer()->Add(UIText::CreateStaticUI(this, DovrikHelper::WrapString(text, this, kStatusLineWidth)),
                        0, wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
    }

    // Draws a titled box around what `create` returns, or "n/a" when the list is empty, be it
    // because the page is deferred or because nothing was reported. `create` is therefore not
    // called with an empty list.
    template <typename Supplies>
    void AddBox(const wxString& title, const Supplies& supplies,
                wxSizer* (*create)(wxWindow*, const Supplies&))
    {
        // The title may come from the model, and an ampersand in it must show as such and not mark
        // a shortcut key.
        auto* box = new wxStaticBoxSizer(wxVERTICAL, this,
                                         wxControl::EscapeMnemonics(UILanguageManager::Localize(title)));
        if (supplies.empty())
            box->Add(UIText::CreateStaticUI(box->GetStaticBox(), UILanguageManager::Localize(L"n/a")), 0,
                     wxALIGN_CENTER_HORIZONTAL | wxALL, Spacing::Controls);
        else
            box->Add(create(box->GetStaticBox(), supplies), 0, wxEXPAND | wxALL, Spacing::Controls);
        GetSizer()->Add(box, 0, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
    }

    const bool m_bDeferred;
};
}  // namespace

JPGroupControlBase* JPPrinterPanel::CreateControlUI()
{
    // A hidden panel gets deferred controls. This relies on the panel being visible already when
    // Selected asks for the rebuild, or the new controls would be deferred again.
    return new JPPrinterControls(m_sessionId, this, GetGroup(), !IsShown());
}

void JPPrinterPanel::AddButtons()
{
    AddHeaderButton(UILanguageManager::Localize1(L"&Update"), [this] { RebuildControlUI(); });
}

void JPPrinterPanel::Selected(bool selected)
{
    // Leaving the page does nothing; the old state stays until the page is selected again.
    if (selected) RebuildControlUI();
}
