/*
 * Runs the title bar of a group page: help, the state of its buttons, and the switches that lock
 * or hide a whole tab. A switch first stores the tab's new state in the model, then applies it to
 * each keyword of the group and has the main window update that control. ShowStates comes last and
 * reads everything back from the model, so the labels follow from the stored state.
 */
#include "JPGroupPanelHeader.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/jobproperties/ui/support/OnlineHelpLauncher.h"

JPGroupPanelHeader::JPGroupPanelHeader(long session, wxWindow* parent, const KeyValue& group)
    : JPPanelHeader(parent, group.value, SharedBitmaps::GetCommonBitmap(CommonBitmap::PanelHeader),
                    VYXFont_TitleBold(), *wxBLACK),
      m_sessionId(session),
      m_strGroup(group.key)
{
}

JPUISession& JPGroupPanelHeader::Session() const
{
    return *GetControlData(m_sessionId);
}

void JPGroupPanelHeader::OnButton(wxCommandEvent& event)
{
    // Other buttons are left to the base class. The help topic is the same for every group; the
    // group key only goes into the analytics entry.
    if (event.GetId() != kHelpCommand) return JPPanelHeader::OnButton(event);
    JPDovrikAnalytics::ButtonAction("Help", m_strGroup);
    OnlineHelpLauncher::LaunchOnlineHelp(this, "color", "Dovrik");
}

// The buttons are made without labels; ShowStates fills them in, and it takes a missing lock
// button as the sign that there are none.
void JPGroupPanelHeader::AddTabButtons()
{
    m_pLockButton = AddButton(wxID_ANY, {});
    m_pLockButton->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { ToggleLocked(); });
    m_pHideButton = AddButton(wxID_ANY, {});
    m_pHideButton->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { ToggleHidden(); });
}

void JPGroupPanelHeader::ShowStates()
{
    JPUISession& session = Session();
    UpdateHeaderUIs();
    EnableResetButton(!session.IsArchivedJob());
    if (!session.GetUiType().driver) EnableAPPECheckBox(session.IsAPPEUIEnabled());
    if (!m_pLockButton) return;

    const QZControlInfo& model = session.GetModel();
    // A label names what a click will do, not the present state: a locked tab offers "Unlock Tab".
    m_pLockButton->SetLabel(
        UILanguageManager::Localize1(model.GetTabLockUnlockState(m_strGroup) ? L"Unlock Tab" : L"Lock Tab"));
    m_pHideButton->SetLabel(
        UILanguageManager::Localize1(model.GetTabShowHideState(m_strGroup) ? L"Show Tab" : L"Hide Tab"));
    // The new labels may be longer or shorter than the old ones, so the buttons are placed again.
    Layout();
}

// Puts back the two states of the tab itself; the keywords of the group are not touched here.
void JPGroupPanelHeader::ResetTabStates()
{
    if (!m_pLockButton) return;
    QZControlInfo& model = Session().GetModel();
    model.SetTabLockUnlockState(m_strGroup, model.GetDefaultTabLockUnlockState(m_strGroup));
    model.SetTabShowHideState(m_strGroup, model.GetDefaultTabShowHideState(m_strGroup));
    ShowStates();
}

void JPGroupPanelHeader::ToggleLocked()
{
    QZControlInfo& model = Session().GetModel();
    const bool lock = !model.GetTabLockUnlockState(m_strGroup);
    model.SetTabLockUnlockState(m_strGroup, lock);
    ChangeSettings([&](const String& key) { model.SetControlLocked(key, lock); });
}

void JPGroupPanelHeader::ToggleHidden()
{
    QZControlInfo& model = Session().GetModel();
    const bool hide = !model.GetTabShowHideState(m_strGroup);
    model.SetTabShowHideState(m_strGroup, hide);
    // The two states have opposite senses: true means hidden for the tab but shown for a control.
    // Hiding the tab thus stores true for it and false for each keyword.
    ChangeSettings([&](const String& key) { model.SetControlShowHide(key, !hide); });
    if (!hide) Session().GetMainUI().EnableOKButton(true);
}

// The keywords are gathered before the first change, so a change cannot alter the list while it is
// worked through. Each one is changed in the model before its control is updated from there.
void JPGroupPanelHeader::ChangeSettings(const std::function<void(const String&)>& change)
{
    Strings keys;
    Session().GetGroupSettingsControlKeys(m_strGroup, keys, true);
    for (const String& key : keys) {
        change(key);
        Session().GetMainUI().UpdateUIFromControl(key);
    }
    ShowStates();
}
