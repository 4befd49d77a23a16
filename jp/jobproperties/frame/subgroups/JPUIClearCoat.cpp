/*
 * Builds one control for an ink and has it create the controls of the sub-group's visible keywords
 * inside itself. Locking or hiding that control's keyword applies to the whole block.
 */
#include "JPUIClearCoat.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/statline.h>

JPUIClearCoat::JPUIClearCoat(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                             String keyword, bool withLine)
    : JPFeatureControls(session, parent, subGroup)
{
    if (keyword.empty()) keyword = Key::QZClearCoat;
    m_pControl = AddUI(keyword);
    if (!m_pControl) return;
    m_pControl->CreateAndAddCtrlsFromKeys(WithoutHidden(keys));
    m_pControl->UpdateUIToNewName();
    AddRow(m_pControl);
    if (withLine) GetSizer()->Add(new wxStaticLine(this), 0, wxEXPAND | wxALL, Spacing::Controls);
}

void JPUIClearCoat::EnableUIs(bool)
{
    // The requested state is dropped on purpose: the block is enabled exactly when the jobs are
    // not read-only.
    JPFeatureControls::EnableUIs(!Session().IsJobReadOnly());
}

// The control's explanation speaks of the settings inside it.
void JPUIClearCoat::UpdateUI(UIBase_X*, bool)
{
    m_pControl->UpdateUIShowHide();
}

bool JPUIClearCoat::StandsForAll(const String& key) const
{
    return m_pControl && key == m_pControl->GetKey();
}
