// The color input: a block for each kind of color in a document, in two columns.
#pragma once

#include "JPFeatureControls.h"

class JPUIColorInputGroup : public JPFeatureControls
{
public:
    JPUIColorInputGroup(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void UpdateUIs() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;

private:
    void AddHeading(const wchar_t* title, const char* picture, wxSizer& column);
    /// Each source says which device link joins it with the output profile.
    void ShowDeviceLinks();
};
