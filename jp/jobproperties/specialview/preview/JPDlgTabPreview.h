// The dialog that shows the pages of a job on the server. Their files stay with the session, so that a second
// look fetches nothing.
#pragma once

#include "jp/jobproperties/ui/framework/UIDlgContainer.h"

class JPDlgTabPreview : public UIDlgContainer
{
public:
    JPDlgTabPreview(long session, wxWindow* parent, const wxString& jobId);
};
