// The sub-groups of the finishing page that only differ from an ordinary one in how they are laid out.
#pragma once

#include "JPFeatureControls.h"

/// The mail maker and what depends on it, in one column.
class JPUIMail : public JPFeatureControls
{
public:
    JPUIMail(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);
};

/// The switch comes first, and the cover stands in the right column.
class JPUIPadPrinting : public JPFeatureControls
{
public:
    JPUIPadPrinting(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

private:
    Strings Ordered(Strings keys) const;
    void AddDefineCoverButton();
};

/// A switch, how often, and where, in one line; all other keywords below it.
class JPUIFrequencySubGroup : public JPFeatureControls
{
protected:
    struct Line {
        String switchKey;
        String frequency;
        String boundary;
    };
    JPUIFrequencySubGroup(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                          const Line& line);
};

class JPUIOffsetSubGroup : public JPUIFrequencySubGroup
{
public:
    JPUIOffsetSubGroup(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);
};

class JPUISlipSheetSubGroup : public JPUIFrequencySubGroup
{
public:
    JPUISlipSheetSubGroup(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);
};

/// The number of pages and the template each stand below the source that they belong to.
class JPUIBannerPageSubGroup : public JPFeatureControls
{
public:
    JPUIBannerPageSubGroup(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

protected:
    void ApplyRules(JPUIBase& control) override;
    bool StandsForAll(const String& key) const override;
};
