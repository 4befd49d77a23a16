/*
 * Builds the content of the job-properties window, switches between its pages and takes it down
 * again. CreateContent makes the top panel, the group bar, a panel for each group and, in a
 * dialog, the command panel; the bar and m_groups then share one page index. The user's choice in
 * the bar goes through ChooseGroupPanel, which may refuse it, while SelectGroupPanel switches
 * without asking. Much here branches on m_pDialog, which is null in a host's view. DestroyUI has
 * to be the last call, since it deletes the window.
 */
#include "JPFrame.h"

#include "FramePresets.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/groups/PanelFactory.h"
#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "jp/jobproperties/frame/window/JPDialogBox.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/platform/gtk/DialogCloser.h"
#include "jp/platform/gtk/Look.h"
#include "toolkit/accessibility/Views.h"

#include <wx/display.h>
#include <wx/statline.h>

JPFrame::JPFrame(long session, wxWindow* parent, JPDialogBox* dialog)
    : wxPanel(parent),
      m_sessionId(session),
      m_pDialog(dialog),
      m_groups(session),
      m_bookletModes(*GetControlData(session))
{
    if (Session().GetModel().GetMixedMediaInfo())
        m_pMixedMedia = std::make_unique<MixedMediaEditor>(Session());
    accessibility::InstallViews();
    Bind(wxEVT_CHAR_HOOK, &JPFrame::OnCharHook, this);
    // Creation events climb from child windows to their parents, so this one handler sees the
    // buttons of all panels.
    Bind(wxEVT_CREATE, &JPFrame::OnChildCreated, this);
}

JPFrame::~JPFrame()
{
    JPUISession* session = GetControlData(m_sessionId);
    // The session may have ended already, or have another main window; in both cases there is
    // nothing to save or to forget here.
    if (!session || &session->GetMainUI() != this) return;
    // The host has destroyed the window that this one stood in.
    SaveUIConfig();
    session->GetUIManager().ForgetWindow(*this);
}

JPFrame* JPFrame::Of(long session)
{
    return dynamic_cast<JPFrame*>(&GetControlData(session)->GetMainUI());
}

JPUISession& JPFrame::Session() const
{
    // Looked up at each call and not tested, so the session must still exist. The destructor can
    // run later than that and therefore does its own lookup.
    return *GetControlData(m_sessionId);
}

// ---------------------------------------------------------------------- Content

void JPFrame::SetLanguage(wxLanguage language)
{
    UIResourceManager::SetUIFontInfo(language);
    QZControlInfo& model = Session().GetModel();
    const String unitKey = model.GetCustomPageSizeUnitKey();
    // Only the names on display are translated; the option keys Inch, MM and Point stay the same
    // in every language.
    model.SetControlOptionName(unitKey, L"Inch", UILanguageManager::Localize1(L"Inches"));
    model.SetControlOptionName(unitKey, L"MM", UILanguageManager::Localize1(L"Millimeters"));
    model.SetControlOptionName(unitKey, L"Point", UILanguageManager::Localize1(L"Points"));
    Session().LocalizeControlStrings();
    Session().LocalizeCustomPageSizeOption();
    if (Session().GetUiType().embedded) Session().LocalizeCustomDocumentSizeOption();
}

/// Those that no printer description has.
void JPFrame::CreateUIGroups()
{
    const UiType& type = Session().GetUiType();
    QZControlInfo& model = Session().GetModel();
    if (type.quickAccessGroup)
        model.CreateUIGroup(kBasicGroup, UILanguageManager::Localize1(L"Quick Access"), true);
    if (!type.driver) model.CreateUIGroup(kSummaryGroup, UILanguageManager::Localize1(L"Summary"), false);
    if (type.aboutGroup) model.CreateUIGroup(kAboutGroup, UILanguageManager::Localize1(L"About"), false);
}

