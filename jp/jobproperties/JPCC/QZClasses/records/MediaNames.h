// What jobs call their media. The paper catalog may lack a medium by now, and the job keeps its name.
#pragma once

#include "jp/core/String.h"

#include <unordered_map>

class MediaNames
{
public:
    /// From the attributes of a job, or the settings of a preset: of mixed media, and of the extra sheets.
    void Read(const KeyValues& attributes);
    /// By the id of the medium; empty when no job has named it.
    String Find(const String& id) const;

private:
    std::unordered_map<String, String> m_names;
};
