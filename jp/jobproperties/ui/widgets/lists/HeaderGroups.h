// The content of a grouped list: groups that expand to rows, and for each group a table of settings that the
// owner shows beside the rows. No window is involved.
//
// A "row" counts what is visible: a group's header, then, while it is expanded, its sub-headers. A "position"
// counts as if every group were expanded. Indices outside the content read as empty and change nothing.
#pragma once

#include "jp/core/String.h"

#include <vector>

#include <wx/dynarray.h>

/// One group.
struct CNHeader {
    CNHeader(const KeyValue& group, bool expanded) : m_kvGroup(group), m_bExpanded(expanded) {}

    /// Removes the sub-headers with all that belongs to them.
    void Clear();
    int GetRowCount() const { return 1 + (m_bExpanded ? static_cast<int>(m_vSubHeaders.size()) : 0); }

    /// Key and label.
    KeyValue m_kvGroup;
    KeyValues m_vSubHeaders;
    /// By sub-header: selected, or marked in a list without selection.
    std::vector<bool> m_vRowFlags;
    /// By sub-header, for the owner.
    std::vector<int> m_vArrowTypes;
    // By column, then by sub-header.
    std::vector<Strings> m_vSettings;
    std::vector<std::vector<bool>> m_vSettingFlags;
    std::vector<std::vector<bool>> m_vAllowEdit;
    bool m_bExpanded;
};

class HeaderGroups
{
public:
    virtual ~HeaderGroups() = default;

    // Building.
    int AddGroup(const KeyValue& group, bool expanded);
    bool AddSubHeader(int group, const String& key, const String& label, bool selected);
    /// Replaces the group's sub-headers.
    void AddGroupSubHeaders(int group, const KeyValues& rows, const std::vector<bool>& flags,
                            const std::vector<int>& arrowTypes);
    /// Appends to the group with that label, which is made if need be. An empty label adds no row.
    void AddString(const String& groupLabel, const String& label, const String& key);
    void Clear();
    /// Removes the sub-headers at these positions; headers stay.
    void Delete(const wxArrayInt& positions);

    // Lookups; -1 stands for none.
    const std::vector<CNHeader>& GetGroups() const { return m_vHeaders; }
    /// The number of rows.
    int GetCount() const;
    /// `subRow` stays as it is for a header; past the end, `group` is the number of groups.
    void GetGroupHeaderIndices(int row, int& group, int& subRow) const;
    int FindGroup(const String& label) const;
    /// The row of the group's header.
    int FindGroupEntry(int group) const;
    /// The group to which the row belongs.
    int FindGroupIndex(int row) const;
    int FindGroupControlEntry(const String& label, int group) const;
    /// A sub-header without a key answers to its label.
    int FindGroupControlEntryKey(const String& key, int group) const;
    /// The row of the first visible sub-header with this label, from `group` on, which becomes its group.
    int FindControlEntry(const String& label, int& group) const;
    KeyValue GetKeyValue(int position) const;
    String GetString(int position) const { return GetKeyValue(position).value; }
    /// The row of a position, if that is visible.
    int ConvertFlatIndex(int position) const;
    String GetRowText(int row) const;
    bool IsKeyUsed() const;

    // The table of settings.
    void GetItemSetting(int group, int subRow, int column, String& text, bool& editable) const;
    void SetItemSetting(int group, int subRow, int column, const String& text, bool editable);
    void GetGroupSettings(int group, int column, Strings& texts, std::vector<bool>& flags) const;
    /// True when it replaced the column, false when it appended one.
    bool SetGroupSettings(int group, int column, const Strings& texts, const std::vector<bool>& flags);
    void SetGroupAllowEdit(int group, int column, const std::vector<bool>& flags);
    void UpdateGroupAllowEdit(int group, int column, int subRow, bool allow);
    bool IsAllowedToEdit(int row, int column) const;
    int GetItemArrowType(int row) const;

    // Expansion.
    virtual void ExpandCollapseGroup(int group);
    /// True for headers.
    bool IsItemExpandable(int row) const;
    bool IsItemExpanded(int row) const;

    /// The flag of a sub-header's row.
    bool IsSelected(int row) const;

protected:
    /// A header has the sub-row -1; what is outside has the group -1.
    struct Place {
        int group = -1;
        int subRow = -1;
    };

    Place Locate(int row) const { return Locate(row, false); }
    CNHeader* GetGroup(int group);
    const CNHeader* GetGroup(int group) const;
    /// Rows came or went.
    virtual void OnRowsChanged() {}

    std::vector<CNHeader> m_vHeaders;

private:
    Place Locate(int index, bool allExpanded) const;
};
