// The title bar of a group's page. In the customization tool it has the buttons that lock and hide the group.
#pragma once

#include "jp/jobproperties/ui/framework/JPPanelHeader.h"

class JPUISession;

class JPGroupPanelHeader : public JPPanelHeader
{
public:
    /// For AddHelpButton.
    static constexpr int kHelpCommand = 4018;

    /// `group` is (key, translated name).
    JPGroupPanelHeader(long session, wxWindow* parent, const KeyValue& group);

    void AddTabButtons();
    /// Locked and hidden as at the start of the session.
    void ResetTabStates();
    /// Buttons and check box follow the model and the selected jobs.
    void ShowStates();

protected:
    int GetTopBorder() const override { return 0; }
    void OnButton(wxCommandEvent& event) override;

private:
    JPUISession& Session() const;
    void ToggleLocked();
    void ToggleHidden();
    /// For each setting of the group; the window then shows it anew.
    void ChangeSettings(const std::function<void(const String&)>& change);

    const long m_sessionId;
    const String m_strGroup;
    wxButton* m_pLockButton = nullptr;
    wxButton* m_pHideButton = nullptr;
};
