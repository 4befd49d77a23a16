/*
 * Turns flat indices into group and sub-header, and keeps each group's parallel lists in step. Row
 * and position queries go through Locate, which walks the groups and takes off the rows each one
 * fills; FindGroupEntry goes the other way and sums the rows before a group. Methods that take a
 * group index fetch it with GetGroup and do nothing, or return an empty answer, on null. Whatever
 * adds, removes, expands or collapses content ends with OnRowsChanged, so that a derived class can
 * follow; changes to settings and edit rights don't call it.
 */
#include "HeaderGroups.h"

#include <algorithm>
#include <functional>
#include <set>

namespace
{
// The sign is tested before the cast, since -1 as size_t would be a huge number. So -1, the
// sub-row of a header, is refused here and callers need no test of their own.
template <typename List>
bool Has(const List& list, int index)
{
    return index >= 0 && static_cast<size_t>(index) < list.size();
}

// The column is tested first, for table[column] may be read only when it exists. Columns may
// differ in length.
template <typename Table>
bool Has(const Table& table, int column, int row)
{
    return Has(table, column) && Has(table[column], row);
}

// A list too short for the index stays as it is. That matters for arrow types and settings, which
// may have fewer entries than the group has sub-headers.
template <typename List>
void EraseAt(List& list, int index)
{
    if (Has(list, index)) list.erase(list.begin() + index);
}

/// True when it replaced the column, false when it appended it.
template <typename Column>
bool PutColumn(std::vector<Column>& table, int index, const Column& column)
{
    // An index past the end is not kept: in a table of two columns, index 5 makes column 2.
    // Columns must therefore be put in the order 0, 1, 2 for later lookups by the same index to
    // find them.
    const bool exists = Has(table, index);
    (exists ? table[index] : table.emplace_back()) = column;
    return exists;
}

template <typename List, typename Test>
int IndexOf(const List& list, Test test)
{
    const auto found = std::find_if(list.begin(), list.end(), test);
    return found == list.end() ? wxNOT_FOUND : found - list.begin();
}

// Entry n of each list belongs to sub-header n, so all are shortened together. If one were left
// out, the sub-headers behind the erased one would take over their neighbour's values. A new list
// by sub-header has to be added here too.
void EraseSubHeader(CNHeader& group, int subRow)
{
    EraseAt(group.m_vSubHeaders, subRow);
    EraseAt(group.m_vRowFlags, subRow);
    EraseAt(group.m_vArrowTypes, subRow);
    for (Strings& column : group.m_vSettings)
        EraseAt(column, subRow);
    for (auto* table : {&group.m_vSettingFlags, &group.m_vAllowEdit})
        for (std::vector<bool>& column : *table)
            EraseAt(column, subRow);
}
}  // namespace

// The new header copies the label and the expansion before the assignment replaces them; every
// other member starts empty.
void CNHeader::Clear()
{
    *this = CNHeader(m_kvGroup, m_bExpanded);
}

CNHeader* HeaderGroups::GetGroup(int group)
{
    return Has(m_vHeaders, group) ? &m_vHeaders[group] : nullptr;
}

const CNHeader* HeaderGroups::GetGroup(int group) const
{
    return Has(m_vHeaders, group) ? &m_vHeaders[group] : nullptr;
}

// With group A expanded over two sub-headers and B collapsed over three, row 3 passes A's three
// rows and leaves 0, B's header: {1, -1}. Position 5 leaves 2 after A and falls within B's four:
// {1, 1}. Row 4 passes both groups and gives {-1, -1}, as a negative index does at once. A sub-row
// of 0 or more thus implies a valid group.
HeaderGroups::Place HeaderGroups::Locate(int index, bool allExpanded) const
{
    for (int group = 0; index >= 0 && Has(m_vHeaders, group); ++group) {
        const CNHeader& header = m_vHeaders[group];
        const int rows =
            allExpanded ? 1 + static_cast<int>(header.m_vSubHeaders.size()) : header.GetRowCount();
        if (index < rows) return {group, index - 1};
        index -= rows;
    }
    return {};
}

int HeaderGroups::AddGroup(const KeyValue& group, bool expanded)
{
    m_vHeaders.emplace_back(group, expanded);
    OnRowsChanged();
    return m_vHeaders.size() - 1;
}

// The flag is pushed with the sub-header because IsSelected reads it unchecked. Arrow types and
// settings get no entry; their readers check the bounds.
bool HeaderGroups::AddSubHeader(int group, const String& key, const String& label, bool selected)
{
    CNHeader* header = GetGroup(group);
    if (!header) return false;
    header->m_vSubHeaders.emplace_back(key, label);
    header->m_vRowFlags.push_back(selected);
    OnRowsChanged();
    return true;
}

