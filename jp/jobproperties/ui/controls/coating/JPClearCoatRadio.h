// Whether clear coat is applied, and how: a check box that stands for any option but "None", a radio button
// for each of those, and a text that explains the choice. The second button coats by the kind of object, and
// has a check box for each kind below it.
#pragma once

#include "InkDescription.h"
#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

#include <optional>

class JPUICheckBox;

class JPClearCoatRadio : public JPUIBaseControl
{
public:
    JPClearCoatRadio(long session, wxWindow* parent, const String& keyword, int flags);

    /// Makes the check boxes for those keywords that name a kind of object, and lists them in the container.
    void CreateAndAddCtrlsFromKeys(const Strings& keys) override;

    ControlKind GetUIType() const override { return ControlKind::ClearInk; }
    /// 0 for no coat, else the button, counted from 1.
    void SetUISelection(long element) override;
    /// The control's own name stands for no coat.
    void SetUISelection(const wxString& text) override;
    /// -1 while the box is checked and no button is chosen.
    long GetUISelection() override;
    void GetUISelection(wxString& text) override;
    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;

    bool SetUIFromControl() override;
    void EnableUI(bool enable) override;
    /// The states of buttons and boxes, and the text.
    void UpdateUIShowHide() override;

private:
    void CreateChoices(int flags);
    bool IsCoating() const;
    wxString GetDescription();
    void OnCheckBox(wxCommandEvent& event) override;
    void OnRadioButton(wxCommandEvent& event) override;

    /// Null for a keyword without "None".
    wxCheckBox* m_pSwitch = nullptr;
    /// Holds their check boxes, which stay disabled with it whatever their container says.
    wxPanel* m_pObjectPanel = nullptr;
    std::vector<JPUICheckBox*> m_objectTypes;
    std::optional<InkDescription> m_description;
};
