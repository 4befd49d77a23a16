/*
 * Puts together the layout step from the choice of unit and the wizard's blocks for alignment,
 * body position and creep.
 */
#include "BmLayoutGroupControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/booklet/controls/PositionBlocks.h"

BmLayoutGroupControl::BmLayoutGroupControl(long session, wxWindow* parent)
    : BookletStep(session, parent, UILanguageManager::Localize(L"Layout"))
{
    AddUnit();
    AddBlock<AlignmentBlock>(BookletPlace::Wizard);
    AddBlock<BodyPositionBlock>(BookletPlace::Wizard);
    AddBlock<CreepBlock>(BookletPlace::Wizard);
}
