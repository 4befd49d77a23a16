// The base of every job-property control: a panel of one UI session, as a rule for one keyword.
//
//   Topic                                  Source file
//   The row, names, hooks                  JPUIBase.cpp
//   Picture, lock icon, show/hide icon     JPUIBase_Icons.cpp
//   Builders of widgets                    JPUIBase_Builders.cpp
//   Tool tips                              JPUIBase_Tips.cpp
//
// Every control has the same row. The constructor makes all but the widgets, which AddControl places:
//
//     picture  Label: lock eye            with UIFlag::LabelInLine:  picture  Label: lock eye  widgets
//              widgets
//
// Make widgets in the order in which Tab shall visit them.
#pragma once

#include "ControlKinds.h"
#include "Spacing.h"
#include "UIBase_X.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/ui/widgets/buttons/CNRadioGroup.h"

#include <wx/bitmap.h>
#include <wx/sizer.h>

class CNBitmapCheckBox;
class CNComboBoxBase;
class CNComboPopup;
class CNFloatSpinCtrl;
class CNListBox;
class CNSpinCtrl;
class JPUISession;
class QZControlInfo;
class wxButton;
class wxCheckBox;
class wxRadioButton;
class wxStaticBitmap;

class JPUIBase : public UIBase_X
{
public:
    enum class Arrow { None, Left, Right, Up, Down };

