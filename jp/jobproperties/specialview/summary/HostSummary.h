// The list of settings that a host places in a window of its own: one column, nothing to edit.
#pragma once

#include "JPSummaryUI.h"

struct SummaryGroup;

class HostSummary : public JPSummaryUI
{
public:
    HostSummary(long session, wxWindow* parent, const std::vector<SummaryGroup>& groups);

    /// Each key is a label of the host's own list, with the text to show; or a keyword, whose "*" may be
    /// missing, with a value as a job has it. False when no row has any of the keys.
    bool UpdateSettings(const KeyValues& settings);

private:
    Cell GetCell(int group, int setting, int column) const override;

    /// By group, then by setting.
    std::vector<Strings> m_texts;
};