void HeaderGroups::AddGroupSubHeaders(int group, const KeyValues& rows, const std::vector<bool>& flags,
                                      const std::vector<int>& arrowTypes)
{
    CNHeader* header = GetGroup(group);
    if (!header) return;
    header->m_vSubHeaders = rows;
    header->m_vRowFlags = flags;
    // Missing flags become false and surplus ones are cut: three rows with one flag get two more,
    // both false. The flags must be as many as the rows.
    header->m_vRowFlags.resize(rows.size());
    header->m_vArrowTypes = arrowTypes;
    OnRowsChanged();
}

void HeaderGroups::AddString(const String& groupLabel, const String& label, const String& key)
{
    int group = FindGroup(groupLabel);
    // The group is made even when the label is empty, so a call with only a group label adds a
    // bare header.
    if (group == wxNOT_FOUND) group = AddGroup(KeyValue(String(), groupLabel), true);
    if (!label.empty()) AddSubHeader(group, key, label, false);
}

void HeaderGroups::Clear()
{
    m_vHeaders.clear();
    OnRowsChanged();
}

void HeaderGroups::Delete(const wxArrayInt& positions)
{
    // Erasing from the back keeps the smaller positions valid. For a, b, c at 1 to 3, deleting 1
    // and 2 takes b, then a; in rising order, c would have moved to 2 and gone in place of b. The
    // set also drops duplicates, which would otherwise erase the following sub-header.
    const std::set<int, std::greater<>> lastFirst(positions.begin(), positions.end());
    for (const int position : lastFirst)
        if (const Place place = Locate(position, true); place.subRow >= 0)
            EraseSubHeader(m_vHeaders[place.group], place.subRow);
    OnRowsChanged();
}

int HeaderGroups::GetCount() const
{
    return FindGroupEntry(m_vHeaders.size());
}

void HeaderGroups::GetGroupHeaderIndices(int row, int& group, int& subRow) const
{
    const Place place = Locate(row);
    group = place.group >= 0 ? place.group : static_cast<int>(m_vHeaders.size());
    if (place.subRow >= 0) subRow = place.subRow;
}

int HeaderGroups::FindGroup(const String& label) const
{
    return IndexOf(m_vHeaders, [&](const CNHeader& header) { return header.m_kvGroup.value == label; });
}

// A group past the end gives the sum of all rows, on which GetCount relies; a negative one gives
// 0.
int HeaderGroups::FindGroupEntry(int group) const
{
    int row = 0;
    for (int before = 0; before < group && Has(m_vHeaders, before); ++before)
        row += m_vHeaders[before].GetRowCount();
    return row;
}

int HeaderGroups::FindGroupIndex(int row) const
{
    return Locate(row).group;
}

// Gives an index within the group, not a row, and finds sub-headers of collapsed groups too.
int HeaderGroups::FindGroupControlEntry(const String& label, int group) const
{
    if (!GetGroup(group)) return wxNOT_FOUND;
    return IndexOf(m_vHeaders[group].m_vSubHeaders, [&](const KeyValue& row) { return row.value == label; });
}

int HeaderGroups::FindGroupControlEntryKey(const String& key, int group) const
{
    if (!GetGroup(group)) return wxNOT_FOUND;
    return IndexOf(m_vHeaders[group].m_vSubHeaders,
                   [&](const KeyValue& row) { return (row.key.empty() ? row.value : row.key) == key; });
}

int HeaderGroups::FindControlEntry(const String& label, int& group) const
{
    // A start of -1 searches from the first group. Collapsed groups are passed over because their
    // sub-headers have no row, and `group` is written only on success.
    for (int candidate = std::max(0, group); Has(m_vHeaders, candidate); ++candidate) {
        const int subRow = FindGroupControlEntry(label, candidate);
        if (subRow == wxNOT_FOUND || !m_vHeaders[candidate].m_bExpanded) continue;
        group = candidate;
        return FindGroupEntry(group) + 1 + subRow;
    }
    return wxNOT_FOUND;
}

KeyValue HeaderGroups::GetKeyValue(int position) const
{
    const Place place = Locate(position, true);
    const CNHeader* header = GetGroup(place.group);
    if (!header) return {};
    return place.subRow < 0 ? header->m_kvGroup : header->m_vSubHeaders[place.subRow];
}

// A header's sub-row of -1 cancels the 1 added for the header line. With A collapsed over two
// sub-headers and B expanded, position 4 is B's first sub-header and becomes row 1 + 1 + 0 = 2,
// while position 1 is hidden in A and gives wxNOT_FOUND.
int HeaderGroups::ConvertFlatIndex(int position) const
{
    const Place place = Locate(position, true);
    const CNHeader* header = GetGroup(place.group);
    if (!header || (place.subRow >= 0 && !header->m_bExpanded)) return wxNOT_FOUND;
    return FindGroupEntry(place.group) + 1 + place.subRow;
}

