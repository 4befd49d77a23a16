// One finished record of a variable-data job: for each of its pages, the page of the master and the variable
// page that it carries. Pages count from 1, positions from 0. No window is involved.
#pragma once

#include "jp/core/String.h"

class RecordLayout
{
public:
    static constexpr int kMaxPages = 99;
    static constexpr int kNoVariable = 0;

    /// The variable pages come first, and the master's pages repeat. The counts are brought into their
    /// bounds.
    RecordLayout(int variablePages, int totalPages, int masterPages);
    /// From the form of a job's settings. Where counts and maps disagree the maps hold, if they make sense.
    static RecordLayout FromSettings(const KeyValues& settings, int masterPages);
    /// Of a mapping that is switched on.
    KeyValues ToSettings() const;

    int GetTotalPages() const { return static_cast<int>(m_variable.size()); }
    int GetVariablePages() const;
    int GetVariablePage(int position) const { return m_variable[position]; }
    int GetMasterPage(int position) const { return m_master[position]; }
    void SetMasterPage(int position, int page) { m_master[position] = page; }

    /// Only a place without a variable page moves, so that those keep their order. The master's pages stay.
    bool CanMove(int position, int step) const;
    void Move(int position, int step);

private:
    std::vector<int> m_variable;
    std::vector<int> m_master;
};
