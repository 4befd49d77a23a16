#include "JPFrame.h"
#include "jp/jobproperties/frame/panels/layout/JPLayoutControls.h"

// A page that is not built yet takes its state from the model when it is, and need not be told.

void JPFrame::ShowLayoutUIs(int mode)
{
    if (auto* layout = m_groups.FindArea<JPLayoutControls>()) layout->ShowUIs(static_cast<LayoutMode>(mode));
}

void JPFrame::EnableBookletUI(bool enable, int part)
{
    if (auto* layout = m_groups.FindArea<JPLayoutControls>())
        layout->EnableBookletUI(enable, static_cast<LayoutMode>(part));
}

void JPFrame::RefreshImposeTemplates()
{
    if (auto* layout = m_groups.FindArea<JPLayoutControls>()) layout->RefreshImposeTemplates();
}

bool JPFrame::SelectBooklet(int mode)
{
    return m_bookletModes.Select(static_cast<LayoutMode>(mode));
}

void JPFrame::ResetBookletControls()
{
    m_bookletModes.Reset();
}
