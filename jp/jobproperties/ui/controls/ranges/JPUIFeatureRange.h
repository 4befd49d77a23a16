// To which part of a job a feature applies: all pages, a range of pages or a range of sheets. Whether a range
// counts pages or sheets is not the user's choice; it follows from the layout of the jobs.
#pragma once

#include "JPUIRangeRows.h"
#include "jp/jobproperties/jpmanager/rules/RangeRules.h"

class JPUIFeatureRange : public JPUIRangeRows
{
public:
    void GetKeys(Strings& keys) const override;
    bool HasKey(const String& key) const override;
    /// Empty for the keyword that holds the range itself: the printer names it.
    String GetUIName(const String& key = {}) const override
    {
        return key == m_range.m_valueKey ? String() : m_strName;
    }
    /// Outside the simple UI, by what each selected job holds.
    bool IsCurrentSettingValid() override;

protected:
    JPUIFeatureRange(long session, wxWindow* parent, const String& keyword, const FeatureRange& range,
                     int flags);

    /// A row for each type that the printer has.
    void CreateRangeRows();
    void ShowStoredRange();
    /// Jobs whose ranges differ keep them until the user chooses or types one.
    int WriteRange();

    /// RangeKind::Pages or RangeKind::Sheets; RangeKind::AllPages where the jobs can have no range; empty
    /// while they disagree about it.
    virtual String GetRangeUnit() const = 0;

    FeatureRange m_range;

private:
    bool IsOpen(const Row& row) override { return !row.field || row.key.CompareNoCase(GetRangeUnit()) == 0; }
};
