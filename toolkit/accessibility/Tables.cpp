/*
 * Fills in ATK's selection and table interfaces from the rows that a client area's Answers
 * describe. Both share GetSelectedRows, IsRowSelected and SelectRow, so a row is selected or not
 * in the same way through either. Every question goes through Answers::ForClient first, and where
 * that gives null the replies are empty, zero or false.
 */
#include "Tables.h"

#include "Elements.h"

#include <algorithm>

namespace accessibility
{
namespace
{
std::vector<int> GetSelectedRows(void* object)
{
    const Answers* answers = Answers::ForClient(object);
    return answers ? answers->GetSelectedRows() : std::vector<int>();
}

template <typename Interface>
gboolean IsRowSelected(Interface* object, int row)
{
    const std::vector<int> rows = GetSelectedRows(object);
    // The binary search relies on GetSelectedRows returning the rows in ascending order.
    return std::binary_search(rows.begin(), rows.end(), row);
}

template <typename Interface>
gboolean SelectRow(Interface* object, int row)
{
    Answers* answers = Answers::ForClient(object);
    // Selecting a row is the same as pressing it. Negative rows are refused before Press sees
    // them.
    return answers && row >= 0 && answers->Press({row});
}

AtkObject* RefSelected(AtkSelection* object, int index)
{
    const std::vector<int> rows = GetSelectedRows(object);
    // The index counts selected rows, not all rows: with rows 2, 5 and 7 selected, index 1 gives
    // row 5.
    return index >= 0 && index < static_cast<int>(rows.size()) ? RefElement(ATK_OBJECT(object), {rows[index]})
                                                               : nullptr;
}

int CopySelectedRows(AtkTable* table, int** selected)
{
    // The caller gets a newly allocated array to release with g_free. With nothing selected, g_new
    // yields null and the count is 0.
    const std::vector<int> rows = GetSelectedRows(table);
    *selected = g_new(int, rows.size());
    std::copy(rows.begin(), rows.end(), *selected);
    return static_cast<int>(rows.size());
}

/// A row that is not divided is its own cell.
AtkObject* RefCell(AtkTable* table, int row, int column)
{
    const Answers* answers = Answers::ForClient(table);
    if (!answers || row < 0 || column < 0 || column >= answers->GetColumnCount()) return nullptr;
    // In an undivided row, every valid column leads to the same element, that of the row.
    return RefElement(ATK_OBJECT(table), {row, answers->GetCellCount(row) > 0 ? column : kWholeRow});
}

AtkObject* GetColumnHeader(AtkTable* table, int column)
{
    // ATK expects a borrowed pointer here, hence GetElement and not RefElement.
    return Answers::ForClient(table) && column >= 0 ? GetElement(ATK_OBJECT(table), {Place::kTitles, column})
                                                    : nullptr;
}

const char* GetColumnDescription(AtkTable* table, int column)
{
    const Answers* answers = Answers::ForClient(table);
    // All columns share one key, so asking for column 1 ends the life of the text lent for column
    // 0.
    return answers ? Lend(table, "vyxjp-column", answers->GetColumnTitle(column)) : nullptr;
}

// Taking the member function as a template argument makes each count a plain function, which is
// what an interface slot can hold.
template <int (Answers::*count)() const>
int Count(AtkTable* table)
{
    const Answers* answers = Answers::ForClient(table);
    return answers ? (answers->*count)() : 0;
}
}  // namespace

void InitSelection(void* data, void*)
{
    AtkSelectionIface& selection = *static_cast<AtkSelectionIface*>(data);
    selection.get_selection_count = [](AtkSelection* object) -> int {
        return GetSelectedRows(object).size();
    };
    // A child index can serve as a row number because the drawn rows come before the real
    // children.
    selection.is_child_selected = IsRowSelected;
    selection.ref_selection = RefSelected;
    selection.add_selection = SelectRow;
}

void InitTable(void* data, void*)
{
    AtkTableIface& table = *static_cast<AtkTableIface*>(data);
    table.get_n_rows = Count<&Answers::GetRowCount>;
    table.get_n_columns = Count<&Answers::GetColumnCount>;
    table.ref_at = RefCell;
    table.get_row_extent_at = table.get_column_extent_at = [](AtkTable*, int, int) { return 1; };
    table.get_column_header = GetColumnHeader;
    table.get_column_description = GetColumnDescription;
    table.get_selected_rows = CopySelectedRows;
    table.is_row_selected = IsRowSelected;
    // Selection goes by whole rows, so the column makes no difference.
    table.is_selected = [](AtkTable* object, int row, int) { return IsRowSelected(object, row); };
    table.add_row_selection = SelectRow;
}
}  // namespace accessibility
