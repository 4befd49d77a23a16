/*
 * Shows a tile with icon, title, description and a Launch button for the web applications of the
 * server. The tools are constants in this code; the first depends on support by the server, the
 * second is shown in any case. A button hands the tool's path to OpenServerPage, which puts the
 * server's host before it.
 */
#include "JPToolsPanel.h"

#include "ServerPages.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/support/DovrikHelper.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/button.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
const wxSize kToolSize(72, 72);
constexpr int kDescriptionWidth = 300;

// Holds pointers to string literals, so a copy is cheap and stays valid as long as the program
// runs.
struct Tool {
    const char* icon;
    const char* title;
    const wchar_t* description;
    // Follows the host directly: "/tintmarkhome" opens that page, and an empty path opens the root
    // of the server.
    const char* path;
};

constexpr Tool kTintmark = {
    "Tintmark-AppIcon.png", "Tintmark",
    Localizable(
        L"Vexon Tintmark makes it easy to print accurate brand colors from Microsoft Office applications."),
    "/tintmarkhome"};
constexpr Tool kQuayline = {"VexonQuayline-AppIcon.png", "Quayline",
                            Localizable(L"Vexon Quayline offers access to additional Vexon applications"),
                            ""};

/// One tile: icon, title and description, button.
class ToolsButtonPanel : public wxPanel
{
public:
    ToolsButtonPanel(long session, wxWindow* parent, const Tool& tool)
        : wxPanel(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL | wxBORDER_SIMPLE)
    {
        SetBackgroundColour(*wxWHITE);
        // The icon is loaded at kToolSize, and the control below gets that size explicitly, so
        // that the texts of the tiles line up whatever the loader returns.
        const wxBitmap icon = UIResourceManager::LoadBitmapFromFile(
            CJPUtility::GetJP_Module_Path() + "/Resources/skins/default/" + tool.icon, kToolSize);
        const wxString name = tool.title;
        wxStaticText* title = UIText::CreateStaticUI(this, name);
        title->SetFont(VYXFont_TitleBold());
        const wxString description =
            DovrikHelper::WrapString(UILanguageManager::Localize(tool.description), this, kDescriptionWidth);

        auto* texts = new wxBoxSizer(wxVERTICAL);
        texts->Add(title, 0, wxBOTTOM, Spacing::Related);
        texts->Add(UIText::CreateStaticUI(this, description));

        auto* launch = new wxButton(this, wxID_ANY, UILanguageManager::Localize(L"Launch"));
        // The buttons of all tiles carry the same label. The title is added for screen readers,
        // which makes it "Launch Quayline", for example.
        accessibility::SetName(launch, launch->GetLabel() + " " + name);
        // The capture copies the whole Tool, not the reference, and so does not depend on the
        // argument of the constructor. The tile is the parent for an error message.
        launch->Bind(wxEVT_BUTTON, [=](wxCommandEvent&) { OpenServerPage(session, this, tool.path); });

        auto* row = new wxBoxSizer(wxHORIZONTAL);
        row->Add(new wxStaticBitmap(this, wxID_ANY, icon, wxDefaultPosition, kToolSize), 0, wxALL,
                 Spacing::Margin);
        // The texts take the spare width, which keeps the buttons at the right edge.
        row->Add(texts, 1, wxALIGN_CENTER_VERTICAL);
        row->Add(launch, 0, wxALIGN_CENTER_VERTICAL | wxALL, Spacing::Margin);
        SetSizer(row);
    }
};

class JPToolsControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddGroupControls() override
    {
        GetSizer()->AddSpacer(Spacing::Related);
        // The server is asked once, while the page is being built; a tile does not appear or
        // vanish later.
        if (Session().GetServer().IsTintmarkAppFeatureSupported()) AddTile(kTintmark);
        AddTile(kQuayline);
    }

private:
    // The tile is a child of this control, which destroys it; the sizer only places it.
    void AddTile(const Tool& tool)
    {
        GetSizer()->Add(new ToolsButtonPanel(m_sessionId, this, tool), 0,
                        wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
    }
};
}  // namespace

JPGroupControlBase* JPToolsPanel::CreateControlUI()
{
    return new JPToolsControls(m_sessionId, this, GetGroup());
}
