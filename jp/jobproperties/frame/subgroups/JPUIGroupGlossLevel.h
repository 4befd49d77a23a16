// The gloss of the print: a switch, and the level in a frame that tells its range.
#pragma once

#include "JPFeatureControls.h"

class JPUIGroupGlossLevel : public JPFeatureControls
{
public:
    JPUIGroupGlossLevel(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

private:
    void AddLevel();
    bool StandsForAll(const String& key) const override;
};
