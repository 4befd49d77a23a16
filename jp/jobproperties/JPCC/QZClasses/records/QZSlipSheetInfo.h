// The medium that each job uses for its slip sheets.
#pragma once

#include "QZMediaSelectionInfo.h"

class QZSlipSheetInfo : public QZMediaSelectionInfo
{
public:
    using QZMediaSelectionInfo::QZMediaSelectionInfo;
    String GetKeyPredecessor() const override { return L"SlipSheet_"; }
};