String HeaderGroups::GetRowText(int row) const
{
    const Place place = Locate(row);
    const CNHeader* header = GetGroup(place.group);
    if (!header) return {};
    return (place.subRow < 0 ? header->m_kvGroup : header->m_vSubHeaders[place.subRow]).value;
}

// Only the first sub-header of the first group is asked; it stands for the whole list.
bool HeaderGroups::IsKeyUsed() const
{
    return GetGroup(0) && !m_vHeaders[0].m_vSubHeaders.empty() && !m_vHeaders[0].m_vSubHeaders[0].key.empty();
}

// Where there is no such cell, `text` and `editable` keep what the caller put in them. Each is
// tested by itself, as the flags may be fewer than the texts.
void HeaderGroups::GetItemSetting(int group, int subRow, int column, String& text, bool& editable) const
{
    const CNHeader* header = GetGroup(group);
    if (header && Has(header->m_vSettings, column, subRow)) text = header->m_vSettings[column][subRow];
    if (header && Has(header->m_vSettingFlags, column, subRow))
        editable = header->m_vSettingFlags[column][subRow];
}

void HeaderGroups::SetItemSetting(int group, int subRow, int column, const String& text, bool editable)
{
    CNHeader* header = GetGroup(group);
    if (header && Has(header->m_vSettings, column, subRow)) header->m_vSettings[column][subRow] = text;
    if (header && Has(header->m_vSettingFlags, column, subRow))
        header->m_vSettingFlags[column][subRow] = editable;
}

void HeaderGroups::GetGroupSettings(int group, int column, Strings& texts, std::vector<bool>& flags) const
{
    const CNHeader* header = GetGroup(group);
    // One test serves both tables because SetGroupSettings puts texts and flags at the same
    // column.
    const bool exists = header && Has(header->m_vSettings, column);
    texts = exists ? header->m_vSettings[column] : Strings();
    flags = exists ? header->m_vSettingFlags[column] : std::vector<bool>();
}

bool HeaderGroups::SetGroupSettings(int group, int column, const Strings& texts,
                                    const std::vector<bool>& flags)
{
    CNHeader* header = GetGroup(group);
    // False here means that nothing was stored, unlike the false for an appended column.
    if (!header) return false;
    PutColumn(header->m_vSettingFlags, column, flags);
    return PutColumn(header->m_vSettings, column, texts);
}

void HeaderGroups::SetGroupAllowEdit(int group, int column, const std::vector<bool>& flags)
{
    if (CNHeader* header = GetGroup(group)) PutColumn(header->m_vAllowEdit, column, flags);
}

void HeaderGroups::UpdateGroupAllowEdit(int group, int column, int subRow, bool allow)
{
    CNHeader* header = GetGroup(group);
    if (header && Has(header->m_vAllowEdit, column, subRow)) header->m_vAllowEdit[column][subRow] = allow;
}

// Headers, with sub-row -1, and cells without an entry count as not editable.
bool HeaderGroups::IsAllowedToEdit(int row, int column) const
{
    const auto [group, subRow] = Locate(row);
    const CNHeader* header = GetGroup(group);
    return header && Has(header->m_vAllowEdit, column, subRow) && header->m_vAllowEdit[column][subRow];
}

int HeaderGroups::GetItemArrowType(int row) const
{
    const auto [group, subRow] = Locate(row);
    const CNHeader* header = GetGroup(group);
    return header && Has(header->m_vArrowTypes, subRow) ? header->m_vArrowTypes[subRow] : 0;
}

// The sub-headers and their flags stay while hidden, so positions keep their meaning and only the
// rows behind the header move.
void HeaderGroups::ExpandCollapseGroup(int group)
{
    CNHeader* header = GetGroup(group);
    if (!header) return;
    header->m_bExpanded = !header->m_bExpanded;
    OnRowsChanged();
}

bool HeaderGroups::IsItemExpandable(int row) const
{
    const Place place = Locate(row);
    return place.group >= 0 && place.subRow < 0;
}

bool HeaderGroups::IsItemExpanded(int row) const
{
    // The first test also ensures a valid group for the index that follows it.
    return IsItemExpandable(row) && m_vHeaders[FindGroupIndex(row)].m_bExpanded;
}

bool HeaderGroups::IsSelected(int row) const
{
    const auto [group, subRow] = Locate(row);
    return subRow >= 0 && m_vHeaders[group].m_vRowFlags[subRow];
}
