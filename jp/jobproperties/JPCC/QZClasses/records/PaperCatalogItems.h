// What both kinds of paper catalog share: the loaded items, their options in "*QZPCMID", what their settings
// put on paper, and the constraints between items and other settings.
#pragma once

#include "QZPaperCatalogBase.h"

#include <map>
#include <optional>
#include <set>

class QZControlInfo;

/// One medium in one size.
struct PaperCatalogData {
    String strPCMId;
    String strName;
    /// By column key.
    KeyValues vColumns;
    KeyValues vPPDValues;
    /// The same with a single page size; empty where that changes nothing.
    KeyValues vConverted;
    bool bInTray = false;
    /// Of a page size that the printer description measures; 0 by 0 for any other.
    VYXRANGE knownSize;

    const KeyValues& GetConverted() const { return vConverted.empty() ? vPPDValues : vConverted; }
};

/// One item. A family has its own columns and settings, its id in place of a media id, and its sizes.
struct PaperCatalogRow : PaperCatalogData {
    std::vector<PaperCatalogData> vSizes;
    int nTrayBitmapId = -1;
};

class PaperCatalogItems : public QZPaperCatalogBase
{
public:
    explicit PaperCatalogItems(QZControlInfo* model) : m_model(model) {}

    void SetHeaders(const KeyValues& headers) override { m_headers = headers; }
    const KeyValues& GetHeaders() const override { return m_headers; }
    int SetOptions() override;
    void ResetPresentation() override;

    QZControl* FindQZControlFromKeyword(const String& keyword) const override;
    int GetNumberItems() const override { return static_cast<int>(m_items.size()); }
    String GetItemKey(int item) const override;
    int GetItemIndex(const String& id) const override;
    String GetName(const String& id) const override;
    int GetItems(KeyValues& items) const override;
    int GetItemColor(const String& id, String& color) const override;
    int GetItemValue(const String& id, const String& column, String& value) const override;
    bool GetItemMediaSetCount(const wxString& id, int& count) const override;

    int GetItemPPDValue(const String& id, const String& keyword, String& value) const override;
    int GetItemPageSize(const String& id, String& size, bool* custom, const String& medium) const override;
    bool IsLongEdgeFeed(int item, const String& medium) const override;
    int GetMediaKeysRelatedToPC(KeyValues& settings) const override;
    bool IsMediaKey(const String& keyword, const String& id) const override;

    // Custom sizes.
    bool IsCustomPageSize(int item) const;
    /// Turns the size the way the medium is fed and moves it by up to 3 points into the printer's ranges.
    /// When that does not help, the size comes back turned once more, and the result is false.
    bool GetValidCustomPageSize(int item, VYXRANGE& size, const String& medium) const;
    /// The same for the custom size in a list of settings; false when there is none.
    bool ConvertCustomPageSize(int item, KeyValues& settings, const String& medium) const;

    int SetConstraints() override;
    int SetConstraints(ContinueCallback goOn, void* user) override;
    using QZPaperCatalogBase::IsItemConstrained;
    bool IsItemConstrained(int option) const override;
    bool IsItemPPDValuesConstrained(int item) const;
    void SetLoadedMedia(const std::map<String, String>& trays) override;
    void DisablePaperConstraints(bool disable) override;
    void SetFamiliesInUse(const std::map<int, Strings>& idsOfJobs) override;
    void TurnTo(int job) override;
    void SetDynamicConstraint(bool dynamic) override { m_dynamicConstraint = dynamic; }
    /// Appends what excludes the settings of the item, and what excludes its page size.
    void GetItemConstraintInfo(int item, KeyValues& bySettings, KeyValues& byPageSize) const;
    /// Appends what excludes the settings; media settings never do.
    void GetItemConstrainedControls(const KeyValues& settings, KeyValues& out) const;

    bool IsSorted() const override { return m_sorted; }

    bool IsItemInTray(const String& id) const override;
    Strings GetItemsWithTray() const override { return m_itemsWithTray; }
    void UpdateTrayBitmapId(const KeyValues& ids) override;
    int GetPCTrayBitmapId(const String& id) const override;

protected:
    /// The keywords get their "*".
    static PaperCatalogData ReadRecord(const String& id, const CPCFamilyData& record);
    /// There may be hundreds of page sizes, and those of the description never change. Ends each loading.
    void MeasureKnownSizes();
    /// False, and the tray as it was, for a medium in no tray.
    static bool ReadTrayNumber(const PaperCatalogData& entry, int& tray);

    bool IsItem(int item) const { return item >= 0 && item < GetNumberItems(); }
    /// Null for an unknown id.
    const PaperCatalogRow* FindItem(const String& id) const;
    /// The item itself, or with a media id its entry; null when there is none.
    virtual const PaperCatalogData* FindSubject(int item, const String& medium) const;
    /// The pair that holds the size of a custom page size; null when there is none.
    const KeyValue* FindCustomSize(const KeyValues& settings) const;
    /// 0 by 0, and false, for a named page size that the model cannot measure.
    bool MeasurePageSize(int item, const PaperCatalogData& subject, const String& medium, VYXRANGE& size,
                         bool& custom) const;
    /// One row of the catalog's table.
    Strings GetTableRow(int item, const PaperCatalogData& entry, const String& medium) const;
    /// The options of "*QZPCMID" become "-1" and these items, each where it stands first.
    void SetOptionOrder(const std::vector<int>& items);

    bool IsConstrained(const KeyValue& setting) const;
    /// The same, the page size under the keyword that the model has for it.
    bool IsConstrainedInModel(const KeyValue& setting) const;

    QZControlInfo* m_model;
    /// In ascending order of id.
    std::vector<PaperCatalogRow> m_items;

private:
    /// The model of a print driver has another keyword for it.
    KeyValue GetPageSizeForModel(const KeyValue& pageSize) const;
    /// Within the printer's limits where that is possible.
    VYXRANGE ReadCustomSize(int item, const KeyValue& customSize, const String& medium) const;
    int AddConstraints(ContinueCallback goOn, void* user, bool blockImpossibleSizes);
    /// Also notes what excludes nothing but the page size.
    KeyValues CollectExcludingSettings(int item);
    bool HasImpossibleSize(int item) const;
    void FindItemsWithTray();
    /// Switches what excludes the page size of the item, or with -1 of each; an item is that of its first
    /// size.
    void UpdateSizeConstraints(int item) const;

    KeyValues m_headers;
    /// Settings that exclude items by nothing but their page size.
    std::map<std::pair<String, String>, std::vector<int>> m_excludingSizeAlone;
    std::map<int, Strings> m_familiesOfJobs;
    /// The items of those that count at present.
    std::set<int> m_inUse;
    bool m_sizesExclude = true;
    Strings m_itemsWithTray;
    /// Nothing while the items say what the server had loaded when they were read.
    std::optional<std::map<String, String>> m_loadedMedia;
    bool m_sorted = false;
    bool m_dynamicConstraint = false;
};
