// The server's paper catalog as the feature model sees it: named media, each with the settings that select
// it.
//
// The control "*QZPCMID" shows the catalog: its first option is "-1" (no catalog medium), then one option for
// each item. An item is a medium, or in a catalog with families the whole family of a medium in several
// sizes. Item keys are media ids or family ids, item indexes count from 0; the option index of an item is one
// higher.
//
// Column values belong to the table that the window shows; settings carry their "*", and a custom size is a
// page-size pair followed by ("*CustomPageSize", "612.00 792.00"). Unknown items answer 0x80000000, -1, false
// or an empty text and leave outputs as they were. The base answers for a catalog that lacks an operation.
#pragma once

#include "jp/core/CPCData.h"
#include "jp/core/Results.h"
#include "jp/core/VyxRange.h"

#include <map>
#include <vector>

class QZControl;

class QZPaperCatalogBase
{
public:
    /// Asked before each item of a long run; false ends it.
    using ContinueCallback = bool (*)(void*);

    virtual ~QZPaperCatalogBase() = default;

    // Loading, in this order: headers, data, options, constraints.
    /// (column key, title) in display order.
    virtual void SetHeaders(const KeyValues& /*headers*/) {}
    virtual const KeyValues& GetHeaders() const;
    /// Keywords get their "*". Entries that the printer cannot take are left out.
    virtual void SetData(const std::map<String, const CPCData*>& /*data*/) {}
    /// The server's switch for optional paper sizes; neither kind of catalog depends on it.
    virtual void SetPaperSizeEnabled(bool /*enabled*/) {}
    /// Rebuilds the options of "*QZPCMID"; the result is of no use.
    virtual int SetOptions() { return kOk; }
    /// Ties each item to the settings that exclude it. An item with an impossible custom size blocks itself.
    virtual int SetConstraints() { return kOk; }
    /// The same with a way to stop, and without blocking impossible sizes.
    virtual int SetConstraints(ContinueCallback /*goOn*/, void* /*user*/) { return kOk; }
    /// In place of loading the same data again: the items are unsorted and have no tray pictures.
    virtual void ResetPresentation() {}

    // Items.
    virtual QZControl* FindQZControlFromKeyword(const String& /*keyword*/) const { return nullptr; }
    String GetMediaKey() const;
    virtual int GetNumberItems() const { return -1; }
    virtual String GetItemKey(int /*item*/) const { return {}; }
    virtual int GetItemIndex(const String& /*item*/) const { return -1; }
    virtual String GetName(const String& /*item*/) const { return {}; }
    /// The options of "*QZPCMID".
    virtual int GetItems(KeyValues& /*items*/) const { return kOk; }
    virtual int GetItemColor(const String& /*item*/, String& /*color*/) const { return kOk; }
    virtual int GetItemValue(const String& /*item*/, const String& /*column*/, String& /*value*/) const
    {
        return kOk;
    }
    virtual bool GetItemMediaSetCount(const wxString& /*item*/, int& /*count*/) const { return false; }
    /// One row an entry, one cell a header.
    virtual int GetPaperCatalogDataRows(std::vector<Strings>& /*rows*/) const { return kOk; }

    // What choosing an item sets.
    virtual int GetItemPPDvalues(const String& /*item*/, KeyValues& /*values*/) const { return kOk; }
    virtual int GetItemPPDValue(const String& /*item*/, const String& /*keyword*/, String& /*value*/) const
    {
        return kOk;
    }
    /// "595.28 841.89"; `custom` may be null. `medium` narrows a family to one entry.
    virtual int GetItemPageSize(const String& /*item*/, String& /*size*/, bool* /*custom*/,
                                const String& /*medium*/) const
    {
        return kOk;
    }
    virtual bool IsLongEdgeFeed(int /*item*/, const String& /*medium*/) const { return false; }
    virtual int GetMediaKeysRelatedToPC(KeyValues& /*settings*/) const { return kOk; }
    /// Choosing the item sets the keyword; for an empty item: choosing any may.
    virtual bool IsMediaKey(const String& /*keyword*/, const String& /*item*/) const { return false; }
    virtual int GetPPDValuesForPCMId(const String& /*medium*/, KeyValues& /*values*/, bool /*convert*/) const
    {
        return kOk;
    }

