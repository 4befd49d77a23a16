// The dialog in which the user picks one medium of the paper catalog. It changes no setting. Its place, its
// columns and their order are kept for the next time, however it ends.
#pragma once

#include "jp/jobproperties/ui/controls/media/CatalogTable.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class JPPCListCtrl;

class JPDlgPaperCatalog : public JPDlgContainer
{
public:
    /// The catalog is borrowed. `selection` is the key of a medium; one that is not offered selects nothing.
    JPDlgPaperCatalog(long session, wxWindow* parent, const JPPaperCatalog& catalog, const String& selection);
    ~JPDlgPaperCatalog() override;

    /// After OK.
    const String& GetSelectionKey() const { return m_strSelectionKey; }

    bool OnDialogClose(int code) override;

private:
    wxSize GetOpeningSize() const;
    wxSizer* CreateLegend();
    void UpdateOKButton();
    void ExplainConflict(const String& key);
    void StoreLayout();

    CatalogTable m_table;
    JPPCListCtrl* m_pList;
    String m_strSelectionKey;
};
