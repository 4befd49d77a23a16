// The exact sizes of papers that have a name. Hosts and catalogs give them in whole points.
#pragma once

#include "jp/core/String.h"

#include <map>

/// A paper as it is named and measured elsewhere: which side runs along the spine follows from its feed.
struct NamedPaper {
    String name;
    double width = 0;
    double height = 0;
    bool shortEdgeFeed = false;
};

class PaperNames
{
public:
    /// True when the name is known for about this size, or has been remembered.
    bool Correct(NamedPaper& paper) const;
    /// From now on the name stands for this size, whatever size comes with it.
    void Remember(const NamedPaper& paper);

private:
    std::map<String, NamedPaper> m_papers;
};
