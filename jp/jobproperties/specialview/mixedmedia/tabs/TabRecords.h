// The tabs that the tab dialog edits or is about to insert: their places, texts and looks, and which position
// in a set of tabs each one has. No window is involved.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZTabText.h"

#include <vector>

class TabRecords
{
public:
    struct Record : QZ_TAB_TEXT {
        /// The index of the entry that is edited; -1 for a new tab.
        int entry = -1;
        /// The place and the properties with which it came; none for a new tab.
        String formerPage;
        bool formerBefore = false;
        KeyValues formerSettings;

        /// With its insert mark.
        String GetRange() const { return QZMMSetting::ConvertInsertRange(m_page, m_before, 1); }
        bool HasMoved() const { return entry < 0 || m_page != formerPage || m_before != formerBefore; }
    };

    int GetCount() const { return static_cast<int>(m_records.size()); }
    Record& Get(int index) { return m_records[index]; }
    const Record& Get(int index) const { return m_records[index]; }

    /// Takes up an entry that is edited.
    void Edit(int entry, const QZMMSetting& setting);
    /// New tabs before the pages that follow the number of tabs which there are; `existing` are those of the
    /// job.
    void Insert(int count, int existing, const KeyValues& settings);

    int GetTabsInSet() const { return m_tabsInSet; }
    /// Less than one tab stands for the usual five.
    void SetTabsInSet(int tabs) { m_tabsInSet = tabs < 1 ? kUsualSet : tabs; }
    /// Counts the tabs by their pages, among those of the job.
    void UpdatePositions(const MMEntries& entries);
    /// Counts them in the order of the list, as a host wants it.
    void UpdatePositions();

    // The look of the texts.
    /// One look for all: that of the first tab, from now on.
    void SetSameAttributes(bool same);
    bool HaveSameAttributes() const;
    /// Only the first tab has a look of its own while all have the same.
    bool HasOwnAttributes(int index) const { return index == 0 || !m_same; }
    void SetAttributes(int index, const VYX_TEXT_ATTRIBUTES& attributes);
    void SetAllAttributes(const VYX_TEXT_ATTRIBUTES& attributes);
    /// Those of the first tab, or what a new one starts from.
    VYX_TEXT_ATTRIBUTES GetFirstAttributes() const;

    /// The properties of the tab's entry; of an entry that exists only what has changed.
    KeyValues GetChangedSettings(int index) const;
    /// The first tab whose page is no number from 1 on, nor the place that it came with; -1 when all are
    /// good.
    int FindBadPage() const;

private:
    static constexpr int kUsualSet = 5;

    int GetPosition(int number) const { return (number - 1) % m_tabsInSet + 1; }
    KeyValues GetSettings(int index) const;

    std::vector<Record> m_records;
    int m_tabsInSet = kUsualSet;
    bool m_same = false;
};
