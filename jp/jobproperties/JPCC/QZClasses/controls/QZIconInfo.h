// Which picture stands for an option of a control.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <map>
#include <vector>

class QZIconInfo
{
public:
    /// Rows of the description, then the built-in ones, then those of the keyword that this one repeats.
    int GetControlIconInfo(const String& keyword, std::vector<ICON_INFO>& rows) const;
    /// A row of the description.
    void AddIconInfo(const String& keyword, const ICON_INFO& row);

private:
    std::map<String, std::vector<ICON_INFO>> m_described;
};
