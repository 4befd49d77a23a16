// What the user has chosen for the booklet: blocks with a title, and a line for each setting.
//
//     auto summary = new BookletSummary(page);   // in a sizer, with a proportion and wxEXPAND
//     summary->ShowBlocks({{L"Binding", {{L"Edge", L"Left"}}}, {L"Layout", rows}});
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"

struct SummaryBlock {
    String title;
    /// Names without a colon, and what was chosen. A row without a name stands alone.
    KeyValues rows;
};

class BookletSummary : public CNText
{
public:
    explicit BookletSummary(wxWindow* parent);

    void ShowBlocks(const std::vector<SummaryBlock>& blocks);
};
