// The control area of one group, and of each sub-group inside it. It asks the model which keywords belong to
// it, has a control made for each, and passes every update on to its sub-groups.
//
// Construct it, call AddGroupControls once, and it stays as it is for the life of the window.
#pragma once

#include "ControlRows.h"
#include "jp/jobproperties/jpmanager/session/ControlType.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"

#include <array>
#include <map>

class JPGroupControlBase : public JPUIContainer, protected ControlColumns
{
public:
    /// `group` is (key, name as the model has it). An area inside another one does not scroll.
    JPGroupControlBase(long session, wxWindow* parent, const KeyValue& group);

    KeyValue GetGroup() const override { return m_kvGroup; }
    const std::vector<JPUIContainer*>& GetSubGroups() const { return m_vSubGroups; }

    // ---- Building
    /// The group's own controls, then its sub-groups.
    virtual void AddGroupControls();
    /// A control for each keyword that is not hidden, laid out.
    virtual void AddControls(const Strings& keys);
    /// Makes and lists the keyword's control; the caller places it. Null where the factory makes none.
    JPUIBase* AddUI(const String& key, int flags = UIFlag::Row);
    /// The same in another parent, and not listed.
    JPUIBase* GetControlUI(wxWindow* parent, const String& key, int flags);
    /// Places the listed controls from this position on.
    virtual void LayoutUIs(int first);
    /// False when nothing was made that folds.
    virtual bool CreateSubGroupUI(const String& group, const KeyValue& subGroup);
    /// The header of the sub-group that is made next; so it stands before it in the Tab order.
    JPPanelHeader* AddSubGroupHeader(const KeyValue& subGroup, const wxBitmap& picture = wxNullBitmap);
    /// Places a child area as the next sub-group, open or closed as the user left it. The header may be null.
    void SetSubGroup(JPUIContainer* area, JPPanelHeader* header);
    /// A sub-group that is out of use is told nothing, and its controls are not found. Showing it, and
    /// loading it when it comes into use again, is the caller's.
    void UseSubGroup(JPUIContainer* area, bool use);
    /// Of the keywords, those that get a control.
    Strings WithoutHidden(Strings keys) const;

    // ---- What the window tells
    /// Another choice of jobs is in the model.
    virtual void JobsLoaded() {}
    virtual void UpdateUISettings() { SetUISettings(); }
    /// All controls show their settings, and are enabled as the jobs ask.
    void ShowSettings();
    /// The user has confirmed the window, and the settings are valid. False, after a message, keeps it open.
    virtual bool OnOKPrint() { return true; }

    // ---- Own controls and those of the sub-groups
    void SetUIInit(bool filling) override;
    void SetUISettings() override;
    void UpdateUIs() override;
    void EnableUIs(bool enable) override;
    bool EnableControlUI(const String& key) override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void UpdateControlShowHide(const String& key, bool shown) override;
    void UpdateControlLocked(const String& key, bool locked) override;
    void ResetUIOptions(const String& key) override;
    void ResetUIUnit() override;
    void ApplyDefaults() override;
    bool ValidateSettings() override;
    bool ValidatePlanSettings() override;
    bool HasUI(const wxWindow* window) const override;
    JPUIMixedMedia* GetMixedMediaUI() override;
    using JPUIContainer::GetUIBaseFromKeyword;
    JPUIBase* GetUIBaseFromKeyword(const String& key) override;
    /// A marker is a blank and the title of the sub-group whose keywords follow. That of mixed media has
    /// none, but its own key.
    void GetUIControlKeys(Strings& keys, bool withSubGroupMarkers = false) override;

protected:
    virtual JPUIBase* CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags);
    virtual void AddSubGroups(const KeyValues& subGroups);
    /// An empty area for an ordinary sub-group.
    virtual JPGroupControlBase* GetSubGroupControls(const KeyValue& subGroup);
    virtual void AddBoxGroupsToUI() {}
    /// A row of two columns at the end of the area.
    std::array<wxBoxSizer*, 2> CreateSizers();
    /// What stands beside the sizer begins so far from its left edge, and further in a wider window.
    void SetLeftColumn(wxSizer* column, int width = kColumnWidth);

    /// In a wider window the columns share what is more.
    virtual int GetPageWidth() const { return kPageWidth; }

    void OnLButtonUp(wxMouseEvent& event) override;

    const KeyValue m_kvGroup;

private:
    void ShowSubGroup(JPUIContainer& area, bool open);
    /// Gives each column, and the drop-downs in it, so many pixels more than in a window of the usual size.
    void Widen(int pixels);

    std::map<wxSizer*, int> m_leftColumns;
    int m_widening = 0;
    std::vector<JPUIContainer*> m_vSubGroups;
};