bool JPFrame::CreateContent(wxLanguage language)
{
    SetLanguage(language);
    CreateUIGroups();

    // In the order of Tab.
    auto* column = new wxBoxSizer(wxVERTICAL);
    CreateTopPanel();
    column->Add(m_pTopPanel, 0, wxEXPAND);
    m_pBladeTool = new CBladeTool(this, [this](int index) { ChooseGroupPanel(index); });
    m_groups.BuildGroupPanels(this);
    // Tools are added in the order of the panels, so that a tool's index is also its panel's
    // index. SelectGroupPanel relies on this when it passes one number to both.
    for (JPGroupPanel* panel : m_groups.GetPanels()) {
        const KeyValue& group = panel->GetGroup();
        m_pBladeTool->AddTool({GetGroupIcon(m_sessionId, group.key), group.value,
                               Session().GetModel().GetGroupHotKey(group.key)});
        // A sizer gives hidden windows no room, so the pages can all stand in the column and the
        // one that is shown takes the free height.
        column->Add(panel, 1, wxEXPAND);
    }
    CreateJobOverviewPanel(*column);
    if (m_pDialog) {
        column->Add(new wxStaticLine(this), 0, wxEXPAND);
        m_pCmdPanel = new JPCommandPanel(this, Session(), [this](auto command) { RunCommand(command); });
        column->Add(m_pCmdPanel, 0, wxEXPAND);
    }

    auto* body = new wxBoxSizer(wxHORIZONTAL);
    body->Add(m_pBladeTool, 0, wxEXPAND);
    body->Add(column, 1, wxEXPAND);
    SetSizer(body);
    // Until its host gives it room, the view has the size that it is made for.
    const wxSize kViewSize(780, 750);
    if (m_pDialog)
        m_pDialog->Place();
    else
        SetSize(kViewSize);
    return true;
}

void JPFrame::CreateTopPanel()
{
    m_pTopPanel =
        new JPTopPanel(this, Session(),
                       {[this] { return ValidateCurrentPage(); }, [this] { SelectJobs(); },
                        [this](bool lock) { LockAll(lock); }, [this](bool show) { ShowHideAll(show); }});
    // Made for every type of UI, even where the chooser is not added to the top panel.
    m_pPresets = std::make_unique<FramePresets>(Session(), *this);
    if (Session().GetUiType().printingDriver)
        m_pTopPanel->AddPresets(
            [this](wxWindow* parent, int width) { return m_pPresets->CreateUI(parent, width); });
    // Asked only after the presets had their chance to be added; an empty strip would otherwise
    // take up room.
    m_pTopPanel->Show(!m_pTopPanel->IsEmpty());
}

/// The dialogs of mixed media need no panel, and stand over the host's window.
void JPFrame::CreateMixedMediaContent(wxLanguage language)
{
    SetLanguage(language);
    // This style keeps wxWidgets from picking the dialog as the implicit parent of dialogs that
    // are created without one. The other extra styles are kept.
    if (m_pDialog) m_pDialog->SetExtraStyle(m_pDialog->GetExtraStyle() | wxWS_EX_TRANSIENT);
}

int JPFrame::GetSmallestWidth() const
{
    const int page = wxRound(ControlColumns::kPageWidth * platform::TextScale());
    return m_pBladeTool->GetBestSize().x +
           std::max({page, m_pTopPanel->GetBestSize().x, m_pCmdPanel->GetBestSize().x});
}

// ---------------------------------------------------------------------- Life

bool JPFrame::RunModally()
{
    // A host's view is only shown, and the call returns at once. False does not mean here that the
    // user has cancelled.
    if (!m_pDialog) {
        Show();
        return false;
    }
    wxButton* defaultButton = m_pCmdPanel->GetDefaultButton();
    defaultButton->SetDefault();
    if (Session().GetUiType().onlyPrints)
        defaultButton->SetFocus();
    else
        m_pBladeTool->SetFocus();
    return m_pDialog->ShowModal() == wxID_OK;
}

void JPFrame::SaveUIConfig()
{
    // Without a selected page there is no state worth keeping, and the stored configuration stays
    // as it was.
    if (m_groups.GetSelectedPanelIndex() < 0) return;
    JPUIConfig& config = Session().GetUIConfig();
    // In a host's view the stored rectangle is written back unchanged, because the window's place
    // there is not the user's choice for the dialog.
    const wxRect rect = m_pDialog ? m_pDialog->GetRect() : wxRect(config.m_mainPosition, config.m_mainSize);
    Session().SetUIConfigInfo(rect.GetPosition(), rect.GetSize(), config.m_bJobOverview,
                              m_groups.GetSelectedPanelIndex());
    Session().SaveUIConfig();
}

void JPFrame::DestroyUI()
{
    // Saving needs the window's rectangle and the selected page, so it comes before the window is
    // forgotten and deleted. No member may be used after the delete below.
    SaveUIConfig();
    if (Session().GetUIConfig().m_bPICMode) Session().TerminatePICUI();
    Session().GetUIManager().ForgetWindow(*this);
    // Not left to the next idle time: the session ends now, and the host may have no event loop.
    if (m_pDialog)
        delete m_pDialog;
    else
        delete this;
}

void JPFrame::EndForLostServer()
{
    if (m_pDialog)
        platform::EndDialogsDownTo(*m_pDialog, JPDialogBox::kServerLost, &UIContainer_X::CloseDropDown);
}

