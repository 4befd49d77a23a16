// The base of every option control and of many small panels: a panel that answers for one keyword and has
// one UI id, by which containers and update links name it.
//
// Its widgets need no ids of their own. A command event of any of them climbs to the container, which takes
// it as a change of this control; a handler that does not skip the event keeps it inside.
#pragma once

#include "ScopedFlag.h"
#include "jp/core/String.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/jobproperties/ui/drawing/UIText.h"

#include <functional>

#include <wx/panel.h>
#include <wx/weakref.h>

class UIContainer_X;
class wxStaticText;

/// What a container shall do after a control changed. Each container has an enum of its own for the codes.
struct UIUpdateInfo {
    int nCode = 0;
    /// The controls that the action concerns; often wxID_ANY alone, which is none.
    std::vector<int> arrUIIds;
};

class UIBase_X : public wxPanel, public UIText
{
public:
    UIBase_X() = default;
    /// The keyword is also the window's name.
    UIBase_X(wxWindow* parent, const String& key, int id = wxID_ANY, const wxPoint& pos = wxDefaultPosition,
             const wxSize& size = wxDefaultSize, long style = 0);
    /// A panel that holds one push button with this id and label.
    UIBase_X(wxWindow* parent, int id, const String& label);
    ~UIBase_X() override;
    bool Create(wxWindow* parent, const String& key, int id = wxID_ANY,
                const wxPoint& pos = wxDefaultPosition, const wxSize& size = wxDefaultSize, long style = 0);

    // ---- Who it is
    int GetUIId() const { return m_nUIId; }
    const String& GetKey() const { return m_strKey; }
    const String& GetDisplayName() const { return m_strName; }
    /// Appends; a composite control adds the keywords of its parts.
    virtual void GetKeys(Strings& keys) const;
    virtual bool HasKey(const String& key) const { return key == m_strKey; }
    /// The UI id, or the id of a window inside.
    virtual bool HasID(int id) const;
    /// The part that answers for the keyword.
    virtual UIBase_X* GetUIBase(const String& /*key*/) { return this; }
    /// The main widget.
    virtual wxWindow* GetUIHandle() const;
    /// The nearest ancestor that is a container; null for a control that stands directly in a dialog.
    virtual UIContainer_X* GetUIContainer() const;
    /// A change inside a dialog does not reach the main window.
    bool IsInDialog() const { return m_bInDialog; }
    void SetInDialog(bool inDialog) { m_bInDialog = inDialog; }

    // ---- What it shows. Whoever overrides one form of a name overrides the other too, or names it in a
    // using-declaration.
    /// An index, a number, or 0 and 1 for a check box.
    virtual void SetUISelection(long /*selection*/) {}
    /// A display text.
    virtual void SetUISelection(const wxString& /*text*/) {}
    virtual long GetUISelection() { return -1; }
    virtual void GetUISelection(wxString& text) { text.clear(); }
    /// What GetUISelection(text) gives.
    String GetUIText();
    /// The shown value as the model would hold it.
    virtual bool GetUISetting(wxString& value);
    virtual void GetRange(long& min, long& max);
    virtual void SetRange(long /*min*/, long /*max*/) {}

    // ---- Checks. A failed one may name the window that shall get the focus.
    virtual bool ValidateSetting(wxWindow** /*bad*/) { return true; }
    virtual bool ValidatePlanSetting(wxWindow** /*bad*/) { return true; }
    virtual bool IsValidSetting(const wxString& /*text*/, long& /*value*/) { return true; }
    virtual bool IsValidUISetting(const wxString& /*text*/, long& /*value*/) { return true; }

    // ---- Enabling
    /// The main widget and the panel, and with that all that is inside; any other widget that was disabled by
    /// itself stays so. Enabling forgets the disabled keys.
    virtual void EnableUI(bool enable);
    /// Another setting holds this control disabled; the control's tool tip will say so. The key's position.
    int AddDisabledKey(const String& key);
    /// In place of those that were added. A reason that is no setting stands among them as a text.
    void SetDisabledKeys(const Strings& keys);
    const Strings& GetDisabledKeys() const { return m_arrDisabledKeys; }

