/*
 * Keeps two parallel lists, one with the variable page and one with the master page of each
 * position, and converts them from and to the form of a job's settings. Both are as long as the
 * record, from 1 to 99 pages. The counts are derived from the lists and not stored, so a move
 * cannot make them disagree.
 */
#include "RecordLayout.h"

#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"

#include <algorithm>

RecordLayout::RecordLayout(int variablePages, int totalPages, int masterPages)
{
    variablePages = std::clamp(variablePages, 1, kMaxPages);
    totalPages = std::clamp(totalPages, variablePages, kMaxPages);
    // For 2 variable pages, 5 total pages and 3 master pages the variable list becomes 1, 2, 0, 0,
    // 0 and the master list 1, 2, 3, 1, 2. The max avoids a division by zero for a master of 0
    // pages.
    for (int position = 0; position < totalPages; ++position) {
        m_variable.push_back(position < variablePages ? position + 1 : kNoVariable);
        m_master.push_back(position % std::max(masterPages, 1) + 1);
    }
}

RecordLayout RecordLayout::FromSettings(const KeyValues& settings, int masterPages)
{
    bool on = false;
    int variablePages = 1;
    int totalPages = 1;
    std::vector<int> variable;
    std::vector<int> master;
    CSPDDataProvider::ConvertKeyValueSetToEnTJMapping(settings, on, variablePages, totalPages, variable,
                                                      master, false);
    if (variablePages == 0 || totalPages == 0) return {1, 1, masterPages};

    RecordLayout layout(variablePages, totalPages, masterPages);
    const bool hasVariable =
        std::any_of(variable.begin(), variable.end(), [](int page) { return page != kNoVariable; });
    // The stored lists replace the default ones if they match in length, fit the limit and carry
    // at least one variable page.
    if (hasVariable && variable.size() == master.size() && variable.size() <= kMaxPages) {
        layout.m_variable = variable;
        layout.m_master = master;
    }
    return layout;
}

KeyValues RecordLayout::ToSettings() const
{
    KeyValues settings;
    CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(true, GetVariablePages(), GetTotalPages(), m_master,
                                                      m_variable, settings);
    return settings;
}

int RecordLayout::GetVariablePages() const
{
    return GetTotalPages() - static_cast<int>(std::count(m_variable.begin(), m_variable.end(), kNoVariable));
}

bool RecordLayout::CanMove(int position, int step) const
{
    return m_variable[position] == kNoVariable && position + step >= 0 && position + step < GetTotalPages();
}

void RecordLayout::Move(int position, int step)
{
    // Moving position 1 down in 1, 0, 2 gives 1, 2, 0. A move that is not allowed does nothing.
    if (CanMove(position, step)) std::swap(m_variable[position], m_variable[position + step]);
}