    /// Labelled with the keyword's display name. `flags` are those of UIFlag.
    JPUIBase(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIBase(long session, wxWindow* parent, const String& keyword, const String& label, int flags);
    /// A push button whose clicks reach the container with this id; wxID_ANY takes a new one.
    JPUIBase(long session, wxWindow* parent, int id, const String& label);
    /// An arrow button that repeats while it is held, or an empty panel with a sizer.
    JPUIBase(long session, wxWindow* parent, Arrow direction = Arrow::None);

    // ---- The session
    long GetSessionId() const { return m_sessionId; }
    JPUISession& Session() const;
    QZControlInfo& Model() const;
    bool IsSimpleUI() const;
    bool IsIconSupported() const;
    bool IsLockUINeeded() const;
    /// The customization tool cannot lock or hide this keyword.
    bool IsDMTUnSupported() const;

    // ---- What it is
    virtual ControlKind GetUIType() const { return ControlKind::Plain; }
    /// As the constructor was given it, less what the session does not support.
    bool HasUIFlag(int flag) const { return (m_nFlags & flag) != 0; }
    virtual bool HasRadioControl() const;
    virtual String GetUIName(const String& /*key*/ = {}) const { return m_strName; }
    /// What the label shows, without its colon.
    String GetNewUIName() const;
    /// An empty name brings back the display name, unless `keepEmpty`.
    void SetNewUIName(const String& name, bool keepEmpty = false);
    virtual bool KeyToDisplayString(String& name) const;

    // ---- Changing widgets from code. While the result of Updating() lives, no event of the control or of a
    // control inside it counts as the user's act, and it writes nothing to the model:
    //
    //     const auto updating = Updating();
    //
    // SetUISetting, EnableUI and every refresh by a container do this already.
    ScopedFlag Updating() { return ScopedFlag(m_bInternalUpdate); }
    bool IsUpdating() const;
    /// While a dialog or list of the control is open, the container does not write its value.
    ScopedFlag DialogOn() { return ScopedFlag(m_bDialogOn); }
    virtual void SetDialogOn(bool on) { m_bDialogOn = on; }
    virtual bool GetDialogOn() const { return m_bDialogOn; }

    // ---- Widgets and option keys
    /// Shows an option key; false when it has no display text.
    virtual bool SetUISetting(const wxString& key);
    bool GetUISetting(wxString& key) override;
    virtual bool DisplayStringToOptionKey(const String& display, String& key);
    virtual bool OptionKeyToDisplayString(const String& key, String& display);
    void EnableUI(bool enable) override;
    virtual void SetUIWidth(int /*width*/) {}

    // ---- The model. JPUIBaseControl binds these; int results are those of jp/core/Results.h.
    /// Model to widgets; false when the setting cannot be shown.
    virtual bool SetUIFromControl() { return false; }
    /// SetUIFromControl under Updating(): the way to reload a control from outside.
    void Reload();
    /// After somebody else has changed the keyword.
    virtual void UpdateUIFromControl() { Reload(); }
    /// Widgets to model.
    virtual int SetControlFromUI() { return 0; }
    virtual bool GetControlSetting(String& /*value*/) { return false; }
    virtual int SetControlSetting(const String& /*value*/) { return 0; }
    /// The keyword of which `value` is another one than now. None for a range: each act may write a part.
    virtual String GetTurnedKey(const String& /*value*/) { return {}; }
    /// What follows a change.
    virtual void UpdateControlSetting() {}
    virtual bool IsCurrentSettingValid() { return true; }
    virtual bool GetControlLocked() { return false; }
    virtual int SetControlLocked(bool /*locked*/) { return 0; }
    virtual bool GetControlShowHide() { return true; }
    virtual bool SetControlShowHide(bool /*shown*/) { return false; }
    /// What the model refuses stays in the widgets, since the user may be halfway through typing it. By
    /// default that holds for a control with a text field, whose ValidateSetting must then catch it.
    virtual bool KeepsRefusedInput() const;
    /// A control takes no refresh that it caused itself.
    virtual bool CanUpdate(const wxWindow* source) const { return source != this && !m_bWriting; }
    ScopedFlag Writing(bool on = true) { return ScopedFlag(m_bWriting, on); }
    /// The setting is the selected index, as decimal text.
    void SetIndexSetting(bool byIndex) { m_bIndexSetting = byIndex; }
    /// A list sorts its entries when it is next reset.
    void SetResortItems(bool resort) { m_bResortItems = resort; }

    // ---- Picture and icons (JPUIBase_Icons.cpp)
    virtual void DisplayIcons();
    void DisplayUIIcon();
    virtual void DisplayLockedIcon();
    virtual void DisplayShowHideIcon();
    /// The options have pictures.
    virtual bool HasIcon() const { return false; }
    virtual bool ForceSkipIconImageRendering() const { return false; }
    /// The null bitmap for none.
    virtual wxBitmap GetUIIconBitmap() { return wxNullBitmap; }
    /// Gives the place of the picture to the rest.
    void HideIcon();
    virtual bool IsLockedUI(const wxObject* object) const;
    virtual bool IsShowHideUI(const wxObject* object) const;
    static wxSize GetControlIconSize();
    /// How far the label and the widgets stand from the left edge in a row with a picture.
    static int GetIconColumnWidth();
    static const wxBitmap& GetLockedBitmap(bool locked, bool hover);
    static const wxBitmap& GetShowHideBitmap(bool shown, bool hover);
    static const wxBitmap& GetArrowBitmap(Arrow direction, bool highlighted);

    // ---- The row
    /// Null without a label.
    wxStaticText* GetLabelWindow() const { return m_pLabel; }
    /// Controls with labels in line, one below the other: their widgets get the same left edge.
    static void AlignLabels(const std::vector<JPUIBase*>& controls);
    /// Below the label, or at the end of the line. The first widget is the main one and is named after the
    /// control for screen readers.
    void AddControl(wxWindow* widget, int border = Spacing::Tight);
    void AddSizer(wxSizer* sizer, int flag = 0, int border = 0);
    /// The label gets "..." behind it. `add` false leaves the placing to the caller.
    wxButton* AddButton(const String& label, bool add, bool below);
    /// The one added last, or null.
    wxButton* GetButton() const { return m_pButton; }
    wxStaticText* AddStaticTextCtl(const String& text, bool add, bool below);
    UIBase_X* CreateButtonContainer(wxWindow* parent, int id, const String& label) override;

    // ---- Tool tips and messages (JPUIBase_Tips.cpp)
    /// "Name: "; false for a keyword without a name.
    bool GetTipName(const String& key, String& name) const;
    /// "(1-999)"
    static String GetRangeTip(long min, long max);
    /// Appends the columns for MakeToolTipString.
    void GetSettingsTips(const KeyValues& settings, Strings& names, Strings& values) const;
    void DisplayRangeErrorMessage(const wxString& min, const wxString& max, bool isFraction);
    /// False, and nothing set, when the keyword has no range.
    bool GetControlRange(long& min, long& max, int& step, int* precision = nullptr) const;

    // ---- Hooks of lists
    /// Marks the entries that a constraint blocks.
    virtual void ResetItems(bool /*currentOnly*/) {}
    virtual void ResetCurvePresetItems() {}
    virtual void ResetOutputProfileOptions() {}
    virtual void ResetOptions() {}
    virtual void GetOptions(Strings& /*options*/, int /*start*/) {}
    virtual void SetOptions(const Strings& /*options*/, bool /*resize*/) {}
    virtual void ReplaceOptions(const Strings& /*options*/, int /*start*/) {}
    virtual int GetOptionStartIndex() { return 0; }
    /// How many entries of the same name stand before the selected one.
    virtual int GetDuplicateNameNumbers() const { return 0; }
    virtual void SetDuplicateNameNumbers(int /*count*/) {}
    virtual void SetUISelDuplicateNums(const wxString& /*text*/) {}
    /// The list holds the entry for values that differ.
    virtual void SetUnknownSetting(bool /*shown*/) {}

    // ---- Hooks of sizes and the paper catalog
    /// What belongs to the choice beside the keyword, such as the lengths of a custom size. The solution of a
    /// conflict has to see it.
    virtual void WriteBeside() {}
    /// The user has accepted the solution of a conflict that this control's change caused. It comes before
    /// UpdateControlSetting; the catalog and size-name controls fill in their media here.
    virtual void OnConflictResolved() {}
    /// The "width height" that a page-size control holds for its custom option.
    virtual String GetCustomSizeText() const { return {}; }
    /// A size is shown by its lengths, not by its name.
    virtual bool ShowsSizeAsDimensions() const { return false; }
    /// After a reset: a control with a choice of units shows this one.
    virtual void ResetUnit(const String& /*unit*/) {}
    virtual void GetComboBoxKeys(Strings& /*keys*/) {}
    virtual void SetComboBoxKeys(const Strings& /*keys*/) {}
    virtual void GetComboBoxOptValues(Strings& /*values*/) {}
    virtual void SetComboBoxOptValues(const Strings& /*values*/) {}
    virtual void GetPCInTrayCount(long& /*count*/) {}
    virtual void SetPCInTrayCount(long /*count*/) {}

    // ---- Hooks of mixed-media dialogs
    virtual bool ResetMMItems(const KeyValues& /*settings*/, const wxString& /*currentText*/)
    {
        return false;
    }
    virtual void GetMMDialogUIKeys(Strings& /*keys*/) {}
    virtual void SetMMDialogUIKeys(const Strings& /*keys*/) {}

    // ---- Other hooks
    virtual void UpdateButton() {}
    virtual void CreateAndAddCtrlsFromKeys(const Strings& /*keys*/) {}
    virtual void SetResetUIValue(bool /*reset*/) {}
    virtual void UpdateUIToNewName() {}
    virtual void SetCheckButton(bool /*follow*/) {}
    virtual void UpdateUIShowHide() {}
    virtual void UpdateControlShowHide(const String& /*key*/, bool /*shown*/) {}
    virtual void UpdateControlLocked(const String& /*key*/, bool /*locked*/) {}
    virtual void SetStaticTxtCtlLabelToolTip(const String& /*label*/, const String& /*tip*/, int /*width*/) {}

protected:
    /// Handles the lock and show/hide icons; any other button goes on to the container.
    void OnButton(wxCommandEvent& event) override;
    void SetMainWidget(wxWindow* widget) override;

    // ---- Builders (JPUIBase_Builders.cpp). Add... places what it makes; Create... leaves that to the
    // caller. The first widget so made is the main one.
    /// Labelled with the control's name, with the icons behind it.
    wxCheckBox* AddCheckBox(int flags, bool inColumn = false);
    /// In a row, or in a column with UIFlag::RadiosInColumn; `gap` is added to the usual distance. With as
    /// many `controls` as labels, each stands below its button.
    void CreateRadioButtonUI(const Strings& labels, int flags, int gap = 0,
                             const std::vector<JPUIBase*>& controls = {});
    /// The same, not placed; `spacing` is the whole distance.
    wxBoxSizer* CreateRadioButtons(const Strings& labels, int flags, int spacing,
                                   const std::vector<JPUIBase*>& controls = {});
    /// The buttons alone. They join those that the control has.
    std::vector<wxRadioButton*> CreateRadios(const Strings& labels);
    /// Called for each button as soon as it is made, so that a widget made here follows it in the Tab order.
    virtual void AddRadioButtonToSizer(const String& label, wxRadioButton* radio, wxBoxSizer* sizer, int flag,
                                       int border);

    /// Over the keyword's range; null when it has none.
    CNSpinCtrl* CreateSpinControlUI();
    CNSpinCtrl* CreateSpinControl(long min, long max, int step = 1);
    /// Adds the field and the text of its range to `sizer`. The bounds are in hundredths.
    CNFloatSpinCtrl* CreateFloatSpinControl(long min, long max, wxBoxSizer* sizer);
    /// A width of -1 asks SetComboBoxWidth.
    CNComboBoxBase* CreateCNComboBoxControl(const Strings& labels, wxSize size = wxDefaultSize);
    CNComboPopup* CreateCNComboPopupControl(const Strings& labels, wxSize size = wxDefaultSize);
    CNListBox* CreateListBoxControl(const Strings& items);
    /// Gives a size without a width the one that the labels need, within the limits of Spacing.h; in the rows
    /// of a group panel all have the same. False when the size had a width.
    virtual bool SetComboBoxWidth(const Strings& labels, wxSize& size);

    /// Adds the name and the icons, unless the control has them, and makes a frame for the caller to fill and
    /// to add below them.
    wxBoxSizer* CreateBox();
    /// Each is made once; the caller places it. The session must have such icons.
    CNBitmapCheckBox* CreateLockedUI();
    CNBitmapCheckBox* CreateShowHideUI();
    /// Makes those of the two that the session has, and adds them to the row.
    void AddLockIcons(wxSizer* row);
    wxStaticText* CreateNameUI(int flags);
    /// Where AddControl puts things: the column below the label, or else the panel's own row.
    wxSizer* GetControlSizer() const;

    const long m_sessionId;
    wxBoxSizer* m_pLabelSizer = nullptr;
    wxStaticText* m_pLabel = nullptr;
    CNBitmapCheckBox* m_pLockIcon = nullptr;
    CNBitmapCheckBox* m_pShowHideIcon = nullptr;
    /// What the radio builders have made.
    CNRadioGroup m_radios;
    bool m_bIndexSetting = false;
    bool m_bResortItems = false;

private:
    void CreatePanel(wxWindow* parent, const String& keyword, int id);
    void CreateUIs(int flags);
    void CreateIconUI();
    void AddExtra(wxWindow* extra, bool below);
    void NameMainWidget();
    wxSizer* CreateTitleRow(int flags);
    wxString GetLabelText(int flags) const;
    void MakeColumn();
    /// The main widget has the UI id.
    int GetNextWidgetId() const { return HasMainWidget() ? wxID_ANY : m_nUIId; }
    void AdoptWidget(wxWindow* widget);
    wxRadioButton* CreateRadio(const String& label);
    void OnLockClicked(wxCommandEvent& event);
    void OnShowHideClicked(wxCommandEvent& event);
    bool ConfirmBookletDependence(bool hiding);
    void FocusMainWidget();
    bool IsLockedForUser() const;
    void EnableWidgets(bool enable);

    int m_nFlags = 0;
    bool m_bInternalUpdate = false;
    bool m_bDialogOn = false;
    bool m_bWriting = false;
    wxButton* m_pButton = nullptr;
    /// The label and the icons behind it.
    wxSizer* m_pTitleRow = nullptr;
    wxSizer* m_pIconPlace = nullptr;
    wxStaticBitmap* m_pIcon = nullptr;
};