    // ---- Update links, which the container's UpdateUI reads in their order
    void AddUpdateUIInfo(int code, int uiId = wxID_ANY);
    void AddUpdateUIInfo(int code, const std::vector<int>& uiIds);
    void InsertUpdateUIInfo(int code, int index, int uiId = wxID_ANY);
    const std::vector<UIUpdateInfo>& GetUpdateUIInfo() const { return m_vecUpdateUIInfo; }

    /// Hands the parent a command event of this control, at once. With wxEVT_TEXT it reports a change that no
    /// widget has reported.
    void SetParentEvent(wxEventType type);

    // ---- Geometry
    virtual int GetUIHeight() const { return GetSize().y; }
    virtual int GetUIWidth() const { return GetSize().x; }
    /// Scrolls as little as shows the child, whose top left corner counts most.
    static void MakeVisible(wxWindow* container, wxWindow* child);
    /// To a position in pixels.
    static void Scroll(wxWindow* window, int position, int orientation);
    /// After the window's best size changed: everything around it makes room.
    static void LayoutParent(wxWindow* window);

    // ---- Buttons
    virtual UIBase_X* CreateButtonContainer(wxWindow* parent, int id, const String& label);
    /// Cancel, then OK, which is the default button.
    std::vector<UIBase_X*> CreateOKCancelUIs(wxWindow* parent, wxSizer* sizer, int flag, int border);
    /// The same for a window that is no control.
    using MakeButton = std::function<UIBase_X*(int id, const String& label)>;
    static std::vector<UIBase_X*> AddOKCancel(wxSizer* sizer, int flag, int border, const MakeButton& make);

    // ---- Texts: all of UIText, and these for the system's own lists
    using UIText::GetStringsMaxWidth;
    static int GetStringsMaxWidth(const Strings& texts, const wxWindow* window);
    using UIText::MakeToolTipString;
    static wxString MakeToolTipString(const wxWindow* window, const Strings& names, const Strings& values);

protected:
    /// Builders and JPUIBase::AddControl take the first widget by themselves.
    virtual void SetMainWidget(wxWindow* widget) { m_pMainWidget = widget; }
    bool HasMainWidget() const { return m_pMainWidget != nullptr; }
    void AddPushButton(int id, const String& label);

    // Events of the widgets inside. The base skips them.
    virtual void OnButton(wxCommandEvent& event) { event.Skip(); }
    virtual void OnRadioButton(wxCommandEvent& event) { event.Skip(); }
    virtual void OnCheckBox(wxCommandEvent& event) { event.Skip(); }
    virtual void OnSize(wxSizeEvent& event) { event.Skip(); }
    /// A number field took the focus.
    virtual void OnGetFocus(wxCommandEvent& event) { event.Skip(); }
    /// A widget inside, the event's object, has lost the focus to another window of its dialog. It comes
    /// after the move, so a message may be shown; not for the Cancel button, another program or a hidden
    /// control.
    virtual void OnKillFocus(wxFocusEvent& /*event*/) {}

    int m_nUIId = wxID_ANY;
    String m_strKey;
    String m_strName;

private:
    friend class UIContainer_X;

    void BindEvents();
    void UpdateDisabledToolTip();
    void OnChildFocus(wxChildFocusEvent& event);
    void OnChildLeft(wxWindow* child, wxWindow* next);

    wxWindow* m_pMainWidget = nullptr;
    /// Those that list the control.
    std::vector<UIContainer_X*> m_containers;
    /// The widgets whose loss of the focus is reported.
    std::vector<wxWeakRef<wxWindow>> m_watched;
    bool m_bInDialog = false;
    bool m_bHasDisabledTip = false;
    Strings m_arrDisabledKeys;
    std::vector<UIUpdateInfo> m_vecUpdateUIInfo;
};
