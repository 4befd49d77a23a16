// A scrolled window that lists option controls, finds them by UI id or keyword, and turns the command events
// of their widgets into calls of OnUIEvents. Such events climb no further.
#pragma once

#include "UIBase_X.h"

#include <wx/scrolwin.h>

class UIContainer_X : public wxScrolledWindow
{
public:
    /// Pixels per scroll unit.
    static constexpr int kScrollStep = 10;

    UIContainer_X() = default;
    explicit UIContainer_X(wxWindow* parent, const String& name = {}, const wxPoint& pos = wxDefaultPosition,
                           const wxSize& size = wxDefaultSize, long style = 0);
    ~UIContainer_X() override;
    bool Create(wxWindow* parent, const String& name = {}, const wxPoint& pos = wxDefaultPosition,
                const wxSize& size = wxDefaultSize, long style = 0);

    // ---- The list. It does not own or place the controls; one that is destroyed leaves it.
    /// Null is ignored.
    void AddUIBase(UIBase_X* control, bool inDialog = false);
    const std::vector<UIBase_X*>& GetUIs() const { return m_vecUIBase; }
    /// Null outside the list.
    UIBase_X* GetUI(int index, bool enabledOnly = false) const;
    virtual UIBase_X* GetLastUI(bool enabledOnly);
    UIBase_X* PreviousEnabledUI(int index) const;
    virtual UIBase_X* GetUIBaseFromUIId(int id);
    /// The n-th control with that keyword, from 0, in this container's own list.
    virtual UIBase_X* GetUIBaseFromKeyword(const String& key, int n);
    /// The UI id of the innermost listed control that the event comes from, else the event's own id.
    int GetUIIdOfEvent(const wxEvent& event) const;

    void AddUpdateUIInfo(int uiId, int code, int id = wxID_ANY);
    void AddUpdateUIInfo(int uiId, int code, const std::vector<int>& ids);

    // ---- All controls
    virtual void EnableUIs(bool enable);
    /// The first control that fails ends the check and gets the focus.
    virtual bool ValidateSettings();
    virtual bool ValidatePlanSettings();

    // ---- Hooks
    /// Brings what depends on a control in step with it. Only with `byUser` may that change a setting.
    virtual void UpdateUI(UIBase_X* /*changed*/, bool /*byUser*/) {}
    /// A widget of the control with this UI id has reported something.
    virtual bool OnUIEvents(int id);
    virtual void OnCommandEvent(wxCommandEvent& event);
    /// The window that scrolls the controls.
    virtual wxWindow* GetControlContainer() { return this; }

    /// For a container that draws its contents itself: the sizer's last item becomes a space of this size.
    virtual void UpdateScrollBars(int width, int height);
    /// Closes the drop-down list that is open; false when none is.
    static bool CloseDropDown();

    /// Says which settings hold a control disabled; empty when none of them can be described.
    wxString GetDisabledToolTip(const Strings& keys);

    wxSize GetBestVirtualSize() const override;
    bool Layout() override;
    void AdjustScrollbars() override;
    bool IsScrollbarShown(int orientation) const override;
    void ScrollWindow(int dx, int dy, const wxRect* rect) override;
    bool HasScrollBars() const { return HasFlag(wxHSCROLL | wxVSCROLL); }

protected:
    /// The name and value of a setting, as its control here, or in what is around this, shows them.
    virtual bool Describe(const String& key, String& name, String& value);

private:
    friend class UIBase_X;

    void OnMouseWheel(wxMouseEvent& event);
    bool ValidateEach(bool (UIBase_X::*check)(wxWindow**));

    std::vector<UIBase_X*> m_vecUIBase;
};
