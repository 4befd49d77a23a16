// The catalog control of the mixed-media dialogs. It lists only the entries that have the page size in force
// and that the MediaRules around it allow; its last entry opens the whole catalog.
#pragma once

#include "JPUIPaperCatalog.h"

class JPUISortPC : public JPUIPaperCatalog
{
public:
    JPUISortPC(long session, wxWindow* parent, const String& keyword, int flags);
    JPUISortPC(long session, wxWindow* parent, const String& keyword, const String& label,
               const Strings& names, const Strings& keys, int flags);

    /// Narrows the list to a new page size, or to that of its own first entry.
    void SortWith(const KeyValue& changed, const String& medium) override;
    int GetOptionStartIndex() override { return 2; }
    void GetMMDialogUIKeys(Strings& keys) override { keys = m_dialogKeys; }
    void SetMMDialogUIKeys(const Strings& keys) override { m_dialogKeys = keys; }

private:
    struct PageSize {
        KeyValue setting;
        /// It is no option, so that lengths are compared.
        bool sizeOnly = false;
    };

    void Init();
    void FillList() override;
    void InsertExtraItems();
    PageSize GetPageSizeOfMedium(const String& medium) const;
    PageSize GetPageSizeOfSetting(String value, const String& medium) const;
    bool IsOption(const KeyValue& setting) const;
    bool IsAllowed(const String& key);
    void SortAndResetUIControl(const PageSize& size);
    void OnChoice(wxCommandEvent& event);

    bool m_bSizeFilter = false;
    Strings m_dialogKeys;
};
