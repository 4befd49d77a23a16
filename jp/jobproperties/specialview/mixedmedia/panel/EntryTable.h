// The entries that the panel lists, as a table of texts. Texts are made when they are asked for, so that a
// thousand entries cost nothing but their places. It needs no window.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"

class MixedMediaEditor;

class EntryTable
{
public:
    /// Which kinds are listed; they combine with "|".
    enum Kinds { Covers = 1, Ranges = 2, Blanks = 4, Tabs = 8, All = 15 };

    explicit EntryTable(const MixedMediaEditor& editor);

    /// The first column describes the entry; each of the others is a property that some kind has.
    const Strings& GetTitles() const { return m_titles; }
    /// The rows stand in the order of the entries.
    void Read(int kinds);
    int GetRowCount() const { return static_cast<int>(m_rows.size()); }
    /// The index of the row's entry in the current data; of all rows, top to bottom.
    int GetEntry(int row) const { return m_rows[row]; }
    const std::vector<int>& GetEntries() const { return m_rows; }
    /// -1 for an entry that is not listed.
    int FindRow(int entry) const;
    String GetText(int row, int column) const;
    /// The entry with what it does not leave to the document: "3-5, Duplex: Off".
    String GetOwnText(int row) const;

private:
    bool IsListed(const QZMMSetting& entry, int kinds, bool imposed) const;
    KeyValues GetProperties(const QZMMSetting& entry) const;

    const MixedMediaEditor& m_editor;
    Strings m_keys;
    Strings m_titles;
    std::vector<int> m_rows;
};
