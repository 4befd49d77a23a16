// The paper catalog of a server with families: one medium in several sizes is one item, and the control
// "*QZSizeName" chooses among the sizes. Jobs on the server name the entry, so ids of both kinds come in.
#pragma once

#include "PaperCatalogItems.h"

#include <utility>

class QZPaperCatalogFamilyInfo : public PaperCatalogItems
{
public:
    using PaperCatalogItems::PaperCatalogItems;

    void SetData(const std::map<String, const CPCData*>& data) override;
    int GetPaperCatalogDataRows(std::vector<Strings>& rows) const override;
    void UpdateSortItems(const std::vector<int>& rows) override;
    void GetPCTrayNo(const String& family, int& tray) const override;
    bool IsFamilyItemInTray(const String& medium) const override;

    String GetFamilyItemKey(int row) const override;
    int GetFamilyItemIndex(const String& id) const override;
    void GetPCFMIdFromPCMId(const String& medium, String& family) const override;

    // Settings and sizes.
    /// Choosing an entry sets what its family sets, with the size name of the entry.
    int GetItemPPDvalues(const String& id, KeyValues& values) const override;
    int GetPPDValuesForPCMId(const String& medium, KeyValues& values, bool convert) const override;
    int GetMediaKeysRelatedToPC(KeyValues& settings) const override;
    bool IsMediaKey(const String& keyword, const String& id) const override;
    int GetItemsPageSize(const String& family, KeyValues& sizes) const override;
    /// For a model without a user page size, "*PageSize" takes the user's or the print size.
    void ConvertPPDValues(KeyValues& settings) const;
    /// Equal, or equal in whole hundredths of an inch or of a millimeter.
    static bool SameCustomSize(const QZControlInfo& model, const wxString& first, const wxString& second);

    // Size names.
    void GetSizeNameOptionsForSelectedPCFamily(const String& family, Strings& names, String& selected,
                                               const String& pageSize) const override;
    void GetAllSizeNameOptions(KeyValues& names) const override;
    void GetSizeNameFromPCMId(const String& family, const String& medium, String& sizeName) const override;
    void GetPCMidFromSizeName(const String& family, const String& sizeName, String& medium) const override;
    int GetPPDValuesForSizeName(const String& family, const String& sizeName,
                                KeyValues& values) const override;
    bool HasSetting(const String& family, const KeyValue& setting, bool custom, const VYXRANGE& width,
                    const VYXRANGE& height, bool checkRange, const String& medium) const override;
    bool HasCustomPageSizeSetting(const String& family, const String& customSize, const String& medium) const;
    void GetSizeNameOptionsWithSetting(const String& family, const KeyValue& setting, bool custom,
                                       const VYXRANGE& width, const VYXRANGE& height, bool checkRange,
                                       Strings& names) const override;
    bool SizeNameHasSetting(const String& family, const String& medium, const String& sizeName,
                            const KeyValue& setting, const VYXRANGE& width, const VYXRANGE& height,
                            bool checkRange) const;
    bool SizeNameHasCustomPageSizeSetting(const String& family, const String& medium, const String& sizeName,
                                          const String& customSize) const;

    // Constraints.
    using PaperCatalogItems::IsItemConstrained;
    bool IsItemConstrained(const String& medium) const override;
    /// No size of the family can be used.
    bool IsItemsConstrainedWithTab(int family) const override;

    void UpdateNumPCMId(int count) override { m_mediaCount = count; }
    int GetNumPCMId() const override { return m_mediaCount; }
    void SetPPDKeys(const Strings& keywords) override { m_ppdKeys = keywords; }
    void GetPPDKeys(Strings& keywords) const override { keywords = m_ppdKeys; }
    void SetMapGMIDToPCMID(const std::map<String, Strings>& groups) override { m_groups = groups; }
    void GetMapGMIDToPCMID(std::map<String, Strings>& groups) const override { groups = m_groups; }
    String FindFMIDForPCMID(const String& medium) const override;
    void GetCurrentPCFamilyData(std::map<String, KeyValues>& settings) const override;

protected:
    const PaperCatalogData* FindSubject(int family, const String& medium) const override;

private:
    /// An entry by its place.
    struct Row {
        int family;
        int entry;
    };

    /// False for an entry, or a family, that the printer cannot take.
    bool PrepareEntry(PaperCatalogData& entry) const;
    const PaperCatalogData& GetEntry(const Row& row) const { return m_items[row.family].vSizes[row.entry]; }
    /// The rows with that media id, in order.
    std::pair<std::vector<int>::const_iterator, std::vector<int>::const_iterator> FindRows(
        const String& medium) const;
    /// Null for an unknown media id.
    const Row* FindRow(const String& medium) const;

    const PaperCatalogData* FindBySizeName(const String& family, const String& sizeName) const;
    /// The size of the entry, as it is fed, is the custom size.
    bool HasSize(int family, const PaperCatalogData& entry, const VYXRANGE& customSize) const;
    /// The size of the entry, as it is fed, lies in both ranges.
    bool IsInRanges(int family, const PaperCatalogData& entry, const KeyValue& setting, const VYXRANGE& width,
                    const VYXRANGE& height) const;

    /// The rows of the table, and their numbers in order of media id.
    std::vector<Row> m_rows;
    std::vector<int> m_rowsByMedium;

    int m_mediaCount = 0;
    Strings m_ppdKeys;
    std::map<String, Strings> m_groups;
};
