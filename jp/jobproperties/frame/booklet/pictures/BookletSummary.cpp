/*
 * Turns the blocks into the lines and font entries of the text and then calls UpdateUI. Both lists
 * start empty, so a call replaces what the last one showed.
 */
#include "BookletSummary.h"

#include "BookletBitmaps.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"

BookletSummary::BookletSummary(wxWindow* parent) : CNText(parent, wxID_ANY)
{
    accessibility::SetName(this, UILanguageManager::Localize(L"Summary"));
}

void BookletSummary::ShowBlocks(const std::vector<SummaryBlock>& blocks)
{
    m_arrLines.clear();
    m_vFonts.clear();
    for (const SummaryBlock& block : blocks) {
        if (!m_arrLines.empty()) m_arrLines.insert(m_arrLines.end(), 2, wxString());
        m_vFonts.push_back(
            {m_arrLines.size(), UIFontOfSize(kSubHeaderFontSize, wxFONTWEIGHT_BOLD), kBookletBlue});
        m_arrLines.push_back(block.title);
        m_arrLines.push_back(Rule());
        m_vFonts.push_back({m_arrLines.size(), VYXFont_Default(), *wxBLACK});
        for (const auto& [name, value] : block.rows) {
            const wxString head =
                name.empty() ? wxString() : name + UILanguageManager::Localize(L":") + L"\t";
            m_arrLines.push_back(head + value);
        }
    }
    UpdateUI();
}
