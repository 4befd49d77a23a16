// The paper catalog of a server without families: every entry is an item of its own.
#pragma once

#include "PaperCatalogItems.h"

class QZPaperCatalogInfo : public PaperCatalogItems
{
public:
    using PaperCatalogItems::PaperCatalogItems;

    void SetData(const std::map<String, const CPCData*>& data) override;
    int GetItemPPDvalues(const String& id, KeyValues& values) const override;
    int GetPPDValuesForPCMId(const String& medium, KeyValues& values, bool convert) const override;
    int GetPaperCatalogDataRows(std::vector<Strings>& rows) const override;
    void UpdateSortItems(const std::vector<int>& rows) override;
    void GetPCTrayNo(const String& id, int& tray) const override;
};
