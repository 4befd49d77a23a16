// The options of a keyword as a row of picture buttons, of which one at most is held down; a single button
// toggles. Buttons made with CreateCBmpButton are commands: they never stay down.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CBmpButton;
class CNBitmapButtonBase;
class CUBitmapButton;

class JPUIBitmapButtons : public JPUIBaseControl
{
public:
    using JPUIBaseControl::JPUIBaseControl;

    /// One bitmap for each option key.
    void CreateButtons(const Strings& keys, const std::vector<wxBitmap>& bitmaps);
    // The caller places these.
    CUBitmapButton* CreateButton(int id, const wxSize& size, const String& key, const wxBitmap& bitmap);
    /// Its clicks go on to the container as they are; bind to it to keep them.
    CBmpButton* CreateCBmpButton(int id, const wxSize& size, const String& key, const wxBitmap& bitmap);

    /// Positions outside the row are ignored.
    bool CheckButton(int index) const { return index >= 0 && index < static_cast<int>(m_buttons.size()); }
    CNBitmapButtonBase* GetBitmapButton(int index) const;
    /// It is also the name for screen readers.
    void SetButtonToolTip(int index, const String& text);
    void SetButtonsToolTip(const Strings& texts);
    void EnableButton(int index, bool enable);
    /// The option that stands for no button held down.
    void SetDefaultKey(const String& key) { m_strDefaultKey = key; }
    /// "Name:"
    String GetUINameFromKey(const String& key) const;

    ControlKind GetUIType() const override { return ControlKind::BitmapButtons; }
    void SetUISelection(long index) override;
    void SetUISelection(const wxString& display) override;
    long GetUISelection() override;
    void GetUISelection(wxString& display) override;
    void EnableUI(bool enable) override;

protected:
    void OnButton(wxCommandEvent& event) override;

private:
    struct Button {
        String key;
        CNBitmapButtonBase* window;
        bool staysDown;
    };

    void Keep(const Button& button);

    std::vector<Button> m_buttons;
    String m_strDefaultKey;
};
