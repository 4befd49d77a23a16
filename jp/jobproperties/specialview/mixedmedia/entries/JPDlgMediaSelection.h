// The medium of a sheet that is no entry but a setting of the job: slip sheets, the cover page, and the back
// cover of pads.
#pragma once

#include "JPDlgMixedMedia.h"

class JPDlgMediaSelection : public JPDlgMixedMedia
{
public:
    JPDlgMediaSelection(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task);

protected:
    bool SaveSettings() override;
    void SaveLocation(const wxPoint& position) override;

private:
    JPUIMedia* m_media;
};
