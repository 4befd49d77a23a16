// The size within a family of the paper catalog. Family and size together name one medium, all of whose
// settings the jobs take.
#pragma once

#include "JPUIMediaComboBox.h"

class JPUISizeName : public JPUIMediaComboBox
{
public:
    using JPUIMediaComboBox::JPUIMediaComboBox;

    ControlKind GetUIType() const override { return ControlKind::SizeName; }
    int SetControlFromUI() override;
    void OnConflictResolved() override;
    // Dialogs also list the sizes of families that the job has not chosen.
    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;

    /// Lists the sizes of the family that have this page size, and selects the first of them. With `isCustom`
    /// the page size is given by its lengths.
    void UpdateUIOptions(const String& family, const String& pageSize, bool isCustom);
    /// Gives the jobs the settings of that medium; an empty family stands for the chosen one.
    int PopulateSizeId(const String& sizeName, const String& family);

    /// Until it has a page size, an entry for tabs offers only the sizes that the printer takes.
    bool m_bTabEntry = false;
    /// Only sizes with one of these page sizes are offered; none stand for all.
    Strings m_pageSizes;

private:
    bool CanBePopulated();
    int PopulateSizeNamePPDKeys();
    bool SuitsTabs(const String& family, const String& sizeName) const;
};
