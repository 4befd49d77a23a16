// From the system's default print set-up to the toolkit's print data.
#pragma once

#include "jp/platform/PrintSetup.h"

class wxPrintData;

namespace platform
{
class _wxMacCarbonPrintData
{
public:
    _wxMacCarbonPrintData() { ValidateOrCreate(); }
    virtual ~_wxMacCarbonPrintData() = default;

    /// True always; what the set-up does not know stays as it was in `data`.
    virtual bool TransferTo(wxPrintData& data);
    virtual void ValidateOrCreate();

protected:
    PrintSetup m_setup;
};
}  // namespace platform
