// A drop-down of a keyword's options in which those that a constraint blocks are gray. They can be chosen all
// the same, which brings up the conflict dialog.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIComboBox : public JPUIBaseControl
{
public:
    /// With UIFlag::NoWidget the derived class calls AddCNComboBox or SetComboBox before anything else.
    JPUIComboBox(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIComboBox(long session, wxWindow* parent, const String& keyword, const String& label,
                 const Strings& options, int flags);

    ControlKind GetUIType() const override { return ControlKind::ComboBox; }
    CNComboBoxBase* GetComboBoxHandle() const { return m_pCombo; }

    // ---- The selection
    /// An option of another printer's job shows by its name there, a color profile that the server lacks by
    /// the one that the job has for it. Neither is an entry.
    bool SetUIFromControl() override;
    void SetUISelection(long index) override;
    /// A text that is no entry selects none.
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    /// Empty when none is selected.
    void GetUISelection(wxString& text) override;
    bool IsSelectable(int index) override;
    int FindString(const wxString& text) const;

    // ---- The entries. Texts are given and come back as they show, ampersands too.
    /// Appends.
    void GetOptions(Strings& options, int start) override;
    /// The selected text stays selected; when it is gone, the first entry is.
    void SetOptions(const Strings& options, bool resize) override;
    /// Those from `start` on.
    void ReplaceOptions(const Strings& options, int start) override;
    /// Takes the options from the model again, and shows the setting.
    void ResetOptions() override;
    void ResetCurvePresetItems() override;
    void SetUIWidth(int width) override;
    void ResizeUI();

    // ---- Gray entries
    void ResetItems(bool currentOnly) override;
    /// By the settings of one mixed-media entry in place of the job's; true when an entry became gray.
    bool ResetMMItems(const KeyValues& settings, const wxString& currentText) override;
    /// With the option key of each entry; one whose key is empty is left alone.
    bool ResetMMItems(const KeyValues& settings, const Strings& optionKeys);

    /// The mixed-media dialog around it says which entries are gray, so opening the list does not ask the
    /// model.
    bool m_bMMDialog = false;

protected:
    /// Makes and places the widget.
    void AddCNComboBox(const Strings& options);
    /// For a widget that the derived class has made and places itself.
    void SetComboBox(CNComboBoxBase* combo);
    bool SetComboBoxWidth(const Strings& labels, wxSize& size) override;

    /// Before and after each choice of the user. The choice event follows the second.
    virtual void OnShowDropDown(wxCommandEvent& event);
    virtual void OnCloseDropDown(wxCommandEvent& event);

    /// The option key of each entry; empty for one that names no option.
    virtual Strings GetEntryKeys();
    /// Does what SetResortItems has asked for.
    void SortIfDue();
    /// The model has other options now. They are sorted when somebody looks at them.
    void RenewOptions();

private:
    Strings GetModelOptions();
    String GetEntryKey(int index);
    void MarkEntry(int index, const String& key, bool blocked);
    bool IsBlockedBy(const KeyValues& settings, const String& key) const;

    CNComboBoxBase* m_pCombo = nullptr;
};