    // Constraints.
    virtual bool IsItemConstrained(int /*option*/) const { return false; }
    virtual bool IsItemConstrained(const String& /*medium*/) const { return false; }
    virtual bool IsItemsConstrainedWithTab(int /*item*/) const { return false; }
    /// What lies in the trays by now: their numbers, by medium.
    virtual void SetLoadedMedia(const std::map<String, String>& /*trays*/) {}
    /// Switches what the page sizes of the items exclude off (true) or back on.
    virtual void DisablePaperConstraints(bool /*disable*/) {}
    /// Those that each job has, or gets in another than their first size: what stands against that size does
    /// not count for the job.
    virtual void SetFamiliesInUse(const std::map<int, Strings>& /*idsOfJobs*/) {}
    /// Items are judged for this job; with kSelectedJobs, a family that any job has in use is so for all.
    virtual void TurnTo(int /*job*/) {}
    /// Items are judged by their settings at the time of asking.
    virtual void SetDynamicConstraint(bool /*dynamic*/) {}

    // The order that the user sorted the rows of the table into.
    virtual bool IsSorted() const { return false; }
    virtual void UpdateSortItems(const std::vector<int>& /*rows*/) {}

    // Trays.
    virtual bool IsItemInTray(const String& /*item*/) const { return false; }
    virtual bool IsFamilyItemInTray(const String& /*medium*/) const { return false; }
    /// The keys of the items that name a tray.
    virtual Strings GetItemsWithTray() const { return {}; }
    /// (item key, picture id).
    virtual void UpdateTrayBitmapId(const KeyValues& /*ids*/) {}
    virtual void GetPCTrayNo(const String& /*item*/, int& /*tray*/) const {}
    virtual int GetPCTrayBitmapId(const String& /*item*/) const { return -1; }

    // Families: one medium in several sizes, each an entry with a media id and a size name.
    /// By row of the table.
    virtual String GetFamilyItemKey(int /*row*/) const { return {}; }
    /// The item index for a family id, the row for a media id.
    virtual int GetFamilyItemIndex(const String& /*id*/) const { return -1; }
    virtual void GetPCFMIdFromPCMId(const String& /*medium*/, String& /*family*/) const {}
    /// (media id, size) of each entry whose size is known.
    virtual int GetItemsPageSize(const String& /*family*/, KeyValues& /*sizes*/) const { return kOk; }
    /// Appends the names of the family's sizes, those with that page size where it is set.
    virtual void GetSizeNameOptionsForSelectedPCFamily(const String& /*family*/, Strings& /*names*/,
                                                       String& /*selected*/, const String& /*pageSize*/) const
    {
    }
    virtual void GetSizeNameFromPCMId(const String& /*family*/, const String& /*medium*/,
                                      String& /*sizeName*/) const
    {
    }
    virtual void GetPCMidFromSizeName(const String& /*family*/, const String& /*sizeName*/,
                                      String& /*medium*/) const
    {
    }
    virtual int GetPPDValuesForSizeName(const String& /*family*/, const String& /*sizeName*/,
                                        KeyValues& /*values*/) const
    {
        return kFailed;
    }
    /// Appends the size-name pair of every entry that has one.
    virtual void GetAllSizeNameOptions(KeyValues& /*names*/) const {}
    /// An entry of the family (`medium` where it is set) has the setting; with `checkRange` its size must lie
    /// in the ranges. With `custom` the value is a size that the entry must have.
    virtual bool HasSetting(const String& /*family*/, const KeyValue& /*setting*/, bool /*custom*/,
                            const VYXRANGE& /*width*/, const VYXRANGE& /*height*/, bool /*checkRange*/,
                            const String& /*medium*/) const
    {
        return false;
    }
    /// Appends the size names whose entries have the setting.
    virtual void GetSizeNameOptionsWithSetting(const String& /*family*/, const KeyValue& /*setting*/,
                                               bool /*custom*/, const VYXRANGE& /*width*/,
                                               const VYXRANGE& /*height*/, bool /*checkRange*/,
                                               Strings& /*names*/) const
    {
    }

    // Kept for the caller by a catalog with families.
    virtual void UpdateNumPCMId(int /*count*/) {}
    virtual int GetNumPCMId() const { return -1; }
    virtual void SetPPDKeys(const Strings& /*keywords*/) {}
    virtual void GetPPDKeys(Strings& /*keywords*/) const {}
    /// Group id to the media ids of the group.
    virtual void SetMapGMIDToPCMID(const std::map<String, Strings>& /*groups*/) {}
    virtual void GetMapGMIDToPCMID(std::map<String, Strings>& /*groups*/) const {}
    virtual String FindFMIDForPCMID(const String& /*medium*/) const { return {}; }
    /// The settings of every entry, by family.
    virtual void GetCurrentPCFamilyData(std::map<String, KeyValues>& /*settings*/) const {}
};
