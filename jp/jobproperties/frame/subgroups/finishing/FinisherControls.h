// The base of the finisher's panels. What a setting disables or changes is a matter of the rules; here it is
// only shown.
#pragma once

#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"

/// The booklet maker shows a short form of some panels.
enum class FinisherForm { Page, Booklet };

class JPFinisherControls : public JPFeatureControls
{
public:
    void SetUISettings() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;

protected:
    using JPFeatureControls::JPFeatureControls;

    JPUIBase* CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags) override;

    /// The control of the keyword, if there is one, shows only while the other setting has this value. Where
    /// the other one is not shown here, it always does.
    void ShowOnlyFor(const KeyValue& choice, const String& key);
    /// A drop-down that offers these options alone.
    JPUIBase* AddChoice(const String& key, const Strings& options);

private:
    void ShowDependants();

    std::vector<std::pair<JPUIBase*, KeyValue>> m_dependants;
};
