// Whether the user is asked for accounting data with each job, and what the question starts from.
#pragma once

#include "JPFeatureControls.h"

class JPUIAccountingPopup : public JPFeatureControls
{
public:
    JPUIAccountingPopup(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

protected:
    bool StandsForAll(const String& key) const override;
};
