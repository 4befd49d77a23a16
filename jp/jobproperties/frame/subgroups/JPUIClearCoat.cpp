#include "JPUIClearCoat.h"

#include "jp/core/Pending.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/statline.h>

JPUIClearCoat::JPUIClearCoat(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                             String keyword, bool withLine)
    : JPGroupControls(session, parent, subGroup)
{
    if (keyword.empty()) keyword = Key::QZClearCoat;
    m_pControl = AddUI(keyword);
    if (!m_pControl) return;
    LayoutUIs(0);
    m_pControl->CreateAndAddCtrlsFromKeys(WithoutHidden(keys));
    m_pControl->UpdateUIToNewName();
    if (m_pControl->GetUIType() != ControlKind::ClearInk) AddPlainControls(keys);
    if (withLine) GetSizer()->Add(new wxStaticLine(this), 0, wxEXPAND | wxALL, Spacing::Controls);
}

/// The list that stands in for the newer clear-ink controls takes in no keywords.
void JPUIClearCoat::AddPlainControls(Strings keys)
{
    StrUtl::DeleteKey(keys, m_pControl->GetKey());
    JP_PENDING(AddControls(keys));
}

void JPUIClearCoat::EnableUIs(bool)
{
    const bool enable = !Session().GetUiType().customisation && !Session().IsJobReadOnly();
    JPGroupControls::EnableUIs(enable);
}

// The control's explanation speaks of the check boxes inside it.
void JPUIClearCoat::UpdateUI(UIBase_X* changed, bool)
{
    if (changed != m_pControl) m_pControl->UpdateUIShowHide();
}
