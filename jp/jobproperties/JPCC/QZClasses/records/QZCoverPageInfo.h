// The medium that each job uses for its cover page.
#pragma once

#include "QZMediaSelectionInfo.h"

class QZCoverPageInfo : public QZMediaSelectionInfo
{
public:
    using QZMediaSelectionInfo::QZMediaSelectionInfo;
    String GetKeyPredecessor() const override { return L"CoverPage_"; }
};
