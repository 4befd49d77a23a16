// "Media Exceptions": the page ranges on other media, for hosts that don't show the main window.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class MixedMediaEditor;

class JPDlgMediaException : public JPDlgContainer
{
public:
    JPDlgMediaException(MixedMediaEditor& editor, wxWindow* parent);
};
