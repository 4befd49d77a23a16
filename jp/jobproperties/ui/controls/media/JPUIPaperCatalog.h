// The medium of the paper catalog, or its family. Choosing one also sets what the medium brings along: size,
// type, weight. A button opens the whole catalog. Entries are known by their keys, since names may repeat.
#pragma once

#include "JPUIMediaComboBox.h"

#include <memory>

class JPDlgContainer;

class JPUIPaperCatalog : public JPUIMediaComboBox
{
public:
    JPUIPaperCatalog(long session, wxWindow* parent, const String& keyword, int flags);
    JPUIPaperCatalog(long session, wxWindow* parent, const String& keyword, const String& label,
                     const Strings& names, const Strings& keys, int flags);
    ~JPUIPaperCatalog() override;

    ControlKind GetUIType() const override { return ControlKind::PaperCatalog; }

    // ---- The selection
    void SetUISelection(long index) override;
    void SetUISelection(const wxString& text) override;
    bool SetUISetting(const wxString& key) override;
    bool GetUISetting(wxString& key) override;
    void SetUISelDuplicateNums(const wxString& text) override;
    /// Goes back to the entry that was shown or taken last; false when the list lacks it, or the write fails.
    bool RestoreSetting(bool write);

    // ---- The model
    /// Offers to give up an entry that the catalog no longer has.
    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    /// So is another size of the present family, from the catalog's dialog.
    String GetTurnedKey(const String& value) override
    {
        return m_strChosenMedium.empty() ? JPUIMediaComboBox::GetTurnedKey(value) : m_strKey;
    }
    void OnConflictResolved() override;
    /// Also what the medium sets.
    int SetControlLocked(bool locked) override;
    /// Lets the user choose from the whole catalog, beginning at a medium or else at the shown entry. True
    /// when one was taken.
    bool HandleButton(const String& medium);

    // ---- The entries
    void ResetOptions() override;
    /// Green for what lies in a tray.
    bool GetOptionColor(const String& key, wxColour& color) override;
    void GetComboBoxKeys(Strings& keys) override { keys = m_keys; }
    void SetComboBoxKeys(const Strings& keys) override { m_keys = keys; }
    void GetComboBoxOptValues(Strings& names) override { names = m_names; }
    void SetComboBoxOptValues(const Strings& names) override { m_names = names; }
    /// The shown entries that lie in a tray, by the engine's numbers of the trays.
    Strings GetSortedPCByEngineTrayNo() const;
    /// Puts these right behind the first entry, in this order. ResetOptions takes it back.
    void UpdateUIDataWithSortedPC(const Strings& keys);
    /// Follows a setting that changed beside it, where the list depends on that.
    virtual void SortWith(const KeyValue& /*changed*/, const String& /*medium*/) {}

    /// The entry sets this, and lies in the control's size ranges. With `sizeOnly` the value is a size, by
    /// name or by lengths, and nothing else counts. Of a family one medium is enough.
    bool PaperCatalogItemHasSetting(const String& key, const KeyValue& setting, bool sizeOnly) const;

    /// The dialog edits other settings than the job's: it takes the medium in place of the model.
    void SetOwningDialog(JPDlgContainer& dialog);

protected:
    Strings GetEntryKeys() override;
    /// The list shows m_names, and no selection.
    virtual void FillList();

    /// All that it may offer, and what it offers now. More entries may follow those in the list.
    Strings m_allKeys;
    Strings m_allNames;
    Strings m_keys;
    Strings m_names;

private:
    class Taker;
    class Jobs;
    class Dialog;

    void ReadOptions();
    void CreateUI();
    String GetSelectedKey();
    int Populate(const CatalogMedium& medium);
    void SetPPDValueToolTips();
    void AskAboutMissingEntry();
    /// Several pages of a window can show the catalog.
    static bool HasAskedAbout(const String& medium, const wxWindow& window);

    std::unique_ptr<Taker> m_taker;
    const bool m_bOptionsOfModel;
    String m_strSavedSetting = kNoMedium;
    /// While a medium from the dialog is being taken; the list knows only its family.
    String m_strChosenMedium;
    /// The user is asked about it once.
    String m_strMissingEntry;
};
