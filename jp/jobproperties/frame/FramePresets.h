// The preset chooser of the main window: it also applies the factory's and the server's defaults, spares the
// jobs that cannot be changed, and brings the pages in step.
#pragma once

#include "jp/jobproperties/specialview/presets/JPPresets.h"

class JPFrame;

class FramePresets : public JPPresets
{
public:
    FramePresets(JPUISession& session, JPFrame& frame);

    /// Once the jobs are in the model. The user is told of presets that cannot be read.
    void LoadJobPresets();
    /// The user has changed these settings, or unnamed ones.
    void SettingChanged(const Strings& keywords);

private:
    bool ApplyPreset(const PresetRow& row) override;
    bool ApplyToSelectedJobs(const PresetRow& row);
    void ApplyServerOrFactoryDefaults(PresetRow::Kind kind);

    JPFrame& m_frame;
};
