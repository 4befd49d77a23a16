// The page of one group: a title bar with the group's buttons, and below it the control area. Both are made
// when the page is first needed. The special pages derive from it.
#pragma once

#include "JPGroupControls.h"

#include <functional>

class JPGroupPanelHeader;

class JPGroupPanel : public UIBase_X
{
public:
    /// `group` is (key, name as the model has it). It is hidden at first.
    JPGroupPanel(long session, wxWindow* parent, const KeyValue& group);

    /// (key, translated name).
    const KeyValue& GetGroup() const { return m_kvGroup; }
    /// Its own group, or one of the sub-groups that it has built.
    bool HasGroupKey(const String& group) const;

    /// Makes title bar and controls, which show the model's settings. Later calls do nothing.
    void Build();
    /// Null until it is built.
    JPGroupControlBase* GetControlUI() const { return m_pControlUI; }
    /// Values, enabled states and icons of all controls, and the title bar.
    void ShowSettings();
    void UpdateHeaderPanelUIs();

    /// It has come to the front, or left it.
    virtual void Selected(bool /*selected*/) {}
    /// False when it has nothing to offer as yet, so that the window should not open on it.
    virtual bool HasContent() const { return true; }
    /// The job view stands below it.
    virtual bool GetShowOverview() const { return true; }
    /// It lists the settings of all other pages, and has them built.
    virtual bool IsDetailsPanel() const { return false; }

    /// The toolkit settles the way of Tab while the page is still hidden and empty.
    bool AcceptsFocusFromKeyboard() const override { return true; }

protected:
    JPUISession& Session() const;
    /// An empty area, as a child of the page.
    virtual JPGroupControlBase* CreateControlUI();
    /// The base adds Reset, but not for a driver that prints.
    virtual void AddButtons();
    /// The label comes translated.
    wxButton* AddHeaderButton(const String& label, std::function<void()> action);
    /// The selected jobs get back what they had in this group.
    virtual void Reset();
    /// A new area in place of the present one.
    void RebuildControlUI();

    const long m_sessionId;

private:
    void CreateTitle();

    const KeyValue m_kvGroup;
    JPGroupPanelHeader* m_pHeader = nullptr;
    JPGroupControlBase* m_pControlUI = nullptr;
};
