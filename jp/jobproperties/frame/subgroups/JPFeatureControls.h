// The base of the feature sub-groups, and the sub-group for those features that need no layout of their own.
// It keeps disabled what SettingRules holds disabled; what a change resets is done where the change is made.
#pragma once

#include "jp/jobproperties/frame/groups/JPGroupControls.h"

class SettingRules;

class JPFeatureControls : public JPGroupControls
{
public:
    /// Empty, for a derived class to fill.
    using JPGroupControls::JPGroupControls;
    /// With the ordinary two columns.
    JPFeatureControls(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void EnableUIs(bool enable) override;
    bool EnableControlUI(const String& key) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void UpdateControlShowHide(const String& key, bool shown) override;
    void UpdateControlLocked(const String& key, bool locked) override;

protected:
    SettingRules Rules() const;
    /// Gives the control the enabled state that the model and the rules allow.
    virtual void ApplyRules(JPUIBase& control);
    /// Whoever locks or hides this keyword does so for the whole sub-group.
    virtual bool StandsForAll(const String& key) const { return !key.empty() && key == m_sharedLock; }
    /// In the customization tool the header's lock, which is this keyword's, stands for all. Before the
    /// controls are made.
    void ShareLock(const String& key);
    /// The flags of a control, and the lock that it has of its own.
    int WithLock(int flags) const;
    /// Not while another page holds the whole sub-group disabled.
    bool IsAreaEnabled() const { return m_bEnabled; }

    /// A row of its own; null is ignored.
    void AddRow(wxWindow* window, int indent = 0);
    /// The keyword's options as radio buttons, each with the control that `below` names for it (option,
    /// keyword). Null for a hidden keyword.
    JPUIBase* AddRadiosWithControls(const String& key, const KeyValues& below);
    /// Of the keywords, those that have no control here yet.
    Strings WithoutBuilt(Strings keys);
    /// How far the labels of a row with a picture stand from its edge, in this session.
    int GetIndent() const;

private:
    bool m_bEnabled = true;
    String m_sharedLock;
};
