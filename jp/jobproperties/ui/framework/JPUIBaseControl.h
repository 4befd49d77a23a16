// A control that is bound to its keyword in the feature model. A derived class makes a widget and overrides
// the four forms of SetUISelection and GetUISelection; JPUIChoice shows how little that is.
//
//     model -> SetUIFromControl -> OptionKeyToDisplayString -> SetUISelection(text)
//     widget event -> container -> SetControlFromUI -> GetUISelection(text) -> DisplayStringToOptionKey
//                  -> SetControlSetting -> model -> UpdateControlSetting -> the rest of the window
#pragma once

#include "JPUIBase.h"

#include <map>

class JPUIContainer;

class JPUIBaseControl : public JPUIBase
{
public:
    JPUIBaseControl(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIBaseControl(long session, wxWindow* parent, const String& keyword, const String& label, int flags);

    bool SetUIFromControl() override;
    /// Refuses an entry that is not selectable or names no option.
    int SetControlFromUI() override;
    bool GetControlSetting(String& value) override;
    /// The same; empty when the model has no such keyword.
    String GetSetting();
    /// Refused while the control is updating.
    int SetControlSetting(const String& value) override;
    String GetTurnedKey(const String& value) override;
    void UpdateControlSetting() override;

    /// In a hot folder, "locked" means that the setting has a value, and unlocking takes the value away.
    bool GetControlLocked() override;
    int SetControlLocked(bool locked) override;
    bool GetControlShowHide() override;
    bool SetControlShowHide(bool shown) override;
    void UpdateUIShowHide() override;

    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;
    int GetDuplicateNameNumbers() const override { return m_nDuplicateNameNumbers; }
    void SetDuplicateNameNumbers(int count) override { m_nDuplicateNameNumbers = count; }
    /// Appends the display names of the options, and perhaps the entry for values that differ.
    virtual void GetControlOptionNames(const String& key, Strings& names, bool withUnknown);
    /// Those of the control's own keyword.
    Strings GetOptionNames(bool withUnknown = false);
    /// The option keys of a keyword with two states.
    void InitOnOffKeys(wxString& on, wxString& off) const;

    // Values that differ among the jobs.
    void SetUnknownSetting(bool shown) override { m_bUnknownShown = shown; }
    /// Appends the entry for them, and remembers that the list has it.
    void SetUnknownSetting(Strings& names);
    String GetUnknownSettingName() const;
    bool IsUnknownSettingAllowed() const;
    virtual bool IsSettingUnknown();

    bool HasIcon() const override { return m_bHasIcon; }
    wxBitmap GetUIIconBitmap() override;

    virtual bool IsSettingChanged(const String& value);
    virtual bool IsSelectable(int /*index*/) { return true; }
    virtual bool GetOptionColor(const String& /*key*/, wxColour& /*color*/) { return false; }
    virtual void RestoreControlUI() {}

    /// With false, ValidateSetting of the number controls accepts anything.
    void SetValidateSetting(bool validate) { m_bValidateSetting = validate; }
    /// Tells that a number is out of range, shows and writes `restoreSelection` in its place, brings the
    /// control to the front and gives `focus` the focus.
    void HandleRangeErrorMessage(const wxString& min, const wxString& max, long restoreSelection,
                                 wxWindow* focus);

protected:
    QZControlInfo& GetPrinter() const { return m_printer; }
    /// A constraint stands against the option, in the settings that the jobs share.
    bool IsBlocked(const KeyValue& option) const;
    /// The customization tool has hidden the setting, which then cannot be edited there.
    bool IsHiddenInTool();
    /// To be called before settings of other controls are written for the user's choice. They follow from it.
    void RememberBeside(const Strings& keys);
    /// The other controls show these keywords anew.
    void ShowInOthers(const Strings& keys);
    /// The one that lists the control, also in a dialog; null for none.
    JPUIContainer* FindContainer();

    bool m_bUnknownShown = false;
    bool m_bHasIcon = false;
    bool m_bValidateSetting = true;
    int m_nDuplicateNameNumbers = 0;

private:
    QZControlInfo& FindPrinter() const;
    /// Each of several jobs has again what it came with, whatever was chosen for all of them meanwhile.
    /// False, and nothing has changed, where the user keeps what stands against that.
    bool GiveBackOwnSettings();

    /// Whose options it offers: a pop-up of the summary is for one job, which may be of another printer.
    QZControlInfo& m_printer;
    /// What each job had before the change whose consequences are due.
    std::map<int, KeyValues> m_formerSettings;
};