// ---------------------------------------------------------------------- Pages

void JPFrame::SelectGroupPanel(int index)
{
    // Indexes out of range are ignored, and so is the page already in front, which saves a new
    // layout. The other overloads can therefore pass on an index without testing it.
    if (index < 0 || index >= m_pBladeTool->GetToolCount() || index == m_groups.GetSelectedPanelIndex())
        return;
    // The index has to be set before GetCurrentPanel is asked below, or the job view would follow
    // the page that is being left.
    m_groups.SetSelectedPanelIndex(index);
    m_pBladeTool->SelectTool(index);
    ShowJobOverview(*m_groups.GetCurrentPanel());
    Layout();
}

void JPFrame::SelectGroupPanel(wxWindow* window)
{
    SelectGroupPanel(m_groups.GetGroupIndex(window));
}

void JPFrame::SelectGroupPanel(const String& group)
{
    SelectGroupPanel(m_groups.GetGroupIndex(group));
}

void JPFrame::ChooseGroupPanel(int index)
{
    // Comes first, so that a refusal leaves focus, page and bar as they are.
    if (!ValidateCurrentPage()) return;
    // The focus must not stay behind on a hidden page.
    m_pBladeTool->SetFocus();
    SelectGroupPanel(index);
    JPDovrikAnalytics::SelectPaneAction(m_groups.GetCurrentPanel()->GetGroup().key);
}

void JPFrame::OnCharHook(wxKeyEvent& event)
{
    wxUniChar letter;
    // The bar is null until CreateContent has made it. GroupHotKey has to run before ProcessHotKey
    // because it fills in the letter, and a key that no group takes is passed on to the focused
    // control.
    if (!m_pBladeTool || !platform::GroupHotKey(event, letter) || !m_pBladeTool->ProcessHotKey(letter))
        event.Skip();
}

// The keys of the groups come first, so "Cancel" must not promise the letter of "Color".
void JPFrame::OnChildCreated(wxWindowCreateEvent& event)
{
    event.Skip();
    auto* button = dynamic_cast<wxButton*>(event.GetWindow());
    if (!button || !m_pBladeTool) return;
    wxString text;
    // Gives the label without its mark, and the position of the marked letter in it. "&Cancel"
    // becomes "Cancel" with position 0; if a group has the key C, the button is left with the
    // plain text. A label such as "X(&C)" becomes "X(C)" with position 2, and then "X".
    const int mnemonic = wxControl::FindAccelIndex(button->GetLabel(), &text);
    if (mnemonic < 0 || m_pBladeTool->FindHotKey(text[mnemonic]) < 0) return;
    // Japanese adds the letter in brackets.
    text.Replace("(" + text.Mid(mnemonic, 1) + ")", "");
    button->SetLabelText(text);
}

void JPFrame::GetUIGroups(KeyValues& groups)
{
    // Appends to the caller's list without clearing it, in the order of the bar.
    for (const JPGroupPanel* panel : m_groups.GetPanels())
        groups.push_back(panel->GetGroup());
}

String JPFrame::GetSelectedPanelTitle()
{
    const JPGroupPanel* panel = m_groups.GetCurrentPanel();
    return panel ? panel->GetGroup().value : String();
}

// ---------------------------------------------------------------------- Dialogs and the screen

bool JPFrame::OpenConstraintDlg(wxWindow* parent)
{
    return OpenConstraintDlgOf(Session(), parent);
}

bool JPFrame::OpenConstraintDlgOf(JPUISession& session, wxWindow* parent)
{
    SettingDialogs::Conflict conflict{UILanguageManager::Localize(L"Conflict"), {}};
    // The conflict may be in another session than this window's, whose id still serves to run the
    // dialog.
    conflict.session = &session;
    return SettingDialogs::Of(m_sessionId)
        .ResolveConflict(m_sessionId, parent ? parent : this, conflict)
        .has_value();
}

bool JPFrame::SolveUnasked(JPUISession& session, const Strings& kept)
{
    return ConflictResolver(session).ApplyUnasked(kept);
}

void JPFrame::ShowError(const String& text)
{
    ::ShowError(IsShownOnScreen() ? this : nullptr, text);
}

bool JPFrame::IsDialogMaximized() const
{
    return m_pDialog && m_pDialog->IsMaximized();
}

bool JPFrame::IsOnPrimaryDisplay(const wxPoint& point) const
{
    // A wxDisplay made without an index is the primary one. Its geometry is in screen coordinates,
    // so the point must be too.
    return wxDisplay().GetGeometry().Contains(point);
}
