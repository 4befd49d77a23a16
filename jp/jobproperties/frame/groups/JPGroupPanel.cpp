/*
 * Holds one group's page, with a title bar above a control area, and puts off making either until
 * Build is called. Building makes the title bar first and then the area, which is filled with the
 * model's settings straight away. RebuildControlUI can later replace the area while the title bar
 * stays. Until the area exists, ShowSettings does nothing and only the page's own key is known.
 */
#include "JPGroupPanel.h"

#include "JPGroupPanelHeader.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUIAPPECheckBox.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

#include <algorithm>

JPGroupPanel::JPGroupPanel(long session, wxWindow* parent, const KeyValue& group)
    : m_sessionId(session), m_kvGroup(group.key, UILanguageManager::Localize1(group.value))
{
    // Hiding comes before Create, so the window comes into being hidden and does not flash up
    // empty.
    Hide();
    Create(parent, group.key, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL | wxBORDER_NONE);
    SetSizer(new wxBoxSizer(wxVERTICAL));
}

JPUISession& JPGroupPanel::Session() const
{
    return *GetControlData(m_sessionId);
}

bool JPGroupPanel::HasGroupKey(const String& group) const
{
    if (group == m_kvGroup.key) return true;
    if (!m_pControlUI) return false;
    const std::vector<JPUIContainer*>& areas = m_pControlUI->GetSubGroups();
    return std::any_of(areas.begin(), areas.end(),
                       [&](const JPUIContainer* area) { return area->GetGroup().key == group; });
}

// ---------------------------------------------------------------------- Building

void JPGroupPanel::Build()
{
    // CreateTitle sets the header, which therefore also serves as the sign that the page is built.
    if (m_pHeader) return;
    CreateTitle();
    RebuildControlUI();
}

void JPGroupPanel::CreateTitle()
{
    m_pHeader = new JPGroupPanelHeader(m_sessionId, this, m_kvGroup);
    GetSizer()->Add(m_pHeader, 0, wxEXPAND);
    if (Session().GetUiType().pdfEngineBox && Session().IsAPPEEnabled() &&
        Session().GetModel().FindQZControlFromKeyword(Key::QZUseAPPE))
        m_pHeader->Add_APPE_UI(new JPUIAPPECheckBox(m_sessionId, m_pHeader, Key::QZUseAPPE));
    AddButtons();
    // Comes after AddButtons, so the lock and hide buttons are added behind those of a derived
    // page.
    if (Session().GetUiType().customization && m_kvGroup.key != Key::FPBasic) m_pHeader->AddTabButtons();
}

void JPGroupPanel::AddButtons()
{
    if (Session().GetUiType().printingDriver) return;
    m_pHeader->AddResetButton(wxID_ANY, UILanguageManager::Localize1(L"R&eset"))
        ->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { Reset(); });
}

wxButton* JPGroupPanel::AddHeaderButton(const String& label, std::function<void()> action)
{
    wxButton* button = m_pHeader->AddButton(wxID_ANY, label);
    button->Bind(wxEVT_BUTTON, [action = std::move(action)](wxCommandEvent&) { action(); });
    return button;
}

JPGroupControlBase* JPGroupPanel::CreateControlUI()
{
    return new JPGroupControls(m_sessionId, this, m_kvGroup);
}

void JPGroupPanel::RebuildControlUI()
{
    // The pointer is cleared before the old area goes and set again only when the new one is
    // filled, so calls in between find null and not a half-built area.
    if (JPGroupControlBase* former = std::exchange(m_pControlUI, nullptr)) former->Destroy();
    const Showing showing(Session().GetModel());
    JPGroupControlBase* area = CreateControlUI();
    // The filling state is on while the controls are made; ShowSettings below ends it, also for
    // the sub-groups added meanwhile.
    area->SetUIInit(true);
    area->GetSizer()->AddSpacer(Spacing::Controls);
    area->AddGroupControls();
    GetSizer()->Add(area, 1, wxEXPAND);
    // Has to be set before ShowSettings, which returns at once when there is no area.
    m_pControlUI = area;
    ShowSettings();
    if (IsShown()) Layout();
}

// ---------------------------------------------------------------------- Showing

void JPGroupPanel::ShowSettings()
{
    if (!m_pControlUI) return;
    m_pControlUI->ShowSettings();
    UpdateHeaderPanelUIs();
}

void JPGroupPanel::UpdateHeaderPanelUIs()
{
    if (m_pHeader) m_pHeader->ShowStates();
}

// Needs a built page, which holds for the Reset button because it is made in the title bar. The
// tab states are put back last, and only where the page has tab buttons.
void JPGroupPanel::Reset()
{
    JPDovrikAnalytics::ButtonAction(L"Reset", m_kvGroup.key);
    m_pControlUI->ResetUIUnit();
    m_pControlUI->ResetJobsSettings(true);
    m_pHeader->ResetTabStates();
}
